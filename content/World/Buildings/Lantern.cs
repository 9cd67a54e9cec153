using Kr.Content.Cargo;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// The concert hall at the head of the boulevard: a paper lantern of glass, thirty metres high, in a park with a lake. The street lies
/// towards +z.
/// </summary>
internal static class Lantern
{
    /// <summary>Height of a ring of glass, and where the crown stands.</summary>
    public const double Tier = 4.5, Top = Foot + 6 * Tier;

    /// <summary>The hall stands on steps.</summary>
    private const double Foot = 0.9;

    private const int Ribs = 24;

    /// <summary>The ribs that end over a way in: one from the avenue, one from the lake.</summary>
    private const int FromAvenue = 18, FromLake = 10;

    /// <summary>Metres by which the ribs stand out from the glass: they throw shadows on it.</summary>
    private const double RibsOut = 0.35;

    /// <summary>Metres from the middle to the glass, ring by ring: it swells like a lantern.</summary>
    private static readonly double[] reach = [14.5, 17.2, 18.4, 17.6, 15, 11];

    /// <summary>Panes like oiled paper, a colour for each ring from below. They shine after dark only.</summary>
    private static readonly Finish[] paper =
    [
        new(0xC08A48, SurfaceKind.Sign, 0.3), new(0x94502E, SurfaceKind.Sign, 0.18), new(0xA8683A, SurfaceKind.Sign, 0.22),
        new(0xB67C3C, SurfaceKind.Sign, 0.27), new(0xCFA66A, SurfaceKind.Sign, 0.36), new(0xC08A48, SurfaceKind.Sign, 0.3),
    ];

    private static readonly Finish wood = Larch, steel = FrameBronze, gold = SignGold;

    public static void Plinth(Form f)
    {
        for (int step = 0; step < 3; step++)
            f.Use(Limestone).Cylinder((0, -0.3, 0), (0, 0.3 * (step + 1), 0), 23 - step * 0.8, 48, 0.02);
        for (int way = 0; way < 4; way++) f.At((0, 0, 0), () => f.Solid((-8, 0, -19.5), (8, Foot, 19.5)), yaw: way * 45);
    }

    /// <summary>Curved ribs, before there is any glass.</summary>
    /// <param name="tiers">How many rings high.</param>
    public static void Frame(Form f, int tiers)
    {
        for (int rib = 0; rib < Ribs; rib++)
            f.At((0, 0, 0), () =>
            {
                for (int i = IsDoor(rib) ? 1 : 0; i < tiers; i++)
                    f.Use(steel).Beam((ReachAt(i) + RibsOut, HeightOf(i), 0), (ReachAt(i + 1) + RibsOut, HeightOf(i + 1), 0), 0.3, 0.8);
            }, yaw: rib * 360.0 / Ribs);
        for (int i = 0; i <= tiers; i++) Ring(f, i);
    }

    /// <summary>The hall inside, a body of wood like that of a cello.</summary>
    public static void Heart(Form f)
    {
        f.Use(wood).Lathe((0, Foot, 0), (0, 20, 0), f.Coarse ? 12 : 32, (0, 8.5), (3, 9.6), (9, 9.9), (14, 8.8), (17.5, 6.2), (18.6, 0));
        f.Solid((-8, Foot, -8), (8, 18, 8));
        f.Use(WindowLit);
        for (int i = 0; i < 8; i++) f.At((0, 0, 0), () => f.Block((9.55, Foot, -0.9), (9.75, Foot + 3.2, 0.9)), yaw: i * 45 + 22.5);
    }

    public static void Finished(Form f)
    {
        Steps(f);
        Hall(f);
    }

    /// <summary>What the hall stands on, with red carpets from its doors.</summary>
    public static void Steps(Form f)
    {
        Plinth(f);
        for (int step = 0; step < 3; step++) // a line of light below the edge of each step
            f.Use(Bulb).Cylinder((0, 0.3 * step + 0.2, 0), (0, 0.3 * step + 0.25, 0), 23.03 - step * 0.8, 48, 0);
        Carpet(f, FromAvenue);
        Carpet(f, FromLake);
    }

