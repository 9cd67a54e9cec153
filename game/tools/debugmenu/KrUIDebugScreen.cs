namespace Kr.UI;

/// <summary>One page of the developers' menu.</summary>
public abstract class KrUIDebugScreen : KrUIScreen
{
    private const float LineHeight = 60;

    public string screenHeader = "HEADER";

    protected KrUIDebugMenu DebugMenu => (KrUIDebugMenu)menu;

    /// <summary>What the menu leaves free for its pages.</summary>
    protected static Area PagePlace => KrUIDebugMenu.PagePlace;

    /// <summary>The list that the right stick scrolls; null for a page that stands still.</summary>
    protected virtual KrUIScrollRect? ScrolledList => null;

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

    internal void Scroll(Vector2 stick)
    {
        KrUIScrollRect? list = ScrolledList;
        if (list) list.Scroll(stick * (KrUIManager.Instance.ControllerScrollSpeed * LineHeight * Clock.UnscaledDelta));
    }
}
