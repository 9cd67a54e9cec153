using System.Numerics;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.Content.Machines;

/// <summary>The ways in which the player looks at a machine.</summary>
internal static class Views
{
    /// <summary>The driver's eyes above the floor he sits on.</summary>
    private static readonly Vector3 eyes = new(0, 1.2f, -0.15f);

    /// <summary>From behind, round about, and out of the cab while the machine drives. `middle` is in the frame of the body that carries the cab.</summary>
    public static void AddViews(this Rigging rig, SceneObject main, Vector3 middle, float usual, bool hasRearWindow = true)
    {
        SceneObject cab = rig["Driver"].Parent!, body = cab.GetInParents<Body>()!.Object;
        body.LookFromBehind(middle, usual).targetRigidbody = main.Get<Body>();
        body.LookAround(KrMachineState.Drive, middle, usual);
        rig.LookOut(KrMachineState.Drive, main, hasRearWindow: hasRearWindow);
    }

    /// <summary>
    /// The view from behind that every vehicle has. `middle` is the machine's, `usual` the distance at which all of it is in the picture.
    /// </summary>
    public static KrCameraTargetVehicle LookFromBehind(this SceneObject main, Vector3 middle, float usual) =>
        Look<KrCameraTargetVehicle>(main, KrMachineState.Drive, AboveHud(middle, usual), view =>
        {
            (view.forwardTarget, view.targetRigidbody, view.advancedSteerAngle) = (main.Transform, main.Get<Body>(), 0.6f);
            view.camAlignAtSpeed = 2;
            Zoom(view, usual);
            view.defaultForState = true;
        });

    /// <summary>The view at work: it turns with the part that turns the machine.</summary>
    public static KrCameraTargetOrbitStatic LookAtWork(this SceneObject part, Vector3 at, float usual, int fromSide = 0, float tilt = 16) =>
        Look<KrCameraTargetOrbitStatic>(part, KrMachineState.Function1, AboveHud(at, usual), view =>
        {
            (view.forwardTarget, view.startLookAngle, view.lookSmoothing) = (part.Transform, fromSide, 3);
            Zoom(view, usual, tilt);
            (view.defaultForState, view.cameraName) = (true, KrText.CameraTargetFunction);
        });

    /// <summary>Stays where the player turns it.</summary>
    public static KrCameraTargetOrbit LookAround(this SceneObject part, KrMachineState state, Vector3 at, float usual, KrText name = KrText.CameraTargetOrbit) =>
        Look<KrCameraTargetOrbit>(part, state, AboveHud(at, usual), view =>
        {
            (view.forwardTarget, view.lookSmoothing, view.cameraName) = (part.Transform, 3, name);
            Zoom(view, usual);
        });

    /// <summary>Fixed to a part, looking at a point in the part's frame.</summary>
    public static KrCameraTargetStatic LookFrom(this SceneObject part, KrMachineState state, Vector3 from, Vector3 at, KrText name)
    {
        KrCameraTargetStatic made = Look<KrCameraTargetStatic>(part, state, from, view => view.cameraName = name);
        made.Transform.LocalRotation = Turn.Look(at - from);
        return made;
    }

    /// <summary>For machines that work while they drive: from beside the cab at the bucket, the blade or the tail.</summary>
    public static void LookAtTool(this SceneObject part, Vector3 from, Vector3 at) => part.LookFrom(KrMachineState.Drive, from, at, KrText.CameraTargetFunction);

    /// <summary>From the driver's seat. While reversing, drivers look past the seat or, without a rear window, out of the one in the door.</summary>
    public static void LookOut(this Rigging rig, KrMachineState state, SceneObject main, string driver = "Driver", float tilt = 12, bool hasRearWindow = true)
    {
        Vector3 from = rig[driver].Transform.LocalPosition + eyes;
        rig.AddInterior(driver, from);
        Look<KrCameraTargetInterieur>(rig[driver].Parent!, state, from, view =>
        {
            (view.initPosition, view.initRotation) = (from, Turn.Euler(tilt, 0, 0));
            (view.localBackwardsPosition, view.backwardLookAngle) = hasRearWindow ? (from + new Vector3(-0.25f, 0.05f, 0.1f), -155) : (from + new Vector3(-0.95f, 0, 0.3f), -174);
            (view.targetRigidbody, view.cameraName) = (main.Get<Body>(), KrText.CameraTarget_DriverSeat);
        });
    }

    /// <summary>The lower edge of the picture belongs to the controls: what is looked at stands a little above the middle.</summary>
    private static Vector3 AboveHud(Vector3 at, float distance) => at - Vector3.UnitY * (distance * 0.07f);

    /// <summary>The player can come much nearer than the distance at which the whole machine is in the picture.</summary>
    private static void Zoom(KrCameraTarget view, float usual, float tilt = 16)
    {
        (view.zoomMin, view.zoomAtStart, view.zoomMax) = (usual * 0.6f, usual, usual * 2.5f);
        (view.zoomSpeed, view.zoomSmoothing) = (usual * 2.5f, 4);
        view.tiltImpact = Curve.Lines((usual * 0.6f, tilt - 2), (usual, tilt), (usual * 2.5f, tilt + 9));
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
