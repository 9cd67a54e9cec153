using Kr.MachineSystem;

namespace Kr;

// Finding room for a machine anywhere on the map. A point at the world's origin means that there is none.
public partial class KrLocationManager
{
    private const KrPositionManager.SweepTestParams GlobalTest =
        KrPositionManager.SweepTestParams.BlockTestAreaIfFree | KrPositionManager.SweepTestParams.DespawnNPCVehicles;

    /// <summary>Places all over the map. Each is the middle of a machine's footprint.</summary>
    public KrPoint[] jumpPoints = [];

    public KrPoint GetFreeLocationJumpPoint(KrMachine machine, string locationUID, bool includeGlobalPoints, bool includeCoupledMachine) =>
        GetLocation(locationUID)?.GetFreeJumpPoint(machine, includeGlobalPoints, includeCoupledMachine) ?? default;

    public KrPoint GetFreeLocationJumpPoint(Vector3 areaSize, Vector3 areaCenter, string locationUID, bool includeGlobalPoints) =>
        GetLocation(locationUID)?.GetFreeJumpPoint(areaSize, areaCenter, includeGlobalPoints) ?? default;

    public KrPoint GetFreeHomebaseJumpPoint(KrMachine machine, bool includeGlobalPoints, bool includeCoupledMachine) =>
        GetFreeLocationJumpPoint(machine, GetHomebaseID(KrEVOStage.None), includeGlobalPoints, includeCoupledMachine);

    /// <summary>The nearest free one.</summary>
    public KrPoint GetFreeGlobalJumpPoint(KrMachine machine, Vector3 position, bool includeCoupledMachine) =>
        GetFreeGlobalJumpPoint(machine.GetMachineTriggerBounds(includeCoupledMachine, backToTheWall: false),
            machine.data.machineID, position);

    /// <summary>The same for a machine that need not stand in the world yet.</summary>
    public KrPoint GetFreeGlobalJumpPoint(KrBounds footprint, KrMachine.MachineID machineID, Vector3 position) =>
        FirstFree(position, point => IsFree(point, footprint, machineID));

    /// <summary>Here also what never moves is in the way.</summary>
    public KrPoint GetFreeGlobalJumpPoint(Vector3 areaSize, Vector3 areaCenter, Vector3 position) => FirstFree(position, point =>
        !KrPositionManager.Instance.CheckAllObjectsInArea(point.position, point.rotation, areaSize, areaCenter, GlobalTest));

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
