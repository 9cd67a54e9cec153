using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Many missions in one game, by keys and mouse and on the money that the company earns. Between them the game is left and taken up again,
/// and the company is kept in out/NAME: FROM=8 goes on with the one that has finished eight of them, UNTIL=12 stops after the twelfth.
/// Lessons count, too.
/// </summary>
public abstract class CompanyJourney : Journey
{
    private static readonly int first = Number("FROM", 0);
    private static readonly int last = Number("UNTIL", int.MaxValue);

    public override bool IsLong => true;

    protected override bool IsInOpenWorld => true;

    protected abstract IReadOnlyList<ICareerMission> Missions { get; }

    /// <summary>Makes the company. Unless overridden, the first mission does.</summary>
    protected virtual void Found() { }

    /// <summary>Looks at what the company has after the last of its missions.</summary>
    protected virtual void CheckTheEnd() { }

    private static int Number(string name, int usual) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{usual}");

    private string Kept(int done) => Path.Combine(Harness.OutFolder, GetType().Name, $"{done}");

    protected override void Begin()
    {
        if (first > 0) Copy(Kept(first), Folders.Persistent);
        base.Begin();
    }

    protected override void Play()
    {
        if (first > 0) ComeBack();
        else Found();
        int end = Math.Min(last, Missions.Count);
        for (int i = first; i < end; i++)
        {
            PlayOne(Missions[i]);
            if (!KrMissionManager.IsMissionActive) LeaveAndComeBack(i + 1);
        }
        if (end == Missions.Count) CheckTheEnd();
        Console.WriteLine($"{GetType().Name}: {Tell(end)} done, {Hours:0.0} hours");
    }

    /// <summary>How many missions and lessons the company has finished, and how many there are.</summary>
    private string Tell(int done)
    {
        int learnt = Missions.Take(done).Count(IsLesson), lessons = Missions.Count(IsLesson);
        return $"{done - learnt} of {Missions.Count - lessons} missions and {learnt} of {lessons} lessons";

        static bool IsLesson(ICareerMission mission) => mission is TakesALesson;
    }

    /// <summary>Whoever gets stuck for good gives the mission up, in the company's menu, and begins it anew.</summary>
    private void PlayOne(ICareerMission mission)
    {
        const int MostTries = 3;
        for (int i = 1; ; i++)
        {
            try
            {
                mission.Continue(this);
                return;
            }
            catch (JourneyException stuck)
                when (i < MostTries && KrMissionManager.IsMissionActive && !KrMissionManager.isStartTutorialActive)
            {
                Console.WriteLine($"{mission.Id} is given up and begun again: {stuck.Message}");
                GiveUp();
            }
        }
    }

    private static bool IsAnythingOpen =>
        KrUIManager.ActiveWindow || KrUIManager.ActiveMenu || KrUIWindowController.IsContextMenuOpen() || KrAdministration.MapActive;

    private void GiveUp()
    {
        Buttons.ReleaseAll();
        Picture("given up");
        for (int i = 0; i < 12 && IsAnythingOpen; i++)
        {
            Tap(KrUIManager.ActiveWindow is KrUIDialogueWindow ? KeyCode.Return : KeyCode.Escape); // who talks is heard out
            Pass(1);
        }
        Tap(KeyCode.Escape);
        Arrive(KrUIScreen.ScreenType.CompanySelection);
        ClickOn(nameof(KrUIScreen.ScreenType.MissionSelection));
        Arrive(KrUIScreen.ScreenType.MissionProgress);
        ClickOn(nameof(KrText.missions_abort));
        Pass(1);
        ClickAccept();
        Until(static () => !KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, "the mission is given up", 60);
        DismissWindows(2);
    }

    /// <summary>That the company has been played.</summary>
    private static float Hours => KrProfileManager.ActiveProfile.TotalPlayedTime / 3600;

    private void LeaveAndComeBack(int done)
    {
        DismissWindows(6);
        int money = KrProfileManager.ActiveProfile.PlayerMoney; // only now: a month may have ended
        uint month = Month;
        int paid = Books.CurrentSheet.EoMBalance;
        KeepCompany(Kept(done));
        ComeBack();
        int again = KrProfileManager.ActiveProfile.PlayerMoney;
        int bill = Month == month ? 0 : Books.AllSheets[1].EoMBalance - paid; // a month may end as soon as the game goes on
        Check(again == money + bill, $"the company has its {money + bill} again, and not {again}");
    }

    private static uint Month => KrEconomyManager.Instance.CurrentCycleCount;

    private static KrProfile.PlayerData Books => KrProfileManager.ActiveProfile.Data;

    private void ComeBack()
    {
        TakeTheSeat();
        Console.WriteLine($"money: {KrProfileManager.ActiveProfile.PlayerMoney}, machines: "
            + string.Join(", ", KrMachineManager.Instance.ActiveMachineData.Select(static data =>
                $"{data.machineID} {data.machineExistence} {(data.machineInstance ? data.machineInstance!.GetPosition() : default):0}")));
    }
}
