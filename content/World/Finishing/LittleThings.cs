/*
 * Draws small things for gardens, feasts and water into a Form, in metres, with y upwards and
 * mostly from an origin on the ground. Use sets the finish for the shapes that follow it, so its
 * place in a chain matters. Larger things first name a box through Stands, often smaller than what
 * is drawn. Where f.Coarse is set, shapes get fewer sides or a method returns before its small
 * details, so these have to come last. TeaTable places a Kettle in a frame of its own, and
 * Balloons borrows its glow from Lights.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>What people leave about where they feel at home. Nothing of it stops a machine. The front looks along +z.</summary>
internal static class LittleThings
{
    /// <summary>A table with two benches in one piece, 1.8 m along x, laid for a meal.</summary>
    public static void PicnicTable(Form f, bool isLaid = true)
    {
        // The box covers the table top only; the benches lie outside it.
        f.Stands("Table", (-0.9, 0.3, -0.38), (0.9, 0.8, 0.38));
        f.Use(Larch);
        // Planks 0.17 wide every 0.19, which leaves gaps of 2 cm; the last ends at z = 0.36.
        for (int i = 0; i < 4; i++) f.Block((-0.9, 0.72, i * 0.19 - 0.38), (0.9, 0.76, i * 0.19 - 0.21));
        foreach (double z in new[] { -0.72, 0.72 }) f.Block((-0.9, 0.43, z - 0.14), (0.9, 0.47, z + 0.14));
        // Two trestles: legs that lean inwards to the top, and a bar across that carries both
        // benches.
        foreach (double x in new[] { -0.62, 0.62 })
            f.Beam((x, 0, -0.62), (x, 0.72, -0.18), 0.06, 0.1).Beam((x, 0, 0.62), (x, 0.72, 0.18), 0.06, 0.1)
                .Beam((x, 0.4, -0.8), (x, 0.4, 0.8), 0.05, 0.1);
        if (!isLaid || f.Coarse) return;
        // The cloth begins 2 mm above the planks, as faces at the same height would flicker. Its
        // upper side, 0.77, is where everything on the table stands.
        f.Use(ShopRed.On(Engine.SurfaceKind.Cloth)).Block((-0.55, 0.762, -0.39), (0.55, 0.77, 0.39));
        // A plate with a glass 0.17 beside it. The last glass ends at 0.35 + 0.17 + 0.03 = 0.55,
        // just at the edge of the cloth. The glass takes the tint of a lit window, but must not
        // shine like one, so its glow is put out.
        foreach (var (x, z) in new[] { (-0.35, 0.22), (0.3, 0.22), (-0.3, -0.22), (0.35, -0.22) })
            f.Use(FrameWhite).Cylinder((x, 0.77, z), (x, 0.785, z), 0.11, 12, 0).Use(WindowLit.Lighter(-40) with { Glow = 0 })
                .Cylinder((x + 0.17, 0.77, z), (x + 0.17, 0.87, z), 0.03, 8, 0);
        // Each pair of a Lathe is a distance along the axis in metres and the radius there; the
        // second point only gives the direction. A last radius of 0 closes the top.
        f.Use(MarnockBlue).Lathe((0, 0.77, 0), (0, 1, 0), 10, (0, 0.07), (0.12, 0.09), (0.2, 0.05), (0.24, 0.06), (0.24, 0));
        f.Use(Straw).Box((-0.14, 0.77, -0.06), (-0.4, 0.86, 0.06), 0.03);
    }

    /// <summary>Leans on nothing but its stand; along x.</summary>
    public static void Bicycle(Form f, Finish paint)
    {
        f.Stands("Bicycle", (-0.75, 0.05, -0.15), (0.75, 0.7, 0.15));
        // The radius of the tyre equals the height of the hub, so the wheel touches the ground.
        // The profile stops at 0.26 and leaves the middle open.
        foreach (double x in new[] { -0.48, 0.48 })
            f.Use(Rubber).Lathe((x, 0.3, -0.02), (x, 0.3, 0.02), 18, (0, 0.26), (0, 0.3), (0.04, 0.3), (0.04, 0.26));
        // The first tube runs from the rear hub round the frame and back; the others carry the
        // saddle and the handlebar, the latter up from the front hub.
        f.Use(paint).Tube(0.018, 0, (-0.48, 0.3, 0), (-0.1, 0.28, 0), (0.36, 0.72, 0), (-0.18, 0.7, 0), (-0.48, 0.3, 0))
            .Tube(0.018, 0, (-0.1, 0.28, 0), (-0.22, 0.84, 0)).Tube(0.018, 0, (0.48, 0.3, 0), (0.34, 0.9, 0));
        f.Use(OstrinBlack).Box((-0.34, 0.84, -0.06), (-0.1, 0.89, 0.06), 0.02)
            .Tube(0.014, 0, (0.28, 0.94, -0.24), (0.34, 0.92, 0), (0.28, 0.94, 0.24));
    }

    /// <summary>Coloured pennants on a line from one point to another.</summary>
    public static void Bunting(Form f, Point from, Point to, double sag = 0.5)
    {
        const double Each = 0.55, Drop = 0.5;
        Finish[] cloths = [ShopRed.Lighter(30), OstrinYellow, TrevaBlue, Linen, QuistGreen];
        // Measured level, without the difference in height. 6 m give 6 / 0.55 = 10 pennants of 0.6
        // m each. The least is two, which also keeps the shares below from being divided by zero.
        double length = Math.Sqrt(Math.Pow(to.X - from.X, 2) + Math.Pow(to.Z - from.Z, 2));
        int count = Math.Max(2, (int)(length / Each));
        for (int i = 0; i < count; i++)
        {
            // Cloth takes four fifths of each step, with its tip below the middle of that; the
            // line runs on through the gap to the next pennant.
            Point a = At((double)i / count), b = At((i + 0.8) / count), tip = At((i + 0.4) / count);
            tip = (tip.X, tip.Y - Drop, tip.Z);
            // A pane with one corner given twice is a triangle. The second has its corners the
            // other way round, for the back of the cloth.
            f.Use(FrameDark).Beam(a, At((i + 1.0) / count), 0.015).Use(cloths[i % cloths.Length].On(Engine.SurfaceKind.Cloth))
                .Pane(a, tip, tip, b).Pane(b, tip, tip, a);
        }

        // A parabola that is 0 at both ends and hangs by the whole sag in the middle: for 0.5 m, 4
        // * 0.5 * 0.5 * 0.5 = 0.5, and at a quarter of the way 0.375.
        Point At(double share) => (double.Lerp(from.X, to.X, share), double.Lerp(from.Y, to.Y, share) - 4 * sag * share * (1 - share),
            double.Lerp(from.Z, to.Z, share));
    }

    /// <summary>So many on their strings, which a hand holds 1.8 m below.</summary>
    /// <param name="areLit">True where they are seen at night, before lamps.</param>
    public static void Balloons(Form f, Point hand, int count, bool areLit = false)
    {
        Finish[] colours = [ShopRed.Lighter(50), OstrinYellow, TrevaBlue, QuistGreen, KobbinRaspberry, FrameWhite, MerchantOrange];
        for (int i = 0; i < count; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            // Together with a turn of 2.4 radians, about 137 degrees, the root spreads the
            // balloons evenly like the seeds of a sunflower, however many there are. The first is
            // right above the hand.
            double away = 0.19 * Math.Sqrt(i);
            // Outer balloons float lower, which rounds the bunch, and steps of 0.12 keep
            // neighbours apart. The fifth, i = 4, has away = 0.38 and floats 1.8 - 0.19 + 0.12 =
            // 1.73 above the hand.
            double x = hand.X + away * cos, y = hand.Y + 1.8 - away * 0.5 + i % 3 * 0.12, z = hand.Z + away * sin;
            // The 7 is the number of colours above and has to change with it.
            Finish colour = colours[i % 7];
            f.Use(FrameWhite).Beam(hand, (x, y, z), 0.006).Use(areLit ? Lights.Through(colour) : colour.On(SurfaceKind.Lacquer))
                .Lathe((x, y, z), (x, y + 1, z), f.Coarse ? 6 : 14, (0, 0.015), (0.06, 0.07), (0.16, 0.145), (0.27, 0.17), (0.37, 0.13),
                    (0.42, 0.06), (0.435, 0));
        }
    }

    /// <summary>Four metres of planks along x, its bow towards +x, on water or grass at y = 0.</summary>
    public static void RowingBoat(Form f, Finish paint)
    {
        const int Ribs = 12, Points = 9;
        const double Stern = -1.9, Bow = 2.1;
        // Twelve stretches need thirteen ribs. Each rib runs from one rim under the keel to the
        // other.
        Point[][] hull = [.. Enumerable.Range(0, Ribs + 1).Select(static i => Rib((double)i / Ribs, 1, 0))];
        // The inner skin is narrower and its floor is 5 cm higher, which gives the planks their
        // thickness. Its points run backwards, so that its faces look inwards.
        Point[][] inside = [.. Enumerable.Range(0, Ribs + 1).Select(static i => Rib((double)i / Ribs, 0.93, 0.05).Reverse().ToArray())];
        f.Use(paint).Loft(hull, (_, _) => paint).Loft(inside, static (_, _) => Larch);
        // The board that closes the stern has the outline of the first rib. That rib leans forward
        // by 1 cm at the rim, and the 6 cm of the board cover this.
        f.Use(paint).Front(Stern - 0.04, Stern + 0.02, 0, [.. hull[0].Select(static p => new Flat(p.Z, p.Y))]);
        // The first and last point of each rib are its rims, so these beams make the two rails.
        for (int i = 0; i < Ribs; i++)
            foreach (int side in new[] { 0, Points - 1 }) f.Use(FrameWhite).Beam(hull[i][side], hull[i + 1][side], 0.07, 0.06);
        // Seats, each narrower than the inner skin where it lies: at x = 1 that is about 0.51 to
        // each side at the rim, and the seat has 0.42.
        foreach (var (x, half) in new[] { (-1.3, 0.53), (-0.1, 0.57), (1, 0.42) })
            f.Use(Larch).Block((x - 0.14, 0.26, -half), (x + 0.14, 0.31, half));

        static Point[] Rib(double share, double size, double floor)
        {
            // Half the width grows from 0.54 at the stern to 0.68 at two fifths of the length,
            // where both formulas meet, and then narrows to the bow. There 0.03 keeps 2 cm, so
            // that the two sides do not fall into one line.
            double half = size * 0.68 * (share < 0.4 ? 0.8 + 0.2 * Math.Sin(share / 0.4 * Math.PI / 2)
                : Math.Max(0.03, Math.Cos(Math.Pow((share - 0.4) / 0.6, 1.5) * Math.PI / 2)));
            // The rim rises from 0.44 to 0.7. The fifth power leaves the keel nearly level, 0.1
            // under the water, and lifts it only close to the bow.
            double rim = 0.44 + 0.26 * share * share, keel = floor - 0.1 + 0.3 * Math.Pow(share, 5);
            return [.. Enumerable.Range(0, Points).Select(i =>
            {
                (double sin, double cos) = Math.SinCos(Math.PI * i / (Points - 1) - Math.PI / 2);
                // The angle goes from -90 to 90 degrees: point 0 is one rim, point 4 the keel,
                // point 8 the other rim. The root makes the sides steep and the bottom full, and a
                // cosine rounded below zero must not reach it. Rims lie further forward than the
                // keel, by 7.5 cm at the bow.
                return new Point(double.Lerp(Stern, Bow, share) + 0.25 * (rim - 0.4) * (1 - cos),
                    rim - (rim - keel) * Math.Sqrt(cos < 0 ? 0 : cos),
                    half * sin);
            })];
        }
    }

    /// <summary>Folded from a newspaper, half a metre along x, on water at y = 0.</summary>
    public static void PaperBoat(Form f, Finish? paper = null)
    {
        // Four points on the middle line, which both sides share, so the hull closes; the lower
        // two are just under water.
        Point bow = (0.29, 0.17, 0), stern = (-0.29, 0.17, 0), front = (0.13, -0.02, 0), back = (-0.13, -0.02, 0);
        f.Use((paper ?? FrameWhite).On(Engine.SurfaceKind.Cloth)).Side(-0.012, 0.012, 0, (-0.15, 0.08), (0.15, 0.08), (0, 0.35));
        foreach (double z in new[] { -0.12, 0.12 })
        {
            Point rim = (0, 0.1, z);
            // Three triangles from the middle of the rim make one side, each drawn in both
            // directions so that the inside shows too.
            foreach (var (a, b) in new[] { (stern, back), (back, front), (front, bow) }) f.Pane(a, b, rim, rim).Pane(b, a, rim, rim);
        }
    }

    /// <summary>A kettle for a large family, and its steam.</summary>
    public static void Kettle(Form f, Finish paint)
    {
        f.Use(paint).Lathe((0, 0, 0), (0, 1, 0), 16, (0, 0.13), (0.04, 0.17), (0.14, 0.17), (0.23, 0.09), (0.25, 0.02), (0.28, 0.025),
            (0.3, 0)).Limb(8, ((0.14, 0.1, 0), 0.04), ((0.25, 0.18, 0), 0.03), ((0.31, 0.26, 0), 0.02))
            .Tube(0.014, 0.06, (-0.13, 0.2, 0), (-0.12, 0.4, 0), (0.12, 0.4, 0), (0.13, 0.2, 0));
        if (f.Coarse) return;
        // The steam is a solid, thin limb that starts just beyond the mouth of the spout.
        f.Use(FrameWhite.On(Engine.SurfaceKind.Cloth)).Limb(6, ((0.34, 0.3, 0), 0.006), ((0.38, 0.4, 0.02), 0.013), ((0.35, 0.5, 0), 0.011),
            ((0.4, 0.62, -0.02), 0.008), ((0.38, 0.72, 0), 0.002));
    }

    /// <summary>For six, 2.4 m along x between two benches: a white cloth, a pot, and cakes on a stand.</summary>
    public static void TeaTable(Form f)
    {
        const double Half = 1.2, High = 0.74;
        f.Stands("Table", (-Half, 0.3, -0.4), (Half, High, 0.4));
        f.Use(Larch);
        foreach (double z in new[] { -0.85, 0.85 })
        {
            f.Block((-Half, 0.43, z - 0.16), (Half, 0.47, z + 0.16));
            foreach (double x in new[] { -1, 1 }) f.Block((x - 0.04, 0, z - 0.14), (x + 0.04, 0.43, z + 0.14));
        }
        // The cloth is a solid box down to 0.42 and serves as the table top; only the dark block
        // below it shows as a base.
        f.Use(Linen).Box((-Half, 0.42, -0.42), (Half, High, 0.42), 0.01).Use(WoodDark).Block((-1.1, 0, -0.3), (1.1, 0.42, 0.3));
        if (f.Coarse) return;
        for (int i = 0; i < 6; i++)
        {
            // Three places on each side: i = 4 is in the middle of the second, at x = 0 and z =
            // 0.27.
            double x = i % 3 * 0.8 - 0.8, z = i < 3 ? -0.27 : 0.27;
            f.Use(TrevaBlue).Cylinder((x, High, z), (x, High + 0.015, z), 0.12, 12, 0).Use(FrameWhite)
                .Cone((x + 0.2, High, z), (x + 0.2, High + 0.09, z), 0.035, 0.055, 10, 0);
        }
        f.At((-0.45, High, 0), () => Kettle(f, ShopRed));
        for (int tier = 0; tier < 3; tier++)
        {
            // Tiers of radius 0.24, 0.18 and 0.12 carry 7, 5 and 3 cakes. On the smallest the
            // cakes stand 0.06 from the middle and about 0.10 apart, and each is 0.09 wide, so a
            // fourth would not fit.
            double y = High + 0.04 + tier * 0.16, radius = 0.24 - tier * 0.06;
            f.Use(FrameWhite).Cylinder((0.4, y, 0), (0.4, y + 0.015, 0), radius, 16, 0);
            for (int i = 0; i < 7 - tier * 2; i++)
            {
                (double sin, double cos) = Math.SinCos(i * Math.Tau / (7 - tier * 2));
                double away = radius - 0.06;
                Point cake = (0.4 + away * cos, y, away * sin);
                f.Use(i % 2 == 0 ? BlossomRose : Mustard).Cylinder(cake, (cake.X, y + 0.07, cake.Z), 0.045, 8, 0.01);
            }
        }
        f.Use(Chrome).Beam((0.4, High, 0), (0.4, High + 0.5, 0), 0.015);
    }

    /// <summary>Cloth in the wind, so many metres along x from the top of its pole, a stripe of each paint from above.</summary>
    public static void WavingFlag(Form f, double length, double breadth, params Finish[] stripes)
    {
        int folds = f.Coarse ? 4 : 16;
        Point[][] cloth = [.. Enumerable.Range(0, folds + 1).Select(i =>
        {
            // Wave and sag are shares of the length. Both are 0 at the pole, so the cloth hangs
            // straight there, and the wave has its full height from the middle on.
            double share = (double)i / folds, wave = 0.095 * Math.Sin(share * 8.8) * Math.Min(1, share * 2),
                sag = 0.1 * share + 0.024 * Math.Sin(share * 6.3);
            // One edge more than there are stripes. At least one stripe is needed, as the breadth
            // is divided by their number.
            return Enumerable.Range(0, stripes.Length + 1).Select(row =>
                new Point(length * share, -length * sag - breadth * row / stripes.Length, length * (wave + 0.04 * row * share))).ToArray();
        })];
        Finish Stripe(int _, int row) => stripes[row].On(Engine.SurfaceKind.Cloth);
        // The back is the same cloth with its columns in reverse. Turning the rows round instead
        // would put the stripes upside down on it.
        f.Loft(cloth, Stripe).Loft([.. cloth.Reverse()], Stripe);
    }

    /// <summary>It sits and waits for somebody.</summary>
    public static void Dog(Form f, Finish coat)
    {
        f.Stands("Dog", (-0.15, 0.05, -0.3), (0.15, 0.7, 0.3));
        // Only the dog is turned; the box above is already given along z.
        f.At((0, 0, 0), () => Dogs.Sit(f, coat), yaw: -90);
    }

    public static void Ball(Form f, Finish paint) =>
        f.Use(paint).Lathe((0, 0, 0), (0, 1, 0), 12, (0, 0), (0.03, 0.07), (0.11, 0.11), (0.19, 0.07), (0.22, 0));

    public static void WateringCan(Form f) => f.Use(Zinc.On(Engine.SurfaceKind.Steel)).Cylinder((0, 0, 0), (0, 0.26, 0), 0.12, 12, 0.01)
        .Tube(0.018, 0, (0.1, 0.06, 0), (0.34, 0.3, 0))
            .Tube(0.012, 0.05, (-0.1, 0.08, 0), (-0.24, 0.2, 0), (-0.08, 0.36, 0), (0.08, 0.27, 0));

    /// <summary>A crate of apples or bottles, 0.5 m along x.</summary>
    public static void Crate(Form f, Finish goods)
    {
        f.Stands("Crate", (-0.25, 0.02, -0.17), (0.25, 0.2, 0.17));
        f.Use(WoodPale).Block((-0.25, 0, -0.17), (0.25, 0.24, 0.17));
        if (f.Coarse) return;
        // Five along x and three along z: i = 7 is in the middle, at 0, 0. They start 4 cm below
        // the top of the solid crate, so only their upper parts show.
        for (int i = 0; i < 15; i++)
            f.Use(goods).Lathe((i % 5 * 0.095 - 0.19, 0.2, i / 5 * 0.1 - 0.1), (i % 5 * 0.095 - 0.19, 1, i / 5 * 0.1 - 0.1), 6, (0, 0.03),
                (0.05, 0.05), (0.1, 0.02), (0.1, 0));
    }

    /// <summary>With earth in it, and a spade.</summary>
    public static void Wheelbarrow(Form f, Finish paint)
    {
        f.Stands("Wheelbarrow", (-0.3, 0.05, -0.8), (0.3, 0.6, 0.6));
        // The outline is given as z and y and drawn out along x. The earth is a heap whose foot
        // lies 2 cm below the rim.
        f.Use(paint).Front(-0.3, 0.3, 0.01, (-0.35, 0.62), (-0.2, 0.32), (0.25, 0.32), (0.5, 0.62)).Use(GardenSoil)
            .Front(-0.24, 0.24, 0.04, (-0.3, 0.6), (0.45, 0.6), (0.1, 0.74));
        f.Use(Rubber).Lathe((-0.04, 0.19, 0.5), (0.04, 0.19, 0.5), 14, (0, 0.13), (0, 0.19), (0.08, 0.19), (0.08, 0.13));
        f.Use(Galvanised);
        // The shafts start 0.078 from the middle, clear of the wheel with its 0.04, and spread
        // below the tray to the handles; the second tube is a leg.
        foreach (double x in new[] { -0.26, 0.26 })
            f.Tube(0.018, 0, (x * 0.3, 0.19, 0.5), (x, 0.36, 0), (x, 0.55, -0.85)).Tube(0.018, 0, (x, 0.34, -0.15), (x, 0, -0.3));
        f.Use(WoodPale).Beam((0.05, 0.66, 0.1), (0.3, 1.25, -0.5), 0.035);
    }

    /// <summary>Against a tree or a wall towards -z.</summary>
    public static void Ladder(Form f, double height)
    {
        f.Use(WoodPale);
        foreach (double x in new[] { -0.22, 0.22 }) f.Beam((x, 0, 0.35 * height / 2), (x * 0.8, height, 0), 0.05);
        // Rungs follow the lean of the sides, which stand 0.175 of the height away from the wall
        // at the foot and touch it at the top. For 3 m the first rung is at z = 0.525 * 0.9 =
        // 0.47.
        for (double y = 0.3; y < height; y += 0.32)
            f.Beam((-0.2, y, 0.175 * height * (1 - y / height)), (0.2, y, 0.175 * height * (1 - y / height)), 0.035);
    }

    /// <summary>Sheets and shirts on a line, 5 m along x.</summary>
    public static void Washing(Form f)
    {
        f.Stands("Washing", (0, 0.8, -0.3), (5, 2, 0.3));
        const double Long = 5, High = 1.9;
        foreach (double x in new[] { 0, Long }) f.Use(WoodWhite).Block((x - 0.04, -0.2, -0.04), (x + 0.04, High + 0.1, 0.04))
            .Block((x - 0.03, High, -0.4), (x + 0.03, High + 0.06, 0.4));
        f.Use(FrameWhite).Beam((0, High, 0), (Long, High, 0), 0.012);
        Finish[] cloths = [Linen, TrevaBlue.On(Engine.SurfaceKind.Cloth), Linen, ShopRed.On(Engine.SurfaceKind.Cloth), Mustard, Sailcloth];
        // Six pieces of 0.95 and 0.45 in turn, with gaps of 0.08, end at 4.95, just before the
        // post at 5. Another piece or a wider one needs a longer line.
        double at = 0.35;
        for (int i = 0; i < cloths.Length; i++)
        {
            double width = i % 2 == 0 ? 0.95 : 0.45, fall = i % 2 == 0 ? 1.15 : 0.65;
            // Hung from the line downwards, with a slight belly across its width as if in a
            // breeze.
            f.Use(cloths[i]).Top(High - fall, High, 0, Contour.Sheet(0.015, (at, 0), (at + width / 2, 0.05), (at + width, -0.02)));
            at += width + 0.08;
        }
    }

    /// <summary>A house's name and number, and what the postman brings.</summary>
    public static void Letterbox(Form f, Finish paint) => f.Use(WoodWhite).Block((-0.05, -0.2, -0.05), (0.05, 1, 0.05)).Use(paint)
        .Box((-0.15, 1, -0.22), (0.15, 1.28, 0.22), 0.05).Use(FrameWhite).Block((0.15, 1.1, -0.1), (0.165, 1.38, -0.06));

    /// <summary>A barrel for rain, with its lid.</summary>
    public static void Barrel(Form f) => f.Stands("Barrel", (-0.3, 0, -0.3), (0.3, 0.9, 0.3))
        .Use(WoodDark).Lathe((0, 0, 0), (0, 1, 0), 14, (0, 0.27), (0.45, 0.34), (0.9, 0.27), (0.9, 0))
        .Use(FrameDark)
        .Cylinder((0, 0.2, 0), (0, 0.24, 0), 0.315, 14, 0).Cylinder((0, 0.66, 0), (0, 0.7, 0), 0.315, 14, 0);

    /// <summary>Hay to sit on, along x.</summary>
    public static void HayBale(Form f) => f.Stands("HayBale", (-0.5, 0.02, -0.24), (0.5, 0.4, 0.24))
        .Use(Straw).Box((-0.5, 0, -0.24), (0.5, 0.42, 0.24), 0.03).Use(WoodDark)
        .Block((-0.22, 0, -0.245), (-0.2, 0.425, 0.245)).Block((0.2, 0, -0.245), (0.22, 0.425, 0.245));

    /// <summary>Metres from the middle of a pumpkin of size 1 to its side.</summary>
    public const double PumpkinRadius = 0.25;

    /// <summary>
    /// Drawn in a frame of its own so that size scales the stalk as well. The widest ring uses
    /// PumpkinRadius, so the side of a pumpkin of size 2 is 0.5 from its middle.
    /// </summary>
    public static void Pumpkin(Form f, double size = 1) => f.At((0, 0, 0), () => f.Use(PipeOrange.On(Engine.SurfaceKind.Cloth))
        .Lathe((0, 0, 0), (0, 1, 0), f.Coarse ? 6 : 12, (0, 0.12), (0.08, 0.23), (0.18, PumpkinRadius), (0.27, 0.16), (0.29, 0))
        .Use(LeafOak.On(Engine.SurfaceKind.Cloth)).Beam((0, 0.26, 0), (0.03, 0.38, 0.02), 0.04), scale: size);
}
