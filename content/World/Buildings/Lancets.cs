using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>Pointed windows, doors and spires of churches. Walls are drawn in the plane x, y and face +z.</summary>
internal static class Lancets
{
    /// <summary>Height of a pointed arch over its width.</summary>
    private const double ArchRise = 0.866;

    /// <summary>How far frames stand out of the wall, so that the glass between them lies deep.</summary>
    private const double Proud = 0.34;

    /// <summary>Somebody lights the candles in the evening.</summary>
    private static readonly Finish glass = Paints.Window with { Glow = 5 / 255.0 };

    private static readonly Finish[] panes =
        [glass.Towards(ShopBlue, 0.7), glass.Towards(ShopRed, 0.3), glass.Towards(ShopGreen, 0.45), glass.Towards(ShopBlue, 0.3)];

    /// <summary>A window of leaded glass in a frame of stone. Wide ones are parted by mullions that carry a round light.</summary>
    public static void Window(Form f, double x, double sill, double width, double height, Finish stone)
    {
        if (f.Coarse)
        {
            Plain(f, x, sill, width, height, glass, stone);
            return;
        }
        f.Use(glass).Face(0.03, false, Arch(x, sill, width, height, 5));
        int lights = Math.Max(1, (int)Math.Round(width / 1.1));
        double each = width / lights, spring = sill + height - width * ArchRise;
        for (int i = 0; i < lights; i++)
            for (double y = sill; y < spring - 0.1; y += 1.1)
                f.Use(panes[(i * 3 + (int)(y * 2)) % panes.Length])
                    .Sheet(x - width / 2 + i * each, y, x - width / 2 + (i + 1) * each, Math.Min(y + 1.04, spring), 0.05);
        Frame(f.Use(stone), x, sill, width, height, 0.32);
        f.Ledge(x - width / 2 - 0.4, sill - 0.28, x + width / 2 + 0.4, sill, Proud + 0.12);
        if (lights == 1) return;
        for (int i = 1; i < lights; i++)
            f.Ledge(x - width / 2 + i * each - 0.07, sill, x - width / 2 + i * each + 0.07, spring + 0.1, 0.2);
        for (int i = 0; i < lights; i++)
            Band(f, Arch(x - width / 2 + (i + 0.5) * each, spring - 0.4, each, 0.4 + each * ArchRise, 3), 0.12, 0.2);
        Ring(f, x, spring + width * 0.44, width * 0.17, 0.13, 0.2, 12);
    }

    /// <summary>From afar: a dark opening in a flat frame, so far apart that neither flickers through the other.</summary>
    private static void Plain(Form f, double x, double sill, double width, double height, Finish opening, Finish stone) =>
        f.Use(stone).Face(0.12, false, Arch(x, sill - 0.3, width + 0.7, height + 0.75, 2)).Use(opening)
            .Face(0.24, false, Arch(x, sill, width, height, 2));

    /// <summary>Slats that let the sound of the bells out.</summary>
    public static void Louvres(Form f, double x, double sill, double width, double height, Finish stone)
    {
        if (f.Coarse)
        {
            Plain(f, x, sill, width, height, OstrinBlack, stone);
            return;
        }
        f.Use(OstrinBlack).Face(0.03, false, Arch(x, sill, width, height, 5));
        double spring = sill + height - width * ArchRise;
        f.Use(WoodDark);
        for (double y = sill + 0.2; y < spring + width * 0.4; y += 0.5)
        {
            double half = width / 2 - Math.Max(0, y - spring) * 0.45;
            f.Pane((x - half, y, 0.28), (x + half, y, 0.28), (x + half, y + 0.34, 0.06), (x - half, y + 0.34, 0.06));
        }
        Frame(f.Use(stone), x, sill, width, height, 0.3);
    }

    /// <summary>Two leaves of oak below arches that step back into the wall.</summary>
    public static void Portal(Form f, double x, double width, double height, Finish stone)
    {
        f.Use(WoodDark).Face(0.04, false, Arch(x, 0, width, height, f.Coarse ? 2 : 5));
        if (f.Coarse) return;
        double spring = height - width * ArchRise;
        f.Use(OstrinBlack).Sheet(x - 0.03, 0, x + 0.03, spring + width * 0.8, 0.05);
        foreach (double y in new[] { 0.5, spring - 0.3 })
            f.Sheet(x - width / 2 + 0.1, y, x - 0.15, y + 0.12, 0.05).Sheet(x + 0.15, y, x + width / 2 - 0.1, y + 0.12, 0.05);
        f.Use(FrameBronze);
        foreach (double side in new[] { -0.16, 0.16 }) f.Block((x + side - 0.02, 1, 0.04), (x + side + 0.02, 1.35, 0.14));
        for (int i = 0; i < 3; i++)
            Band(f.Use(stone.Lighter(i % 2 * -14)), Arch(x, 0, width + 0.36 + i * 0.72, height + 0.18 + i * 0.36, 6), 0.36, 0.3 + i * 0.3);
    }

