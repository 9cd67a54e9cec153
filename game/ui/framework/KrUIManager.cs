using System.Collections;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>
/// Owns the game's interface: builds every part of it once, knows which menu and which window are in front, and leads keys and gamepad
/// there.
/// </summary>
public partial class KrUIManager : KrManager<KrUIManager>
{
    private static KrUIMenu? activeMenu;
    private static KrUIWindow? activeWindow;

    /// <summary>The interface survives leaving a game and starting another.</summary>
    public KrUIManager() => preventFromClearing = true;

    /// <summary>Decides what is selected and who hears the pointer; made when there is none.</summary>
    public EventSystem? eventSystem;

    /// <summary>The camera for canvases that stand in the world; those on the screen need none.</summary>
    [Unused] public Camera? uiCamera;

    /// <summary>The menu in front, or null.</summary>
    [AliveOrNull]
    public static KrUIMenu? ActiveMenu
    {
        get => activeMenu.OrNull();
        set
        {
            activeMenu = value;
            KrAdministration.MenuActive = value;
        }
    }

    /// <summary>The disruptive window in front, or null.</summary>
    public static KrUIWindow? ActiveWindow
    {
        get => activeWindow;
        set
        {
            activeWindow = value;
            KrAdministration.WindowActive = value;
        }
    }

    /// <summary>Creates the interface over several frames, so that no frame takes long.</summary>
    public override IEnumerator Init()
    {
        KrEvents.GameLoading += OnGameLoading;
        Sprite.Library = static name => Icons.Exists(name) ? Icons.Find(name) : null;
        KrUIAutoScrollContent.ServeAllTexts();
        MakeEventSystem();
        CreateRoots();
        yield return null;
        InitRoots();
        yield return null;
        SetupValues();
        KrEvents.InputModeChanged += OnInputModeChanged;
        yield return null;
        RegisterForUpdateEvent(ProcessInputs);
        RegisterForUpdateEvent(KrUIAutoScrollContent.LookAtChangedTexts);
        KrMemoryManager.CleanGarbageWithLimit();
    }

    private void MakeEventSystem()
    {
        if (eventSystem) return;
        var events = new SceneObject("Events", Object);
        eventSystem = events.Add<EventSystem>();
        events.Add<KrStandaloneInput>();
        eventSystem.SelectStart = SelectStart;
    }

    /// <summary>The button that was pressed last may have gone, such as that of a machine which has just been stored.</summary>
    private bool SelectStart()
    {
        if (ActiveWindow) return ActiveWindow.SelectStart();
        if (KrAdministration.VehicleHallActive) vehicleHallController.SelectStart();
        else ReactivateControllerNavigation();
        return eventSystem!.Selected != null;
    }

    public override IEnumerator SetInitialValues()
    {
        KrEvents.MachineModeSwitched += hudController.OnMachineModeSwitched;
        KrEvents.MachineConnected += hudController.OnMachineConnected;
        ListenToGamepad(true);
        WatchRotation();
        yield return null;
    }

    /// <summary>Returns the interface from a running game to the start menu.</summary>
    public override IEnumerator Stop()
    {
        KrEvents.MachineModeSwitched -= hudController.OnMachineModeSwitched;
        KrEvents.MachineConnected -= hudController.OnMachineConnected;
        ListenToGamepad(false);
        StopAllRoutines();
        ForgetLessons();
        Minimap.StopNavigation();
        hudController.StopController();
        KrUIPlayerInfo.StopAll();
        KrUIWindowController.StopController();
        windowController.labelVersion.Object.SetActive(true);
        ResetDebugMenu();
        KeepMeasuring();
        SetupValues();
        yield return null;
    }

    /// <summary>The start menu is open and nothing else.</summary>
    private void SetupValues()
    {
        if (ActiveMenu) ActiveMenu.CloseMenu(enableHUD: false);
        if (KrAdministration.MapActive) CloseMap(fadeToBlack: false, counterEnableHUD: false, playSound: false);
        if (KrAdministration.VehicleHallActive) vehicleHallController.CloseVehicleHall();
        ShowHUD(false);
        ToggleUIDebugger(enable: false);
        menuStart.OpenMenu(KrUIMenu.MenuParams.Default, KrUIScreen.ScreenType.StartLoading);
        KrAdministration.StartMenuActive = WorldPicture.IsCovered = true;
    }

    /// <summary>Input is ignored while the loading screen is shown.</summary>
    private void OnGameLoading(KrGameLoadingArgs args) => eventSystem!.Enabled = !args.gameLoading;

    private void OnInputModeChanged(KrInputModeChangedArgs args)
    {
        EventSystem.Device = args.controllerActive ? UsedDevice.Gamepad : UsedDevice.Pointer;
        if (ActiveWindow) ActiveWindow.InputModeChanged(args.controllerActive);
        if (ActiveMenu) ActiveMenu.InputModeChanged(args.controllerActive);
        hudController.InputModeChanged(args.controllerActive);
        if (KrAdministration.VehicleHallActive) vehicleHallController.InputModeChanged(args.controllerActive);
    }

    protected override void OnDestroy()
    {
        KrEvents.GameLoading -= OnGameLoading;
        KrEvents.InputModeChanged -= OnInputModeChanged;
        activeMenu = null;
        activeWindow = null;
        base.OnDestroy();
    }
}
