using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A lane along x that a ditch crosses.</summary>
internal static class MillDitch
{
    private const double Lane = 3.2;

    private static readonly Finish gravel = new(0x9C8C6E, SurfaceKind.Earth);

    /// <summary>The flood took the bridge: two planks are left, and a word from the miller.</summary>
    public static void Open(Form f)
    {
        f.Use(GardenSoil).Block((-1.5, -0.2, -9), (1.5, 0.06, 9)).Use(PondWater).Block((-0.7, 0, -9), (0.7, 0.075, 9));
        f.Use(WoodDark).Beam((-2.2, 0.14, -0.7), (2.1, 0.16, -0.4), 0.22, 0.08).Beam((-2, 0.14, 0.6), (1.2, 0.1, 0.9), 0.22, 0.08);
        foreach (double x in new[] { -4, 4 })
            foreach (double z in new[] { -1.6, 1.6 }) f.At((x, 0, z), () => Props.Barrier(f.Solid((-0.25, 0, -1.1), (0.25, 1.1, 1.1))));
        f.At((-5.5, 0, 4), () => Board(f, "NO."), yaw: -60);
    }

    /// <summary>The lane runs over a brook between walls on which boys sit and fish.</summary>
    public static void Bridged(Form f)
    {
        Road(f);
        foreach (int side in new[] { -1, 1 })
        {
            Parapet(f, side);
            Brook(f, side);
        }
        TooFast(f);
        f.At(corner, () => Mill(f));
        Life(f);
        f.At((-10.6, 0, 3.6), () => Board(f, "YES."), yaw: 10);
    }

    private static void Road(Form f)
    {
        f.Use(gravel).Block((-24.5, -0.1, -2.6), (24.5, 0.05, 2.6));
        for (int i = 0; i < 70 && !f.Coarse; i++) // nobody drives in the middle
            if (Math.Abs(i * 0.7 - 24.2) > 4) f.At((i * 0.7 - 24.2, 0.04, i * 5 % 3 * 0.12 - 0.12), () =>
                Undergrowth.Tuft(f, i, 0.12, 12, GrassBlade), scale: 1.5);
        foreach (double x in new[] { -21, -14, -7.5, 7.5, 14, 21 })
            foreach (int side in new[] { -1, 1 })
                if (side < 0 ? x != -7.5 : Math.Abs(x) > 14)
                    Gardening.Tree(f, (x, 0, side * 5.4), 6 + Math.Abs(x) % 2, Habit.Poplar with { Breadth = 0.3f });
    }

    /// <summary>A wall with an arch, below which the water comes out.</summary>
    private static void Parapet(Form f, int side)
    {
        const double Half = 3.1, Solid = 1;
        const int Stones = 13;
        f.Within(Matrix4x4.CreateScale(1, 1, side), () =>
        {
            IEnumerable<double> corners = Enumerable.Range(0, Stones).Select(static i => Half - i * 2 * Half / (Stones - 1));
            f.Use(OldStone).Solid((-Half, 0, Lane), (Half, Solid, Lane + 0.45)).Side(Lane, Lane + 0.45, 0,
                [new(Half, -0.4), .. corners.Select(static x => new Flat(x, Back(x))), new(-Half, -0.4)]);
            for (int i = 0; i < Stones && !f.Coarse; i++)
            {
                double x = i * 0.48 - Half + 0.17;
                f.At((x, Back(x), Lane + 0.22), () => f.Use(i % 3 == 0 ? Limestone : OldStone.Lighter(i % 4 * 4))
                    .Block((-0.23, -0.03, -0.3), (0.23, 0.13, 0.3)),
                    pitch: double.RadiansToDegrees(Math.Atan((Back(x + 0.1) - Back(x)) * 10)));
            }
            foreach (double x in new[] { -Half, Half })
                f.Use(Limestone).SolidBlock((x - 0.3, -0.2, Lane - 0.1), (x + 0.3, 1.2, Lane + 0.55))
                    .Block((x - 0.36, 1.2, Lane - 0.16), (x + 0.36, 1.32, Lane + 0.61));
            f.Use(OstrinBlack).Side(Lane + 0.451, Lane + 0.46, 0, [.. Contour.Arc(0, -0.25, 1.3, 0, 180, 14)]);
            for (int i = 1; i < 12 && !f.Coarse; i++)
                f.At((0, -0.25, Lane + 0.45), () => f.Use(Limestone).Box((1.29, -0.16, 0), (1.53, 0.16, 0.07), 0.015), pitch: i * 15);
            f.At((-Half, 1.32, Lane + 0.22), () => LanternHead(f)).At((Half, 1.32, Lane + 0.22), () => LanternHead(f));
        });
    }

