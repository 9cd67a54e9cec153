using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The road over the water meadows, on which people walk again: along x, with grass and reeds on both sides.</summary>
internal static class CausewayWalk
{
    /// <summary>Metres along the road from its middle to each of the two culverts.</summary>
    public const float CulvertsAside = 1.25f;

    /// <summary>A lay-by above the water that runs through again, and a tower from which one sees the storks that live on it.</summary>
    public static void Embankment(Form f)
    {
        foreach (int side in new[] { -1, 1 })
        {
            foreach (double x in new[] { -13, side < 0 ? 23.4 : 13 }) // far from the pond
                f.At((x, 0, side * 5.3), () => Lights.Lantern(f));
            for (int i = 0; i < (side < 0 ? 7 : 9); i++) // behind the boardwalk
                if (side < 0 || i is < 3 or > 5) // one sees the culverts
                    Gardening.Reeds(f, (i * 5 - 20 + side, 0, side * (12 + i % 3 * 0.3)), 0.7, 12);
        }
        // On the other side they would hide the tower.
        foreach (double x in new[] { -22, -17.4, 22 }) Gardening.Tree(f, (x, 0, -9.4), 8, Habit.Poplar with { Breadth = 0.26f });
        foreach (double x in new[] { -11.6, 1.4 }) // a gap in the middle lets walkers through
            f.At((x, 0, -5.2), () => Gardening.StoneWall(f, 10.2, 0.65));
        LayBy(f);
        Culverts(f);
        f.Moving(Motions.Passing(1.8, 6.6, Motions.Straight((-25, 0.05, 1.75), (28, 0.05, 1.75))), static car =>
            Traffic.Car.Estate.Standing(car, CarRed));
        f.Moving(Motions.Passing(0.6, 5.8, Motions.Straight((29, 0.05, -1.75), (-27, 0.05, -1.75))), static car =>
            Traffic.Car.Hatchback.Standing(car, CarBlue));
        f.At((-3, 0, -8.8), () => StorkTower(f));
        Boardwalk(f);
        f.At((-8.4, 0, -9.6), () => Gatherings.Picnic(f, 3), yaw: 20)
            .At((-13.4, 0, -7.4), () => Gardening.Border(f, 6.6, 1.2, 7));
        f.At((1.8, 0.1, -6.4), () => Figures.Point(f, 5), yaw: 235).At((2.6, 0, -6.6), () => Figures.Child(f, 1), yaw: 225);
    }

    /// <summary>A way of planks to the reeds, and from there over the water, where one is among the ducks.</summary>
    private static void Boardwalk(Form f)
    {
        const double Near = -10.7, Far = -11.9, End = 11.8, Deck = 0.3, FirstPost = 1.6, LastPost = End - 0.1;
        const int Fields = 5;
        f.At((7.8, 0, -9.2), () => Gardening.Pond(f, (0, 0, 0), 2.8, 6.4, 0, Shore.Grass), yaw: 90); // no reeds before the tower
        f.Use(Larch).Box((-0.7, 0.02, -12), (0.7, 0.1, -4.9), 0);
        for (double x = 1.9; x < 12.6; x += 0.7) // from the water one sees flowers in place of the road
            f.At((x, -0.05, -5.9 - x % 0.3), () =>
            {
                int seed = (int)(x * 10);
                Undergrowth.Bush(f, seed, 1.25, 1.4 + seed % 3 * 0.08, f.Coarse ? 5 : 30, LeafWillow);
                f.At((0, 0.55, 0), () => Undergrowth.Bush(f, seed + 1, 1.2, 0.95 + seed % 4 * 0.06, f.Coarse ? 4 : 22,
                    seed % 4 == 0 ? BlossomPale : BlossomRose));
            });
        for (double x = 0.7; x < End; x += 0.3) f.Box((x, Deck - 0.06, Far), (x + 0.27, Deck, Near), 0);
        f.Use(WoodDark);
        for (int i = 0; i <= Fields; i++)
        {
            double x = double.Lerp(FirstPost, LastPost, (double)i / Fields);
            foreach (double z in new[] { Near, Far }) f.Beam((x, -0.1, z), (x, z > Far ? Deck : Deck + 0.95, z), 0.1);
        }
        f.Beam((FirstPost, Deck + 0.9, Far), (LastPost, Deck + 0.9, Far), 0.08);
        f.At((3.4, Deck, -11.3), () => Figures.Point(f, 8), yaw: 30).At((4.3, Deck, -11.2), () => Figures.Child(f, 3), yaw: 10)
            .At((7.6, Deck, -11.1), () => Figures.KneelingChild(f, 1), yaw: 0).At((8.5, Deck, -11.4), () => Figures.Stand(f, 11), yaw: -20);
        f.Use(PondWater); // where they swim
        foreach (var (x, z) in new[] { (6.2, -9.2), (7.1, -8.7), (7.7, -9.4), (8.9, -9.7), (4.6, -8.6) })
            f.Foam((x, Level + 0.006, z), 0.5, 0.32, 0.3).At((x, Level, z), () => Fowl.Duck(f, isDrake: x > 7), yaw: x * 70).Use(PondWater);
        for (int i = 0; i < 4; i++) f.At((5.6 - i * 0.32, Level, -9 + i % 2 * 0.1), () => Fowl.Duckling(f));
        foreach (var (x, z, seed) in new[] { (8.5, -8.3, 2), (5.6, -10.0, 7) })
            WaterLilies.Patch(f, (x, Level, z), 1.1, 0.8, f.Coarse ? 4 : 13, seed);
        f.At((8.6, Level - 0.22, -7.8), () => Fowl.Stork(f), yaw: 100); // it fishes, and minds nobody
    }

