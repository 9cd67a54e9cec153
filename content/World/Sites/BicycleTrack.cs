using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A ring of humps and banked turns for bicycles, with those who ride on it and those who cheer.</summary>
internal static class BicycleTrack
{
    /// <summary>Half the length and half the width of the ring, and how wide the way is.</summary>
    private const double Along = 16, Across = 6.2, Half = 1.3;

    private const int Humps = 9;

    public static void Build(Form f, double width, double depth)
    {
        int parts = f.Coarse ? 40 : 240;
        Point[][] ribs = [.. Enumerable.Range(0, parts + 1).Select(i => Rib(Math.Tau * i / parts))];
        Track(f, ribs);
        Ramp(f);
        SmallLane(f);
        Infield(f);
        Func<double, Point> way = Motions.Over(Lap(0.75));
        foreach (var (turn, who, paint) in new[] { (0.42, 0, ShopRed), (1, 3, CraneBlue), (1.58, 8, MerchantOrange),
            (2.5, 7, QuistGreen), (3.2, 5, ShopRed), (5, 2, OstrinYellow), (5.54, 1, QuistGreen),
            (5.98, 4, MarnockBlue) })
            f.Moving(Motions.Circling(Round, turn / Math.Tau, way), rider => Rider(rider, who, paint));
        Record(f);
        f.At((19.4, 0, -7.6), () => StartHill(f));
        Start(f);
        Crowd(f, depth / 2);
        f.Around(Form.Oblong(width - 1.6, depth - 1.6), (length, side) =>
        {
            double gate = side == 0 ? length - 6 : length;
            Props.PicketFence(f, gate);
            f.Solid((0, 0, -0.1), (gate, 1, 0.1));
        });
        foreach (var (x, z) in new[] { (-21.6, -9.2), (-7, -10), (9, -10), (23.6, 3) }) Gardening.Tree(f, (x, 0, z), 6.2, Habit.Birch);
        foreach (double x in new[] { -20.5, 20.5 }) f.At((x, 0, depth / 2 - 1.4), () => Furniture.Mast(f, 6), yaw: 180);
        foreach (double x in new[] { -13.5, 1, 13 }) f.At((x, 0, 1 - depth / 2), () => Furniture.Mast(f, 6));
        foreach (double x in new[] { -9.4, 9.9 }) f.At((x, 0, 0), () => Lights.Lantern(f));
    }

    /// <summary>A way between two slopes of grass.</summary>
    private static void Track(Form f, Point[][] ribs)
    {
        f.Loft([.. ribs.Select(static rib => rib[..2])], static (_, _) => turf).Loft([.. ribs.Select(static rib => rib[3..])],
            static (_, _) => turf);
        Way(f, ribs);
        Crumbs(f, ribs);
        Edges(f, ribs);
    }

    /// <summary>Over the two humps that the player has pushed up, 8 m apart: now the smallest practise on them.</summary>
    private static void SmallLane(Form f)
    {
        const double End = 8, Wave = 8, High = 0.55, Middle = -1.5, Wide = 0.85, Foot = 0.5;
        int parts = f.Coarse ? 16 : 54;
        Track(f, [.. Enumerable.Range(0, parts + 1).Select(i => Section(End - 2 * End * i / parts))]);
        foreach (var (x, who, paint) in new[] { (4, 2, OstrinYellow), (0, 5, CraneBlue) })
            f.At((x, Section(x)[2].Y, Middle), () =>
            {
                f.At((0, 0, 0), () => LittleThings.Bicycle(f, paint), scale: 0.62);
                f.At((0.13, 0.03, 0), () => Figures.RidingChild(f, who), yaw: -90, scale: 0.8);
            });

        static Point[] Section(double x)
        {
            double top = 0.04 + High * (1 - Math.Cos(Math.Tau * x / Wave)) / 2;
            return [(x, -0.1, Middle - Wide - Foot), (x, top, Middle - Wide), (x, top, Middle), (x, top, Middle + Wide),
                (x, -0.1, Middle + Wide + Foot)];
        }
    }

    /// <summary>From the inner foot of the way over its surface to the outer foot.</summary>
    private static Point[] Rib(double turn)
    {
        (double sin, double cos) = Math.SinCos(turn);
        double bend = Math.Pow(Math.Abs(cos), 3); // at the ends of the ring
        double top = 0.3 + 0.95 * (1 - bend) * Math.Pow(Math.Sin(turn * Humps / 2), 2);
        var outwards = Vector2.Normalize(new Vector2((float)(cos / Along), (float)(sin / Across)));
        return [At(-Half - 1, -0.1), At(-Half, top), At(0, top + 0.3 * bend), At(Half, top + 1.5 * bend), At(Half + 1.3, -0.1)];

        Point At(double aside, double high) => (Along * cos + outwards.X * aside, high, Across * sin + outwards.Y * aside);
    }

