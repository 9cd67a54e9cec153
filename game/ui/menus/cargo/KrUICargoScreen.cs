namespace Kr.UI;

/// <summary>A page with a card for each kind of cargo. Not more than one card is open at a time.</summary>
public abstract class KrUICargoScreen : KrUICardsScreen<KrCargoObject.CargoData>
{
    private KrUICardCargo? open;
    private float cardHeight;

    protected abstract IReadOnlyList<CargoWay> FindWays(KrCargoObject.CargoData cargo);

    /// <summary>A screen gives its cards what they need.</summary>
    protected virtual void Prepare(KrUICardCargo card) { }

    protected void BuildCargoCards(Kit kit, Area place)
    {
        cardHeight = place.Height;
        BuildCards(kit, new(place.X - FocusRoom, place.Y - FocusRoom, place.Width + 2 * FocusRoom, place.Height + 2 * FocusRoom));
    }

    public override KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        KrUICardCargo card = scroller.GetCellView("cargo", MakeCard);
        card.SetItem(items[dataIndex]);
        return card;
    }

    private KrUICardCargo MakeCard(SceneObject parent)
    {
        KrUICardCargo card = KrUICardCargo.Build(parent, CellWidth, cardHeight);
        card.FindWays = FindWays;
        card.Opened = KeepOnly;
        Prepare(card);
        return card;
    }

    private void KeepOnly(KrUICardCargo card)
    {
        if (open && open != card) open.ClosePanel();
        open = card;
    }

    /// <summary>Lists the cargo anew and stays where the player was.</summary>
    protected void ShowAgain(IEnumerable<KrCargoObject.CargoData> cargo, float from)
    {
        items.Clear();
        items.AddRange(cargo);
        Scroller.ReloadData(from);
        NavigationStartElement = Scroller.ActiveCellViews is [KrUICardCargo first, ..] ? first.Button : null;
    }

    /// <summary>After a trade the open card shows what is true now.</summary>
    protected void RefreshCards()
    {
        foreach (KrUIRecyclingScrollerCellView cell in Scroller.ActiveCellViews) cell.RefreshCellView();
    }

    public override bool HandleControllerBackButton() => CloseCard();

    public override bool HandleAndroidBackButton() => CloseCard();

    private bool CloseCard()
    {
        if (!open || !open.IsPanelOpen) return false;
        open.ClosePanel();
        return true;
    }
}
