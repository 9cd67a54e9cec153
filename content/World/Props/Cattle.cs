using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Cows. They stand about and look along +x.</summary>
internal static class Cattle
{
    private static readonly Finish russet = new(0x7E4A2A, Engine.SurfaceKind.Cloth);

    /// <summary>Dark, with a white belt.</summary>
    public static void Cow(Form f, int seed)
    {
        var dice = new Dice(seed);
        Finish coat = dice.Pick(russet, russet, CarBlack.Lighter(14), Oxblood).On(Engine.SurfaceKind.Cloth), belt = Linen.Lighter(16);
        int sides = f.Coarse ? 8 : 18;
        f.Use(coat).Lathe((-0.95, 1.05, 0), (0.75, 1.1, 0), sides, (0, 0), (0.02, 0.2), (0.12, 0.34), (0.34, 0.41), (0.66, 0.42))
            .Use(belt).Lathe((-0.95, 1.05, 0), (0.75, 1.1, 0), sides, (0.66, 0.42), (0.9, 0.44), (1.08, 0.42))
            .Use(coat).Lathe((-0.95, 1.05, 0), (0.75, 1.1, 0), sides, (1.08, 0.42), (1.3, 0.37), (1.52, 0.29), (1.7, 0.16), (1.72, 0));
        f.BothSides(() =>
        {
            foreach (var (x, thigh) in new[] { (-0.68, 0.2), (0.5, 0.16) })
                f.Use(coat).Limb(f.Coarse ? 5 : 8, ((x, 1, 0.17), thigh), ((x + 0.04, 0.62, 0.2), 0.085), ((x - 0.02, 0.36, 0.2), 0.06),
                    ((x, 0.08, 0.2), 0.055)).Use(Charcoal).Cylinder((x, 0, 0.2), (x, 0.1, 0.2), 0.075, 8, 0);
        });
        bool grazes = dice.Chance(0.4);
        f.At((0.68, 1.2, 0), () => Head(f, coat, belt), pitch: grazes ? -62 : 12, yaw: grazes ? 0 : dice.Between(-35, 35));
        f.Use(coat).Tube(0.02, 0.05, (-0.95, 1.25, 0), (-1.04, 1.1, 0.02), (-1.05, 0.6, 0.05)).Use(belt)
            .Cone((-1.05, 0.62, 0.05), (-1.05, 0.42, 0.05), 0.02, 0.05, 8, 0);
        f.Solid((-1, 0, -0.4), (1, 1.5, 0.4));
        if (f.Coarse) return;
        f.Use(SkinDark.Lighter(50)).Lathe((-0.5, 0.58, 0), (-0.5, 0.78, 0), 10, (0, 0.08), (0.06, 0.16), (0.2, 0.2));
    }

    /// <summary>With its neck, which begins at the origin.</summary>
    private static void Head(Form f, Finish coat, Finish ears)
    {
        f.Use(coat).Cone((-0.15, -0.1, 0), (0.5, 0.2, 0), 0.26, 0.15, 10, 0)
            .Lathe((0.38, 0.28, 0), (0.95, 0.05, 0), 10, (0, 0), (0.02, 0.14), (0.15, 0.17), (0.42, 0.11), (0.58, 0.1), (0.62, 0));
        f.Use(SkinDark.Lighter(40)).Cylinder((0.9, 0.07, 0), (0.98, 0.04, 0), 0.1, 10, 0.02);
        f.BothSides(() => f.Use(ears).Cone((0.42, 0.34, 0.12), (0.4, 0.36, 0.34), 0.06, 0.03, 6, 0).Use(Linen)
            .Cone((0.4, 0.42, 0.07), (0.42, 0.58, 0.14), 0.03, 0.008, 6, 0).Use(CarBlack)
                .Cylinder((0.58, 0.27, 0.12), (0.58, 0.27, 0.16), 0.022, 8, 0));
    }
}
