using static Kr.KrInputManager;

namespace Kr.UI;

public partial class KrUIManager
{
    private bool backIsTaken, wasTyping;

    /// <summary>In front when Escape went down: what opens before it is let go was not meant.</summary>
    private KrUIWindow? windowAtBack;

    /// <summary>Escape means back, whatever is in front; in the plain driving view it opens the company menu.</summary>
    private void ProcessInputs()
    {
        LookForHeldKeys();
        // While the player drives, arrows and Enter belong to the machine, whatever was clicked last.
        eventSystem!.SendsNavigation = (!KrAdministration.GameRunning || KrUIWindowController.IsQuickSelectionActive())
            && !KrUIWindowController.IsGamepadTaught && !KrUIWindowController.IsGamepadTried;
        // Escape may have ended typing or closed an open list; then it has done its work.
        if (Buttons.WentDown(KeyCode.Escape))
        {
            backIsTaken = wasTyping || EventSystem.CancelWasUsed || KrAdministration.GameLoading;
            windowAtBack = ActiveWindow;
        }
        wasTyping = Keyboard.IsTyping;
        bool isClicked = Buttons.WentDown(KeyCode.MouseLeft) && !KrAdministration.WindowActive;
        bool isSkipped = isClicked || Buttons.WentDown(KeyCode.Space) || FilmInput.GetButtonUp(InputData.BUTTON_B);
        if (isSkipped) KrCameraManager.SkipFilm();
        if (PageInput.GetButtonUp(InputData.AXIS_TRIGGER_RIGHT)) ActiveMenu!.OnControllerTrigger();
        if (Buttons.WentUp(KeyCode.Escape) && !backIsTaken && !EventSystem.CancelWasUsed && ActiveWindow == windowAtBack) GoBack();
        if (Buttons.WentUp(KeyCode.PageUp)) TurnPage(-1);
        if (Buttons.WentUp(KeyCode.PageDown)) TurnPage(1);
        if (Buttons.WentUp(KrUIHUDController.KeyHelp) && Foreground == KrForeground.Page) ActiveMenu!.Explain();
        if (CompanyMenu.IsOpen && Foreground == KrForeground.Page) CompanyMenu.ReadKeys();
    }

    /// <summary>
    /// Goes on in what is being read, and from its end to the page's next tab. Only the gamepad's shoulders lead from room to room.
    /// </summary>
    private void TurnPage(int by)
    {
        if (Foreground <= KrForeground.Film || ScrollFront(by)) return;
        if (ActiveMenu && ActiveMenu is KrUICompanyMenu && ActiveMenu.CurrentScreen is not IPagedScreen) return;
        if (by < 0) OnControllerBumperLeft(ButtonState.Up);
        else OnControllerBumperRight(ButtonState.Up);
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
        if (KrAdministration.GameRestarting || Foreground > KrForeground.Film && hudController.PressHighlighted(KeyCode.Escape)) return;
        switch (Foreground)
        {
            case KrForeground.Tool: ToolWindow.CloseTop(); break;
            case KrForeground.Film: KrCameraManager.SkipFilm(); break;
            case KrForeground.Question: ActiveWindow!.OnAndroidBackButton(); break;
            case KrForeground.List: KrUIWindowController.CloseQuickSelection(); break;
            case KrForeground.Ring: KrUIWindowController.CloseContextMenu(); break;
            case KrForeground.Page: ActiveMenu!.OnAndroidBackButton(); break;
            case KrForeground.Map: mapController.OnControllerBackButton(ButtonState.Up); break;
            case KrForeground.Garage: vehicleHallController.ReturnToOffice(); break;
            case KrForeground.Surroundings: KrInputManager.Instance.LeaveConstructionSight(); break;
            case KrForeground.World when !hudController.CloseBetaReport() && KrAdministration.GameRunning:
                OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.CompanySelection);
                break;
        }
    }
}
