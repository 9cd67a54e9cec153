/*
 * Gives fixed answers about missions: no cargo counts as storable, no structure object is found,
 * and the stage ignores the mission passed in.
 */
namespace Kr.Mission;

// Until the missions are there.
public partial class KrMissionManager
{
    public static bool IsStorableMissionCargo(string cargoID) => false;
}

public static class KrMissionHelper
{
    public static KrEVOStage GetEvoStage(KrMission mission) => KrLocationManager.Instance.GetCurrentStage();
}

public partial class KrMission
{
    public KrLocation? location;

    public KrMissionStructureObject? GetStructureObjectByID(string id, bool searchActions) => null;
}
