using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The road through the gorge, open again: planted slopes above its wall, and a place from which to look down to the port.
/// </summary>
internal static class GorgeRoad
{
    /// <summary>Metres from the middle to both ends of the asphalt, and to its edges.</summary>
    private const double End = 25, Half = 3.6;

    /// <summary>Metres above the uneven ground at which the asphalt is seen, and at which wheels stand on it.</summary>
    private const double Top = 0.115, Firm = 0.07;

    /// <summary>Metres in which the road rises at its ends. On 2.4 m a tractor's rear wheels left the ground.</summary>
    private const double Ramp = 7;

    /// <summary>Metres from the middle to where the slope behind the wall ends.</summary>
    private const double SlopeHalf = 17.6;

    public static void Build(Form f)
    {
        Surface(f);
        Slope(f);
        Mural(f);
        Viewpoint(f);
        Hikers(f);
        Bay(f);
        f.At((13.6, 0, 16.4), () => ClimbingRock.Build(f));
        Meadow(f);
    }

    private static void Surface(Form f)
    {
        const double Dash = 3;
        f.Use(Blacktop.Lighter(-12))
            .Side(-Half, Half, 0, (-End, -0.1), (End, -0.1), (End, 0), (End - Ramp, Top), (Ramp - End, Top), (-End, 0)).Use(RoadMarking);
        for (double x = 1 - End; x + Dash < End; x += 2 * Dash) Line(f, x, x + Dash, -0.06);
        foreach (double z in new[] { -Half + 0.2, Half - 0.32 })
        {
            Line(f, -End, Ramp - End, z);
            Line(f, Ramp - End, End - Ramp, z);
            Line(f, End - Ramp, End, z);
        }
        Carry(f);
        foreach (int x in new[] { -22, -18, -14, -10, -6, -2, 14, 18 }) f.At((x, 0, 4.6), () => RoadThings.GuardRail(f), yaw: 180);
        foreach (double x in new[] { -20, 20 }) f.At((x, 0, 5.3), () => Furniture.Mast(f, 7), yaw: 180);
        foreach (double x in new[] { -14, -7, 0, 7, 14 }) f.At((x, 0, -4.9), () => Lights.Flood(f, 2.6, 2.6));
    }

    /// <summary>Paints a line along the road, either on a ramp or between them.</summary>
    private static void Line(Form f, double from, double to, double z)
    {
        const double Width = 0.12, Above = 0.006;
        double start = HeightAt(from) + Above, end = HeightAt(to) + Above;
        f.Pane((from, start, z + Width), (to, end, z + Width), (to, end, z), (from, start, z));
    }

    private static double HeightAt(double x) => Top * Math.Min(1, (End - Math.Abs(x)) / Ramp);

    /// <summary>What is solid has no slopes: the ramps are steps of half a centimetre, which no wheel feels.</summary>
    private static void Carry(Form f)
    {
        const int Steps = 14;
        for (int i = 0; i < Steps; i++)
        {
            double end = End - Ramp * i / Steps;
            f.Solid((-end, -0.2, -Half), (end, Firm * (i + 1) / Steps, Half));
        }
    }

    /// <summary>Where the post stops.</summary>
    private static void Bay(Form f)
    {
        const double Left = 0, Right = 10, Back = 9.6;
        f.Use(Blacktop).Block((Left, -0.1, 3.6), (Right, 0.06, Back)).Use(Kerb).Block((Left - 0.15, -0.1, Back),
            (Right + 0.15, 0.14, Back + 0.15));
        foreach (double x in new[] { Left - 0.15, Right }) f.Block((x, -0.1, 4.8), (x + 0.15, 0.14, Back));
        f.Use(RoadMarking).Floor(Left + 0.4, 6.1, Right - 0.4, 6.2, 0.066).Floor(Left + 0.4, 9.1, Right - 0.4, 9.2, 0.066);
    }

