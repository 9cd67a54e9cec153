/*
 * Shows one kind of cargo as a card with two sides in the same place: a face with picture and
 * figures, or a panel with a number of pieces and up to four ways to use them. Build makes the
 * controls once; RefreshCellView fills the face for the current Item. The toggle holds whether the
 * card is open, and its change runs ShowPanel, which asks FindWays and FindMost anew and keeps the
 * ways in offered. ShowWay, ShowPrices and Go read that list by index, so a pressed row does what
 * it showed. The owner sets the callbacks after Build.
 */
using System.Globalization;
using Kr.Localization;

namespace Kr.UI;

/// <summary>A kind of cargo: what it costs and how much the company has. Pressed, the card offers what can be done with it.</summary>
public sealed class KrUICardCargo : KrUICard<KrCargoObject.CargoData>, IControllerNavigationDelegate
{
    private const float PictureHeight = 270;
    private const float WayHeight = 110;
    private const float WayGap = 6;
    /// <summary>
    /// The rows are built once for this number; a fifth way in offered would get no row.
    /// </summary>
    private const int MostWays = 4;
    /// <summary>
    /// Upper end of the stepper, whatever FindMost gives.
    /// </summary>
    private const int MostPieces = 20;

    private readonly KrUIButton[] ways = new KrUIButton[MostWays];
    private readonly Text[] wayPrices = new Text[MostWays];
    private readonly Image[] wayIcons = new Image[MostWays];
    private Image picture = null!;
    private Image icon = null!;
    private KrUIStatusIcon badge = null!;
    private Text title = null!;
    private Text price = null!;
    private Text owned = null!;
    private Text resale = null!;
    private Text panelTitle = null!;
    private SceneObject panel = null!;
    private SceneObject face = null!;
    private Stepper amount = null!;
    private KrUIButton storeAll = null!;
    private KrUIToggle optionsToggle = null!;
    private KrUIText toggleText = null!;
    /// <summary>
    /// The ways as they were when the panel last opened. Empty until then, so ShowPrices does
    /// nothing if the stepper calls it earlier.
    /// </summary>
    private IReadOnlyList<CargoWay> offered = [];

    /// <summary>Gives what can be done with a kind of cargo now.</summary>
    public Func<KrCargoObject.CargoData, IReadOnlyList<CargoWay>> FindWays = static _ => [];

    /// <summary>Gives how many pieces can be chosen at most.</summary>
    public Func<KrCargoObject.CargoData, int> FindMost = static _ => MostPieces;

    /// <summary>Gives how many pieces the running mission still wants from here; the card says so.</summary>
    public Func<string, int> FindWanted = WantedCargo.CountToBring;

    /// <summary>Gives how many bought pieces wait outside, in the yard of this place; the card says so.</summary>
    public Func<string, int> FindWaiting = static _ => 0;

    /// <summary>What the card says while it is closed, such as "Buy".</summary>
    public KrText Caption = KrText.cargo_buy;

    /// <summary>Called when the card has opened, so that no other one stays open.</summary>
    public Action<KrUICardCargo>? Opened;

    /// <summary>Brings all pieces that stand about into the warehouse. Null where that is not offered.</summary>
    public Action<KrCargoObject.CargoData>? StoringAll;

    public bool IsPanelOpen => optionsToggle.IsOn;

    /// <summary>
    /// Button has to be set before Fill runs, because BuildToggle subscribes to its StateChanged.
    /// </summary>
    public static KrUICardCargo Build(SceneObject parent, float width, float height)
    {
        SceneObject made = parent.AddChild("Cargo");
        made.UiRect.Pin(new(0, 1), new(0.5f), Vector2.Zero, new(width, height));
        Image plate = made.Add<Image>();
        plate.Color = Palette.Ground;
        plate.Corner = Kit.Corner;
        KrUICardCargo card = made.Add<KrUICardCargo>();
        Kit kit = Kit.In(made);
        card.Button = kit.Pressable<KrUICardButton>(plate, () => card.ReveiveSubmit(new UiEvent()));
        card.Fill(kit, kit.Area);
        return card;
    }

