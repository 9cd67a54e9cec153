namespace Kr.UI;

// The radial menu and the quick lists lie in the same layer as the windows.
public partial class KrUIWindowController
{
    public KrUIContextMenu? contextMenu;
    public KrUIQuickSelection? quickSelection, locationQuickSelection;

    private static KrUIQuickSelection? OpenSelection
    {
        get
        {
            if (!Instance) return null;
            if (Instance.quickSelection && Instance.quickSelection.IsOpen) return Instance.quickSelection;
            return Instance.locationQuickSelection && Instance.locationQuickSelection.IsOpen ? Instance.locationQuickSelection : null;
        }
    }

    public static bool IsQuickSelectionActive() => OpenSelection;

    public static KrUIQuickSelection.QuickSelectionType ActiveQuickSelectionType() =>
        OpenSelection is { } open ? open.SelectionType : KrUIQuickSelection.QuickSelectionType.None;

    public static void CloseQuickSelection()
    {
        if (OpenSelection is { } open) open.CloseSelection();
    }
}
