using Kr.MachineSystem;

namespace Kr;

// Finding room for machines and cargo. A point at the world's origin means that there is none.
public partial class KrLocationManager
{
    private const KrPositionManager.SweepTestParams GlobalTest =
        KrPositionManager.SweepTestParams.BlockTestAreaIfFree | KrPositionManager.SweepTestParams.DespawnNPCVehicles;

    /// <summary>Places all over the map. Each is the middle of a machine's footprint.</summary>
    public KrPoint[] jumpPoints = [], extraJumpPoints = [];

    private void SetupGlobalJumpPoints()
    {
        if (extraJumpPoints.Length > 0) jumpPoints = [.. jumpPoints, .. extraJumpPoints];
        extraJumpPoints = [];
    }

    public KrPoint GetFreeLocationJumpPoint(KrMachine machine, string locationUID, bool includeGlobalPoints, bool includeCoupledMachine) =>
        GetLocation(locationUID) is { } location ? GetFreeLocationJumpPoint(machine, location, includeGlobalPoints, includeCoupledMachine) : default;

    public KrPoint GetFreeLocationJumpPoint(KrMachine machine, KrLocation location, bool includeGlobalPoints, bool includeCoupledMachine) =>
        location.GetFreeJumpPoint(machine, includeGlobalPoints, includeCoupledMachine);

    public KrPoint GetFreeLocationJumpPoint(Vector3 areaSize, Vector3 areaCenter, string locationUID, bool includeGlobalPoints) =>
        GetLocation(locationUID)?.GetFreeJumpPoint(areaSize, areaCenter, includeGlobalPoints) ?? default;

    /// <summary>At the homebase of the stage in which the player is.</summary>
    public KrPoint GetFreeHomebaseJumpPoint(KrMachine machine, bool includeGlobalPoints, bool includeCoupledMachine) =>
        GetFreeLocationJumpPoint(machine, GetHomebaseID(GetCurrentStage()), includeGlobalPoints, includeCoupledMachine);

    /// <summary>A place for a piece of cargo on a location; see <see cref="KrLocation.CargoSpawnPoint.IsNull"/>.</summary>
    public KrLocation.CargoSpawnPoint GetSpawnPoint(string cargoID, string locationUID) =>
        GetLocation(locationUID)?.GetCargoSpawnPoint(cargoID) ?? default;

    /// <summary>The nearest free one.</summary>
    public KrPoint GetFreeGlobalJumpPoint(KrMachine machine, Vector3 position, bool includeCoupledMachine) =>
        GetFreeGlobalJumpPoint(machine.GetMachineTriggerBounds(includeCoupledMachine, backToTheWall: false), machine.data.machineID, position);

    /// <summary>The same for a machine that need not stand in the world yet.</summary>
    public KrPoint GetFreeGlobalJumpPoint(KrBounds footprint, KrMachine.MachineID machineID, Vector3 position) =>
        FirstFree(position, point => IsFree(point, footprint, machineID));

    /// <summary>Here also what never moves is in the way.</summary>
    public KrPoint GetFreeGlobalJumpPoint(Vector3 areaSize, Vector3 areaCenter, Vector3 position) => FirstFree(position, point =>
        !KrPositionManager.Instance.CheckAllObjectsInArea(point.position, point.rotation, areaSize, areaCenter, GlobalTest));

    /// <summary>Room for a piece of cargo.</summary>
    public KrPoint GetFreeGlobalJumpPoint(string cargoID, Vector3 position) => default;

    public bool CheckSinglePoint(KrMachine machine, KrPoint point, bool includeCoupledMachine) =>
        IsFree(point, machine.GetMachineTriggerBounds(includeCoupledMachine, backToTheWall: false), machine.data.machineID);

    private static bool IsFree(KrPoint point, KrBounds footprint, KrMachine.MachineID machineID) =>
        !KrPositionManager.Instance.CheckAllObjectsInAreaExludingMachine(
            point.position, point.rotation, footprint.size, footprint.center, machineID, GlobalTest);

    private KrPoint FirstFree(Vector3 position, Func<KrPoint, bool> isFree)
    {
        Array.Sort(Array.ConvertAll(jumpPoints, point => KrUtil.Distance2dSqr(point.position, position)), jumpPoints);
        return Array.Find(jumpPoints, point => !point.IsNull() && isFree(point));
    }
}
