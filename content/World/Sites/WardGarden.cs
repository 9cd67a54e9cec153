/*
 * Furnishes the roof garden and plays a short scene in it: a child comes down a slide, then a tall
 * giraffe's head rises over the edge and those nearby turn to marvel. Build is the way in and sets
 * each part in place. Most parts draw round their own origin and are moved and turned by it, while
 * Visitor and Edge use the garden's own metres. Rises ties the scene together, since both the head
 * and the onlookers take their times from it. Mural and Screen share one painted giraffe, drawn at
 * several sizes.
 */
using Kr.Content.Cargo;
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A garden on the roof of the children's hospital, 18 by 5 m round (0, -3.7), for those who cannot get to another.</summary>
internal static class WardGarden
{
    /// <summary>The giraffe's middle.</summary>
    private static readonly Flat giraffe = (4.4, -3.7);

    /// <summary>
    /// Heights follow the floor: what stands on the boards, between z -2.6 and -1.2, starts at
    /// 0.19, their top, and what stands beside them at about 0.15. Whatever is moved across that
    /// line needs a new height too.
    /// </summary>
    public static void Build(Form f)
    {
        f.Use(Larch).Box((-8.8, 0.1, -2.6), (8.8, 0.19, -1.2), 0);
        f.At((-8.6, 0.14, -5.7), () => Gardening.Border(f, 8.2, 0.9, 2)).At((0.1, 0.14, -5.7), () => Gardening.Border(f, 8.5, 0.9, 7));
        f.At((giraffe.X, 0.15, giraffe.Y), () => Play(f));
        // The onlookers change one after another, counted from Rises: the child at x 2.6 at 4.8 s,
        // the one at -0.9 at 5 s, the grown-up at 1.6 at 5.2 s. A later Rises takes them all
        // along.
        f.At((-6.4, 0.19, -1.9), () => Gatherings.OnBench(f, 7), yaw: 180)
            .At((-0.9, 0.16, -4.75), () => Surprises.Reacts(f, Rises + 1.4,
                (static calm => Figures.CheeringChild(calm, 2), 70), (static sees => Figures.MarvellingChild(sees, 2), 60)))
            .At((0.8, 0.16, -4.7), () => Chair(f), yaw: 12).At((1.6, 0.16, -4.75), () => Surprises.Reacts(f, Rises + 1.6,
                (static calm => Figures.Watch(calm, 9), -20), (static sees => Figures.Marvel(sees, 9), 50)))
            .At((2.6, 0.19, -1.75), () => Surprises.Reacts(f, Rises + 1.2, (static calm => Figures.CheeringChild(calm, 1), 200),
                (static sees => Figures.MarvellingChild(sees, 1), 55)));
        f.At((-5.4, 0.15, -4.6), () => LittleThings.WateringCan(f)).At((-4.7, 0.15, -4.8), () => Figures.KneelingChild(f, 3), yaw: 165);
        foreach (double x in new[] { -8.6, -5.6, -1.4, 1.8, 7.8 }) f.At((x, 0.19, -1.35), () => Lights.Low(f));
        f.At((giraffe.X - 0.6, 0.19, -1.5), () => Lights.Flood(f, 6, 2.2));
        foreach (double x in new[] { -7.5, 7.5 }) f.At((x, 0.1, -3.7), () => PaperLanterns(f));
        Visitor(f);
        Edge(f);
        // The screen is built along x; the quarter turn lays it along z, from -6.3 to -1.1, with
        // its painted side towards the garden.
        f.At((-9.8, 0.05, -8.34), () => Mural(f)).At((9.5, 0, -6.3), () => Screen(f), yaw: -90);
    }

    /// <summary>Seconds of the film in which a head comes up over the edge of the roof, and bends down to its own kind.</summary>
    private const double Rises = 3.6, Kisses = 9.6;

    /// <summary>The giraffe has been seen from far away. One with a neck of nine floors has come to see whether it is true.</summary>
    private static void Visitor(Form f)
    {
        const double Gone = 60;
        // Offsets from the place where the head comes to rest, so the last has to stay zero. It
        // starts 8.4 m lower and 1.9 m further out, stays outside the boards of the edge while it
        // climbs, passes half a metre above its goal and then sinks to it.
        Func<double, Point> up = Motions.Over((0.7, -8.4, 1.9), (0.7, -4, 1.8), (0.7, -0.6, 1.6), (0.6, 0.5, 1.2), (0, 0, 0));
        f.Moving(Motions.During(Rises, Gone, Motions.Sliding(Rises, Kisses, up)), static head =>
            head.At((6.15, 6.0, -1.45), () => Menagerie.TallGiraffe(head), yaw: 115));
    }

