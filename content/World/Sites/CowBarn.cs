using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A timber-framed barn, 24 by 12 m and open to the yard, round a tractor that nobody may move. The street lies towards +z.
/// </summary>
internal static class CowBarn
{
    public const double Eaves = 4.6, Ridge = 7.2, Bay = 6;

    private const double Half = 12, Deep = 6, Overhang = 0.9;

    private static readonly double[] frames = [-12, -6, 0, 6, 12];

    /// <summary>The gate in the back wall, through which the cows go to grass, from the middle to either side and up.</summary>
    private const double Gate = 2.7, GateHigh = 3.15;

    /// <summary>Where hay is kept, out of the way: above the cows on either side of the gate.</summary>
    private const double Loft = 3.05, LoftDeep = 2.4;

    /// <summary>Boards below the roof, which the lamps and the straw light up after dark.</summary>
    private static readonly Finish lining = new Finish(0xA88C6C, Engine.SurfaceKind.Sign) with { Glow = 0.12 };

    /// <summary>Every spring the wall behind the cows is painted with it: it keeps flies away, and the barn light.</summary>
    private static readonly Finish limewash = new(0xD8D0BC, Engine.SurfaceKind.Wood);

    /// <summary>Before there is a roof.</summary>
    public static void WetYard(Form f)
    {
        f.Use(GardenSoil).Top(-0.1, 0.03, 0, Contour.Arc(-5, 1.5, 7.4, 0, 340, 18))
            .Top(-0.1, 0.025, 0, Contour.Arc(6, -1, 6.6, 0, 340, 18));
        Tractor(f);
        for (int i = 0; i < 6; i++)
        {
            double x = i * 3.6 - 10.5, z = i % 3 * 2.4 - 3.4;
            f.At((x, 0, z), () => Cattle.Cow(f, i + 20), yaw: i * 65);
        }
        f.Use(Window).Top(0, 0.04, 0, Contour.Arc(-6, 3.5, 2.2, 0, 340, 14)).Top(0, 0.04, 0, Contour.Arc(6.5, -1.5, 1.6, 0, 340, 12));
    }

    /// <summary>It died here, and here it stays.</summary>
    public static void Tractor(Form f) => AtTractor(f, () =>
    {
        Wreck(f);
        AroundTractor(f);
    });

    /// <summary>One day it runs again, and a cow takes it out into the yard. Then it goes back, for it stays.</summary>
    private static void Starts(Form f)
    {
        const double Leaves = 7.3, Stops = 9.1, Turns = 14, Home = 19;
        Func<double, Point> way = Motions.Curved((0.6, 0, 0.4), (3.7, 0, -0.98), (1.9, 0, 4.6), (0.1, 0, 9.1));
        f.Moving(Motions.Outing(Leaves, Stops, Turns, Home, way), static tractor =>
        {
            Wreck(tractor);
            tractor.At((-0.75, 1.33, 0), () => Cattle.Drive(tractor, 6)).Moving(Motions.Between(Leaves - 0.4, Home), static smoke =>
                smoke.At((0.95, 1.85, 0.14), () => Surprises.Steam(smoke, 1.1)));
        });
        AtTractor(f, () => AroundTractor(f));
    }

    private static void AtTractor(Form f, Action build) => f.At((0.6, 0, 0.4), build, yaw: 24);

    /// <summary>What has grown round it, and its room.</summary>
    private static void AroundTractor(Form f)
    {
        f.Solid((-1.7, 0, -1), (1.6, 1.7, 1));
        for (int i = 0; i < 5 && !f.Coarse; i++)
            Grounds.Bush(f, (i * 0.8 - 1.7, 0, i % 2 == 0 ? 1.05 : -1.05), 0.5, GrassDry);
    }

