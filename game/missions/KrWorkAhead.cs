using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// Where the player works on a site until the crew clears it the next time, and the ways there from the gate. Nothing else may stand there.
/// </summary>
internal sealed class KrWorkAhead
{
    private const string CARGO = "Cargo/";

    /// <summary>Metres to either side of a way in.</summary>
    private const float HalfWay = 2.5f;

    /// <summary>The room of a machine that the mission brings, round its place.</summary>
    private static readonly Bounds machine = new(Vector3.Zero, new(10, 0, 10));

    /// <summary>The room of a long rig, before the place of its rear end.</summary>
    private static readonly Bounds rig = new(new(0, 0, 9), new(4, 0, 18));

    /// <summary>The room round a hole, for the drilling rig before it and the casings beside it.</summary>
    private static readonly Bounds drilling = Bounds.FromMinMax(new(-3, 0, -10), new(6, 0, 3));

    private readonly List<Vector3[]> areas = [];

    /// <param name="done">The task after which the player goes on.</param>
    /// <param name="isIncluded">That task only begins.</param>
    /// <param name="hasWays">Whoever drives a machine himself may stand in his own way.</param>
    /// <param name="looksFar">Else only that task counts.</param>
    public KrWorkAhead(KrMissionCondition done, KrConstructionSite site, bool isIncluded = false, bool hasWays = true, bool looksFar = true)
    {
        List<KrMissionCondition> tasks = looksFar ? [.. TasksAfter(done)] : [];
        if (isIncluded) tasks.Insert(0, done);
        Next = tasks.Find(static task => task.CountInProgress);
        areas.AddRange(tasks.SelectMany(AreasOf));
        areas.AddRange(tasks.SelectMany(static task => task.initActions).SelectMany(AreasOf));
        areas.AddRange(tasks.Select(static task => task.Submission).Distinct().SelectMany(AreasOf));
        Vector3 gate = site.Transform.ToWorldPoint(new(0, 0, -site.zLength / 2f));
        List<Vector3> places = areas.ConvertAll(MiddleOf).FindAll(site.PointOnSite);
        if (hasWays && !site.IsStreet) areas.AddRange(places.ConvertAll(work => WayBetween(gate, work))); // a street is open at both ends
        if (done.Mission.hasCraneArea) areas.Add(AreaOf(done.Mission.craneArea)); // a tower crane needs no way in
    }

    /// <summary>The first of the player's tasks. There is none when the site is cleared again before, or the mission ends.</summary>
    public KrMissionCondition? Next { get; }

    /// <summary>The middle of the site where the task has no place of its own there.</summary>
    public Vector3 PlaceOfNext => AreasOf(Next!).Select(MiddleOf).FirstOrDefault(Next!.Mission.Transform.Position);

    /// <summary>The next task is done with such a machine.</summary>
    public bool IsFor(KrMachine machine) => IsFor(Next!, machine);

    public static bool IsFor(KrMissionCondition task, KrMachine machine) =>
        task.GetRequieredFunctions().Exists(job => machine.data.HasMachineCategory(job.category));

    public bool IsAt(Vector3 place) => areas.Exists(area => KrMath.PointInPolygon(area, place));

    private static IEnumerable<KrMissionCondition> TasksAfter(KrMissionCondition done)
    {
        var tasks = new List<KrMissionCondition>();
        foreach (KrSubmission step in done.Mission.submissions) step.GetAllChildConditions(tasks);
        return tasks.SkipWhile(task => task != done).Skip(1)
            .TakeWhile(static task => !task.initActions.Exists(static action => action is KrActionClearSite));
    }

    internal static IEnumerable<Vector3[]> AreasOf(KrMissionCondition task) => task switch
    {
        KrConditionTerrainBase ground => [InWorld(task.Transform, ground.markerPoints)],
        KrConditionConcrete { concreteTemplate: not null } pour => [pour.FindArea()],
        KrConditionDrilling hole => [Corners(drilling, new(hole.Spot, task.Transform.Rotation))],
        KrConditionRoadWorks road => [InWorld(task.Mission.Transform, road.areaMarker)],
        KrConditionMachineTrigger { areaType: KrMissionAreaType.Area, useWorldPosition: false } stand =>
            [InWorld(task.Transform, stand.markerPoints)],
        KrConditionDeliverObjects { deliverMethod: KrConditionDeliverObjects.DeliverMethod.Area, useWorldPosition: false } delivery =>
            [InWorld(task.Transform, delivery.markerPoints)],
        KrConditionDeliverObjects { deliverMethod: KrConditionDeliverObjects.DeliverMethod.Position } delivery =>
            delivery.cargoIDs.Select((cargo, i) => AreaOf(cargo, delivery.PoseOf(i))),
        _ => [],
    };

    private static IEnumerable<Vector3[]> AreasOf(KrMissionAction action) => action switch
    {
        KrActionLoadObject load => load.templatePaths.Select((path, i) => (Path: path, Pose: load.PoseOf(i)))
            .Where(static piece => piece.Path.StartsWith(CARGO, StringComparison.Ordinal))
            .Select(static piece => AreaOf(piece.Path[CARGO.Length..], piece.Pose)),
        KrActionSetMachine { setMachineMethod: KrActionSetMachine.SetMachineMethod.Position, useWorldPosition: false } bring =>
            [Corners(machine, new(action.Transform.ToWorldPoint(bring.position), action.Transform.Rotation * bring.rotation))],
        _ => [],
    };

    /// <summary>Where the list of places puts long rigs down.</summary>
    private static IEnumerable<Vector3[]> AreasOf(KrSubmission step)
    {
        step.TransferJumpPointsToWorldSpace();
        return step.jumpPoints.Select(static place => Corners(rig, place));
    }

    private static Vector3[] AreaOf(KrCraneArea pad) =>
        Corners(new(Vector3.Zero, new(pad.baseSize, 0, pad.baseSize)), pad.CenterPoint);

    internal static Vector3[] AreaOf(string cargo, KrPoint pose)
    {
        KrCargoManager.CargoColliderData box = KrCargoManager.Instance.GetCargoColliderData(cargo);
        Bounds turned = new Bounds(box.center, box.size).Transformed(Matrix4x4.CreateFromQuaternion(pose.rotation));
        return Corners(turned, new(pose.position, Quaternion.Identity));
    }

    private static Vector3[] InWorld(Transform frame, List<Vector3> corners) => [.. corners.Select(frame.ToWorldPoint)];

    internal static Vector3[] Corners(Bounds box, KrPoint frame)
    {
        Vector3 min = box.Min, max = box.Max;
        return [.. new Vector3[] { min, min with { X = max.X }, max, max with { X = min.X } }.Select(frame.LocalToWorld)];
    }

    private static Vector3 MiddleOf(Vector3[] area)
    {
        KrMath.PolygonExtents(area, out Vector3 min, out Vector3 max);
        return (min + max) / 2;
    }

    private static Vector3[] WayBetween(Vector3 gate, Vector3 work)
    {
        Vector3 aside = HalfWay * Vector3.Normalize(Vector3.Cross(Vector3.UnitY, (work - gate) with { Y = 0 }));
        return [gate - aside, gate + aside, work + aside, work - aside];
    }
}
