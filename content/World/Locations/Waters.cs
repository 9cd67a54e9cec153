namespace Kr.Content.World;

/// <summary>The rivers and the harbour, from which machines are fished out.</summary>
internal static class Waters
{
    /// <summary>Metres of one piece of a river, and beyond its banks.</summary>
    private const float Piece = 60, Margin = 12;

    /// <summary>So deep a machine may wade.</summary>
    private const float Ford = 0.9f;

    public static IEnumerable<KrWaterBounds> All =>
        Landscape.Courses.Zip(Plan.Rivers).SelectMany(static river => PiecesOf(river.First, river.Second.Width / 2 + Margin))
            .Append(Of(Plan.Basin.West, Plan.Basin.South, Plan.Basin.East, Plan.Basin.North));

    private static IEnumerable<KrWaterBounds> PiecesOf(Line course, float half)
    {
        for (float along = 0; along < course.Length; along += Piece)
        {
            if (!Plan.Tiled.Contains(course.At(along))) continue;
            float end = MathF.Min(along + Piece + Margin, course.Length);
            yield return new KrWaterBounds
            {
                bounds = [course.At(along, -half), course.At(end, -half), course.At(end, half), course.At(along, half)],
                surface = Plan.WaterLevel - Ford,
            };
        }
    }

    private static KrWaterBounds Of(float west, float south, float east, float north) => new()
    {
        bounds = [new(west, south), new(west, north), new(east, north), new(east, south)],
        surface = Plan.WaterLevel - Ford,
    };
}