    private static void Wreck(Form f)
    {
        Finish red = DrovikRed.On(Engine.SurfaceKind.Rubber), rust = Rust;
        f.BothSides(() =>
        {
            f.At((-0.85, 0.78, 0.72), () => f.LuggedWheel(0.78, 0.42, red, new(14, 0.3)));
            f.At((1.15, 0.42, 0.62), () => f.RoadWheel(0.42, 0.2, red));
            f.Use(red).Side(0.5, 0.96, 0.03, (-1.75, 1.2), (-1.6, 1.2), (-1.35, 1.6), (-0.5, 1.66), (0, 1.3), (0.1, 1.36), (-0.45, 1.76),
                (-1.42, 1.7));
            f.Use(HeadLamp).Cylinder((1.52, 1.2, 0.26), (1.6, 1.2, 0.26), 0.09, 10, 0.01);
        });
        f.Use(rust).Box((-1.2, 0.55, -0.28), (1.3, 0.95, 0.28), 0.04).Use(red).Box((0.05, 0.9, -0.32), (1.5, 1.42, 0.32), 0.09)
            .Use(OstrinBlack).Box((1.48, 0.95, -0.24), (1.53, 1.36, 0.24), 0.01);
        f.Use(rust).Cylinder((0.95, 1.4, 0.14), (0.95, 2.1, 0.14), 0.035, 8, 0).Use(WornSteel)
            .Tube(0.02, 0, (0.05, 1.35, 0), (-0.25, 1.62, 0))
            .Lathe((-0.25, 1.62, 0), (-0.28, 1.655, 0), 16, (0, 0.17), (0.02, 0.2), (0.04, 0.17));
        f.Use(rust).Box((-0.95, 1.25, -0.24), (-0.55, 1.33, 0.24), 0.03).Box((-1, 1.3, -0.24), (-0.93, 1.62, 0.24), 0.03);
    }

    /// <summary>The frame, before which the rest of the barn waits on a deck.</summary>
    public static void Raised(Form f)
    {
        Posts(f);
        Deck(f);
    }

    /// <summary>Posts on stones, and the plates on them.</summary>
    private static void Posts(Form f)
    {
        foreach (double x in frames)
            foreach (double z in new[] { -Deep, 0, Deep })
            {
                if (x == 0 || z == 0 && Math.Abs(x) < Half) continue; // the tractor stands there, and one drives past it
                double top = z == 0 ? Ridge - 0.3 : Eaves;
                f.Use(Limestone).Block((x - 0.28, -0.1, z - 0.28), (x + 0.28, 0.35, z + 0.28)).Use(Timber)
                    .SolidBlock((x - 0.14, 0.35, z - 0.14), (x + 0.14, top, z + 0.14));
                foreach (int side in new[] { -1, 1 })
                    if (Math.Abs(x + side) < Half) f.Beam((x, top - 1.15, z), (x + side * 1.15, top, z), 0.13);
            }
        foreach (double z in new[] { -Deep, Deep }) // two bays wide, it has to be strong
            f.Block((-Bay, Eaves - 0.26, z - 0.14), (Bay, Eaves, z + 0.14));
        foreach (double x in frames[1..^1]) Truss(f, x);
        foreach (double z in new[] { -Deep, Deep }) f.Use(Timber)
            .Block((-Half - 0.2, Eaves, z - 0.14), (Half + 0.2, Eaves + 0.2, z + 0.14));
        f.Block((-Half, Ridge - 0.3, -0.14), (Half, Ridge - 0.06, 0.14));
    }

    /// <summary>It carries the ridge, so that nothing stands in the cows' way.</summary>
    private static void Truss(Form f, double x)
    {
        f.Use(Timber).Block((x - 0.1, Eaves - 0.02, -Deep), (x + 0.1, Eaves + 0.24, Deep))
            .Block((x - 0.1, Eaves + 0.2, -0.1), (x + 0.1, Ridge - 0.2, 0.1))
            .BothSides(() => f.Beam((x, Eaves + 0.3, 0.2), (x, HeightAt(2.9), 2.9), 0.13));
    }

