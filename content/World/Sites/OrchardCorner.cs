/*
 * Builds the same orchard at two times of its life: Build shows it with the walnut just planted,
 * BelowTheWalnut with the tree grown up and a feast under it. Both start from the same ground,
 * take the walnut's place from the caller, and share the summer house, the swing and the gate.
 * Each helper draws round its own origin, and the nested At calls give it place, yaw and scale, so
 * measures inside a helper are local metres. Nothing is kept between calls but constants and two
 * tree habits. Whatever moves or reacts is tied to seconds of the film, which must stay in step
 * with each other.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Hedda's orchard with its new walnut. The street lies towards +z.</summary>
internal static class OrchardCorner
{
    /// <summary>
    /// Only the ring, the stakes, the tree, Hedda with her water and the scene with the moles go by
    /// the walnut. All the rest stands at fixed metres, so another place for the walnut must be
    /// checked against the table, the path and the old tree.
    /// </summary>
    public static void Build(Form f, Point walnut)
    {
        Grounds.Orchard(f);
        f.At(walnut, () =>
        {
            Gardening.Ring(f, 1.15, 2);
            Stakes(f);
        });
        Gardening.Tree(f, walnut, 3, young);
        f.At((walnut.X + 2.06, 0, walnut.Z + 0.94), () => Figures.Water(f, Figures.Hedda), yaw: -106);
        Table(f);
        // Two staggered columns: x is 7, 7.5, 7, 7.5 while z runs from -8.6 to -4.55. The number
        // also picks the colour, and Beehive has four. The lambda captures i, which all rounds
        // share, so this relies on At running it at once.
        for (int i = 0; i < 4; i++) f.At((7 + i % 2 * 0.5, 0, -8.6 + i * 1.35), () => Beehive(f, i), yaw: -70 + i * 7);
        f.At((8.8, 0, -4), () => Gardening.Border(f, 3.4, 0.9, 3), yaw: 90);
        f.At((0.7, 0, -5), () => SummerHouse(f));
        f.At((-8.4, 0, -1.6), () => OldTree(f)); // the walnut stands before nothing
        Harvest(f);
        Gate(f);
        MoleBelow(f, walnut);
    }

    /// <summary>That's a hole, too. What somebody gets on his helmet there was meant for the tree. His child has learnt from it.</summary>
    private static void MoleBelow(Form f, Point walnut)
    {
        // One chain of events: the first mole has 3.2 and 5.1, the dog jumps aside from 3.7 to
        // 4.15, the child changes its pose at 5.4, and the small mole follows with 5.6 and 6.4.
        // The later times are derived from these, so shift the constants and not the single calls.
        const double Digs = 3.2, Opens = 5.1, Follows = 5.6, Hops = 0.45; // seconds of the film
        f.At((walnut.X + 0.72, 0.05, walnut.Z + 0.55), () => Surprises.MoleInRain(f, Digs, Opens), yaw: 8, scale: 1.5)
            .At((walnut.X + 1.14, 0.05, walnut.Z + 1.04), () => Surprises.MoleInRain(f, Follows, Follows + 0.8), yaw: 14, scale: 0.9);
        Point sat = (walnut.X - 1.85, 0.05, walnut.Z + 0.5), safe = (walnut.X - 2.4, 0.05, walnut.Z + 0.3);
        // The dog is modelled at the origin because the motion supplies its place. It goes from
        // 1.85 m to 2.4 m on the -x side of the walnut, away from the mole, which comes up on the
        // +x side.
        f.Moving(Motions.Sliding(Digs + 0.5, Digs + 0.5 + Hops, Motions.Thrown(sat, safe, 0.35)), static dog =>
            dog.At((0, 0, 0), () => LittleThings.Dog(dog, ShopBrown), yaw: 105));
        // Both poses get the number 6, so that it stays the same child before and after.
        f.At((walnut.X - 1.35, 0.05, walnut.Z - 1.15), () => Surprises.Reacts(f, Opens + 0.3, static calm => Figures.WatchingChild(calm, 6),
            static laughs => Figures.CheeringChild(laughs, 6)), yaw: 30);
    }

    /// <summary>Metres to the top of the walnut when everybody meets below it, and to its lowest boughs.</summary>
    private const double Grown = 11.5, Boughs = 3.7;

    /// <summary>
    /// When the walnut has grown: it carries a swing and lanterns over one long table, and the first excavator of all has a place in its
    /// shade.
    /// </summary>
    public static void BelowTheWalnut(Form f, Point walnut)
    {
        Grounds.Orchard(f);
        f.At(walnut, () =>
        {
            // Solid hands back the form, so the trunk's block of 0.9 by 0.9 m, 3 m high, is set in
            // the same call. A coarse form gets a tenth of the count, 260 for 2600.
            Trees.Broad(f.Solid((-0.45, 0, -0.45), (0.45, 3, 0.45)), 7, Grown, f.Coarse ? 260 : 2600, old);
            // This bough is made for the swing on the next line. Halfway between its last two
            // points lies (3.3, 3.75, 0.7), and the swing hangs at (3.3, 3.7, 0.7), within the
            // wood. Change one and the other must follow, or the ropes end in the air.
            f.Use(Bark).Limb(8, ((0, Boughs - 1, 0), 0.24), ((2.2, Boughs - 0.2, 0.5), 0.13), ((4.4, Boughs + 0.3, 0.9), 0.04));
            f.At((3.3, Boughs, 0.7), () => Swing(f, Boughs, 6), yaw: 20);
            Lanterns(f);
            Gardening.Ring(f, 1.3, 2);
        });
        // The big mole below gets Greets as its second time, and Hedda and the whole table answer
        // together at Waves, 11.55. The two smaller moles are there before that, from 10.4 and
        // 10.6.
        const double Greets = 11.2, Waves = Greets + 0.35; // seconds of the film
        f.At((-7.4, 0, walnut.Z + 4), () => Surprises.Reacts(f, Waves, // she has the first word
            static talks => talks.At((0, 0, 0), () => Figures.Talk(talks, Figures.Hedda), yaw: 78),
            static waves => waves.At((0, 0, 0), () => Figures.Cheer(waves, Figures.Hedda), yaw: 50)));
        // The table and Hedda follow the walnut in z only; their x is fixed. She stands at -7.4,
        // just beyond the -6.5 given for the feast.
        f.At((0, 0, walnut.Z + 4), () => LongTable.Feast(f, -6.5, 5.6, Waves));
        f.At((7, 0, -3.2), () => ShowPieces.Build(f, KrMachine.MachineID.Kobbin_E05_CompactExcavator), yaw: -60);
        f.At((-3.4, 0, -6.6), () => SummerHouse(f));
        // From the rose arch at x = 3.2 to the summer house. Its step reaches to z = -6.6 + 2.1 +
        // 0.4 = -4.1, and the path ends at -4.2, just beneath it. A summer house that moves needs
        // a new last point here.
        Gardening.Path(f, Clinker, 1.1, (3.2, 11.6), (3, 9), (1, 7.6), (-2.4, 6.8), (-8.6, 5.4), (-7, -1), (-3.4, -4.2));
        foreach (var (x, z) in new[] { (-8.6, 7.0), (8.8, 6.6) })
        {
            f.At((x, 0, z), () => Lights.Post(f, 3.2));
            // The far end is at 3.2, the height given to the post. The near end leans a tenth of x
            // to the post's side, -0.86 or 0.88 m from the trunk, so the two strings don't start
            // at one point.
            Lights.Festoon(f, (walnut.X + x * 0.1, Boughs, walnut.Z + 0.6), (x, 3.2, z), 0.5);
        }
        f.At((1.6, 0, 7.9), () => Figures.RunningChild(f, 1), yaw: -80).At((2.9, 0, 7.5), () => Figures.RunningChild(f, 4), yaw: -80)
            .At((-8.8, 0, 3), () => LittleThings.Dog(f, ShopBrown), yaw: 60);
        f.At((-1.5, 0, 8.1), () => Surprises.Mole(f, 9.9, Greets), yaw: -4, scale: 2.1);
        foreach (var (x, z, at) in new[] { (-3.1, 8.4, 10.4), (0, 8.5, 10.6) }) // a family now
            f.At((x, 0, z), () => Surprises.Mole(f, at), yaw: -6, scale: 1.2);
        f.At((-1.5, 0, 10.2), () => Lights.Flood(f, 0.8, 2)); // on them
        Gardening.FlowerMeadow(f, (5, 8.4), (10, 11), 3);
        Gardening.FlowerMeadow(f, (-10, 8), (0, 11), 5);
        Gate(f);
    }

    /// <summary>
    /// A changed copy; the oak itself stays as it is. Boughs = 22 sets the habit's own member and
    /// has nothing to do with the constant Boughs above, which is in metres.
    /// </summary>
    private static readonly Plants.Habit old = Plants.Habit.Oak with
    {
        Leaf = LeafLime.Lighter(-12), Bark = GreyBark, Stem = 0.32f, Breadth = 1.02f, Boughs = 22, Stout = 0.036f, Unruly = 0.3f,
    };

    /// <summary>Of paper, below its crown.</summary>
    private static void Lanterns(Form f)
    {
        const int Count = 11;
        // Each lantern is 2.4 radians, about 137.5 degrees, further round than the last and 0.29 m
        // further out, from 1.4 to 4.3 m, so they spread in a spiral without forming rows. The
        // cords repeat 0.5, 0.85 and 1.2 m, which puts their lower ends at 3.7, 3.35 and 3 m above
        // the ground.
        for (int i = 0; i < Count; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            double away = 1.4 + i * 0.29, cord = 0.5 + i % 3 * 0.35;
            f.At((away * cos, Boughs + 0.5, away * sin), () => f.Use(FrameDark).Beam((0, 0, 0), (0, -cord, 0), 0.012)
                .At((0, -cord, 0), () => Lights.Paper(f, i), scale: 1.4));
        }
    }

    /// <summary>Its first leaves are lighter than those of any old tree.</summary>
    private static readonly Plants.Habit young = Plants.Habit.Lime with { Leaf = LeafLime, Breadth = 0.66f };

    /// <summary>Two stakes and a strap, until it can stand by itself.</summary>
    private static void Stakes(Form f)
    {
        foreach (double x in new[] { -0.45, 0.45 }) f.Use(WoodPale).Block((x - 0.035, 0, -0.035), (x + 0.035, 1.35, 0.035));
        // At x = 0 the strap crosses the stem, so this must be drawn in the walnut's own frame.
        f.Use(Strap).Beam((-0.45, 1.2, 0), (0.45, 1.2, 0), 0.03, 0.05);
    }

    /// <summary>Under lamps between two old trees, beside the path through the flowers: one guest and cake.</summary>
    private static void Table(Form f)
    {
        Gardening.Terrace(f, Clinker, (4.4, 0, -0.6), 2, 1.2);
        // The same centre as the terrace, and 0.06 m up, to stand on its paving. Guests and candle
        // are placed within this frame and move with the table.
        f.At((4.4, 0.06, -0.6), () =>
        {
            LittleThings.PicnicTable(f);
            f.At((-0.5, 0, -0.72), () => Figures.Sit(f, 13)).At((0.5, 0, -0.72), () => Figures.Sit(f, 15))
                .At((0.1, 0, 0.72), () => Figures.SittingChild(f, 3), yaw: 180);
            f.At((0.5, 0.77, 0), () => Lights.Candle(f));
        });
        f.At((7.4, 0, 2), () => Lights.Post(f));
        // These strings and the bunting start above the front corner of the summer house, which
        // Build puts at (0.7, 0, -5): 0.7 + 1.6 gives x = 2.3, and -3.2 is just behind the edge of
        // the porch. They don't follow if it is moved.
        Lights.Festoon(f, (2.3, 2.75, -3.2), (7.4, 3.3, 2), 0.6);
        Lights.Festoon(f, (2.3, 2.75, -3.2), (10.8, 2.6, -5.4), 0.6);
        LittleThings.Bunting(f, (2.3, 2.6, -3), (10.8, 2.5, -5.2), 0.4);
        Lights.Festoon(f, (7.4, 3.3, 2), (10.8, 2.6, -0.4), 0.3);
        Gardening.Path(f, Clinker, 1.1, (3.2, 11.6), (2.7, 8), (1.2, 4.2), (1.3, 0), (0.7, -2.6));
        Gardening.FlowerMeadow(f, (3, 2.2), (10, 10.4), 3);
        // Sown several times over the same patch with another number each time, 4 to 7 here and 9
        // to 11 on the other side. The strip from x = 0.3 to 2.8 stays free for the path.
        for (int i = 0; i < 4; i++) Gardening.FlowerMeadow(f, (-2.6, 1.9), (0.3, 8), i + 4);
        for (int i = 0; i < 3; i++) Gardening.FlowerMeadow(f, (2.8, 2.1), (7, 5), i + 9);
        // Tufts along both edges of the path. The number for each comes from its place, so it
        // differs from tuft to tuft yet is the same at every build: (0.05, 3.1) gives 1.55 + 21.7,
        // cut to 23.
        foreach (var (x, z) in new[] { (0.05, 3.1), (-0.8, 2.5), (0, 2), (-0.9, 1.4), (0.05, 0.9), (-0.9, 0.3), (0, -0.2), (-0.8, -0.9),
            (-0.2, -1.3), (2.4, 2.9), (2.3, 2.2), (2.4, 1.5) })
            f.At((x, 0, z), () =>
                Plants.Undergrowth.Turf(f, (int)(31 * x + 7 * z), f.Coarse ? 20 : 160, GrassBlade, GrassDry), yaw: 80 * z);
    }

    /// <summary>Painted blue, with a porch from which one sees the whole orchard.</summary>
    private static void SummerHouse(Form f)
    {
        // Depths along z, with the door side towards +z: the room reaches from Back to Front, the
        // open porch from there to Porch. Eaves and Ridge are measured from the ground, not from
        // the floor.
        const double Half = 1.6, Back = -1.5, Front = 0.9, Porch = 2.1, Eaves = 2.3, Ridge = 3.5, Floor = 0.22;
        Finish wall = CraneBlue.Lighter(26).On(Engine.SurfaceKind.Wood);
        f.Use(Larch).SolidBlock((-Half - 0.2, 0, Back - 0.1), (Half + 0.2, Floor, Porch))
            .Block((-0.7, 0, Porch), (0.7, Floor / 2, Porch + 0.4));
        f.Use(wall).SolidBlock((-Half, Floor, Back), (Half, Eaves, Front)).Side(Back, Front, 0, (-Half, Eaves), (Half, Eaves), (0, Ridge));
        foreach (int side in new[] { -1, 1 })
        {
            f.Use(FrameWhite).SolidBlock((side * Half - 0.05, Floor, Porch - 0.15), (side * Half + 0.05, Eaves, Porch - 0.05))
                .Beam((side * Half, 0.95, Front), (side * Half, 0.95, Porch - 0.1), 0.06)
                .Beam((side * Half, 0.95, Porch - 0.1), (side * 0.75, 0.95, Porch - 0.1), 0.06);
            // One half of the roof, 0.35 m wider than the wall. The underside falls 1.44 m over
            // 1.95 m, so above the wall at 1.6 m it is at about 2.34, just clear of the Eaves at
            // 2.3. A lower edge or a smaller overhang would let the wall come through.
            f.Use(TileRed).Side(Back - 0.25, Porch + 0.15, 0, (0, Ridge + 0.02), (side * (Half + 0.35), Eaves - 0.22),
                (side * (Half + 0.35), Eaves - 0.1), (0, Ridge + 0.16));
            f.At((side * 1.1, 0, Front), () => CottageWindow(f, 0.68));
            f.Use(FrameWhite);
            for (double z = Front + 0.12; z < Porch - 0.15; z += 0.15) f.Beam((side * Half, Floor, z), (side * Half, 0.95, z), 0.03);
            // Starts outside the small post at 0.75, so the way in stays open between the two of
            // them, as wide as the step before it.
            for (double x = 0.82; x < Half; x += 0.15) f.Beam((side * x, Floor, Porch - 0.1), (side * x, 0.95, Porch - 0.1), 0.03);
            f.SolidBlock((side * 0.75 - 0.04, Floor, Porch - 0.14), (side * 0.75 + 0.04, 1.05, Porch - 0.06));
        }
        f.At((0, Floor, Front), () => CottageDoor(f));
        f.Use(FrameWhite).Beam((-Half, Eaves - 0.05, Porch - 0.1), (Half, Eaves - 0.05, Porch - 0.1), 0.1);
        // A window faces +z in its own frame, hence 90 and -90 degrees for the side walls and 180
        // for the back. It is placed at height 0 because its sill counts from the ground, whereas
        // the door is lifted onto the floor.
        foreach (var (x, z, yaw) in new[] { (Half, -0.3, 90), (0, Back, 180), (-Half, -0.3, -90) })
            f.At((x, 0, z), () => CottageWindow(f, 0.9), yaw: yaw);
        Climber(f, (Half + 0.05, 0, Porch - 0.1), Eaves);
        f.At((0, Eaves, Porch - 0.6), () => Lights.Hanging(f, 0.1));
        f.At((-1.05, Floor, Front + 0.45), () => LittleThings.Crate(f, ShopRed), yaw: 8);
        foreach (int side in new[] { -1, 1 }) f.At((side < 0 ? -1.7 : 0.9, 0, Porch + 0.3), () => Gardening.Border(f, 0.8, 0.5, side + 4));
    }

    /// <summary>Two panels below four panes, and a knob of brass.</summary>
    private static void CottageDoor(Form f)
    {
        const double Half = 0.4, High = 1.92, Rail = 0.09, Middle = 0.95;
        Finish paint = ShopRed.Lighter(16).On(Engine.SurfaceKind.Wood);
        f.Use(FrameWhite).Box((-Half - 0.08, 0, 0), (Half + 0.08, High + 0.09, 0.03), 0).Use(paint.Lighter(-18))
            .Box((-Half, 0, 0), (Half, High, 0.04), 0).Use(WindowInUse.Lighter(56))
            .Sheet(Rail - Half, Middle + Rail, Half - Rail, High - Rail, 0.045).Use(paint);
        // Three rails, then three uprights. The middle upright stops at the middle rail, which
        // leaves two panels below and the glass above free for the white bars. Frame, leaf, glass
        // and rails each end at a depth of their own, 0.03, 0.04, 0.045 and 0.07, so no two faces
        // coincide.
        foreach (double y in new[] { 0, Middle, High - Rail }) f.Box((-Half, y, 0.04), (Half, y + Rail, 0.07), 0);
        foreach (var (x, top) in new[] { (-Half, High), (-Rail / 2, Middle), (Half - Rail, High) })
            f.Box((x, 0, 0.04), (x + Rail, top, 0.07), 0);
        f.Use(FrameWhite).Box((-0.015, Middle + Rail, 0.04), (0.015, High - Rail, 0.06), 0)
            .Box((Rail - Half, 1.42, 0.04), (Half - Rail, 1.45, 0.06), 0).Use(SignGold.On(Engine.SurfaceKind.Steel) with { Glow = 0 })
            .Cylinder((Half - 0.05, Middle + 0.05, 0.07), (Half - 0.05, Middle + 0.05, 0.13), 0.028, 10, 0.01);
    }

    /// <summary>Two sashes before curtains, and a box of flowers.</summary>
    private static void CottageWindow(Form f, double width)
    {
        const double Sill = 1.08, Head = 1.98;
        double half = width / 2;
        f.Use(FrameWhite).Box((-half - 0.05, Sill - 0.05, 0), (half + 0.05, Head + 0.05, 0.03), 0).Use(WindowInUse.Lighter(56))
            .Sheet(-half, Sill, half, Head, 0.035);
        foreach (int side in new[] { -1, 1 })
        {
            // Factors of half the width, mirrored by side: at the top a curtain reaches to 0.2 of
            // it from the middle, near the sill only to 0.62, as if tied back. Its depth of 0.038
            // lies between the pane at 0.035 and the front of the bars.
            Flat[] curtain = [(side * half, Head), (side * half, Sill + 0.12), (side * half * 0.62, Sill + 0.2), (side * half * 0.2, Head)];
            f.Use(Linen.Lighter(18)).Face(0.038, false, curtain);
        }
        f.Use(FrameWhite).Box((-0.02, Sill, 0.03), (0.02, Head, 0.06), 0).Box((-half, 1.6, 0.03), (half, 1.64, 0.06), 0)
            .Use(Larch).Box((-half, Sill - 0.24, 0.03), (half, Sill - 0.06, 0.2), 0);
        for (int i = 0; i < 3; i++) f.At(((i - 1) * half * 0.62, Sill - 0.12, 0.13), () =>
            Plants.Undergrowth.Bush(f, i + 7, 0.34, 0.28, f.Coarse ? 3 : 16, i == 1 ? FlowerWhite : BlossomRose));
    }

    /// <summary>A rose that has climbed up a post and along the eaves.</summary>
    private static void Climber(Form f, Point foot, double high)
    {
        for (int i = 0; i < 9; i++)
        {
            // The first five bushes climb the post in steps of a fifth of its height, the other
            // four go along the eaves, 0.36 m apart. They go towards -x only, so the foot belongs
            // at a post on the +x side.
            bool isUp = i < 5;
            f.At((foot.X - (isUp ? 0 : (i - 4) * 0.36), isUp ? i * high / 5 : high - 0.25, foot.Z + 0.06), () =>
            {
                Plants.Undergrowth.Bush(f, i, 0.5, 0.6, f.Coarse ? 4 : 26, LeafOak);
                // A little larger than the leaves, so that the blossoms show outside them. A
                // coarse form has the leaves alone.
                if (!f.Coarse) Plants.Undergrowth.Bush(f, i + 30, 0.56, 0.64, 10, i % 3 == 0 ? BlossomPale : BlossomRose);
            });
        }
    }

    /// <summary>The oldest tree: full of apples, and with a swing.</summary>
    private static void OldTree(Form f)
    {
        const double High = 5.8, Bough = 2.5, Out = 1.7, Turn = 30;
        Gardening.Tree(f, (0, 0, 0), High, Plants.Habit.Apple with { Stem = 0.38f });
        Gardening.Windfall(f, 2.2, 3);
        // Nothing is moved here, only turned, so that bough and swing keep together. The swing
        // hangs from the bough's second point, (Out, Bough).
        f.At((0, 0, 0), () =>
        {
            f.Use(Bark).Limb(8, ((0, Bough - 0.5, 0), 0.12), ((Out, Bough, 0), 0.07), ((Out + 0.9, Bough + 0.3, 0), 0.015));
            f.At((Out, Bough, 0), () => Swing(f, Bough, 0));
        }, yaw: Turn);
    }

    /// <summary>A board on two ropes below a bough.</summary>
    private static void Swing(Form f, double bough, int child) => Playground.Hang(f, bough - 0.42, child, seat =>
    {
        // Measured from the board upwards. Callers must place the swing at the same height they
        // pass as bough; then the board hangs 0.42 m above the ground, on ropes that reach just up
        // to the bough: 2.08 m for a bough at 2.5.
        foreach (double x in new[] { -0.24, 0.24 }) seat.Use(Linen).Beam((x, bough - 0.42, 0), (x, 0.03, 0), 0.025);
        seat.Use(ShopRed).Block((-0.3, 0, -0.1), (0.3, 0.04, 0.1));
    });

    /// <summary>Crates wait beside the summer house, far from the swing.</summary>
    private static void Harvest(Form f)
    {
        // The third crate stands on the other two: its place is the middle between theirs, 0.25 m
        // up.
        f.At((-2.7, 0, -3.6), () => LittleThings.Crate(f, ShopRed), yaw: 12)
            .At((-2.1, 0, -3.8), () => LittleThings.Crate(f, Mustard), yaw: -20)
            .At((-2.4, 0.25, -3.7), () => LittleThings.Crate(f, ShopRed), yaw: 4);
        f.At((-7, 0, 1.3), () =>
        {
            LittleThings.Wheelbarrow(f, ShopGreen);
            f.At((0, 0, -1.05), () => Figures.Work(f, 10));
        }, yaw: 130);
    }

    /// <summary>
    /// The front of the orchard in both scenes: a rose arch centred in the opening from Left to
    /// Right, and the fence from there towards +x. The paths start at x = 3.2, the middle of the
    /// arch, so all three must move together.
    /// </summary>
    private static void Gate(Form f)
    {
        const double Front = 11.9, Left = 2.1, Right = 4.3;
        // This 11.9 is the x at which the fence ends, not Front, though the number is the same.
        f.At((Right, 0, Front), () => Props.PicketFence(f, 11.9 - Right))
            .At((3.2, 0, Front), () => Gardening.RoseArch(f, (Right - Left) / 2));
        f.At((5, 0, Front - 0.9), () => Gardening.Border(f, 6, 1, 9));
        f.At((5, 0, Front + 0.4), () => LittleThings.Letterbox(f, ShopRed), yaw: 90).At((5.2, 0, 8.4), () => Lights.Low(f))
            .At((2.2, 0, 6.6), () => Lights.Low(f));
    }

    /// <summary>
    /// Two boxes on legs under a lid, with the slot on the +z side. The number must be from 0 to 3,
    /// since it is the index of the colour; any other throws.
    /// </summary>
    private static void Beehive(Form f, int number)
    {
        Finish[] colours = [ShopBlue, Mustard, WoodWhite, ShopRed];
        f.Use(WoodDark).Block((-0.26, 0, -0.2), (-0.2, 0.3, 0.24)).Block((0.2, 0, -0.2), (0.26, 0.3, 0.24));
        f.Use(colours[number]).SolidBlock((-0.26, 0.3, -0.24), (0.26, 0.62, 0.24)).Block((-0.26, 0.64, -0.24), (0.26, 0.92, 0.24));
        f.Use(OstrinBlack).Block((-0.14, 0.34, 0.22), (0.14, 0.37, 0.25)).Use(Zinc).Block((-0.31, 0.92, -0.29), (0.31, 0.98, 0.29));
    }
}
