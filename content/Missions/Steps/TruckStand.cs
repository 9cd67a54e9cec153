using Kr.Content.World;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The place for a truck beside a digger and its hole, or beside a piece that its own crane takes.</summary>
internal static class TruckStand
{
    /// <summary>Metres from what the arm swings about to the middle of the truck: beside the digger, and on towards the hole.</summary>
    private const float ASIDE = 3.7f, ONWARDS = 2;

    /// <summary>
    /// The middle of the place, on that side of the digger on which the truck is already, where the arm swings over the bed. It looks to
    /// the hole, but it doesn't matter which end of the truck comes first.
    /// </summary>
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

    /// <summary>The corners of the truck where it stands beside a piece, with room for its legs, and has the shortest way.</summary>
    /// <param name="axis">Of its crane.</param>
    /// <param name="reach">Metres to which that comes.</param>
    /// <returns>Null where there is no room.</returns>
    public static List<Vector3>? Beside(KrMissionCondition task, KrMachine truck, Vector3 piece, Vector3 axis, float reach)
    {
        const int Turns = 16;
        const float Nearest = 2, Step = 0.5f, Spare = 0.6f; // metres: nobody stops right in the middle of the marked place
        const float Straight = 12; // metres that anybody rather drives than turn by a radian
        Transform now = truck.MainTransform!;
        BoxCollider body = truck.machineTrigger!;
        Vector3 column = now.ToLocalPoint(axis) with { Y = 0 };
        IEnumerable<KrPoint> places =
            from turn in Enumerable.Range(0, Turns).Select(static i => Turn.Euler(0, 360f * i / Turns, 0))
            from aside in Enumerable.Range(0, (int)((reach - Spare - Nearest) / Step) + 1).Select(static i => Nearest + i * Step)
            from side in new[] { -aside, aside }
            select new KrPoint(piece + Vector3.Transform(side * Vector3.UnitX - column, turn), turn);
        KrPoint found = places.OrderBy(WayTo).Select(place => LegRoom.OnWheels(truck, place))
            .FirstOrDefault(place => LegRoom.IsFree(truck, place) && LegRoom.IsAt(truck, place));
        return found.IsNull() ? null
            : StandOutline.At(task, found, body.Center.OnMap(), body.Size.X + 2 * Spare, body.Size.Z + 2 * Spare);

        float WayTo(KrPoint place) => KrUtil.Distance2d(place.position, now.Position)
            + Straight * MathF.Acos(Math.Clamp(Vector3.Dot(Vector3.Transform(Vector3.UnitZ, place.rotation), now.Forward), -1, 1));
    }
}
