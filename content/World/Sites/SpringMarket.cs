using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// A shopping street whose leak was a spring: now it feeds a fountain. The stalls stand at z = 5.8 and look away from the street's +z.
/// </summary>
internal static class SpringMarket
{
    private static readonly Point fountain = (5, 0, -7);

    /// <summary>From house to house, with the way of the spring in it: a brook of blue stones.</summary>
    private static void Paving(Form f)
    {
        const double Road = 5.3, Top = 0.075;
        Finish water = new(0x4F7E92, SurfaceKind.Stone);
        f.Use(Cobbles).Block((-24.8, -0.2, -Road), (24.8, Top, Road)).Use(Sandstone);
        foreach (double z in new[] { -Road, -1.9, 1.9, Road }) f.Floor(-24.8, z - 0.12, 24.8, z + 0.12, Top + 0.004);
        Flat[] Course(double from, double aside) =>
            [.. Enumerable.Range(0, 41).Select(i => from + i * (24.6 - from) / 40).Select(x => new Flat(x,
                aside + 0.9 * Math.Sin(x * 0.5)))];
        f.Use(Limestone).Top(0, Top + 0.008, 0, Contour.Sheet(1.5, Course(-24.6, 0))).Use(water)
            .Top(0, Top + 0.012, 0, Contour.Sheet(1.1, Course(-24.6, 0))).Use(water.Lighter(26))
            .Top(0, Top + 0.016, 0, Contour.Sheet(0.3, Course(-24.6, 0.1)));
    }

    public static void Build(Form f)
    {
        Paving(f);
        f.At(fountain, () =>
        {
            f.Use(Clinker).Cylinder((0, -0.2, 0), (0, 0.16, 0), 3.9, 32, 0);
            f.At((0, 0.14, 0), () => Furniture.Fountain(f));
            for (int i = 0; i < 6; i++) f.At((0, 0.14, 0), () =>
                f.At((0, 0, 3.2), () => f.Use(Bulb).Cylinder((0, 0, 0), (0, 0.05, 0), 0.09, 8, 0)), yaw: i * 60);
            f.Light((0, 3.6, 2.9)).Light((0, 3.6, -2.9));
            f.At((-2.6, 0.14, 1.4), () => Figures.KneelingChild(f, 0), yaw: 120)
                .At((2.4, 0.14, 1.9), () => Figures.CheeringChild(f, 1), yaw: 220)
                .At((3.1, 0.14, 0.6), () => Figures.Stand(f, 9), yaw: 260);
        });
        foreach (var (x, yaw) in new[] { (0.2, 40.0), (9.8, -40) }) f.At((x, 0.14, -7.6), () =>
            Gatherings.OnBench(f, (int)x + 4), yaw: yaw);
        for (int i = 0; i < 7; i++)
            f.At((i * 6 - 18, 0, 5.8), () =>
            {
                f.At((0.2, 0, -0.5), () => Figures.Stand(f, i * 2 + 3)).At((-0.9, 0, 1.9), () => Figures.Talk(f, i * 5 + 2), yaw: 185);
                if (i % 2 == 0) f.At((0.6, 0, 2), () => Figures.Stand(f, i + 8), yaw: 170);
                f.At((0, 2.1, 0.9), () => Lights.Hanging(f, 0.05));
            }, yaw: 180);
        f.At((-19, 0.14, -8.2), () => Gatherings.Cafe(f, 5, 5, ShopGreen));
        f.At((14, 0.14, -8), () => Gatherings.Cafe(f, 2, 3, ShopRed));
        for (double x = -18; x < 20; x += 9) Lights.Festoon(f, (x, 5, -9), (x + 2, 5, 8.4), 0.9);
        for (int i = 0; i < 5; i++)
            f.At((i * 8 - 17, 0.14, i % 2 == 0 ? -6.1 : 9.6), () => Figures.Walk(f, i * 5 + 1), yaw: i % 2 == 0 ? 90 : -90);
    }
}
