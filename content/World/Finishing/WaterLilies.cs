using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>Round leaves on still water, and flowers that shine a little after dark.</summary>
internal static class WaterLilies
{
    /// <summary>Metres from a flower to the edge of the leaf below it.</summary>
    private const double FlowerLeaf = 0.19;

    /// <summary>As they spread: close together in the middle, some far off, and none below another.</summary>
    /// <param name="middle">On the water.</param>
    /// <param name="along">Metres from the middle to the last leaf along x.</param>
    /// <param name="across">The same along z.</param>
    public static void Patch(Form f, Point middle, double along, double across, int count, int seed)
    {
        const double Smallest = 0.09, Largest = 0.23, Overlap = 1.02;
        const int Tries = 6, Blooms = 4; // one of so many
        var dice = new Dice(seed);
        var leaves = new List<(double X, double Z, double Radius)>();
        for (int i = 0; i < Tries * count && leaves.Count < count; i++)
        {
            (double sin, double cos) = Math.SinCos(dice.Between(0, Math.Tau));
            bool blooms = leaves.Count % Blooms == 0;
            double away = dice.Between(0, 1), radius = blooms ? FlowerLeaf : dice.Between(Smallest, Largest);
            double x = middle.X + along * away * cos, z = middle.Z + across * away * sin;
            if (leaves.Exists(leaf => double.Hypot(x - leaf.X, z - leaf.Z) < Overlap * (leaf.Radius + radius))) continue;
            leaves.Add((x, z, radius));
            if (blooms) f.At((x, middle.Y, z), () => Flower(f), yaw: i * 40);
            else Leaf(f, (x, middle.Y, z), radius, dice);
        }
    }

    /// <summary>Open where its stalk is.</summary>
    private static void Leaf(Form f, Point at, double radius, Dice dice)
    {
        const double Thick = 0.014, Notch = 14;
        double turn = dice.Between(0, 360);
        f.Use(dice.Pick(LeafLime, LeafOak, LeafOak.Lighter(14)).On(SurfaceKind.Cloth)).Top(at.Y - Thick, at.Y + Thick, 0,
            [(at.X, at.Z), .. Contour.Arc(at.X, at.Z, radius, turn + Notch, turn + 360 - Notch, f.Coarse ? 5 : 12)]);
    }

    private static void Flower(Form f)
    {
        const int Petals = 7;
        f.Use(LeafLime.On(SurfaceKind.Cloth)).Cylinder((0, 0, 0), (0, 0.015, 0), FlowerLeaf, 9, 0);
        foreach (var (reach, high, paint) in new[] { (0.15, 0.09, BlossomPale), (0.09, 0.13, FlowerWhite) })
            for (int i = 0; i < (f.Coarse ? 3 : Petals); i++)
                f.At((0, 0.015, 0), () => f.Use(Lights.Through(paint))
                    .Patch((-0.045, 0.03, 0.05), (0.045, 0.03, 0.05), (0, high, reach))
                    .Patch((0.045, 0.03, 0.05), (-0.045, 0.03, 0.05), (0, high, reach)), yaw: i * 360.0 / Petals + high * 300);
        f.Use(SignGold).Cone((0, 0.015, 0), (0, 0.07, 0), 0.04, 0.02, 6, 0);
    }
}
