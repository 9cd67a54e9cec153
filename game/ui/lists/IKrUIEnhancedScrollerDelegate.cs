namespace Kr.UI;

/// <summary>Knows what a long list shows.</summary>
public interface IKrUIEnhancedScrollerDelegate
{
    int GetNumberOfCells(KrUIEnhancedScroller scroller);

    /// <summary>The cell's length along the list.</summary>
    float GetCellViewSize(KrUIEnhancedScroller scroller, int dataIndex);

    /// <summary>A cell that shows this item, usually taken from <see cref="KrUIEnhancedScroller.GetCellView{T}"/>.</summary>
    KrUIEnhancedScrollerCellView GetCellView(KrUIEnhancedScroller scroller, int dataIndex, int cellIndex);
}
