global using Flat = (double X, double Y);
global using Point = (double X, double Y, double Z);

namespace Kr.Content.Modelling;

/// <summary>Helpers for flat outlines, the drawings that plates and prisms are cut from.</summary>
public static class Contour
{
    public static Flat[] Arc(double x, double y, double radius, double fromDegrees, double toDegrees, int steps)
    {
        var arc = new Flat[steps + 1];
        for (int i = 0; i <= steps; i++)
        {
            double angle = double.DegreesToRadians(fromDegrees + (toDegrees - fromDegrees) * i / steps);
            arc[i] = (x + radius * Math.Cos(angle), y + radius * Math.Sin(angle));
        }
        return arc;
    }

    /// <summary>Bends softly through its points, except for those at `edges`, such as where a windscreen stands on sheet metal.</summary>
    public static Curve Soft(Flat[] points, params double[] edges)
    {
        const double Steepest = 3; // times the flatter side: a curve that is no steeper doesn't swing beyond its points
        var curve = new Curve();
        for (int i = 0; i < points.Length; i++)
        {
            double before = SlopeAfter(Math.Max(i - 1, 0)), after = SlopeAfter(Math.Min(i, points.Length - 2));
            double soft = before * after <= 0
                ? 0
                : Math.Sign(after) * Math.Min(Math.Abs(before + after) / 2, Steepest * Math.Min(Math.Abs(before), Math.Abs(after)));
            bool isEdge = edges.Contains(points[i].X);
            curve.Add(new((float)points[i].X, (float)points[i].Y, (float)(isEdge ? before : soft), (float)(isEdge ? after : soft)));
        }
        return curve;

        double SlopeAfter(int i) => (points[i + 1].Y - points[i].Y) / (points[i + 1].X - points[i].X);
    }

    /// <summary>A sheet of the given thickness bent along an open path.</summary>
    public static Flat[] Sheet(double thickness, params Flat[] path)
    {
        Vector2[] p = Vectors(path);
        var sheet = new Flat[p.Length * 2];
        float half = (float)thickness / 2;
        for (int i = 0; i < p.Length; i++)
        {
            Vector2 before = i > 0 ? Vector2.Normalize(p[i] - p[i - 1]) : Vector2.Normalize(p[1] - p[0]);
            Vector2 after = i < p.Length - 1 ? Vector2.Normalize(p[i + 1] - p[i]) : before;
            Vector2 across = Left(before + after) / Math.Max(0.6f, 1 + Vector2.Dot(before, after));   // no spikes at sharp turns
            sheet[i] = Pair(p[i] + across * half);
            sheet[^(i + 1)] = Pair(p[i] - across * half);
        }
        return sheet;
    }

    /// <summary>The part of a convex outline above (or below) a height.</summary>
    public static Flat[] Cut(double y, bool above, params Flat[] outline)
    {
        var kept = new List<Flat>();
        bool IsKept(Flat p) => above ? p.Y >= y : p.Y <= y;
        for (int i = 0; i < outline.Length; i++)
        {
            Flat a = outline[i], b = outline[(i + 1) % outline.Length];
            if (IsKept(a)) kept.Add(a);
            if (IsKept(a) != IsKept(b)) kept.Add((a.X + (b.X - a.X) * (y - a.Y) / (b.Y - a.Y), y));
        }
        return [.. kept];
    }

    /// <summary>Moves every edge inwards.</summary>
    public static Flat[] Shrink(double by, params Flat[] outline)
    {
        Vector2[] o = Vectors(outline);
        if (Area(o) < 0) Array.Reverse(o);
        return Array.ConvertAll(Inset(o, (float)by), Pair);
    }

    /// <summary>Rounds every corner sharper than 25 degrees; one step is a chamfer.</summary>
    public static Flat[] Round(double radius, int steps, params Flat[] outline) =>
        Array.ConvertAll(RoundCorners(Vectors(outline), (float)radius, steps), Pair);

    public static Flat[] Moved(double x, double y, params Flat[] outline) => Array.ConvertAll(outline, p => (p.X + x, p.Y + y));

    internal static Vector2[] Vectors(Flat[] outline) => Array.ConvertAll(outline, p => new Vector2((float)p.X, (float)p.Y));

    private static Flat Pair(Vector2 v) => (v.X, v.Y);

    private static Vector2 Left(Vector2 v) => new(-v.Y, v.X);

