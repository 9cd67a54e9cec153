using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Below the wind turbine on the heath: one walks there on Sundays. The street lies towards +z.</summary>
internal static class WindHill
{
    /// <summary>Metres from the ground to the gallery round the tower.</summary>
    private const double Gallery = 11;

    /// <summary>By day a white tower; after dark it stands in the light of lamps at its foot.</summary>
    private static readonly Finish floodlit = new(0xDCDAD2, SurfaceKind.Sign, 0.13);

    /// <param name="foot">Of the tower.</param>
    public static void Build(Form f, Point foot)
    {
        Meadow(f, foot);
        Gardening.Path(f, Flagstones, 3, (foot.X, 25), (foot.X, foot.Z + 8));
        f.At(foot, () =>
        {
            Plaza(f);
            Tower(f);
            Stairs(f);
        });
        f.At((foot.X + 8.6, 0, 18.4), () => Boards.OnPosts(f, ShopGreen, 4.4, "ALDER VALE", "HARVESTS THE AIR"), yaw: -34);
        f.At((-14, 0, 8), () => Kiosk(f), yaw: 25);
        foreach (var (x, z, seed) in blankets) f.At((x, 0.1, z), () => Gatherings.Picnic(f, seed), yaw: seed * 25);
        Flyers(f, foot);
        f.At((foot.X - 0.8, 0.06, foot.Z + 12.6), () => Figures.Walk(f, 4), yaw: 176)
            .At((foot.X - 0.1, 0.06, foot.Z + 12.4), () => Figures.CheeringChild(f, 5), yaw: 184)
            .At((foot.X + 0.8, 0.06, foot.Z + 14), () => Figures.Point(f, 9), yaw: 170);
        AtTheGate(f, foot.X);
        for (double z = foot.Z + 10; z < 24; z += 4)
            foreach (int side in new[] { -1, 1 }) f.At((foot.X + side * 1.9, 0, z), () => Lights.Low(f));
    }

    /// <summary>Seconds of the film after which the wind has enough of a child that holds on to it.</summary>
    private const double Lifts = 9.2;

    /// <summary>Seconds of steady wind that would have turned whatever turns here as far. A gust takes the child along.</summary>
    public static double Blown(double seconds)
    {
        const double Calms = 16, Stronger = 2.5, Builds = 0.6;
        double gust = Math.Clamp(seconds, Lifts - Builds, Calms) - (Lifts - Builds);
        return seconds + Stronger * gust * gust / (gust + Builds);
    }

    /// <summary>Along the way from the street: toy windmills, and families who have come to see the large one.</summary>
    private static void AtTheGate(Form f, double way)
    {
        for (int i = 0; i < 13; i++)
            f.At((way + (i % 2 * 2 - 1) * 2.5, 0, 22 - i * 1.3), () => Pinwheel(f, i % 3 == 0 ? CraneBlue : ShopRed, i * 23),
                scale: 1.15);
        f.At((way + 0.3, 0.06, 20.4), () => Figures.Walk(f, 12), yaw: -22).At((way + 1, 0.06, 19.9), () => Figures.Walk(f, 5), yaw: -26)
            .Moving(Flight(), static flies => flies.At((0, 0, 0), () => Figures.FlyingChild(flies, 0), yaw: 60), Figures.RunningStride)
            .Moving(Motions.Still, sky => sky.Moving(Flight(), static kite => // on the side of the way where nothing else stands
            {
                Point hands = (0.16, 1.3, -0.08), high = (-1.6, 4.5, -1.6); // she hangs clear below it, against the sky
                kite.Use(FrameWhite).Beam(hands, high, 0.03);
                HillPark.Kite(kite, hands, high, ShopRed, yaw: -20, size: 1.3);
            }))
            .At((-0.75, 0.05, 21.5), () => Surprises.Reacts(f, Lifts + 0.3, static calm => Figures.Talk(calm, 7),
                static reaches => Figures.Cheer(reaches, 7)), yaw: 50);
        f.At((way - 11.3, 0.05, 21.8), () => Figures.CheeringChild(f, 6), yaw: 60)
            .At((way - 12.2, 0.05, 21.4), () => Figures.Point(f, 16), yaw: 100);
        HillPark.Kite(f, (way - 11.2, 1.4, 21.7), (way - 14, 7.4, 14), OstrinYellow, yaw: 20, size: 1.3);
        f.At((way - 1.1, 0.06, 12.4), () => LittleThings.Dog(f, WoodPale), yaw: 30)
            .At((way - 0.5, 0.06, 12.2), () => Figures.Walk(f, 8), yaw: 4);

        // There is so much wind here that the kite takes the child with it, and sets it down again.
        Motion Flight()
        {
            const double Highest = 11.3, Down = 16;
            return seconds =>
            {
                double up = Math.Clamp((seconds - Lifts) / (Highest - Lifts), 0, 1),
                    down = Math.Clamp((seconds - Highest) / (Down - Highest), 0, 1);
                float share = (float)(up * up * (3 - 2 * up) - down * down * (3 - 2 * down));
                return (new Vector3(-3 - 0.3f * share, 0.05f + 1.9f * share, 22.5f), Quaternion.Identity);
            };
        }
    }

