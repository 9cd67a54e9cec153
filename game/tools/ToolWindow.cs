namespace Kr.UI;

/// <summary>
/// Put on a window of the developers' that covers the game: while it is open the game waits, and mouse, keys and gamepad stay with the
/// window. Escape and B close the one that was opened last, before they reach anything behind it.
/// </summary>
public sealed class ToolWindow : KrBehaviour
{
    private static readonly List<ToolWindow> open = [];
    private static bool hasPaused;

    private Action close = null!;
    private Selectable start = null!;

    /// <summary>One of them is open.</summary>
    public static bool HoldsGame => Top;

    [AliveOrNull] internal static ToolWindow? Top => open.FindLast(static tool => tool);

    /// <summary>Add it while the window is hidden.</summary>
    /// <param name="start">Where keys and gamepad begin.</param>
    public static void Put(SceneObject window, Selectable start, Action close) => window.Add<ToolWindow>(tool =>
    {
        tool.start = start;
        tool.close = close;
    });

    /// <summary>False when none is open.</summary>
    internal static bool CloseTop()
    {
        ToolWindow? top = Top;
        if (!top) return false;
        top!.close();
        return true;
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!HoldsGame && KrUIManager.ActiveMenu && KrUIManager.ActiveMenu.CurrentScreen)
            KrUIManager.ActiveMenu.CurrentScreen.DeactivateNavigation();
        open.Add(this);
        hasPaused |= KrAdministration.SetGamePaused(true);
        KrUIManager.LeadToFront();
        start.Select();
    }

    protected override void OnDisable()
    {
        open.Remove(this);
        KrUIManager.LeadToFront();
        if (!HoldsGame)
        {
            if (hasPaused) KrAdministration.SetGamePaused(false);
            hasPaused = false;
            KrUIManager.ReactivateControllerNavigation();
        }
        base.OnDisable();
    }
}
