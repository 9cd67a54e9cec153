/*
 * Moves a company into the second region, then buys, orders and stores things there and checks in
 * which yard each of them turns up. A place is entered by setting the current machine down at it
 * and calling its menu's entry, after which the page is photographed. Most pages are closed again
 * at once, but those of the vehicle trader and the building merchant stay open for the caller, who
 * trades there and then has to leave. The new yard must be the company's home before anything is
 * bought, since free deliveries and stored machines are expected there. The store comes last,
 * because it needs a purchased machine that is not being driven and restarts the game.
 */
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIContextMenu;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// A company has moved into the second region. It opens the traders there by their own menus; machines and goods are found where they were
/// ordered to, and what is taken out of store comes to the yard of that region.
/// </summary>
public sealed class TradesInTheCountry : Journey
{
    private const string Home = "HomebaseEVO2";
    private const string Trader = "VehicleTraderEVO2";
    private const string Merchant = "BuildingMerchantEVO2";

    protected override bool IsInOpenWorld => true;

    private static KrLocationManager Locations => KrLocationManager.Instance;

    private static KrMachineManager Fleet => KrMachineManager.Instance;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    /// <summary>
    /// What the running month's sheet shows for deliveries. The row has to be there even if nothing
    /// was spent, as the lookup does not allow for a missing one.
    /// </summary>
    private static int SpentOnDeliveries =>
        Company.Data.CurrentSheet.Transactions.Find(static row => row.TransactionItem == TransactionItem.Delivery)!.Value;

    protected override void Play()
    {
        AwaitCompanies();
        KrMissionManager.Instance.autoStartMission = true; // nothing else than this journey shall begin
        TakeTheSeat();
        ReachLevel(12);
        Company.AdjustPlayerMoney(3_000_000);
        MoveIntoTheSecondRegion();
        BuyMachines();
        BuyGoods();
        Enter("SteelFactory", ScreenType.SteelFactory, "6-steel");
        Enter("BankEVO2", ScreenType.BankSelection, "7-bank");
        TakeOutOfStore();
    }

    private void MoveIntoTheSecondRegion()
    {
        Locations.SetEvoStageBarriers(KrEVOStage.EVO2, updateProfile: true);
        Locations.UnlockEvoStage(KrEVOStage.EVO2);
        Until(() => !KrAdministration.CinematicActive, "the film of the new yard ends", 40);
        DismissWindows();
        // Being set down in the new yard is what should make it the last homebase, as the next
        // check confirms.
        GoTo(Home);
        Check(Locations.LastHomebase == Home, $"the company is at home in the new yard, not in {Locations.LastHomebase}");
        Enter(Home, ScreenType.CompanySelection, "1-company");
    }

    /// <summary>
    /// Sets the current machine down at a place and returns when the place is loaded. Fails if
    /// there is no room for the machine.
    /// </summary>
    private void GoTo(string place)
    {
        KrMachine machine = KrMachineManager.CurrentMachine!;
        // Discovered beforehand and without a notice, so that no banner for it gets into the
        // pictures.
        Locations.GetLocation(place)!.Discover(showNotification: false);
        Check(machine.SetToLocation(Locations.GetLocation(place), includeGlobalPoints: false, calcDeliveryCost: true,
            SetObjectParams.ClearResetStore, instant: true), $"there is room at {place}");
        Pass(2);
        Until(() => !KrAdministration.GameLoading && !KrAdministration.CinematicActive, "the place is loaded", LoadingTime);
        Check(machine.data.IsOnLocation(place), $"the machine is at {place}");
    }

    /// <summary>Opens what the place offers as its menu does, and takes a picture of it.</summary>
    private void Enter(string place, ScreenType page, string picture)
    {
        // A second visit to the same place moves nothing: when the trader is entered again, the
        // machine still stands there and only the page is opened.
        if (!KrMachineManager.CurrentMachine!.data.IsOnLocation(place)) GoTo(place);
        // Calls what the menu's entry would call, so no pointer is needed. A place whose menu
        // lacks this entry makes the journey fail here.
        Locations.GetLocationContextMenu(place)!.GetContextItems()
            .Find(static item => item.Function == ContextMenuFunction.Location_OpenLocation)!.callback();
        Arrive(page);
        Pass(1);
        See(picture);
        // The callers still have to buy something on these two pages, and leave them on their own.
        if (page is ScreenType.VehicleTrader or ScreenType.BuildingMerchant) return;
        Leave();
    }

    private void Leave()
    {
        // Pages can lie over one another, so Escape is pressed up to three times, but no more once
        // the last menu has closed; a further press would reach the game itself.
        for (int i = 0; i < 3 && KrUIManager.ActiveMenu; i++) Tap(KeyCode.Escape);
        Until(() => KrAdministration.GameRunning, "the game goes on", 5);
    }

