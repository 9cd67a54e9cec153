/*
 * Turns the scroll position into a set of live cells. Resize measures the items through the
 * delegate, sizes the container, recycles the old cells and sets the flag that OnLateUpdate reads.
 * RefreshActive then finds the range in view by binary search, recycles the cells outside it and
 * has the delegate supply the missing ones, which can take them from the pool through GetCellView.
 * Sizes and offsets run in parallel by cell index, and activeCells stays in rising order of cell
 * index without gaps.
 */
namespace Kr.UI;

// Which cells are in sight, and where each lies. A list that goes round holds its items several times over.
public sealed partial class KrUIRecyclingScroller
{
    /// <summary>
    /// An offset is where a cell ends, without the leading padding: three cells of 100 with a
    /// spacing of 10 give 100, 210 and 320.
    /// </summary>
    private readonly List<float> sizes = new(64), offsets = new(64);
    private readonly List<KrUIRecyclingScrollerCellView> activeCells = new(64), recycledCells = new(64);
    private int rounds = 1;

    /// <summary>Cells in sight. A list that goes round has more cells than items.</summary>
    public int StartCellViewIndex { get; private set; }

    public int EndCellViewIndex { get; private set; }

    /// <summary>
    /// Includes the spare cells beyond the edges. This is the live list, so a refresh changes it
    /// under whoever is walking through it.
    /// </summary>
    public IReadOnlyList<KrUIRecyclingScrollerCellView> ActiveCellViews => activeCells;

    private float Length => offsets.Count == 0 ? 0 : offsets[^1] + (IsUpright ? padding.Down : padding.Across);

    /// <summary>
    /// Folds the rounds of an endless list back onto the items: with 4 items, cell 14 shows item 2.
    /// Without items the guard avoids a division by zero.
    /// </summary>
    private int DataIndexOf(int cellIndex) => NumberOfCells is > 0 and int count ? cellIndex % count : cellIndex;

    private void Resize(bool keepPosition)
    {
        float before = scrollPosition;
        MeasureCells();
        container.SizeDelta = IsUpright ? new(ScrollRect.UiRect.Width, Length) : new(Length, ScrollRect.UiRect.Height);
        _RecycleAllCells();
        // Must follow MeasureCells, because the setter clamps to the new offsets.
        ScrollPosition = keepPosition ? before : loop ? loopFirstPosition : 0;
        // The setter leaves this flag alone when the position stays the same, yet the cells have
        // just been recycled and must come back.
        refreshes = true;
        ShowScrollbar();
    }

    /// <summary>
    /// Four items of 100 with a spacing of 10 make a total of 440. An endless list in a view of
    /// 1000 then gets 3 * 3 = 9 rounds, or 36 cells.
    /// </summary>
    private void MeasureCells()
    {
        sizes.Clear();
        offsets.Clear();
        int count = NumberOfCells;
        float total = 0;
        for (int i = 0; i < count; i++) total += source!.GetCellViewSize(this, i) + spacing;
        // Three equal rounds, each at least as long as the view, always leave one to jump to.
        rounds = loop && total > 0 ? 3 * Math.Max(1, (int)MathF.Ceiling(ScrollRectSize / total)) : 1;
        float end = 0;
        for (int i = 0; i < rounds * count; i++)
        {
            float size = source!.GetCellViewSize(this, i % count);
            sizes.Add(size);
            offsets.Add(end += size + (i > 0 ? spacing : 0));
        }
        SetLoopPositions();
    }

    public float GetScrollPositionForCellViewIndex(int cellViewIndex, CellViewPositionEnum position)
    {
        // The first cell starts at 0 and not after the leading padding, so that the padding is
        // seen as well.
        if (offsets.Count == 0 || cellViewIndex < 1 && position == CellViewPositionEnum.Before) return 0;
        if (cellViewIndex >= offsets.Count) return offsets.Count > 1 ? offsets[^2] : 0;
        return LeadingPadding + (position == CellViewPositionEnum.After ? offsets[cellViewIndex] : offsets[cellViewIndex - 1] + spacing);
    }

    /// <summary>The scroll position of an item. In an endless list this is the item's copy in the middle round.</summary>
    public float GetScrollPositionForDataIndex(int dataIndex, CellViewPositionEnum position) =>
        GetScrollPositionForCellViewIndex(dataIndex + rounds / 3 * NumberOfCells, position);

    /// <summary>The first cell that ends at or after the position.</summary>
    public int GetCellViewIndexAtPosition(float position)
    {
        // A position in the gap between two cells finds the later one, and a position past the end
        // finds the last cell.
        int start = 0, end = Math.Max(0, offsets.Count - 1);
        while (start < end)
        {
            int middle = (start + end) / 2;
            if (position <= offsets[middle] + LeadingPadding) end = middle;
            else start = middle + 1;
        }
        return start;
    }

