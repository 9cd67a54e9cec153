using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr.UI;

// The HUD's buttons by keyboard and gamepad.
public partial class KrUIHUDController
{
    /// <summary>The keys of the HUD's buttons, which also show them.</summary>
    public const KeyCode KeyMap = KeyCode.M, KeyPlaces = KeyCode.O, KeyMachines = KeyCode.N, KeyViews = KeyCode.V,
        KeyMission = KeyCode.J, KeyHelp = KeyCode.F1;

    /// <summary>These change from one list to another, or to the map.</summary>
    private static readonly KeyCode[] keysOfLists = [KeyMap, KeyPlaces, KeyMachines, KeyViews];

    private const KeyCode KeyPicture = KeyCode.F12;

    /// <summary>Whether the player wants the controls is kept on the device.</summary>
    private const string HelpKey = "hud_help";

    /// <summary>The player has not chosen yet.</summary>
    private const int Undecided = -1;

    public Image? controllerIndicatorImage;
    public KrUIButton? controllerIndicatorButton;

    private bool helpActive = true;
    private KeyCap[] crossCaps = [];

    /// <summary>The controls on the screen and the list beside them are shown. Switched off by the player, it clears the view.</summary>
    public static bool HelpActive
    {
        get => Instance && Instance.helpActive;
        set { if (Instance) Instance.ShowHelp(value); }
    }

    public static KeyCode KeyState => KrInputManager.Instance ? KrInputManager.Instance.inputToggleMachineState : KeyCode.Tab;

    private void ReadKeys()
    {
        if (!Buttons.AnyWentDown) return;
        if (KrKeys.WentDown(KeyState)) stateSwitch.Press();
        else if (KrKeys.WentDown(KeyMap)) OpenMap();
        else if (KrKeys.WentDown(KeyPlaces)) ShowLocationQuickSelection();
        else if (KrKeys.WentDown(KeyMachines)) ShowMachineQuickSelection();
        else if (KrKeys.WentDown(KeyViews)) ShowCameraQuickSelection();
        else if (KrKeys.WentDown(KeyMission)) ShowMissionDescription();
        else if (KrKeys.WentDown(KeyHelp)) HelpActive = !HelpActive;
        else if (KrKeys.WentDown(KeyPicture)) StartRoutine(ShareScreenshot());
        else if (KrAdministration.DevelopmentBuild && KrKeys.WentDown(KrInputManager.Instance.inputResetMachine))
            KrMachineManager.CurrentMachine!.ResetObject();
    }

    /// <summary>The key that has told the tasks closes them, one after the other. Nothing else that is asked meanwhile.</summary>
    private void ReadTaskKey()
    {
        KrUIConfirmWindow window = KrUIWindowController.Instance.confirmWindow;
        if (KrKeys.WentDown(KeyMission) && window.IsOpen && window.Ticket > ticketBeforeTasks && window.Ticket < ticketAfterTasks)
            window.Close(requeue: false);
    }

    /// <summary>The key that opened a list closes it; another one changes to its own list.</summary>
    private void ReadListKeys()
    {
        if (!Buttons.AnyWentDown) return;
        if (KrKeys.WentDown(KrUIQuickSelection.KeyHold)) KrUIManager.Instance.HoldSelected();
        KeyCode opener = KrUIWindowController.ActiveQuickSelectionType() switch
        {
            KrUIQuickSelection.QuickSelectionType.Machine => KeyMachines, KrUIQuickSelection.QuickSelectionType.Location => KeyPlaces,
            _ => KeyViews,
        };
        if (!Array.Exists(keysOfLists, KrKeys.WentDown)) return;
        bool closes = KrKeys.WentDown(opener);
        KrUIWindowController.CloseQuickSelection();
        if (!closes) ReadKeys();
    }

