/*
 * Takes pictures of pages full of figures: a job's details, four pages of the company's menu, two
 * machines at the dealer's and the window for a new level. The pages are opened by calls to the
 * managers, so the way to them isn't tried here. Each is awaited before its picture.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>The pages by which a young company decides what to buy and which job to take.</summary>
public sealed class ReadsTheFigures : MapJourney
{
    /// <summary>
    /// The key by which the job is looked up; the journey needs a mission of this name.
    /// </summary>
    private const string Roof = "EVOI_GameStart_25x25_04";

    protected override void Play()
    {
        TakeTheSeatOfAnOldCompany();
        KrCargoManager.Instance.AddCargoToStorage("Pallet_Bricks_01", 1);
        KrCargoManager.Instance.AddCargoToStorage("Pallet_Wood_01", 1);
        KrUIManager.ShowMissionDetailsScreen(KrMissionManager.GetMissionMetaData(Roof)!);
        Arrive(ScreenType.MissionDetails);
        See("1-a-job-that-lends");
        foreach ((ScreenType page, string name) in new[]
        {
            (ScreenType.MissionSelection, "2-offers"), (ScreenType.Motorpool, "3-fleet"), (ScreenType.HomebaseExtension, "4-extensions"),
            (ScreenType.CompanySelection, "5-company"),
        })
        {
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
            Arrive(page);
            Pass(1.5f);
            See(name);
        }
        // The menu is closed before the dealer's page opens, so that Escape there has just that
        // page to leave.
        KrUIManager.CompanyMenu.CloseMenu(enableHUD: true);
        Pass(1);
        VisitTheDealer(KrMachine.MachineID.Dunmar_M16_WheelExcavator, "6-digger");
        VisitTheDealer(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, "7-truck");
        // The window is called up directly; no level is earned for it.
        KrUIWindowController.ShowLevelUpWindow(2, false);
        Until(static () => KrUIManager.ActiveWindow, "the level is celebrated", 10);
        Pass(1.5f);
        See("9-level");
    }

    /// <summary>
    /// Opens the trader with the given machine's data and leaves by Escape, so that the next visit
    /// begins without a page in front.
    /// </summary>
    private void VisitTheDealer(KrMachine.MachineID machine, string name)
    {
        KrUIManager.VisitTrader(KrLocationType.VehicleTrader, KrMachineManager.Instance.GetMachineData(machine));
        Arrive(ScreenType.VehicleTrader);
        Pass(3);
        See(name);
        Tap(KeyCode.Escape);
        Pass(1.5f);
    }
}
