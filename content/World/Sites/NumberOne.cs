using System.Numerics;
using Kr.Content.Cargo;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The city's oldest tram on its great day: its number in lights on the roof, a driver at the crank, and no seat left. Then
/// it is put to bed.
/// </summary>
internal static class NumberOne
{
    /// <summary>Metres to the floor of the saloon and to that of both platforms.</summary>
    private const double Floor = 0.79, Platform = 0.66;

    /// <summary>Metres from one bench to the next.</summary>
    private const double BetweenSeats = 1.4;

    /// <summary>Seconds of the film after which it has turned and is home; then it sleeps.</summary>
    private const double Turned = 3.6, Home = 7;

    public const double Sleeps = 8.6;

    /// <summary>On the turntable, which is the origin, and so many metres from there in its bed towards -z.</summary>
    public static void Build(Form f, double bed)
    {
        const double HalfLong = 5, HalfWide = 1.25, Saloon = 3.5, Wall = 1.1, Sill = 1.6, Eaves = 2.75, Top = 3.3;
        f.At((0, 0, -bed), () =>
        {
            f.Solid((-HalfLong, 0, -HalfWide), (HalfLong, Platform, HalfWide))
                .Solid((-HalfLong, Eaves, -HalfWide), (HalfLong, Top, HalfWide))
                .BothSides(() => f.Solid((-Saloon, Platform, Wall), (Saloon, Sill, HalfWide)));
            foreach (double x in new[] { -2.1, 0, 2.1 }) f.Light((x, Eaves - 0.1, 0));
        }, yaw: 90);
        f.Moving(Turns, Turntable);
        f.Moving(seconds => ToBed(seconds, bed), tram =>
        {
            tram.Moving(Motions.Between(double.MinValue, Sleeps), Headlamp);
            tram.Put(TramYard.Tram, (0, 0, 0)).At((-4.5, Platform, -0.5), () => Figures.Stand(tram, 1), yaw: -90)
                .At((-4.1, Platform, 0.5), () => Figures.CheeringChild(tram, 1), yaw: -40)
                .At((4.1, Platform, 0.4), () => Figures.Talk(tram, 6), yaw: 30);
            Passengers(tram);
            foreach (double z in new[] { -1.16, 1.16 }) Swags(tram, z);
            tram.At((0.6, Top - 0.1, 0), () => Sign(tram));
            foreach (double x in new[] { -2.1, 0, 2.1 })
                tram.Use(Bulb).Block((x - 0.5, Eaves - 0.06, -0.12), (x + 0.5, Eaves - 0.02, 0.12));
            // From the roof, where it lay ready, and from the floor before the door.
            tram.Moving(Motions.During(Home - 0.2, double.MaxValue, Motions.Sliding(Home - 0.2, Home + 0.6,
                Motions.Thrown((1.5, -0.4, 0), (0, 0, 0), 0.9))), cap => cap.At((-3.7, Top - 0.08, 0), () => Nightcap(cap)));
            tram.Moving(Motions.During(Home + 0.5, double.MaxValue, Motions.Sliding(Home + 0.5, Sleeps - 0.2,
                Motions.Straight((0, -1.75, 0), (0, 0, 0)))), Quilt);
        });
    }

    private static (Vector3 Place, Quaternion Turn)? Turns(double seconds) =>
        (Vector3.Zero, Engine.Turn.About(Vector3.UnitY, (float)(90 * Motions.Eased(seconds, 0.4, Turned))));

    /// <summary>It turns with the disc, and rolls backwards through the door.</summary>
    private static (Vector3 Place, Quaternion Turn)? ToBed(double seconds, double bed) =>
        (new(0, 0, (float)(-bed * Motions.Eased(seconds, Turned + 0.1, Home))), Turns(seconds)!.Value.Turn);

    /// <summary>A disc with a piece of track on it, as high as the rails that lead to it.</summary>
    private static void Turntable(Form f)
    {
        const double Radius = 5.5, High = 0.03;
        f.Use(Cobbles).Cylinder((0, -0.1, 0), (0, High, 0), Radius, f.Coarse ? 20 : 64, 0.01).Use(OstrinYellow)
            .Lathe((0, High, 0), (0, 9, 0), f.Coarse ? 20 : 64, (0, Radius - 0.22), (0.006, Radius - 0.22), (0.006, Radius - 0.08),
                (0, Radius - 0.08)).Use(WornSteel);
        foreach (double z in new[] { -0.66, 0.66 }) f.Beam((-5.3, High + 0.01, z), (5.3, High + 0.01, z), 0.12, 0.04);
    }

