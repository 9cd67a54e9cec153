using System.Runtime.InteropServices;
using Kr.Content.World;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>How marked ground lies to the player's digger.</summary>
internal static class ArmReach
{
    /// <summary>The corners of the ground that is to be worked, in the task's own space.</summary>
    public static List<Vector3>? MarksOf(KrMissionCondition task) =>
        task is KrConditionTerrainBase { markerPoints: { Count: > 2 } marks } ? marks : null;

    /// <summary>From where it comes to rest, the arm doesn't even come to the nearest side of it.</summary>
    public static bool IsTooShort(KrMissionCondition task, PlayersDigger digger) => MarksOf(task) is { } marks
        && DistanceTo(marks, task.Transform.ToLocalPoint(digger.Axis + WayToStop(digger.Machine)).OnMap()) > digger.Reach;

    /// <summary>What a bucket lets fall there comes down on the ground that is to be dug.</summary>
    public static bool IsOverMarks(KrMissionCondition task, Vector3 place, float spreads = 0) =>
        MarksOf(task) is { } marks && DistanceTo(marks, task.Transform.ToLocalPoint(place).OnMap()) <= spreads;

    /// <summary>How far the machine still rolls when the player is told to stop.</summary>
    public static Vector3 WayToStop(KrMachine machine)
    {
        const float Reaction = 0.6f, PerSpeed = 0.25f; // seconds, and seconds for each metre a second
        float speed = machine.CurrentSpeed / 3.6f;
        return machine.MainTransform!.Forward * (speed * (Reaction + MathF.Abs(speed) * PerSpeed));
    }

    public static Vector2 Middle(List<Vector3> marks) => (marks.Aggregate(Vector3.Add) / marks.Count).OnMap();

    /// <summary>Metres to the nearest side of an area, none inside.</summary>
    public static float DistanceTo(List<Vector3> marks, Vector2 place)
    {
        if (KrMath.PointInPolygon(CollectionsMarshal.AsSpan(marks), new(place.X, 0, place.Y))) return 0;
        float nearest = float.MaxValue;
        for (int i = 0; i < marks.Count; i++)
            nearest = MathF.Min(nearest, KrMath.DistanceToSegment(place, marks[i].OnMap(), marks[(i + 1) % marks.Count].OnMap()));
        return nearest;
    }
}