    /// <summary>Scaffolding along the front, with a deck on which the roof waits.</summary>
    private static void Deck(Form f)
    {
        const double Near = Deep + 0.5, Far = Deep + 3.1, Top = Eaves;
        f.Use(WoodPale).SolidBlock((-6.4, Top - 0.1, Near), (6.4, Top, Far)).Use(Galvanised);
        foreach (double x in new[] { -6.3, -2.1, 2.1, 6.3 })
            foreach (double z in new[] { Near + 0.1, Far - 0.1 }) f.Beam((x, 0, z), (x, Top - 0.1, z), 0.07);
        foreach (double x in new[] { -6.3, 2.1 }) f.Beam((x, 0.3, Far - 0.1), (x + 4.2, Top - 0.3, Far - 0.1), 0.05);
    }

    /// <summary>The beams of both slopes.</summary>
    public static void Rafters(Form f)
    {
        f.Use(Timber);
        for (double x = -Half; x <= Half; x += 1.5)
            f.BothSides(() => f.Beam((x, Ridge, 0), (x, Eaves + 0.2 - Overhang * 0.4, Deep + Overhang), 0.1, 0.22));
        for (double z = 1; z < Deep + Overhang; z += 1.2)
            f.BothSides(() => f.Beam((-Half - 0.6, HeightAt(z) + 0.14, z), (Half + 0.6, HeightAt(z) + 0.14, z), 0.06, 0.08));
    }

    public static void Finished(Form f)
    {
        Starts(f);
        Posts(f);
        Rafters(f);
        f.Use(CladRed).BothSides(() => f.Front(-Half - 0.8, Half + 0.8, 0, (0, Ridge + 0.2), (0, Ridge + 0.26),
            (Deep + Overhang + 0.1, HeightAt(Deep + Overhang) + 0.26),
            (Deep + Overhang + 0.1, HeightAt(Deep + Overhang) + 0.2)));
        f.Use(lining).BothSides(() => f.Front(-Half - 0.7, Half + 0.7, 0, (0, Ridge + 0.15),
            (0, Ridge + 0.19), (Deep + Overhang, HeightAt(Deep + Overhang) + 0.19), (Deep + Overhang, HeightAt(Deep + Overhang) + 0.15)));
        Walls(f);
        f.Use(OldStone).Block((-Half - 0.3, -0.2, -Deep - 0.3), (Half + 0.3, 0.05, Deep + 0.6));
        Litter(f);
        foreach (var (from, to) in new[] { (-Half, -2.6), (3.6, Half) }) Rails(f, from, to);
        f.Shaded(0.8, () => BackWall(f));
        f.Shaded(0.85, () => Hayloft(f));
        // Most of them look over the rails, at whoever comes; some are on their way to grass.
        foreach (var (x, z, yaw, who) in new[] { (-10.4, 4.0, -96.0, 3), (-8.2, 3.6, -80, 4), (-5.6, 3.9, -62, 5), (-3.9, 3.8, -78, 8),
            (4.5, 3.9, -104, 6), (6.9, 3.7, -84, 7), (9.6, 4, -100, 9), (-2.2, -3.6, 70, 12), (1.4, -9.6, 24, 10), (-1.9, -10.6, 160, 11) })
            f.At((x, 0.05, z), () => Cattle.Cow(f, who), yaw: yaw);
        foreach (var (x, y) in new[] { (-9.5, 0.0), (-8, 0), (9.9, 0) }) f.At((x, y + 0.05, -4.6), () => Stores.Bale(f));
        Notice(f);
        Trim(f);
        Yard(f);
        Farmhands(f);
    }

