/*
 * Serves two shops with one class: the screen type decides the title and which goods are listed.
 * FillScreen picks the goods, and FindWays gives each of them four ways to be delivered, each with
 * its own price, purchase and obstacle. Purchases run through Buy, or through SetDown where a
 * running mission wants the goods. Both end in TellResult, which reports what was really bought
 * and refreshes the cards. The menu must have its current location before the ways are asked for,
 * since they depend on it.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.KrCargoManager;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUILocationMenu, KrUILocationScreenMerchant>(ScreenType.BuildingMerchant)]
[assembly: MenuScreen<KrUILocationMenu, KrUILocationScreenMerchant>(ScreenType.SteelFactory)]

namespace Kr.UI;

/// <summary>What the builders' merchant or the steelworks sells, and where it can be brought.</summary>
public sealed class KrUILocationScreenMerchant : KrUICargoScreen
{
    private PageFrame frame = null!;
    private SceneObject nothing = null!;

    private bool IsSteelFactory => screenType == ScreenType.SteelFactory;

    /// <summary>Four cards with gaps fill the page.</summary>
    protected override float CellWidth => 414;

    /// <summary>
    /// Valid only while the menu has a location: it is set before the screen opens and cleared when
    /// the menu closes.
    /// </summary>
    private string Here => ((KrUILocationMenu)menu).currentLocation!.uid;

    public override void InitScreen()
    {
        frame = PageFrame.OfFullWidth(this, IsSteelFactory ? KrText.SteelFactory : KrText.BuildingMerchant, () => menu.OnBackButton());
        nothing = frame.Kit.EmptyNote(frame.Place, "x50_Icons_BuildingMerchant", KrText.cargo_nothingForSale).Parent;
        BuildCargoCards(frame.Kit, frame.Place);
    }

    public override void FillScreen()
    {
        KrLocationType seller = IsSteelFactory ? KrLocationType.SteelFactory : KrLocationType.BuildingMerchant;
        KrEVOStage reached = KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;
        IEnumerable<KrCargoObject.CargoData> goods =
            KrCargoManager.Instance.CargoData.Where(cargo => cargo.locationType == seller && cargo.minStage <= reached);
        // Goods that are still to be bought for a mission come first. The sorting is stable, so
        // within both groups the order of the cargo data stays.
        ShowAgain(goods.OrderByDescending(static cargo => WantedCargo.CountToBuy(cargo.id) > 0), from: 0);
        nothing.SetActive(items.Count == 0);
        frame.ShowKeys(("A", items.Count == 0 ? KrText.UILegend_Confirm : KrText.cargo_buy));
    }

    protected override void Prepare(KrUICardCargo card)
    {
        // The card gets functions instead of numbers, so that it can count anew after a purchase.
        card.FindWanted = WantedCargo.CountToBuy;
        card.FindWaiting = CountInYard;
    }

    /// <summary>Pieces that have been bought here, and wait for a truck.</summary>
    private int CountInYard(string cargoID) => KrLocationManager.Instance.GetLocation(Here) is not { } yard ? 0
        : KrCargoManager.Instance.GetCargosById(cargoID, excludeMissionObjects: true)
            .Count(piece => piece.IsFree && yard.ContainsPosition(piece.Position));

    protected override IReadOnlyList<CargoWay> FindWays(KrCargoObject.CargoData cargo)
    {
        KrCargoAreaMobile? truck = CargoPlaces.FindTruck(Here);
        // The skill is checked first: without it, even a truck that stands here doesn't open this
        // way. Null means that nothing is in the way.
        CargoObstacle? noTruck = !KrSkillSystem.SkillProperties.IsMerchantLoadEnabled
            ? CargoObstacle.ToLearn(KrText.Skill_Transport_02_Titel)
            : truck ? null : CargoPlaces.TruckObstacle(Here, KrText.cargo_noTruckHere);
        KrConditionDeliverObjects? task = WantedCargo.FindTask(cargo.id);
        // The fourth way depends on the mission: a task that wants this cargo replaces the plain
        // delivery to the site.
        return
        [
            Way(KrText.cargo_toWarehouse, "x50_Icons_StoreCargo", cargo, BuyCargoOption.ToStorage, ""),
            Way(KrText.cargo_toYard, "x50_Icons_BuildingMerchant", cargo, BuyCargoOption.ToLocation, Here),
            Way(KrText.cargo_toTruck, "x50_Icons_LoadCargo", cargo, BuyCargoOption.ToLoadingAreaAutoLoad, "", truck, noTruck),
            task ? WayToTask(cargo, task)
                : Way(KrText.cargo_toSite, "x50_Icons_Job", cargo, BuyCargoOption.ToLocation, CargoPlaces.MissionSite?.uid ?? "",
                    obstacle: CargoPlaces.SiteObstacle()),
        ];
    }

    /// <summary>
    /// Straight to where the running mission wants it, and no more than it wants. What the company has already is not asked for again.
    /// </summary>
    private CargoWay WayToTask(KrCargoObject.CargoData cargo, KrConditionDeliverObjects task)
    {
        // The first number is the limit for a purchase, the second what the card is told is
        // wanted. With a limit of 10, asking for 15 prices and delivers 10.
        int most = task.NeedCargo(cargo.id), wanted = WantedCargo.CountToBuy(task, cargo.id);
        int Price(int count) => CostOf(cargo, Math.Min(count, most), WantedCargo.OptionFor(task)).Total;
        void Deliver(int count)
        {
            count = Math.Min(count, most);
            // Checked before the question is asked, so that nobody confirms what he can't pay for.
            // The purchase itself waits for the yes.
            if (!KrEconomyManager.CanPay(Price(count))) return;
            if (WantedCargo.OptionFor(task) == BuyCargoOption.ToLocation) SetDown(cargo, count, task);
            else // nothing of them is left to be lifted
                KrUIWindowController.ShowConfirmWindow(KrText.cargo_setDown.Translate(), KrText.cargo_setDownText.Translate(),
                    () => SetDown(cargo, count, task), null, KrText.yes.Translate(), KrText.no.Translate());
        }
        // Goods that are set down at once get a name of their own. Otherwise the name depends on
        // whether the task still lacks any.
        KrText name = WantedCargo.OptionFor(task) != BuyCargoOption.ToLocation ? KrText.cargo_setForYou
            : wanted > 0 ? KrText.cargo_toTask : KrText.cargo_toSite;
        // Price and delivery cost are capped just as Deliver caps the count, so the card shows
        // what will be charged.
        return new(name, "x50_Icons_Job", Price, Deliver, CargoPlaces.SkillObstacle(), wanted,
            count => CostOf(cargo, Math.Min(count, most), WantedCargo.OptionFor(task)).Delivery,
            IsUnpaid: WantedCargo.OptionFor(task) != BuyCargoOption.ToLocation);
    }

    /// <summary>
    /// The count has been capped by now, so a purchase cut down to the task's limit isn't reported
    /// as a lack of room.
    /// </summary>
    private void SetDown(KrCargoObject.CargoData cargo, int count, KrConditionDeliverObjects task) =>
        TellResult(cargo, count, WantedCargo.Buy(cargo, count, task));

    /// <summary>
    /// Price, delivery and purchase are functions of the count, all bound to the same option and
    /// location. This keeps the sum shown in line with the sum checked in Buy.
    /// </summary>
    private CargoWay Way(KrText name, string icon, KrCargoObject.CargoData cargo, BuyCargoOption option, string location,
        KrCargoAreaMobile? truck = null, CargoObstacle? obstacle = null) =>
        new(name, icon, count => CostOf(cargo, count, option, location).Total,
            count => Buy(cargo, count, option, location, truck), obstacle,
            Delivery: count => CostOf(cargo, count, option, location).Delivery, Room: CargoPlaces.RoomOn(truck, cargo));

    /// <summary>
    /// An empty location is passed on as null instead of being looked up.
    /// </summary>
    private static (int Price, int Delivery, int Total) CostOf(
        KrCargoObject.CargoData cargo, int count, BuyCargoOption option, string location = "") => KrCargoManager.CostOf(
            cargo.id, count, option, IsToGo(option, location.Length > 0 ? KrLocationManager.Instance.GetLocation(location) : null));

    private void Buy(KrCargoObject.CargoData cargo, int count, BuyCargoOption option, string location, KrCargoAreaMobile? truck)
    {
        // Asked for 10 with room for 6, it buys 6; with no room it still tries 1. The money is
        // checked for this number, not for the one asked for.
        int fitting = Math.Max(1, Math.Min(count, CargoPlaces.RoomOn(truck, cargo))); // asked for one, a full truck says so
        if (!KrEconomyManager.CanPay(CostOf(cargo, fitting, option, location).Total)) return;
        // A local function, because with a truck the purchase has to run inside
        // CargoPlaces.Loading, and without one directly.
        KrBuyCargoReturnData Purchase() => KrCargoManager.Instance.BuyCargos(cargo.id, fitting, option, location, truck);
        KrBuyCargoReturnData result = truck ? CargoPlaces.Loading(truck, Purchase) : Purchase();
        // Delivery to a mission's site uses the same option with another location, so the option
        // alone can't tell whether the goods stay here.
        bool isInYard = location.Length > 0 && location == Here;
        // Passes the number asked for, not the fitting one: 6 bought of 10 must count as too few.
        TellResult(cargo, count, result.bought, isInYard);
    }

    private void TellResult(KrCargoObject.CargoData cargo, int wanted, int bought, bool isInYard = false)
    {
        string name = KrUIHelper.GetColoredCargoName(cargo.id);
        if (bought < wanted) CargoPlaces.TellRoom(bought, wanted);
        else if (isInYard) KrUIWindowController.ShowMessageWindow(KrText.cargo_boughtHere.Translate(bought, name), 5);
        else KrUIWindowController.ShowMessageWindow(KrText.cargo_bought.Translate(bought, name), 2);
        // Refreshed after each outcome, as even a partial purchase changes the counts and the
        // money that the cards depend on.
        RefreshCards();
    }
}
