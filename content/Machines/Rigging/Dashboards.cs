using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Dashboards that reach round the driver, from the mark on top of the plain one that is seen from outside, straight before the driver.
/// </summary>
internal static class Dashboards
{
    /// <summary>The windscreen's foot, from the mark.</summary>
    private const double Glass = 0.165;

    /// <summary>From there on the top falls to the windscreen.</summary>
    private const double Brow = 0.105;

    /// <summary>
    /// The hood at a distance to the right: how far before the mark its edge is, how high it rises, and how far the shelf below reaches to
    /// the driver, as a share of the usual.
    /// </summary>
    private readonly record struct Station(double Z, double Edge, double Height, double Shelf = 1);

    /// <summary>The driver sits on the left: the middle is turned to him, and a tray lies before his mate.</summary>
    private static readonly Station[] lorry =
    [
        new(-0.56, -0.17, 0.060, 0.6), new(-0.47, -0.11, 0.080, 0.7), new(-0.36, -0.03, 0.105), new(-0.27, 0.012, 0.135),
        new(-0.20, 0.02, 0.152), new(0, 0.02, 0.155), new(0.20, 0.02, 0.152), new(0.28, 0.01, 0.130), new(0.36, -0.019, 0.115),
        new(0.50, -0.069, 0.115), new(0.66, -0.127, 0.115), new(0.80, -0.177, 0.115), new(0.86, -0.190, 0.105, 0.9),
        new(0.92, -0.185, 0.075, 0.7), new(0.99, -0.165, 0.058, 0.5), new(1.10, -0.150, 0.055, 0.5), new(1.40, -0.140, 0.055, 0.5),
        new(1.70, -0.150, 0.055, 0.5),
    ];

    /// <summary>The driver sits in the middle between two wings.</summary>
    private static readonly Station[] dumper =
    [
        new(-0.87, -0.29, 0.09, 0.7), new(-0.80, -0.27, 0.115, 0.8), new(-0.66, -0.205, 0.12), new(-0.50, -0.14, 0.12),
        new(-0.36, -0.08, 0.12), new(-0.26, -0.03, 0.13), new(-0.19, -0.01, 0.15), new(0, -0.01, 0.155), new(0.19, -0.01, 0.15),
        new(0.26, -0.03, 0.13), new(0.36, -0.08, 0.12), new(0.50, -0.14, 0.12), new(0.66, -0.205, 0.12), new(0.80, -0.27, 0.115, 0.8),
        new(0.87, -0.29, 0.09, 0.7),
    ];

    public static void Lorry(Form f)
    {
        Body(f, lorry);
        f.At((-0.150, 0.038, 0.58), () => Radio(f), yaw: -19.6, pitch: 52);
        Vent(f, (-0.105, 0.050, -0.40), 36);
        Vent(f, (-0.075, 0.050, 0.30), -14);
        Photo(f, (0.0, 0.115, 0.40));
        CbRadio(f, (-0.02, 0.055, 1.02));
    }

    /// <summary>The lining above the windscreen, with a sun visor before each seat.</summary>
    public static void LorryCeiling(Form f)
    {
        f.Use(CabRoof).Side(-0.58, 1.68, 0.012, (-0.80, 0.828), (-0.040, 0.866), (-0.030, 0.90), (-0.80, 0.86));
        foreach (double z in new[] { -0.02, 1.14 })
            f.Use(CabCushion).At((-0.06, 0.842, z), () => f.Moulded(-0.016, 0, 0.008, Cockpits.Sheet(0.28, 0, 0.15, 0.04)), pitch: 180);
    }

    public static void Dumper(Form f)
    {
        Body(f, dumper);
        f.At((-0.232, 0.040, 0.56), () => Switches(f, 7), yaw: -23, pitch: 52);
        f.At((-0.232, 0.040, -0.56), () => Switches(f, 4), yaw: 23, pitch: 52);
        Vent(f, (-0.300, 0.045, 0.75), -23);
        Vent(f, (-0.300, 0.045, -0.75), 23);
    }

    /// <summary>On top of a car's dashboard, turned to the driver.</summary>
    public static void CarRadio(Form f) => f.At((-0.13, 0.035, 0.42), () =>
    {
        f.Use(CabTop).Moulded(-0.07, 0, 0.02, Cockpits.Sheet(0.225, -0.10, 0.075, 0.04));
        Radio(f);
    }, yaw: -12, pitch: 62);

