/*
 * Lists each kind of cargo that the company has in store or standing outside, one card per kind,
 * and supplies the ways to use it. InitScreen builds the frame once, Prepare sets up each new
 * card, and FillScreen makes the list. When a card opens it calls FindWays, whose actions lead to
 * TakeOut or Sell. Both change the stock through KrCargoManager and then refresh what is shown;
 * stock is read from there each time and not kept here.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.KrCargoManager;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenWarehouse>(ScreenType.Warehouse, above: ScreenType.CompanySelection)]

namespace Kr.UI;

/// <summary>The cargo that the company has: taken out, loaded, sold, or brought back into the warehouse.</summary>
public sealed class KrUICompanyScreenWarehouse : KrUICargoScreen
{
    private PageFrame frame = null!;
    private SceneObject nothing = null!;
    private KrUIButton merchant = null!;

    private static KrCargoManager Cargo => KrCargoManager.Instance;

    private static string Home => KrLocationManager.Instance.LastHomebase;

    protected override float CellWidth => KrUICardMission.Width;

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_warehouse);
        Area row = frame.Place.CutTop(Kit.ButtonHeight, 20);
        merchant = frame.Kit.Button(row.CutRight(420), KrText.BuildingMerchant,
            static () => KrUIManager.VisitTrader(KrLocationType.BuildingMerchant), Rank.Main);
        // The note and the cards get the same area; FillScreen shows the note only when the list
        // is empty.
        nothing = frame.Kit.EmptyNote(frame.Place, "x50_Icons_StoreCargo", KrText.cargo_warehouseEmpty).Parent;
        BuildCargoCards(frame.Kit, frame.Place);
    }

    /// <summary>
    /// Runs once per card, while the card may later show other cargo. So the callbacks take the
    /// cargo as a parameter.
    /// </summary>
    protected override void Prepare(KrUICardCargo card)
    {
        card.Caption = KrText.cargo_takeOut;
        card.FindMost = static cargo => Cargo.GetStoredCargoAmount(cargo.id);
        card.StoringAll = cargo =>
        {
            // The pieces only move from outside into the store, so the kind stays owned and the
            // cards can be refreshed without a new list.
            Cargo.ReturnCargoToStorage(cargo.id);
            RefreshCards();
        };
    }

    public override void FillScreen()
    {
        // False sorts before true, so the descending order puts cargo that the mission still wants
        // first. The sort is stable: within both groups the order of CargoData remains.
        ShowAgain(Cargo.CargoData.Where(static cargo => IsOwned(cargo.id))
            .OrderByDescending(static cargo => WantedCargo.CountToBring(cargo.id) > 0), from: 0);
        nothing.SetActive(items.Count == 0);
        frame.ShowKeys(("A", items.Count == 0 ? KrText.UILegend_Confirm : KrText.cargo_takeOut));
        bool isMerchantKnown = KrLocationManager.Instance.FindKnown(KrLocationType.BuildingMerchant) is not null;
        merchant.SetActive(isMerchantKnown);
        // The text may sit in a note that was just switched off, hence includeInactive.
        nothing.GetInChildren<KrUIText>(includeInactive: true)!.Content = isMerchantKnown ? KrText.cargo_warehouseEmpty.Translate()
            : KrText.cargo_merchantLater.Translate(KrTextManager.GetTranslation(KrMissionManager.START_TUTORIAL_03_ID));
        // Has to follow ShowAgain, which sets the start element to the first card or, without
        // cards, to null.
        if (items.Count == 0) NavigationStartElement = merchant;
    }

    /// <summary>
    /// Pieces outside count too: a kind with an empty store needs its card, as that is where they
    /// can be brought back in.
    /// </summary>
    private static bool IsOwned(string id) =>
        Cargo.GetStoredCargoAmount(id) > 0 || Cargo.GetCargosById(id, excludeMissionObjects: true).Count > 0;

    /// <summary>
    /// Obstacles, truck and room are taken at the moment the card opens. Each action runs only if
    /// its way had no obstacle then, which is why the delivery to the site can rely on MissionSite.
    /// Selling gives a negative price, which the card tells as income.
    /// </summary>
    protected override IReadOnlyList<CargoWay> FindWays(KrCargoObject.CargoData cargo)
    {
        // Comes first in every obstacle: with nothing stored and no truck at home, only the empty
        // store is told. A null text becomes a null obstacle, which leaves the way open.
        string? empty = Cargo.GetStoredCargoAmount(cargo.id) > 0 ? null : KrText.cargo_noneStored.Translate();
        KrCargoAreaMobile? truck = CargoPlaces.FindTruck(Home);
        string? noTruck = truck ? null : CargoPlaces.TruckObstacle(Home, KrText.cargo_noTruckAtHome);
        KrEconomyManager economy = KrEconomyManager.Instance;
        return
        [
            new(KrText.cargo_toHomebase, "x50_Icons_Homebase", static _ => 0,
                count => TakeOut(cargo, count, Home, BuyCargoOption.ToLocation, null), empty),
            new(KrText.cargo_toTruck, "x50_Icons_LoadCargo", static _ => 0,
                count => TakeOut(cargo, count, Home, BuyCargoOption.ToLoadingArea, truck), empty ?? noTruck,
                Room: CargoPlaces.RoomOn(truck, cargo)),
            new(KrText.cargo_toSite, "x50_Icons_Job",
                count => KrMoney.Round(economy.GetCargoDeliveryCosts(cargo.id, count, BuyCargoOption.ToLocation, toGo: false)),
                count => TakeOut(cargo, count, CargoPlaces.MissionSite!.uid, BuyCargoOption.ToLocation, null),
                empty ?? CargoPlaces.SiteObstacle()),
            new(KrText.cargo_sell, "x50_Icons_Money",
                count => -KrMoney.Round(economy.GetCargoResellingValue(cargo.id) * Limit(cargo, count)),
                count => Sell(cargo, Limit(cargo, count)),
                empty ?? (KrMissionManager.IsStorableMissionCargo(cargo.id) ? KrText.cargo_ofMission.Translate() : null)),
        ];
    }

    /// <summary>Nobody takes out more than there is.</summary>
    private static int Limit(KrCargoObject.CargoData cargo, int count) => Math.Min(count, Cargo.GetStoredCargoAmount(cargo.id));

    private void TakeOut(KrCargoObject.CargoData cargo, int count, string location, BuyCargoOption option, KrCargoAreaMobile? truck)
    {
        // The stock is read again at the press. With 8 asked for and 5 stored, 5 are taken, and
        // cost, unloading and message all use 5.
        count = Limit(cargo, count);
        // Taking cargo out at home is free: there the cost is neither checked nor charged.
        bool isPaid = location != Home;
        int cost = KrMoney.Round(KrEconomyManager.Instance.GetCargoDeliveryCosts(cargo.id, count, option, toGo: false));
        if (isPaid && !KrEconomyManager.CanPay(cost)) return;
        // A local function, so that the same call can run plainly or, with a truck, inside
        // Loading, which takes the straps off and puts them back.
        int Unload() => Cargo.UnloadCargoFromStorage(cargo.id, count, location, option, truck, subtractDeliveryCosts: isPaid);
        // Compares the pieces that were set down with the limited count; if 4 of 6 found room, the
        // player is told so.
        CargoPlaces.TellRoom(truck ? CargoPlaces.Loading(truck, Unload) : Unload(), count);
        RefreshCards();
    }

    /// <summary>
    /// Nothing is sold before the player confirms. The caller has already limited the count to the
    /// stock.
    /// </summary>
    private void Sell(KrCargoObject.CargoData cargo, int count)
    {
        string name = KrUIHelper.GetColoredCargoName(cargo.id);
        string revenue = MoneyText.Earned(count * KrEconomyManager.Instance.GetCargoResellingValue(cargo.id));
        KrUIWindowController.ShowConfirmWindow(KrText.cargo_sellHeader.Translate(),
            KrText.cargo_sellText.Translate(count, name, revenue), () =>
            {
                Cargo.SellStoredCargos(cargo.id, count);
                // The whole screen and not just the cards, because a sale may leave nothing of
                // this kind.
                RefreshScreen(immediate: true);
            }, null, KrText.cargo_sell.Translate(), KrText.cancel.Translate());
    }
}
