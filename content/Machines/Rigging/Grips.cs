using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>What a driver holds or treads on. Each is built at the place about which it moves.</summary>
internal static class Grips
{
    /// <summary>Rubber bellows, a shank, and a grip shaped for a hand with a rest for its edge and buttons for the thumb.</summary>
    public static void Joystick(Form f)
    {
        f.Use(Rubber).Lathe((0, 0, 0), (0, 1, 0), 20, (0, 0.052), (0.010, 0.056), (0.020, 0.042), (0.030, 0.046), (0.040, 0.031),
            (0.050, 0.034), (0.062, 0.014));
        f.Use(BareSteel).Tube(0.008, 0, (0, 0.05, 0), (0.012, 0.11, 0));
        f.At((0.012, 0.095, 0), () =>
        {
            f.Use(CabSwitch).Loft(20, (0, 0, 0.020, 0.020), (0, 0, 0.020, 0.020), (0.004, 0, 0.034, 0.035), (0.012, -0.001, 0.035, 0.036),
                (0.020, 0, 0.023, 0.021), (0.045, 0.002, 0.026, 0.021), (0.075, 0.003, 0.021, 0.018), (0.100, 0.006, 0.023, 0.021),
                (0.122, 0.011, 0.031, 0.028), (0.142, 0.014, 0.032, 0.029), (0.152, 0.015, 0.026, 0.023), (0.152, 0.015, 0.026, 0.023),
                (0.154, 0.015, 0, 0));
            foreach (var (colour, x, z) in new[] { (DrovikRed, 0.028, 0.0), (CabPanel, 0.010, -0.011), (CabPanel, 0.010, 0.011) })
                f.Use(colour.On(SurfaceKind.Plastic)).Cylinder((x, 0.150, z), (x, 0.157, z), 0.0065, 12, 0.002);
        }, pitch: -6);
    }

    /// <summary>Metres from the hub to the rim.</summary>
    public const double LorryWheelSize = 0.215;

    /// <summary>The large wheel of a lorry: a padded hub with keys beside it. Its axle is y.</summary>
    public static void LorryWheel(Form f)
    {
        const double Size = LorryWheelSize;
        f.Use(Rubber).Lathe((0, 0, 0), (0, 1, 0), 64, Contour.Arc(0, Size, 0.0155, 180, -180, 10));
        f.Use(CabSwitch).BothSides(() =>
        {
            f.Moulded(-0.030, -0.006, 0.006, Contour.Round(0.02, 4, (-0.055, 0.05), (0.035, 0.06), (0.012, Size - 0.005),
                (-0.032, Size - 0.005)));
            f.Moulded(-0.030, -0.008, 0.006, Contour.Round(0.01, 3, (-0.05, 0.010), (-0.05, 0.045), (-0.180, 0.105), (-0.203, 0.060)));
        });
        f.Use(CabTop).Moulded(-0.050, 0.016, 0.020, Contour.Round(0.05, 5, (-0.088, -0.070), (0.064, -0.092), (0.064, 0.092),
            (-0.088, 0.070)));
        f.Use(BareSteel).Lathe((-0.008, 0.015, 0), (-0.008, 1, 0), 24, (0, 0.013), (0.003, 0.012), (0.004, 0.009), (0.003, 0));
        f.Use(CabPanel).BothSides(() =>
        {
            for (int i = 0; i < 2; i++) f.Moulded(-0.008, -0.002, 0.002,
                Cockpits.Sheet(0.018, -0.028 + i * 0.022, -0.010 + i * 0.022, 0.005, 0.125));
        });
    }

    /// <summary>The bare wheel of a building machine, with a knob for turning it with one hand.</summary>
    public static void MachineWheel(Form f)
    {
        const double Size = 0.172;
        f.Use(Rubber).Lathe((0, 0, 0), (0, 1, 0), 56, Contour.Arc(0, Size, 0.013, 180, -180, 9));
        f.Use(WornSteel);
        foreach (double turn in new[] { 90, 180, 270 }) // the dials are seen through the upper half
            f.At((0, 0, 0), () => f.Side(-0.013, 0.013, 0.002, (0.03, -0.030), (Size - 0.005, -0.005), (Size - 0.005, 0.002),
                (0.03, -0.023)), yaw: turn);
        f.Use(CabSwitch).Lathe((0, 0, 0), (0, 1, 0), 28, (-0.06, 0.030), (-0.03, 0.036), (-0.014, 0.046), (-0.004, 0.042), (0.004, 0.028),
            (0.006, 0)).Lathe((0.094, 0, -0.144), (0.094, 1, -0.144), 18, (0.008, 0.009), (0.026, 0.009), (0.032, 0.019), (0.046, 0.024),
            (0.060, 0.018), (0.066, 0));
    }

