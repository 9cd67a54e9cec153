using Kr.Content.Cargo;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A lane along x that a ditch crosses.</summary>
internal static class MillDitch
{
    private const double Lane = 3.2;

    /// <summary>The flood took the bridge: two planks are left, and a word from the miller.</summary>
    public static void Open(Form f)
    {
        f.Use(GardenSoil).Block((-1.5, -0.2, -9), (1.5, 0.06, 9)).Use(Window).Block((-0.7, 0, -9), (0.7, 0.075, 9));
        f.Use(WoodDark).Beam((-2.2, 0.14, -0.7), (2.1, 0.16, -0.4), 0.22, 0.08).Beam((-2, 0.14, 0.6), (1.2, 0.1, 0.9), 0.22, 0.08);
        foreach (double x in new[] { -4, 4 })
            foreach (double z in new[] { -1.6, 1.6 }) f.At((x, 0, z), () => Props.Barrier(f.Solid((-0.25, 0, -1.1), (0.25, 1.1, 1.1))));
        f.At((-5.5, 0, 4), () => Board(f, "NO."), yaw: -60);
    }

    public static void Bridged(Form f)
    {
        f.BothSides(() =>
        {
            f.Use(OldStone).SolidBlock((-2.4, -0.6, Lane), (2.4, 0.75, Lane + 0.45)).Use(Limestone)
                .Block((-2.5, 0.75, Lane - 0.06), (2.5, 0.88, Lane + 0.51));
            f.Use(GardenSoil).Block((-1.2, -0.2, Lane + 0.45), (1.2, 0.03, 9)).Use(Window).Block((-0.6, 0, Lane + 0.45), (0.6, 0.045, 9));
            for (int i = 0; i < 5; i++) Grounds.Bush(f, (i % 2 == 0 ? -1.6 : 1.6, 0, 4.6 + i), 0.7 + i % 3 * 0.2,
                i % 2 == 0 ? LeafWillow : GrassDry);
        });
        f.Use(Ballast).Block((-18, -0.1, -2.6), (18, 0.05, 2.6));
        f.At((-5.5, 0, 4.2), () => Board(f, "YES."), yaw: -60);
    }

    private static void Board(Form f, string word) => f.Use(WoodPale).SolidBlock((-0.05, -0.3, -0.1), (0.05, 1.5, 0)).Use(WoodWhite)
        .Block((-0.6, 0.9, 0), (0.6, 1.5, 0.04)).Use(Charcoal).Words(word, (0, 1.2, 0.05), 0.3, 1);
}
