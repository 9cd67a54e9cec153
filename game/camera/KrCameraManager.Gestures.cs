using Kr.MachineSystem;
using Kr.UI;
using static Kr.KrAdministration;
using static Kr.KrInputManager;

namespace Kr;

// How gestures, mouse and gamepad move the view.
public partial class KrCameraManager
{
    /// <summary>Movements that the camera understands.</summary>
    public enum KrTouchGesture { SingleTap = 0, DoubleTap = 1, SinglePan = 2, DoublePan = 3, Pinch = 4, LongPress = 5,
        Release = 6, Press = 7 }

    private const float PanUnits = 1000, StickDeadZone = 0.05f;

    /// <summary>Share of the screen by which a stick that is pushed quite over drags the view in a frame.</summary>
    private const float StickPan = 0.01f;

    /// <summary>The movement that a view hears of now comes from the mouse: not from a finger, a stick or keys.</summary>
    internal bool IsDraggedByMouse { get; private set; }

    private void ListenToGestures(KrInputManager input)
    {
        input.OnPinch += (_, pinch) => Pinch(pinch.Delta.X);
        input.OnPinchStart += (_, pinch) => { if (CurrentTarget) CurrentTarget.OnPinchStart(pinch.Delta.X); };
        input.OnSinglePan += (_, pan) =>
        {
            IsDraggedByMouse = Touches.All.Count == 0;
            SinglePan(pan.Delta, pan.Position);
            IsDraggedByMouse = false;
        };
        input.OnDoublePan += (_, pan) => { if (CurrentTarget) CurrentTarget.OnDoublePan(pan.Delta); };
        input.OnSingleTap += (_, tap) => { if (CurrentTarget) CurrentTarget.OnSingleTap(tap.Value); };
        input.OnDoubleTap += (_, tap) => { if (CurrentTarget) CurrentTarget.OnDoubleTap(tap.Value); };
        input.OnPress += (_, press) =>
        {
            if (CurrentTarget) CurrentTarget.OnPress(press.Value);
            mapCamConfiguration.gotInput = MapCameraActive;
        };
        input.OnRelease += (_, release) =>
        {
            if (CurrentTarget) CurrentTarget.OnRelease(release.Value);
            mapCamConfiguration.gotInput = false;
        };
    }

    private void Pinch(float scale)
    {
        if (MapCameraActive) UpdateMapZoom(scale, mapCamConfiguration.zoomSpeed);
        else if (CurrentTarget) CurrentTarget.OnPinch(scale);
    }

    private void SinglePan(Vector2 delta, Vector2 position)
    {
        if (MapCameraActive)
        {
            DragMap(delta, position);
            return;
        }
        if (CurrentTarget) CurrentTarget.OnSinglePan(delta * PanUnits);
        if (DebugCameraActive) DragDebugCamera(delta);
        if (VehicleHallActive && !vehicleHallDataSheetActive) SwipeVehicleHall(delta.X);
    }

    /// <summary>The left stick moves what has no machine: the map, the garage.</summary>
    private void MapControllerInput()
    {
        gotControllerInput = false;
        if (MapCameraActive && mapCamConfiguration.blockControllerInput || vehicleHallDataSheetActive) return;
        KrInputBehaviour input = MapCameraActive ? MapInput : GarageInput;
        if (MapCameraActive) ZoomMapByGamepad();
        float horizontal = input.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL);
        float vertical = input.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL);
        if (MapCameraActive && !IsControllerActive) AddArrowKeys(ref horizontal, ref vertical);
        controllerInput = new(horizontal, 0, vertical);
        gotControllerInput = MathF.Abs(horizontal) > StickDeadZone || MathF.Abs(vertical) > StickDeadZone;
    }

    /// <summary>A stick or keys turn the view in this frame: whoever lets go of them has seen enough.</summary>
    internal bool IsTurnedByStick { get; private set; }

    /// <summary>The right stick does so, and moves nothing else meanwhile: no thumb pushes it quite level.</summary>
    internal static bool HasRightStick => Instance && Instance.IsTurnedByStick && !Instance.cameraControllActive;

    /// <summary>While B is held, what steers turns the view. The right stick does so wherever the machine has no use for it.</summary>
    private void UpdateCameraControl()
    {
        cameraControllActive = !DebugCameraActive && WorldInput.GetButton(InputData.BUTTON_B);
        if (cameraControllActive) ZoomByShoulders();
        Vector2 push = DebugCameraActive ? Vector2.Zero : cameraControllActive
            ? new(WorldInput.GetAxis(InputData.AXIS_STEER), WorldInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL))
            : KrLookingStick.Push();
        IsTurnedByStick = push != Vector2.Zero;
        if (IsTurnedByStick) SinglePan(push * StickPan, Vector2.Zero);
    }

    private void ZoomByShoulders()
    {
        float zoom = (WorldInput.GetButton(InputData.BUTTON_BUMPER_RIGHT) ? 0.02f : 0)
            - (WorldInput.GetButton(InputData.BUTTON_BUMPER_LEFT) ? 0.02f : 0);
        if (zoom != 0) Pinch(zoom);
    }
}
