using System.Collections;
using Kr.Debugging;
using Kr.MachineSystem;
using Kr.TrafficSystem;

namespace Kr;

/// <summary>Tells whether a place is free: sweeps a flat box from above a place down to just over the ground.</summary>
public class KrPositionManager : KrManager<KrPositionManager>
{
    /// <summary>Metres by which the sweep begins higher than the area, and ends above the place.</summary>
    public const float MACHINE_SWEEPTEST_DISTANCE_OFFSET = 1, MACHINE_SWEEPTEST_GROUND_OFFSET = 0.25f;

    private const float TestBoxHeight = 0.2f;

    private static readonly int staticLayers = KrLayerManager.Mask(KrLayer.Default, KrLayer.Water, KrLayer.ContextMenuTrigger),
        machineLayers = KrLayerManager.Mask(KrLayer.M_Comp, KrLayer.M_Body, KrLayer.M_CompIgnore, KrLayer.GroundManipulator),
        cargoLayers = KrLayerManager.Mask(KrLayer.CargoObject, KrLayer.CargoTrigger),
        trafficLayers = KrLayerManager.Mask(KrLayer.NPC_Systems);

    private readonly List<RayHit> sweepHits = [];

    /// <summary>What was met first by the last look that found an area taken.</summary>
    public Vector3 FirstInTheWay => sweepHits[0].Point;

    /// <summary>Places that count as taken until the frame ends.</summary>
    private readonly HashSet<Collider> reserved = [];

    private const int MostLooks = 50;

    private readonly CircularBuffer<(Vector3 From, Vector3 Way, bool IsTaken)> looks = new(MostLooks);

    /// <summary>What counts as being in the way.</summary>
    [Flags]
    public enum SweepCriteria
    {
        Undefined = 0,

        /// <summary>Objects are listed. What is none, such as a wall, does not count then.</summary>
        ReturnResultSet = 1,
        Vehicles = 2,
        Stationaries = 4,
        Trailers = 8,
        CargoObjects = 16,
        StaticObjects = 32,
        NPCVehicles = 64,
        Machines = Vehicles | Stationaries | Trailers,
        DynamicObjects = Machines | CargoObjects | NPCVehicles,
        Everything = DynamicObjects | StaticObjects,
    }

    [Flags]
    public enum SweepTestParams
    {
        Undefined = 0,
        None = 1,

        /// <summary>A free place counts as taken until the frame ends.</summary>
        BlockTestAreaIfFree = 2,
        IncorporateCenterOffset = 4,

        /// <summary>The sweep goes upwards.</summary>
        Invert = 8,

        /// <summary>Cars of the traffic in the area are taken away.</summary>
        DespawnNPCVehicles = 16,

        /// <summary>The place is the rear end of the area.</summary>
        BackToTheWall = 32,
    }

    public override IEnumerator Init()
    {
        yield return null;
    }

    /// <summary>Anything at all stands in the area.</summary>
    public bool CheckAllObjectsInArea(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        float startHeight, float sweepDistance, SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default) =>
        CheckAreaForObjects<IDynamicObject>(SweepCriteria.Everything, position, rotation, areaSize, areaCenter, startHeight, sweepDistance,
            testParams, blockLayer).IsFound;

    public bool CheckAllObjectsInArea(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default) =>
        CheckAllObjectsInArea(position, rotation, areaSize, areaCenter, StartHeight(areaSize), SweepDistance(areaSize),
            testParams, blockLayer);

    /// <summary>Something that can move stands in the area, other than the machine alone.</summary>
    public bool CheckAllObjectsInAreaExludingMachine(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        KrMachine.MachineID machineID, SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default)
    {
        List<IDynamicObject> found = ListObjects(position, rotation, areaSize, areaCenter, testParams, blockLayer);
        return found.Count > 1 || found.Count == 1 && !IsMachine(found[0], machineID);
    }

    public List<IDynamicObject> GetAllObjectsInAreaExludingMachine(Vector3 position, Quaternion rotation, Vector3 areaSize,
        Vector3 areaCenter, KrMachine.MachineID machineID, SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default)
    {
        List<IDynamicObject> found = ListObjects(position, rotation, areaSize, areaCenter, testParams, blockLayer);
        found.RemoveAll(item => IsMachine(item, machineID));
        return found;
    }

