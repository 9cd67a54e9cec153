using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The driver's arms and legs as he sees them himself. A hand lies round a bar at its origin: y runs along the bar to the thumb, x from the
/// wrist to the knuckles, and z out of the back of a right hand.
/// </summary>
internal static class Hands
{
    /// <summary>Metres from shoulder to elbow, and from there to the wrist.</summary>
    public const float UpperArm = 0.33f, Forearm = 0.28f;

    /// <summary>Metres from the knuckles to the wrist.</summary>
    private const double Length = 0.090;

    /// <summary>From the lowest finger to the forefinger: its height on the bar and its radius.</summary>
    private static readonly (double Height, double Radius)[] fingers =
        [(-0.0325, 0.0095), (-0.0125, 0.0107), (0.0095, 0.0112), (0.0315, 0.0108)];

    /// <summary>From the root to the tip.</summary>
    private static readonly double[] thumbRadii = [0.0210, 0.0165, 0.0125, 0.0110];

    /// <param name="Bar">The radius of what is held.</param>
    /// <param name="Bends">Degrees round it from the back of the hand to the joints of the fingers and to their tips.</param>
    /// <param name="Thumb">Its joints and its tip.</param>
    /// <param name="Slant">Metres by which the wrist lies towards the small finger: the bar runs across the palm.</param>
    private sealed record Hold(double Bar, double[] Bends, Point[] Thumb, double Slant = 0)
    {
        /// <summary>The wrist of a right hand, in the game's axes.</summary>
        public Vector3 Wrist => GameAxes.Turned(Form.V((-Length, -Slant, 0.013)));
    }

    private static readonly Hold lever = new(0.0235, [14, 72, 114, 156],
        [(-0.042, 0.018, 0.022), (-0.038, 0.040, -0.008), (-0.016, 0.055, -0.0365), (0.010, 0.060, -0.0430)]);

    private static readonly Hold rim = new(0.0150, [12, 76, 128, 188],
        [(-0.056, -0.004, 0.008), (-0.038, 0.036, -0.008), (-0.020, 0.062, -0.020), (-0.006, 0.086, -0.0265)], Slant: 0.052);

    private static readonly Hold knob = new(0.0235, [14, 58, 92, 124],
        [(-0.058, 0.018, 0.006), (-0.036, 0.042, 0), (-0.012, 0.046, -0.014), (0.010, 0.039, -0.027)]);

    public static Vector3 WristAtLever => lever.Wrist;

    public static Vector3 WristAtRim => rim.Wrist;

    public static Vector3 WristAtKnob => knob.Wrist;

    public static void OnLever(Form f, bool isLeft) => Build(f, lever, isLeft);

    public static void OnRim(Form f, bool isLeft) => Build(f, rim, isLeft);

    public static void OnKnob(Form f, bool isLeft) => Build(f, knob, isLeft);

    private static void Build(Form f, Hold hold, bool isLeft) => f.Within(Matrix4x4.CreateScale(1, 1, isLeft ? -1 : 1), () =>
    {
        Palm(f, hold.Slant);
        f.Use(GloveLeather);
        foreach (var (height, radius) in fingers)
            f.Limb(12, Array.ConvertAll(hold.Bends, bend => (Round(hold, radius, bend, height), radius)));
        f.Limb(12, [.. hold.Thumb.Zip(thumbRadii)]);
    });

