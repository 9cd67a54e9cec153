global using Flat = (double X, double Y);
global using Point = (double X, double Y, double Z);
using System.Numerics;

namespace Kr.Content.Modelling;

/// <summary>Helpers for flat outlines, the drawings that plates and prisms are cut from.</summary>
public static partial class Contour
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
}
