using System.Collections;
using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>
/// Puts the machines that the crew has sent away back inside the fence, where the ground is free and even and not needed for what comes
/// next. What digs there stands near that work, all others near their old places, and where there is room for it they face the work. Where
/// there is no room at all, a machine stays in the street; and where the site itself is a street, only those that are needed come back.
/// </summary>
public sealed class KrActionCallBack : KrMissionAction
{
    /// <summary>Metres between the places that are looked at, and between the points of each.</summary>
    private const float Step = 1, Grain = 1;

    /// <summary>Metres round a machine that stay free, so that it gets out again, and from there to the fence, where stores lie.</summary>
    private const float Air = 1, ToFence = 1.5f;

    /// <summary>Metres to either side and behind the gate that stay free.</summary>
    private const float HalfGate = 4, BehindGate = 9;

    /// <summary>Metres by which the ground below a machine may rise or fall.</summary>
    private const float Even = 0.25f;

    /// <summary>Metres from which what is built is looked for, and over the ground: a roof is in the way, and so is a floor.</summary>
    private const float Overhead = 30, OverGround = 0.1f;

    /// <summary>While a step is being skipped its machines are sent away, and nobody waits for that: they come back at its end.</summary>
    public override bool ExecuteOnSkipOverride => false;

    public override bool ExecuteOnFulfilledOnInitBehaviourOverride => true;

    public override IEnumerator DoAction() => CallBack(ParentCondition!);

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        if (operation != KrMissionOperation.AbortSubmission) yield break;
        while (Mission.IsBeingCleared) yield return null;
        var tasks = new List<KrMissionCondition>();
        Submission.GetAllChildConditions(tasks);
        yield return StartRoutine(CallBack(tasks[^1]));
    }

    /// <param name="done">The task after which the player goes on.</param>
    private IEnumerator CallBack(KrMissionCondition done)
    {
        if (Mission.SentAway.Count == 0 || Mission.site is not { } site || !site) yield break;
        var ahead = new KrWorkAhead(done, site);
        if (!ahead.Next) yield break;
        if (ahead.Next.Submission != Submission) Submission.LoadOptimizedMesh(); // otherwise the building would grow through the machines
        foreach (var (machine, place) in Mission.SentAway.DistinctBy(static sent => sent.Machine).ToArray())
        {
            if (!machine || machine.IsInTransportMode || machine.HasConnectedActiveCoupling) continue; // another one brings it
            if (site.IsStreet && !ahead.IsFor(machine)) continue;
            if (KrRoomForWork.Put(machine, place, site, ahead)) yield return null; // the next one must find it there
        }
        Mission.SentAway.Clear();
    }

    internal static KrPoint FindRoom(KrMachine machine, KrPoint old, KrConstructionSite site, KrWorkAhead ahead)
    {
        Vector3 size = RoomOf(machine);
        if (ahead.Next is KrConditionEarthwork && ahead.IsFor(machine)) return FindRoomAt(machine, old, site, ahead, size);
        Quaternion outwards = site.Transform.Rotation * Turn.Euler(0, 180, 0);
        Vector3 work = ahead.Next ? ahead.PlaceOfNext : site.Transform.Position;
        return PlacesOn(site).OrderBy(place => KrUtil.Distance2dSqr(place, old.position))
            .Prepend(old.position with { Y = site.Transform.Position.Y })
            .SelectMany(place => new KrPoint[] { Facing(work, place), new(place, old.rotation), new(place, outwards) })
            .FirstOrDefault(pose => IsRoom(site, ahead, pose, size));
    }

    private static KrPoint Facing(Vector3 work, Vector3 place) => new(place, Turn.Look((work - place) with { Y = 0 }, Vector3.UnitY));

    /// <summary>
    /// As near to the work as can be, with the tool towards it, and rather on the side from which the machine came. A backhoe's arm is at
    /// its back.
    /// </summary>
    private static KrPoint FindRoomAt(KrMachine machine, KrPoint old, KrConstructionSite site, KrWorkAhead ahead, Vector3 size)
    {
        const float OwnSide = 0.2f; // from the far end of a long hole, the arm would not come to most of it
        Vector3 work = ahead.PlaceOfNext;
        bool digsBehind = ahead.Next is KrConditionDigging && machine.data.machineClass == KrMachine.MachineClass.Backhoe;
        return PlacesOn(site).OrderBy(place => KrUtil.Distance2d(place, work) + OwnSide * KrUtil.Distance2d(place, old.position))
            .Select(place => Facing(digsBehind ? 2 * place - work : work, place))
            .FirstOrDefault(pose => IsRoom(site, ahead, pose, size));
    }

    internal static IEnumerable<Vector3> PlacesOn(KrConstructionSite site)
    {
        for (float x = -site.xLength / 2f; x <= site.xLength / 2f; x += Step)
            for (float z = -site.zLength / 2f; z <= site.zLength / 2f; z += Step) yield return site.Transform.ToWorldPoint(new(x, 0, z));
    }

    /// <summary>With its trailer, and air at its sides.</summary>
    internal static Vector3 RoomOf(KrMachine machine) =>
        machine.GetMachineTriggerBounds(combineWithCoupledMachine: true, backToTheWall: false).size + new Vector3(2 * Air, 0, 2 * Air);

    /// <param name="usesGate">It may also stand there, because it leaves at once.</param>
    internal static bool IsRoom(KrConstructionSite site, KrWorkAhead ahead, KrPoint pose, Vector3 size, bool usesGate = false)
    {
        int columns = (int)MathF.Ceiling(size.X / Grain), rows = (int)MathF.Ceiling(size.Z / Grain);
        for (int x = 0; x <= columns; x++)
            for (int z = 0; z <= rows; z++)
            {
                var point = new Vector3(size.X * ((float)x / columns - 0.5f), 0, size.Z * ((float)z / rows - 0.5f));
                if (!IsFree(site, ahead, pose.LocalToWorld(point), usesGate)) return false;
            }
        const KrPositionManager.SweepTestParams Plain = KrPositionManager.SweepTestParams.None;
        KrPositionManager places = KrPositionManager.Instance;
        return !places.CheckAllObjectsInArea(pose.position, pose.rotation, size, Vector3.Zero, Plain)
            && !places.CheckAllStaticObjects(pose.position, pose.rotation, size, Vector3.Zero, Overhead, Overhead - OverGround, Plain);
    }

    /// <summary>A machine may cover this place: it is inside the fence, on even ground, and in nobody's way.</summary>
    internal static bool IsFree(KrConstructionSite site, KrWorkAhead ahead, Vector3 place, bool usesGate = false)
    {
        Vector3 local = site.Transform.ToLocalPoint(place);
        float toFront = local.Z + site.zLength / 2f;
        bool isInGate = !site.IsStreet && MathF.Abs(local.X) < HalfGate && toFront < BehindGate;
        bool isInside = MathF.Abs(local.X) < site.xLength / 2f - ToFence && toFront > (isInGate ? 0 : ToFence)
            && local.Z < site.zLength / 2f - ToFence;
        return isInside && (usesGate || !isInGate) && !ahead.IsAt(place)
            && MathF.Abs(KrTerrainManager.GetTerrainHeightAtPosition(place) - site.Transform.Position.Y) < Even;
    }
}
