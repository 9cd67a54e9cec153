/*
 * Lists change log records, narrows them by filters and sends the free camera from one record's
 * place to the next. Open creates the single window on first use: Init builds the controls, reads
 * the delivered file and hides the window, and Show makes the rows when there are none yet. Row i
 * of uiEntryElements belongs to record i of changeLogEntries, and FilterHasChanged relies on that
 * to show or hide rows and to refill filteredEntries. The Next and Previous buttons walk through
 * filteredEntries from currentSpot, and GotoPosition moves the camera, shrinks the window and
 * marks the row.
 */
namespace Kr.UI;

/// <summary>Shows the makers of the game what has changed, and flies the free camera to where it can be seen.</summary>
public sealed class KrUIChangeLogWindow : KrBehaviour
{
    /// <summary>Metres from which a place is looked at.</summary>
    private const float ViewDistance = 50;
    /// <summary>
    /// Added on top of the 50 to the side: the camera ends about 58.3 away (the root of 50² + 30²)
    /// and looks down at roughly 31 degrees.
    /// </summary>
    private const float ViewHeight = 30;
    private const float FilterListHeight = 190, Gap = 16, NarrowButton = 110, PresetWidth = 420;
    private const byte HighlightOpacity = 127;

    /// <summary>The delivered text that is read.</summary>
    private const string filename = "ChangeLog";

    private static KrUIChangeLogWindow? instance;

    private readonly List<KrUIChangeLogEntry> uiEntryElements = [];
    private List<KrChangeLogEntry> changeLogEntries = [];
    private ScrollView list = null!;
    private ScrollView filterRows = null!;
    private Dropdown presetChoice = null!;
    private SceneObject content = null!;
    private Image background = null!;
    private Button maximizeButton = null!, closeButton = null!;
    /// <summary>
    /// FillData does nothing until dataLoadSuccess is true, which comes from a good read in Init or
    /// from Fill.
    /// </summary>
    private bool dataLoadSuccess, isMinimized;

    /// <summary>The record in <see cref="filteredEntries"/> that the camera was last sent to.</summary>
    private int currentSpot = -1;

    private readonly List<KrChangeLogEntry> filteredEntries = [];
    private readonly List<KrChangeLogFilter> filterList = [];
    private readonly List<KrUIChangeLogFilter> filterUIElements = [];
    private List<KrChangeLogFilterPreset> filterPresets = [];
    private bool filterEnabled;

    /// <summary>Opens the window, and makes it the first time.</summary>
    public static void Open()
    {
        if (!instance) instance = Create();
        instance!.Show();
    }

    internal static KrUIChangeLogWindow Create()
    {
        var window = KrUIRootElement.NewCanvas("Change log", KrUILayer.Windows).Add<KrUIChangeLogWindow>();
        window.Init();
        return window;
    }

    public override void Init()
    {
        background = Kit.Backdrop(Object); // first: all else lies on it
        background.Color = KrUIHelper.COLOR_BLACK_50;
        // Must come before LoadData's rows are ever shown and before ToolWindow.Put, which needs
        // the closeButton made here.
        Build(Kit.On(Object));
        dataLoadSuccess = LoadData(ReadFile());
        Object.SetActive(false);
        ToolWindow.Put(Object, closeButton, Close);
    }

    public void Show()
    {
        Object.SetActive(true);
        // Rows are kept when the window closes, so a later opening finds them and doesn't add them
        // twice.
        if (uiEntryElements.Count == 0) FillData();
    }

    /// <summary>
    /// Only hides the window: filters, rows and the minimized state are still there at the next
    /// opening. If the free camera is on and there is a HUD, the HUD then sets up its camera
    /// control.
    /// </summary>
    public void Close()
    {
        Object.SetActive(false);
        bool isFlying = KrCameraManager.Instance && KrCameraManager.Instance.DebugCameraActive;
        if (isFlying && KrUIHUDController.Instance) KrUIHUDController.Instance.SetupFPSCameraControl();
    }

