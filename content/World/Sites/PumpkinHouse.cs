using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>What grew where the tar had lain: so large that the children have moved in. Its door looks along +z.</summary>
internal static class PumpkinHouse
{
    private const double Radius = 2.5, High = 3.4;

    private static readonly Finish skin = new(0xC86420, SurfaceKind.Plastic), flesh = new(0xD89A48, SurfaceKind.Cloth),
        stalk = new(0x6E7442, SurfaceKind.Bark), lit = new(0xE09038, SurfaceKind.Sign, 0.16),
        curtain = new(0xC8BCA0, SurfaceKind.Sign, 0.08);

    /// <summary>Seconds of the film after which it moves out, and is there; and until it has been talked into coming back.</summary>
    public const double Leaves = 6.7, Arrives = 9.4, Back = 60;

    public static void Build(Form f)
    {
        f.Solid((-1.9, 0, -1.9), (1.9, High, 1.9));
        f.At((0, Middle, 0), () => f.Moving(static seconds => (Rolled(seconds), Turn.About(Vector3.UnitZ, -(float)Angle(seconds))),
            static house => house.At((0, -Middle, 0), () => House(house)))
                .Moving(static seconds => (Rolled(seconds) * new Vector3(1, 1.6f, 1), Quaternion.Identity),
            static top => top.At((0, High * 0.955 - Middle, 0), () => OnTop(top))));
        Porch(f);
        for (int i = 0; i < 13; i++)
        {
            double turn = 40 + i * 23.5; // the way to the door stays free
            f.At((0, 0, 0), () => f.At((0, 0, 2.1 + i % 3 * 0.2), () =>
                Undergrowth.Bush(f, i, 1.3, 0.6 + i % 2 * 0.2, f.Coarse ? 5 : 34, i % 3 == 0 ? LeafLime : LeafOak)), yaw: turn);
        }
        f.At((-1.75, 0, 2.75), () => Boards.Chalked(f, "PLOT 1", "SOLD", "TO A", "PUMPKIN"), yaw: 12, scale: 1.15);
    }

    private static void House(Form f)
    {
        const int Ribs = 14;
        Pumpkin(f, Radius, High, Ribs, f.Coarse ? 2 : 8, f.Coarse ? 8 : 18);
        foreach (int side in new[] { -1, 1 }) f.At((0, 1.72, 0), () => Window(f, Radius + 0.02, 0.44), yaw: side * 46);
        f.At((0, 2.66, 0), () => Window(f, Radius * 0.92, 0.26));
        Chimney(f);
        foreach (var (x, z) in new[] { (-0.5, 0.5), (-0.9, 0.9), (0.3, -0.6), (-1.4, 1) }) // its vine has come along
            f.At((x, High * 0.9 - 0.1 * (x * x + z * z), z), () =>
                Undergrowth.Bush(f, (int)(x * 9), 0.8, 0.45, f.Coarse ? 4 : 30, LeafLime));
    }

    /// <summary>Whoever sat on the roof has to run, to stay there.</summary>
    private static void OnTop(Form f) => f.Moving(Motions.Between(double.MinValue, Leaves + 0.2),
            static sits => Figures.ChildOnBoard(sits, 2, 0))
        .Moving(Motions.Between(Leaves + 0.2, Arrives), static runs => runs.At((0, 0, 0), () => Figures.RunningChildOn(runs, 2), yaw: -90),
            Figures.RunningStride).Moving(Motions.Between(Arrives, double.MaxValue), static stays => Figures.CheeringChild(stays, 2));

    private const double Middle = High / 2;

    /// <summary>Degrees by which it has turned over: it ends on its head.</summary>
    private static double Angle(double seconds)
    {
        double share = seconds < Back ? Math.Clamp((seconds - Leaves) / (Arrives - Leaves), 0, 1) : 0;
        return 180 * Motions.Eased(share);
    }

    /// <summary>Metres to the right and up. It is wider than high, so that it wobbles.</summary>
    private static Vector3 Rolled(double seconds)
    {
        const double Even = 2.05, Hollow = 0.25; // metres from its middle to the ground, on average, and how much its top is dented
        (double sin, double cos) = Math.SinCos(double.DegreesToRadians(Angle(seconds)));
        return new((float)(Even * double.DegreesToRadians(Angle(seconds))),
            (float)(Math.Sqrt(Math.Pow(Radius * sin, 2) + Math.Pow(Middle * cos, 2)) - Middle - Hollow * Angle(seconds) / 180), 0);
    }

    /// <summary>A large one as it lies by the way, so many metres from its middle to its side.</summary>
    public static void Prize(Form f, double radius)
    {
        if (f.Coarse) LittleThings.Pumpkin(f, radius / LittleThings.PumpkinRadius);
        else Pumpkin(f, radius, radius * 1.3, 10, 3, 9);
    }

