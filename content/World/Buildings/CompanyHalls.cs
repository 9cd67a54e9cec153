using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>The old halls that the company leases, one in each town. Their gables look at the street, and their gates stand open.</summary>
internal static class CompanyHalls
{
    private const double Half = 5.6, Deep = 4.3, Eaves = 4.4, Ridge = 7.6, Thick = 0.35;

    /// <summary>Where barrels were made until ships no longer wanted any.</summary>
    public static void Cooperage(Form f)
    {
        const double Gate = 2.1, Spring = 1.9;
        Shell(f, BrickOld, TileSlate, Gate, Spring, 0);
        Sign(f, CraneBlue, "COOPER'S WHARF", 4.5);
        Hoist(f);
        foreach (int side in new[] { -1, 1 })
        {
            f.At((side * (Gate + 1.1), 0, Deep), () => Leaf(f, CraneBlue.On(SurfaceKind.Wood), 1.05, 2.9));
            f.At((side * 4.6, 0, Deep + 0.55), () => Barrels(f, side + 2));
        }
        foreach (var (x, y) in new[] { (-4, 0.8), (-2.3, 0.8), (-3.15, 2.2) }) f.At((x, y, -3.7), () => Cask(f));
        Barrels(f, (2.2, 0, -2.9), 4);
        f.At((-0.3, 0, -1.7), () => YardThings.Workbench(f));
        f.At((1.3, 0, 2.2), () => LittleThings.Barrel(f));
        Staff.Put(f, static people => people.At((-0.2, 0, -0.6), () => Figures.Labourer(people, 2), yaw: 178)
            .At((0.7, 0, 2.6), () => Figures.Labourer(people, 4), yaw: 120)
            .At((-3.6, 0, Deep + 1.5), () => Figures.Talk(people, 5), yaw: 60)
            .At((-2.6, 0, Deep + 1.8), () => Figures.Point(people, 12), yaw: -50));
    }

    /// <summary>Where the last steam engine dreams on.</summary>
    public static void EngineHouse(Form f)
    {
        const double Gate = 1.85, Spring = 2.5, Aside = 2.45;
        Shell(f, BrickRed, TileSlate, Gate, Spring, Aside);
        Sign(f, ShopGreen, "THE ENGINE SHED", 4.75);
        f.Use(SignGold).Lathe((0, 6.35, Deep), (0, 6.35, 9), 24, (0, 0.42), (0.08, 0.42), (0.08, 0.56), (0, 0.56)).Use(WindowInUse)
            .Cylinder((0, 6.35, Deep), (0, 6.35, Deep + 0.03), 0.43, 24, 0).Use(FrameWhite)
            .Beam((-0.42, 6.35, Deep + 0.04), (0.42, 6.35, Deep + 0.04), 0.05).Beam((0, 5.93, Deep + 0.04), (0, 6.77, Deep + 0.04), 0.05);
        f.Use(WornSteel);
        foreach (double x in new[] { -0.72, 0.72 }) f.Beam((x - Aside, 0.02, -Deep + 0.5), (x - Aside, 0.02, Deep + 1.2), 0.07, 0.08);
        f.At((-Aside, 0.06, 1.1), () => TankEngine(f));
        f.At((Aside, 0, -3.2), () => YardThings.Workbench(f));
        Staff.Put(f, static people => people.At((Aside + 0.4, 0, -2.2), () => Figures.Labourer(people, 5), yaw: 176)
            .At((Aside - 1.9, 0, 2.4), () => Figures.Labourer(people, 1), yaw: -84)
            .At((-0.1, 0, Deep + 1.6), () => Figures.Point(people, 9), yaw: 215)
            .At((0.7, 0, Deep + 1.8), () => Figures.Child(people, 1), yaw: 225));
        f.At((4.4, 0, -0.6), () => YardThings.Drums(f), yaw: 90);
        f.At((Aside, 2.3, Thick - Deep + 0.03), () => Boards.OnWall(f, ShopRed, KobbinCream, "MIND THE DREAMS", 3.6, 0.62));
        foreach (double x in new[] { 0.9, 4.1 }) f.At((x, 0, 0.4 - Deep + 0.5), () => Locker(f));
        foreach (int side in new[] { -1, 1 }) f.At((side * 5, 0, Deep + 0.6), () => Furniture.Planter(f, side + 3));
    }

