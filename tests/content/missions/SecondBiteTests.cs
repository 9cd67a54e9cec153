using System.Numerics;
using System.Runtime.CompilerServices;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Scene.Terrain;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>Somebody has emptied his bucket anywhere, and does what the hints say to fill it again, or to empty it over a truck.</summary>
public sealed class SecondBiteTests : EarthFixture
{
    /// <summary>Seconds for which a hint must be due to be shown, and that he needs to let go of a key.</summary>
    private const float Moment = 0.5f, Late = 0.5f;

    /// <summary>Seconds between two looks.</summary>
    private const float Look = 0.1f;

    private readonly List<string> told = [];
    private KrMachine digger = null!;
    private HintGuide coach = null!;
    private KrMissionCondition task = null!;

    /// <summary>
    /// "Push the arm out" took turns with "Lower the boom" and with tilting, and with a little in the bucket he was told nothing. From a
    /// fifth of the hole on he was told no lever at all, or to tilt the bucket that lay beside it.
    /// </summary>
    /// <param name="swing">Radians to the right of the hole.</param>
    /// <param name="stick">How far it is out.</param>
    /// <param name="curl">How far the bucket is open.</param>
    /// <param name="done">The share of the hole that is dug.</param>
    /// <param name="lies">The bucket lies on the ground.</param>
    [Theory]
    [InlineData(Kobbin_E05_CompactExcavator, 0.5f, 0.7f, 0.1f)]
    [InlineData(Kobbin_E05_CompactExcavator, 0.5f, 0.95f, 1)]
    [InlineData(BR_E36_Excavator, -1.2f, 0.7f, 0.1f)]
    [InlineData(Ostrin_E49_Excavator, 0.5f, 0.7f, 1)]
    [InlineData(Ostrin_E49_Excavator, 1.2f, 0.7f, 0.1f)]
    [InlineData(Ostrin_E49_Excavator, -1.2f, 0.35f, 0.1f)]
    [InlineData(Dunmar_E34_Excavator, 0.5f, 0.5f, 0.1f)]
    [InlineData(Dunmar_E34_Excavator, 1.2f, 0.05f, 0.1f)]
    [InlineData(Kobbin_E05_CompactExcavator, 0.9f, 0.7f, 1, 0.4f, true)]
    [InlineData(Ostrin_E49_Excavator, -0.8f, 0.5f, 1, 0.4f, true)]
    [InlineData(Dunmar_E34_Excavator, 1.2f, 0.05f, 0.1f, 0.4f)]
    public void Who_does_as_told_bites_without_being_told_anything_twice(
        KrMachine.MachineID id, float swing, float stick, float curl, float done = 0, bool lies = false)
    {
        const float MostSeconds = 30, Load = 0.6f;
        KrDiggingComponent bucket = StandBeforeHole(id);
        task.countInProgress = KrMissionConditionCountInProgress.Ignore;
        Assert.False(task.RestoreCondition(new() { progress = done }).MoveNext());
        Pose(bucket, swing, stick, curl);
        if (lies) LayDown();
        double begun = Clock.Now;
        while (bucket.FillState < Load)
        {
            Assert.True(Clock.Now < begun + MostSeconds, $"no load after {string.Join(", ", told)}");
            Obey();
        }
        Assert.Equal(told.Distinct(), told);
        if (lies) Assert.Equal(KrText.Hint_liftBeside.Translate(), told[0]);
    }

