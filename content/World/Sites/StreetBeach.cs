/*
 * Lays a strip of sand on the road between the kerbs and fills it with guests, a paddling pool,
 * two castles and a volleyball net. Build draws the sand and its frame, then calls the other
 * methods with y = 0 at the top of the sand, so their heights count from there. Castle is open to
 * other callers and picks by isStormed whether its keep just stands or is handed to Storm. The
 * times Comes, Hits, HitsHead and Rebuilt tie together the ball and keep in Storm, the crab in
 * Protests and the child that ducks in Guests.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A street that waits for its gravel is full of sand: the neighbours have brought deck chairs. The road lies along x.</summary>
internal static class StreetBeach
{
    /// <summary>Metres over the ground of the sand.</summary>
    public const double Top = 0.12;

    private static readonly Finish sand = new(0xB9A47C, SurfaceKind.Earth);

    /// <summary>
    /// Castle reads stripes[side] for its four towers without wrapping, so at least four entries
    /// have to stay here. Guests wraps its index and takes any number above zero.
    /// </summary>
    private static readonly Finish[] stripes =
        [ShopRed.On(SurfaceKind.Cloth), TrevaBlue.On(SurfaceKind.Cloth), Mustard, QuistGreen.On(SurfaceKind.Cloth)];

    /// <summary>
    /// The sand ends 0.2 short of the kerb on both sides. The pool, the castles and the net have
    /// fixed places along x, while the chairs, the sign and the lights count from the end at -half.
    /// A change of length therefore shifts the two groups against each other, and the player at x =
    /// 17 needs a half length of more than that.
    /// </summary>
    public static void Build(Form f, double length, double kerb)
    {
        double half = length / 2, edge = kerb - 0.2;
        f.Use(sand).Block((-half, -0.1, -edge), (half, Top, edge)).Use(Larch);
        foreach (double z in new[] { -edge, edge }) f.Beam((-half, Top, z), (half, Top, z), 0.14, 0.2);
        foreach (double x in new[] { -half, half }) f.Beam((x, Top, -edge), (x, Top, edge), 0.14, 0.2);
        f.At((0, Top, 0), () =>
        {
            Guests(f, half);
            Sea(f);
            Castle(f, (-11.6, 0, 0), 1.25, turn: -90, isStormed: true); // its gate is seen from the street's end
            Castle(f, (9.4, 0, -1.2));
            Volleyball(f, 15);
        });
        f.At((-half + 0.4, Top, 0), () => Boards.OnPosts(f, ShopBlue, 4.2, "ROPEWALK BEACH", "UNTIL THE GRAVEL COMES"), yaw: -90);
        for (double x = -half + 4; x < half; x += 11)
        {
            // Each string ends 3 m further along x than it begins, so it crosses the street askew.
            // Its posts stand 1.5 m beyond the kerbs.
            Point from = (x, 4, -kerb - 1.5), to = (x + 3, 4, kerb + 1.5);
            Lights.Festoon(f, from, to, 0.5);
            foreach (Point end in new[] { from, to }) f.Use(WoodWhite).Cylinder((end.X, 0, end.Z), (end.X, 4.1, end.Z), 0.05, 8, 0);
        }
    }

    private static void Guests(Form f, double half)
    {
        for (int i = 0; i < 9; i++)
        {
            bool isBesideCastle = i == 1; // which is seen from the street's end
            // Chairs stand every 2.9 m, on alternate sides of the middle. With half = 20, chair 0
            // gets x = -15, chairs 3 and 4 (-6.3 and -3.4) are left out because the pool lies
            // round x = -4, and chair 8 (8.2) because the second castle begins there.
            double x = i * 2.9 - half + (isBesideCastle ? 6.7 : 5), z = i % 2 == 0 ? 1.9 : isBesideCastle ? -2.5 : -1.9;
            if (Math.Abs(x + 4) < 2.6 || x > 8) continue;
            f.At((x, 0, z), () =>
            {
                // The lambda reads i, and a for loop has one i for all its turns, so At has to run
                // the lambda before the loop goes on. Chairs 2, 5 and 8 get nobody to lie in them.
                DeckChair(f, stripes[i % stripes.Length]);
                if (i % 3 != 2) f.At((0, 0, -0.08), () => Figures.Lounge(f, i * 3 + 1));
            }, yaw: z > 0 ? 200 : -20);
            if (i % 2 == 0 && i > 0) f.At((x + 1.3, 0, z * 1.2), () => Sunshade(f, stripes[(i + 1) % stripes.Length]));
        }
        // This child is the one whose head the ball hits. Storm's point (1.04, 0.98, 1.1), scaled
        // by 1.25 and turned by -90 with the castle at x = -11.6, comes to about x = -12.98, z =
        // 1.3, at a height of 1.2. Move the child, the castle and that point together.
        f.At((-13.2, 0, 1.5), () => Surprises.Reacts(f, HitsHead, static builds => Figures.KneelingChild(builds, 0),
            static ducks => Figures.DuckingChild(ducks, 0)), yaw: 130).At((-10.1, 0, -1.4), () => Figures.KneelingChild(f, 1), yaw: -47)
            .At((8, 0, -0.4), () => Figures.KneelingChild(f, 2), yaw: 120);
        f.At((-7, 0, 0.7), () => Figures.BathingChild(f, 5), yaw: 80).At((-6.6, 0, -0.9), () => Figures.Bathe(f, 14), yaw: 60)
            .At((-1.4, 0, 0.5), () => Figures.Cheer(f, 9), yaw: -80).At((-0.9, 0, -0.9), () => Figures.CheeringChild(f, 1), yaw: -70);
    }

    /// <summary>Canvas between two frames, looking along +z.</summary>
    private static void DeckChair(Form f, Finish cloth)
    {
        f.Use(WoodPale);
        foreach (double x in new[] { -0.32, 0.32 }) f.Beam((x, 0, 0.5), (x, 1, -0.6), 0.045).Beam((x, 0, -0.45), (x, 0.5, 0.45), 0.045);
        for (int i = 0; i < 5; i++)
        {
            // Five strips of 0.12 fill -0.3 to 0.3, just inside the frames at 0.32. The outline is
            // given as z and y: it sags from the top of the short beam to that of the long one,
            // then returns a little lower to close a thin section.
            double x = i * 0.12 - 0.3;
            f.Use(i % 2 == 0 ? cloth : Sailcloth).Front(x, x + 0.12, 0, (0.45, 0.48), (0.1, 0.25), (-0.2, 0.3), (-0.6, 0.98), (-0.62, 0.96),
                (-0.22, 0.27), (0.1, 0.22), (0.46, 0.45));
        }
    }

    private static void Sunshade(Form f, Finish cloth)
    {
        const int Panels = 10;
        f.Use(WoodPale).Beam((0, 0, 0), (0.12, 2.3, 0), 0.045);
        for (int i = 0; i < Panels; i++)
            f.At((0.12, 0, 0), () =>
            {
                // Half the side of a regular ten-sided figure whose sides lie 1.15 from the pole,
                // about 0.37, so neighbouring panels meet at their corners. Panels has to stay
                // even, or two panels of the same cloth would touch. The second patch lists its
                // corners the other way round and lies lower, as the underside.
                double half = 1.15 * Math.Tan(Math.PI / Panels);
                f.Use(i % 2 == 0 ? cloth : Sailcloth).Patch((-half, 1.9, 1.15), (half, 1.9, 1.15), (0, 2.35, 0))
                    .Patch((half, 1.89, 1.15), (-half, 1.89, 1.15), (0, 2.33, 0));
            }, yaw: i * 360.0 / Panels);
    }

    /// <summary>It fits into the street, and is as deep as a child's knee.</summary>
    private static void Sea(Form f) => f.At((-4, 0, 0), () =>
    {
        // The tub is a solid cylinder that ends at 0.42, so the water has to stand higher or the
        // tub's top would cover it. The foam lies 6 mm higher again for the same reason.
        const double Level = 0.435;
        f.Use(TrevaBlue).Cylinder((0, -0.1, 0), (0, 0.42, 0), 1.75, 24, 0.08).Use(pool).Cylinder((0, 0.3, 0), (0, Level, 0), 1.6, 24, 0);
        // The same three places as those of the bathing children below; move them in pairs.
        foreach (var (x, z) in new[] { (-0.5, 0.3), (0.7, -0.4), (-0.7, -0.8) }) // they splash
            f.Foam((x, Level + 0.006, z), 0.5, 0.45, 0.8);
        f.At((-0.5, 0.1, 0.3), () => Figures.BathingChild(f, 3), yaw: 40).At((0.7, 0.1, -0.4), () => Figures.BathingChild(f, 2), yaw: 220)
            .At((-0.7, 0.1, -0.8), () => Figures.BathingChild(f, 4), yaw: -60).At((0.3, 0.43, 0.8), () => LittleThings.Ball(f, ShopRed));
    });

    private static readonly Finish pool = new(0x4E8294, SurfaceKind.Water);

    /// <summary>Metres from the beach to the foot of a castle's walls.</summary>
    private const double Rock = 0.24;

    /// <summary>Four towers round a keep, with walls between them and a moat that the sea has filled.</summary>
    /// <param name="isStormed">A ball from the other end of the beach takes it as the film ends.</param>
    /// <param name="flag">Of the cloth on the highest tower, if it isn't red.</param>
    public static void Castle(Form f, Point at, double size = 1, double turn = 0, bool isStormed = false,
        Finish? flag = null) => f.At(at, () =>
    {
        const double Wall = 0.62;
        Finish wet = sand.Lighter(-24);
        // The damp disc reaches 1.42, the water 1.3, and the rock covers the middle out to about
        // 1.05, which leaves a ring of water. The full arc ends where it begins, so the first
        // point is dropped.
        f.Use(wet.Lighter(-10)).Cylinder((0, -0.05, 0), (0, 0.012, 0), 1.42, 40, 0)
            .Use(moat).Pool(0.022, 0.1, Contour.Arc(0, 0, 1.3, 0, 360, 40)[1..]);
        f.Use(wet).Cone((0, -0.05, 0), (0, Rock, 0), 1.08, 0.92, 16, 0);
        // Each turn draws one wall on the +z side and the tower at its +x end, so four quarter
        // turns close the square without drawing a corner twice.
        for (int side = 0; side < 4; side++)
            f.At((0, Rock, 0), () =>
            {
                f.Use(wet).Box((-Wall, 0, Wall - 0.07), (Wall, 0.26, Wall + 0.07), 0.02);
                for (int i = 0; i < (f.Coarse ? 0 : 5); i++)
                    f.Box((i * 0.2 - 0.45, 0.25, Wall - 0.06), (i * 0.2 - 0.35, 0.34, Wall + 0.06), 0.015);
                double high = 0.48 + side % 2 * 0.08;
                f.At((Wall, 0, Wall), () =>
                {
                    Tower(f, wet.Lighter(side * 3), 0.19, high);
                    // The yaw undoes that of the side, so all four pennants blow the same way.
                    f.At((0, high, 0), () => Pennant(f, stripes[side]), yaw: -90 * side);
                });
            }, yaw: side * 90);
        f.At((0, Rock, 0), () => Tower(f, wet, 0.3, 0.72));
        // Storm draws the keep itself, once for each stretch of time, so it mustn't be drawn here
        // as well.
        if (isStormed) Storm(f, wet);
        else f.At((0, Rock + 0.72, 0), () => Keep(f, wet, flag));
        // The wall's face lies at Wall + 0.07. The gate reaches 0.01 beyond it, or it would be
        // hidden in the wall.
        f.Use(WoodDark).Box((-0.14, Rock - 0.02, 0.68), (0.14, Rock, 1.5), 0) // a bridge, and the gate to which it leads
            .Side(Wall + 0.06, Wall + 0.08, 0, (-0.11, Rock), (0.11, Rock), (0.11, Rock + 0.14), (0, Rock + 0.21), (-0.11, Rock + 0.14));
        Shells(f, Wall + 0.07);
        f.At((0.04, Rock, 1.05), () => f.Moving(isStormed ? Protests : Motions.Still, Crab), yaw: 12, scale: isStormed ? 2.1 : 1)
            .At((-0.98, 0.03, 0.6), () => LittleThings.PaperBoat(f), yaw: 40, scale: 0.6);
        f.Use(ShopRed).Cone((1.75, 0, 0.4), (1.75, 0.2, 0.4), 0.09, 0.13, 10, 0)
            .Use(BrennarYellow).Cone((1.6, 0, -0.9), (1.6, 0.2, -0.9), 0.13, 0.09, 10, 0);
    }, yaw: turn, scale: size);

    /// <summary>The highest tower, with the flag.</summary>
    private static void Keep(Form f, Finish wet, Finish? flag = null)
    {
        Tower(f, wet, 0.19, 0.36);
        Finish cloth = flag ?? ShopRed;
        f.At((0.14, 0, 0), () => f.Use(WoodPale).Beam((0, 0.34, 0), (0, 1.09, 0), 0.016)
            .At((0, 1.07, 0), () => LittleThings.WavingFlag(f, 0.42, 0.26, cloth, FrameWhite, cloth)));
    }

    /// <summary>Seconds of the film after which a ball comes, hits the castle, and then the head of whoever has built it.</summary>
    private const double Comes = 7.5, Hits = 8.2, HitsHead = Hits + 0.45;

    /// <summary>Seconds after which the castle is as it was.</summary>
    private const double Rebuilt = 60;

    /// <summary>The guard of the bridge hops with rage at whoever has done that.</summary>
    private static (Vector3 Place, Quaternion Turn)? Protests(double seconds)
    {
        // The crab begins at 8.95 s and hops every 0.29 s (pi / 11). The turn runs at half that
        // rate, so it makes two hops towards one side and two towards the other. At gone = 8 it is
        // only 3 mm up and turned by 0.4 degrees, so the return to rest hardly shows; another
        // value for Calms or Often may end in mid-hop.
        const double Begins = HitsHead + 0.3, Calms = 8, High = 0.09, Often = 11, Aside = 24; // seconds, metres, and degrees
        double gone = seconds - Begins;
        if (gone is < 0 or > Calms) return (Vector3.Zero, Quaternion.Identity);
        return (new(0, (float)(High * Math.Abs(Math.Sin(Often * gone))), 0),
            Turn.About(Vector3.UnitY, (float)(Aside * Math.Sin(Often / 2 * gone))));
    }

    /// <summary>The ball comes from behind, takes the keep with it, and leaps on over a head and out of the street.</summary>
    private static void Storm(Form f, Finish wet)
    {
        const double OffTheBeach = HitsHead + 0.55;
        Point top = (0, Rock + 0.72, 0);
        // Three copies of the keep take turns: one stands until Hits, one falls and then lies
        // until Rebuilt, one stands from then on. Their times have to join, or the keep would
        // vanish or appear twice.
        f.Moving(Motions.Between(double.MinValue, Hits), stands => stands.At(top, () => Keep(stands, wet)));
        f.Moving(Motions.Between(Rebuilt, double.MaxValue), stands => stands.At(top, () => Keep(stands, wet)));
        f.At(top, () => f.Moving(Motions.During(Hits, Rebuilt, Motions.Going(Hits, Hits + 0.7,
            Motions.Thrown((0, 0.1, 0), (-0.95, -0.8, 0.9), 0.35))), falls =>
            falls.At((0, 0, 0), () => Keep(falls, wet), pitch: -60)));
        // The fall ends at Hits + 0.7 at x = -0.95 and z = 0.9. The dust starts just before that,
        // and its two points lie evenly to both sides of that x.
        Surprises.Dust(f, Hits + 0.65, (-1.3, 0.05, 0.95), (-0.6, 0.05, 0.95), 0.4);
        Point keep = (0.05, 1.45, -0.1), head = (1.04, 0.98, 1.1), pavement = (3.3, 0.27, 1.9);
        // Each leg carries the second at which it ends and starts at the point where the last one
        // stopped, so the ball never jumps: 7.5 to 8.2 to the keep, 8.65 to the head, 9.2 to the
        // pavement, 10.2 at rest. All points are in the castle's own frame and share its turn and
        // scale.
        f.Moving(Motions.During(Comes, Rebuilt, Motions.Leaping(Comes,
            (Hits, Motions.Over((0.6, 2.6, -7), (0.45, 3.1, -4.6), (0.3, 2.7, -2.2), keep)),
            (HitsHead, Motions.Thrown(keep, head, 0.45)), (OffTheBeach, Motions.Thrown(head, pavement, 0.6)),
            (OffTheBeach + 1, Motions.Halting(pavement, (4.1, 0.27, 2.1))))), static ball => BeachBall(ball, 0.26));
    }

    private static void BeachBall(Form f, double radius)
    {
        const int Gores = 8, Rings = 10;
        Finish[] colours = [ShopRed.Lighter(20), FrameWhite, CraneBlue, FrameWhite, OstrinYellow, FrameWhite, QuistGreen, FrameWhite];
        // Eight gores of three facets need 24 columns of points; the 25th repeats the first and
        // closes the seam. Column i takes colour i / 3, so the list of colours needs one entry for
        // each gore. The rings run from the lowest point to the highest.
        f.Loft([.. Enumerable.Range(0, 3 * Gores + 1).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(-i * Math.Tau / (3 * Gores));
            return Enumerable.Range(0, Rings + 1).Select(ring =>
            {
                (double aside, double up) = Math.SinCos(Math.PI * ring / Rings);
                return new Point(radius * aside * cos, -radius * up, radius * aside * sin);
            }).ToArray();
        })], (i, _) => colours[i / 3 % Gores].On(SurfaceKind.Lacquer));
    }

    private static readonly Finish moat = new(0x3D6A6E, SurfaceKind.Water);

    /// <summary>A little flag on a stick, at the top of a tower.</summary>
    private static void Pennant(Form f, Finish cloth) => f.Use(WoodPale).Beam((0, 0, 0), (0, 0.42, 0), 0.014).Use(cloth)
        .Side(-0.004, 0.004, 0, (0, 0.27), (0.22, 0.34), (0, 0.41));

    /// <summary>Pressed into the sand round the gate and along the foot of the walls, or left where they lay, beyond the moat.</summary>
    private static void Shells(Form f, double wall)
    {
        // Follows from the rock's cone in Castle: its radius shrinks by 0.16 over a height of
        // 0.29, and the arc tangent of that is 28.9 degrees.
        const double Slope = 29; // degrees by which the rock leans back
        if (f.Coarse) return;
        for (int i = 0; i < 7; i++)
        {
            (double sin, double cos) = Math.SinCos(Math.PI * i / 6);
            // An arch round the gate: shell 3 sits upright at Rock + 0.25, just above the gate's
            // peak at Rock + 0.21, and the others lean by 30 degrees a step.
            f.At((0.17 * cos, Rock + 0.1 + 0.15 * sin, wall), () => Shell(f, i), pitch: i * 30 - 90, scale: 0.7);
        }
        // At a height of 0.14 the rock's radius is about 0.975, so the shells lie on its face.
        // Starting at 9 degrees leaves the place under the bridge free.
        for (int i = 0; i < 20; i++)
            f.At((0, 0, 0), () => f.At((0, 0.14, 0.976), () => Shell(f, i), roll: -Slope), yaw: i * 18 + 9);
        var dice = new Dice(4);
        for (int i = 0; i < 26; i++)
            f.At((0, 0, 0), () => f.At((0, 0.002, dice.Between(1.5, 2)), () =>
                f.At((0, 0, 0), () => Shell(f, i), roll: -90, scale: dice.Between(0.7, 1.2)), yaw: i * 77), yaw: i * 360.0 / 26);
    }

    /// <summary>A fan of ribs that looks along +z, with its hinge below.</summary>
    private static void Shell(Form f, int number)
    {
        const int Folds = 10;
        const double Size = 0.085, Deep = 0.016, Thin = 0.004;
        f.Use(shells[number % shells.Length]);
        for (int i = 0; i < Folds; i++)
        {
            // Rim(0) to Rim(10) run from 15 to 165 degrees. Odd folds stand at Deep and even ones
            // at Thin, which makes the ribs; Rim(5), for one, is (0, 0.045, 0.016). The pane
            // closes the edge back to z = 0.
            Point from = Rim(i), to = Rim(i + 1);
            f.Patch((0, -0.04, Deep), from, to).Pane((from.X, from.Y, 0), (to.X, to.Y, 0), to, from);
        }

        static Point Rim(int fold)
        {
            (double sin, double cos) = Math.SinCos(double.DegreesToRadians(15 + 15 * fold));
            return (Size * 0.8 * cos, Size * sin - 0.04, fold % 2 == 0 ? Thin : Deep);
        }
    }

    private static readonly Finish[] shells = [FrameWhite, new(0xD8C0A8, SurfaceKind.Plastic), new(0xC88A78, SurfaceKind.Plastic)];

    /// <summary>The guard of the bridge: it lifts both claws.</summary>
    private static void Crab(Form f)
    {
        f.Use(new Finish(0xC2452A, SurfaceKind.Plastic))
            .Lathe((0, 0.02, 0), (0, 1, 0), f.Coarse ? 6 : 14, (0, 0.03), (0.015, 0.062), (0.035, 0.058), (0.055, 0));
        foreach (int side in new[] { -1, 1 })
        {
            // The legs start 0.03 apart at the body and end 0.05 apart on the ground, so they
            // spread.
            for (int leg = 0; leg < 3; leg++)
                f.Limb(5, ((side * 0.05, 0.035, leg * 0.03 - 0.04), 0.009), ((side * 0.1, 0.06, leg * 0.04 - 0.05), 0.007),
                    ((side * 0.125, 0, leg * 0.05 - 0.06), 0.003));
            f.Limb(6, ((side * 0.05, 0.04, 0.04), 0.01), ((side * 0.095, 0.07, 0.06), 0.012), ((side * 0.09, 0.11, 0.07), 0.03),
                ((side * 0.07, 0.16, 0.07), 0.004));
        }
        foreach (double x in new[] { -0.02, 0.02 })
            f.Use(FrameWhite).Cylinder((x, 0.06, 0.045), (x, 0.092, 0.045), 0.012, 8, 0).Use(OstrinBlack)
                .Cylinder((x, 0.076, 0.055), (x, 0.076, 0.059), 0.006, 6, 0);
    }

    private static void Tower(Form f, Finish wet, double radius, double high)
    {
        f.Use(wet).Cone((0, -0.02, 0), (0, high, 0), radius, radius * 0.84, 12, 0)
            .Cylinder((0, high, 0), (0, high + 0.05, 0), radius * 1.02, 12, 0.01);
        Flat[] window = [(-0.035, 0), (0.035, 0), (0.035, 0.08), (0, 0.12), (-0.035, 0.08)];
        // At this height the tower has narrowed to about 0.92 of its radius, so a window that
        // reaches 0.935 just shows.
        for (int i = 0; i < (f.Coarse ? 0 : 4); i++)
            f.At((0, high * 0.48, 0), () => f.Use(wet.Lighter(-80)).Side(radius * 0.8, radius * 0.935, 0, window), yaw: i * 90 + 20);
        // The windows have left their dark finish in the form, and the battlements need the sand's
        // again.
        f.Use(wet);
        for (int i = 0; i < (f.Coarse ? 0 : 6); i++)
            f.At((0, high + 0.05, 0), () => f.Box((-radius * 0.24, 0, radius * 0.66), (radius * 0.24, 0.09, radius), 0.012), yaw: i * 60);
    }

    private static void Volleyball(Form f, double x)
    {
        foreach (double z in new[] { -2.8, 2.8 }) f.Use(WoodPale).SolidBlock((x - 0.05, 0, z - 0.05), (x + 0.05, 2.3, z + 0.05));
        f.Use(FrameWhite).Beam((x, 2.2, -2.8), (x, 2.2, 2.8), 0.04).Beam((x, 1.5, -2.8), (x, 1.5, 2.8), 0.03);
        // Coarse forms keep the posts and the two ropes but get no mesh, as the loop then ends
        // before its first turn.
        for (double z = -2.6; z < 2.8 && !f.Coarse; z += 0.2) f.Beam((x, 1.5, z), (x, 2.2, z), 0.012);
        f.At((x - 2.2, 0, 0.7), () => Figures.Cheer(f, 1), yaw: 90).At((x + 2, 0, -0.5), () => Figures.Cheer(f, 6), yaw: -90)
            .At((x - 0.8, 2.5, 0.4), () => LittleThings.Ball(f, FrameWhite));
    }
}
