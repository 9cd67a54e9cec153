/*
 * Gives the mission, its manager and the construction site a small set of members, most of them
 * plain state or fixed answers: StartMission returns false and GetSite returns null whatever they
 * are given, so callers have to cope with both.
 */
namespace Kr.Mission;

// Stands in until missions arrive.
public partial class KrMission
{
    public bool hasCraneArea;
    public KrLocation? location;
    public MachineSystem.KrMachine.MachineID machineActiveOnStart;

    public bool IsStartTutorial => metaData.missionID == "EVOI_GameStart_25x25_01";

    public void AbortMission(bool isReturnToHomescreen, Action? onMissionAbortedCallback) { }
}

public partial class KrMissionManager
{
    /// <summary>
    /// Either 0 or 1, since it only asks whether there is a current mission.
    /// </summary>
    public static int ActiveMissionCount => CurrentMission ? 1 : 0;

    public static bool StartMission(string missionID) => false;
}

public enum KrConstructionSiteState { Pre = 0, Construction = 1, Final = 2, Locked = 3 }

public partial class KrConstructionSite
{
    public KrConstructionSiteState state;
    public string finishedMissionId = "";

    public bool IsLocked => state == KrConstructionSiteState.Locked;

    public void SetState(KrConstructionSiteState targetState, bool overrideUnlockedCheck, bool isRestore) { }
}

public partial class KrConstructionSiteManager
{
    public static KrConstructionSite? GetSite(string siteID, bool includeLockedSites) => null;
}
