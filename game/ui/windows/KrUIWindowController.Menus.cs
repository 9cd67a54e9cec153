namespace Kr.UI;

// The radial menu and the quick lists lie in the same layer as the windows.
public partial class KrUIWindowController
{
    /// <summary>Metres.</summary>
    private const float ReachOfMedals = 200;

    public KrUIContextMenu? contextMenu;
    public KrUIQuickSelection? quickSelection, locationQuickSelection;

    /// <summary>The list that is open.</summary>
    internal static KrUIQuickSelection? OpenSelection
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
        OpenSelection is { } open && open ? open.SelectionType : KrUIQuickSelection.QuickSelectionType.None;

    public static void OpenQuickSelection(List<KrUIQuickSelection.ItemData> items, KrUIQuickSelection.QuickSelectionType selectionType)
    {
        if (!Instance) return;
        CloseQuickSelection();
        (selectionType == KrUIQuickSelection.QuickSelectionType.Location
            ? Instance.locationQuickSelection
            : Instance.quickSelection)!.OpenSelection(items, selectionType);
    }

    public static void CloseQuickSelection()
    {
        if (OpenSelection is { } open && open) open.CloseSelection();
    }

    /// <summary>An instruction moves beside the list; a banner, which would lie on it, comes back when it has gone.</summary>
    internal void MakeWayForList(bool isOpen)
    {
        overlayWindow.MakeWay(isRingOpen: false);
        if (isOpen) accomplishmentWindow.Close(accomplishmentWindow.Requeue);
        else RestartPendingWindows();
    }

    /// <summary>The player presses something in the world that offers a menu.</summary>
    public static void PrepareContextMenu(Vector2 screenPosition, bool showLoadingAnimation)
    {
        if (!Instance || !Instance.contextMenu) return;
        Vector2 place = Instance.windowsRectTransform.FromScreen(screenPosition);
        Instance.contextMenu.SetupMenu(place.X, place.Y, showLoadingAnimation);
    }

    /// <summary>A medal has no menu: whoever presses one within reach has found it.</summary>
    public static void OpenContextMenu(IKrContextMenu provider)
    {
        if (!Instance || !Instance.contextMenu) return;
        if (IsBlack || KrAdministration.GameLoading)
        {
            CancelContextMenu(); // it would pause what goes on in the dark, where nobody could close it
            return;
        }
        if (provider is not KrCollectibleItem medal)
        {
            Instance.contextMenu.OpenMenu(provider);
            Instance.messageWindow.Place();
            Instance.overlayWindow.MakeWay(isRingOpen: true);
            Instance.accomplishmentWindow.Close(Instance.accomplishmentWindow.Requeue); // it would lie on the ring
            return;
        }
        CancelContextMenu();
        if (Vector3.Distance(medal.Position, KrCameraManager.CameraPositionBuffered) < ReachOfMedals) medal.OnDiscoverCollectible();
    }

    public static void CloseContextMenu() { if (Instance && Instance.contextMenu) Instance.contextMenu.CloseMenu(); }

    public static void CancelContextMenu()
    {
        if (Instance && Instance.contextMenu && Instance.contextMenu.CurrentState != KrUIContextMenu.State.Closed)
            Instance.contextMenu.CancelSetup();
    }

    /// <summary>The player looks at a ring of entries, which begins to go as soon as one is chosen.</summary>
    internal static bool IsRingOpen => Instance && Instance.contextMenu && !Instance.contextMenu.IsClosed;

    /// <summary>The same without the moment in which the player still presses on a thing to open its ring.</summary>
    internal static bool IsRingInUse => IsRingOpen && !Instance.contextMenu!.IsBeingSetUp;

    public static bool IsContextMenuOpen() => Instance && Instance.contextMenu && Instance.contextMenu.IsOpen;
}
