using Kr.MachineSystem;
using Kr.Roads;

namespace Kr.Mission;

/// <summary>
/// The player has to mill, pave or roll a section of road. Conditions with the same uid of a section work on the same one, one after the
/// other.
/// </summary>
public sealed partial class KrConditionRoadWorks : KrMissionCondition
{
    public enum RoadWorksType { Milling = 1, Paving = 2, Rolling = 3 }

    private const float LOCATION_HEIGHT = 10;

    public KrRoadVertexState startRoadState = KrRoadVertexState.Sand, targetRoadState = KrRoadVertexState.Paved;

    /// <summary>Metres.</summary>
    public float asphaltThickness = 0.05f;

    public Color stateCompactedColor = new(0, 1, 0);
    public Color stateSandColor = new(1, 0, 0);
    public Color statePavedColor = new(0, 0, 1);

    /// <summary>The corners of the place, as seen from the mission.</summary>
    public List<Vector3> areaMarker = [];
    public bool showPosts = true;
    public float postHeight = 10;

    /// <summary>Template of the section.</summary>
    public string templatePath = "";

    public KrMachineCategoryRank rank = KrMachineCategoryRank.Rank1;

    /// <summary>Share of the section with which the work counts as done.</summary>
    public float targetFullfillState = 0.9f;

    /// <summary>Where the section lies, as seen from here.</summary>
    public KrPoint localOffset = new(Vector3.Zero, Quaternion.Identity);

    public bool skipColorChangeAtStartUp;

    /// <summary>Template of the road that takes the section's place when the work is done; empty for none.</summary>
    public string optimizedRoadPath = "";

    public RoadWorksType type = RoadWorksType.Milling;

    /// <summary>Names the section and its location.</summary>
    public string guid = "";

    private KrLocation? location;
    private bool hasOptimizedRoad;
    private SceneObject? optimizedRoadObject, roadInstance;
    private KrRoadParent? roadParent;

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
            KrLocation.CheckForTypes.Everything, checkForHeight: false, LOCATION_HEIGHT, enterOnCompleteOverlap: false);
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

    public override float CheckCondition() =>
        !roadParent ? 0 : targetFullfillState > 0 ? roadParent.State / targetFullfillState : 1;
}
