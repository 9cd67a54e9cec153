using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Before the tram depot: Number One is home, and everybody wants to ring its bell once. The street lies towards +z.</summary>
internal static class TramYard
{
    /// <summary>The hall's front, and the metres from one of its doors to the next.</summary>
    private const double Front = 7, BetweenDoors = 11.43;

    /// <summary>Metres from the hall's middle to the bed of Number One.</summary>
    public const double FirstDoor = -BetweenDoors;

    /// <summary>Of a tram's bed behind each door.</summary>
    private const double HalfBed = 3.4, BedDepth = 11.4;

    public static readonly (double Width, double Depth) Beds = (2 * HalfBed, BedDepth);

    public const string Tram = "Cargo_Tram";

    /// <param name="tram">Metres from the site's middle to that of the rails on which it stands.</param>
    public static void Build(Form f, double tram)
    {
        f.Use(Cobbles).Block((-36, -0.2, tram + 2), (36, 0.09, 24.4)).Block((-19.8, -0.2, Front), (24, 0.085, tram - 1.6));
        Name(f);
        for (int door = 1; door <= 3; door++) f.At(((door - 2) * BetweenDoors, 0, Front), () => Door(f, door, tram - Front));
        foreach (double x in new[] { -17, -5.7, 5.7, 17 }) f.At((x, 0, Front + 1.5), () => Lights.Flood(f, 6, 1.5));
        Platform(f, tram + 1.5);
        Welcome(f, tram);
        Clock(f, (3.4, 0.09, tram + 3.6));
        f.At((13, 0.09, 19.6), () => Gatherings.Cafe(f, 3, 4, ShopGreen));
        foreach (double x in new[] { -32, -22, 22, 32 })
            f.At((x, 0.09, 21.4), () =>
            {
                YardThings.TreeGrate(f);
                Gardening.Tree(f, (0, 0, 0), 7, Plants.Habit.StreetLime);
            });
        foreach (double x in new[] { -27, -19.6, 9.4, 27 }) f.At((x, 0.09, 22.4), () => Lights.Lantern(f));
        f.At((4, 0.09, 22.6), () => Boards.OnPosts(f, ShopGreen, 4.4, "NUMBER ONE", "RING ONCE. ONCE."), yaw: 6);
        f.At((-34, 0.05, 23.2), () => Gardening.Border(f, 11, 1.2, 4)).At((24, 0.05, 23.2), () => Gardening.Border(f, 11, 1.2, 7));
    }

    /// <summary>On a board as wide as three windows: none of them looks out from between its letters, or past its end.</summary>
    private static void Name(Form f) => f.At((0, 5.6, Front + 0.14), () =>
    {
        const double Half = 8.4, High = 1.66;
        f.Use(ShopGreen.On(SurfaceKind.Wood)).Block((-Half, 0, 0), (Half, High, 0.1)).Use(SignGold)
            .Words("TRAM DEPOT", (0, High / 2, 0.12), 1.12, 2 * Half - 0.8);
        foreach (double y in new[] { 0.08, High - 0.14 }) f.Sheet(0.1 - Half, y, Half - 0.1, y + 0.06, 0.115);
    });

