using Kr.MachineSystem;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.UI;

// Where the controls on the screen lie, in canvas units from the lower corners.
public partial class KrUIHUDController
{
    public const float ADDITIONAL_STICK_POS_HIGH = 220, ADDITIONAL_STICK_POS_LOW = 50, ADDITIONAL_SLIDER_POS_HIGH = 426,
        ADDITIONAL_SLIDER_POS_LOW = 256, SPEED_DISPLAY_POS_HIGH = 600, SPEED_DISPLAY_POS_LOW = 240, SPEED_DISPLAY_POS_CONTROLLER = 120;

    private const float StickMargin = 50, StickBesideSlider = 208, SliderMargin = 90;

    /// <summary>
    /// Where hints lie, from one edge to the other, and down from the upper edge of the screen. In units of a canvas that doesn't follow
    /// the player's size of the interface.
    /// </summary>
    internal static (float Left, float Right, float Top) RoomForHints
    {
        get
        {
            if (!Instance) return (0, Kit.Frame.Width, 0);
            float scale = KrUICanvasScaler.PlayersScale;
            var (left, right, top) = Instance.layout.RoomForHints;
            return (left * scale, right * scale, top * scale);
        }
    }

    /// <summary>What the arrow of the way takes of that room, below the first hint.</summary>
    internal static float WidthOfWay => WaySign.Width * KrUICanvasScaler.PlayersScale;

    /// <summary>From the upper edge of the screen down to below the map and what lies beside it, in the same units.</summary>
    internal static float LowerEdgeOfViews => Instance ? Instance.layout.LowerEdgeOfViews * KrUICanvasScaler.PlayersScale : 0;

    /// <summary>What lies along the upper edge, seen or not.</summary>
    internal UiRect[] Panels => layout.Panels;

    /// <summary>The map is away at work, and all panels are when the player has cleared the view.</summary>
    internal bool IsSeen(UiRect panel) =>
        panels.Alpha > 0 && panel.Object.ActiveInHierarchy && panel.Object.Get<CanvasGroup>() is not { Alpha: 0 };

    private bool LiesOver(UiRect panel, Vector2 screen) => IsSeen(panel) && panel.OnScreen.Contains(screen);

    /// <summary>The controls in the lower corners, shown or not.</summary>
    internal KrUIVirtualInput[] Controls => virtualInputs;

    /// <summary>A panel, the list of keys, a control or a hint lies over this point of the screen.</summary>
    public static bool Covers(Vector2 screen)
    {
        if (!Instance) return false;
        foreach (UiRect panel in Instance.Panels) if (Instance.LiesOver(panel, screen)) return true;
        if (Instance.LiesOver(Instance.help.UiRect, screen)) return true;
        foreach (KrUIVirtualInput control in Instance.Controls)
            if (control.Object.ActiveInHierarchy && control.rTrans.OnScreen.Contains(screen)) return true;
        return KrUIWindowController.Instance && KrUIWindowController.Instance.overlayWindow.OverView is { } hint && hint.Contains(screen);
    }

    /// <summary>A panel or control that can turn faint lies over a part of the screen.</summary>
    public static bool Covers(Rect part)
    {
        if (!Instance) return false;
        foreach (SeenThrough glass in Instance.glasses) if (Instance.IsSeen(glass.UiRect) && glass.Covers(part)) return true;
        return false;
    }

    /// <summary>Lets the player see his tool or his goal behind any panel. Must be called in each frame.</summary>
    public static void SeeThrough(Rect part)
    {
        if (!Instance) return;
        foreach (SeenThrough glass in Instance.glasses) if (glass.Covers(part)) glass.TurnFaint();
    }

    private void PlaceDrivingControls(KrUIVirtualInputContainer container)
    {
        PlacePedals();
        bool hasLever = container.IsInputActive(KrMachineState.Drive, InputElement.Slider_Vertical);
        if (container.driveType == KrMachineDriveType.Track)
        {
            speedDisplay.SetPosition(SPEED_DISPLAY_POS_HIGH);
            IndentFunctionSticks(true);
            // The levers of the tracks have the places at the edges.
            if (hasLever)
                sliderVertical.rTrans.AnchoredPosition = new(SliderMargin + StickBesideSlider - StickMargin, ADDITIONAL_SLIDER_POS_LOW);
            layout.Arrange();
            return;
        }
        KrGameSettings.GameSettingsData settings = KrGameSettings.DataInstance;
        speedDisplay.SetPosition(
            settings.accelerationModel == KrGameSettings.KrAccelerationModel.Slider ? SPEED_DISPLAY_POS_HIGH : SPEED_DISPLAY_POS_LOW);
        bool hasWheel = !KrGameSettings.IsSteeredByTilting;
        if (!hasWheel && Tilt) Tilt.SetActive(active: true, routeEnabled: true);
        SetAdditionalStickPos(hasWheel ? ADDITIONAL_STICK_POS_HIGH : ADDITIONAL_STICK_POS_LOW, hasLever);
        SetAdditionalSliderPos(hasWheel ? ADDITIONAL_SLIDER_POS_HIGH : ADDITIONAL_SLIDER_POS_LOW);
        layout.Arrange();
    }

    private void PlaceFunctionControls(bool hasLever)
    {
        IndentFunctionStickLeft(hasLever);
        if (hasLever) SetAdditionalSliderPos(ADDITIONAL_SLIDER_POS_LOW);
        IndentFunctionStickRight(false);
        layout.Arrange();
    }

    /// <summary>Moves the sticks inwards to make room for a lever at each edge of the screen.</summary>
    public void IndentFunctionSticks(bool indented)
    {
        IndentFunctionStickLeft(indented);
        IndentFunctionStickRight(indented);
    }

    public void IndentFunctionStickLeft(bool indented)
    {
        if (!KrAdministration.IsConsole) leftStick.rTrans.AnchoredPosition = new(indented ? StickBesideSlider : StickMargin, StickMargin);
    }

    public void IndentFunctionStickRight(bool indented)
    {
        if (!KrAdministration.IsConsole)
            rightStick.rTrans.AnchoredPosition = new(indented ? -StickBesideSlider : -StickMargin, StickMargin);
    }

    public void SetAdditionalStickPos(float yPos, bool indented)
    {
        if (additionalStick) additionalStick.rTrans.AnchoredPosition = new(indented ? 170 : 108, yPos);
    }

    public void SetAdditionalSliderPos(float yPos) => sliderVertical.rTrans.AnchoredPosition = new(SliderMargin, yPos);

    /// <summary>The right foot's place is the corner, unless a stick is there.</summary>
    private void PlacePedals()
    {
        bool hasStick = rightStick.Object.ActiveSelf;
        if (hasStick) IndentFunctionStickRight(trackRightSlider.Object.ActiveSelf);
        vInputAccelerate.rTrans.AnchoredPosition = hasStick ? new(-580, 180) : new(-184, 234);
        vInputBrake.rTrans.AnchoredPosition = hasStick ? new(-580, 400) : new(-420, 200);
        throttleSlider.rTrans.AnchoredPosition = new(hasStick ? -530 : -130, ADDITIONAL_SLIDER_POS_LOW);
        layout.Arrange();
    }
}