    /// <summary>Children with kites round the square, and toy windmills along its edge.</summary>
    private static void Flyers(Form f, Point foot)
    {
        foreach (var (x, z, who, paint) in new[] { (-8.6, 3.0, 3, ShopRed), (7.2, 4.4, 1, OstrinYellow), (-7.4, -5, 4, MerchantOrange) })
        {
            f.At((foot.X + x, 0.1, foot.Z + z), () => Figures.CheeringChild(f, who), yaw: 60);
            HillPark.Kite(f, (foot.X + x + 0.3, 1.5, foot.Z + z), (foot.X + x - 7, 9 + who, foot.Z + z + 4), paint);
        }
        f.At((-7.1, 0.05, -9.4), () => Figures.Point(f, 9), yaw: 104).At((-7.3, 0.05, -8.5), () => Figures.CheeringChild(f, 2), yaw: 110);
        foreach (var (hand, high, paint) in kites)
        {
            HillPark.Kite(f, (hand.X, hand.Y + 1.4, hand.Z), high, paint, yaw: -48, size: 1.5);
            f.At(hand, () => Figures.CheeringChild(f, (int)high.Y), yaw: -60);
        }
        for (int i = 0; i < 24; i++)
        {
            (double sin, double cos) = Math.SinCos((i + 0.5) * Math.Tau / 24);
            if (sin > 0.9) continue; // the way in
            f.At((foot.X + 10.7 * cos, 0, foot.Z + 10.7 * sin), () => Pinwheel(f, i % 2 == 0 ? ShopRed : CraneBlue, i * 17));
        }
    }

    /// <summary>Where they are held, and where the wind holds them.</summary>
    private static readonly (Point Hand, Point High, Finish Paint)[] kites =
    [
        ((18.6, 0.1, -3.4), (11.8, 13, -0.3), KobbinRaspberry), ((22.6, 0.1, -0.6), (19.4, 18, 2.8), OstrinYellow),
        ((-4.6, 0.1, -22.4), (-9.3, 16, -21), QuistGreen), ((-11.4, 0.1, -22.6), (-15.6, 10.5, -22.6), ShopRed),
        ((13.4, 0.1, 1.6), (6.8, 8.5, 3.2), PelgarTurquoise),
    ];

    /// <summary>A rose of the winds, twenty metres across: each of its rays is named after what comes from there.</summary>
    private static void Plaza(Form f)
    {
        const double Radius = 10;
        f.Use(Limestone).Cylinder((0, -0.2, 0), (0, 0.1, 0), Radius + 0.4, 48, 0).Use(Flagstones)
            .Cylinder((0, -0.2, 0), (0, 0.11, 0), Radius, 48, 0);
        for (int i = 0; i < 16; i++)
        {
            double reach = i % 4 == 0 ? Radius - 0.4 : i % 2 == 0 ? Radius - 2.4 : Radius - 4.4;
            f.At((0, 0, 0), () => f.Use(TrevaNavy).Top(0, 0.122, 0, (0, 2.8), (0.85, 3.8), (0, reach)).Use(SignWhite with { Glow = 0.05 })
                .Top(0, 0.122, 0, (0, 2.8), (0, reach), (-0.85, 3.8)), yaw: i * 22.5);
        }
        for (int i = 0; i < 12; i++)
            f.At((0, 0.1, 0), () =>
            {
                f.Use(Bulb).Cylinder((0, 0, Radius - 0.3), (0, 0.04, Radius - 0.3), 0.12, 8, 0);
                if (i % 3 == 0) f.Light((0, 3.4, Radius - 2.5));
                if (i % 3 == 1) f.At((0, 0, Radius - 1), () => Gatherings.OnBench(f, i), yaw: 180);
            }, yaw: i * 30 + 15);
        f.At((-1.4, 0.12, 7.4), () => Figures.Point(f, 5), yaw: 190).At((0.2, 0.12, 7.8), () => Gatherings.Crowd(f, 6, 2.4), yaw: 180);
        f.At((5, 0.12, 4.6), () => Figures.CheeringChild(f, 0), yaw: 40)
            .At((-5.4, 0.12, 4), () => LittleThings.Bicycle(f, ShopRed), yaw: 60);
    }

