/*
 * Repeats one habit, chosen by Case, in a rich company with many machines, and fails when managed
 * memory keeps growing from round to round. Play sets the company up once, measures, then runs the
 * habit's action and measures again after each round. The rounds share one running game, so a
 * habit must end where it can begin again: menus closed, missions given up, the seat taken.
 * AwaitWorld is what the travelling and mission habits use to get past loading and the windows
 * that interrupt it.
 */
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Somebody does the same things again and again. The first round may fill memory with what is kept for good; after that each must leave
/// it as it was.
/// </summary>
public sealed class DoesItAllAgain : Journey
{
    /// <summary>
    /// Must be more than 2: growth is counted from the reading after round 2 and divided by the
    /// rounds that follow it.
    /// </summary>
    private const int Rounds = 4;

    /// <summary>Megabytes by which a round may grow memory.</summary>
    private const double Growth = 4;

    private static readonly KrUIScreen.ScreenType[] pages =
    [
        KrUIScreen.ScreenType.CompanySelection, KrUIScreen.ScreenType.MissionSelection, KrUIScreen.ScreenType.Motorpool,
        KrUIScreen.ScreenType.Warehouse, KrUIScreen.ScreenType.BankSelection, KrUIScreen.ScreenType.ManagementSelection,
        KrUIScreen.ScreenType.ProfileSelection, KrUIScreen.ScreenType.ProfileSettings,
    ];

    /// <summary>
    /// Filled in the constructor, because the actions are methods of this very journey and a field
    /// initializer can't refer to them.
    /// </summary>
    private readonly Dictionary<string, Action> habits;

    public DoesItAllAgain() => habits = new()
    {
        ["Machines"] = ChangeMachines,
        ["Menus"] = OpenMenus,
        ["Journeys"] = CrossTheCountry,
        ["Missions"] = BeginMissions,
        ["Companies"] = LeaveTheCompany,
    };

    /// <summary>
    /// An entry in habits is thereby a case too, and Play finds its action by the same name.
    /// </summary>
    public override IEnumerable<string> Cases => habits.Keys;

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected override void Play()
    {
        AllowError("is locked. Cancel start of mission"); // not all are on offer
        FoundCompany(level: 20, FirstFour);
        KrProfileManager.ActiveProfile.AdjustPlayerMoney(2_000_000);
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        KrMachineManager.Instance.BuyAllMachinesDebug(KrEVOStage.EVO1);
        Pass(3);
        var managed = new List<double> { Measure("before") };
        for (int i = 1; i <= Rounds; i++)
        {
            habits[Case]();
            Pass(2);
            managed.Add(Measure($"round {i}"));
        }
        // Index 0 is the reading before any round, so index 2 is the one after round 2. Readings
        // of 100, 130, 140, 141 and 146 give (146 - 140) / 2 = 3 MB, which passes; the 40 MB of
        // the first two rounds don't count.
        double grown = (managed[^1] - managed[2]) / (Rounds - 2);
        Check(grown < Growth, $"memory stays as it is, and doesn't grow by {grown:0.0} MB with each round");
    }

    private double Measure(string when)
    {
        // The picture comes first, so that what is new has gone to the GPU before it is counted.
        Picture(when);
        double managed = MeasureMemory();
        int onGpu = CountOnGpu();
        Console.WriteLine($"{Case}, {when}: {managed:0.0} MB managed, {Environment.WorkingSet / 1048576.0:0} MB in all, "
            + $"{Scenes.FindAll<Component>(includeInactive: true).Count} components, {onGpu} on the GPU");
        // Only this figure is judged; the others are printed to help find a cause.
        return managed;
    }

    private void ChangeMachines()
    {
        // Goes through a copy, so the loop holds even if changing seats alters the collection.
        foreach (KrMachine.MachineData data in KrMachineManager.Instance.ActiveMachineData.ToArray())
        {
            if (!data.machineInstance) continue;
            SitIn(data.machineID);
            Pass(0.5f);
        }
    }

    private void OpenMenus()
    {
        foreach (KrUIScreen.ScreenType page in pages)
        {
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, page);
            // The page must be there before the next steps, which take for granted that a menu is
            // active.
            Arrive(page);
            Pass(0.5f);
            KrUIManager.ActiveMenu!.CloseMenu(enableHUD: true);
            Pass(0.8f);
        }
    }

    private void CrossTheCountry()
    {
        foreach (KrLocation place in KrLocationManager.Instance.staticLocations.Values.ToArray())
        {
            KrMachineManager.CurrentMachine!.SetToLocation(place, true, false, SetObjectParams.ResetStore, instant: false);
            // AwaitWorld returns at once if nothing loads yet, so the journey is given time to
            // begin.
            Pass(2);
            AwaitWorld();
        }
    }

    private void BeginMissions()
    {
        const int EachSo = 10;
        // Takes the missions at 0, 10, 20 and so on: 25 of them would give three. The choice goes
        // by position, so that rounds are comparable.
        KrMissionMetaData[] some = [.. KrMissionManager.Instance.allMissionMetaDatas.Where(static (_, i) => i % EachSo == 0)];
        foreach (KrMissionMetaData mission in some)
        {
            // The start is itself the condition, so it is tried until it succeeds.
            Until(() => KrMissionManager.StartMission(mission.missionID), $"{mission.missionID} begins", 30);
            Pass(3);
            AwaitWorld();
            // The mission may be gone by now, and then there is nothing to abort.
            if (KrMissionManager.CurrentMission) KrMissionManager.CurrentMission!.AbortMission(isReturnToHomescreen: false, null);
            Until(static () => !KrMissionManager.IsMissionActive, $"{mission.missionID} is given up", 30);
            AwaitWorld();
            DismissWindows(calm: 2); // those that wait hold their missions, and no other begins before they are read
        }
    }

    /// <summary>Loading may stop for a question.</summary>
    private void AwaitWorld()
    {
        // The deadline is set once and covers all loading and questions together; answering a
        // window doesn't extend it.
        for (double end = Played + LoadingTime; KrAdministration.GameLoading || KrUIManager.ActiveWindow; Pass(0.5f))
        {
            Check(Played < end, $"the world has been loaded: {KrAdministration.CurrentState}, {KrUIManager.ActiveWindow}, "
                + $"{(KrMissionManager.CurrentMission ? KrMissionManager.CurrentMission!.metaData.missionID : "no mission")}");
            if (KrUIManager.ActiveWindow) PressOkay();
        }
    }

    private void LeaveTheCompany()
    {
        // Leaves with a save, so that the seat taken below is in the same company, and the next
        // measurement again finds a running game.
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        AwaitCompanies();
        TakeTheSeat();
    }
}