    /// <summary>On two chains below the eaves, before the tractor.</summary>
    private static void Notice(Form f) => f.At((0.6, Eaves - 0.26, Deep + 0.02), () =>
    {
        const double Half = 1.95, Top = -0.18, Low = -0.94, Chain = 1.4;
        f.Use(ShopRed.On(Engine.SurfaceKind.Wood)).Box((-Half, Low, -0.03), (Half, Top, 0.03), 0.01).Use(FrameWhite)
            .Words("TRACTOR STAYS", (0, (Top + Low) / 2, 0.045), 0.46, 3.6).Use(FrameDark);
        foreach (double x in new[] { -Chain, Chain }) f.Beam((x, Top, 0), (x, 0, 0), 0.025);
    });

    /// <summary>Boards behind and beside the cows. In front the sides are low: the evening sun shines in.</summary>
    private static void Walls(Form f)
    {
        const double Low = 1.3;
        f.Use(limewash).Block((-Half + 0.04, GateHigh + 0.2, -Deep), (Half - 0.04, Eaves, -Deep + 0.02));
        foreach (int side in new[] { -1, 1 })
            f.Block((side > 0 ? Gate + 0.1 : 0.04 - Half, 0.3, -Deep),
                (side > 0 ? Half - 0.04 : -Gate - 0.1, GateHigh + 0.2, 0.02 - Deep));
        f.Shaded(0.8, () =>
        {
            foreach (int side in new[] { -1, 1 })
                f.Use(Larch).SolidBlock((side > 0 ? Gate : -Half, 0.3, -Deep - 0.06), (side > 0 ? Half : -Gate, Eaves, -Deep))
                    .Use(Timber).Block((side * Gate - 0.1, 0, -Deep - 0.12), (side * Gate + 0.1, GateHigh + 0.2, -Deep + 0.08));
            f.Use(Larch).Block((-Gate, GateHigh, -Deep - 0.06), (Gate, Eaves, -Deep)).Use(Timber)
                .Block((-Gate, GateHigh, -Deep - 0.1), (Gate, GateHigh + 0.2, -Deep + 0.06));
            foreach (double x in new[] { -Half, Half })
                f.Use(Larch).SolidBlock((x - 0.04, 0.3, -Deep), (x + 0.04, Low, Deep)).Block((x - 0.04, Low, -Deep), (x + 0.04, Eaves, 0));
        });
        foreach (int side in new[] { -1, 1 }) // the gate's leaves stand open
            f.At((side * Gate, 0.2, -Deep - 0.16), () => f.Use(ShopGreen.On(Engine.SurfaceKind.Wood)).Box((0, 0, -0.03), (2.4, 2.8, 0.03),
                0).Use(FrameWhite).Beam((0.1, 0.2, 0.04), (2.3, 2.6, 0.04), 0.12, 0.02), yaw: side > 0 ? 62 : 118);
    }

    /// <summary>Over the cows on either side: bales up to the roof, a ladder, and somebody who should have been home long ago.</summary>
    private static void Hayloft(Form f)
    {
        const double Edge = LoftDeep - Deep;
        foreach (int side in new[] { -1, 1 })
        {
            double from = side > 0 ? Gate + 0.3 : -Half + 0.1, to = side > 0 ? Half - 0.1 : -Gate - 0.3;
            f.Use(WoodPale).Block((from, Loft - 0.06, -Deep), (to, Loft, Edge)).Use(Timber)
                .Block((from, Loft - 0.28, Edge - 0.12), (to, Loft - 0.06, Edge + 0.04));
            for (double x = from + 0.6; x < to - 0.4; x += 1.06)
                for (int row = 0; row < 3; row++)
                {
                    int number = (int)(x * 3 + 90) + row;
                    if (row == 2 && number % 3 == 0) continue;
                    f.At((x + row % 2 * 0.2, Loft + row * 0.42, -Deep + 0.5 + number % 3 * 0.08), () => LittleThings.HayBale(f),
                        yaw: number % 5 * 3 - 6);
                }
            f.At((side * 3.5, 0.06, Edge + 0.1), () => LittleThings.Ladder(f, Loft + 0.7));
        }
        f.At((5.2, 0, Edge - 0.12), () => Figures.SittingChild(f, 7, Loft));
    }

