namespace Kr.UI;

public partial class KrUIManager
{
    private bool backIsTaken, wasTyping;

    /// <summary>In front when Escape went down: what opens before it is let go was not meant.</summary>
    private KrUIWindow? windowAtBack;

    /// <summary>Escape means back, whatever is in front; in the plain driving view it opens the company menu.</summary>
    private void ProcessInputs()
    {
        LeaveCrossToScreens();
        LookForHeldKeys();
        // While the player drives, arrows and Enter belong to the machine, whatever was clicked last.
        eventSystem!.SendsNavigation = (!KrAdministration.GameRunning || KrUIWindowController.IsQuickSelectionActive())
            && !KrUIWindowController.IsGamepadTaught;
        // Escape may have ended typing or closed an open list; then it has done its work.
        if (Buttons.WentDown(KeyCode.Escape))
        {
            backIsTaken = wasTyping || EventSystem.CancelWasUsed || KrAdministration.GameLoading;
            windowAtBack = ActiveWindow;
        }
        wasTyping = Keyboard.IsTyping;
        bool isClicked = Buttons.WentDown(KeyCode.MouseLeft) && !KrAdministration.WindowActive;
        if (isClicked || Buttons.WentDown(KeyCode.Space)) KrCameraManager.SkipFilm();
        if (Buttons.WentUp(KeyCode.Escape) && !backIsTaken && !EventSystem.CancelWasUsed && ActiveWindow == windowAtBack) GoBack();
        if (Buttons.WentUp(KeyCode.PageUp)) TurnPage(-1);
        if (Buttons.WentUp(KeyCode.PageDown)) TurnPage(1);
        if (Buttons.WentUp(KrUIHUDController.KeyHelp)) Explain();
        if (CompanyMenu.IsOpen && !ActiveWindow && !IsDeaf) CompanyMenu.ReadKeys();
    }

    /// <summary>A setting explains itself; anything else that is selected leaves it to the page.</summary>
    private void Explain()
    {
        if (IsDeaf || ActiveWindow || !ActiveMenu) return;
        SceneObject? selected = eventSystem!.Selected;
        if (selected && selected.Get<KrUISettingsEntry>() is { } setting && setting && setting.HasInfo) setting.ShowInfo();
        else ActiveMenu.ShowScreenInfo();
    }

    /// <summary>
    /// Goes on in what is being read, and from its end to the page's next tab. Only the gamepad's shoulders lead from room to room.
    /// </summary>
    private void TurnPage(int by)
    {
        if (IsDeaf || ScrollFront(by)) return;
        if (ActiveMenu && ActiveMenu is KrUICompanyMenu && ActiveMenu.CurrentScreen is not IPagedScreen) return;
        if (by < 0) OnControllerBumperLeft(KrInputManager.ButtonState.Up);
        else OnControllerBumperRight(KrInputManager.ButtonState.Up);
    }

    /// <summary>The list in which something is selected comes before others.</summary>
    private bool ScrollFront(int by)
    {
        SceneObject? front = ActiveWindow ? ActiveWindow.Object
            : ActiveMenu && ActiveMenu.CurrentScreen ? ActiveMenu.CurrentScreen.Object : null;
        if (!front) return false;
        SceneObject? selected = eventSystem!.Selected;
        return front.GetAllInChildren<ScrollView>()
            .OrderByDescending(list => selected && selected.Transform.IsChildOf(list.Transform))
            .Any(list => list.TurnPage(by));
    }

    private void GoBack()
    {
        if (ToolWindow.CloseTop() || KrCameraManager.SkipFilm()) return;
        if (KrAdministration.GameLoading || KrAdministration.GameRestarting || KrAdministration.IsInFlight) return;
        if (KrUIWindowController.IsBlack) return;
        if (hudController.PressHighlighted(KeyCode.Escape)) return;
        if (ActiveWindow) ActiveWindow.OnAndroidBackButton();
        else if (KrUIWindowController.IsQuickSelectionActive()) KrUIWindowController.CloseQuickSelection();
        else if (KrUIWindowController.IsContextMenuOpen()) KrUIWindowController.CloseContextMenu();
        else if (KrAdministration.MapActive) mapController.OnControllerBackButton(KrInputManager.ButtonState.Up);
        else if (ActiveMenu) ActiveMenu.OnAndroidBackButton();
        else if (KrAdministration.VehicleHallActive) vehicleHallController.ReturnToOffice();
        else if (KrInputManager.Instance && KrInputManager.Instance.LeaveConstructionSight()) return;
        else if (hudController.CloseBetaReport()) return;
        else if (KrAdministration.GameRunning) OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.CompanySelection);
    }
}
