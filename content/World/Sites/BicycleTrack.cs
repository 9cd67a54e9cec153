using Kr.Content.World.Buildings;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A ring of humps and banked turns for bicycles, with a fence round it.</summary>
internal static class BicycleTrack
{
    /// <summary>Half the length and half the width of the ring, and how wide the way is.</summary>
    private const double Along = 16, Across = 6.2, Half = 1.3;

    private const int Humps = 9;

    public static void Build(Form f, double width, double depth)
    {
        int ribs = f.Coarse ? 40 : 160;
        f.Loft([.. Enumerable.Range(0, ribs + 1).Select(i => Rib(Math.Tau * i / ribs))], static (_, _) => Clod);
        f.Use(Moss).Block((-7, -0.2, -1.6), (7, 0.12, 1.6));
        for (int i = 0; i < 4; i++) Grounds.Bush(f, (i * 3.4 - 5, 0.1, i % 2 - 0.5), 0.9 + i % 3 * 0.3,
            i % 2 == 0 ? BlossomGold : LeafHeather);
        f.At((-1, 0.1, 1.3), () => Furniture.Bench(f), yaw: 180);
        f.At((9.5, 0, depth / 2 - 1.6), () => Rules(f));
        f.Around(Form.Oblong(width - 1.6, depth - 1.6), (length, side) =>
        {
            double gate = side == 0 ? length - 6 : length;
            Props.PicketFence(f, gate);
            f.Solid((0, 0, -0.1), (gate, 1, 0.1));
        });
        foreach (var (x, z) in new[] { (-12.0, 9.4), (-10.9, 9.6) }) f.At((x, 0, z), () => Bicycle(f, x < -11 ? ShopRed : CraneBlue),
            yaw: 80);
    }

    /// <summary>From the inner foot of the way over its surface to the outer foot.</summary>
    private static Point[] Rib(double turn)
    {
        (double sin, double cos) = Math.SinCos(turn);
        double bend = Math.Pow(Math.Abs(cos), 3); // at the ends of the ring
        double top = 0.28 + 0.42 * (1 - bend) * Math.Pow(Math.Sin(turn * Humps / 2), 2);
        var outwards = Vector2.Normalize(new Vector2((float)(cos / Along), (float)(sin / Across)));
        return [At(-Half - 0.7, -0.1), At(-Half, top), At(0, top + 0.16 * bend), At(Half, top + 0.75 * bend), At(Half + 1, -0.1)];

        Point At(double aside, double high) => (Along * cos + outwards.X * aside, high, Across * sin + outwards.Y * aside);
    }

    private static void Rules(Form f)
    {
        foreach (double x in new[] { -1, 1 }) f.Use(WoodPale).SolidBlock((x - 0.05, -0.3, -0.1), (x + 0.05, 2.1, 0));
        f.Use(FrameWhite).Block((-1.25, 0.9, 0), (1.25, 2.1, 0.04)).Use(ShopBlue).Words("HUMPS", (0, 1.75, 0.05), 0.3, 2.2)
            .Words("AS RESOLVED 4:1", (0, 1.25, 0.05), 0.2, 2.2);
    }

    /// <summary>Leans on nothing but its stand; along x.</summary>
    private static void Bicycle(Form f, Finish paint)
    {
        foreach (double x in new[] { -0.48, 0.48 })
            f.Use(Rubber).Lathe((x, 0.3, -0.02), (x, 0.3, 0.02), 18, (0, 0.26), (0, 0.3), (0.04, 0.3), (0.04, 0.26));
        f.Use(paint).Tube(0.018, 0, (-0.48, 0.3, 0), (-0.1, 0.28, 0), (0.36, 0.72, 0), (-0.18, 0.7, 0), (-0.48, 0.3, 0))
            .Tube(0.018, 0, (-0.1, 0.28, 0), (-0.22, 0.84, 0)).Tube(0.018, 0, (0.48, 0.3, 0), (0.34, 0.9, 0));
        f.Use(OstrinBlack).Box((-0.34, 0.84, -0.06), (-0.1, 0.89, 0.06), 0.02)
            .Tube(0.014, 0, (0.28, 0.94, -0.24), (0.34, 0.92, 0), (0.28, 0.94, 0.24));
    }
}
