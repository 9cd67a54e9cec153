/*
 * Models a three-masted ship and gives the way, speed and reach from which Sight.PutUp makes its
 * animation. Build skins the hull between neighbouring frames, closes the stern and calls Mast for
 * each of the three masts. Hull sides and sails are laid twice, the second time with their corners
 * in reverse, so that they show from both sides.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sights;

/// <summary>An old ship that comes up the Brack when haze and wind lie over it, and is gone before they are.</summary>
internal sealed class GhostShip : Sight
{
    private static readonly Finish planks = new(0x4B433A, SurfaceKind.Wood), rail = new(0x3A342E, SurfaceKind.Wood),
        sails = new(0x9DA39A, SurfaceKind.Cloth), lantern = new(0x9FE8C0, SurfaceKind.Sign, 0.9);

    public override int Order => 2;

    protected override float Speed => 5.2f;

    protected override float Reach => 18;

    protected override Vector3[] Way
    {
        get
        {
            const float Water = Plan.WaterLevel;
            return [new(585, Water, -1180), new(628, Water, -1000), new(612, Water, -800), new(545, Water, -650), new(470, Water, -520),
                new(432, Water, -360), new(412, Water, -215)];
        }
    }

    protected override void Build(Form f)
    {
        // Frames from bow to stern: how far along, half the width, and the height of the rail.
        (double X, double Half, double Rail)[] frames = [(13, 0.15, 3.6), (11, 1.5, 3.1), (7, 2.9, 2.4), (0, 3.3, 2), (-7, 3, 2.7),
            (-11, 2.4, 4.3), (-12.5, 2.1, 4.6)];
        for (int i = 0; i + 1 < frames.Length; i++)
        {
            var (a, halfA, railA) = frames[i];
            var (b, halfB, railB) = frames[i + 1];
            // The foot is only 0.55 as wide as the rail, 1.8 against 3.3 amidships, and at -1 it
            // lies below the water along which the way runs.
            f.BothSides(() => f.Use(planks).Pane((a, -1, halfA * 0.55), (a, railA, halfA), (b, railB, halfB), (b, -1, halfB * 0.55))
                .Pane((b, -1, halfB * 0.55), (b, railB, halfB), (a, railA, halfA), (a, -1, halfA * 0.55))
                .Use(rail).Beam((a, railA, halfA), (b, railB, halfB), 0.24));
            // The deck follows the rail 0.9 below it: 1.1 high amidships, 3.7 at the stern.
            f.Use(planks).Pane((a, railA - 0.9, halfA), (a, railA - 0.9, -halfA), (b, railB - 0.9, -halfB), (b, railB - 0.9, halfB));
        }
        f.Use(planks).Box((-12.6, -1, -2.1), (-12.3, 4.6, 2.1), 0.05).Use(lantern).Box((-12.95, 4.7, -0.2), (-12.6, 5.2, 0.2), 0.05);
        f.Use(rail).Beam((12, 3.4, 0), (17.5, 6, 0), 0.2);
        foreach (var (x, top, wide) in new[] { (6.0, 17.0, 4.2), (-2, 20, 5), (-9, 14.5, 3.2) }) Mast(f, x, top, wide);
    }

    /// <summary>A mast with two torn sails that belly forwards.</summary>
    private static void Mast(Form f, double x, double top, double wide)
    {
        f.Use(rail).Cone((x, 0.5, 0), (x, top, 0), 0.22, 0.1, 8);
        for (int i = 0; i < 2; i++)
        {
            // With a top of 20 the sails span 18.4 to 11.8 and 10.4 to 3.8, so they do not
            // overlap.
            double high = top * (0.92 - 0.40 * i), low = high - top * 0.33, half = wide * (0.7 + 0.3 * i);
            f.Use(rail).Beam((x, high, -half), (x, high, half), 0.14);
            const int Strips = 6;
            for (int k = 0; k < Strips; k++)
            {
                // The feet of the six strips are raised by 0, 0.9, 0.2, 0.3, 0.9 and 0.5; as
                // neighbours differ, the hem is ragged.
                double z0 = half * (2.0 * k / Strips - 1), z1 = half * (2.0 * (k + 1) / Strips - 1), torn = k % 3 == 1 ? 0.9 : 0.1 * k;
                double b0 = Belly(z0 / half), b1 = Belly(z1 / half);
                f.Use(sails).Pane((x + 0.15, high, z0), (x + 0.15, high, z1), (x + b1, low + torn, z1), (x + b0, low + torn, z0))
                    .Pane((x + b0, low + torn, z0), (x + b1, low + torn, z1), (x + 0.15, high, z1), (x + 0.15, high, z0));
            }
        }

        // Bulge of a sail's foot: 0.4 at its edges and 1.9 in the middle, while its head stays at
        // 0.15.
        static double Belly(double across) => 0.4 + 1.5 * (1 - across * across);
    }
}