    /// <summary>Clay that many wheels have made smooth, between slopes on which grass grows.</summary>
    private static readonly Finish packed = new(0x6C5A49, SurfaceKind.Earth), damp = new(0x43382E, SurfaceKind.Earth),
        dust = new(0x87765F, SurfaceKind.Earth), turf = new(0x4E582B, SurfaceKind.Earth);

    /// <summary>Of bare earth: lumpy, dusty where it is dry, and dark where wheels have pressed it.</summary>
    private static void Way(Form f, Point[][] ribs)
    {
        int across = f.Coarse ? 2 : 22;
        int[][] corners = [.. ribs.Select((rib, i) => Enumerable.Range(0, across + 1).Select(j => Corner(rib, i, j)).ToArray())];
        for (int i = 0; i < ribs.Length - 1; i++)
            for (int j = 0; j < across; j++) f.Quad(corners[i][j], corners[i + 1][j], corners[i + 1][j + 1], corners[i][j + 1]);

        int Corner(Point[] rib, int i, int j)
        {
            const double Lump = 0.05, Rut = 0.03;
            double aside = Half * (2.0 * j / across - 1);
            Point at = On(rib, aside);
            double rough = Relief.Rough((float)(at.X * 2.3), (float)(at.Z * 2.3), 3) - 0.5;
            double pressed = Pressed(Math.Tau * i / (ribs.Length - 1), aside);
            Vector3 along = Form.V(On(ribs[Math.Min(i + 1, ribs.Length - 1)], aside)) - Form.V(On(ribs[Math.Max(i - 1, 0)], aside));
            var normal = Vector3.Normalize(Vector3.Cross(along, Form.V(rib[3]) - Form.V(rib[1])));
            Finish dry = rough > 0 ? packed.Towards(dust, Math.Min(1, 3 * rough)) : packed.Towards(damp, Math.Min(1, -2.4 * rough));
            return f.Use(dry.Towards(damp, 0.4 * pressed)).Add(Form.V((at.X, at.Y + Lump * rough - Rut * pressed, at.Z)), normal);
        }
    }

    /// <summary>Clods and little stones, which wheels have thrown to both sides.</summary>
    private static void Crumbs(Form f, Point[][] ribs)
    {
        const int Each = 2;
        var dice = new Dice(21);
        for (int i = 0; i < (f.Coarse ? 0 : Each * (ribs.Length - 1)); i++)
        {
            int side = i % 2 * 2 - 1;
            double aside = side * (Half - Math.Pow(dice.Between(0, 1), 2) * 0.9 - 0.08), size = dice.Between(0.012, 0.045);
            Point at = On(ribs[i / Each], aside);
            f.At((at.X + dice.Between(-0.15, 0.15), at.Y, at.Z), () => f.Use(dice.Pick(packed, damp, dust, Rock))
                .Box((-size, -size, -size), (size, 0.7 * size, 0.8 * size), 0), yaw: i * 47, pitch: i * 31 % 40);
        }
    }

    /// <summary>On the way, so many metres outside of its middle.</summary>
    private static Point On(Point[] rib, double aside) => Form.Between(rib[2], aside < 0 ? rib[1] : rib[3], Math.Abs(aside) / Half);

    /// <summary>How deep wheels have sunk in, from 0 to 1: they follow each other, but nobody rides quite straight.</summary>
    private static double Pressed(double turn, double aside)
    {
        const double Tyre = 0.1;
        double deepest = 0;
        foreach (double line in new[] { -0.5, 0.1, 0.6 })
        {
            double beside = (aside - line - 0.22 * Math.Sin(5 * turn + 9 * line) - 0.1 * Math.Sin(13 * turn + 4 * line)) / Tyre;
            deepest = Math.Max(deepest, Math.Exp(-beside * beside));
        }
        return deepest;
    }

    /// <summary>Planks hold the way's edges; in the turns they are painted, so that nobody rides over the top.</summary>
    private static void Edges(Form f, Point[][] ribs)
    {
        const double Thick = 0.07, High = 0.14;
        int plank = f.Coarse ? 1 : 3;
        for (int i = 0; i < ribs.Length - 1; i++)
            foreach (int edge in new[] { 1, 3 })
                f.Use(i / plank % 2 == 0 ? ShopRed.On(SurfaceKind.Wood) : FrameWhite).Beam(ribs[i][edge], ribs[i + 1][edge], Thick, High);
    }

