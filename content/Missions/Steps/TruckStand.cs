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

    /// <summary>The middle of the place, on that side of the digger on which the truck is already. It looks to the hole.</summary>
    public static KrPoint Find(KrMissionCondition task, Digger digger, Vector2 hole, KrMachine.MachineID truck)
    {
        Vector3 axis = AxisOf(digger), onwards = Vector3.Normalize((When.OnSite(task, hole) - axis) with { Y = 0 });
        Vector3 right = Vector3.Cross(Vector3.UnitY, onwards);
        bool isLeft = Vector3.Dot(Get(truck).GetPosition() - axis, right) < 0;
        return new(axis + ONWARDS * onwards + ASIDE * (isLeft ? -right : right), Turn.Look(onwards));
    }

    /// <summary>The corners of the truck there, in the task's own space.</summary>
    public static List<Vector3> OutlineOf(KrMissionCondition task, Digger digger, Vector2 hole, KrMachine.MachineID truck)
    {
        KrPoint place = Find(task, digger, hole, truck);
        place.position.Y = task.Transform.Position.Y;
        Vector3 size = Get(truck).machineTrigger!.Size;
        return StandOutline.At(task, place, default, size.X, size.Z);
    }

    private static Vector3 AxisOf(Digger digger)
    {
        KrMachine machine = Get(digger.Machine);
        return ArmReach.FindBucket(machine) is var bucket && bucket && ArmReach.Swing(machine, bucket!) is var (axis, _)
            ? axis : machine.GetPosition();
    }

    private static KrMachine Get(KrMachine.MachineID id) => KrMachineManager.Instance.GetMachine(id)!;
}