    private void ListenToCross(bool listens)
    {
        KrUIManager.OnControllerDpadXOverwrite -= OnDpadXTrigger;
        KrUIManager.OnControllerDpadYOverwrite -= OnDpadYTrigger;
        if (!listens) return;
        KrUIManager.OnControllerDpadXOverwrite += OnDpadXTrigger;
        KrUIManager.OnControllerDpadYOverwrite += OnDpadYTrigger;
    }

    /// <summary>Some machines move a part with the gamepad's D-pad. While B is held, they rest and the D-pad is the HUD's.</summary>
    private bool IsCrossFree(KrUIVirtualInput.InputElement lever)
    {
        if (!IsFullyActive || KrInputManager.Foreground != KrForeground.World) return false;
        return !IsLeverUsed(lever) || KrCameraManager.CameraControllActive;
    }

    /// <summary>The key's button on the HUD answers to the D-pad only while B is held.</summary>
    public static bool NeedsB(KeyCode key) => key switch
    {
        KeyPlaces or KeyMachines => IsLeverUsed(KrUIVirtualInput.InputElement.Slider_Vertical),
        KeyViews or KeyMission => IsLeverUsed(KrUIVirtualInput.InputElement.Slider_Horizontal),
        _ => false,
    };

    /// <summary>A right stick that the machine doesn't need turns the view.</summary>
    public static bool IsRightStickFree(bool isUpNeeded)
    {
        if (!KrMachineManager.Instance || KrMachineManager.CurrentMachine is not { } machine) return false;
        if (isUpNeeded && IsLeverUsed(KrUIVirtualInput.InputElement.Thumbstick_Right)) return false;
        KrMachineState state = machine.currentMachineState;
        if (machine.inputContainer is { } own && own.IsRightStickUsedAcross(state)) return false;
        return !machine.HasConnectedPassiveCoupling || machine.ConnectedPassiveMachine!.inputContainer is not { } towed
            || !towed.IsRightStickUsedAcross(state);
    }

    /// <summary>The bed of the truck, or the bed or ramps of its trailer.</summary>
    public static KrMovementComponent? PartOnRearLever => KrMachineManager.Instance && KrMachineManager.CurrentMachine is { } machine
        ? FindOnRearLever(machine) ?? (machine.ConnectedPassiveMachine is { } trailer ? FindOnRearLever(trailer) : null) : null;

    [AliveOrNull]
    private static KrMovementComponent? FindOnRearLever(KrMachine machine)
    {
        foreach (KrMachineComponent part in machine.machineComponents)
            if (part is KrMovementComponent { isOnRearLever: true, IsStateActive: true } moved) return moved;
        return null;
    }

    private void NameCross()
    {
        if (EventSystem.Device != UsedDevice.Gamepad) return;
        ControlIcons.FollowTracks();
        bool hasChanged = false;
        foreach (KeyCap cap in crossCaps)
        {
            bool needsB = NeedsB(cap.Key);
            hasChanged |= needsB != cap.NeedsB;
            cap.NeedsB = needsB;
        }
        if (hasChanged) ControlIcons.CrossChanged.Invoke();
    }

    /// <summary>Asks the machine and not the screen, whose controls may be hidden.</summary>
    private static bool IsLeverUsed(KrUIVirtualInput.InputElement lever)
    {
        if (!KrMachineManager.Instance || KrMachineManager.CurrentMachine is not { } machine) return false;
        KrMachineState state = machine.currentMachineState;
        if (machine.inputContainer is { } own && own.IsInputActive(state, lever)) return true;
        if (machine.HasConnectedPassiveCoupling && machine.ConnectedPassiveMachine!.inputContainer is { } towed
            && towed.IsInputActive(state, lever)) return true;
        return lever == KrUIVirtualInput.InputElement.Slider_Horizontal
            && Array.Exists(machine.hookComponents, static hook => hook.rotateableHook && hook.HasConnectedCargo);
    }