    /// <summary>Seconds of a lap.</summary>
    private const double Round = 13;

    /// <summary>Seconds of the film after which nobody says any more that Grandma is too old for this.</summary>
    private const double Flies = 7.7;

    /// <summary>Seconds after which she is back on the ground, and for how many she then lets them cheer.</summary>
    private const double Lands = Flies + (Landing - To) * Round / Math.Tau, Cheered = 1.6;

    /// <summary>Metres that she flies over the straight line from the ramp to where all land.</summary>
    private const double GrandmasHigh = 2.5;

    /// <summary>Where on the ring one is back on the ground.</summary>
    private const double Landing = 2.42;

    /// <summary>Places in the middle of the way. From the ramp one flies.</summary>
    private static Point[] Lap(double high)
    {
        const int Places = 720;
        Point[] lap = [.. Enumerable.Range(0, Places).Select(i => Place(Math.Tau * i / Places))];
        return [.. lap, lap[0]];

        Point Place(double turn)
        {
            Point ground = Rib(turn)[2];
            if (turn is < From or > Landing) return ground;
            if (turn < To) return ground with { Y = RampAt((turn - From) / (To - From)) };
            double flown = (turn - To) / (Landing - To);
            return ground with
            {
                Y = Math.Max(ground.Y, double.Lerp(RampAt(1), Rib(Landing)[2].Y, flown) + 4 * high * flown * (1 - flown)),
            };
        }
    }

    /// <summary>Where the ramp lies on the ring, and by how much its lip is higher than the way.</summary>
    private const double From = 1.62, To = 1.82, Rise = 0.8;

    private static double RampAt(double share) => Math.Max(Rib(double.Lerp(From, To, share))[2].Y,
        double.Lerp(Rib(From)[2].Y, Rib(To)[2].Y, share) + Rise * share * share) + 0.03;

    /// <summary>Of boards, on top of a hump: it gets steeper up to its lip, and whoever is fast enough flies.</summary>
    private static void Ramp(Form f)
    {
        const double Side = 0.72;
        const int Stripes = 7;
        int boards = f.Coarse ? 4 : 16;
        Point[][] ribs = [.. Enumerable.Range(0, boards + 1).Select(i => Section((double)i / boards))];
        f.Loft(ribs, static (i, face) => face == 1 ? Larch.Lighter(i % 3 * 9) : ShopRed.On(SurfaceKind.Wood));
        Point[] lip = ribs[^1];
        for (int i = 0; i < Stripes; i++)
        {
            double from = (double)i / Stripes, to = (i + 1.0) / Stripes;
            f.Use(i % 2 == 0 ? ShopRed.On(SurfaceKind.Wood) : FrameWhite).Pane(Form.Between(lip[0], lip[3], from),
                Form.Between(lip[0], lip[3], to), Form.Between(lip[1], lip[2], to), Form.Between(lip[1], lip[2], from));
        }
        f.Use(FrameWhite).Beam(lip[1], lip[2], 0.08, 0.1);
        for (int i = 0; i < boards; i++)
            foreach (int edge in new[] { 1, 2 }) f.Beam(ribs[i][edge], ribs[i + 1][edge], 0.07, 0.09);

        static Point[] Section(double share)
        {
            Point[] rib = Rib(double.Lerp(From, To, share));
            Point inner = On(rib, -Side), outer = On(rib, Side);
            double top = RampAt(share);
            return [inner with { Y = inner.Y - 0.1 }, inner with { Y = top }, outer with { Y = top }, outer with { Y = outer.Y - 0.1 }];
        }
    }