    /// <summary>Along the open front, on posts of their own.</summary>
    private static void Rails(Form f, double from, double to)
    {
        const double Z = Deep - 0.42;
        f.Use(WoodPale);
        for (double y = 0.5; y < 1.4; y += 0.4) f.Beam((from, y, Z), (to, y, Z), 0.06, 0.12);
        f.Use(Timber);
        foreach (double x in Methods.Spread(to - from - 0.2, 2.1))
            f.Block(((from + to) / 2 + x - 0.08, 0, Z - 0.13), ((from + to) / 2 + x + 0.08, 1.5, Z - 0.03));
    }

    /// <summary>Behind the cows: a rack full of hay over a trough, tools, and a board for each cow that has won a prize.</summary>
    private static void BackWall(Form f) => f.At((0, 0, -Deep), () =>
    {
        f.Use(WoodDark).Box((3.6, 0.3, 0.1), (8.4, 0.75, 0.75), 0.02).Use(Straw).Box((3.7, 0.6, 0.2), (8.3, 0.86, 0.66), 0.08)
            .Front(3.7, 8.3, 0, (0.02, 1.1), (0.14, 1.1), (0.68, 1.95), (0.3, 2.15), (0.02, 2.05)).Use(Timber)
            .Beam((3.6, 2, 0.74), (8.4, 2, 0.74), 0.08).Beam((3.6, 1.05, 0.14), (8.4, 1.05, 0.14), 0.08);
        for (double x = 3.65; x < 8.4 && !f.Coarse; x += 0.3) f.Beam((x, 1.05, 0.16), (x, 2, 0.74), 0.035);
        foreach (var (x, name) in new[] { (-7.2, "DAISY"), (-4.4, "DUCHESS"), (5.4, "THUNDER") })
            f.At((x, 2.14, 0.8), () =>
            {
                f.Use(ShopGreen.On(Engine.SurfaceKind.Wood)).Box((-0.85, 0, 0), (0.85, 0.5, 0.05), 0.01).Use(FrameWhite)
                    .Words(name, (0, 0.25, 0.06), 0.3, 1.5);
                f.Use(ShopRed.Lighter(40)).Cylinder((1.06, 0.25, 0), (1.06, 0.25, 0.06), 0.18, 14, 0).Use(SignGold)
                    .Cylinder((1.06, 0.25, 0.05), (1.06, 0.25, 0.08), 0.1, 12, 0);
            });
        f.At((-5.7, 0, 0), () => Tools(f));
    });

    /// <summary>On pegs: forks, a shovel, a broom and a coil of rope.</summary>
    private static void Tools(Form f)
    {
        f.Use(Timber).Box((-1.6, 1.86, 0), (1.5, 1.98, 0.06), 0);
        for (int i = 0; i < 5; i++)
        {
            double x = i * 0.55 - 1.25;
            f.Use(WoodPale).Beam((x, 0.75, 0.12), (x, 1.95, 0.12), 0.04).Use(i % 2 == 0 ? FrameDark : ShopRed);
            if (i % 2 == 0)
                foreach (double tine in new[] { -0.1, 0, 0.1 }) f.Beam((x + tine, 0.4, 0.12), (x + tine, 0.75, 0.12), 0.025);
            else f.Box((x - 0.14, 0.42, 0.09), (x + 0.14, 0.78, 0.14), 0.02);
            if (i % 2 == 0) f.Beam((x - 0.12, 0.75, 0.12), (x + 0.12, 0.75, 0.12), 0.03);
        }
    }

