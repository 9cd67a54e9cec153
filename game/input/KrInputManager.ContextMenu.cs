using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.KrAdministration;
using static Kr.UI.KrUIContextMenu;

namespace Kr;

// Menus of the world by gamepad, and the construction sight: all things nearby that have a menu, one after the other.
public partial class KrInputManager
{
    /// <summary>Ways to push a stick, from the right against the clock.</summary>
    public enum ContextMenuDirection { E = 0, NE = 1, N = 2, NW = 3, W = 4, SW = 5, S = 6, SE = 7 }

    /// <summary>A stick pushed less chooses nothing.</summary>
    private const float ChoosingDeadZone = 0.3f;

    /// <summary>How fast the view moves from one thing to the next.</summary>
    public float highlightFocusSpeed = 4;

    private bool keepHighlightAlive;

    /// <summary>The view and the HUD belong to the construction sight.</summary>
    private bool isSightOpen;

    /// <summary>The view rests on the place whose menu is open.</summary>
    private bool looksAtPlace;

    /// <summary>What the view looks at while the player chooses among the things nearby.</summary>
    public Vector3 HighlightTargetPos { get; private set; }

    private static bool IsElsewhere => VehicleHallActive || MenuActive || MapActive;

    private static KrUIContextMenu? OpenMenu => KrUIWindowController.IsContextMenuOpen() ? KrUIWindowController.Instance.contextMenu : null;

    /// <summary>Whether a menu of the world is open, or still opening.</summary>
    private static bool HasMenu
    {
        get
        {
            KrUIContextMenu? menu = KrUIWindowController.Instance ? KrUIWindowController.Instance.contextMenu : null;
            return menu && !menu.IsClosed;
        }
    }

    private static bool IsHighlightActive => KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.IsHighlightActive;

    private void ContextMenuUpdate()
    {
        if (!GameStarted || CinematicActive || ToolWindow.HoldsGame || KrUIWindowController.IsBlack) return;
        UseMenuByKeys();
        if (looksAtPlace && !HasMenu) LookAway(); // closed with the mouse
        bool a = VirtualInput.GetButtonUp(InputData.BUTTON_A), b = VirtualInput.GetButtonUp(InputData.BUTTON_B);
        bool x = VirtualInput.GetButtonUp(InputData.BUTTON_X), y = VirtualInput.GetButtonUp(InputData.BUTTON_Y);
        if (IsControllerActive && !IsElsewhere)
        {
            if (a && IsFreeOnLocation) ToggleUnloader();
            KrUIContextMenu? menu = OpenMenu;
            if (menu) UseMenu(menu, ref a, ref b, ref x);
            else if (x && !IsHighlightActive && !WindowActive)
            {
                x = false;
                if (KrMachineManager.CurrentMachine) KrMachineManager.CurrentMachine.OpenContextMenu();
            }
        }
        // It may also end by itself, and nobody could leave it without the gamepad. While a menu is open that was chosen in it, the view
        // rests there.
        if (isSightOpen && !(IsHighlightActive && IsControllerActive)) { if (!HasMenu) LeaveConstructionSight(); }
        else if (IsHighlightActive && !IsElsewhere) UpdateConstructionSight(opensMenu: a || x, leaves: b || y);
        else if (y && CanOpenConstructionSight) OpenConstructionSight();
    }

    /// <summary>Lets an open menu use the released buttons. Those that it uses are set to false; the others are still to be used.</summary>
    private void UseMenu(KrUIContextMenu menu, ref bool a, ref bool b, ref bool x)
    {
        var stick = new Vector2(VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL),
            VirtualInput.GetAxis(InputData.AXIS_THUMBSTICKLEFT_VERTICAL));
        if (MathF.Abs(stick.X) < ChoosingDeadZone) stick.X = 0;
        if (MathF.Abs(stick.Y) < ChoosingDeadZone) stick.Y = 0;
        if (stick == Vector2.Zero) menu.DeselectAllButtons();
        else menu.SetButtonSelected(GetContextItemFromThumbstick(stick));

