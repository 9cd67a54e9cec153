/*
 * Builds a school playground whose fish-shaped sandpit leaves its water during the film, crosses
 * the grass and is back at its old place later. Build sorts the scene by what moves: the pit and
 * its two children go onto a moving form posed by Swims, while ground, toys, onlookers and fence
 * are built on the fixed form. Leaves and Back set the time of the event; the swimming, the
 * wagging tail and the reactions of crew and onlookers count from Leaves, so they shift together
 * when it changes. Positions are plain numbers repeated between methods, so a thing and what lies
 * under it must be moved together.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The school's playground round its sandpit, which is a fish. The street lies towards +z.</summary>
internal static class FishPlayground
{
    /// <summary>
    /// The posts of the rim, the tail and one kind of stump use scales as it is, and the fins a
    /// darker shade of it, so a new colour here repaints the whole fish.
    /// </summary>
    private static readonly Finish soft = new(0xA5764A, SurfaceKind.Earth), beach = new(0xB79A68, SurfaceKind.Earth),
        scales = new(0xC0622A, SurfaceKind.Wood), wet = new(0x8E7750, SurfaceKind.Earth),
        bay = new(0x3E7378, SurfaceKind.Water);

    /// <param name="fish">The rim of the sandpit.</param>
    public static void Build(Form f, Flat[] fish)
    {
        Ground(f);
        // Only what is built on pit is carried along. Anything put on f in here would stay behind
        // in the water when the fish leaves.
        f.Moving(Swims, pit =>
        {
            Pit(pit, fish);
            Crew(pit);
        });
        Toys(f);
        Children(f);
        Edge(f);
    }

    /// <summary>Seconds of the film after which the fish won't be a sandpit any longer, and until somebody has brought it back.</summary>
    private const double Leaves = 6.4, Back = 60;

    /// <summary>Out of its sea and over the grass, with everybody who plays in it. It wriggles as it goes.</summary>
    private static (Vector3, Quaternion)? Swims(double seconds)
    {
        // Before Leaves and from Back on, since is 0, which gives the resting pose: no turn, no
        // bob and the start of the way. Between 9.2 and 60 it stays at 2.8, so the fish lies still
        // where it arrived. At Back it jumps home with no way back in between.
        const double Arrives = 9.2, Turned = 47, Wriggle = 7, Beat = 0.8, Bob = 0.035;
        double since = seconds < Back ? Math.Clamp(seconds - Leaves, 0, Arrives - Leaves) : 0, share = since / (Arrives - Leaves);
        // The curve starts from rest and ends at exactly 1, as 2.4 - 1.4 = 1; halfway through the
        // time it has covered 0.25 * 1.7 = 0.425 of the way. The swing grows over the first
        // second, so the wriggle doesn't begin with a jerk.
        double along = share * share * (2.4 - 1.4 * share), beat = Math.Tau * since / Beat, swing = Math.Min(1, since);
        Point at = way(along);
        // Adding 1 to the sine keeps the bob between 0 and 0.07, so the fish never sinks below its
        // resting height. The 2.8 seconds hold three and a half beats, where the sine is 0 again,
        // so the wriggle has died out on arrival and the heading is the full 47.
        return (new((float)at.X, (float)(Bob * swing * (1 + Math.Sin(beat))), (float)at.Z),
            Turn.About(Vector3.UnitY, (float)(Turned * along * (2 - along) + Wriggle * swing * Math.Sin(beat))));
    }

    /// <summary>
    /// Offsets from the pit's resting place, since Pit draws it round the origin. The way leads
    /// over the hopscotch, to where Children lets a child flee from (-6, 2.4); another way needs
    /// another place for that child.
    /// </summary>
    private static readonly Func<double, Point> way = Motions.Curved((0, 0, 0), (-2, 0, 0), (-3.4, 0, 1.2), (-5, 0, 3));

    /// <summary>
    /// The three soft terraces lie under what Toys sets up: swing, tower and seesaw. The tower's
    /// terrace is centred 1 further towards +z than the tower, because the slide runs out on that
    /// side.
    /// </summary>
    private static void Ground(Form f)
    {
        Gardening.Path(f, Clinker, 1.5, (0, 12.4), (0.4, 8), (-0.6, 4.6), (0, 3.2));
        Gardening.Terrace(f, beach, (0, 0, 0), 3.1, 1.25);
        Sea(f);
        SoftHills(f);
        Gardening.Terrace(f, soft, (-6.6, 0, -6.6), 3);
        Gardening.Terrace(f, soft, (6.5, 0, -3.7), 3.3);
        Gardening.Terrace(f, soft, (6.6, 0, 3.4), 2);
    }

    /// <summary>
    /// From the sandpit to the tower and the seesaw one can get without touching the grass: over stumps with painted tops, and three little
    /// hills.
    /// </summary>
    private static void SoftHills(Form f)
    {
        // The first number of each stump picks its paint and its height, so it must stay within 0
        // to 3: stump 0 is 0.14 high and stump 3 is 0.29. The painted cap is narrower and stands
        // 0.02 higher, so a rim of dark wood shows round it.
        const double Low = 0.14;
        Finish[] spots = [OstrinYellow, scales, CraneBlue.Lighter(20), WoodWhite];
        foreach (var (i, x, z) in new[] { (0, 4.5, -0.9), (1, 4.6, -0.1), (2, 4.3, 0.7), (3, 3.9, -3.6), (0, 3, -4.2), (1, 2.1, -4.1),
            (2, 8.6, 0.4), (3, 9.2, -0.3), (0, 8.9, 1.3), (1, 1.2, -4.5), (2, 4.4, 4.2), (3, 3.7, 4.8) })
            f.Use(WoodDark).Cylinder((x, -0.1, z), (x, Low + i * 0.05, z), 0.24, 16, 0).Use(spots[i].On(SurfaceKind.Wood))
                .Cylinder((x, 0, z), (x, Low + i * 0.05 + 0.02, z), 0.2, 16, 0.01);
        foreach (var (x, z, wide) in hills)
        {
            // A quarter of a cosine, from the full width at the ground to nothing at the top,
            // which is 0.42 of the width. The hill of 0.8 thus rises 0.336 above its base at 0.03,
            // about the 0.36 at which Children puts a child on it.
            Flat[] side = [.. Enumerable.Range(0, 9).Select(i => new Flat(wide * 0.42 * i / 8, wide * Math.Cos(i * Math.PI / 16)))];
            f.Use(Lawn).Lathe((x, 0.03, z), (x, 1, z), f.Coarse ? 12 : 30, side);
        }
    }

    /// <summary>Where soft hills rise, and how wide they are from the middle.</summary>
    private static readonly (double X, double Z, double Wide)[] hills = [(6.3, 0.2, 0.8), (8.9, -0.7, 0.6), (3.4, 3.9, 0.7)];

    /// <summary>Shallow water round the sandpit, in which the fish swims.</summary>
    private static void Sea(Form f)
    {
        // The layers depend on small steps in height: wet earth at 0.064, water at 0.075, ripples
        // 0.004 above that. The wet earth reaches 0.16 further out than the water and so shows as
        // a rim.
        const double Level = 0.075;
        f.Use(wet).Top(0, 0.064, 0, Shore(0.16)).Use(bay).Pool(Level, 0.9, Shore(0));
        // The two pairs of rings lie round the paper boats that Children sets at the same x and z.
        foreach (var (x, z, wide) in new[] { (0.7, 1.9, 0.22), (0.7, 1.9, 0.38), (-2.2, 1.5, 0.2), (-2.2, 1.5, 0.34), (0.4, -2, 0.14) })
            f.Ripple((x, Level + 0.004, z), wide, 0.4);
        Pebbles(f, Shore(0.1));
        foreach (var (x, z, paint) in new[] { (-3.3, 1.35, PipeOrange), (2.9, 1.95, ShopRed.Lighter(40)), (-1.2, -2.75, Mustard) })
            f.Use(paint.On(SurfaceKind.Earth)).Top(0, 0.09, 0, [.. Enumerable.Range(0, 10).Select(i =>
            {
                (double sin, double cos) = Math.SinCos(i * Math.PI / 5 + x);
                // Long and short radii alternate over ten points, which makes a star with five
                // arms. Adding x to the angle turns each star differently.
                double size = i % 2 == 0 ? 0.2 : 0.08;
                return new Flat(x + size * cos, z + size * sin);
            })]);

        static Flat[] Shore(double wider) => [.. Enumerable.Range(0, 60).Select(i =>
        {
            // The waves go round 9 and 5 times, whole numbers, so the outline closes without a
            // step. What wider adds comes after the wave and isn't scaled by it: at i = 0 the
            // shore lies at 3.3 * 1.017 = 3.36, and Shore(0.16) at 3.52.
            double turn = i * Math.Tau / 60, wave = 1 + 0.025 * Math.Sin(9 * turn) + 0.02 * Math.Sin(5 * turn + 1);
            return new Flat((3.3 * wave + wider) * Math.Cos(turn), (2.58 * wave + wider) * Math.Sin(turn));
        })];
    }

    /// <summary>Washed up along a shore, in little heaps.</summary>
    private static void Pebbles(Form f, Flat[] shore)
    {
        // Four tries at each point of the shore. Points 0 to 3 of every seven keep theirs and the
        // next three stay bare, which makes the heaps. A coarse form gets none.
        const int Each = 4;
        var dice = new Dice(12);
        for (int i = 0; i < (f.Coarse ? 0 : Each * shore.Length); i++)
        {
            Flat at = shore[i / Each];
            // Drawn before the bare points are skipped, so these use up a throw as well. Moving it
            // below the continue would change the size and place of the later pebbles.
            double size = dice.Between(0.015, 0.05);
            if (i / Each % 7 > 3) continue;
            Undergrowth.Pebble(f.Use(dice.Pick(Limestone, Rock, OldStone, beach)),
                (at.X + dice.Between(-0.16, 0.16), 0.06, at.Y + dice.Between(-0.16, 0.16)), size, turn: i * 47);
        }
    }

    /// <summary>Posts of all heights, side by side: orange, with three white stripes.</summary>
    private static void Pit(Form f, Flat[] fish)
    {
        // No posts stand beyond Waist, because the tail takes over there, from 1.42 on.
        const double Post = 0.17, Waist = 1.5;
        f.Use(Sand.Lighter(34)).Top(0, 0.1, 0, fish);
        for (int i = 0; i < fish.Length; i++)
        {
            Flat a = fish[i], b = fish[(i + 1) % fish.Length];
            // The number is rounded to fit the edge: 1 m gives 6 posts. An edge shorter than half
            // a post gives 0, and then the loop below, which divides by it, doesn't run.
            int posts = f.Coarse ? 2 : (int)Math.Round(Math.Sqrt(Math.Pow(b.X - a.X, 2) + Math.Pow(b.Y - a.Y, 2)) / Post);
            for (int post = 0; post < posts; post++)
            {
                // The share never reaches 1, so the corner belongs to the next edge and gets only
                // one post.
                double share = (double)post / posts, x = double.Lerp(a.X, b.X, share), z = double.Lerp(a.Y, b.Y, share);
                if (x > Waist) continue;
                // Two of the white stripes are painted by x; the third is on the tail. The lower
                // row stands one post further from the middle line, on whichever side of it z
                // lies.
                f.Use(x is > -1.15 and < -0.75 or > 0.25 and < 0.65 ? WoodWhite : scales)
                    .Cylinder((x, 0, z), (x, 0.34, z), Post / 2 + 0.008, f.Coarse ? 5 : 9, 0.02)
                    .Cylinder((x, 0, z + Math.Sign(z) * Post), (x, 0.2, z + Math.Sign(z) * Post), Post / 2 + 0.008, f.Coarse ? 5 : 9, 0.02);
            }
        }
        // The tail is built twice, for two spans of time that meet at Back: wagging before, still
        // after. The form is set at 1.42 first, so that the tail turns about its root and not
        // about the middle of the fish.
        f.At((1.42, 0, 0), () => f.Moving(Motions.During(double.MinValue, Back, Wags), Tail)
            .Moving(Motions.Between(Back, double.MaxValue), Tail));
        foreach (int side in new[] { -1, 1 })
        {
            f.At((-1.4, 0.36, side * 0.72), () => Eye(f), yaw: side * 12 - 90);
            // Fin is drawn for +z. Mirroring it turns its outline the other way round, so the
            // points are reversed to restore the order.
            f.Use(scales.Lighter(-14)).Top(0, 0.12, 0.02, side > 0 ? [.. Fin] : [.. Fin.Reverse().Select(static p => new Flat(p.X, -p.Y))]);
        }
        f.Use(ShopRed.Lighter(30).On(SurfaceKind.Lacquer)).Tube(0.075, 0.2, (-1.62, 0.2, 0.62), (-2.12, 0.13, 0.22), (-2.12, 0.13, -0.22),
            (-1.62, 0.2, -0.62)); // it smiles
        f.Use(Sand.Lighter(20)).Cone((0.6, 0.1, -0.15), (0.6, 0.42, -0.15), 0.24, 0.16, 10, 0)
            .Cone((0.95, 0.1, 0.1), (0.95, 0.3, 0.1), 0.16, 0.1, 8, 0)
            .Cone((0.3, 0.1, 0.15), (0.3, 0.3, 0.15), 0.15, 0.1, 8, 0).Use(WoodPale).Beam((0.6, 0.4, -0.15), (0.6, 0.75, -0.15), 0.015)
            .Use(ShopRed.On(SurfaceKind.Cloth)).Sheet(0.6, 0.6, 0.8, 0.74, -0.15);
        foreach (var (x, z, paint) in new[] { (-0.6, 0.5, ShopRed), (1.4, -0.1, OstrinYellow) })
            f.Use(paint).Cone((x, 0.1, z), (x, 0.28, z), 0.07, 0.1, 10, 0);
    }

    /// <summary>As large as a sledge, and lifted out of the water: orange, with a white stripe and ribs.</summary>
    private static void Tail(Form f) => f.At((0, 0, 0), () =>
    {
        const double Thick = 0.24;
        Flat[] lobe = [(0, 0), (0, 0.3), (0.5, 0.62), (1.02, 1.3), (1.5, 1.62), (1.62, 1.5), (1.5, 0.95), (1.18, 0.36), (1.06, 0)];
        // The mirrored half leaves out the first and last points, which lie on the middle line and
        // would come twice. It runs backwards, from the notch to the root, so that the 9 and 7
        // points make one closed outline.
        Flat[] fan = [.. lobe, .. lobe[1..^1].Reverse().Select(static p => new Flat(p.X, -p.Y))];
        f.Use(scales).Top(-0.35, Thick, 0.03, fan).Use(FrameWhite.On(SurfaceKind.Lacquer));
        foreach (int side in new[] { -1, 1 })
        {
            f.Top(Thick, Thick + 0.02, 0, (0.78, side * 0.92), (0.96, side * 1.18), (1.46, side * 0.96), (1.34, side * 0.7));
            foreach (var (x, z) in new[] { (0.72, 0.72), (1.08, 0.56), (0.9, 0.2) })
                f.Beam((0.14, Thick, side * 0.12), (x, Thick + 0.01, side * z), 0.035, 0.03);
        }
    }, pitch: 4);

    /// <summary>Beside its body, towards +z.</summary>
    private static readonly Flat[] Fin = [(-0.45, 1.12), (0.3, 1.08), (0.75, 1.75), (0.3, 1.72)];

    /// <summary>As large as a ball, looking along +z.</summary>
    private static void Eye(Form f) => f.Use(FrameWhite.On(SurfaceKind.Lacquer))
        .Lathe((0, 0, -0.2), (0, 0, 1), f.Coarse ? 8 : 18, (0, 0), (0.03, 0.11), (0.1, 0.18), (0.2, 0.21), (0.3, 0.18), (0.37, 0.1),
            (0.4, 0))
        .Use(OstrinBlack.On(SurfaceKind.Lacquer))
        .Lathe((0, 0, 0.12), (0, 0, 1), f.Coarse ? 6 : 16, (0, 0.14), (0.06, 0.12), (0.1, 0.07), (0.115, 0));

    private static void Toys(Form f)
    {
        f.At((-6.6, 0, -6.8), () => Playground.Swing(f, left: 4, right: 6), yaw: 18);
        f.At((6.4, 0, -4.7), () => Tower(f), yaw: -14);
        f.At((6.6, 0, 3.4), () => Seesaw(f), yaw: 35);
        Hopscotch(f);
    }

    /// <summary>A ship's castle with a roof, a slide and a net.</summary>
    private static void Tower(Form f)
    {
        const double Half = 0.9, Deck = 1.5, Top = 3.1;
        foreach (double x in new[] { -Half, Half })
            foreach (double z in new[] { -Half, Half })
                f.Use(Larch).SolidBlock((x - 0.07, -0.2, z - 0.07), (x + 0.07, Top, z + 0.07));
        f.Box((-Half, Deck - 0.08, -Half), (Half, Deck, Half), 0);
        foreach (int side in new[] { 0, 90, 180 })
            f.At((0, 0, 0), () =>
            {
                // Adding 20 keeps the number positive; a negative remainder would fall through to
                // red. From x = -0.75 on it gives 14, 16, 18, so the boards run red, yellow, blue
                // and over again, seven in all.
                for (double x = -0.75; x < 0.9; x += 0.25)
                    f.Use(((int)(x * 8 + 20) % 3) switch { 0 => CraneBlue, 1 => OstrinYellow, _ => ShopRed })
                        .Block((x - 0.09, Deck, -Half - 0.03), (x + 0.09, Deck + 0.72, -Half + 0.03));
            }, yaw: side);
        // The last two corners are the same point, so each pane is a triangle that meets the
        // others at the tip.
        for (int side = 0; side < 4; side++)
            f.At((0, Top, 0), () => f.Use(side % 2 == 0 ? ShopRed : Sailcloth)
                .Pane((-Half - 0.3, 0, Half + 0.3), (Half + 0.3, 0, Half + 0.3), (0, 1.1, 0), (0, 1.1, 0)), yaw: side * 90);
        f.Use(WoodWhite).Beam((0, Top + 1, 0), (0, Top + 1.9, 0), 0.03).Use(OstrinYellow.On(SurfaceKind.Cloth))
            .Side(-0.01, 0.01, 0, (0, Top + 1.85), (0.6, Top + 1.66), (0, Top + 1.45));
        f.At((0, 0, 0), () =>
        {
            foreach (double x in new[] { -0.32, 0.32 }) f.Use(ShopRed).Beam((x, Deck + 0.1, Half), (x, 0.3, Half + 2.7), 0.05, 0.2);
            f.Use(Chrome).Beam((0, Deck, Half), (0, 0.24, Half + 2.7), 0.62, 0.03);
            // The child's line follows the chute and stops 0.25 before its end. There the chute
            // has fallen to 1.5 - 1.26 * 2.45 / 2.7 = 0.36, the height given here; change both
            // together.
            f.Moving(Motions.Going(4.6, 6.6, Motions.Straight((0, Deck + 0.02, Half), (0, 0.36, Half + 2.45))), // while the camera looks
                slides => slides.At((0, 0, 0), () => Figures.SlidingChild(slides, 6), yaw: 90));
        });
        for (double x = -0.7; x < 0.8; x += 0.35) f.Use(PipeOrange).Beam((-Half - 0.9, 0, x), (-Half, Deck, x), 0.03);
        // Each rung moves in as it rises, to stay on the slanting ropes: at y = 0.25 it is 0.75
        // out from the deck, at 1.45 only 0.03.
        for (double y = 0.25; y < Deck; y += 0.3) f.Beam((-Half - 0.9 * (1 - y / Deck), y, -0.8), (-Half - 0.9 * (1 - y / Deck), y, 0.8),
            0.03);
        f.Solid((-Half - 0.5, 0, -Half), (Half, Deck, Half));
    }

    private static void Seesaw(Form f)
    {
        f.Use(FrameDark).Side(-0.12, 0.12, 0, (-0.2, 0), (0.2, 0), (0, 0.55));
        // The origin moves to the tip of the stand, so the board swings about it. Grips and
        // children are built on board and swing with it.
        f.At((0, 0.55, 0), () => f.Moving(Motions.Swinging(Vector3.UnitZ, 13, 3.3), board =>
        {
            board.Use(QuistGreen.On(SurfaceKind.Wood)).Box((-1.6, 0, -0.12), (1.6, 0.06, 0.12), 0.01).Use(FrameSilver);
            foreach (double x in new[] { -1.15, 1.15 })
                board.Tube(0.015, 0, (x, 0.06, -0.1), (x, 0.34, -0.1), (x, 0.34, 0.1), (x, 0.06, 0.1));
            board.At((-1.4, 0.06, 0), () => Figures.ChildOnBoard(board, 1, 0.06), yaw: 90);
            board.At((1.4, 0.06, 0), () => Figures.ChildOnBoard(board, 2, 0.06), yaw: -90);
        }));
    }

    private static void Hopscotch(Form f)
    {
        f.Use(Flagstones).Block((-8.6, -0.1, 1.6), (-3.4, 0.05, 3.2)).Use(FrameWhite);
        // Squares of 0.74 at steps of 0.82 leave gaps of 0.08, and six of them just fit on the
        // slab. They lie 0.006 above its top at 0.05. A coarse form gets the bare slab.
        for (int i = 0; i < 6 && !f.Coarse; i++)
            f.At((-8 + i * 0.82, 0.056, 2.4), () =>
            {
                f.Around(Form.Oblong(0.74, 0.74), (length, _) => f.Floor(0, -0.04, length, 0, 0));
                f.At((0, 0, 0), () => f.Words($"{i + 1}", (0, 0, 0.004), 0.4), roll: -90);
            });
    }

    /// <summary>
    /// Grows to its full swing in half a second and has no end of its own; Pit stops it at Back, so
    /// the tail still wags when the fish has arrived. Beat must equal the one in Swims, as the 1.2
    /// makes the tail follow the body's wriggle by about 0.15 seconds.
    /// </summary>
    private static (Vector3, Quaternion)? Wags(double seconds)
    {
        const double Far = 24, Beat = 0.8;
        double since = Math.Max(0, seconds - Leaves);
        return (Vector3.Zero, Turn.About(Vector3.UnitY, (float)(Far * Math.Min(1, since * 2) * Math.Sin(Math.Tau * since / Beat - 1.2))));
    }

    /// <summary>Two who have dug in it, and now sail.</summary>
    private static void Crew(Form f)
    {
        // Places are measured on the fish, as f is the moving pit here. The -155 adds to the first
        // turn: 80 becomes -75, so a child who looked towards the tail now looks ahead.
        foreach (var (x, z, who, yaw) in new[] { (-0.5, 0.15, 0, 80), (-0.75, -0.5, 3, 75) })
            f.At((x, 0.08, z), () => Surprises.Reacts(f, Leaves + 0.5, digs => Figures.KneelingChild(digs, who),
                sails => sails.At((0, 0, 0), () => Figures.CheeringChild(sails, who), yaw: -155)), yaw: yaw);
    }

    private static void Children(Form f)
    {
        Gardening.Daisies(f, (-10.4, -10), (1.6, -3.2), 6);
        Gardening.Daisies(f, (-10.4, -3.2), (-3.9, 10), 9);
        Gardening.Daisies(f, (1.4, 5), (11, 10), 12);
        f.At((6.3, 0.36, 0.2), () => Figures.CheeringChild(f, 5), yaw: -50);
        f.At((4.5, 0.06, -1.5), () => Figures.RunningChild(f, 7), yaw: 5).At((4.6, 0.06, 0.4), () => Figures.RunningChild(f, 1), yaw: 12)
            .At((4.9, 0.06, 1.7), () => LittleThings.Ball(f, ShopRed)).At((3.6, 0.06, 2.9), () => Figures.CheeringChild(f, 4), yaw: -160);
        f.At((4.9, 0.06, -5.7), () => Figures.Child(f, 6), yaw: 70);
        // At the water's level of 0.075, less a little, so that the boats sit in it.
        f.At((0.7, 0.07, 1.9), () => LittleThings.PaperBoat(f), yaw: 200)
            .At((-2.2, 0.07, 1.5), () => LittleThings.PaperBoat(f), yaw: 160);
        // On the tower's deck, which is 1.5 high.
        f.At((6.4, 1.5, -4.5), () => Figures.CheeringChild(f, 2), yaw: -14);
        // Flees from 7.1 to 8.6 seconds, while the fish is still on its way.
        Gatherings.Runs(f, Leaves + 0.7, Leaves + 2.2, [(-6, 0.06, 2.4), (-7.2, 0.06, 1.2), (-8, 0.06, -0.2)],
            static hops => Figures.CheeringChild(hops, 5),
            static flees => Figures.RunningChildOn(flees, 5), static sees => Figures.StartledChild(sees, 5), back: 150);
        // The onlookers react 0.6, 0.7 and 0.9 seconds after Leaves, so they don't all start at
        // once. Who rises from a bench is set 0.5 forward, clear of the seat.
        f.At((-3.9, 0, -2.2), () => Furniture.Bench(f), yaw: 52).At((-3.8, 0, -2.15), () => Surprises.Reacts(f, Leaves + 0.6,
            static sits => Figures.Sit(sits, 0), static up => up.At((0, 0, 0.5), () => Figures.Startle(up, 0))), yaw: 52);
        f.At((-1, 0, -4.3), () => Furniture.Bench(f)).At((-0.7, 0, -4.3), () => Surprises.Reacts(f, Leaves + 0.9,
            static sits => Figures.Sit(sits, 6), static up => up.At((0, 0, 0.5), () => Figures.Point(up, 6))), yaw: -20);
        foreach (var (x, z, who, yaw) in new[] { (2.6, -4.6, 9, -60), (1.7, -5.2, 2, -40) })
            f.At((x, 0, z), () => Surprises.Reacts(f, Leaves + 0.7, talks => Figures.Talk(talks, who), sees => Figures.Startle(sees, who)),
                yaw: yaw);
        f.At((-2.6, 0, 4.4), () => LittleThings.Ball(f, ShopRed));
    }

    /// <summary>A low fence with an arch over the gate, flowers before it, and two trees for shade.</summary>
    private static void Edge(Form f)
    {
        // Each fence is 10.3 long, from 11.6 out to the gate post at 1.3. The path in Ground
        // passes between the posts, so Gate and the path belong together.
        const double Front = 11.8, Gate = 1.3;
        f.At((-11.6, 0, Front), () => Props.PicketFence(f, 11.6 - Gate)).At((Gate, 0, Front), () => Props.PicketFence(f, 11.6 - Gate));
        f.At((0, 0, Front), () =>
        {
            foreach (double x in new[] { -Gate, Gate }) f.Use(CraneBlue.On(SurfaceKind.Wood))
                .SolidBlock((x - 0.09, 0, -0.09), (x + 0.09, 2.7, 0.09));
            // The letters lie 0.015 before the face of the board, on its +z side, to be read from
            // the street.
            f.Use(OstrinYellow.On(SurfaceKind.Wood)).Box((-1.75, 2.45, -0.05), (1.75, 3.05, 0.05), 0.03).Use(CraneBlue)
                .Words("THE FISH", (0, 2.75, 0.065), 0.4, 3);
            foreach (double x in new[] { -Gate, Gate }) f.At((x, 2.7, 0), () => Lights.Hanging(f, 0.02));
        });
        f.At((-10.8, 0, Front - 1), () => Gardening.Border(f, 8, 1, 3)).At((2.8, 0, Front - 1), () => Gardening.Border(f, 8, 1, 6));
        Gardening.Tree(f, (-9.8, 0, -1.8), 6.8, Habit.Lime);
        Gardening.Tree(f, (0.4, 0, -9.6), 7.5, Habit.Lime);
        Gardening.Tree(f, (10, 0, 7), 5.6, Habit.Birch);
        foreach (var (x, z) in new[] { (-1.3, 9.6), (1.3, 7), (-3.4, -8.4), (10.4, -1.8), (-5.8, -1),
            (3.2, -7.4) })
            f.At((x, 0, z), () => Lights.Low(f));
        foreach (var (x, z) in new[] { (-10.4, -8.8), (3, -8.8), (-5, -1.6) }) f.At((x, 0, z), () => Lights.Lantern(f));
        f.At((4.9, 0, -2.4), () => Lights.Flood(f, 3, 3), yaw: -30);
        f.At((-11, 0, -11), () => Gardening.Border(f, 9.6, 1, 12)).At((2.2, 0, -11), () => Gardening.Border(f, 9, 1, 15));
        foreach (var (x, paint) in new[] { (5.6, ShopRed), (6.5, MarnockBlue), (7.4, QuistGreen) }) f.At((x, 0, 8.6), () =>
            LittleThings.Bicycle(f, paint), yaw: 84);
    }
}