    private static void LayBy(Form f)
    {
        f.Use(Cobbles).Block((-11.4, -0.1, 4.4), (11.4, 0.06, 9.2)).Use(Sandstone).Block((-11.6, -0.1, 9.2), (11.6, 0.14, 9.4));
        f.At((-11.6, 0, 11), () => Gardening.StoneWall(f, 23.2, 0.8)).At((-11.4, 0, 10.1), () => Gardening.Border(f, 9, 1, 3))
            .At((2.4, 0, 10.1), () => Gardening.Border(f, 9, 1, 9));
        f.At((7.4, 0.06, 6.9), () => StreetLife.IceCart(f), yaw: 14)
            .At((3.6, 0.06, 6.4), () => LittleThings.Bicycle(f, ShopRed), yaw: 8)
            .At((4.4, 0.06, 7.3), () => LittleThings.Bicycle(f, CraneBlue), yaw: -6)
            .At((-0.9, 0.06, 10.1), () => Figures.Point(f, 4)).At((0.1, 0.06, 10.2), () => Figures.CheeringChild(f, 5))
            .At((0.9, 0.06, 10.1), () => Figures.Watch(f, 9), yaw: -12) // they look down at the boats
            .At((-7.6, 0.06, 7.4), () => LittleThings.PicnicTable(f), yaw: 6).At((-8, 0.06, 8.1), () => Figures.Sit(f, 6), yaw: 186)
            .At((-7, 0.06, 6.7), () => Figures.SittingChild(f, 0), yaw: 6);
    }

    /// <summary>The player has set them below the road. Behind the wall of the lay-by a brook runs out of them.</summary>
    private static void Culverts(Form f)
    {
        const double Half = 1.15, Inside = 0.85, High = 0.68, Mouth = 11.45, Bank = 2.4;
        foreach (int side in new[] { -1, 1 })
        {
            double x = side * CulvertsAside, bank = side * Bank;
            f.Use(RawConcrete).SolidBlock((x - Half, -0.2, 10.6), (x + Half, High, Mouth));
            f.Use(OstrinBlack).Sheet(x - Inside, 0, x + Inside, High - 0.15, Mouth + 0.005);
            f.Use(OldStone).SolidBlock((bank - 0.2, -0.2, 11.2), (bank + 0.2, 0.45, 12.5));
            f.At((bank, 0, 12), () => Figures.SittingChild(f, side + 3, 0.45), yaw: -90 * side);
        }
        Brook(f, Mouth - 0.1, Bank - 0.1);
        Rush(f, Mouth);
        Regatta(f);
        StorkLands(f);
    }

    /// <summary>All that the breach once let through in a night now comes out here.</summary>
    private static void Rush(Form f, double mouth)
    {
        const double High = 0.3, Thick = 0.17;
        foreach (int side in new[] { -1, 1 })
        {
            double x = side * CulvertsAside;
            foreach (double aside in new[] { -0.5, 0, 0.5 })
                f.Use(SpringWater).Gush((x + aside, High, mouth - 0.05), (0, 0.3, 2.6), Level, Thick);
        }
    }

    /// <summary>Paper boats come down the brook, one after another, from the culverts to the reeds.</summary>
    private static void Regatta(Form f)
    {
        const int Boats = 4;
        const double Seconds = 9;
        Func<double, Point> way = Motions.Over((0.9, Level, 11.9), (0.8, Level, 12.8), (0.5, Level, 13.7), (0.5, Level, 14.6),
            (0.1, Level, 15.5), (-0.4, Level, 16.4), (-0.8, Level, 17.3));
        for (int i = 0; i < Boats; i++)
            f.Moving(Motions.Circling(Seconds, (double)i / Boats, way), boat => boat.At((0, 0, 0), () => LittleThings.PaperBoat(boat),
                scale: 1.5));
    }

    /// <summary>Seconds of the film after which the stork has caught a boat, and after which it has won.</summary>
    private const double Catches = 6.9, Wins = 8.05, Splashes = Wins + 0.3;

    /// <summary>And after which the stork is away again, and the girl plays as before.</summary>
    private const double Home = 60;

    /// <summary>
    /// It comes from the tower, over the road and over everybody's heads, for where there is water again, there are frogs. What it catches
    /// is a paper boat on a string, and the girl at its other end doesn't let go.
    /// </summary>
    private static void StorkLands(Form f)
    {
        const double Leaves = 2.6, Lands = 6.1, Bows = 6.5, Bowed = -46, Size = 1.2, Yaw = -14;
        Point place = (-0.1, Level - 0.2, 13.4), beak = (0.72, 1.31, 0);
        Func<double, Point> way = Motions.Over((-3, 9.2, -8), (-2.8, 8.6, -3.5), (-2.5, 7.4, 1), (-2.1, 5.6, 5.2), (-1.3, 3.4, 9.2),
            (-0.3, 1.2, 12.7));
        f.Moving(Motions.Passing(Leaves, Lands, way), stork => stork.At((0, 0, 0), () => Fowl.FlyingStork(stork), scale: Size));
        foreach (var (from, until, pitch) in new[] { (Lands, Bows, 0.0), (Bows, Catches, Bowed), (Catches, Home, 8) })
            f.Moving(Motions.During(from, until, from == Catches ? Tug : Motions.Still), stork => stork.At(place, () =>
            {
                Fowl.Stork(stork);
                if (from == Catches) stork.At(beak, () => Toy(stork), yaw: 70, pitch: -12, scale: 1.4 / Size);
            }, yaw: Yaw, pitch: pitch, scale: Size));
        GirlWithBoat(f, (0.58, 1.55, 13.56));
    }