    /// <summary>A hood with the instruments in its face, a shelf below them, and what covers the driver's knees.</summary>
    private static void Body(Form f, Station[] stations)
    {
        Point[] Line(Func<Station, Flat> at) => Array.ConvertAll(stations, s => (at(s).X, at(s).Y, s.Z));
        Point[] lip = Line(static s => (s.Edge - 0.012, s.Height - 0.022));
        Point[] foot = Line(static s => (s.Edge - 0.100, Math.Min(-0.010, s.Height - 0.075)));
        f.Use(CabTop).Skin(Line(static _ => (Glass + 0.01, -0.08)), Line(static _ => (Glass, 0)), Line(static s => (Brow, BrowHeight(s))),
            Line(static s => (s.Edge + 0.040, s.Height)),
            Line(static s => (s.Edge + 0.008, s.Height + 0.003)), Line(static s => (s.Edge - 0.008, s.Height - 0.006)), lip);
        f.Use(CabSwitch).Skin(lip, foot).Skin(Line(static s => AtGlass(s, 0.6)),
            Line(static s => AtGlass(s, 0.2))); // air for the windscreen
        f.Use(CabPanel).Skin(foot, Line(static s => (s.Edge - 0.100 - 0.060 * s.Shelf, -0.018)),
            Line(static s => (s.Edge - 0.100 - 0.095 * s.Shelf, -0.030)), Line(static s => (s.Edge - 0.100 - 0.125 * s.Shelf, -0.070)),
            Line(static s => (s.Edge - 0.100 - 0.180 * s.Shelf, -0.200)), Line(static s => (s.Edge - 0.100 - 0.170 * s.Shelf, -0.260)),
            Line(static s => (s.Edge - 0.100 - 0.080 * s.Shelf, -0.460)), Line(static s => (s.Edge - 0.04, -0.700)));
        f.Use(CabMat).Skin(Line(static s => OnShelf(s, 0.08)), Line(static s => OnShelf(s, 0.80))); // so that nothing slides about
        f.Use(CabSwitch).Skin(Line(static s => OnShelf(s, 0.93)), Line(static s => OnShelf(s, 0.97)));
    }

    /// <summary>Just above the shelf, at a share of the way from its back to its edge.</summary>
    private static Flat OnShelf(Station s, double share) =>
        (s.Edge - 0.100 - 0.060 * s.Shelf * share, double.Lerp(Math.Min(-0.010, s.Height - 0.075), -0.018, share) + 0.003);

    private static double BrowHeight(Station s) => 0.03 + 0.6 * (s.Height - 0.03);

    /// <summary>Just above the slope between brow and windscreen, at a share of the way.</summary>
    private static Flat AtGlass(Station s, double share) => (double.Lerp(Brow, Glass, share), BrowHeight(s) * (1 - share) + 0.005);

    /// <summary>A round nozzle in the face of the dashboard.</summary>
    private static void Vent(Form f, Point at, double yaw) => f.At(at, () =>
    {
        f.Use(CabTop).Lathe((0, -0.01, 0), (0, 1, 0), 28, (0, 0.046), (0.020, 0.045), (0.023, 0.041), (0.012, 0.034));
        f.Use(CabSwitch).Cylinder((0, 0, 0), (0, 0.004, 0), 0.036, 24, 0).Use(CabPanel);
        for (int i = -2; i <= 2; i++) f.Box((i * 0.013 - 0.0015, 0.003, -0.033 + Math.Abs(i) * 0.005), (i * 0.013 + 0.0015, 0.011,
            0.033 - Math.Abs(i) * 0.005), 0);
    }, yaw: yaw, pitch: 52);

    /// <summary>In a plane, x up and z to the right: the radio with its knobs, and a row of switches below it.</summary>
    private static void Radio(Form f)
    {
        f.Use(CabTop).Moulded(-0.02, 0.006, 0.006, Cockpits.Sheet(0.205, -0.064, 0.066, 0.018));
        f.Use(CabSwitch).Moulded(0.004, 0.011, 0.003, Cockpits.Sheet(0.105, 0.004, 0.058, 0.008, -0.06));
        f.Use(CabFittings.Display).Box((0.022, 0.011, -0.120), (0.050, 0.0125, 0.000), 0);
        f.Use(CabFittings.Lit).At((0, 0.0126, 0), () => Cockpits.Write(f, "98.4", 0.013, 0.030, -0.060));
        f.Use(CabPanel);
        foreach (double z in new[] { -0.145, 0.025 })
            f.Lathe((0.034, 0.010, z), (0.034, 1, z), 20, (0, 0.012), (0.010, 0.011), (0.012, 0.009), (0.012, 0));
        for (int i = 0; i < 5; i++) f.Box((0.009, 0.010, -0.116 + i * 0.024), (0.017, 0.013, -0.098 + i * 0.024), 0.001);
        foreach (double z in new[] { 0.090, 0.130, 0.170 })   // warmth, fan and air
            f.Use(CabSwitch).Lathe((0.030, 0.005, z), (0.030, 1, z), 22, (0, 0.017), (0.012, 0.015), (0.014, 0.012), (0.014, 0))
                .Use(CabFittings.Ink)
                .Box((0.032, 0.0185, z - 0.001), (0.042, 0.0195, z + 0.001), 0);
        f.At((-0.032, 0.004, 0), () => Row(f, 8));
    }