    private void Fill(Kit kit, Area card)
    {
        // Cutting the toggle's strip shortens inside, so inside.Bottom then lies 16 above the
        // toggle. Face and panel both get the area from the card's top edge down to there, as only
        // one of them is shown at a time.
        Area inside = card.Inset(24, 24);
        BuildToggle(kit, inside.CutBottom(Kit.ButtonHeight, 16));
        Area above = card with { Height = inside.Bottom - card.Y };
        BuildFace(kit.Group(above, "Face"), above);
        BuildPanel(kit.Group(above, "Options"), above.Inset(24, 10));
        panel.SetActive(false);
    }

    /// <summary>
    /// The group itself is kept as face, so that ShowPanel can hide everything on it with one call.
    /// </summary>
    private void BuildFace(Kit kit, Area place)
    {
        face = kit.Parent;
        Area top = place.CutTop(PictureHeight, 18);
        picture = kit.Picture(null, top, Kit.Corner);
        picture.IsPointerTarget = false;
        icon = kit.Icon((Sprite?)null, top.MiddleX, top.MiddleY, 150, Palette.SoftText);
        badge = KrUIStatusIcon.Build(kit, top.X + 16, top.Y + 14);
        Area inside = place.Inset(24, 0);
        title = kit.Label(inside.CutTop(46, 12), "", Lettering.Heading, Palette.Text);
        price = kit.Pair(inside.CutTop(46), "x38_Icons_Money", KrText.cargo_price);
        resale = kit.Pair(inside.CutTop(46), "x50_Icons_UpkeepCost", KrText.cargo_resale);
        owned = kit.Pair(inside.CutTop(46), "x50_Icons_StoreCargo", KrText.cargo_owned);
        storeAll = kit.Button<KrUIButton>(inside.CutBottom(Kit.ButtonHeight), "", () => StoringAll?.Invoke(Item!));
        storeAll.Object.Name = "Store all";
    }

    private void BuildPanel(Kit kit, Area place)
    {
        panel = kit.Parent;
        panelTitle = kit.Label(place.CutTop(46, 6), "", Lettering.Heading, Palette.Text);
        amount = kit.Amount(place.CutTop(64, 12), 1, MostPieces, 1, _ => ShowPrices());
        amount.Object.Name = "Amount";
        // A way that reached down over the button that closes the card would be pressed by a double click.
        float height = MathF.Min(WayHeight, (place.Height + WayGap) / MostWays - WayGap);
        // With 400 left below the stepper a row is (400 + 6) / 4 - 6 = 95.5 high, and four rows
        // with three gaps fill exactly 400. From 458 on, the cap of 110 holds.
        for (int i = 0; i < MostWays; i++) BuildWay(kit, place.CutTop(height, WayGap), i);
    }

    private void BuildWay(Kit kit, Area row, int index)
    {
        Image plate = kit.Plate(row, Palette.Control, name: $"Way {index + 1}");
        Kit inside = kit.In(plate, row);
        Area text = row.Inset(16, 4);
        Area sign = text.CutLeft(44, 12);
        KrUIButton button = plate.Object.Add<KrUIButton>();
        // The index is a parameter and so belongs to this row alone; the loop variable of
        // BuildPanel, captured there, would be 4 for all rows by the time one is pressed.
        button.onClick += () => Go(index);
        wayIcons[index] = inside.Icon((Sprite?)null, sign.MiddleX, sign.MiddleY, 40, Palette.SoftText);
        button.textLabel = inside.Label<KrUIText>(text.CutTop(34), "", Lettering.SmallStrong, Palette.Text);
        wayPrices[index] = inside.Paragraph(text, "", Lettering.Small, Palette.SoftText); // with its delivery, a price needs two lines
        ControlLook.On(button, plate, Kit.TonesOf(Rank.Other)).With(
            button.textLabel, new Tones(Palette.Text, Palette.Text, Palette.SoftText));
        ways[index] = button;
    }

