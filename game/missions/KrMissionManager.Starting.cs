using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Sound;
using Kr.UI;

namespace Kr.Mission;

public partial class KrMissionManager
{
    private const float SecondsBetweenMissions = 3;

    /// <summary>Nothing on wheels rolls longer with its brakes on. What slides on is told to stop.</summary>
    private const float MostSecondsToStop = 8;

    /// <summary>A mission is on its way behind the loading screen.</summary>
    private bool isStarting;

    /// <summary>The player has accepted a mission, and his machine still brakes for it.</summary>
    private bool isAccepted;
    private int gamesLeft;

    /// <summary>The id of the mission that follows by itself on the one that has ended; empty when none does.</summary>
    private string following = "";

    internal bool IsNextWaiting => following.Length > 0;

    /// <summary>What begins by itself as soon as the player has time for it.</summary>
    public static KrMissionMetaData? NextMission => Instance ? GetMissionMetaData(Instance.following) : null;

    /// <summary>One runs, or is on its way: the player has accepted it already.</summary>
    public static bool IsMissionTaken => IsMissionActive || Instance && (Instance.isStarting || Instance.isAccepted);

    /// <summary>Why no mission can begin now; null when one can.</summary>
    public static KrText? Refusal => IsMissionTaken ? KrText.oneMissionOnly
        : IsPlayerDriving ? KrText.ToFastToStartMission : null;

    /// <summary>Starts a mission behind the loading screen. False when it can't start now; the player is told why.</summary>
    /// <param name="selectedSubmissions">The steps to be played; nothing for all.</param>
    public static bool StartMission(
        string missionID, List<int>? selectedSubmissions = null, Action? missionStartedCallback = null,
        Action<KrMission>? beforeMissionStartCallback = null)
    {
        if (Refusal is { } reason)
        {
            KrUIWindowController.ShowMessageWindow(reason, 2);
            return false;
        }
        Instance.isStarting = true;
        KrUILoadingScreenController.OpenLoadingScreen(
            Instance.Start(missionID, selectedSubmissions, null, missionStartedCallback, beforeMissionStartCallback), null, null, false,
            KrUILoadingScreenController.ScreenType.Black, false);
        return true;
    }

    /// <summary>Starts what the player has accepted. A machine that still rolls brakes first: in the menu nobody could.</summary>
    public static void StartAccepted(string missionID, Action<KrMission>? beforeMissionStartCallback) =>
        Instance.StartRoutine(Instance.StopAndStart(missionID, beforeMissionStartCallback));

    private IEnumerator StopAndStart(string missionID, Action<KrMission>? beforeMissionStartCallback)
    {
        int game = gamesLeft;
        double end = Clock.Now + MostSecondsToStop;
        isAccepted = true;
        while (Clock.Now < end && IsPlayerDriving)
        {
            KrMachineManager.CurrentMachine!.ForceBrake = true;
            yield return null;
        }
        isAccepted = false;
        StartIfStillIn(game, missionID, null, beforeMissionStartCallback);
    }

    /// <summary>
    /// Starts it as soon as the player has had nothing else to do for some seconds. Whoever is in the company's menu meanwhile is asked
    /// first, and whoever takes another one there finds this among the offers.
    /// </summary>
    public IEnumerator StartNextMission(string nextMissionToStart, Action? missionStartedCallback,
        Action<KrMission>? beforeMissionStartCallback, bool asksFirst = false)
    {
        following = nextMissionToStart;
        return WaitForNextMission(nextMissionToStart, missionStartedCallback, beforeMissionStartCallback, asksFirst);
    }

    private IEnumerator WaitForNextMission(string nextMissionToStart, Action? missionStartedCallback,
        Action<KrMission>? beforeMissionStartCallback, bool asksFirst)
    {
        if (nextMissionToStart.Length == 0) yield break;
        int game = gamesLeft;
        bool hasLooked = asksFirst;
        double begin = Clock.UnscaledNow + SecondsBetweenMissions;
        while (IsPlayerBusy || Clock.UnscaledNow < begin)
        {
            hasLooked |= MissionFacts.IsPlayerChoosing;
            if (IsPlayerBusy) begin = Clock.UnscaledNow + SecondsBetweenMissions;
            yield return null;
        }
        if (game != gamesLeft) yield break;
        following = "";
        if (IsMissionTaken) yield break;
        if (hasLooked) MissionFacts.AskToFollow(nextMissionToStart, Begin);
        else Begin();

        void Begin() => StartIfStillIn(game, nextMissionToStart, missionStartedCallback, beforeMissionStartCallback);
    }