    /// <summary>The first one stays with the dealer, the second is brought home.</summary>
    private void BuyMachines()
    {
        Enter(Trader, ScreenType.VehicleTrader, "2-trader");
        Check(Fleet.GetMachineData(BuyShown()).IsOnLocation(Trader), "the machine waits in the trader's yard");
        Leave(); // the dealer keeps showing what was bought
        Enter(Trader, ScreenType.VehicleTrader, "2-another");
        Selectable delivery = Control("Delivery");
        // The arrow key acts on the selected control, so the line for delivery must be selected
        // before it can be switched.
        delivery.Select();
        Tap(KeyCode.RightArrow);
        See("3-delivery");
        // Compared with the translated text, so the check holds in whatever language the game
        // runs.
        string free = KrText.trader_deliverHomeFree.Translate();
        Check(delivery.Object.GetAllInChildren<Text>().Exists(text => text.Content == free), "the card says that the way home is free");
        // Has to be read first, because the purchase takes place inside the next check.
        int before = SpentOnDeliveries;
        Check(Fleet.GetMachineData(BuyShown()).IsOnLocation(Home), "the machine is at the yard of this region");
        Check(SpentOnDeliveries == before, "nothing was charged for it");
        Leave();
        DismissWindows();
    }

    /// <summary>
    /// Buys the machine on show and returns its id, found by comparison: if the company had two ids
    /// before and has three now, the one not among the old ones is the result. A kind it had
    /// already would not be recognised as bought.
    /// </summary>
    private KrMachine.MachineID BuyShown()
    {
        // Copied into an array, since the list itself may grow with the purchase and would then
        // hide the difference.
        KrMachine.MachineID[] had = [.. Fleet.ActiveMachineData.Select(static machine => machine.machineID)];
        ClickOn("Buy");
        Pass(0.6f);
        ClickAccept();
        Pass(1);
        DismissWindows();
        KrMachine.MachineData? bought = Fleet.ActiveMachineData.Find(machine => !had.Contains(machine.machineID));
        Check(bought is not null, "a machine was bought");
        return bought!.machineID;
    }

    /// <summary>
    /// The first card on whichever page is open, looked up afresh each time, so it serves both the
    /// merchant and the warehouse. A menu must be open.
    /// </summary>
    private static KrUICardCargo Card => KrUIManager.ActiveMenu!.Object.GetInChildren<KrUICardCargo>()!;

    /// <summary>Opens the first card and does what one of its lines offers.</summary>
    private void Order(string way)
    {
        Card.ReveiveSubmit(new UiEvent());
        Pass(0.3f);
        ClickOn(way);
        Pass(0.5f);
    }

    private void BuyGoods()
    {
        Enter(Merchant, ScreenType.BuildingMerchant, "4-merchant");
        // The id is kept because the same kind is looked for in the warehouse, in the merchant's
        // yard and at home.
        string kind = Card.Item!.id;
        int money = Company.PlayerMoney;
        Order("Way 1"); // for the warehouse
        Order("Way 2"); // onto the yard
        See("5-goods");
        Check(Company.PlayerMoney < money && KrCargoManager.Instance.GetStoredCargoAmount(kind) == 1, "a piece is in the warehouse");
        Check(KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: true).Exists(static piece => piece.IsOnLocation(Merchant)),
            "another stands in the merchant's yard");
        Leave();
        GoTo(Home);
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.Warehouse);
        Arrive(ScreenType.Warehouse);
        // In the warehouse the first line brings a piece out onto the yard, whereas at the
        // merchant's it put one into store. That the right kind turns up at home also shows that
        // the first card here was the one bought.
        Order("Way 1");
        Check(KrCargoManager.Instance.GetCargosById(kind, excludeMissionObjects: true).Exists(static piece => piece.IsOnLocation(Home)),
            "the stored piece stands in the company's yard");
        Leave();
    }

    /// <summary>A machine goes into store, the company is played on another day, and the machine comes out where the player is.</summary>
    private void TakeOutOfStore()
    {
        // The machine being driven is left out, as the player needs it, and so is one that is
        // rented or already in store.
        KrMachine.MachineData machine = Fleet.ActiveMachineData.Find(
            static entry => entry != KrMachineManager.CurrentMachineData && entry.machineExistence == KrMachineExistence.Purchased)!;
        // Only the id outlasts the restart; the machine's data are looked up again by it once the
        // company has been loaded.
        KrMachine.MachineID id = machine.machineID;
        Check(Fleet.UnloadMachine(id, MachineUnloadMode.Store, out _, KrMachine.UnloadTime.Instant), $"{id} is stored");
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        // The old game must have ended first, or the seat would be taken while it is still
        // running.
        Until(() => !KrAdministration.GameStarted, "the game is left");
        TakeTheSeat();
        Pass(1);
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.Motorpool);
        Arrive(ScreenType.Motorpool);
        See("8-motor-pool");
        KrUIRecyclingScroller cards = KrUIManager.ActiveMenu!.Object.GetInChildren<KrUIRecyclingScroller>()!;
        KrUICardMachine? stored = null;
        // The scroller keeps card views only for what is near the visible part, so a card further
        // along does not exist yet. The list is moved in steps of a tenth, with a pause for the
        // cards to be filled, until the machine's card appears.
        for (float place = 0; !stored && place <= 1; place += 0.1f)
        {
            cards.ScrollRect.HorizontalPosition = place;
            Pass(0.2f);
            stored = cards.ActiveCellViews.OfType<KrUICardMachine>().FirstOrDefault(card => card.Item!.machineID == id);
        }
        Check(stored, "the stored machine is listed");
        // Calls what choosing the card would call, with the card's own item, wherever the card
        // happens to lie on the screen.
        stored!.Chosen!(stored.Item!);
        Pass(1);
        Check(Fleet.GetMachineData(id).IsOnLocation(Home), "the machine stands in the yard of this region");
    }
}
