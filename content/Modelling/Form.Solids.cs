namespace Kr.Content.Modelling;

public sealed partial class Form
{
    private static readonly Matrix4x4
        DrawnFromAbove = new(1, 0, 0, 0, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 1),
        DrawnFromFront = new(0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1);

    /// <summary>A box between two corners. Every edge is bevelled: nothing on a machine is razor sharp.</summary>
    public Form Box(Point from, Point to, double bevel = 0.012)
    {
        Flat low = (Math.Min(from.X, to.X), Math.Min(from.Y, to.Y)), high = (Math.Max(from.X, to.X), Math.Max(from.Y, to.Y));
        return Side(from.Z, to.Z, bevel, low, (high.X, low.Y), high, (low.X, high.Y));
    }

    /// <summary>A plate or prism: the outline drawn in side view (x, y), reaching from z0 to z1.</summary>
    public Form Side(double z0, double z1, double bevel, params Flat[] outline) => Extrude(Matrix4x4.Identity, z0, z1, bevel, outline);

    /// <summary>The outline drawn from above (x, z), reaching from y0 to y1.</summary>
    public Form Top(double y0, double y1, double bevel, params Flat[] outline) => Extrude(DrawnFromAbove, y0, y1, bevel, outline);

    /// <summary>The outline drawn from the front (z, y), reaching from x0 to x1.</summary>
    public Form Front(double x0, double x1, double bevel, params Flat[] outline) => Extrude(DrawnFromFront, x0, x1, bevel, outline);

    private Form Extrude(Matrix4x4 axes, double from, double to, double bevel, Flat[] outline) => Within(axes, () =>
    {
        float z0 = (float)Math.Min(from, to), z1 = (float)Math.Max(from, to);
        if (Coarse) bevel = 0;
        float b = Math.Min((float)bevel, (z1 - z0) * 0.45f);
        Vector2[] o = Contour.Vectors(outline);
        if (Contour.Area(o) < 0) Array.Reverse(o);
        o = Contour.RoundCorners(o, (float)bevel, bevel > 0.06 ? 3 : 1);
        Vector2[] cap = b > 0 ? Contour.Inset(o, b) : o;
        Walls(o, cap, z0, z1, b);

        int top = Vertices.Count;
        foreach (Vector2 p in cap) Add(new(p, z1), Vector3.UnitZ);
        int bottom = Vertices.Count;
        foreach (Vector2 p in cap) Add(new(p, z0), -Vector3.UnitZ);
        foreach (var (i, j, k) in Contour.Triangulate(cap))
        {
            Triangle(top + i, top + j, top + k);
            Triangle(bottom + i, bottom + k, bottom + j);
        }
    });

    private void Walls(Vector2[] o, Vector2[] cap, float z0, float z1, float b)
    {
        var normals = Contour.Normals(o, closed: true);
        float worn = Math.Min(1, 0.016f / Math.Max(b, 0.001f));   // sharp edges lose their paint first
        for (int i = 0; i < o.Length; i++)
        {
            int j = (i + 1) % o.Length;
            Vector3 start = new(normals[i].Start, 0), end = new(normals[i].End, 0);
            float wear = b > 0 && Vector2.Distance(o[i], o[j]) < b * 1.5f ? worn : 0;
            Quad(Add(new(o[i], z0 + b), start, wear), Add(new(o[j], z0 + b), end, wear),
                Add(new(o[j], z1 - b), end, wear), Add(new(o[i], z1 - b), start, wear));
            if (b <= 0) continue;
            Quad(Add(new(o[i], z1 - b), start, worn), Add(new(o[j], z1 - b), end, worn),
                Add(new(cap[j], z1), Vector3.UnitZ, worn), Add(new(cap[i], z1), Vector3.UnitZ, worn));
            Quad(Add(new(o[j], z0 + b), end, worn), Add(new(o[i], z0 + b), start, worn),
                Add(new(cap[i], z0), -Vector3.UnitZ, worn), Add(new(cap[j], z0), -Vector3.UnitZ, worn));
        }
    }