    internal static Vector2[] RoundCorners(Vector2[] outline, float radius, int steps)
    {
        if (radius <= 0) return outline;
        var rounded = new List<Vector2>();
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 before = outline[(i + outline.Length - 1) % outline.Length], p = outline[i], after = outline[(i + 1) % outline.Length];
            float back = Vector2.Distance(before, p), ahead = Vector2.Distance(p, after);
            Vector2 a = (before - p) / back, b = (after - p) / ahead;
            if (Vector2.Dot(a, b) < -0.906f)
            {
                rounded.Add(p);
                continue;
            }
            float cut = Math.Min(radius, 0.4f * Math.Min(back, ahead));
            for (int s = 0; s <= steps; s++) rounded.Add(Bend(p + a * cut, p, p + b * cut, s / (float)steps));
        }
        return [.. rounded];
    }

    // A quadratic curve is close enough to an arc at the sizes of bevels.
    private static Vector2 Bend(Vector2 from, Vector2 corner, Vector2 to, float t) =>
        (1 - t) * (1 - t) * from + 2 * t * (1 - t) * corner + t * t * to;

    /// <summary>The profile of something round without its bevels and grooves.</summary>
    internal static Vector2[] Plain(Vector2[] profile)
    {
        float least = Math.Min(0.03f, profile.Max(p => p.Y) * 0.3f);
        var kept = new List<Vector2> { profile[0] };
        foreach (Vector2 p in profile[1..^1]) if (Vector2.Distance(p, kept[^1]) > least) kept.Add(p);
        kept.Add(profile[^1]);
        return [.. kept];
    }

    internal static float Area(Vector2[] outline)
    {
        float area = 0;
        for (int i = 0; i < outline.Length; i++) area += Cross(outline[i], outline[(i + 1) % outline.Length]);
        return area / 2;
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - b.X * a.Y;

    internal static Vector2[] Inset(Vector2[] outline, float by)
    {
        int n = outline.Length;
        var inset = new Vector2[n];
        for (int i = 0; i < n; i++)
        {
            Vector2 a = Vector2.Normalize(outline[i] - outline[(i + n - 1) % n]), b = Vector2.Normalize(outline[(i + 1) % n] - outline[i]);
            inset[i] = outline[i] + Left(a + b) * (by / Math.Max(0.3f, 1 + Vector2.Dot(a, b)));
        }
        // An edge that would turn round closes to a point.
        for (int pass = 0; pass < 3; pass++)
            for (int i = 0; i < n; i++)
            {
                int j = (i + 1) % n;
                if (Vector2.Dot(inset[j] - inset[i], outline[j] - outline[i]) < 0) inset[i] = inset[j] = (inset[i] + inset[j]) / 2;
            }
        return inset;
    }

    /// <summary>
    /// The normals at both ends of each segment. Long faces keep theirs and short bevels bend between them,
    /// so that one strip of triangles catches light like a rounded edge.
    /// </summary>
    internal static (Vector2 Start, Vector2 End)[] Normals(Vector2[] outline, bool closed)
    {
        const float HardEdge = 0.64f;
        int n = closed ? outline.Length : outline.Length - 1;
        var face = new Vector2[n];
        var weight = new float[n];
        for (int i = 0; i < n; i++)
        {
            Vector2 along = outline[(i + 1) % outline.Length] - outline[i];
            weight[i] = along.LengthSquared();
            face[i] = weight[i] > 0 ? -Left(along) / along.Length() : Vector2.Zero;
        }

        Vector2 Joint(int i, int neighbour)
        {
            if (!closed && (neighbour < 0 || neighbour >= n)) return face[i];
            int j = (neighbour + n) % n;
            return Vector2.Dot(face[i], face[j]) < HardEdge ? face[i] : Vector2.Normalize(face[i] * weight[i] + face[j] * weight[j]);
        }

        var normals = new (Vector2, Vector2)[n];
        for (int i = 0; i < n; i++) normals[i] = (Joint(i, i - 1), Joint(i, i + 1));
        return normals;
    }

    /// <summary>
    /// An outline with holes as one line, which runs to each hole, round it and back. The holes have to run the other way round.
    /// </summary>
    internal static Vector2[] WithHoles(Vector2[] outline, List<Vector2[]> holes)
    {
        List<Vector2[]> left = [.. holes];
        while (left.Count > 0)
        {
            Vector2[] hole = left[^1];
            var (from, to) = Bridge(outline, hole, left);
            outline = [.. outline[..(from + 1)], .. hole[to..], .. hole[..(to + 1)], .. outline[from..]];
            left.Remove(hole);
        }
        return outline;
    }

    /// <summary>The shortest way from a corner of the outline to one of the hole that crosses no line.</summary>
    private static (int From, int To) Bridge(Vector2[] outline, Vector2[] hole, List<Vector2[]> holes)
    {
        var ways = from i in Enumerable.Range(0, outline.Length)
                   from j in Enumerable.Range(0, hole.Length)
                   orderby Vector2.DistanceSquared(outline[i], hole[j])
                   select (i, j);
        return ways.First(way => OpensTowards(outline, way.i, hole[way.j])
            && !holes.Append(outline).Any(line => Crosses(line, outline[way.i], hole[way.j])));
    }

    /// <summary>
    /// Whether the inside of an outline lies in this direction from a corner. Where a way to a hole begins, two corners share one place.
    /// </summary>
    private static bool OpensTowards(Vector2[] outline, int corner, Vector2 place)
    {
        int n = outline.Length;
        return OpensTowards(outline[(corner + n - 1) % n], outline[corner], outline[(corner + 1) % n], place);
    }

    private static bool OpensTowards(Vector2 before, Vector2 corner, Vector2 after, Vector2 place)
    {
        Vector2 back = before - corner, ahead = after - corner, way = place - corner;
        return Cross(ahead, back) > 0
            ? Cross(ahead, way) >= 0 && Cross(way, back) >= 0
            : Cross(back, way) <= 0 || Cross(way, ahead) <= 0;
    }

    private static bool Crosses(Vector2[] line, Vector2 from, Vector2 to)
    {
        for (int i = 0; i < line.Length; i++)
        {
            Vector2 a = line[i], b = line[(i + 1) % line.Length];
            bool areApart = Cross(to - from, a - from) * Cross(to - from, b - from) < 0;
            if (areApart && Cross(b - a, from - a) * Cross(b - a, to - a) < 0) return true;
        }
        return false;
    }

    /// <summary>Whether a place lies within an outline, however it is shaped.</summary>
    internal static bool Holds(Vector2[] outline, Vector2 place) =>
        KrMath.PointInPolygon(Array.ConvertAll(outline, static corner => new Vector3(corner.X, 0, corner.Y)), new(place.X, 0, place.Y));

    /// <summary>Ear clipping: fine for the few dozen corners of a plate.</summary>
    internal static List<(int, int, int)> Triangulate(Vector2[] outline)
    {
        List<int> left = [.. Enumerable.Range(0, outline.Length)];
        var triangles = new List<(int, int, int)>();
        while (left.Count > 3)
        {
            int ear = BestEar(outline, left);
            triangles.Add((left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]));
            left.RemoveAt(ear);
        }
        triangles.Add((left[0], left[1], left[2]));
        return triangles;
    }

    private static int BestEar(Vector2[] outline, List<int> left)
    {
        int best = 0;
        float widest = float.MinValue;
        Vector2 Corner(int at) => outline[left[(at + left.Count) % left.Count]];
        for (int i = 0; i < left.Count; i++)
        {
            int before = left[(i + left.Count - 1) % left.Count], tip = left[i], after = left[(i + 1) % left.Count];
            Vector2 a = outline[before], b = outline[tip], c = outline[after];
            float area = Cross(b - a, c - a);
            if (area <= 0) continue;
            float width = area / (Vector2.DistanceSquared(a, c) + 1e-9f);
            if (width <= widest || !OpensTowards(Corner(i - 2), a, b, c) || !OpensTowards(b, c, Corner(i + 2), a)) continue;
            if (left.Exists(k => k != before && k != tip && k != after && IsInside(outline[k], a, b, c))) continue;
            widest = width;
            best = i;
        }
        return best;
    }

    /// <summary>Whether a place lies within an ear, or on the cut from c to a: what is left would touch itself there.</summary>
    private static bool IsInside(Vector2 p, Vector2 a, Vector2 b, Vector2 c)
    {
        const float AsGoodAsOn = 1e-6f;
        return Cross(b - a, p - a) > 0 && Cross(c - b, p - b) > 0 && Cross(a - c, p - c) > -AsGoodAsOn * Vector2.DistanceSquared(a, c);
    }
}
