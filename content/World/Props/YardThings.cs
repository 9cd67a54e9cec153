/*
 * Builds the props of a working yard out of painted shapes, which are added to the form that the
 * caller hands in. The class keeps no state of its own: paint and position live in the form, where
 * Use sets the paint for the shapes that follow and At runs a callback in a moved or turned frame.
 * So the order of calls within a chain matters, while the props can be built in any order. What is
 * drawn does not by itself stop a machine; Solid and SolidBlock do that, mostly with a few plain
 * boxes. Where the form is Coarse, small parts are left out or rounded with fewer sides.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World;

/// <summary>What gathers in yards where people work. The front looks along +z.</summary>
internal static class YardThings
{
    /// <summary>
    /// The height of one storey and the depth of the gallery, in metres. Cabin is also the floor of
    /// the upper storey and the level of the gallery, so the stair, the posts and the sign move
    /// with it.
    /// </summary>
    private const double Cabin = 2.7, Gallery = 1.1;

    /// <summary>Two cabins on each other with a gallery and a stair, 6 m along x; somebody is always in.</summary>
    public static void Office(Form f)
    {
        OfficeStorey(f, 0);
        OfficeStorey(f, Cabin);
        // The outer edge of the gallery: 1.25 is the face of the cabins, and 1.1 more gives z =
        // 2.35.
        const double Front = 1.25 + Gallery;
        f.Use(Galvanised).Block((-3, Cabin - 0.08, 1.25), (3, Cabin, Front)).SolidBlock((-2.98, 0, Front - 0.08), (-2.9, Cabin, Front))
            .SolidBlock((2.9, 0, Front - 0.08), (2.98, Cabin, Front));
        f.At((-3, Cabin, Front), () => Industry.Railing(f.Use(BrennarYellow), 6));
        const int Steps = 12;
        // Each step goes 0.27 out and 0.21 down. The first has its top at 2.7 - 0.21 + 0.04 =
        // 2.53, the twelfth at 0.22, one last step above the ground. A change of Cabin needs
        // another count or drop, and the beams beside the stair end at x = 6.2 whatever Steps is.
        for (int i = 0; i < Steps; i++)
            f.Use(Galvanised).Block((3 + i * 0.27, Cabin - (i + 1) * 0.21, 1.3), (3.27 + i * 0.27, Cabin - (i + 1) * 0.21 + 0.04, Front));
        f.Beam((3, Cabin - 0.2, Front), (6.2, 0, Front), 0.05, 0.2).Use(BrennarYellow).Beam((3, Cabin + 1, Front), (6.2, 1, Front), 0.05)
            .Beam((6.2, 0, Front), (6.2, 1, Front), 0.05);
        // One box for both cabins and a low one for the stair. The space below the gallery stays
        // open but for its two posts.
        f.Solid((-3.05, 0, -1.25), (3.05, 2 * Cabin, 1.25)).Solid((3, 0, 1.25), (6.2, 1.3, Front));
        f.Use(ShopBlue).Block((-1.3, 2 * Cabin - 0.1, 1.2), (1.9, 2 * Cabin + 0.75, 1.28)).Use(SignWhite)
            .Words("SITE OFFICE", (0.3, 2 * Cabin + 0.33, 1.3), 0.42, 2.8);
    }

    /// <summary>
    /// Heights in here count from the floor of the storey, as At lifts the whole frame. Both
    /// storeys are therefore alike but for the light.
    /// </summary>
    private static void OfficeStorey(Form f, double floor) => f.At((0, floor, 0), () =>
    {
        f.Use(CladWhite).Block((-2.98, 0.08, -1.2), (2.98, Cabin - 0.05, 1.2)).Use(ShopBlue);
        foreach (double y in new[] { 0.02, Cabin - 0.2 }) f.Block((-3.03, y, -1.24), (3.03, y + 0.18, 1.24));
        foreach (double x in new[] { -3.03, 2.91 })
            f.Block((x, 0, -1.24), (x + 0.12, Cabin, -1.12)).Block((x, 0, 1.12), (x + 0.12, Cabin, 1.24));
        f.Block((-2.6, 0.2, 1.2), (-1.7, 2.25, 1.25)).Use(Bulb).Block((-2.3, 2.36, 1.2), (-2, 2.44, 1.36));
        // Both storeys show a lamp over the door, but only the lower one casts light. The exact
        // comparison holds because Office passes a literal 0.
        if (floor == 0) f.Light((-2.15, 2.3, 1.9));
        foreach (double x in new[] { -1.2, 0.9 })
        {
            // The glass lies 0.02 before the wall at 1.2 and the sashes a little further out at
            // 1.235, so that no two faces share a plane.
            f.Use(WindowInUse).Sheet(x, 1, x + 1.6, 2.1, 1.22);
            if (!f.Coarse) Facade.Sashes(f.Use(FrameWhite), new(OpeningKind.Window, 0, x, 1, x + 1.6, 2.1), 1.235, 0.06, 2);
        }
    });

    /// <summary>Worn tyres of loaders and lorries.</summary>
    public static void Tyres(Form f)
    {
        // Tyres lie flat, and each is 0.52 of its radius thick, which is the step from one to the
        // next: four of 0.78 reach 4 * 0.78 * 0.52 = 1.62 m. The remainders of i push them a few
        // centimetres out of line.
        foreach (var (x, z, radius, count) in new[]
            { (-1.5, 0.0, 0.78, 4), (0.2, -0.1, 0.78, 3), (1.6, 0.2, 0.55, 5), (0.9, 1.2, 0.55, 2) })
            for (int i = 0; i < count; i++)
                f.At((x + i % 2 * 0.05, i * radius * 0.52, z - i % 3 * 0.04), () => Tyre(f, radius));
        // One more tyre, nearly upright. The inner frame tilts it about the middle of its lower
        // face and lifts it by 0.76, close to 0.78 * sin 74° = 0.75, so that the tread comes down
        // to about the ground. The outer frame then turns and places it.
        f.At((-0.7, 0, 1.35), () => f.At((0, 0.76, 0), () => Tyre(f, 0.78), roll: 74), yaw: 12);
        f.Solid((-2.3, 0, -0.8), (2.2, 1.6, 1.7));
    }

    /// <summary>
    /// The profile gives pairs of distance along the axis and radius. It ends where it began, at
    /// 0.45 r, which leaves the hole open. The greatest distance, 0.52 r, must agree with the step
    /// in Tyres.
    /// </summary>
    private static void Tyre(Form f, double r) => f.Use(Rubber).Lathe((0, 0, 0), (0, 1, 0), f.Coarse ? 8 : 16, (0, r * 0.45), (0, r * 0.9),
        (r * 0.1, r), (r * 0.42, r), (r * 0.52, r * 0.9), (r * 0.52, r * 0.45), (0, r * 0.45));

    /// <summary>Oil and grease on a pallet, and what ran out.</summary>
    public static void Drums(Form f)
    {
        Stores.Pallet(f);
        Finish[] paints = [MarnockBlue, DrovikRed, MarnockBlue, SheetGreen];
        // The index picks the paint and also the height: the first two drums stand on the pallet
        // at 0.142, the others on the ground.
        foreach (var (i, at) in new Flat[] { (-0.3, -0.1), (0.32, -0.08), (0.95, 0.5), (-0.95, 0.75) }.Index())
            f.At((at.X, i < 2 ? 0.142 : 0, at.Y), () => Stores.Drum(f, paints[i]));
        f.Solid((-1.3, 0, -0.45), (1.3, 1, 1.1));
        Spill(f);
    }

    /// <summary>Empty pallets, one of them leaning.</summary>
    public static void Pallets(Form f)
    {
        // The turn comes from a remainder, not from dice: -3, 2, 0, -2, 3, 1, -1 and so on, so
        // neighbours never lie alike. Nine steps of 0.145 make 1.3 m, the height of the solid box.
        for (int i = 0; i < 9; i++) f.At((i % 3 * 0.02, i * 0.145, 0), () => Stores.Pallet(f), yaw: i * 5 % 7 - 3);
        for (int i = 0; i < 4; i++) f.At((1.45, i * 0.145, 0.1), () => Stores.Pallet(f), yaw: 86 + i * 3 % 5);
        f.At((-0.1, 0.05, 0.52), () => f.At((0, 0.4, 0), () => Stores.Pallet(f), roll: 76));
        f.Solid((-0.65, 0, -0.5), (1.9, 1.3, 0.7));
    }

    /// <summary>Buckets for excavators on two sleepers.</summary>
    public static void Buckets(Form f)
    {
        foreach (double z in new[] { -0.4, 0.4 }) f.Use(WoodDark).Block((-2.6, 0, z - 0.12), (2.6, 0.16, z + 0.12));
        foreach (var (x, half, paint) in new[] { (-1.75, 0.75, OstrinYellow), (0.05, 0.55, CabGrey), (1.7, 0.8, DrovikRed) })
            f.At((x, 0.16, 0), () => Bucket(f, half, paint));
        f.Solid((-2.6, 0, -0.7), (2.6, 1.1, 0.7));
    }

    private static void Bucket(Form f, double half, Finish paint)
    {
        // The section from the cutting edge round the bottom to the back, as pairs of z and y.
        // Drawn as a sheet it stays open between its last and first points, which is the mouth;
        // the same points as a filled outline close the two sides.
        Flat[] shell = [(0.62, 0.62), (0.5, 0.2), (0.2, 0.02), (-0.25, 0.04), (-0.52, 0.35), (-0.5, 0.85)];
        f.Use(paint).Front(-half, half, 0, Contour.Sheet(0.05, shell));
        foreach (double x in new[] { -half - 0.02, half - 0.02 }) f.Front(x, x + 0.04, 0, [.. shell]);
        foreach (double x in new[] { -half * 0.35, half * 0.35 })
            f.Front(x - 0.03, x + 0.03, 0, (-0.5, 0.6), (-0.12, 0.9), (-0.12, 1.05), (-0.3, 1.1), (-0.55, 0.85));
        // Five teeth, the outer ones 0.08 from the sides. With half = 0.75 they stand at -0.67,
        // -0.335, 0, 0.335 and 0.67. The limit is half itself, so a rounding error cannot lose the
        // last.
        for (double x = -half + 0.08; x < half && !f.Coarse; x += (2 * half - 0.16) / 4)
            f.Use(BareSteel).Block((x - 0.05, 0.58, 0.6), (x + 0.05, 0.66, 0.82));
    }

    /// <summary>A scale that lorries drive over, 16 m along x, with the lamp that calls the next one.</summary>
    public static void Weighbridge(Form f)
    {
        // Deck and kerbs rise 0.04 at most and are not solid, so that lorries can drive over them.
        // Only the post of the lamp is.
        f.Use(WornSteel).Block((-8, -0.2, -1.6), (8, 0.025, 1.6)).Use(BrennarYellow);
        foreach (double z in new[] { -1.75, 1.55 }) f.Block((-8, -0.2, z), (8, 0.04, z + 0.2));
        for (double x = -7; x < 8 && !f.Coarse; x += 2) f.Use(GullyIron).Block((x - 0.02, 0, -1.55), (x + 0.02, 0.03, 1.55));
        f.At((8.6, 0, -2.4), () =>
        {
            f.Use(Galvanised).SolidBlock((-0.06, 0, -0.06), (0.06, 2.9, 0.06)).Use(FrameDark).Block((-0.2, 2, -0.16), (0.2, 2.9, 0.02))
                .Use(SignGreen).Cylinder((0, 2.25, 0.02), (0, 2.25, 0.05), 0.12, 12, 0).Use(ShopRed)
                .Cylinder((0, 2.65, 0.02), (0, 2.65, 0.05), 0.12, 12, 0);
        });
    }

    /// <summary>Little flags on a line, 20 m along x.</summary>
    public static void Pennants(Form f)
    {
        const double High = 4.6, Span = 10;
        Finish[] colours = [ShopOchre, FrameWhite, ShopRed, FrameWhite, ShopBlue, FrameWhite];
        for (double x = -Span; x <= Span; x += Span) f.Use(Galvanised).Cylinder((x, 0, 0), (x, High + 0.1, 0), 0.04, 8, 0);
        for (int i = 0; i < 40; i++)
        {
            // The line sags as a parabola between poles 10 m apart: t runs from 0 to 0.95 in each
            // span, and at t = 0.5 the height is 4.6 - 2.4 * 0.25 = 4. next is the same formula at
            // t + 0.05, so each piece ends where the following one starts, and the twentieth ends
            // at the pole.
            double t = i % 20 / 20.0, x = -Span + i * 0.5, y = High - 2.4 * t * (1 - t), next = High - 2.4 * (t + 0.05) * (0.95 - t);
            Finish cloth = colours[i % 6].On(SurfaceKind.Cloth);
            // The cloth is drawn twice with its corners in opposite order, which gives it a face
            // on either side.
            f.Use(FrameWhite).Beam((x, y, 0), (x + 0.5, next, 0), 0.015).Use(cloth)
                .Pane((x + 0.06, y, 0), (x + 0.25, y - 0.5, 0.05), (x + 0.44, next, 0), (x + 0.25, y, 0))
                .Pane((x + 0.25, y, 0), (x + 0.44, next, 0), (x + 0.25, y - 0.5, 0.05), (x + 0.06, y, 0));
        }
    }

    /// <summary>A board on two legs, to be read from before and behind.</summary>
    public static void OfferBoard(Form f)
    {
        // The inner frame sets the panel 0.3 from the middle and tilts it; the outer one turns the
        // result by 0 or 180 degrees, so the second half matches the first.
        foreach (int turn in new[] { 0, 180 })
            f.At((0, 0, 0), () => f.At((0, 0, 0.3), () =>
            {
                f.Use(FrameWhite).Block((-0.45, 0.05, -0.02), (0.45, 1.25, 0.02)).Use(DrovikRed).Sheet(-0.42, 0.85, 0.42, 1.22, 0.025)
                    .Use(FrameWhite).Words("SALE", (0, 1.04, 0.03), 0.24, 0.76).Use(FrameDark);
                for (int i = 0; i < 3; i++) f.Sheet(-0.32, 0.66 - i * 0.16, 0.3 - i % 2 * 0.2, 0.72 - i * 0.16, 0.025);
            }, roll: -12), yaw: turn);
    }

    /// <summary>A pump on two wheels that washes machines.</summary>
    public static void Washer(Form f)
    {
        f.Use(OstrinYellow).Box((-0.45, 0.2, -0.3), (0.4, 0.72, 0.3), 0.05).Use(FrameDark).Box((-0.4, 0.72, -0.25), (0.1, 0.86, 0.25), 0.03)
            .Block((-0.5, 0.16, -0.32), (0.45, 0.22, 0.32)).Block((0.36, 0, -0.2), (0.42, 0.2, 0.2));
        // The axle is as high as the wheel's radius, 0.19, so the tyres touch the ground. The hub
        // stands out 6 mm on both sides.
        foreach (double z in new[] { -0.38, 0.3 })
            f.Use(Rubber).Cylinder((-0.25, 0.19, z), (-0.25, 0.19, z + 0.08), 0.19, 14).Use(Galvanised)
                .Cylinder((-0.25, 0.19, z - 0.006), (-0.25, 0.19, z + 0.086), 0.09, 10, 0);
        f.Use(Galvanised).Tube(0.016, 0.08, (-0.5, 0.2, -0.26), (-0.72, 0.98, -0.26), (-0.72, 0.98, 0.26), (-0.5, 0.2, 0.26))
            .Use(PipeOrange).Lathe((0.18, 0.5, 0.3), (0.18, 0.5, 0.42), 14, (0, 0.14), (0.02, 0.17), (0.1, 0.17), (0.12, 0.14));
        f.Solid((-0.5, 0, -0.35), (0.45, 0.85, 0.35));
    }

    /// <summary>What everybody has to wear here.</summary>
    public static void SafetyBoard(Form f)
    {
        foreach (double x in new[] { -1, 1 }) f.Use(Galvanised).SolidBlock((x - 0.04, 0, -0.1), (x + 0.04, 2.6, 0));
        f.Use(FrameWhite).Block((-1.25, 0.9, 0), (1.25, 2.6, 0.04)).Use(OstrinYellow).Sheet(-1.25, 2.2, 1.25, 2.6, 0.045).Use(FrameDark)
            .Words("HELMETS ON", (0, 2.4, 0.05), 0.24, 2.2);
        // Each disc starts inside the one behind it and ends 1 cm before it, so no gap or shared
        // face is seen.
        for (int i = 0; i < 3; i++)
            f.Use(MarnockBlue).Cylinder((i * 0.78 - 0.78, 1.6, 0.03), (i * 0.78 - 0.78, 1.6, 0.05), 0.32, 20, 0).Use(FrameWhite)
                .Cylinder((i * 0.78 - 0.78, 1.62, 0.04), (i * 0.78 - 0.78, 1.62, 0.06), 0.15, 12, 0);
    }

    /// <summary>A bench with a vice and a drill, a chest of tools, and gas for welding.</summary>
    public static void Workbench(Form f)
    {
        f.Use(Larch).Block((-1.2, 0.84, -0.4), (1.2, 0.92, 0.4)).Use(FrameDark);
        foreach (double x in new[] { -1.1, 1.04 }) f.Block((x, 0, -0.35), (x + 0.06, 0.84, 0.35));
        f.Use(MarnockBlue).Box((-0.9, 0.92, 0.05), (-0.6, 1.14, 0.3)).Use(BareSteel)
            .Cylinder((-0.75, 1.06, 0.3), (-0.75, 1.06, 0.6), 0.03, 8, 0).Use(OstrinYellow).Box((0.1, 0.92, -0.2), (0.5, 1.1, 0.1));
        f.Use(DrovikRed).Box((1.5, 0, -0.35), (2.2, 1.05, 0.25)).Use(Galvanised);
        for (int i = 0; i < 5; i++) f.Sheet(1.56, 0.14 + i * 0.18, 2.14, 0.27 + i * 0.18, 0.255);
        foreach (var (x, paint) in new[] { (-1.6, ShopRed), (-1.9, CraneBlue) })
            GasBottle(f, paint, (x, 0, -0.1));
        // The hose starts at the neck of the first bottle, so its x and height follow GasBottle
        // and the loop above.
        f.Use(PipeOrange).Tube(0.015, 0.2, (-1.6, 1.45, -0.1), (-1.5, 0.02, 0.5), (-0.9, 0.02, 1.1), (0.2, 0.02, 0.8), (0.5, 0.02, 1.5));
        f.Solid((-2.05, 0, -0.45), (2.25, 1.1, 0.4));
    }

    /// <summary>Over a bench, on a wall towards -z: each tool in its place, one place that is empty, and a clock.</summary>
    public static void ToolWall(Form f)
    {
        // From far away the whole wall is left out, board and clock too.
        if (f.Coarse) return;
        const double Board = 0.06;
        f.Use(CraneBlue.Lighter(-20)).Box((-1.9, 1.25, 0), (1.9, 2.5, 0.05), 0);
        for (int i = 0; i < 12; i++)
        {
            double x = i * 0.3 - 1.65, length = 0.3 + i * 5 % 4 * 0.1;
            if (i == 7) continue;
            // Handles hang from 2.3 down. The head sits at the top for an even i and at the lower
            // end for an odd one: with i = 1 the length is 0.4 and the head spans 1.84 to 1.94.
            f.Use(i % 3 == 0 ? WoodPale : BareSteel).Box((x - 0.02, 2.3 - length, Board), (x + 0.02, 2.3, Board + 0.03), 0)
                .Use(i % 2 == 0 ? BareSteel : ShopRed).Box((x - 0.07, 2.24 - length * (i % 2), Board),
                    (x + 0.07, 2.34 - length * (i % 2), Board + 0.04), 0);
        }
        f.Use(SignWhite).Cylinder((2.35, 2.25, 0), (2.35, 2.25, 0.05), 0.2, 18, 0).Use(FrameDark)
            .Beam((2.35, 2.25, Board + 0.01), (2.35, 2.39, Board + 0.01), 0.02)
            .Beam((2.35, 2.25, Board + 0.01), (2.44, 2.22, Board + 0.01), 0.02);
    }

    /// <summary>
    /// Adds nothing solid, so the caller sees to that. Workbench sets bottles 0.3 apart, which
    /// leaves 0.06 between them at this radius of 0.12.
    /// </summary>
    public static void GasBottle(Form f, Finish paint, Point foot) => f.At(foot, () =>
        f.Use(paint).Lathe((0, 0, 0), (0, 1, 0), 12, (0, 0.12), (1.2, 0.12), (1.35, 0.05), (1.5, 0.05), (1.52, 0)));

    /// <summary>Earth round the foot of a street tree, below iron bars in a frame of stone.</summary>
    public static void TreeGrate(Form f)
    {
        const double Half = 0.8;
        f.Use(GardenSoil).Floor(-Half, -Half, Half, Half, 0.012);
        f.Around(Form.Oblong(2 * Half, 2 * Half), (length, _) => f.Use(Kerb.Lighter(-30)).Block((0, -0.1, -0.12), (length, 0.03, 0)));
        if (f.Coarse) return;
        for (int side = 0; side < 4; side++)
            f.At((0, 0, 0), () =>
            {
                // One quarter of the grate, drawn four times. A bar starts at 0.22, which leaves a
                // square hole for the trunk, or at the diagonal where that is further out: at x =
                // 0.12 it runs from 0.22 to 0.68, at x = 0.6 only from 0.6. So the quarters meet
                // without crossing.
                for (double x = -0.6; x < 0.65; x += 0.12)
                    f.Use(FrameDark).Block((x - 0.02, 0, Math.Max(0.22, Math.Abs(x))), (x + 0.02, 0.028, Half - 0.12));
            }, yaw: side * 90);
    }

    private static void Spill(Form f)
    {
        const double Radius = 1.9;
        var dice = new Dice(5);
        // Held in an array because each point serves two triangles; a second run of the query
        // would draw other numbers from the dice.
        Flat[] rim = [.. Enumerable.Range(0, 14).Select(i =>
        {
            double away = Radius * dice.Between(0.62, 1), turn = Math.Tau * i / 14;
            return (away * Math.Cos(turn), 0.7 * away * Math.Sin(turn));
        })];
        f.Use(Tar.On(SurfaceKind.Plastic));
        for (int i = 0; i < rim.Length; i++)
        {
            // The remainder joins the last point to the first. b goes before a so that the face
            // looks up, and the centre is given twice because a pane takes four corners.
            Flat a = rim[i], b = rim[(i + 1) % rim.Length];
            f.Pane((0, 0.014, 0), (b.X, 0.014, b.Y), (a.X, 0.014, a.Y), (0, 0.014, 0));
        }
    }
}