    /// <summary>A wheel of small lights round the middle one.</summary>
    public static void Rose(Form f, double x, double y, double radius, Finish stone)
    {
        if (f.Coarse)
        {
            f.Use(stone).Face(0.12, false, Contour.Arc(x, y, radius + 0.45, 0, 360, 12)[1..]).Use(glass)
                .Face(0.24, false, Contour.Arc(x, y, radius, 0, 360, 12)[1..]).Use(stone);
            for (int i = 0; i < 3; i++)
            {
                var (sin, cos) = Math.SinCos(i * Math.PI / 3);
                f.Stripe((x - cos * radius, y - sin * radius), (x + cos * radius, y + sin * radius), 0.24, 0.34);
            }
            return;
        }
        f.Use(glass).Face(0.03, false, Contour.Arc(x, y, radius, 0, 360, 24)[1..]);
        const int Spokes = 12;
        for (int i = 0; i < Spokes; i++)
            f.Use(panes[i % panes.Length]).Face(0.05, false,
                [.. Contour.Arc(x, y, radius * 0.3, i * 30, i * 30 + 30, 2), .. Contour.Arc(x, y, radius, i * 30 + 30, i * 30, 3)]);
        Ring(f.Use(stone), x, y, radius + 0.2, 0.5, Proud, 24);
        Ring(f, x, y, radius * 0.3, 0.16, 0.22, 12);
        for (int i = 0; i < Spokes; i++)
        {
            var (sin, cos) = Math.SinCos(i * Math.Tau / Spokes);
            f.Side(0, 0.2, 0, Contour.Sheet(0.14, At(cos, sin, 0.3), At(cos, sin, 1)));
            var (sinHalf, cosHalf) = Math.SinCos((i + 0.5) * Math.Tau / Spokes);
            Flat small = At(cosHalf, sinHalf, 0.8);
            Ring(f, small.X, small.Y, radius * 0.16, 0.1, 0.2, 8);
        }

        Flat At(double cos, double sin, double share) => (x + cos * radius * share, y + sin * radius * share);
    }

    /// <summary>A clock with hands at ten past ten.</summary>
    public static void Clock(Form f, double x, double y, double radius)
    {
        // From afar its layers lie so far apart that none flickers through the next.
        double layer = f.Coarse ? 0.1 : 0.02, dial = 0.08 + layer;
        int sides = f.Coarse ? 12 : 24;
        f.Use(SignGold).Cylinder((x, y, 0), (x, y, 0.08), radius, sides, 0)
            .Use(OstrinBlack).Cylinder((x, y, 0), (x, y, dial), radius * 0.93, sides, 0).Use(SignGold);
        for (int hour = 0; hour < 12 && !f.Coarse; hour++)
        {
            var (sin, cos) = Math.SinCos(hour * Math.Tau / 12);
            Inlay(0.1, dial + layer, (cos * 0.72, sin * 0.72), (cos * 0.88, sin * 0.88));
        }
        Inlay(0.12, dial + layer * 1.5, (0, 0), (-0.42, 0.26));
        Inlay(0.08, dial + layer * 2, (0, 0), (0.66, 0.38));

        // A bar between two places of the dial, given in shares of its radius.
        void Inlay(double width, double proud, Flat from, Flat to) => f.Side(dial - 0.01, proud, 0,
            Contour.Sheet(width, (x + from.X * radius, y + from.Y * radius), (x + to.X * radius, y + to.Y * radius)));
    }

    /// <summary>A pointed roof of flat sides with a cross on its top.</summary>
    public static void Spire(Form f, Point foot, double height, double radius, int sides, Finish cover, double cross = 2)
    {
        f.Use(cover);
        for (int i = 0; i < sides; i++)
        {
            Point one = Rim(i - 0.5), two = Rim(i + 0.5), top = (foot.X, foot.Y + height, foot.Z);
            f.Pane(two, one, top, top);
        }
        f.At((foot.X, foot.Y + height, foot.Z), () => f.Use(BrennarYellow.On(SurfaceKind.Steel)).Beam((0, -0.3, 0), (0, cross, 0), 0.1)
            .Beam((-cross * 0.27, cross * 0.65, 0), (cross * 0.27, cross * 0.65, 0), 0.1));

        Point Rim(double at)
        {
            var (sin, cos) = Math.SinCos(at * Math.Tau / sides);
            double reach = radius / Math.Cos(Math.PI / sides);
            return (foot.X + cos * reach, foot.Y, foot.Z + sin * reach);
        }
    }

    /// <summary>A pointed arch over two posts, drawn from its left foot to its right one and back along the ground.</summary>
    private static Flat[] Arch(double x, double foot, double width, double height, int steps)
    {
        double spring = foot + height - width * ArchRise, left = x - width / 2, right = x + width / 2;
        return [(left, foot), (right, foot), .. Contour.Arc(left, spring, width, 0, 60, steps),
            .. Contour.Arc(right, spring, width, 120, 180, steps)[1..]];
    }

    private static void Frame(Form f, double x, double sill, double width, double height, double thick) =>
        Band(f, Arch(x, sill, width + thick, height + thick * 0.7, 5), thick, Proud);

    /// <summary>A moulding along an arch, but not along its foot.</summary>
    private static void Band(Form f, Flat[] arch, double thick, double proud) =>
        f.Side(0, proud, 0, Contour.Sheet(thick, [.. arch[1..], arch[0]]));

    private static void Ring(Form f, double x, double y, double radius, double thick, double proud, int steps)
    {
        for (int half = 0; half < 2; half++)
            f.Side(0, proud, 0, Contour.Sheet(thick, Contour.Arc(x, y, radius, half * 180, half * 180 + 180, steps / 2)));
    }
}
