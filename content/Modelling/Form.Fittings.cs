namespace Kr.Content.Modelling;

/// <summary>The small parts that machines share: rams, grilles, ladders, rails, lamps.</summary>
public sealed partial class Form
{
    /// <summary>
    /// The barrel of a hydraulic cylinder with its eye at the origin, along x; `closed` metres from eye to eye when shut.
    /// </summary>
    public Form RamBarrel(double bore, double closed, Finish paint)
    {
        double r = bore / 2, length = closed - r * 1.6;
        Use(paint).Cylinder((0, 0, -r * 0.8), (0, 0, r * 0.8), r * 0.95, 16, 0.01)
            .Lathe((0, 0, 0), (1, 0, 0), 20, (r * 0.5, 0), (r * 0.5, r * 0.9), (r * 0.8, r), (length - 0.12, r), (length - 0.115, r * 1.14),
                (length - 0.01, r * 1.14), (length, r * 1.06), (length, 0));
        Use(Paints.BareSteel).Cylinder((0, 0, -r * 1.05), (0, 0, r * 1.05), r * 0.5, 12);
        return Use(paint)
            .Tube(r * 0.16, 0.05, (r * 1.6, r * 0.9, 0), (r * 1.6, r * 1.3, 0), (length - 0.2, r * 1.3, 0), (length - 0.2, r * 0.9, 0));
    }

    /// <summary>The rod that goes with <see cref="RamBarrel"/>, its eye at the origin too and pointing at the barrel.</summary>
    public Form RamRod(double bore, double closed)
    {
        double r = bore / 2;
        Use(Paints.Chrome).Cylinder((r * 0.8, 0, 0), (closed * 0.94, 0, 0), r * 0.62, 16, 0);
        return Use(Paints.BareSteel).Cylinder((0, 0, -r * 0.8), (0, 0, r * 0.8), r * 0.92, 16, 0.01)
            .Cylinder((0, 0, -r * 1.05), (0, 0, r * 1.05), r * 0.5, 12).Cone((r * 0.5, 0, 0), (r * 1.5, 0, 0), r * 0.85, r * 0.66, 14);
    }

    /// <summary>Slats in a frame, in the plane x, y and facing +z: turn it with At.</summary>
    public Form Grille(double width, double height, int slats, Finish rim, Finish slat)
    {
        const double Rim = 0.025;
        double w = width / 2, h = height / 2;
        Use(Paints.Plastic).Pane((-w, -h, 0.002), (w, -h, 0.002), (w, h, 0.002), (-w, h, 0.002));
        if (Coarse) return this;
        Use(rim).Box((-w, -h, 0), (w, -h + Rim, 0.022), 0.004).Box((-w, h - Rim, 0), (w, h, 0.022), 0.004)
            .Box((-w, -h, 0), (-w + Rim, h, 0.022), 0.004).Box((w - Rim, -h, 0), (w, h, 0.022), 0.004);
        Use(slat);
        double step = (height - 2 * Rim) / slats;
        for (int i = 0; i < slats; i++)
        {
            double y = -h + Rim + step * i;
            Front(-w + Rim, w - Rim, 0, (0.003, y + step * 0.15), (0.016, y), (0.02, y + step * 0.15), (0.007, y + step * 0.8));
        }
        return this;
    }

    /// <summary>Rungs between two stiles, standing in the plane x, y and facing +z.</summary>
    public Form Ladder(double width, double height, int rungs, double radius = 0.016)
    {
        double w = width / 2;
        foreach (double x in new[] { -w, w }) Tube(radius, 0, (x, 0, 0), (x, height, 0));
        for (int i = 0; i < rungs; i++)
            Box((-w, height * (i + 0.5) / rungs - 0.012, -0.03), (w, height * (i + 0.5) / rungs + 0.012, 0.03), 0.004);
        return this;
    }

    /// <summary>A handrail of round tube with posts that go down by `drop` at every point.</summary>
    public Form Rail(double drop, params Point[] path)
    {
        Tube(0.017, 0.07, path);
        foreach (Point p in path) Tube(0.015, 0, p, (p.X, p.Y - drop, p.Z));
        return this;
    }

    /// <summary>A row of bolt heads from one point to another, standing out along `face`.</summary>
    public Form Bolts(Point from, Point to, int count, Point face, double radius = 0.012)
    {
        if (Coarse) return this;
        Vector3 proud = Vector3.Normalize(V(face)) * 0.012f;
        for (int i = 0; i < count; i++)
        {
            Vector3 p = Vector3.Lerp(V(from), V(to), count < 2 ? 0 : i / (count - 1f)), q = p + proud;
            Cylinder((p.X, p.Y, p.Z), (q.X, q.Y, q.Z), radius, 6, 0);
        }
        return this;
    }

