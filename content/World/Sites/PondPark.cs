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

    /// <summary>Metres from the island's middle to where its bridge begins and ends, and degrees by which it is turned.</summary>
    private const double BridgeBegin = 1.1, BridgeEnd = 6.9, BridgeTurn = 24;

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
        const double Half = 0.62;
        int boards = f.Coarse ? 8 : 26;
        f.At((0, 0, 0.2), () =>
        {
            for (int i = 0; i < boards; i++)
            {
                double x = double.Lerp(BridgeBegin, BridgeEnd, (double)i / boards);
                double next = double.Lerp(BridgeBegin, BridgeEnd, (i + 0.9) / boards);
                f.Use(Larch.Lighter(i % 3 * 5)).Side(-Half, Half, 0, (x, Deck(x)), (next, Deck(next)), (next, Deck(next) + 0.05),
                    (x, Deck(x) + 0.05));
            }
            f.Use(ShopRed.On(SurfaceKind.Wood)).BothSides(() =>
            {
                for (int i = 0; i < 8; i++)
                {
                    double x = double.Lerp(BridgeBegin, BridgeEnd, i / 8.0), next = double.Lerp(BridgeBegin, BridgeEnd, (i + 1) / 8.0);
                    f.Beam((x, Deck(x) + 0.85, Half), (next, Deck(next) + 0.85, Half), 0.07)
                        .Beam((x, Deck(x) - 0.05, Half), (next, Deck(next) - 0.05, Half), 0.06, 0.16)
                        .Beam((x, Deck(x) + 0.45, Half), (next, Deck(next) + 0.45, Half), 0.035)
                            .Beam((x, Deck(x), Half), (x, Deck(x) + 0.85, Half), 0.06);
                }
                f.Beam((BridgeEnd, 0, Half), (BridgeEnd, Deck(BridgeEnd) + 0.95, Half), 0.09);
            });
            f.Solid((BridgeBegin, 0, -Half), (BridgeEnd, 0.6, Half));
            DucksInARow(f);
        }, yaw: -BridgeTurn);
    }

    /// <summary>Metres over the ground of its boards.</summary>
    private static double Deck(double x) =>
        0.1 + 0.78 * Math.Sin(Math.PI * Math.Clamp((x - BridgeBegin + 0.3) / (BridgeEnd - BridgeBegin + 0.6), 0, 1));

    /// <summary>Along the bridge: who has stopped to look, with his head in everybody's way.</summary>
    private const double Stands = 3.75;

    /// <summary>
    /// The mother leads them along the handrail, in a row, of course, and down they go, one after the other. The last looks down, thinks it
    /// over, and takes a man's head instead.
    /// </summary>
    private static void DucksInARow(Form f)
    {
        const int Ducklings = 5;
        const double Rail = 0.62, Walks = 6.2, Leaps = 6.4, Each = 0.36, Falls = 0.55, Home = 60, Far = 1.9, Ahead = 1.25, Large = 1.7;
        for (int i = 0; i <= Ducklings; i++)
        {
            bool isMother = i == 0, isLast = i == Ducklings;
            double stops = 2 + (isMother ? 0 : 0.12 + i * 0.34), leaps = Leaps + i * Each + (isLast ? 0.35 : 0);
            Point edge = OnRail(stops), lands = isLast ? (Stands - 0.03, Deck(Stands) + HeadOver, -0.02) : (stops - 0.25, Water, Ahead);
            Func<double, Point> falls = Motions.Thrown(edge, lands, isLast ? 0.5 : 0.45);
            f.Moving(seconds =>
            {
                if (seconds >= Home) return null;
                double share = Math.Clamp(seconds / Walks, 0, 1), waddles = share < 1 ? 8 * Math.Sin(11 * seconds + 2 * i) : 0;
                Point place = seconds < leaps ? OnRail(stops + Far * (1 - share)) : falls(Math.Min(1, (seconds - leaps) / Falls));
                return (Form.V(place), Turn.About(Vector3.UnitX, (float)waddles));
            }, duck => duck.At((0, 0, 0), () =>
            {
                if (isMother) Fowl.Duck(duck, isDrake: false);
                else Fowl.Duckling(duck);
            }, yaw: 180, scale: isMother ? 1.15 : Large));
            if (!isLast) Surprises.Splash(f, leaps + Falls - 0.06, lands, isMother ? 0.5 : 0.3);
        }
        double struck = Leaps + Ducklings * Each + 0.35 + Falls;
        f.At((Stands, Deck(Stands) + 0.05, -0.05), () => Surprises.Reacts(f, struck,
            static looks => looks.At((0, 0, 0), () => Figures.Watch(looks, 10), yaw: -12),
            static carries => carries.At((0, 0, 0), () => Figures.Balance(carries, 10), yaw: -12)));
        f.At((4.7, Deck(4.7) + 0.05, 0.2), () => Surprises.Reacts(f, struck + 0.2, (static looks => Figures.WatchingChild(looks, 3), 10),
            (static laughs => Figures.CheeringChild(laughs, 3), -50)));

        static Point OnRail(double x) => (x, Deck(x) + 0.89, Rail);
    }

    /// <summary>Metres from the boards to the top of a man's head, when he stands on one leg and a half.</summary>
    private const double HeadOver = 1.63;

    private static void Ducks(Form f)
    {
        f.At((-4.1, Water, 0.9), () => Fowl.Duck(f, isDrake: true), yaw: 20)
            .At((-4.2, Water, -2), () => Fowl.Duck(f, isDrake: false), yaw: 70)
            .At((0.42, Water, 2.3), () => Fowl.Duck(f, isDrake: true), yaw: 40); // the father has gone ahead, and calls them
    }

    /// <summary>One feeds them, and one has both feet in the water.</summary>
    private static void Beach(Form f)
    {
        f.At((5, 0, 3.5), () => Figures.KneelingChild(f, 0), yaw: 240);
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
