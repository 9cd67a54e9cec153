using Kr.MachineSystem;
using Kr.UI;

namespace Kr;

// The camera that goes round a machine on show.
public partial class KrCameraManager
{
    public sealed class VehicleHallConfiguration
    {
        /// <summary>How fast camera and look follow their way, and turn to a machine whose data sheet is read; per second.</summary>
        public float vehicleHallCameraLerpSpeed = 3, vehicleHallCameraRotationLerpSpeed = 2;

        /// <summary>Rounds per second with the stick pushed fully.</summary>
        public float controllerSplineSpeed = 0.2f;

        [Unused] public Lamp? vehicleHallLight;

        internal float splineValue;
        internal Vector3 targetPosition;
    }

    private const float FarthestGlide = 100, LargestSwipe = 0.05f;

    public VehicleHallConfiguration vehicleHallConf = new();

    /// <summary>The player reads a machine's data sheet; the camera rests beside it.</summary>
    public static bool vehicleHallDataSheetActive;

    [Unused]
    public bool enableVehicleHallLight
    {
        get => vehicleHallConf.vehicleHallLight && vehicleHallConf.vehicleHallLight.Enabled;
        set { if (vehicleHallConf.vehicleHallLight) vehicleHallConf.vehicleHallLight.Enabled = value; }
    }

    public void SetVehicleHallActive(bool active)
    {
        if (active) EnterVehicleHall();
        else ReturnToMachine();
        if (VisualFx.QuellumBatch.Instance && mainCamera) VisualFx.QuellumBatch.Instance.SwitchCamera(mainCamera);
    }

    private void EnterVehicleHall()
    {
        KrVehicleHallController? hall = KrVehicleHallController.Instance;
        if (!hall) return;
        if (CurrentTarget) CurrentTarget.DeactivateCamera();
        vehicleHallConf.splineValue = 0;
        vehicleHallConf.targetPosition = hall.GetCameraTargetPosition(0);
        CameraTransform!.Position = hall.GetCameraPosition(0);
        CameraTransform.LookAt(vehicleHallConf.targetPosition);
        cameraUpdateAction = UpdateVehicleHallCamera;
    }

    /// <summary>From the hall or the map: the machine is seen from behind, from half the way up.</summary>
    private void ReturnToMachine()
    {
        cameraUpdateAction = UpdateMachineTarget;
        CameraTransform!.ResetLocal();
        cameraPivot!.ResetLocal();
        if (!CurrentTarget) return;
        zoomDistanceTarget = CurrentTarget.zoomMax * 0.5f;
        zoomDistance = CurrentTarget.zoomMax;
        TargetTiltAngle = MathF.Max(CurrentTarget.tiltAtStart,
            CurrentTarget.tiltImpact.Evaluate((CurrentTarget.zoomMin + CurrentTarget.zoomMax) / 2));
        if (KrMachineManager.CurrentMachine) TargetLookAngle = Turn.ToEuler(KrMachineManager.CurrentMachine.GetRotation()).Y;
        CurrentTarget.LookAhead();
        UpdateMachineTarget(Clock.UnscaledDelta);
        if (CurrentTarget.isStatic) CurrentTarget.SetActive();
    }

    private void UpdateVehicleHallCamera(float deltaTime)
    {
        KrVehicleHallController? hall = KrVehicleHallController.Instance;
        if (!hall) return;
        VehicleHallConfiguration conf = vehicleHallConf;
        Transform view = CameraTransform!;
        if (gotControllerInput) UpdateVehicleHallSpline(controllerInput.X * deltaTime * conf.controllerSplineSpeed);
        Vector3 place = hall.GetCameraPosition(conf.splineValue);
        if (Vector3.Distance(view.Position, place) > FarthestGlide) view.Position = place;

        bool isNearSecond = vehicleHallDataSheetActive && hall.HeroPosition2 is { } second
            && (hall.HeroPosition is not { } first
                || Vector3.Distance(view.Position, second.Position) <= Vector3.Distance(view.Position, first.Position));
        Transform? hero = isNearSecond ? hall.HeroPosition2 : hall.HeroPosition;
        Transform? seen = isNearSecond ? hall.HeroTargetPosition2 : hall.HeroTargetPosition;
        bool isAtSheet = vehicleHallDataSheetActive && hero is not null;
        view.Position = KrGlide.Lerp(view.Position, isAtSheet ? hero!.Position : place, conf.vehicleHallCameraLerpSpeed * deltaTime);
        if (Vector3.DistanceSquared(conf.targetPosition, view.Position) > 1)
            conf.targetPosition = KrGlide.Lerp(conf.targetPosition, hall.GetCameraTargetPosition(conf.splineValue),
                conf.vehicleHallCameraLerpSpeed * deltaTime);
        if (!isAtSheet || seen is null) view.LookAt(conf.targetPosition);
        else
            view.Rotation = KrGlide.Lerp(view.Rotation, Turn.Look(seen.Position - view.Position),
                conf.vehicleHallCameraRotationLerpSpeed * deltaTime);
    }

    private void UpdateVehicleHallSpline(float step)
    {
        float next = vehicleHallConf.splineValue + step;
        vehicleHallConf.splineValue = next - MathF.Floor(next);
    }

    private void SwipeVehicleHall(float panX) => UpdateVehicleHallSpline(-Math.Clamp(0.2f * panX, -LargestSwipe, LargestSwipe));
}