    private static void Meadow(Form f)
    {
        Gardening.Path(f, Ballast.Lighter(14), 1.6, (-2.4, 10.4), (0, 13), (5, 13.2), (9.6, 15.4));
        Gardening.FlowerMeadow(f, (-24, 15), (7, 24), 5, (-1.6, 16.4), (5.4, 18.6));
        Gardening.FlowerMeadow(f, (11.4, 5.6), (23, 10.4), 8);
        f.At((-1.6, 0, 16.4), () => Gatherings.Picnic(f, 2), yaw: 20).At((5.4, 0, 18.6), () => Gatherings.Picnic(f, 5), yaw: -35);
        foreach (var (x, z) in new[] { (-1.4, 10.4), (1.2, 14.4), (5.6, 12), (8.4, 15.8) }) f.At((x, 0, z), () => Lights.Low(f));
        Lights.Festoon(f, (-14.4, 2.5, 11), (-4, 2.5, 11), 0.3);
        Gardening.Tree(f, (21.6, 0, 12.6), 7, Habit.Lime);
        Gardening.Tree(f, (-22, 0, 22.4), 8, Habit.Lime);
        Gardening.Tree(f, (-10, 0, 22.4), 7.4, Habit.Birch); // it hides neither the rock nor the wall's name
    }

    /// <summary>Behind the wall, held by roots and rocks.</summary>
    private static void Slope(Form f)
    {
        f.Use(Lawn).Front(-SlopeHalf, SlopeHalf, 0, (-20, 0), (-8.6, 0), (-8.6, 2.8), (-14, 3.4), (-20, 0.2));
        foreach (int side in new[] { -1, 1 }) SlopeEnd(f, side);
        var dice = new Dice(12);
        for (int i = 0; i < 34; i++)
        {
            double x = i * 1.03 - 17, z = -9.2 - dice.Between(0, 5), high = 2.82 + (-8.6 - z) * 0.11;
            if (i % 5 == 4) f.At((x, high - 0.1, z), () =>
                Undergrowth.Lump(f, i, Limestone, sharp: true, f.Coarse ? 2 : 5), yaw: i * 50, scale: dice.Between(0.7, 1.5));
            else Gardening.Shrub(f, (x, high - 0.1, z), dice.Between(0.7, 1.5), i);
        }
        foreach (var (x, z, high) in new[] { (-14.6, -12.4, 8.0), (-10.4, -14, 10.4), (-6, -13.4, 9.2),
            (-1, -14.2, 11), (4.4, -12.6, 8.4), (9, -14, 10.6), (13.4, -13, 8.8) })
            f.At((x, 3.2, z), () => Trees.Broad(f, (int)(x * 3), high, f.Coarse ? 80 : 520, Habit.Birch));
        for (int i = 0; i < 26; i++) // ivy hangs over the top of the wall
            f.At((i * 1.36 - 17, 2.05 + i % 3 * 0.22, -7.75), () =>
                Undergrowth.Bush(f, i, 0.9, 0.95, f.Coarse ? 5 : 30, i % 4 == 0 ? LeafLime : LeafOak));
        foreach (var (x, z, high) in new[] { (23.3, -8.8, 6.4), (22.9, -12, 7.6), (24, -15.4, 6.8) }) // before the foot of the rock
            f.At((x, -0.3, z), () => Trees.Fir(f, (int)(x - z), high, f.Coarse ? 60 : 300, LeafFir));
        f.At((-20.4, 0, -7), () => Boards.OnPosts(f, ShopGreen, 3.4, "THE GORGE", "OPEN AGAIN"), yaw: 16);
    }

    /// <summary>Beside the wall the earth runs out to the meadow.</summary>
    private static void SlopeEnd(Form f, int side)
    {
        const double Ground = -0.05;
        Point top = At(SlopeHalf, 2.8, -8.6), ridge = At(SlopeHalf, 3.4, -14), back = At(SlopeHalf, 0.2, -20);
        Point[] foot =
        [
            At(SlopeHalf, Ground, -6.6), At(20.6, Ground, -7.4), At(22.4, Ground, -10), At(22.4, Ground, -15), At(20, Ground, -20),
        ];
        Fall(foot[0], foot[1], top, top);
        Fall(foot[1], foot[2], top, top);
        Fall(foot[2], foot[3], ridge, top);
        Fall(foot[3], foot[4], back, ridge);

        Point At(double x, double y, double z) => (side * x, y, z);

        void Fall(Point a, Point b, Point c, Point d)
        {
            if (side > 0) f.Pane(a, b, c, d);
            else f.Pane(b, a, d, c);
        }
    }

