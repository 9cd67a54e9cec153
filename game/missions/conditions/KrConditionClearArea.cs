/*
 * Measures how far a place has been emptied of machines and cargo, and moves the leftovers out
 * when the player skips the task. InitCondition finds a known location or builds one from marker
 * points, then counts what stands there; CheckCondition compares the current count with the
 * highest one seen. Both leave out the crane if it may stay. OnConditionFulfill acts on the two
 * abort operations only, and Release removes the markers and the custom location. The description
 * methods list and highlight what remains, and the nested record keeps the location id.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;
using Kr.VisualFx;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The player has to take machines or cargo away from a place.</summary>
public sealed class KrConditionClearArea : KrMissionCondition
{
    public enum ClearArea { Undefined = 0, Location = 1, Area = 2 }

    private static readonly Color markerColor = new(0.157f, 0.502f, 0.722f);

    public ClearArea clearArea;
    public bool checkMachines = true, checkCargos;

    /// <summary>The crane on the mission's pad may stay.</summary>
    public bool ignoreCraneArea = true;

    /// <summary>A location of the map, or "mission" for the site.</summary>
    public string locationID = "mission";

    /// <summary>The corners of an area of its own, in the condition's space or the world's.</summary>
    public List<Vector3> markerPoints = [];
    [Unused] public bool useWorldPosition;

    /// <summary>What is higher above the area than this doesn't count.</summary>
    [Unused] public bool checkForHeight;
    public float checkHeight = 2;
    public bool showMarkers = true, showPosts = true;
    public float postHeight = 10;
    public bool showInConstructionSight = true;

    /// <summary>
    /// Null until a place is found and again after Release; progress, skidmark clearing and
    /// highlighting depend on it.
    /// </summary>
    private KrLocation? location;
    private List<KrDiggingAreaMarker> markers = [];

    /// <summary>The most that stood there at once.</summary>
    private int startCount;

    private const float Sight = 100;

    public override string InfoText => clearArea.ToString();

    public override Type MetaDataType => typeof(KrConditionClearAreaMetaData);

    public override bool ShowInMissionOverviewOverride => false;

    protected override KrText HeaderText => KrText.ConditionClearArea_h;

    protected override KrText DescriptionText => KrText.ConditionClearArea_description;

    /// <summary>The machine on the mission's crane pad, if there is one.</summary>
    private KrMachine.MachineData? Crane => Mission.hasCraneArea ? Mission.craneArea.CurrentMachine : null;

    /// <summary>
    /// True means the place is already clear, so there is nothing to do. False covers both a place
    /// with something in it and a place that could not be found.
    /// </summary>
    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        location = FindPlace();
        if (location is null) return false;
        if (clearArea == ClearArea.Area && showMarkers)
            markers = KrMissionEarthLogicCommon.CreateAreaMarker(
                markerPoints, Object, !useWorldPosition, markerColor, Mission.metaData.needsTerrains, showPosts, postHeight);
        // The first count is the base for progress; CheckCondition raises it if more arrives.
        startCount = CountLeft(location);
        return startCount == 0;
    }

    /// <summary>
    /// Undefined gives null. Location uses an existing place, while Area builds a custom one that
    /// Release has to unregister.
    /// </summary>
    private KrLocation? FindPlace()
    {
        if (clearArea == ClearArea.Location) return KrMissionHelper.GetLocation(locationID, Mission);
        if (clearArea != ClearArea.Area) return null;
        // Only the kinds that are to be counted go into the flags, so with both switches off the
        // value is 0.
        KrLocation.CheckForTypes wanted = (checkMachines ? KrLocation.CheckForTypes.Machines : 0)
            | (checkCargos ? KrLocation.CheckForTypes.CargoObjects : 0);
        // A null transform goes with world positions; otherwise the condition's own transform is
        // passed along with the points.
        KrLocation? area = KrMissionHelper.GetLocation(
            markerPoints, useWorldPosition ? null : Transform, enterOnCompleteOverlap: false, KrLocationType.Custom, wanted);
        if (area is null) return null;
        area.checkForHeight = checkForHeight;
        area.checkHeight = checkHeight;
        // The height limits have to be set before this check, and the check comes before the
        // caller counts.
        KrLocationManager.Instance.CheckLocation(area);
        return area;
    }

    /// <summary>
    /// The crane is taken off only if it is really in this place. Three machines with the crane
    /// among them count as 2; with the crane elsewhere they count as 3.
    /// </summary>
    private int CountLeft(KrLocation place)
    {
        int machines = checkMachines ? place.Machines.Count : 0;
        if (machines > 0 && ignoreCraneArea && Crane is { } crane && place.Machines.Contains(crane)) machines--;
        return machines + (checkCargos ? place.Cargos.Count : 0);
    }

    public override float CheckCondition()
    {
        if (location is null) return 0;
        int left = CountLeft(location);
        // Raising the base keeps the progress from going below 0. If 4 things stood there and a
        // fifth arrives, the base becomes 5 and the progress is 0.
        startCount = Math.Max(startCount, left);
        // With a base of 4 and 1 left the result is 3 / 4 = 0.75. Zero left is answered first, so
        // the division never meets a base of 0.
        return left == 0 ? 1 : (float)(startCount - left) / startCount;
    }

    /// <summary>
    /// A normal completion moves nothing; the place is emptied here only when the condition or its
    /// submission is aborted.
    /// </summary>
    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (operation is not (KrMissionOperation.AbortCondition or KrMissionOperation.AbortSubmission)) return;
        // The condition may be skipped while it holds no location, so the place is looked up here
        // if needed and checked again before its lists are used.
        location ??= FindPlace();
        if (location is null) return;
        KrLocationManager.Instance.CheckLocation(location);
        // The lists are copied first, because moving an object can change the list that is being
        // walked.
        if (checkMachines) foreach (KrMachine.MachineData machine in location.Machines.ToArray()) MoveAway(machine, location);
        if (checkCargos) foreach (KrCargoManager.CargoRef cargo in location.Cargos.ToArray()) MoveAway(cargo);
    }

    private void MoveAway(KrMachine.MachineData data, KrLocation place)
    {
        if (data.machineInstance is not { } machine || !machine) return;
        // The crane never reaches the moves below: it either stays or is cleared through its pad.
        if (data == Crane)
        {
            if (!ignoreCraneArea) Mission.craneArea.ClearMachine();
            return;
        }
        // The mission's site is no use as a target if it is the very place being cleared. In that
        // case, or without a site, or when the reset returns false, the machine goes to a jump
        // point chosen from the centre of the place.
        bool isMoved = Mission.location is { } site && site != place && machine.ResetToLocation(site.uid);
        if (!isMoved) machine.SetToNextGlobalJumpPoint(place.center, SetObjectParams.ResetStore);
    }

    private void MoveAway(KrCargoManager.CargoRef cargo)
    {
        KrEVOStage stage = KrMissionHelper.GetEvoStage(Mission);
        // The home base of the mission's stage is tried first, and the merchant only if that
        // returns false.
        if (!cargo.ResetToLocation(KrLocationManager.GetHomebaseID(stage))) cargo.ResetToLocation(KrLocationManager.GetMerchantID(stage));
    }

    /// <summary>
    /// The order matters: the skidmarks need the location's bounds, so they go before the location
    /// is unregistered and set to null.
    /// </summary>
    protected override void Release()
    {
        if (markers.Count > 0) ClearSkidMarks();
        KrMissionEarthLogicCommon.RemoveAreaMarkers(markers);
        // Only an Area location was made for this condition. One found by its id is shared with
        // the map and stays registered.
        if (clearArea == ClearArea.Area && location is not null && KrLocationManager.Instance)
            KrLocationManager.UnregisterLocation(location.uid);
        location = null;
    }

    private void ClearSkidMarks()
    {
        if (location is null || !KrVisualFxSystem.Instance) return;
        // The corners are reduced to a box along the axes, using X and Z only. For a slanted area
        // the box reaches beyond the outline, so marks just outside it go too.
        Vector3 min = location.bounds.Aggregate(Vector3.Min), max = location.bounds.Aggregate(Vector3.Max);
        KrVisualFxSystem.Instance.SkidMarkManager?.ClearSkidMarksInArea(new(min.X, min.Z), new(max.X, max.Z));
    }

    public override void ShowDescription() => ShowDescriptionWindow(DoDescriptionAction);

    public override string GetSpecificDescription()
    {
        // Before InitCondition has run, a static location can still supply the lists; an unknown
        // id leaves both out.
        KrLocation? place = location ?? KrLocationManager.Instance.staticLocations.GetValueOrDefault(locationID);
        string list = "";
        if (checkMachines && place is not null)
            list += "\n" + string.Concat(
                place.Machines.Select(static machine => Line(KrUIHelper.GetColoredMachineName(machine.machineID))));
        if (checkCargos && place is not null)
            list += "\n" + string.Concat(place.Cargos.Select(static cargo => Line(KrUIHelper.GetColoredCargoName(cargo.data.cargoID))));
        return DescriptionText.Translate(list, KrUIHelper.GetColoredLocationName(locationID));

        static string Line(string name) => $"- {name}\n";
    }

    /// <summary>Shows the place as a low wall, with what is still there.</summary>
    public override void DoDescriptionAction()
    {
        // A wall needs at least three corners, and a place farther off than Sight is not
        // highlighted.
        if (!showInConstructionSight || location is not { bounds.Length: > 2 } place) return;
        if (Vector3.Distance(place.center, KrCameraManager.CameraPositionBuffered) > Sight) return;
        KrVisualFxSystem effects = KrVisualFxSystem.Instance;
        effects.RegisterComponentHighlightMesh(WallRound(place.bounds), Matrix4x4.Identity, KrHighlightControl.HighlightColor.ClearArea);
        if (checkMachines)
            foreach (KrMachine.MachineData machine in place.Machines)
                effects.RegisterMachineForComponentHighlight(machine.machineID, KrHighlightControl.HighlightColor.Red);
        // A piece of cargo without a live object has nothing to highlight. The others are only
        // registered here, and the call at the end activates them together with the machines.
        if (checkCargos)
            foreach (KrCargoManager.CargoRef cargo in place.Cargos)
                if (cargo.obj) cargo.obj.HighlightCargo(KrHighlightControl.HighlightColor.Red, onlyRegister: true);
        effects.ActivateComponentHighlighting();
    }

    /// <summary>
    /// The lower vertex of corner i has the index 2 * i and the upper one 2 * i + 1, and each side
    /// is two triangles. Between corners 0 and 1 these are 0, 2, 1 and 1, 2, 3.
    /// </summary>
    private Mesh WallRound(Vector3[] corners)
    {
        var vertices = new Vector3[2 * corners.Length];
        var indices = new List<int>();
        for (int i = 0; i < corners.Length; i++)
        {
            // The last corner joins the first again, so the wall has no gap.
            int next = (i + 1) % corners.Length;
            vertices[2 * i] = corners[i];
            vertices[2 * i + 1] = corners[i] + new Vector3(0, checkHeight, 0);
            indices.AddRange([2 * i, 2 * next, 2 * i + 1, 2 * i + 1, 2 * next, 2 * next + 1]);
        }
        var wall = new Mesh("Wall") { Vertices = vertices, Indices = [.. indices] };
        wall.RecalculateNormals();
        wall.RecalculateBounds();
        return wall;
    }

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        ((KrConditionClearAreaMetaData)metaData).locationID = locationID;
    }

    public sealed class KrConditionClearAreaMetaData : KrMissionConditionMetaData
    {
        public string locationID = "";

        public override string GetSpecificDescription() => KrText.ConditionClearArea_metaDescription.Translate();

        /// <summary>
        /// The id comes before the base fields; this order is part of the record's layout.
        /// </summary>
        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref locationID);
            base.Fields(fields);
        }
    }
}
