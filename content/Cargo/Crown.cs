/*
 * Draws a crown around the upright axis from one radius. Build sets out the steel frame and the
 * hoop, then turns the form by an eighth of a circle per point, so that Spike, Jewel and Rosette
 * need draw only a piece that faces +z. Hoop and spikes share Band and the radius: the feet of the
 * leaves sit inside the hoop's upper roll, which hides the joint. A coarse form gets fewer steps
 * and no beads, veins, collars or rosettes.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Cargo;

/// <summary>As a king wears it, on a frame of steel: a band with jewels, and eight points with a lamp on each. All gold is bent.</summary>
internal static class Crown
{
    private const int Points = 8;

    /// <summary>Metres from the ground to the band's edges.</summary>
    private const double Low = 0.2, Band = 1.15;

    private const double Lamp = 0.13, Flare = 0.18;

    public static void Build(Form f, Good g)
    {
        // The flare and the lamp's half width come off first, so the lamps, which reach out
        // farthest, end just at half the length.
        double radius = g.Length / 2 - Flare - Lamp;
        f.Use(FrameSilver).Around(Form.Oblong(g.Length - 0.2, g.Width - 0.2), (length, _) => f.Beam((0, 0.1, 0), (length, 0.1, 0), 0.2));
        Hoop(f, radius);
        for (int i = 0; i < Points; i++)
        {
            // A for loop shares one i among its lambdas; the copy keeps this turn's number.
            int number = i;
            f.At((0, 0, 0), () =>
            {
                Point tip = (0, g.Height - 2 * Lamp, radius + Flare);
                Spike(f, radius, tip.Y);
                f.Use(Bulb).Lathe(tip, (0, g.Height, tip.Z), f.Coarse ? 6 : 12, (0, 0.02), (0.04, 0.09), (Lamp, Lamp), (0.22, 0.09),
                    (2 * Lamp, 0));
                Jewel(f, (0, (Low + Band) / 2, radius + 0.03), 0.19, number % 2 == 0 ? ruby : sapphire);
            }, yaw: i * 360.0 / Points);
            if (!f.Coarse) f.At((0, 0, 0), () => Rosette(f, (Low + Band) / 2, radius + 0.04), yaw: (i + 0.5) * 360.0 / Points);
        }
    }

    private static readonly Finish ruby = new(0xA01626, SurfaceKind.Lacquer), sapphire = new(0x1A4FA8, SurfaceKind.Lacquer),
        pearl = new(0xE6DECE, SurfaceKind.Lacquer);

    /// <summary>It swells between two rolled edges, each with a row of beads.</summary>
    private static void Hoop(Form f, double radius)
    {
        const double High = Band - Low + 0.14, Roll = 0.07, Swell = 0.05;
        const int Beads = 56, Steps = 8;
        // A half circle about a height: it starts and ends on the plain radius and stands out by
        // Roll halfway.
        Flat[] Rolled(double middle) => [.. Enumerable.Range(0, Steps + 1).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(Math.PI * i / Steps);
            return new Flat(middle - Roll * cos, radius + Roll * sin);
        })];
        // Steps 1 to 7 only: 0 and 8 would repeat the points where the rolls end. Halfway up it
        // stands out by the full 0.05.
        Flat[] swollen = [.. Enumerable.Range(1, Steps - 1).Select(i =>
            new Flat(double.Lerp(2 * Roll, High - 2 * Roll, (double)i / Steps), radius + Swell * Math.Sin(Math.PI * i / Steps)))];
        f.Use(Gold).Lathe((0, Low, 0), (0, 9, 0), f.Coarse ? 16 : 64, [(0, radius - Roll), .. Rolled(Roll), .. swollen,
            .. Rolled(High - Roll), (High, radius - Roll), (0, radius - Roll)]);
        for (int i = 0; i < (f.Coarse ? 0 : Beads); i++)
            f.At((0, 0, 0), () =>
            {
                foreach (double y in new[] { Low + 2 * Roll + 0.035, Low + High - 2 * Roll - 0.035 })
                    World.Hide.Ball(f.Use(Gold), (0, y, radius + 0.02), 0.036);
            }, yaw: i * 360.0 / Beads);
    }

    /// <summary>A leaf of gold that bends outwards to its tip, with a thick edge and a vein of beads.</summary>
    private static void Spike(Form f, double radius, double tip)
    {
        // Foot is half of a point's share of the circle, 22.5 degrees, so neighbouring leaves
        // touch at the foot.
        const double Foot = Math.PI / Points, Thick = 0.03, Bulge = 0.13, Edge = 0.034, Inner = 0.58;
        int columns = f.Coarse ? 2 : 12, rows = f.Coarse ? 3 : 14;
        Point At(double aside, double up, double inside = 0)
        {
            // Narrows from the full Foot to a fiftieth of it: halfway up, 0.5 to the power 1.3 is
            // 0.41, so about 9 degrees. The lower bound keeps the tip from shrinking to no width.
            double turn = aside * Foot * Math.Max(0.02, Math.Pow(1 - up, 1.3));
            // The bulge is nil at the foot, the edges and the tip; on the centre line at a fifth
            // of the height it adds 0.13 * 0.8 = 0.104 to a flare of 0.007.
            double away = radius - inside + Flare * up * up + Bulge * (1 - aside * aside) * (1 - up) * Math.Min(1, up * 5);
            return (away * Math.Sin(turn), double.Lerp(Band + 0.1, tip + 0.03, up), away * Math.Cos(turn));
        }
        // With towards at -1 the columns run the other way, so the inner skin faces inwards.
        Point[][] Skin(double inside, int towards) => [.. Enumerable.Range(0, columns + 1).Select(column => Enumerable.Range(0, rows + 1)
            .Select(row => At(towards * (2.0 * column / columns - 1), (double)row / rows, inside)).ToArray())];
        f.Use(Gold).Loft(Skin(0, 1), static (_, _) => Gold).Loft(Skin(Thick, -1), static (_, _) => Gold);
        double[] heights = [0, 0.15, 0.3, 0.45, 0.6, 0.75, 0.9, 1];
        // Round rims cover the slit between the two skins.
        foreach (int side in new[] { -1, 1 })
            f.Limb(f.Coarse ? 4 : 8, [.. heights.Select(up => (At(side, up), Edge * (1 - up * 0.3)))]);
        if (f.Coarse) return;
        foreach (int side in new[] { -1, 1 }) // they meet below the tip
            f.Limb(6, [.. heights.Select(up => (At(side * Inner * (1 - up * up), 0.1 + 0.62 * up), 0.016))]);
        Jewel(f, At(0, 0.2), 0.1, pearl);
        for (int i = 0; i < 6; i++) World.Hide.Ball(f.Use(Gold), At(0, 0.34 + i * 0.065), 0.042 - i * 0.004);
    }

    /// <summary>A polished stone in a collar of gold, which looks along +z.</summary>
    private static void Jewel(Form f, Point at, double radius, Finish stone)
    {
        Point ahead = (at.X, at.Y, at.Z + 1);
        f.Use(stone).Lathe(at, ahead, f.Coarse ? 8 : 24, (0, radius), (0.3 * radius, 0.94 * radius), (0.5 * radius, 0.78 * radius),
            (0.64 * radius, 0.5 * radius), (0.7 * radius, 0.22 * radius), (0.71 * radius, 0));
        if (f.Coarse) return;
        // The collar starts 5 cm behind the stone's foot, so that no gap shows where the gold
        // behind it curves away.
        f.Use(Gold).Lathe(at, ahead, 24, (-0.05, 1.3 * radius), (0.14 * radius, 1.3 * radius), (0.26 * radius, 1.22 * radius),
            (0.32 * radius, 1.1 * radius), (0.26 * radius, 0.98 * radius), (0, 0.94 * radius));
    }

    /// <summary>A pearl among eight beads of gold.</summary>
    private static void Rosette(Form f, double y, double z)
    {
        const int Petals = 8;
        const double Away = 0.125;
        for (int i = 0; i < Petals; i++)
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Petals);
            World.Hide.Ball(f.Use(Gold), (Away * sin, y + Away * cos, z), 0.045);
        }
        Jewel(f, (0, y, z), 0.06, pearl);
    }
}