    /// <summary>Takes the records over from a text. False, and an entry in the log, when it is none of ours.</summary>
    internal bool LoadData(string? json)
    {
        filteredEntries.Clear();
        changeLogEntries = [];
        // Stands at index 0 ahead of the delivered presets, so a position in the dropdown is also
        // the position in filterPresets. It is there even when reading fails.
        filterPresets = [new KrChangeLogFilterPreset { title = "None" }];
        // A missing file arrives as null from ReadFile and takes the same way out as a text that
        // Read can't use.
        if (json is null || KrChangeLogData.Read(json) is not { } data)
        {
            Log.Error("COULD NOT LOAD ASSET");
            return false;
        }
        changeLogEntries.AddRange(data.changeLogEntries);
        filterPresets.AddRange(data.changeLogFilterPresets);
        return true;
    }

    /// <summary>Shows other records than the delivered ones.</summary>
    internal void Fill(IReadOnlyList<KrChangeLogEntry> records)
    {
        // The records are copied into a new list, so a later change to the caller's list doesn't
        // shift the rows.
        changeLogEntries = [.. records];
        // Lets FillData go on even if the delivered file could not be read.
        dataLoadSuccess = true;
        FillData();
    }

    public void FillData()
    {
        if (!dataLoadSuccess) return;
        presetChoice.Options = [.. filterPresets.Select(static preset => preset.title)];
        // Rows are appended in record order; starting from an empty list, this is what pairs row i
        // with record i.
        foreach (KrChangeLogEntry record in changeLogEntries)
        {
            KrUIChangeLogEntry row = KrUIChangeLogEntry.Build(list, this);
            row.SetData(record);
            uiEntryElements.Add(row);
        }
        // Needed even without filters, since this call is what puts the records into
        // filteredEntries.
        FilterHasChanged();
    }

    /// <summary>Makes room for the world, and flies the free camera to a record.</summary>
    public void GotoPosition(Vector3 position, Color color, long id)
    {
        // Only shrinks, never restores: going from spot to spot leaves the window small.
        if (!isMinimized) ToggleWindowSize();
        KrCameraManager cameras = KrCameraManager.Instance;
        if (!cameras.DebugCameraActive) cameras.ToggleDebugCamera();
        // A random whole number of degrees from 0 to 359 about the vertical axis, so the same
        // record may be seen from another side each time.
        Vector3 aside = Vector3.Transform(Vector3.UnitZ * ViewDistance, Turn.Euler(0, Random.Shared.Next(360), 0));
        Transform view = cameras.CameraTransform!;
        view.Position = position + aside + Vector3.UnitY * ViewHeight;
        view.LookAt(position);
        // Called after the view has been placed and turned, so that the free camera goes on from
        // this new direction.
        cameras.UpdateDebugRotationValues();
        // Gives -1 when the record is filtered out; Next then starts at the first shown record and
        // Previous does nothing.
        currentSpot = filteredEntries.FindIndex(record => record.id == id);
        HighlightElement(id);
    }

    public void MoveToNextSpot()
    {
        // The search may start at Count, where FindIndex finds nothing: with 5 records and spot 4
        // it starts at 5, returns -1 and the camera stays. There is no wrap to the beginning.
        int next = filteredEntries.FindIndex(Math.Max(currentSpot + 1, 0), static record => record.hasLocation);
        if (next >= 0) Goto(filteredEntries[next]);
    }

    public void MoveToPrevSpot()
    {
        // At 0 there is nothing earlier, and FindLastIndex would throw for a start of -1. From
        // spot 3, the search runs over 2, 1 and 0.
        if (currentSpot <= 0) return;
        int last = filteredEntries.FindLastIndex(currentSpot - 1, static record => record.hasLocation);
        if (last >= 0) Goto(filteredEntries[last]);
    }

    public void HighlightElement(long id)
    {
        // Goes through all rows, hidden ones too, so the mark of the former record is wiped in the
        // same pass.
        foreach (KrUIChangeLogEntry row in uiEntryElements)
            row.overlay.Color = row.EntryData.id == id
                ? KrUIHelper.COLOR_GREEN with { A = HighlightOpacity }
                : KrUIHelper.COLOR_TRANSPARENT;
    }

    /// <summary>Only the buttons stay, so that the world can be seen, or all comes back.</summary>
    public void ToggleWindowSize()
    {
        isMinimized = !isMinimized;
        // The bar with its buttons is built outside this group and therefore stays.
        content.SetActive(!isMinimized);
        background.Color = isMinimized ? KrUIHelper.COLOR_TRANSPARENT : KrUIHelper.COLOR_BLACK_50;
        maximizeButton.Object.GetInChildren<Text>()!.Content = isMinimized ? "<" : ">";
    }