    // A lesson that asks for one of these buttons stops the game: then only that button answers.
    public void OnDpadXTrigger(int value)
    {
        if (PressHighlighted(value == -1 ? KeyViews : KeyMission)) return;
        if (!IsCrossFree(KrUIVirtualInput.InputElement.Slider_Horizontal)) return;
        if (value == -1) ShowCameraQuickSelection();
        else ShowMissionDescription();
    }

    public void OnDpadYTrigger(int value)
    {
        if (PressHighlighted(value == -1 ? KeyMachines : KeyPlaces)) return;
        if (!IsCrossFree(KrUIVirtualInput.InputElement.Slider_Vertical)) return;
        if (value == -1) ShowMachineQuickSelection();
        else ShowLocationQuickSelection();
    }

    public void OnButtonStickLeft(KrInputManager.ButtonState state)
    {
        if (state == KrInputManager.ButtonState.Up && IsFullyActive) HelpActive = !HelpActive;
    }

    private void ShowHelp(bool value)
    {
        isViewCleared = !value;
        SwitchHelp(value);
        panelsUsedUntil = 0;
        KrPlayerPrefs.SetInt(HelpKey, value ? 1 : 0);
    }

    private void SwitchHelp(bool value)
    {
        helpActive = value;
        SetVirtualInputsActive(value);
        help.Show(value, isViewCleared);
    }

    /// <summary>
    /// As the player has chosen. Until then the first job shows the controls, and all later ones leave the view free, unless he drives by
    /// mouse: the hints tell what one must know.
    /// </summary>
    private void ShowHelpAsWanted()
    {
        int chosen = KrPlayerPrefs.GetInt(HelpKey, Undecided);
        isViewCleared = chosen == 0;
        drivesByMouse = KrPlayerPrefs.GetInt(MouseKey, 0) != 0;
        bool isWanted = chosen == Undecided ? IsLearning || drivesByMouse : chosen != 0;
        if (isWanted != helpActive) SwitchHelp(isWanted);
    }

    /// <summary>Fingers always need something to touch.</summary>
    private static bool IsLearning =>
        KrDeviceSpecs.deviceType == DeviceKind.Handheld || KrProfileManager.ActiveSlot == KrProfileSlot.Undefined
        || !KrProfileManager.ActiveProfile.HasFinishedMission(KrMissionManager.START_TUTORIAL_ID);

    /// <summary>The player has lost the gamepad, and looks for something else to steer with.</summary>
    internal void OfferControls() => SwitchHelp(true);

    /// <summary>The names on the keys and the focus follow the device by themselves.</summary>
    public void InputModeChanged(bool controllerActive) { }

    private void WireControllerIndicator(KrUIButton button)
    {
        button.onClick += ActivateController;
        button.onLongPress += () => DisableController(showNotification: true);
    }

    private void ActivateController()
    {
        if (!KrInputManager.Instance.ControllerIsAvailable || KrInputManager.IsControllerActive) return;
        KrUIWindowController.ShowMessageWindow(KrText.hud_GamepadOn, 2);
        KrInputManager.Instance.SetActiveControllerSupport(true);
        SetControllerIndicator(imageActive: true, controllerActive: true);
        SetVirtualInputsActive(false);
    }

    public void DisableController(bool showNotification)
    {
        KrInputManager.Instance.SetActiveControllerSupport(false);
        SetVirtualInputsActive(true);
        SetControllerIndicator(KrInputManager.Instance.ControllerIsAvailable, controllerActive: false);
        if (showNotification) KrUIWindowController.ShowMessageWindow(KrText.hud_GamepadOff, 2);
    }

    /// <summary>Shows the gamepad icon, bright while a gamepad is in use.</summary>
    public void SetControllerIndicator(bool imageActive, bool controllerActive)
    {
        if (!controllerIndicatorImage) return;
        controllerIndicatorImage.Object.SetActive(imageActive);
        controllerIndicatorImage.Color = controllerActive ? KrUIHelper.COLOR_GREEN : KrUIHelper.COLOR_WHITE_50;
    }
}
