/*
 * Turns a few given points into a line of nearly even steps and answers questions about it. The
 * constructor samples a smooth curve finely, Even cuts it into equal lengths, and directions,
 * bounds and Length follow from the result, which then stays fixed. Place leads from a distance to
 * a point and relies on the even steps; Nearest leads from a point on the map to the line.
 */
namespace Kr.Content.World.TestTrack;

/// <summary>A smooth line over the land through given points, for roads, kerbs and fences. It is walked in even steps.</summary>
public sealed class Way
{
    private readonly Vector3[] points, along;
    private readonly Vector3 low, high;

    /// <param name="step">Metres between the places that meshes follow.</param>
    public Way(float step, bool isClosed, params Vector3[] through)
    {
        var fine = new List<Vector3>();
        int count = through.Length, spans = isClosed ? count : count - 1;
        // Beyond its ends a closed way takes points from the other end, and an open one repeats
        // its end point.
        Vector3 P(int i) => isClosed ? through[(i % count + count) % count] : through[Math.Clamp(i, 0, count - 1)];
        for (int i = 0; i < spans; i++)
            for (int s = 0; s < 64; s++) fine.Add(Form.Through(P(i - 1), P(i), P(i + 1), P(i + 2), s / 64f));
        // The loop stops just short of the end of the last span; for a closed way this adds the
        // first point again.
        fine.Add(P(spans));
        points = Even(fine, step);
        along = new Vector3[points.Length];
        for (int i = 0; i < points.Length; i++)
        {
            // The first and last place of a closed way are the same, so the neighbour is sought
            // one further on. The directions then agree at the seam.
            int before = isClosed && i == 0 ? points.Length - 2 : Math.Max(i - 1, 0);
            int after = isClosed && i == points.Length - 1 ? 1 : Math.Min(i + 1, points.Length - 1);
            along[i] = Vector3.Normalize(points[after] - points[before]);
        }
        low = points.Aggregate(Vector3.Min);
        high = points.Aggregate(Vector3.Max);
        Length = Enumerable.Range(1, points.Length - 1).Sum(i => Vector3.Distance(points[i - 1], points[i]));
    }

    public float Length { get; }

    public ReadOnlySpan<Vector3> Points => points;

    /// <summary>A place `distance` metres along, `right` metres to its right, and the direction there.</summary>
    public (Vector3 At, Vector3 Along) Place(float distance, float right = 0)
    {
        // Even steps let a distance become an index: 10 m along a way of 100 m in 25 steps gives
        // 2.5, halfway between places 2 and 3. Distances off the ends are held there, even on a
        // closed way.
        float step = Math.Clamp(distance / Length, 0, 1) * (points.Length - 1);
        // At the very end this keeps i + 1 within the array.
        int i = Math.Min((int)step, points.Length - 2);
        Vector3 way = Vector3.Normalize(Vector3.Lerp(along[i], along[i + 1], step - i));
        return (Vector3.Lerp(points[i], points[i + 1], step - i) + Right(way) * right, way);
    }

    /// <summary>A quick test that spares the search for <see cref="Nearest"/>.</summary>
    public bool MayBeNear(float x, float z, float reach) =>
        x > low.X - reach && x < high.X + reach && z > low.Z - reach && z < high.Z + reach;

    /// <summary>The nearest place of the way and how far away it is on the map.</summary>
    public (float Distance, float Height) Nearest(float x, float z)
    {
        float best = float.MaxValue, height = 0;
        for (int i = 1; i < points.Length; i++)
        {
            Vector2 a = new(points[i - 1].X, points[i - 1].Z), way = new Vector2(points[i].X, points[i].Z) - a, p = new Vector2(x, z) - a;
            float t = Math.Clamp(Vector2.Dot(p, way) / way.LengthSquared(), 0, 1), distance = (p - way * t).LengthSquared();
            if (distance >= best) continue;
            best = distance;
            height = float.Lerp(points[i - 1].Y, points[i].Y, t);
        }
        return (MathF.Sqrt(best), height);
    }

    /// <summary>
    /// Level and of length 1 however steep the way is; a vertical direction has no right side.
    /// </summary>
    internal static Vector3 Right(Vector3 along) => Vector3.Normalize(Vector3.Cross(Vector3.UnitY, along));

    private static Vector3[] Even(List<Vector3> line, float step)
    {
        float total = 0, walked = 0;
        for (int i = 1; i < line.Count; i++) total += Vector3.Distance(line[i - 1], line[i]);
        // The step is stretched to fit the line in whole parts: 10 m at a step of 3 m gives 3
        // parts of 3.33 m.
        int count = Math.Max(1, (int)MathF.Round(total / step)), segment = 1;
        var even = new Vector3[count + 1];
        for (int i = 0; i <= count; i++)
        {
            float want = total * i / count, length;
            // The wanted distances grow, so one walk forward over the fine line is enough. The
            // limit on segment holds it at the last one if rounding asks for more.
            while (walked + (length = Vector3.Distance(line[segment - 1], line[segment])) < want && segment < line.Count - 1)
            {
                walked += length;
                segment++;
            }
            even[i] = Vector3.Lerp(line[segment - 1], line[segment], Math.Clamp((want - walked) / length, 0, 1));
        }
        return even;
    }
}