    /// <summary>Nothing else by the brook is as green.</summary>
    private static readonly Finish frogGreen = new(0x2E9E14, SurfaceKind.Plastic);

    private static void Toy(Form f) => LittleThings.PaperBoat(f, ShopRed.Lighter(20));

    /// <summary>To and fro between the two who pull, until one of them has lost.</summary>
    private static (Vector3 Place, Quaternion Turn)? Tug(double seconds)
    {
        const double Metres = 0.13, Often = 9;
        double share = seconds < Wins ? Math.Sin(Often * (seconds - Catches)) : 0;
        return (new((float)(Metres * share), 0, (float)(0.4 * Metres * share)), Quaternion.Identity);
    }

    /// <param name="held">Where the stork holds her boat.</param>
    private static void GirlWithBoat(Form f, Point held)
    {
        const int Girl = 1;
        const double Yaw = -112, Deep = 0.3, Head = 1.22;
        Point bank = (2.35, 0.03, 14.2), swims = (0.95, Level, 13.95), floats = (1.05, Level, 13.7);
        f.Moving(Motions.Except(Catches, Home), calm =>
        {
            calm.At(bank, () => Figures.KneelingChild(calm, Girl), yaw: Yaw).At(floats, () => Toy(calm), yaw: 30, scale: 1.4);
            String(calm, (bank.X - 0.35, 0.4, bank.Z - 0.14), floats with { Y = Level + 0.15 });
        });
        f.Moving(Motions.During(Catches, Wins, Tug), pulls =>
        {
            pulls.At(bank, () => Figures.PullingChild(pulls, Girl), yaw: Yaw);
            String(pulls, (bank.X - 0.32, 0.62, bank.Z - 0.13), held);
        });
        f.Moving(Motions.During(Wins, Splashes, Motions.Sliding(Wins, Splashes, Motions.Thrown(bank, swims, 0.35))), flies =>
            flies.At((0, 0.1, 0), () => Figures.RunningChild(flies, Girl), yaw: Yaw));
        Surprises.Splash(f, Splashes - 0.05, swims, 0.75);
        f.Moving(Motions.Between(Splashes, Home), wet => wet.At(swims with { Y = Level - Deep }, () =>
        {
            Figures.CheeringChild(wet, Girl);
            wet.At((0, Deep, 0), () => Surprises.Drips(wet, 0.5));
        }, yaw: 40));
        // What the stork was looking for.
        f.Moving(Motions.During(Splashes + 0.4, Home, Motions.Sliding(Splashes + 0.4, Splashes + 0.8,
            Motions.Thrown((1.9, Level, 13.2), swims with { Y = Level - Deep + Head }, 0.5))), static frog =>
            frog.At((0, 0, 0), () => Surprises.Frog(frog, frogGreen), yaw: 30, scale: 1.6));

        static void String(Form f, Point from, Point to) => f.Use(Linen).Beam(from, to, 0.022);
    }

    private static readonly Finish meadow = new(0x585634, SurfaceKind.Earth);

    /// <summary>It gets narrower between the reeds, until they hide it.</summary>
    /// <param name="wide">Half of its width where it begins.</param>
    private static void Brook(Form f, double from, double wide)
    {
        const double Long = 6.5, Narrow = 0.55, Shallow = 0.3, Soil = 0.2;
        const int Parts = 14;
        f.Use(GardenSoil).Top(-0.1, 0.03, 0, Banks(Soil));
        f.Use(PondWater).Pool(Level, Shallow, Banks(0), at => at.Y < from + 0.1);
        for (int i = 3; i <= Parts; i++)
            foreach (int side in new[] { -1, 1 })
            {
                Flat at = Bank(i, side, Soil);
                Slope(i, side);
                int seed = 2 * i + side;
                if (i % 3 == 0 && side < 0) Gardening.Reeds(f, (at.X + side * 0.3, 0, at.Y), 0.4, 5);
                else f.At((at.X, -0.05, at.Y), () => Undergrowth.Tuft(f, seed, 0.3, 9, GrassBlade), yaw: i * 67, scale: 1.5);
            }
        Gardening.Reeds(f, (Bank(Parts, -1, 0).X + Narrow, 0, from + Long + 0.4), 0.9, 14);

        // The meadow lies lower than the road.
        void Slope(int part, int side)
        {
            const double Top = 0.032, Foot = -0.35, Wide = 0.9;
            int near = side > 0 ? part : part - 1, far = side > 0 ? part - 1 : part;
            f.Use(meadow).Pane(At(near, Wide, Foot), At(far, Wide, Foot), At(far, Soil, Top), At(near, Soil, Top));

            Point At(int end, double wider, double y)
            {
                Flat at = Bank(end, side, wider);
                return (at.X, y, at.Y);
            }
        }

        Flat[] Banks(double wider) => [.. Enumerable.Range(0, Parts + 1).Select(i => Bank(i, -1, wider)),
            .. Enumerable.Range(0, Parts + 1).Select(i => Bank(Parts - i, 1, wider))];

        Flat Bank(int part, int side, double wider)
        {
            double share = (double)part / Parts, half = double.Lerp(wide, Narrow, Math.Sqrt(share));
            return (0.9 * Math.Sin(5 * share) * share + side * (half + wider), from + Long * share);
        }
    }

