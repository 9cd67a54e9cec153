using Kr.MachineSystem;

namespace Kr.Mission;

// Which missions the player can be offered at all.
public static partial class KrMissionGenerator
{
    private const string TestPrefix = "Test";

    /// <param name="levelsAhead">Also those that the player may take only so many levels later.</param>
    private static List<KrMissionMetaData> FindPlayable(List<string> finished, bool checkPlayedMissions, int levelsAhead = 0)
    {
        var opened = new HashSet<string>(finished.SelectMany(static id => KrMissionManager.GetMissionMetaData(id)?.unlockedMissions ?? []));
        KrEVOStage unlocked = Player.PlayerUnlockedEVOStage;
        return Manager.allMissionMetaDatas.FindAll(mission => !mission.isHidden
            && mission.neededPlayerLevel <= Player.PlayerLevel + levelsAhead
            && !mission.missionID.StartsWith(TestPrefix, StringComparison.Ordinal)
            && (mission.currentEvoStage == KrEVOStage.None || mission.currentEvoStage == unlocked)
            && (mission.evoStages.Count == 0 || mission.evoStages.Min() <= unlocked)
            && (!checkPlayedMissions || mission.requiredPlayedMissions.TrueForAll(finished.Contains))
            && (!mission.isUnlockedByMission || opened.Contains(mission.missionID)));
    }

    /// <summary>A lesson about machines is for those who have one.</summary>
    private static bool IsTutorialForPlayer(KrMissionMetaData mission) => mission.missionType == KrMissionType.Tutorial
        && IsOwned(mission.tutorialMachine) && IsOwned(mission.selectedMachine);

    private static bool IsOwned(KrMachine.MachineID machine) =>
        machine == KrMachine.MachineID.Undefined || KrMachineManager.Instance.IsMachineInMotorpool(machine);

    private static bool CanPayFor(KrMissionMetaData mission) => Player.PlayerMoney >= mission.MoneyToBegin;

    private static bool IsDoneForGood(KrMissionMetaData mission) =>
        mission.playableOnlyOnce && mission.waitForUnlockedEvoStage <= Player.PlayerUnlockedEVOStage && mission.WasPlayed;

    /// <summary>The mission in play keeps its site: an offer of the same would draw another for both.</summary>
    private static bool IsPlayed(KrMissionMetaData mission) =>
        Manager.currentMission is { } played && played && played.metaData.missionID == mission.missionID;

    private static bool WasJustPlayed(KrMissionMetaData mission) =>
        mission.missionType == KrMissionType.Contract && mission.missionID == Manager.lastPlayedMission;
}
