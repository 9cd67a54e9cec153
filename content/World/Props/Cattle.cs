using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>Cows. They stand about and look along +x.</summary>
internal static class Cattle
{
    private static readonly Finish russet = new(0x7A4D30, Engine.SurfaceKind.Cloth), fawn = new(0x96704C, Engine.SurfaceKind.Cloth),
        chestnut = new(0x573828, Engine.SurfaceKind.Cloth), muzzle = new(0xA58272, Engine.SurfaceKind.Cloth);

    /// <summary>From the tail to the chest: how far along, how high its middle, and half of its height and of its breadth.</summary>
    private static readonly (double X, double Middle, double High, double Wide)[] body =
    [
        (-1.01, 1.2, 0.01, 0.01), (-0.99, 1.19, 0.14, 0.11), (-0.93, 1.17, 0.25, 0.21), (-0.8, 1.13, 0.33, 0.3), (-0.6, 1.09, 0.38, 0.35),
        (-0.38, 1.04, 0.4, 0.36), (-0.16, 1, 0.43, 0.38), (0.06, 0.99, 0.43, 0.385), (0.28, 1.01, 0.41, 0.36), (0.48, 1.06, 0.39, 0.31),
        (0.66, 1.1, 0.36, 0.25), (0.8, 1.14, 0.28, 0.19), (0.88, 1.17, 0.16, 0.11), (0.9, 1.18, 0.01, 0.01),
    ];

    /// <summary>The same with three ribs between any two.</summary>
    private static readonly (double X, double Middle, double High, double Wide)[] fine =
    [
        .. from i in Enumerable.Range(0, 4 * (body.Length - 1) + 1)
           let a = body[i / 4]
           let b = body[Math.Min(i / 4 + 1, body.Length - 1)]
           let share = i % 4 / 4.0
           select (double.Lerp(a.X, b.X, share), double.Lerp(a.Middle, b.Middle, share), double.Lerp(a.High, b.High, share),
               double.Lerp(a.Wide, b.Wide, share)),
    ];

    /// <summary>Brown or black, with white patches and a white face.</summary>
    public static void Cow(Form f, int seed)
    {
        var dice = new Dice(seed);
        Finish coat = dice.Pick(russet, fawn, CarBlack.Lighter(14), chestnut).On(Engine.SurfaceKind.Cloth), white = Linen.Lighter(16);
        Body(f, coat, white, seed);
        f.BothSides(() =>
        {
            f.Use(coat).Limb(f.Coarse ? 5 : 10, ((-0.7, 1.08, 0.14), 0.2), ((-0.66, 0.8, 0.19), 0.14), ((-0.74, 0.52, 0.2), 0.075),
                ((-0.7, 0.3, 0.2), 0.05)).Limb(f.Coarse ? 5 : 10, ((0.52, 1.02, 0.13), 0.17), ((0.55, 0.72, 0.18), 0.1),
                ((0.54, 0.46, 0.19), 0.065), ((0.54, 0.3, 0.19), 0.05));
            foreach (double x in new[] { -0.71, 0.54 })
                f.Use(white).Limb(f.Coarse ? 5 : 8, ((x, 0.36, 0.195), 0.052), ((x, 0.2, 0.195), 0.046), ((x + 0.01, 0.1, 0.195), 0.055))
                    .Use(Charcoal).Cone((x + 0.02, 0, 0.195), (x + 0.01, 0.1, 0.195), 0.08, 0.06, 8, 0.01);
        });
        bool grazes = dice.Chance(0.4);
        f.At((0.68, 1.2, 0), () => Head(f, coat, white), pitch: grazes ? -62 : 12, yaw: grazes ? 0 : dice.Between(-35, 35));
        f.Use(coat).Tube(0.02, 0.05, (-0.95, 1.25, 0), (-1.04, 1.1, 0.02), (-1.05, 0.6, 0.05)).Use(white)
            .Cone((-1.05, 0.62, 0.05), (-1.05, 0.42, 0.05), 0.02, 0.05, 8, 0);
        f.Solid((-1, 0, -0.4), (1, 1.5, 0.4));
        if (f.Coarse) return;
        f.Use(muzzle).Lathe((-0.44, 0.53, 0), (-0.44, 0.75, 0), 12, (0, 0.04), (0.03, 0.12), (0.1, 0.17), (0.22, 0.2));
    }

    /// <summary>The skin is fine enough for patches with clear edges.</summary>
    private static void Body(Form f, Finish coat, Finish patch, int seed)
    {
        int around = f.Coarse ? 8 : 40;
        (double X, double Middle, double High, double Wide)[] ribs = f.Coarse ? [.. body.Where(static (_, i) => i % 3 != 2)] : fine;
        Point[][] skin = [.. ribs.Select(rib => Enumerable.Range(0, around + 1).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / around);
            double wide = rib.Wide * (cos > 0 ? 1 - 0.18 * cos : 1); // narrower at the back than at the belly
            return new Point(rib.X, rib.Middle + rib.High * cos, -wide * sin);
        }).ToArray())];
        int first = f.Vertices.Count;
        f.Loft(skin, (_, _) => coat);
        for (int i = first; i < f.Vertices.Count; i++)
        {
            int quad = (i - first) / 4, corner = (i - first) % 4;
            Point at = skin[quad / around + (corner is 1 or 2 ? 1 : 0)][quad % around + (corner > 1 ? 1 : 0)];
            float rough = Plants.Relief.Rough((float)at.X * 1.7f + seed * 3.1f, (float)(at.Y * 1.9 + Math.Abs(at.Z) * 0.6) + seed, 2);
            double share = Math.Clamp((rough - 0.5 + (0.74 - at.Y) * 0.6) * 40, 0, 1);
            f.AllVertices[i].Color = coat.Towards(patch, share).Colour;
        }
    }

    /// <summary>With its neck, which begins at the origin.</summary>
    private static void Head(Form f, Finish coat, Finish face)
    {
        int sides = f.Coarse ? 6 : 12;
        f.Use(coat).Limb(sides, ((-0.22, -0.12, 0), 0.25), ((0.08, 0.02, 0), 0.2), ((0.34, 0.2, 0), 0.15), ((0.46, 0.26, 0), 0.14))
            .Limb(sides, ((0.42, 0.29, 0), 0.13), ((0.56, 0.23, 0), 0.135), ((0.74, 0.13, 0), 0.1))
            .Use(face).Limb(sides, ((0.5, 0.31, 0), 0.075), ((0.66, 0.23, 0), 0.09), ((0.84, 0.1, 0), 0.09))
            .Use(muzzle).Limb(sides, ((0.84, 0.09, 0), 0.095), ((0.92, 0.05, 0), 0.085));
        f.BothSides(() => f.Use(coat).Limb(6, ((0.4, 0.35, 0.1), 0.03), ((0.38, 0.35, 0.22), 0.055), ((0.38, 0.31, 0.32), 0.02))
            .Use(Linen).Limb(6, ((0.42, 0.4, 0.06), 0.028), ((0.42, 0.46, 0.15), 0.022), ((0.46, 0.56, 0.17), 0.006))
            .Use(CarBlack).Cylinder((0.6, 0.27, 0.1), (0.6, 0.275, 0.145), 0.024, 8, 0.005)
            .Cylinder((0.97, 0.09, 0.035), (1, 0.085, 0.04), 0.016, 6, 0));
    }
}