    /// <summary>Straw on the floor, deeper where the cows lie.</summary>
    private static void Litter(Form f)
    {
        const int Stalks = 11000, Beds = 22;
        Finish litter = new(0x7C6A42, Engine.SurfaceKind.Earth);
        f.Use(litter).Block((-Half + 0.1, 0, -Deep + 0.1), (Half - 0.1, 0.06, Deep - 0.5));
        var dice = new Dice(17);
        for (int i = 0; i < Beds; i++) // trodden flat between them
        {
            double x = dice.Between(-Half + 1.6, Half - 1.6), z = dice.Between(-Deep + 1.2, Deep - 1.8), wide = dice.Between(0.7, 1.5);
            f.Use(litter.Lighter(i % 3 * 7)).Lathe((x, 0.02, z), (x, 1, z), 14, (0, wide), (0.06, wide * 0.7), (0.1, 0));
            Plants.Undergrowth.Stalks(f, (x - wide, z - wide), (x + wide, z + wide), 0.1, f.Coarse ? 0 : (int)(140 * wide), i);
        }
        Plants.Undergrowth.Stalks(f, (-Half + 0.3, -Deep + 0.3), (Half - 0.3, Deep - 0.7), 0.07, f.Coarse ? 500 : Stalks, 18);
    }

    /// <summary>White boards along the eaves, vents with a cow that knows the wind, and lamps under the roof.</summary>
    private static void Trim(Form f)
    {
        double edge = Deep + Overhang + 0.1, low = HeightAt(edge) + 0.14;
        f.Use(FrameWhite).BothSides(() => f.Box((-Half - 0.8, low, edge), (Half + 0.8, low + 0.2, edge + 0.05), 0));
        foreach (double x in new[] { -Half - 0.86, Half + 0.8 })
            f.BothSides(() => f.Front(x, x + 0.06, 0, (0, Ridge + 0.08), (0, Ridge + 0.3), (edge, low + 0.2), (edge, low)));
        foreach (double x in new[] { -6.0, 6 })
            f.At((x, Ridge + 0.1, 0), () =>
            {
                f.Use(FrameWhite).Box((-0.6, 0, -0.6), (0.6, 0.9, 0.6), 0).Use(CladRed);
                for (int side = 0; side < 4; side++) f.At((0, 0.9, 0), () =>
                    f.Pane((-0.8, 0, 0.8), (0.8, 0, 0.8), (0, 0.7, 0), (0, 0.7, 0)), yaw: side * 90);
            });
        f.Use(OstrinBlack).Beam((6, Ridge + 1.6, 0), (6, Ridge + 2.5, 0), 0.04)
            .At((6, Ridge + 2.1, 0), () => Cattle.Cow(f, 3), yaw: 30, scale: 0.42);
        foreach (double x in new[] { -9.0, -3, 3, 9 }) f.At((x, HeightAt(2.4), 2.4), () => Lights.Hanging(f, 2.2));
        foreach (double x in new[] { -7.5, -4.2, 4.2, 7.5 }) f.At((x, Loft - 0.06, -Deep + 1.5), () => Lights.Hanging(f, 0.2));
        foreach (double x in new[] { -2.4, 2.6 }) f.At((x, HeightAt(Deep + 0.7), Deep + 0.7), () => Lights.Hanging(f, 0.5));
        f.At((0.5, Ridge, 0.2), () => Lights.Hanging(f, 3.1)); // for the tractor
        foreach (double x in new[] { -Bay, Bay }) f.At((x, Eaves - 1.2, Deep + 0.14), () => Lights.OnWall(f));
    }

