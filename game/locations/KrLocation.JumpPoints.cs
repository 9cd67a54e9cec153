using Kr.MachineSystem;
using Kr.Mission;

namespace Kr;

// Finding room for a machine. A point at the world's origin means that there is none.
public partial class KrLocation
{
    /// <summary>Where the rear end of a machine is put down.</summary>
    public List<KrPoint> jumpPoints = [];

    private KrPositionManager.SweepTestParams TestParams => KrPositionManager.SweepTestParams.BlockTestAreaIfFree
        | (type == KrLocationType.CraneArea
            ? KrPositionManager.SweepTestParams.Undefined
            : KrPositionManager.SweepTestParams.BackToTheWall);

    /// <param name="includeGlobalPoints">When all are taken, a place on the map near the location will do.</param>
    /// <param name="includeCoupledMachine">What the machine tows needs room too.</param>
    public KrPoint GetFreeJumpPoint(KrMachine machine, bool includeGlobalPoints, bool includeCoupledMachine)
    {
        KrBounds footprint = machine.GetMachineTriggerBounds(includeCoupledMachine, backToTheWall: true);
        KrPoint free = FindFree(footprint, machine.data.machineID, jumpPoints
            .OrderBy(point => IsBesetByGoods(point, footprint.size)).ThenByDescending(LeadsToHint)
            .ThenBy(point => WayToWork(machine, point)));
        return free.IsNull() && includeGlobalPoints
            ? KrLocationManager.Instance.GetFreeGlobalJumpPoint(machine, center, includeCoupledMachine) : free;
    }

    /// <summary>The nearest to where the machine stands, with what it tows.</summary>
    public KrPoint GetNearestFreeJumpPoint(KrMachine machine)
    {
        Vector3 from = machine.GetPosition(), ahead = machine.MainTransform!.Forward;
        return FindFree(machine.GetMachineTriggerBounds(combineWithCoupledMachine: true, backToTheWall: true), machine.data.machineID,
            jumpPoints.OrderBy(point => KrLocationManager.MetresTo(point, from, ahead)));
    }

    /// <summary>Room for a machine that does not stand in the world yet.</summary>
    public KrPoint GetFreeJumpPoint(KrMachine.MachineData newMachine, bool includeGlobalPoints)
    {
        var footprint = new KrBounds(newMachine.triggerSize, newMachine.triggerCenter);
        KrPoint free = FindFree(footprint, newMachine.machineID, jumpPoints);
        return free.IsNull() && includeGlobalPoints
            ? KrLocationManager.Instance.GetFreeGlobalJumpPoint(footprint, newMachine.machineID, center) : free;
    }

    /// <summary>Here also what never moves is in the way.</summary>
    public KrPoint GetFreeJumpPoint(Vector3 areaSize, Vector3 areaCenter, bool includeGlobalPoints)
    {
        foreach (KrPoint point in jumpPoints)
            if (!KrPositionManager.Instance.CheckAllObjectsInArea(point.position, point.rotation, areaSize, areaCenter, TestParams))
                return point;
        return includeGlobalPoints ? KrLocationManager.Instance.GetFreeGlobalJumpPoint(areaSize, areaCenter, center) : default;
    }

    /// <summary>
    /// A truck there would stand on goods, or have no room for its legs and the sides of its bed. Far from the player goods are nothing
    /// solid yet, and no other test finds them.
    /// </summary>
    /// <param name="size">Of the machine.</param>
    private bool IsBesetByGoods(KrPoint point, Vector3 size)
    {
        const float Room = 1; // metres
        return Cargos.Exists(piece => piece.IsFree && point.WorldToLocal(piece.Position) is var place
            && MathF.Abs(place.X) < size.X / 2 + Room && place.Z > -Room && place.Z < size.Z + Room);
    }

    /// <summary>
    /// Whoever stands there has what a hint leads him to right before him, or behind his tail: the lane of the chute that his job wants, or
    /// the bay in which he tips. Goods behind a fence don't count.
    /// </summary>
    private bool LeadsToHint(KrPoint point)
    {
        const float Aside = 2, Away = 45;
        if (HintedAt is not { } goal) return false;
        Vector3 way = (goal - point.position) with { Y = 0 };
        return way.Length() < Away && MathF.Abs(Vector3.Dot(way, Vector3.Transform(Vector3.UnitX, point.rotation))) < Aside
            && !KrLocationManager.Instance.isBarred(point.position, goal);
    }

    /// <summary>
    /// Metres that a machine on tracks would crawl from the street to where a hint leads it. From the places that a step of the mission has
    /// for its machines it need not.
    /// </summary>
    private float WayToWork(KrMachine machine, KrPoint point)
    {
        if (type != KrLocationType.MissionLocation || machine.driveType != KrMachineDriveType.Track || HintedAt is not { } work) return 0;
        KrMission? mission = KrMissionManager.CurrentMission;
        bool isOfStep = mission && mission.ActiveSubmission && Array.IndexOf(mission.ActiveSubmission.jumpPoints, point) >= 0;
        return isOfStep ? 0 : KrUtil.Distance2d(point.position, work);
    }

    private KrPoint FindFree(KrBounds footprint, KrMachine.MachineID machineID, IEnumerable<KrPoint> points)
    {
        foreach (KrPoint point in points)
            if (!point.IsNull() && KrLocationManager.Instance.hasRoom(point, footprint.size.Z)
                && !KrPositionManager.Instance.CheckAllObjectsInAreaExludingMachine(
                point.position, point.rotation, footprint.size, footprint.center, machineID, TestParams)) return point;
        return default;
    }

    [Unused]
    public void AddJumpPoints(IEnumerable<KrPoint> points)
    {
        foreach (KrPoint point in points) jumpPoints.AddIfNotContained(point);
    }

    public void RemoveJumpPoints(IEnumerable<KrPoint> points)
    {
        foreach (KrPoint point in points) jumpPoints.Remove(point);
    }
}