    private void BuildToggle(Kit kit, Area place)
    {
        Image plate = kit.Plate(place, Palette.Control, name: "Open");
        toggleText = kit.In(plate, place).Label<KrUIText>(place, "", Lettering.Strong, Palette.Text, TextAlign.Center);
        optionsToggle = plate.Object.Add<KrUIToggle>();
        // The toggle is no navigation stop of its own: the card's Button takes the focus, and
        // ReveiveSubmit passes the press on.
        optionsToggle.Navigation = Navigation.None;
        optionsToggle.onValueChanged.Add(ShowPanel);
        ControlLook look = ControlLook.On(optionsToggle, plate, Kit.TonesOf(Rank.Other)).With(toggleText, Tones.Of(Palette.Text));
        // As the focus is on the card's Button, the toggle borrows its state and looks like the
        // main button while the card is selected or pressed.
        Button.StateChanged.Add(change =>
            look.SetRank(change.State is SelectableState.Selected or SelectableState.Pressed ? Rank.Main : Rank.Other));
    }

    /// <summary>
    /// Runs for a new Item and after a trade. It closes the panel first, since offered and the
    /// chosen number belong to the state before.
    /// </summary>
    public override void RefreshCellView()
    {
        if (Item is not { } cargo) return;
        ClosePanel();
        KrEconomyManager economy = KrEconomyManager.Instance;
        ShowPicture(cargo);
        // The discount is a fraction: 0.15 becomes 15 for the badge.
        int discount = KrMoney.Round(economy.GetCargoDiscount(cargo) * 100);
        // There is one badge for three messages. Pieces wanted by the mission come before pieces
        // waiting in the yard, and these before a discount; with none above zero the badge is
        // hidden.
        int wanted = FindWanted(cargo.id);
        if (wanted > 0) badge.SetStatus(KrText.cargo_wanted.Translate(wanted), Palette.Yellow);
        else if (FindWaiting(cargo.id) is > 0 and var waiting) badge.SetStatus(KrText.cargo_waiting.Translate(waiting), Palette.Lime);
        else if (discount > 0) badge.SetStatus(KrText.cargo_discount.Translate(discount), Palette.Lime);
        else badge.SetActive(false);
        title.Content = KrTextManager.GetTranslation(cargo.id);
        panelTitle.Content = title.Content;
        price.Content = MoneyText.Plain(economy.GetTotalCargoPrice(cargo.id, 1));
        resale.Content = MoneyText.Plain(economy.GetCargoResellingValue(cargo.id));
        ShowOwned(cargo);
        // Needed although ShowPanel sets the same text: on a card that was not open ClosePanel
        // changes nothing, and Caption is set only after Build.
        toggleText.Content = Caption.Translate();
    }

    /// <summary>
    /// Without a picture the icon stands in its place: the cargo's own sign, "x64_" and its id, if
    /// there is one, else the general goods sign.
    /// </summary>
    private void ShowPicture(KrCargoObject.CargoData cargo)
    {
        Sprite? found = cargo.spritePath.Length > 0 ? Pictures.Find(cargo.spritePath) : null;
        picture.Show(found);
        string sign = "x64_" + cargo.id;
        icon.Object.SetActive(found is null);
        icon.Sprite = Icons.Find(Icons.Exists(sign) ? sign : "x40_Icons_TransportGoods");
    }

    /// <summary>
    /// The figure counts stored pieces only. Those outside, without mission objects, appear on the
    /// button that brings them in, which is hidden when there are none or no StoringAll is set.
    /// </summary>
    private void ShowOwned(KrCargoObject.CargoData cargo)
    {
        KrCargoManager manager = KrCargoManager.Instance;
        int stored = manager.GetStoredCargoAmount(cargo.id);
        int outside = manager.GetCargosById(cargo.id, excludeMissionObjects: true).Count;
        owned.Content = stored.ToString(CultureInfo.InvariantCulture);
        storeAll.SetActive(StoringAll is not null && outside > 0);
        storeAll.textLabel!.Content = KrText.cargo_storeAll.Translate(outside);
    }