    private static string? ReadFile()
    {
        string path = Path.Combine(Folders.Delivered, filename + ".json");
        return File.Exists(path) ? File.ReadAllText(path) : null;
    }

    private void Goto(KrChangeLogEntry record) => GotoPosition(record.Location, record.GetColor(), record.id);

    private void Build(Kit kit)
    {
        // Each cut takes a strip off the area and leaves the rest for the next, so the order of
        // these lines is the layout. Strips cut from the right run leftwards: Close, the size
        // button, Next, Previous.
        Area place = Kit.Page;
        Area bar = place.CutTop(Kit.ButtonHeight, Gap);
        closeButton = kit.Button(bar.CutRight(NarrowButton * 2, Gap), "Close", Close);
        maximizeButton = kit.Button(bar.CutRight(NarrowButton, Gap), ">", ToggleWindowSize);
        kit.Button(bar.CutRight(NarrowButton * 2, Gap), "Next", MoveToNextSpot);
        kit.Button(bar.CutRight(NarrowButton * 2, Gap), "Previous", MoveToPrevSpot);
        Kit inside = kit.Group(place, "Content");
        content = inside.Parent;
        Area choices = place.CutTop(Kit.ButtonHeight, Gap);
        // Holds a single entry until FillData puts in the titles of the presets.
        presetChoice = inside.Choice(choices.CutLeft(PresetWidth, Gap), ["None"], 0, UpdateFilter);
        inside.Button(choices.CutLeft(PresetWidth, Gap), "Add a filter", () => AddFilter(new KrChangeLogFilter()));
        filterRows = inside.List(place.CutTop(FilterListHeight, Gap));
        list = inside.List(place);
    }

    // Which records are shown. Each filter joins its result to that of the filters before it.

    internal IReadOnlyList<KrChangeLogEntry> FilteredEntries => filteredEntries;

    public void FilterHasChanged()
    {
        // Built anew each time, so filteredEntries keeps the order of changeLogEntries.
        filteredEntries.Clear();
        for (int i = 0; i < uiEntryElements.Count; i++)
        {
            bool isShown = !filterEnabled || filterList.Aggregate(true, (value, filter) => filter.Evaluate(value, changeLogEntries[i]));
            uiEntryElements[i].Object.SetActive(isShown);
            if (isShown) filteredEntries.Add(changeLogEntries[i]);
        }
        // The spot is an index, so it must stay inside the shortened list: with spot 4 and 3
        // records left it becomes 2, and with none left -1. MoveToNextSpot relies on this, as
        // FindIndex throws for a start beyond Count.
        if (currentSpot >= filteredEntries.Count) currentSpot = filteredEntries.Count - 1;
    }

    public void AddFilter(KrChangeLogFilter filter)
    {
        filterList.Add(filter);
        KrUIChangeLogFilter row = KrUIChangeLogFilter.Build(filterRows, this);
        // The filter is already in the list, so Count is its position from 1.
        row.SetData(filter, filterList.Count);
        filterUIElements.Add(row);
        if (filterList.Count == 1) row.HideLogicOperator();
        filterEnabled = true;
    }

    public void RemoveFilter(int id)
    {
        int index = filterList.FindIndex(filter => filter.id == id);
        if (index < 0) return;
        filterList.RemoveAt(index);
        // The row at this index belongs to the filter just removed, because both lists grow and
        // shrink together.
        filterUIElements[index].Object.Destroy();
        filterUIElements.RemoveAt(index);
        filterEnabled = filterList.Count > 0;
        FilterHasChanged();
    }

    /// <summary>Takes the filters of a preset in place of all others.</summary>
    public void UpdateFilter(int presetIndex)
    {
        filterList.Clear();
        foreach (KrUIChangeLogFilter row in filterUIElements) row.Object.Destroy();
        filterUIElements.Clear();
        foreach (KrChangeLogFilter filter in filterPresets[presetIndex].filterList) AddFilter(filter);
        filterEnabled = filterList.Count > 0;
        // One evaluation after the loop serves all the filters that were added.
        FilterHasChanged();
    }
}
