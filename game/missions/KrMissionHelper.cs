/*
 * Static helpers for running missions: they find or register locations, work out the stage, place
 * signs and machine ghosts, and check which machines the player lacks before a step is skipped.
 * Apart from constants the class keeps no state; results go back to the caller or on to the
 * location, effects and window managers. Outlines are measured here as well, with the ground
 * centre feeding the radius of a new location. Two methods leave something for the caller: a
 * registered location to unregister, and requirement lists that have been shortened in place.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;

namespace Kr.Mission;

/// <summary>Answers what conditions, actions and others ask about a running mission.</summary>
public static class KrMissionHelper
{
    private const string Indicator = "MissionObjects/MachineTriggerIndicator", ShowroomModel = "KrVehiclesVehicleHall/Combined_",
        Shadow = "ShadowPlane";

    /// <summary>
    /// CheckHeight goes into each location registered here, though checkForHeight is off there. A
    /// working height must exceed LowestHeightTold to appear in the list of missing machines.
    /// </summary>
    private const float CheckHeight = 10, LowestHeightTold = 0.1f;

    /// <summary>
    /// The site's stage wins. Without a site the record decides, but only if it names exactly one
    /// stage; with none or several the choice is open, so an error is logged and the current stage
    /// stands in.
    /// </summary>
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
        // PrepareSite sets mission.location from the site, so "mission" can give null before that.
        // Any other uid is looked up among the static locations, and an unknown one also ends in
        // null and a log line.
        KrLocation? found = locationID == "mission"
            ? mission.location
            : KrLocationManager.Instance.staticLocations.GetValueOrDefault(locationID);
        if (found is null) Log.Info($"Could not find location with ID '{locationID}'.");
        return found;
    }

    /// <summary>Registers a new location with an outline of its own. Whoever asks for it unregisters it.</summary>
    /// <param name="points">In the space of the transform, if there is one.</param>
    public static KrLocation? GetLocation(
        List<Vector3> points, Transform? transform, bool enterOnCompleteOverlap, KrLocationType type, KrLocation.CheckForTypes checkTypes)
    {
        // Without a transform the points are taken as world positions already. An empty list gives
        // a centre at zero and radius 0, because the divisor below is at least 1.
        Vector3[] bounds = [.. points.Select(point => transform?.ToWorldPoint(point) ?? point)];
        return KrLocationManager.RegisterLocation(new()
        {
            uid = Guid.NewGuid().ToString(),
            type = type,
            bounds = bounds,
            center = bounds.Aggregate(Vector3.Zero, static (sum, point) => sum + point) / Math.Max(1, bounds.Length),
            checkRadius = RadiusOf(bounds),
            checkType = checkTypes,
            checkForHeight = false,
            checkHeight = CheckHeight,
            checkForCompleteOverlap = enterOnCompleteOverlap,
        });
    }

    /// <summary>
    /// The greatest distance on the ground from the mean of the corners; heights are dropped on
    /// both sides. Corners (0,0), (4,0), (4,4) and (0,4) have their middle at (2,2), so the radius
    /// is √8, about 2.83.
    /// </summary>
    private static float RadiusOf(Vector3[] bounds)
    {
        Vector3 middle = GetXZCenterOfPoints([.. bounds]);
        return bounds.Select(point => (point - middle) with { Y = 0 }).Select(static way => way.Length()).DefaultIfEmpty().Max();
    }

    /// <summary>A sign in the world at a place where the player is wanted.</summary>
    public static SceneObject? CreateIndicator(Transform newParent, Vector3 position, Quaternion rotation)
    {
        SceneObject? sign = Resources.Create(Indicator, position, rotation);
        // Position and rotation are meant in world space, so the sign must keep them when it gets
        // its parent.
        if (sign) sign.Transform.SetParent(newParent, keepWorld: true);
        return sign;
    }

    public static string GetMachineSelectionInfoText(
        KrMissionMachineSelection selectionType, KrMachine.MachineID machineID, KrMachineCategory category, KrMachineCategoryRank rank) =>
        selectionType switch
    {
        KrMissionMachineSelection.MachineID => machineID.ToString(),
        KrMissionMachineSelection.TriggeredMachine => "Triggered Machine",
        KrMissionMachineSelection.SelectedMachine => "Selected Machine",
        _ => "",
    };

    /// <summary>Shows the ghost of a machine at the place where it is wanted.</summary>
    public static void HighlightMachine(
        KrMachine.MachineID machineID, Vector3 targetPosition, Quaternion targetRotation, KrHighlightControl.HighlightColor color)
    {
        string path = ShowroomModel + machineID;
        // The showroom model is created only to read its meshes and is destroyed at the end. A
        // machine without such a model gets no ghost.
        SceneObject? model = Resources.Exists<Template>(path) ? Resources.Create(path) : null;
        if (!model) return;
        KrVisualFxSystem effects = KrVisualFxSystem.Instance;
        foreach (MeshRenderer part in model.GetAllInChildren<MeshRenderer>(includeInactive: true))
        {
            if (part.Name.Contains(Shadow) || part.Mesh is not { } mesh) continue;
            // Taking the model's rotation out of the part's leaves the part's turn within the
            // model, which is then turned to the target. In the matrix, rotation comes before
            // translation, so that the mesh turns about its own origin and not about the world's.
            Quaternion rotation = targetRotation * (Quaternion.Inverse(model.Transform.Rotation) * part.Transform.Rotation);
            effects.RegisterComponentHighlightMesh(mesh,
                Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(targetPosition), color);
        }
        effects.ActivateComponentHighlighting();
        model.Destroy();
    }

    /// <summary>Their mean on the ground, at height 0.</summary>
    public static Vector3 GetXZCenterOfPoints(List<Vector3> points) =>
        points.Aggregate(Vector3.Zero, static (sum, point) => sum + point with { Y = 0 }) / Math.Max(1, points.Count);

    /// <summary>Takes from both lists what the player has. True when something is missing; then the player is told.</summary>
    public static bool CheckRequiredMachinesForSkipping(
        List<KrMachine.MachineID> requiredMachineIDs, List<KrMachine.MachineData.FunctionCategory> requiredFunctionCategorys)
    {
        List<KrMachine.MachineID> owned = KrMissionGenerator.GetMachines(includeRented: true);
        List<KrMachine.MachineData.FunctionCategory> offered = KrMissionGenerator.GetMachineFunctions(includeRented: true,
            incluedStored: false);
        // The caller's own lists shrink here, so afterwards they hold just what is missing. Pass
        // copies if the full requirements are still needed.
        requiredMachineIDs.RemoveAll(owned.Contains);
        requiredFunctionCategorys.RemoveAll(function => offered.Exists(function.CanBeDoneWith));
        if (requiredMachineIDs.Count + requiredFunctionCategorys.Count == 0) return false;
        IEnumerable<string> lines = requiredMachineIDs.ConvertAll(NameOf).Concat(requiredFunctionCategorys.ConvertAll(NameOf));
        string list = "\n" + string.Concat(lines.Select(static line => "\n- " + line)) + "\n\n";
        KrUIWindowController.ShowConfirmWindow(
            KrText.skipStageRequirementsHeader.Translate(), KrText.skipStageRequirementsMessage.Translate(list), null,
            KrText.okay.Translate());
        return true;
    }

    private static string NameOf(KrMachine.MachineID machine) => KrTextManager.GetTranslation(machine);

    private static string NameOf(KrMachine.MachineData.FunctionCategory function)
    {
        // A height of 0.1 or less is left out; 2.5 adds a comma and the translated height text
        // with "2.5", then "m".
        string height = function.workingHeight > LowestHeightTold
            ? $", {KrText.workingHeight.Translate(Written.Number(function.workingHeight, "0.0"))}m"
            : "";
        return $"{function.GetCategoryLocaKey().Translate()} ({KrTextManager.GetTranslation(function.rank)}){height}";
    }
}
