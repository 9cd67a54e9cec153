using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>What the flood has left of roads. They lie along x.</summary>
internal static class Washouts
{
    /// <summary>Metres of such sites along the road, and half of the road's width.</summary>
    private const double Length = 50, Half = 3.4;

    /// <summary>A street that has fallen into its own sewer.</summary>
    public static void Sunken(Form f)
    {
        Hole(f, 8, Half - 0.3, hasWater: false);
        Crust(f, 8.5, Half, 8, 3);
        Grounds.RoadClosed(f, Length, isWorkedOn: false);
    }

    /// <summary>A gap that water runs through.</summary>
    public static void Breach(Form f)
    {
        Hole(f, 7, 4.3, hasWater: true);
        Crust(f, 7.5, Half, 10, 5);
        Grounds.RoadClosed(f, Length, isWorkedOn: false);
    }

    /// <summary>A dry bed where a bridge has been.</summary>
    public static void Gone(Form f)
    {
        Hole(f, 6, 4.3, hasWater: false);
        Crust(f, 6.6, Half, 4, 7);
        foreach (double x in new[] { -6.8, 6.8 }) f.Use(RawConcrete).SolidBlock((x - 0.5, -0.2, -Half - 0.6), (x + 0.5, 0.4, Half + 0.6));
        Grounds.RoadClosed(f, Length, isWorkedOn: false);
    }

    private static void Hole(Form f, double halfLength, double halfWidth, bool hasWater)
    {
        const int Sides = 22;
        Flat[] Edge(double share, int seed) => [.. Enumerable.Range(0, Sides).Select(i =>
        {
            double turn = i * Math.Tau / Sides, rough = share * (1 + 0.09 * Math.Sin(i * 2.3 + seed));
            return (Flat)(halfLength * rough * Math.Cos(turn), halfWidth * rough * Math.Sin(turn));
        })];
        f.Use(GardenSoil).Top(-0.3, 0.09, 0, Edge(1, 1));
        if (hasWater) f.Use(Window).Top(-0.3, 0.11, 0, Edge(0.72, 4));
        else f.Use(GardenSoil.Lighter(-24)).Top(-0.3, 0.1, 0, Edge(0.6, 4));
        f.Solid((-halfLength * 0.7, 0, -halfWidth * 0.7), (halfLength * 0.7, 1, halfWidth * 0.7));
    }

    /// <summary>Slabs of asphalt that have tipped into the hole, and rocks.</summary>
    private static void Crust(Form f, double halfLength, double halfWidth, int count, int seed)
    {
        var dice = new Dice(seed);
        for (int i = 0; i < count; i++)
        {
            double side = i % 2 == 0 ? -1 : 1, z = dice.Between(-halfWidth, halfWidth), size = dice.Between(0.6, 1.3);
            f.At((side * (halfLength - dice.Between(0.4, 1.8)), 0.05, z),
                () => f.Use(Blacktop).Block((-size, -0.06, -size * 0.8), (size, 0.06, size * 0.7)).Use(Ballast)
                    .Block((-size, -0.2, -size * 0.8), (size, -0.06, size * 0.7)),
                yaw: dice.Between(0, 90), pitch: -side * dice.Between(9, 24));
            int lump = i;
            f.At((dice.Between(-halfLength, halfLength) * 0.8, 0.15, dice.Between(-halfWidth, halfWidth)),
                () => Undergrowth.Lump(f, lump, Rock, sharp: true), scale: dice.Between(0.2, 0.5));
        }
    }
}
