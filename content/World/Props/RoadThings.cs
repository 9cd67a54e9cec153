using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Signs, lights and rails. Each looks along +z, at those who come.</summary>
internal static class RoadThings
{
    /// <summary>A traffic light. With `arm`, a second one hangs that many metres to the left over the road.</summary>
    public static void TrafficLight(Form f, double arm)
    {
        Pole(f, arm > 0 ? 6.3 : 3.4, 0.07);
        Signal(0, 2.3);
        if (arm == 0) return;
        f.Use(Galvanised).Tube(0.06, 1, (0, 5.4, 0), (0, 6.6, 0), (-arm, 6.7, 0));
        Signal(0.3 - arm, 5.6);

        void Signal(double x, double y)
        {
            f.Use(FrameDark).Block((x - 0.17, y, 0.05), (x + 0.17, y + 1, 0.28)).Use(FrameWhite)
                .Block((x - 0.27, y - 0.1, 0.08), (x + 0.27, y + 1.1, 0.1));
            Finish[] lenses = [LensGreen, LensYellow, LensRed]; // the one that burns outshines them
            for (int i = 0; i < 3; i++)
                f.Use(lenses[i]).Cylinder((x, y + 0.18 + i * 0.32, 0.28), (x, y + 0.18 + i * 0.32, 0.3), 0.11, 12, 0);
        }
    }

    public static void GiveWay(Form f)
    {
        Pole(f, 2.9, 0.035);
        f.Use(Galvanised).Face(0.04, true, (-0.45, 2.9), (0, 2.12), (0.45, 2.9)).Use(DrovikRed)
            .Face(0.045, false, (-0.45, 2.9), (0, 2.12), (0.45, 2.9));
        f.Use(FrameWhite).Face(0.05, false, (-0.29, 2.81), (0, 2.31), (0.29, 2.81));
    }

    public static void TownSign(Form f, string name)
    {
        foreach (double x in new[] { -0.8, 0.8 }) f.At((x, 0, 0), () => Pole(f, 2.5, 0.035));
        f.Use(FrameDark).Block((-0.95, 1.6, 0.03), (0.95, 2.5, 0.05)).Use(TownSignYellow).Sheet(-0.9, 1.65, 0.9, 2.45, 0.055).Use(FrameDark)
            .Words(name.ToUpperInvariant(), (0, 2.05, 0.06), 0.26, 1.6);
    }

    public static void SiteBoard(Form f)
    {
        foreach (double x in new[] { -1, 1 }) f.Use(WoodPale).SolidBlock((x - 0.06, -0.4, -0.12), (x + 0.06, 2.6, 0));
        f.Use(FrameWhite).Block((-1.3, 1.2, 0), (1.3, 2.6, 0.03)).Use(OstrinYellow).Sheet(-1.3, 2.1, 1.3, 2.6, 0.035).Use(FrameDark)
            .Words("BUILDING PLOT", (0, 2.35, 0.04), 0.24, 2.3);
        for (int i = 0; i < 3; i++) f.Use(PlasterSlate).Sheet(-1.1, 1.8 - i * 0.2, 0.9 - i % 2 * 0.6, 1.87 - i * 0.2, 0.035);
    }

    /// <summary>A guard rail, 4 m along x, its beam towards +z.</summary>
    public static void GuardRail(Form f)
    {
        f.Use(Galvanised).Front(0, 4, 0, (0, 0.44), (0.08, 0.5), (0.02, 0.6), (0.08, 0.7), (0, 0.76)).Solid((0, 0, -0.3), (4, 0.8, 0.05));
        foreach (double x in new[] { 1, 3 }) f.Block((x - 0.04, -0.5, -0.12), (x + 0.04, 0.72, 0));
    }

    /// <summary>A round pillar for posters: three round its foot, and three above the gaps between them.</summary>
    public static void Pillar(Form f)
    {
        const double Radius = 0.5, Foot = 0.45, Row = 1.17;
        f.Use(ShopGreen).Lathe((0, 0, 0), (0, 1, 0), 24, (0, 0.62), (0.36, 0.62), (0.4, 0.58), (0.4, Radius), (2.82, Radius), (2.82, 0.7),
            (2.86, 0.73), (2.97, 0.73), (3.05, 0.62), (3.3, 0.12), (3.42, 0.09), (3.5, 0.11), (3.6, 0.06), (3.64, 0))
            .Solid((-Radius, 0, -Radius), (Radius, 3, Radius));
        for (int i = 0; i < Posters.Count; i++)
            f.At((0, Foot + i % 2 * Row, 0), () => Posters.Paste(f, i, Radius + 0.005), yaw: i * 60);
    }

    /// <summary>A barrier that closes a road of 12 m.</summary>
    public static void RoadBlock(Form f)
    {
        for (int x = -5; x <= 5; x += 2)
        {
            f.At((x, 0, 1), () => Props.Barrier(f), yaw: 90).Use(RawConcrete)
                .Front(x - 0.97, x + 0.97, 0.02, (-0.35, 0), (0.35, 0), (0.12, 0.3), (0.1, 0.9), (-0.1, 0.9), (-0.12, 0.3));
            f.Use(BeaconLamp).Cylinder((x + 0.9, 1.16, 0.97), (x + 0.9, 1.16, 1.03), 0.1, 12);
        }
        f.Solid((-6, 0, -0.4), (6, 1.7, 1.15)); // higher than it looks: a lorry's bumper would pass over it
    }

    private static void Pole(Form f, double height, double radius) => f.Use(Galvanised).Cylinder((0, -0.3, 0), (0, height, 0), radius, 8, 0)
        .Solid((-0.08, 0, -0.08), (0.08, height, 0.08));
}