    /// <summary>All that stands on the steps.</summary>
    public static void Hall(Form f)
    {
        Heart(f);
        Frame(f, reach.Length);
        for (int tier = 0; tier < reach.Length; tier++) Glass(f, tier);
        for (int tier = 1; tier < reach.Length; tier++) Gallery(f, tier);
        foreach (int tier in new[] { 1, 3, 5 })
            for (int i = 0; i < 6; i++)
            {
                (double sin, double cos) = Math.SinCos(i * Math.Tau / 6);
                double out1 = ReachAt(tier) - 2.4;
                f.Use(Bulb).Box((out1 * cos - 0.2, HeightOf(tier) + 1, out1 * sin - 0.2),
                    (out1 * cos + 0.2, HeightOf(tier) + 1.4, out1 * sin + 0.2), 0.05)
                    .Light((out1 * cos, HeightOf(tier) + 1, out1 * sin));
            }
        f.Use(Copper).Cone((0, Top, 0), (0, Top + 1.2, 0), ReachAt(reach.Length), 2.4, Ribs, 0).Put(Goods.Crown, (0, Top + 1.2, 0))
            .Use(Bulb).Cylinder((0, Top + 1.3, 0), (0, Top + 3.6, 0), 0.5, 12, 0.1);
        Doors(f, FromAvenue);
        Doors(f, FromLake);
    }

