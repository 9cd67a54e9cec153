namespace Kr.TrafficSystem;

/// <summary>A way through the world on which one goes by distance: points in even steps.</summary>
public sealed class KrPath
{
    /// <summary>Another path, and whether one comes to its end rather than to its beginning.</summary>
    public readonly record struct Link(KrPath Path, bool ComesToEnd);

    public readonly Vector3[] points;

    /// <summary>Where people go on from the beginning and from the end. Whoever finds no other path turns round.</summary>
    public Link? beforeStart, afterEnd;

    /// <summary>Seconds that people have to do at an end before they turn round.</summary>
    public float stay;

    /// <summary>Number of the first point among all that a spawner knows.</summary>
    internal int firstPoint;

    private readonly float step;

    /// <param name="course">The corners of the way, at least two.</param>
    /// <param name="spacing">About so many metres lie between two points.</param>
    public KrPath(IReadOnlyList<Vector3> course, float spacing)
    {
        for (int i = 1; i < course.Count; i++) Length += Vector3.Distance(course[i - 1], course[i]);
        points = new Vector3[Math.Max(1, (int)MathF.Round(Length / spacing)) + 1];
        step = Length / (points.Length - 1);
        int next = 1;
        float passed = 0;
        for (int i = 0; i < points.Length; i++)
        {
            float piece = Vector3.Distance(course[next - 1], course[next]);
            while (passed + piece < i * step && next < course.Count - 1)
            {
                passed += piece;
                next++;
                piece = Vector3.Distance(course[next - 1], course[next]);
            }
            points[i] = Vector3.Lerp(course[next - 1], course[next], piece > 0 ? Math.Clamp((i * step - passed) / piece, 0, 1) : 0);
        }
    }

    public float Length { get; }

    public Vector3 At(float distance)
    {
        float steps = Math.Clamp(distance / step, 0, points.Length - 1);
        int index = Math.Min((int)steps, points.Length - 2);
        return Vector3.Lerp(points[index], points[index + 1], steps - index);
    }

    /// <summary>Number of the point before a distance.</summary>
    public int IndexAt(float distance) => Math.Clamp((int)(distance / step), 0, points.Length - 1);

    public float DistanceTo(int index) => index * step;
}