    /// <summary>A ring of bolt heads or wheel nuts round the z axis.</summary>
    public Form BoltRing(double radius, int count, double z0, double z1, double size = 0.018)
    {
        for (int i = 0; i < count && !Coarse; i++)
        {
            var (sin, cos) = Math.SinCos(i * Math.Tau / count);
            Use(Paints.BareSteel).Cylinder((cos * radius, sin * radius, z0), (cos * radius, sin * radius, z1), size, 6, 0);
        }
        return this;
    }

    /// <summary>Yellow and black warning stripes on a flat strip in the plane x, y facing +z. They run on along its longer side.</summary>
    public Form HazardStripes(double width, double height)
    {
        bool isTall = height > width;
        double length = Math.Max(width, height), across = Math.Min(width, height);
        int count = Math.Max(2, (int)Math.Round(length / across));
        double step = length / count;
        Point At(double along, double share) =>
            isTall ? (width / 2 - share * across, along, 0) : (along - width / 2, share * across, 0);
        void Stripe(Finish colour, double low0, double low1, double high0, double high1) =>
            Use(colour).Pane(At(low0, 0), At(low1, 0), At(high1, 1), At(high0, 1));
        for (int i = 0; i < count; i++)
        {
            double from = i * step, middle = from + step / 2, to = from + step;
            Stripe(Paints.OstrinBlack, from, middle, middle, to);
            Stripe(Paints.OstrinYellow, middle, to, to, to);
            Stripe(Paints.OstrinYellow, from, from, from, middle);
        }
        return this;
    }

    /// <summary>A blade that lies on a windscreen between two points, and the arm that moves it, from its hub on the frame.</summary>
    public Form Wiper(Point hub, Point from, Point to)
    {
        Point middle = ((from.X + to.X) / 2 + 0.012, (from.Y + to.Y) / 2, (from.Z + to.Z) / 2);
        return Use(Paints.Plastic).Tube(0.009, 0, from, to).Tube(0.007, 0, hub, middle)
            .Box((hub.X - 0.02, hub.Y - 0.02, hub.Z - 0.02), (hub.X + 0.015, hub.Y + 0.02, hub.Z + 0.02), 0.006);
    }

    /// <summary>A mirror head on its arm.</summary>
    public Form Mirror(Point from, Point to, double width = 0.2, double height = 0.36)
    {
        Use(Paints.Plastic).Tube(0.012, 0.05, from, (to.X, (from.Y + to.Y) / 2, to.Z), to);
        return MirrorHead(to.X - 0.025, to.Y - height / 2, to.Y + height / 2, to.Z - width / 2, to.Z + width / 2, 0.055);
    }

    /// <summary>
    /// A shell with round corners that is smaller at its back, and the glass in its rim. `x` is the side that looks back.
    /// </summary>
    public Form MirrorHead(double x, double low, double high, double left, double right, double depth)
    {
        const double Proud = 0.004, Rim = 0.016; // nearer to the shell the glass would flicker from afar
        if (Coarse) return Box((x, low, left), (x + depth, high, right)).Use(Paints.MirrorGlass)
            .Pane((x - Proud, low, left), (x - Proud, low, right), (x - Proud, high, right), (x - Proud, high, left));
        double corner = 0.24 * Math.Min(right - left, high - low);
        Flat[] edge = Contour.Round(corner, 4, (left, low), (right, low), (right, high), (left, high));
        return Front(x, x + depth * 0.55, 0.010, edge).Front(x + depth * 0.5, x + depth, depth * 0.3, Contour.Shrink(0.012, edge))
            .MirrorGlass(x - Proud, low + Rim, high - Rim, left + Rim, right - Rim);
    }

    /// <summary>The glass of a mirror, which looks back. Whoever sits in the cab sees in it what is there.</summary>
    public Form MirrorGlass(double x, double low, double high, double left, double right) => Use(Paints.MirrorGlass)
        .Front(x, x + 0.003, 0, MirrorOutline(left, right, low, high)).Area(MirrorMark, (x, low, left), (x, high, right));

    /// <summary>The outline of a mirror's glass.</summary>
    public static Flat[] MirrorOutline(double left, double right, double low, double high) =>
        Contour.Round(0.2 * Math.Min(right - left, high - low), 3, (left, low), (right, low), (right, high), (left, high));
}
