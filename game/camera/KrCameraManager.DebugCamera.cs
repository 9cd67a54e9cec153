using Kr.MachineSystem;
using Kr.UI;
using static Kr.KrInputManager;

namespace Kr;

// A camera that flies anywhere, in development builds. Button A brings the machine to it.
public partial class KrCameraManager
{
    private const float DragFactor = 0.3f, LeastBoost = 0.2f;

    /// <summary>Metres per second, and what the boost adds; degrees per second.</summary>
    public float debugCameraSpeed = 15, debugCameraSpeedBoost = 300, debugCameraRotationSpeed = 50;

    /// <summary>Degrees by which the camera looks up and down at most.</summary>
    public float debugCameraMaxTilt = 80, debugCameraMinTilt = -90;

    /// <summary>How softly the camera follows while a recording is made.</summary>
    public float HyperLerpFactor { get; set; } = 1;

    public float HyperLerpFactorRotation { get; set; } = 1;

    /// <summary>Factor on the camera's speed meanwhile.</summary>
    public float HyperLerpMovementSpeed { get; set; } = 1;

    private Vector3 debugTargetPos;
    private Quaternion debugTargetRotation = Quaternion.Identity;
    private float debugRotationX, debugRotationY;

    public bool DebugCameraActive { get; private set; }

    public void ToggleDebugCamera()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!DebugCameraActive)
        {
            if (machine) machine.DeactivateMachine();
            cameraUpdateAction = UpdateDebugCamera;
            debugTargetPos = CameraTransform!.Position;
            debugTargetRotation = CameraTransform.LocalRotation;
            UpdateDebugRotationValues();
            if (KrUIHUDController.Instance) KrUIHUDController.Instance.SetupFPSCameraControl();
        }
        else
        {
            CameraTransform!.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            if (machine) machine.ActivateMachine();
            cameraUpdateAction = UpdateMachineTarget;
            if (KrPoolManager.Instance) KrPoolManager.Instance.debugBlockUpdate = false;
        }
        DebugCameraActive = !DebugCameraActive;
    }

    /// <summary>A gamepad flies recordings: its right stick turns the view, its triggers raise and lower it.</summary>
    private static bool IsFlownByGamepad =>
        KrAdministration.IsCaptureMode && KrAdministration.UseCaptureModeController && KrInputManager.IsControllerActive;

    private void UpdateDebugCamera(float deltaTime)
    {
        bool byGamepad = IsFlownByGamepad;
        float rise = VirtualInput.GetAxis(byGamepad ? InputData.AXIS_THROTTLE : InputData.AXIS_THUMBSTICKRIGHT_VERTICAL);
        float boost = byGamepad
            ? VirtualInput.GetButton(InputData.BUTTON_BUMPER_RIGHT) ? 1 : 0
            : VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL);
        if (boost < LeastBoost) boost = 0;
        // So fast, nothing that came would still be seen.
        if (KrPoolManager.Instance) KrPoolManager.Instance.debugBlockUpdate = boost > LeastBoost;
        var push = new Vector3(VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL), rise,
            VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL));
        if (byGamepad) TurnByGamepad(deltaTime);
        MoveDebugCamera(CameraTransform!.ToWorldDirection(push), boost, deltaTime);
        if (VirtualInput.GetButtonDown(InputData.BUTTON_A) || byGamepad && VirtualInput.GetButtonDown(InputData.BUTTON_X)) BringMachine();
    }

    private void MoveDebugCamera(Vector3 way, float boost, float deltaTime)
    {
        Transform view = CameraTransform!;
        float speed = debugCameraSpeed + boost * debugCameraSpeedBoost;
        if (!KrAdministration.IsCaptureMode)
        {
            view.Position += way * (speed * deltaTime);
            return;
        }
        debugTargetPos += way * (speed * HyperLerpMovementSpeed * deltaTime);
        view.Position = KrGlide.Lerp(view.Position, debugTargetPos, HyperLerpFactor * deltaTime);
        Vector3 turned = Turn.ToEuler(KrGlide.Lerp(view.LocalRotation, debugTargetRotation, HyperLerpFactorRotation * deltaTime));
        view.LocalRotation = Turn.Euler(turned.X, turned.Y, 0);
    }

    private void TurnByGamepad(float deltaTime)
    {
        float step = debugCameraRotationSpeed * deltaTime;
        TurnDebugCameraBy(VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL) * step,
            VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL) * step);
    }

    private void BringMachine()
    {
        if (!KrMachineManager.CurrentMachine) return;
        KrMachine machine = KrMachineManager.CurrentMachine;
        Vector3 middle = machine.machineTrigger ? machine.machineTrigger.Center : Vector3.Zero;
        machine.SetObject(CameraTransform!.Position - middle, CameraTransform.Rotation, SetObjectParams.ResetStore,
            ResetObjectType.ResetDrive);
        ToggleDebugCamera();
    }

    private void DragDebugCamera(Vector2 delta) =>
        TurnDebugCameraBy(delta.X * DragFactor * Display.Width, delta.Y * DragFactor * Display.Height);

    private void TurnDebugCameraBy(float yaw, float pitch)
    {
        debugRotationX += yaw;
        debugRotationY = Math.Clamp(debugRotationY + pitch, debugCameraMinTilt, debugCameraMaxTilt);
        Quaternion turned = Turn.Euler(-debugRotationY, debugRotationX, 0);
        if (KrAdministration.IsCaptureMode) debugTargetRotation = turned;
        else CameraTransform!.LocalRotation = turned;
    }

    /// <summary>Lets the next drag go on from where the camera looks now.</summary>
    public void UpdateDebugRotationValues()
    {
        Vector3 angles = Turn.ToEuler(CameraTransform!.LocalRotation);
        debugRotationX = angles.Y;
        debugRotationY = Math.Clamp(-Turn.Difference(0, angles.X), debugCameraMinTilt, debugCameraMaxTilt);
    }
}
