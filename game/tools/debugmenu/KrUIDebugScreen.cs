namespace Kr.UI;

/// <summary>One page of the developers' menu.</summary>
public abstract class KrUIDebugScreen : KrUIScreen
{
    public string screenHeader = "HEADER";

    /// <summary>The list that the right stick scrolls while the page is open; null for a page that stands still.</summary>
    private KrUIScrollRect? scrolled;

    protected KrUIDebugMenu DebugMenu => (KrUIDebugMenu)menu;

    /// <summary>What the menu leaves free for its pages.</summary>
    protected static Area PagePlace => KrUIDebugMenu.PagePlace;

    public override void OpenScreen()
    {
        DebugMenu.screenHeader.Content = screenHeader;
        base.OpenScreen();
    }

    /// <summary>A tab that was clicked is no place to begin with next time: A would press it.</summary>
    public override void DeactivateNavigation()
    {
        base.DeactivateNavigation();
        if (LastActiveNavigationElement && !LastActiveNavigationElement.Transform.IsChildOf(Transform)) LastActiveNavigationElement = null;
    }

    /// <summary>Call it on opening: never hears the stick twice.</summary>
    protected void ScrollWithStick(KrUIScrollRect view)
    {
        StopScrolling();
        scrolled = view;
        KrInputManager.Instance.OnRightStick += Scroll;
    }

    protected void StopScrolling()
    {
        if (KrInputManager.Instance) KrInputManager.Instance.OnRightStick -= Scroll;
    }

    private void Scroll(Vector2 stick)
    {
        if (scrolled) scrolled.Scroll(stick * (KrUIManager.Instance.ControllerScrollSpeed * Clock.UnscaledDelta));
    }
}