    /// <summary>
    /// Whoever left meanwhile gets the mission in the next game: begun behind the loading screen, it would wait for ever for its site.
    /// </summary>
    private void StartIfStillIn(int game, string missionID, Action? missionStartedCallback, Action<KrMission>? beforeMissionStartCallback)
    {
        if (!KrAdministration.GameRestarting && game == gamesLeft)
            StartMission(missionID, null, missionStartedCallback, beforeMissionStartCallback);
    }

    /// <summary>Whoever works may still have a window to come: it waits until he lets go.</summary>
    private static bool IsPlayerBusy => KrUIWindowController.IsAnyWindowOpen || KrAdministration.GamePaused || IsPlayerDriving
        || KrInputManager.IsPlayerAtWork;

    private static bool IsPlayerDriving => KrMachineManager.CurrentMachine is { } machine && machine.IsDriving;

    /// <param name="saved">The mission as the saved game has it; nothing for a new start.</param>
    private IEnumerator Start(string id, List<int>? selected, KrMissionPersistence? saved, Action? started, Action<KrMission>? beforeStart)
    {
        isStarting = true;
        try
        {
            KrMission? mission = CreateMission(id);
            if (!mission) yield break;
            if (NeedsSite(mission.metaData) && !TakeSite(mission, saved)) yield break;
            yield return PrepareSite(mission, isRestore: saved is not null);
            beforeStart?.Invoke(mission);
            if (saved is not null) mission.selectedMachine = saved.selectedMachine;
            TakeRecordOfMachine(mission);
            Register(mission);
            if (saved is null) yield return Begin(mission, selected);
            else yield return mission.RestoreMission(saved);
            unrestoredMission = null;
            started?.Invoke();
            if (saved is null) KrAdministration.SaveCompany();
            if (saved is null && id != START_TUTORIAL_ID) KrSoundManager.PlayUISound(KrUISoundId.MISSION_START);
        }
        finally { isStarting = false; }
    }

    /// <summary>
    /// The mission's objects with their records. Nothing when the mission is unknown or damaged; then the player is told.
    /// </summary>
    private KrMission? CreateMission(string id)
    {
        KrMissionMetaData? record = GetMissionMetaData(id);
        SceneObject? created = record is not null && Resources.Exists<Template>("Missions/" + id)
            ? Resources.Create("Missions/" + id, parent: Object) : null;
        KrMission? mission = created ? created.Get<KrMission>() : null;
        if (mission && mission.Fits(record!))
        {
            mission.SetMetaData(record);
            mission.selectedMachine = record!.selectedMachine;
            return mission;
        }
        Log.Error(mission
            ? $"[MissionManager]: The file of mission '{id}' does not fit it." : $"[MissionManager]: Could not find mission '{id}'.");
        if (created) created.Destroy();
        KrUIWindowController.ShowMessageWindow(KrText.missionNotFound, 2);
        return null;
    }

    /// <summary>A lesson has a record for each machine, which names it. Until the player's choice is known, it has the first.</summary>
    private void TakeRecordOfMachine(KrMission mission)
    {
        KrMissionMetaData? record = allMissionMetaDatas.Find(record =>
            record.missionID == mission.metaData.missionID && record.selectedMachine == mission.selectedMachine);
        if (record is not null && record != mission.metaData) mission.SetMetaData(record);
    }

    private void Register(KrMission mission)
    {
        currentMission = mission;
        currentMissionInfo = (mission.site ? mission.site.siteID + " | " : "") + mission.metaData.missionID;
        UpdateDebugLabel();
    }

    private static IEnumerator Begin(KrMission mission, List<int>? selected)
    {
        mission.State = KrMissionState.Inactive;
        mission.CurrentSubmissionIndex = -1;
        mission.ResetMission();
        return mission.StartMission(selected);
    }
}