    /// <summary>The top of its walls, bent like a cat's back.</summary>
    private static double Back(double x) => 0.75 + 0.62 * Math.Cos(x / 2);

    private static void LanternHead(Form f) => f.Use(FrameDark).Cylinder((0, 0, 0), (0, 0.08, 0), 0.11, 8, 0).Use(Bulb)
        .Cone((0, 0.08, 0), (0, 0.42, 0), 0.08, 0.13, 6, 0)
        .Use(FrameDark).Cone((0, 0.42, 0), (0, 0.6, 0), 0.19, 0.02, 6, 0).Light((0, 0.7, 0));

    /// <summary>It winds away through reeds and stones, into a pond.</summary>
    private static void Brook(Form f, int side)
    {
        const double Bed = 0.03, Water = 0.055;
        Flat[] course = [(0, side * (Lane + 0.4)), (0.1, side * 5), (0.9, side * 7), (0.5, side * 9.2)];
        f.Use(GardenSoil).Top(-0.1, Bed, 0, Contour.Sheet(3.5, course)).Use(PondWater).Top(-0.1, Water, 0, Contour.Sheet(3, course));
        Gardening.Pond(f, (0.9, 0, side * 10.1), 3.9, 1.9, mouth: side > 0 ? 4.2 : 3); // the mill's race comes in there, too
        var dice = new Dice(side + 5);
        for (int i = 0; i < 40; i++)
        {
            double share = i / 2 / 20.0 * (course.Length - 1);
            int part = (int)share;
            Flat a = course[part], b = course[Math.Min(part + 1, course.Length - 1)];
            double x = double.Lerp(a.X, b.X, share - part) + (i % 2 * 2 - 1) * dice.Between(1.6, 2),
                z = double.Lerp(a.Y, b.Y, share - part);
            int seed = i;
            bool isRace = side > 0 && x > 1.2 && z > 5; // the wheel turns there
            if (isRace) continue;
            if (i % 5 < 3) f.At((x, 0, z), () => Undergrowth.Lump(f, seed, seed % 3 == 0 ? Limestone : Rock, sharp: true,
                f.Coarse ? 2 : 4), yaw: i * 47, scale: dice.Between(0.3, 0.65));
            else if (side < 0) Gardening.Reeds(f, (x * 1.1, 0, z), 0.4, 4); // one sees the wheel
        }
    }

    /// <summary>Seconds of the film after which the first car for a year leaves the lane, is back on it, and stands.</summary>
    private const double TakesOff = 7, Lands = 8.05, Stands = 8.8;

    /// <summary>Metres along the lane from the mill to where it does so, and its speed in a second.</summary>
    private const double Before = -4.6, Speed = 8.6, Behind = Before + (Lands - TakesOff) * Speed,
        Halt = Behind + (Stands - Lands) * Speed / 2;

    /// <summary>Seconds of the film after which the flour has found somebody, and after which all is washed off.</summary>
    private const double Bursts = TakesOff + 1.05, Washed = 60;

    /// <summary>The miller's flour comes over the new bridge faster than its builder had thought.</summary>
    private static void TooFast(Form f)
    {
        const double First = -44, Last = 44, Roof = 1.95, Falls = 0.7;
        double from = TakesOff - (Before - First) / Speed;
        Func<double, Point> way = share => OverTheBridge(Driven(double.Lerp(from, Stands, share)));
        f.Moving(Motions.Passing(from, Stands, way), Car);
        f.Moving(Motions.Between(Stands, Washed), car => car.At(OverTheBridge(Halt), () => Car(car), yaw: 180));
        f.Moving(Motions.Passing(Washed, Washed + (Last - Halt) / Speed,
            Motions.Straight(OverTheBridge(Halt), OverTheBridge(Last))), Car);
        for (int i = 0; i < 3; i++)
        {
            double x = i * 0.75 - 1.3, lands = Bursts + i * 0.07, loose = lands - Falls;
            f.Moving(Motions.Passing(from, loose, share => way(share * (loose - from) / (Stands - from))),
                sacks => sacks.At((x, Roof, 0), () => Sack(sacks)));
            Point leaves = OverTheBridge(Driven(loose)), to = (0.7 - i * 0.75, 1.8, Lane + 0.3);
            f.Moving(Motions.Passing(loose, lands, Motions.Thrown((leaves.X - x, leaves.Y + Roof, leaves.Z), to, 0.9)), Sack);
        }
        Surprises.Dust(f, Bursts, (-1.2, 1.3, Lane + 0.4), (1, 1.3, Lane + 0.4), 0.8, Flour, falls: 1.3);

        static void Car(Form car) => Traffic.Car.Offroader.Standing(car, CarRed);
    }