    private static void Locker(Form f)
    {
        f.Use(CraneBlue).SolidBlock((-0.45, 0, -0.25), (0.45, 1.9, 0.25)).Use(CraneBlue.Lighter(-30));
        foreach (double x in new[] { -0.43, 0.01 }) f.Box((x, 0.08, 0.25), (x + 0.42, 1.86, 0.27), 0.005);
    }

    /// <summary>Four walls, a roof and lamps.</summary>
    /// <param name="gate">Half of a gate's width, which is also the height of its arch.</param>
    /// <param name="spring">Where the arch begins.</param>
    /// <param name="aside">Metres from the middle to each of two gates; without it there is one.</param>
    private static void Shell(Form f, Finish wall, Finish cover, double gate, double spring, double aside)
    {
        double[] gates = aside > 0 ? [-aside, aside] : [0];
        Flat[] gable = [(Half, 0), (Half, Eaves), (0, Ridge), (-Half, Eaves), (-Half, 0)];
        Flat[] front = [.. gates.SelectMany(middle => Opening(middle, gate, spring)), .. gable];
        f.Use(wall).Side(Deep - Thick, Deep, 0, front).Side(-Deep, Thick - Deep, 0, gable)
            .SolidBlock((-Half, 0, Thick - Deep), (Thick - Half, Eaves, Deep - Thick))
            .SolidBlock((Half - Thick, 0, Thick - Deep), (Half, Eaves, Deep - Thick)).Solid((-Half, 0, -Deep), (Half, Eaves, Thick - Deep));
        double from = -Half;
        foreach (double middle in gates)
        {
            f.Solid((from, 0, Deep - Thick), (middle - gate, Eaves, Deep));
            from = middle + gate;
            Arch(f, middle, gate, spring);
            f.At((middle, Eaves + 0.1, 0), () => Lights.Hanging(f, 0.7));
        }
        f.Solid((from, 0, Deep - Thick), (Half, Eaves, Deep));
        Room(f);
        Roof(f, cover);
    }

    /// <summary>From its left foot over the arch to the right one.</summary>
    private static Flat[] Opening(double middle, double half, double spring) =>
        [(middle - half, 0), .. Contour.Arc(middle, spring, half, 180, 0, 14), (middle + half, 0)];

    /// <summary>Light stone round a gate.</summary>
    private static void Arch(Form f, double middle, double half, double spring)
    {
        const double Wide = 0.28, Proud = 0.07;
        f.Use(Sandstone.Lighter(16)).Side(Deep, Deep + Proud, 0, [.. Contour.Arc(middle, spring, half + Wide, 0, 180, 14),
            .. Contour.Arc(middle, spring, half, 180, 0, 14)]);
        foreach (int side in new[] { -1, 1 })
            f.Block((middle + side * half, 0, Deep), (middle + side * (half + Wide), spring, Deep + Proud));
        f.Box((middle - 0.2, spring + half - 0.04, Deep), (middle + 0.2, spring + half + 0.46, Deep + 0.13), 0.02);
    }

    /// <summary>Whitewashed, with a floor of concrete.</summary>
    private static void Room(Form f)
    {
        const double In = Half - Thick - 0.01, Back = Thick - Deep + 0.01;
        Finish paint = Lights.Through(PlasterIvory) with { Glow = 0.12f };
        f.Use(Concrete.Lighter(-52)).Block((-Half, -0.2, -Deep), (Half, 0.01, Deep)).Use(paint)
            .Side(Back, Back + 0.01, 0, (-In, 0), (In, 0), (In, Eaves), (0, Ridge - 0.2), (-In, Eaves))
            .Pane((-In, 0, Deep - Thick), (-In, 0, Back), (-In, Eaves, Back), (-In, Eaves, Deep - Thick))
            .Pane((In, 0, Back), (In, 0, Deep - Thick), (In, Eaves, Deep - Thick), (In, Eaves, Back));
        const double Dado = 1.3;
        f.Use(Lights.Through(ShopGreen) with { Glow = 0.1f }).Sheet(-In, 0, In, Dado, Back + 0.02)
            .Pane((0.01 - In, 0, Deep - Thick), (0.01 - In, 0, Back), (0.01 - In, Dado, Back), (0.01 - In, Dado, Deep - Thick))
            .Pane((In - 0.01, 0, Back), (In - 0.01, 0, Deep - Thick), (In - 0.01, Dado, Deep - Thick), (In - 0.01, Dado, Back));
        f.Use(WoodDark);
        foreach (double z in new[] { -2.4, 0, 2.4 }) f.Beam((-Half + Thick, Eaves, z), (Half - Thick, Eaves, z), 0.2, 0.26);
    }

