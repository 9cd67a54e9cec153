using Kr.Content.World;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>The corners of a place on which a machine has to stand, in the task's own space: they are painted on the ground.</summary>
internal static class StandOutline
{
    /// <summary>Metres by which the paint lies over the ground, which is never quite even.</summary>
    private const float OVER_GROUND = 0.08f;

    /// <param name="length">Along the machine, if it looks away from the street.</param>
    public static List<Vector3> Box(Vector2 middle, float width, float length) =>
        [.. Patch.Box(0, middle, width, length).Corners.Select(static corner => corner.At(OVER_GROUND))];

    /// <summary>The same for a machine that would stand anywhere in the world, however it is turned.</summary>
    /// <param name="middle">As seen from the machine.</param>
    public static List<Vector3> At(KrMissionCondition task, KrPoint machine, Vector2 middle, float width, float length) =>
        Box(middle, width, length).ConvertAll(corner => task.Transform.ToLocalPoint(machine.LocalToWorld(corner)));

    /// <summary>A ring of paint shows from how far something is within reach.</summary>
    public static Word Within(this Word word, KrMissionCondition task, Vector3 middle, Func<float> reach) =>
        word with { Stand = () => Round(task, middle, reach()), IsRoomy = true };

    /// <summary>A ring on the ground, within which a machine is near enough to a place.</summary>
    private static List<Vector3> Round(KrMissionCondition task, Vector3 place, float radius)
    {
        const int Corners = 32;
        return [.. Enumerable.Range(0, Corners).Select(i => Layout.Shared.Ground.On(place.OnMap() + radius * Direction(i / (float)Corners)))
            .Select(corner => task.Transform.ToLocalPoint(corner + OVER_GROUND * Vector3.UnitY))];

        static Vector2 Direction(float share) => new(MathF.Cos(share * MathF.Tau), MathF.Sin(share * MathF.Tau));
    }
}
