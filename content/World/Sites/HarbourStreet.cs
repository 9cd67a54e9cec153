using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>What makes a street out of a road along x: trees, lamps and people on both pavements, from `kerb` to `houses`.</summary>
internal static class HarbourStreet
{
    /// <summary>Metres from the road's kerb to the old pavement.</summary>
    private const double ParkingStrip = 2.6;

    /// <summary>While the road still waits, its shops are open again.</summary>
    /// <param name="hasTables">Whether people sit under sunshades between the lamps.</param>
    public static void Pavements(Form f, double length, double kerb, bool hasTables = true)
    {
        double half = length / 2, walk = kerb + 1.5;
        foreach (int side in new[] { -1, 1 })
        {
            // Where cars used to park, the pavement now reaches to the road.
            f.Use(Sandstone).Block((-half, -0.1, side * kerb), (half, 0.1, side * (kerb + 0.25))).Use(Flagstones)
                .Block((-half, -0.1, side * (kerb + 0.25)), (half, 0.09, side * (kerb + ParkingStrip)));
            double yaw = side > 0 ? 180 : 0;
            for (double x = -half + 7; x < half - 4; x += 12)
            {
                f.At((x, 0.1, side * walk), () => Lights.Lantern(f))
                    .At((x + 2, 0.1, side * walk), () => Furniture.Planter(f, (int)x + side));
                if (!hasTables || x < 8 - half) continue; // there one comes in
                f.At((x + 5.6, 0.1, side * (walk + 0.7)), () => Furniture.Table(f, (int)(x + side) % 2 == 0 ? ShopRed : ShopBlue));
                f.At((x + 5.2, 0.1, side * (walk + 1.3)), () => Figures.Sit(f, (int)(x + half) + side + 1), yaw: yaw);
            }
        }
        f.At((-13.6, 0.1, -walk - 1.4), () => Figures.Talk(f, 4), yaw: 80)
            .At((-12.6, 0.1, -walk - 1.5), () => Figures.Stand(f, 7), yaw: -95);
        f.At((3, 0.1, walk + 1.6), () => Figures.Walk(f, 3), yaw: 90).At((8.8, 0.1, -walk - 2), () => Figures.Walk(f, 10), yaw: -88)
            .At((4.1, 0.1, walk + 1.3), () => LittleThings.Dog(f, ShopBrown), yaw: 90);
    }

    /// <summary>
    /// The street is open: a banner and lamps across it, trees along its kerbs, and everybody is out to see the first car.
    /// </summary>
    public static void Open(Form f, double length, double kerb)
    {
        Pavements(f, length, kerb, hasTables: false);
        double half = length / 2, walk = kerb + 1.3;
        for (double x = -half + 3; x < half; x += 12) Lime(f, x, walk);
        foreach (double x in new[] { -9, 9 }) Lime(f, x, -7.5); // the player's
        for (double x = -half + 7; x < half - 4; x += 12) Lights.Festoon(f, (x, 4.6, -walk - 0.2), (x, 4.6, walk + 0.2), 0.5);
        LittleThings.Bunting(f, (7.4, 5.6, -walk - 4), (8.2, 5.6, walk + 4), 0.5);
        Banner(f, -16, walk);
        FirstCars(f);
        f.At((-4, 0.1, walk + 3.4), () =>
        {
            Fixtures.Stall(f, ShopBlue);
            f.At((0, 0, -0.5), () => Figures.Stand(f, 10)).At((-0.6, 0, 1.8), () => Figures.Talk(f, 1), yaw: 182)
                .At((0.9, 0, 1.9), () => Figures.Stand(f, 9), yaw: 170);
            f.At((2.5, 0, 1), () => Boards.Chalked(f, "COD", "CRAB", "NO", "DUST"));
        }, yaw: 180);
        f.At(Rope, () => RopeForAll(f));
        f.At((-15.4, 0.1, -kerb - 0.7), () => Gatherings.Crowd(f, 2, 5, atRace: true))
            .At((0.4, 0.1, kerb + 0.6), () => Gatherings.Crowd(f, 7, 6, atRace: true), yaw: 180);
        f.At((4.6, 0.1, walk + 3.2), () => StreetLife.Flowers(f), yaw: 200).At((9.6, 0.1, walk + 3.2), () => StreetLife.Band(f), yaw: 215);
        foreach (var (x, paint) in new[] { (14.6, ShopRed), (15.4, CraneBlue), (16.2, OstrinYellow) }) f.At((x, 0.1, walk + 2.6), () =>
            LittleThings.Bicycle(f, paint), yaw: 82);
    }

