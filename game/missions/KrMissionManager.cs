using System.Collections;
using Kr.Persistence;

namespace Kr.Mission;

/// <summary>The one way to missions: knows the catalogue, the offers and the mission that is played, and starts and drives that.</summary>
public partial class KrMissionManager : KrManager<KrMissionManager>
{
    public const string SPRITE_BASE_PATH = "UI/Missions/", SPRITE_BASE_PATH_TUTORIAL_MACHINES = "UI/Machines/";

    public const string START_TUTORIAL_ID = "EVOI_GameStart_25x25_01", START_TUTORIAL_02_ID = "EVOI_GameStart_25x25_02",
        START_TUTORIAL_03_ID = "EVOI_GameStart_25x25_03";

    public const string TUTORIAL_DOZER_SEARCH_PATTERN = "Tutorial_75x50_Dozer", TUTORIAL_DOZER_01 = "Tutorial_75x50_Dozer_01",
        TUTORIAL_DOZER_02 = "Tutorial_75x50_Dozer_02", VEHICLE_MAINTENANCE_ID = "Tutorial_VehicleMaintenance";

    public const string EVOI_GATEKEEPER_MISSION = "EVOI_Gatekeeper_50x50_01", EVOII_GATEKEEPER_MISSION = "EVOII_Gatekeeper_25x25_01",
        EVOII_GATEKEEPER_MISSION_02 = "EVOII_Gatekeeper_50x25_01", EVOII_GATEKEEPER_MISSION_03 = "EVOII_Gatekeeper_50x25_02",
        EVOIII_GATEKEEPER_MISSION = "EVOIII_Gatekeeper_125x125_01";

    public const string EVOII_EXPANSION_MISSION = "Expansion_EVOII", EVOIII_EXPANSION_MISSION = "Expansion_EVOIII",
        EVOIV_EXPANSION_MISSION = "Expansion_EVOIV";

    /// <summary>Older mission files are reported.</summary>
    public const float CURRENT_MISSION_FILE_VERSION = 2.1f;

    /// <summary>The first of the missions is running with which every company begins.</summary>
    public static bool isStartTutorialActive => Runs(START_TUTORIAL_ID);

    public static bool isStartTutorial2Active => Runs(START_TUTORIAL_02_ID);

    public static bool isStartTutorial3Active => Runs(START_TUTORIAL_03_ID);

    private static bool Runs(string id) => CurrentMission is { } mission && mission.metaData.missionID == id;

    /// <summary>The first missions are done with the first machines, which no dealer near can replace: meanwhile none is sold.</summary>
    public static bool IsAnyStartTutorialActive => isStartTutorialActive || isStartTutorial2Active || isStartTutorial3Active;

    /// <summary>The ids of all missions delivered with the game.</summary>
    public string[] possibleMissions = [];
    public KrMission? currentMission;

    /// <summary>Started with the game, for trying out.</summary>
    public string autoStartMissionID = "";
    [Unused] public bool autoStartMission;

    /// <summary>The missions on offer.</summary>
    public List<KrMissionMetaData> missionMetaData = [];

    /// <summary>The catalogue. A lesson for several machines stands in it once for each.</summary>
    public List<KrMissionMetaData> allMissionMetaDatas = [];

    /// <summary>In the order of their stages.</summary>
    public List<KrMissionGenerator.GeneratorSettings> generatorSettings = [];
    public KrMissionGenerator.GeneratorSettings? currentSettings;

    /// <summary>Finished since the offers were made.</summary>
    public string lastPlayedMission = "";
    [Unused] public bool debugSkip, debugMissionGenerator, debugLoadDelete, preventMissionDestroy;

    internal string currentMissionInfo = "", currentSubmissionInfo = "", currentConditionInfo = "";
    private readonly List<string> currentConditionInfoList = [];

    [AliveOrNull] public static KrMission? CurrentMission => Instance ? Instance.currentMission.OrNull() : null;

    /// <summary>What the running mission has put into machines.</summary>
    internal static KrMissionGifts? Gifts => CurrentMission ? CurrentMission.Gifts : null;

    [Unused] public static KrMission? CurrentSelectedMission => CurrentMission;

    public static bool IsMissionActive => CurrentMission && CurrentMission.State == KrMissionState.Active;

    internal static bool IsRewardDue => CurrentMission && CurrentMission.ActiveSubmission && CurrentMission.ActiveSubmission.IsRewardDue;

