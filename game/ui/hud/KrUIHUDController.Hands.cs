using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.KrInputManager;
using static Kr.KrKeyboardInputBehaviour;

namespace Kr.UI;

// Whoever drives by keys or gamepad needs no plates for fingers. They are there while the player learns, and later while mouse or fingers
// use them; whoever drives by mouse keeps them. Their size and place never change meanwhile: a lever stays below the pointer that takes
// hold of it. Whoever has cleared the view finds the panels at the upper edge in the same way.
public partial class KrUIHUDController
{
    /// <summary>Seconds for which hidden controls stay after mouse or finger has left them.</summary>
    private const float Lingers = 2;

    /// <summary>Shares of the screen's width, at each side, and of its height in which the controls have their places.</summary>
    private const float WidthOfHand = 0.28f, HeightOfHand = 0.45f;

    /// <summary>The panels' places begin at this share of the height.</summary>
    private const float HeightBelowPanels = 0.66f;

    private static readonly KeyCode[] drivingKeys =
    [
        .. KeysOf(InputData.AXIS_THROTTLE, InputData.AXIS_STEER),
        .. KeysOf(InputData.AXIS_THUMBSTICKRIGHT_VERTICAL, InputData.AXIS_THUMBSTICKRIGHT_HORIZONTAL),
        KeysOf(InputData.AXIS_DPAD_VERTICAL).Positive, KeysOf(InputData.AXIS_DPAD_VERTICAL).Negative,
    ];

    /// <summary>Whether the player has ever driven by mouse is kept on the device.</summary>
    private const string MouseKey = "hud_mouse";

    private bool isHeldByMouse, drivesByMouse;
    private Vector2 lastPointer;
    private double usedUntil, panelsUsedUntil;

    /// <summary>The player wants to see nothing that he can do without.</summary>
    private bool isViewCleared;

    private void ShowWhileUsed()
    {
        bool hasPointed = Mouse.Position != lastPointer || Buttons.WentDown(KeyCode.MouseLeft);
        lastPointer = Mouse.Position;
        if (Buttons.WentDown(KeyCode.MouseLeft)) isHeldByMouse = IsPointedAt;
        else if (!Buttons.IsHeld(KeyCode.MouseLeft)) isHeldByMouse = false;
        if (isHeldByMouse) KeepControls();
        PlayersHand.Note(isHeldByMouse || PlayersHand.IsAtScreen && !DrivesWithoutThem);
        bool isDraggingView = Buttons.IsHeld(KeyCode.MouseLeft) && !isHeldByMouse;
        if (hasPointed && !isDraggingView && Mouse.Position.Y > HeightBelowPanels * Display.Height)
            panelsUsedUntil = Clock.UnscaledNow + Lingers;
        ShowPanels(!isViewCleared || Clock.UnscaledNow < panelsUsedUntil);
        if (helpActive) return;
        bool isUsed = isHeldByMouse || Touches.All.Count > 0 || hasPointed && !isDraggingView && IsAtHands(Mouse.Position / Display.Size)
            || IsPointedAt;
        if (isUsed && IsFullyActive) usedUntil = Clock.UnscaledNow + Lingers;
        if (DrivesWithoutThem && !isHeldByMouse) usedUntil = 0;
        SetVirtualInputsActive(Clock.UnscaledNow < usedUntil);
    }

    /// <summary>From the first touch on, the controls stay until the player hides them, also if he uses the keys now and then.</summary>
    private void KeepControls()
    {
        if (drivesByMouse) return;
        KrPlayerPrefs.SetInt(MouseKey, 1);
        ShowHelpAsWanted();
    }

    private void ShowPanels(bool shown)
    {
        float goal = shown ? 1 : 0;
        if (panels.Alpha == goal) return;
        panels.Alpha = KrMath.MoveTowards(panels.Alpha, goal, Clock.UnscaledDelta / Motion.Hud);
        panels.BlocksPointer = shown;
    }

    private static bool DrivesWithoutThem =>
        EventSystem.Device == UsedDevice.Gamepad || Array.Exists(drivingKeys, static key => KrKeys.IsHeld(key));

    private static bool IsAtHands(Vector2 share) => share.Y < HeightOfHand && MathF.Abs(share.X - 0.5f) > 0.5f - WidthOfHand;

    /// <summary>The mouse is on one of the controls, or on a key that stands on it.</summary>
    private bool IsPointedAt => EventSystem.TopObjectAt(Mouse.Position) is { } thing && thing
        && thing.Transform.IsChildOf(virtualInputRoot.Transform);
}
