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

    /// <summary>From the small finger to the forefinger: its height on the bar, how far ahead its knuckle lies, and its radius.</summary>
    private static readonly (double Height, double Ahead, double Radius)[] fingers =
        [(-0.0345, -0.009, 0.0105), (-0.0118, -0.002, 0.0115), (0.0115, 0.001, 0.0118), (0.0345, -0.002, 0.0115)];

    /// <summary>Metres from one crease between fingers to the next. The middle one is at the origin.</summary>
    private const float CreasesApart = 0.0232f;

    /// <summary>Metres between the corners of a glove. Each crease gets a row of them: without one, it would look torn.</summary>
    private static readonly Vector3 cell = new(0.0077f, CreasesApart / 4, 0.0077f);

    /// <param name="Finger">From the knuckle over both joints to the tip, as seen along the bar.</param>
    /// <param name="Thumb">From its root in the palm to its tip.</param>
    /// <param name="Slant">Metres by which the wrist lies towards the small finger: the bar runs across the palm.</param>
    private sealed record Hold(Flat[] Finger, Point[] Thumb, double Slant = 0)
    {
        public Point Root => (-Length, -Slant, 0.013);

        /// <summary>The wrist of a right hand, in the game's axes.</summary>
        public Vector3 Wrist => GameAxes.Turned(Form.V(Root));
    }

    private static readonly Hold rim = new([(-0.006, 0.0325), (0.030, 0.014), (0.026, -0.014), (0.006, -0.028)],
        [(-0.072, -0.018, 0.006), (-0.044, 0.028, 0.002), (-0.030, 0.054, -0.004), (-0.022, 0.076, -0.010)], Slant: 0.052);

    private static readonly Hold knob = new([(-0.004, 0.040), (0.038, 0.024), (0.042, -0.004), (0.034, -0.026)],
        [(-0.070, 0.014, 0.010), (-0.042, 0.040, 0.006), (-0.012, 0.047, -0.006), (0.014, 0.041, -0.016)]);

    private static readonly double[] thumbRadii = [0.0150, 0.0140, 0.0118, 0.0102];

    public static Vector3 WristAtRim => rim.Wrist;

    public static Vector3 WristAtKnob => knob.Wrist;

    public static void OnRim(Form f, bool isLeft) => Build(f, rim, isLeft);

    public static void OnKnob(Form f, bool isLeft) => Build(f, knob, isLeft);

    private static void Build(Form f, Hold hold, bool isLeft) => f.Within(Matrix4x4.CreateScale(1, 1, isLeft ? -1 : 1), () =>
    {
        Glove(hold, f.Coarse ? 2 * cell : cell).Build(f);
        KnitCuff(f, hold.Root);
    });

    /// <summary>Cloth on the back of the hand, and leather on all that takes hold.</summary>
    private static ClosedSkin Glove(Hold hold, Vector3 size)
    {
        const double Smooth = 0.014, Crease = 0.004, ThumbWeb = 0.010;
        var glove = new ClosedSkin(size);
        Point root = hold.Root;
        foreach (var (height, ahead, radius) in fingers)
            glove.Add(GloveBack, Smooth, ((root.X, root.Y + 0.38 * height, root.Z + 0.002), 0.0125),
                ((hold.Finger[0].X + ahead, height, hold.Finger[0].Y), radius + 0.0015));
        glove.Add(GloveLeather, Smooth, ((root.X + 0.014, root.Y - 0.009, root.Z - 0.005), 0.014), ((-0.038, -0.026, 0.018), 0.014));
        foreach (var (height, ahead, radius) in fingers)
            glove.Add(GloveLeather, Crease, Array.ConvertAll(hold.Finger, joint => ((joint.X + ahead, height, joint.Y), radius)));
        (Point, double)[] thumb = [.. hold.Thumb.Zip(thumbRadii)];
        return glove.Add(GloveBack, ThumbWeb, thumb[..2]).Add(GloveLeather, ThumbWeb, thumb[1..]);
    }

    /// <summary>Ribs round the wrist. They close the sleeve however the hand is bent.</summary>
    private static void KnitCuff(Form f, Point wrist) => f.Use(Charcoal).Lathe(wrist, (0, 0, 0.024), 24, (-0.026, 0.018), (-0.018, 0.0285),
        (-0.008, 0.0335), (-0.005, 0.0325), (-0.002, 0.0342), (0.001, 0.0330), (0.004, 0.0342), (0.007, 0.0328), (0.010, 0.0336),
        (0.014, 0.0320), (0.015, 0.022));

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