    /// <summary>Joints stand off from the bar, tips lie on it.</summary>
    private static Point Round(Hold hold, double radius, double bend, double height)
    {
        const double Bulge = 0.006;
        double away = hold.Bar + radius + Bulge * Math.Sin(Math.PI * bend / hold.Bends[^1]);
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(bend));
        return (away * sin, height * (1 - 0.06 * sin), away * cos);
    }

    /// <summary>From the wrist to the knuckles, with a strap over these. Lofts stand upright: this one is laid down along x.</summary>
    private static void Palm(Form f, double slant)
    {
        CrossSection At(double x, double half, double thick, double z) =>
            new(x, slant * Math.Pow(Math.Clamp(-x / Length, 0, 1.2), 1.4), half, thick, z);
        f.Use(GloveBack).At((0, 0, 0), () => f.Loft(20, At(-0.112, 0.008, 0.006, 0.012), At(-0.108, 0.022, 0.017, 0.012),
            At(-0.092, 0.028, 0.0205, 0.013), At(-0.072, 0.032, 0.0205, 0.016), At(-0.054, 0.037, 0.0195, 0.021),
            At(-0.034, 0.0415, 0.0185, 0.028), At(-0.012, 0.0435, 0.0170, 0.0345), At(0.004, 0.0430, 0.0150, 0.037),
            At(0.016, 0.038, 0.010, 0.036), At(0.022, 0, 0, 0.034)), pitch: -90);
        f.Use(GloveLeather).Loft(14, new(-0.042, 0.002, 0, 0, 0.046), new(-0.038, 0.002, 0.006, 0.0035, 0.0465),
            new(-0.020, 0.002, 0.008, 0.0045, 0.0490), new(0.020, 0.002, 0.008, 0.0045, 0.0495), new(0.038, 0.002, 0.006, 0.0035, 0.0470),
            new(0.042, 0.002, 0, 0, 0.046));
    }

    /// <summary>Along x, from the elbow to the wrist: a jacket's sleeve with its folds, a bright band and its cuff.</summary>
    public static void Sleeve(Form f)
    {
        f.Use(Jacket).Lathe((0, 0, 0), (1, 0, 0), 24, (-0.049, 0), (-0.045, 0.020), (-0.032, 0.037), (-0.010, 0.047), (0.015, 0.0500),
            (0.032, 0.0470), (0.050, 0.0490), (0.072, 0.0455), (0.092, 0.0470), (0.170, 0.0410), (0.186, 0.0380), (0.202, 0.0398),
            (0.218, 0.0362), (0.232, 0.0375), (0.250, 0.0345));
        f.Use(SafetyVest).Lathe((0, 0, 0), (1, 0, 0), 24, (0.100, 0.044), (0.101, 0.0474), (0.163, 0.0426), (0.164, 0.040));
        f.Use(VestStripe).Lathe((0, 0, 0), (1, 0, 0), 24, (0.115, 0.045), (0.1155, 0.0475), (0.148, 0.0450), (0.1485, 0.042));
        f.Use(Charcoal).Lathe((0, 0, 0), (1, 0, 0), 24, (0.244, 0.032), (0.246, 0.0362), (0.250, 0.0368), (0.274, 0.0348), (0.278, 0.0330),
            (0.274, 0.0305), (0.255, 0.0290), (0.250, 0));
    }

    /// <summary>Along x, from the shoulder to the elbow.</summary>
    public static void UpperSleeve(Form f) => f.Use(Jacket).Lathe((0, 0, 0), (1, 0, 0), 20, (-0.02, 0), (0, 0.056), (0.08, 0.060),
        (0.15, 0.056), (0.22, 0.054), (0.29, 0.0500), (0.33, 0.0480), (0.36, 0.036), (0.378, 0));

    /// <summary>From the hips to the boots, which rest behind the pedals. The floor below the hips is at the origin.</summary>
    public static void Legs(Form f) => f.BothSides(() =>
    {
        f.Use(Jeans).Limb(14, ((-0.04, 0.515, 0.100), 0.086), ((0.16, 0.525, 0.112), 0.080), ((0.36, 0.530, 0.125), 0.068),
            ((0.425, 0.490, 0.128), 0.064), ((0.440, 0.420, 0.128), 0.060), ((0.425, 0.250, 0.126), 0.056), ((0.405, 0.120, 0.124), 0.052));
        f.Use(Boots).Cylinder((0.408, 0.17, 0.124), (0.400, 0.05, 0.124), 0.045, 12).Moulded(0.030, 0.085, 0.028, Contour.Round(0.04, 5,
            (0.350, 0.082), (0.600, 0.074), (0.625, 0.130), (0.590, 0.176), (0.350, 0.166)));
        f.Use(Rubber).Moulded(0.008, 0.034, 0.004, Contour.Round(0.04, 5, (0.342, 0.078), (0.606, 0.069), (0.632, 0.130), (0.596, 0.181),
            (0.342, 0.170)));
    });
}
