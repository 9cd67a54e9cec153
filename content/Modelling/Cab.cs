namespace Kr.Content.Modelling;

/// <summary>The glass house that most machines carry, and the driver in it.</summary>
public static class Cab
{
    /// <summary>Marks of the foot of each front post, which faces its top.</summary>
    public const string LeftPost = "CabLeftPost", RightPost = "CabRightPost";

    /// <summary>Degrees up to which two panes are a single bent one. Between others runs a seam.</summary>
    private const double CurvedGlass = 15;

    /// <summary>Marks the lining of the roof.</summary>
    public const string Ceiling = "CabCeiling";

    /// <summary>Marks lines across the glass before the driver, at each edge and each bend of it.</summary>
    public const string Windscreen = "CabWindscreen";

    /// <summary>
    /// `side` is the cab seen from its right, starting behind at the floor and going round by the front; it reaches from z0 to z1.
    /// Glass begins at `sill`, and a door post stands at `post`.
    /// </summary>
    public static void Build(Form f, double z0, double z1, double sill, double post, Finish body, Finish roof, params Flat[] side)
    {
        Greenhouse(f, z0, z1, sill, post, body, side);
        double floor = side.Min(p => p.Y), top = side.Max(p => p.Y), rear = side.Min(p => p.X), front = side.Max(p => p.X);
        double floorEnd = side.Where(p => p.Y < floor + 0.01).Max(p => p.X);
        f.Use(body).Box((rear + 0.01, floor - 0.05, z0), (floorEnd + 0.02, floor + 0.04, z1), 0.015)
            .Box((rear + 0.03, floor, z0 + 0.03), (rear + 0.06, sill, z1 - 0.03), 0.01);

        if (!f.Coarse) f.Use(Paints.CabMat).Box((rear + 0.06, floor, z0 + 0.05), (floorEnd - 0.01, floor + 0.046, z1 - 0.05), 0.004);

        MarkPosts(f, z0, z1, (rear + front) / 2, side);

        Flat[] high = Array.FindAll(side, p => p.Y > top - 0.2);
        double roofRear = high.Min(p => p.X), roofFront = high.Max(p => p.X);
        f.Use(roof).Box((roofRear - 0.05, top - 0.035, z0 - 0.03), (roofFront + 0.10, top + 0.055, z1 + 0.03), 0.03)
            .Box((roofRear + 0.15, top + 0.05, z0 + 0.13), (roofFront - 0.15, top + 0.085, z1 - 0.13), 0.025);
        f.Use(Paints.CabRoof).Box((roofRear + 0.015, top - 0.057, z0 + 0.02), (roofFront + 0.02, top - 0.03, z1 - 0.02), 0.008)
            .Spot(Ceiling, ((roofRear + roofFront) / 2, top - 0.057, (z0 + z1) / 2));
        if (!f.Coarse) f.At((roofFront, top - 0.057, (z0 + z1) / 2), () => LineRoof(f, (z1 - z0) / 2 - 0.02));
    }

    /// <summary>A sun visor folded up before the driver, and the seams of the cloth round it. The roof's front is at the origin.</summary>
    private static void LineRoof(Form f, double half)
    {
        const double Seam = 0.003, Low = -0.002;
        double visor = Math.Min(0.36, half * 0.6);
        f.Use(Paints.CabSwitch).Box((-0.36 - Seam, Low, -half), (-0.36 + Seam, 0.002, half), 0)
            .BothSides(() => f.Box((-0.36, Low, visor + 0.08 - Seam), (-0.01, 0.002, visor + 0.08 + Seam), 0));
        f.Use(Paints.CabCushion).Box((-0.27, -0.012, -visor), (-0.05, 0.002, visor), 0.008);
        f.Use(Paints.CabSwitch).BothSides(() => f.Box((-0.055, -0.016, visor - 0.07), (-0.025, 0.002, visor - 0.03), 0.004));
    }

