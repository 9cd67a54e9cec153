using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Events;
using Kr.Localization;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>What the player sees of each machine.</summary>
public sealed class FleetViewTests : FleetFixture
{
    public FleetViewTests() => AddInputAndCamera();

    [Theory, MemberData(nameof(Vehicles))]
    public void Every_view_from_outside_shows_the_whole_machine_and_large_enough(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        CheckViews(machine, [KrMachineState.Drive]);
        if (machine.availableStates.HasFlag(KrMachineState.Function1)) CheckViews(machine, [KrMachineState.Function1]);
        Assert.Empty(Errors);
    }

    /// <summary>The player steers by this picture: straight ahead on the screen is straight ahead of the machine, and in sight.</summary>
    [Theory, MemberData(nameof(Vehicles))]
    public void The_driving_view_stands_straight_behind_and_looks_over_the_roof(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        Assert.Equal(KrMachineState.Drive, machine.currentMachineState);
        Seconds(1.5f);
        CheckBehind(machine, "standing");
        KrCameraTarget view = KrCameraManager.Instance.CurrentTarget!;
        CheckGroundAhead(machine, view.tool is null ? 18 : 5);
        KrCameraManager.Instance.SetLookAngle(Kr.Engine.Turn.ToEuler(machine.GetRotation()).Y + 40);
        Pedals(1);
        for (int i = 0; i < 8; i++)
        {
            Seconds(0.5f);
            if (i > 3) CheckBehind(machine, $"at {machine.CurrentSpeed:0} km/h");
        }
        Assert.True(machine.CurrentSpeed > 1, "it drives");
        Pedals(-1);
        Seconds(4);
        CheckBehind(machine, $"shunting at {machine.CurrentSpeed:0} km/h");
        Pedals(0);
    }

    /// <summary>Metres per second.</summary>
    [Theory, InlineData(8, true), InlineData(1, false)]
    public void A_crash_jolts_the_view_and_a_touch_does_not(float speed, bool isCrash)
    {
        KrMachine truck = Drive(KrMachine.MachineID.CV_K88_Dumper);
        var wall = new SceneObject("wall");
        wall.Transform.Position = truck.GetPosition() + 8 * truck.MainTransform!.Forward;
        wall.Add<BoxCollider>(static box => box.Size = new(8, 8, 1));
        foreach (Body body in truck.Object.GetAllInChildren<Body>()) body.Velocity = speed * truck.MainTransform.Forward;
        float jolt = 0;
        for (int i = 0; i < 150; i++)
        {
            Seconds(Clock.Step);
            jolt = MathF.Max(jolt, KrCameraManager.CurrentCamera!.Transform.LocalPosition.Length());
        }
        Assert.Equal(isCrash, jolt > 0.01f);
        Seconds(12);
        Assert.Equal(Vector3.Zero, KrCameraManager.CurrentCamera!.Transform.LocalPosition);
    }

    public static TheoryData<KrMachine.MachineID> TowerCranes => Those(static machine => machine.Type == KrMachineType.Stationary);

    [Theory, MemberData(nameof(TowerCranes))]
    public void Leaves_give_way_to_the_hook_of_a_tower_crane(KrMachine.MachineID id)
    {
        KrMachine crane = Drive(id);
        Seconds(0.1f);
        Matrix4x4 room = ShaderGlobals.Values.GetMatrix("playerPosition");
        Vector3 hook = crane.GetInChildren<KrHookComponent>()!.Transform.Position;
        Assert.InRange(Vector3.Distance(new(room.M11, room.M12, room.M13), hook), 0, room.M14);
    }

