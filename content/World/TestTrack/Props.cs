using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.TestTrack;

/// <summary>Things that stand about: they give a site its scale.</summary>
public static class Props
{
    /// <summary>A concrete pipe, 1.12 m wide and 2.4 m long, lying along x; `at` is its middle.</summary>
    public static void Pipe(Form f, Point at) =>
        f.Use(Concrete).Lathe((at.X - 1.2, at.Y, at.Z), (at.X + 1.2, at.Y, at.Z), 28, (0.02, 0.44), (0, 0.46), (0, 0.54),
            (0.02, 0.56), (2.38, 0.56), (2.4, 0.54), (2.4, 0.46), (2.38, 0.44), (0.02, 0.44));

    public static void PipeStack(Form f)
    {
        foreach (var (y, z) in new[] { (0.62, -1.16), (0.62, 0.0), (0.62, 1.16), (1.60, -0.58), (1.60, 0.58) }) Pipe(f, (0, y, z));
        f.Use(WoodPale);
        foreach (double x in new[] { -0.8, 0.8 }) f.Box((x - 0.05, -0.02, -1.9), (x + 0.05, 0.065, 1.9), 0.006);
    }

    public static void Cone(Form f)
    {
        f.Use(Rubber).Box((-0.19, 0, -0.19), (0.19, 0.04, 0.19), 0.01);
        f.Use(ConeOrange).Cone((0, 0.03, 0), (0, 0.72, 0), 0.14, 0.03, 18);
        f.Use(BrennarWhite).Cone((0, 0.28, 0), (0, 0.40, 0), 0.105, 0.086, 18, 0).Cone((0, 0.50, 0), (0, 0.58, 0), 0.07, 0.058, 18, 0);
    }

    public static void Barrier(Form f)
    {
        f.BothSides(() => f.Use(Galvanised).Tube(0.018, 0, (0, 0, 0.9), (0, 1.05, 0.9)).Box((-0.25, 0, 0.86), (0.25, 0.03, 0.94), 0.006));
        for (int i = 0; i < 10; i++)
            foreach (double y in new[] { 0.55, 0.85 })
                f.Use(i % 2 == 0 ? DrovikRed : BrennarWhite).Box((-0.02, y, -1 + i * 0.2), (0.02, y + 0.18, -0.8 + i * 0.2), 0);
    }

    /// <summary>Two posts with a rimmed plate of 2.5 by 0.62 m between 1.7 and 2.4 m, whose front looks along x.</summary>
    public static void SignPosts(Form f)
    {
        f.Use(Galvanised).BothSides(() => f.Tube(0.03, 0, (-0.035, -0.3, 1.05), (-0.035, 2.36, 1.05)));
        f.Use(CabGrey).Box((-0.012, 1.7, -1.29), (0.006, 2.38, 1.29), 0.004);
    }

    /// <summary>A street lamp whose arm reaches 1.6 m along z.</summary>
    public static void StreetLamp(Form f)
    {
        f.Use(CabGrey).Lathe((0, -0.1, 0), (0, 5.4, 0), 12, (0, 0.11), (0.9, 0.11), (0.95, 0.07), (5.5, 0.05))
            .Tube(0.035, 0.6, (0, 5.3, 0), (0, 5.9, 0), (0, 6.0, 1.3));
        f.Side(1.0, 1.62, 0.03, (-0.11, 5.96), (0.11, 5.96), (0.07, 6.09), (-0.07, 6.09)).Use(HeadLamp)
            .Box((-0.08, 5.945, 1.06), (0.08, 5.965, 1.56), 0.004);
    }

    /// <summary>A mast with four floodlights on a trailer, looking along +x.</summary>
    public static void LightMast(Form f)
    {
        f.Use(OstrinYellow).Box((-0.8, 0.45, -0.55), (0.8, 1.35, 0.55), 0.05);
        f.Use(OstrinBlack).Box((-0.85, 0.38, -0.6), (0.85, 0.47, 0.6), 0.02)
            .At((0, 0.92, 0.552), () => f.Grille(0.9, 0.5, 9, OstrinBlack, CabGrey)).Tube(0.035, 0, (0.8, 0.42, 0), (1.9, 0.45, 0));
        foreach (double z in new[] { -0.68, 0.68 }) f.At((0, 0.32, z), () => f.RoadWheel(0.32, 0.2, BrennarWhite, left: z < 0));
        f.Use(ChassisGrey).Box((-0.04, 0.28, -0.6), (0.04, 0.40, 0.6), 0.01);
        f.Use(Galvanised).Box((-0.07, 1.3, -0.07), (0.07, 4.2, 0.07), 0.01).Box((-0.05, 4.0, -0.05), (0.05, 7.6, 0.05), 0.01)
            .Box((-0.04, 7.5, -0.85), (0.04, 7.58, 0.85), 0.01);
        foreach (double x in new[] { -1, 1 })
            foreach (double z in new[] { -1, 1 })
                f.Tube(0.03, 0, (x * 0.7, 0.42, z * 0.55), (x * 1.2, 0.05, z * 1.15))
                    .Cylinder((x * 1.2, 0.0, z * 1.15), (x * 1.2, 0.05, z * 1.15), 0.1, 12);
        foreach (double z in new[] { -0.66, -0.22, 0.22, 0.66 }) f.WorkLamp((0.12, 7.74, z), 0.32, pitch: -28);
    }