    /// <summary>With so many ribs, each of so many strips, and so many rings from its stem to the ground.</summary>
    private static void Pumpkin(Form f, double radius, double high, int ribs, int strips, int rings)
    {
        const double Groove = 0.14, Dent = 0.1;
        int around = ribs * strips;
        Point[][] course = [.. Enumerable.Range(0, around + 1).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(-i * Math.Tau / around);
            double proud = 1 - Groove * (1 - Round(i));
            return Enumerable.Range(0, rings + 1).Select(j =>
            {
                double rise = Math.PI * (0.06 + 0.9 * j / rings), bulge = Math.Pow(Math.Sin(rise), 0.72), away = radius * bulge * proud;
                double dent = rise > 2 ? Dent * Math.Exp(-bulge * bulge * 9) : 0;
                return new Point(away * cos, high * (0.5 - 0.5 * Math.Cos(rise) - dent), away * sin);
            }).ToArray();
        })];
        f.Loft(course, (i, _) => skin.Lighter((int)(26 * Round(i + 0.5)) - 20));
        f.Use(stalk).Limb(f.Coarse ? 4 : 6, ((0, high * 0.84, 0), radius * 0.17), ((0, high * 1.02, 0), radius * 0.09),
            ((radius * 0.16, high * 1.13, radius * 0.05), radius * 0.075));

        // 0 between two ribs, 1 on top of one
        double Round(double strip) => Math.Sqrt(Math.Abs(Math.Sin(Math.PI * strip / strips)));
    }

    /// <summary>Round, and lit from within. The wall is at so many metres from the middle.</summary>
    private static void Window(Form f, double wall, double size)
    {
        f.Use(flesh).Lathe((0, 0, wall - 0.5), (0, 0, wall), f.Coarse ? 8 : 26, (0, size + 0.1), (0.56, size + 0.1), (0.6, size + 0.06),
            (0.6, size), (0.5, size));
        f.Use(lit).Face(wall + 0.02, false, Contour.Arc(0, 0, size, 0, 360, 22)[1..]);
        foreach (int side in new[] { -1, 1 })
            f.Use(curtain).Face(wall + 0.025, false, (side * size * 0.1, size * 0.98), (side * size * 0.7, size * 0.7),
                (side * size * 0.98, 0.05), (side * size * 0.88, -size * 0.44), (side * size * 0.7, size * 0.1));
        f.Use(FrameWhite).Box((-0.022, -size, wall + 0.02), (0.022, size, wall + 0.06), 0)
            .Box((-size, -0.022, wall + 0.02), (size, 0.022, wall + 0.06), 0);
    }

    /// <summary>An arch before the door, in which one can wait for an answer.</summary>
    private static void Porch(Form f)
    {
        const double Inner = 0.52, Outer = 0.66, Spring = 1.2, Front = Radius + 0.62, Back = Radius - 1.3;
        Flat[] outside = [(Outer, 0), .. Contour.Arc(0, Spring, Outer, 0, 180, 12), (-Outer, 0)];
        Flat[] inside = [(-Inner, 0), .. Contour.Arc(0, Spring, Inner, 180, 0, 12), (Inner, 0)];
        f.Use(flesh.Lighter(-18)).Side(Back, Front, 0.02, [.. outside, .. inside]);
        f.Use(lit).Face(Radius + 0.03, false, [(-Inner, 0.1), (Inner, 0.1), .. Contour.Arc(0, Spring, Inner, 0, 180, 12)]);
        Hall(f);
        f.Use(Larch).Block((-0.9, 0, Back), (0.9, 0.12, Front + 0.5)).Use(ShopGreen.Lighter(20).On(SurfaceKind.Wood));
        f.At((Outer, 0.12, Front), () =>
        {
            Flat[] leaf = [(0, 0), (2 * Inner, 0), .. Contour.Arc(Inner, Spring - 0.12, Inner, 0, 180, 12)];
            f.Side(0, 0.06, 0.01, leaf).Use(Brass).Cylinder((0.9, 0.85, 0.06), (0.9, 0.85, 0.12), 0.035, 8, 0.01);
        }, yaw: -24);
        f.Use(ShopBlue).Box((-0.17, Spring + Outer - 0.03, Front - 0.1), (0.17, Spring + Outer + 0.31, Front - 0.05), 0.01).Use(FrameWhite)
            .Words("1", (0, Spring + Outer + 0.14, Front - 0.045), 0.24);
        f.At((0.05, 0.12, Front - 0.15), () => Surprises.Reacts(f, Leaves + 0.5, static greets => Figures.CheeringChild(greets, 0),
            static stays => Figures.StartledChild(stays, 0)))
            .At((0, Spring + Inner, Front - 0.2), () => Lights.Hanging(f, 0.02));
        foreach (int side in new[] { -1, 1 })
            f.At((side * 1.15, 0.05, Front + 0.1), () => LittleThings.Pumpkin(f));
    }

    /// <summary>What one sees through the door: panels, a shelf with jars, and a picture of an ancestor.</summary>
    private static void Hall(Form f)
    {
        const double Wall = Radius + 0.035;
        if (f.Coarse) return;
        f.Use(lit.Lighter(-70) with { Glow = 0.05 }).Sheet(-0.52, 0.1, 0.52, 0.72, Wall).Use(WoodDark)
            .Sheet(-0.52, 0.72, 0.52, 0.76, Wall + 0.004).Block((-0.46, 1.12, Wall), (-0.06, 1.15, Wall + 0.12))
            .Box((0.1, 1, Wall), (0.42, 1.36, Wall + 0.03), 0);
        f.Use(FrameWhite).Sheet(0.13, 1.03, 0.39, 1.33, Wall + 0.034).Use(skin)
            .Face(Wall + 0.037, false, Contour.Arc(0.26, 1.16, 0.09, 0, 360, 14)[1..]);
        for (int i = 0; i < 3; i++)
            f.At((i * 0.12 - 0.38, 1.15, Wall + 0.06), () =>
                f.Use(i == 1 ? ShopRed : skin).Cylinder((0, 0, 0), (0, 0.13 + i % 2 * 0.04, 0), 0.045, 8, 0));
    }

    private static void Chimney(Form f) => f.At((-1.1, High, -0.5), () => f.Use(Zinc.On(SurfaceKind.Steel))
        .Cylinder((0, -0.7, 0), (0, 0.75, 0), 0.12, 12, 0).Beam((0, 0.7, 0), (0, 0.9, 0), 0.03)
        .Cone((0, 0.85, 0), (0, 1, 0), 0.22, 0.02, 12, 0));
}
