/*
 * Checks how the work camera behaves round a truck with a hook that hangs ahead of it. The
 * constructor builds and drives the machine and makes its body kinematic, so its pose is whatever
 * the tests set. The tests adjust the current view, mostly hand it to SwitchCameraTarget again,
 * step frames until it has settled, and then compare camera angles or the places of points in the
 * picture. Served point and bed reach the view through delegates, so a test can change what they
 * return while the view runs. One test needs no machine and checks KrCameraFit by arithmetic.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;

namespace Game.Tests;

/// <summary>A machine with a hook, seen from the view at work.</summary>
public sealed class CraneViewTests : MachinesFixture
{
    /// <summary>
    /// Serves as both zoomMin and zoomMax, which pins the distance; tests that let the camera come
    /// nearer lower zoomMin to 0.6 of it, which is 15.
    /// </summary>
    private const float Zoom = 25;

    private static readonly Vector3 place = new(50, 10, 50);

    private readonly Transform crane;
    private Transform load = null!;

    public CraneViewTests()
    {
        KrLayerManager.Instance.earth = KrLayerManager.Mask(KrLayer.DigableGround);
        KrLayerManager.Instance.cameraPositionCollision = KrLayerManager.Mask(KrLayer.Default);
        AddInputAndCamera();
        // Filled in by the callback below, as is load; both must be set by the time Truck returns,
        // because the lines after it use the body.
        Body body = null!;
        KrVehicle machine = Truck((_, chassis) =>
        {
            body = chassis.Get<Body>()!;
            load = new SceneObject("Hook", chassis).Transform;
            // Two up and six ahead in the chassis's own space, so every new pose of the crane
            // carries the hook round with it.
            load.LocalPosition = new(0, 2, 6);
            Add<ViewWithGoal>(chassis, "WorkView", KrMachineState.Drive, view =>
            {
                view.type = KrCameraType.Vehicle;
                view.defaultForState = true;
                view.zoomMin = Zoom;
                view.zoomMax = Zoom;
                view.startLookAngle = 0;
                view.lookSmoothing = 3;
                view.forwardTarget = chassis.Transform;
                // Both ends of the line are 16, so the value is the same at any distance from 0 to
                // 25 and zooming doesn't change it.
                view.tiltImpact = Curve.Linear(0, 16, Zoom, 16);
                view.Load = load;
            });
        });
        Drive(machine);
        // Physics must not move the body, or a pose set by a test would drift during the frames
        // that follow.
        body.IsKinematic = true;
        crane = body.Transform;
    }

    private static Transform Eye => KrCameraManager.CurrentCamera!.Transform;

    /// <summary>
    /// Camera heading relative to the crane's, in degrees. It has the sign of startLookAngle, since
    /// tests compare the two directly; for an angle in the world they read Eye instead.
    /// </summary>
    private float Yaw => Turn.Difference(Turn.ToEuler(crane.Rotation).Y, Turn.ToEuler(Eye.Rotation).Y);

    [Fact]
    public void In_the_open_it_stays_behind_the_crane()
    {
        foreach (float heading in new float[] { 0, 90, 180 })
        {
            Face(heading);
            Assert.Equal(0, Yaw, 1f);
        }
    }

    /// <summary>A pump stands beside the house, or comes in nose first, and the boards lie on top.</summary>
    [Theory, InlineData(0), InlineData(90), InlineData(-90)]
    public void Boards_on_a_house_are_seen_over_the_machine(float heading)
    {
        const float Roof = 8.7f;
        // With the place at (50, 10, 50) the boards lie at (62, 18.8, 50), well above the machine.
        Vector3 boards = place + new Vector3(12, Roof + 0.1f, 0);
        crane.SetPose(place, Turn.Euler(0, heading, 0));
        var view = (KrCameraTargetOrbitStatic)KrCameraManager.Instance.CurrentTarget!;
        view.startLookAngle = 34;
        view.findServed = _ => boards;
        KrCameraManager.Instance.SwitchCameraTarget(view, clear: false);
        // Three seconds of game time, whatever the step: at a step of 0.02 it would be 150 frames.
        Frames((int)(3 / Clock.Step));
        foreach (Vector3 shown in new[] { boards, place + Vector3.UnitY })
            Assert.True(KrCameraManager.CurrentCamera!.WorldToView(shown) is { Z: > 0, X: > 0.1f and < 0.9f, Y: > 0.1f and < 0.9f });
    }

    [Fact]
    public void Nothing_that_a_crane_works_with_is_behind_the_list_of_keys()
    {
        const float EndOfList = 0.2f, ToUpperEdge = 0.577f; // share of the picture's width, and a slope
        Vector3[] work = [new(-14, 0, 0), new(9, 2, 0), new(3, -4, 6)];
        // The identity rotation looks along Z, so X is sideways in the picture and the depth of a
        // point is its Z plus the distance found.
        var fit = new KrCameraFit(Quaternion.Identity, default, nearest: 15);
        foreach (Vector3 point in work) fit.Include(point);
        (Vector3 middle, float distance) = fit.Find();
        foreach (Vector3 point in work)
        {
            // Height over width turns a sideways slope into the scale of the vertical one, so that
            // ToUpperEdge fits both. In a 16:9 picture, a point 5 aside at depth 20 gives 0.25 *
            // 0.5625 = 0.14, and so a share of 0.5 + 0.14 / 1.154 = 0.62.
            float aside = (point.X - middle.X) / (point.Z + distance) * Display.Height / Display.Width;
            Assert.InRange(0.5f + aside / (2 * ToUpperEdge), EndOfList, 0.95f);
        }
    }

    /// <summary>Swung to the side, cab and arm hid the hole.</summary>
    [Fact]
    public void Marked_ground_is_never_behind_the_machine_wherever_the_arm_swings()
    {
        const float Clearly = 25;
        Vector3 hole = place + 7 * Vector3.UnitZ;
        var view = (KrCameraTargetOrbitStatic)KrCameraManager.Instance.CurrentTarget!;
        view.startLookAngle = 52;
        view.findServed = _ => hole;
        KrCameraManager.Instance.SwitchCameraTarget(view, clear: false);
        // The view isn't reset between headings, so the side it chose for one is carried into the
        // next; 0 comes twice, to be reached from another heading as well.
        foreach (float heading in new float[] { 0, 90, 0, -90, 180 })
        {
            Face(heading);
            // Atan2 with X first measures from the Z axis, as headings do: a hole straight ahead
            // at (0, 7) gives 0. The camera must look past that line by 25 to 110 degrees, on
            // either side.
            float toHole = float.RadiansToDegrees(MathF.Atan2(hole.X - place.X, hole.Z - place.Z));
            Assert.InRange(MathF.Abs(Turn.Difference(Turn.ToEuler(Eye.Rotation).Y, toHole)), Clearly, 110);
            Assert.True(KrCameraManager.CurrentCamera!.WorldToView(hole) is { Z: > 0, X: > 0 and < 1, Y: > 0 and < 1 });
        }
    }

    /// <summary>
    /// The view wheeled round with every swing between hole and truck, and one of them was behind a lever. The last load goes to the truck
    /// when nothing is marked any more.
    /// </summary>
    [Theory, InlineData(90, 52), InlineData(-90, 52), InlineData(150, -62), InlineData(40, 52), InlineData(-120, 52)]
    public void The_picture_of_hole_and_truck_stands_still_while_the_arm_swings(float toTruck, int usual)
    {
        const float MostTurned = 0.5f, MostMoved = 0.1f, SwingPerFrame = 1;
        // A captured variable, not a constant: setting it to null in the loop changes what
        // findServed returns, without another switch of the view.
        Vector3? hole = place + 6 * Vector3.UnitZ;
        Vector3 bed = place + Vector3.Transform(6 * Vector3.UnitZ, Turn.Euler(0, toTruck, 0)) + Vector3.UnitY;
        crane.SetPose(place, Quaternion.Identity);
        var view = (KrCameraTargetOrbitStatic)KrCameraManager.Instance.CurrentTarget!;
        view.startLookAngle = usual;
        view.tool = load;
        view.zoomAtStart = Zoom;
        view.zoomMin = 0.6f * Zoom;
        view.zoomSmoothing = 4;
        view.findServed = _ => hole;
        view.findBed = _ => bed;
        KrCameraManager.Instance.SwitchCameraTarget(view, clear: false);
        Frames((int)(3 / Clock.Step));
        // Taken once, after settling, and never renewed in the loop, so a slow drift adds up and
        // fails just as a jump does.
        float yaw = Turn.ToEuler(Eye.Rotation).Y;
        Vector3 eye = Eye.Position;
        for (float way = 0; way < 2 * MathF.Abs(toTruck); way += SwingPerFrame)
        {
            if (way > MathF.Abs(toTruck)) hole = null;
            // Runs up to the truck and back again. For toTruck = -90, way 30 gives 90 - 60 = 30,
            // way 90 gives 90 and way 150 gives 30 again; CopySign then makes them -30, -90 and
            // -30.
            float heading = MathF.Abs(toTruck) - MathF.Abs(way - MathF.Abs(toTruck));
            crane.SetPose(place, Turn.Euler(0, MathF.CopySign(heading, toTruck), 0));
            Frames(1);
            Assert.Equal(0, Turn.Difference(yaw, Turn.ToEuler(Eye.Rotation).Y), MostTurned);
            Assert.InRange(Vector3.Distance(eye, Eye.Position), 0, MostMoved);
        }
        // The hole's place is written out again because the variable is null by now.
        foreach (Vector3 shown in new[] { place + 6 * Vector3.UnitZ, bed })
            Assert.True(KrCameraManager.CurrentCamera!.WorldToView(shown) is { Z: > 0, X: > 0.2f and < 0.8f, Y: > 0.1f and < 0.8f });
    }

    /// <summary>It wheeled round with the cab: hole and truck changed sides at every swing.</summary>
    [Fact]
    public void A_view_that_the_player_has_turned_stands_still_as_well()
    {
        KrCameraTargetOrbitStatic view = LookAtHoleAndTruck();
        view.OnSinglePan(new(100, 0));
        Face(0);
        // The heading in the world, read after the pan has settled. Yaw would not do here, as it
        // changes with the crane even when the camera stands still.
        float turned = Turn.ToEuler(Eye.Rotation).Y;
        foreach (float heading in new float[] { 90, 0 })
        {
            Face(heading);
            Assert.Equal(0, Turn.Difference(turned, Turn.ToEuler(Eye.Rotation).Y), 1f);
        }
    }

    /// <summary>It was behind the list of keys, or below the picture.</summary>
    [Theory, InlineData(0), InlineData(120), InlineData(180)]
    public void Whoever_comes_nearer_has_the_bucket_in_the_middle(float turned)
    {
        KrCameraTargetOrbitStatic view = LookAtHoleAndTruck();
        view.zoomMin = 0.6f * Zoom;
        view.tool = load;
        view.OnSinglePan(new(turned, 0));
        // Asks for the nearest distance, 15, where a bucket off the middle would leave the picture
        // soonest.
        KrCameraManager.Instance.ZoomDistance = view.zoomMin;
        foreach (float heading in new float[] { 0, 90, 0 })
        {
            Face(heading);
            Vector3 seen = KrCameraManager.CurrentCamera!.WorldToView(load.Position);
            Assert.True(seen is { Z: > 0, X: > 0.4f and < 0.6f, Y: > 0.3f and < 0.65f }, $"swung to {heading}, it is at {seen}");
        }
        // The ground's upper face is then at height 8.5 and the bucket, 2 below the crane's
        // origin, at 8: it is half a unit deep in the earth. The camera must now stay farther off
        // than the 15 asked for.
        PutOnGround(below: 1.5f);
        load.LocalPosition = new(0, -2, 6);
        Face(0);
        Assert.True(Vector3.Distance(Eye.Position, load.Position) > view.zoomMin, "the camera comes down to a bucket that digs");
    }

    private static void PutOnGround(float below)
    {
        const float Thickness = 10;
        var ground = new SceneObject("ground") { Layer = (int)KrLayer.DigableGround };
        // The box is placed by its centre, so half its thickness is added: 10 - (1.5 + 5) = 3.5,
        // with its top at 8.5. Its layer is the one that the constructor puts into the earth mask.
        ground.Transform.Position = place - (below + Thickness / 2) * Vector3.UnitY;
        ground.Add<BoxCollider>(static box => box.Size = new(100, Thickness, 100));
    }

    /// <summary>
    /// Sets the hole ahead and the truck bed to the side, both 6 away, and switches to the view at
    /// once. The zoom limits and the tool are left to the caller.
    /// </summary>
    private KrCameraTargetOrbitStatic LookAtHoleAndTruck()
    {
        Vector3 hole = place + 6 * Vector3.UnitZ, bed = place + new Vector3(6, 1, 0);
        crane.SetPose(place, Quaternion.Identity);
        var view = (KrCameraTargetOrbitStatic)KrCameraManager.Instance.CurrentTarget!;
        view.zoomAtStart = Zoom;
        view.startLookAngle = 52;
        view.findServed = _ => hole;
        view.findBed = _ => bed;
        KrCameraManager.Instance.SwitchCameraTarget(view, clear: false);
        return view;
    }

    /// <summary>The usual view comes back, and without a jump.</summary>
    [Fact]
    public void A_finished_hole_is_forgotten()
    {
        const float Usual = 52, MostInAFrame = 0.2f;
        Vector3? hole = place + new Vector3(7, 0, 4);
        crane.SetPose(place, Quaternion.Identity);
        var view = (KrCameraTargetOrbitStatic)KrCameraManager.Instance.CurrentTarget!;
        view.startLookAngle = (int)Usual;
        view.findServed = static _ => null;
        KrCameraManager.Instance.SwitchCameraTarget(view, clear: false);
        // Read before any frame has run, so this relies on the switch itself to put the view in
        // its place.
        Vector3 usualPlace = view.Transform.Position;
        view.findServed = _ => hole;
        KrCameraManager.Instance.SwitchCameraTarget(view, clear: false);
        Frames(100);
        // Without this the test would prove nothing: a view that never left its usual angle would
        // pass the rest.
        Assert.True(MathF.Abs(Yaw - Usual) > 10, "the view isn't turned to the hole");
        hole = null;
        // No switch follows the loss of the hole, so the view has to find its own way back, by at
        // most 0.2 a frame.
        for (int i = 0; i < 400; i++)
        {
            Vector3 before = view.Transform.Position;
            Frames(1);
            Assert.InRange(Vector3.Distance(before, view.Transform.Position), 0, MostInAFrame);
        }
        Assert.Equal(Usual, Yaw, 1f);
        Assert.InRange(Vector3.Distance(usualPlace, view.Transform.Position), 0, 0.1f);
    }

    /// <summary>It would be back on its old side as soon as the crane had turned half way.</summary>
    [Theory, InlineData(45, 40), InlineData(80, 25), InlineData(-60, 30)]
    public void It_crosses_the_boom_only_once_on_the_way_to_a_goal(float aside, float away)
    {
        const float Before = 70, Clearly = 15, Seconds = 10;
        load.LocalPosition = new(0, 2, 20);
        crane.SetPose(place, Quaternion.Identity);
        var view = (ViewWithGoal)KrCameraManager.Instance.CurrentTarget!;
        // Starts on the side away from the goal: an aside of 45 gives -70, so that a change of
        // side is to be expected.
        view.startLookAngle = (int)-MathF.CopySign(Before, aside);
        KrCameraManager.Instance.SwitchCameraTarget(view, clear: false);
        view.Goal = place + Vector3.Transform(away * Vector3.UnitZ, Turn.Euler(0, aside, 0));
        // The side changes only when Yaw is more than 15 degrees over on the other one, so
        // trembling about the boom isn't counted. From side -1, a Yaw of 10 is passed over and 20
        // counts as a crossing.
        int side = -MathF.Sign(aside), crossings = 0;
        for (float time = 0; time < 2 * Seconds; time += Clock.Step)
        {
            // Swings evenly for ten seconds, then holds the heading for ten more, in which a late
            // crossing would still be counted.
            crane.SetPose(place, Turn.Euler(0, aside * MathF.Min(1, time / Seconds), 0));
            Frames(1);
            if (Yaw * side > -Clearly) continue;
            side = -side;
            crossings++;
        }
        Assert.InRange(crossings, 0, 1);
        Assert.InRange(MathF.Abs(Yaw), 30, 90);
    }

    private sealed class ViewWithGoal : KrCameraTargetOrbitStatic
    {
        public Vector3? Goal { get; set; }

        public Transform Load { get; set; } = null!;

        public override void UpdateCamera(float deltaTime)
        {
            // The direction is renewed on each update, before the base class uses it, because the
            // load moves. For a goal at 45 degrees and 40 away, with the load 20 ahead, it begins
            // near 74 degrees and ends at 45. Without a goal the view behaves like its base.
            if (Goal is { } goal) LookAlong(goal - Load.Position);
            base.UpdateCamera(deltaTime);
        }
    }

    /// <summary>
    /// Jumps to the heading and then waits three seconds, so callers see the settled view and not
    /// the way there.
    /// </summary>
    private void Face(float heading)
    {
        crane.SetPose(place, Turn.Euler(0, heading, 0));
        Frames((int)(3 / Clock.Step));
    }
}