    /// <summary>Five metres to the deck, three more to the nest.</summary>
    private static void StorkTower(Form f)
    {
        const double Deck = 4.6, Half = 1.7, Eaves = 7;
        f.Use(WoodDark);
        foreach (double x in new[] { -Half, Half })
            foreach (double z in new[] { -Half, Half })
                f.SolidBlock((x - 0.13, -0.3, z - 0.13), (x + 0.13, Eaves, z + 0.13));
        foreach (int turn in new[] { 0, 180, 270 }) // the stairs stiffen the fourth side
            f.At((0, 0, 0), () => f.Use(WoodDark).Beam((-Half, 0.4, Half), (Half, Deck - 0.3, Half), 0.1, 0.14)
                .Beam((Half, 0.4, Half), (-Half, Deck - 0.3, Half), 0.1, 0.14), yaw: turn);
        foreach (int turn in new[] { 0, 90, 180, 270 })
            f.At((0, 0, 0), () => f.Use(Larch)
                .Box((-Half - 0.2, Deck + 0.15, Half + 0.1), (Half + 0.2, Deck + 1.05, Half + 0.16), 0).Use(TileSlate)
                .Pane((-2.5, Eaves - 0.15, 2.5), (2.5, Eaves - 0.15, 2.5), (0, Eaves + 1.5, 0), (0, Eaves + 1.5, 0)).Use(Larch)
                .Pane((2.5, Eaves - 0.17, 2.5), (-2.5, Eaves - 0.17, 2.5), (0, Eaves + 1.4, 0), (0, Eaves + 1.4, 0)), yaw: turn);
        f.Use(Larch).SolidBlock((-Half - 0.2, Deck, -Half - 0.2), (Half + 0.2, Deck + 0.12, Half + 0.2));
        f.At((Half + 0.3, 0, 3.9), () => Stairs(f, Deck));
        f.At((-0.7, Deck + 0.12, 0.9), () => Figures.Point(f, 3), yaw: 30).At((0.8, Deck + 0.12, 1), () => Figures.Stand(f, 8), yaw: -10)
            .At((0.1, Deck + 0.12, 1.2), () => Figures.Stand(f, 12)).At((1.3, Deck + 0.12, 0.1), () => Figures.Point(f, 10), yaw: 70)
            .At((Half + 0.75, 2.34, 1.67), () => Figures.Walk(f, 6), yaw: 180).At((0, Eaves - 0.2, 0), () => Lights.Hanging(f, 0.3));
        f.At((0, Eaves + 1.25, 0), () => Nest(f));
        f.Moving(Motions.Circling(17, 0.3, static share =>
        {
            (double sin, double cos) = Math.SinCos(Math.Tau * share);
            return (6.5 * cos, Eaves + 2.2 + 0.8 * sin, 6.5 * sin);
        }), static stork => stork.At((0, 0, 0), () => Fowl.FlyingStork(stork), roll: -24));
    }

    /// <summary>Closed steps between two strings, with a railing on the open side. They rise from the origin towards -z.</summary>
    private static void Stairs(Form f, double high)
    {
        const int Steps = 15;
        const double Wide = 0.95, Tread = 0.3, Rail = 0.95;
        double rise = high / Steps, foot = -Steps * Tread;
        for (int i = 0; i < Steps; i++)
        {
            double y = (i + 1) * rise, z = -i * Tread;
            f.Use(Larch).Box((0, y - 0.06, z - Tread), (Wide, y, z + 0.03), 0).Use(Larch.Lighter(-22))
                .Box((0.02, y - rise, z - 0.04), (Wide - 0.02, y - 0.05, z), 0);
            if (i % 2 == 0) f.Use(WoodDark).Beam((Wide, y, z - Tread / 2), (Wide, y + Rail, z - Tread / 2), 0.05);
        }
        f.Use(WoodDark);
        foreach (double x in new[] { 0, Wide }) f.Beam((x, 0, 0.05), (x, high - 0.05, foot), 0.06, 0.34);
        f.Beam((Wide, rise + Rail, -Tread / 2), (Wide, high + Rail, foot + Tread / 2), 0.08)
            .Beam((Wide, rise + Rail / 2, -Tread / 2), (Wide, high + Rail / 2, foot + Tread / 2), 0.04);
        foreach (double z in new[] { foot, foot / 2 }) f.Beam((Wide, -0.2, z), (Wide, high * z / foot + (z > foot ? 0 : Rail), z), 0.12);
    }