    /// <summary>A drill and the tower cranes have a view of their work that looks for no hole: its mark is what there is to see.</summary>
    [Theory]
    [InlineData(KrMachine.MachineID.BR_ZE28_RotaryDrill)]
    [InlineData(KrMachine.MachineID.BR_S150_TowerCrane)]
    public void A_view_that_looks_for_no_hole_stays_on_its_mark(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        machine.SetMachineState(KrMachineState.Function1);
        Seconds(1);
        KrCameraTargetOrbitStatic work = machine.Object.GetAllInChildren<KrCameraTargetOrbitStatic>()
            .First(static view => view.findServed is null && view is not KrCameraTargetCrane);
        Vector3 mark = work.Transform.LocalPosition;
        KrCameraManager.SetCameraTarget(work, clearCurrentSelected: true);
        Seconds(3);
        Assert.Same(work, KrCameraManager.Instance.CurrentTarget);
        Assert.Equal(mark, work.Transform.LocalPosition);
    }

    [Theory, MemberData(nameof(TowerCranes))]
    public void A_tower_crane_is_seen_whole_from_all_around(KrMachine.MachineID id)
    {
        KrMachine crane = Drive(id);
        KrCameraTarget around = KrCameraManager.GetCameraTargets(KrMachineState.Function1)
            .Find(static view => view.CameraName == KrText.CameraTargetOrbit)!;
        KrCameraManager.SetCameraTarget(around, clearCurrentSelected: true);
        foreach (int yaw in new[] { 0, 90, 200 })
        {
            KrCameraManager.Instance.SetLookAngle(yaw);
            Seconds(2);
            CheckPicture($"around, from {yaw} degrees", [crane], 0.3f);
        }
    }

