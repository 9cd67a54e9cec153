using System.Collections;
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Roads;
using Kr.UI;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>
/// The player has to mill, pave or roll a section of road. Conditions with the same uid of a section work on the same one, one after the
/// other.
/// </summary>
public sealed class KrConditionRoadWorks : KrMissionCondition
{
    public enum RoadWorksType { Milling = 1, Paving = 2, Rolling = 3 }

    private const float LocationHeight = 10;

    public KrRoadVertexState startRoadState = KrRoadVertexState.Sand, targetRoadState = KrRoadVertexState.Paved;

    /// <summary>Metres.</summary>
    public float asphaltThickness = 0.05f;

    public Color stateCompactedColor = new(0, 1, 0);
    public Color stateSandColor = new(1, 0, 0);
    public Color statePavedColor = new(0, 0, 1);

    /// <summary>The corners of the place, as seen from the mission.</summary>
    public List<Vector3> areaMarker = [];
    [Unused] public bool showPosts = true;
    [Unused] public float postHeight = 10;

    /// <summary>Template of the section.</summary>
    public string templatePath = "";

    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;

    /// <summary>Share of the section with which the work counts as done.</summary>
    public float targetFullfillState = 0.9f;

    /// <summary>Where the section lies, as seen from here.</summary>
    public KrPoint localOffset = new(Vector3.Zero, Quaternion.Identity);

    [Unused] public bool skipColorChangeAtStartUp;

    /// <summary>Template of the road that takes the section's place when the work is done; empty for none.</summary>
    public string optimizedRoadPath = "";

    public RoadWorksType type = RoadWorksType.Milling;

    /// <summary>Names the section and its location.</summary>
    public string guid = "";

    private KrLocation? location;
    private bool hasOptimizedRoad;
    private SceneObject? optimizedRoadObject, roadInstance;
    private KrRoadParent? roadParent;

    /// <summary>Metres from the section within which a machine sees what it will cover.</summary>
    private const float TrackSight = 40;

    /// <summary>Metres above a machine from which the new road is looked for, and how far down.</summary>
    private const float LookFrom = 1, LookDown = 2;

    public override Type MetaDataType => typeof(KrConditionRoadWorksMetaData);

    public override bool PlayFulfillSound => true;

    public override KrAchievements? Trade => KrAchievements.CompleteRoadworksMissions;

    /// <summary>The section on which the work is done, while there is one.</summary>
    public KrRoadParent? Road => roadParent;

    public override List<KrMachine.MachineData.FunctionCategory> GetRequieredFunctions() => [new(CategoryOf(type), rank, 0)];