    /// <summary>A wheel full of twigs, with the pair that comes back every spring.</summary>
    private static void Nest(Form f)
    {
        f.Use(WoodDark).Cylinder((0, 0, 0), (0, 0.3, 0), 0.12, 8, 0);
        for (int i = 0; i < 34 && !f.Coarse; i++)
            f.At((0, 0.3 + i % 5 * 0.09, 0), () => f.Use(i % 3 == 0 ? GrassDry.On(SurfaceKind.Wood) : WoodDark)
                .Beam((-0.6, 0, 0.72), (0.55, 0.08, 0.8 - i % 4 * 0.07), 0.05), yaw: i * 47);
        f.Use(WoodDark).Cone((0, 0.25, 0), (0, 0.7, 0), 0.55, 0.85, 14, 0);
        f.At((-0.2, 0.7, 0), () => Fowl.Stork(f), yaw: -20).At((0.35, 0.5, 0.2), () => Fowl.Stork(f), yaw: -130);
    }

    /// <summary>Two arches of steel, between which the road goes over the stream.</summary>
    public static void Bridge(Form f)
    {
        foreach (int side in new[] { -1, 1 }) f.At((0, 0, side * 5.75), () => Arch(f), yaw: side > 0 ? 0 : 180);
        Stream(f);
        LoadTest(f);
        foreach (var (x, who) in new[] { (-6.8, 8), (-4.9, 13), (1.6, 16), (2.6, 3), (6.6, 10) })
            f.At((x, 0.25, -4.3), () => Figures.Urge(f, who), yaw: 30);
        foreach (var (x, who) in new[] { (-5.9, 2), (3.4, 0) }) f.At((x, 0.25, -4.3), () => Figures.UrgingChild(f, who), yaw: 30);
        foreach (double x in new[] { -21, -16, 16, 21 }) Gardening.Tree(f, (x, 0, -9), 7.4, Habit.Birch);
        f.At((-17.6, 0, 8.4), () => Gatherings.OnBench(f, 4), yaw: 100).At((19, 0, 7), () => Gardening.Border(f, 5, 1.1, 3))
            .At((-24, 0, 7), () => Gardening.Border(f, 5, 1.1, 5));
    }

    /// <summary>
    /// What a bridge holds is best shown by elephants, from the largest to the smallest, each with the next one's tail in its trunk. Behind
    /// them goes a child who has found a tail, too, and then everybody who is in a hurry.
    /// </summary>
    private static void LoadTest(Form f)
    {
        const double Lane = -1.2, Step = 1.4, Metres = 60, Seconds = 37, Ahead = 11, Gap = 0.05;
        Finish[] cloths = [ShopRed.Lighter(20), CraneBlue, MerchantOrange];
        double[] sizes = [1.45, 1.05, 0.68];
        double x = Ahead;
        for (int i = 0; i < sizes.Length; i++)
        {
            int number = i;
            double size = sizes[i];
            if (i > 0) x += Menagerie.TrunkTip.X * size + Gap;
            Follow(x, elephant => elephant.At((0, 0, 0), () =>
            {
                Menagerie.Elephant(elephant, cloths[number].On(SurfaceKind.Cloth), greets: number == 0, Step * Math.Sqrt(size));
                if (number == 0) elephant.At((0.55, 2.72, 0), () => Figures.ChildOnHorse(elephant, 1), yaw: 90);
            }, scale: size));
            x -= Menagerie.TailEnd.X * size;
        }
        Follow(x + 0.4, static child => child.At((0, 0, 0), () => Figures.RunningChildOn(child, 4), yaw: 90), Figures.RunningStride * 1.5);
        Follow(x + 4.6, static van => Traffic.Car.Van.Standing(van, CarWhite));
        Follow(x + 10.5, static car => Traffic.Car.Estate.Standing(car, CarRed));

        f.Moving(Motions.During(Sprays, Dry, Walking(Ahead)), Shower);

        void Follow(double from, Action<Form> build, double stride = 0) => f.Moving(Walking(from), build, stride);

        static Motion Walking(double from) =>
            Motions.Passing(0, Seconds, Motions.Straight((from, 0.07, Lane), (from - Metres, 0.07, Lane)));
    }

    /// <summary>Thin where it leaves the trunk. On its way over the rail it falls apart into drops as an elephant makes them.</summary>
    private static void Shower(Form f)
    {
        const double Large = 1.9, Thin = 0.1, Whole = 0.4; // times as large as from a tap, and metres
        const int Drops = 30;
        double slower = Math.Sqrt(Large); // so that it falls as far
        Point tip = (4.5, 4.75, 0);
        f.Use(gush).Stream(tip, (1.05, 4, -7.05), tip.Y + Whole, Thin, white: 1);
        f.At(tip, () =>
        {
            foreach (var (along, up, aside) in new[] { (1.05, 4.0, -7.05), (0.9, 4.1, -6.8), (1.2, 3.9, -7.2), (1.1, 4.2, -7) })
                f.Use(SpringWater).Jet((0, 0, 0), (along / slower, up / slower, aside / slower), -tip.Y / Large, Thin / Large, Drops);
        }, scale: Large);
    }

    /// <summary>Seconds of the film in which the first elephant cools whoever lies below in a boat, and fills it.</summary>
    private const double Sprays = 8.45, Wet = Sprays + 0.3, Sunk = 10.4, Dry = 12;

    /// <summary>Metres of the stream from bank to bank.</summary>
    private const double Water = 10;

    /// <summary>Half the length of the water into which it widens on the side of the meadows.</summary>
    private const double Lake = 16;

    /// <summary>Of still water over the meadow.</summary>
    private const double Level = 0.054;

    private static readonly Finish shade = new(0x14191C, SurfaceKind.Plastic);

