using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>What the dealer says of the machine on the stage: what it can do, what it costs, and where it is brought.</summary>
internal sealed class TraderCard
{
    public const float Width = 560;
    public const float Height = 596;
    private const float BadgeWidth = 150;

    private readonly SceneObject plate;
    private readonly Text name;
    private readonly Text kind;
    private readonly KrUIStatusIcon discount, needed;
    private readonly KrUIMachineFunctions functions;
    private readonly Text figures;
    private readonly Text upkeep;
    private readonly Text level, use, rentPays;
    private readonly SceneObject soldFrom;
    private readonly Stepper delivery;
    private readonly KrUIButton rent;
    private KrMachine.MachineData? shown;

    public TraderCard(Kit page, Area place, Action buy, Action rents)
    {
        Kit card = page.Card(place, "Price");
        plate = card.Parent;
        Area inside = place.Inset(36, 20);
        rentPays = card.Label(inside.CutBottom(34), "", Lettering.Small, Palette.SoftText, TextAlign.Center);
        rentPays.MinSize = MachineSheet.SmallestKind;
        rent = card.Button<KrUIButton>(inside.CutBottom(Kit.ButtonHeight, 10), "", rents);
        rent.Object.Name = "Rent";
        Main = card.Button<KrUIButton>(inside.CutBottom(Kit.ButtonHeight, 12), "", buy, Rank.Main);
        Main.Object.Name = "Buy";
        needed = KrUIStatusIcon.Build(card, inside.X, place.Y - KrUIStatusIcon.Height / 2);
        delivery = card.Stepper(inside.CutBottom(64, 12), [""], 0);
        delivery.Object.Name = "Delivery";
        name = card.Label(inside.CutTop(54), "", Lettering.Title, Palette.Text);
        Area below = inside.CutTop(40, 4);
        discount = KrUIStatusIcon.Build(card, below.Right - BadgeWidth, place.Y - KrUIStatusIcon.Height / 2);
        kind = card.Label(below, "", Lettering.Small, Palette.SoftText);
        kind.MinSize = MachineSheet.SmallestKind;
        functions = KrUIMachineFunctions.Build(card, inside.CutTop(64, 4), places: 5);
        functions.Get<HorizontalLayout>()!.Alignment = new(0, 0.5f);
        figures = card.Label(inside.CutTop(36, 4), "", Lettering.SmallStrong, Palette.Text);
        upkeep = card.Pair(inside.CutTop(36), "x50_Icons_UpkeepCost", KrText.trader_upkeep);
        Area last = inside.CutTop(36);
        Kit sold = card.Group(last, "Sold from");
        soldFrom = sold.Parent;
        level = sold.Pair(last, "x640_RatingStars", KrText.trader_level);
        use = card.Label(last, "", Lettering.SmallStrong, Palette.Yellow);
        use.MinSize = MachineSheet.SmallestKind;
        foreach (KrUIButton button in (KrUIButton[])[Main, rent]) button.StateChanged.Add(_ => FocusChanged?.Invoke());
    }

    public Action? FocusChanged { get; set; }

    /// <summary>What the gamepad's A does now.</summary>
    public KrText Offer => Main.State == SelectableState.Selected ? shown is { IsInCompany: true } ? KrText.company_stay : KrText.fleet_buy
        : rent.State == SelectableState.Selected ? Second : KrText.UILegend_Confirm;

    /// <summary>What the lower button does: a machine that is rented can be bought.</summary>
    public KrText Second => shown is { machineExistence: KrMachineExistence.Rented } ? KrText.fleet_buy : KrText.trader_rent;

    /// <summary>Keys or gamepad are at one of its buttons.</summary>
    public bool HasFocus => EventSystem.Current!.Selected is { } selected && selected.Transform.IsChildOf(plate.Transform);

    /// <summary>The button that buys.</summary>
    public KrUIButton Main { get; }

    /// <summary>What the machine costs now.</summary>
    public int Price { get; private set; }

    /// <summary>Where a machine that the player has just got waits for him; Undefined for one that he has had before.</summary>
    public KrText PlaceOfAcquired { get; set; }

    /// <summary>The player wants the machine to be brought home.</summary>
    public bool IsForHomebase => delivery.Index == 1;

    /// <summary>What that costs now.</summary>
    public int DeliveryPrice { get; private set; }

    public void SetActive(bool active) => plate.SetActive(active);

