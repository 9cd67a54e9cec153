namespace Kr;

/// <summary>A smooth curve through points in the object's own frame, on which one can go by distance.</summary>
public sealed class KrSpline : KrBehaviour
{
    public Vector3[] points = [];

    /// <summary>Metres from the start to each sample.</summary>
    private float[] distances = [];

    public float Length => distances.Length > 0 ? distances[^1] : 0;

    /// <summary>Measures the curve. Needed once before it is asked for places, and again after its points have changed.</summary>
    public void Parametrize(int samples)
    {
        distances = new float[samples + 1];
        Vector3 last = At(0);
        for (int i = 1; i <= samples; i++)
        {
            Vector3 next = At((float)i / samples);
            distances[i] = distances[i - 1] + Vector3.Distance(last, next);
            last = next;
        }
    }

    /// <summary>A place in the world, so many metres along the curve.</summary>
    public Vector3 GetPoint(float distance)
    {
        int next = 0;
        while (next < distances.Length && distances[next] < distance) next++;
        if (next == 0 || next == distances.Length) return Transform.ToWorldPoint(At(next == distances.Length ? 1 : 0));
        float step = distances[next] - distances[next - 1];
        float share = step > 0 ? (distance - distances[next - 1]) / step : 0;
        return Transform.ToWorldPoint(At((next - 1 + share) / (distances.Length - 1)));
    }

    /// <summary>The curve by its points: each takes the same share, however far it is from the next.</summary>
    private Vector3 At(float share)
    {
        if (points.Length == 0) return default;
        float at = share * (points.Length - 1);
        int i = Math.Clamp((int)at, 0, Math.Max(0, points.Length - 2));
        Vector3 from = Point(i);
        Vector3 to = Point(i + 1);
        Vector3 slope = (to - Point(i - 1)) / 2;
        Vector3 nextSlope = (Point(i + 2) - from) / 2;
        float u = at - i;
        Vector3 bend = 2 * (from - to) + slope + nextSlope;
        return from + u * (slope + u * (3 * (to - from) - 2 * slope - nextSlope + u * bend));
    }

    /// <summary>Before the first and behind the last, the curve goes on as it was.</summary>
    private Vector3 Point(int index)
    {
        if (points.Length == 1) return points[0];
        if (index < 0) return 2 * points[0] - points[1];
        return index < points.Length ? points[index] : 2 * points[^1] - points[^2];
    }
}