    /// <summary>Beside the road, along x. Its outer side is read from the meadows.</summary>
    private static void Arch(Form f)
    {
        const double Half = 9.2, Rise = 4.4;
        const int Parts = 16;
        Point On(int i)
        {
            double x = Half * (2.0 * i / Parts - 1);
            return (x, 0.3 + Rise * (1 - x * x / (Half * Half)), 0);
        }
        foreach (double x in new[] { -Half, Half }) f.Use(Limestone).SolidBlock((x - 0.8, -0.6, -0.45), (x + 0.8, 0.75, 0.45))
            .Box((x - 0.9, 0.75, -0.52), (x + 0.9, 0.9, 0.52), 0.02);
        // The stream is seen to go on below it.
        f.Use(CraneBlue).Box((-Half, 0.34, -0.14), (Half, 0.98, 0.14), 0.02).Use(shade)
            .Sheet(-Water / 2 - 0.2, -0.1, Water / 2 + 0.2, 0.36, -0.3);
        for (int i = 0; i < Parts; i++)
        {
            Point a = On(i), b = On(i + 1);
            f.Use(CraneBlue).Beam(a, b, 0.34, 0.42);
            f.Use(Bulb).Beam((a.X, a.Y + 0.23, 0), (b.X, b.Y + 0.23, 0), 0.16, 0.1).Beam((a.X, a.Y, 0.23), (b.X, b.Y, 0.23), 0.07, 0.03);
            if (i is > 1 and < Parts - 1) f.Use(FrameWhite).Beam((a.X, 0.3, 0), a, 0.05);
            if (i % 4 == 2) f.Light((a.X, a.Y, 0.5));
        }
        f.Use(SignWhite).Words("TWELVE METRES", (0, 0.66, 0.16), 0.46, 9);
    }

