using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr;

// Finding room for machines and cargo. A point at the world's origin means that there is none.
public partial class KrLocationManager
{
    private const KrPositionManager.SweepTestParams GlobalTest =
        KrPositionManager.SweepTestParams.BlockTestAreaIfFree | KrPositionManager.SweepTestParams.DespawnNPCVehicles;

    /// <summary>Metres that a machine on its way rather stands further off than with its back to where it was going.</summary>
    private const float LookingBack = 25;

    /// <summary>Places all over the map. Each is the middle of a machine's footprint.</summary>
    public KrPoint[] jumpPoints = [], extraJumpPoints = [];

    /// <summary>
    /// Whether a truck that drives straight from one place to another runs into a fence, or into something else that never moves. The world
    /// knows it also where nothing is loaded.
    /// </summary>
    public Func<Vector3, Vector3, bool> isBarred = static (_, _) => false;

    /// <summary>Whether a machine of so many metres fits a place. Only what can move is found in its way by looking.</summary>
    public Func<KrPoint, float, bool> hasRoom = static (_, _) => true;

    private float[] jumpDistance = [];

    private void SetupGlobalJumpPoints()
    {
        if (extraJumpPoints.Length > 0) jumpPoints = [.. jumpPoints, .. extraJumpPoints];
        extraJumpPoints = [];
    }

    public KrPoint GetFreeLocationJumpPoint(KrMachine machine, string locationUID, bool includeGlobalPoints, bool includeCoupledMachine) =>
        GetLocation(locationUID) is { } location ? GetFreeLocationJumpPoint(machine, location, includeGlobalPoints,
            includeCoupledMachine) : default;

    public KrPoint GetFreeLocationJumpPoint(KrMachine machine, KrLocation location, bool includeGlobalPoints, bool includeCoupledMachine) =>
        location.GetFreeJumpPoint(machine, includeGlobalPoints, includeCoupledMachine);

    [Unused]
    public KrPoint GetFreeLocationJumpPoint(Vector3 areaSize, Vector3 areaCenter, string locationUID, bool includeGlobalPoints) =>
        GetLocation(locationUID)?.GetFreeJumpPoint(areaSize, areaCenter, includeGlobalPoints) ?? default;

    /// <summary>At the homebase of the stage in which the player is.</summary>
    public KrPoint GetFreeHomebaseJumpPoint(KrMachine machine, bool includeGlobalPoints, bool includeCoupledMachine) =>
        GetFreeLocationJumpPoint(machine, GetHomebaseID(GetCurrentStage()), includeGlobalPoints, includeCoupledMachine);

    /// <summary>Nobody charges for bringing a machine there.</summary>
    public bool IsReachedFree(string locationUID) => freeJumpLocation.Contains(locationUID);

    /// <summary>
    /// Metres that are paid for. Whoever could go free to a place that is nearer pays only from there: no detour is cheaper than the
    /// straight way.
    /// </summary>
    public float DistanceToPay(Vector3 from, Vector3 to)
    {
        float metres = KrUtil.Distance2d(from, to);
        foreach (string free in freeJumpLocation)
        {
            if (GetLocation(free) is not { Discovered: true } location) continue;
            foreach (KrPoint point in location.jumpPoints) metres = MathF.Min(metres, KrUtil.Distance2d(point.position, to));
        }
        return metres;
    }

    /// <summary>A place for a piece of cargo on a location; see <see cref="KrLocation.CargoSpawnPoint.IsNull"/>.</summary>
    public KrLocation.CargoSpawnPoint GetSpawnPoint(string cargoID, string locationUID) =>
        GetLocation(locationUID)?.GetCargoSpawnPoint(cargoID) ?? default;

    /// <summary>The nearest free one, where the company may go already.</summary>
    /// <param name="ahead">Where the machine was going, if that matters.</param>
    public KrPoint GetFreeGlobalJumpPoint(KrMachine machine, Vector3 position, bool includeCoupledMachine, Vector3 ahead = default) =>
        GetFreeGlobalJumpPoint(machine.GetMachineTriggerBounds(includeCoupledMachine, backToTheWall: false),
            machine.data.machineID, position, ahead);