    /// <summary>Red, with a white rim, and so long that its end hangs over the edge of the roof.</summary>
    private static void Nightcap(Form f)
    {
        Finish red = ShopRed.Lighter(24).On(SurfaceKind.Cloth), white = FrameWhite.On(SurfaceKind.Cloth);
        int sides = f.Coarse ? 8 : 24;
        f.Use(red).Limb(sides, ((0, 0.05, 0), 0.92), ((0, 0.42, 0.02), 0.8), ((-0.1, 0.85, 0.25), 0.55), ((-0.35, 1.05, 0.75), 0.36),
            ((-0.75, 0.75, 1.25), 0.24), ((-1.0, 0.1, 1.5), 0.14)).Use(white);
        for (int i = 0; i < 16; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / 16);
            (double sin2, double cos2) = Math.SinCos((i + 1) * Math.Tau / 16);
            f.Limb(f.Coarse ? 4 : 8, ((0.96 * cos, 0.1, 0.96 * sin), 0.17), ((0.96 * cos2, 0.1, 0.96 * sin2), 0.17));
        }
        f.Limb(f.Coarse ? 6 : 14, ((-1.02, -0.02, 1.52), 0.26), ((-1.04, -0.14, 1.53), 0.27));
    }

    /// <summary>Of many patches, up to below its windows, with the sheet turned over.</summary>
    private static void Quilt(Form f)
    {
        const double Front = -5.16, Half = 1.5, Low = 0.12, High = 1.5;
        const int Columns = 8, Rows = 4;
        Finish[] patches = [CraneBlue, Mustard, ShopRed.Lighter(24), Linen, QuistGreen, BlossomRose, TrevaBlue];
        double wide = 2 * Half / Columns, high = (High - Low) / Rows;
        for (int i = 0; i < Columns * Rows; i++)
        {
            double z = i % Columns * wide - Half, y = Low + i / Columns * high;
            f.Use(patches[(i * 3 + i / Columns * 2) % patches.Length].On(SurfaceKind.Cloth))
                .Box((Front - 0.12, y, z), (Front, y + high, z + wide), 0.05);
        }
        foreach (int side in new[] { -1, 1 })
            f.Use(CraneBlue.On(SurfaceKind.Cloth)).Box((Front, Low, side * 1.42 - 0.06), (-3.6, High, side * 1.42 + 0.06), 0.05);
        f.Use(FrameWhite.On(SurfaceKind.Cloth))
            .Box((Front - 0.2, High - 0.08, -Half - 0.04), (Front + 0.04, High + 0.26, Half + 0.04), 0.08);
    }

    /// <summary>Seen by day, too. It only glows.</summary>
    private static void Headlamp(Form f) => f.Use(Bulb).Cylinder((-5.03, 1.05, 0), (-5.06, 1.05, 0), 0.24, 24, 0);

    /// <summary>Those at the windows look out at whoever has stayed behind.</summary>
    private static void Passengers(Form f)
    {
        (int Seat, double Side, double Turn)[] taken =
            [(-1, 1, -84), (-2, 1, -68), (0, 1, -66), (2, 1, -72), (-1, -1, -74), (-2, -1, -80), (1, -1, -95)];
        for (int i = 0; i < taken.Length; i++)
        {
            var (seat, side, turn) = taken[i];
            int who = 3 * i + 2;
            f.At((seat * BetweenSeats, Floor, side * 0.62), () => Figures.Sit(f, who, 0.45), yaw: turn);
        }
        f.At((BetweenSeats - 0.35, Floor, 0.8), () => Figures.CheeringChild(f, 2), yaw: -10);
    }

    /// <summary>Half rosettes of cloth below the eaves.</summary>
    private static void Swags(Form f, double z)
    {
        const double Eaves = 2.9;
        const int Count = 6;
        (Finish Cloth, double Radius)[] rings = [(ShopRed.Lighter(30), 0.34), (Linen, 0.24), (Mustard, 0.13)];
        for (int i = 0; i < Count; i++)
            for (int ring = 0; ring < rings.Length; ring++)
                f.Use(rings[ring].Cloth.On(SurfaceKind.Cloth)).Face(z + Math.Sign(z) * 0.008 * (ring + 1), z < 0,
                    Contour.Arc((i - (Count - 1) / 2.0) * BetweenSeats, Eaves, rings[ring].Radius, 180, 360, f.Coarse ? 3 : 9));
    }

    /// <summary>As large as a wheel, with bulbs round it, and read from both sides.</summary>
    private static void Sign(Form f)
    {
        const double Radius = 0.62, Foot = 0.1;
        const int Bulbs = 18;
        f.Use(FrameDark);
        foreach (double x in new[] { -0.4, 0.4 }) f.Beam((x, 0, 0), (x * 0.8, Foot + 0.3, 0), 0.05);
        f.Use(ShopRed.Lighter(20)).Cylinder((0, Foot + Radius, -0.06), (0, Foot + Radius, 0.06), Radius, 32, 0.01);
        foreach (int turn in new[] { 0, 180 })
            f.At((0, Foot + Radius, 0), () =>
            {
                f.Use(SignWhite).Cylinder((0, 0, 0.05), (0, 0, 0.068), Radius * 0.8, 28, 0).Use(ShopRed)
                    .Words("1", (0, 0, 0.075), Radius * 1.2);
                for (int i = 0; i < Bulbs && !f.Coarse; i++)
                {
                    (double sin, double cos) = Math.SinCos(i * Math.Tau / Bulbs);
                    Point at = (cos * Radius * 0.9, sin * Radius * 0.9, 0.06);
                    f.Use(Bulb).Cone(at, (at.X, at.Y, 0.1), 0.035, 0.02, 6, 0);
                }
            }, yaw: turn);
    }
}