    /// <summary>
    /// "Now bite" came while the teeth were still over the ground. Whoever let go at once pulled them through the air, and wondered why his
    /// bucket came up empty.
    /// </summary>
    [Theory]
    [InlineData(Kobbin_E05_CompactExcavator, 0.85f)]
    [InlineData(Ostrin_E49_Excavator, 0.85f)]
    [InlineData(Dunmar_E34_Excavator, 0.7f)]
    [InlineData(BR_E56_Excavator, 0.85f)]
    public void Who_lets_go_at_once_bites_into_the_ground_and_not_into_the_air(KrMachine.MachineID id, float curl)
    {
        const int MostHints = 30;
        KrDiggingComponent bucket = StandBeforeHole(id);
        Pose(bucket, swing: 0, stick: 0.6f, curl);
        string bite = KrText.Hint_bite.Translate();
        for (int i = 0; i < MostHints && Ask() != bite && bucket.FillState == 0; i++) Obey(late: 0);
        Vector3[] teeth = [.. bucket.earthCheckPoints.Select(bucket.Transform.ToWorldPoint)];
        Assert.True(teeth.Min(static tooth => tooth.Y) < Site, $"{teeth.Min(static tooth => tooth.Y) - Site} m over the ground");
        if (Ask() == bite) Obey(late: 0);
        Assert.True(bucket.FillState > 0.25f, $"only {bucket.FillState:0%} in the bucket after {string.Join(", ", told)}");
    }

    /// <summary>He had lowered the boom instead of pointing the teeth down, and was told to bite with the bucket on its back.</summary>
    [Theory, InlineData(Kobbin_E05_CompactExcavator), InlineData(Ostrin_E49_Excavator), InlineData(Dunmar_E34_Excavator),
        InlineData(BR_E56_Excavator)]
    public void With_the_teeth_in_the_air_nobody_is_told_to_bite(KrMachine.MachineID id)
    {
        const float High = 0.2f;
        KrDiggingComponent bucket = StandBeforeHole(id);
        foreach (float curl in (float[])[0.05f, 0.2f, 0.35f])
        {
            Pose(bucket, swing: 0, stick: 0.6f, curl);
            Press(isDown: true);
            for (int i = 0; i < 30; i++) Wait();
            float teeth = bucket.earthCheckPoints.Min(tooth => bucket.Transform.ToWorldPoint(tooth).Y) - Site;
            string asked = Ask();
            Press(isDown: false);
            if (teeth > High) Assert.NotEqual(KrText.Hint_bite.Translate(), asked);
        }
    }

    /// <summary>
    /// He was told to raise the boom while his bucket filled, and to bite where it had already come through the hole. That his teeth slid
    /// over the earth he had to find out by himself.
    /// </summary>
    [Theory, InlineData(0.25f, 0.7f, 0.5f, KrText.Hint_bite, true), InlineData(0, 0.25f, 0.62f, KrText.Hint_liftBeside, false),
        InlineData(0, 0.85f, 0.75f, KrText.Hint_teethSlide, false)]
    public void Who_pulls_his_bucket_through_the_ground_is_told_whether_that_fills_it(
        float swing, float stick, float curl, KrText told, bool fills)
    {
        const float Lowers = 3, Pulls = 0.8f, Quarter = 0.25f; // seconds, and of a bucket
        KrDiggingComponent bucket = StandBeforeHole(Dunmar_E34_Excavator);
        Pose(bucket, swing, stick, curl);
        Press(isDown: true);
        for (float pressed = 0; pressed < Lowers; pressed += Look) Wait();
        Press(isDown: false);
        Push(Arm.Stick.inputAxis, Arm.Stick.flipInput ? 1 : -1);
        for (float pulled = 0; pulled < Pulls; pulled += Look)
        {
            Assert.Equal(told, coach.Decide(task)?.Text);
            Seconds(Look);
        }
        Assert.Equal(fills, bucket.FillState > Quarter);
    }

    /// <summary>
    /// He had turned the teeth against the ground, and was told to raise the boom for the next bite. The bucket filled when he pulled on.
    /// </summary>
    [Fact]
    public void Who_can_t_turn_his_teeth_in_the_ground_still_bites_with_them()
    {
        const float Lowers = 3, Turns = 1.6f, Pulls = 0.6f, Half = 0.5f; // seconds, and of a bucket
        KrDiggingComponent bucket = StandBeforeHole(Dunmar_E34_Excavator);
        Pose(bucket, swing: 0, stick: 0.6f, curl: 0.5f);
        Press(isDown: true);
        for (float pressed = 0; pressed < Lowers; pressed += Look) Wait();
        Press(isDown: false);
        Push(Part("Bucket").inputAxis, 1);
        for (float pushed = 0; pushed < Turns; pushed += Look) Wait();
        Push(Part("Bucket").inputAxis, 0);
        Assert.True(Arm.Load < Half);
        Push(Arm.Stick.inputAxis, Arm.Stick.flipInput ? 1 : -1);
        for (float pulled = 0; pulled < Pulls; pulled += Look) Assert.Equal(KrText.Hint_bite.Translate(), Wait());
        Assert.True(bucket.FillState > Half);
    }

