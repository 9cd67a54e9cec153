/*
 * Wires the HUD's buttons once, then reads input and refreshes the display until the HUD is
 * destroyed. Init expects buttons and minimap to be set, subscribes to events and prepares the
 * controls on the screen. OnUpdate chooses which keys to read by whether the game runs, the HUD
 * can be used or a list is open; then come the steps for each frame and, at a slower pace, speed,
 * load and gamepad lines. Handlers that Init and Show add to KrEvents and the input manager are
 * removed in OnDestroy.
 */
using Kr.Localization;
using Kr.MachineSystem;

namespace Kr.UI;

/// <summary>
/// What the player sees over the world while driving and working: the controls of the machine, its speed and load, the company's money, the
/// minimap, and the ways to other machines, views and places.
/// </summary>
public partial class KrUIHUDController : KrUIRootElement
{
    /// <summary>Opens the list of places, and the map only if it is held down.</summary>
    public KrUIButton buttonMap = null!;

    /// <summary>Opens the map.</summary>
    public KrUIButton buttonOpenMap = null!;

    /// <summary>
    /// Must be set before Init, because WireButtons subscribes to each without a null check.
    /// </summary>
    public KrUIButton buttonSwitchMachine = null!, buttonSwitchCamera = null!;
    public KrUIButton buttonCompanyMenu = null!, buttonProfile = null!, buttonMission = null!;

    /// <summary>The button that switches the machine between driving and working.</summary>
    public KrUIButton buttonSwitchState = null!;

    public KrUIMinimap minimap = null!;
    public KrUISpeed speedDisplay = null!;
    public HudMachineIcon machineIcon = null!;

    /// <summary>Fades the whole HUD.</summary>
    public KrUIAnimationControl animationControl = null!;
    public CanvasGroup cGroup = null!;

    /// <summary>Frames between two looks at the speed.</summary>
    public float speedDisplayUpdateRate = 10;

    private readonly StateSwitch stateSwitch = new();
    /// <summary>
    /// Frames skipped since the last slow refresh. Show sets it to 0, so a HUD just shown waits the
    /// full interval.
    /// </summary>
    private int updateCounter;

    [AliveOrNull] public static KrUIHUDController? Instance { get => field.OrNull(); private set; }

    public KrUIButton ButtonMap => buttonMap;

    public KrUIButton ButtonMachine => buttonSwitchMachine;

    public KrUIButton ButtonCamera => buttonSwitchCamera;

    public KrUIButton ButtonCompanyMenu => buttonCompanyMenu;

    public KrUIButton ButtonProfileMenu => buttonProfile;

    public KrUIButton ButtonMission => buttonMission;

    /// <summary>Called once by the interface manager.</summary>
    public override void Init()
    {
        Instance = this;
        WireButtons();
        aniControlSyncIcon.Init();
        buttonProfile.SetSpriteIcon(KrSprite.x50_Icons_SavedGames);
        KrEvents.CloudSaveInProgress += ShowSyncIcon;
        // The input manager may be missing, here as well as in OnDestroy, so both ends check for
        // it.
        if (KrInputManager.Instance) KrInputManager.Instance.OnButtonStickLeft += OnButtonStickLeft;
        if (controllerIndicatorImage) controllerIndicatorImage.Object.SetActive(false);
        // Inactive controls are gathered too; otherwise one that starts hidden would miss its
        // Init.
        virtualInputs = [.. virtualInputRoot.GetAllInChildren<KrUIVirtualInput>(includeInactive: true)];
        foreach (KrUIVirtualInput control in virtualInputs) control.Init();
        DeactivateControls();
        animationControl.Init();
        if (civilVehicleAnimationControl) civilVehicleAnimationControl.Init();
        minimap.Init();
        ShowHelpAsWanted();
    }

    private void WireButtons()
    {
        buttonMap.onClick += ShowLocationQuickSelection;
        buttonMap.onLongPress += OpenMap;
        buttonOpenMap.onClick += OpenMap;
        nameOfPlaces.Tell(new(KrText.hud_Places), new(KrText.hud_Map, KrText.hud_Hold));
        buttonSwitchMachine.onClick += () => ShowMachineQuickSelection();
        buttonSwitchMachine.onLongPress += static () =>
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.Motorpool);
        buttonSwitchCamera.onClick += ShowCameraQuickSelection;
        buttonMission.onClick += ShowMissionDescription;
        buttonMission.onLongPress += ShowMissionScreen;
        buttonProfile.onClick += () =>
        {
            // In other builds a short click does nothing unless the profile syncs with the cloud.
            // The long press works either way.
            if (KrAdministration.DevelopmentBuild || Persistence.KrProfileManager.ActiveProfile.useCloudSync) SaveProfile();
        };
        buttonProfile.onLongPress += OnLongPressProfileButton;
        buttonCompanyMenu.onClick += static () =>
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.CompanySelection);
        buttonSwitchState.onClick += stateSwitch.Press;
        speedDisplay.speedDisplayButton.onClick += ToggleVirtualInputs;
        // The handler above is attached but cannot be reached by a click until the button is made
        // interactable.
        speedDisplay.speedDisplayButton.Interactable = false;
        // Keeps the order of keysOfButtons, so a cap and its key share an index. Each key must
        // have a button by now, or this throws.
        crossCaps = [.. keysOfButtons.Select(key => ButtonOf(key)!.GetInChildren<KeyCap>()!)];
        if (controllerIndicatorButton) WireControllerIndicator(controllerIndicatorButton);
    }

    public override void OnUpdate()
    {
        if (KrAdministration.GameRunning)
        {
            // IsFullyActive demands Active and nothing else. When FadeHUD has run with a list
            // open, the state is Active + Faded = 3 instead of 1, so ReadKeys is passed over and
            // the list gets the keys.
            if (IsFullyActive && !KrUIWindowController.IsBlack) ReadKeys();
            else if (KrUIWindowController.IsQuickSelectionActive()) ReadListKeys();
        }
        else ReadTaskKey();
        // From here down to the counter, the steps run whether or not the game is running or the
        // HUD is faded.
        stateSwitch.Update();
        waySign.Follow();
        ShowWhileUsed();
        NameCross();
        ReadHighlightedKey();
        FrameNamedButton();
        UpdateHUDHelper();
        // With a rate of 10 the counter climbs from 0 to 10 over ten frames that return here, and
        // the eleventh refreshes and starts again at 0.
        if (updateCounter < speedDisplayUpdateRate)
        {
            updateCounter++;
            return;
        }
        updateCounter = 0;
        speedDisplay.UpdateDisplay();
        machineIcon.ShowLoad();
        controlsDisplay!.TellOfRear();
    }

    protected override void OnDestroy()
    {
        PlayersHand.Forget();
        KrEvents.CloudSaveInProgress -= ShowSyncIcon;
        // Added by Show, not by Init. Removing a handler that is not attached does nothing, so
        // this also holds for a HUD already hidden.
        KrEvents.MissionStateChanged -= OnMissionStateChange;
        if (KrInputManager.Instance) KrInputManager.Instance.OnButtonStickLeft -= OnButtonStickLeft;
        ListenToCross(false);
        // The help lines listen to language and device changes themselves, and would go on doing
        // so without Close.
        helpController?.Close();
        base.OnDestroy();
    }
}