    /// <summary>Lake, lime trees and lamps. The hall stands in the middle of it.</summary>
    public static void Park(Form f, double width, double depth)
    {
        double w = width / 2, d = depth / 2;
        f.Use(Flagstones).Block((-5, -0.2, 18), (5, 0.06, d)).Cylinder((0, -0.2, 0), (0, 0.05, 0), 27, 48, 0);
        Lake(f);
        Jetty(f);
        for (double z = 26; z < d - 2; z += 7)
            foreach (double x in new[] { -9, 9 })
            {
                bool hidesTheSeedling = x > 0 && z < 44;
                if (z > 34 && !hidesTheSeedling) Sites.Grounds.Tree(f, (x * 2.2, 0, z), 6);
                f.At((x * 0.72, 0.06, z + 3.5), () => TestTrack.Props.StreetLamp(f), yaw: x > 0 ? -90 : 90).Light((x * 0.55, 5.9, z + 3.5));
            }
        foreach (double x in new[] { -5.8, 5.8 })
            for (double z = 30; z < d - 4; z += 14) f.At((x, 0.06, z), () => Furniture.Bench(f), yaw: x > 0 ? -90 : 90);
        var dice = new Dice(37);
        for (int i = 0; i < 34; i++)
        {
            double turn = dice.Between(0, Math.Tau), far = dice.Between(33, 56), x = far * Math.Cos(turn), z = far * Math.Sin(turn);
            bool hidesTheHall = z > 12 && Math.Abs(x) < 30;
            if (Math.Abs(x) > w - 3 || Math.Abs(z) > d - 3 || hidesTheHall || x < -12 && z < -4) continue;
            Sites.Grounds.Tree(f, (x, 0, z), dice.Between(5, 9));
        }
        for (int i = 0; i < 28; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / 28);
            if (Math.Abs(cos) < 0.35 && sin > 0 || IsLake(29 * cos, 29 * sin, 1.5)) continue; // the way in
            Sites.Grounds.Bush(f, (29 * cos, 0, 29 * sin), 1.1 + i % 3 * 0.3, i % 2 == 0 ? BlossomPale : LeafLime);
        }
    }

    /// <summary>The last hole: a seedling, and the bench from which one sees it.</summary>
    public static void Seedling(Form f) => f.At((20, 0, 34), () =>
    {
        f.Put("Tree_Cargo", (0, Saplings.PLANTED, 0)).At((0, 0, 2.6), () => Furniture.Bench(f), yaw: 180)
            .At((-1.6, 0, 1.2), () => Lights.Lantern(f)).At((0.5, 0, 1.7), () => Lights.Flood(f, 3, 1.7));
        f.Use(WoodPale).SolidBlock((1, -0.2, -0.05), (1.08, 0.9, 0.03)).Use(FrameWhite).Block((0.7, 0.6, 0.03), (1.4, 0.95, 0.06))
            .Use(ShopGreen)
            .Words("WALNUT", (1.05, 0.78, 0.07), 0.14, 0.6);
    });

    public static readonly Flat LakeMiddle = (-32, -22);

    private const double LakeLong = 19, LakeWide = 15;

    /// <summary>Metres over the ground.</summary>
    public const double LakeLevel = 0.15;

    /// <summary>Whether there is water, or its edge so many metres away.</summary>
    public static bool IsLake(double x, double z, double margin = 0)
    {
        double along = (x - LakeMiddle.X) / LakeLong, across = (LakeMiddle.Y - z) / LakeWide;
        return double.Hypot(along, across) < Bay(Math.Atan2(across, along)) + margin / LakeWide;
    }

    /// <summary>How far the shore lies from the lake's middle, as a share of an oval's.</summary>
    private static double Bay(double turn) => 1 + 0.1 * Math.Sin(5 * turn) + 0.06 * Math.Cos(3 * turn);

    /// <summary>Its water touches the steps of the hall; everywhere else reeds, stones and grass grow down to it.</summary>
    private static void Lake(Form f)
    {
        const int Points = 84;
        Flat[] shore = Rim(0);
        f.Use(shingle).Top(-0.2, 0.12, 0, Rim(0.7)).Use(PondWater).Pool(LakeLevel, 1.6, shore);
        Flat[] bank = Rim(0.35), meadow = Rim(2.2);
        for (int i = 0; i < Points; i++)
        {
            Flat at = bank[i], behind = meadow[i];
            if (double.Hypot(at.X, at.Y) < 25) continue; // the steps
            int seed = i;
            if (i * 5 % 7 < 3) Gardening.Reeds(f, (at.X, 0, at.Y), 0.9, 13);
            else if (i * 5 % 7 < 5)
                f.At((at.X, 0, at.Y), () => Undergrowth.Lump(f, seed, seed % 3 == 0 ? Limestone : Rock, sharp: true, f.Coarse ? 2 : 4),
                    yaw: i * 47, scale: 0.7 + i * 7 % 5 * 0.16);
            else f.At((at.X, 0, at.Y), () => Undergrowth.Tuft(f, seed, 0.4, 9, GrassBlade), yaw: i * 67, scale: 2.2);
            if (i % 9 == 0 && double.Hypot(behind.X, behind.Y) > 30)
                Sites.Grounds.Bush(f, (behind.X, 0, behind.Y), 1.2 + i % 3 * 0.4, i % 2 == 0 ? LeafWillow : BlossomPale);
        }

        static Flat[] Rim(double wider) => [.. Enumerable.Range(0, Points).Select(i =>
        {
            double turn = i * Math.Tau / Points, far = Bay(turn);
            double along = (LakeLong * far + wider) * Math.Cos(turn), across = (LakeWide * far + wider) * Math.Sin(turn);
            return (Flat)(LakeMiddle.X + along, LakeMiddle.Y - across);
        })];
    }

    private static readonly Finish shingle = new(0x74694F, SurfaceKind.Earth);

    /// <summary>Metres from the ground to what guests walk on.</summary>
    public const double JettyDeck = 0.36;

    /// <summary>Builds with +z pointing from the hall's middle through its door to the lake.</summary>
    public static void TowardsLake(Form f, Action build) => f.At((0, 0, 0), build, yaw: DoorTurn(FromLake));

    /// <summary>From the lowest step out over the water, with lamps on its posts.</summary>
    private static void Jetty(Form f) => TowardsLake(f, () =>
    {
        const double Half = 1.7, Board = 0.24, Shore = 22.6, End = 31.5;
        f.Use(WoodDark).Block((-Half + 0.2, JettyDeck - 0.2, Shore), (Half - 0.2, JettyDeck - 0.05, End));
        for (double z = Shore; z < End && !f.Coarse; z += Board)
            f.Use(Larch.Lighter((int)(z * 10) * 7 % 5 * 4 - 8)).Block((-Half, JettyDeck - 0.05, z), (Half, JettyDeck, z + Board - 0.02));
        foreach (double x in new[] { -Half, Half })
            for (double z = 24.4; z < End; z += 3.4)
                f.Use(WoodDark).Cylinder((x, -0.3, z), (x, 1, z), 0.09, 8, 0.01).At((x, 1, z), () => Lights.Candle(f), scale: 1.5)
                    .Light((x, 1.4, z));
    });

    private static double ReachAt(int ring) =>
        ring == 0 ? reach[0] - 1.6 : ring == reach.Length ? reach[^1] - 3.4 : (reach[ring - 1] + reach[ring]) / 2;

    private static double HeightOf(int ring) => Foot + ring * Tier;

    /// <summary>A band of bronze with a thin golden edge that shines at night.</summary>
    private static void Ring(Form f, int ring)
    {
        double r = ReachAt(ring) + 0.25, y = HeightOf(ring);
        for (int i = 0; i < Ribs; i++)
            f.At((0, y, 0), () =>
            {
                double half = r * Math.Tan(Math.PI / Ribs) + 0.02;
                f.Use(steel).Block((r - 0.4, -0.16, -half), (r, 0.12, half)).Use(gold).Block((r, -0.03, -half), (r + 0.04, 0.03, half));
            }, yaw: (i + 0.5) * 360.0 / Ribs);
    }

    /// <summary>Round the hall on every storey, warmly lit: guests look out over the lake from here.</summary>
    private static void Gallery(Form f, int tier)
    {
        const double Deep = 3.6;
        double edge = ReachAt(tier) - 0.1, wall = Math.Min(edge, ReachAt(tier + 1)) - Deep, y = HeightOf(tier);
        f.Use(glowing.Lighter(-30))
            .Lathe((0, y - 0.14, 0), (0, y + 1, 0), Ribs, (0, wall - 0.5), (0, edge), (0.2, edge), (0.2, wall - 0.5)).Use(glowing)
            .Cylinder((0, y, 0), (0, y + Tier, 0), wall, Ribs, 0);
        for (int i = 0; i < Ribs; i++)
            f.At((0, y + 0.06, 0), () =>
            {
                bool hasDoor = i % 3 == 1;
                f.Use(hasDoor ? WoodDark : wood).Box((wall - 0.1, 0, -0.55), (wall + 0.06, 2.3, hasDoor ? 0.55 : -0.4), 0);
                double half = (edge - 0.3) * Math.Tan(Math.PI / Ribs);
                f.Use(gold).Beam((edge - 0.3, 1, -half), (edge - 0.3, 1, half), 0.05);
                bool hasGuest = (i * 5 + tier * 3) % 7 < 4;
                if (hasGuest) f.At((edge - 0.8, 0, 0.3 - i % 3 * 0.4), () => Figures.Stand(f, i * 3 + tier), yaw: 50 + i % 5 * 20);
            }, yaw: (i + 0.5) * 360.0 / Ribs);
    }

    /// <summary>Metres from a gallery's floor to the paper over it.</summary>
    private const double Open = 2.5;

    /// <summary>The wall behind the guests.</summary>
    private static readonly Finish glowing = new(0xC9904A, SurfaceKind.Sign, 0.2);

    private static bool IsDoor(int rib) => rib is FromAvenue or FromLake;

    /// <summary>Degrees by which +z is turned to point from the middle to a rib.</summary>
    private static double DoorTurn(int rib) => rib * 360.0 / Ribs + 90;

    /// <summary>Sheets of paper in a lattice of wood between the ribs, no two quite alike, and brightest near the lamps.</summary>
    private static void Glass(Form f, int tier)
    {
        const int Columns = 3;
        const double Bar = 0.07;
        double low = ReachAt(tier), high = ReachAt(tier + 1), y = HeightOf(tier), half = Math.Tan(Math.PI / Ribs);
        // Below the paper one looks into the galleries.
        double foot = tier == 0 ? 0.12 / Tier : Open / Tier, head = 1 - 0.16 / Tier;
        int rows = tier == 0 ? 4 : 2;
        for (int i = 0; i < Ribs; i++)
        {
            bool isDoor = tier == 0 && (IsDoor(i) || IsDoor(i + 1));
            if (isDoor) continue;
            int pane = i;
            f.At((0, y, 0), () =>
            {
                for (int row = 0; row < rows; row++)
                    for (int column = 0; column < Columns; column++)
                    {
                        Point a = At(column, row), b = At(column + 1, row), c = At(column + 1, row + 1), d = At(column, row + 1);
                        int lamp = column == 1 ? 10 : -6, sheet = (pane * 5 + row * 7 + column * 3) % 6 * 4 - 10;
                        f.Use(paper[tier].Lighter(lamp + sheet - row * 7)).Pane(b, a, d, c).Pane(a, b, c, d);
                    }
                if (f.Coarse) return;
                f.Use(WoodDark);
                for (int row = tier == 0 ? 1 : 0; row < rows; row++) f.Beam(At(0, row, Bar / 2), At(Columns, row, Bar / 2), Bar);
                for (int column = 1; column < Columns; column++) f.Beam(At(column, 0, Bar / 2), At(column, rows, Bar / 2), Bar);
            }, yaw: (i + 0.5) * 360.0 / Ribs);
        }

        Point At(int column, int row, double outwards = 0)
        {
            double share = double.Lerp(foot, head, (double)row / rows), away = double.Lerp(low, high, share);
            return (away + outwards, share * Tier, away * half * (1 - 2.0 * column / Columns));
        }
    }

    /// <summary>
    /// A way in, as wide as two panes: its doors stand open on a lit foyer, and the name shines on the canopy.
    /// </summary>
    private static void Doors(Form f, int rib) => f.At((0, 0, 0), () => f.At((0, Foot, ReachAt(0) + 0.4), () =>
    {
        const double Half = 3.4, Head = Tier - 0.2, Leaf = 1.7, High = 3.2;
        Foyer(f);
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(steel).Block((side * Half - 0.2, 0, -0.3), (side * Half + 0.2, Head, 0.3))
                .Block((side * Leaf - 0.1, 0, -0.15), (side * Leaf + 0.1, High, 0.15));
            f.Use(wood).Block((side * (Leaf - 0.06) - 0.04, 0, 0.1), (side * (Leaf - 0.06) + 0.04, High - 0.05, 1.7)).Use(gold)
                .Beam((side * (Leaf - 0.14), 0.9, 1.5), (side * (Leaf - 0.14), 1.7, 1.5), 0.05);
            // Beside the doors hangs paper, too.
            double from = Math.Min(side * Leaf, side * Half), to = Math.Max(side * Leaf, side * Half);
            f.Use(paper[4]).Block((from, 0.1, -0.04), (to, High, 0.04)).Use(WoodDark);
            for (double y = 0.1; y < High; y += 0.76) f.Beam((from, y, 0.06), (to, y, 0.06), 0.06);
            f.Beam(((from + to) / 2, 0, 0.06), ((from + to) / 2, High, 0.06), 0.06);
            // Up to the ribs, which lean outwards.
            Point inner = (side * Half, 0, 0), top = (side * (Half + 0.1), Head, 0), outer = (side * (Half + 0.7), Head, 2.6);
            f.Use(wood).Pane(inner, top, outer, outer).Pane(outer, outer, top, inner);
        }
        f.Use(steel).Block((-Half, High, -0.2), (Half, High + 0.16, 0.2)).Use(paper[1])
            .Block((-Half, High + 0.1, -0.04), (Half, Head, 0.04))
            .Use(wood).Block((-Half - 0.6, Head, -0.2), (Half + 0.6, Head + 0.08, 2.6));
        Canopy(f);
    }), yaw: DoorTurn(rib));

    /// <summary>From a way in down the steps.</summary>
    private static void Carpet(Form f, int rib) => f.At((0, 0, 0), () => f.At((0, Foot, ReachAt(0) + 0.4), () =>
    {
        f.Use(ShopRed.On(SurfaceKind.Cloth));
        double[] edges = [-3, 8.12, 8.92, 9.72, 13];
        for (int step = 0; step < edges.Length - 1; step++)
            f.Block((-1.4, -0.32 * step - 0.2, edges[step]), (1.4, 0.03 - 0.3 * step + (step == 3 ? 0.06 : 0), edges[step + 1]));
    }), yaw: DoorTurn(rib));

    /// <summary>What one sees through the open doors.</summary>
    private static void Foyer(Form f)
    {
        f.Use(glowing.Lighter(20)).Block((-3.6, 0, -3.2), (3.6, 4.3, -3.1)).Use(gold);
        foreach (double x in new[] { -2.4, -1.2, 1.2, 2.4 }) f.Block((x - 0.06, 0, -3.1), (x + 0.06, 4.3, -3.02));
        f.Use(FrameBronze).Beam((0, 3.3, -1.5), (0, 4.4, -1.5), 0.04).Use(Bulb);
        for (int i = 0; i < 10; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / 10);
            f.Cylinder((0.8 * cos, 2.95, 0.8 * sin - 1.5), (0.8 * cos, 3.15, 0.8 * sin - 1.5), 0.07, 6, 0);
        }
        f.Light((0, 2.9, -1.2));
    }

    /// <summary>Spread like a fan over the steps.</summary>
    private static void Canopy(Form f)
    {
        const double Near = 2.6, Far = 7.4, Low = 4.35, High = 5.2;
        const int Folds = 4;
        for (int i = -Folds; i <= Folds; i++)
        {
            Point a = (i * 1.1 - 0.55, High, Far), b = (i * 1.1 + 0.55, High, Far), c = (i * 0.82 + 0.41, Low, Near),
                d = (i * 0.82 - 0.41, Low, Near);
            f.Use(i % 2 == 0 ? Copper : gold.On(SurfaceKind.Chrome) with { Glow = 0 }).Pane(a, b, c, d)
                .Use(wood).Pane(Below(b), Below(a), Below(d), Below(c));
        }
        foreach (double x in new[] { -4.6, 4.6 }) f.Use(steel).SolidBlock((x - 0.14, -0.1, Far - 0.5), (x + 0.14, High - 0.1, Far - 0.2));
        f.Use(steel).Block((-5, High - 0.1, Far - 0.06), (5, High + 0.16, Far + 0.06)).Use(Bulb)
            .Block((-5, High - 0.16, Far), (5, High - 0.1, Far + 0.08)).Light((-2.6, High - 0.4, 5)).Light((2.6, High - 0.4, 5));
        f.Use(FrameDark).Block((-4.3, High + 0.16, Far - 0.1), (4.3, High + 1.4, Far - 0.04)).Use(gold)
            .Words("LANTERN", (0, High + 0.78, Far), 1.05, 8.2);

        static Point Below(Point p) => (p.X, p.Y - 0.06, p.Z);
    }
}
