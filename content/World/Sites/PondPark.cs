using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The ducks' pond: an island with a willow, a bridge to it, and benches where people bring bread. The street lies towards +z.
/// </summary>
internal static class PondPark
{
    private const double Water = 0.13, Shore = 6;

    /// <summary>
    /// A spit of land reaches so many metres into the pond, for the second tree was planted there before the pond had its final size.
    /// </summary>
    private const double SpitTurn = 2.57, SpitLength = 2.5, SpitBreadth = 0.3;

    /// <summary>Metres and degrees from the island to where its bridge ends.</summary>
    private const double BridgeEnd = 6.9, BridgeTurn = 24;

    /// <param name="island">What the player has left standing.</param>
    /// <param name="spit">Where the player has planted the second tree.</param>
    public static void Build(Form f, Point island, Point spit)
    {
        f.At(island, () =>
        {
            Pond(f);
            Island(f);
            Bridge(f);
            Ducks(f);
            Beach(f);
        });
        Paths(f, island);
        People(f);
        Planting(f);
        Gardening.Tree(f, spit, 3.8, Habit.Willow);
    }

    /// <summary>Metres from the island's middle to the water's edge.</summary>
    private static double Away(double turn)
    {
        double aside = (turn - SpitTurn) / SpitBreadth;
        return Shore + 0.55 * Math.Sin(2 * turn + 0.6) + 0.4 * Math.Sin(3 * turn) - SpitLength * Math.Exp(-aside * aside);
    }

    private static Point OnShore(double turn, double beyond = 0) =>
        ((Away(turn) + beyond) * Math.Cos(turn), 0, (Away(turn) + beyond) * 0.82 * Math.Sin(turn));

    private static void Pond(Form f)
    {
        const int Stones = 58;
        int corners = f.Coarse ? 16 : 40;
        Flat[] rim = [.. Enumerable.Range(0, corners).Select(i => OnShore(i * Math.Tau / corners)).Select(static p => new Flat(p.X, p.Z))];
        f.Use(PondWater).Pool(Water, 1.3, rim);
        for (int i = 0; i < Stones; i++)
        {
            double turn = i * Math.Tau / Stones, size = 0.34 + i * 7 % 5 * 0.06;
            bool isBeach = turn is > 0.85 and < 1.5;
            if (isBeach) continue;
            f.At(OnShore(turn), () => Undergrowth.Lump(f, i, i % 3 == 0 ? Limestone : Rock, sharp: true, f.Coarse ? 2 : 4), yaw: i * 47,
                scale: size + 0.25);
        }
        Shingle(f);
        foreach (double turn in new[] { 0.2, 2.5, 3.4, 4.9, 5.7 }) Gardening.Reeds(f, OnShore(turn, -0.2), 0.9, 16);
        foreach (var (x, z, wide, seed) in new[] { (-4.6, -0.5, 0.9, 3), (3.1, -2.5, 1.1, 5), (-2.6, -3, 1.1, 8), (-0.5, 3, 0.8, 4),
            (1.2, 2.3, 0.6, 6) })
            WaterLilies.Patch(f, (x, Water, z), wide, 0.65 * wide, f.Coarse ? 3 : (int)(9 * wide), seed);
    }

    /// <summary>Where one gets down to the water: gravel that rises out of it and runs out in the grass, with pebbles all over.</summary>
    private static void Shingle(Form f)
    {
        const double From = 0.74, To = 1.62, Crest = Water + 0.03;
        const int Ribs = 22, Pebbles = 700;
        Finish gravel = new(0x8A7D66, SurfaceKind.Earth), wet = new(0x5A5243, SurfaceKind.Earth);
        f.Loft([.. Enumerable.Range(0, Ribs + 1).Select(i =>
        {
            double turn = double.Lerp(From, To, (double)i / Ribs), wide = Wide(turn);
            return new[] { At(turn, -0.9, -0.05), At(turn, -0.45, Water), At(turn, 0, Crest), At(turn, 0.6 * wide, Crest),
                At(turn, wide, -0.08) };
        })], (_, side) => side == 0 ? wet : gravel);
        var dice = new Dice(6);
        for (int i = 0; i < (f.Coarse ? 0 : Pebbles); i++)
        {
            double turn = dice.Between(From, To), wide = Wide(turn), beyond = dice.Between(-0.5, wide + 0.1);
            double high = beyond < 0.6 * wide ? Crest - 0.01 : double.Lerp(Crest, -0.04, (beyond / wide - 0.6) / 0.4);
            double size = dice.Between(0.025, i % 9 == 0 ? 0.11 : 0.06);
            f.Use(dice.Pick(Limestone, Rock, OldStone, wet).Lighter(dice.Next(30) - 30));
            Undergrowth.Pebble(f, At(turn, beyond, high), size, turn: i * 47);
        }

        static double Wide(double turn) => 0.35 + 1.15 * Math.Sin(Math.PI * (turn - From) / (To - From));

        static Point At(double turn, double beyond, double high) => OnShore(turn, beyond) with { Y = high };
    }