    /// <summary>The crane itself was seen, and its load hung behind the house.</summary>
    [Theory, MemberData(nameof(TowerCranes))]
    public void A_house_before_the_hook_fades_in_every_view_from_outside(KrMachine.MachineID id)
    {
        const float WayToHook = 0.7f;
        KrMachine crane = Drive(id);
        Transform hook = crane.GetInChildren<KrHookComponent>()!.Transform;
        MeshRenderer house = new SceneObject("house").Add<MeshRenderer>(static house =>
        {
            house.Mesh = new("box") { Bounds = new(Vector3.Zero, new(2, 6, 2)) };
            house.Material = new("World");
        });
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(KrMachineState.Function1).ToArray())
        {
            if (view is KrCameraTargetInterieur) continue;
            KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
            house.Transform.Position = new(0, -100, 0);
            Seconds(3);
            Assert.Equal(1, house.Shown);
            house.Transform.Position = Vector3.Lerp(KrCameraManager.CurrentCamera!.Transform.Position, hook.Position, WayToHook);
            Seconds(1);
            Assert.True(house.Shown == 0, $"{view.CameraName}: it hides the hook");
        }
    }

    [Fact]
    public void Whoever_backed_up_far_sees_the_way_ahead_when_he_comes_back()
    {
        KrMachine truck = Drive(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        KrCameraTarget view = KrCameraManager.Instance.CurrentTarget!;
        Pedals(-1);
        for (int i = 0; i < 60 && !LooksBack(truck); i++) Seconds(0.5f);
        Pedals(0);
        Assert.True(LooksBack(truck), "the view turns round");
        KrCameraTarget cab = KrCameraManager.GetCameraTargets(KrMachineState.Drive).Find(static other => other is KrCameraTargetInterieur)!;
        KrCameraManager.SetCameraTarget(cab, clearCurrentSelected: true);
        Seconds(4);
        KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
        Seconds(5);
        CheckBehind(truck, "back outside");
    }

    private static bool LooksBack(KrMachine machine) =>
        Vector3.Dot(KrCameraManager.CurrentCamera!.Transform.Forward, machine.MainTransform!.Forward) < -0.8f;

    private static void Pedals(float throttle)
    {
        foreach (string axis in (string[])["ThrottleAxis", "TrackLeft", "TrackRight"]) Push(axis, throttle);
    }

    private static void CheckBehind(KrMachine machine, string when)
    {
        Transform eye = KrCameraManager.CurrentCamera!.Transform, main = machine.MainTransform!;
        float yaw = Kr.Engine.Turn.Difference(Kr.Engine.Turn.ToEuler(main.Rotation).Y, Kr.Engine.Turn.ToEuler(eye.Rotation).Y);
        Vector3 place = main.ToLocalPoint(eye.Position);
        bool looksPastTheCab = machine.data.machineID
            is KrMachine.MachineID.Kobbin_S55_SkidSteerLoader or KrMachine.MachineID.Kobbin_T59_CompactTrackLoader;
        (float mostYaw, float mostAside) = looksPastTheCab ? (12, 3.2f) : (3, 0.8f);
        Assert.True(MathF.Abs(yaw) < mostYaw, $"{when}, the view looks {yaw:0} degrees aside");
        Assert.True(MathF.Abs(place.X) < mostAside && place.Z < 0, $"{when}, the camera stands at {place}");
    }

    /// <summary>A folded arm may stand before a part of the way, but not before most of it.</summary>
    /// <param name="ahead">Metres before its front end: a shovel, blade or forks are used right there.</param>
    private static void CheckGroundAhead(KrMachine machine, float ahead)
    {
        Transform eye = KrCameraManager.CurrentCamera!.Transform, main = machine.MainTransform!;
        BoxCollider box = machine.machineTrigger!;
        int seen = 0;
        for (int side = -2; side <= 2; side++)
        {
            Vector3 place = main.ToWorldPoint(box.Center + new Vector3(side * box.Size.X / 4, 0, box.Size.Z / 2 + ahead));
            place.Y = Ground;
            if (!Physics.Linecast(eye.Position, place, out RayHit hit, ~0, TriggerQuery.Ignore) || !hit.Collider.Body) seen++;
        }
        Assert.True(seen >= 3, $"of five places {ahead} m ahead, {seen} are seen");
    }

    [Fact]
    public void A_raised_bucket_stays_in_the_picture()
    {
        KrMachine excavator = Drive(KrMachine.MachineID.Ostrin_E49_Excavator);
        excavator.SetMachineState(KrMachineState.Function1);
        KrCameraManager.SetCameraTarget(KrCameraManager.GetCameraTargets(KrMachineState.Function1)
            .Find(static view => view is KrCameraTargetOrbitStatic)!, clearCurrentSelected: true);
        KrMovementComponent[] arm =
            [.. excavator.machineComponents.OfType<KrMovementComponent>().Where(static part => part.Name is "Boom" or "Stick")];
        foreach (KrMovementComponent part in arm) Push(part.inputAxis, part.flipInput ? -1 : 1);
        Seconds(5);
        Assert.All(arm, static part => Assert.True(part.state > 0.95f, $"{part.Name} is at {part.state}"));
        CheckPicture("raised", [excavator], 0.3f);
    }

    /// <summary>Whoever came nearer to see his bucket had the cab in the middle, and the bucket behind the list of keys.</summary>
    [Theory]
    [InlineData(KrMachine.MachineID.Kobbin_E05_CompactExcavator)]
    [InlineData(KrMachine.MachineID.Ostrin_E49_Excavator)]
    [InlineData(KrMachine.MachineID.Ostrin_B43_Backhoe)]
    public void Between_hole_and_truck_a_digger_is_seen_whole_and_from_nearest_its_bucket_over_the_ground(KrMachine.MachineID id)
    {
        KrMachine digger = Drive(id);
        digger.SetMachineState(KrMachineState.Function1);
        var view = (KrCameraTargetOrbitStatic)KrCameraManager.Instance.CurrentTarget!;
        Transform house = view.forwardTarget!;
        Vector3 hole = (house.Position + 5 * house.Forward) with { Y = Ground };
        Vector3 bed = (house.Position + 5.5f * house.Right) with { Y = Ground + 1.5f };
        view.findServed = _ => hole;
        view.findBed = _ => bed;
        Seconds(6);
        CheckPicture("usual", [digger], 0.5f);
        foreach (Vector3 place in new[] { hole, bed })
            Assert.True(KrCameraManager.CurrentCamera!.WorldToView(place) is { Z: > 0, X: > 0.2f and < 0.8f, Y: > 0.3f and < 0.8f });
        Vector3 bucket = view.tool!.Position;
        float usual = KrCameraManager.CurrentCamera!.WorldToView(bucket).Z;
        KrCameraManager.Instance.UpdateZoom(1);
        Seconds(5);
        foreach (Vector3 place in new[] { bucket, bucket with { Y = Ground } })
        {
            Vector3 seen = KrCameraManager.CurrentCamera!.WorldToView(place);
            Assert.True(seen is { Z: > 0, X: > 0.3f and < 0.7f, Y: > 0.2f and < 0.8f } && seen.Z < 0.8f * usual, $"{place} is at {seen}");
        }
    }

    /// <summary>In a heap, it touched the lower edge.</summary>
    [Fact]
    public void The_rear_of_a_small_loader_stays_in_the_picture_while_it_climbs()
    {
        const float Climbs = -22, OverTheEdge = 0.05f; // degrees, and a share of the picture
        KrMachine loader = Drive(KrMachine.MachineID.Kobbin_S55_SkidSteerLoader);
        Vector3 place = loader.GetPosition() + 1.2f * Vector3.UnitY;
        for (int i = 0; i < 90; i++)
        {
            loader.SetObject(place, Kr.Engine.Turn.Euler(Climbs, 0, 0), SetObjectParams.ResetStore, ResetObjectType.ResetFunction);
            Seconds(0.02f);
        }
        BoxCollider box = loader.machineTrigger!;
        Vector3 rear = loader.MainTransform!.ToWorldPoint(box.Center - box.Size / 2 * new Vector3(0, 1, 1));
        Assert.InRange(KrCameraManager.CurrentCamera!.WorldToView(rear).Y, OverTheEdge, 0.3f);
    }

    /// <summary>It was seen from its front, with the hole half hidden behind it.</summary>
    [Theory, InlineData(1), InlineData(-1)]
    public void A_backhoe_at_work_is_seen_from_the_flank_across_from_its_truck(int side)
    {
        const float Flank = 0.9f; // cosine of what it may stand aside from there
        KrMachine backhoe = Drive(KrMachine.MachineID.Ostrin_B43_Backhoe);
        Transform main = backhoe.MainTransform!;
        foreach (KrCameraTargetOrbitStatic view in backhoe.Object.GetAllInChildren<KrCameraTargetOrbitStatic>())
            view.findBed = _ => main.ToWorldPoint(new(5 * side, 1.5f, -3));
        backhoe.SetMachineState(KrMachineState.Function1);
        KrMovementComponent post = backhoe.machineComponents.OfType<KrMovementComponent>().First(static part => part.Name == "Kingpost");
        for (int i = 0; i < 3; i++)
        {
            Vector3 look = Vector3.Normalize(KrCameraManager.CurrentCamera!.Transform.Forward with { Y = 0 });
            Assert.InRange(side * Vector3.Dot(look, main.Right), Flank, 1.01f);
            Push(post.inputAxis, side);
            Seconds(2); // the picture stands still while the arm swings
        }
    }

    /// <summary>From within a house whose walls are seen through, its ribs and balconies were all over the picture.</summary>
    [Theory, InlineData(-1), InlineData(1)]
    public void A_truck_that_lifts_beside_a_house_is_seen_from_outside(int side)
    {
        const float Wide = 20, High = 17, FromTruck = 3;
        KrMachine truck = Drive(KrMachine.MachineID.Ostrin_T66_FlatbedTruck);
        var house = new SceneObject("house");
        house.Transform.SetPose(truck.MainTransform!.ToWorldPoint(new(side * (FromTruck + Wide / 2), High / 2, 0)), truck.GetRotation());
        house.Add<BoxCollider>(static box => box.Size = new(Wide, High, 2 * Wide));
        truck.SetMachineState(KrMachineState.Function1);
        Seconds(5);
        Vector3 eye = house.Transform.ToLocalPoint(KrCameraManager.CurrentCamera!.Transform.Position);
        Assert.True(MathF.Abs(eye.X) > Wide / 2, $"the eye is at {eye} in the house");
    }

    /// <summary>Over a roof one saw the hook, but neither the truck below it nor the mark on the ground.</summary>
    [Theory, InlineData(-1), InlineData(1)]
    public void A_hook_that_comes_down_beside_a_house_is_seen_with_the_ground_below_it(int side)
    {
        const float Wide = 20, FromHook = 4, RoofBelowHook = 3;
        KrMachine crane = Drive(KrMachine.MachineID.BR_S81_TowerCrane);
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        float high = hook.HeightOverGround - RoofBelowHook;
        Vector3 boom = (hook.Transform.Position - crane.GetPosition()) with { Y = 0 };
        Vector3 aside = side * Vector3.Normalize(Vector3.Cross(boom, Vector3.UnitY));
        var house = new SceneObject("house");
        house.Transform.SetPose((hook.Transform.Position + aside * (FromHook + Wide / 2)) with { Y = Ground + high / 2 }, Turn.Look(aside));
        house.Add<BoxCollider>(box => box.Size = new(2 * Wide, high, Wide));
        Seconds(5);
        Vector3 eye = KrCameraManager.CurrentCamera!.Transform.Position;
        int houses = KrLayerManager.Mask(KrLayer.Default);
        foreach (Vector3 place in new[] { hook.Transform.Position, hook.Transform.Position with { Y = Ground + 1 } })
            Assert.False(Physics.Linecast(place, eye, out _, houses, TriggerQuery.Ignore), $"{place} from {eye}");
    }

    /// <summary>Nobody could tell how far away a high hook would come down: the mark below it was out of the picture.</summary>
    [Theory, InlineData(KrMachine.MachineID.BR_S10_TowerCrane), InlineData(KrMachine.MachineID.BR_S81_TowerCrane)]
    public void A_hook_is_seen_with_the_ground_below_it_at_every_height(KrMachine.MachineID id)
    {
        KrMachine crane = Drive(id);
        KrHookComponent hook = crane.GetInChildren<KrHookComponent>()!;
        KrHookMovementComponent winch = crane.GetInChildren<KrHookMovementComponent>()!;
        Assert.IsType<KrCameraTargetHook>(KrCameraManager.Instance.CurrentTarget);
        for (int i = 0; i < 4; i++)
        {
            Camera camera = KrCameraManager.CurrentCamera!;
            camera.Aspect = 16f / 9;
            foreach (float y in new[] { hook.Transform.Position.Y, Ground })
            {
                Vector3 seen = camera.WorldToView(hook.Transform.Position with { Y = y });
                Assert.True(seen is { Z: > 0, X: > 0.3f and < 0.7f, Y: > 0.1f and < 0.78f },
                    $"the hook is {hook.HeightOverGround:0.0} m high, and {y - Ground:0.0} m over the ground is at {seen}");
            }
            Push(winch.inputAxis, -1);
            Seconds(5);
            Push(winch.inputAxis, 0);
            Seconds(3);
        }
        Assert.True(hook.HeightOverGround < 10, $"it came down to {hook.HeightOverGround} m");
    }

    [Fact]
    public void A_train_is_seen_whole()
    {
        KrMachine tractor = Drive(KrMachine.MachineID.DROVIK_VX_Tractor);
        KrMachine trailer = Park(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe, new(5, 0, 0.7f));
        KrMachineCouplingActive plate = tractor.GetInChildren<KrMachineCouplingActive>()!;
        Seconds(0.2f);
        plate.ToggleMachineConnection();
        Seconds(4);
        CheckPicture("with a trailer", [tractor, trailer], 0.35f);
    }

    [Fact]
    public void The_cockpit_is_there_while_the_player_looks_out_of_it()
    {
        var told = new List<bool>();
        KrEvents.MachineInteriorCameraActivated += Note;
        KrMachine truck = Drive(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        List<KrCameraTarget> views = KrCameraManager.GetCameraTargets(KrMachineState.Drive);
        KrCameraTarget cab = views.Find(static view => view is KrCameraTargetInterieur)!;
        SceneObject driver = truck.GetInChildren<KrDriverComponent>()!.Object;

        KrCameraManager.SetCameraTarget(cab, clearCurrentSelected: true);
        KrCameraManager.SetCameraTarget(cab, clearCurrentSelected: true);
        Transform wheel = Assert.Single(truck.Object.GetAllInChildren<KrMachineInteriorSteeringWheel>()).Transform;
        for (int i = 0; i < 100 && !truck.IsStarted; i++) Seconds(0.1f); // before that nobody steers
        Quaternion straight = wheel.LocalRotation;
        Push("SteerAxis", 1);
        Seconds(2);
        Push("SteerAxis", 0);
        Assert.InRange(Kr.Engine.Turn.Angle(straight, wheel.LocalRotation), 150, 180);
        Assert.False(driver.ActiveSelf);

        KrCameraManager.SetCameraTarget(views[0], clearCurrentSelected: true);
        Seconds(0.1f);
        Assert.Empty(truck.Object.GetAllInChildren<KrMachineInteriorSteeringWheel>());
        Assert.True(driver.ActiveSelf);
        Assert.False(KrMachineInteriorController.IsInteriorControllerActive);
        Assert.Equal([true, false, true, false], told);
        KrEvents.MachineInteriorCameraActivated -= Note;

        void Note(KrMachineInteriorCameraArgs args) => told.Add(args.Activated);
    }

    private static void CheckViews(KrMachine machine, KrMachineState[] states)
    {
        foreach (KrMachineState state in states)
        {
            machine.SetMachineState(state);
            foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(state).ToArray())
            {
                if (view is not KrCameraTargetOrbit || view.CameraName is KrText.CameraTargetHook or KrText.CameraTargetDrill) continue;
                KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true);
                Seconds(2);
                CheckPicture($"{state} {view}", [machine], 0.3f);
            }
        }
    }

    /// <param name="smallest">Share of the picture's width or height that the machines have to take.</param>
    private static void CheckPicture(string view, KrMachine[] machines, float smallest)
    {
        Camera camera = KrCameraManager.CurrentCamera!;
        camera.Aspect = 16f / 9;
        Vector2 low = new(float.MaxValue), high = new(float.MinValue);
        foreach (MeshRenderer part in machines.SelectMany(m => m.Object.GetAllInChildren<MeshRenderer>()))
        {
            if (part.Mesh is not { Vertices.Length: > 0 } mesh || part.Get<KrShadowPlaneComponent>()) continue;
            foreach (Vector3 corner in mesh.Vertices)
            {
                Vector3 seen = camera.WorldToView(Vector3.Transform(corner, part.Transform.LocalToWorld));
                Assert.True(seen.Z > 0, $"{view}: {part.Name} is behind the camera");
                low = Vector2.Min(low, new(seen.X, seen.Y));
                high = Vector2.Max(high, new(seen.X, seen.Y));
            }
        }
        Assert.True(low.X > 0 && low.Y > 0 && high.X < 1 && high.Y < 1, $"{view}: it reaches out of the picture, from {low} to {high}");
        Assert.True(MathF.Max(high.X - low.X, high.Y - low.Y) > smallest, $"{view}: it is small, from {low} to {high}");
    }
}