    private static void Roof(Form f, Finish cover)
    {
        const double Over = 0.4, Fall = (Ridge - Eaves) / Half, Skin = 0.14;
        foreach (int side in new[] { -1, 1 })
        {
            double x = side * (Half + Over), y = Eaves - Over * Fall;
            Flat[] slope = side > 0 ? [(x, y), (x, y + Skin), (0, Ridge + Skin), (0, Ridge)]
                : [(0, Ridge), (0, Ridge + Skin), (x, y + Skin), (x, y)];
            f.Use(cover).Side(-Deep - Over, Deep + Over, 0, slope).Use(FrameWhite)
                .Beam((0, Ridge, Deep + Over + 0.02), (x, y, Deep + Over + 0.02), 0.06, 0.3);
        }
        f.Use(cover.Lighter(-12)).Box((-0.16, Ridge + 0.04, -Deep - Over), (0.16, Ridge + 0.24, Deep + Over), 0.04);
    }

    private static void Sign(Form f, Finish board, string words, double low)
    {
        const double Wide = 3.3, High = 0.72;
        f.At((0, low, Deep + 0.14), () =>
        {
            f.Use(board.On(SurfaceKind.Wood)).Box((-Wide, 0, 0), (Wide, High, 0.08), 0.015).Use(SignGold)
                .Words(words, (0, High / 2, 0.1), 0.46, 2 * Wide - 0.5);
            foreach (double x in new[] { -2, 2 }) f.At((x, High + 0.05, -0.1), () => Lights.OnWall(f));
        });
    }

    /// <summary>One of a gate's leaves, folded back against the wall.</summary>
    private static void Leaf(Form f, Finish paint, double half, double high)
    {
        f.Use(paint).Box((-half, 0.1, 0.08), (half, high, 0.14), 0).Use(FrameWhite);
        foreach (double y in new[] { 0.1, high / 2, high - 0.14 }) f.Block((-half, y, 0.14), (half, y + 0.14, 0.17));
        f.Beam((-half + 0.05, 0.2, 0.155), (half - 0.05, high / 2, 0.155), 0.03, 0.13)
            .Beam((-half + 0.05, high / 2 + 0.14, 0.155), (half - 0.05, high - 0.14, 0.155), 0.03, 0.13);
    }

    /// <summary>A beam over the gate, from which the last barrel has hung ever since.</summary>
    private static void Hoist(Form f)
    {
        const double High = 6.7, Out = 1.5;
        f.Use(WoodDark).Beam((0, High, Deep - 0.3), (0, High, Deep + Out), 0.2, 0.24)
            .Beam((0, High - 0.7, Deep), (0, High, Deep + 0.9), 0.12)
            .Use(FrameDark).Beam((0, High, Deep + Out - 0.2), (0, High - 0.55, Deep + Out - 0.2), 0.03);
        f.At((0, High - 1.5, Deep + Out - 0.2), () => LittleThings.Barrel(f));
    }

    /// <summary>As long as a man is high, on its side. Its head looks at the gate.</summary>
    private static void Cask(Form f)
    {
        const double Long = 1.7;
        f.Use(Larch.Lighter(-16)).Lathe((0, 0, 0), (0, 0, 9), f.Coarse ? 8 : 28, (0, 0), (0, 0.62), (Long / 2, 0.78), (Long, 0.62),
            (Long, 0.56), (Long - 0.06, 0.56), (Long - 0.06, 0)).Use(FrameDark);
        foreach (double z in new[] { 0.16, 0.5, Long - 0.58, Long - 0.24 })
        {
            double radius = 0.8 - 0.22 * Math.Pow(Math.Abs(z + 0.04 - Long / 2) / (Long / 2), 2);
            f.Cylinder((0, 0, z), (0, 0, z + 0.08), radius, f.Coarse ? 8 : 28, 0);
        }
        f.Use(Brass).Cylinder((0, -0.36, Long - 0.06), (0, -0.36, Long + 0.16), 0.035, 8, 0);
    }

    private static void Barrels(Form f, int seed) => Barrels(f, (0, 0, 0), seed);

    /// <summary>Three on the ground and one on top.</summary>
    private static void Barrels(Form f, Point at, int seed) => f.At(at, () =>
    {
        foreach (var (x, z) in new[] { (-0.36, 0.1), (0.36, 0.05), (0, -0.52) }) f.At((x, 0, z), () => LittleThings.Barrel(f));
        f.At((0.02, 0.9, -0.1), () => LittleThings.Barrel(f));
    }, yaw: seed * 47);