    /// <summary>Metres over the ground of the asphalt, and from the middle of the road to that of a lane.</summary>
    private const double Road = 0.06, Lane = 1.6;

    /// <summary>
    /// The fishmonger is the first, as he has told everybody. But a cat was here before him, and it sits where it sits. The others have to
    /// wait behind him.
    /// </summary>
    private static void FirstCars(Form f)
    {
        const double Stops = 6.9, Slips = Stops - 0.45, From = -46, To = -7.6, Apart = 8.4;
        Drives(0, van =>
        {
            FishVan(van);
            van.Moving(Motions.Except(Slips, Slips + Lies), static fish =>
                fish.At(OnRoof, () => Surprises.Carp(fish, silver), scale: Tuna));
        });
        Drives(1, static car => Traffic.Car.Saloon.Standing(car, CarRed));
        Drives(2, static car => Traffic.Car.Hatchback.Standing(car, CarBlue));
        Point van = Way(0)(Slips / Stops);
        Delivery(f, Slips, (van.X + OnRoof.X, van.Y + OnRoof.Y, Lane));

        void Drives(int place, Action<Form> car) => f.Moving(Motions.Going(0, Stops + place * 0.3, Way(place)), car);

        static Func<double, Point> Way(int place) =>
            Motions.Braking((From - place * Apart, Road, Lane), (To - place * Apart, Road, Lane));
    }

    /// <summary>The middle of what lies on the van, as seen from that, and how many times as large as a carp it is.</summary>
    private static readonly Point OnRoof = (-0.3, 2.84, 0);

    private const double Tuna = 3.2;

    /// <summary>Seconds after which somebody has cleared the road.</summary>
    private const double Lies = 60;

    private static readonly Finish silver = new(0x6A8494, SurfaceKind.Lacquer);

    /// <summary>
    /// The van stops. What is on its roof doesn't: it slides on over the new tar, as far as the cat, which knows what to do with it.
    /// </summary>
    private static void Delivery(Form f, double leaves, Point roof)
    {
        const double Flight = 0.5, Slide = 1.1, Air = Flight / (Flight + Slide), Low = Road + 0.13 * Tuna;
        double arrives = leaves + Flight + Slide;
        Point lands = (-3.6, Low, Lane), rests = (-0.9, Low, Lane), waits = (0.95, Road, Lane - 0.1);
        Func<double, Point> falls = Motions.Thrown(roof, lands, 0.35), slides = Motions.Halting(lands, rests);
        Motion way = Motions.Sliding(leaves, arrives, share => share < Air ? falls(share / Air) : slides((share - Air) / (1 - Air)));
        f.Moving(seconds => seconds < leaves || seconds >= leaves + Lies ? null : (way(seconds)!.Value.Place, Dives(seconds - leaves)),
            static fish => fish.At((0, 0, 0), () => Surprises.Carp(fish, silver), scale: Tuna));

        const double ToUs = -90; // degrees by which it turns in the air, for everybody shall see whose fish that is
        double leaps = arrives + 0.45, sits = leaps + 0.45;
        Motion leap = Motions.During(0, leaves + Lies, Motions.Sliding(leaps, sits, Motions.Thrown(waits,
            (rests.X + 0.1, Low + 0.13 * Tuna, Lane), 0.55)));
        f.Moving(seconds => leap(seconds) is { } at
            ? (at.Place, Turn.About(Vector3.UnitY, (float)(ToUs * Motions.Eased(seconds, leaps, sits)))) : null,
            static cat => cat.At((0, 0, 0), () => Cats.Sit(cat, PipeOrange), yaw: 180, scale: 1.7));

        // Head first off the roof, level on the road, and a little to and fro on its belly in the end.
        Quaternion Dives(double gone)
        {
            double lain = Math.Max(0, gone - Flight);
            return Turn.About(Vector3.UnitZ, (float)(-24 * Math.Sin(Math.PI * Math.Clamp(gone / Flight, 0, 1))))
                * Turn.About(Vector3.UnitX, (float)(14 * Math.Exp(-1.5 * lain) * Math.Sin(9 * lain)));
        }
    }

