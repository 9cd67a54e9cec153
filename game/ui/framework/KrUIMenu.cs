using Kr.Localization;
using Kr.Sound;

namespace Kr.UI;

/// <summary>
/// A full-screen interface made of screens, of which it shows one at a time. While it is open it may pause the game, hide the HUD and
/// switch the camera off; when it closes it undoes only what its own opening did.
/// </summary>
public abstract class KrUIMenu : KrUIRootElement
{
    /// <summary>Canvas units in a second with the right stick at its end.</summary>
    internal const float ScrollSpeed = 900;

    [Flags]
    public enum MenuParams { None = 0, DisableHUD = 1, PauseGame = 2, DisableCamera = 4, Default = DisableHUD | PauseGame,
        Everything = Default | DisableCamera }

    /// <summary>The screen that opens when no other is asked for.</summary>
    public KrUIScreen? defaultScreen;

    /// <summary>The group and the animation that fade the whole menu; either both are set or neither is.</summary>
    [Unused] public KrUIAnimationControl? fadeAnimation;
    [Unused] public CanvasGroup? fadeGroup;

    /// <summary>A line in the menu's head that its screens fill; empty again when they close.</summary>
    public KrUIText? labelHeaderInfo;

    /// <summary>Explains the current screen; only seen where there is something to explain.</summary>
    public KrUIButton? buttonShowScreenInfo;

    protected bool currentScreenSet, hasFadeAnimation;

    private readonly Dictionary<KrUIScreen.ScreenType, KrUIScreen> screens = [];
    private KrUIScreen? currentScreen;
    private KrUIScreen.ScreenType firstScreen;
    private bool pausedGame, disabledCamera, isOpen;

    public bool IsOpen
    {
        get => isOpen;
        private set
        {
            if (value)
            {
                KrUIManager.ActiveMenu = this;
                KrUIWindowController.CloseQuickSelection();
                if (KrUIWindowController.Instance) KrUIWindowController.Instance.messageWindow.CloseIfPast();
                FadeMenu(show: true, instant: false);
                Object.SetActive(true);
            }
            else
            {
                FadeMenu(show: false, instant: true);
                KrUIManager.ActiveMenu = null;
                Object.SetActive(false);
                if (KrUIWindowController.Instance) KrUIWindowController.Instance.messageWindow.Place();
            }
            if (isOpen != value && KrAdministration.GameStarted)
                KrSoundManager.PlayUISound(value ? KrUISoundId.SLIDE_IN_BIG : KrUISoundId.SLIDE_OUT_BIG);
            isOpen = value;
        }
    }

    /// <summary>The screen shown last.</summary>
    [AliveOrNull]
    public KrUIScreen? CurrentScreen
    {
        get => currentScreen.OrNull();
        set
        {
            currentScreen = value;
            currentScreenSet = value;
        }
    }

    /// <summary>There is a text that explains the current screen.</summary>
    public bool HasScreenInfo =>
        currentScreenSet && currentScreen && KrTextManager.HasTranslation(InfoOf(currentScreen.screenType));

    /// <summary>The name of the text that explains a screen.</summary>
    private static string InfoOf(KrUIScreen.ScreenType screen) => $"{screen}_ScreenInfo";

    /// <summary>Called once, after the menu has been created.</summary>
    public override void Init()
    {
        SetupScreens();
        if (fadeAnimation && fadeGroup)
        {
            fadeAnimation.Init();
            hasFadeAnimation = true;
        }
        if (buttonShowScreenInfo) buttonShowScreenInfo.onClick += ShowScreenInfo;
        InitMenu();
    }

    public abstract void InitMenu();

    /// <summary>Adds a page to a menu that is just being built.</summary>
    internal T AddScreen<T>(KrUIScreen.ScreenType screenType) where T : KrUIScreen, new()
    {
        SceneObject page = Object.AddChild(screenType.ToString());
        page.UiRect.Stretch();
        return page.Add<T>(screen => screen.screenType = screenType);
    }

    private void SetupScreens()
    {
        foreach (KrUIScreen screen in Object.GetAllInChildren<KrUIScreen>(includeInactive: true))
        {
            if (screens.TryAdd(screen.screenType, screen)) screen.SetupScreen(this);
            else Log.Warning($"Menu already contains screen with ScreenType: {screen.screenType}", screen);
        }
    }

    public virtual KrUIScreen GetScreen(KrUIScreen.ScreenType screenType) => screens[screenType];

    /// <summary>Opens at the default screen.</summary>
    [Unused]
    public virtual void OpenMenu(MenuParams menuParams)
    {
        KrUIScreen? wanted = currentScreenSet ? currentScreen : defaultScreen;
        if (wanted) OpenMenu(menuParams, wanted.screenType);
        else Log.Error("No screen specified and no default screen found!", this);
    }

