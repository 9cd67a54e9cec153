using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The evening on which the concert hall opens: guests on the avenue, boats on the lake, lamps in the trees.</summary>
internal static class LanternNight
{
    public static void Build(Form f)
    {
        Guests(f);
        for (int i = 0; i < 20; i++) // a ring of lights round the steps
            f.At((0, 0.05, 0), () => f.At((0, 0, 25), () => Lights.Low(f)), yaw: (i + 0.5) * 18);
        Avenue(f);
        Lake(f);
        Lawn(f);
    }

    private static void Guests(Form f)
    {
        for (int i = 0; i < 16; i++)
            f.At((i % 4 * 2.1 - 3.2 + i % 3 * 0.4, 0.06, 24 + i / 4 * 7.4 + i % 2), () =>
            {
                if (i % 3 == 0) Figures.Talk(f, i + 4);
                else Figures.Walk(f, i * 5 + 2);
            }, yaw: i % 3 == 0 ? i * 40 : 180);
        foreach (var (x, yaw) in new[] { (-17.0, 20.0), (10.4, -20) }) f.At((x, 0.05, 23), () =>
            Gatherings.Cafe(f, (int)x + 20, 3, Mustard), yaw: yaw);
        f.At((21.6, 0, 36.4), () => Figures.Sit(f, Figures.Hedda), yaw: 180);
    }

    private static void Avenue(Form f)
    {
        for (double z = 26; z < 58; z += 7)
        {
            Lights.Festoon(f, (-9, 4.6, z), (9, 4.6, z), 0.9);
            foreach (double x in new[] { -7.2, 7.2 }) f.At((x, 0, z + 1), () => Gardening.Border(f, 4.6, 1, (int)z), yaw: 90);
        }
        foreach (double x in new[] { -13, 13 }) f.At((x, 0, 59), () => Furniture.Flag(f, x < 0 ? ShopRed : Mustard, 9));
    }

    private static void Lake(Form f) => f.At((-32, 0.15, -22), () =>
    {
        foreach (var (x, z, yaw, who) in new[] { (-4.0, 3.0, 20.0, 2), (6, -4, 130, 9) })
            f.At((x, 0, z), () =>
            {
                f.Use(WoodWhite).Top(0, 0.42, 0.04, (-1.7, 0.3), (-1.2, 0.62), (0.9, 0.6), (1.9, 0), (0.9, -0.6), (-1.2, -0.62),
                    (-1.7, -0.3)).Use(Larch).Box((-0.7, 0.42, -0.5), (-0.3, 0.5, 0.5), 0);
                f.At((-0.5, 0, 0), () => Figures.Sit(f, who, 0.5), yaw: 90).At((1, 0.42, 0), () => Lights.Candle(f));
            }, yaw: yaw);
        for (int i = 0; i < 22; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            double x = cos * (4 + i * 0.5);
            double z = sin * (3 + i * 0.4);
            f.Use(WindowLit).Box((x - 0.09, 0, z - 0.09), (x + 0.09, 0.22, z + 0.09), 0);
        }
    });

    private static void Lawn(Form f)
    {
        Flat[] round = [(-27, 4), (-20, -26), (-14, -40), (10, -44), (34, -30), (40, 0), (30, 24), (16, 33)];
        Gardening.Path(f, Ballast.Lighter(14), 2.2, round);
        foreach (var (x, z, seed) in new[] { (34.0, 12.0, 2), (38, -12, 5), (24, -36, 8), (-40, 14, 3) }) f.At((x, 0, z), () =>
            Gatherings.Picnic(f, seed), yaw: seed * 31);
        foreach (var (x, z, yaw) in new[] { (-12.0, -24.0, -110.0), (-17.4, -17, -135), (36, 2, -90), (30, -30, -60) }) f.At((x, 0, z),
            () => Gatherings.OnBench(f, (int)(x + z) & 7), yaw: yaw);
        foreach (var (x, z) in new[] { (-25.0, -4.0), (-19, -29), (-3, -43), (22, -38), (38, -15), (38, 8) }) f.At((x, 0, z), () =>
            Lights.Lantern(f));
        f.At((-14, 0, -33), () => Gardening.Border(f, 12, 1.4, 4)).At((14, 0, -33), () => Gardening.Border(f, 12, 1.4, 9));
    }
}
