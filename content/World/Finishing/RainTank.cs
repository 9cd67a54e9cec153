using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>A tank below the garden: its lid, and an old hand pump that fills the can. The spout looks along +z.</summary>
internal static class RainTank
{
    private const double Rim = 0.1;

    public static void Build(Form f)
    {
        f.Stands("RainTank", (-1, 0.05, -1), (1, 0.9, 1));
        f.Use(OldStone).Cylinder((0, -0.1, 0), (0, Rim, 0), 1, f.Coarse ? 12 : 28, 0.02);
        f.Use(WoodDark).Cylinder((-0.3, 0, 0.1), (-0.3, Rim + 0.04, 0.1), 0.45, f.Coarse ? 10 : 24, 0.01);
        f.Use(FrameDark).Box((-0.72, Rim + 0.04, 0.07), (0.12, Rim + 0.06, 0.13), 0); // the bar by which it is lifted
        f.At((0.5, Rim, -0.25), () => Pump(f));
        f.At((0.52, Rim, 0.22), () => LittleThings.WateringCan(f));
    }

    /// <summary>Of cast iron, with its handle on the side away from the spout.</summary>
    private static void Pump(Form f)
    {
        f.Use(ShopGreen).Lathe((0, 0, 0), (0, 1, 0), f.Coarse ? 6 : 14, (0, 0.16), (0.04, 0.15), (0.07, 0.07), (0.66, 0.06), (0.7, 0.1),
            (0.98, 0.1), (1.02, 0.12), (1.06, 0.05), (1.16, 0.03), (1.18, 0));
        f.Tube(0.035, 0.05, (0, 0.82, 0.05), (0, 0.82, 0.42), (0, 0.68, 0.46));
        f.Use(FrameDark).Beam((0, 1.08, 0.02), (0, 1.22, -0.22), 0.035)
            .Tube(0.018, 0.08, (0, 1.22, -0.2), (0, 1.12, -0.5), (0, 0.62, -0.6));
    }
}