    private static void Island(Form f)
    {
        f.Use(Lawn).Lathe((0, 0, 0), (0, 1, 0), 16, (0, 1.75), (0.3, 1.45), (0.42, 0));
        Gardening.Tree(f, (-0.3, 0.3, -0.2), 6.4, Habit.Willow);
        Gardening.Reeds(f, (-1.1, 0.1, 0.9), 0.6, 9);
        f.At((0.9, 0.3, -0.6), () => House(f), yaw: 30);
    }

    /// <summary>For a family of ducks.</summary>
    private static void House(Form f)
    {
        f.Use(ShopRed.On(SurfaceKind.Wood)).Box((-0.36, 0.1, -0.3), (0.36, 0.56, 0.3), 0).Use(OstrinBlack)
            .Cylinder((0, 0.3, 0.3), (0, 0.3, 0.31), 0.13, 12, 0)
            .Use(FrameWhite).Side(-0.31, 0.31, 0, (-0.36, 0.56), (0.36, 0.56), (0, 0.86)).Use(WoodDark);
        foreach (int side in new[] { -1, 1 }) f.Side(-0.4, 0.4, 0, (0, 0.86), (side * 0.48, 0.48), (side * 0.48, 0.53), (0, 0.92));
    }

    /// <summary>Bent like a cat's back, from the shore on the right.</summary>
    private static void Bridge(Form f)
    {
        const double From = 1.1, To = BridgeEnd, Half = 0.62;
        int boards = f.Coarse ? 8 : 26;
        f.At((0, 0, 0.2), () =>
        {
            for (int i = 0; i < boards; i++)
            {
                double x = double.Lerp(From, To, (double)i / boards), next = double.Lerp(From, To, (i + 0.9) / boards);
                f.Use(Larch.Lighter(i % 3 * 5)).Side(-Half, Half, 0, (x, Deck(x)), (next, Deck(next)), (next, Deck(next) + 0.05),
                    (x, Deck(x) + 0.05));
            }
            f.Use(ShopRed.On(SurfaceKind.Wood)).BothSides(() =>
            {
                for (int i = 0; i < 8; i++)
                {
                    double x = double.Lerp(From, To, i / 8.0), next = double.Lerp(From, To, (i + 1) / 8.0);
                    f.Beam((x, Deck(x) + 0.85, Half), (next, Deck(next) + 0.85, Half), 0.07)
                        .Beam((x, Deck(x) - 0.05, Half), (next, Deck(next) - 0.05, Half), 0.06, 0.16)
                        .Beam((x, Deck(x) + 0.45, Half), (next, Deck(next) + 0.45, Half), 0.035)
                            .Beam((x, Deck(x), Half), (x, Deck(x) + 0.85, Half), 0.06);
                }
                f.Beam((To, 0, Half), (To, Deck(To) + 0.95, Half), 0.09);
            });
            f.Solid((From, 0, -Half), (To, 0.6, Half));
            f.At((3.5, Deck(3.5) + 0.05, 0.1), () => Figures.Point(f, 10), yaw: 20)
                .At((4.3, Deck(4.3) + 0.05, 0.2), () => Figures.CheeringChild(f, 3), yaw: 10);
        }, yaw: -BridgeTurn);

        static double Deck(double x) => 0.1 + 0.78 * Math.Sin(Math.PI * Math.Clamp((x - From + 0.3) / (To - From + 0.6), 0, 1));
    }