    /// <summary>Metres along the lane: at one speed, and then with all four wheels locked.</summary>
    private static double Driven(double seconds)
    {
        double braked = Math.Clamp((seconds - Lands) / (Stands - Lands), 0, 1);
        return seconds < Lands ? Before + (seconds - TakesOff) * Speed : double.Lerp(Behind, Halt, braked * (2 - braked));
    }

    private static readonly Finish Flour = new(0xEFEAE0, SurfaceKind.Glass);

    private static void Sack(Form f) => f.Use(Linen).Box((-0.3, 0, -0.42), (0.3, 0.32, 0.42), 0.12).Use(WoodPale)
        .Box((-0.31, 0.13, -0.06), (0.31, 0.33, 0.06), 0.02);

    /// <summary>Level on both sides; between them all four wheels are in the air, and then they bounce once.</summary>
    private static Point OverTheBridge(double driven)
    {
        const double Gravel = 0.05, High = 2.2, Bounce = 2.4, Hop = 0.25;
        double leap = (driven - Before) / (Behind - Before), hop = (driven - Behind) / Bounce;
        return (-driven, Gravel + Arc(leap) * High + Arc(hop) * Hop, 1.5);

        static double Arc(double share) => share is > 0 and < 1 ? 4 * share * (1 - share) : 0;
    }

    /// <summary>A trough out of the mill's gable lets water fall on the wheel, and where that strikes the brook it is white.</summary>
    private static void Splashing(Form f)
    {
        f.Use(OldStone).Block((-1.2, -0.1, -1.95), (0.6, 0.16, -1.7)); // where the race leaves the brook
        f.Use(PondWater).Block((-1.4, -0.1, -1.7), (0.6, 0.054, 2.2)).Foam((-0.1, 0.062, 1.6), 0.7, 2, 0.7)
            .Foam((-0.05, 0.068, 0.5), 0.6, 1.2);
        Trough(f);
        for (int i = 0; i < 7; i++)
            f.Use(PondWater).Jet((i * 0.08 - 0.24, TroughFloor + 0.09, Lip - 0.03), (0.001, 0, 0.7 + i * 3 % 4 * 0.04), 0.06, 0.045, 14);
    }

    /// <summary>Metres over the ground, just above the wheel, and from the wheel's middle to where the water leaps off.</summary>
    private const double TroughFloor = 2.68, Lip = 1;

    /// <summary>Of planks. It comes out of the wall behind the wheel's top and turns along the wheel.</summary>
    private static void Trough(Form f)
    {
        const double Half = 0.34, Board = 0.05, High = 0.24, Back = -1, Mouth = -0.45, Water = TroughFloor + 0.13;
        f.Use(Larch).Block((-Half, TroughFloor - Board, Back), (Half, TroughFloor, Lip))
            .Block((-Half, TroughFloor, Back), (Board - Half, TroughFloor + High, Lip))
            .Block((Half - Board, TroughFloor, Mouth), (Half, TroughFloor + High, Lip))
            .Block((-Half, TroughFloor, Back - Board), (Beside, TroughFloor + High, Back))
            .Block((Half, TroughFloor, Mouth), (Beside, TroughFloor + High, Mouth + Board))
            .Block((Half, TroughFloor - Board, Back), (Beside, TroughFloor, Mouth));
        f.Use(PondWater).Block((Board - Half, TroughFloor, Back), (Half - Board, Water, Lip - 0.04))
            .Block((Half - Board, TroughFloor, Back), (Beside, Water, Mouth));
        f.Use(WoodDark);
        foreach (double z in new[] { -0.85, 0.1, 0.85 })
        {
            f.Block((-Half - 0.04, TroughFloor + High, z - 0.04), (Half + 0.04, TroughFloor + High + 0.05, z + 0.04));
            if (z != 0.1) // there the wheel turns
                f.Beam((-Half, TroughFloor - 0.09, z), (Beside, TroughFloor - 0.09, z), 0.08)
                    .Beam((Beside, TroughFloor - 0.55, z), (Half + 0.02, TroughFloor - 0.1, z), 0.07);
        }
    }

    /// <summary>Metres from the mill's corner to the middle of its wheel, and over the ground.</summary>
    private const double Beside = 0.62, Axle = 1.05, Deep = 3;

