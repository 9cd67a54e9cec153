using Kr.MachineSystem;
using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>
/// Finds the place on a site for a truck that brings what the task wants: in reach of the tower crane, as near to the work as there is free
/// ground, with an open way out by the gate. Its tail is towards the work, unless a house there would be in the view from behind. Whoever
/// only has to back up and tip may stand in the gate, and on a small site also who waits for nobody to unload him.
/// </summary>
internal sealed class KrUnloadingBay
{
    /// <summary>Metres by which the places and the points of a way lie apart.</summary>
    private const float Step = 1;

    /// <summary>Metres to either side of the way out, and by which its ground may rise or fall.</summary>
    private const float HalfWay = 1.5f, Even = 0.4f;

    /// <summary>Metres from the middle of a truck to the far end of its bed, which the crane has to reach, too.</summary>
    private const float HalfBed = 4;

    /// <summary>The share of a bed that is worth tipping.</summary>
    private const float SomeLoad = 0.05f;

    /// <summary>Metres from its pad that the smallest tower crane reaches, while none stands there.</summary>
    private const float LeastReach = 20;

    private readonly KrConstructionSite site;
    private readonly KrCraneArea? pad;
    private readonly float reach;
    private readonly KrWorkAhead work;
    private readonly Vector3 gate, room;

    /// <summary>It tips its load, or no crane has to come in past it: it has its own, or a tower crane does the work.</summary>
    private readonly bool tips, hasCrane;

    /// <summary>Metres from the truck's middle back to where its view stands.</summary>
    private readonly float toEye;

    private KrUnloadingBay(KrMachine truck, KrConstructionSite site, KrMissionCondition task)
    {
        this.site = site;
        pad = NeededCranes.PadFor(task);
        reach = pad?.CurrentMachine?.machineInstance is var crane && crane ? KrCraneArea.ReachOf(crane!) : LeastReach;
        hasCrane = pad is not null || truck.hookComponents.Length > 0;
        work = new(task, site, isIncluded: true, hasWays: false, looksFar: false);
        gate = site.Transform.ToWorldPoint(new(0, 0, -site.zLength / 2f));
        room = KrActionCallBack.RoomOf(truck);
        tips = task is KrConditionUnloadBulk;
        toEye = truck.GetInChildren<KrCameraTargetVehicle>() is { } view ? view.UsualZoom : 0;
    }

    /// <summary>It carries what is set down or tipped there. What pours needs its own way round the work, and waits at the gate.</summary>
    public static bool IsFor(KrMachine truck, KrMissionCondition task) => truck.driveType != KrMachineDriveType.Track
        && (Brings(truck, task) || truck.HasConnectedPassiveCoupling && Brings(truck.ConnectedPassiveMachine!, task));

    private static bool Brings(KrMachine truck, KrMissionCondition task) => task switch
    {
        KrConditionDeliverObjects => truck.CargoArea is var bed && bed && bed.HasCargoObjects,
        KrConditionUnloadBulk => Array.Exists(truck.machineComponents,
            static part => part is KrBulkCargoComponent { FillState: > SomeLoad }),
        _ => false,
    };

    /// <summary>None at the world's origin: there is no room, and the truck stays in the street.</summary>
    public static KrPoint Find(KrMachine truck, KrConstructionSite site, KrMissionCondition task)
    {
        if (site.IsStreet) return default;
        var bay = new KrUnloadingBay(truck, site, task);
        if (bay.tips) return bay.Find(bay.work, usesGate: true);
        KrPoint free = bay.Find(new KrWorkAhead(task, site, isIncluded: true));
        if (free.IsNull()) free = bay.Find(new KrWorkAhead(task, site, isIncluded: true, hasWays: false));
        if (free.IsNull()) free = bay.Find(bay.work);
        return free.IsNull() && bay.hasCrane ? bay.Find(bay.work, usesGate: true) : free;
    }

    /// <param name="keptFree">What others need later.</param>
    private KrPoint Find(KrWorkAhead keptFree, bool usesGate = false)
    {
        Vector3 place = work.PlaceOfNext, right = site.Transform.Right, street = -site.Transform.Forward;
        IEnumerable<KrPoint> free = KrActionCallBack.PlacesOn(site).Where(IsInReach)
            .OrderBy(bay => KrUtil.Distance2dSqr(bay, place)).Where(IsWayOpen)
            .SelectMany(bay => tips ? [bay - place] : new[] { bay - place, gate - bay, street, right, -right }, Facing)
            .Where(bay => KrActionCallBack.IsRoom(site, keptFree, bay, room, usesGate));
        const float Farther = 10; // metres, for a better view
        KrPoint first = default;
        foreach (KrPoint bay in free)
        {
            if (IsSeenFromBehind(bay) && (!tips || CanBackUp(bay, place))) return bay;
            if (first.IsNull()) first = bay;
            else if (KrUtil.Distance2d(bay.position, place) > KrUtil.Distance2d(first.position, place) + Farther) break;
        }
        return first;
    }

    /// <summary>No house stands there: from within, one sees through its walls, and its columns and balconies hang in the air.</summary>
    private bool IsSeenFromBehind(KrPoint bay)
    {
        const float Overhead = 30, LowThings = 3;
        Vector3 behind = bay.LocalToWorld(new(0, 0, -toEye / 2));
        return !KrPositionManager.Instance.CheckAllStaticObjects(behind, bay.rotation, new(2 * HalfWay, Overhead, toEye), Vector3.Zero,
            Overhead, Overhead - LowThings, KrPositionManager.SweepTestParams.None);
    }

    /// <summary>Nothing stands behind its tail, not even another machine.</summary>
    private static bool CanBackUp(KrPoint bay, Vector3 work)
    {
        const float Height = 4;
        var way = new Vector3(2 * HalfWay, Height, KrUtil.Distance2d(bay.position, work));
        return !KrPositionManager.Instance.CheckAllObjectsInArea(bay.LocalToWorld(new(0, 0, -way.Z / 2)), bay.rotation, way, Vector3.Zero,
            KrPositionManager.SweepTestParams.None);
    }

    private static KrPoint Facing(Vector3 bay, Vector3 ahead) => new(bay, Turn.Look(ahead with { Y = 0 }, Vector3.UnitY));

    private bool IsInReach(Vector3 bay) => pad is null || KrUtil.Distance2d(bay, pad.CenterPoint.position) < reach - HalfBed;

    /// <summary>Straight to the gate nothing stands, and no pit lies in the way.</summary>
    private bool IsWayOpen(Vector3 bay)
    {
        const float ToStreet = 2, Overhead = 4, OverGround = 0.3f;
        Vector3 way = (gate - bay) with { Y = 0 };
        float length = way.Length();
        if (length < ToStreet) return false;
        Vector3 ahead = way / length, aside = HalfWay * Vector3.Cross(Vector3.UnitY, ahead);
        for (float along = 0; along < length - ToStreet; along += Step)
            foreach (float side in new[] { -1f, 0, 1 })
                if (!IsDriveable(bay + along * ahead + side * aside)) return false;
        return !KrPositionManager.Instance.CheckAllStaticObjects(bay + way / 2, Turn.Look(ahead, Vector3.UnitY),
            new(2 * HalfWay, Overhead, length), Vector3.Zero, Overhead, Overhead - OverGround, KrPositionManager.SweepTestParams.None);
    }

    private bool IsDriveable(Vector3 place) =>
        MathF.Abs(KrTerrainManager.GetTerrainHeightAtPosition(place) - site.Transform.Position.Y) < Even;
}
