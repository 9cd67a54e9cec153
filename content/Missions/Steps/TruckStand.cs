using Kr.Content.World;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// The place for a truck beside a digger and its hole, where the arm swings over the bed. It doesn't matter which end of the truck comes
/// first.
/// </summary>
internal static class TruckStand
{
    /// <summary>Metres from what the arm swings about to the middle of the truck: beside the digger, and on towards the hole.</summary>
    private const float ASIDE = 3.7f, ONWARDS = 2;

    /// <summary>Metres by which the paint lies over the ground, which is never quite even.</summary>
    private const float OVER_GROUND = 0.08f;

    /// <summary>The middle of the place, on that side of the digger on which the truck is already.</summary>
    public static Vector3 Find(KrMissionCondition task, Digger digger, Vector2 hole, KrMachine.MachineID truck)
    {
        Vector3 axis = AxisOf(digger);
        Vector3 onwards = WayToHole(task, axis, hole);
        return axis + ONWARDS * onwards + ASIDE * SideOf(truck, axis, onwards);
    }

    /// <summary>The corners of the truck there, in the task's own space.</summary>
    public static List<Vector3> OutlineOf(KrMissionCondition task, Digger digger, Vector2 hole, KrMachine.MachineID truck)
    {
        Vector3 middle = Find(task, digger, hole, truck);
        Vector3 onwards = WayToHole(task, AxisOf(digger), hole);
        Vector3 size = Get(truck).machineTrigger!.Size;
        Vector3 along = size.Z / 2 * onwards, across = size.X / 2 * RightOf(onwards);
        return [.. new[] { -along - across, along - across, along + across, across - along }
            .Select(corner => task.Transform.ToLocalPoint(middle + corner) with { Y = OVER_GROUND })];
    }

    private static Vector3 AxisOf(Digger digger)
    {
        KrMachine machine = Get(digger.Machine);
        return ArmReach.FindBucket(machine) is var bucket && bucket && ArmReach.Swing(machine, bucket!) is var (axis, _)
            ? axis : machine.GetPosition();
    }

    private static Vector3 WayToHole(KrMissionCondition task, Vector3 axis, Vector2 hole) =>
        Vector3.Normalize((When.OnSite(task, hole) - axis) with { Y = 0 });

    private static Vector3 SideOf(KrMachine.MachineID truck, Vector3 axis, Vector3 onwards)
    {
        Vector3 right = RightOf(onwards);
        return Vector3.Dot(Get(truck).GetPosition() - axis, right) < 0 ? -right : right;
    }

    private static KrMachine Get(KrMachine.MachineID id) => KrMachineManager.Instance.GetMachine(id)!;

    private static Vector3 RightOf(Vector3 way) => Vector3.Cross(Vector3.UnitY, way);
}
