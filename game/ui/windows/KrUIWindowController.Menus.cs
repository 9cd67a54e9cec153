namespace Kr.UI;

// The radial menu and the quick lists lie in the same layer as the windows.
public partial class KrUIWindowController
{
    public KrUIContextMenu? contextMenu;
    public KrUIQuickSelection? quickSelection, locationQuickSelection;

    private static IEnumerable<KrUIQuickSelection> OpenSelections => Instance
        ? new[] { Instance.quickSelection, Instance.locationQuickSelection }.Where(static s => s && s.IsOpen)!
        : [];

    public static bool IsQuickSelectionActive() => OpenSelections.Any();

    public static KrUIQuickSelection.QuickSelectionType ActiveQuickSelectionType() =>
        OpenSelections.FirstOrDefault() is { } open ? open.SelectionType : KrUIQuickSelection.QuickSelectionType.None;

    public static void CloseQuickSelection()
    {
        if (OpenSelections.FirstOrDefault() is { } open) open.CloseSelection();
    }
}
