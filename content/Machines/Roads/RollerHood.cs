using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What a roller's driver has before his eyes all day: the hood over the water tank, with a hatch to the pumps and the filler beside it.
/// </summary>
internal static class RollerHood
{
    private const double Length = 1.34, Seam = 0.30;

    /// <summary>The hatch, from its hinges to its latches and from left to right.</summary>
    private const double Hinges = 0.46, Latches = 1.24, Left = -0.46, Right = 0.40;

    /// <summary>By how much the seams and what is glued on lie above the paint, and scuffs between them.</summary>
    private const double Thin = 0.0036, Scuff = 0.0012;

    private static readonly Finish gap = CabSwitch.Lighter(-8), tread = Rubber.Lighter(6);

    /// <summary>From the end near the driver along +x, level, and `half` metres to each side.</summary>
    public static void Top(Form f, Finish paint, double half)
    {
        Seams(f.Use(gap), half);
        Hatch(f, paint);
        Filler(f, half);
        f.Use(tread).BothSides(() => f.Box((Seam + 0.08, 0, half - 0.17), (Length - 0.10, 0.006, half - 0.05), 0.001));
        if (f.Coarse) return;
        Notice(f, half);
        Scuffs(f, paint, half);
    }

    private static void Seams(Form f, double half)
    {
        const double Wide = 0.004;
        f.Floor(Seam - Wide, -half, Seam + Wide, half, Thin);
        foreach (double z in new[] { Left, Right }) f.Floor(Hinges, z - Wide, Latches, z + Wide, Thin);
        foreach (double x in new[] { Hinges, Latches }) f.Floor(x - Wide, Left + Wide, x + Wide, Right - Wide, Thin);
    }

    private static void Hatch(Form f, Finish paint)
    {
        const double Middle = (Left + Right) / 2;
        f.At((0.98, Thin, Middle), () => f.Grille(0.62, 0.34, 9, CabGrey, CabGrey), roll: -90, yaw: 90);
        foreach (double z in new[] { Left + 0.14, Right - 0.14 })
        {
            f.Use(paint).Box((Hinges - 0.05, 0, z - 0.05), (Hinges + 0.05, 0.008, z + 0.05), 0.003);
            f.Use(BareSteel).Cylinder((Hinges, 0.010, z - 0.05), (Hinges, 0.010, z + 0.05), 0.009, 10, 0.002)
                .Bolts((Hinges - 0.032, 0.006, z), (Hinges + 0.032, 0.006, z), 2, (0, 1, 0), 0.008);
            f.Use(Plastic).Box((Latches - 0.045, 0, z - 0.018), (Latches + 0.035, 0.022, z + 0.018), 0.006);
        }
        f.Use(Plastic).Tube(0.010, 0.03, (0.60, 0, Middle - 0.11), (0.60, 0.045, Middle - 0.11), (0.60, 0.045, Middle + 0.11),
            (0.60, 0, Middle + 0.11));
    }

    /// <summary>For water, with a cap on a collar.</summary>
    private static void Filler(Form f, double half)
    {
        const double X = 0.15;
        double z = half - 0.27;
        f.Use(BareSteel).Cylinder((X, -0.01, z), (X, 0.012, z), 0.094, 24, 0.004);
        f.Use(Plastic).Cylinder((X, 0.01, z), (X, 0.055, z), 0.078, 20, 0.012)
            .Box((X - 0.072, 0.05, z - 0.012), (X + 0.072, 0.068, z + 0.012), 0.005);
    }

    /// <summary>A sticker that tells of hot parts, and what goes into the tank; the driver reads them upright.</summary>
    private static void Notice(Form f, double half)
    {
        f.At((0.10, Thin, -half + 0.26), () =>
        {
            f.Use(BrennarWhite).Sheet(-0.11, -0.055, 0.11, 0.055).Use(WarningLabel).Sheet(-0.11, 0.022, 0.11, 0.055, 0.001);
            f.Use(OstrinBlack).Face(0.001, false, (-0.098, -0.042), (-0.038, -0.042), (-0.068, 0.012));
            for (int i = 0; i < 3; i++) f.Sheet(-0.022, 0.002 - i * 0.018, 0.095 - i % 2 * 0.03, 0.009 - i * 0.018, 0.001);
        }, roll: -90, yaw: -90);
        f.Use(OstrinBlack).At((0.012, Thin, half - 0.27), () => f.Letters("WATER", 0.034, slant: 0, centred: true), roll: -90, yaw: -90);
    }

    /// <summary>Where boots, cans and hoses have gone over the paint.</summary>
    private static void Scuffs(Form f, Finish paint, double half)
    {
        var dice = new Dice(44);
        for (int i = 0; i < 34; i++)
        {
            double x = dice.Between(0.02, Length - 0.25), z = dice.Between(-half, half), length = dice.Between(0.03, 0.2);
            double wide = dice.Between(0.0012, 0.004), aside = dice.Between(-0.08, 0.08);
            bool isDeep = i % 3 == 0;
            double y = isDeep ? 2 * Scuff : Scuff;
            f.Use(isDeep ? BareSteel : paint.Lighter(-34)).Pane((x, y, z), (x + length / 2, y, z + aside / 2 + wide),
                (x + length, y, z + aside), (x + length / 2, y, z + aside / 2 - wide));
        }
    }
}