    private static KrMachineCategory CategoryOf(RoadWorksType type) => type switch
    {
        RoadWorksType.Milling => KrMachineCategory.Milling,
        RoadWorksType.Paving => KrMachineCategory.Paving,
        RoadWorksType.Rolling => KrMachineCategory.CompactingAsphalt,
        _ => KrMachineCategory.None,
    };

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        if (guid.Length == 0)
        {
            Log.Error("ConditionRoadworks not setup correct, no GUID was found");
            return true;
        }
        if (!LoadRoadInstance()) return true;
        GetRoadParent();
        roadParent!.InitRoadParent((restoreData as KrMissionConditionRestoreDataRoadWorks)?.vertexStates);
        return false;
    }

    public bool LoadRoadInstance()
    {
        SceneObject? known = Mission.GetConnectedObject(guid);
        if (known) location = KrLocationManager.Instance.GetLocation(guid);
        else
        {
            if (Resources.Exists<Template>(templatePath)) known = Resources.Create(templatePath);
            if (!known)
            {
                Log.Error("Object for Roadworks was not found in Resources: " + templatePath);
                return false;
            }
            Mission.AddObjectConnection(known, guid);
            if (areaMarker.Count > 1) RegisterLocation();
        }
        roadInstance = known;
        if (known.Layer != (int)KrLayer.PavingGround)
        {
            known.Layer = (int)KrLayer.PavingGround;
            Log.Error($"{DebugHeader}The road {templatePath} has not the layer PavingGround. This must be fixed in the template.");
        }
        PutInPlace(known);
        return true;
    }

    private void RegisterLocation()
    {
        Vector3[] corners = [.. areaMarker.Select(Mission.Transform.ToWorldPoint)];
        location = KrLocationManager.RegisterLocation(guid, KrLocationType.Custom, corners, jumpPoints: null,
            KrLocation.CheckForTypes.Everything, checkForHeight: false, LocationHeight, enterOnCompleteOverlap: false);
    }

    private void PutInPlace(SceneObject road) =>
        road.Transform.SetPose(Transform.ToWorldPoint(localOffset.position), Transform.Rotation * localOffset.rotation);

    /// <summary>Tells the section what is to be done with it.</summary>
    public KrRoadParent GetRoadParent()
    {
        roadParent = roadInstance!.GetOrAdd<KrRoadParent>();
        roadParent.startState = startRoadState;
        roadParent.targetState = targetRoadState;
        roadParent.asphaltThickness = asphaltThickness;
        roadParent.stateCompactedColor = stateCompactedColor;
        roadParent.stateSandColor = stateSandColor;
        roadParent.statePavedColor = statePavedColor;
        roadParent.skipColorChangeAtStartUp = skipColorChangeAtStartUp;
        return roadParent;
    }

    public override float CheckCondition()
    {
        if (!roadParent) return 0;
        float share = targetFullfillState > 0 ? roadParent.State / targetFullfillState : 1;
        roadParent.ShowsRest = share < 1; // a lane looks much the same before and after
        if (share < 1) ShowTrackOfTool();
        return share;
    }

    private void ShowTrackOfTool()
    {
        KrMachine? machine = KrMachineManager.CurrentMachine;
        if (!machine || KrUtil.Distance2d(machine.GetPosition(), Transform.ToWorldPoint(localOffset.position)) > TrackSight) return;
        foreach (KrRoadPaveComponent tool in machine.roadPaveComponents)
            if (tool.currentMode == targetRoadState) tool.ShowTrack();
    }

    // When the work is done, the rest of the section becomes what it was to be, or a finished road takes its place.

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (roadParent) roadParent.SetMeshToState(targetRoadState);
        if (CreateOptimizedRoad())
        {
            ClearRoadInstance();
            if (location is { } place) PutMachinesOnRoad(place);
        }
        if (roadParent) roadParent.Clear();
    }

    private bool CreateOptimizedRoad()
    {
        hasOptimizedRoad = optimizedRoadPath.Length > 0 && Resources.Exists<Template>(optimizedRoadPath);
        if (!hasOptimizedRoad) return false;
        if (optimizedRoadObject) optimizedRoadObject.Destroy();
        optimizedRoadObject = Resources.Create(optimizedRoadPath, parent: Object);
        if (optimizedRoadObject) PutInPlace(optimizedRoadObject);
        return optimizedRoadObject;
    }

    private void PutMachinesOnRoad(KrLocation place)
    {
        Collider? road = optimizedRoadObject!.GetInChildren<Collider>();
        if (!road) return;
        foreach (KrMachine.MachineData data in place.Machines.ToArray())
        {
            if (!data.IsInstantiated || KrMachineManager.Instance.GetMachine(data.machineID) is not { } machine) continue;
            Transform body = machine.MainTransform!;
            Vector3 above = body.Position + new Vector3(0, LookFrom, 0);
            if (road.Raycast(above, -Vector3.UnitY, out RayHit hit, LookDown))
                machine.SetObject(hit.Point, body.Rotation, SetObjectParams.IgnoreCenterOffset, ResetObjectType.SetPosition);
        }
    }

    public void ClearRoadInstance()
    {
        if (roadParent) roadParent.Clear();
        roadParent = null;
        if (roadInstance) Mission.RemoveObjectConnection(roadInstance, removeObject: true, deleteObject: true, isEditorDelete: false);
        roadInstance = null;
    }

    /// <summary>Takes away what has been worked on, however far it has come.</summary>
    internal void RemoveRoad()
    {
        ClearRoadInstance();
        ClearOptimizedRoad();
    }

    public void ClearLocation()
    {
        if (location is not null && KrLocationManager.Instance) KrLocationManager.UnregisterLocation(location.uid);
        location = null;
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        if (operation == KrMissionOperation.RestartSubmission || !hasOptimizedRoad) ClearRoadInstance();
    }

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        ClearLocation();
        ClearOptimizedRoad();
        yield return null;
    }

    private void ClearOptimizedRoad()
    {
        if (optimizedRoadObject) optimizedRoadObject.Destroy();
        optimizedRoadObject = null;
        hasOptimizedRoad = false;
    }

    public override void OnResetCondition()
    {
        if (roadParent) roadParent.ResetRoadParent();
    }

    /// <summary>Done when the game was saved: only the finished road comes back.</summary>
    public override void OnRestoreCondition(KrMissionConditionRestoreData data)
    {
        hasOptimizedRoad = false;
        if (Submission.State == KrSubmissionState.Active && CreateOptimizedRoad()) ClearRoadInstance();
    }

    public override KrMissionConditionRestoreData GetRestoreData(KrMissionConditionRestoreData? data)
    {
        var record = new KrMissionConditionRestoreDataRoadWorks();
        base.GetRestoreData(record);
        if (roadParent) record.vertexStates = roadParent.VertexState;
        return record;
    }

    // What the player reads of it, and what the catalogue knows.

    protected override KrText HeaderText => KrText.ConditionRoadWorks_h;

    protected override KrText DescriptionText => TextOf(type);

    public override void ShowDescription() => ShowNavigationDescription(DescriptionHeader, GetDescription(), KrText.okay);

    public override string GetSpecificDescription() => CreateDescription(type, rank);

    public static string CreateDescription(RoadWorksType type, KrMachineCategoryRank rank)
    {
        string area = KrUIHelper.GetColoredMarkedArea();
        string site = KrUIHelper.GetColoredLocationName("mission");
        return type is RoadWorksType.Milling or RoadWorksType.Paving ? TextOf(type).Translate(area, site)
            : TextOf(type).Translate(area, site,
                KrMissionMachineText.NameOf(KrMachineCategory.CompactingAsphalt, rank));
    }

    private static KrText TextOf(RoadWorksType type) => type switch
    {
        RoadWorksType.Milling => KrText.ConditionRoadWorks_description1,
        RoadWorksType.Paving => KrText.ConditionRoadWorks_description2,
        _ => KrText.ConditionRoadWorks_description3,
    };

    public override void UpdateMetaData()
    {
        base.UpdateMetaData();
        ((KrConditionRoadWorksMetaData)metaData).type = type;
    }

    public sealed class KrConditionRoadWorksMetaData : KrMissionConditionMetaData
    {
        public RoadWorksType type;

        /// <summary>The machine that the task needs stands in the record, with its rank.</summary>
        public override string GetSpecificDescription() => CreateDescription(type, requiredFunctionCategories is [var machine, ..]
            ? machine.rank : KrMachineCategoryRank.Rank1);

        protected override void Fields(KrRecordFields fields)
        {
            fields.Of(ref type);
            base.Fields(fields);
        }
    }
}
