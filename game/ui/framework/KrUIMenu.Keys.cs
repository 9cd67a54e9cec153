using Kr.Localization;

namespace Kr.UI;

public abstract partial class KrUIMenu
{
    /// <summary>Explains the current screen, if there is a text for it.</summary>
    public virtual void ShowScreenInfo()
    {
        if (HasScreenInfo) KrUIWindowController.ShowConfirmWindow(KrTextManager.GetTranslation(InfoOf(currentScreen!.screenType)));
    }

    /// <summary>Y does what the screen offers. One that offers nothing is explained.</summary>
    public virtual void OnControllerHelpButton()
    {
        if (currentScreen is IScreenAction screen) screen.Act();
        else ShowScreenInfo();
    }

    /// <summary>What going back means in this menu.</summary>
    public virtual void OnBackButton() { }

    /// <summary>B acts when it is let go.</summary>
    public virtual void OnControllerBackButton(KrInputManager.ButtonState buttonState)
    {
        if (buttonState != KrInputManager.ButtonState.Up) return;
        if (!currentScreen || !currentScreen.HandleControllerBackButton()) OnBackButton();
    }

    public virtual void OnAndroidBackButton()
    {
        if (!currentScreen || !currentScreen.HandleAndroidBackButton()) OnBackButton();
    }

    public virtual void OnControllerBumperLeft() => TurnPage(-1);

    public virtual void OnControllerBumperRight() => TurnPage(1);

    /// <summary>The shoulder buttons go through what belongs to the screen.</summary>
    protected virtual void TurnPage(int by) { if (currentScreen is IPagedScreen pages) pages.TurnPage(by); }

    public virtual void OnControllerRightStick(float x, float y) { }

    public virtual void InputModeChanged(bool useController) { }
}