    /// <summary>"Swing a little" ended when the bucket had come to the corner of the hole, where it took next to nothing.</summary>
    [Theory]
    [InlineData(Ostrin_E49_Excavator, -0.9f)]
    [InlineData(Dunmar_E34_Excavator, 0.6f)]
    public void Who_lets_go_at_once_is_told_to_swing_until_the_arm_points_to_enough(KrMachine.MachineID id, float swing)
    {
        const float Enough = 0.6f, Close = 0.13f, Rests = 1;
        const int MostHints = 20;
        KrDiggingComponent bucket = StandBeforeHole(id);
        Pose(bucket, swing, stick: 0.5f, curl: 0.6f);
        for (int i = 0; i < MostHints && !Ask().Contains("control_RightDown/"); i++)
        {
            Obey(late: 0);
            for (float rest = 0; rest < Rests; rest += Look) Wait();
        }
        Assert.True(Ask().Contains("control_RightDown/"), $"{string.Join(", ", told)} {Arm.Lean}");
        var next = new NextBite();
        next.Look(task, Arm);
        NextBite.Bite bite = next.Found!.Value;
        Assert.True(bite.Worth >= Enough || MathF.Abs(bite.Aside) < Close, $"{bite} after {string.Join(", ", told)}");
    }

    /// <summary>"Swing it away: A" stayed while he swung away with D.</summary>
    [Theory, InlineData(-0.2f, "LeftLeft"), InlineData(0.2f, "LeftRight")]
    public void A_load_may_go_to_the_side_to_which_the_player_swings_it(float swing, string key)
    {
        KrDiggingComponent bucket = StandBeforeHole(Kobbin_E05_CompactExcavator);
        Pose(bucket, swing, stick: 0.01f, curl: 0.3f);
        bucket.FillState = 1;
        Assert.Contains($"control_{key}/", Ask());
    }

    /// <summary>With the arm at the left of the picture, he was told to swing it out of that.</summary>
    /// <param name="view">Degrees to the right of the arm.</param>
    [Theory, InlineData(50, "LeftRight"), InlineData(-50, "LeftLeft")]
    public void From_the_middle_of_the_hole_a_load_is_swung_to_where_the_player_sees_it(float view, string key)
    {
        KrDiggingComponent bucket = StandBeforeHole(Kobbin_E05_CompactExcavator);
        Pose(bucket, swing: 0, stick: 0.01f, curl: 0.3f);
        bucket.FillState = 1;
        Camera camera = new SceneObject("camera") { Tag = "MainCamera" }.Add<Camera>();
        camera.Transform.Rotation = Turn.Euler(20, view, 0);
        Assert.Contains($"control_{key}/", Ask());
    }

    /// <summary>"Now bite" stayed for seconds after the bucket had slid off the rim of the hole: he pulled it through the air.</summary>
    [Fact]
    public void Who_stands_on_the_rim_is_told_to_bite_only_as_long_as_that_carries_the_bucket()
    {
        KrDiggingComponent bucket = StandBeforeHole(Ostrin_E49_Excavator);
        Pose(bucket, swing: 0, stick: 0.6f, curl: 0.85f);
        Vector3 below = Arm.PlaceOnGround;
        DigUpTo(below + 0.9f * Vector3.UnitZ);
        KrMovementComponent boom = Part("Boom");
        Push(boom.inputAxis, boom.flipInput ? 1 : -1);
        string bite = KrText.Hint_bite.Translate();
        for (int i = 0; i < 50 && Wait() != bite; i++) { } // whoever pushed on would break the rim
        Push(boom.inputAxis, 0);
        for (int i = 0; i < 20; i++) Assert.Equal(bite, Wait());
        DigUpTo(below + 2.7f * Vector3.UnitZ);
        for (int i = 0; i < 6; i++) Wait();
        Assert.NotEqual(bite, Wait());
    }

