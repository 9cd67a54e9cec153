/*
 * Builds the whole balloon in one pass: the skin is lofted upwards from its mouth at 3.2 metres,
 * and ropes, burner and passengers are placed to fit between that and the basket.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>A balloon in stripes, with two who have lost their way. The origin is below its basket.</summary>
internal static class HotAir
{
    public static void Balloon(Form f)
    {
        const double Mouth = 3.2, Half = 0.75, High = 1.15;
        const int Gores = 16;
        Flat[] profile = [(0, 0.8), (1.4, 1.8), (3.2, 3.1), (5.2, 4.1), (7.2, 4.5), (9, 4.2), (10.6, 3.2), (11.6, 1.8), (12.1, 0)];
        Finish[] stripes = [ShopRed.Lighter(24).On(SurfaceKind.Cloth), FrameWhite.On(SurfaceKind.Cloth), CraneBlue.On(SurfaceKind.Cloth),
            FrameWhite.On(SurfaceKind.Cloth)];
        // One rib for each gore from afar, three from near. The loop makes one rib more, which
        // repeats the first and closes the skin.
        int each = f.Coarse ? 1 : 3, ribs = Gores * each;
        Point[][] skin = [.. Enumerable.Range(0, ribs + 1).Select(rib =>
        {
            (double sin, double cos) = Math.SinCos(-rib * Math.Tau / ribs);
            // Zero at the seams, so a gore swells only between them, by 2.6 % at its inner ribs; a
            // coarse skin stays round.
            double bulge = 1 + 0.03 * Math.Abs(Math.Sin(rib * Math.PI / each));
            return profile.Select(at => (Point)(at.Y * bulge * cos, Mouth + at.X, at.Y * bulge * sin)).ToArray();
        })];
        // Whole division keeps one stripe across a gore. Gores has to stay a multiple of four, or
        // the stripes break where the skin closes.
        f.Use(stripes[0]).Loft(skin, (rib, _) => stripes[rib / each % stripes.Length]);
        f.Use(Khaki.Lighter(10)).Box((-Half, 0, -Half), (Half, High, Half), 0.05).Use(Leather)
            .Box((-Half - 0.05, High - 0.06, -Half - 0.05), (Half + 0.05, High + 0.06, Half + 0.05), 0.04).Use(FrameDark);
        foreach (int x in new[] { -1, 1 })
            foreach (int z in new[] { -1, 1 }) f.Beam((x * Half, High, z * Half), (x * 0.56, Mouth + 0.1, z * 0.56), 0.035);
        f.Use(FrameSilver).Cylinder((0, 2.2, 0), (0, 2.5, 0), 0.16, 12).Use(Bulb).Cone((0, 2.5, 0), (0, 3.7, 0), 0.14, 0.02, 10, 0);
        f.At((-0.3, 0.35, 0.3), () => Finishing.Figures.Marvel(f, 9), yaw: 20)
            .At((0.35, 0.35, 0.25), () => Finishing.Figures.Cheer(f, 2), yaw: -15);
    }
}
