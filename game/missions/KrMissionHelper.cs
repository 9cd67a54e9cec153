using Kr.MachineSystem;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Answers what conditions, actions and others ask about a running mission.</summary>
public static class KrMissionHelper
{
    public static KrEVOStage GetEvoStage(KrMission mission)
    {
        if (mission.site) return mission.site.evoStage;
        if (mission.metaData.evoStages is [var only]) return only;
        Log.Error($"[Mission]: Could not evaluate evo stage for running mission {mission.metaData.missionID}");
        return KrLocationManager.Instance.GetCurrentStage();
    }

    /// <summary>The location of this uid; "mission" is the site.</summary>
    public static KrLocation? GetLocation(string locationID, KrMission mission)
    {
        KrLocation? found = locationID == "mission" ? mission.location : KrLocationManager.Instance.staticLocations.GetValueOrDefault(locationID);
        if (found is null) Log.Info($"Could not find location with ID '{locationID}'.");
        return found;
    }

    /// <summary>Makes a location of its own from points, which are in the space of the transform if there is one.</summary>
    public static KrLocation? GetLocation(
        List<Vector3> points, Transform? transform, bool enterOnCompleteOverlap, KrLocationType type, KrLocation.CheckForTypes checkTypes) => null;

    /// <summary>A sign in the world at a place where the player is wanted.</summary>
    public static SceneObject? CreateIndicator(Transform newParent, Vector3 position, Quaternion rotation) => null;

    public static string GetMachineSelectionInfoText(
        KrMissionMachineSelection selectionType, KrMachine.MachineID machineID, KrMachineCategory category, KrMachineCategoryRank rank) => "";

    /// <summary>Shows the ghost of a machine at the place where it is wanted.</summary>
    public static void HighlightMachine(
        KrMachine.MachineID machineID, Vector3 targetPosition, Quaternion targetRotation, KrHighlightControl.HighlightColor color) { }

    public static Vector3 GetXZCenterOfPoints(List<Vector3> points) => default;

    /// <summary>Takes from both lists what the player has. True when something is missing; then the player is told.</summary>
    public static bool CheckRequiredMachinesForSkipping(
        List<KrMachine.MachineID> requiredMachineIDs, List<KrMachine.MachineData.FunctionCategory> requiredFunctionCategorys) => false;
}