    /// <summary>For lamps and wipers, behind the steering wheel, whose axle is y.</summary>
    public static void Stalks(Form f) => f.Use(CabSwitch).Lathe((0, -0.13, 0), (0, 1, 0), 20, (0, 0.045), (0.08, 0.040), (0.09, 0.030))
        .BothSides(() => f.Tube(0.006, 0.02, (0, -0.07, 0.02), (0.02, -0.050, 0.10), (0.025, -0.045, 0.13))
            .Tube(0.010, 0, (0.0235, -0.046, 0.12), (0.027, -0.042, 0.165)));

    /// <summary>
    /// Forwards, neutral and back: what a roller or a paver is driven with. Its crossbar is seen on both sides of the fist round it.
    /// </summary>
    public static void TravelHandle(Form f)
    {
        Point right = (0.016, 0.255, 0.066), left = (0.016, 0.203, -0.083);
        f.Use(Rubber).Lathe((0, 0, 0), (0, 1, 0), 18, (0, 0.044), (0.010, 0.046), (0.020, 0.032), (0.030, 0.034), (0.042, 0.014));
        f.Use(BareSteel).Tube(0.008, 0, (0, 0.03, 0), (0.015, 0.23, 0));
        f.Use(CabSwitch).Lathe(right, left, 20, (0, 0), (0.001, 0.008), (0.005, 0.014), (0.012, 0.017), (0.146, 0.017), (0.153, 0.014),
            (0.157, 0.008), (0.158, 0));
    }

    /// <summary>The rods on both sides of a grader's wheel: one for each movement of its blade.</summary>
    public static void BladeLevers(Form f) => f.BothSides(() =>
    {
        const int Count = 5;
        f.Use(ChassisGrey).At((0.66, 0.62, 0.20), () => f.Moulded(-0.05, 0, 0.01, Cockpits.Sheet(0.105, -0.05, 0.05, 0.02)), pitch: 24);
        for (int i = 0; i < Count; i++)
        {
            double z = 0.12 + i * 0.040, out_ = 0.14 + i * 0.046;
            f.Use(BareSteel).Tube(0.0055, 0.03, (0.66, 0.62, z), (0.62, 0.74, (z + out_) / 2), (0.56, 0.83, out_));
            f.Use(i == 0 ? DrovikRed.On(SurfaceKind.Plastic) : CabSwitch).Lathe((0.567, 0.82, out_), (0.50, 0.92, out_), 14, (0, 0.007),
                (0.008, 0.014), (0.030, 0.016), (0.042, 0.010), (0.045, 0));
        }
    });

    /// <summary>Stands on the floor before the seat of a tracked machine: one for each track, with a pedal at its foot.</summary>
    public static void TravelLever(Form f)
    {
        f.Use(Rubber).Lathe((0, 0, 0), (0, 1, 0), 16, (0, 0.060), (0.02, 0.062), (0.04, 0.045), (0.06, 0.052), (0.08, 0.034), (0.10, 0.038),
            (0.12, 0.016));
        f.Use(BareSteel).Tube(0.008, 0.08, (0, 0.05, 0), (0.02, 0.42, 0), (-0.08, 0.76, 0));
        f.Use(CabSwitch).Lathe((-0.046, 0.645, 0), (-0.083, 0.77, 0), 18, (0, 0.009), (0.004, 0.0145), (0.05, 0.0130), (0.115, 0.0165),
            (0.128, 0.0140), (0.134, 0.008), (0.135, 0));
        f.Use(WornSteel).At((0.06, 0.05, 0), () =>
        {
            f.Moulded(0, 0.012, 0.004, Cockpits.Sheet(0.055, -0.10, 0.12, 0.02));
            f.Use(Rubber);
            for (int i = 0; i < 5; i++) f.Box((-0.08 + i * 0.038, 0.012, -0.045), (-0.062 + i * 0.038, 0.017, 0.045), 0.002);
        }, pitch: 24);
    }

    /// <summary>Hinged at the heel, leaning away from the driver, with ribs that keep a wet boot from slipping.</summary>
    public static void Pedal(Form f) => f.At((0, 0, 0), () =>
    {
        f.Use(WornSteel).Box((-0.008, 0, -0.045), (0, 0.21, 0.045), 0.004).Use(Rubber);
        for (int i = 0; i < 5; i++) f.Box((-0.014, 0.03 + i * 0.036, -0.04), (-0.008, 0.048 + i * 0.036, 0.04), 0.002);
    }, pitch: -22);
}
