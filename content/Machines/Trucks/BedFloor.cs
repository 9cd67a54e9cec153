using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>What years of loads leave on the floor of a bed: scratches the way they slide, and earth in the corners.</summary>
internal static class BedFloor
{
    /// <summary>Of the plates from which the floor is welded.</summary>
    private const double PlateLength = 1.25;

    private const int ScratchesPerMetre = 9;

    private const double WidestRemains = 0.3;

    /// <summary>Steel that loads have ground dull.</summary>
    public static readonly Finish Plates = new(0x59524B, SurfaceKind.Plastic);

    private static readonly Finish bright = BareSteel.Lighter(36), dark = TrackSteel.Lighter(-28);

    /// <summary>On a flat floor from x0 to x1, where the front wall stands, and as far to each side.</summary>
    public static void Wear(Form f, double x0, double x1, double y, double half)
    {
        if (f.Coarse) return;
        var dice = new Dice((int)(100 * (x1 - x0)));
        f.Use(dark);
        for (double x = x0 + PlateLength; x < x1 - 0.4; x += PlateLength)
            f.Box((x - 0.012, y - 0.004, -half), (x + 0.012, y + 0.006, half), 0);
        for (int i = 0; i < (x1 - x0) * ScratchesPerMetre; i++)
        {
            bool isBright = i % 3 > 0;
            Scratch(f.Use(isBright ? bright : dark), dice, x0, x1, isBright ? y + 0.0035 : y + 0.002, half - WidestRemains);
        }
        Remains(f.Use(Clod), dice, x0, x1, y, half);
    }

    private static void Scratch(Form f, Dice dice, double x0, double x1, double y, double half)
    {
        double length = dice.Between(0.25, 1.5), width = dice.Between(0.004, 0.014), from = dice.Between(x0, x1 - length);
        double z = dice.Between(-half, half), drift = dice.Between(-0.03, 0.03);
        f.Pane((from, y, z + width), (from + length, y, z + drift + width / 3), (from + length, y, z + drift), (from, y, z));
    }

    /// <summary>Low wedges along the walls, nowhere of the same width, and clods that rolled off them.</summary>
    private static void Remains(Form f, Dice dice, double x0, double x1, double y, double half)
    {
        const double Piece = 0.35;
        f.BothSides(() =>
        {
            double width = 0.1;
            for (double x = x0 + Piece; x < x1; x += Piece)
            {
                double next = dice.Between(0.04, WidestRemains - 0.04), end = Math.Min(x + Piece, x1);
                f.Pane((x, y + width * 0.4, half), (end, y + next * 0.4, half),
                    (end, y + 0.003, half - next), (x, y + 0.003, half - width));
                width = next;
            }
        });
        f.Side(-half, half, 0, (x1 - 0.24, y), (x1, y), (x1, y + 0.09));
        for (int i = 0; i < 26; i++)
        {
            double size = dice.Between(0.015, 0.045), x = dice.Between(x0 + 0.1, x1 - 0.1), inwards = dice.Between(0, 1);
            double z = dice.Pick(-1, 1) * (half - 0.05) * (1 - inwards * inwards); // most lie near the walls
            f.Cone((x, y - 0.005, z), (x, y + size, z), size, size * 0.4, 6, 0);
        }
    }
}
