/*
 * Builds a tram from the measures of its Good, centred on the origin, with x along it, y up and z
 * across. Tram draws the underframe, wheels and floor, then calls TramSide for both sides, TramEnd
 * twice and TramRoof once. It halves length and width first, so TramSide and TramEnd expect half
 * measures; TramRoof takes the Good because it needs the height too. The three constants are
 * heights at which sides, ends and roof meet.
 */
using Kr.Content.Modelling;
using Kr.Engine;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Cargo;

// The city's oldest tram: two axles, open platforms at both ends, a clerestory roof.
public sealed partial class Treasures
{
    private const double TramFloor = 0.75;
    private const double TramSill = 1.55;
    private const double TramEaves = 2.75;

    private static void Tram(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        // Leaves 1.5 m at each end for the platforms: a tram of 10 m has a saloon from -3.5 to
        // 3.5.
        double saloon = length - 1.5;
        f.Use(OstrinBlack).Block((0.2 - length, 0.5, -0.75), (length - 0.2, TramFloor, 0.75));
        // A wheel's centre is as high as its radius, 0.4, so it touches y = 0.
        foreach (double x in new[] { -1.5, 1.5 })
            f.BothSides(() => f.Use(WornSteel).Cylinder((x, 0.4, 0.6), (x, 0.4, 0.72), 0.4, 20).Use(OstrinBlack)
                .Box((x - 0.28, 0.3, 0.74), (x + 0.28, 0.6, 0.86), 0.03));
        f.Use(FrameDark).Block((-saloon, TramFloor, 0.2 - width), (saloon, TramFloor + 0.04, width - 0.2));
        f.BothSides(() => TramSide(f, saloon, width));
        // TramEnd knows only the end towards +x; the other is the same end turned half round about
        // the origin.
        foreach (int end in new[] { -1, 1 }) f.At((0, 0, 0), () => TramEnd(f, length, width, saloon), yaw: end > 0 ? 0 : 180);
        TramRoof(f, g);
    }

    private static void TramSide(Form f, double saloon, double width)
    {
        const int Windows = 5;
        f.Use(Wine.On(SurfaceKind.Paint)).Block((-saloon, TramFloor - 0.12, width - 0.06), (saloon, TramSill, width));
        f.Use(QuistCream).Block((-saloon, TramSill, width - 0.07), (saloon, TramSill + 0.1, width + 0.01));
        f.Block((-saloon, TramEaves - 0.2, width - 0.06), (saloon, TramEaves, width));
        f.Use(CarGlass).Block((0.02 - saloon, TramSill, width - 0.05), (saloon - 0.02, TramEaves - 0.1, width - 0.03));
        f.Use(QuistCream);
        for (int i = 0; i <= Windows; i++)
        {
            // Six posts bound five windows. The lerp ends 0.1 short, the width of a post, so that
            // the last post ends flush with the saloon.
            double x = double.Lerp(-saloon, saloon - 0.1, (double)i / Windows);
            f.Block((x, TramSill, width - 0.07), (x + 0.1, TramEaves, width));
        }
        if (f.Coarse) return;
        // The gold lines stand 3 mm proud of the panel, which ends at width, to keep the two
        // surfaces apart.
        f.Use(SignGold.On(SurfaceKind.Paint) with { Glow = 0 })
            .Sheet(0.1 - saloon, TramFloor + 0.05, saloon - 0.1, TramFloor + 0.08, width + 0.003);
        f.Sheet(0.1 - saloon, TramSill - 0.1, saloon - 0.1, TramSill - 0.07, width + 0.003);
        f.Words("14", (0, 1.15, width + 0.004), 0.36);
    }

    /// <summary>The driver's platform at the end towards +x.</summary>
    private static void TramEnd(Form f, double length, double width, double saloon)
    {
        Flat[] dash = [(saloon, 0.35 - width), (length - 0.35, 0.35 - width), (length - 0.08, 0.5 - width), (length, 0),
            (length - 0.08, width - 0.5), (length - 0.35, width - 0.35), (saloon, width - 0.35)];
        f.Use(OstrinBlack).Top(0.55, 0.66, 0.01, dash);
        // The eight corners trace a thin wall and not a solid: five along the outer edge, then
        // three back along the inner one.
        f.Use(Wine.On(SurfaceKind.Paint)).Top(0.66, TramSill, 0.015, (length - 0.4, 0.35 - width), (length - 0.08, 0.5 - width),
            (length, 0), (length - 0.08, width - 0.5), (length - 0.4, width - 0.35), (length - 0.45, width - 0.4), (length - 0.14, 0),
            (length - 0.45, 0.4 - width));
        f.Use(Wine.On(SurfaceKind.Paint)).Block((saloon - 0.05, TramFloor + 0.01, 0.02 - width), (saloon + 0.005, TramSill, width - 0.02));
        f.Use(CarGlass).Block((saloon - 0.04, TramSill, 0.08 - width), (saloon - 0.01, TramEaves, width - 0.08));
        f.Use(QuistCream).BothSides(() => f.Beam((length - 0.36, TramSill, width - 0.38), (length - 0.36, TramEaves, width - 0.38), 0.07));
        f.Beam((length - 0.05, TramSill, 0), (length - 0.05, TramEaves, 0), 0.06);
        if (f.Coarse) return;
        f.Use(SignGold.On(SurfaceKind.Steel) with { Glow = 0 })
            .Cylinder((length - 0.3, TramSill, 0.3), (length - 0.3, TramSill + 0.12, 0.3), 0.07, 10);
        f.Cylinder((length - 0.04, 1.05, 0), (length + 0.0, 1.05, 0), 0.14, 16);
        // The white disc is smaller than the gold one and reaches 4 mm further out, which leaves a
        // gold rim.
        f.Use(FrameWhite).Cylinder((length - 0.01, 1.05, 0), (length + 0.004, 1.05, 0), 0.11, 16, 0);
    }

    private static void TramRoof(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(FrameWhite.Lighter(-16)).Top(TramEaves, TramEaves + 0.16, 0.06,
            (0.1 - length, 0), (0.3 - length, 0.45 - width), (1.2 - length, -width), (length - 1.2, -width), (length - 0.3, 0.45 - width),
            (length - 0.1, 0), (length - 0.3, width - 0.45), (length - 1.2, width), (1.2 - length, width), (0.3 - length, width - 0.45));
        // Starts 2 cm below the roof's upper side so that no gap shows between them.
        f.Use(QuistCream).Box((1.2 - length, TramEaves + 0.14, -0.6), (length - 1.2, g.Height - 0.18, 0.6), 0.04);
        f.Use(FrameWhite.Lighter(-16)).Box((1 - length, g.Height - 0.2, -0.7), (length - 1, g.Height - 0.1, 0.7), 0.04);
        if (f.Coarse) return;
        f.Use(WornSteel).Tube(0.025, 0.05, (-0.6, g.Height - 0.1, 0), (-0.2, g.Height - 0.03, 0), (2.6, g.Height - 0.01, 0));
    }
}
