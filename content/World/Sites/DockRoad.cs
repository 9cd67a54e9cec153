using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The dock road by morning: trees and bollards along fresh asphalt, and dockers on their way to the first ship.</summary>
internal static class DockRoad
{
    private const double Kerb = 4.2, Walk = 5.4;

    public static void Build(Form f, double length)
    {
        double half = length / 2;
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(Sandstone).Block((-half, -0.1, side * Kerb), (half, 0.09, side * (Kerb + 0.25))).Use(Clinker)
                .Block((-half, -0.1, side * (Kerb + 0.25)), (half, 0.08, side * (Walk + 2.6)));
            for (double x = -half + 4; x < half; x += 12.4)
                f.At((x, 0.08, side * (Walk + 1.5)), () =>
                {
                    YardThings.TreeGrate(f);
                    Gardening.Tree(f, (0, 0, 0), 6.4, Habit.StreetLime);
                });
            for (double x = -half + 2; x < half && !f.Coarse; x += 3.1)
                f.Use(OstrinBlack).Cylinder((x, 0, side * (Kerb + 0.5)), (x, 0.85, side * (Kerb + 0.5)), 0.07, 8, 0.01).Use(FrameWhite)
                    .Cylinder((x, 0.66, side * (Kerb + 0.5)), (x, 0.74, side * (Kerb + 0.5)), 0.075, 8, 0);
        }
        foreach (double x in new[] { -16, 8.6, 21 }) f.At((x, 0.08, -Walk - 1.4), () => Furniture.Bench(f));
        f.At((-16.4, 0.08, -Walk - 1.4), () => Figures.Sit(f, 4)).At((8.9, 0.08, -Walk - 1.4), () => Figures.Sit(f, 6));
        f.At((-5, 0.08, -Walk - 1.8), () => Cart(f));
        for (int i = 0; i < 4; i++) f.At((i * 1.5 + 12, 0.08, Walk + 0.2 + i % 2 * 0.8), () => Figures.Walk(f, i * 3 + 2), yaw: 88 + i * 3);
        f.At((-20, 0.08, Walk + 0.4), () => Figures.Walk(f, 7), yaw: -90)
            .At((-10, 0.08, Walk + 0.7), () => LittleThings.Bicycle(f, ShopRed), yaw: 6);
    }

    /// <summary>Soup for those who have been up all night.</summary>
    private static void Cart(Form f)
    {
        Fixtures.Stall(f, ShopBlue);
        f.At((0, 0, -0.5), () => Figures.Stand(f, 1)).At((-0.9, 0, 1.9), () => Figures.Labourer(f, 0), yaw: 180)
            .At((0.4, 0, 2), () => Figures.Labourer(f, 3), yaw: 186);
        f.At((0, 2.1, 0.9), () => Lights.Hanging(f, 0.05)).At((2.5, 0, 0.8), () => Boards.Chalked(f, "SOUP", "HOT", "06.09"));
    }
}
