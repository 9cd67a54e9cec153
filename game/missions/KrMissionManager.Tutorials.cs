using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.UI;

namespace Kr.Mission;

// Lessons: missions that explain a machine, and the first missions of a company.
public partial class KrMissionManager
{
    private static readonly string[] storableMissionCargo = ["Pallet_Bricks_01", "Pallet_Wood_01"];

    /// <summary>Starts the lesson about a machine.</summary>
    public static bool StartTutorial(KrMachine.MachineID machineID, Action? missionStartedCallback)
    {
        List<KrMissionMetaData> all = Instance.allMissionMetaDatas;
        if (all.Find(mission => mission.tutorialMachine == machineID) is { } own)
            return StartMission(own.missionID, null, missionStartedCallback);
        if (all.FindLast(mission => mission.tutorialMachines.Contains(machineID)) is { } shared)
            return StartMission(shared.missionID, null, missionStartedCallback, mission => mission.selectedMachine = machineID);
        Log.Error($"[MissionManager]: Could not find tutorial for machine id '{machineID}'.");
        return false;
    }

    public static bool HasTutorial(KrMachine.MachineID machineID) =>
        Instance.allMissionMetaDatas.Exists(mission =>
            mission.tutorialMachine == machineID || mission.tutorialMachines.Contains(machineID));

    /// <summary>The running lesson has lent out this machine, and what it holds belongs to the lesson.</summary>
    internal static bool IsOfRunningLesson(KrMachine.MachineID machine) =>
        IsMissionActive && CurrentMission!.metaData.IsTutorialOf(machine);

    public static bool IsDozerTutorial(string missionUID) => missionUID.StartsWith(TUTORIAL_DOZER_SEARCH_PATTERN, StringComparison.Ordinal);

    /// <summary>
    /// Whoever left on the result sheet of a mission finds the one begun that follows it, unless he has given that up or left it for later.
    /// A saved mission that this version can't continue is kept instead.
    /// </summary>
    public static void TryRestoreGameStartMissionChain()
    {
        if (IsMissionTaken || Instance.unrestoredMission is not null) return;
        List<KrMissionMetaData> all = Instance.allMissionMetaDatas;
        KrMissionMetaData? next = all.Find(mission =>
            !mission.WasPlayed && !IsLeftToPlayer(mission)
            && all.Exists(last => last.nextMissionToStart == mission.missionID && last.WasPlayed));
        if (next is null) return;
        bool wasPutOff = KrProfileManager.ActiveProfile.HasPutOffMission(next.missionID);
        Instance.StartRoutine(Instance.StartNextMission(next.missionID, null, null, asksFirst: wasPutOff));
    }

    /// <summary>He finds it among the offers. The third of all stays the way into the game: who has put it off is asked again.</summary>
    private static bool IsLeftToPlayer(KrMissionMetaData mission) => mission.missionID != START_TUTORIAL_03_ID
        && (KrProfileManager.ActiveProfile.HasGivenUpMission(mission.missionID)
            || KrProfileManager.ActiveProfile.HasPutOffMission(mission.missionID));

    /// <summary>Offers to explain how machines are repaired.</summary>
    public static void ShowMaintenanceTutorial()
    {
        if (KrProfileManager.ActiveProfile.PlayerLevel <= 0) return;
        bool asksAgain = KrGameSettings.ReminderNotificationShowings == KrGameSettings.KrRepetitionSettings.Always;
        string header = KrText.showMaintenanceTutorialHeader.Translate(), text = KrText.showMaintenanceTutorialText.Translate();
        if (IsMissionActive)
        {
            KrUIWindowController.ShowConfirmWindow(header, text, asksAgain ? null : MarkAsSeen);
            return;
        }
        KrUIWindowController.ShowConfirmWindow(header, text, OpenDetails, asksAgain ? null : MarkAsSeen,
            KrText.Button_OpenMenu.Translate(), (asksAgain ? KrText.remindMeLater : KrText.okay).Translate());

        static void MarkAsSeen() => IsMaintenanceTutorialSeen = true;

        static void OpenDetails()
        {
            MarkAsSeen();
            if (GetMissionMetaData(VEHICLE_MAINTENANCE_ID) is { } lesson) KrUIManager.ShowMissionDetailsScreen(lesson);
        }
    }

    /// <summary>Mission cargo that may go into the warehouse all the same.</summary>
    public static bool IsStorableMissionCargo(string cargoID) =>
        IsMissionActive && CurrentMission!.metaData.missionID == START_TUTORIAL_03_ID && storableMissionCargo.Contains(cargoID);
}
