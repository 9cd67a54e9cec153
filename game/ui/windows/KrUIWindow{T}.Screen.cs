/*
 * Takes the screen for a window and gives it back: active window, shade, pause and the fading of
 * what lies behind. TakeScreen leaves in pausedGame what GiveScreenBack needs to undo the pause,
 * so the two belong in pairs.
 */
namespace Kr.UI;

public abstract partial class KrUIWindow<T>
{
    private void TakeScreen()
    {
        KrUIManager.ActiveWindow = this;
        KrUIWindowController.Instance.ShowShade(true);
        // The result is kept because only a window whose call returned true may end the pause
        // later.
        pausedGame = KrAdministration.SetGamePaused(true);
        FadeBehind(show: false);
        // Keys must not walk on to the controls behind the window.
        if (KrUIManager.ActiveMenu && KrUIManager.ActiveMenu.CurrentScreen) KrUIManager.ActiveMenu.CurrentScreen.DeactivateNavigation();
    }

    private void GiveScreenBack()
    {
        // Stands before the check below, so that a window which has been replaced still ends its
        // own pause but leaves the shade to its successor.
        if (pausedGame) KrAdministration.SetGamePaused(false);
        pausedGame = false;
        if (KrUIManager.ActiveWindow != this) return; // another window has taken over
        KrUIWindowController.Instance.ShowShade(false);
        FadeBehind(show: true);
        KrUIManager.ActiveWindow = null;
        KrUIManager.ReactivateControllerNavigation();
    }

    /// <summary>Menu, HUD or vehicle hall, whichever lies behind the window.</summary>
    private static void FadeBehind(bool show)
    {
        if (KrAdministration.MenuActive || KrAdministration.StartMenuActive)
        {
            if (KrUIManager.ActiveMenu) KrUIManager.ActiveMenu.FadeMenu(show, instant: false);
        }
        else if (KrUIHUDController.HUDActive && !KrAdministration.CinematicActive && !KrUIWindowController.IsQuickSelectionActive())
            KrUIManager.Instance.hudController.FadeHUD(show, instant: false);
        else if (KrAdministration.VehicleHallActive) KrUIManager.Instance.vehicleHallController.FadeCanvas(show, instant: false);
    }
}
