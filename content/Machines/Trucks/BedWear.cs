using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What years of loads leave in a bed: a floor scratched the way they slide, walls and upper edges without paint, earth in the corners.
/// </summary>
internal static class BedWear
{
    /// <summary>Of the plates from which the floor is welded.</summary>
    private const double PlateLength = 2.1;

    private const int ScratchesPerMetre = 7;

    private const double WidestDrift = 0.2;

    /// <summary>Steel that loads have ground dull.</summary>
    public static readonly Finish Plates = new(0x5C5B59, SurfaceKind.Plastic);

    private static readonly Finish
        polished = Plates.Lighter(17), scored = Plates.Lighter(-18), weld = Plates.Lighter(-12), rubbed = BareSteel.Lighter(-8),
        earth = Clod.Towards(Plates, 0.4);

    /// <summary>On a flat floor from x0 to x1, where the front wall stands, and as far to each side.</summary>
    public static void Floor(Form f, double x0, double x1, double y, double half)
    {
        if (f.Coarse) return;
        var dice = new Dice((int)(100 * (x1 - x0)));
        f.Use(weld);
        for (double x = x0 + PlateLength; x < x1 - 0.4; x += PlateLength)
            f.Box((x - 0.010, y - 0.004, -half), (x + 0.010, y + 0.005, half), 0);
        for (int i = 0; i < (x1 - x0) * ScratchesPerMetre; i++)
        {
            bool isBright = i % 3 > 0;
            Scratch(f.Use(isBright ? polished : scored), dice, x0, x1, isBright ? y + 0.0035 : y + 0.002, half - 0.05);
        }
        f.Use(earth).BothSides(() => Drift(f, dice, x0, x1, y, half));
        Clods(f, dice, x0, x1, y, half);
    }

    /// <summary>Pointed at both ends: a stone begins to scratch, and stops again.</summary>
    private static void Scratch(Form f, Dice dice, double x0, double x1, double y, double half)
    {
        double length = Math.Min(dice.Between(0.9, 3.8), x1 - x0 - 0.1), width = dice.Between(0.005, 0.022);
        double from = dice.Between(x0, x1 - length), z = dice.Between(-half, half), drift = dice.Between(-0.04, 0.04);
        double middle = from + length * dice.Between(0.3, 0.7);
        f.Pane((from, y, z), (middle, y, z + drift / 2 + width), (from + length, y, z + drift), (middle, y, z + drift / 2 - width));
    }

    /// <summary>Earth along the right wall, most of it in front. Here and there the last load has taken it all along.</summary>
    private static void Drift(Form f, Dice dice, double x0, double x1, double y, double half)
    {
        const double Piece = 0.12, Slope = 0.4;
        double first = dice.Between(0, Math.Tau), second = dice.Between(0, Math.Tau), front = dice.Between(0.3, 1);
        int pieces = (int)Math.Ceiling((x1 - x0) / Piece);
        var ribs = new Point[pieces + 1][];
        for (int i = 0; i <= pieces; i++)
        {
            double x = double.Lerp(x0, x1, (double)i / pieces), ahead = Math.Max(0, 1 - (x1 - x) / 1.1);
            double wave = 0.5 * Math.Sin(x * 2.3 + first) + 0.3 * Math.Sin(x * 6.1 + second) + dice.Between(-0.12, 0.12);
            double wide = WidestDrift * Math.Clamp(wave + front * ahead * ahead * 1.6, 0, 1.6);
            ribs[i] = [(x, y + wide * Slope, half), (x, y + wide * Slope * 0.4 + 0.001, half - wide * 0.5), (x, y + 0.001, half - wide)];
        }
        f.Loft(ribs, static (_, _) => earth);
    }

    private static void Clods(Form f, Dice dice, double x0, double x1, double y, double half)
    {
        for (int i = 0; i < 26; i++)
        {
            double size = dice.Between(0.012, 0.04), x = dice.Between(x0 + 0.1, x1 - 0.1), inwards = dice.Between(0, 1);
            double z = dice.Pick(-1, 1) * (half - 0.05) * (1 - inwards * inwards); // most lie near the walls
            f.Cone((x, y - 0.005, z), (x, y + size * 0.8, z), size, size * 0.4, 6, 0);
        }
    }

    /// <summary>
    /// The inside of a wall, in the plane x, y and facing +z: bare steel at its foot that turns into paint further up, here sooner and
    /// there later.
    /// </summary>
    public static void Wall(Form f, Finish paint, double width, double height)
    {
        const double Piece = 0.24, Soft = 0.2; // the latter as a share of the height
        int rows = f.Coarse ? 3 : 8, pieces = f.Coarse ? 1 : (int)Math.Ceiling(width / Piece);
        var dice = new Dice((int)(100 * width), (int)(100 * height));
        double first = dice.Between(0, Math.Tau), second = dice.Between(0, Math.Tau);
        f.Use(Plates.On(paint.Kind));
        for (int i = 0; i < pieces; i++)
            for (int row = 0; row < rows; row++) f.Blend(paint, At(i, row), At(i + 1, row), At(i + 1, row + 1), At(i, row + 1));

        (Point, double) At(int piece, int row)
        {
            double x = width * ((double)piece / pieces - 0.5), share = (double)row / rows;
            double bare = 0.42 + 0.12 * Math.Sin(2.1 * x + first) + 0.08 * Math.Sin(5.3 * x + second);
            return ((x, height * share, 0), Math.Clamp((share - bare) / Soft / 2 + 0.5, 0, 1));
        }
    }

    /// <summary>
    /// Where buckets knock the paint off an upper edge: from the origin along +x, as wide as the edge towards -z, and seen from above.
    /// </summary>
    public static void Edge(Form f, double length, double width)
    {
        const double Piece = 0.23;
        if (f.Coarse) return;
        var dice = new Dice((int)(100 * length), (int)(1000 * width));
        int pieces = (int)Math.Ceiling(length / Piece);
        double before = width * 0.6;
        f.Use(rubbed);
        for (int i = 0; i < pieces; i++)
        {
            double x = length * i / pieces, end = length * (i + 1) / pieces, next = width * Math.Max(0.05, dice.Between(-0.3, 1));
            f.Pane((x, 0, 0), (end, 0, 0), (end, 0, -next), (x, 0, -before));
            before = next;
        }
    }
}
