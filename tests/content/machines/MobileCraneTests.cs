/*
 * Works the levers of two mobile cranes in simulated time and checks what the player meets: a
 * straight boom, hints that lead the hook, camera views, winch speed, obstacles and reach. Ready
 * or Drive sets the shared crane field, which Part, Move and Follow read, so one of them must come
 * first. Push only sets a lever; nothing moves until Seconds lets time pass. The tests that follow
 * hints run a closed loop: LeadsCrane.Next gives a hint, KeysOf makes key names of it, Follow sets
 * the levers, and Seconds passes before the next hint is asked for.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Machines;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Content.Tests;

public sealed class MobileCraneTests : FleetFixture
{
    /// <summary>
    /// Null until Ready or Drive has run.
    /// </summary>
    private KrMachine crane = null!;

    /// <summary>Once a touch of the lever was enough to make the longest boom sway more and more, until it lay on the ground.</summary>
    [Theory, InlineData(KrMachine.MachineID.BR_M60_MobileCrane, 4), InlineData(KrMachine.MachineID.BR_M300_MobileCrane, 5)]
    public void The_whole_boom_stays_straight_and_comes_to_rest(KrMachine.MachineID id, int sections)
    {
        Ready(id);
        Move("Boom", 1, 11);
        Move("BoomSection1", 1, 25);
        // The outermost section, the fourth or fifth by model. The lever of BoomSection1 moves it
        // too, so its state close to 1 shows that the whole boom has run out.
        Transform head = Part($"BoomSection{sections}").Transform;
        Assert.True(Part(head.Object.Name).state > 0.99f, "the boom isn't out");
        // The lowering adds up: the boom is tried after 0, 1.5 and 5.5 seconds of it. With 0, Move
        // pushes for no time and only waits.
        foreach (float lower in new[] { 0, 1.5f, 4 })
        {
            Move("Boom", -1, lower);
            foreach (float turn in new[] { 1, -1, 0.3f, -0.3f }) Move("Superstructure", turn, 3);
            // Taken after the two seconds in which Move lets the boom settle. The next 100 looks
            // cover 5 seconds and compare with this one point, so a slow drift counts as much as a
            // sway.
            Vector3 rest = head.Position;
            for (int i = 0; i < 100; i++)
            {
                Seconds(0.05f);
                Assert.True(Vector3.Distance(rest, head.Position) < 0.05f, $"{lower} s lower, the boom's head sways");
            }
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// A wall 6 m high stands near or far across the boom, which is lowered onto it. The automatic
    /// input must then get every movable part back to where driving is allowed, without help from
    /// the levers.
    /// </summary>
    [Theory, InlineData(12), InlineData(40)]
    public void A_boom_that_leans_on_a_wall_rises_to_fold(float metresAway)
    {
        const float High = 6;
        Ready(KrMachine.MachineID.BR_M300_MobileCrane);
        Move("Boom", 1, 7);
        Move("BoomSection1", 1, 25);
        Move("Superstructure", 1, 5);
        // Read after the turn, so the wall stands square to the boom as it points now: 30 m wide,
        // 0.2 m thick. Its middle is raised by High / 2 so that its foot is on the ground.
        Transform house = Part("Superstructure").Transform;
        var wall = new SceneObject("wall");
        Vector3 foot = (house.Position + house.Forward * metresAway) with { Y = Ground };
        wall.Transform.SetPose(foot + new Vector3(0, High / 2, 0), house.Rotation);
        wall.Add<BoxCollider>(box => box.Size = new(30, High, 0.2f));
        List<string> told = [];
        // Listens only while the boom goes down, and stops before the first assertion, because a
        // failed one would leave the handler attached.
        KrUIWindowController.Requested += Note;
        Push(Part("Boom").inputAxis, -1);
        Seconds(15);
        Push(Part("Boom").inputAxis, 0);
        KrUIWindowController.Requested -= Note;
        Assert.True(Part("Boom").IsColliding, "the boom doesn't lean on the wall");
        Assert.Contains(KrText.hud_ArmBlocked.Translate(), told);
        // Tells the two causes apart: the message about the blocked arm must come from the boom on
        // the wall and not from a caught hook.
        Assert.False(crane.GetInChildren<KrHookComponent>()!.NeedsLift, "it isn't the hook that is caught");
        crane.GetInChildren<KrAutoInputComponent>()!.ToggleAutoInput();
        Seconds(60);
        foreach (KrMovementComponent part in crane.machineComponents.OfType<KrMovementComponent>())
            Assert.True(part.CanSwitchMode(KrMachineState.Drive), $"{part.Name} is still out ({part.state})");

        // The cast throws on any other kind of window, so only message windows may be requested
        // while the boom goes down.
        void Note(KrUIWindowData window) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)window).messageText);
    }

    /// <summary>
    /// On its cab a boom can't grow longer, and at its shortest and longest only its angle moves the hook: the hints named keys that did
    /// nothing.
    /// </summary>
    [Theory, InlineData(60, 5), InlineData(-100, 16), InlineData(20, 26)]
    public void Who_follows_the_hints_has_the_hook_over_the_piece(float turn, float away)
    {
        // A hint is asked for five times a second. Having arrived means 2 seconds on end without a
        // hint; a single new one sets the count back to 0, so swinging through the right place
        // isn't enough.
        const float Look = 0.2f, Longest = 90, RestsFor = 2;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Ready(KrMachine.MachineID.BR_M60_MobileCrane);
        Transform house = Part("Superstructure").Transform;
        // The angle is counted from where the boom points before the errand starts, the distance
        // from the axis of the superstructure.
        Vector3 place = house.Position + Vector3.Transform(house.Forward, Turn.Euler(0, turn, 0)) * away;
        KrCargoManager.CargoRef piece = PutCargo("Pallet_Bricks_01", place with { Y = Ground + 0.1f }, Quaternion.Identity).cargoRef;
        var errand = new LeadsCrane([piece]);
        List<string> told = [];
        float time = 0, rests = 0;
        for (; time < Longest && rests < RestsFor; time += Look)
        {
            Word? hint = errand.Next();
            string keys = KeysOf(hint);
            // Only changes are noted, so a failure shows the sequence of keys and not up to 450
            // looks.
            if (told.Count == 0 || told[^1] != keys) told.Add(keys);
            Follow(keys);
            Seconds(Look);
            rests = hint is null ? rests + Look : 0;
        }
        Follow("");
        // The loop ends by arrival or by time, and only rests tells which it was.
        Assert.True(rests >= RestsFor, $"after {time:0} s it isn't there; the hints were {string.Join(", ", told)}");
    }

    /// <summary>The named keys pushed the boom against a house, and nothing told how it comes past.</summary>
    /// <param name="turn">Degrees from the boom to the piece. The house stands halfway.</param>
    /// <param name="high">Metres up to the roof.</param>
    [Theory, InlineData(90, 12), InlineData(-90, 7), InlineData(90, 0)]
    public void Who_follows_the_hints_brings_the_hook_past_a_house_without_touching_it(float turn, float high)
    {
        const float Look = 0.2f, Longest = 120, RestsFor = 2, Away = 15;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Ready(KrMachine.MachineID.BR_M60_MobileCrane);
        Move("Boom", 1, 2);
        Move("BoomSection1", 1, 12);
        Transform carriage = Part("Superstructure").Transform;
        // Reads the carriage's direction at the time of the call, so it may only be used before
        // the crane turns. For a turn of 90 the house stands at 45 degrees and the piece at 90,
        // both 15 m away.
        Vector3 Towards(float degrees) => carriage.Position + Vector3.Transform(carriage.Forward, Turn.Euler(0, degrees, 0)) * Away;
        // A height of 0 builds no house and turns the last assertion round: the hint about getting
        // past must then not appear.
        if (high > 0)
        {
            var house = new SceneObject("house");
            house.Transform.Position = Towards(turn / 2) with { Y = Ground + high / 2 };
            house.Add<BoxCollider>(box => box.Size = new(6, high, 6));
        }
        var errand = new LeadsCrane([PutCargo("Pallet_Bricks_01", Towards(turn) with { Y = Ground + 0.1f }, Quaternion.Identity).cargoRef]);
        List<string> told = [];
        float rests = 0;
        for (float time = 0; time < Longest && rests < RestsFor; time += Look)
        {
            Word? hint = errand.Next();
            // Notes the hint's text and not its keys, since the last assertion looks for one
            // certain text. No hint becomes an empty string.
            string said = $"{hint?.Text}";
            if (told.Count == 0 || told[^1] != said) told.Add(said);
            Follow(KeysOf(hint));
            Seconds(Look);
            rests = hint is null ? rests + Look : 0;
            // Asked at each look, so the test fails on a touch even if the hook would still arrive
            // afterwards.
            Assert.False(Part("Superstructure").IsHeldBack, $"the house holds the boom; the hints were {string.Join(", ", told)}");
        }
        Follow("");
        Assert.True(rests >= RestsFor, $"it isn't there; the hints were {string.Join(", ", told)}");
        Assert.Equal(high > 0, told.Contains($"{KrText.Crane_getPast}"));
    }

    /// <summary>Sideways keys were named while the load still stood on the ground, and it was torn along to the wall.</summary>
    /// <param name="raised">Seconds for which the boom was raised before the load was taken. A low one went to the wall.</param>
    /// <param name="longer">Seconds for which it grew longer.</param>
    /// <param name="turn">Degrees from the boom to the house.</param>
    /// <param name="away">Metres to the load's place.</param>
    [Theory, InlineData(9, 8, 90, 14), InlineData(2, 0, 0, 17)]
    public void Who_follows_the_hints_has_the_load_on_a_roof_without_touching_its_edge(float raised, float longer, float turn, float away)
    {
        const float Look = 0.2f, Longest = 120, RestsFor = 2, High = 9, FromEdge = 4;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Ready(KrMachine.MachineID.BR_M60_MobileCrane);
        Move("Boom", 1, raised);
        Move("BoomSection1", 1, longer);
        Transform house = Part("Superstructure").Transform;
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        Quaternion toHouse = house.Rotation * Turn.Euler(0, turn, 0);
        // The slot is the point on top of the roof to which the load has to go.
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, toHouse), slot = house.Position + ahead * away;
        slot.Y = Ground + High;
        var roof = new SceneObject("roof");
        // The roof is 20 m deep, so a middle 10 - 4 = 6 m beyond the slot puts its near edge 4 m
        // before it. With the slot 14 m away, the edge is 10 m from the crane's axis. The middle
        // lies half the height below the slot, which brings the top level with it.
        roof.Transform.SetPose(slot + ahead * (10 - FromEdge) - new Vector3(0, High / 2, 0), toHouse);
        roof.Add<BoxCollider>(static box => box.Size = new(60, High, 20));
        KrCargoObject load = PutCargo("Pallet_Bricks_01", hook.Transform.Position with { Y = Ground + 0.05f }, Quaternion.Identity);
        string hoist = crane.GetInChildren<KrHookMovementComponent>()!.inputAxis;
        Push(hoist, -1);
        // The hook goes down until it marks something it can take, for 30 seconds at most. If it
        // finds nothing, the assertion after Connect ends the test before any hint is followed.
        for (float time = 0; time < 30 && !hook.HasMarked; time += Look) Seconds(Look);
        Push(hoist, 0);
        hook.Connect(load);
        Assert.True(hook.HasConnectedCargo, "the hook doesn't take the load");

        // No pieces to fetch, only a slot: the load already hangs on the hook.
        var errand = new LeadsCrane([], slot);
        List<string> told = [];
        float rests = 0;
        for (float time = 0; time < Longest && rests < RestsFor; time += Look)
        {
            Word? hint = errand.Next();
            string keys = KeysOf(hint);
            if (told.Count == 0 || told[^1] != keys) told.Add(keys);
            Follow(keys);
            Seconds(Look);
            rests = hint is null ? rests + Look : 0;
            // The first 2 seconds are left out, because the load begins on the ground and must
            // first come off it.
            Assert.False(time > 2 && hook.IsLoadCaught, $"the load is caught; the hints were {string.Join(", ", told)}");
        }
        // The very first hint must ask for lifting, before a sideways key can drag the load along.
        // The loop runs at least once, so there is a first entry.
        Assert.Contains("LeverUp", told[0]);
        // Silence of the hints isn't enough here: the load itself must be higher than the roof's
        // top.
        Assert.True(rests >= RestsFor && load.Transform.Position.Y > slot.Y, $"it isn't there; the hints were {string.Join(", ", told)}");
    }

    /// <summary>
    /// Key names are in a hint's Detail, except for Crane_boom, which is answered by raising the
    /// boom whatever its Detail says. Without a hint no key is named.
    /// </summary>
    private static string KeysOf(Word? hint) => hint?.Text switch
    {
        null => "",
        KrText.Crane_boom => "RightUp",
        _ => hint.Value.Detail,
    };

    /// <summary>Pushes the levers whose keys a hint names.</summary>
    private void Follow(string keys)
    {
        // All four levers are set on each call, so one whose key isn't named goes back to 0, and
        // an empty string lets go of everything. Several keys may stand in one text; where both
        // directions of a lever are named, the one asked for first wins. The hoist is only ever
        // raised or stopped here.
        Push(crane.GetInChildren<KrHookMovementComponent>()!.inputAxis, keys.Contains("LeverUp") ? 1 : 0);
        Push(Part("Superstructure").inputAxis, keys.Contains("LeftRight") ? 1 : keys.Contains("LeftLeft") ? -1 : 0);
        Push(Part("BoomSection1").inputAxis, keys.Contains("LeftUp") ? 1 : keys.Contains("LeftDown") ? -1 : 0);
        Push(Part("Boom").inputAxis, keys.Contains("RightUp") ? 1 : keys.Contains("RightDown") ? -1 : 0);
    }

    /// <summary>
    /// From the usual view the load was a dot, and only whoever looked through the views found the one that shows the work.
    /// </summary>
    [Fact]
    public void The_near_view_of_the_hook_is_recommended_at_the_work_and_not_for_ever()
    {
        const float Look = 0.25f;
        AddInputAndCamera();
        Ready(KrMachine.MachineID.BR_M300_MobileCrane);
        Move("Boom", 1, 8);
        Move("BoomSection1", 1, 14);
        Vector3 hook = crane.GetInChildren<KrHookComponent>()!.Transform.Position;
        KrCameraTarget usual = KrCameraManager.Instance.CurrentTarget!, near = crane.GetInChildren<KrCameraTargetHook>()!;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        // Three cases: the work is 30 m from the hook, so no view is recommended; the near view is
        // already on, so again none; the usual view is on and the work is right below, so the hint
        // comes, but for only a part of the 20 seconds.
        Assert.Equal(0, SecondsTold(hook + new Vector3(30, 0, 0)));
        KrCameraManager.SetCameraTarget(near, clearCurrentSelected: true);
        Assert.Equal(0, SecondsTold(hook));
        KrCameraManager.SetCameraTarget(usual, clearCurrentSelected: true);
        Assert.InRange(SecondsTold(hook), 4, 7);

        // Puts down a new piece and starts a new errand on each call, so no count carries over
        // from the case before. Each look with the hint adds 0.25 s, so 4 to 7 seconds are 16 to
        // 28 of the 80 looks.
        float SecondsTold(Vector3 work)
        {
            KrCargoManager.CargoRef piece = PutCargo("Pallet_Bricks_01", work with { Y = Ground + 0.1f }, Quaternion.Identity).cargoRef;
            var errand = new LeadsCrane([piece]);
            float told = 0;
            for (float time = 0; time < 20; time += Look)
            {
                Seconds(Look);
                if (errand.Next() is not { Text: KrText.Crane_view } hint) continue;
                Assert.Equal((false, true, piece.IndicatorPosition), (hint.IsLesson, hint.IsSpot, hint.Goal)); // the sign stays
                told += Look;
            }
            return told;
        }
    }

    /// <summary>The near view looked away from the place to which the hook had to go.</summary>
    /// <param name="turn">Degrees from the boom to the piece.</param>
    /// <param name="above">How much higher than the crane the piece stands, as on a roof.</param>
    [Theory, InlineData(100, 0), InlineData(-100, 0), InlineData(180, 0), InlineData(100, 22), InlineData(-60, 22)]
    public void From_near_the_hook_is_seen_together_with_the_piece_to_which_it_goes(float turn, float above)
    {
        const float Away = 9;
        AddInputAndCamera();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Ready(KrMachine.MachineID.BR_M300_MobileCrane);
        Move("Boom", 1, 6);
        // For a piece on a roof the boom also grows to its full length, to bring the hook up
        // there.
        if (above > 0) Move("BoomSection1", 1, 25);
        Transform house = Part("Superstructure").Transform;
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        Vector3 place = house.Position + Vector3.Transform(house.Forward, Turn.Euler(0, turn, 0)) * Away;
        var roof = new SceneObject("roof");
        // The slab is 0.2 m thick and its middle 0.1 m lower, so its top is exactly at the height
        // named by the parameter, and the piece starts 0.1 m above it.
        roof.Transform.Position = place with { Y = Ground + above - 0.1f };
        roof.Add<BoxCollider>(static box => box.Size = new(3, 0.2f, 3));
        // Set by hand, as no errand runs here that could tell the hook where it goes.
        hook.Sought = PutCargo("Pallet_Bricks_01", place with { Y = Ground + 0.1f + above }, Quaternion.Identity).cargoRef;
        KrCameraManager.SetCameraTarget(crane.GetInChildren<KrCameraTargetHook>()!, clearCurrentSelected: true);
        Seconds(6);
        Camera camera = KrCameraManager.CurrentCamera!;
        // Fixed, because the width of the picture decides whether a point at the side is in it.
        camera.Aspect = 16f / 9;
        place.Y = Ground + above;
        // Both points must be in the picture with a margin of 5 percent on each side. Z is asked
        // for too, since a point behind the camera can also be projected into the picture.
        foreach (Vector3 shown in new[] { hook.Transform.Position, place })
            Assert.True(camera.WorldToView(shown) is { Z: > 0, X: > 0.05f and < 0.95f, Y: > 0.05f and < 0.95f },
                $"{shown} is at {camera.WorldToView(shown)}");
    }

    /// <summary>With the boom out, the view at work went so far away that the crane was tiny, and the wheel hardly changed it.</summary>
    [Fact]
    public void At_work_a_high_load_is_seen_from_near_and_the_wheel_brings_it_nearer()
    {
        // One step of the wheel must take away at least 30 percent of the distance: from 50 m to
        // 35 m or less.
        const float Far = 70, Halfway = 0.7f;
        AddInputAndCamera();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Ready(KrMachine.MachineID.BR_M300_MobileCrane);
        Transform hook = crane.GetInChildren<KrHookComponent>()!.Transform;
        Move("Boom", 1, 11);
        Move("BoomSection1", 1, 25);
        // The camera gets time to come to rest before its distance is measured; the same wait
        // follows each change below.
        Seconds(5);
        Assert.True(hook.Position.Y > Ground + 40, $"the hook hangs only {hook.Position.Y - Ground} m high");
        float usual = Away();
        Assert.InRange(usual, 15, Far);
        // A piece far to the side that isn't sought must leave the view as it was, within 1 m.
        // Only setting Sought may change it.
        KrCargoObject piece = PutCargo("Pallet_Bricks_01", crane.GetPosition() + new Vector3(-45, 1, 0), Quaternion.Identity);
        Seconds(5);
        Assert.Equal(usual, Away(), 1f); // nobody leads the player there
        crane.GetInChildren<KrHookComponent>()!.Sought = piece.cargoRef;
        Seconds(5);
        float led = Away();
        Assert.InRange(led, 15, Far);
        KrCameraManager.Instance.UpdateZoom(1);
        Seconds(5);
        Assert.InRange(Away(), 5, led * Halfway);

        float Away() => Vector3.Distance(KrCameraManager.CurrentCamera!.Transform.Position, hook.Position);
    }

    /// <summary>Thirty metres took so long that the player looked for something else to do.</summary>
    [Fact]
    public void An_empty_hook_goes_a_long_way_quickly_and_comes_gently_to_the_ground_and_to_the_head()
    {
        const float Far = 25, Near = 2;
        Ready(KrMachine.MachineID.BR_M300_MobileCrane);
        Move("Boom", 1, 11);
        Move("BoomSection1", 1, 14);
        KrHookMovementComponent winch = crane.GetInChildren<KrHookMovementComponent>()!;
        // The height before any winding is the upper end of the way, so the hook has to go down
        // first and then back up to it.
        float head = winch.Transform.Position.Y;
        Assert.True(head > Ground + Far, $"the hook hangs only {head - Ground} m high");
        Wind(-1, Ground);
        Wind(1, head);

        // Winds until a look of 0.1 s moves the hook by no more than 1 mm, which means that it has
        // stopped by itself with the lever still pushed. The way starts at 1 only to let the loop
        // begin.
        void Wind(float push, float end)
        {
            const float Look = 0.1f;
            float start = winch.Transform.Position.Y, way = 1, time = 0, fastestNear = 0;
            Push(winch.inputAxis, push);
            for (; way > 0.001f; time += Look)
            {
                float last = winch.Transform.Position.Y;
                Seconds(Look);
                way = MathF.Abs(winch.Transform.Position.Y - last);
                // Speed counts as near the end if the look began within 2 m of it: 0.15 m in one
                // look is 1.5 m/s. The start is over 20 m from the end, so setting off isn't
                // counted.
                if (MathF.Abs(last - end) < Near) fastestNear = MathF.Max(fastestNear, way / Look);
            }
            Push(winch.inputAxis, 0);
            Assert.InRange(MathF.Abs(winch.Transform.Position.Y - end), 0, Near);
            // The mean speed over the whole way, slow end included: 30 m must take between 7.5 and
            // about 13.6 seconds.
            Assert.InRange(MathF.Abs(winch.Transform.Position.Y - start) / time, 2.2f, 4);
            // The upper limit asks for a gentle arrival, the lower one keeps the hook from
            // creeping over the last metres.
            Assert.InRange(fastestNear, 0.3f, 2);
        }
    }

    /// <summary>The ring was looked for before the hook swung on, but only in frames with a physics step: it juddered.</summary>
    [Fact]
    public void The_ring_lies_right_below_a_hook_that_swings()
    {
        const float Slope = 45, Step = 0.02f;
        Ready(KrMachine.MachineID.BR_M60_MobileCrane);
        Move("Boom", 1, 8);
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        var hill = new SceneObject("hill"); // on it, a ring beside the hook lies too high or too low
        hill.Transform.SetPose(hook.Transform.Position with { Y = Ground },
            Part("Superstructure").Transform.Rotation * Turn.Euler(0, 0, Slope));
        hill.Add<BoxCollider>(static box => box.Size = new(12, 0.2f, 12));
        Push(Part("Superstructure").inputAxis, 1);
        for (float time = 0; time < 2; time += Step)
        {
            Seconds(Step);
            // The ray starts where the rope meets the hook, but the height is counted from the
            // hook's own position, as HeightOverGround is.
            Vector3 tip = hook.Transform.ToWorldPoint(hook.ropeOffset);
            Assert.True(Physics.Raycast(tip, -Vector3.UnitY, out RayHit below, 50, KrLayerManager.SolidObjects), "nothing is below");
            // On a slope of 45 degrees a sideways error shows as an equal error in height: a ring
            // 1 cm beside the hook is 1 cm off, five times what is allowed.
            Assert.InRange(hook.HeightOverGround - (hook.Transform.Position.Y - below.Point.Y), -0.002f, 0.002f);
        }
        Push(Part("Superstructure").inputAxis, 0);
    }

    /// <summary>The hook was caught behind a parapet, the keys did nothing, and the hint went on asking for them.</summary>
    [Fact]
    public void Whose_hook_is_caught_is_told_to_lift_it_until_it_hangs_well_above()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Ready(KrMachine.MachineID.BR_M60_MobileCrane);
        KrMovementComponent section = Part("BoomSection1");
        Move("Boom", 1, 9);
        Move("BoomSection1", 1, 20);
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        // The place to go to is the crane's own axis, so shortening the boom is the way there and
        // pulls the hook towards it.
        Vector3 next = Part("Superstructure").Transform.Position;
        PlayersCrane players = PlayersCrane.Find(null)!;
        string hoist = crane.GetInChildren<KrHookMovementComponent>()!.inputAxis;
        Push(hoist, -1);
        Seconds(5);
        Push(hoist, 0);
        var roof = new SceneObject("roof");
        // The block is 6 m high with its middle 5 m below the hook, so its top begins 2 m below
        // it.
        roof.Transform.Position = hook.Transform.Position - new Vector3(0, 5, 0);
        roof.Add<BoxCollider>(static box => box.Size = new(3, 6, 5));

        Push(section.inputAxis, -1);
        // The lever is pushed, but no time has passed, so nothing can be caught yet.
        Assert.False(IsToLift());
        Seconds(6);
        Assert.True(IsToLift());
        Push(section.inputAxis, 0);

        Push(hoist, 1);
        Seconds(0.3f);
        // Coming free isn't enough to end the hint: after 0.3 s of lifting it must still be there,
        // and only the next 6 seconds may end it.
        Assert.True(IsToLift(), "it would catch again at once");
        Seconds(6);
        Push(hoist, 0);
        Assert.False(IsToLift());

        // Clear may give no hint at all; that counts as not having to lift.
        bool IsToLift() => players.Clear(next)?.Text == KrText.Crane_lift;
    }

    /// <summary>At full speed the hook was metres beyond its piece before anybody had let go of the lever.</summary>
    [Theory, InlineData(KrMachine.MachineID.BR_M60_MobileCrane), InlineData(KrMachine.MachineID.BR_M300_MobileCrane)]
    public void Who_lets_go_half_a_second_late_still_has_the_hook_close_to_the_piece(KrMachine.MachineID id)
    {
        const float Late = 0.5f, Longest = 40, Close = 1.5f;
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Ready(id);
        Move("Boom", 1, 6);
        Move("BoomSection1", 1, 15);
        Transform house = Part("Superstructure").Transform;
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        // The piece is put as far from the axis as the hook already hangs, so turning alone brings
        // the hook over it.
        float away = KrUtil.Distance2d(hook.Transform.Position, house.Position);
        Vector3 place = house.Position + Vector3.Transform(house.Forward, Turn.Euler(0, 100, 0)) * away;
        hook.Sought = PutCargo("Pallet_Bricks_01", place with { Y = Ground + 0.1f }, Quaternion.Identity).cargoRef;

        Push(Part("Superstructure").inputAxis, 1);
        float time = 0;
        for (; time < Longest && IsToTheRight(); time += 0.05f) Seconds(0.05f);
        // The lever stays pushed for this half second after the hook has passed the piece. Only
        // then is it let go, and 3 seconds are left for the swing to die down.
        Seconds(Late);
        Push(Part("Superstructure").inputAxis, 0);
        Seconds(3);
        Assert.InRange(KrUtil.Distance2d(hook.Transform.Position, place), 0, Close);
        // Slowing down near the piece must not make the turn endless: 100 degrees in 25 seconds
        // are 4 degrees a second on average.
        Assert.InRange(time, 3, 25);

        // The Y of the cross product depends only on X and Z, so the different heights don't
        // matter. With the hook ahead at (0, 0, 1) and the piece at (1, 0, 0) it is 1; it falls to
        // 0 as the hook comes into line and is negative beyond.
        bool IsToTheRight() => Vector3.Cross(hook.Transform.Position - house.Position, place - house.Position).Y > 0;
    }

    /// <summary>
    /// One case for each pair of a marked stand and a crane that has all the functions its task
    /// requires. A mission without a stand adds none, because its list of tasks is empty.
    /// </summary>
    public static TheoryData<string, KrMachine.MachineID> CranesForStands
    {
        get
        {
            KrMachine.MachineData[] cranes = Array.FindAll(Catalogue.Create(), static machine =>
                machine.machineID is KrMachine.MachineID.BR_M60_MobileCrane or KrMachine.MachineID.BR_M300_MobileCrane);
            var cases = new TheoryData<string, KrMachine.MachineID>();
            foreach (MissionPlan plan in AllMissions.Plans)
                foreach (KrConditionMachineTrigger stand in StepWithStand(plan).OfType<KrConditionMachineTrigger>().Where(IsStand))
                    foreach (KrMachine.MachineData crane in cranes)
                        if (stand.GetRequieredFunctions().TrueForAll(crane.HasFunctionCategory)) cases.Add(plan.Id, crane.machineID);
            return cases;
        }
    }

    /// <summary>The tasks of the step that begins with parking a crane; empty if the mission has no such step.</summary>
    private static List<KrMissionCondition> StepWithStand(MissionPlan plan) => plan.Build().Get<KrMission>()!.submissions
        .ConvertAll(static step =>
        {
            // Filled with the tasks of one step, nested ones included. Find then takes the first
            // step that has a stand among them, so later ones aren't looked at.
            var tasks = new List<KrMissionCondition>();
            step.GetAllChildConditions(tasks);
            return tasks;
        })
        .Find(static tasks => tasks.OfType<KrConditionMachineTrigger>().Any(IsStand)) ?? [];

    /// <summary>
    /// A hook task without a marked position doesn't count, since the reach is measured from that
    /// position.
    /// </summary>
    private static bool IsStand(KrConditionMachineTrigger task) =>
        task.category == KrMachineCategory.Hook && !task.fulfillPosition.IsNull();

    /// <summary>The smaller one was called fit for a roof that it only reached from below the entrance's canopy.</summary>
    [Theory, MemberData(nameof(CranesForStands))]
    public void From_the_stand_that_a_mission_marks_each_crane_that_may_stand_there_reaches_all_places(string id, KrMachine.MachineID model)
    {
        // Drive is enough here: the reach is asked for and no lever is moved.
        crane = Drive(model);
        List<KrMissionCondition> tasks = StepWithStand(Array.Find(AllMissions.Plans, plan => plan.Id == id)!);
        KrPoint stand = tasks.OfType<KrConditionMachineTrigger>().First(IsStand).fulfillPosition;
        // Takes directions from the mission's stand to the crane in the test: the right factor
        // works first and undoes the stand's rotation, then the crane's own is applied. A place 10
        // m ahead of the stand so comes to lie 10 m ahead of the crane.
        Quaternion toCrane = crane.MainTransform!.Rotation * Quaternion.Inverse(stand.rotation);
        Vector3 foot = crane.GetPosition() with { Y = Ground };
        Assert.All(tasks.OfType<KrConditionDeliverObjects>().SelectMany(static task => task.positions), place =>
            Assert.True(PlayersCrane.Find(null)!.Reaches(foot + Vector3.Transform(place - stand.position, toCrane)),
                $"{place} is out of reach"));
    }

    /// <summary>It was the other way round: who swung on into a wall stalled, and the way out was barred.</summary>
    [Theory, InlineData(1), InlineData(-1)]
    public void A_counterweight_that_touches_a_beam_bars_only_the_way_on(float push)
    {
        const float TailEdge = 2.9f, Degrees = 60;
        Ready(KrMachine.MachineID.BR_M60_MobileCrane);
        KrMovementComponent house = Part("Superstructure");
        // Starts from the point 2.9 m behind the axis and turns it 60 degrees the way the lever
        // will push, so the tail meets the beam on its way there, for either direction.
        Vector3 behind = Vector3.Transform(new(0, 0, -TailEdge), Turn.Euler(0, push * Degrees, 0));
        var beam = new SceneObject("beam");
        beam.Transform.Position = house.Transform.ToWorldPoint(behind + new Vector3(0, 0.5f, 0));
        beam.Add<BoxCollider>(static box => box.Size = new(0.1f, 0.4f, 0.1f));

        Push(house.inputAxis, push);
        Seconds(8);
        // Remembered while the lever still presses against the beam. The way back must then lead
        // more than 15 degrees away from this pose within 3 seconds.
        Quaternion touching = house.Transform.Rotation;
        Assert.True(house.IsHeldBack, "it doesn't say what holds it");

        Push(house.inputAxis, -push);
        Seconds(3);
        Assert.True(Turn.Angle(touching, house.Transform.Rotation) > 15, "it is caught");
    }

    /// <summary>
    /// Changes from driving to work and waits 14 seconds until the crane is stabilized. The
    /// assertion makes a crane that isn't ready fail here and not later at a lever that does
    /// nothing.
    /// </summary>
    private void Ready(KrMachine.MachineID id)
    {
        crane = Drive(id);
        crane.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal((true, KrMachineState.Function1), (crane.isStabilized, crane.currentMachineState));
    }

    /// <summary>Holds a lever and lets go, and watches the boom meanwhile.</summary>
    private void Move(string part, float push, float seconds)
    {
        Push(Part(part).inputAxis, push);
        // CheckStraight is what lets the time pass, 0.25 s a call, so 11 seconds are 44 checks.
        // Eight more after letting go give the boom 2 seconds to settle, still under watch.
        for (float time = 0; time < seconds; time += 0.25f) CheckStraight();
        Push(Part(part).inputAxis, 0);
        for (int i = 0; i < 8; i++) CheckStraight();
    }

    private void CheckStraight()
    {
        Seconds(0.25f);
        Vector3 ahead = Part("Boom").Transform.Forward;
        Vector3 outermost = Part("BoomSection4").Transform.Forward;
        // Rounding can bring the dot product of two unit vectors slightly above 1, where Acos
        // gives NaN and the assertion would fail for a straight boom; hence the Min.
        float bend = float.RadiansToDegrees(MathF.Acos(MathF.Min(1, Vector3.Dot(ahead, outermost))));
        Assert.True(bend < 0.5f, $"the boom bends by {bend} degrees");
    }

    /// <summary>
    /// Single throws if no movable part, or more than one, has exactly this name, so a misspelt
    /// name fails at once.
    /// </summary>
    private KrMovementComponent Part(string name) => crane.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == name);
}
