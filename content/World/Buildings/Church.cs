using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>A plain village church; its spire marks the village from far away. The nave lies along x.</summary>
public static class Church
{
    public static void Build(Form f)
    {
        f.Use(PlasterWhite).Box((-8, -2, -4.5), (9, 7, 4.5), 0.03).Front(-8, 9, 0.03, (-4.5, 6.9), (4.5, 6.9), (0, 12));
        f.Use(RoofSlate).BothSides(() => f.At((0.5, 12.15, 0), () => f.Box((-8.9, -7.3, -0.02), (8.9, 0, 0.12), 0.02), roll: 48.6 - 90));
        f.Use(PlasterWhite).Box((-12.4, -2, -2.4), (-7.6, 17.5, 2.4), 0.04).Use(Concrete).Box((-12.6, 17.4, -2.6), (-7.4, 17.8, 2.6), 0.03);
        f.Use(RoofSlate).Lathe((-10, 17.7, 0), (-10, 32, 0), 8, (0, 3.3), (1.6, 2.3), (13.6, 0.05), (14, 0));
        f.Use(Chrome).Tube(0.06, 0, (-10, 31.5, 0), (-10, 33.6, 0)).Tube(0.05, 0, (-10, 33, -0.5), (-10, 33, 0.5)).Use(Window);
        foreach (double x in new[] { -5.5, -1.5, 2.5, 6.5 }) f.BothSides(() => f.Box((x - 0.6, 2.2, 4.4), (x + 0.6, 5.6, 4.53), 0.02));
        foreach (double z in new[] { -2.42, 2.42 }) f.Box((-10.6, 13.6, z - 0.03), (-9.4, 16.2, z + 0.03), 0.02);
        foreach (double x in new[] { -12.42, -7.58 }) f.Box((x - 0.03, 13.6, -0.6), (x + 0.03, 16.2, 0.6), 0.02);
    }
}