    /// <summary>The same for a machine that need not stand in the world yet.</summary>
    public KrPoint GetFreeGlobalJumpPoint(KrBounds footprint, KrMachine.MachineID machineID, Vector3 position, Vector3 ahead = default)
    {
        foreach (KrPoint point in JumpPointsNear(position, ahead))
        {
            bool isOpen = hasRoom(point, footprint.size.Z) && !IsOnLockedSite(point.position) && IsInOpenStage(point.position);
            if (isOpen && IsFree(point, footprint, machineID) && !IsOnMission(point.position)) return point;
        }
        return default;
    }

    /// <summary>Here also what never moves is in the way.</summary>
    public KrPoint GetFreeGlobalJumpPoint(Vector3 areaSize, Vector3 areaCenter, Vector3 position)
    {
        foreach (KrPoint point in JumpPointsNear(position))
            if (IsInOpenStage(point.position) && IsAreaFree(point, areaSize, areaCenter)) return point;
        return default;
    }

    /// <summary>Room for a piece of cargo. Behind a closed border nobody could fetch it.</summary>
    public KrPoint GetFreeGlobalJumpPoint(string cargoID, Vector3 position)
    {
        KrCargoManager.CargoColliderData box = KrCargoManager.Instance.GetCargoColliderData(cargoID);
        return GetFreeGlobalJumpPoint(box.size, box.center, position);
    }

    public bool CheckSinglePoint(KrMachine machine, KrPoint point, bool includeCoupledMachine) =>
        IsFree(point, machine.GetMachineTriggerBounds(includeCoupledMachine, backToTheWall: false), machine.data.machineID)
        && IsInOpenStage(point.position);

    private static bool IsFree(KrPoint point, KrBounds footprint, KrMachine.MachineID machineID) =>
        !KrPositionManager.Instance.CheckAllObjectsInAreaExludingMachine(
            point.position, point.rotation, footprint.size, footprint.center, machineID, GlobalTest);

    private static bool IsAreaFree(KrPoint point, Vector3 size, Vector3 center) =>
        !KrPositionManager.Instance.CheckAllObjectsInArea(point.position, point.rotation, size, center, GlobalTest);

    private static bool IsOnLockedSite(Vector3 place) => KrConstructionSiteManager.Instance
        && KrConstructionSiteManager.Instance.PointOnConstructionSite(place, out KrConstructionSite? site, includeLockedSites: true)
        && site && site.IsLocked;

    private bool IsInOpenStage(Vector3 place)
    {
        KrEVOStage stage = GetStageOfPoint(place);
        return stage == KrEVOStage.None || stage <= KrProfileManager.ActiveProfile.PlayerUnlockedEVOStage;
    }

    private static bool IsOnMission(Vector3 place)
    {
        KrMission? mission = KrMissionManager.CurrentMission;
        return mission && mission.location is { } site && site.ContainsPosition(place);
    }

    /// <summary>To a place where a machine is put back.</summary>
    internal static float MetresTo(KrPoint point, Vector3 from, Vector3 ahead)
    {
        bool looksBack = Vector3.Dot(Vector3.Transform(Vector3.UnitZ, point.rotation), ahead) < 0;
        return KrUtil.Distance2d(point.position, from) + (looksBack ? LookingBack : 0);
    }

    /// <summary>Puts the nearest first. Points at the world's origin are none.</summary>
    private IEnumerable<KrPoint> JumpPointsNear(Vector3 position, Vector3 ahead = default)
    {
        if (jumpDistance.Length != jumpPoints.Length) jumpDistance = new float[jumpPoints.Length];
        for (int i = 0; i < jumpPoints.Length; i++) jumpDistance[i] = MetresTo(jumpPoints[i], position, ahead);
        Array.Sort(jumpDistance, jumpPoints);
        return jumpPoints.Where(static point => !point.IsNull());
    }
}