    private List<IDynamicObject> ListObjects(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        SweepTestParams testParams, KrLayer blockLayer) =>
        CheckAreaForObjects<IDynamicObject>(SweepCriteria.Everything | SweepCriteria.ReturnResultSet, position, rotation,
            areaSize, areaCenter, StartHeight(areaSize), SweepDistance(areaSize), testParams, blockLayer).Objects;

    private static bool IsMachine(IDynamicObject item, KrMachine.MachineID id) => item is KrMachine machine && machine.data.machineID == id;

    /// <summary>Something that never moves stands in the area. The test begins <paramref name="startHeight"/> above the place.</summary>
    public bool CheckAllStaticObjects(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        float startHeight, float sweepDistance, SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default) =>
        CheckAreaForObjects<IDynamicObject>(SweepCriteria.StaticObjects, position, rotation, areaSize, areaCenter, startHeight,
            sweepDistance, testParams, blockLayer).IsFound;

    public List<KrMachine> GetMachinesInArea(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        float startHeight, float sweepDistance, SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default) =>
        CheckAreaForObjects<KrMachine>(SweepCriteria.Machines | SweepCriteria.ReturnResultSet, position, rotation, areaSize, areaCenter,
            startHeight, sweepDistance, testParams, blockLayer).Objects;

    /// <summary>Looks at the area from <paramref name="groundOffset"/> above the place to its full height above that.</summary>
    public List<KrMachine> GetMachinesInArea(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 areaCenter,
        float groundOffset, SweepTestParams testParams, KrLayer blockLayer = KrLayer.Default) =>
        GetMachinesInArea(position, rotation, areaSize, areaCenter, areaSize.Y + groundOffset, areaSize.Y, testParams, blockLayer);

    private static float StartHeight(Vector3 areaSize) => SweepDistance(areaSize) + MACHINE_SWEEPTEST_GROUND_OFFSET;

    private static float SweepDistance(Vector3 areaSize) => areaSize.Y + MACHINE_SWEEPTEST_DISTANCE_OFFSET;

    /// <summary>
    /// All other questions end here. When objects are to be listed, something is found exactly when the list has an entry; otherwise the
    /// list stays empty.
    /// </summary>
    public (List<T> Objects, bool IsFound) CheckAreaForObjects<T>(SweepCriteria criteria, Vector3 position, Quaternion rotation,
        Vector3 areaSize, Vector3 areaCenter, float startHeight, float sweepDistance, SweepTestParams testParams,
        KrLayer blockLayer = KrLayer.Default) where T : class
    {
        Vector3 middle = MiddleOfTest(areaSize, areaCenter, testParams);
        Vector3 from = position + Vector3.Transform(middle with { Y = startHeight + TestBoxHeight / 2 }, rotation);
        Vector3 way = Vector3.Transform(Vector3.UnitY, rotation) * (testParams.Has(SweepTestParams.Invert) ? 1 : -1);
        Physics.BoxCastAll(from, new Vector3(areaSize.X, TestBoxHeight, areaSize.Z) / 2, way, sweepHits, rotation, sweepDistance,
            LayersOf(criteria), TriggerQuery.Hit);
        sweepHits.RemoveAll(hit => hit.Collider.IsTrigger && !reserved.Contains(hit.Collider));
        if (testParams.Has(SweepTestParams.DespawnNPCVehicles)) sweepHits.RemoveAll(static hit => RemoveTraffic(hit.Collider.Object));

        if (KrAdministration.DevelopmentBuild) looks.Put((from, way * sweepDistance, sweepHits.Count > 0));
        var objects = new List<T>();
        bool isTaken = sweepHits.Count > 0, areListed = criteria.Has(SweepCriteria.ReturnResultSet);
        if (areListed)
            foreach (RayHit hit in sweepHits)
                if (hit.Collider.GetInParents<T>() is { } item) objects.AddIfNotContained(item);
        if (!isTaken && testParams.Has(SweepTestParams.BlockTestAreaIfFree))
            Reserve(position, rotation, areaSize, middle, blockLayer, areListed);
        return (objects, areListed ? objects.Count > 0 : isTaken);
    }

