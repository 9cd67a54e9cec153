/*
 * Tests the inside of the cabs: mirrors, levers, dials and the driver's arms. TakeTheSeat puts a
 * machine on the ground and switches to its interior camera, and only then do the tests look for
 * the cab's parts, which are gone in other views. Whether something can be seen is decided by
 * projecting its place into a camera, or by casting a ray from the eye. The arms are checked by
 * comparing the ends of their pieces in world space.
 */
using System.Numerics;
using Kr;
using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.Engine;
using Kr.MachineSystem;

namespace Content.Tests;

/// <summary>What drivers have round them, and what they see behind.</summary>
public sealed class CabTests : FleetFixture
{
    public CabTests() => AddInputAndCamera();

    [Theory]
    [InlineData(KrMachine.MachineID.DROVIK_VX_Tractor)]
    [InlineData(KrMachine.MachineID.Ostrin_E49_Excavator)]
    [InlineData(KrMachine.MachineID.Ostrin_W50_WheelLoader)]
    [InlineData(KrMachine.MachineID.KR_SUV)]
    public void Each_mirror_shows_who_comes_up_on_its_side(KrMachine.MachineID id)
    {
        KrMachine machine = TakeTheSeat(id);
        KrMachineInteriorMirror[] mirrors = [.. machine.Object.GetAllInChildren<KrMachineInteriorMirror>()];
        Assert.Equal(2, mirrors.Length);
        foreach (KrMachineInteriorMirror mirror in mirrors)
        {
            Vector3 place = machine.MainTransform!.ToLocalPoint(mirror.Transform.Position);
            // The mirror's camera may be inactive, so inactive children are searched as well.
            Camera camera = mirror.GetInChildren<Camera>(includeInactive: true)!;
            camera.Aspect = mirror.aspect;
            // The sign picks the mirror's own side: for one at x -1.2, the point lies at x -2.7, 1
            // m lower and 15 m further back. It is in the picture if it is before the camera and
            // both view coordinates are between 0 and 1.
            Vector3 seen = camera.WorldToView(machine.MainTransform.ToWorldPoint(place + new Vector3(MathF.Sign(place.X) * 1.5f, -1, -15)));
            Assert.True(seen is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 }, $"the mirror at {place} shows it at {seen}");
        }
        // In the first view for driving, which is not the seat, no mirror may remain active.
        KrCameraManager.SetCameraTarget(KrCameraManager.GetCameraTargets(KrMachineState.Drive)[0], clearCurrentSelected: true);
        Seconds(0.1f);
        Assert.Empty(machine.Object.GetAllInChildren<KrMachineInteriorMirror>());
        Assert.Empty(Errors);
    }

    [Fact]
    public void Each_track_of_an_excavator_has_a_lever_that_goes_with_it()
    {
        KrMachine excavator = TakeTheSeat(KrMachine.MachineID.Ostrin_E49_Excavator);
        KrMachineInteriorTravelLever[] levers = [.. excavator.Object.GetAllInChildren<KrMachineInteriorTravelLever>()];
        Push("TrackLeft", 1);
        Seconds(2);
        // The leans are read while the axis is still pushed, since the levers go back after it is
        // released. False sorts before true, so the left lever comes first.
        float[] leans = [.. levers.OrderBy(static lever => lever.isRight).Select(static lever => lever.Transform.Up.Z)];
        Push("TrackLeft", 0);
        Assert.Equal(2, leans.Length);
        Assert.True(MathF.Abs(leans[0] - leans[1]) > 0.1f, $"they lean by {leans[0]} and {leans[1]}");
    }

    public static TheoryData<KrMachine.MachineID> OneOfEachKind =>
    [
        KrMachine.MachineID.DROVIK_VX_Tractor, KrMachine.MachineID.Velk_A40_ArticulatedTruck,
        KrMachine.MachineID.Kobbin_E05_CompactExcavator, KrMachine.MachineID.Ostrin_M18_WheelExcavator,
        KrMachine.MachineID.Ostrin_W50_WheelLoader, KrMachine.MachineID.Kobbin_S55_SkidSteerLoader,
        KrMachine.MachineID.TREVA_G85_MotorGrader, KrMachine.MachineID.BR_Z36_Dozer, KrMachine.MachineID.Ostrin_R44_Roller,
        KrMachine.MachineID.KR_SUV,
    ];

    [Theory, MemberData(nameof(OneOfEachKind))]
    public void The_driver_has_the_dials_before_him_and_points_through_the_windscreen(KrMachine.MachineID id)
    {
        KrMachine machine = TakeTheSeat(id);
        Camera camera = KrCameraManager.CurrentCamera!;
        // A fixed widescreen shape, so that the result doesn't depend on the window in which the
        // tests run.
        camera.Aspect = 16f / 9;
        Vector3 dial = camera.WorldToView(machine.GetInChildren<KrMachineInteriorSpeedometer>()!.Transform.Position);
        // View height counts from the bottom, so the speedometer has to be in the lower 45 percent
        // of the picture.
        Assert.True(dial is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 0.45f }, $"the speed is shown at {dial}");
        Vector3 eye = camera.Transform.Position;
        foreach (float up in new[] { -0.05f, 0.05f, 0.2f })
        {
            // The three rays end 20 m ahead, 1 m below the eye's height, 1 m above it and 4 m
            // above it.
            Vector3 ahead = eye + (machine.MainTransform!.Forward + up * Vector3.UnitY) * 20;
            // The mask has only the bit of the cockpit's layer, so nothing outside can be hit, and
            // triggers count as well.
            bool isHit = Physics.Linecast(eye, ahead, out RayHit hit, 1 << (int)KrLayer.Cockpit, TriggerQuery.Hit);
            Assert.False(isHit, $"the cockpit is in the way {hit.Distance:0.00} m from the eye");
        }
        Assert.Empty(Errors);
    }

    /// <summary>An arm that can't reach comes apart at its elbow or its wrist, and one that is too high hides the dials.</summary>
    [Theory, MemberData(nameof(OneOfEachKind))]
    public void Both_hands_hold_something_and_leave_the_dials_free(KrMachine.MachineID id)
    {
        KrMachine machine = TakeTheSeat(id);
        DriversArm[] arms = [.. machine.Object.GetAllInChildren<DriversArm>()];
        Assert.Equal(2, arms.Length);
        foreach (string axis in (string[])["SteerAxis", "Stick1Horizontal", "Stick2Vertical"])
        {
            Push(axis, 1);
            Seconds(1.5f);
            // The joints are checked while the control is held, when the grips are furthest from
            // their resting places.
            Assert.All(arms, CheckJoints);
            Push(axis, 0);
        }
        // The arms must be back at rest before their triangles are taken, because the tree holds
        // world positions of this moment and doesn't follow later movement.
        Seconds(1.5f);
        var inTheWay = new RayTree([.. arms.SelectMany(TrianglesOf)]);
        Vector3 eye = KrCameraManager.CurrentCamera!.Transform.Position;
        foreach (KrMachineInteriorComponent dial in (KrMachineInteriorComponent[])[machine.GetInChildren<KrMachineInteriorSpeedometer>()!,
            machine.GetInChildren<KrMachineInteriorRPMGauge>()!])
        {
            Vector3 way = dial.Transform.Position - eye;
            // The ray is only as long as the way to the dial, so whatever lies behind it doesn't
            // count.
            Assert.False(inTheWay.Hits(eye, Vector3.Normalize(way), way.Length()), $"an arm hides {dial}");
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The hand must be on its grip, the upper sleeve must end where the lower one begins, and that
    /// one must end at the wrist, each within 5 mm. An arm too short for its grip fails at one of
    /// these three.
    /// </summary>
    private static void CheckJoints(DriversArm arm)
    {
        Vector3 elbow = arm.upperSleeve.ToWorldPoint(new(0, 0, Hands.UpperArm)), wrist = arm.sleeve.ToWorldPoint(new(0, 0, Hands.Forearm));
        Assert.Equal(0, Vector3.Distance(arm.hand.Position, arm.grip.Position), 0.005f);
        Assert.Equal(0, Vector3.Distance(elbow, arm.sleeve.Position), 0.005f);
        Assert.Equal(0, Vector3.Distance(wrist, arm.hand.ToWorldPoint(arm.wrist)), 0.005f);
    }

    /// <summary>
    /// Gives the corners in world space, three in a row for each triangle, because the mesh's
    /// indices are resolved one by one in their order.
    /// </summary>
    private static IEnumerable<Vector3> TrianglesOf(DriversArm arm) =>
        from part in arm.Object.GetAllInChildren<MeshRenderer>()
        from corner in part.Mesh!.Indices
        select part.Transform.ToWorldPoint(part.Mesh!.Vertices[corner]);

    /// <summary>Degrees from the top of a lorry's wheel.</summary>
    private static readonly float[] spokes = [90, -90, 157, -157];

    /// <summary>Whoever turns a wheel further takes hold of it again, between its spokes.</summary>
    [Fact]
    public void Hands_go_round_with_the_wheel_of_a_truck_and_stay_on_its_rim()
    {
        KrMachine truck = TakeTheSeat(KrMachine.MachineID.Velk_A40_ArticulatedTruck);
        DriversArm[] arms = [.. truck.Object.GetAllInChildren<DriversArm>()];
        Transform wheel = truck.GetInChildren<KrMachineInteriorSteeringWheel>()!.Transform;
        // The values go to both ends and back, in large and small steps, so the hands have to let
        // go and take hold again in both directions.
        foreach (float steering in (float[])[0, 0.1f, 0.3f, 0.5f, 0.75f, 1, 0.6f, 0.2f, -0.2f, -0.4f, -0.7f, -1, 0])
        {
            Push("SteerAxis", steering);
            Seconds(2);
            foreach (DriversArm arm in arms)
            {
                Vector3 held = wheel.ToLocalPoint(arm.hand.Position);
                Assert.Equal((float)Grips.LorryWheelSize, held.Length(), 0.01f);
                // In the wheel's own space y is its axis, so this keeps the hand in the plane of
                // the rim.
                Assert.Equal(0, held.Y, 0.01f);
                float place = float.RadiansToDegrees(MathF.Atan2(held.X, held.Z));
                // The difference goes round the circle: a hand at 180 is 23 degrees from both 157
                // and -157 and passes, while one at 100 is only 10 from the spoke at 90 and fails.
                Assert.All(spokes, spoke => Assert.NotInRange(Kr.Engine.Turn.Difference(place, spoke), -20, 20));
                // The side is the sign of the arm's half of the cab, so the product is positive
                // only while the hand stays on its own side, here by more than 5 cm.
                Assert.True(arm.side * truck.Object.Transform.ToLocalPoint(arm.hand.Position).X > 0.05f, $"at {steering}, the arms cross");
            }
        }
    }

    [Fact]
    public void Who_drives_a_wheeled_excavator_steers_and_who_digs_with_it_has_both_levers()
    {
        KrMachine excavator = TakeTheSeat(KrMachine.MachineID.Ostrin_M18_WheelExcavator);
        Assert.Contains(excavator.Object.GetAllInChildren<DriversArm>(), static arm => arm.isOnKnob);
        excavator.SetMachineState(KrMachineState.Function1);
        // Views belong to a machine state, so the seat has to be chosen again after the change
        // from driving to digging.
        LookFromTheSeat(KrMachineState.Function1);
        Assert.Equal([false, false], excavator.Object.GetAllInChildren<DriversArm>().Select(static arm => arm.isOnKnob));
    }

    /// <summary>Its levers are so close to the eyes that whoever looks at his hands would see where folded arms end.</summary>
    [Fact]
    public void Who_digs_with_a_backhoe_does_not_see_his_own_shoulders()
    {
        KrMachine backhoe = TakeTheSeat(KrMachine.MachineID.Ostrin_B43_Backhoe);
        backhoe.SetMachineState(KrMachineState.Function1);
        LookFromTheSeat(KrMachineState.Function1);
        DriversArm[] arms = [.. backhoe.Object.GetAllInChildren<DriversArm>()];
        Assert.Equal(2, arms.Length);
        Assert.All(arms, CheckJoints);
        Camera camera = KrCameraManager.CurrentCamera!;
        camera.Aspect = 16f / 9;
        foreach (DriversArm arm in arms)
        {
            // Looking straight at each hand is the worst case, as it turns the view down towards
            // the driver's own body.
            camera.Transform.LookAt(arm.hand.Position);
            Vector3[] seen = [.. EndOfSleeve(arm).Select(camera.WorldToView)];
            // Without this, a sleeve with no vertices at its end would pass the next check with
            // nothing tested.
            Assert.NotEmpty(seen);
            Assert.DoesNotContain(seen, static end => end is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 });
        }
    }

    /// <summary>Round the shoulder.</summary>
    private static IEnumerable<Vector3> EndOfSleeve(DriversArm arm) =>
        from corner in arm.upperSleeve.Object.GetInChildren<MeshRenderer>()!.Mesh!.Vertices
        where corner.Z < 0.001f
        select arm.upperSleeve.ToWorldPoint(corner);

    private static KrMachine TakeTheSeat(KrMachine.MachineID id)
    {
        KrMachine machine = Drive(id);
        LookFromTheSeat(KrMachineState.Drive);
        return machine;
    }

    private static void LookFromTheSeat(KrMachineState state)
    {
        // The list may hold several views, and only the interior one is the seat. Each state used
        // here must have one.
        KrCameraTarget seat = KrCameraManager.GetCameraTargets(state).Find(static view => view is KrCameraTargetInterieur)!;
        KrCameraManager.SetCameraTarget(seat, clearCurrentSelected: true);
        Seconds(0.1f);
    }
}
