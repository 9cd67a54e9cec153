using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A garden on the roof of the children's hospital, 18 by 5 m round (0, -3.7), for those who cannot get to another.</summary>
internal static class WardGarden
{
    public static void Build(Form f)
    {
        f.Use(Larch).Box((-1.5, 0.1, -6.2), (1.5, 0.19, -1.2), 0).Box((-8.8, 0.1, -2.6), (8.8, 0.19, -1.2), 0);
        f.At((-8.6, 0.14, -5.7), () => Gardening.Border(f, 6.8, 0.9, 2)).At((1.8, 0.14, -5.7), () => Gardening.Border(f, 6.8, 0.9, 7));
        f.At((-4.5, 0.19, -3.2), () => Gatherings.OnBench(f, 7)).At((-6.6, 0.15, -3.4), () => Figures.CheeringChild(f, 0), yaw: 80);
        f.At((2.6, 0.15, -3), () => Figures.CheeringChild(f, 2), yaw: 110).At((3.2, 0.15, -2), () => Chair(f), yaw: 130)
            .At((5.9, 0.15, -2.5), () => Figures.Stand(f, 9), yaw: 230)
            .At((6.6, 0.15, -3.8), () => Figures.KneelingChild(f, 1), yaw: 230);
        f.At((0, 0.19, -4.4), () => LittleThings.WateringCan(f)).At((0.9, 0.19, -4.9), () => Figures.KneelingChild(f, 3), yaw: 150);
        foreach (double x in new[] { -8.9, -3, 3, 8.9 })
            foreach (double z in new[] { -6.2, -1.25 }) f.At((x, 0.14, z), () => Lights.Post(f, 2.9));
        foreach (double z in new[] { -6.2, -1.25 })
            foreach (double x in new[] { -8.9, -3, 3 }) Lights.Festoon(f, (x, 2.95, z), (x + 5.9, 2.95, z), 0.4);
        foreach (double x in new[] { -3, 3 }) Lights.Festoon(f, (x, 2.95, -6.2), (x, 2.95, -1.25), 0.3);
        for (int i = 0; i < 9; i++) // little lanterns of paper, high over all heads
            f.Use(new Finish(i % 2 == 0 ? 0xB8342Au : 0xD9A02Bu, SurfaceKind.Sign, 0.5))
                .Cylinder((-7.9 + i * 0.5, 2.68, -6.15), (-7.9 + i * 0.5, 2.84, -6.15), 0.06, 8, 0.02);
        Edge(f);
    }

    /// <summary>What one sees from the street: boards in all colours, and flowers that hang over the edge of the roof.</summary>
    private static void Edge(Form f)
    {
        Finish[] paints = [ShopRed, OstrinYellow, TrevaBlue, QuistGreen, MerchantOrange];
        for (int i = 0; i < 62; i++)
        {
            double x = i * 0.3 - 9.25;
            f.Use(paints[i % paints.Length]).Box((x, 0.16, -0.94), (x + 0.24, 1 + 0.16 * Math.Sin(i * 0.5), -0.9), 0.01);
        }
        for (int i = 0; i < 26; i++)
            f.At((i * 0.73 - 9.1, -0.35 - i % 3 * 0.2, 0.12), () =>
            {
                Undergrowth.Bush(f, i, 0.95, 0.95 + i % 4 * 0.15, f.Coarse ? 6 : 30, i % 4 == 0 ? LeafLime : LeafOak);
                Undergrowth.Bush(f, i + 30, 1, 0.85, f.Coarse ? 4 : 16, i % 3 == 0 ? BlossomGold : BlossomRose);
            });
    }

    /// <summary>For the treasurer.</summary>
    private static void Chair(Form f)
    {
        f.Use(ShopBlue.On(SurfaceKind.Cloth)).Box((-0.22, 0.42, -0.22), (0.22, 0.48, 0.22), 0.01)
            .Box((-0.22, 0.48, -0.26), (0.22, 0.95, -0.22), 0.01).Use(Rubber);
        foreach (double x in new[] { -0.3, 0.26 })
            f.Lathe((x, 0.3, 0), (x + 0.04, 0.3, 0), 18, (0, 0.27), (0, 0.3), (0.04, 0.3), (0.04, 0.27));
        f.Use(Chrome).Cylinder((-0.3, 0.3, 0), (0.3, 0.3, 0), 0.02, 6, 0);
        Figures.SittingChild(f, 3, 0.48);
    }
}