    private static Vector3 MiddleOfTest(Vector3 areaSize, Vector3 areaCenter, SweepTestParams testParams)
    {
        if (testParams.Has(SweepTestParams.IncorporateCenterOffset)) return areaCenter with { Y = 0 };
        return testParams.Has(SweepTestParams.BackToTheWall) ? new Vector3(0, 0, areaSize.Z / 2) : Vector3.Zero;
    }

    private static int LayersOf(SweepCriteria criteria)
    {
        int mask = 0;
        if (criteria.Has(SweepCriteria.StaticObjects)) mask |= staticLayers;
        if (criteria.Has(SweepCriteria.NPCVehicles)) mask |= trafficLayers;
        if ((criteria & SweepCriteria.Machines) != 0) mask |= machineLayers;
        if (criteria.Has(SweepCriteria.CargoObjects)) mask |= cargoLayers;
        return mask;
    }

    private static bool RemoveTraffic(SceneObject hit)
    {
        if (hit.Layer != (int)KrLayer.NPC_Systems) return false;
        if (hit.GetInParents<TrafficSystemVehicle>() is { } car) KrTrafficSystemManager.Store(car);
        else if (KrPoolManager.Instance) KrPoolManager.Instance.StaticCarPool.Retire(hit);
        Log.Warning("Despawn NPC on reset");
        return true;
    }

    private void Reserve(Vector3 position, Quaternion rotation, Vector3 areaSize, Vector3 middle, KrLayer layer, bool isListed)
    {
        var blocker = new SceneObject("SweepTestBlocker") { Layer = (int)layer };
        blocker.Transform.SetPose(position, rotation);
        // A trigger: what is put down here must not be pushed out again.
        reserved.Add(blocker.Add<BoxCollider>(box =>
        {
            box.IsTrigger = true;
            box.Size = areaSize with { Y = 1 };
            box.Center = middle with { Y = 0.5f };
        }));
        if (isListed) blocker.Add<KrLoadActionObjectBlocker>();
        StartRoutine(DestroyAtEndOfFrame(blocker));
    }

    private IEnumerator DestroyAtEndOfFrame(SceneObject blocker)
    {
        yield return Wait.EndOfFrame;
        reserved.Remove(blocker.Get<BoxCollider>()!);
        blocker.Destroy();
    }

    // For developers: where a place was sought lately, green where it was free.

    public override IEnumerator SetInitialValues()
    {
        looks.Clear();
        RegisterForUpdateEvent(DrawLooks);
        yield return null;
    }

    private void DrawLooks()
    {
        if (!KrDebugDraw.IsShown) return;
        foreach (var (from, way, isTaken) in looks)
        {
            Color color = isTaken ? new(1, 0, 0) : new(0, 1, 0);
            KrDebugDraw.ArrowDirection(from, way, color);
            KrDebugDraw.ArrowDirection(from, -Vector3.UnitX, color);
        }
    }

    // Is a point inside a box or an outline? A point on a box's surface is outside.

    [Unused]
    public static bool CheckPoint(BoxCollider box, Vector3 testPoint) =>
        CheckPoint(box.Transform.ToWorldPoint(box.Center), box.Size, box.Transform.Rotation, testPoint);

    /// <summary>The point is given in the box's frame.</summary>
    public static bool CheckPoint(Vector3 boxSize, Vector3 testPoint)
    {
        Vector3 beyond = Vector3.Abs(testPoint) - boxSize / 2;
        return beyond.X < 0 && beyond.Y < 0 && beyond.Z < 0;
    }

    public static bool CheckPoint(Vector3 boxPosition, Vector3 boxSize, Quaternion boxRotation, Vector3 testPoint) =>
        CheckPoint(boxSize, Vector3.Transform(testPoint - boxPosition, Quaternion.Inverse(boxRotation)));

    /// <summary>The box stands along the world's axes.</summary>
    [Unused]
    public static bool CheckPoint(Vector3 boxPosition, Vector3 boxSize, Vector3 testPoint) => CheckPoint(boxSize, testPoint - boxPosition);

    /// <summary>A point level with a corner counts for one of the two edges that meet there.</summary>
    public static bool PolygonContainsPoint(Vector2[] polyPoints, Vector2 p) => KrKDTree.PolygonContainsPoint(polyPoints, p.X, p.Y);
}
