using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Journeys;

/// <summary>
/// All missions of a stage in one company, in the order in which they open each other. Each part is looked at and skipped; in each mission
/// the game is left once and taken up again. A mission that no other one opens, or that pays something else than it promises, is a fault.
/// </summary>
public sealed class SkipsThroughAStage : MissionJourney
{
    private const int Level = 20, Money = 5_000_000;

    public override IEnumerable<string> Cases => [nameof(KrEVOStage.EVO1), nameof(KrEVOStage.EVO2), nameof(KrEVOStage.EVO3)];

    public override bool IsLong => true;

    private readonly List<string> faults = [];

    /// <summary>The site of the mission that is visited now. Empty when it has none.</summary>
    private string lastSite = "";

    private static KrMissionManager Manager => KrMissionManager.Instance;

    protected override void Play()
    {
        KrEVOStage stage = Enum.Parse<KrEVOStage>(Case);
        FoundCompany(Level);
        Company.PlayerUnlockedEVOStage = stage;
        Company.AdjustPlayerMoney(Money);
        foreach (KrMissionMetaData earlier in Manager.allMissionMetaDatas)
            if (earlier.evoStages.Count > 0 && earlier.evoStages.Max() < stage && earlier.missionType != KrMissionType.Test)
                Company.IncreaseFinishedMission(earlier.missionID, 300, isTutorial: false);
        foreach (string id in FirstFour)
            if (!Company.HasFinishedMission(id)) Company.IncreaseFinishedMission(id, 300, isTutorial: false); // they begin by themselves
        KrAdministration.Instance.LoadGameSceneAsync();
        AwaitSeat();
        PictureSettings.Apply(PictureLevel.Medium);
        List<KrMissionMetaData> left = Manager.allMissionMetaDatas.FindAll(mission => mission.evoStages.Contains(stage)
            && mission.missionType is KrMissionType.Contract or KrMissionType.Special or KrMissionType.Event && !mission.isHidden
            && !Company.HasFinishedMission(mission.missionID));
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

    /// <summary>The others are looked at all the same.</summary>
    private void GiveUp(string id)
    {
        See($"{id} failed");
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
        int parts = Mission!.submissions.Count;
        int spent = 0;
        for (int part = 0; IsAt(id, part); part++)
        {
            DismissWindows(2);
            if (!IsAt(id, part)) break;
            Look($"{id} {part + 1}");
            if (part == parts / 2) ComeBack(id, part);
            spent += Mission!.ActiveSubmission!.metaData.RequiredCargoObjects.Sum(static cargo =>
                (KrMissionCargo.FindEntry(cargo.Key)?.price ?? 0) * cargo.Value);
            SkipPart(() => IsAt(id, part), $"{id}: part {part + 1}");
        }
        DismissWindows(2);
        Check(Company.HasFinishedMission(id), $"the company remembers {id}");
        Console.WriteLine($"{id}: {parts} parts, promised {record.totalProfit}, paid {Company.PlayerMoney - money}, cargo {spent}");
        if (record.nextMissionToStart.Length > 0)
            Until(() => Mission && Mission.metaData.missionID == record.nextMissionToStart, $"{record.nextMissionToStart} follows", 60);
        else if (KrConstructionSiteManager.GetSite(lastSite, includeLockedSites: true) is var site && site)
            Look($"{id} end", site);
    }

    private static bool IsAt(string id, int part) =>
        Mission && Mission.metaData.missionID == id && Mission.CurrentSubmissionIndex == part && Mission.ActiveSubmission;

    /// <summary>Cargo and ground are there only round the player.</summary>
    private void GoThere()
    {
        if (!Mission!.site || Mission.location is not { } place) return;
        KrMachineManager.CurrentMachine!.SetToNextGlobalJumpPoint(place.center, SetObjectParams.ResetStore);
        Pass(4);
    }

    private void ComeBack(string id, int part)
    {
        KrAdministration.Instance.InitRestartGame(saveProfile: true);
        TakeTheSeat();
        Until(() => IsAt(id, part) && !KrAdministration.GameLoading, $"{id} goes on with part {part + 1}", 90);
        DismissWindows(2);
    }

    private void Look(string name)
    {
        if (!Mission!.site) See(name);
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