    private static void FishVan(Form van)
    {
        const double Side = 1;
        Traffic.Car.Van.Standing(van, CarWhite);
        van.BothSides(() => van.Use(ShopBlue).Box((-2.1, 1.12, Side), (0.2, 1.92, Side + 0.02), 0));
        foreach (int turn in new[] { 0, 180 })
            van.At((-0.95, 1.52, 0), () => van.Use(SignWhite).Words("FISH!", (0, 0, Side + 0.04), 0.6, 2.1), yaw: turn);
    }

    private static void Lime(Form f, double x, double z) => f.At((x, 0.1, z), () =>
    {
        YardThings.TreeGrate(f);
        Gardening.Tree(f, (0, 0, 0), 6, Habit.StreetLime);
    });

    /// <summary>On the side that the sun reaches.</summary>
    private static readonly Point Rope = (-3.2, 0.1, -8.5);

    /// <summary>High enough for any truck, and read from both ends of the street.</summary>
    private static void Banner(Form f, double x, double walk)
    {
        const double Low = 5, High = 5.9, Half = 3.6;
        f.Use(FrameDark);
        foreach (double y in new[] { Low, High }) f.Beam((x, y, -walk - 5), (x, y, walk + 5), 0.02);
        foreach (int turn in new[] { 90, -90 })
            f.At((x, 0, 0), () => f.Use(Sailcloth).Box((-Half, Low, 0), (Half, High, 0.02), 0).Use(ShopRed)
                .Words("BLACK AND SHINING", (0, (Low + High) / 2, 0.04), 0.58, 2 * Half - 0.5), yaw: turn);
    }

    /// <summary>
    /// The thickest that was ever made in this street, round a bollard for which no ship is large enough. Children climb on it.
    /// </summary>
    private static void RopeForAll(Form f)
    {
        const double Thick = 0.2, Turns = 2;
        const int Steps = 32;
        f.Use(Granite).Cylinder((0, -0.1, 0), (0, 0.12, 0), 2, 28, 0.02)
            .Solid((-0.9, 0, -0.9), (0.9, 2.6, 0.9));
        f.At((0, 0.1, 0), () => Bollard(f));
        Point[] end = [(1.3, 0.34, 2), (0.5, 0.32, 2.6), (-0.6, 0.32, 2.5), (-1.5, 0.32, 1.9), (-2.2, 0.32, 1.6), (-2.85, 0.3, 1.75)];
        Point[] tail = Soft([.. end.Reverse(), (Post + Thick, 0.36, 0)]);
        Point[] course = [.. tail[..^1], .. Enumerable.Range(0, (int)(Turns * Steps)).Select(static i =>
        {
            (double sin, double cos) = Math.SinCos((double)i / Steps * Math.Tau);
            return new Point((Post + Thick) * cos, 0.36 + i * 0.42 / Steps, (Post + Thick) * -sin);
        }), (Post, 1.24, -0.5), (0, 1.26, -0.3)]; // behind the last turn it is tucked in
        Laid(f, course, Thick);
        f.At(end[^1], () => Frayed(f, Thick), yaw: 20);
        f.At((-0.16, 2.03, 0.63), () => Figures.SittingChild(f, 1), yaw: -14)
            .At((-1.2, 0.25, -0.5), () => Figures.ClimbingChild(f, 4), yaw: -113)
            .At((0.5, 0, 2.6), () => Figures.SittingChild(f, 2, 0.5), yaw: -50)
            .At((-1.1, 0, 2.1), () => Figures.SittingChild(f, 7, 0.5), yaw: -150)
            .At((-1.9, 0, -2), () => Figures.Point(f, Figures.OldMan), yaw: 45);
        Square(f);
    }