    /// <summary>A profile of (distance along the axis, radius) turned around the line from `from` towards `to`.</summary>
    public Form Lathe(Point from, Point to, int sides, params Flat[] profile) => Within(Facing(V(from), V(to) - V(from)), () =>
    {
        Vector2[] o = Contour.Vectors(profile);
        if (Coarse)
        {
            o = Contour.Plain(o);
            sides = Math.Max(6, sides / 2);
        }
        var normals = Contour.Normals(o, closed: false);
        for (int s = 0; s < o.Length - 1; s++)
        {
            if (o[s] == o[s + 1]) continue; // an edge without a bevel
            float wear = Vector2.Distance(o[s], o[s + 1]) < 0.02f ? 1 : 0;
            var (start, end) = normals[s];
            int first = Vertices.Count;
            for (int i = 0; i <= sides; i++)
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / sides);
                Add(new(o[s].X, o[s].Y * cos, o[s].Y * sin), new(-start.X, -start.Y * cos, -start.Y * sin), wear);
                Add(new(o[s + 1].X, o[s + 1].Y * cos, o[s + 1].Y * sin), new(-end.X, -end.Y * cos, -end.Y * sin), wear);
            }
            for (int i = first; i < first + 2 * sides; i += 2)
            {
                // On the axis all corners are one.
                if (o[s].Y != 0) Triangle(i, i + 2, i + 3);
                if (o[s + 1].Y != 0) Triangle(i, i + 3, i + 1);
            }
        }
    });

    public Form Cylinder(Point from, Point to, double radius, int sides = 16, double bevel = 0.006) =>
        Cone(from, to, radius, radius, sides, bevel);

    public Form Cone(Point from, Point to, double radius0, double radius1, int sides = 16, double bevel = 0.006)
    {
        double length = Vector3.Distance(V(from), V(to));
        double b = Math.Min(bevel, Math.Min(length, Math.Max(radius0, radius1)) * 0.3);
        return Lathe(from, to, sides, (0, 0), (0, Math.Max(0, radius0 - b)), (b, radius0),
            (length - b, radius1), (length, Math.Max(0, radius1 - b)), (length, 0));
    }

    /// <summary>A flat sheet of four corners, counter-clockwise as seen from its front.</summary>
    public Form Pane(Point a, Point b, Point c, Point d)
    {
        Vector3 p = V(a), q = V(b), r = V(c), s = V(d), n = Vector3.Normalize(Vector3.Cross(r - p, s - q));
        Quad(Add(p, n), Add(q, n), Add(r, n), Add(s, n));
        return this;
    }

    /// <summary>The same, with a share of another colour at each corner.</summary>
    public Form Blend(Finish other, params ReadOnlySpan<(Point At, double Share)> corners)
    {
        Pane(corners[0].At, corners[1].At, corners[2].At, corners[3].At);
        for (int i = 0; i < 4; i++) AllVertices[i - 4 + Vertices.Count].Color = finish.Towards(other, corners[i].Share).Colour;
        return this;
    }

    /// <summary>A single-sided flat cut-out in side view at depth z, facing +z (or -z for `back`): panes, stickers, markings.</summary>
    public Form Face(double z, bool back, params Flat[] outline)
    {
        Vector2[] o = Contour.Vectors(outline);
        if (Contour.Area(o) < 0) Array.Reverse(o);
        int first = Vertices.Count;
        foreach (Vector2 p in o) Add(new(p, (float)z), back ? -Vector3.UnitZ : Vector3.UnitZ);
        foreach (var (i, j, k) in Contour.Triangulate(o)) Triangle(first + i, first + (back ? k : j), first + (back ? j : k));
        return this;
    }

    /// <summary>
    /// A convex cut-out bent round a drum that stands at the origin, centred on the side that faces +z. All that is drawn in this way has
    /// its edges at the same places, so that one layer can lie close on another.
    /// </summary>
    public Form FaceRound(double radius, params Flat[] outline)
    {
        double edge = double.DegreesToRadians(Coarse ? 45 : 15) * radius;
        Flat[] turned = Array.ConvertAll(outline, static p => (p.Y, p.X));
        for (double from = Math.Floor(outline.Min(static p => p.X) / edge); from * edge < outline.Max(static p => p.X); from++)
        {
            Vector3 a = RoundDrum(from * edge / radius), b = RoundDrum((from + 1) * edge / radius);
            Flat[] strip = Contour.Cut((from + 1) * edge, above: false, Contour.Cut(from * edge, above: true, turned));
            int first = Vertices.Count;
            foreach (var (y, x) in strip)
                Add(Vector3.Lerp(a, b, (float)(x / edge - from)) * (float)radius + Vector3.UnitY * (float)y, RoundDrum(x / radius));
            for (int i = 2; i < strip.Length; i++) Triangle(first, first + i - 1, first + i);
        }
        return this;
    }

    private static Vector3 RoundDrum(double angle) => new((float)Math.Sin(angle), 0, (float)Math.Cos(angle));
}