    /// <summary>A tower of boards from whose top one rolls down into the ring, towards -x.</summary>
    private static void StartHill(Form f)
    {
        const double High = 2.3, Half = 1.3, Long = 3.4, Foot = -4.6;
        f.Use(Larch).SolidBlock((0, High - 0.12, -Half), (Long, High, Half)).Use(Larch.Lighter(-14))
            .Side(-Half, Half, 0, (Foot, 0), (0, High - 0.12), (0, High), (Foot, 0.12));
        foreach (double x in new[] { 0.1, Long - 0.1 })
            foreach (double z in new[] { -Half + 0.1, Half - 0.1 })
                f.Use(WoodDark).SolidBlock((x - 0.09, -0.2, z - 0.09), (x + 0.09, High + 1, z + 0.09));
        foreach (double z in new[] { -Half + 0.1, Half - 0.1 })
            f.Use(ShopRed.On(Engine.SurfaceKind.Wood)).Beam((0.1, High + 0.95, z), (Long - 0.1, High + 0.95, z), 0.08, 0.14).Use(WoodDark)
                .Beam((0.1, 0.2, z), (Long - 0.1, High - 0.3, z), 0.07, 0.12);
        f.Use(ShopRed).Box((0.1, 0.9, Half), (Long - 0.1, 1.7, Half + 0.06), 0.01).Use(FrameWhite)
            .Words("START", (Long / 2, 1.3, Half + 0.07), 0.55, Long - 0.6);
        foreach (var (x, who, paint) in new[] { (0.7, 3, OstrinYellow), (2.5, 5, CraneBlue) }) f.At((x, High, 0.3 - x * 0.2), () =>
        {
            f.At((0, 0, 0), () => LittleThings.Bicycle(f, paint), scale: 0.78);
            f.At((0.16, 0.04, 0), () => Figures.RidingChild(f, who), yaw: -90);
        }, yaw: x < 1 ? 0 : 12);
        foreach (double x in new[] { 0.6, Long - 0.6 }) f.At((x, 0, Half + 1.9), () => Lights.Flood(f, 2.6, 1.9));
    }

    /// <summary>Along +x.</summary>
    private static void Rider(Form f, int who, Finish paint) => f.At((0, 0.02, 0), () =>
    {
        f.At((0, 0, 0), () => LittleThings.Bicycle(f, paint), scale: 0.78);
        f.At((-0.26, 0, 0), () => Figures.RacingChild(f, who, helmets[who % helmets.Length]), yaw: 90);
        Dust(f, who);
    }, roll: who % 2 * 10 - 5);

    /// <summary>Nobody is faster than Grandma: after the longest flight of all she lets go of the handlebar and is cheered.</summary>
    private static void Record(Form f)
    {
        const double LetsGo = Lands + 0.25, GoesOn = Lands + Brakes + Cheered;
        Motion rides = Motions.Circling(Round, (To - Math.Tau * Flies / Round) / Math.Tau, Motions.Over(Lap(GrandmasHigh)));
        f.Moving(seconds => seconds is >= LetsGo and < GoesOn ? null : rides(Ridden(seconds)), static races =>
        {
            Grandma(races, Figures.Race);
            Dust(races, 6);
        });
        f.Moving(seconds => seconds is >= LetsGo and < GoesOn ? rides(Ridden(seconds)) : null, static wins =>
            Grandma(wins, Figures.WinRace));
    }

    /// <summary>Seconds in which she slows down after her landing.</summary>
    private const double Brakes = 0.45;

    /// <summary>Seconds that she would have needed at full speed for the way that she has ridden.</summary>
    private static double Ridden(double seconds)
    {
        const double Slower = 0.92; // by this share
        double braked = Math.Clamp(seconds - Lands, 0, Brakes), rolled = Math.Clamp(seconds - Lands - Brakes, 0, Cheered);
        return seconds - Slower * (braked * braked / (2 * Brakes) + rolled);
    }

    private static void Grandma(Form f, Action<Form, int, Finish> rides) => f.At((0, 0.02, 0), () =>
    {
        f.At((0, 0, 0), () => LittleThings.Bicycle(f, CraneBlue), scale: 0.78 * Figures.AdultToChild);
        f.At((-0.26 * Figures.AdultToChild, 0, 0), () => rides(f, Figures.Grandma, KobbinRaspberry), yaw: 90);
    }, roll: -5);

    private static readonly Finish[] helmets = [CraneBlue, OstrinYellow, ShopRed.Lighter(20)];

    /// <summary>What the rear wheel throws up.</summary>
    private static void Dust(Form f, int seed)
    {
        var dice = new Dice(seed);
        for (int i = 0; i < (f.Coarse ? 0 : 260); i++)
        {
            double behind = dice.Between(0, 1), high = 0.5 * behind * (1.3 - behind) * dice.Between(0, 2);
            double size = dice.Between(0.006, 0.018);
            f.At((-0.5 - 1.7 * behind, 0.02 + high, dice.Between(-0.3, 0.3) * behind), () =>
                f.Use(packed.Lighter(i % 3 * 10 - 20)).Patch((-size, -size, 0), (size, -size, 0), (0, size, 0))
                    .Patch((size, -size, 0), (-size, -size, 0), (0, size, 0)), yaw: i * 31, pitch: i * 47);
        }
    }