    /// <summary>One comes down the slide, and the next one can't wait.</summary>
    private static void Play(Form f)
    {
        f.Use(softGround).Top(0, 0.02, 0, Contour.Round(0.9, 6, (-6, -1), (-1.9, -1), (-1.9, 1), (-6, 1)));
        Treasures.GiraffeAtPlay(f);
        // The slide's points are a side view, X along and Y up. The last one is left out, so the
        // ride ends at the last but one, and 4 cm are added to keep the child above the surface.
        Func<double, Point> way =
            Motions.Over(Array.ConvertAll(Treasures.SlideAtPlay[..^1], static place => (place.X, place.Y + 0.04, 0.0)));
        const double Slides = 1.2, Lands = 3.1;
        Point foot = way(1);
        // Two figures of the same child take turns: one waits at the top until Slides and rides
        // until Lands, the other stands at the foot from then on. Both must use the same Lands, or
        // the child would be missing or there twice. At 3.1 s it is down before the head appears.
        f.Moving(Motions.During(double.MinValue, Lands, Motions.Going(Slides, Lands, way)), child =>
                child.At((0, 0, 0), () => Figures.SlidingChild(child, 4), yaw: 90))
            .Moving(Motions.Between(Lands, double.MaxValue), child => child.At((foot.X - 0.3, 0.02, foot.Z), () =>
                Figures.MarvellingChild(child, 4), yaw: 40))
            .At((-0.45, 2.5, 0), () => Figures.ChildOnBoard(f, 5, 0), yaw: -90);
    }

    private static readonly Finish softGround = new(0xB8683E, SurfaceKind.Cloth);

    /// <summary>In a tree, round its crown.</summary>
    private static void PaperLanterns(Form f)
    {
        const int Count = 9;
        for (int i = 0; i < Count; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            // Four heights, from 1.7 to 2.75 m, each ring narrower than the one below. As colours
            // alternate with i, each height has just one of them.
            double y = 1.7 + i % 4 * 0.35, away = 0.5 - i % 4 * 0.06;
            f.Use(new Finish(i % 2 == 0 ? 0xB8342Au : 0xD9A02Bu, SurfaceKind.Sign, 0.5))
                .Cylinder((cos * away, y, sin * away), (cos * away, y + 0.2, sin * away), 0.08, 8, 0.02);
        }
    }

    /// <summary>What the children have painted on the house of the lifts: a herd of giraffes on its way over the hills.</summary>
    private static void Mural(Form f)
    {
        // Layer keeps the flat paints apart in depth, as faces in one plane would flicker: sun
        // 0.02, hills 0.04, meadow 0.06.
        const double Long = 17.4, High = 2.66, Layer = 0.02;
        Finish sky = new(0x86B4CC, SurfaceKind.Even), hill = new(0x6E9A4C, SurfaceKind.Even), meadow = new(0x8CB45A, SurfaceKind.Even),
            sun = new(0xE8B43A, SurfaceKind.Even), white = new(0xE8E4DA, SurfaceKind.Even);
        f.Use(sky).Block((0, 0, -0.05), (Long, High, 0));
        // A full circle ends where it begins, so its first point is dropped to keep a doubled
        // corner out of the outline.
        f.Use(sun).Face(Layer, false, Contour.Arc(14.6, 1.7, 0.62, 0, 360, 20)[1..]);
        for (int i = 0; i < 12; i++)
        {
            var (sin, cos) = Math.SinCos(i * Math.Tau / 12);
            f.Stripe((14.6 + cos * 0.74, 1.7 + sin * 0.74), (14.6 + cos * 0.94, 1.7 + sin * 0.94), 0.1, Layer);
        }
        // The three discs of a cloud overlap, so each gets its own depth: 0.015, 0.024 and 0.033.
        foreach (var (x, y) in new[] { (2.2, 2.1), (6.9, 2.25), (11.4, 2.05) })
            foreach (var (aside, size) in new[] { (-0.45, 0.2), (0, 0.3), (0.45, 0.22) })
                f.Use(white).Face(Layer * (1.2 + aside), false, Contour.Arc(x + aside, y, size, 0, 360, 14)[1..]);
        Hills(hill, 0.95, 0.4, 0.7, 2 * Layer);
        Hills(meadow, 0.5, 0.22, 1.1, 3 * Layer);
        // Scale shrinks a giraffe's depth as well: at 1.0 it stands at 0.085, before the meadow,
        // but at 0.6 at 0.051, between hills and meadow, which hides its legs and makes it look
        // far away.
        foreach (var (x, size) in new[] { (2.4, 1.0), (4.9, 1.15), (7.2, 0.7), (9.3, 1.05), (11.9, 0.6) })
            f.At((x, 0.22, 0), () => Giraffe(f), scale: size);
        foreach (double x in new[] { 1.6, 6.4, 11.2, 15.8 }) f.At((x, High + 0.02, 0), () => Lights.OnWall(f));

        void Hills(Finish paint, double middle, double swing, double often, double z)
        {
            const int Steps = 40;
            // One point more than there are steps, so that the ridge reaches both ends of the
            // wall.
            Flat[] ridge = [.. Enumerable.Range(0, Steps + 1).Select(i =>
                new Flat(Long * i / Steps, middle + swing * Math.Sin(Long * i / Steps * often)))];
            // The base runs left to right, so the ridge must come back right to left, or the
            // outline would cross itself.
            f.Use(paint).Face(z, false, [(0, 0), (Long, 0), .. ridge.Reverse()]);
        }
    }

