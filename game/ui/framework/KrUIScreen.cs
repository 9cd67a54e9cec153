using System.Collections;

namespace Kr.UI;

/// <summary>One page of a menu. It is filled when it opens and cleared when it closes.</summary>
public abstract partial class KrUIScreen : KrBehaviour
{
    public ScreenType screenType;

    /// <summary>A concrete screen may tell the game when it opens.</summary>
    public bool sendUIEvent;
    public KrUIEventArgs.KrUIEventType uiEventType = KrUIEventArgs.KrUIEventType.None;

    protected KrUIMenu menu = null!;

    private KrUIScreen? opener;

    /// <summary>The screen that the back button opens: the one that led here, otherwise the one above. If null, the menu decides.</summary>
    public KrUIScreen? PreviousScreen { get => opener ? opener : field; set; }

    /// <summary>The control that keys and gamepad begin with.</summary>
    public Selectable? NavigationStartElement { get; set; }

    /// <summary>The control that was selected when the screen closed.</summary>
    public Selectable? LastActiveNavigationElement { get; set; }

    /// <summary>Forgets where the player was when the menu was open the last time.</summary>
    internal virtual void BeginAnew() => LastActiveNavigationElement = null;

    public bool IsSelected { get; private set; }

    public bool IsOpen => IsSelected && menu.IsOpen;

    /// <summary>The menu has something to say about this screen, which is the current one.</summary>
    internal bool HasInfo => menu.HasScreenInfo;

    /// <summary>Keys or a gamepad are used, and nothing is in front of the screen: after a change something must be selected.</summary>
    protected bool NeedsSelection => IsOpen && EventSystem.ShowsFocus && !KrUIManager.ActiveWindow;

    /// <summary>Called once by the menu.</summary>
    public void SetupScreen(KrUIMenu menu)
    {
        if (screenType == ScreenType.None) Log.Warning("No ScreenType set for UIScreen!", this);
        this.menu = menu;
        Object.SetActive(false);
        InitScreen();
    }

    public abstract void InitScreen();

    /// <summary>Shows what there is now. Always follows <see cref="ClearScreen"/>.</summary>
    public abstract void FillScreen();

    public virtual void ClearScreen() { }

    public void ActivateScreen(bool enable)
    {
        if (IsSelected == enable) return;
        IsSelected = enable;
        if (enable)
        {
            Object.SetActive(true);
            OpenScreen();
        }
        else
        {
            opener = null;
            CloseScreen();
            Object.SetActive(false);
        }
    }

    public virtual void OpenScreen()
    {
        RefreshImmediate();
        BeginNavigation();
        if (sendUIEvent) KrEvents.UIEvent.Fire(this, new(uiEventType));
    }

    public virtual void CloseScreen()
    {
        ClearScreen();
        DeactivateNavigation();
    }

    public virtual void RefreshScreen(bool immediate)
    {
        if (immediate) RefreshImmediate();
        else StartRoutine(RefreshDelayed());
    }

    public virtual void RefreshImmediate()
    {
        ClearScreen();
        FillScreen();
    }

    public virtual IEnumerator RefreshDelayed()
    {
        ClearScreen();
        yield return null;
        RefreshImmediate(); // another wish of the same frame may have filled it already
    }

    /// <summary>Whoever goes back is done with the page: next time he doesn't begin on the button that led away.</summary>
    public virtual bool ShowPreviousScreen()
    {
        if (!PreviousScreen || !menu.ShowScreen(PreviousScreen.screenType)) return false;
        LastActiveNavigationElement = null;
        return true;
    }

    /// <summary>Goes to a screen from which the player comes back to this one, wherever it has its usual place.</summary>
    public void LeadTo(ScreenType screen)
    {
        KrUIScreen wanted = menu.GetScreen(screen);
        wanted.opener = this;
        wanted.BeginAnew();
        menu.ShowScreen(screen);
    }

    public void CloseMenu(bool enableHUD) => menu.CloseMenu(enableHUD);

    /// <summary>True when the screen has dealt with B itself.</summary>
    public virtual bool HandleControllerBackButton() => false;

    /// <summary>True when the screen has dealt with the back key itself.</summary>
    public virtual bool HandleAndroidBackButton() => false;

    /// <summary>For a screen that has just appeared. A window in front keeps the selection, and gives it back when it closes.</summary>
    protected void BeginNavigation()
    {
        if (!KrUIManager.ActiveWindow && !ToolWindow.HoldsGame) ActivateNavigation();
    }

    /// <summary>Selects what was selected last time, otherwise the start element, otherwise the leftmost control.</summary>
    public virtual void ActivateNavigation()
    {
        Selectable? element = CanSelect(LastActiveNavigationElement) ? LastActiveNavigationElement
            : CanSelect(NavigationStartElement) ? NavigationStartElement
            : NavigationStartElement = FindLeftmost();
        if (element && EventSystem.Current is { } system) system.BeginAt(element);
    }

    private static bool CanSelect(Selectable? element) => element && element.IsActiveAndEnabled && element.IsInteractable;

    private Selectable? FindLeftmost() => Object.GetAllInChildren<Selectable>()
        .OrderBy(static s => s.UiRect.Position.X)
        .FirstOrDefault(static s => s.IsReachedByKeys);

    public virtual void DeactivateNavigation()
    {
        EventSystem? system = EventSystem.Current;
        if (system == null) return;
        // By now the button that led away may be selected, or that of the next window. The player doesn't want to begin there next time.
        if (system.Selected && system.Selected.Transform.IsChildOf(Transform))
            LastActiveNavigationElement = system.Selected.Get<Selectable>();
        if (!system.IsSelecting) system.Select(null);
    }
}