    private static void Infield(Form f)
    {
        const double Step = 0.45;
        f.At((-8.6, 0.02, 1.3), () => Gardening.Border(f, 3.8, 1.4, 3)).At((3.8, 0.02, 1), () => Gardening.Border(f, 4.6, 1.4, 8));
        f.At((-3.6, 0, -3.2), () => f.GivesWay(Motions.Between(double.MinValue, Lands), static board => FastestLap(board, "GRANDMA 31.4"))
            .Moving(Motions.Between(Lands, double.MaxValue), static board => FastestLap(board, "GRANDMA AGAIN")), yaw: -5);
        f.At((-4.6, 0, 2.4), () => Gatherings.Crowd(f, 4, 8, atRace: true), yaw: -6);
        f.At((-4.2, 0, 1.4), () =>
        {
            f.Use(Larch).SolidBlock((0, 0, -0.45), (7, Step, 0.45))
                .At((0, Step, 0), () => Gatherings.Crowd(f, 17, 7, atRace: true)); // they see more
        }, yaw: -6);
        foreach (double x in new[] { -1.2, 9.2 }) f.At((x, 0, 0.1), () => Lights.Post(f, 3.6));
        LittleThings.Bunting(f, (-1.2, 3.5, 0.1), (9.2, 3.5, 0.1), 0.7);
    }

    private static void FastestLap(Form f, string whose) => Boards.OnPosts(f, ShopRed, 3.6, "FASTEST LAP", whose);

    /// <summary>An arch over the way, through which everybody comes who has done a lap.</summary>
    private static void Start(Form f) => f.At((9.4, 0, Across * 0.81), () =>
    {
        const double Deep = 2.6, High = 3.4;
        foreach (double z in new[] { -Deep, Deep }) f.Use(Larch).SolidBlock((-0.12, -0.2, z - 0.12), (0.12, High, z + 0.12));
        foreach (int turn in new[] { 90, -90 })
            f.At((0, High - 0.45, 0), () => f.Use(ShopRed.On(SurfaceKind.Wood))
                .Box((-Deep - 0.3, -0.42, 0), (Deep + 0.3, 0.42, 0.08), 0.02).Use(FrameWhite)
                .Words("HUMPS AS RESOLVED", (0, 0, 0.09), 0.42, 4.8), yaw: turn);
        for (int i = 0; i < 10; i++)
            f.Use(i % 2 == 0 ? FrameWhite : FrameDark).Block((-0.16, High, i * 0.56 - 2.8), (0.16, High + 0.22, i * 0.56 - 2.24));
        foreach (double z in new[] { -1.4, 1.4 }) f.At((0, High - 0.9, z), () => Lights.Hanging(f, 0.05));
    }, yaw: 0);

    private static void Crowd(Form f, double front)
    {
        const double First = -4.6, Bale = 0.42;
        for (int i = 0; i < 5; i++) f.At((First + i * 2.3, 0, front - 2.1), () => LittleThings.HayBale(f), yaw: i * 5 % 9);
        f.At((First - 0.1, Bale, front - 2.1), () => Figures.UrgingChild(f, 1), yaw: 200)
            .At((First + 2.4, Bale, front - 2.1), () => Figures.CheeringChild(f, 9), yaw: 184)
            .At((First + 3.6, 0, front - 2), () => Figures.UrgingChild(f, 2), yaw: 170)
            .At((First + 6.9, 0, front - 2), () => Figures.Sit(f, 4, 0.42), yaw: 176);
        f.At((7.6, 0, front - 2.1), () => Gatherings.Crowd(f, 11, 1.8, atRace: true), yaw: 180);
        f.At((4.6, 0, front - 1.5), () => Gatherings.Crowd(f, 25, 9.6, atRace: true), yaw: 180); // behind those who sit
        foreach (var (x, paint) in new[] { (-22.6, ShopRed), (-21.8, CraneBlue), (13.6, MarnockBlue) }) f.At((x, 0, front - 2.4), () =>
            LittleThings.Bicycle(f, paint), yaw: 78);
        f.At((15.6, 0, front - 2.2), () =>
        {
            Fixtures.Stall(f, ShopBlue, isLit: true);
            f.At((0, 0, -0.5), () => Figures.Stand(f, 3));
            f.At((-1.2, 0, 1.8), () => Figures.Child(f, 3), yaw: 170);
            f.At((2.7, 0, 0.9), () => Boards.Chalked(f, "LEMON", "PLUM", "MUD"));
        }, yaw: 0);
        Lights.Festoon(f, (9.4, 3.6, Across * 0.81 + 2.6), (20.5, 4.4, front - 1.4), 0.7);
    }
}
