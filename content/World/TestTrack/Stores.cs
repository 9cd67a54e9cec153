/*
 * Builds models of yard goods, street furniture and farm things from boxes, cylinders and lathed
 * profiles, in metres with y up. The caller hands in a Form; a method picks a paint with Use and
 * adds shapes, and that paint stays in force until the next Use, so the order of calls matters.
 * Bricks and Sacks begin with Pallet and stack on its top at 0.142. For a Coarse form, Pallet,
 * Bale and Manhole leave out detail but keep nearly the same outline.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.TestTrack;

/// <summary>What piles up at the edges of a building yard. Everything stands on its origin.</summary>
public static class Stores
{
    /// <summary>A pallet of 1.2 by 0.8 m, 14 cm high.</summary>
    public static void Pallet(Form f)
    {
        f.Use(WoodPale);
        foreach (double z in new[] { -0.35, 0, 0.35 }) f.Box((-0.6, 0, z - 0.05), (0.6, 0.12, z + 0.05), 0.004);
        // Seven boards of 10 cm at a pitch of 18.33 cm fill the 1.2 m: the last ends at x =
        // 0.5998. A coarse form skips the loop and gets one slab of the same height instead.
        for (int i = 0; i < 7 && !f.Coarse; i++) f.Box((-0.6 + i * 0.1833, 0.12, -0.4), (-0.5 + i * 0.1833, 0.142, 0.4), 0.003);
        if (f.Coarse) f.Box((-0.6, 0.12, -0.4), (0.6, 0.142, 0.4), 0);
    }

    public static void Bricks(Form f)
    {
        Pallet(f);
        f.Use(BrickRed).Box((-0.54, 0.142, -0.36), (0.54, 1.02, 0.36), 0.008).Use(WarningLabel);
        // The straps stand 4 mm proud of the sides and 5 mm of the top, so that their faces do not
        // coincide with the bricks' and flicker.
        foreach (double x in new[] { -0.28, 0.28 }) f.Box((x - 0.01, 0.1, -0.364), (x + 0.01, 1.025, 0.364), 0);
    }

    public static void Sacks(Form f)
    {
        Pallet(f);
        for (int layer = 0; layer < 5; layer++)
            for (int i = 0; i < 4; i++)
            {
                // Integer division makes i / 2 the row, and i % 2 is the column: i = 3 gives x =
                // 0.02 and z = 0.01. Layers are 12.5 cm apart for sacks 12.2 cm thick, which
                // leaves a gap of 3 mm.
                double x = i % 2 * 0.58 - 0.56, z = i / 2 * 0.39 - 0.38, y = 0.145 + layer * 0.125, shift = layer % 2 * 0.03;
                // The shade, from -12 to 4, comes from layer and index and not from chance, so it
                // is the same at each build. Layer 1, sack 2 gives 33 % 17 - 12 = 4.
                f.Use(PlasterCream.On(Engine.SurfaceKind.Cloth).Lighter((layer * 7 + i * 13) % 17 - 12))
                    .Box((x + shift, y, z), (x + 0.55 + shift, y + 0.122, z + 0.37), 0.045);
            }
    }

    /// <summary>
    /// The pairs are metres along the axis and radius. Radius 0 at both ends closes the drum; its
    /// lid at 0.865 lies 1.5 cm under the rim at 0.88.
    /// </summary>
    public static void Drum(Form f, Finish paint) =>
        f.Use(paint).Lathe((0, 0, 0), (0, 1, 0), 24, (0, 0), (0, 0.28), (0.02, 0.295), (0.28, 0.285), (0.30, 0.30), (0.32, 0.285),
            (0.57, 0.285), (0.59, 0.30), (0.61, 0.285), (0.86, 0.295), (0.88, 0.28), (0.865, 0.27), (0.865, 0)).Use(CabGrey)
            .Cylinder((0.17, 0.86, 0), (0.17, 0.89, 0), 0.035, 10);

    /// <summary>An open container for rubble, 3.4 m along x.</summary>
    public static void Skip(Form f)
    {
        f.Use(MarnockBlue);
        f.BothSides(() =>
        {
            f.Side(0.86, 0.90, 0.01, (-1.1, 0.12), (1.1, 0.12), (1.75, 1.35), (-1.75, 1.35))
                .Box((-1.82, 1.30, 0.86), (1.82, 1.40, 0.96), 0.015);
            foreach (double x in new[] { -0.9, 0, 0.9 }) f.Box((x - 0.05, 0.15, 0.90), (x + 0.05, 1.32, 0.95), 0.01);
            // The blue is put back last, since the grey would otherwise carry over to the end
            // walls.
            f.Use(CabGrey).Cylinder((0.6, 0.95, 0.9), (0.6, 0.95, 1.05), 0.04, 12).Cylinder((-0.6, 0.95, 0.9), (-0.6, 0.95, 1.05), 0.04, 12)
                .Use(MarnockBlue);
        });
        // The end walls lean to meet the slanted edges of the sides: 0.65 m out over 1.23 m up
        // makes about 27.8 degrees and a length of 1.39 m.
        foreach (double end in new[] { -1.0, 1.0 })
            f.Front(end * 1.80, end * 1.74, 0.005, (-0.9, 1.28), (0.9, 1.28), (0.9, 1.36), (-0.9, 1.36))
                .At((end * 1.1, 0.12, 0), () => f.Box((-0.02, 0, -0.88), (0.02, 1.39, 0.88), 0.004), pitch: end * -27.8);
        f.Box((-1.12, 0.08, -0.88), (1.12, 0.14, 0.88), 0.01).Use(Clod)
            .Top(0.7, 0.9, 0.16, (-1.3, -0.85), (1.3, -0.85), (1.3, 0.85), (-1.3, 0.85));
        f.Use(Concrete).At((0.3, 0.93, 0.1), () => f.Box((-0.35, -0.1, -0.25), (0.35, 0.12, 0.25), 0.03), yaw: 25, roll: 14)
            .At((-0.6, 0.9, -0.3), () => f.Box((-0.2, -0.1, -0.3), (0.25, 0.14, 0.2), 0.03), yaw: -50, pitch: 12);
    }

    public static void Toilet(Form f)
    {
        Finish shell = MarnockBlue.On(Engine.SurfaceKind.Plastic), pale = BrennarWhite.On(Engine.SurfaceKind.Plastic);
        f.Use(CabGrey).Box((-0.58, 0, -0.58), (0.58, 0.12, 0.58), 0.02).Use(shell).Box((-0.54, 0.1, -0.54), (0.54, 2.1, 0.54), 0.05);
        f.Use(pale).Box((-0.57, 2.08, -0.57), (0.57, 2.28, 0.57), 0.09).Cylinder((-0.3, 2.2, -0.35), (-0.3, 2.5, -0.35), 0.05, 10);
        // Door, sign and handle reach further out in turn, to z = 0.57, 0.578 and 0.61, so none is
        // buried in the one behind.
        f.Use(shell.Lighter(14)).Box((-0.40, 0.16, 0.52), (0.40, 2.02, 0.57), 0.02).Use(pale)
            .Box((-0.3, 1.62, 0.56), (0.3, 1.84, 0.578), 0.004).Use(Plastic).Box((0.26, 1.0, 0.56), (0.33, 1.14, 0.61), 0.01);
    }

    /// <summary>A wooden reel of cable, lying on its rim along z.</summary>
    public static void Reel(Form f) =>
        f.Use(WoodPale).Cylinder((0, 0.8, -0.42), (0, 0.8, -0.36), 0.8, 28, 0.01).Cylinder((0, 0.8, 0.36), (0, 0.8, 0.42), 0.8, 28, 0.01)
            .Use(Rubber).Lathe((0, 0.8, -0.36), (0, 0.8, 0.36), 24, (0, 0.5), (0, 0.6), (0.1, 0.63), (0.2, 0.6), (0.3, 0.63), (0.4, 0.6),
                (0.5, 0.63), (0.6, 0.6), (0.72, 0.62), (0.72, 0.5));

    public static void Bale(Form f)
    {
        f.Use(Straw);
        // The axis lies at 0.68, a little lower than the radius, so the bale sinks 2 to 3 cm into
        // the ground.
        if (f.Coarse) f.Cylinder((0, 0.68, -0.62), (0, 0.68, 0.62), 0.7, 16, 0);
        else
            f.Lathe((0, 0.68, -0.62), (0, 0.68, 0.62), 30, (0, 0), (0.02, 0.62), (0.08, 0.70), (0.4, 0.71), (0.84, 0.71), (1.16, 0.70),
                (1.22, 0.62), (1.24, 0));
    }

    /// <summary>A post that stands beside roads, its reflector towards x.</summary>
    public static void RoadPost(Form f) =>
        f.Use(BrennarWhite).Box((-0.05, -0.3, -0.06), (0.05, 0.98, 0.06), 0.02).Use(OstrinBlack)
            .Box((-0.054, 0.68, -0.064), (0.054, 0.88, 0.064), 0.004)
            .Use(WarningLabel).Box((-0.058, 0.72, -0.02), (0.058, 0.84, 0.02), 0);

    /// <summary>A pole of a power line, whose wires hang at 8.3 m, 0.7 m apart along z.</summary>
    public static void PowerPole(Form f)
    {
        f.Use(WoodDark).Cone((0, -0.5, 0), (0, 8.7, 0), 0.15, 0.10, 10, 0).Box((-0.06, 7.95, -0.95), (0.06, 8.09, 0.95), 0.01);
        f.Use(BrennarWhite);
        // The middle insulator stands on the tip of the pole, the outer two on the arm.
        foreach (double z in new[] { -0.7, 0, 0.7 }) f.Cylinder((0, z == 0 ? 8.65 : 8.08, z), (0, z == 0 ? 8.85 : 8.3, z), 0.05, 10, 0.02);
    }

    public static void Manhole(Form f)
    {
        f.Use(WetConcrete).Cylinder((0, -0.1, 0), (0, 0.004, 0), 0.40, 28, 0).Use(GullyIron)
            .Cylinder((0, -0.09, 0), (0, 0.010, 0), 0.33, 28, 0.003);
        if (f.Coarse) return;
        f.Use(WornSteel.On(SurfaceKind.Plastic));
        // The test keeps the studs within the round lid: 3 and 1 give 10 and are drawn, 3 and 2
        // give 13 and are not.
        for (int i = -3; i <= 3; i++)
            for (int j = -3; j <= 3; j++)
                if (i * i + j * j < 11)
                    f.Box((i * 0.085 - 0.028, 0.008, j * 0.085 - 0.028), (i * 0.085 + 0.028, 0.015, j * 0.085 + 0.028), 0.002);
    }

    /// <summary>Numbers painted on the ground in a row along z, to be read by whoever looks along x.</summary>
    /// <param name="from">The first number.</param>
    public static void Numbers(Form f, int count, double first, double step, double at, int from = 1)
    {
        // The matrix lays the letters flat: their x goes to z, their y to x times this factor,
        // their z upwards. A height of 0.9 m so covers 1.8 m of ground.
        const float DrawnOut = 2;   // they are seen from far away
        f.Use(RoadMarking);
        for (int i = 0; i < count; i++)
            f.Within(new(0, 0, 1, 0, DrawnOut, 0, 0, 0, 0, 1, 0, 0, (float)at, 0.014f, (float)(first + i * step), 1),
                () => f.Letters($"{i + from}", 0.9, slant: 0, centred: true, SignFace.Road));
    }

    /// <summary>A sagging wire, one metre long: to be stretched from pole to pole along x.</summary>
    public static void Wire(Form f) =>
        f.Use(Plastic).Tube(0.014, 0, [.. Enumerable.Range(0, 9).Select(i => (Point)(i / 8.0, -3.6 * i / 8.0 * (1 - i / 8.0), 0))]);
}
