namespace Kr.UI;

/// <summary>A card of a list that can be selected: it shows one item after the other.</summary>
public abstract class KrUICard<T> : KrUIRecyclingScrollerCellView where T : class
{
    public T? Item { get; private set; }

    /// <summary>The whole card; keys and gamepad select it.</summary>
    public KrUICardButton Button { get; protected set; } = null!;

    public void SetItem(T item)
    {
        Item = item;
        RefreshCellView();
    }

    public override void NotifyScrolling(bool scrolling) => KrUIAutoScrollContent.PauseBelow(Object, scrolling);
}