    /// <summary>Takes away the earth before the digger, deeper than it reaches there.</summary>
    private static void DigUpTo(Vector3 end)
    {
        const float Deep = 1.5f, Long = 1.9f, HalfWidth = 2;
        for (float z = -Long; z < 0; z += Texel)
            for (float x = -HalfWidth; x < HalfWidth; x += Texel)
                KrTerrainManager.SetHeightAtWorldPosition(end + new Vector3(x, 0, z), Site - Deep, GroundType.SOIL, true);
    }

    /// <summary>With it all machines of its mission would stay in memory.</summary>
    [Fact]
    public void A_task_that_is_over_is_forgotten_by_its_hints()
    {
        WeakReference hole = DigAndLeave();
        Seconds(1);
        GC.Collect();
        Assert.False(hole.IsAlive);
    }

    /// <summary>On its own, so that nothing on the test's stack holds the task.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference DigAndLeave()
    {
        StandBeforeHole(Kobbin_E05_CompactExcavator);
        Assert.NotNull(coach.Decide(task));
        var hole = new WeakReference(task);
        task.Object.DestroyNow();
        task = null!;
        return hole;
    }

    /// <summary>"Push the arm out" and "Lower the boom a little" took turns beside the truck: each undid the other.</summary>
    [Theory]
    [InlineData(0.2f, 0.05f, 0.95f)]
    [InlineData(0.35f, 0.4f, 0.95f)]
    [InlineData(0.5f, 0.05f, 0.5f)]
    [InlineData(0.8f, 0.05f, 0.95f)]
    public void Who_does_as_told_brings_his_load_over_the_truck_without_being_told_anything_twice(float swing, float stick, float boom)
    {
        const float MostSeconds = 30;
        StandBesideTruck(swing, stick, boom);
        string open = KrText.Hint_open.Translate();
        for (double begun = Clock.Now; told.LastOrDefault() != open; Obey())
            Assert.True(Clock.Now < begun + MostSeconds, $"the bucket stays full after {string.Join(", ", told)}");
        Assert.Equal(told.Distinct(), told);
        KrMachine truck = KrMachineManager.Instance.GetMachine(DROVIK_VS_D31_DumperCrane)!;
        Assert.True(When.IsOver(truck.GetInChildren<KrBulkCargoComponent>()!, Arm.Pin));
    }

    /// <summary>As at the school: the truck stands to the left of whoever looks from the backhoe to the hole. His bucket is full.</summary>
    /// <param name="swing">How far the arm is swung away from the truck.</param>
    private void StandBesideTruck(float swing, float stick, float boom)
    {
        Vector3 stand = new(112.5f, Site, 112.7f);
        KrMachine truck = Work(DROVIK_VS_D31_DumperCrane, stand + new Vector3(3.9f, 0, -0.4f));
        digger = Work(Ostrin_B43_Backhoe, stand);
        KrMachineManager.Instance.GetMachineData(Ostrin_B43_Backhoe).machineInstance = digger;
        KrMachineManager.Instance.GetMachineData(DROVIK_VS_D31_DumperCrane).machineInstance = truck;
        digger.SetMachineState(KrMachineState.Function1);
        Seconds(8);
        task = MarkHole(stand - 5.1f * Vector3.UnitZ, 1.2f);
        coach = new LoadingCoach(Ostrin_B43_Backhoe, Vector2.Zero, DROVIK_VS_D31_DumperCrane);
        Part("Boom").MoveToState(boom);
        Part("Stick").MoveToState(stick);
        Part("Bucket").MoveToState(0.05f);
        Part("Kingpost").MoveToState(swing);
        Seconds(6);
        Arm.Bucket.FillState = 1;
    }

    private PlayersDigger Arm => PlayersDigger.Find(digger)!;

