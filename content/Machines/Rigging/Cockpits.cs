using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>What only the driver sees.</summary>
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
        bar = new(0x3FA894, SurfaceKind.Lamp, 0.3), ready = new(0x2F9A3C, SurfaceKind.Lamp, 0.4), warning = new(0x5A3A12, SurfaceKind.Lamp);

    /// <summary>Speed and engine under a hood, with a small screen between them. It lies flat, its upper side forward.</summary>
    public static void Panel(Form f, int topSpeed)
    {
        f.Use(Plastic).Box((-0.094, -0.03, -0.182), (0.094, 0, 0.182), 0.012).Box((0.086, -0.03, -0.186), (0.100, 0.045, 0.186), 0.006)
            .Tube(0.016, 0.05, (-0.02, -0.03, 0), (-0.08, -0.06, 0), (-0.42, -0.06, 0));
        Dial(f, -Aside, topSpeed, "KMH");
        Dial(f, Aside, TopRpm / 100, "RPM");
        f.Use(screen).Box((-0.052, 0, -0.017), (0.060, 0.002, 0.017), 0.001);
        for (int i = 0; i < 7; i++)
            f.Use(i < 5 ? bar : warning).Box((-0.044 + i * 0.014, 0.002, -0.011), (-0.035 + i * 0.014, 0.003, 0.011), 0);
        for (int i = 0; i < 5; i++)
            f.Use(i == 0 ? ready : warning).Box((-0.083, 0, -0.05 + i * 0.022), (-0.073, 0.002, -0.038 + i * 0.022), 0);
    }

    private static void Dial(Form f, double z, int top, string unit)
    {
        f.Use(OstrinBlack.On(SurfaceKind.Plastic)).Cylinder((0, 0, z), (0, 0.002, z), Radius, 28, 0);
        f.Use(ink);
        for (int i = 0; i <= 8; i++)
        {
            bool isNumbered = i % 2 == 0;
            double turn = HalfWay - i * HalfWay / 4, radians = double.DegreesToRadians(turn);
            f.At((0, 0.002, z), () => f.Box((isNumbered ? 0.055 : 0.060, 0, -0.0012), (0.067, 0.0006, 0.0012), 0), yaw: turn);
            if (isNumbered) Write(f, (top * i / 8).ToString(System.Globalization.CultureInfo.InvariantCulture), 0.011,
                Math.Cos(radians) * 0.043 - 0.005, z - Math.Sin(radians) * 0.043);
        }
        Write(f, unit, 0.008, -0.052, z);
    }

    /// <summary>Letters that the driver reads upright.</summary>
    internal static void Write(Form f, string text, double height, double up, double right)
    {
        var upright = new Matrix4x4(0, 0, 1, 0, 1, 0, 0, 0, 0, 1, 0, 0, (float)up, 0.0026f, (float)right, 1);
        f.Within(upright, () => f.Letters(text, height, slant: 0, centred: true));
    }

    /// <summary>An armrest on each side of the driver with the box from which his lever rises. On the right are the switches.</summary>
    public static void Consoles(Form f)
    {
        f.BothSides(() => f.Use(Plastic).Box((-0.12, 0.40, 0.25), (0.46, 0.575, 0.41), 0.02).Use(Seat)
            .Box((-0.16, 0.575, 0.26), (0.16, 0.625, 0.40), 0.02));
        for (int i = 0; i < 6; i++)
        {
            double x = 0.375 + i / 3 * 0.038, z = 0.275 + i % 3 * 0.043;
            f.Use(OstrinBlack.On(SurfaceKind.Plastic)).Box((x, 0.575, z), (x + 0.028, 0.586, z + 0.032), 0.003);
            f.Use(i is 0 or 4 ? ready : warning).Box((x + 0.018, 0.586, z + 0.010), (x + 0.023, 0.5875, z + 0.022), 0);
        }
        f.Use(DrovikRed.On(SurfaceKind.Plastic)).Cylinder((0.42, 0.575, -0.33), (0.42, 0.60, -0.33), 0.022, 16, 0.004);
    }

    /// <summary>Hinged at the heel, leaning away from the driver, with ribs that keep a wet boot from slipping.</summary>
    public static void Pedal(Form f) => f.At((0, 0, 0), () =>
    {
        f.Use(WornSteel).Box((-0.008, 0, -0.045), (0, 0.21, 0.045), 0.004).Use(OstrinBlack.On(SurfaceKind.Plastic));
        for (int i = 0; i < 5; i++) f.Box((-0.014, 0.03 + i * 0.036, -0.04), (-0.008, 0.048 + i * 0.036, 0.04), 0.002);
    }, pitch: -22);
}
