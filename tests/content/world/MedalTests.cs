using System.Numerics;
using Kr.Content.World;

namespace Content.Tests;

/// <summary>A tap reaches every medal from some place to which a machine can drive.</summary>
public class MedalTests
{
    /// <summary>Metres from which a tap reaches a medal, less what the camera keeps behind its machine; the step of the search.</summary>
    private const float Reach = 55, Step = 5;

    /// <summary>Rise for each metre that any machine climbs.</summary>
    private const float Steepest = 0.35f;

    private static readonly Vector2[] ways = [new(Step, 0), new(-Step, 0), new(0, Step), new(0, -Step)];

    private static Layout World => Layout.Shared;

    [Fact]
    public void Every_medal_can_be_picked_up()
    {
        HashSet<Vector2> drivable = FindDrivable();
        Assert.Equal(20, Plan.Medals.Length);
        Assert.All(Plan.Medals, medal =>
        {
            var place = new Vector2(medal.X, medal.Z);
            Assert.True(World.Ground.HeightAt(place) > Plan.WaterLevel, $"{place} is under water");
            Assert.True(drivable.Any(stand => Vector2.Distance(stand, place) < Reach), $"nobody comes near {place}");
        });
    }

    /// <summary>All that is connected with the company's yard in each stage.</summary>
    private static HashSet<Vector2> FindDrivable()
    {
        var found = new HashSet<Vector2>();
        foreach (string yard in new[] { "HomebaseEVO1", "HomebaseEVO2", "HomebaseEVO3" })
        {
            Vector2 gate = World[yard].At(0, 0) / Step;
            found.Add(new Vector2(MathF.Round(gate.X), MathF.Round(gate.Y)) * Step);
        }
        var open = new Queue<Vector2>(found);
        while (open.TryDequeue(out Vector2 from))
            foreach (Vector2 way in ways)
                if (IsDrivable(from, from + way) && found.Add(from + way)) open.Enqueue(from + way);
        return found;
    }

    private static bool IsDrivable(Vector2 from, Vector2 to)
    {
        if (MathF.Max(MathF.Abs(to.X), MathF.Abs(to.Y)) > 1250) return false;
        bool isRoad = World.Ground.EdgesAt(to).Built < 1; // or a yard
        if (World.Lots.UseAt(to) == Lots.Use.Built && !isRoad) return false;
        float height = World.Ground.HeightAt(to);
        return isRoad || height > Plan.WaterLevel && MathF.Abs(height - World.Ground.HeightAt(from)) < Steepest * Step;
    }
}