        bool hasChosen = menu.AnySelected();
        if ((a || x) && !b) menu.ExecuteSelected();
        if (a && !hasChosen) return;
        if (a || b || x) LeaveMenu();
        a = b = x = false;
    }

    /// <summary>Back to the machine.</summary>
    private void LookAway()
    {
        looksAtPlace = false;
        if (KrCameraManager.Instance) KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);
    }

    private void LeaveMenu()
    {
        LookAway();
        KrUIWindowController.CloseContextMenu();
        if (GamePaused && !MenuActive) SetGamePaused(false);
        keepHighlightAlive = isSightOpen = false;
    }

    /// <summary>The ring's buttons count clockwise from the top.</summary>
    public static ContextMenuParam GetContextItemFromThumbstick(Vector2 thumbstickValue)
    {
        float eighths = MathF.Atan2(thumbstickValue.Y, thumbstickValue.X) * (MenuPlaces / MathF.Tau);
        var direction = (ContextMenuDirection)((int)MathF.Round(eighths + MenuPlaces) % MenuPlaces);
        return (ContextMenuParam)(1 << (ContextMenuDirection.N - direction + MenuPlaces) % MenuPlaces);
    }

    /// <summary>The machine stands where it has something to do, and nothing is open.</summary>
    private static bool IsFreeOnLocation =>
        !OpenMenu && !WindowActive && !KrUIWindowController.IsQuickSelectionActive()
            && !GamePaused && KrMachineManager.CurrentMachineData is { } data && data.IsOnLocation();

    private static void ToggleUnloader()
    {
        KrGravelPlantUnloader? unloader = KrGravelPlantUnloader.ActiveUnloader;
        if (!unloader) return;
        bool begins = !unloader.IsUnLoading;
        unloader.Unload(begins);
        if (begins) KrUIWindowController.ShowMessageWindow(KrText.fillMachine, 1);
    }

    private void OnLongPressAButtonCallback()
    {
        if (!GameRunning || !IsControllerActive || !KrUIHUDController.HUDActive || !IsFreeOnLocation
            || KrGravelPlantUnloader.ActiveUnloader)
            return;
        OpenPlaceMenu();
    }

    /// <summary>Opens the menu of the place where the machine stands, and looks there. False where there is none.</summary>
    private bool OpenPlaceMenu()
    {
        if (!IsFreeOnLocation) return false;
        KrLocationContextMenu? menu = KrMachineManager.CurrentMachineData!.OpenCurrentLocationContextMenu();
        if (menu is not IKrContextMenu offers) return false;
        if (KrCameraManager.Instance) KrCameraManager.Instance.LookAtCameraSetActive(true, offers.Position);
        looksAtPlace = true;
        return true;
    }

    private static bool CanOpenConstructionSight =>
        KrVisualFxSystem.Instance && KrCameraManager.Instance && !HasMenu && !IsElsewhere && !WindowActive
            && !(KrMachineManager.CurrentMachine && KrMachineManager.CurrentMachine.IsDriving);

    private void OpenConstructionSight()
    {
        KrVisualFxSystem.Instance.ActivateMeshHighlighting();
        KrVisualFxSystem.Instance.ActivateTerrainHighlighting();
        if (!IsHighlightActive) return; // nothing nearby
        isSightOpen = true;
        KrUILegend? legend = KrUIManager.LegendPanel;
        if (IsControllerActive && legend)
        {
            legend.ClearLegend();
            legend.AddEntry(KrMenuControllerButtons.Y, KrMenuControllerButtons.B, KrUILegend.Seperator.SLASH,
                KrText.UILegend_DisableConstructionSight);
            legend.AddEntry(KrMenuControllerButtons.ShoulderLeft, KrMenuControllerButtons.ShoulderRight, KrUILegend.Seperator.SLASH,
                KrText.UILegend_ChangePOI);
            legend.EnableLegend(useDarkSkin: false);
        }
        FadeHUD(visible: false);
        keepHighlightAlive = true;
        KrCameraTarget? view = KrCameraManager.Instance.CurrentTarget;
        if (view) HighlightTargetPos = view.Transform.Position;
        KrCameraManager.Instance.HighlightViewCameraSetActive(true);
    }

    private void UpdateConstructionSight(bool opensMenu, bool leaves)
    {
        KrVisualFxSystem sight = KrVisualFxSystem.Instance;
        KrVisualFxSystem.KeepHighlightActive = keepHighlightAlive;
        if (!sight.IsMeshHighlightActive) return;
        if (!opensMenu) Choose(sight);
        else if (!HasMenu)
        {
            sight.OpenContextMenuForSelectedItem();
            keepHighlightAlive = false;
            if (KrUIManager.LegendPanel) KrUIManager.LegendPanel.DisableLegend();
        }
        if (leaves) LeaveConstructionSight();
    }

    private void Choose(KrVisualFxSystem sight)
    {
        bool toPrevious = VirtualInput.GetButtonUp(InputData.BUTTON_BUMPER_LEFT);
        bool toNext = !toPrevious && VirtualInput.GetButtonUp(InputData.BUTTON_BUMPER_RIGHT);
        if (toPrevious) sight.DecreaseSelectedItem();
        if (toNext) sight.IncreaseSelectedItem();
        Vector3 chosen = sight.GetCurrentSelectedItemPosition();
        HighlightTargetPos = KrGlide.Lerp(HighlightTargetPos, chosen, Clock.UnscaledDelta * highlightFocusSpeed);
        sight.UpdateSelectedContextItems();
        KrUIConstructionSightObjectLabel? label = KrUIManager.ConstructionSightLabel;
        if ((toPrevious || toNext) && label) label.ShowLabel(chosen, sight.GetCurrentSelectedItemMenuName());
    }

    /// <summary>False when it was not open.</summary>
    public bool LeaveConstructionSight()
    {
        bool wasOpen = isSightOpen;
        isSightOpen = false;
        if (KrUIManager.LegendPanel) KrUIManager.LegendPanel.DisableLegend();
        keepHighlightAlive = false;
        if (KrVisualFxSystem.Instance) KrVisualFxSystem.Instance.ResetKeepHighlightActive();
        if (!wasOpen) return false;
        if (KrCameraManager.Instance) KrCameraManager.Instance.ResetCameraAction(waitForNextAction: false);
        FadeHUD(visible: true);
        return true;
    }

    private static void FadeHUD(bool visible)
    {
        if (KrUIHUDController.Instance) KrUIHUDController.Instance.FadeHUD(visible, instant: true);
    }
}
