using System.Collections;
using Kr.MachineSystem;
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

    /// <summary>One of the missions is running with which every company begins.</summary>
    public static bool isStartTutorialActive, isStartTutorial2Active, isStartTutorial3Active;

    /// <summary>The ids of all missions delivered with the game.</summary>
    public string[] possibleMissions = [];
    public KrMission? currentMission;

    /// <summary>Started with the game, for trying out.</summary>
    public string autoStartMissionID = "";
    public bool autoStartMission;

    /// <summary>The missions on offer.</summary>
    public List<KrMissionMetaData> missionMetaData = [];

    /// <summary>The catalogue. A lesson for several machines stands in it once for each.</summary>
    public List<KrMissionMetaData> allMissionMetaDatas = [];

    /// <summary>In the order of their stages.</summary>
    public List<KrMissionGenerator.GeneratorSettings> generatorSettings = [];
    public KrMissionGenerator.GeneratorSettings? currentSettings;

    /// <summary>Finished since the offers were made.</summary>
    public string lastPlayedMission = "";
    public bool debugSkip, debugMissionGenerator, debugLoadDelete, preventMissionDestroy;

    internal string currentMissionInfo = "", currentSubmissionInfo = "", currentConditionInfo = "";
    private readonly List<string> currentConditionInfoList = [];

    public static KrMission? CurrentMission => Instance ? Instance.currentMission : null;

    public static KrMission? CurrentSelectedMission => CurrentMission;

    public static bool IsMissionActive => CurrentMission is { State: KrMissionState.Active };

    public static int ActiveMissionCount => CurrentMission ? 1 : 0;

    public static bool DebugSkip => Instance && Instance.debugSkip;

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
        yield return null;
    }

    /// <summary>Starts a mission behind the loading screen. False when it can't start now; the player is told why.</summary>
    /// <param name="selectedSubmissions">The steps to be played; nothing for all.</param>
    public static bool StartMission(
        string missionID, List<int>? selectedSubmissions = null, Action? missionStartedCallback = null, Action<KrMission>? beforeMissionStartCallback = null) => false;

    /// <summary>Starts it as soon as the player has time for it.</summary>
    public IEnumerator StartNextMission(string nextMissionToStart, Action? missionStartedCallback, Action<KrMission>? beforeMissionStartCallback)
    {
        yield break;
    }

    /// <summary>The record of the catalogue. For a lesson with several machines, that of the first.</summary>
    public static KrMissionMetaData? GetMissionMetaData(string missionID) => null;

    /// <summary>Starts the lesson about a machine.</summary>
    public static bool StartTutorial(KrMachine.MachineID machineID, Action? missionStartedCallback) => false;

    public static bool HasTutorial(KrMachine.MachineID machineID) => false;

    /// <summary>Tells the player again what is to be done.</summary>
    public static void ShowCurrentObjective() => KrEvents.UIEvent.Fire(null, new(KrUIEventArgs.KrUIEventType.MissionObjective));

    /// <summary>Offers to explain how machines are repaired.</summary>
    public static void ShowMaintenanceTutorial() { }

    /// <summary>Mission cargo that may go into the warehouse all the same.</summary>
    public static bool IsStorableMissionCargo(string cargoID) => false;
}
