/*
 * Decides which change log rows are visible and gathers their records, in their old order, in
 * filteredEntries. AddFilter, RemoveFilter and UpdateFilter change filterList and filterUIElements
 * together, so that one index serves both. FilterHasChanged then runs the chain of filters over
 * the records; AddFilter doesn't call it, while the other two do so at their end.
 */
namespace Kr.UI;

// Which records are shown. Each filter joins its result to that of the filters before it.
public sealed partial class KrUIChangeLogWindow
{
    private readonly List<KrChangeLogEntry> filteredEntries = [];
    private readonly List<KrChangeLogFilter> filterList = [];
    private readonly List<KrUIChangeLogFilter> filterUIElements = [];
    private List<KrChangeLogFilterPreset> filterPresets = [];
    /// <summary>
    /// While false, records pass without the chain being run.
    /// </summary>
    private bool filterEnabled;

    internal IReadOnlyList<KrChangeLogEntry> FilteredEntries => filteredEntries;

    public void FilterHasChanged()
    {
        filteredEntries.Clear();
        for (int i = 0; i < uiEntryElements.Count; i++)
        {
            // The running value starts at true and goes through the filters in list order, so a
            // third filter receives the joined result of the first two.
            bool isShown = !filterEnabled || filterList.Aggregate(true, (value, filter) => filter.Evaluate(value, changeLogEntries[i]));
            uiEntryElements[i].Object.SetActive(isShown);
            if (isShown) filteredEntries.Add(changeLogEntries[i]);
        }
        if (currentSpot >= filteredEntries.Count) currentSpot = filteredEntries.Count - 1;
    }

    public void AddFilter(KrChangeLogFilter filter)
    {
        filterList.Add(filter);
        KrUIChangeLogFilter row = KrUIChangeLogFilter.Build(filterRows, this);
        row.SetData(filter, filterList.Count);
        filterUIElements.Add(row);
        if (filterList.Count == 1) row.HideLogicOperator();
        filterEnabled = true;
    }

    public void RemoveFilter(int id)
    {
        int index = filterList.FindIndex(filter => filter.id == id);
        // An id that isn't in the list changes nothing.
        if (index < 0) return;
        filterList.RemoveAt(index);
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
        // A preset without filters switches the chain off, and all records show.
        filterEnabled = filterList.Count > 0;
        FilterHasChanged();
    }
}
