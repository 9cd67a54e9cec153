namespace Kr;

/// <summary>Geometry on the ground plane (x and z; heights are ignored), and easing curves.</summary>
public static class KrMath
{
    public const float VECTOR_PRECISION_PERCENTAGE = 1, QUATERNION_PRECISION_ANGLE = 1;

    /// <summary>The product of two matrices. None of them may be the result.</summary>
    [Unused] public static void MultiplyMatrices(ref Matrix4x4 result, ref Matrix4x4 lhs, ref Matrix4x4 rhs) => result = lhs * rhs;

    /// <summary>The product of two matrices that move, turn and scale but have no perspective.</summary>
    [Unused]
    public static void MultiplyMatrices43(ref Matrix4x4 result, ref Matrix4x4 lhs, ref Matrix4x4 rhs)
    {
        result = lhs * rhs;
        result.M14 = 0;
        result.M24 = 0;
        result.M34 = 0;
        result.M44 = 1;
    }

    [Unused] public static float TriangleSurfaceArea(Vector3 p1, Vector3 p2, Vector3 p3) => 0.5f * Vector3.Cross(p1 - p2, p1 - p3).Length();

    public static float TriangleSurfaceArea2DXZ(Vector3 p1, Vector3 p2, Vector3 p3) =>
        MathF.Abs(0.5f * (p1.X * (p2.Z - p3.Z) + p2.X * (p3.Z - p1.Z) + p3.X * (p1.Z - p2.Z)));

    /// <summary>Points on the lower edges of a rectangle are inside, those on its upper edges outside.</summary>
    public static bool PointInPolygon(ReadOnlySpan<Vector3> polygon, Vector3 point)
    {
        bool inside = false;
        for (int i = 0, j = polygon.Length - 1; i < polygon.Length; j = i++)
        {
            Vector3 a = polygon[i], b = polygon[j];
            bool spans = a.Z <= point.Z && point.Z < b.Z || b.Z <= point.Z && point.Z < a.Z;
            if (spans && point.X < a.X + (b.X - a.X) * (point.Z - a.Z) / (b.Z - a.Z)) inside = !inside;
        }
        return inside;
    }

    /// <summary>Metres from a place to the nearest one on the way between two others, all as seen from above.</summary>
    public static float DistanceToSegment(Vector2 place, Vector2 from, Vector2 to)
    {
        Vector2 way = to - from;
        float along = Math.Clamp(Vector2.Dot(place - from, way) / way.LengthSquared(), 0, 1);
        return Vector2.Distance(place, from + along * way);
    }

    /// <summary>The rectangle around a polygon; both heights are 0.</summary>
    public static void PolygonExtents(ReadOnlySpan<Vector3> polygon, out Vector3 min, out Vector3 max)
    {
        min = new(float.MaxValue, 0, float.MaxValue);
        max = new(-float.MaxValue, 0, -float.MaxValue);
        foreach (Vector3 p in polygon)
        {
            var flat = new Vector3(p.X, 0, p.Z);
            min = Vector3.Min(min, flat);
            max = Vector3.Max(max, flat);
        }
    }

    /// <summary>Whether two segments cross or touch; parallel ones never do.</summary>
    public static bool LineIntersection(Vector3 p0Start, Vector3 p0End, Vector3 p1Start, Vector3 p1End)
    {
        Vector3 a = p0End - p0Start, b = p1Start - p1End, c = p0Start - p1Start;
        float f = a.Z * b.X - a.X * b.Z;
        if (f == 0) return false;
        float d = c.X * b.Z - c.Z * b.X, e = a.X * c.Z - a.Z * c.X;
        return f > 0 ? d >= 0 && d <= f && e >= 0 && e <= f : d <= 0 && d >= f && e <= 0 && e >= f;
    }

    /// <summary>Whether a segment enters or crosses a polygon.</summary>
    public static bool LinePolyIntersection(Vector3 lineStart, Vector3 lineEnd, ReadOnlySpan<Vector3> polygon) =>
        PolygonIntersection([lineStart, lineEnd], polygon);

    /// <summary>Whether a corner of p0 lies in p1 or their edges cross. Does not see a p1 that lies wholly inside p0.</summary>
    public static bool PolygonIntersection(ReadOnlySpan<Vector3> p0, ReadOnlySpan<Vector3> p1)
    {
        for (int i = 0; i < p0.Length; i++)
        {
            if (PointInPolygon(p1, p0[i])) return true;
            Vector3 next = p0[(i + 1) % p0.Length];
            for (int j = 0; j < p1.Length; j++)
                if (LineIntersection(p0[i], next, p1[j], p1[(j + 1) % p1.Length])) return true;
        }
        return false;
    }

    /// <summary>Carries a value, held between the old limits, over to the new range.</summary>
    public static float CovertValueRange(float value, float oldMin, float oldMax, float newMin = 0, float newMax = 1)
    {
        float held = value < oldMin ? oldMin : value > oldMax ? oldMax : value;
        return (newMax - newMin) * (held - oldMin) / (oldMax - oldMin) + newMin;
    }

    /// <summary>Where a value lies on the way from one number to another, held between 0 and 1.</summary>
    public static float InverseLerp(float from, float to, float value) =>
        from == to ? 0 : Math.Clamp((value - from) / (to - from), 0, 1);

    /// <summary>Goes on towards the target by at most one step.</summary>
    public static float MoveTowards(float value, float target, float step) => value + Math.Clamp(target - value, -step, step);

    public static float EaseInOutQuad(float t, float start = 0, float end = 1)
    {
        float v = 2 * t, change = end - start;
        return v < 1 ? start + v * (v * (change * 0.5f)) : start + change * -0.5f * ((v - 1) * (v - 1 - 2) - 1);
    }

    public static float EaseInOutCubic(float t, float start = 0, float end = 1)
    {
        float v = 2 * t, half = (end - start) * 0.5f;
        if (v < 1) return start + v * (v * (v * half));
        v -= 2;
        return start + half * (v * (v * v) + 2);
    }

    public static float EaseInOutSine(float t, float start = 0, float end = 1) =>
        start + (end - start) * -0.5f * (MathF.Cos(t * MathF.PI) - 1);

    /// <summary>Here the last argument is the amount of change.</summary>
    public static float EaseOutSine(float t, float start = 0, float end = 1) => start + end * MathF.Sin(t * (MathF.PI / 2));

    /// <summary>Of length 1, but of nothing it is nothing.</summary>
    public static Vector3 Direction(Vector3 way) =>
        way.LengthSquared() > Vector3Extension.SamePrecision ? Vector3.Normalize(way) : Vector3.Zero;

    public static float SmoothStep(float t) => t * t * (3 - 2 * t);

    public static float SmootherStep(float t) => t * t * t * (t * (6 * t - 15) + 10);

    /// <summary>Degrees between two directions of length 1, negative when the turn is against the normal.</summary>
    public static float SignedAngleDeg(Vector3 vector, Vector3 target, Vector3 normal)
    {
        float angle = MathF.Acos(Math.Clamp(Vector3.Dot(vector, target), -1, 1)) * (180 / MathF.PI);
        return Vector3.Dot(normal, Vector3.Cross(vector, target)) < 0 ? -angle : angle;
    }
}
