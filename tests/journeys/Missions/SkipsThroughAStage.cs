using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// All missions of a stage in one company, in the order in which they open each other, or all lessons. Each part is begun, saved, taken up
/// again after the game was left, and skipped. A mission that no other one opens is a fault.
/// With --quality=LEVEL it takes pictures of each part, and of what each mission leaves behind.
/// </summary>
public class SkipsThroughAStage : MissionJourney
{
    private const int Level = 20, Money = 5_000_000;

    private const string Lessons = "Lessons";

    public override IEnumerable<string> Cases => [nameof(KrEVOStage.EVO1), nameof(KrEVOStage.EVO2), nameof(KrEVOStage.EVO3), Lessons];

    public override bool BeginsFirst => true;

    /// <summary>Most of the time would go into the pictures.</summary>
    protected override bool IsSeen => Harness.ChosenQuality is not null;

    private readonly List<string> faults = [];

    /// <summary>The site of the mission that is visited now. Empty when it has none.</summary>
    private string lastSite = "";

    private static KrMissionManager Manager => KrMissionManager.Instance;

    private static IEnumerable<KrMissionMetaData> Delivered =>
        Manager.allMissionMetaDatas.Where(static mission => AllMissions.Ids.Contains(mission.missionID));

    protected override void Play()
    {
        FoundCompany(Level);
        Company.AdjustPlayerMoney(Money);
        if (Case == Lessons) FinishEarlier(KrEVOStage.EVO1);
        else if (Case != nameof(KrEVOStage.EVO1)) FinishEarlier(Enum.Parse<KrEVOStage>(Case)); // a company begins with the first four
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        if (IsSeen) PictureSettings.Apply(Harness.ChosenQuality!.Value);
        Prepare();
        List<KrMissionMetaData> left = [.. Delivered.Where(IsMeant).DistinctBy(static mission => mission.missionID)];
        while (left.Count > 0)
        {
            KrMissionMetaData? next = left.Find(IsStarted) ?? left.OrderBy(static mission => mission.neededPlayerLevel)
                .FirstOrDefault(IsOpen);
            Check(next is not null, $"one of these opens: {string.Join(' ', left.Select(static mission => mission.missionID))}");
            left.Remove(next!);
            try
            {
                Visit(next!);
            }
            catch (JourneyException fault)
            {
                faults.Add(fault.Message);
                Console.WriteLine(fault.Message);
                GiveUp(next!.missionID);
            }
        }
        Check(faults.Count == 0, $"all missions are whole:\n{string.Join('\n', faults)}");
    }

    /// <summary>Gives the company what else it needs.</summary>
    protected virtual void Prepare() { }

    /// <summary>The missions of the stages before, and the four with which a company begins.</summary>
    private static void FinishEarlier(KrEVOStage stage)
    {
        Company.PlayerUnlockedEVOStage = stage;
        foreach (KrMissionMetaData mission in Delivered)
            if (mission.missionType != KrMissionType.Tutorial && (FirstFour.Contains(mission.missionID) || mission.evoStages.Max() < stage))
                Company.IncreaseFinishedMission(mission.missionID, 300, isTutorial: false);
    }

    private bool IsMeant(KrMissionMetaData mission) =>
        mission.missionType == KrMissionType.Tutorial ? Case == Lessons : mission.evoStages.Max().ToString() == Case;

    /// <summary>The others are looked at all the same.</summary>
    private void GiveUp(string id)
    {
        if (IsSeen) See($"{id} failed");
        if (Mission) Mission.AbortMission(isReturnToHomescreen: false, null);
        Until(static () => !Mission && !KrAdministration.GameLoading, $"{id} is given up", 60);
        DismissWindows(1);
        Company.IncreaseFinishedMission(id, 300, isTutorial: false);
    }

    /// <summary>It would be offered to a company that has all machines.</summary>
    private static bool IsOpen(KrMissionMetaData mission) => mission.requiredPlayedMissions.TrueForAll(Company.HasFinishedMission)
        && (!mission.isUnlockedByMission
            || Manager.allMissionMetaDatas.Exists(other => other.unlockedMissions.Contains(mission.missionID) && other.WasPlayed));

    /// <summary>Some missions start the next one.</summary>
    private static bool IsStarted(KrMissionMetaData mission) => Mission && Mission.metaData.missionID == mission.missionID;

    private void Visit(KrMissionMetaData record)
    {
        string id = record.missionID;
        lastSite = "";
        int money = Company.PlayerMoney;
        if (!IsStarted(record)) Check(KrMissionManager.StartMission(id), $"{id} begins");
        Until(() => IsAt(id, 0) && KrMissionManager.IsMissionActive && !KrAdministration.GameLoading, $"{id} has begun", 90);
        GoThere();
        for (int part = 0; IsAt(id, part); part++)
        {
            AwaitWork(id, part);
            if (!IsAt(id, part)) break;
            SeePart(id, part);
            SkipPart(() => IsAt(id, part), $"{id}: part {part + 1}");
        }
        DismissWindows(2);
        Check(Company.HasFinishedMission(id), $"the company remembers {id}");
        Check(!KrMachineManager.Instance.ActiveMachineData.Exists(static machine => machine.machineExistence
            == KrMachineExistence.Temporary), $"no machine that {id} has lent is left");
        Console.WriteLine($"{id}: promised {record.totalProfit}, paid {Company.PlayerMoney - money}");
        if (record.nextMissionToStart.Length > 0)
            Until(() => Mission && Mission.metaData.missionID == record.nextMissionToStart, $"{record.nextMissionToStart} follows", 60);
        else if (IsSeen && KrConstructionSiteManager.GetSite(lastSite, includeLockedSites: true) is var site && site)
            Look($"{id} end", site);
    }

    /// <summary>It waits for the player's work.</summary>
    protected virtual void SeePart(string id, int part)
    {
        Look($"{id} {part + 1}");
        ComeBack(id, part);
    }

    /// <summary>Cargo and ground are there only round the player.</summary>
    private void GoThere()
    {
        if (!Mission!.site || Mission.location is not { } place) return;
        KrMachineManager.CurrentMachine!.SetToNextGlobalJumpPoint(place.center, SetObjectParams.ResetStore);
        Pass(4);
    }

    private void Look(string name)
    {
        if (!IsSeen) ReadScreen(name);
        else if (!Mission!.site) See(name);
        else
        {
            lastSite = Mission.site.siteID;
            Look(name, Mission.site);
        }
    }

    /// <summary>From above the street.</summary>
    private void Look(string name, KrConstructionSite site)
    {
        bool isOnRoad = site.trafficBlocker.Count > 0; // with houses along it
        LookAtSite(name, site.Transform, isOnRoad ? new(-23, 9, -4) : new(11, 13, -13 - site.zLength / 2f));
    }
}
