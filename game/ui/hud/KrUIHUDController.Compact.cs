using Kr.MachineSystem;

namespace Kr.UI;

// Whoever drives by keys or gamepad needs no plates for fingers: the controls shrink into the corners, as a reminder of what is where.
public partial class KrUIHUDController
{
    /// <summary>Size of the controls for keys and gamepad, and how fast they come and go, per second.</summary>
    private const float CompactSize = 0.66f, CompactSpeed = 4;

    /// <summary>Share of the sticks' dark ground that stays: white icons must be seen on snow and sand.</summary>
    private const float CompactGround = 0.5f;

    private static readonly KeyCode[] drivingKeys = [KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.UpArrow, KeyCode.DownArrow,
        KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.R, KeyCode.F];

    /// <summary>At a desk the view is free until the mouse comes to a control.</summary>
    private bool isCompact = KrDeviceSpecs.deviceType != DeviceKind.Handheld;

    /// <summary>From 0 for fingers and mouse to 1 for keys and gamepad.</summary>
    private float compactness;

    /// <summary>The mouse holds a control. It would slip out of the hand if it grew now, and drive the machine somewhere else.</summary>
    private bool isHeldByMouse;

    private Vector2 lastPointer;

    private void FitControlsToDevice()
    {
        bool hasPointed = Mouse.Position != lastPointer || Buttons.WentDown(KeyCode.MouseLeft);
        lastPointer = Mouse.Position;
        if (EventSystem.Device == UsedDevice.Gamepad || Array.Exists(drivingKeys, static key => KrKeys.IsHeld(key))) isCompact = true;
        else if (hasPointed && isCompact && Array.Exists(virtualInputs, static control => IsPointedAt(control))) isCompact = false;
        if (Buttons.WentDown(KeyCode.MouseLeft)) isHeldByMouse = Array.Exists(virtualInputs, static control => IsPointedAt(control));
        else if (!Buttons.IsHeld(KeyCode.MouseLeft)) isHeldByMouse = false;
        float goal = isCompact ? 1 : 0;
        if (compactness == goal || isHeldByMouse) return;
        compactness = KrMath.MoveTowards(compactness, goal, CompactSpeed * Clock.UnscaledDelta);
        float ground = float.Lerp(1, CompactGround, compactness);
        leftStick.FadeGround(ground);
        rightStick.FadeGround(ground);
        if (additionalStick) additionalStick.FadeGround(ground);
        layout.HandSize = float.Lerp(1, CompactSize, compactness);
        layout.Arrange();
    }

    private static bool IsPointedAt(KrUIVirtualInput control) =>
        control.Object.ActiveInHierarchy && control.Object.UiRect.OnScreen.Contains(Mouse.Position);
}
