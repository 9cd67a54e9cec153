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
    public static KrPoint Find(KrMissionCondition task, PlayersDigger digger, Vector3 hole, KrMachine truck)
    {
        Vector3 axis = digger.Axis, onwards = Vector3.Normalize((hole - axis) with { Y = 0 });
        Vector3 right = Vector3.Cross(Vector3.UnitY, onwards);
        bool isLeft = Vector3.Dot(truck.GetPosition() - axis, right) < 0;
        Vector3 place = axis + ONWARDS * onwards + ASIDE * (isLeft ? -right : right);
        return new(place with { Y = task.Transform.Position.Y }, Turn.Look(onwards));
    }

    /// <summary>The corners of the truck there, in the task's own space.</summary>
    public static List<Vector3> OutlineOf(KrMissionCondition task, PlayersDigger digger, Vector3 hole, KrMachine truck)
    {
        Vector3 size = truck.machineTrigger!.Size;
        return StandOutline.At(task, Find(task, digger, hole, truck), default, size.X, size.Z);
    }
}