    /// <summary>Rings of green that grow lighter upwards, as if the meadow climbed the tower.</summary>
    private static void Tower(Form f)
    {
        const double Foot = 1.66, Top = 1.3, High = 40;
        int bands = 20;
        for (int i = 0; i < bands; i++)
        {
            double low = 0.3 + High * i / bands, up = 0.3 + High * (i + 1) / bands;
            Finish paint = i < 7 ? new Finish(0x4C7A3A, SurfaceKind.Sign, 0.13).Towards(floodlit, i / 7.0)
                : i is 17 or 19 ? new Finish(0xB4342A, SurfaceKind.Sign) : floodlit;
            paint = paint with { Glow = 0.16 - 0.11 * i / bands }; // the lamps stand at its foot
            f.Use(paint).Cone((0, low, 0), (0, up, 0), double.Lerp(Foot, Top, (double)i / bands), double.Lerp(Foot, Top,
                (i + 1.0) / bands), 32, 0);
        }
    }

    /// <summary>They wind round the tower to a gallery, from which one sees three towns.</summary>
    private static void Stairs(Form f)
    {
        const double Near = 1.75, Far = 3.05, Rise = 0.22, Turn = 8.2;
        int steps = (int)(Gallery / Rise);
        for (int i = 0; i < steps; i++)
            f.At((0, i * Rise + 0.1, 0), () =>
            {
                f.Use(Larch).Box((Near, 0, -0.26), (Far, 0.07, 0.26), 0).Use(MerchantOrange).Beam((Far, 0, 0), (Far, 1, 0), 0.035);
                f.Beam((Far, 1, 0), (Far * Math.Cos(Turn * Math.PI / 180), 1 + Rise, -Far * Math.Sin(Turn * Math.PI / 180)), 0.07);
                if (i % 6 == 3) f.Use(Bulb).Box((Far - 0.1, -0.06, -0.1), (Far + 0.06, 0.02, 0.1), 0);
                if (i % 8 == 5) f.At((2.4, 0.07, 0), () => Figures.Walk(f, i), yaw: 180);
            }, yaw: i * Turn);
        f.At((0, Gallery, 0), () => Deck(f));
    }

    /// <summary>Wide enough for a party, with a gap through which the stairs come up. From below it is a large sunshade.</summary>
    private static void Deck(Form f)
    {
        const double Radius = 6.8, Well = 3.2, Tower = 1.4, First = 48, Last = 326; // degrees between which there are no stairs
        const int Gores = 24, Guests = 18;
        f.Use(MerchantOrange).Lathe((0, 0, 0), (0, 1, 0), 48, (-0.15, Well), (-0.15, Radius + 0.1), (0.06, Radius + 0.1), (0.06, Well));
        f.Use(Larch).Lathe((0, 0, 0), (0, 1, 0), 48, (0.05, Well), (0.05, Radius), (0.1, Radius), (0.1, Well), (0.05, Well))
            .Top(-0.15, 0.1, 0, Sector(First, Last, Tower, Well));
        for (int i = 0; i < Gores; i += 2)
            f.Use(FrameWhite).Top(-0.17, -0.15, 0, Sector(i * 360.0 / Gores, (i + 1) * 360.0 / Gores, Well, Radius));
        f.Use(MerchantOrange).Around(Contour.Arc(0, 0, Radius, 0, -345, 24), (length, _) => Industry.Railing(f, length), 0.1);
        f.Around(Contour.Arc(0, 0, Well, -Last, -360 - First, 6), (length, _) => Industry.Railing(f, length), 0.1);
        for (int i = 0; i < 8; i++)
            f.At((0, 0, 0), () =>
            {
                f.Use(MerchantOrange).Beam((1.6, -2.2, 0), (Radius - 0.3, -0.14, 0), 0.14).Use(Bulb)
                    .Box((-0.1, -0.26, Radius - 0.4), (0.1, -0.17, Radius - 0.2), 0);
                LittleThings.Bunting(f, (0, 4.4, 1.45), (0, 1.15, Radius), 0.25);
            }, yaw: i * 45);
        for (int i = 0; i < Guests; i++)
            f.At((0, 0, 0), () => f.At((0, 0.1, Radius - 0.45 - i % 3 * 0.2), () => AtTheRail(f, i)), yaw: i * 360.0 / Guests);

        static Flat[] Sector(double from, double to, double near, double far) =>
            [.. Contour.Arc(0, 0, far, -from, -to, 16), .. Contour.Arc(0, 0, near, -to, -from, 16)];
    }

