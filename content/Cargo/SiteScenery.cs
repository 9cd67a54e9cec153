/*
 * Declares the goods that dress a site, each with its width, height and length and the method that
 * builds it. The cabin is one plain block, on whose sides CabinWall then lays posts, rails, door
 * and windows, working in each wall's own frame.
 */
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Cargo;

/// <summary>What lies about on sites.</summary>
internal static class SiteScenery
{
    public static readonly Good[] Kinds =
    [
        new(Goods.Rebar, 0.6, 0.35, 5, Bundles.Pipes(Rust, 0.03)),
        new(Goods.Cabin, 2.4, 2.6, 6, SiteCabin),
    ];

    private static void SiteCabin(Form f, Good g)
    {
        double length = g.Length / 2 - 0.04;
        double width = g.Width / 2 - 0.04;
        f.Use(CladWhite).Block((-length, 0.02, -width), (length, g.Height - 0.02, width));
        f.Around(Form.Oblong(g.Length, g.Width), (side, number) => CabinWall(f, g.Height, side, hasDoor: number == 0));
    }

    private static void CabinWall(Form f, double height, double length, bool hasDoor)
    {
        f.Use(ShopBlue).Block((0, 0, -0.14), (0.14, height, 0));
        f.Block((0, 0, -0.1), (length, 0.16, 0));
        f.Block((0, height - 0.16, -0.1), (length, height, 0));
        if (hasDoor) f.Ledge(0.6, 0.16, 1.5, 2.2, 0, -0.04);
        // A wall 6 m long gets windows at 2.3 and 4.1; on a wall of 2.4 m the loop does not run.
        for (double x = 2.3; x < length - 1; x += 1.8)
        {
            f.Use(WindowInUse).Ledge(x, 1.05, x + 1.2, 2.1, -0.01, -0.04);
            if (!f.Coarse) Facade.Sashes(f.Use(FrameWhite), new(OpeningKind.Window, 0, x, 1.05, x + 1.2, 2.1), 0, 0.06, 2);
        }
    }
}