    /// <summary>What the road crosses: water between stones and reeds, ducks, and two in a boat.</summary>
    private static void Stream(Form f)
    {
        const double Bank = 0.03, Near = 5.42;
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(GardenSoil).Block((-Water / 2 - 0.3, -0.1, side * Near), (Water / 2 + 0.3, Bank, side * 8.4)).Use(PondWater)
                .Block((-Water / 2, -0.1, side * Near), (Water / 2, Level, side * 8.4));
            Gardening.Pond(f, (side > 0 ? 1.2 : 0.4, 0, side * 9.2), side > 0 ? Lake : 6.6, 2.9, Water);
        }
        var dice = new Dice(12);
        for (int i = 0; i < 24; i++)
        {
            int side = i % 2 * 2 - 1;
            double z = dice.Between(Near + 0.3, 7.6) * (i % 4 < 2 ? 1 : -1);
            double x = side * dice.Between(4.7, 5.7) + Math.Sign(z) * (Math.Abs(z) - Near) * 0.15;
            if (i % 3 == 0 && Math.Abs(z) > 7.6) Gardening.Reeds(f, (x + side * 0.4, 0, z), 0.45, 5);
            else f.At((x, 0, z), () => Undergrowth.Lump(f, i, i % 5 == 0 ? Limestone : Rock, sharp: true, f.Coarse ? 2 : 4), yaw: i * 47,
                scale: dice.Between(0.45, 1));
        }
        foreach (var (x, z, reach, count, seed) in new[] { (2.9, 10.4, 1.3, 17, 4), (0.4, 11.3, 0.8, 8, 9), (5, 10.6, 0.6, 5, 6),
            (-4.6, 10.4, 1.2, 12, 2) })
            WaterLilies.Patch(f, (x, Level, z), reach, 0.6 * reach, f.Coarse ? count / 3 : count, seed);
        f.At((-10.9, Level, 9.3), () => f.Moving(Sinks, static boat =>
        {
            LittleThings.RowingBoat(boat, ShopRed);
            boat.Use(WoodPale).Beam((-0.1, 0.46, 0.5), (-0.7, 0.05, 1.9), 0.045).Beam((-0.1, 0.46, -0.5), (-0.7, 0.05, -1.9), 0.045);
            boat.At((0.3, 0, 0), () => Surprises.Reacts(boat, Wet, static rests => Figures.Sit(rests, 4, 0.3),
                    static stands => stands.At((0, 0.1, 0), () => Figures.Startle(stands, 4))), yaw: -90)
                .At((-1, 0.1, 0), () => Surprises.Reacts(boat, Wet, (static sees => Figures.MarvellingChild(sees, 0), 30),
                    (static laughs => Figures.CheeringChild(laughs, 0), 200)));
        }), yaw: 176); // the bridge's name stays in sight
        Surprises.Splash(f, Wet, (-9.7, Level + 0.4, 9.1), 0.9);
        Surprises.Splash(f, Wet + 0.75, (-10.5, Level + 0.3, 9.2), 1);
        f.At((9.2, Level, 7.6), () =>
        {
            LittleThings.RowingBoat(f, OstrinYellow);
            f.At((-0.1, 0, 0), () => Figures.Sit(f, 11, 0.3), yaw: 90).At((1, 0.1, 0), () => Figures.CheeringChild(f, 4), yaw: 90);
        }, yaw: -118).Light((10.2, 1.9, 9.6), (9.2, 0.7, 7.6)); // as if from the bank
        foreach (var (x, z) in new[] { (2.6, 7.4), (3.3, 7.9), (1.9, -8), (4.3, 9.1), (4.9, 9.5) })
            f.At((x, Level, z), () => Fowl.Duck(f, isDrake: x is > 2.5 and < 4.5), yaw: x * 70);
    }

    /// <summary>As deep as a boat full of water lies, its bow last, until somebody has baled it out.</summary>
    private static (Vector3 Place, Quaternion Turn)? Sinks(double seconds)
    {
        const double Deep = 0.52, Tilt = 9, Baled = 40, Rises = 5;
        double share = Motions.Eased(seconds, Wet + 0.2, Sunk) - Motions.Eased(seconds, Baled, Baled + Rises);
        return (new(0, (float)(-Deep * share), 0), Turn.About(Vector3.UnitZ, (float)(-Tilt * share)));
    }

    /// <summary>Clear, with the sky in it.</summary>
    private static readonly Finish gush = new(0x5F7F8C, SurfaceKind.Water);

    /// <summary>Metres over the ground at which the lake leaves its pipe.</summary>
    public const double Mouth = 1.35;

    /// <summary>
    /// Where the lake gushes out of its pipe, 1.7 m to the right: a pool of old stone, in which the village sails its boats.
    /// </summary>
    public static void Basin(Form f)
    {
        const double Half = 2.4, Deep = 1.8, Rim = 0.62, Wide = 0.42, Surface = 0.5;
        f.Use(OldStone).SolidBlock((-Half, 0, -Deep), (Half, 0.4, Deep)).Use(PondWater)
            .Block((Wide - Half, 0.4, Wide - Deep), (Half - Wide, Surface, Deep - Wide));
        f.Around(Form.Oblong(2 * Half + 0.1, 2 * Deep + 0.1), (length, side) =>
        {
            const double Stone = 0.6;
            int stones = (int)(length / Stone);
            for (int i = 0; i < stones; i++)
                f.Use((i + side) % 3 == 0 ? Limestone : (i + side) % 3 == 1 ? Sandstone : OldStone)
                    .Box((i * length / stones + 0.01, 0.36, -Wide), ((i + 1) * length / stones - 0.01, Rim, 0), 0.03);
        });
        f.Use(gush).Gush((1.8, Mouth, 0), (-3.4, 0, 0), Surface, 0.2);
        foreach (var (x, z, turn) in new[] { (0.1, 1.05, 20), (-1.6, -0.7, 70), (-0.5, -1, -30) })
            f.At((x, Surface, z), () => LittleThings.PaperBoat(f), yaw: turn);
        f.At((0.2 - Half, 0, -0.5), () => Surprises.Reacts(f, LiftsOff,
                static calm => calm.At((0, 0, 0), () => Figures.SittingChild(calm, 1, Rim), yaw: 90),
                static up => up.At((-0.5, 0, 0), () => Figures.MarvellingChild(up, 1), yaw: 70)))
            .At((-0.9, 0, 0.2 - Deep), () => Figures.SittingChild(f, 4, Rim))
            .At((0.5, 0, 0.2 - Deep), () => Figures.SittingChild(f, 6, Rim))
            .At((1.9, 0, -Deep - 0.6), () => Figures.CheeringChild(f, 2), yaw: -10)
            .At((Half + 0.4, 0.05, 1), () => Lights.Flood(f, height: 1.8, away: 2.4), yaw: 90);
    }

    /// <summary>Seconds of the film after which the pump house has had enough, leaves the ground, and is down again.</summary>
    private const double Rattles = 3.4, LiftsOff = 5.4, Landed = 75;

    /// <summary>
    /// The pump is stronger than anybody has reckoned: it rattles, and then it lifts its house off the ground, with the keeper on the
    /// doorstep.
    /// </summary>
    public static void PumpHouse(Form f, Building house, Point at) => f.At(at, () =>
    {
        const double Door = 1.35, Plinth = 1.2;
        f.Solid((-house.Width / 2, 0, -house.Depth / 2), (house.Width / 2, house.Height, house.Depth / 2));
        f.Use(OldStone).Block((-house.Width / 2, -0.1, -house.Depth / 2), (house.Width / 2, 0.04, house.Depth / 2));
        f.Moving(OnItsJet, flies =>
        {
            house.Build(flies);
            flies.At((0, 2.75, house.Depth / 2), () => Lights.OnWall(flies));
            flies.Moving(Motions.Between(LiftsOff + 0.5, Landed), keeper =>
                keeper.At((Door, -1.85, house.Depth / 2 + 0.75), () => Figures.Fly(keeper, 4), yaw: 180), Figures.RunningStride);
        });
        f.Moving(Motions.Between(LiftsOff, Landed), static water => water.Moving(OnItsJet, static fountain =>
            fountain.At((0, -Plinth, 0), () => Fountain(fountain))));
        f.Moving(Motions.Between(double.MinValue, LiftsOff + 0.5), keeper =>
            keeper.At((Door, 0, house.Depth / 2 + 0.5), () => Figures.Marvel(keeper, 4), yaw: 200));
        f.Moving(Motions.Between(LiftsOff + 0.4, Landed), static spray =>
        {
            const int Puffs = 16;
            spray.Use(Surprises.Mist);
            for (int i = 0; i < Puffs; i++)
            {
                (double sin, double cos) = Math.SinCos(i * Math.Tau / Puffs);
                spray.Puff((3.1 * cos, 0.25 + i % 3 * 0.2, 2.8 * sin), 0.75 + i % 4 * 0.12, 0.55);
            }
        });
    });

    /// <summary>It hops on its foundation, rises, and sways on the water that carries it.</summary>
    private static (Vector3 Place, Quaternion Turn)? OnItsJet(double seconds)
    {
        const double High = 4.1, Rises = 1.8, Sinks = 4, Hop = 0.22, Often = 11;
        double shaking = seconds is > Rattles and < LiftsOff ? (seconds - Rattles) / (LiftsOff - Rattles) : 0;
        double hop = Hop * shaking * Math.Abs(Math.Sin(Often * seconds));
        double up = Motions.Eased((seconds - LiftsOff) / Rises) - Motions.Eased((seconds - Landed + Sinks) / Sinks);
        double sways = 4 * up * Math.Sin(1.7 * seconds) + 14 * hop * Math.Sin(0.5 * Often * seconds);
        return (new(0, (float)(hop + up * (High + 0.18 * Math.Sin(2.6 * seconds))), 0),
            Turn.About(Vector3.UnitZ, (float)sways) * Turn.About(Vector3.UnitX, (float)(3 * up * Math.Cos(1.3 * seconds))));
    }

    /// <summary>What comes out below the house falls to all sides.</summary>
    private static void Fountain(Form f)
    {
        const double Ground = -3.1;
        const int Streams = 12;
        f.Use(gush).Gush((0, -0.25, 0), (0.01, 0, 0), Ground, 1.25);
        for (int i = 0; i < Streams; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Streams);
            f.Gush((1.5 * cos, -0.35, 1.5 * sin), (2.1 * cos, 0.2, 1.9 * sin), Ground, 0.26);
        }
    }

    /// <summary>Round the pump house: a keeper's garden, with the bicycle that the lake gave back.</summary>
    public static void PumpGarden(Form f)
    {
        Gardening.Path(f, Clinker, 1.5, (2.5, 12.4), (2.5, 4), (2.5, 0.4));
        Gardening.Path(f, Clinker, 1.4, (2.5, 4), (-2.8, 4), (-5.4, 2.2), (-5.8, -0.4));
        Gardening.Terrace(f, Clinker, (-6, 0, -3), 3.1, stretch: 1.25);
        Gardening.Path(f, Clinker, 1.4, (2.5, 4), (6.4, 4.4));
        Gardening.Terrace(f, Clinker, (7.6, 0, 4.2), 2.1);
        f.At((7.6, 0.06, 4.2), () =>
        {
            LittleThings.PicnicTable(f);
            f.At((-0.4, 0, -0.72), () => Figures.Sit(f, 7)).At((0.4, 0, 0.72), () => Figures.Sit(f, 2), yaw: 180);
        }, yaw: 24);
        f.At((-7.2, 0.06, -5.5), () => Figures.Talk(f, 11), yaw: 20).At((-5, 0.06, -5.5), () => Figures.Stand(f, 4), yaw: -15)
            .At((5.6, 0, 3), () => Surprises.Reacts(f, Rattles + 0.6, (static digs => Figures.Kneel(digs, 10), 200),
                (static ducks => Figures.Duck(ducks, 10), 205)))
            .At((1.6, 0.06, 3.4), () => Surprises.Reacts(f, LiftsOff, (static talks => Figures.Talk(talks, 13), 90),
                (static marvels => Figures.Marvel(marvels, 13), 190)))
            .At((2.5, 0.06, 3.2), () => Surprises.Reacts(f, LiftsOff + 0.2, (static listens => Figures.Child(listens, 2), 250),
                (static marvels => Figures.MarvellingChild(marvels, 2), 200)));
        f.At((-1.65, 0, -0.2), () => Gardening.Border(f, 2, 0.8, 9), yaw: 90); // below the pipe
        f.At((0.15, 0, 1.6), () => Gardening.Border(f, 1.5, 0.9, 3)).At((3.5, 0, 1.6), () => Gardening.Border(f, 2.6, 0.9, 7))
            .At((3.6, 0, 11), () => Gardening.Border(f, 7.6, 1.1, 4))
            .At((-10.6, 0, 11), () => Gardening.Border(f, 11.6, 1.1, 6));
        f.At((-1.5, 0, 2), () =>
        {
            f.Use(OldStone).SolidBlock((-0.9, 0, -0.35), (0.9, 0.7, 0.35)).At((0, 0.7, 0), () => LittleThings.Bicycle(f, Rust))
                .Use(OstrinBlack).Words("FOUND", (0, 0.38, 0.36), 0.24, 1.6);
            f.At((0, 0, 0), () => Gardening.Ring(f, 1.3, 3));
        }, yaw: -25);
        foreach (var (x, z) in new[] { (1.2, 8.4), (3.8, 5.4), (-9.2, -5.8) }) f.At((x, 0, z), () => Lights.Low(f));
        f.At((10.2, 0, -2), () => Gardening.Vegetables(f, 3), yaw: 90);
        for (int i = 0; i < 5; i++) Gardening.Reeds(f, (-10 + i * 1.6, 0, -6.4 - i % 2), 0.8, 12);
        Gardening.Tree(f, (9.6, 0, 7), 7, Habit.Willow);
        Gardening.Tree(f, (-10, 0, -9.6), 8, Habit.Birch);
    }
}