    /// <summary>Metres from the middle of the bollard to the side of its shaft.</summary>
    private const double Post = 0.62;

    /// <summary>As black as the street, and polished by children every day.</summary>
    private static readonly Finish polished = new(0x08090B, SurfaceKind.Lacquer);

    /// <summary>As on any quay, but three times as high: cast iron, bolted down, with a head that no rope slips over.</summary>
    private static void Bollard(Form f)
    {
        const int Bolts = 12, FirstSeen = -105; // degrees to the side that one sees on the way up the street
        f.Use(polished).Lathe((0, 0, 0), (0, 1, 0), f.Coarse ? 20 : 64,
            (0, 1.3), (0.08, 1.3), (0.1, 0.8), (0.3, Post), (1.48, Post), (1.53, 0.635), (1.59, 0.66), (1.66, 0.695), (1.74, 0.75),
            (1.82, 0.81), (1.9, 0.868), (1.98, 0.915), (2.06, 0.945), (2.14, 0.955), (2.22, 0.935), (2.29, 0.885), (2.35, 0.8),
            (2.4, 0.68), (2.43, 0.54), (2.45, 0.36), (2.46, 0.18), (2.46, 0));
        f.Use(Brass).Lathe((0, 1.44, 0), (0, 2, 0), f.Coarse ? 12 : 48, (0, Post), (0.01, Post + 0.035), (0.07, Post + 0.035),
            (0.08, Post));
        f.At((0, 2, 0), () => f.Use(Brass).LettersRound("THE LAST ROPE", 0.22, 0.962, slant: 0), yaw: FirstSeen);
        for (int i = 0; i < Bolts; i++)
            f.At((0, 0.08, 0), () => f.Use(Brass).Cylinder((0, 0, 1.17), (0, 0.05, 1.17), 0.05, 6, 0), yaw: i * 360.0 / Bolts);
    }

    /// <summary>Shallow, over blue tiles.</summary>
    private static readonly Finish basin = new(0x2A5E6A, SurfaceKind.Water);

    /// <summary>A ring of water, lamps that shine on the rope, and those who have come to see it.</summary>
    private static void Square(Form f)
    {
        const int Lamps = 4;
        const double Plinth = 2, Water = 2.45, Rim = 2.62;
        f.Use(Granite.Lighter(-14)).Cylinder((0, -0.1, 0), (0, 0.012, 0), Rim + 0.5, 36, 0).Use(basin)
            .Lathe((0, 0, 0), (0, 1, 0), 36, (0.06, Water), (0.06, Plinth - 0.02)).Use(Granite.Lighter(12))
            .Lathe((0, 0, 0), (0, 1, 0), 36, (0, Rim), (0.12, Rim), (0.12, Water), (0, Water));
        f.Use(Bulb).Lathe((0, 0.1, 0), (0, 1, 0), 48, (0, Plinth - 0.16), (0.026, Plinth - 0.16), (0.026, Plinth - 0.2), (0, Plinth - 0.2));
        for (int i = 0; i < Lamps; i++) f.At((0, 0, 0), () => f.Light((0, 0.7, Plinth - 0.3)), yaw: i * 360.0 / Lamps);
        for (int turn = 90; turn <= 270; turn += 20) // where the rope doesn't lie
            f.At((0, 0, 0), () => f.Use(SpringWater).Jet((0, 0.05, Plinth + 0.12), (0, 3.6, 0.22), 0.06, 0.035, 9), yaw: turn);
        f.At((-0.8, 0, -3.5), () => Figures.Talk(f, 12), yaw: 10).At((-2.85, 0, 0.3), () => Figures.KneelingChild(f, 0), yaw: 82);
        foreach (var (x, z) in new[] { (-5.2, -3.6), (3.6, -3.6) }) f.At((x, 0, z), () => Lights.Post(f, 3.6));
        Lights.Festoon(f, (-5.2, 3.6, -3.6), (3.6, 3.6, -3.6), 0.5);
    }