    /// <summary>
    /// Its leaves stand open, and one of the old trams looks out, unless it is the first: that bed waits for Number One. Rails lead in from
    /// the track before the hall.
    /// </summary>
    /// <param name="toTrack">Metres from the wall to the track's middle.</param>
    private static void Door(Form f, int number, double toTrack)
    {
        const double Half = 2.3, High = 4.7, Proud = 0.3, LengthOfTram = 10, HalfTram = 1.3;
        double seen = number == 2 ? 1.1 : 3.6;
        Bed(f, number);
        if (number == 1) Workshop(f);
        else f.Put(Tram, (0, 0.14, seen - LengthOfTram / 2), 90).Solid((-HalfTram, 0, 0), (HalfTram, 3.4, seen));
        foreach (int side in new[] { -1, 1 })
        {
            double post = side * (Half + 0.22);
            f.Use(Sandstone).SolidBlock((post - 0.24, 0, 0), (post + 0.24, High, Proud + 0.08)).Use(ShopGreen.On(SurfaceKind.Wood))
                .SolidBlock((side * (Half + 0.5), 0.1, Proud), (side * (Half + 2.6), High - 0.2, Proud + 0.08)).Use(Sandstone.Lighter(20));
            foreach (double y in new[] { 0.3, 2.2, High - 0.5 })
                f.Block((side * (Half + 0.55), y, Proud), (side * (Half + 2.55), y + 0.14, Proud + 0.11));
            if (number > 1) Curve(f, toTrack, side * 0.66);
            else f.Use(WornSteel).Beam((side * 0.66, 0.1, 0), (side * 0.66, 0.1, toTrack - 5.4), 0.12, 0.08);
        }
        f.Use(Sandstone).Box((-Half - 0.6, High, 0), (Half + 0.6, High + 0.4, Proud + 0.14), 0.02);
        f.Use(ShopGreen).Cylinder((0, High + 0.3, Proud), (0, High + 0.3, Proud + 0.2), 0.42, 20, 0.02).Use(SignWhite)
            .Words($"{number}", (0, High + 0.3, Proud + 0.22), 0.5);
        foreach (double x in new[] { -1.3, 1.3 }) f.At((x, High + 0.42, Proud), () => Lights.OnWall(f));
        f.At((0, High - 0.1, Proud + 0.4), () => Lights.Hanging(f, 0.1));
    }

    /// <summary>A tram sleeps between walls of green and cream, below lamps that burn all day.</summary>
    private static void Bed(Form f, int number)
    {
        const double Top = 4.9, Dado = 1.5, Layer = 0.01;
        f.Use(Lights.Through(Concrete.Lighter(-30))).Floor(-HalfBed, -BedDepth, HalfBed, 0, 0.03);
        foreach (var (paint, low, high) in new[] { (tiles, 0, Dado), (plaster, Dado, Top) })
            f.Use(paint).Sheet(-HalfBed, low, HalfBed, high, -BedDepth).Use(paint.Lighter(-14))
                .Pane((-HalfBed, low, 0), (-HalfBed, low, -BedDepth), (-HalfBed, high, -BedDepth), (-HalfBed, high, 0))
                .Pane((HalfBed, low, -BedDepth), (HalfBed, low, 0), (HalfBed, high, 0), (HalfBed, high, -BedDepth));
        f.Use(plaster.Lighter(-36)).Pane((-HalfBed, Top, -BedDepth), (HalfBed, Top, -BedDepth), (HalfBed, Top, 0), (-HalfBed, Top, 0));
        f.Use(WornSteel);
        foreach (double x in new[] { -0.66, 0.66 }) f.Beam((x, 0.06, -BedDepth + 1), (x, 0.06, 0.4), 0.1, 0.08);
        f.At((0, 3, Layer - BedDepth), () => f.Use(Lights.Through(ShopRed)).Cylinder((0, 0, 0), (0, 0, 0.04), 1.25, 36, 0)
            .Use(Lights.Through(Linen)).Cylinder((0, 0, 0.04), (0, 0, 0.06), 1.05, 36, 0).Use(Lights.Through(ShopRed))
            .Words($"{number}", (0, 0, 0.07), 1.5));
    }

    private static readonly Finish plaster = new(0xB59A68, SurfaceKind.Sign, 0.28), tiles = new(0x3F6E56, SurfaceKind.Sign, 0.2);

