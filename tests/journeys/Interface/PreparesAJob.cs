using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>
/// Before and after a contract is accepted, its page tells what it needs. The merchant has that in front, and so has the machine dealer.
/// Back from a shop that was opened on the map leads to the map.
/// </summary>
public sealed class PreparesAJob : MapJourney
{
    /// <summary>It wants bricks, rafters and roof tiles, and somebody to lift them.</summary>
    private const string Contract = "EVOI_Residential_25x25_01";

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        Company.AdjustPlayerMoney(500_000);
        KrMissionMetaData mission = KrMissionManager.GetMissionMetaData(Contract)!;
        KrUIManager.ShowMissionDetailsScreen(mission);
        Arrive(ScreenType.MissionDetails);
        See("1-contract");
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.ContractOverview);
        Arrive(ScreenType.ContractOverview);
        See("2-contracts");
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Check(KrMissionManager.StartMission(Contract), "the contract is accepted");
        Until(static () => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the contract has begun", LoadingTime);
        Pass(2);
        DismissWindows();
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.MissionProgress);
        Arrive(ScreenType.MissionProgress);
        See("3-running");
        BuyBricks();
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Pass(0.5f);
        LookFromTheMap(KrLocationType.BuildingMerchant, "4-merchant");
        LookFromTheMap(KrLocationType.VehicleTrader, "5-trader");
        RentWithALoan();
    }

    /// <summary>What has been bought stays on the mission's page, with the place where it is.</summary>
    private void BuyBricks()
    {
        KrCargoManager cargo = KrCargoManager.Instance;
        string wanted = KrMissionManager.CurrentMission!.metaData.RequiredCargoObjects.Keys.First();
        cargo.BuyCargos(wanted, 1, KrCargoManager.BuyCargoOption.ToStorage, "");
        cargo.BuyCargos(wanted, 1, KrCargoManager.BuyCargoOption.ToLocation, KrLocationManager.Instance.LastHomebase);
        KrUIManager.CompanyMenu.CurrentScreen!.RefreshScreen(immediate: true);
        for (int i = 0; i < 2; i++) Tap(KeyCode.PageDown);
        See("3-bought");
    }

    /// <summary>The accounts tell at once what the month's end will take, and that the loan is in their sums.</summary>
    private void RentWithALoan()
    {
        List<KrMachineNeed> needs = KrMachineNeed.Of(KrMissionManager.CurrentMission!.metaData);
        KrMachine.MachineData wanted = needs.Find(static need => need.Own is null)!.FindForSale()!;
        Check(KrFinanceBank.Instance.TakeLoan(KrFinanceBank.Instance.GetLoanPackage("I")!), "the bank lends money");
        Check(KrMachineManager.Instance.RentVehicle(wanted.machineID, KrLocationManager.Instance.LastHomebase), "a machine is rented");
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.Finances);
        Arrive(ScreenType.Finances);
        See("6-accounts");
    }

    private void LookFromTheMap(KrLocationType type, string picture)
    {
        KrLocation shop = KrLocationManager.Instance.staticLocations.Values.First(place => place.type == type && place.Discovered);
        KrUIManager.ShowMap(show: true, counterEnableHUD: true, playSound: false, fadeToBlack: false);
        AwaitIcons();
        Map.EnterLocation(shop);
        Until(static () => KrUIManager.ActiveMenu, "the shop is open");
        Pass(1.5f);
        See(picture);
        Tap(KeyCode.Escape);
        AwaitIcons();
        Check(!KrUIManager.ActiveMenu && KrAdministration.MapActive, "Back leads to the map");
        KrUIManager.LeaveMap();
        Until(static () => KrAdministration.GameRunning, "the map is left", LoadingTime);
    }
}