    private static readonly Point corner = (3.3, 0, 6.1);

    /// <summary>The wheel's middle: to the right of the site's, up, and away from the street.</summary>
    public static readonly Vector3 Hub = new((float)(corner.X - Beside), (float)Axle, -(float)(corner.Z + Deep / 2));

    /// <summary>It turns about z, and has the mill on that side.</summary>
    public static void Wheel(Form f)
    {
        const double Radius = 1.45;
        const int Paddles = 14;
        f.Use(WoodDark).Cylinder((0, 0, -0.4), (0, 0, 0.7), 0.1, 10, 0);
        foreach (double z in new[] { -0.34, 0.26 })
        {
            f.Lathe((0, 0, z), (0, 0, z + 0.08), 24, (0, Radius - 0.2), (0, Radius), (0.08, Radius), (0.08, Radius - 0.2));
            for (int i = 0; i < 4; i++)
                f.At((0, 0, 0), () => f.Block((-0.05, 0.1 - Radius, z), (0.05, Radius - 0.1, z + 0.08)), pitch: i * 45);
        }
        for (int i = 0; i < Paddles; i++)
            f.At((0, 0, 0), () => f.Use(Larch).Block((-0.025, Radius - 0.32, -0.32), (0.025, Radius + 0.06, 0.32)),
                pitch: i * 360.0 / Paddles);
    }

    /// <summary>A small mill beside the brook, which turns its wheel.</summary>
    private static void Mill(Form f)
    {
        const double Wide = 3.6, Stone = 0.9, Eaves = 2.5, Ridge = 4.3;
        f.Use(OldStone).SolidBlock((0, -0.2, 0), (Wide, Stone, Deep))
            .Use(Larch).SolidBlock((0.05, Stone, 0.05), (Wide - 0.05, Eaves, Deep - 0.05))
            .Front(0.05, Wide - 0.05, 0, (0.05, Eaves), (Deep - 0.05, Eaves), (Deep / 2, Ridge));
        foreach (int side in new[] { -1, 1 })
            f.Use(TileRed).Front(-0.3, Wide + 0.3, 0, (Deep / 2, Ridge), (Deep / 2 + side * (Deep / 2 + 0.4), Eaves - 0.42),
                (Deep / 2 + side * (Deep / 2 + 0.4), Eaves - 0.28), (Deep / 2, Ridge + 0.16));
        foreach (double x in new[] { 0.75, 2.85 })
            f.Use(WindowInUse).Sheet(x - 0.35, 1.2, x + 0.35, 2.05, Deep + 0.01).Use(FrameWhite)
                .Beam((x, 1.2, Deep + 0.02), (x, 2.05, Deep + 0.02), 0.05)
                .Beam((x - 0.4, 1.16, Deep + 0.03), (x + 0.4, 1.16, Deep + 0.03), 0.08);
        f.Use(ShopGreen.On(SurfaceKind.Wood)).Box((1.35, 0, Deep), (2.25, 2.1, Deep + 0.05), 0);
        f.At((1.8, 2.35, Deep + 0.02), () => Lights.OnWall(f)).At((4.4, 0, Deep + 0.6), () => Stores.Pallet(f));
        f.At((0, 3.5, Deep / 2), () => Lights.OnWall(f), yaw: -90).At((-Beside, 0, Deep / 2), () => Splashing(f));
    }

    /// <summary>White down to the belt, and two eyes that open in it, and can't believe it.</summary>
    private static void Blinks(Form f, int who, double floured, double late)
    {
        const double Shut = 0.5, Each = 0.9, Blink = 0.16, Wide = 1.6; // seconds, and the size of the eyes
        foreach (double eyes in new[] { 0, Wide })
            f.Moving(seconds =>
            {
                double open = seconds - floured - Shut - late;
                bool isShut = open < 0 || open % Each > Each - Blink;
                return seconds >= floured && seconds < Washed && isShut == (eyes == 0) ? (Vector3.Zero, Quaternion.Identity) : null;
            }, white => Figures.FlouredChild(white, who, 0.44, eyes));
    }

