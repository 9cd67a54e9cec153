using static Kr.KrInputManager;

namespace Kr.UI;

// Leads the gamepad to what is in front: a window, the map, the garage, the menu, or the game itself.
public partial class KrUIManager
{
    /// <summary>Raised when the filter button is released in a menu.</summary>
    public static event Action? OnFilterButton;

    /// <summary>Raised for each press of the gamepad's D-pad, with -1 or 1.</summary>
    public static event Action<int>? OnControllerDpadXOverwrite, OnControllerDpadYOverwrite;

    private static bool IsWindowOpen => KrAdministration.WindowActive;

    /// <summary>Nothing of the game hears the gamepad now.</summary>
    private static bool IsDeaf => KrAdministration.IsInFlight || ToolWindow.HoldsGame;

    private void ListenToGamepad(bool listens)
    {
        KrInputManager pad = KrInputManager.Instance;
        if (!pad) return;
        if (listens)
        {
            pad.OnButtonA += OnControllerConfirmButton;
            pad.OnButtonX += OnControllerFilterButton;
            pad.OnButtonB += OnControllerBackButton;
            pad.OnButtonY += OnControllerHelpButton;
            pad.OnButtonStart += OnControllerStartButton;
            pad.OnButtonBumperLeft += OnControllerBumperLeft;
            pad.OnButtonBumperRight += OnControllerBumperRight;
            pad.OnButtonStickLeft += OnControllerButtonStickLeft;
            pad.OnButtonStickRight += OnControllerRightStickButton;
            pad.OnRightStick += OnControllerRightStick;
            pad.OnButtonBack += OnControllerSelectButton;
            pad.OnDpadXTrigger += OnControllerDpadX;
            pad.OnDpadYTrigger += OnControllerDpadY;
        }
        else
        {
            pad.OnButtonA -= OnControllerConfirmButton;
            pad.OnButtonX -= OnControllerFilterButton;
            pad.OnButtonB -= OnControllerBackButton;
            pad.OnButtonY -= OnControllerHelpButton;
            pad.OnButtonStart -= OnControllerStartButton;
            pad.OnButtonBumperLeft -= OnControllerBumperLeft;
            pad.OnButtonBumperRight -= OnControllerBumperRight;
            pad.OnButtonStickLeft -= OnControllerButtonStickLeft;
            pad.OnButtonStickRight -= OnControllerRightStickButton;
            pad.OnRightStick -= OnControllerRightStick;
            pad.OnButtonBack -= OnControllerSelectButton;
            pad.OnDpadXTrigger -= OnControllerDpadX;
            pad.OnDpadYTrigger -= OnControllerDpadY;
        }
    }

    /// <summary>In menus the selected control hears of A by itself.</summary>
    public void OnControllerConfirmButton(ButtonState state)
    {
        if (IsDeaf) return;
        if (ActiveWindow) ActiveWindow.OnControllerConfirmButton(state);
        else if (!KrAdministration.MenuActive && KrAdministration.VehicleHallActive) vehicleHallController.OnControllerConfirmButton(state);
    }

    /// <summary>B is held for something else: letting it go closes nothing.</summary>
    internal void TakePadBack() => IsPadBackTaken = true;

    internal bool IsPadBackTaken { get; private set; }

    public void OnControllerBackButton(ButtonState state)
    {
        // B may have closed an open list; then it has done its work.
        if (state == ButtonState.Down) IsPadBackTaken = EventSystem.CancelWasUsed;
        if (IsPadBackTaken || EventSystem.CancelWasUsed) return;
        if (state == ButtonState.Up && (ToolWindow.CloseTop() || KrCameraManager.SkipFilm()) || IsDeaf) return;
        if (ActiveWindow) ActiveWindow.OnControllerBackButton(state);
        else if (KrAdministration.MapActive) mapController.OnControllerBackButton(state);
        else if (KrAdministration.VehicleHallActive) vehicleHallController.OnControllerBackButton();
        else if (ActiveMenu) ActiveMenu.OnControllerBackButton(state);
    }

    /// <summary>X also stands for a long press on the selected button.</summary>
    public void OnControllerFilterButton(ButtonState state)
    {
        if (state != ButtonState.Up || IsDeaf) return;
        if (ActiveWindow)
        {
            ActiveWindow.OnControllerFilterButton(state);
            return;
        }
        if (KrAdministration.MapActive)
        {
            mapController.OnControllerFilterButton();
            return;
        }
        if (KrAdministration.VehicleHallActive)
        {
            vehicleHallController.OnControllerFilterButton();
            return;
        }
        if (KrAdministration.MenuActive) OnFilterButton?.Invoke();
        HoldSelected();
    }

    /// <summary>Does what a long press on the selected button does.</summary>
    internal void HoldSelected()
    {
        if (eventSystem!.Selected is { } selected && selected && selected.Get<KrUIButton>() is { } button) button.onLongPress.Invoke();
    }

