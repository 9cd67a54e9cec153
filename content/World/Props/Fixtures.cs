/*
 * Builds large and small pieces for harbour, ironworks and market from simple solids, each public
 * method on its own. Pieces are placed by fixed coordinates in metres and meet only because their
 * numbers agree, so a change to one needs a look at its neighbours. Stall is the one with helpers:
 * Boards dresses the counter and Crate fills it. Where f.Coarse is set, the small parts of wall
 * and stall are left out or become plain blocks.
 */
using Kr.Content.World.Buildings;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>What belongs to the harbour, the ironworks and the markets. The front looks along +z.</summary>
internal static class Fixtures
{
    /// <summary>25 m of harbour wall along x; it covers the 2.5 m in which the ground falls to the bed.</summary>
    public static void QuayWall(Form f)
    {
        f.Use(WetConcrete).Block((0, -8, 0), (25, -0.6, 2.6)).Use(WetConcrete.Lighter(16)).SolidBlock((0, -0.6, -0.2), (25, 0.14, 2.8));
        // Twenty strips, the last from 24.25 to 24.85. The gap of 0.65 between them also holds
        // across the joint to a further 25 m of wall.
        for (double x = 0.5; x < 25 && !f.Coarse; x += 1.25) f.Use(Rust).Block((x, -8, 2.6), (x + 0.6, -0.6, 2.78));
        // Three posts, at 4, 12.33 and 20.66; the bollard 2 m beyond each still falls within the
        // section.
        for (double x = 4; x < 25; x += 8.33)
        {
            f.Use(WoodDark).Block((x - 0.2, -6, 2.8), (x + 0.2, 0, 3.15));
            if (!f.Coarse)
                f.Use(OstrinBlack)
                    .Lathe((x + 2, 0.14, 2.1), (x + 2, 1, 2.1), 12, (0, 0.3), (0.08, 0.18), (0.4, 0.17), (0.5, 0.3), (0.6, 0));
        }
    }

    /// <summary>A blast furnace in its scaffold, with three stoves and the incline that feeds it.</summary>
    public static void Furnace(Form f)
    {
        Landmarks.Tower(f.Use(Rust), 8, (-1, 7), (12, 8), (36, 4.5), (42, 2.5), (48, 2.5));
        // Four storeys of 11 m: each has a platform at its top, and a post and a brace on each
        // side of the square.
        for (int y = 0; y < 44; y += 11)
            f.Use(FrameDark).Block((-9, y + 10.7, -9), (9, y + 11, 9))
                .Around(Form.Oblong(17, 17), (length, _) => f.Beam((0, 0, 0), (0, 11, 0), 0.8).Beam((0, 0, 0), (length, 11, 0), 0.4), y);
        // Two pipes, mirrored, rise from the top and meet at (0, 61, 0), where the wide one
        // begins. That one comes down to 18, inside the vessel that reaches up to 22, so no open
        // end shows.
        f.Use(Rust).BothSides(() => f.Tube(0.9, 3, (0, 42, 2.5), (0, 44, 5), (0, 58, 5), (0, 61, 0)))
            .Tube(1.3, 4, (0, 61, 0), (-6, 61, 0), (-24, 28, 0), (-24, 18, 0)).Cone((-24, 0, 0), (-24, 22, 0), 3, 4.6, 20, 0);
        for (int i = 0; i < 3; i++)
            f.At((19 + i * 10, 0, 0), () => Landmarks.Tower(f.Use(RawConcrete), 4, (-1, 4.2), (30, 4.2), (32.5, 3.4), (34, 1.5)));
        f.Use(Rust).Tube(1.1, 2, (6, 14, 3), (12, 14, 6), (42, 14, 6), (42, 0, 6));
        Industry.Lattice(f.Use(FrameDark), (0, 0, -44), (0, 46, -4), 3.2);
    }

