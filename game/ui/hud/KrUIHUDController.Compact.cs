using Kr.MachineSystem;

namespace Kr.UI;

// Whoever drives by keys or gamepad needs no plates for fingers. While the player learns, the controls shrink into the corners, as a
// reminder of what is where; later they are there only while mouse or fingers use them.
public partial class KrUIHUDController
{
    /// <summary>Size of the controls for keys and gamepad, and how fast they come and go, per second.</summary>
    private const float CompactSize = 0.66f, CompactSpeed = 4;

    /// <summary>Share of the sticks' dark ground that stays: white icons must be seen on snow and sand.</summary>
    private const float CompactGround = 0.5f;

    /// <summary>Seconds for which hidden controls stay after mouse or finger has left them.</summary>
    private const float Lingers = 2;

    /// <summary>Shares of the screen's width, at each side, and of its height in which the controls have their places.</summary>
    private const float WidthOfHand = 0.28f, HeightOfHand = 0.45f;

    private static readonly KeyCode[] drivingKeys = [KeyCode.W, KeyCode.A, KeyCode.S, KeyCode.D, KeyCode.UpArrow, KeyCode.DownArrow,
        KeyCode.LeftArrow, KeyCode.RightArrow, KeyCode.R, KeyCode.F];

    /// <summary>At a desk the view is free until the mouse comes to a control.</summary>
    private bool isCompact = KrDeviceSpecs.deviceType != DeviceKind.Handheld;

    /// <summary>From 0 for fingers and mouse to 1 for keys and gamepad.</summary>
    private float compactness;

    /// <summary>The mouse holds a control. It would slip out of the hand if it grew now, and drive the machine somewhere else.</summary>
    private bool isHeldByMouse;

    private Vector2 lastPointer;
    private double usedUntil;

    private void FitControlsToDevice()
    {
        bool hasPointed = Mouse.Position != lastPointer || Buttons.WentDown(KeyCode.MouseLeft);
        lastPointer = Mouse.Position;
        bool drivesWithoutThem = EventSystem.Device == UsedDevice.Gamepad || Array.Exists(drivingKeys, static key => KrKeys.IsHeld(key));
        if (!helpActive) ShowWhileUsed(hasPointed, drivesWithoutThem);
        if (drivesWithoutThem) isCompact = true;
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

    private void ShowWhileUsed(bool hasPointed, bool drivesWithoutThem)
    {
        bool isDraggingView = Buttons.IsHeld(KeyCode.MouseLeft) && !isHeldByMouse;
        bool isUsed = isHeldByMouse || Touches.All.Count > 0 || Array.Exists(virtualInputs, static control => IsPointedAt(control))
            || hasPointed && !isDraggingView && IsAtHands(Mouse.Position / Display.Size);
        if (isUsed && IsFullyActive) usedUntil = Clock.UnscaledNow + Lingers;
        if (drivesWithoutThem && !isHeldByMouse) usedUntil = 0;
        SetVirtualInputsActive(Clock.UnscaledNow < usedUntil);
    }

    private static bool IsAtHands(Vector2 share) => share.Y < HeightOfHand && MathF.Abs(share.X - 0.5f) > 0.5f - WidthOfHand;

    private static bool IsPointedAt(KrUIVirtualInput control) =>
        control.Object.ActiveInHierarchy && control.Object.UiRect.OnScreen.Contains(Mouse.Position);
}
