using Kr.MachineSystem;
using Kr.UI;
using static Kr.KrInputManager;

namespace Kr;

// A camera that flies anywhere, in development builds. Button A brings the machine to it.
public partial class KrCameraManager
{
    private const float DragFactor = 0.3f;

    /// <summary>Metres per second, and what the boost adds; degrees per second.</summary>
    public float debugCameraSpeed = 15, debugCameraSpeedBoost = 300, debugCameraRotationSpeed = 50;

    /// <summary>Degrees by which the camera looks up and down at most.</summary>
    public float debugCameraMaxTilt = 80, debugCameraMinTilt = -90;

    /// <summary>How softly the camera follows while a recording is made.</summary>
    public float HyperLerpFactor { get; set; } = 1;

    public float HyperLerpFactorRotation { get; set; } = 1;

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
            if (KrUIHUDController.Instance) KrUIHUDController.Instance.SetupFPSCameraControl();
        }
        else
        {
            CameraTransform!.SetLocalPose(Vector3.Zero, Quaternion.Identity);
            if (machine) machine.ActivateMachine();
            cameraUpdateAction = UpdateMachineTarget;
        }
        DebugCameraActive = !DebugCameraActive;
    }

    private void UpdateDebugCamera(float deltaTime)
    {
        Transform view = CameraTransform!;
        var move = new Vector3(VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL),
            VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL), VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL));
        float boost = VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL);
        move = view.ToWorldDirection(move);
        if (KrAdministration.IsCaptureMode)
        {
            debugTargetPos += move * (HyperLerpMovementSpeed * deltaTime);
            view.Position = KrGlide.Lerp(view.Position, debugTargetPos, HyperLerpFactor * deltaTime);
            TurnDebugCamera(KrGlide.Lerp(view.LocalRotation, debugTargetRotation, HyperLerpFactorRotation * deltaTime));
        }
        else view.Position += move * ((debugCameraSpeed + (boost >= 0.2f ? boost : 0) * debugCameraSpeedBoost) * deltaTime);
        if (VirtualInput.GetButtonDown(InputData.BUTTON_A)) BringMachine();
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

    private void DragDebugCamera(Vector2 delta)
    {
        debugRotationX += delta.X * DragFactor * Display.Width;
        debugRotationY = Math.Clamp(debugRotationY + delta.Y * DragFactor * Display.Height, debugCameraMinTilt, debugCameraMaxTilt);
        Quaternion turned = Turn.Euler(-debugRotationY, debugRotationX, 0);
        if (KrAdministration.IsCaptureMode) debugTargetRotation = turned;
        else TurnDebugCamera(turned);
    }

    private void TurnDebugCamera(Quaternion rotation)
    {
        Vector3 angles = Turn.ToEuler(rotation);
        CameraTransform!.LocalRotation = Turn.Euler(angles.X, angles.Y, 0);
    }

    /// <summary>Lets the next drag go on from where the camera looks now.</summary>
    public void UpdateDebugRotationValues()
    {
        Vector3 angles = Turn.ToEuler(CameraTransform!.LocalRotation);
        debugRotationX = angles.Y;
        debugRotationY = Math.Clamp(-Turn.Difference(0, angles.X), debugCameraMinTilt, debugCameraMaxTilt);
    }
}
