using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The square before an office tower at noon. Its fountain and trees are there already; the street lies towards +z.</summary>
internal static class TowerSquare
{
    public static void Build(Form f)
    {
        f.At((-18, 0.06, 20.4), () => Gatherings.Cafe(f, 2, 4, ShopBlue)).At((8, 0.06, 20.4), () => Gatherings.Cafe(f, 7, 4, ShopRed));
        foreach (var (x, z, yaw, who) in new[] { (-5.0, 15.0, 60.0, 5), (-4, 15.4, -110, 2), (5.6, 13, 200, 8), (3, 21, 180, 4),
            (-9, 18, 90, 9), (11, 15, -80, 6) })
            f.At((x, 0.06, z), () => Figures.Talk(f, who), yaw: yaw);
        foreach (var (x, z, yaw, who) in new[] { (-13.0, 14.0, 95.0, 3), (9.4, 17.6, -88, 0), (1, 23, 180, 11) }) f.At((x, 0.06, z), () =>
            Figures.Walk(f, who), yaw: yaw);
        for (int i = 0; i < 4; i++)
            f.At((i % 2 * 26 - 13, 0.06, i / 2 * 4.4 + 12.4), () =>
            {
                f.Use(Granite).SolidBlock((-2, 0, -0.9), (2, 0.5, 0.9)).At((-1.8, 0.42, 0), () => Gardening.Border(f, 3.6, 1.3, i + 3));
            });
        foreach (double x in new[] { -8, 8 })
            foreach (double z in new[] { 12.2, 22.8 }) f.At((x, 0.06, z), () => Lights.Lantern(f));
        f.At((0, 0.06, 12), () => f.Use(WindowLit).Block((-9, 0, -0.1), (9, 0.03, 0.1)));
        foreach (var (x, paint) in new[] { (19.0, ShopRed), (19.8, CraneBlue), (20.6, OstrinYellow), (21.4, QuistGreen) }) f.At((x, 0.06,
            22.8), () => LittleThings.Bicycle(f, paint), yaw: 86);
    }
}
