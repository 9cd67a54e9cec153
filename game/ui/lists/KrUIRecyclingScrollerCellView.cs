namespace Kr.UI;

/// <summary>One place of a long list. It shows one item after the other, as they come into sight.</summary>
public abstract class KrUIRecyclingScrollerCellView : KrBehaviour
{
    /// <summary>Cells with the same identifier can stand in for one another.</summary>
    public string cellIdentifier = "";
    public KrUIRecyclingScroller scroller = null!;
    public int cellIndex, dataIndex;
    public bool active;

    /// <summary>The item has changed.</summary>
    public virtual void RefreshCellView() { }

    [Unused] public virtual void SetActive(bool active) { }

    public virtual void NotifyScrolling(bool scrolling) { }
}