    /// <param name="isNeeded">The running mission asks for it.</param>
    /// <param name="isModelThere">Nobody has to wait for it any more.</param>
    public void Show(KrMachine.MachineData machine, string trader, bool isNeeded, bool isModelThere)
    {
        KrEconomyManager economy = KrEconomyManager.Instance;
        Price = economy.GetMachineOffer(machine.machineID);
        name.Content = KrTextManager.GetTranslation(machine.machineID);
        kind.Content = KrMachineFigures.DescribeKind(machine);
        functions.SetupSprites(machine.functionCategories, showWorkingHeight: true);
        ShowFigures(machine, isModelThere);
        upkeep.Content = MoneyText.Plain(economy.GetMachineMaintenanceCosts(machine.machineID, fullHealth: true));
        level.Content = machine.UnlockLevel.ToString();
        Main.SetEnabled(machine.IsUnlocked, keepFunctionalityActive: true);
        rent.SetEnabled(machine.IsUnlocked, keepFunctionalityActive: true);
        ShowDelivery(machine, trader);
        rent.Object.SetActive(machine.IsToBuy);
        rentPays.Object.SetActive(!machine.IsInCompany);
        delivery.Object.SetActive(!machine.IsInCompany);
        if (machine.IsInCompany) ShowAcquired(machine);
        else ShowOffer(machine, isNeeded);
        shown = machine;
    }

    private void ShowOffer(KrMachine.MachineData machine, bool isNeeded)
    {
        if (isNeeded) needed.SetStatus(KrText.fleet_needed.Translate(), Palette.Yellow);
        else needed.SetActive(false);
        ShowDiscount();
        use.Content = machine.IsUnlocked ? MissionFacts.TellUseOf(machine) : "";
        soldFrom.SetActive(use.Content.Length == 0);
        Main.textLabel!.Content = KrText.trader_buyFor.Translate(MoneyText.Plain(Price));
        string monthly = MoneyText.Plain(KrEconomyManager.Instance.GetMachineRentalCosts(machine.machineID));
        rent.textLabel!.Content = KrText.trader_rentFor.Translate(monthly);
        rentPays.Content = KrText.trader_rentPays.Translate(RentCost.HourOf(machine), RentCost.MinutesWorthwhile(machine));
    }

    /// <summary>Nothing is for sale here any more: the button leads out to the machine.</summary>
    private void ShowAcquired(KrMachine.MachineData machine)
    {
        bool isRented = machine.machineExistence == KrMachineExistence.Rented;
        needed.SetStatus((isRented ? KrText.fleet_rented : KrText.trader_yours).Translate(), Palette.Lime);
        discount.SetActive(false);
        if (isRented)
        {
            upkeep.Content = MoneyText.Plain(KrEconomyManager.Instance.GetMachineRentalCosts(machine.machineID));
            rent.textLabel!.Content = KrText.trader_buyFor.Translate(MoneyText.Plain(Price));
        }
        use.Content = PlaceOfAcquired == KrText.Undefined ? KrMachineNeed.PlaceOf(machine)
            : PlaceOfAcquired.Translate(KrTextManager.GetTranslation(machine.machineID));
        soldFrom.SetActive(false);
        Main.textLabel!.Content = KrText.company_stay.Translate();
    }

    /// <summary>They are measured on its model, which may still be on its way.</summary>
    public void ShowFigures(KrMachine.MachineData machine, bool isModelThere) =>
        figures.Content = !isModelThere && !KrMachineFigures.IsKnown(machine) ? ""
            : KrMachineFigures.Describe(machine, KrUILocationScreenVehicleFilter.Chosen);

    /// <summary>What the player's skills and a special offer take off the price.</summary>
    private void ShowDiscount()
    {
        float share = KrSkillSystem.SkillProperties.GetMachinePurchaseDiscount() * KrEconomyManager.OfferFactor;
        int percentage = KrMoney.Round((1 - share) * 100);
        if (percentage > 0) discount.SetStatus(KrText.cargo_discount.Translate(percentage), Palette.Lime);
        else discount.SetActive(false);
    }

    /// <summary>What can't drive or be towed stays where it is.</summary>
    private void ShowDelivery(KrMachine.MachineData machine, string trader)
    {
        string here = KrText.trader_deliverHere.Translate();
        if (HomeDelivery.PriceOf(machine, trader) is not { } price)
        {
            delivery.SetOptions([here], 0);
            return;
        }
        DeliveryPrice = price;
        string toHome = price == 0
            ? KrText.trader_deliverHomeFree.Translate() : KrText.trader_deliverHome.Translate(MoneyText.Plain(price));
        delivery.SetOptions([here, toHome], shown is null ? 0 : delivery.Index);
    }
}
