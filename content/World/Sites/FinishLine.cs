using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The last eighty metres of the marathon on a new boulevard, along x: runners, and those who have waited for them.</summary>
internal static class FinishLine
{
    private const double Kerb = 8.2, Gate = 24;

    public static void Build(Form f, double length)
    {
        double half = length / 2;
        foreach (int side in new[] { -1, 1 })
        {
            double yaw = side > 0 ? 180 : 0;
            for (double x = -half + 4; x < half - 2; x += 12)
                f.At((x, 0.12, side * 10.8), () =>
                {
                    YardThings.TreeGrate(f);
                    Gardening.Tree(f, (0, 0, 0), 6.4, Habit.StreetLime);
                });
            for (double x = -half + 10; x < half - 2; x += 12) f.At((x, 0.12, side * 10.2), () => Furniture.Lantern(f));
            for (double x = Gate - 46; x < Gate + 8; x += 9.2)
                f.At((side > 0 ? x + 8.4 : x, 0.12, side * (Kerb + 1)), () =>
                {
                    f.Use((int)Math.Abs(x) % 2 == 0 ? ShopBlue : ShopRed).SolidBlock((0, 0, 0.4), (8.4, 0.95, 0.46)).Use(FrameWhite)
                        .Words("HOME STRAIGHT", (4.2, 0.5, 0.47), 0.5, 7);
                    Gatherings.Crowd(f, (int)Math.Abs(x) + side + 3, 8);
                }, yaw: yaw);
        }
        Arch(f);
        Runners(f);
    }

    private static void Arch(Form f) => f.At((Gate, 0, 0), () =>
    {
        f.Use(ShopBlue).BothSides(() => f.SolidBlock((-0.4, 0, 7.1), (0.4, 5.4, 7.9))).Box((-0.35, 5, -7.9), (0.35, 6.7, 7.9), 0.05);
        foreach (int turn in new[] { 90, -90 })
            f.At((0, 0, 0), () => f.Use(SignWhite).Words("FINISH", (-2, 5.85, 0.37), 1.1, 8).Use(FrameDark)
                .Box((2.4, 5.3, 0.3), (6.4, 6.4, 0.4), 0.02).Use(SignRed)
                .Words("2:04:11", (4.4, 5.85, 0.42), 0.7, 3.6), yaw: turn);
        for (int i = 0; i < 16; i++) f.Use(i % 2 == 0 ? FrameWhite : OstrinBlack).Floor(0.5, i * 0.5 - 4, 1.1, i * 0.5 - 3.5, 0.085)
            .Floor(1.1, i * 0.5 - 3.5, 1.7, i * 0.5 - 3, 0.085);
        foreach (double z in new[] { -5.0, 0, 5 }) f.At((0, 5, z), () => Lights.Hanging(f, 0.05));
        foreach (double x in new[] { -0.4, 0.4 }) f.Use(SignGold).Beam((x, 6.75, -7.9), (x, 6.75, 7.9), 0.06);
    });

    private static void Runners(Form f)
    {
        foreach (var (x, z, who) in new[] { (Gate - 1.5, 0.4, 1), (Gate - 6, -1.6, 11), (Gate - 9, 1.2, 7), (Gate - 16, -0.4, 3),
            (Gate - 19, 2, 10), (Gate - 27, -2, 6), (Gate - 31, 0.8, 2) })
            f.At((x, 0.08, z), () => Figures.Walk(f, who), yaw: 90);
        f.Use(ShopRed.On(SurfaceKind.Cloth)).Block((Gate - 0.9, 1.05, -1.6), (Gate - 0.88, 1.17, 2.4));
        f.At((Gate + 5, 0.08, 3.6), () => Figures.Stand(f, 8), yaw: -90)
            .At((Gate + 5.4, 0.08, -3), () => LittleThings.PicnicTable(f), yaw: 90)
            .At((Gate + 6.4, 0.08, -3), () => Figures.Stand(f, 0), yaw: -90).At((Gate + 7, 0.08, 2.4), () => Figures.Talk(f, 5), yaw: -100);
        foreach (double z in new[] { -6.4, 6.4 }) f.At((Gate + 3, 0.08, z), () => Furniture.Flag(f, z > 0 ? ShopRed : OstrinYellow));
    }
}