    /// <summary>The longest edge in front is the one beside the windscreen.</summary>
    private static void MarkPosts(Form f, double z0, double z1, double middle, Flat[] side)
    {
        const double Behind = 0.06, Inside = 0.07;
        var (low, high) = side.Select((from, i) => (From: from, To: side[(i + 1) % side.Length]))
            .Where(edge => edge.From.X > middle && edge.To.X > middle).MaxBy(static edge => Math.Abs(edge.To.Y - edge.From.Y));
        if (low.Y > high.Y) (low, high) = (high, low);
        foreach (var (name, z) in new[] { (LeftPost, z0 + Inside), (RightPost, z1 - Inside) })
        {
            f.Spot(name, (low.X - Behind, low.Y, z), towards: (high.X - Behind, high.Y, z));
            if (!f.Coarse) GrabRail(f, (low.X - Behind, low.Y), (high.X - Behind, high.Y), z);
        }
    }

    /// <summary>On a post, for climbing in: above what hangs there.</summary>
    private static void GrabRail(Form f, Flat low, Flat high, double z)
    {
        const double From = 0.66, To = 0.90, Away = 0.045;
        Point At(double share, double away) => (double.Lerp(low.X, high.X, share) - away, double.Lerp(low.Y, high.Y, share), z);
        f.Use(Paints.CabSwitch).Tube(0.011, 0.03, At(From, 0), At(From + 0.02, Away), At(To - 0.02, Away), At(To, 0));
    }

    /// <summary>Degrees between two lines of the outline.</summary>
    private static double Bend(Flat before, Flat here, Flat next)
    {
        double turn = Math.Atan2(next.Y - here.Y, next.X - here.X) - Math.Atan2(here.Y - before.Y, here.X - before.X);
        return Math.Abs(Math.IEEERemainder(double.RadiansToDegrees(turn), 360));
    }

    /// <summary>Only posts, doors and panes, without floor and roof.</summary>
    public static void Greenhouse(Form f, double z0, double z1, double sill, double post, Finish body, params Flat[] side)
    {
        double floor = side.Min(p => p.Y), top = side.Max(p => p.Y), rear = side.Min(p => p.X), front = side.Max(p => p.X);
        foreach (double z in new[] { z0, z1 }) Wall(f, z, z == z0 ? 1 : -1, sill, post, floor, top, rear, front, body, side);
        for (int i = 0; i < side.Length; i++)
        {
            Flat before = side[(i + side.Length - 1) % side.Length], here = side[i], next = side[(i + 1) % side.Length];
            double inwards = here.X < (rear + front) / 2 ? 0.02 : -0.02;
            if (IsPane(here, next)) CrossPane(f, z0, z1, here, next, inwards);
            if (IsPane(here, next) != IsPane(before, here)) Bar(f.Use(body), 0.028);
            else if (IsPane(here, next) && Bend(before, here, next) > CurvedGlass) Bar(f.Use(Paints.CabTrim), 0.013);

            void Bar(Form form, double radius) =>
                form.Tube(radius, 0, (here.X + inwards, here.Y, z0 + 0.03), (here.X + inwards, here.Y, z1 - 0.03));
        }
    }

    /// <summary>One side with its door; `inwards` is 1 or -1 along z.</summary>
    private static void Wall(Form f, double z, int inwards, double sill, double post, double floor, double top, double rear,
        double front, Finish body, Flat[] side)
    {
        const double Frame = 0.064;
        double inner = z + inwards * 0.06, outside = z - inwards * 0.02;
        Flat[] glass = Contour.Shrink(Frame * 0.7, side), ring = Contour.Shrink(Frame / 2, side);
        f.Use(body).Side(z, inner, 0.01, Contour.Sheet(Frame, [.. ring, ring[0], ring[1]]))
            .Side(z, inner, 0.008, (post - 0.035, floor + 0.05), (post + 0.035, floor + 0.05), (post + 0.035, top - 0.04),
                (post - 0.035, top - 0.04))
            .Box((rear + 0.06, sill - 0.03, z), (front - 0.1, sill + 0.02, inner), 0.006);
        bool hasDoorPanel = sill > floor + 0.12;
        if (hasDoorPanel) f.Side(z + (inner - z) * 0.2, inner, 0.006, Contour.Cut(sill, false, glass));
        if (!f.Coarse) Line(f.Use(Paints.CabTrim).Box((rear + 0.07, sill - 0.02, z + inwards * 0.024), (front - 0.09, sill + 0.026,
            inner + inwards * 0.010), 0.008), z, inwards, Contour.Sheet(Frame + 0.012, [.. ring, ring[0], ring[1]]),
            hasDoorPanel ? Contour.Cut(sill - 0.03, false, Contour.Shrink(0.03, glass)) : []);
        f.Use(Paints.Glass).Face(z + inwards * 0.02, inwards > 0, Contour.Cut(sill, true, glass));
        f.Use(Paints.Plastic).Box((post + 0.09, sill - 0.13, z), (post + 0.22, sill - 0.09, outside), 0.006);   // handle
    }