    /// <summary>A market stall of 4 m with crates under its awning.</summary>
    public static void Stall(Form f, Finish stripes, bool isLit = false)
    {
        f.Stands("Stall", (-1.9, 0, 0), (1.9, 1.9, 1.2));
        // Eight strips of 0.5 cover x from -2 to 2, striped cloth and sailcloth by turns.
        for (int i = 0; i < 8; i++)
            f.Use(Awning(i % 2 == 0 ? stripes : Sailcloth))
                .Front(i * 0.5 - 2, i * 0.5 - 1.5, 0, (-1.4, 2.1), (0, 2.8), (1.6, 2), (1.6, 2.25), (0, 2.86), (-1.4, 2.2));
        f.Use(Larch).SolidBlock((-1.8, 0, 0), (1.8, 0.8, 1));
        foreach (double x in new[] { -1.9, 1.9 }) f.BothSides(() => f.Use(FrameSilver).Beam((x, 0, 1.2), (x, 2.2, 1.2), 0.05));
        Finish[] goods = [ShopRed, Moss, Mustard, PipeOrange];
        // Crates are 0.52 wide and 0.58 apart, from -1.72 to 1.7, and so stay on the counter.
        // Goods repeat after four, but the index is also the seed, so the heaps differ.
        for (int i = 0; i < 6; i++)
            f.At((i * 0.58 - 1.46, 0.84, 0.5), () => Crate(f, goods[i % 4], i), roll: 9);   // tilted towards the customers
        if (!f.Coarse) Boards(f);

        Finish Awning(Finish cloth) => isLit ? Finishing.Lights.Through(cloth) : cloth.On(Engine.SurfaceKind.Cloth);
    }

    /// <summary>What makes a counter of a box, and the scales over it.</summary>
    private static void Boards(Form f)
    {
        f.Use(Larch.Lighter(-22)).Block((-1.86, 0.74, 0.98), (1.86, 0.84, 1.06)).Block((-1.86, 0.1, 0.98), (1.86, 0.2, 1.04))
            .Use(WoodDark).Block((0.5, 0.25, 1), (1.5, 0.68, 1.05)).Use(SignWhite).Words("FRESH TODAY", (1, 0.42, 1.06), 0.12, 0.9);
        f.Use(BareSteel).Beam((-1.1, 2.2, 0.2), (-1.1, 1.72, 0.2), 0.02).Cylinder((-1.1, 1.5, 0.2), (-1.1, 1.54, 0.2), 0.16, 12, 0)
            .Box((-1.2, 1.6, 0.15), (-1, 1.78, 0.25), 0.02);   // scales
    }

    /// <summary>A shallow box of fruit or vegetables, heaped above its edge.</summary>
    private static void Crate(Form f, Finish goods, int seed)
    {
        const double Half = 0.26, Deep = 0.38, High = 0.12, Edge = 0.02, Size = 0.066;
        const int Rows = 5;
        Finish heap = goods.On(Engine.SurfaceKind.Earth);
        if (f.Coarse)
        {
            // From afar a single block stands for box and heap, 0.06 higher than the edge.
            f.Use(heap).Block((-Half, 0, -Deep), (Half, High + 0.06, Deep));
            return;
        }
        // A darker filling lies under the fruit, so that one does not see through the gaps to the
        // counter.
        f.Use(heap.Lighter(-30)).Block((-Half + Edge, 0, -Deep + Edge), (Half - Edge, High - 0.02, Deep - Edge)).Use(WoodPale);
        foreach (int side in new[] { -1, 1 })
            f.Block((side * Half - Edge / 2, 0, -Deep), (side * Half + Edge / 2, High, Deep))
                .Block((-Half, 0, side * Deep - Edge / 2), (Half, High, side * Deep + Edge / 2));
        var dice = new Dice(seed);
        for (int row = 0; row < Rows; row++)
            for (int i = 0; i < 4; i++)
            {
                // Every other row is shifted by 0.4 of a step, so that the fruit lies in the
                // hollows between its neighbours.
                double x = (i - 1.5 + row % 2 * 0.4 - 0.2) * 0.118, z = (row - Rows / 2) * 0.14;
                // The heap is highest along its middle row, by 0.05, and falls to nothing extra at
                // rows 0 and 4; the dice make it uneven.
                double y = High - 0.02 + 0.05 * (1 - Math.Abs(row - Rows / 2) / 2.0) + dice.Between(-0.01, 0.012);
                f.Use(heap.Lighter(dice.Next(34) - 14)).Lathe((x, y - Size, z), (x, y + Size, z), 5, (0, 0), (Size, Size),
                    (Size * 2, 0));
            }
    }
}
