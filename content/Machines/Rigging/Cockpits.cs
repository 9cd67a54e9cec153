using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The dials for speed and engine, and what they are let into. They lie flat, the upper side forward, and are turned to the driver's eyes.
/// </summary>
public static class Cockpits
{
    /// <summary>From the middle of the panel to that of each dial, sideways.</summary>
    public const double Aside = 0.094;

    /// <summary>Half of the way from one end of a dial to the other, in degrees.</summary>
    public const double HalfWay = 120;

    /// <summary>Turns per minute at the end of the right dial.</summary>
    public const int TopRpm = 2800;

    private const double Radius = 0.072;

    /// <summary>km/h at the end of the left dial: there is a panel for each.</summary>
    public static readonly int[] TopSpeeds = [8, 16, 40, 60, 120, 240];

    private static readonly Finish ink = Helmet with { Glow = 0.35 }, screen = new(0x0E2228, SurfaceKind.Lamp, 0.2),
        ready = new(0x2F9A3C, SurfaceKind.Lamp, 0.4), warning = new(0x5A3A12, SurfaceKind.Lamp),
        face = new(0x17191B, SurfaceKind.Plastic);

    /// <summary>Both dials, with a small screen between them and lamps below.</summary>
    public static void Dials(Form f, int topSpeed)
    {
        f.Use(face).Moulded(-0.006, 0, 0.003, Sheet(0.176, -0.088, 0.088, corner: 0.035));
        Dial(f, -Aside, topSpeed, "KMH");
        Dial(f, Aside, TopRpm / 100, "RPM");
        f.Use(screen).Box((-0.052, 0, -0.017), (0.060, 0.002, 0.017), 0.001);
        for (int i = 0; i < 7; i++)
            f.Use(i < 5 ? CabFittings.Lit : warning).Box((-0.044 + i * 0.014, 0.002, -0.011), (-0.035 + i * 0.014, 0.003, 0.011), 0);
        for (int i = 0; i < 5; i++)
            f.Use(i == 0 ? ready : warning).Box((-0.083, 0, -0.05 + i * 0.022), (-0.073, 0.002, -0.038 + i * 0.022), 0);
    }

    private static void Dial(Form f, double z, int top, string unit)
    {
        const int Marks = 32;
        f.Use(ink);
        for (int i = 0; i <= Marks; i++)
        {
            bool isNumbered = i % 8 == 0, isLong = i % 4 == 0;
            double turn = HalfWay - i * HalfWay * 2 / Marks, radians = double.DegreesToRadians(turn), half = isLong ? 0.0011 : 0.0005;
            f.At((0, 0, z), () => f.Box((isNumbered ? 0.057 : isLong ? 0.060 : 0.063, 0, -half), (0.067, 0.0008, half), 0), yaw: turn);
            if (isNumbered) Write(f, (top * i / Marks).ToString(System.Globalization.CultureInfo.InvariantCulture), 0.011,
                Math.Cos(radians) * 0.044 - 0.005, z - Math.Sin(radians) * 0.044);
        }
        Write(f, unit, 0.007, -0.052, z);
    }

    /// <summary>Letters that the driver reads upright.</summary>
    internal static void Write(Form f, string text, double height, double up, double right)
    {
        var upright = new Matrix4x4(0, 0, 1, 0, 1, 0, 0, 0, 0, 1, 0, 0, (float)up, 0.0008f, (float)right, 1);
        f.Within(upright, () => f.Letters(text, height, slant: 0, centred: true, SignFace.Plate));
    }

    /// <summary>In a dashboard: below a hood that keeps the sun off.</summary>
    public static void Hood(Form f)
    {
        f.Use(CabTop).Moulded(-0.09, -0.004, 0.012, Sheet(0.190, -0.100, 0.102, corner: 0.05));
        f.Top(-0.05, 0.045, 0.003, Contour.Sheet(0.012, Contour.Round(0.06, 5, (-0.03, -0.186), (0.100, -0.186), (0.100, 0.186),
            (-0.03, 0.186))));
        Rings(f, CabSwitch);
    }

    /// <summary>The same on a column of its own, where there is no dashboard.</summary>
    public static void Pod(Form f)
    {
        Hood(f);
        f.Use(CabTop).Side(-0.075, 0.075, 0.018, (-0.06, -0.03), (-0.60, -0.05), (-0.60, -0.14), (-0.06, -0.095));
    }

    /// <summary>As a flat screen with keys below it, on an arm that ends at a post of the cab.</summary>
    public static void Monitor(Form f)
    {
        f.Use(CabSwitch).Moulded(-0.032, -0.005, 0.010, Sheet(0.190, -0.118, 0.100, corner: 0.035));
        f.Use(CabPanel);
        for (int i = 0; i < 6; i++) f.Moulded(-0.006, -0.002, 0.002, Sheet(0.013, -0.111, -0.097, corner: 0.005, (i - 2.5) * 0.046));
        f.Use(CabTop).Moulded(-0.055, -0.032, 0.012, Sheet(0.05, -0.045, 0.045, corner: 0.02)).Tube(0.015, 0, (0, -0.05, 0), (0, -0.50, 0));
    }

    /// <summary>On the bare sheet steel of old and open machines, with a row of toggles below the dials.</summary>
    public static void Plate(Form f)
    {
        f.Use(ChassisGrey).Box((-0.135, -0.010, -0.200), (0.098, -0.004, 0.200), 0.003)
            .Side(-0.17, 0.17, 0.012, (-0.12, -0.01), (0.08, -0.01), (0.02, -0.10), (-0.12, -0.12))
            .Side(-0.10, 0.10, 0.012, (-0.11, -0.02), (-0.55, -0.05), (-0.55, -0.14), (-0.11, -0.11));
        Rings(f, Chrome);
        foreach (double x in new[] { -0.123, 0.086 })
            f.Use(BareSteel).Bolts((x, -0.005, -0.188), (x, -0.005, 0.188), 2, (0, 1, 0), 0.006);
        for (int i = 0; i < 5; i++)
        {
            double z = (i - 2) * 0.062;
            f.Use(BareSteel).Cylinder((-0.108, -0.004, z), (-0.108, 0.006, z), 0.009, 6, 0.001)
                .Cone((-0.108, 0.005, z), (i == 1 ? -0.120 : -0.096, 0.026, z), 0.003, 0.005, 8, 0.001);
        }
    }

    private static void Rings(Form f, Finish paint)
    {
        f.Use(paint);
        foreach (double z in new[] { -Aside, Aside })
            f.Lathe((0, 0, z), (0, 1, z), 36, (-0.002, Radius + 0.006), (0.006, Radius + 0.005), (0.008, Radius + 0.002),
                (0.003, Radius - 0.002));
    }

    /// <summary>A plate with round corners, drawn from above.</summary>
    internal static Flat[] Sheet(double half, double low, double high, double corner, double middle = 0) =>
        Contour.Round(corner, 5, (low, middle - half), (high, middle - half), (high, middle + half), (low, middle + half));
}
