namespace Kr.UI;

/// <summary>A screen that shows its items as a row of cards.</summary>
public abstract class KrUICardsScreen<T> : KrUIScreen, IKrUIRecyclingScrollerDelegate where T : class
{
    public const float Gap = 24;

    protected readonly List<T> items = [];
    private T? lastSelected;

    /// <summary>The width of this screen's cards.</summary>
    protected abstract float CellWidth { get; }

    /// <summary>Four cards in sight and one beyond the edge.</summary>
    protected const int CardsAhead = 5;

    public KrUIRecyclingScroller Scroller { get; private set; } = null!;

    /// <summary>Builds the row of cards. The place must be a whole number of cards wide, so that none is cut off.</summary>
    protected void BuildCards(Kit kit, Area place)
    {
        Image view = kit.Plate(place, Color.Clear, 0, "Cards");
        ScrollView scroll = view.Object.Add<ScrollView>();
        view.Object.Add<Mask>();
        scroll.FollowsSelection = true;
        Scroller = view.Object.Add<KrUIRecyclingScroller>(s =>
        {
            s.scrollDirection = KrUIRecyclingScroller.ScrollDirectionEnum.Horizontal;
            s.spacing = Gap;
            s.spareCells = 1;
            s.padding = new Padding(FocusRoom);
            s.scrollerScrollingChanged = static (list, isMoving) => list.NotifiyActiveCellViews(isMoving);
        });
        Scroller.Init();
        Scroller.Delegate = this;
        // A notch of the wheel brings the next card.
        scroll.WheelStep = CellWidth + Gap;
        kit.RowBar(scroll, place.Inset(FocusRoom, 4));
    }

    /// <summary>Room around the cards for the frame of the selected one.</summary>
    protected const int FocusRoom = 12;

    public int GetNumberOfCells(KrUIRecyclingScroller scroller) => items.Count;

    public float GetCellViewSize(KrUIRecyclingScroller scroller, int dataIndex) => CellWidth;

    public abstract KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex);

    public override void OpenScreen()
    {
        Scroller.SetActive(true);
        base.OpenScreen();
    }

    public override void CloseScreen()
    {
        base.CloseScreen();
        Scroller.SetActive(false);
    }

    /// <summary>The card that keys or a gamepad have selected.</summary>
    [AliveOrNull] protected KrUICard<T>? SelectedCard => EventSystem.Current ? CardOf(EventSystem.Current.Selected) : null;

    private KrUICard<T>? CardOf(SceneObject? control)
    {
        if (control == null) return null;
        foreach (KrUIRecyclingScrollerCellView cell in Scroller.ActiveCellViews)
            if (control == cell.Object || control.Transform.IsChildOf(cell.Transform)) return (KrUICard<T>)cell;
        return null;
    }

    public override void DeactivateNavigation()
    {
        KrUICard<T>? card = SelectedCard;
        if (card) lastSelected = card.Item; // who leaves by another button comes back to the same card, too
        base.DeactivateNavigation();
    }

    /// <summary>A list begins with what the player needs now, and not with what was selected last time.</summary>
    internal override void BeginAnew()
    {
        base.BeginAnew();
        lastSelected = null;
    }

    /// <summary>The item to which the player comes back.</summary>
    protected virtual T? LastItem => lastSelected;

    /// <summary>Back to the last item. Its card may show another one by now.</summary>
    public override void ActivateNavigation()
    {
        if (LastItem is { } last && items.Contains(last) && !BeginsAt(last)) LastActiveNavigationElement = ButtonOf(last);
        base.ActivateNavigation();
    }

    private bool BeginsAt(T item)
    {
        KrUICard<T>? card = LastActiveNavigationElement ? CardOf(LastActiveNavigationElement.Object) : null;
        return card && card.Item == item;
    }

    /// <summary>The card of an item, which is scrolled into sight for it.</summary>
    protected Selectable? ButtonOf(T item)
    {
        int index = items.IndexOf(item);
        if (index < 0) return null;
        KrUIRecyclingScrollerCellView? cell = Scroller.GetCellViewWithDataIndex(index);
        if (!cell) Scroller.JumpToDataIndex(index);
        cell = Scroller.GetCellViewWithDataIndex(index);
        return cell ? ((KrUICard<T>)cell).Button : null;
    }
}
