/*
 * Offers three loads that make up a wind turbine, each with its size, weight and drawing method. A
 * drawing method gets its own Good and reads the size back from it, so the numbers in Kinds steer
 * the shape too. In the nacelle and blade x runs along the length, y up and z across. A finish
 * chosen with Use holds for the shapes after it. On a coarse Form the first two leave out small
 * parts and the blade takes fewer ribs.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Turbine>]

namespace Kr.Content.Cargo;

/// <summary>The pieces of a wind turbine.</summary>
public sealed class Turbine : CargoFamily
{
    private static readonly Finish white = FrameWhite.On(Engine.SurfaceKind.Paint);

    public override Good[] Kinds { get; } =
    [
        new("Cargo_TurbineTower", 3, 20, 3, Tower) { Rank = Rank4, Tonnes = 30, Sound = SoundMaterial.Metal },
        new("Cargo_TurbineNacelle", 3, 3, 7.5, Nacelle) { Rank = Rank4, Tonnes = 28, Sound = SoundMaterial.Metal },
        new("Cargo_TurbineBlade", 1.2, 1.8, 18, Blade) { Rank = Rank4, Tonnes = 6, Sound = SoundMaterial.Plastic },
    ];

    private static void Tower(Form f, Good g)
    {
        const int Bolts = 24;
        double r = g.Width / 2;
        // Each pair is a distance along the axis and the radius there. With a width of 3, r is
        // 1.5: the foot flange reaches 1.5, the wall tapers from 1.42 to 1.3, and the top flange
        // reaches 1.4.
        f.Use(white).Lathe((0, 0, 0), (0, g.Height, 0), 32,
            (0, r - 0.3), (0, r), (0.12, r), (0.12, r - 0.08), (g.Height - 0.12, r - 0.2), (g.Height - 0.12, r - 0.1), (g.Height, r - 0.1),
            (g.Height, r - 0.35), (g.Height - 0.2, r - 0.35), (g.Height - 0.2, 0));
        if (f.Coarse) return;
        for (int i = 0; i < Bolts; i++)
            f.At((0, 0.12, 0), () => f.Use(Galvanised).Cylinder((r - 0.04, 0, 0), (r - 0.04, 0.04, 0), 0.022, 6, 0),
                yaw: i * 360.0 / Bolts);
        // Sheets are rolled and welded: every ring shows.
        for (double y = 2.8; y < g.Height - 1; y += 2.9)
        {
            // Follows the taper of the wall, and the 0.006 added below lifts the ring out of it. A
            // tower 20 high gets rings at 2.8, 5.7 and so on up to 17.3.
            double ring = r - 0.08 - 0.12 * y / g.Height;
            f.Use(white.Lighter(-18)).Cylinder((0, y, 0), (0, y + 0.025, 0), ring + 0.006, 32, 0);
        }
    }

    /// <summary>The hub looks along +x, with a flange for each of the three blades.</summary>
    private static void Nacelle(Form f, Good g)
    {
        double length = g.Length / 2;
        double width = g.Width / 2;
        double middle = g.Height / 2;
        // The hub is 2 deep and starts 0.1 inside the housing, so 1.9 brings its nose exactly to
        // the end: 1.75 + 2 = 3.75.
        double front = length - 1.9;
        f.Use(Galvanised).Block((-1.6, 0, -1.1), (1.4, 0.2, 1.1));
        f.Use(white).Box((-length, 0.2, -width), (front, g.Height, width), 0.28);
        f.Lathe((front - 0.1, middle, 0), (length, middle, 0), 28, (0, 0), (0, 1.15), (0.35, 1.25), (1.1, 1.2), (1.6, 0.85),
            (1.95, 0.35), (2, 0));
        for (int blade = 0; blade < 3; blade++)
            f.At((front + 0.55, middle, 0), () =>
                f.Use(WornSteel).Lathe((0, 1, 0), (0, 1.35, 0), 20, (0, 0.46), (0.3, 0.46), (0.3, 0.38), (0.22, 0.38), (0.22, 0)),
                roll: blade * 120);
        if (f.Coarse) return;
        f.Use(SundrelBlue).BothSides(() => f.Sheet(0.4 - length, middle - 0.12, front - 0.3, middle + 0.12, width + 0.003));
        f.Use(Galvanised).Tube(0.025, 0.05, (-length + 0.6, g.Height - 0.03, -0.7), (-length + 0.6, g.Height, -0.7),
            (-length + 0.6, g.Height, 0.7), (-length + 0.6, g.Height - 0.03, 0.7));
    }

    /// <summary>Lies on its edge in two cradles, the root first.</summary>
    private static void Blade(Form f, Good g)
    {
        const double Root = 0.55;
        double length = g.Length;
        double bottom = 0.15;
        // The closed outline at a share of the length, 0 at the root and 1 at the tip. Both
        // formulas give the same chord and thickness at 0.2, so no step shows there. At 0.1 the
        // chord is 1.375, the thickness 0.85 and the roundness 0.5.
        Point[] Rib(double share)
        {
            // From a round root over the widest place to a thin tip.
            double chord = share < 0.2
                ? double.Lerp(2 * Root, g.Height - bottom, share / 0.2)
                : double.Lerp(g.Height - bottom, 0.25, (share - 0.2) / 0.8);
            double thick = share < 0.2 ? double.Lerp(2 * Root, 0.6, share / 0.2) : double.Lerp(0.6, 0.05, (share - 0.2) / 0.8);
            double roundness = Math.Clamp(1 - share / 0.2, 0, 1);
            double lead = bottom + 0.1 * share;
            return [.. Enumerable.Range(0, 17).Select(i =>
            {
                double angle = i * Math.Tau / 16;
                double along = (1 - Math.Cos(angle)) / 2;
                // Roundness 1 gives a circle; at 0 the square root thins the outline to an edge at
                // the far end of the chord.
                double wing = Math.Sin(angle) * double.Lerp(1.5 * Math.Sqrt(Math.Max(0, 1 - along)), 1, roundness);
                return (Point)(share * length - length / 2, lead + along * chord, wing * thick / 2);
            })];
        }
        // Both lists need 0.2: the blade is widest there, and without that rib the loft would cut
        // the corner.
        double[] shares = f.Coarse ? [0, 0.2, 0.6, 1] : [0, 0.03, 0.08, 0.14, 0.2, 0.3, 0.42, 0.56, 0.7, 0.84, 0.95, 1];
        f.Loft([.. shares.Select(Rib)], static (_, _) => white);
        f.Use(WornSteel).Cylinder((-length / 2, bottom + Root, 0), (0.02 - length / 2, bottom + Root, 0), Root - 0.02, 20, 0);
        f.Use(CraneBlue);
        foreach (double x in new[] { 1.2 - length / 2, 0.24 * length })
        {
            f.Block((x - 0.2, 0, -g.Width / 2), (x + 0.2, 0.16, g.Width / 2));
            f.BothSides(() => f.Block((x - 0.12, 0.16, 0.42), (x + 0.12, 0.8, 0.56)));
        }
    }
}
