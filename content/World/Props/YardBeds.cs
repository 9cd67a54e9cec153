using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Kerbed beds, which part the rows in which machines stand. They lie along x.</summary>
internal static class YardBeds
{
    private const double KerbHeight = 0.12;

    /// <summary>A low hedge. Wheels may roll over the kerb and the grass behind it: only the hedge in the middle is solid.</summary>
    public static void Bed(Form f, double length)
    {
        double end = length / 2;
        Kerbed(f, end);
        Hedge(f, end - 2.1);
        foreach (int side in new[] { -1, 1 })
            f.At((side * (end - 1.3), KerbHeight, 0), () => Undergrowth.Bush(f, side + 3, 1.3, 0.9, f.Coarse ? 6 : 46, BlossomRose));
    }

    /// <summary>8 m of low shrubs and flowers, over which one sees what is for sale.</summary>
    public static void FlowerBed(Form f)
    {
        const double End = 4, Apart = 1.15, Width = 1.35, Height = 0.7;
        Finish[] colours = [BlossomRose, LeafLime, BlossomGold, LeafOak, BlossomPale, LeafLime];
        Kerbed(f, End);
        for (int i = 0; i < colours.Length; i++)
            f.At(((i - (colours.Length - 1) / 2.0) * Apart, KerbHeight, 0), () =>
                Undergrowth.Bush(f, i + 3, Width, Height, f.Coarse ? 8 : 60, colours[i]));
        f.Solid((-1.9, 0, -0.4), (1.9, Height, 0.4));
    }

    private static void Kerbed(Form f, double end)
    {
        const double HalfWidth = 1.1, KerbWidth = 0.15;
        Flat[] edge = Contour.Round(HalfWidth - 0.1, 5, (-end, -HalfWidth), (end, -HalfWidth), (end, HalfWidth), (-end, HalfWidth));
        f.Use(Kerb.Lighter(-30)).Top(-0.1, KerbHeight, 0.015, edge);
        f.Use(LeafOak.On(SurfaceKind.Earth)).Top(0, KerbHeight + 0.01, 0, Contour.Shrink(KerbWidth, edge));
        if (!f.Coarse) Grass(f, end - 0.7);
    }

    /// <summary>A hornbeam of 5.5 m with a clear trunk, tied to its stakes.</summary>
    public static void YoungTree(Form f)
    {
        Trees.Broad(f, 40, 5.5, f.Coarse ? 42 : 340, Habit.Hornbeam);
        foreach (double x in new[] { -0.45, 0.45 }) f.Use(WoodPale).Beam((x, 0, 0), (x, 1.6, 0), 0.07);
        f.Beam((-0.45, 1.45, 0), (0.45, 1.45, 0), 0.05, 0.08);
    }

    private static void Hedge(Form f, double end)
    {
        const double Width = 0.8, Height = 0.85;
        f.At((-end, KerbHeight, 0), () => Undergrowth.Hedge(f, 4, 2 * end, Width, Height, LeafOak))
            .Solid((-end, 0, -Width / 2), (end, Height, Width / 2));
    }

    /// <summary>Two rows of turf, one on either side of what grows in the middle.</summary>
    private static void Grass(Form f, double end)
    {
        const double Apart = 0.95, Aside = 0.68;
        const int Blades = 45;
        for (double x = -end; x <= end; x += Apart)
            foreach (int side in new[] { -1, 1 })
                f.At((x, KerbHeight, side * Aside), () => Undergrowth.Turf(f, (int)(x * 7) + side, Blades, GrassBlade, GrassDry),
                    scale: 0.6);
    }
}
