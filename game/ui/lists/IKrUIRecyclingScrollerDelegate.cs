namespace Kr.UI;

/// <summary>Knows what a long list shows.</summary>
public interface IKrUIRecyclingScrollerDelegate
{
    int GetNumberOfCells(KrUIRecyclingScroller scroller);

    /// <summary>The cell's length along the list.</summary>
    float GetCellViewSize(KrUIRecyclingScroller scroller, int dataIndex);

    /// <summary>A cell that shows this item, usually taken from <see cref="KrUIRecyclingScroller.GetCellView{T}"/>.</summary>
    KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex);
}