    private static void Ducks(Form f)
    {
        const double Swims = 11, Leaps = 7.9, Lands = Leaps + 0.75;
        f.Moving(Motions.Sliding(0, Swims, Motions.Straight((0.5, 0, 0), (-1.2, 0, 0))), row => // in a row, of course
        {
            row.At((1.6, Water, 3.1), () => Fowl.Duck(row, isDrake: false), yaw: 180);
            for (int i = 0; i < 5; i++) row.At((2.2 + i * 0.4, Water, 3.2 + i % 2 * 0.12), () => Fowl.Duckling(row), yaw: 180 + i * 3);
        });
        f.At((-1.7, Water, 3.1), () => Fowl.Duck(f, isDrake: true), yaw: -40)
            .At((-4.1, Water, 0.9), () => Fowl.Duck(f, isDrake: true), yaw: 20)
            .At((-4.2, Water, -2), () => Fowl.Duck(f, isDrake: false), yaw: 70);
        Point ashore = (1.2, Water + 0.02, 4.85), afloat = (0.2, Water, 3.55); // the father has made up his mind
        f.Moving(Motions.Between(double.MinValue, Leaps), waits =>
            waits.At(ashore, () => Fowl.Duck(waits, isDrake: true, stands: true), yaw: 150));
        f.Moving(Motions.Passing(Leaps, Lands, Motions.Thrown(ashore, afloat, 0.75)), leaps =>
            Fowl.Duck(leaps, isDrake: true, stands: true));
        f.Moving(Motions.Between(Lands, double.MaxValue), swims => swims.At(afloat, () => Fowl.Duck(swims, isDrake: true), yaw: 150));
        Surprises.Splash(f, Lands - 0.1, afloat, 0.85);
    }

    /// <summary>One feeds them, and one has both feet in the water.</summary>
    private static void Beach(Form f)
    {
        f.At((2.3, Water + 0.02, 4.75), () => Figures.KneelingChild(f, 0), yaw: 240);
        f.At((3.95, 0, 4.05), () =>
        {
            f.Use(Limestone).Box((-0.3, 0, -0.24), (0.3, 0.4, 0.2), 0.06);
            Figures.SittingChild(f, 5, 0.4);
        }, yaw: 226);
        for (int i = 0; i < 14; i++) // bread
            f.Use(Straw.Lighter(20)).Box((1.8 + i * 7 % 5 * 0.06, Water + 0.015, 4.6 + i * 3 % 7 * 0.06),
                (1.83 + i * 7 % 5 * 0.06, Water + 0.045, 4.63 + i * 3 % 7 * 0.06), 0);
    }

    private static void Paths(Form f, Point island)
    {
        (double sin, double cos) = Math.SinCos(double.DegreesToRadians(BridgeTurn));
        Flat bridge = (island.X + BridgeEnd * cos, island.Z + 0.2 + BridgeEnd * sin);
        Gardening.Path(f, Ballast.Lighter(14), 1.5, (-5, 12.4), (-4.6, 9), (-1, 6.7), (4, 6.6), (8.6, 4.8),
            (bridge.X + 1.3, bridge.Y + 0.7), bridge);
        Gardening.Path(f, Ballast.Lighter(14), 1.5, (-4.6, 9), (-8.2, 4), (-8.9, -3), (-7.4, -7.4));
        foreach (var (x, z) in new[] { (-6.2, 9.2), (3.2, 8.3), (9.9, 5.4), (-9.9, 0.6), (-8.6, -7.6) }) f.At((x, 0, z), () =>
            Lights.Lantern(f));
    }

    private static void People(Form f)
    {
        f.At((-1.6, 0, 8.2), () => Furniture.Bench(f), yaw: 180).At((-2, 0, 8.2), () => Figures.Sit(f, Figures.OldMan), yaw: 180)
            .At((-1.2, 0, 8.2), () => Figures.Sit(f, 9), yaw: 180);
        f.At((5, 0, 7.8), () => Furniture.Bench(f), yaw: 172);
        f.At((2.8, 0, 5.7), () => Figures.KneelingChild(f, 0), yaw: 200).At((3.9, 0, 6.1), () => Figures.Stand(f, 0), yaw: 215);
        f.At((-8.4, 0, 1.2), () => Figures.Walk(f, 8), yaw: 168).At((-7.6, 0, 0.6), () => LittleThings.Dog(f, WoodWhite), yaw: 160);
        f.At((-6.2, 0, 6.4), () => Furniture.Bench(f), yaw: 130);
    }

    private static void Planting(Form f)
    {
        Gardening.Tree(f, (-10.2, 0, -9.6), 8, Habit.Willow);
        Gardening.Tree(f, (9.6, 0, -8.6), 7.4, Habit.Birch);
        Gardening.Tree(f, (10.6, 0, 9.4), 5.6, Habit.Birch);
        Gardening.Tree(f, (2, 0, -10.6), 6.6, Habit.Lime);
        f.At((-2.6, 0, 10.9), () => Gardening.Border(f, 10, 1.2, 4));
        f.At((-11.4, 0, 10.9), () => Gardening.Border(f, 4.6, 1.2, 7));
        f.At((-6.6, 0, 11.6), () => Boards.OnPosts(f, ShopGreen, 2.6, "DUCK POND", "MIND THE DUCKLINGS"), yaw: 14);
    }
}