    /// <summary>What only whoever sits inside sees: rubber round the panes, and the lining of the door.</summary>
    private static void Line(Form f, double z, int inwards, Flat[] frame, Flat[] door)
    {
        double inner = z + inwards * 0.06;
        f.Use(Paints.CabTrim).Side(z + inwards * 0.012, inner + inwards * 0.008, 0.008, frame);
        if (door.Length == 0) return;
        f.Use(Paints.CabPanel).Side(inner, inner + inwards * 0.012, 0.006, Contour.Round(0.05, 3, door));
        DoorPull(f, inner + inwards * 0.012, inwards, door);
    }

    /// <summary>What the door is pulled shut with, the lever that opens it, and a pocket below them where there is room.</summary>
    private static void DoorPull(Form f, double z, int inwards, Flat[] door)
    {
        const double ForPocket = 0.36;
        double high = door.Max(static p => p.Y), low = door.Min(static p => p.Y), y = high - 0.075, proud = z + inwards * 0.042;
        double front = Math.Min(FrontOf(door, y), FrontOf(door, Math.Max(low, y - 0.26)));
        f.Use(Paints.CabTop).Side(z, z + inwards * 0.010, 0.005, Contour.Round(0.03, 3, (front - 0.50, y - 0.045),
            (front - 0.12, y - 0.045), (front - 0.12, y + 0.045), (front - 0.50, y + 0.045)));
        if (high - low > ForPocket) f.Side(z, z + inwards * 0.022, 0.010, Contour.Round(0.03, 3, (front - 0.52, y - 0.26),
            (front - 0.14, y - 0.26), (front - 0.14, y - 0.13), (front - 0.52, y - 0.09)));
        f.Use(Paints.CabSwitch).Box((front - 0.22, y - 0.015, z), (front - 0.15, y + 0.015, z + inwards * 0.020), 0.006)
            .Tube(0.011, 0.03, (front - 0.46, y, z), (front - 0.44, y, proud), (front - 0.28, y, proud), (front - 0.26, y, z));
    }

    /// <summary>How far an outline reaches forward at a height.</summary>
    private static double FrontOf(Flat[] outline, double height) =>
        Contour.Cut(height, above: true, outline).Where(p => p.Y < height + 0.001).Max(static p => p.X);

    /// <summary>An edge of the outline that stands steep enough for a pane between both sides.</summary>
    private static bool IsPane(Flat a, Flat b) => Math.Abs(b.Y - a.Y) >= 0.3 * Math.Abs(b.X - a.X);

    private static void CrossPane(Form f, double z0, double z1, Flat a, Flat b, double inwards)
    {
        double d = inwards, left = z0 + 0.05, right = z1 - 0.05;
        f.Use(Paints.Glass);
        if (inwards > 0) f.Pane((a.X + d, a.Y, left), (a.X + d, a.Y, right), (b.X + d, b.Y, right), (b.X + d, b.Y, left));
        else
        {
            f.Pane((a.X + d, a.Y, right), (a.X + d, a.Y, left), (b.X + d, b.Y, left), (b.X + d, b.Y, right));
            foreach (Flat edge in new[] { a, b }) f.Area(Windscreen, (edge.X + d, edge.Y, left), (edge.X + d, edge.Y, right));
        }
    }
}
