namespace Kr.UI;

public partial class KrUIManager
{
    private bool backIsTaken, wasTyping;

    /// <summary>Escape means back, whatever is in front; in the plain driving view it opens the company menu.</summary>
    private void ProcessInputs()
    {
        LeaveCrossToScreens();
        LookForHeldKeys();
        // While the player drives, arrows and Enter belong to the machine, whatever was clicked last.
        eventSystem!.SendsNavigation = (!KrAdministration.GameRunning || KrUIWindowController.IsQuickSelectionActive())
            && !KrUIWindowController.IsGamepadTaught;
        // Escape may have ended typing or closed an open list; then it has done its work.
        if (Buttons.WentDown(KeyCode.Escape)) backIsTaken = wasTyping || EventSystem.CancelWasUsed;
        wasTyping = Keyboard.IsTyping;
        if (Buttons.WentUp(KeyCode.Escape) && !backIsTaken && !EventSystem.CancelWasUsed) GoBack();
        if (Buttons.WentUp(KeyCode.PageUp)) OnControllerBumperLeft(KrInputManager.ButtonState.Up);
        if (Buttons.WentUp(KeyCode.PageDown)) OnControllerBumperRight(KrInputManager.ButtonState.Up);
    }

    private void GoBack()
    {
        if (ToolWindow.CloseTop()) return;
        if (KrAdministration.GameLoading || KrAdministration.GameRestarting || KrAdministration.IsInFlight) return;
        if (KrUIWindowController.IsBlack) return;
        if (hudController.PressHighlighted(KeyCode.Escape)) return;
        if (ActiveWindow) ActiveWindow.OnAndroidBackButton();
        else if (KrUIWindowController.IsQuickSelectionActive()) KrUIWindowController.CloseQuickSelection();
        else if (KrUIWindowController.IsContextMenuOpen()) KrUIWindowController.CloseContextMenu();
        else if (KrAdministration.MapActive) mapController.OnControllerBackButton(KrInputManager.ButtonState.Up);
        else if (ActiveMenu) ActiveMenu.OnAndroidBackButton();
        else if (KrAdministration.VehicleHallActive)
        {
            vehicleHallController.CloseVehicleHall();
            OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.Motorpool);
        }
        else if (KrInputManager.Instance && KrInputManager.Instance.LeaveConstructionSight()) return;
        else if (hudController.CloseBetaReport()) return;
        else if (KrAdministration.GameRunning) OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.CompanySelection);
    }
}
