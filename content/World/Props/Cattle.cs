using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Cows. They stand about and look along +x.</summary>
internal static class Cattle
{
    public static void Cow(Form f, int seed)
    {
        var dice = new Dice(seed);
        Finish coat = dice.Pick(WoodWhite, WoodWhite, Oxblood).On(Engine.SurfaceKind.Cloth), patch = dice.Pick(CarBlack, ShopBrown)
            .On(Engine.SurfaceKind.Cloth);
        f.Use(coat).Lathe((-0.95, 1.05, 0), (0.75, 1.1, 0), f.Coarse ? 8 : 18,
            (0, 0), (0.02, 0.22), (0.14, 0.36), (0.6, 0.42), (1.15, 0.38), (1.5, 0.31), (1.7, 0.18), (1.72, 0));
        f.BothSides(() =>
        {
            foreach (double x in new[] { -0.72, 0.48 })
                f.Use(coat).Cone((x, 0.08, 0.2), (x, 0.95, 0.22), 0.065, 0.12, 8, 0).Use(Charcoal)
                    .Cylinder((x, 0, 0.2), (x, 0.1, 0.2), 0.075, 8, 0);
        });
        bool grazes = dice.Chance(0.4);
        f.At((0.68, 1.2, 0), () => Head(f, coat, patch), pitch: grazes ? -62 : 12, yaw: grazes ? 0 : dice.Between(-35, 35));
        f.Use(coat).Tube(0.02, 0.05, (-0.95, 1.25, 0), (-1.04, 1.1, 0.02), (-1.05, 0.6, 0.05)).Use(patch)
            .Cone((-1.05, 0.62, 0.05), (-1.05, 0.42, 0.05), 0.02, 0.05, 8, 0);
        f.Solid((-1, 0, -0.4), (1, 1.5, 0.4));
        if (f.Coarse) return;
        f.Use(SkinDark.Lighter(50)).Lathe((-0.5, 0.58, 0), (-0.5, 0.78, 0), 10, (0, 0.08), (0.06, 0.16), (0.2, 0.2));
        for (int i = 0; i < 5; i++)
        {
            double x = dice.Between(-0.7, 0.4), size = dice.Between(0.14, 0.26), side = i % 2 == 0 ? 1 : -1;
            f.Use(patch).Lathe((x, 1.12, side * 0.31), (x, 1.16, side * 0.45), 9, (0, size), (0.08, size * 0.95), (0.13, size * 0.4),
                (0.135, 0));
        }
    }

    /// <summary>With its neck, which begins at the origin.</summary>
    private static void Head(Form f, Finish coat, Finish patch)
    {
        f.Use(coat).Cone((-0.15, -0.1, 0), (0.5, 0.2, 0), 0.26, 0.15, 10, 0)
            .Lathe((0.38, 0.28, 0), (0.95, 0.05, 0), 10, (0, 0), (0.02, 0.14), (0.15, 0.17), (0.42, 0.11), (0.58, 0.1), (0.62, 0));
        f.Use(SkinDark.Lighter(40)).Cylinder((0.9, 0.07, 0), (0.98, 0.04, 0), 0.1, 10, 0.02);
        f.BothSides(() => f.Use(patch).Cone((0.42, 0.34, 0.12), (0.4, 0.36, 0.34), 0.06, 0.03, 6, 0).Use(Linen)
            .Cone((0.4, 0.42, 0.07), (0.42, 0.58, 0.14), 0.03, 0.008, 6, 0).Use(CarBlack)
                .Cylinder((0.58, 0.27, 0.12), (0.58, 0.27, 0.16), 0.022, 8, 0));
    }
}