    /// <summary>The end of a rope, which lies towards -x: yarns that nobody has whipped.</summary>
    private static void Frayed(Form f, double thick)
    {
        const int Yarns = 110;
        var dice = new Dice(6);
        for (int i = 0; i < (f.Coarse ? 8 : Yarns); i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            double away = thick * Math.Sqrt((i + 0.5) / Yarns), reach = dice.Between(0.35, 0.75),
                thin = f.Coarse ? 0.04 : dice.Between(0.006, 0.013);
            double fall = dice.Between(0.06, 0.2), bend = dice.Between(-0.12, 0.12);
            f.Use(hemp.Lighter(dice.Next(40) - 14)).Limb(3, ((0.1, away * sin, away * cos), thin * 1.6),
                ((-0.15, away * sin * 1.15, away * cos * 1.2), thin * 1.3),
                ((-reach * 0.7, away * sin * 1.3 - fall * 0.4, away * cos * 1.9 + bend * 0.4), thin),
                ((-reach, Math.Max(0.03 - LaidAt, away * sin * 1.2 - fall), away * cos * 2.4 + bend), thin * 0.5));
        }
        f.Use(hemp.Lighter(-34)).Lathe((0.08, 0, 0), (0.2, 0, 0), 14, (0, thick * 0.9), (0.01, thick * 1.06), (0.09, thick * 1.06),
            (0.1, thick * 0.9));
    }

    /// <summary>Metres over the pavement at which the end of the rope lies.</summary>
    private const double LaidAt = 0.3;

    private static readonly Finish hemp = new(0x9C8052, SurfaceKind.Cloth);

    /// <summary>The same course without corners.</summary>
    private static Point[] Soft(Point[] course)
    {
        const int Rounds = 2;
        for (int i = 0; i < Rounds; i++)
            course =
            [
                course[0],
                .. course.Zip(course.Skip(1)).SelectMany(static side =>
                    new[] { Form.Between(side.First, side.Second, 0.25), Form.Between(side.First, side.Second, 0.75) }),
                course[^1],
            ];
        return course;
    }

    /// <summary>Three strands that wind round each other along a course.</summary>
    private static void Laid(Form f, Point[] course, double thick)
    {
        const double Twist = 0.72, Strand = 0.56;
        for (int strand = 0; strand < (f.Coarse ? 1 : 3); strand++)
        {
            int number = strand;
            int first = f.Vertices.Count;
            f.Use(hemp.Lighter(-9 * strand)).Limb(f.Coarse ? 8 : Sides, [.. course.Select((at, i) =>
            {
                if (f.Coarse) return (at, thick);
                Point before = course[Math.Max(0, i - 1)], next = course[Math.Min(i + 1, course.Length - 1)];
                var aside = Vector2.Normalize(new((float)(before.Z - next.Z), (float)(next.X - before.X)));
                (double sin, double cos) = Math.SinCos(i * Twist + number * Math.Tau / 3);
                double away = thick * (1 - Strand) * 1.2;
                return (new Point(at.X + aside.X * cos * away, at.Y + sin * away, at.Z + aside.Y * cos * away), thick * Strand);
            })]);
            if (!f.Coarse) Spin(f.AllVertices[first..], thick * Strand);
        }
    }

    /// <summary>Sides of a strand, of which each yarn takes some.</summary>
    private const int Sides = 18, Yarn = 3;

    /// <summary>Turns a smooth strand into yarns that wind round it, with dark furrows between them.</summary>
    private static void Spin(Span<Vertex> strand, double thick)
    {
        const double Furrow = 0.16, Dark = 0.45;
        for (int i = 0; i < strand.Length; i++)
        {
            ref Vertex c = ref strand[i];
            int ring = i / (Sides + 1), side = i % (Sides + 1);
            if ((side + (Yarn - 1) * ring) % Yarn != 0) continue;
            c.Position -= c.Normal * (float)(thick * Furrow);
            c.Color = hemp.Towards(WoodDark, Dark).Colour;
            c.Color.A = 150;
        }
    }
}