    private static void AtTheRail(Form f, int who)
    {
        if (who % 5 == 1) Figures.Point(f, who + 2);
        else if (who % 5 == 2) Figures.CheeringChild(f, who);
        else if (who % 5 == 4) Figures.Cheer(f, who + 2);
        else Figures.Stand(f, who + 2);
    }

    /// <summary>Heather in waves, with the paths of hares between them.</summary>
    private static void Meadow(Form f, Point foot)
    {
        var dice = new Dice(36);
        f.Use(grass).Top(-0.1, 0.04, 0, Blot(0, 0, 23.6, 3)).Block((-22, -0.1, 14), (22, 0.038, 24.4));
        for (int i = 0; i < 30; i++)
            f.Use(i % 4 == 0 ? grass.Lighter(8) : heather.Lighter(i % 4 * 4))
                .Top(-0.1, 0.045 + i * 0.001, 0, Blot(dice.Between(-18, 18), dice.Between(-19, 18), dice.Between(3, 5.4), i));
        for (int i = 0; i < 2100; i++)
        {
            double x = dice.Between(-24, 24), z = dice.Between(-24, 24.4), wave = Math.Sin(x * 0.32 + Math.Sin(z * 0.21) * 1.6);
            double away = Math.Sqrt((x - foot.X) * (x - foot.X) + (z - foot.Z) * (z - foot.Z));
            bool isPath = Math.Abs(x - foot.X) < 2.6 && z > foot.Z || Math.Abs(x + 14) < 4 && Math.Abs(z - 8) < 4
                || Array.Exists(blankets, at => Math.Abs(x - at.X) < 2 && Math.Abs(z - at.Z) < 2);
            if (away < 11 || isPath || (f.Coarse ? i % 3 > 0 : IsSeenClosely(x - foot.X, z) || IsByThePicnic(x, z))) continue;
            Finish leaf = wave > 0.45 ? blossoms[i % 2] : wave > -0.35 ? blossoms[i % 3] : wave > -0.75 ? blossoms[1 + i % 3] : LeafLime;
            f.At((x, -0.04, z), () => Undergrowth.Bush(f, i, dice.Between(1.5, 2.3), dice.Between(0.55, 0.8), f.Coarse ? 7 : 15, leaf));
        }
        if (!f.Coarse) Sprigs(f, foot.X);
        foreach (var (x, z) in new[] { (-21.0, -14.0), (20, -18), (22, 14) }) Gardening.Tree(f, (x, 0, z), 6, Habit.Birch);
    }

    /// <summary>Metres from the middle towards the street, and to each side of the way, from which one bends down to the heather.</summary>
    private const double Closest = 16, Beside = 16;

    private static bool IsSeenClosely(double beside, double z) => z > Closest && Math.Abs(beside) < Beside;

    /// <summary>Where families watch the kites, so far round it.</summary>
    private static readonly Flat picnic = new(-6, -2.5);

    private const double Round = 5.5;

    private static bool IsByThePicnic(double x, double z) =>
        (x - picnic.X) * (x - picnic.X) + (z - picnic.Y) * (z - picnic.Y) < Round * Round;

    /// <summary>Small blossoms, close together on green stalks.</summary>
    private static void Sprigs(Form f, double way)
    {
        var dice = new Dice(37);
        for (int i = 0; i < 900; i++)
        {
            double beside = dice.Between(-Beside, Beside), z = dice.Between(Closest, 24.4);
            if (Math.Abs(beside) > 2.1) Sprig(f, dice, i, way + beside, z);
        }
        for (int i = 0; i < 420; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            double away = Round * Math.Sqrt((i + 0.5) / 420);
            Sprig(f, dice, i, picnic.X + away * cos, picnic.Y + away * sin);
        }
    }

    private static void Sprig(Form f, Dice dice, int seed, double x, double z)
    {
        if (Array.Exists(blankets, at => Math.Abs(x - at.X) < 1.7 && Math.Abs(z - at.Z) < 1.5)) return;
        double wave = Math.Sin(x * 0.9 + Math.Sin(z * 0.7) * 1.6), high = dice.Between(0.3, 0.46);
        Finish blossom = wave > 0.85 ? blossoms[3] : blossoms[seed % 2].Lighter(seed % 5 * 4);
        f.At((x, 0, z), () =>
        {
            Undergrowth.Tuft(f, seed, high, 5, GrassBlade);
            Undergrowth.Bush(f, seed, 0.55, high, 5, LeafHeather.Towards(LeafOak, 0.6).Lighter(-14));
            f.At((0, high * 0.3, 0), () => Undergrowth.Bush(f, seed + 7, 0.68, high * 0.7, 20, blossom));
        });
    }

