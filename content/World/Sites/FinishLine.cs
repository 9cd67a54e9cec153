using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The last eighty metres of the marathon on a new boulevard, along x: its finish, and those who have waited there.</summary>
internal static class FinishLine
{
    private const double Kerb = 8.2, Gate = 24;

    /// <summary>Where the winners stand, the rows of those who cheer have a gap.</summary>
    private const double Stand = Gate - 46 + 4 * 9.2;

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
            for (double x = -half + 10; x < half - 2; x += 12) f.At((x, 0.12, side * 10.2), () => Lights.Lantern(f));
            for (double x = Gate - 46; x < Gate + 8; x += 9.2)
            {
                if (side < 0 && Math.Abs(x - Stand) < 1) continue;
                f.At((side > 0 ? x + 8.4 : x, 0.12, side * (Kerb + 1)), () =>
                {
                    f.Use((int)Math.Abs(x) % 2 == 0 ? ShopBlue : ShopRed).SolidBlock((-0.4, 0, 0.4), (8.8, 0.95, 0.46)).Use(FrameWhite)
                        .Words("HOME STRAIGHT", (4.2, 0.5, 0.47), 0.5, 7)
                        .At((4.2, 0, 0.43), () => f.Words("HOME STRAIGHT", (0, 0.5, 0.04), 0.5, 7), yaw: 180);
                    Gatherings.Crowd(f, (int)Math.Abs(x) + side + 3, 8);
                }, yaw: yaw);
            }
        }
        Arch(f);
        Runners(f);
        f.At((Stand + 4.6, 0.12, -Kerb - 1.1), () => Winners(f));
    }

    private static void Arch(Form f) => f.At((Gate, 0, 0), () =>
    {
        f.Use(ShopBlue).BothSides(() => f.SolidBlock((-0.4, 0, 7.1), (0.4, 5.4, 7.9))).Box((-0.35, 5, -7.9), (0.35, 6.7, 7.9), 0.05);
        foreach (int turn in new[] { 90, -90 })
            f.At((0, 0, 0), () => f.Use(SignWhite).Words("FINISH", (-2, 5.85, 0.37), 1.1, 8).Use(FrameDark)
                .Box((2.4, 5.3, 0.3), (6.4, 6.4, 0.4), 0.02).Use(SignRed)
                .Words("2:04:11", (4.4, 5.85, 0.42), 0.7, 3.6), yaw: turn);
        const double Square = 0.5;
        for (int row = 0; row < 4; row++)
            for (int i = 0; i * Square < 2 * Kerb - 0.2; i++) // from kerb to kerb
                f.Use((i + row) % 2 == 0 ? FrameWhite : OstrinBlack)
                    .Floor(0.5 + row * Square, i * Square - Kerb + 0.1, 0.5 + (row + 1) * Square, (i + 1) * Square - Kerb + 0.1, 0.085);
        foreach (double z in new[] { -5.0, 0, 5 }) f.At((0, 5, z), () => Lights.Hanging(f, 0.05));
        foreach (double x in new[] { -0.4, 0.4 }) f.Use(SignGold).Beam((x, 6.75, -7.9), (x, 6.75, 7.9), 0.06);
    });

    /// <summary>On three steps before a wall with their names, and next to them those who have just arrived.</summary>
    private static void Winners(Form f)
    {
        f.Use(ShopBlue).SolidBlock((-2.6, 0, -0.75), (2.6, 2.9, -0.65)).Use(SignWhite).Words("HIGHMOOR", (0, 2.5, -0.64), 0.5, 4.6)
            .Use(SignGold).Words("26 MILES, 385 YARDS", (0, 2.05, -0.64), 0.26, 4.6);
        foreach (var (x, high, place) in new[] { (0.0, 0.75, 1), (-1.3, 0.5, 2), (1.3, 0.3, 3) })
        {
            f.Use(FrameWhite).SolidBlock((x - 0.64, 0, -0.5), (x + 0.64, high, 0.4)).Use(ShopRed)
                .Words(place.ToString(System.Globalization.CultureInfo.InvariantCulture), (x, high / 2, 0.41), Math.Min(0.5, high * 0.8));
            f.At((x, high, 0), () => Figures.Runner(f, place, cheers: true));
        }
        foreach (var (x, who, yaw) in new[] { (-3.4, 3, 60.0), (-2.7, 4, -70), (3.2, 5, 20), (3.9, 6, -50) })
            f.At((x, 0, 0.1), () => Figures.Runner(f, who), yaw: yaw);
        foreach (double x in new[] { -1.6, 1.6 }) f.At((x, 2.92, -0.7), () => Lights.OnWall(f));
    }

    /// <summary>Who has arrived rests on the pavements: cars drive here again.</summary>
    private static void Runners(Form f)
    {
        const double Walk = 9.6;
        foreach (int side in new[] { -1, 1 })
        {
            double yaw = side > 0 ? 180 : 0;
            f.At((Gate + 11, 0.12, side * Walk), () => LittleThings.PicnicTable(f)).At((Gate + 11.5, 0.12, side * (Walk + 0.72)),
                () => Figures.Sit(f, 5 + side), yaw: 180);
            f.At((Gate + 9, 0.12, side * Walk), () => Figures.Cheer(f, 10 + side), yaw: yaw)
                .At((Gate + 13, 0.12, side * Walk), () => Figures.Stand(f, 3 + side), yaw: yaw + 40)
                .At((Gate + 10, 0.12, side * (Walk + 1.4)), () => Furniture.Flag(f, side > 0 ? ShopRed : OstrinYellow));
        }
    }
}