    /// <summary>Where Number One was mended: benches and shelves along the walls, and those who still can't believe it.</summary>
    private static void Workshop(Form f)
    {
        Finish[] tins = [ShopRed, Mustard, CraneBlue, Linen, QuistGreen];
        foreach (int side in new[] { -1, 1 })
            f.At((side * HalfBed, 0, -4.4), () =>
            {
                f.Use(Lights.Through(Larch)).SolidBlock((-3.4, 0.84, 0), (3.4, 0.92, 0.8)).Use(Lights.Through(ShopGreen))
                    .Box((-3.3, 0, 0), (-1.4, 0.84, 0.7), 0.02).Box((1.4, 0, 0), (3.3, 0.84, 0.7), 0.02).Use(Lights.Through(Larch))
                    .Box((-3.4, 1.9, 0), (3.4, 1.96, 0.36), 0).Box((-3.4, 2.6, 0), (3.4, 2.66, 0.36), 0);
                for (int i = 0; i < (f.Coarse ? 0 : 26); i++)
                {
                    double x = i % 13 * 0.5 - 3, y = i < 13 ? 1.96 : 2.66;
                    f.Use(Lights.Through(tins[i * 3 % tins.Length]))
                        .Cylinder((x, y, 0.18), (x, y + 0.24 + i % 3 * 0.07, 0.18), 0.13, 12, 0.01);
                }
                for (int i = 0; i < 3; i++) // wheels that are left over
                    f.Use(Lights.Through(WornSteel)).Lathe((i * 0.9 - 0.9, 1.28, 0.1 + i * 0.05), (i * 0.9 - 0.9, 1.28, 1), 20,
                        (0, 0.1), (0, 0.34), (0.08, 0.34), (0.08, 0.26), (0.05, 0.24), (0.05, 0.1), (0, 0.1));
            }, yaw: side * -90);
        foreach (double x in new[] { -2.6, 2.6 })
            f.At((x, 0.03, 0.4 - BedDepth), () => Furniture.Planter(f, (int)x + 6));
        f.At((-2.1, 0.03, -1.2), () => Figures.Labourer(f, 2), yaw: 20)
            .At((2.1, 0.03, -1.5), () => Figures.Labourer(f, 5), yaw: -20);
        f.At((0, 4.9, -3), () => Lights.Hanging(f, 0.8)).At((0, 4.9, -6.5), () => Lights.Hanging(f, 0.8));
        LittleThings.Bunting(f, (-HalfBed, 4.2, -2), (HalfBed, 4.2, -2), 0.5);
    }

    /// <summary>One rail of the bend that joins the track.</summary>
    /// <param name="aside">Metres to the rail from the middle between both.</param>
    private static void Curve(Form f, double radius, double aside)
    {
        int pieces = f.Coarse ? 4 : 14;
        Point Spot(int i)
        {
            (double sin, double cos) = Math.SinCos(i * Math.PI / 2 / pieces);
            return (radius - (radius - aside) * cos, 0.1, (radius - aside) * sin);
        }
        f.Use(WornSteel);
        for (int i = 0; i < pieces; i++) f.Beam(Spot(i), Spot(i + 1), 0.12, 0.08);
    }

    /// <summary>Whoever wants a ride waits at the tram's rear end: nobody stands before its number except for a photograph.</summary>
    /// <param name="z">The edge at the rails.</param>
    private static void Platform(Form f, double z)
    {
        f.Use(Sandstone).Box((-5.4, 0, z), (3.4, 0.3, z + 2.1), 0.01).Solid((-5.4, 0, z), (3.4, 0.3, z + 2.1));
        f.At((0, 0.3, z), () =>
        {
            f.At((-3.2, 0, 0.7), () => Figures.Talk(f, 9), yaw: 215).At((-2.2, 0, 0.7), () => Figures.Stand(f, 12), yaw: 262)
                .At((-1.5, 0, 0.5), () => Figures.Child(f, 4), yaw: 275).At((-0.8, 0, 0.8), () => Figures.Stand(f, 15), yaw: 255);
            f.At((1.3, 0, 1), () => Gatherings.OnBench(f, 4), yaw: -90);
            f.At((-4.9, 0, 0.6), () => Figures.Watch(f, 17), yaw: 225).At((-4.3, 0, 0.5), () => Figures.Watch(f, Figures.OldMan), yaw: 220);
            foreach (double x in new[] { -3.6, 0 }) f.At((x, 0, 1.95), () => Lights.Low(f));
        });
        f.At((-2.6, 0.09, z + 2.5), () => Lights.Flood(f, 3.4, 3.8));
        f.At((-5.2, 0.09, z + 3.4), () => Photographer(f), yaw: 212);
    }

    /// <summary>With a camera as old as the tram.</summary>
    private static void Photographer(Form f)
    {
        const double Lens = 1.35;
        Figures.Work(f, 2);
        f.At((0, 0, 0.75), () =>
        {
            f.Use(WoodDark).Box((-0.13, Lens - 0.13, -0.1), (0.13, Lens + 0.13, 0.1), 0.01).Use(OstrinBlack)
                .Cylinder((0, Lens, 0.1), (0, Lens, 0.2), 0.06, 12, 0).Use(Larch);
            foreach (var (x, z) in new[] { (-0.3, -0.2), (0.3, -0.2), (0, 0.35) }) f.Beam((0, Lens - 0.13, 0), (x, 0, z), 0.03);
        });
    }