    /// <summary>A little engine with its water in tanks along the boiler, polished by people who have never seen it run.</summary>
    private static void TankEngine(Form f)
    {
        const double Boiler = 1.95, Front = 3.1, Cab = -2.2, Back = -4.6, Wide = 1.2;
        Finish green = ShopGreen.On(SurfaceKind.Lacquer), red = ShopRed.On(SurfaceKind.Lacquer);
        f.Solid((-Wide, 0, Back), (Wide, 3.4, Front + 0.5)).Use(FrameDark).Box((-0.95, 0.75, Back), (0.95, 1.15, Front), 0.02)
            .Use(red).Box((-Wide, 0.72, Front), (Wide, 1.2, Front + 0.12), 0.02);
        foreach (int side in new[] { -1, 1 })
        {
            foreach (double z in new[] { 2, 0.5, -1 })
                f.Use(red).Cylinder((side * 0.66, 0.58, z), (side * 0.8, 0.58, z), 0.5, f.Coarse ? 8 : 24, 0.02).Use(BareSteel)
                    .Lathe((side * 0.64, 0.58, z), (side * 9, 0.58, z), f.Coarse ? 8 : 24, (0, 0.48), (0, 0.58), (0.15, 0.56),
                        (0.15, 0.48));
            f.Use(BareSteel).Beam((side * 0.86, 0.45, -1), (side * 0.86, 0.45, 2), 0.05, 0.1).Use(green)
                .Box((side * 0.72, 1.2, Cab), (side * Wide, 2.2, 1.3), 0.05).Use(SignGold with { Glow = 0 });
            double skin = side * (Wide + 0.005);
            foreach (double y in new[] { 1.3, 2.07 }) f.Beam((skin, y, Cab + 0.1), (skin, y, 1.2), 0.01, 0.03);
            f.Use(FrameDark).Cylinder((side * 0.78, 0.96, Front + 0.1), (side * 0.78, 0.96, Front + 0.42), 0.09, 12, 0)
                .Use(BareSteel).Cylinder((side * 0.78, 0.96, Front + 0.42), (side * 0.78, 0.96, Front + 0.48), 0.21, 20, 0.02);
            f.At((side * 0.78, 1.2, Front + 0.06), () => Headlamp(f));
        }
        f.Use(green).Cylinder((0, Boiler, Cab), (0, Boiler, 2.1), 0.68, 28, 0).Use(Brass)
            .Lathe((0, Boiler, 2.02), (0, Boiler, 9), 28, (0, 0.68), (0, 0.71), (0.08, 0.71), (0.08, 0.68)).Use(FrameDark)
            .Cylinder((0, Boiler, 2.1), (0, Boiler, Front), 0.73, 28, 0.02)
            .Lathe((0, Boiler, Front), (0, Boiler, 9), 28, (0, 0.6), (0.07, 0.56), (0.12, 0.3), (0.13, 0))
            .Use(BareSteel).Beam((-0.2, Boiler - 0.1, Front + 0.15), (0.2, Boiler + 0.1, Front + 0.15), 0.04)
            .Use(FrameDark)
            .Lathe((0, 2.6, 2.6), (0, 9, 2.6), 20, (0, 0.3), (0.12, 0.2), (0.75, 0.23), (0.78, 0.3), (0.86, 0.29), (0.86, 0.2))
            .Use(Brass).Lathe((0, 2.58, 0.6), (0, 9, 0.6), 20, (0, 0.33), (0.1, 0.26), (0.3, 0.26), (0.44, 0.16), (0.48, 0));
        f.Use(green).Box((-Wide, 1.15, Back), (Wide, 2.2, Cab - 0.9), 0.03).Box((-Wide, 1.15, Cab - 0.08), (Wide, 3.1, Cab), 0.02)
            .Use(FrameDark).Front(-Wide - 0.1, Wide + 0.1, 0, (Back, 3.1), (Cab + 0.15, 3.1), (Cab + 0.15, 3.2), (Back, 3.2));
        f.Use(red).Box((-0.34, 0.8, Front + 0.12), (0.34, 1.12, Front + 0.14), 0).Use(SignGold)
            .Words("No 7", (0, 0.96, Front + 0.15), 0.24);
    }

    private static void Headlamp(Form f) => f.Use(Brass).Cylinder((0, 0.16, -0.12), (0, 0.16, 0.12), 0.14, 16, 0.01).Use(Bulb)
        .Cylinder((0, 0.16, 0.12), (0, 0.16, 0.13), 0.11, 16, 0);
}