    /// <summary>Swept concrete, a trough, and milk that waits for the van.</summary>
    private static void Yard(Form f)
    {
        const double Front = 12.4;
        f.Use(Cobbles).Block((-Half - 0.3, -0.2, Deep + 0.6), (Half + 0.3, 0.045, Front));
        f.At((-19, 0, 8.4), () => Gardening.Vegetables(f, 4)).At((-14.2, 0, Front - 0.8), () => Props.PicketFence(f, 0.9));
        f.At((-8.2, 0.045, 10.8), () =>
        {
            f.Use(OldStone).SolidBlock((-1.4, 0, -0.45), (1.4, 0.62, 0.45)).Use(Window).Block((-1.28, 0.6, -0.33), (1.28, 0.63, 0.33));
            f.Use(FrameDark).Beam((0, 0, -0.6), (0, 1.3, -0.6), 0.12).Tube(0.03, 0.08, (0, 1.1, -0.6), (0, 1.1, -0.2), (0, 0.95, -0.2));
        });
        f.At((-5.9, 0.045, 10.9), () => Cattle.Cow(f, 8), yaw: 180);
        for (int i = 0; i < 5; i++)
            f.Use(Aluminium).Lathe((-11.2 + i * 0.45, 0.045, 7.4 + i % 2 * 0.3), (-11.2 + i * 0.45, 1, 7.4 + i % 2 * 0.3), 12, (0, 0.19),
                (0.45, 0.19), (0.58, 0.11), (0.7, 0.13), (0.72, 0));
        f.At((-6.8, 0.045, 7.6), () => LittleThings.HayBale(f), yaw: 12).At((-6.6, 0.465, 7.6), () => LittleThings.HayBale(f), yaw: 40)
            .At((-8, 0.045, 7.8), () => LittleThings.HayBale(f), yaw: 80);
        foreach (var (x, z) in new[] { (-14.8, -8.0), (15.4, -8.4), (18.6, 4) }) Grounds.Tree(f, (x, 0, z), 7.5);
        f.At((13.4, 0, 10.6), () => Gardening.Border(f, 8, 1.2, 5)).At((-22.4, 0, 11), () => Gardening.Border(f, 8, 1.2, 2));
        f.At((17.6, 0, 7), () => LittleThings.PicnicTable(f), yaw: 20);
        Dice dice = new(4);
        for (int i = 0; i < 4; i++)
            f.At((dice.Between(5.2, 7), 0.045, dice.Between(8.8, 10.8)), () =>
                Fowl.Hen(f, i % 3 == 0 ? ShopBrown.Lighter(24) : Linen, pecks: i % 2 == 0), yaw: i * 77);
    }

    private static void Farmhands(Form f)
    {
        f.At((3.5, 0.045, 7.7), () => Calf(f), yaw: -16);
        f.At((-1.5, 0.06, 1.7), () => Surprises.Reacts(f, 7.9, // it will run again, he has always said
            static works => works.At((0, 0, 0), () => Figures.Work(works, 10), yaw: 125),
            static cheers => cheers.At((0, 0, 0), () => Figures.Cheer(cheers, 10), yaw: 12)));
        f.At((-2, 0.045, 7.2), () => LittleThings.Dog(f, WoodPale.Lighter(10)), yaw: 100);
        f.At((-4.9, 0.045, 7.2), () => LittleThings.HayBale(f), yaw: 14)
            .At((-4.8, 0.045, 7.24), () => Figures.SittingChild(f, 2, 0.42), yaw: 30);
        f.At((-10.2, 0.045, 8.2), () => Figures.Work(f, 6), yaw: 195)
            .At((8.4, 0.045, 7.6), () => LittleThings.Wheelbarrow(f, ShopGreen), yaw: 150)
            .At((8.6, 0.045, 8.9), () => Figures.Walk(f, 11), yaw: 170);
        Gatherings.ComesRunning(f, 3, 4.6, 7.2, (-7.4, 0.045, 9.6), (-2.7, 0.045, 8.7)); // it wants to feed the calf, too
    }

    /// <summary>Three weeks old, and fed by hand.</summary>
    private static void Calf(Form f)
    {
        Cattle.Calf(f, 6);
        f.At((1.47, 0, 0.05), () => Figures.FeedingChild(f, 0), yaw: -90);
    }

    private static double HeightAt(double z) => Ridge - (Ridge - Eaves - 0.2) * z / Deep;
}
