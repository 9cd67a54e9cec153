using System.Numerics;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.Content.Fleet;

/// <summary>The ways in which the player looks at a machine.</summary>
internal static class Views
{
    /// <summary>The driver's eyes above the floor he sits on.</summary>
    private static readonly Vector3 eyes = new(0, 1.15f, 0.15f);

    /// <summary>From behind, round about, and out of the cab while the machine drives. `middle` is in the frame of the body that carries the cab.</summary>
    public static void AddViews(this Rigging rig, SceneObject main, Vector3 middle, float nearest)
    {
        SceneObject cab = rig["Driver"].Parent!, body = cab.GetInParents<Body>()!.Object;
        body.LookFromBehind(middle, nearest).targetRigidbody = main.Get<Body>();
        body.LookAround(KrMachineState.Drive, middle, nearest);
        rig.LookOut(KrMachineState.Drive, main);
    }

    /// <summary>
    /// The view from behind that every vehicle has. `middle` is the machine's, `nearest` the distance at which all of it is in the picture.
    /// </summary>
    public static KrCameraTargetVehicle LookFromBehind(this SceneObject main, Vector3 middle, float nearest) =>
        Look<KrCameraTargetVehicle>(main, KrMachineState.Drive, middle, view =>
        {
            (view.forwardTarget, view.targetRigidbody, view.advancedSteerAngle) = (main.Transform, main.Get<Body>(), 0.6f);
            view.camAlignAtSpeed = 2;
            Zoom(view, nearest);
            view.defaultForState = true;
        });

    /// <summary>The view at work: it turns with the part that turns the machine.</summary>
    public static KrCameraTargetOrbitStatic LookAtWork(this SceneObject part, Vector3 at, float nearest, int fromSide = 0) =>
        Look<KrCameraTargetOrbitStatic>(part, KrMachineState.Function1, at, view =>
        {
            (view.forwardTarget, view.startLookAngle, view.lookSmoothing) = (part.Transform, fromSide, 3);
            Zoom(view, nearest);
            (view.defaultForState, view.cameraName) = (true, KrText.CameraTargetFunction);
        });

    /// <summary>Stays where the player turns it.</summary>
    public static KrCameraTargetOrbit LookAround(this SceneObject part, KrMachineState state, Vector3 at, float nearest, KrText name = KrText.CameraTargetOrbit) =>
        Look<KrCameraTargetOrbit>(part, state, at, view =>
        {
            (view.forwardTarget, view.lookSmoothing, view.cameraName) = (part.Transform, 3, name);
            Zoom(view, nearest);
        });

    /// <summary>Fixed to a part, looking at a point in the part's frame.</summary>
    public static KrCameraTargetStatic LookFrom(this SceneObject part, KrMachineState state, Vector3 from, Vector3 at, KrText name)
    {
        KrCameraTargetStatic made = Look<KrCameraTargetStatic>(part, state, from, view => view.cameraName = name);
        made.Transform.LocalRotation = Turn.Look(at - from);
        return made;
    }

    /// <summary>From the driver's seat.</summary>
    public static void LookOut(this Rigging rig, KrMachineState state, SceneObject main, string driver = "Driver", float tilt = 8)
    {
        Vector3 from = rig[driver].Transform.LocalPosition + eyes;
        Look<KrCameraTargetInterieur>(rig[driver].Parent!, state, from, view =>
        {
            (view.initPosition, view.initRotation, view.localBackwardsPosition) = (from, Turn.Euler(tilt, 0, 0), from + new Vector3(0, 0, 0.1f));
            (view.targetRigidbody, view.cameraName) = (main.Get<Body>(), KrText.CameraTarget_DriverSeat);
        });
    }

    private static void Zoom(KrCameraTarget view, float nearest)
    {
        (view.zoomMin, view.zoomMax, view.zoomSpeed, view.zoomSmoothing) = (nearest, nearest * 2.5f, nearest * 2.5f, 4);
        view.tiltImpact = Curve.Lines((nearest, 15), (nearest * 2.5f, 24));
    }

    private static T Look<T>(SceneObject part, KrMachineState state, Vector3 at, Action<T> set) where T : KrCameraTarget, new()
    {
        var place = new SceneObject(typeof(T).Name, part);
        place.Transform.LocalPosition = at;
        return place.Add<T>(view =>
        {
            (view.machineState, view.type) = (state, KrCameraType.Vehicle);
            set(view);
        });
    }
}
