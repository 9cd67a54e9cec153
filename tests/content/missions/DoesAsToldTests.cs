/*
 * Plays a person who sits in a machine on a small site and presses the keys that the hints name. A
 * test shapes the ground, puts a machine on it, makes a task and hands both the task and a coach
 * to Obey, which asks the coach ten times a second, turns its words into keys and fails if the
 * goal isn't reached in time. Other tests ask a coach once or a few times and compare its answer.
 * Places are given relative to the middle of the site. The keys that are down, the marked cells
 * and the machine's own advice are kept in fields, which Dispose and the helpers rely on.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Kr;
using Kr.Content.Missions;
using Kr.Content.Missions.Lessons;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.Content.World.OnTheMap;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>
/// Somebody who has never sat in a loader or a dozer does what he is told, and nothing else. Wherever he begins, the bucket gets filled and
/// emptied, and the ground level.
/// </summary>
public sealed partial class DoesAsToldTests : FleetFixture
{
    private const float West = 100, Size = 50, Cell = KrTerrainManager.SITE_TERRAIN_SIZE;

    /// <summary>
    /// 100 + 50 / 2 = 125 in x and z. Patches, machines and heaps are given from here, so a test
    /// subtracts it again before it compares a place.
    /// </summary>
    private static readonly Vector3 middle = new(West + Size / 2, Ground, West + Size / 2);

    /// <summary>
    /// From the middle: the heap lies at x = 134, z = 133 in the world, the new one at x = 116, z =
    /// 130.
    /// </summary>
    private static readonly Vector2 heap = new(9, 8), newHeap = new(-9, 5);

    /// <summary>
    /// From the name that follows "control_" in a hint's text to the key. A hint with a name that
    /// isn't listed here makes KeysIn throw.
    /// </summary>
    private static readonly Dictionary<string, KeyCode> keys = new()
    {
        ["LeftLeft"] = KeyCode.A, ["LeftRight"] = KeyCode.D, ["RightUp"] = KeyCode.UpArrow, ["RightDown"] = KeyCode.DownArrow,
        ["RightLeft"] = KeyCode.LeftArrow, ["RightRight"] = KeyCode.RightArrow, ["Brake"] = KeyCode.S, ["Accelerate"] = KeyCode.W,
    };

    /// <summary>
    /// Filled by Want, with the share of all marked texels that lies in each cell. It stays empty
    /// in tests of loaders, which tells Report to leave the task alone.
    /// </summary>
    private readonly List<(KrTerrain Cell, float Share)> cells = [];
    /// <summary>
    /// What is pressed at the moment. Hold compares with it, so keys have to be pressed through
    /// Hold, or they won't be let go.
    /// </summary>
    private readonly HashSet<KeyCode> held = [];
    private readonly List<string> heard = [];
    /// <summary>
    /// While this is set, Obey follows it instead of the coach.
    /// </summary>
    private KrUIMessageWindow.KrUIMessageWindowData? advice;

    /// <summary>A site, level with the land round it.</summary>
    public DoesAsToldTests()
    {
        // The terrain gets ready over several steps, for which at most 200 are waited. The old
        // ground goes only after that, so something lies there throughout.
        KrTerrainSite site = new SceneObject("site").Add<KrTerrainSite>(static s => s.Cover(new(West, Ground, West), Size, Size));
        for (int i = 0; i < 200 && !site.IsReady; i++) Seconds(Clock.Step);
        // IsOnSite leaves out the border itself, so a metre is added: a piece at 100 is tested at
        // 101 and goes, one at 150 is tested at 151 and stays. The list is copied first because
        // the loop destroys what it finds.
        foreach (GroundCollider land in Scenes.FindAll<GroundCollider>().ToArray())
            if (land.Name == "ground" && IsOnSite(land.Transform.Position + new Vector3(1, 0, 1))) land.Object.Destroy();
        new SceneObject("input").Add<KrInputManager>();
        Seconds(0.5f);
        KrUIWindowController.Requested += Hear;
    }

    public override void Dispose()
    {
        // The event is static and would go on calling this instance during later tests. Keys are
        // let go here too, since a failed assertion leaves Obey before it does so itself.
        KrUIWindowController.Requested -= Hear;
        Hold([]);
        base.Dispose();
    }

    private static bool IsOnSite(Vector3 place) => place.X > West && place.X < West + Size && place.Z > West && place.Z < West + Size;

    /// <summary>The machine itself tells him how to get away from what holds it.</summary>
    private void Hear(KrUIWindowData window)
    {
        // A message without a condition for its end could never be dropped again, and one that
        // names no control gives him nothing to press. Obey relies on isStillSo being there.
        if (window is KrUIMessageWindow.KrUIMessageWindowData { isStillSo: not null } told && Keys.IsMatch(told.messageText)) advice = told;
    }

    public static TheoryData<string, int> StartsOfDozers
    {
        get
        {
            const int Starts = 25, Apart = 3; // each takes a second
            var starts = new TheoryData<string, int>();
            // Seeds 0, 3, ... 24 are nine for each ground, so 36 cases in all.
            foreach (string ground in (string[])["hill and hole", "lumps", "heap", "road"])
                for (int seed = 0; seed < Starts; seed += Apart) starts.Add(ground, seed);
            return starts;
        }
    }

    /// <summary>Wheels turn in wide bends, and the waves of the bowling green are low.</summary>
    [Theory, InlineData(0, -14, 0), InlineData(0, -9, 25), InlineData(3, 16, 180), InlineData(-6, 4, 90)]
    public void A_grader_shaves_a_green(float x, float z, float turn)
    {
        const float Enough = 0.7f, MostSeconds = 240;
        Patch green = Patch.Box(0, new(0, 4), 5, 16);
        // The ground is shaped before the machine is put down, so that it settles on the bumps
        // instead of being caught in them.
        Shape(green.Bumpy(0.14f));
        Put(TREVA_G85_MotorGrader, new(x, z), turn);
        Seconds(2);
        Obey(new BladeCoach(new(0, 4)), Want<KrConditionTerrainSculpting>(green), () => Progress >= Enough, MostSeconds,
            () => $"{Progress:0%} is done");
    }

    /// <param name="seed">Of where the dozer stands at first, which way it looks, and how high its blade is.</param>
    [Theory, MemberData(nameof(StartsOfDozers))]
    public void A_dozer_levels_the_ground(string ground, int seed)
    {
        const float Enough = 0.6f, MostSeconds = 360, Around = 14; // most need a minute and a half
        Patch marks = Patch.Box(0, new(0, 4), 6, 15);
        // Except for the hill and hole, the marks are replaced by the very patch that is shaped.
        // There the first marks stay, and a rise and a hollow of the same size are laid within
        // their length.
        if (ground == "lumps") Shape((marks = Patch.Box(0, new(0, 4), 12, 12)).Lumpy(0.7f));
        else if (ground == "heap") Shape((marks = Patch.Box(0, new(0, 4), 10, 10)).Heaped(1.5f));
        else if (ground == "road") Shape((marks = Patch.Box(0, new(0, 4), 15, 6.5f)).Bumpy(0.3f));
        else Shape(Patch.Box(0, new(0, 0), 6, 6).Heaped(0.3f), Patch.Box(0, new(0, 8.5f), 6, 6).Heaped(-0.3f));
        // The draws are taken in a fixed order: x, z, turn, blade. Another draw in between would
        // change every later value of each seed.
        var random = new Random(seed);
        // Each draw from 0 to 1 becomes -14 to 14 m about (0, 4), so z runs from -10 to 18 and the
        // dozer begins on the site, which reaches 25 m from its middle. Two draws of 0.5 put it at
        // (0, 4).
        var place = new Vector2(0, 4) + Around * (2 * new Vector2(random.NextSingle(), random.NextSingle()) - Vector2.One);
        KrMachine dozer = Put(TREVA_Z20_Dozer, place, 360 * random.NextSingle());
        dozer.GetInChildren<KrFlattenComponent>()!.movementComponent!.MoveToState(random.NextSingle());
        Seconds(2);
        KrMissionCondition task = ground == "heap" ? Want<KrConditionDigging>(marks) : Want<KrConditionFlatten>(marks);
        Obey(new BladeCoach(new(0, 4)), task, () => Progress >= Enough, MostSeconds, () => $"{Progress:0%} is done");
    }

    /// <summary>
    /// The arrow went along with a machine that turned too far, until it lay beside the work, and nobody told him to turn back.
    /// </summary>
    [Fact]
    public void Who_turns_a_dozer_too_far_is_told_to_turn_back_to_an_arrow_that_lies_still()
    {
        const float Slightly = 4, TooFar = 20; // degrees
        Patch marks = Patch.Box(0, new(0, 4), 3, 12);
        Shape(marks.Bumpy(0.3f));
        KrMachine dozer = Put(TREVA_Z20_Dozer, new(0, -12), 70);
        Seconds(2);
        KrMissionCondition task = Want<KrConditionFlatten>(marks);
        var next = new NextPush();
        Assert.True(next.Dozer.Find());
        Assert.Equal(NextPush.Way.Left, next.Find(task));
        PushLine arrow = next.Push!.Value;
        // Degrees from z towards x, as the machine's turn is measured: an arrow along z gives 0,
        // one along x gives 90.
        float straight = MathF.Atan2(arrow.Along.X, arrow.Along.Y) * 180 / MathF.PI;
        // A positive angle has the nose too far to the right, so he must go left. Both sides are
        // tried, each followed by a small error that has to count as straight. The same NextPush
        // is asked throughout, as it is its memory of the arrow that is tested.
        foreach ((float aside, NextPush.Way[] expected) in ((float, NextPush.Way[])[])
            [(TooFar, [NextPush.Way.Left]), (-Slightly, [NextPush.Way.Ahead, NextPush.Way.Back]), (-TooFar, [NextPush.Way.Right]),
                (Slightly, [NextPush.Way.Ahead, NextPush.Way.Back])])
        {
            dozer.SetObject(dozer.GetPosition(), Turn.Euler(0, straight + aside, 0), SetObjectParams.Reset, ResetObjectType.SetPosition);
            Seconds(0.1f);
            Assert.Contains(next.Find(task), expected);
            // A push that was chosen anew from the machine's present direction would differ here,
            // and he would chase it round.
            Assert.Equal(arrow, next.Push);
        }
    }

    /// <summary>Nobody said what red and blue ground mean, or it would be said at each push.</summary>
    [Fact]
    public void Who_levels_hears_once_what_the_colours_mean()
    {
        Patch marks = Patch.Box(0, new(0, 4), 3, 12);
        Shape(marks.Bumpy(0.3f));
        Put(TREVA_Z20_Dozer, new(0, -8), 0);
        Seconds(1);
        KrMissionCondition task = Want<KrConditionFlatten>(marks);
        var coach = new BladeCoach(new(0, 4));
        int told = 0;
        KrUIWindowController.Requested += Count;
        // The same coach is asked three times, half a second apart. What it says about the colours
        // comes as a window and not as the returned word, so windows are counted.
        for (int i = 0; i < 3; i++)
        {
            coach.Decide(task);
            Seconds(0.5f);
        }
        // Taken off before the assertion, which would otherwise leave the counter on the static
        // event if it failed.
        KrUIWindowController.Requested -= Count;
        Assert.Equal(1, told);

        void Count(KrUIWindowData window)
        {
            if (window is KrUIMessageWindow.KrUIMessageWindowData notice && notice.messageText == KrText.Hint_colours.Translate()) told++;
        }
    }

    /// <summary>He was called back in the middle of the best push, as soon as the arrow's end was reached.</summary>
    [Fact]
    public void Nobody_is_called_back_while_his_blade_takes_away_marked_earth()
    {
        const float Look = 0.1f, Least = 0.002f, Deep = -0.1f, MostSeconds = 40;
        Patch marks = Patch.Box(0, new(0, 4), 3, 16);
        Shape(marks.Bumpy(0.3f));
        KrMachine dozer = Put(TREVA_Z20_Dozer, new(0, -16), 0);
        Seconds(2);
        KrFlattenComponent blade = dozer.GetInChildren<KrFlattenComponent>()!;
        KrMissionCondition task = Want<KrConditionDigging>(marks);
        var coach = new BladeCoach(new(0, 4));
        int gains = 0;
        float before = 0;
        // He drives straight on whatever he is told, from 16 m before the middle to 16 m beyond
        // it, or until the time is up.
        for (float now = 0; now < MostSeconds && dozer.GetPosition().Z < middle.Z + 16; now += Look)
        {
            Report(task);
            Word? told = coach.Decide(task);
            float height = blade.HeightOverGoal ?? 0;
            // Keeps the blade between the goal and 0.1 below it: lowered while above, raised when
            // deeper, and left alone in between. Without a known height it counts as 0 and he just
            // drives.
            Hold(height > 0 ? [KeyCode.W, KeyCode.DownArrow] : height < Deep ? [KeyCode.W, KeyCode.UpArrow] : [KeyCode.W]);
            // Report ran just before the coach was asked, so the word and the gain belong to the
            // same moment.
            if (task.Progress > before + Least)
            {
                gains++;
                Assert.False(told?.Text is KrText.Hint_raiseAndBack or KrText.Hint_nextPush, $"called back at {task.Progress:0.0%}");
                before = task.Progress;
            }
            // Earth that falls back lowers the mark as well. If progress drops from 0.300 to
            // 0.290, then 0.293 is a gain again, which it wouldn't be against the old value.
            before = MathF.Min(before, task.Progress);
            Seconds(Look);
        }
        // Without this, a blade that took nothing would pass, since the assertion in the loop
        // would not be reached.
        Assert.True(gains > 5, $"the blade took earth {gains} times");
    }

    public static TheoryData<KrMachine.MachineID, float, float, float, float, float> PosesOfLoaders
    {
        get
        {
            var poses = new TheoryData<KrMachine.MachineID, float, float, float, float, float>();
            // A fixed seed gives the same 2 × 6 × 4 = 48 poses at each call. A pose put in between
            // moves all that come after it, as each takes three draws.
            var dice = new Random(1);
            foreach (KrMachine.MachineID loader in new[] { TREVA_W32_CompactWheelLoader, Kobbin_S55_SkidSteerLoader })
                foreach ((float arms, float tilt) in ((float, float)[])[(0, 0.55f), (0, 1), (0, 0), (0.3f, 0), (0.5f, 1), (1, 0.6f)])
                    foreach ((float x, float z, float turn) in ((float, float, float)[])
                        [(9, -9, 0), (9, 2.5f, 0), (2, 8, 180), (14, -4, 90)])
                        AddBeside(poses, dice, loader, arms, tilt, x, z, turn);
            return poses;
        }
    }

    /// <summary>Nobody stands exactly where he is meant to, and what helps there has to help a little beside it as well.</summary>
    private static void AddBeside(TheoryData<KrMachine.MachineID, float, float, float, float, float> poses, Random dice,
        KrMachine.MachineID loader, float arms, float tilt, float x, float z, float turn)
    {
        const float Metres = 0.3f, Degrees = 6;
        poses.Add(loader, arms, tilt, x + Metres * Any(), z + Metres * Any(), turn + Degrees * Any());

        // From -1 up to 1: a draw of 0.75 gives 0.5, which is 0.15 m or 3 degrees.
        float Any() => 2 * dice.NextSingle() - 1;
    }

    /// <summary>"Tip it out" did nothing while the bucket lay on the ground, and "Carry it" led deeper into the heap.</summary>
    [Theory, MemberData(nameof(PosesOfLoaders))]
    public void A_loader_shifts_a_bucketful(KrMachine.MachineID id, float arms, float tilt, float x, float z, float turn)
    {
        const float MostSeconds = 100, Gate = 3;
        Shape(Patch.Box(0, heap, 10, 10).Heaped(1.7f));
        KrDiggingComponent bucket = PutLoader(id, new(x, z), turn, arms, tilt);
        Seconds(3);
        // One coach and one machine go through all three tasks, so each begins with the bucket and
        // place that the one before left. That is why a later stage can fail through an earlier
        // one.
        var coach = new LoaderCoach(heap, newHeap);
        KrMissionCondition load = MakeTask<KrConditionMachineFill>(), go = MakeTask<KrConditionMachineTrigger>();
        KrMissionCondition tip = MakeTask<KrConditionMachineFill>(static fill => fill.fillDirection = FillDirection.Empty);
        Obey(coach, load, () => bucket.FillState >= 0.5f, MostSeconds, Load);
        Obey(coach, go, () => Vector2.Distance(Place(), newHeap) < Gate, MostSeconds, () => $"it stands at {Place()}");
        Obey(coach, tip, () => bucket.FillState <= 0.1f, MostSeconds, Load);

        string Load() => $"it is {bucket.FillState:0%} full";

        Vector2 Place() => (bucket.machine.GetPosition() - middle).OnMap();
    }

    /// <summary>While a task is celebrated, the next one hasn't begun, and nobody said anything.</summary>
    [Fact]
    public void Who_has_done_a_loader_s_task_hears_at_once_what_is_next()
    {
        KrDiggingComponent bucket = PutLoader(Kobbin_S55_SkidSteerLoader, new(-9, -9), 0, arms: 0.5f, tilt: 1);
        Seconds(2);
        var coach = new LoaderCoach(heap, newHeap);
        KrMissionCondition load = MakeTask<KrConditionMachineFill>(), go = MakeTask<KrConditionMachineTrigger>();
        KrMissionCondition tip = MakeTask<KrConditionMachineFill>(static fill => fill.fillDirection = FillDirection.Empty);
        foreach (KrMissionCondition done in new[] { load, go, tip })
        {
            // No mission runs here to finish the tasks, so each is marked as done by hand. The
            // setter is reached by reflection.
            done.countInProgress = KrMissionConditionCountInProgress.Ignore;
            typeof(KrMissionCondition).GetProperty(nameof(KrMissionCondition.Progress))!.SetValue(done, 1);
        }
        bucket.FillState = 1;
        // The finished task is passed in, yet the answer must belong to the one after it: a loaded
        // bucket is to be carried, and one that has arrived is to be tipped.
        Assert.Equal((KrText.HeapToHeap_carry, KrText.Loader_tip), (coach.Decide(load)?.Text, coach.Decide(go)?.Text));
        Assert.NotNull(coach.Decide(go)!.Value.Stand); // the ground on which he is to empty it stays marked
        bucket.FillState = 0;
        Word next = coach.Decide(tip)!.Value;
        // Emptying was the last task, so the round begins again, with the bucket brought down for
        // the old heap. Which of the two words comes first depends on how the arms and the bucket
        // stand.
        Assert.Contains(next.Text, new[] { KrText.Loader_lower, KrText.Loader_flat });
        Assert.Equal(heap, (next.Goal!.Value - middle).OnMap());
    }

    /// <summary>"Carry it to the marked ground" came while that lay beside him, and led back into the heap.</summary>
    [Theory, InlineData(Kobbin_S55_SkidSteerLoader, 90, KrText.Loader_left, "LeftLeft"),
        InlineData(Kobbin_S55_SkidSteerLoader, -90, KrText.Loader_right, "LeftRight"),
        InlineData(Kobbin_S55_SkidSteerLoader, 10, KrText.HeapToHeap_carry, "Accelerate"),
        InlineData(TREVA_W32_CompactWheelLoader, 90, KrText.Loader_left, "Accelerate LeftLeft")]
    public void Who_has_his_goal_beside_him_is_told_which_way_to_turn(KrMachine.MachineID id, float turn, KrText expected, string controls)
    {
        // The new heap lies 17 m away along z. Turned by 90 degrees he looks along x and has it on
        // his left, by -90 on his right, while 10 degrees are little enough to drive on.
        KrDiggingComponent bucket = PutLoader(id, new(-9, -12), turn, arms: 0.5f, tilt: 1);
        Seconds(2);
        bucket.FillState = 1;
        Word told = new LoaderCoach(heap, newHeap).Decide(MakeTask<KrConditionMachineTrigger>())!.Value;
        Assert.Equal(expected, told.Text);
        // The controls are read from the translated text in the order in which it names them. The
        // wheel loader must drive to turn, so its hint names two.
        Assert.Equal(controls.Split(' '), Keys.Matches(told.Text.Translate(told.Detail)).Select(static match => match.Groups[1].Value));
        Assert.Equal(newHeap, (told.Goal!.Value - middle).OnMap());
    }

    /// <summary>In "Heap to Heap", 0.4 m³ lay so wide and low that nobody saw a heap.</summary>
    [Fact]
    public void A_small_loader_tips_out_a_heap_that_one_sees()
    {
        const float Seen = 0.4f, Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION, Around = 6;
        KrDiggingComponent bucket = PutLoader(Kobbin_S55_SkidSteerLoader, new(0, -5), 0, arms: 0.5f, tilt: 1);
        bucket.ContainedMaterial = KrTerrainManager.staticToCargoTypeMapping[GroundType.SOIL];
        Seconds(3);
        bucket.FillState = 1;
        Hold([KeyCode.RightArrow]);
        Seconds(5);
        Hold([]);
        float highest = 0;
        for (float x = -Around; x < Around; x += Texel)
            for (float z = -Around; z < Around; z += Texel)
                highest = MathF.Max(highest, PlayersDigger.HeightOver(middle) - PlayersDigger.HeightOver(middle + new Vector3(x, 0, z)));
        Assert.True(highest > Seen, $"it is {highest:0.00} m high");
    }

    /// <summary>Its belly hit a bucketful that somebody had tipped out, and hung on it.</summary>
    [Fact]
    public void A_small_loader_rides_over_a_little_heap()
    {
        const float Beyond = 2, Run = 4.5f; // metres and seconds
        Shape(Patch.Box(0, Vector2.Zero, 2.2f, 1.8f).Heaped(0.6f));
        // The arms are up, so that the bucket passes over the heap and the wheels and belly meet
        // it.
        KrDiggingComponent bucket = PutLoader(Kobbin_S55_SkidSteerLoader, new(0, -6), 0, arms: 1, tilt: 1);
        Seconds(3);
        bucket.FillState = 1;
        Hold([KeyCode.W]);
        // From 6 m before the middle to 2 m beyond it are 8 m in 4.5 s, about 6.4 km/h on average,
        // which leaves little time to hang.
        Seconds(Run);
        Assert.True(bucket.machine.GetPosition().Z > middle.Z + Beyond, $"it hangs at {bucket.machine.GetPosition() - middle}");
        Hold([]);
    }

    public static TheoryData<KrMachine.MachineID, float, float, float, float, float> PosesBesideTruck
    {
        get
        {
            var poses = new TheoryData<KrMachine.MachineID, float, float, float, float, float>();
            // Each seed moves the same twelve starts differently, which makes 72 cases.
            foreach (int seed in (int[])[1, 2, 3, 4, 5, 6])
            {
                var dice = new Random(seed);
                foreach (KrMachine.MachineID loader in
                    new[] { TREVA_W32_CompactWheelLoader, Kobbin_S55_SkidSteerLoader, Ostrin_W50_WheelLoader })
                    foreach ((float arms, float tilt, float x, float z, float turn) in ((float, float, float, float, float)[])
                        [(0.2f, 0, -9, 2, 0), (0, 0.55f, 9, -1, 0), (1, 0.6f, -9, 5, -60), (0, 1, -4.5f, 0.5f, 0)])
                        AddBeside(poses, dice, loader, arms, tilt, x, z, turn);
            }
            return poses;
        }
    }

    /// <summary>
    /// He drove at the truck with the bucket too low, hung on its side afterwards, or circled it.
    /// </summary>
    [Theory, MemberData(nameof(PosesBesideTruck))]
    public void A_loader_tips_into_a_truck(KrMachine.MachineID id, float arms, float tilt, float x, float z, float turn)
    {
        const float CubicMetres = 2, MostSeconds = 300;
        Shape(Patch.Box(0, heap, 10, 10).Heaped(1.7f));
        KrMachine truck = Stand(Ostrin_T66_Dumper6x4, new(-5, 15), 90);
        // The coach is given the truck's ID and no instance, so the manager's entry has to lead to
        // this one.
        KrMachineManager.Instance.GetMachineData(Ostrin_T66_Dumper6x4).machineInstance = truck;
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        KrDiggingComponent bucket = PutLoader(id, new(x, z), turn, arms, tilt);
        Seconds(3);
        KrMissionCondition load = MakeTask<KrConditionMachineFill>();
        // The task stays the same while he goes to and fro between heap and truck. The end is
        // judged by the bed and not by the bucket, so a load tipped beside the truck doesn't
        // count.
        Obey(new LoaderCoach(heap, truck: Ostrin_T66_Dumper6x4), load, () => bed.CurrentFillAmount >= CubicMetres, MostSeconds,
            () => $"the truck has {bed.CurrentFillAmount:0.0} m³");
    }

    /// <summary>A corner of the bucket stands on the truck's side, which lets it tip only half.</summary>
    [Theory, InlineData(-30), InlineData(-20), InlineData(0), InlineData(20), InlineData(30)]
    public void A_loader_that_comes_aslant_empties_its_bucket_into_the_truck(float turn)
    {
        const float Reach = 3.1f, Way = 4, Tips = 8; // metres and seconds
        KrMachine truck = Stand(Ostrin_T66_Dumper6x4, new(-1, 10), 90);
        KrBulkCargoComponent bed = truck.GetInChildren<KrBulkCargoComponent>()!;
        (float aside, float towards) = MathF.SinCos(float.DegreesToRadians(turn));
        Vector2 ahead = new(aside, towards);
        // Measured back from the bed along his way: at 30 degrees the way is (0.5, 0.87), so he is
        // to stop 1.55 m aside and 2.7 m short of its middle. He starts 4 m before that.
        Vector2 before = (bed.Middle - middle).OnMap() - Reach * ahead;
        KrDiggingComponent bucket = PutLoader(TREVA_W32_CompactWheelLoader, before - Way * ahead, turn, arms: 1, tilt: 1);
        bucket.ContainedMaterial = KrTerrainManager.staticToCargoTypeMapping[GroundType.SOIL];
        bucket.FillState = 1;
        Seconds(4);
        Hold([KeyCode.W]);
        // Comparing z alone is enough, as it grows along each of the tested ways. After 5 s he
        // tips wherever he has got to.
        for (int i = 0; i < 100 && (bucket.machine.GetPosition() - middle).Z < before.Y; i++) Seconds(0.05f);
        Hold([KeyCode.RightArrow]);
        Seconds(Tips);
        Hold([]);
        Assert.True(bucket.FillState < 0.1f, $"{bucket.FillState:0.00} of the load stays in the bucket");
        // An empty bucket alone would also result from a load that fell beside the truck.
        Assert.True(bed.CurrentFillAmount > 0.5f, $"only {bed.CurrentFillAmount:0.00} m³ are in the truck");
    }

    /// <summary>The player sits in it.</summary>
    /// <param name="arms">0 on the ground, 1 as high as they come.</param>
    /// <param name="tilt">0 tipped out, 1 curled.</param>
    /// <returns>Its bucket.</returns>
    private static KrDiggingComponent PutLoader(KrMachine.MachineID id, Vector2 place, float turn, float arms, float tilt)
    {
        KrMachine loader = Put(id, place, turn);
        // The arms belong to the flatten component and the tilt to the bucket itself. MoveToState
        // starts a movement that takes time, so callers let some seconds pass before they rely on
        // the pose.
        KrDiggingComponent bucket = loader.machineComponents.OfType<KrDiggingComponent>().Single(static part => part.isFrontLoader);
        bucket.flattenComponent!.movementComponent!.MoveToState(arms);
        bucket.movementComponent!.MoveToState(tilt);
        return bucket;
    }

    /// <summary>
    /// KeysFor steers the manager's current machine, so what he drives is put down here, and a
    /// truck that merely stands there through Stand.
    /// </summary>
    private static KrMachine Put(KrMachine.MachineID id, Vector2 place, float turn)
    {
        KrMachine machine = Stand(id, place, turn);
        TakeSeat(machine);
        return machine;
    }

    private static KrMachine Stand(KrMachine.MachineID id, Vector2 place, float turn)
    {
        // It is set down 0.3 m up and drops on to the ground, for which the caller has to let time
        // pass.
        KrMachine machine = Resources.Create($"KrVehicles/{id}", middle + place.At(0.3f), Turn.Euler(0, turn, 0))!.Get<KrMachine>()!;
        machine.Init();
        return machine;
    }

    private static void Shape(params Patch[] patches)
    {
        const float Texel = KrTerrainManager.SITE_TERRAIN_RESOLUTION;
        foreach (Patch patch in patches)
        {
            // Goes over the upright rectangle round the patch, texel by texel, and leaves the
            // height at each point to the patch, which takes places from the middle of the site.
            Vector2 low = patch.Corners.Aggregate(Vector2.Min), high = patch.Corners.Aggregate(Vector2.Max);
            for (float x = low.X; x < high.X; x += Texel)
                for (float z = low.Y; z < high.Y; z += Texel)
                    KrTerrainManager.SetHeightDeltaAtWorldPosition(
                        middle + new Vector3(x, 0, z), patch.HeightAt(new(x, z)), GroundType.SOIL, true);
        }
    }

    private static T MakeTask<T>(Action<T>? set = null) where T : KrMissionCondition, new()
    {
        var task = new SceneObject("task");
        // Switched off before the task is added, so the task begins on an inactive object. Its
        // place in the middle of the site makes marks relative to that as well.
        task.SetActive(false);
        task.Transform.Position = middle;
        return task.Add<T>(made => set?.Invoke(made));
    }

    /// <summary>The ground is to be level within these marks.</summary>
    private KrMissionCondition Want<T>(Patch marks) where T : KrConditionTerrainBase, new()
    {
        T task = MakeTask<T>(made => made.markerPoints = marks.Marks);
        var whole = new KrMissionMetaData { xLength = (int)Size, zLength = (int)Size };
        List<KrTerrainConditionFraction> wanted = Patch.InCells(whole, new Patch(0, marks.Corners));
        // Shares are taken of this sum: a cell with 300 of 1200 marked texels counts 0.25.
        float all = wanted.Sum(static cell => cell.conditionIndices.Length);
        for (int i = 0; i < wanted.Count; i++)
        {
            // The cells come column by column: 0 and 1 are the two rows of the first column, 2 and
            // 3 those of the second. If InCells gave them in another order, marks would land in
            // the wrong cell.
            int column = i / 2, row = i % 2;
            Vector3 place = new Vector3(West, 0, West) + new Vector3(column + 0.5f, 0, row + 0.5f) * Cell;
            Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(place, out KrTerrain? cell));
            // The depth is set first and without a recalculation, because the texels to be judged
            // by it follow in the next call.
            cell.TopTerrain.SetPlanarMinHeight(0, recalculateCondition: false);
            cell.TopTerrain.SetConditionIndices(
                wanted[i].conditionIndices, task.ConditionType, TerrainDataState.NONE, GroundType.NONE, showIndicator: false, 0);
            cells.Add((cell, wanted[i].conditionIndices.Length / all));
        }
        task.countInProgress = KrMissionConditionCountInProgress.Ignore;
        return task;
    }

    /// <summary>
    /// The shares add up to 1. A quarter of the marks 80% done and the rest 40% done give 0.2 + 0.3
    /// = 50%. A second call of Want would add its cells to these.
    /// </summary>
    private float Progress => cells.Sum(static part => part.Share * part.Cell.TopTerrain.DiggingProgress);

    /// <summary>No mission runs that would tell the task how much is done.</summary>
    private void Report(KrMissionCondition task)
    {
        // Without marked cells the sum would be 0 and would overwrite what a test has set.
        if (cells.Count > 0) typeof(KrMissionCondition).GetProperty(nameof(KrMissionCondition.Progress))!.SetValue(task, Progress);
    }

    [GeneratedRegex(@"control_(\w+)")]
    private static partial Regex Keys { get; }

    /// <summary>Does as he is told, a moment after he is told it.</summary>
    private void Obey(HintGuide guide, KrMissionCondition task, Func<bool> isDone, float mostSeconds, Func<string> result)
    {
        const float Look = 0.1f, Shown = 0.5f, Reacts = 0.25f; // as the game's coach waits, and as people do
        Word? due = null, told = null;
        float dueSince = 0, toldSince = 0;
        // Time is counted in looks, not read from a clock. The goal is checked before each look,
        // so nothing is pressed for a task that is done already.
        for (float now = 0; !isDone(); now += Look)
        {
            Assert.True(now < mostSeconds, $"after {now:0} s {result()}; he heard {string.Join(", ", heard.TakeLast(12))}");
            Report(task);
            Word? next = guide.Decide(task);
            // Each change of the word starts its wait anew, so one that flickers is not shown at
            // all.
            if (!IsSame(next, due)) dueSince = now;
            due = next;
            if (!IsSame(due, told))
            {
                // A new word takes the old one away at once and appears half a second later. If it
                // changes at 1.0 s, the old keys are let go at about 1.3, the new word is shown at
                // 1.5 and its keys are pressed at about 1.8.
                Word? shown = now - dueSince >= Shown ? due : null;
                if (!IsSame(shown, told)) toldSince = now;
                told = shown;
            }
            else if (told is not null) told = due; // its goal may have moved
            if (advice is { } help && !help.isStillSo!()) advice = null;
            // Until he has reacted, the keys stay as they were. Afterwards they are worked out at
            // each look, so that he keeps steering while the word stays the same.
            if (now - toldSince >= Reacts) Hold(advice is { } way ? KeysIn(way.messageText) : told is { } word ? KeysFor(word) : []);
            if (told is { } text && heard.LastOrDefault() != text.Text.ToString()) heard.Add(text.Text.ToString());
            Seconds(Look);
        }
        Hold([]);
    }

    /// <summary>
    /// The goal is left out: an arrow that moves a little would otherwise restart the wait at each
    /// look. Two missing words are the same.
    /// </summary>
    private static bool IsSame(Word? one, Word? other) => one?.Text == other?.Text && one?.Detail == other?.Detail;

    private void Hold(HashSet<KeyCode> named)
    {
        // A key that stays named is neither released nor pressed again: from W and A to W and D, A
        // goes up and D goes down. The set is changed after both loops, since they read it.
        foreach (KeyCode key in held.Except(named)) Buttons.Release(key);
        foreach (KeyCode key in named.Except(held)) Buttons.Press(key);
        held.Clear();
        held.UnionWith(named);
    }

    private static HashSet<KeyCode> KeysIn(string words) => [.. Keys.Matches(words).Select(static match => keys[match.Groups[1].Value])];

    /// <summary>Where he is shown a goal, he steers to it, and takes bends slowly.</summary>
    private static HashSet<KeyCode> KeysFor(Word word)
    {
        const float Fast = 9, Bend = 0.4f, Aside = 0.12f, Near = 9, There = 3; // km/h, radians and metres
        HashSet<KeyCode> named = KeysIn(word.Text.Translate(word.Detail));
        // He steers himself only if the word names the throttle and its goal is a place to drive
        // to. Otherwise the named keys are all he presses.
        if (word is not { Goal: { } goal, IsSpot: false, IsAim: false } || !named.Contains(KeyCode.W)) return named;
        KrMachine machine = KrMachineManager.CurrentMachine!;
        Transform front = machine.GetInChildren<KrFlattenComponent>()!.movementComponent!.Transform; // wheel loaders bend in the middle
        Vector3 way = goal - machine.GetPosition();
        // Positive if the goal lies to the right. The cross product gives a level direction ahead,
        // even where the part is tilted. A goal 10 m ahead and 3 m to the right gives 0.29: enough
        // to steer, too little to slow down for.
        float angle = MathF.Atan2(Vector3.Dot(way, front.Right), Vector3.Dot(way, Vector3.Cross(front.Right, Vector3.UnitY)));
        // Letting go of the throttle is all the slowing he does; he doesn't brake. Below 9 km/h he
        // presses it again, so he creeps round the bend instead of stopping.
        if (machine.CurrentSpeed > Fast && (MathF.Abs(angle) > Bend || way.Length() < Near)) named.Remove(KeyCode.W);
        // Close to the goal a small offset makes a large angle, half a metre aside at 1 m already
        // 0.46, so within 3 m he goes straight on.
        if (MathF.Abs(angle) > Aside && way.Length() > There) named.Add(angle > 0 ? KeyCode.D : KeyCode.A);
        return named;
    }
}