    /// <summary>A picket fence along x, with posts every two metres.</summary>
    public static void PicketFence(Form f, double length)
    {
        f.Use(WoodPale);
        for (double x = 0; x < length; x += f.Coarse ? 0.39 : 0.13)
            f.Side(-0.012, 0.012, 0, (x, 0.08), (x + (f.Coarse ? 0.26 : 0.085), 0.08), (x + (f.Coarse ? 0.26 : 0.085), 0.92),
                (x + 0.0425, 0.99), (x, 0.92));
        foreach (double y in new[] { 0.25, 0.72 }) f.Box((0, y, -0.05), (length, y + 0.08, -0.012), 0);
        for (double x = 0; x <= length; x += 2) f.Box((x - 0.05, -0.3, -0.14), (x + 0.05, 1.0, -0.045), 0.01);
    }

    /// <summary>A panel of bar fence between two posts, 2.5 m along x and 1.9 high.</summary>
    public static void BarFence(Form f)
    {
        f.Use(WoodGreen.On(Engine.SurfaceKind.Paint)).Box((-0.03, -0.4, -0.03), (0.03, 1.95, 0.03), 0.006);
        for (int i = 0; i < (f.Coarse ? 7 : 48); i++)
        {
            // Fewer bars are wider: from afar the fence keeps its tone, and no bar slips between two pixels.
            double x = 0.05 + i * (f.Coarse ? 0.357 : 0.05), half = f.Coarse ? 0.018 : 0.003;
            f.Pane((x - half, 0.08, 0), (x + half, 0.08, 0), (x + half, 1.9, 0), (x - half, 1.9, 0))
                .Pane((x + half, 0.08, 0), (x - half, 0.08, 0), (x - half, 1.9, 0), (x + half, 1.9, 0));
        }
        double rail = f.Coarse ? 0.02 : 0.006;
        foreach (double y in f.Coarse ? new[] { 0.12, 1.0, 1.86 } : [0.12, 0.5, 0.9, 1.3, 1.7, 1.86])
            f.Box((0, y - rail, -0.012), (2.5, y + rail, 0.012), 0);
    }

    /// <summary>A double-leafed gate of 8 m standing open, along x from its middle.</summary>
    public static void Gate(Form f)
    {
        foreach (double side in new[] { -1.0, 1.0 })
        {
            f.Use(CabGrey).Box((side * 4 - 0.1, -0.5, -0.1), (side * 4 + 0.1, 2.1, 0.1), 0.01);
            f.At((side * 3.9, 0, 0), () =>
            {
                f.Use(WoodGreen.On(Engine.SurfaceKind.Paint)).Box((0, 0.12, -0.03), (3.9, 0.18, 0.03), 0.006)
                    .Box((0, 1.80, -0.03), (3.9, 1.86, 0.03), 0.006).Box((3.84, 0.12, -0.03), (3.9, 1.86, 0.03), 0.006);
                for (double x = 0.12; x < 3.85; x += f.Coarse ? 0.4 : 0.12) f.Box((x - 0.009, 0.15, -0.009), (x + 0.009, 1.83, 0.009), 0);
            }, yaw: side > 0 ? -80 : -100);
        }
    }

    /// <summary>A fuel tank on its cradle with a pump at one end, 4 m along x.</summary>
    public static void FuelTank(Form f)
    {
        f.Use(Concrete).Box((-2.3, -0.3, -1.2), (2.9, 0.12, 1.2), 0.02);
        f.Use(BrennarWhite).Lathe((-2, 1.25, 0), (2, 1.25, 0), 28, (0, 0), (0, 0.70), (0.12, 0.88), (3.88, 0.88), (4.0, 0.70), (4.0, 0));
        foreach (double x in new[] { -1.2, 1.2 }) f.Use(CabGrey).Box((x - 0.12, 0.1, -0.75), (x + 0.12, 0.72, 0.75), 0.02);
        f.Use(DrovikRed).Box((2.3, 0.12, -0.32), (2.75, 1.55, 0.32), 0.04).Use(Window)
            .At((2.752, 1.25, 0), () => f.Box((-0.2, -0.12, 0), (0.2, 0.12, 0.01), 0.004), yaw: 90);
        f.Use(Rubber).Hose((2.5, 1.4, 0.32), (2.5, 0.7, 0.36), 0.02, 0.28).Use(DrovikRed)
            .At((0, 1.22, 0.885), () => f.Letters("DIESEL", 0.28, centred: true));
        f.Use(CabGrey).Cylinder((0, 2.1, 0), (0, 2.2, 0), 0.22, 18, 0.02);
    }
}