    private void RefreshActive()
    {
        refreshes = false;
        if (offsets.Count == 0) return;
        // Comes before the search, since it may move scrollPosition by a whole round.
        if (loop) StayInTheMiddle();
        int start = GetCellViewIndexAtPosition(scrollPosition), end = GetCellViewIndexAtPosition(scrollPosition + ScrollRectSize);
        if (activeCells.Count > 0 && start == StartCellViewIndex && end == EndCellViewIndex) return;
        int from = Math.Max(0, start - spareCells);
        int to = Math.Min(offsets.Count - 1, end + spareCells);
        // Recycling goes first so that the cells added below can reuse these. It runs backwards
        // because Recycle shortens the list.
        for (int i = activeCells.Count - 1; i >= 0; i--)
            if (activeCells[i].cellIndex < from || activeCells[i].cellIndex > to) Recycle(activeCells[i]);
        // With no cell left, the first loop fills the whole range and the second does nothing:
        // from 2 to 6 it puts 6, 5, 4, 3, 2 in front, which ends in rising order.
        int first = activeCells.Count == 0 ? to + 1 : activeCells[0].cellIndex;
        int last = activeCells.Count == 0 ? to : activeCells[^1].cellIndex;
        for (int i = first - 1; i >= from; i--) AddCell(i, 0);
        for (int i = last + 1; i <= to; i++) AddCell(i, activeCells.Count);
        StartCellViewIndex = start;
        EndCellViewIndex = end;
    }

    private void AddCell(int cellIndex, int place)
    {
        int dataIndex = DataIndexOf(cellIndex);
        KrUIRecyclingScrollerCellView cell = source!.GetCellView(this, dataIndex, cellIndex);
        cell.cellIndex = cellIndex;
        cell.dataIndex = dataIndex;
        cell.active = true;
        cell.Transform.SetParent(container, keepWorld: false);
        cell.Transform.SiblingIndex = place;
        // The offset is the cell's end, so its size is taken off to get its start. Across the
        // scroll direction the cell keeps its own size and is centred.
        float at = LeadingPadding + offsets[cellIndex] - sizes[cellIndex], length = sizes[cellIndex];
        Vector2 own = cell.Object.UiRect.Size, room = container.Size;
        cell.Object.UiRect.Cover(IsUpright ? new((room.X - own.X) / 2, at, own.X, length) : new(at, (room.Y - own.Y) / 2, length, own.Y));
        activeCells.Insert(place, cell);
        cellViewVisibilityChanged?.Invoke(cell);
    }

    /// <summary>
    /// Listeners to cellViewWillRecycle still see the cell's indices; those to
    /// cellViewVisibilityChanged find them cleared. The cell is hidden by its inactive new parent.
    /// </summary>
    private void Recycle(KrUIRecyclingScrollerCellView cell)
    {
        cellViewWillRecycle?.Invoke(cell);
        activeCells.Remove(cell);
        recycledCells.Add(cell);
        cell.Transform.SetParent(recycledHome, keepWorld: false);
        cell.cellIndex = 0;
        cell.dataIndex = 0;
        cell.active = false;
        cellViewVisibilityChanged?.Invoke(cell);
    }

    /// <summary>A cell that is out of use, or a new one. The maker gets the object below which it builds.</summary>
    public T GetCellView<T>(string cellIdentifier, Func<SceneObject, T> make) where T : KrUIRecyclingScrollerCellView
    {
        for (int i = 0; i < recycledCells.Count; i++)
        {
            if (recycledCells[i].cellIdentifier != cellIdentifier) continue;
            // The cast holds only while an identifier stands for one type of cell.
            var found = (T)recycledCells[i];
            recycledCells.RemoveAt(i);
            return found;
        }
        T made = make(container.Object);
        made.cellIdentifier = cellIdentifier;
        made.scroller = this;
        return made;
    }

    /// <summary>Makes cells before they are needed, so that the list opens without a stop.</summary>
    public void MakeAhead<T>(string cellIdentifier, int count, Func<SceneObject, T> make) where T : KrUIRecyclingScrollerCellView
    {
        for (int i = 0; i < count; i++)
        {
            T made = make(container.Object);
            made.cellIdentifier = cellIdentifier;
            made.scroller = this;
            made.Transform.SetParent(recycledHome, keepWorld: false);
            recycledCells.Add(made);
        }
    }

    /// <summary>
    /// Refreshes first, so that a position set just before counts. Null when the item has no active
    /// cell.
    /// </summary>
    public KrUIRecyclingScrollerCellView? GetCellViewWithDataIndex(int dataIndex)
    {
        RefreshActive();
        return activeCells.Find(cell => cell.dataIndex == dataIndex);
    }

    public void NotifiyActiveCellViews(bool scrolling)
    {
        for (int i = 0; i < activeCells.Count; i++) activeCells[i].NotifyScrolling(scrolling);
    }

    public void _RecycleAllCells()
    {
        while (activeCells.Count > 0) Recycle(activeCells[0]);
        StartCellViewIndex = EndCellViewIndex = 0;
    }

    public void ClearActive() => Clear(activeCells);

    public void ClearRecycled() => Clear(recycledCells);

    private static void Clear(List<KrUIRecyclingScrollerCellView> cells)
    {
        foreach (KrUIRecyclingScrollerCellView cell in cells) cell.Object.DestroyNow();
        cells.Clear();
    }
}