    /// <summary>The school has painted the wall: the gorge, the valley behind it, and the way between them.</summary>
    private static void Mural(Form f) => f.At((0, 0.5, -7.28), () =>
    {
        const double Half = 17.5, Top = 2.58;
        f.Use(Paint(0x9CC6D2)).Sheet(-Half, 0.02, Half, Top);
        Draw(0.012, 0xE2B04A, Contour.Arc(11.4, 1.7, 0.62, 0, 345, 23));
        Draw(0.02, 0x5E8798, (-Half, 0.02), (-Half, 1.5), (-14, 2.2), (-11, 1.5), (-7.4, 2.4), (-3, 1.3), (2, 2.1), (6.4, 1.2), (10, 1.9),
            (14, 1.3), (Half, 2), (Half, 0.02));
        Draw(0.03, 0x6E8A4A, (-Half, 0.02), (-Half, 1), (-12, 1.35), (-6, 0.8), (1, 1.25), (8, 0.7), (13, 1.1), (Half, 0.8), (Half, 0.02));
        Draw(0.04, 0xD0BE94, (-Half, 0.2), (-9, 0.5), (-1, 0.3), (7, 0.55), (Half, 0.25), (Half, 0.5), (7, 0.8), (-1, 0.55), (-9, 0.75),
            (-Half, 0.45));
        foreach (double x in new[] { -15.4, -13.9, 13.4, 15, 16.3 })
            Draw(0.05, 0x3E5C3A, (x - 0.45, 0.55), (x + 0.45, 0.55), (x, 1.75 + x * 7 % 3 * 0.1));
        f.Use(Paint(0x1E3442)).Words("THE GORGE", (-2.5, 1.42, 0.07), 1.5, 12);

        void Draw(double z, uint colour, params Flat[] outline) => f.Use(Paint(colour)).Face(z, false, outline);

        static Finish Paint(uint colour) => new(colour, SurfaceKind.Plastic);
    });

    private static void Viewpoint(Form f)
    {
        Gardening.Terrace(f, Flagstones, (-9, 0, 9.6), 3.6, 1.9);
        f.At((-14.6, 0, 13.2), () => Gardening.StoneWall(f, 11.4, 0.9));
        f.At((-12, 0.06, 9.4), () => Furniture.Bench(f)).At((-6.2, 0.06, 9.4), () => LittleThings.PicnicTable(f), yaw: 8);
        f.At((-9, 0.06, 12), () => Telescope(f));
        foreach (double x in new[] { -14.8, -3.6 }) f.At((x, 0, 11), () => Lights.Lantern(f));
        f.At((2, 0, 10.6), () => Gardening.Border(f, 8, 1.2, 7)).At((-14.6, 0, 6.4), () => Gardening.Border(f, 5, 0.9, 3));
        Gardening.Tree(f, (-19.6, 0, 9.6), 8, Habit.Birch);
    }

    /// <summary>For a coin one sees the cranes of the port.</summary>
    private static void Telescope(Form f) => f.Use(FrameDark).Cylinder((0, 0, 0), (0, 1.2, 0), 0.06, 10, 0).Use(MarnockBlue)
        .At((0, 1.35, 0), () => f.Cylinder((0, 0, -0.3), (0, 0, 0.35), 0.11, 14, 0.02)
            .Cylinder((0, 0.02, -0.42), (0, 0.02, -0.3), 0.06, 10, 0), roll: 8);

    private static void Hikers(Form f)
    {
        f.At((-12.4, 0.06, 9.4), () => Figures.Sit(f, 3)).At((-11.5, 0.06, 9.4), () => Figures.Sit(f, 6));
        f.At((-9, 0.06, 11.2), () => Figures.Work(f, 8)).At((-7.7, 0.06, 11.6), () => Figures.Point(f, 11), yaw: 20);
        f.At((-5.8, 0.06, 8.7), () => Figures.Sit(f, 2), yaw: 8).At((-2.2, 0, 7.2), () => LittleThings.Bicycle(f, ShopRed), yaw: 10)
            .At((-2, 0, 8), () => LittleThings.Bicycle(f, CraneBlue), yaw: 4);
    }
}