    private KrDiggingComponent StandBeforeHole(KrMachine.MachineID id)
    {
        const float FromAxis = 0.75f;
        digger = Work(id, new(112.5f, Site, 104));
        digger.SetMachineState(KrMachineState.Function1);
        Seconds(1);
        Vector3 middle = Arm.Axis with { Y = Site } + FromAxis * Arm.Reach * Vector3.UnitZ;
        task = MarkHole(middle, id == Kobbin_E05_CompactExcavator ? 0.9f : 1.6f);
        coach = new DiggingCoach(Vector2.Zero);
        return Arm.Bucket;
    }

    private static KrConditionDigging MarkHole(Vector3 middle, float half)
    {
        const int Width = 128;
        Assert.True(KrTerrainManager.GetStaticTerrainAtWorldPosition(middle, out KrTerrain? cell));
        cell.SetPlanarMinHeight(-1, recalculateCondition: false);
        Vector2 first = (middle - new Vector3(100, 0, 100)).OnMap() - new Vector2(half);
        int size = (int)(2 * half / Texel), column = (int)(first.X / Texel), row = (int)(first.Y / Texel);
        int[] earth = [.. from z in Enumerable.Range(row, size) from x in Enumerable.Range(column, size) select z * Width + x];
        cell.SetConditionIndices(earth, TerrainConditionType.HEIGHTS_DOWN, TerrainDataState.NONE, GroundType.NONE, showIndicator: false,
            restoredProgress: 0);
        return Mark(middle, half);
    }

    private void Pose(KrDiggingComponent bucket, float swing, float stick, float curl)
    {
        const float Near = 0.05f;
        Part("Boom").MoveToState(0.95f);
        Seconds(5);
        Part("Stick").MoveToState(stick);
        Part("Bucket").MoveToState(curl);
        KrMovementComponent house = digger.machineComponents.OfType<KrMovementComponent>().First(static part => part.Swings);
        for (int i = 0; i < 100 && MathF.Abs(Left()) > Near; i++)
        {
            Push(house.inputAxis, house.flipInput ? -MathF.Sign(Left()) : MathF.Sign(Left()));
            Seconds(Look);
        }
        Push(house.inputAxis, 0);
        Seconds(5);

        float Left() => swing - ArmAim.AngleBetween((bucket.Transform.Position - digger.GetPosition()).OnMap(), Vector2.UnitY);
    }

    private void LayDown()
    {
        Press(isDown: true);
        Seconds(5);
        Press(isDown: false);
    }

    /// <summary>Pushes the boom's lever, or lets go of it.</summary>
    private void Press(bool isDown)
    {
        KrMovementComponent boom = Part("Boom");
        Push(boom.inputAxis, !isDown ? 0 : boom.flipInput ? 1 : -1);
    }

    private KrMovementComponent Part(string name) =>
        digger.machineComponents.OfType<KrMovementComponent>().Single(part => part.Name == name);

    /// <summary>Holds the key that is shown until a moment after something else is due.</summary>
    private void Obey(float late = Late)
    {
        string words = Ask();
        for (float shown = 0; shown < Moment; shown += Look)
            if (Wait() != words) return;
        Assert.True(words.Length > 0, $"he is told nothing after {string.Join(", ", told)}");
        if (told.Count == 0 || told[^1] != words) told.Add(words);
        KrMovementComponent part = digger.machineComponents.OfType<KrMovementComponent>().First(
            part => part.IsStateActive && (Names(part, extends: true) || Names(part, extends: false)));
        Push(part.inputAxis, Names(part, extends: true) != part.flipInput ? 1 : -1);
        for (int i = 0; i < 50 && Wait() == words; i++) { }
        for (float since = 0; since < late; since += Look) Wait();
        Push(part.inputAxis, 0);

        bool Names(KrMovementComponent part, bool extends) => words.Contains($"control_{part.ControlFor(extends)}/");
    }

    private string Wait()
    {
        Seconds(Look);
        return Ask();
    }

    private string Ask() => coach.Decide(task) is { } word ? word.Text.Translate(word.Detail) : "";
}