    /// <summary>Painted boards that hide the machines on the roof from the garden, 5.2 m along x.</summary>
    private static void Screen(Form f)
    {
        const double Long = 5.2, High = 2.5;
        f.Use(new Finish(0x86B4CC, SurfaceKind.Even)).SolidBlock((0, 0, -0.06), (Long, High, 0)).Use(new(0x8CB45A, SurfaceKind.Even))
            .Face(0.02, false, (0, 0), (Long, 0), (Long, 0.5), (3.9, 0.74), (2.6, 0.62), (1.3, 0.4), (0, 0.56));
        foreach (var (x, size) in new[] { (1.2, 0.75), (3.2, 1.1) }) f.At((x, 0.24, 0), () => Giraffe(f), scale: size);
        f.Use(FrameWhite).Beam((0, High, -0.03), (Long, High, -0.03), 0.1);
    }

    /// <summary>As a child paints it, 1.9 m high.</summary>
    private static void Giraffe(Form f)
    {
        const double Z = 0.085;
        Finish coat = new(0xE0A030, SurfaceKind.Even), spots = new(0x9C5A24, SurfaceKind.Even);
        f.Use(coat).Face(Z, false, (-0.42, 0.6), (0.36, 0.6), (0.42, 1), (-0.42, 0.92))
            .Face(Z, false, (0.2, 0.9), (0.42, 0.9), (0.72, 1.72), (0.58, 1.76))
            .Face(Z, false, (0.54, 1.62), (0.96, 1.56), (0.96, 1.7), (0.6, 1.84));
        // Legs reach 2 cm into the body, which begins at 0.6, so no gap shows.
        foreach (double x in new[] { -0.4, -0.24, 0.14, 0.28 }) f.Sheet(x, 0, x + 0.08, 0.62, Z);
        f.Use(spots).Stripe((-0.42, 0.9), (-0.56, 0.5), 0.04, Z).Stripe((0.62, 1.8), (0.6, 1.94), 0.04, Z);
        foreach (var (x, y) in new[] { (-0.28, 0.78), (-0.06, 0.84), (0.14, 0.72), (0.3, 0.9), (0.4, 1.14), (0.5, 1.4) })
            f.Sheet(x - 0.055, y - 0.055, x + 0.055, y + 0.055, Z + 0.015);
    }

    /// <summary>What one sees from the street: boards in all colours, and flowers that hang over the edge of the roof.</summary>
    private static void Edge(Form f)
    {
        Finish[] paints = [ShopRed, OstrinYellow, TrevaBlue, QuistGreen, MerchantOrange];
        for (int i = 0; i < 62; i++)
        {
            // Boards 0.24 wide every 0.3 m leave gaps of 6 cm; the sine lets their tops wave
            // between 0.84 and 1.16.
            double x = i * 0.3 - 9.25;
            f.Use(paints[i % paints.Length]).Box((x, 0.16, -0.94), (x + 0.24, 1 + 0.16 * Math.Sin(i * 0.5), -0.9), 0.01);
        }
        for (int i = 0; i < 26; i++)
            f.At((i * 0.73 - 9.1, -0.35 - i % 3 * 0.2, 0.12), () =>
            {
                // Blossoms take seeds from 30 up, which the 26 leafy bushes never reach. The
                // golden ones, every third, are also those that hang highest.
                Undergrowth.Bush(f, i, 0.95, 0.95 + i % 4 * 0.15, f.Coarse ? 6 : 30, i % 4 == 0 ? LeafLime : LeafOak);
                Undergrowth.Bush(f, i + 30, 1, 0.85, f.Coarse ? 4 : 16, i % 3 == 0 ? BlossomGold : BlossomRose);
            });
    }

    /// <summary>For the treasurer.</summary>
    private static void Chair(Form f)
    {
        f.Use(ShopBlue.On(SurfaceKind.Cloth)).Box((-0.22, 0.42, -0.22), (0.22, 0.48, 0.22), 0.01)
            .Box((-0.22, 0.48, -0.26), (0.22, 0.95, -0.22), 0.01).Use(Rubber);
        // The hubs lie at 0.3, the wheels' own radius, so that they just touch the ground.
        foreach (double x in new[] { -0.3, 0.26 })
            f.Lathe((x, 0.3, 0), (x + 0.04, 0.3, 0), 18, (0, 0.27), (0, 0.3), (0.04, 0.3), (0.04, 0.27));
        f.Use(Chrome).Cylinder((-0.3, 0.3, 0), (0.3, 0.3, 0), 0.02, 6, 0);
        Figures.SittingChild(f, 3, 0.48);
    }
}