    public void OnControllerHelpButton(ButtonState state)
    {
        if (IsDeaf) return;
        if (ActiveWindow) ActiveWindow.OnControllerHelpButton(state);
        else if (state != ButtonState.Up) return;
        else if (ActiveMenu) ActiveMenu.OnControllerHelpButton();
        else if (KrAdministration.VehicleHallActive) vehicleHallController.OnControllerHelpButton();
    }

    /// <summary>Leads from anywhere in the game to the company menu, and back.</summary>
    public void OnControllerStartButton(ButtonState state)
    {
        if (state != ButtonState.Up || !KrAdministration.GameStarted || IsWindowOpen || IsDeaf) return;
        if (KrUIWindowController.IsBlack) return;
        KrUIWindowController.CancelContextMenu();
        if (hudController.PressHighlighted(KeyCode.Escape)) return;
        if (ActiveMenu)
        {
            ActiveMenu.CloseMenu(enableHUD: true);
            return;
        }
        if (KrAdministration.VehicleHallActive)
        {
            vehicleHallController.OnControllerStartButton();
            return;
        }
        if (KrAdministration.MapActive) CloseMap(fadeToBlack: false, counterEnableHUD: false, playSound: false);
        OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.CompanySelection);
    }

    /// <summary>Opens and closes the map.</summary>
    public void OnControllerSelectButton(ButtonState state)
    {
        if (state != ButtonState.Up || !KrAdministration.GameStarted || IsWindowOpen || KrAdministration.MenuActive) return;
        if (ToolWindow.HoldsGame || KrUIWindowController.IsBlack) return;
        KrUIWindowController.CancelContextMenu();
        if (IsDebugMenuAsked)
        {
            menuDebug!.OpenMenu(KrUIMenu.MenuParams.Default);
            return;
        }
        if (KrAdministration.VehicleHallActive) return; // the hall and the map would both move the camera
        ShowMap(!KrAdministration.MapActive, counterEnableHUD: true, playSound: true, fadeToBlack: true);
    }

    public void OnControllerBumperLeft(ButtonState state)
    {
        if (IsDeaf) return;
        if (KrAdministration.VehicleHallActive) vehicleHallController.OnControllerLeftBumper(state);
        else if (state == ButtonState.Up && !IsWindowOpen && ActiveMenu) ActiveMenu.OnControllerBumperLeft();
    }

    public void OnControllerBumperRight(ButtonState state)
    {
        if (IsDeaf) return;
        if (KrAdministration.VehicleHallActive) vehicleHallController.OnControllerRightBumper(state);
        else if (state == ButtonState.Up && !IsWindowOpen && ActiveMenu) ActiveMenu.OnControllerBumperRight();
    }

    /// <summary>Switches the minimap, unless the stick is needed for what hangs on the hook.</summary>
    public void OnControllerRightStickButton(ButtonState state)
    {
        if (state != ButtonState.Up || !KrAdministration.GameRunning) return;
        MachineSystem.KrMachine? machine = MachineSystem.KrMachineManager.CurrentMachine;
        if (machine && machine.hasConnectedHookCargo) return;
        Minimap.ToggleMinimap();
    }

    public void OnControllerRightStick(Vector2 value)
    {
        if (ToolWindow.HoldsGame) return;
        if (ActiveWindow) ActiveWindow.OnControllerRightStick(value);
        else if (KrAdministration.VehicleHallActive) vehicleHallController.OnControllerRightStick(value.X, value.Y);
        else if (ActiveMenu) ActiveMenu.OnControllerRightStick(value.X, value.Y);
    }

    /// <summary>Moves the selection as the left stick does.</summary>
    public void SimulateLeftStick(float x, float y)
    {
        if (eventSystem!.Selected is not { } selected || !selected) return;
        var move = new MoveEvent { Vector = new(x, y) };
        move.Direction = y > 0 ? MoveDirection.Up : y < 0 ? MoveDirection.Down : x > 0 ? MoveDirection.Right
            : x < 0 ? MoveDirection.Left : MoveDirection.None;
        Dispatch.Move(selected, move);
    }

    /// <summary>While a screen takes over the D-pad, only the sticks move the selection.</summary>
    private static void LeaveCrossToScreens()
    {
        NavigationKeys.SkipsPadAcross = OnControllerDpadXOverwrite is not null;
        NavigationKeys.SkipsPadUp = OnControllerDpadYOverwrite is not null;
    }

    // Otherwise moving the selection is the event system's affair.
    private void OnControllerDpadX(int value) => OnControllerDpadXOverwrite?.Invoke(value);

    private void OnControllerDpadY(int value) => OnControllerDpadYOverwrite?.Invoke(value);

    /// <summary>Selects a control again after the loading screen has taken the selection.</summary>
    public static void ReactivateControllerNavigation()
    {
        if (ActiveMenu && ActiveMenu.CurrentScreen) ActiveMenu.CurrentScreen.ActivateNavigation();
    }
}
