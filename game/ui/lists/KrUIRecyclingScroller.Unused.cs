/*
 * Gives the range in sight as data indices, and refreshes or destroys cells in bulk.
 */
namespace Kr.UI;

// What the delivered game never uses.
public partial class KrUIRecyclingScroller
{
    [Unused] public int StartDataIndex => DataIndexOf(StartCellViewIndex);

    /// <summary>
    /// Can be below StartDataIndex in an endless list: with 4 items, cells 14 to 17 give 2 and 1.
    /// </summary>
    [Unused] public int EndDataIndex => DataIndexOf(EndCellViewIndex);

    [Unused]
    public void RefreshActiveCellViews()
    {
        for (int i = 0; i < activeCells.Count; i++) activeCells[i].RefreshCellView();
    }

    [Unused]
    public void ClearAll()
    {
        ClearActive();
        ClearRecycled();
    }
}
