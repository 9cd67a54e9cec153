using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Traffic;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Clean soil, raked flat, on which a house is already drawn with lime. Those who will live there come and look.</summary>
internal static class LevelledPlot
{
    private const double Half = 12;

    /// <param name="number">One of a row of plots: it also says who has bought it.</param>
    public static void Build(Form f, int number)
    {
        Soil(f);
        Outline(f);
        f.Around(Form.Oblong(2 * Half, 2 * Half), (length, side) =>
        {
            for (double x = 0; x < length; x += 4)
                f.Use(WoodPale).Beam((x, -0.3, 0), (x, 0.75, 0), 0.07).Use(ShopRed).Beam((x, 0.75, 0), (x, 0.9, 0), 0.075);
            if (side > 0) f.Use(FrameWhite).Beam((0, 0.7, 0), (length, 0.7, 0), 0.014); // the street side is open
        });
        f.At((2.4 - Half, 0, Half - 0.6), () => Boards.OnPosts(f, ShopGreen, 2.6, $"PLOT {number}", "SOLD"), yaw: 8);
        Family(f, number);
    }

    /// <summary>In the lanes in which the blade has drawn it, each a shade lighter or darker.</summary>
    private static void Soil(Form f)
    {
        const double Top = 0.05;
        const int Lanes = 8;
        double wide = 2 * Half / Lanes;
        for (int i = 0; i < Lanes; i++)
            f.Use(GardenSoil.Lighter(i % 2 * 7 + i * 5 % 3 * 3)).Block((-Half, -0.1, i * wide - Half), (Half, Top, (i + 1) * wide - Half));
        if (f.Coarse) return;
        for (int i = 1; i < Lanes; i++) f.Use(GardenSoil.Lighter(-12)).Floor(-Half, i * wide - Half - 0.05, Half, i * wide - Half + 0.05,
            Top + 0.004);
    }

    /// <summary>Where the walls will be, with a gap for the door, between profile boards at the corners.</summary>
    private static void Outline(Form f)
    {
        const double Left = -5.6, Right = 5.2, Back = -6, Front = 2.2, Porch = 4, Wall = 0.17, Top = 0.06;
        f.Use(Limestone.On(SurfaceKind.Earth));
        foreach (var (x0, z0, x1, z1) in new[] { (Left, Back, Right, Back), (Left, Back, Left, Front), (Right, Back, Right, Porch),
            (Left, Front, -0.8, Front), (0.4, Front, 1.2, Front), (1.2, Front, 1.2, Porch), (1.2, Porch, Right, Porch),
            (-1.4, Back, -1.4, -1.6), (Left, -1.6, -2.6, -1.6), (1.2, -2.4, Right, -2.4) })
            f.Floor(x0 - Wall, z0 - Wall, x1 + Wall, z1 + Wall, Top);
        foreach (var (x, z, way) in new[] { (Left - 0.8, Back - 0.8, 1), (Right + 0.8, Back - 0.8, -1), (Left - 0.8, Front + 0.8, 1),
            (Right + 0.8, Porch + 0.8, -1) })
            f.Use(WoodPale).Beam((x, -0.2, z), (x, 0.6, z), 0.07).Beam((x, 0.5, z), (x + way * 1.4, 0.5, z), 0.03, 0.14)
                .Beam((x + way * 1.4, -0.2, z), (x + way * 1.4, 0.6, z), 0.07);
    }

    /// <summary>The parents see a house already, and a child has chosen her room.</summary>
    private static void Family(Form f, int number)
    {
        f.At((-1.6, 0.05, 5), () => Figures.Point(f, number * 3), yaw: 170)
            .At((-0.5, 0.05, 5.5), () => Figures.Stand(f, number * 3 + 1), yaw: 195);
        f.At((4.1, 0.05, -3.5), () => Figures.CheeringChild(f, number), yaw: 20);
        f.At((1.2, 0.062, -4.1), () => f.Use(FrameWhite).Words(number == 1 ? "MINE" : "MY ROOM", (0, 0, 0), 0.8, 3.4), roll: -90);
    }
}