    private static void Life(Form f)
    {
        double seat = Back(0.7) + 0.13 - 0.44;
        foreach (var (x, who) in new[] { (-0.8, 3), (0.6, 0) })
            f.At((x, seat, Lane + 0.3), () =>
            {
                const double Ducks = TakesOff + 0.15;
                f.Moving(Motions.Except(Ducks, Washed), fishes => Figures.SittingChild(fishes, who, 0.44));
                f.Moving(Motions.Between(Ducks, Bursts + 0.2), ducks => Figures.DuckingChild(ducks, who, 0.44));
                Blinks(f, who, Bursts + 0.2, who % 2 * 0.25);
            });
        f.At((-3.3, 0, 5), () => Surprises.Reacts(f, TakesOff, static miller => Figures.Stand(miller, 15),
            static miller => Figures.Startle(miller, 15)), yaw: 150);
        f.At((-0.7, seat + 0.87, Lane + 0.6), () => f.Use(WoodPale).Beam((0, 0, 0), (0.7, 0.9, 1.9), 0.025)
            .Use(FrameWhite).Beam((0.7, 0.9, 1.9), (0.7, -1.25, 2), 0.008));
        f.At((-6.8, 0, -4.2), () => Furniture.Bench(f)).At((-7.2, 0, -4.2), () => Figures.Sit(f, Figures.OldMan));
        f.At((6, 0, 4.4), () => LittleThings.Bicycle(f, ShopGreen), yaw: 12).At((9, 0.05, -3.1), () => Figures.Walk(f, 3), yaw: -86)
            .At((8.2, 0.05, -2.9), () => LittleThings.Dog(f, WoodPale), yaw: -80);
        f.At((10.8, 0, 4.3), () => Cart(f), yaw: 168);
        OnPond(f);
        foreach (int side in new[] { -1, 1 })
            foreach (double x in new[] { -22.5, 5.2 })
                f.At((x, 0, side * 3.7), () => Gardening.Border(f, side < 0 && x < 0 ? 12 : 5, 0.8, (int)x + side + 40));
    }

    /// <summary>A duck with her young, and lilies.</summary>
    private static void OnPond(Form f)
    {
        const double Level = 0.056;
        f.At((-0.4, Level, 10.4), () => Fowl.Duck(f, isDrake: false), yaw: 205);
        for (int i = 0; i < 4; i++)
            f.At((0.1 + i * 0.4, Level, 10.3 - i % 2 * 0.14), () => Fowl.Duckling(f), yaw: 190 + i * 7);
        f.At((-1.6, Level, 9.5), () => Fowl.Duck(f, isDrake: true), yaw: 160);
        for (int i = 0; i < 11; i++)
            f.At((-2.2 + i % 4 * 0.42, Level, 10.9 + i / 4 * 0.34 - i % 2 * 0.12), () =>
            {
                f.Use(LeafLime.On(SurfaceKind.Cloth)).Cylinder((0, 0, 0), (0, 0.012, 0), 0.17 + i % 3 * 0.03, 9, 0);
                if (i % 4 == 1) f.Use(FlowerWhite.On(SurfaceKind.Cloth)).Cone((0, 0.01, 0), (0, 0.11, 0), 0.03, 0.1, 7, 0);
            });
    }

    /// <summary>Flour from the mill.</summary>
    private static void Cart(Form f)
    {
        f.Use(Larch).SolidBlock((-1.2, 0.62, -0.6), (1.2, 0.7, 0.6)).Use(ShopGreen.On(SurfaceKind.Wood));
        foreach (double z in new[] { -0.62, 0.58 }) f.Block((-1.2, 0.7, z), (1.2, 1.02, z + 0.04));
        foreach (double z in new[] { -0.72, 0.66 })
        {
            f.Use(WoodDark).Lathe((0, 0.52, z), (0, 0.52, z + 0.08), 18, (0, 0.44), (0, 0.52), (0.08, 0.52), (0.08, 0.44));
            for (int i = 0; i < 4; i++) f.At((0, 0.52, z + 0.04), () =>
                f.Block((-0.46, -0.025, -0.02), (0.46, 0.025, 0.02)), pitch: i * 45);
        }
        f.Use(WoodDark).Beam((1.2, 0.66, -0.3), (2.7, 0.05, -0.3), 0.06).Beam((1.2, 0.66, 0.3), (2.7, 0.05, 0.3), 0.06);
        for (int i = 0; i < 7; i++) f.Use(Linen).Box((i % 4 * 0.56 - 1.1, 0.7 + i / 4 * 0.3, -0.35),
            (i % 4 * 0.56 - 0.6, 1 + i / 4 * 0.3, 0.35), 0.09);
    }

    private static void Board(Form f, string word) => f.Use(WoodPale).SolidBlock((-0.05, -0.3, -0.1), (0.05, 1.5, 0)).Use(WoodWhite)
        .Block((-0.6, 0.9, 0), (0.6, 1.5, 0.04)).Use(Charcoal).Words(word, (0, 1.2, 0.05), 0.3, 1);
}