    private void ShowPanel(bool isOpen)
    {
        panel.SetActive(isOpen);
        face.SetActive(!isOpen);
        toggleText.Content = (isOpen ? KrText.UILegend_Back : Caption).Translate();
        if (!isOpen)
        {
            // Focus returns to the card, but not while a window is open, which would lose it, nor
            // on a card that is empty or inactive.
            if (Item is not null && IsActiveAndEnabled && !KrUIManager.ActiveWindow) Button.Select();
            return;
        }
        offered = FindWays(Item!);
        // At least 1 even if FindMost gives 0, so the stepper has a valid range; the ways then
        // tell through their obstacles why nothing can be done.
        int most = Math.Clamp(FindMost(Item!), 1, MostPieces);
        // The stepper starts at the largest number wanted by any way. Its index counts from 0:
        // with 7 wanted and at most 5, the clamp gives 5 and the index is 4.
        amount.SetOptions(new Numbers(1, most), Math.Clamp(offered.Max(static way => way.Wanted), 1, most) - 1);
        for (int i = 0; i < MostWays; i++) ShowWay(i);
        ShowPrices();
        amount.Select();
        Opened?.Invoke(this);
    }

    private void ShowWay(int index)
    {
        ways[index].SetActive(index < offered.Count);
        if (index >= offered.Count) return;
        CargoWay way = offered[index];
        wayIcons[index].Sprite = Icons.Find(way.Icon);
        ways[index].textLabel!.Content = way.Name.Translate(way.Wanted);
        // A way with an obstacle looks disabled but still takes the click, so that Go can explain
        // the obstacle.
        ways[index].SetEnabled(way.Obstacle is null, keepFunctionalityActive: true);
    }

    /// <summary>
    /// Runs on opening and on each step of the number. The words of an obstacle take the place of
    /// the price.
    /// </summary>
    private void ShowPrices()
    {
        int pieces = amount.Index + 1;
        for (int i = 0; i < Math.Min(MostWays, offered.Count); i++)
            wayPrices[i].Content = offered[i].Obstacle?.Words ?? TellPrice(offered[i], pieces);
    }

    /// <summary>Only pieces that find room are paid for.</summary>
    private static string TellPrice(CargoWay way, int pieces)
    {
        // Has to come before the next check, which would otherwise ask for the price of 0 pieces.
        if (way.Room == 0) return KrText.cargo_noRoom.Translate();
        // With 8 pieces and room for 5 it names the 5 and their price. The inner call ends there,
        // since 5 is not more than 5.
        if (pieces > way.Room) return KrText.cargo_fits.Translate(way.Room, TellPrice(way, way.Room));
        int cost = way.Price(pieces);
        if (cost == 0) return KrText.cargo_free.Translate();
        // A negative cost is income: -300 is told as getting 300.
        if (cost < 0) return KrText.cargo_youGet.Translate(MoneyText.Plain(-cost));
        int delivery = way.Delivery?.Invoke(pieces) ?? 0;
        string price = MoneyText.Plain(cost);
        if (way.IsUnpaid) return KrText.cargo_unpaid.Translate(price);
        return delivery == 0 ? price : KrText.cargo_withDelivery.Translate(price, MoneyText.Plain(delivery));
    }

    /// <summary>
    /// An obstacle that names a skill leads to that skill; any other is only told. Without one, the
    /// chosen number is passed on even if it exceeds Room, so the way itself has to cope with
    /// pieces that don't fit.
    /// </summary>
    private void Go(int index)
    {
        CargoWay way = offered[index];
        if (way.Obstacle is { Skill: { } skill }) KrUIManager.ShowSkill(skill);
        else if (way.Obstacle is { } obstacle) KrUIWindowController.ShowMessageWindow(obstacle.Words, 3);
        else way.Do(amount.Index + 1);
    }

    /// <summary>
    /// Goes through the toggle, so that ShowPanel swaps the sides and the toggle's state stays in
    /// step with them.
    /// </summary>
    public void ClosePanel()
    {
        if (IsPanelOpen) optionsToggle.IsOn = false;
    }

    public void ReceiveSelect(UiEvent eventData) => Button.OnSelect(eventData);

    public void ReveiveDeselect(UiEvent eventData) => Button.OnDeselect(eventData);

    /// <summary>
    /// A press anywhere on the card flips the toggle. Only when the toggle can't be used does the
    /// press go to the button that stores all.
    /// </summary>
    public void ReveiveSubmit(UiEvent eventData)
    {
        if (optionsToggle.IsActiveAndEnabled && optionsToggle.IsInteractable) optionsToggle.IsOn = !optionsToggle.IsOn;
        else if (storeAll.IsActiveAndEnabled && storeAll.IsInteractable) storeAll.OnSubmit(eventData);
    }
}