    private static void Switches(Form f, int count)
    {
        f.Use(CabTop).Moulded(-0.02, 0.006, 0.006, Cockpits.Sheet(0.150, -0.045, 0.045, 0.018));
        f.At((0, 0.004, 0), () => Row(f, count));
    }

    /// <summary>Rocker switches side by side, each with its pilot lamp.</summary>
    private static void Row(Form f, int count)
    {
        for (int i = 0; i < count; i++)
        {
            double z = (i - (count - 1) / 2.0) * 0.040;
            f.Use(i == 3 ? DrovikRed.On(SurfaceKind.Plastic) : CabSwitch)
                .Moulded(0, 0.009, 0.003, Cockpits.Sheet(0.0135, -0.022, 0.022, 0.005, z));
            f.Use(i is 1 or 5 ? CabFittings.Lit : CabFittings.Pilot).Box((0.012, 0.009, z - 0.005), (0.015, 0.0096, z + 0.005), 0);
            f.At((-0.006, 0.009, z), () => CabFittings.Symbol(f, i), scale: 1.2);
        }
    }

    /// <summary>For talking to other drivers. Its microphone lies beside it on a curled lead.</summary>
    private static void CbRadio(Form f, Point at) => f.At(at, () =>
    {
        f.Use(CabSwitch).Moulded(0, 0.046, 0.008, Cockpits.Sheet(0.082, -0.07, 0.07, 0.012));
        f.Use(CabFittings.Lit).Box((-0.0712, 0.022, -0.02), (-0.070, 0.036, 0.02), 0);
        f.Use(CabPanel);
        foreach (double z in new[] { -0.055, 0.050 }) f.Cylinder((-0.070, 0.026, z), (-0.084, 0.026, z), 0.011, 16, 0.002);
        f.Use(CabSwitch).At((-0.02, 0, -0.15), () => f.Moulded(0, 0.028, 0.010, Cockpits.Sheet(0.024, -0.036, 0.036, 0.014)), yaw: 25)
            .Tube(0.0035, 0, [.. Curl((-0.055, 0.012, -0.145), (-0.068, 0.012, -0.075))]);
    }, yaw: -22);

    private static IEnumerable<Point> Curl(Point from, Point to)
    {
        const int Turns = 8, Steps = 7;
        const double Radius = 0.008;
        for (int i = 0; i <= Turns * Steps; i++)
        {
            double share = i / (double)(Turns * Steps);
            var (sin, cos) = Math.SinCos(i * Math.Tau / Steps);
            yield return (double.Lerp(from.X, to.X, share) + Radius * cos, from.Y + Radius * sin, double.Lerp(from.Z, to.Z, share));
        }
    }

    /// <summary>Two people at the sea, in a small frame.</summary>
    private static void Photo(Form f, Point at) => f.At(at, () =>
    {
        f.Use(WoodPale).Front(0, 0.006, 0.002, (-0.045, 0), (0.045, 0), (0.045, 0.066), (-0.045, 0.066));
        f.Use(TrevaBlue.On(SurfaceKind.Cloth)).Front(-0.001, 0, 0, (-0.039, 0.026), (0.039, 0.026), (0.039, 0.060), (-0.039, 0.060));
        f.Use(Sand.On(SurfaceKind.Cloth)).Front(-0.001, 0, 0, (-0.039, 0.006), (0.039, 0.006), (0.039, 0.026), (-0.039, 0.026));
        foreach (var (z, high, shirt) in new[] { (-0.012, 0.036, DrovikRed), (0.010, 0.032, Helmet) })
        {
            f.Use(shirt.On(SurfaceKind.Cloth)).Front(-0.002, -0.001, 0, (z - 0.008, 0.008), (z + 0.008, 0.008), (z + 0.006, high),
                (z - 0.006, high));
            f.Use(Skin).Cylinder((-0.002, high + 0.006, z), (-0.001, high + 0.006, z), 0.006, 10, 0);
        }
    }, yaw: 16, pitch: -14);
}