    private static readonly Finish grass = new(0x494D2A, SurfaceKind.Earth), heather = new(0x4C3E40, SurfaceKind.Earth);

    /// <summary>In August, from purple to pink, and the dry stalks between.</summary>
    private static readonly Finish[] blossoms =
        [new(0x8A4A86, SurfaceKind.Leaf), new(0xA8609A, SurfaceKind.Leaf), LeafHeather, BlossomGold.Towards(GrassDry, 0.4)];

    private static readonly (double X, double Z, int Seed)[] blankets = [(14.0, 16.0, 2), (18, 6, 5), (-6, 19, 8), (-3.6, -3.2, 4)];

    /// <summary>A toy windmill as high as a child, in two colours.</summary>
    private static void Pinwheel(Form f, Finish paint, double turn)
    {
        const double High = 1.5, Long = 0.42, Spin = 210; // metres, and degrees in a second
        f.Use(FrameWhite).Beam((0, -0.1, 0), (0, High, 0), 0.03).At((0, High, 0.05), () => f.Moving(Spins, wheel =>
        {
            for (int i = 0; i < 6; i++)
                wheel.At((0, 0, 0), () => wheel.Use((i % 2 == 0 ? paint : OstrinYellow).On(SurfaceKind.Cloth))
                    .Pane((0, 0, 0), (0.2, 0.16, 0.08), (0.04, Long, 0), (0, 0, 0))
                    .Pane((0, 0, 0), (0.04, Long, 0), (0.2, 0.16, 0.08), (0, 0, 0)),
                    pitch: i * 60);
        }));

        (Vector3 Place, Quaternion Turn)? Spins(double seconds) =>
            (Vector3.Zero, Engine.Turn.About(Vector3.UnitZ, (float)((Spin * Blown(seconds) + turn) % 360)));
    }

    /// <summary>A patch without corners.</summary>
    private static Flat[] Blot(double x, double z, double radius, int seed) => [.. Enumerable.Range(0, 26).Select(i =>
    {
        double turn = i * Math.Tau / 26, away = radius * (0.9 + 0.1 * Math.Sin(i * 1.7 + seed) * Math.Cos(i * 0.6 + seed * 2));
        return new Flat(x + away * Math.Cos(turn), z + away * Math.Sin(turn));
    })];

    /// <summary>Lemonade, kites, and postcards with a turbine on them.</summary>
    private static void Kiosk(Form f)
    {
        f.Use(Flagstones).Cylinder((0, -0.2, 0), (0, 0.07, 0), 4, 24, 0).Use(ShopRed.On(SurfaceKind.Wood))
            .SolidBlock((-1.5, 0, 0.7), (1.5, 1, 1.1)).SolidBlock((-1.5, 0, -1.2), (-1.2, 1, 0.7)).SolidBlock((1.2, 0, -1.2), (1.5, 1, 0.7))
            .Use(FrameWhite).Box((-1.6, 1, 0.55), (1.6, 1.08, 1.4), 0);
        foreach (double x in new[] { -1.45, 1.45 })
            foreach (double z in new[] { -1.1, 1 }) f.Block((x - 0.05, 1, z - 0.05), (x + 0.05, 2.4, z + 0.05));
        for (int i = 0; i < 8; i++)
            f.At((0, 0, 0), () => f.Use(i % 2 == 0 ? ShopRed.On(SurfaceKind.Cloth) : Sailcloth)
                .Pane((-0.95, 2.35, 2.3), (0.95, 2.35, 2.3), (0, 3.5, 0), (0, 3.5, 0))
                .Pane((0.95, 2.34, 2.3), (-0.95, 2.34, 2.3), (0, 3.48, 0), (0, 3.48, 0)), yaw: i * 45);
        f.At((0, 0, 0), () => Figures.Talk(f, 10)).At((-0.5, 0.07, 2.2), () => Figures.Child(f, 1), yaw: 180)
            .At((0.6, 0.07, 2.4), () => Figures.Stand(f, 7), yaw: 190).At((0, 2.6, 0.4), () => Lights.Hanging(f, 0.2));
        f.At((2.4, 0.07, 1.4), () => Boards.Chalked(f, "LEMONADE", "KITES", "AIR: FREE"));
    }
}
