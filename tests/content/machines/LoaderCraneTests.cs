/*
 * Drives trucks with loader cranes, and some mobile cranes, through the work of lifting:
 * unfolding, swinging, taking up and setting down loads, folding and driving off. Many tests obey
 * the hints as a player would: a LeadsCrane names the next word, ControlOf turns it into an axis
 * and a push, and Obey or ObeyLate holds that lever for some simulated time, until no word is left
 * or a limit is reached. The helpers work on the truck field, so a test has to set it, by Drive or
 * RaiseCrane, before it calls them. Cargo can be put out once the cargo manager has been added.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Content.Tests;

public sealed partial class LoaderCraneTests : FleetFixture
{
    /// <summary>
    /// Set by each test that uses it, directly or through RaiseCrane; Part, Control, TakeUp and
    /// HangUp read it.
    /// </summary>
    private KrMachine truck = null!;

    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane), InlineData(KrMachine.MachineID.Ostrin_T66_FlatbedTruck),
        InlineData(KrMachine.MachineID.DROVIK_VX_TractorCrane_D8)]
    public void The_long_arm_turns_with_its_column_and_never_wags(KrMachine.MachineID id)
    {
        // Cycling the state puts the truck on its legs, and 14 seconds are enough for that: the
        // next assertion demands that it is stabilized before any part is moved.
        truck = Drive(id);
        truck.CycleThroughMachineStates();
        Seconds(14);
        Assert.Equal((true, KrMachineState.Function1), (truck.isStabilized, truck.currentMachineState));
        // Boom, arm and extension go one after the other, each with time to arrive, so the swings
        // below begin with the crane stretched out.
        Part("CraneBoom").MoveToState(0.95f);
        Seconds(5);
        Part("CraneArm").MoveToState(0.53f);
        Seconds(8);
        Part("CraneExtension1").MoveToState(0.8f);
        Seconds(6);
        // Full and gentle pushes to both sides, with changes of direction between them, as a start
        // or a reversal is when the arm would lag behind.
        float[] turns = [1, -1, 0.3f, -0.3f, 1];
        foreach (float turn in turns)
        {
            Push(Part("Column").inputAxis, turn);
            // The arm is checked every quarter of a second over 3 seconds of push, and once more
            // while the column runs out.
            for (int i = 0; i < 12; i++) Check(0.25f);
            Push(Part("Column").inputAxis, 0);
            Check(0.5f);
        }
        Transform tip = Part("CraneArm").Transform;
        // A point 5 m along the arm magnifies a wag: the 0.01 m allowed there is a turn of about
        // 0.1 degrees.
        Vector3 rest = tip.ToWorldPoint(new Vector3(0, 0, 5));
        for (int i = 0; i < 100; i++)
        {
            // Looks after each single step, since a quick tremble could be back at its start by
            // the end of a longer wait.
            Seconds(Clock.Step);
            Assert.True(Vector3.Distance(rest, tip.ToWorldPoint(new Vector3(0, 0, 5))) < 0.01f, "the arm wags");
        }
        Assert.Empty(Errors);
    }

    /// <summary>The truck was brought between the pieces that it was to load, and one of them barred a leg.</summary>
    [Fact]
    public void A_truck_that_is_brought_to_a_merchant_has_room_for_its_legs_and_reaches_what_was_put_out()
    {
        const string Merchant = "BuildingMerchantEVO1";
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        truck = Drive(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        // The truck stands on open ground at "here", not at the merchant, so the layout of the
        // stand has to be carried over to it.
        KrPoint stand = WorldPlaces.JumpPoints(Layout.Shared[Merchant]).First(), here = new(new(60, Ground, 60), Quaternion.Identity);
        truck.SetObject(here, SetObjectParams.ResetStore | SetObjectParams.BackToTheWallInsteadOfCenterOffset, ResetObjectType.SetPosition);
        // Each way from stand to piece is turned back by the stand's own rotation, because the
        // truck here isn't turned. If the stand is turned by 90 degrees, a piece 3 m along X from
        // it comes to lie 3 m along Z from the truck, which is ahead of it in both cases.
        KrCargoObject[] pieces = [.. new[] { -1.2f, 1.2f }.Select(further => WorldPlaces.PutOutAt(Merchant, further) - stand.position)
            .Select(way => PutCargo("MobileToilet_01", here.position + Vector3.Transform(way, Quaternion.Inverse(stand.rotation)),
                Quaternion.Identity))];
        Seconds(1);
        PlayersCrane crane = PlayersCrane.Find(null)!;
        Assert.Equal(KrText.Hint_craneReady, crane.GetReady()?.Text);
        Assert.All(pieces, piece => Assert.True(crane.Reaches(piece.Transform.Position), $"{piece.Transform.Position}"));
    }

    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, "CraneBoom", 14),
        InlineData(KrMachine.MachineID.DROVIK_VX_TractorCrane_D8, "CraneBoom", 14),
        InlineData(KrMachine.MachineID.BR_M300_MobileCrane, "Boom", 60),
        InlineData(KrMachine.MachineID.BR_M60_MobileCrane, "Boom", 60)]
    public void Who_leaves_with_a_load_is_told_to_fold_the_crane_and_then_to_drive(KrMachine.MachineID id, string boom, float secondsToFold)
    {
        truck = Drive(id);
        PlayersCrane crane = PlayersCrane.Find(null)!;
        // Asks the crane afresh at each call, so the same expression can be checked before, during
        // and after the folding.
        KrText? Told() => crane.PackUp()?.Text;
        Assert.Null(Told());
        Assert.Equal(KrText.Hint_craneReady, crane.GetReady()?.Text); // there is room for its legs
        truck.CycleThroughMachineStates();
        Seconds(1);
        // One second after the order the legs are still on their way; the 13 seconds that follow
        // complete the usual 14.
        Assert.Equal(KrText.Hint_legsMove, crane.GetReady()?.Text);
        Seconds(13);
        Assert.NotEqual(KrText.Hint_legsMove, crane.GetReady()?.Text);
        Assert.Equal(KrText.Hint_driveOff, Told());
        Part(boom).MoveToState(0.95f);
        Seconds(5);
        Assert.Equal(KrText.Hint_packUp, Told());
        truck.GetInChildren<KrAutoInputComponent>()!.ToggleAutoInput();
        List<KrText?> told = [];
        // Notes a word when it differs from the last one. A hint that flickers, say from folding
        // to driving off and back, would give three entries instead of the two expected in this
        // order.
        for (int i = 0; i < secondsToFold; i++)
        {
            Seconds(1);
            if (told.Count == 0 || told[^1] != Told()) told.Add(Told());
        }
        Assert.Equal([KrText.autoRetractingComponents, KrText.Hint_driveOff], told);
    }

    /// <summary>The crane of the first truck stands on its legs, with its boom up, where there is cargo.</summary>
    private void RaiseCrane(KrMachine.MachineID id = KrMachine.MachineID.DROVIK_VS_D31_DumperCrane)
    {
        // The cargo manager comes first, as the callers put out or load cargo as soon as the crane
        // is up.
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        truck = Drive(id);
        truck.CycleThroughMachineStates();
        Seconds(14);
        Part("CraneBoom").MoveToState(0.95f);
        Seconds(5);
    }

    [Theory, InlineData(-4), InlineData(4)]
    public void The_view_at_work_begins_on_the_side_where_the_pieces_stand(float aside)
    {
        new SceneObject("input").Add<KrInputManager>();
        new SceneObject("camera").Add<KrCameraManager>(static manager => manager.initOrder = 2);
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        Seconds(1);
        truck = Drive(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        // The piece stands 4 m to one side, level with the truck's rear half, before the state
        // changes, as the view is chosen for the work that begins then.
        PutBricks(truck.MainTransform!.ToWorldPoint(new Vector3(aside, 1, -1)));
        truck.CycleThroughMachineStates();
        Seconds(14);
        Vector3 eye = truck.MainTransform!.ToLocalPoint(KrCameraManager.CurrentCamera!.Transform.Position);
        // The product is positive if camera and piece are on the same side: -4 and an eye at -6
        // give 24, an eye at 6 gives -24. It must also stand behind the truck's origin.
        Assert.True(eye.X * aside > 0 && eye.Z < 0, $"the camera stands at {eye}");
    }

    /// <summary>
    /// The dashboard or the pictures of the levers hid the piece that was to be taken next, and the hints hid a hook that hung high.
    /// </summary>
    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, "CraneBoom", -3, -6),
        InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, "CraneBoom", 5, 2),
        InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, "CraneBoom", -7, -2),
        InlineData(KrMachine.MachineID.DROVIK_VX_TractorCrane_D8, "CraneBoom", 4, -9),
        InlineData(KrMachine.MachineID.BR_M60_MobileCrane, "Boom", -9, -12)]
    public void Hook_and_next_piece_are_seen_between_hints_and_dashboard(KrMachine.MachineID id, string boom, float right, float ahead)
    {
        // Shares of the screen, from its lower left corner. Within 0.28 of the middle, at X from
        // 0.22 to 0.78, a point needs to be above the dashboard at 0.1; farther out it has to
        // clear the levers at 0.29. Nothing may reach up to the hints at 0.76.
        const float Dashboard = 0.1f, Levers = 0.29f, BesideLevers = 0.28f, Hints = 0.76f;
        AddInputAndCamera();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        truck = Drive(id);
        Transform piece = PutBricks(truck.MainTransform!.ToWorldPoint(new Vector3(right, 0.5f, ahead))).Transform;
        truck.CycleThroughMachineStates();
        Seconds(14);
        KrHookComponent hook = truck.GetInChildren<KrHookComponent>()!;
        // A low and a high boom put the hook near the lower and the upper edge of what can be
        // seen.
        foreach (float up in (float[])[0.3f, 0.95f])
        {
            Part(boom).MoveToState(up);
            Seconds(12);
            // The mobile crane in these cases is run by its boom alone; the loader cranes also get
            // their arm unfolded.
            if (boom == "CraneBoom") Part("CraneArm").MoveToState(0.7f);
            Seconds(8);
            // The point on the ground straight below the hook.
            Vector3 ring = hook.Transform.Position - Vector3.UnitY * hook.HeightOverGround;
            foreach (Vector3 place in (Vector3[])[hook.Transform.Position, ring, piece.Position])
            {
                // X and Y are shares of the screen, and Z has to be positive, since a point behind
                // the camera could otherwise seem to lie within the picture.
                Vector3 seen = KrCameraManager.CurrentCamera!.WorldToView(place);
                float lowest = MathF.Abs(seen.X - 0.5f) < BesideLevers ? Dashboard : Levers;
                Assert.True(seen is { X: > 0.05f and < 0.95f, Y: < Hints, Z: > 0 } && seen.Y > lowest, $"with the boom at {up}: {seen}");
            }
        }
    }

    /// <summary>The load leaned on the truck whose crane held it, and the truck flew away.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void A_truck_stays_on_the_ground_with_a_load_on_its_folded_crane(float turn)
    {
        RaiseCrane();
        Part("CraneArm").MoveToState(0.53f);
        Seconds(8);
        // A turn of 0 leaves the column as it is, so one case folds the crane from straight ahead
        // and the other from the side.
        Push(Part("Column").inputAxis, turn);
        Seconds(3);
        Push(Part("Column").inputAxis, 0);
        HangUpBricks();
        // The crane folds with the load still on its hook, which brings the load against the
        // truck.
        truck.GetInChildren<KrAutoInputComponent>()!.ToggleAutoInput();
        Seconds(14);
        // The change to driving has to succeed here, or the steps below would measure a truck that
        // still stands on its legs.
        truck.CycleThroughMachineStates();
        Assert.Equal(KrMachineState.Drive, truck.currentMachineState);
        Body[] bodies = [.. truck.Object.GetAllInChildren<Body>()];
        float fastest = 0;
        for (int i = 0; i < 1000; i++)
        {
            // The speed is read after every step, because a burst may last a few steps and be gone
            // at the end of a longer wait.
            Seconds(Clock.Step);
            fastest = MathF.Max(fastest, bodies.Max(static body => body.Velocity.Length()));
        }
        Assert.True(fastest < 2, $"a part of the truck moves at {fastest} m/s");
        Assert.Empty(Errors);
    }

    /// <summary>He was told to fold the crane, did so, and then had to ask once more.</summary>
    [Theory, InlineData(true, KrMachineState.Drive), InlineData(false, KrMachineState.Function1)]
    public void Who_wanted_to_drive_and_folds_the_crane_for_that_can_drive_off(bool asks, KrMachineState becomes)
    {
        RaiseCrane();
        // While the crane is up the request is refused, as the next line shows, but it is
        // remembered: once the crane is folded, the truck changes to Drive by itself. Without a
        // request it stays in Function1.
        if (asks) truck.CycleThroughMachineStates();
        Assert.Equal(KrMachineState.Function1, truck.currentMachineState);
        truck.GetInChildren<KrAutoInputComponent>()!.ToggleAutoInput();
        Seconds(14);
        Assert.Equal(becomes, truck.currentMachineState);
    }

    [Fact]
    public void The_menu_folds_the_crane_when_its_load_is_put_down()
    {
        RaiseCrane();
        HangUpBricks();
        KrAutoInputComponent menu = truck.GetInChildren<KrAutoInputComponent>()!;
        // With a load on the hook the menu entry must do nothing: six seconds later the boom is
        // still within 0.03 of 0.95, and the truck passes on the reason given by the menu's
        // component.
        menu.ContextMenuItemAutoInput();
        Seconds(6);
        Assert.Equal(0.95f, Part("CraneBoom").state, 0.03f);
        Assert.False(truck.CanSwitchMachineState(KrMachineState.Drive));
        Assert.Contains(menu.ErrorMessageFunctionSwitch, truck.ErrorMessageFunctionSwitch);

        KrHookComponent hook = truck.GetInChildren<KrHookComponent>()!;
        // Once the load is off, the same entry folds the crane, and the truck may drive.
        hook.ForceDisconnect(hook.ConnectedCargo);
        menu.ContextMenuItemAutoInput();
        Seconds(14);
        Assert.True(truck.CanSwitchMachineState(KrMachineState.Drive), truck.ErrorMessageFunctionSwitch);
        Assert.Empty(Errors);
    }

    /// <summary>Out of the warehouse pieces come to the bed's front, where a hook hangs too far out at first.</summary>
    [Fact]
    public void Who_does_as_the_hints_say_reaches_a_piece_close_behind_the_cab()
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        truck = Drive(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        KrCargoAreaMobile bed = truck.GetInChildren<KrCargoAreaMobile>()!;
        // Loaded from storage, the piece gets its place on the bed from the game, not from the
        // test.
        Assert.True(bed.LoadFromStorage(KrCargoManager.Instance.GetCargoData("Pallet_Bricks_01")!));
        truck.CycleThroughMachineStates();
        Seconds(14);
        ObeyAll(bed.cargoObjects[0]!);
    }

    /// <summary>
    /// The hook of the folded crane hangs over the truck's own frame. That held it as a standing load would, and no key moved the crane.
    /// </summary>
    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane), InlineData(KrMachine.MachineID.Ostrin_T66_FlatbedTruck),
        InlineData(KrMachine.MachineID.DROVIK_VX_TractorCrane_D8)]
    public void Who_does_as_the_hints_say_unfolds_the_crane_behind_a_full_bed(KrMachine.MachineID id)
    {
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        // Adds the layers of bodies, components and cargo to the solid ones and keeps those
        // already set, so that truck and load can bar the crane's way here.
        KrLayerManager.Instance.solidObjects |= KrLayerManager.Mask(KrLayer.M_Body, KrLayer.M_Comp, KrLayer.CargoObject);
        truck = Drive(id);
        // The "is var" pattern matches even null, so it is the second operand that decides: a
        // truck without a cargo area, such as a tractor, goes on with no goods.
        if (truck.CargoArea is var bed && bed)
            foreach (string goods in (string[])["Pallet_PVC_Pipes_01", "ConcreteCanal_Module_1m"])
                Assert.True(bed!.LoadFromStorage(KrCargoManager.Instance.GetCargoData(goods)!));
        truck.CycleThroughMachineStates();
        Seconds(14);
        const int MostMoments = 60;
        // An empty errand has no piece to reach, so the words that come first are about making the
        // crane ready. The loop stops at the word to take something up, at no word at all, or
        // after 60 words.
        var errand = new LeadsCrane([]);
        for (int i = 0; i < MostMoments && errand.Next() is { } hint && hint.Text != KrText.Hint_takeUp; i++) Obey(hint);
        Assert.True(Part("CraneArm").state > 0.2f, $"the arm has come to {Part("CraneArm").state}");
    }

    /// <summary>A crane that had turned by a hair folded all the way round, through the cab.</summary>
    [Fact]
    public void The_crane_folds_on_the_shorter_way()
    {
        RaiseCrane();
        // A second of push leaves the column a little short of a full turn, which the range below
        // makes sure of: at 1 there would be no way round to choose.
        Push(Part("Column").inputAxis, -1);
        Seconds(1);
        Push(Part("Column").inputAxis, 0);
        Seconds(1);
        Assert.InRange(Part("Column").state, 0.7f, 0.995f);
        truck.GetInChildren<KrAutoInputComponent>()!.ToggleAutoInput();
        // From 0.95, say, the short way leads up over the end of the range, while the long way
        // sinks through 0.5 and is caught by one of these looks, a second apart.
        for (int i = 0; i < 14; i++)
        {
            Seconds(1);
            Assert.False(Part("Column").state is > 0.1f and < 0.7f, $"it passes {Part("Column").state}");
        }
        Assert.True(truck.CanSwitchMachineState(KrMachineState.Drive), truck.ErrorMessageFunctionSwitch);
    }

    /// <summary>
    /// A steep arm brings the hook up and in when it unfolds further, and out when it folds. Players were told to fold it where the hook
    /// had to come in.
    /// </summary>
    [Theory, InlineData(0.7f, 0, 5.5f), InlineData(0.63f, 0.9f, 3.5f)]
    public void Who_does_as_the_hints_say_reaches_a_piece_far_out_or_near(float arm, float beams, float away)
    {
        RaiseCrane();
        Part("CraneArm").MoveToState(arm);
        Seconds(8);
        Part("CraneExtension1").MoveToState(beams);
        Seconds(8);
        // Measured from the column along its own direction, so neither case needs a swing, just
        // the right reach: 5.5 m out for the one and 3.5 m for the other.
        ObeyAll(PutBricks(Part("Column").Transform.ToWorldPoint(new Vector3(0, 0, away)) with { Y = Ground + 0.5f }));
    }

    /// <summary>A wall stands beside the truck, higher than the hook hangs. That was led through the concrete, and stuck there.</summary>
    [Theory, InlineData(1.2f, null), InlineData(3.6f, 1.2f), InlineData(2.2f, 1.2f)]
    public void Who_does_as_the_hints_say_lifts_the_hook_over_what_stands_in_its_way(float away, float? before)
    {
        RaiseCrane();
        KrLayerManager.Instance.solidObjects |= KrLayerManager.Mask(KrLayer.M_Body, KrLayer.M_Comp, KrLayer.CargoObject);
        Part("CraneArm").MoveToState(0.5f);
        Seconds(8);
        // Hanging 1 m above the ground, the hook is lower than the wall's top and can't reach the
        // far side without being lifted.
        LowerHookTo(Ground + 1);
        Transform column = Part("Column").Transform;
        // A quarter turn against the column's direction sets the wall across the hook's way.
        Quaternion along = Turn.Euler(0, 90, 0) * column.Rotation;
        float hangs = KrUtil.Distance2d(Tip, column.Position);
        // Distances count from where the hook hangs now, not from the column: if it hangs 4 m out,
        // 1.2 means 5.2 m from the column.
        Vector3 At(float metres) => column.ToWorldPoint(new Vector3(0, 0, hangs + metres)) with { Y = Ground };
        KrCargoObject inWay = PutCargo(Goods.PrecastWall, At(before ?? away), along);
        KrCargoObject wanted = before is null ? inWay : PutBricks(At(away));
        Vector3 stood = inWay.Transform.Position;
        ObeyAll(wanted);
        // The wall must not have been pushed by more than 5 cm, which shows that the hook went
        // over it and not against it.
        Assert.True(Vector3.Distance(stood, inWay.Transform.Position) < 0.05f, $"{hangs} {stood} {inWay.Transform.Position}");
    }

    /// <summary>A wall that had been set up hid the hook, and never gave way.</summary>
    [Fact]
    public void The_hook_is_seen_through_a_piece_that_stands_before_it_but_never_through_its_load()
    {
        RaiseCrane();
        Vector3 hook = truck.GetInChildren<KrHookComponent>()!.Transform.Position, eye = hook + new Vector3(0, 0.5f, 8);
        // The eye is 8 m from the hook along Z and the wall 1 m, so the wall stands between them.
        KrCargoObject wall = PutCargo(Goods.PrecastWall, hook + new Vector3(0, -1.3f, 1), Turn.Euler(0, 90, 0));
        // The third round repeats the first, to show that a wall gives way again after it has hung
        // on the hook.
        foreach (var (hangs, expected) in new[] { (false, 2f), (true, 1f), (false, 2f) })
        {
            wall.ConnectCargo(hangs);
            // The change comes bit by bit, hence the 100 steps before the value is compared.
            for (int i = 0; i < 100; i++) ClearView.Update(eye, [hook], [], Clock.Step, hook);
            Assert.Equal(expected, wall.Object.GetAllInChildren<MeshRenderer>(includeInactive: true).Max(static part => part.Shown));
        }
        ClearView.Update(eye, [], [], 1);
    }

    /// <summary>
    /// Lowers the winch until the crane's lower end is down to the height, with a look every tenth
    /// of a second. It stops after 20 seconds even if the height isn't reached, and then lets the
    /// hook settle.
    /// </summary>
    private void LowerHookTo(float height)
    {
        string winch = truck.GetInChildren<KrHookMovementComponent>()!.inputAxis;
        Push(winch, -1);
        for (int i = 0; i < 200 && PlayersCrane.Find(null)!.LowerEnd.Y > height; i++) Seconds(0.1f);
        Push(winch, 0);
        Seconds(1);
    }

    /// <summary>"Lower it onto the truck" was said while the load hung far beside it.</summary>
    [Theory, InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, 1),
        InlineData(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane, -1), InlineData(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, 1)]
    public void Who_does_as_the_hints_say_brings_a_load_over_the_bed(KrMachine.MachineID id, float turn)
    {
        const int MostMoments = 200;
        RaiseCrane(id);
        Part("CraneArm").MoveToState(0.6f);
        Seconds(8);
        // Two seconds of swing take the hook away from the bed, to one side or the other, before
        // the load is hung on it.
        Push(Part("Column").inputAxis, turn);
        Seconds(2);
        Push(Part("Column").inputAxis, 0);
        HangUpBricks();
        // With a load on the hook, no place and no pieces, the errand leads onto the truck's own
        // bed.
        var errand = new LeadsCrane([]);
        List<KrText> told = [];
        // Next gives null when the goal is reached, but the loop also ends when the moments run
        // out. The question after it tells the two apart.
        for (int i = 0; i < MostMoments && errand.Next() is { } hint; i++)
        {
            if (told.Count == 0 || told[^1] != hint.Text) told.Add(hint.Text);
            Obey(hint);
        }
        Assert.True(errand.Next() is null, $"the hints were {string.Join(", ", told)}");
    }

    /// <summary>The arm unfolds on the right, low. A pallet on the bed held it there, and the player was told to turn on.</summary>
    [Fact]
    public void Who_does_as_the_hints_say_swings_over_what_stands_on_the_bed()
    {
        RaiseCrane();
        // Two pallets on the bed stand between the crane and a piece on the left, 4 m out and 2 m
        // behind the truck's origin.
        LoadBed("Pallet_Wood_01", "Pallet_Wood_01");
        ObeyAll(PutBricks(truck.MainTransform!.ToWorldPoint(new Vector3(-4, 0, -2)) with { Y = Ground + 0.5f }));
    }

    /// <summary>Taken from the bed's front and swung at once, the load leaned on the cab, and went no further.</summary>
    [Fact]
    public void Who_does_as_the_hints_say_brings_a_load_past_the_cab()
    {
        const int MostMoments = 100;
        KrLayerManager.Instance.solidObjects |= KrLayerManager.Mask(KrLayer.M_Body, KrLayer.M_Comp, KrLayer.CargoObject);
        RaiseCrane();
        KrCargoObject load = LoadBed("Pallet_Bricks_01")[0];
        // First the hints bring the hook over the piece on the bed, then TakeUp lowers it and
        // makes the connection.
        ObeyAll(load);
        TakeUp(load);
        // A place on the ground, 3.2 m to the left and level with the truck's origin, so the load
        // has to be swung out past the cab.
        Vector3 place = truck.MainTransform!.ToWorldPoint(new Vector3(-3.2f, 0, 0)) with { Y = Ground };
        var errand = new LeadsCrane([], place);
        List<KrText> told = [];
        float farthest = 0;
        for (int i = 0; i < MostMoments && errand.Next() is { } hint; i++)
        {
            if (told.Count == 0 || told[^1] != hint.Text) told.Add(hint.Text);
            Obey(hint);
            // A free load hangs almost below the tip. If it is caught on something while the crane
            // goes on, this distance grows, even if the load comes loose later.
            farthest = MathF.Max(farthest, KrUtil.Distance2d(Tip, load.Transform.Position));
        }
        // Gives the load time to stop swinging before its distance from the place is measured.
        Seconds(3);
        float missing = KrUtil.Distance2d(load.Transform.Position, place);
        Assert.True(missing < 1 && farthest < 1.2f, $"{missing} m are missing, it hung {farthest} m aside; {string.Join(", ", told)}");
    }

    /// <summary>
    /// Walls stand in a row beside the cab. The one that was taken was swung before it had come off the ground, leaned on its neighbours
    /// and on the cab, and was dragged over the pavement.
    /// </summary>
    [Theory, InlineData(-3, 4, 0), InlineData(-4, 4, 0), InlineData(-3, 2, 0),
        InlineData(-2.5f, 5, 60), InlineData(3, 4, 0), InlineData(-4, 3, 90), InlineData(-3, -3, 0)]
    public void Who_does_as_the_hints_say_lifts_a_tall_load_before_he_swings_it(float right, float ahead, float turn)
    {
        const int MostMoments = 200;
        KrLayerManager.Instance.solidObjects |= KrLayerManager.Mask(KrLayer.M_Body, KrLayer.M_Comp, KrLayer.CargoObject);
        RaiseCrane(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        // Three walls in a row that leads away from the truck, 1.5 m apart along their own X. With
        // right at -3 and no turn, the second and third stand 1.5 and 3 m farther to the left. The
        // first is the nearest to the cab, and it is the one taken.
        KrCargoObject[] walls = [.. Enumerable.Range(0, 3).Select(i => PutCargo(Goods.PrecastWall,
            truck.MainTransform!.ToWorldPoint(new Vector3(right, 0, ahead)) with { Y = Ground }
            + Vector3.Transform(1.5f * i * MathF.Sign(right) * Vector3.UnitX, Turn.Euler(0, turn, 0)), Turn.Euler(0, turn, 0)))];
        ObeyAll(walls[0]);
        TakeUp(walls[0]);
        var errand = new LeadsCrane([]);
        List<KrText> told = [];
        for (int i = 0; i < MostMoments && errand.Next() is { } hint; i++)
        {
            if (told.Count == 0 || told[^1] != hint.Text) told.Add(hint.Text);
            Obey(hint);
            // Checked after each word and not just at the end, as a wall could topple and be
            // pulled upright again. An upright share of 0.8 is a tilt of about 37 degrees.
            Assert.True(walls[0].Transform.Up.Y > 0.8f, $"the wall lies on its side; {string.Join(", ", told)}");
        }
        Assert.True(errand.Next() is null, $"the hints were {string.Join(", ", told)}");
    }

    /// <summary>"It fits there" was said of a wall that stood on the pavement and leaned on the truck, and it jumped onto that.</summary>
    [Fact]
    public void What_leans_on_the_truck_from_the_ground_has_to_be_lifted_first_and_stays_there_when_it_is_let_go()
    {
        RaiseCrane(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        Part("CraneArm").MoveToState(0.6f);
        Seconds(8);
        KrCargoAreaMobile bed = truck.CargoArea!;
        // The wall's foot is on the ground beside the bed, and its tilt of 35 degrees leans it
        // towards the truck.
        KrCargoObject wall = PutCargo(Goods.PrecastWall, bed.Transform.ToWorldPoint(new Vector3(-2.3f, 0, -3)) with { Y = Ground },
            Turn.Euler(0, 0, -35));
        KrHookComponent hook = truck.GetInChildren<KrHookComponent>()!;
        hook.SetTriggeredCargo(wall);
        hook.Connect(wall);
        Seconds(1);
        Assert.True(hook.HasConnectedCargo);
        // However near the bed the wall is, the first word has to be to lift it.
        Assert.Equal(KrText.Crane_lift, new LeadsCrane([]).Next()?.Text);
        hook.ToggleCargoConnection();
        Seconds(1);
        Assert.False(hook.HasConnectedCargo);
        // Let go, it must neither count as cargo of the bed nor have changed its height by more
        // than 0.3 m.
        Assert.Empty(bed.cargoObjects);
        Assert.Equal(Ground, wall.Transform.Position.Y, 0.3f);
    }

    /// <summary>
    /// Lowers the winch until the hook has marked something, for 10 seconds at most, and then
    /// connects the given load itself. The hook has to be above that load already, which is why
    /// callers run ObeyAll first.
    /// </summary>
    private void TakeUp(KrCargoObject load)
    {
        const int MostMoments = 100;
        KrHookComponent hook = truck.GetInChildren<KrHookComponent>()!;
        string winch = truck.GetInChildren<KrHookMovementComponent>()!.inputAxis;
        Push(winch, -1);
        for (int i = 0; i < MostMoments && !hook.HasMarked; i++) Seconds(0.1f);
        Push(winch, 0);
        hook.SetTriggeredCargo(load);
        hook.Connect(load);
    }

    /// <summary>
    /// Returns what is on the bed after loading, in the bed's own order. Every piece has to find
    /// room, or the assertion fails.
    /// </summary>
    private KrCargoObject[] LoadBed(params string[] goods)
    {
        KrCargoAreaMobile bed = truck.GetInChildren<KrCargoAreaMobile>()!;
        foreach (string one in goods) Assert.True(bed.LoadFromStorage(KrCargoManager.Instance.GetCargoData(one)!));
        return [.. bed.cargoObjects.Select(static piece => piece!)];
    }

    /// <summary>
    /// Looks the crane up at each use, so it gives the tip's present place, and needs a crane to be
    /// there.
    /// </summary>
    private static Vector3 Tip => PlayersCrane.Find(null)!.Tip;

    /// <summary>
    /// Follows the hints until the hook is over the piece, and fails if 200 words don't suffice. It
    /// also holds the hints to their meaning: after a word to go out or in, the tip has to be
    /// nearer to the piece. From 3.0 to 2.6 m passes, from 3.0 to 3.1 m fails.
    /// </summary>
    private void ObeyAll(KrCargoObject bricks)
    {
        const int MostMoments = 200;
        var errand = new LeadsCrane([bricks.cargoRef]);
        List<KrText> told = [];
        for (int i = 0; i < MostMoments && errand.Next() is { } hint; i++)
        {
            if (told.Count == 0 || told[^1] != hint.Text) told.Add(hint.Text);
            float before = KrUtil.Distance2d(Tip, bricks.Transform.Position);
            Obey(hint);
            float after = KrUtil.Distance2d(Tip, bricks.Transform.Position);
            if (hint.Text is KrText.Crane_out or KrText.Crane_in) Assert.True(after < before, $"the hook went from {before} to {after} m");
        }
        Assert.True(errand.Next() is null, $"the hints were {string.Join(", ", told)}");
    }

    /// <summary>
    /// One word costs 0.8 seconds: half of it with the lever pushed, half for the crane to come to
    /// rest. Were the next word asked for at once, it would be about a crane still in motion.
    /// </summary>
    private void Obey(Word told)
    {
        const float Moment = 0.4f;
        (string axis, float push) = ControlOf(told);
        Push(axis, push);
        Seconds(Moment);
        Push(axis, 0);
        Seconds(Moment); // the crane runs out before the next word
    }

    /// <summary>
    /// Three words are matched by their text: raising moves the boom, unfolding the arm, and
    /// loading the truck lowers the winch. For the others the control is read from the picture in
    /// their detail.
    /// </summary>
    private (string Axis, float Push) ControlOf(Word told) => told.Text switch
    {
        KrText.Hint_raiseCrane => Control("CraneBoom", extends: true),
        KrText.Hint_unfoldCrane => Control("CraneArm", extends: true),
        KrText.Hint_loadTruck => (truck.GetInChildren<KrHookMovementComponent>()!.inputAxis, -1),
        _ => FindNamed(told.Detail),
    };

    /// <summary>
    /// While the hook hung near its column, it passed the way to a far piece before anybody could let go of the lever: he was sent to the
    /// right, to the left, and so on for ever.
    /// </summary>
    [Theory, InlineData(60), InlineData(130)]
    public void Who_lets_go_late_is_not_sent_to_and_fro(float turn)
    {
        const float Away = 8, NearEnough = 1; // metres
        RaiseCrane(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        Transform column = Part("Column").Transform;
        // The column's own direction turned about the vertical, so the crane has to swing by 60 or
        // 130 degrees to a place 8 m out.
        Vector3 place = column.Position + Vector3.Transform(Away * column.Forward, Turn.Euler(0, turn, 0));
        var errand = new LeadsCrane([PutBricks(place with { Y = Ground + 0.5f }).cargoRef]);
        // The word to take up the piece counts as arrival. It is turned into null here, as that is
        // what ends ObeyLate.
        string told = ObeyLate(() => errand.Next() is { Text: not KrText.Hint_takeUp } hint ? hint : null);
        Assert.True(KrUtil.Distance2d(Tip, place) < NearEnough, told);
    }

    /// <summary>
    /// It goes there with its near end first. The crane slowed down before the middle of the roof instead, swung past the place that the
    /// hints meant, and back again.
    /// </summary>
    /// <param name="turn">Degrees from the crane to the middle of the place.</param>
    /// <param name="aslant">Degrees from that way to the one along the place.</param>
    [Theory, InlineData(60, 40), InlineData(60, -40), InlineData(-75, 30), InlineData(110, 50)]
    public void Who_lets_go_late_brings_a_long_piece_onto_a_roof(float turn, float aslant)
    {
        const float Away = 6.5f, High = 4.5f;
        // The arm is almost fully unfolded and the winch pulled in for 10 seconds, to get the
        // truss above a place 4.5 m over the ground.
        RaiseCrane(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        Part("CraneArm").MoveToState(0.95f);
        Seconds(10);
        HangUp(Goods.Truss);
        string winch = truck.GetInChildren<KrHookMovementComponent>()!.inputAxis;
        Push(winch, 1);
        Seconds(10);
        Push(winch, 0);
        Transform column = Part("Column").Transform;
        // The middle of the place lies 6.5 m from the column, at the given angle from where the
        // crane points now.
        Vector3 middle = column.Position + Vector3.Transform(Away * column.Forward, Turn.Euler(0, turn, 0));
        KrConditionDeliverObjects task = Wants(truck.GetPosition(), ahead: 0, Goods.Truss);
        // The task's first trigger is moved onto the roof and turned by both angles, so the place
        // lies aslant to the crane's way.
        task.triggers[0].Transform.SetPose(middle with { Y = Ground + High }, Turn.Euler(0, turn + aslant, 0) * column.Rotation);
        var coach = (KrActionCoach)SettingCoach.Setting(Vector2.Zero).Build(new SceneObject("coach"), null!);
        // ObeyLate stops on arrival as well as after too many words; this flag is set by the last
        // question and shows which it was.
        bool isThere = false;
        string told = ObeyLate(() =>
        {
            Word? hint = coach.guide!.Look(task);
            // Words about turning, setting down or letting go come when the load is above its
            // place, so any of them means that the swing is done.
            isThere = hint is { Text: KrText.Crane_turnLoad or KrText.Hint_setDown or KrText.Hint_letGo };
            return isThere ? null : hint;
        });
        Assert.True(isThere, told);
    }

    /// <summary>Does what he is told, and lets go a moment after he is told something else.</summary>
    /// <param name="next">Null when he is done.</param>
    /// <returns>The controls that he was told to push.</returns>
    private string ObeyLate(Func<Word?> next)
    {
        // The lever is held 0.7 seconds too long after each change of word, and the crane then
        // runs out for as long again.
        const float Late = 0.7f, Moment = 0.1f; // seconds
        // Someone who is sent to and fro uses up these 8 controls without arriving, so the
        // callers' checks fail instead of the loop running on.
        const int MostWords = 8;
        List<string> told = [];
        // The pattern with two parts doesn't match null, so the loop also ends when there is no
        // further word.
        while (told.Count < MostWords && NextControl() is var (axis, push))
        {
            // Noted once per change, because the loop below goes on for as long as the word asks
            // for the same control and push.
            told.Add($"{axis} {push}");
            Push(axis, push);
            while (NextControl() == (axis, push)) Seconds(Moment);
            Seconds(Late);
            Push(axis, 0);
            Seconds(Late);
        }
        return string.Join(", ", told);

        (string Axis, float Push)? NextControl() => next() is { } hint ? ControlOf(hint) : null;
    }

    /// <summary>
    /// The push is 1 when exactly one of extends and flipInput is true. Extending a flipped part
    /// therefore takes -1, and drawing it in takes 1.
    /// </summary>
    private (string Axis, float Push) Control(string part, bool extends) =>
        (Part(part).inputAxis, extends != Part(part).flipInput ? 1 : -1);

    /// <summary>The control that a text names.</summary>
    private (string Axis, float Push) FindNamed(string detail)
    {
        // Lifting by the winch has a tag of its own; the parts are told by the picture that ends
        // the detail.
        if (detail == ControlIcons.TagOf("LeverUp")) return (truck.GetInChildren<KrHookMovementComponent>()!.inputAxis, 1);
        // Tries both directions of each of the four parts. A detail that fits none throws, so a
        // hint without a known control fails the test.
        foreach (string part in (string[])["Column", "CraneBoom", "CraneArm", "CraneExtension1"])
            foreach (bool extends in (bool[])[true, false])
                if (detail.EndsWith(Part(part).PictureOfControl(extends), StringComparison.Ordinal)) return Control(part, extends);
        throw new InvalidOperationException($"no part is moved by {detail}");
    }

    /// <summary>
    /// Somebody presses the arm against ground, walls and loose slabs. When it came free, its head flew off with hundreds of metres a
    /// second.
    /// </summary>
    [Theory, InlineData(20, 0, false), InlineData(9, 5, false), InlineData(10, 5, true)]
    public void The_arm_never_snaps_away_from_what_it_leans_on(int seed, int walls, bool areLoose)
    {
        const int Pushes = 25;
        // A fixed seed gives the same walls and pushes on each run. Both draw from this one
        // sequence, so another draw anywhere changes all that follow.
        var chance = new Random(seed);
        truck = Drive(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane);
        truck.CycleThroughMachineStates();
        Seconds(14);
        for (int i = 0; i < walls; i++) PutWall(chance, areLoose);
        KrMovementComponent[] parts = [Part("Column"), Part("CraneBoom"), Part("CraneArm"), Part("CraneExtension1")];
        Body[] bodies = [.. truck.Object.GetAllInChildren<Body>()];
        float fastest = 0;
        for (int i = 0; i < Pushes; i++)
        {
            // Each lever gets a push of its own, held for up to 4 seconds until the next round
            // replaces it, so several parts often press at once.
            foreach (KrMovementComponent part in parts) Push(part.inputAxis, AnyPush(chance));
            for (float left = chance.NextSingle() * 4; left > 0; left -= Clock.Step)
            {
                // Single steps again: the arm may be at its fastest for just a moment after it
                // comes free.
                Seconds(Clock.Step);
                fastest = MathF.Max(fastest, bodies.Max(static body => body.Velocity.Length()));
            }
        }
        Assert.True(fastest < 12, $"a part of the crane moves at {fastest} m/s"); // by its levers alone, the tip comes to 5
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Puts a slab 0.3 m thick at a random angle, 2.5 to 8.5 m from the truck and 1 to 6 m high.
    /// </summary>
    private void PutWall(Random chance, bool isLoose)
    {
        float angle = chance.NextSingle() * MathF.Tau, away = 2.5f + chance.NextSingle() * 6, height = 1 + chance.NextSingle() * 5;
        var wall = new SceneObject("wall");
        // The pose is that of the slab's middle, so half its height is added to let it stand on
        // the ground: one of 4 m has its middle 2 m up.
        Vector3 middle = truck.GetPosition() with { Y = Ground + height / 2 };
        wall.Transform.SetPose(middle + new Vector3(MathF.Sin(angle), 0, MathF.Cos(angle)) * away,
            Turn.Euler(0, chance.NextSingle() * 180, 0));
        wall.Add<BoxCollider>(box => box.Size = new(1 + chance.NextSingle() * 3, height, 0.3f));
        // The body lets the slab be pushed over; without it the collider stays where it is.
        if (isLoose) wall.Add<Body>(static slab => slab.Mass = 1);
    }

    /// <summary>
    /// A third of the pushes are 0 and a third are 1; a sixth are -1, and the last sixth lie
    /// anywhere from -1 to 1. Full pushes are frequent since they press the arm hardest.
    /// </summary>
    private static float AnyPush(Random chance)
    {
        if (chance.Next(3) == 0) return 0;
        if (chance.Next(2) == 0) return 1;
        return chance.Next(2) == 0 ? -1 : chance.NextSingle() * 2 - 1;
    }

    private void HangUpBricks() => HangUp("Pallet_Bricks_01");

    /// <summary>
    /// Puts the goods 2 m below the hook and connects them at once, without lowering the winch. The
    /// hook is told of the cargo before it connects, and the assertion stops a test that would go
    /// on with an empty hook.
    /// </summary>
    private void HangUp(string goods)
    {
        KrHookComponent hook = truck.GetInChildren<KrHookComponent>()!;
        KrCargoObject load = PutCargo(goods, hook.Transform.Position - new Vector3(0, 2, 0), Quaternion.Identity);
        hook.SetTriggeredCargo(load);
        hook.Connect(load);
        Assert.True(hook.HasConnectedCargo);
    }

    private static KrCargoObject PutBricks(Vector3 place) => PutCargo("Pallet_Bricks_01", place, Quaternion.Identity);

    /// <summary>
    /// Searches the present truck at each call and throws unless exactly one part has the name, so
    /// a wrong name shows up at once.
    /// </summary>
    private KrMovementComponent Part(string name) => truck.machineComponents.OfType<KrMovementComponent>().Single(p => p.Name == name);

    /// <summary>
    /// Lets the time pass first and then looks. The dot product is the sine of the angle between
    /// the arm and the column's plane, so 0.01 allows about 0.6 degrees to either side.
    /// </summary>
    private void Check(float seconds)
    {
        Seconds(seconds);
        float aside = Vector3.Dot(Part("CraneArm").Transform.Forward, Part("Column").Transform.Right);
        Assert.True(MathF.Abs(aside) < 0.01f, $"the arm stands {float.RadiansToDegrees(aside)} degrees aside of its column");
    }
}
