/*
 * Fills a company with far more than one screen can show and walks each list to its last entry by
 * keys. Play fills the data first and then opens the page on it, in turn for machines, cargo and
 * missions. Open times each page twice, and WalkToTheEnd presses the arrow key until the last card
 * is in sight. At the end ReadADescription leaves the question about accepting open, and
 * PlayAMission answers it, so these two must follow each other.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

namespace Journeys;

/// <summary>A large company: 72 machines, a full warehouse and many missions. Keys come to the end of each list.</summary>
public sealed class LooksThroughLists : Journey
{
    /// <summary>
    /// OwnEverything stops at this number, or earlier when the machine ids run out.
    /// </summary>
    private const int Machines = 72;

    private static KrProfile Company => KrProfileManager.ActiveProfile;

    protected override (int Width, int Height)? OtherSize => (1920, 1080);

    protected override void Play()
    {
        TakeTheSeat();
        ReachLevel(20);
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3;
        DismissWindows();
        OwnEverything();
        Open(ScreenType.Motorpool);
        See("1-motor-pool");
        WalkToTheEnd("2-motor-pool-end");
        FillTheWarehouse();
        Open(ScreenType.Warehouse);
        See("3-warehouse");
        WalkToTheEnd("4-warehouse-end");
        OfferMissions();
        Open(ScreenType.MissionSelection);
        See("5-missions");
        WalkToTheEnd("6-missions-end");
        ReadADescription();
        PlayAMission();
    }

    /// <summary>
    /// Goes to the page twice from the company selection, so that the cost of the first opening can
    /// be told from that of a repeated one. The check follows the second opening after a single
    /// frame, which is what "at once" means here.
    /// </summary>
    private void Open(ScreenType page)
    {
        KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, ScreenType.CompanySelection);
        Pass(0.5f);
        MeasureOpening(page);
        KrUIManager.CompanyMenu.ShowScreen(ScreenType.CompanySelection);
        Pass(0.5f);
        MeasureOpening(page);
        Check(OpenScreen == page, $"{page} is open at once");
        Arrive(page);
    }

    /// <summary>
    /// Prints the times and checks none of them, so a slow page does not fail the journey. The next
    /// frame is timed apart because work put off by the opening falls into it.
    /// </summary>
    private void MeasureOpening(ScreenType page)
    {
        double start = Clock.RealNow;
        KrUIManager.CompanyMenu.ShowScreen(page);
        double opened = Clock.RealNow;
        Step();
        Console.WriteLine($"{page}: {(opened - start) * 1000:0.0} ms to open, {(Clock.RealNow - opened) * 1000:0.0} ms for the next frame");
    }

    /// <summary>Presses the right arrow until nothing lies further to the right, and checks that the last card is in sight.</summary>
    private void WalkToTheEnd(string picture)
    {
        KrUIRecyclingScroller list = KrUIManager.ActiveMenu!.CurrentScreen!.Object.GetInChildren<KrUIRecyclingScroller>()!;
        // The arrow key needs a selected card to start from.
        list.ActiveCellViews[0].Get<Selectable>()!.Select();
        // The list keeps views only for cards near the visible part, so progress is read from the
        // data index. With 72 cells it ends at index 71 or after 288 presses, which keeps a stuck
        // selection from looping forever.
        for (int i = 0; i < 4 * list.NumberOfCells && list.EndDataIndex < list.NumberOfCells - 1; i++) Tap(KeyCode.RightArrow);
        Pass(0.5f);
        Check(list.EndDataIndex == list.NumberOfCells - 1,
            $"keys reach the last of {list.NumberOfCells}, not only {list.EndDataIndex + 1}");
        See(picture);
    }

    /// <summary>
    /// Adds a stored copy of the first machine for each id the company lacks, then puts a new
    /// handler in place of the old one. The copies differ from their pattern only in id and
    /// existence, so their other values do not fit the id.
    /// </summary>
    private static void OwnEverything()
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        KrMachine.MachineData pattern = fleet.AllMachineData[0];
        var all = new List<KrMachine.MachineData>(fleet.AllMachineData);
        foreach (KrMachine.MachineID id in Enum.GetValues<KrMachine.MachineID>())
        {
            if (all.Count == Machines) break;
            if (id == KrMachine.MachineID.Undefined || all.Exists(known => known.machineID == id)) continue;
            KrMachine.MachineData clone = pattern.GetClone();
            clone.machineID = id;
            clone.machineExistence = KrMachineExistence.Stored;
            all.Add(clone);
        }
        // The current machine and the active ones are carried over, and the stored list is
        // gathered from old and new machines alike, before the fleet gets the handler.
        var handler = new KrMachineManager.MachineHandler([.. all]) { currentMachine = KrMachineManager.CurrentMachine };
        handler.activeMachines.AddRange(fleet.ActiveMachineData);
        handler.storedMachines.AddRange(all.Where(static machine => machine.machineExistence == KrMachineExistence.Stored));
        fleet.machineHandler = handler;
    }

    private static void FillTheWarehouse()
    {
        foreach (KrCargoObject.CargoData cargo in KrCargoManager.Instance.CargoData) KrCargoManager.Instance.AddCargoToStorage(cargo.id, 7);
    }

    private static void OfferMissions()
    {
        var jobs = new KrMachine.MachineData.FunctionCategory[]
        {
            new(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank2, 0),
            new(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank1, 0),
        };
        // The remainders mix the cards: i = 4, 9, 14 and 19 become special missions, all of
        // difficulty 5. i = 2, 6 and so on up to 22 need level 26, above the 20 reached in Play.
        // Profits run from 8,000 to 88,500.
        for (int i = 0; i < 24; i++)
        {
            KrMissionMetaData mission = KrMissionManager.LoadMissionMetaData("Test_Yard_01")!;
            mission.missionType = i % 5 == 4 ? KrMissionType.Special : KrMissionType.Contract;
            mission.difficulty = 1 + i % 5;
            mission.neededPlayerLevel = i % 4 == 2 ? 26 : 0;
            mission.totalProfit = 8_000 + 3_500 * i;
            mission.evoStages = [KrEVOStage.EVO1 + i % 3];
            // The spread gives each mission a collection of its own.
            mission.submissions[0].conditions[0].requiredFunctionCategories = [.. jobs];
            KrMissionManager.Instance.missionMetaData.Add(mission);
        }
    }

    private void ReadADescription()
    {
        KrUIManager.ShowMissionDetailsScreen(KrMissionManager.Instance.missionMetaData[0]);
        Arrive(ScreenType.MissionDetails);
        See("7-details");
        ClickOn("missions_accept");
        Pass(0.6f);
        See("8-accept");
    }

    private void PlayAMission()
    {
        ClickAccept();
        // The mission can be active while its scene still loads, so both are awaited.
        Until(() => KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission runs", LoadingTime);
        Pass(1);
        Open(ScreenType.MissionProgress);
        See("9-progress");
        ClickOn("missions_abort");
        Pass(0.6f);
        See("10-abort");
        // Aborting asks first, and only this answer ends the mission.
        ClickAccept();
        Until(() => !KrMissionManager.IsMissionActive, "the mission is given up", LoadingTime);
    }
}