    /// <summary>A band before the first door, a banner and flags over it, balloons, and paper in all colours on the ground.</summary>
    private static void Welcome(Form f, double tram)
    {
        for (int i = 0; i < 5; i++)
            f.At((i * 0.85 - 18, 0.09, Front + 1.5 + Math.Abs(i - 2) * 0.2), () =>
                Figures.PlayHorn(f, i * 4 + 1, size: i == 2 ? 1.6 : 1), yaw: 12 - i * 6);
        f.At((-BetweenDoors, 5.5, Front + 0.5), () => Surprises.Reacts(f, NumberOne.Sleeps, static day => Banner(day, "WELCOME HOME"),
            static night => Banner(night, "SLEEP WELL")));
        foreach (var (from, to) in new[] { (-9.0, -2.5), (2.5, 9) })
            LittleThings.Bunting(f, (from, 5.2, Front + 0.6), (to, 5.2, Front + 0.6), 0.4);
        LittleThings.Bunting(f, (-5.7, 5.4, Front + 0.5), (3.4, 4.6, tram + 3.6), 0.7);
        foreach (var (x, z, turn, who) in new[] { (-15.2, 10.3, 60.0, 14), (-6.8, 9.2, -70, 9), (-6.2, 10.1, -75, 3) })
            f.At((x, 0.09, z), () => Surprises.Reacts(f, NumberOne.Sleeps - 0.3 + who * 0.03,
                (waits => Figures.Cheer(waits, who), turn),
                (moved => Figures.Marvel(moved, who), turn)));
        f.At((-6.6, 0.09, 11.1), () => Figures.CheeringChild(f, 5), yaw: -80)
            .At((-16, 0.09, 11), () => Figures.CheeringChild(f, 3), yaw: 75);
        Confetti(f, tram);
    }

    private static void Banner(Form f, string text)
    {
        f.Use(Linen).Box((-2.2, 0, 0), (2.2, 0.95, 0.03), 0).Use(ShopRed);
        foreach (double y in new[] { 0.05, 0.85 }) f.Sheet(-2.2, y, 2.2, y + 0.05, 0.035);
        f.Words(text, (0, 0.475, 0.04), 0.5, 4);
    }

    private static void Confetti(Form f, double tram)
    {
        Finish[] papers = [ShopRed.Lighter(30), OstrinYellow, CraneBlue, FrameWhite, MerchantOrange, QuistGreen];
        var dice = new Dice(9);
        for (int i = 0; i < (f.Coarse ? 0 : 1100); i++)
        {
            double x = dice.Between(-18, 2), z = tram + (i % 3 == 0 ? dice.Between(-5, -1.8) : dice.Between(3.8, 8)),
                size = dice.Between(0.025, 0.05);
            f.Use(papers[i % papers.Length].On(SurfaceKind.Cloth)).Floor(x - size, z - size, x + size, z + size, 0.1);
        }
    }

    private static void Clock(Form f, Point at) => f.At(at, () =>
    {
        f.Use(ShopGreen).Lathe((0, 0, 0), (0, 1, 0), 12, (0, 0.28), (0.7, 0.2), (0.8, 0.09), (3.3, 0.07), (3.4, 0.14), (3.4, 0))
            .Solid((-0.2, 0, -0.2), (0.2, 3.4, 0.2))
            .Cylinder((0, 3.95, -0.2), (0, 3.95, 0.2), 0.62, 24, 0.03);
        foreach (int turn in new[] { 0, 180 })
            f.At((0, 3.95, 0), () => f.Use(SignWhite).Cylinder((0, 0, 0.2), (0, 0, 0.22), 0.54, 24, 0).Use(OstrinBlack)
                .Beam((0, 0, 0.23), (0, 0.42, 0.23), 0.04)
                .Beam((0, 0, 0.23), (0.26, -0.14, 0.23), 0.05), yaw: turn);
        f.Light((0, 3.2, 0.7));
    });
}