    /// <summary>Pays now what the end of a step would pay in a moment: the player leaves.</summary>
    internal static void PayDueReward()
    {
        if (IsRewardDue) CurrentMission!.ActiveSubmission!.PayDueReward();
    }

    /// <summary>It is being given up, or a part of it begins anew.</summary>
    internal static bool IsMissionBeingUndone => CurrentMission && (CurrentMission.IsBeingGivenUp
        || CurrentMission.ActiveSubmission && CurrentMission.ActiveSubmission.RestartSubmissionRunning);

    internal static bool IsMissionEnding => CurrentMission && CurrentMission.IsEnding;

    public static int ActiveMissionCount => CurrentMission ? 1 : 0;

    [Unused] public static bool DebugSkip => Instance && Instance.debugSkip;

    /// <summary>The player has learned how machines are repaired.</summary>
    public static bool IsMaintenanceTutorialSeen
    {
        get => KrProfileManager.ActiveProfile.Data.PlayerStats.MissionIsSeen(VEHICLE_MAINTENANCE_ID);
        set
        {
            KrProfile.PlayerStats stats = KrProfileManager.ActiveProfile.Data.PlayerStats;
            if (value) stats.AddSeenMission(VEHICLE_MAINTENANCE_ID);
            else stats.RemoveSeenMission(VEHICLE_MAINTENANCE_ID);
        }
    }

    public override IEnumerator Init()
    {
        KrMissionSpecialCases.Initialize();
        LoadAllMissionMetaData();
        if (generatorSettings.Count == 0) generatorSettings.Add(new());
        if (KrAdministration.GameStarted) OnGameStarted(new(true));
        KrEvents.GameStarted += OnGameStarted;
        yield break;
    }

    /// <summary>The game is left or begins anew. A running mission goes on with its company.</summary>
    public override IEnumerator Stop()
    {
        gamesLeft++;
        following = "";
        currentSettings = null;
        missionMetaData.Clear();
        UnregisterFromUpdateEvent(OnUpdate);
        if (IsMissionActive) yield return currentMission!.AbortMissionRoutine(isReturnToHomescreen: true, null);
        isStarting = false; // a start that was cut short never says so
        isAccepted = false;
    }

    internal void OnGameStarted(KrGameStartedArgs args)
    {
        if (!args.gameStarted) return;
        RegisterForUpdateEvent(OnUpdate);
        KrMissionGenerator.BeginWaiting();
        // What follows by itself is known before the offers are told, as at a mission's end.
        if (!KrAdministration.IsOnTestTrack) TryRestoreGameStartMissionChain();
        // Also while a mission runs: its player may want to look at the others.
        if (missionMetaData.Count == 0) KrMissionGenerator.GenerateMissions();
        if (!IsMissionActive && autoStartMission && autoStartMissionID.Length > 0) StartMission(autoStartMissionID);
        bool isNewCompany = KrProfileManager.ActiveProfile.PlayerLevel == 0 && !KrAdministration.IsOnTestTrack;
        if (isNewCompany && !IsMissionActive && !autoStartMission && HasMachinesOfFirstMission) StartMission(START_TUTORIAL_ID);
    }

    /// <summary>Companies of earlier versions began with others.</summary>
    private static bool HasMachinesOfFirstMission =>
        GetMissionMetaData(START_TUTORIAL_ID) is { } first && first.MissionRequirements.missingMachines.Count == 0;

    private void OnUpdate()
    {
        if (KrAdministration.GameRestarting) return;
        KrMissionGenerator.UpdateGenerator();
        if (currentMission) currentMission.UpdateMission();
    }

    public static void UnregisterMission(KrMission mission)
    {
        if (!Instance || Instance.currentMission != mission) return;
        Instance.currentMission = null;
        Instance.currentMissionInfo = "";
        Instance.currentSubmissionInfo = "";
        Instance.currentConditionInfo = "";
        Instance.UpdateDebugLabel();
    }

    /// <summary>Tells the player again what is to be done.</summary>
    public static void ShowCurrentObjective()
    {
        KrSubmission? submission = IsMissionActive ? CurrentMission!.ActiveSubmission : null;
        if (!submission) return;
        KrEvents.UIEvent.Fire(Instance, new(KrUIEventArgs.KrUIEventType.MissionObjective));
        foreach (KrMissionCondition condition in submission.ActiveConditions.ToArray())
            if (condition.ShowObjective) condition.ShowDescription();
    }
}