    public virtual void OpenMenu(MenuParams menuParams, KrUIScreen.ScreenType screenType)
    {
        // Whoever comes back later begins anew: the button that led out last time may be the one that leaves the game.
        if (!isOpen) BeginAnew();
        if (menuParams.Has(MenuParams.PauseGame)) pausedGame |= KrAdministration.SetGamePaused(true);
        if (menuParams.Has(MenuParams.DisableHUD)) KrUIManager.ShowHUD(false);
        if (menuParams.Has(MenuParams.DisableCamera)) disabledCamera |= SwitchCamera(false);
        IsOpen = true;
        ShowScreen(screenType);
    }

    /// <summary>Opens again what the player comes from. Null for the driver's seat.</summary>
    public Action? WayBack { get; private set; }

    /// <summary>For a player who comes from somewhere else than the driver's seat. Called when the menu is open.</summary>
    public void LeadBackTo(Action? returning)
    {
        WayBack = returning;
        firstScreen = currentScreen ? currentScreen.screenType : KrUIScreen.ScreenType.None;
    }

    /// <summary>Opens this menu again as told. From the page with which the player began, it leads on to where he came from.</summary>
    public Action WayThrough(Action open)
    {
        Action? before = WayBack;
        KrUIScreen.ScreenType first = firstScreen;
        return () =>
        {
            open();
            WayBack = before;
            firstScreen = first;
        };
    }

    /// <summary>Goes to another screen of this menu, or refreshes the one that is shown. False when there is none of this type.</summary>
    public virtual bool ShowScreen(KrUIScreen.ScreenType screenType)
    {
        if (currentScreenSet && currentScreen && currentScreen.screenType == screenType)
        {
            currentScreen.RefreshScreen(immediate: true);
            return true;
        }
        if (!screens.TryGetValue(screenType, out KrUIScreen? wanted))
        {
            Log.Warning($"Menu doesn't contain screen with ScreenType: {screenType}", this);
            return false;
        }
        CloseCurrentScreen();
        CurrentScreen = wanted;
        wanted.ActivateScreen(true);
        if (buttonShowScreenInfo) buttonShowScreenInfo.SetActive(HasScreenInfo);
        return true;
    }

    /// <summary>Forgets where the player was on each page.</summary>
    protected void BeginAnew()
    {
        foreach (KrUIScreen screen in screens.Values) screen.BeginAnew();
    }

    public void CloseCurrentScreen()
    {
        if (!currentScreenSet) return;
        if (currentScreen) currentScreen.ActivateScreen(false);
        if (labelHeaderInfo) labelHeaderInfo.Content = "";
        currentScreenSet = false;
    }

    public virtual void CloseMenu(bool enableHUD)
    {
        CloseCurrentScreen();
        if (enableHUD) KrUIManager.ShowHUD(true);
        if (disabledCamera) SwitchCamera(true);
        if (pausedGame) KrAdministration.SetGamePaused(false);
        disabledCamera = pausedGame = false;
        WayBack = null;
        KrMemoryManager.CleanGarbageWithLimit();
        if (KrUIManager.LegendPanel) KrUIManager.LegendPanel.DisableLegend();
        IsOpen = false;
    }

    /// <summary>Switches the main camera on or off; true if that changed anything.</summary>
    private static bool SwitchCamera(bool on) => KrCameraManager.Instance && KrCameraManager.Instance.EnableMainCamera(on);

    /// <summary>A menu that is faded out takes no presses.</summary>
    public virtual void FadeMenu(bool show, bool instant)
    {
        if (!hasFadeAnimation) return;
        fadeGroup!.Interactable = fadeGroup.BlocksPointer = show;
        fadeAnimation!.StartAnimation(show ? KrUIAnimation.State.Default : KrUIAnimation.State.Disabled, instant);
    }

    /// <summary>Explains the current screen, if there is a text for it.</summary>
    public virtual void ShowScreenInfo()
    {
        if (HasScreenInfo) KrUIWindowController.ShowConfirmWindow(KrTextManager.GetTranslation(InfoOf(currentScreen!.screenType)));
    }

    /// <summary>A setting explains itself; anything else that is selected leaves it to the page.</summary>
    public void Explain()
    {
        SceneObject? selected = EventSystem.Current!.Selected;
        if (selected && selected.Get<KrUISettingsEntry>() is { } setting && setting.HasInfo) setting.ShowInfo();
        else ShowScreenInfo();
    }

    public virtual void OnControllerHelpButton() => Explain();

    /// <summary>The right trigger does what the screen offers besides.</summary>
    public void OnControllerTrigger() { if (currentScreen is IScreenAction screen) screen.Act(); }

    /// <summary>What going back means in this menu.</summary>
    public virtual void OnBackButton() { }

    /// <summary>To the screen above, or out of the menu. Whoever was led to a screen from elsewhere leaves by the same way.</summary>
    protected void ReturnOrLeave()
    {
        Action? returning = WayBack;
        bool isLeaving = returning is not null && currentScreen && currentScreen.screenType == firstScreen;
        if (!isLeaving && currentScreen && currentScreen.ShowPreviousScreen()) return;
        CloseMenu(enableHUD: true);
        returning?.Invoke();
    }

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
