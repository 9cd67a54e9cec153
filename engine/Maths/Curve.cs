/*
 * A curve of keys that is evaluated by cubic Hermite pieces. Add keeps the keys in rising time,
 * which Evaluate relies on to find the pair around a time. Linear and Lines choose slopes that
 * make the cubic a straight line.
 */
namespace Kr.Engine;

/// <summary>A point of a curve with its slopes on both sides.</summary>
public record struct CurveKey(float Time, float Value, float InTangent = 0, float OutTangent = 0);

/// <summary>A smooth curve through keys; level before the first and after the last. An empty curve gives 0.</summary>
public sealed class Curve
{
    private readonly List<CurveKey> keys = [];

    public Curve(params ReadOnlySpan<CurveKey> points)
    {
        foreach (CurveKey key in points) Add(key);
    }

    public IReadOnlyList<CurveKey> Keys => keys;

    public void Add(CurveKey key)
    {
        // Searches from the back, so a key with the same time as others lands after them and
        // appending in order is quick.
        int at = keys.Count;
        while (at > 0 && keys[at - 1].Time > key.Time) at--;
        keys.Insert(at, key);
    }

    public static Curve Linear(float time0, float value0, float time1, float value1)
    {
        float slope = time1 == time0 ? 0 : (value1 - value0) / (time1 - time0);
        return new(new(time0, value0, slope, slope), new(time1, value1, slope, slope));
    }

    /// <summary>Straight lines between (time, value) pairs.</summary>
    public static Curve Lines(params ReadOnlySpan<(float Time, float Value)> points)
    {
        var curve = new Curve();
        for (int i = 0; i < points.Length; i++)
        {
            float before = i > 0 ? Slope(points[i - 1], points[i]) : 0, after = i < points.Length - 1 ? Slope(points[i], points[i + 1]) : 0;
            // An end key has a neighbour on one side only and uses that slope for both.
            curve.Add(new(points[i].Time, points[i].Value, i > 0 ? before : after, i < points.Length - 1 ? after : before));
        }
        return curve;

        static float Slope((float Time, float Value) a, (float Time, float Value) b) =>
            b.Time == a.Time ? 0 : (b.Value - a.Value) / (b.Time - a.Time);
    }

    public float Evaluate(float time)
    {
        if (keys.Count == 0) return 0;
        // Negated so that NaN also ends here and does not reach the search.
        if (!(time > keys[0].Time)) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        // Stops before the end because time is below the last key's. Keys at equal times are
        // passed over together, so length is above 0.
        int i = 1;
        while (keys[i].Time <= time) i++;
        CurveKey a = keys[i - 1], b = keys[i];
        // An infinite slope makes a step: the earlier value holds until the next key.
        if (float.IsInfinity(a.OutTangent) || float.IsInfinity(b.InTangent)) return a.Value;
        float length = b.Time - a.Time, t = (time - a.Time) / length, t2 = t * t, t3 = t2 * t;
        // Slopes are per unit of time, hence the factor length. With flat slopes, values 0 and 1
        // give 0.5 halfway.
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * length * a.OutTangent
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * length * b.InTangent;
    }
}
