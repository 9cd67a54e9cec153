using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>What stands beside and before a driver's seat, from the floor below his hips.</summary>
internal static class Consoles
{
    /// <summary>
    /// On each side an armrest, and before it a pod from which the lever rises. Keys on the right, the safety lever on the left.
    /// </summary>
    public static void ForLevers(Form f)
    {
        Armrests(f);
        f.BothSides(side => Pod(f, hasKeys: side > 0));
        f.Use(CabSwitch).Box((0.40, 0.50, -0.272), (0.46, 0.62, -0.245), 0.008)
            .Tube(0.006, 0, (0.43, 0.60, -0.235), (0.465, 0.695, -0.235));
        f.Use(DrovikRed.On(SurfaceKind.Rubber)).Tube(0.0095, 0.02, (0.445, 0.64, -0.235), (0.467, 0.70, -0.235));
    }

    private static void Pod(Form f, bool hasKeys) => f.At((0.16, 0.60, 0.335), () =>
    {
        f.Use(CabTop).Moulded(-0.12, 0.022, 0.022,
            Contour.Round(0.06, 5, (0, -0.080), (0.30, -0.066), (0.37, -0.030), (0.37, 0.040), (0.30, 0.076), (0, 0.076)));
        if (hasKeys) Keys(f);
    }, pitch: 7);

    /// <summary>Two rows of small keys and a dial for the engine's speed.</summary>
    private static void Keys(Form f)
    {
        for (int i = 0; i < 6; i++)
        {
            double x = 0.258 + i / 3 * 0.030, z = (i % 3 - 1) * 0.034;
            f.Use(CabSwitch).Moulded(0.018, 0.028, 0.003, Cockpits.Sheet(0.014, x, x + 0.024, 0.006, z));
            f.Use(i is 0 or 4 ? CabFittings.Lit : CabFittings.Pilot).Box((x + 0.017, 0.028, z - 0.005), (x + 0.020, 0.0285, z + 0.005), 0);
        }
        f.Use(BareSteel).Lathe((0.335, 0.02, 0.005), (0.335, 1, 0.005), 24, (0, 0.022), (0.012, 0.021), (0.015, 0.018), (0.015, 0));
    }

    private static void Armrests(Form f) => f.BothSides(() =>
    {
        f.Use(CabPanel).Moulded(0.42, 0.595, 0.02, Cockpits.Sheet(0.055, -0.17, 0.19, 0.03, 0.335));
        f.Use(CabCushion).Moulded(0.595, 0.648, 0.022, Cockpits.Sheet(0.068, -0.21, 0.15, 0.035, 0.335));
    });

    /// <summary>The armrests of a machine that is steered with a wheel: a single lever works the boom.</summary>
    public static void ForOneLever(Form f)
    {
        Armrests(f);
        Pod(f, hasKeys: true);
    }

    /// <summary>A plain box of sheet steel beside the seat, for the lever with which a roller is driven.</summary>
    public static void ForTravel(Form f)
    {
        f.Use(ChassisGrey).Side(0.27, 0.40, 0.012, (0.10, 0.02), (0.46, 0.02), (0.46, 0.56), (0.42, 0.63), (0.10, 0.63));
        f.Use(CabSwitch).Top(0.63, 0.634, 0.001, (0.27, 0.315), (0.40, 0.315), (0.40, 0.355), (0.27, 0.355));
        f.Use(DrovikRed.On(SurfaceKind.Plastic)).Lathe((0.18, 0.63, 0.335), (0.18, 1, 0.335), 20, (0, 0.014), (0.012, 0.014),
            (0.014, 0.024),
            (0.024, 0.024), (0.030, 0.018), (0.031, 0));
    }

    /// <summary>Ribbed rubber below the driver's boots.</summary>
    public static void Mat(Form f)
    {
        f.Use(CabMat).Moulded(0, 0.010, 0.004, Cockpits.Sheet(0.33, 0.10, 0.66, 0.04));
        for (int i = 0; i < 16; i++) f.Box((0.13, 0.010, -0.30 + i * 0.039), (0.63, 0.016, -0.285 + i * 0.039), 0);
    }
}
