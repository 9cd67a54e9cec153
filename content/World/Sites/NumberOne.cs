using Kr.Content.Cargo;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The city's oldest tram on its great day: its number in lights on the roof, a driver at the crank, and no seat left. It rolls up towards
/// -x before the film ends, and switches on its lamp.
/// </summary>
internal static class NumberOne
{
    /// <summary>Metres to the floor of the saloon and to that of both platforms.</summary>
    private const double Floor = 0.79, Platform = 0.66;

    /// <summary>Metres from one bench to the next.</summary>
    private const double BetweenSeats = 1.4;

    public static void Build(Form f)
    {
        const double HalfLong = 5, HalfWide = 1.25, Saloon = 3.5, Wall = 1.1, Sill = 1.6, Eaves = 2.75, Top = 3.3;
        f.Solid((-HalfLong, 0, -HalfWide), (HalfLong, Platform, HalfWide))
            .Solid((-HalfLong, Eaves, -HalfWide), (HalfLong, Top, HalfWide))
            .BothSides(() => f.Solid((-Saloon, Platform, Wall), (Saloon, Sill, HalfWide)));
        foreach (double x in new[] { -2.1, 0, 2.1 }) f.Light((x, Eaves - 0.1, 0));
        const double Stops = 8.7, Returns = 40;
        f.Moving(Motions.Outing(leaves: 5.6, Stops, Returns, home: 60, length: -3.4), tram =>
        {
            tram.Moving(Motions.Between(Stops, Returns), Headlamp);
            tram.Put(TramYard.Tram, (0, 0, 0)).At((-4.5, Platform, -0.5), () => Figures.Stand(tram, 1), yaw: -90)
                .At((-4.1, Platform, 0.5), () => Figures.CheeringChild(tram, 1), yaw: -40)
                .At((4.1, Platform, 0.4), () => Figures.Talk(tram, 6), yaw: 30);
            Passengers(tram);
            foreach (double z in new[] { -1.16, 1.16 }) Swags(tram, z);
            tram.At((0, Top - 0.1, 0), () => Sign(tram));
            foreach (double x in new[] { -2.1, 0, 2.1 })
                tram.Use(Bulb).Block((x - 0.5, Eaves - 0.06, -0.12), (x + 0.5, Eaves - 0.02, 0.12));
        });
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
