using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// Any mission without its work: each part is begun, saved, taken up again after the game was left, and skipped. Nothing of it may stay
/// behind in the end but its result and its pay.
/// </summary>
public sealed class SkipsThroughAMission : MissionJourney
{
    private const int Level = 20;

    public override IEnumerable<string> Cases => AllMissions.Ids;

    /// <summary>All of them take five minutes on eight cores: the tests have one of each stage.</summary>
    public override bool IsLong =>
        Case is not ("EVOI_Residential_25x25_01" or "EVOII_Special_Transport_01" or "EVOIII_Special_50x50_01");

    protected override void Play()
    {
        AwaitCompanies();
        string[] openers = [.. Openers(Case)];
        BeginAfter(Level, [], openers.FirstOrDefault(Case));
        foreach (string opener in openers) SkipWhole(opener);
        int money = Company.PlayerMoney;
        for (int part = 0; IsAt(part); part++)
        {
            DismissWindows(2.5f);
            if (!IsAt(part)) break;
            Pass(3); // the camera flies to where the player sits now
            DismissWindows(); // whoever has waited for that
            See($"{part + 1} begins");
            ComeBack(part);
            if (!IsAt(part)) continue;
            SkipPart(() => IsAt(part), $"part {part}");
        }
        DismissWindows();
        Check(Company.HasFinishedMission(Case), "the company remembers it");
        int paid = Company.PlayerMoney - money;
        Console.WriteLine($"{Case} has paid {paid}");
        Check(!KrMachineManager.Instance.ActiveMachineData.Exists(static machine => machine.machineExistence
            == KrMachineExistence.Temporary), "no machine that was lent is left");
        See("ended");
    }

    /// <summary>It opens the site of the one that is meant.</summary>
    private void SkipWhole(string opener)
    {
        while (Mission && Mission.metaData.missionID == opener)
        {
            int part = Mission.CurrentSubmissionIndex;
            DismissWindows(2);
            SkipPart(() => IsAt(opener, part), $"{opener}, part {part}");
        }
        DismissWindows(2);
        KrMissionMetaData next = KrMissionManager.Instance.allMissionMetaDatas
            .First(mission => KrMissionManager.GetMissionMetaData(opener)!.unlockedMissions.Contains(mission.missionID));
        if (!Mission) Check(KrMissionManager.StartMission(next.missionID), $"{next.missionID} begins");
        AwaitMission();
    }

    /// <summary>Others may follow by themselves.</summary>
    private bool IsAt(int part) => IsAt(Case, part);

    private static bool IsAt(string mission, int part) =>
        Mission && Mission.metaData.missionID == mission && Mission.CurrentSubmissionIndex == part;

    private void ComeBack(int part)
    {
        string[] tasks = Tasks();
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        TakeTheSeat();
        Until(() => Company.HasFinishedMission(Case) || Mission && Mission.ActiveSubmission && !KrAdministration.GameLoading,
            "the mission goes on", 60);
        Pass(1);
        if (Company.HasFinishedMission(Case)) return; // where everybody has to leave, nobody stands any more
        Check(Mission!.CurrentSubmissionIndex == part, $"part {part} goes on, not {Mission.CurrentSubmissionIndex}");
        string[] now = Tasks();
        Check(now.Order().SequenceEqual(tasks.Order()), $"the same is to be done: {string.Join(' ', tasks)}, not {string.Join(' ', now)}");
    }

    private static string[] Tasks() => [.. Mission!.ActiveSubmission!.ActiveConditions.Select(static task => task.UID)];
}
