using static Kr.KrInputManager;

namespace Kr.UI;

// Leads the gamepad to what is in front: a window, the map, the garage, the menu, or the game itself.
public partial class KrUIManager
{
    /// <summary>Raised when the filter button is released in a menu.</summary>
    public static event Action? OnFilterButton;

    /// <summary>Raised for each press of the gamepad's D-pad, with -1 or 1.</summary>
    public static event Action<int>? OnControllerDpadXOverwrite, OnControllerDpadYOverwrite;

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
        if (Foreground == KrForeground.Question) ActiveWindow!.OnControllerConfirmButton(state);
        else if (Foreground == KrForeground.Garage) vehicleHallController.OnControllerConfirmButton(state);
    }

    public void OnControllerBackButton(ButtonState state)
    {
        // B may have closed an open list of choices; then it has done its work.
        if (EventSystem.CancelWasUsed) Take(InputData.BUTTON_B);
        else switch (Foreground)
        {
            case KrForeground.Tool when state == ButtonState.Up: ToolWindow.CloseTop(); break;
            case KrForeground.Question: ActiveWindow!.OnControllerBackButton(state); break;
            case KrForeground.List: KrUIWindowController.OpenSelection!.OnControllerBackButton(state); break;
            case KrForeground.Page: ActiveMenu!.OnControllerBackButton(state); break;
            case KrForeground.Map: mapController.OnControllerBackButton(state); break;
            case KrForeground.Garage: vehicleHallController.OnControllerBackButton(); break;
        }
    }

    /// <summary>X also stands for a long press on the selected button.</summary>
    public void OnControllerFilterButton(ButtonState state)
    {
        if (state != ButtonState.Up) return;
        switch (Foreground)
        {
            case KrForeground.Question: ActiveWindow!.OnControllerFilterButton(state); break;
            case KrForeground.List: HoldSelected(); break;
            case KrForeground.Page:
                OnFilterButton?.Invoke();
                HoldSelected();
                break;
            case KrForeground.Map: mapController.OnControllerFilterButton(); break;
            case KrForeground.Garage: vehicleHallController.OnControllerFilterButton(); break;
        }
    }

    /// <summary>Does what a long press on the selected button does.</summary>
    internal void HoldSelected()
    {
        if (eventSystem!.Selected is { } selected && selected.Get<KrUIButton>() is { } button) button.onLongPress.Invoke();
    }

    public void OnControllerHelpButton(ButtonState state)
    {
        if (Foreground == KrForeground.Question) ActiveWindow!.OnControllerHelpButton(state);
        else if (state != ButtonState.Up) return;
        else if (Foreground == KrForeground.Page) ActiveMenu!.OnControllerHelpButton();
        else if (Foreground == KrForeground.Garage) vehicleHallController.OnControllerHelpButton();
    }

    /// <summary>Start and Back lead on from anywhere but where the game waits for something else.</summary>
    private static bool CanLeaveForeground => KrAdministration.GameStarted && Foreground > KrForeground.Question;

    /// <summary>Leads from anywhere in the game to the company menu, and back.</summary>
    public void OnControllerStartButton(ButtonState state)
    {
        if (state != ButtonState.Up || !CanLeaveForeground) return;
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
        if (state != ButtonState.Up || !CanLeaveForeground || KrAdministration.MenuActive) return;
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
        if (Foreground == KrForeground.Garage) vehicleHallController.OnControllerLeftBumper(state);
        else if (Foreground == KrForeground.List) KrUIWindowController.OpenSelection!.OnBumperLeft(state);
        else if (state == ButtonState.Up && Foreground == KrForeground.Page) ActiveMenu!.OnControllerBumperLeft();
    }

    public void OnControllerBumperRight(ButtonState state)
    {
        if (Foreground == KrForeground.Question) ActiveWindow!.OnControllerBumperRight(state);
        else if (Foreground == KrForeground.Garage) vehicleHallController.OnControllerRightBumper(state);
        else if (Foreground == KrForeground.List) KrUIWindowController.OpenSelection!.OnBumperRight(state);
        else if (state == ButtonState.Up && Foreground == KrForeground.Page) ActiveMenu!.OnControllerBumperRight();
    }

    /// <summary>Switches the minimap, unless the stick is needed for what hangs on the hook.</summary>
    public void OnControllerRightStickButton(ButtonState state)
    {
        if (state != ButtonState.Up || Foreground != KrForeground.World || !KrAdministration.GameStarted) return;
        MachineSystem.KrMachine? machine = MachineSystem.KrMachineManager.CurrentMachine;
        if (machine && machine.hasConnectedHookCargo) return;
        Minimap.ToggleMinimap();
    }

    public void OnControllerRightStick(Vector2 value)
    {
        if (Foreground == KrForeground.Question) ActiveWindow!.OnControllerRightStick(value);
        else if (Foreground == KrForeground.Page) ActiveMenu!.OnControllerRightStick(value.X, value.Y);
        else if (Foreground == KrForeground.Garage) vehicleHallController.OnControllerRightStick(value.X, value.Y);
    }

    /// <summary>Moves the selection as the left stick does.</summary>
    [Unused]
    public void SimulateLeftStick(float x, float y)
    {
        if (eventSystem!.Selected is not { } selected) return;
        var move = new MoveEvent { Vector = new(x, y) };
        move.Direction = y > 0 ? MoveDirection.Up : y < 0 ? MoveDirection.Down : x > 0 ? MoveDirection.Right
            : x < 0 ? MoveDirection.Left : MoveDirection.None;
        Dispatch.Move(selected, move);
    }

    /// <summary>
    /// While a screen takes over the D-pad, only the sticks move the selection. The push that has opened a list doesn't move in it.
    /// </summary>
    internal static void ChooseWhatNavigates()
    {
        LeadToFront();
        NavigationKeys.SkipsPadAcross = OnControllerDpadXOverwrite is not null || !IsMeantForForeground(InputData.AXIS_DPAD_HORIZONTAL);
        NavigationKeys.SkipsPadUp = OnControllerDpadYOverwrite is not null || !IsMeantForForeground(InputData.AXIS_DPAD_VERTICAL);
        NavigationKeys.SkipsPadStick = !IsMeantForForeground(InputData.AXIS_THUMBSTICKLEFT_HORIZONTAL)
            || !IsMeantForForeground(InputData.AXIS_THUMBSTICKLEFT_VERTICAL);
    }

    /// <summary>Keys and gamepad reach nothing behind a window until that has been answered.</summary>
    internal static void LeadToFront()
    {
        if (EventSystem.Current is { } system)
            system.Scope = ToolWindow.Top is { } tool ? tool.Object : ActiveWindow ? ActiveWindow.Object : null;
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
