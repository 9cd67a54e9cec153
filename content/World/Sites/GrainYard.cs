/*
 * Builds the yard round a silo from primitives placed on a Form, and the timed scenes in which
 * dough swells out of it. Build lays the paving and calls the private Shop, Loading and Guests,
 * which call Bakery, Counter and Crumb in turn; Ears, Harvest, Dough, Pigeons and Intake are
 * public entries of their own that Build does not call. The timed parts share one clock: Rises and
 * Risen set when the dough swells, and the birds, the loaders and the thrown crumb take their
 * moments from them. Loaf draws the dough's shape both for the silo and, scaled down, for the
 * crumb. Coarse forms get fewer and larger pieces.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Round the miller's silo: his shop, where one buys flour and bread, and a cart that is being loaded.</summary>
internal static class GrainYard
{
    public static void Build(Form f)
    {
        // The paving ends at y = 0.05, which is why nearly everything placed after it stands at
        // that height. Whoever changes the slab's top must move those places too.
        f.Use(Cobbles).Block((-12.2, -0.1, -12), (12.2, 0.05, 12.4));
        Shop(f);
        Loading(f);
        Guests(f);
        f.At((-11.8, 0.05, 11.7), () => Gardening.Border(f, 8.8, 1.2, 2)).At((5.4, 0.05, 11.4), () => Gardening.Border(f, 6.4, 1.2, 4));
        foreach (var (x, z) in new[] { (-11.2, -3.0), (11.2, 9) }) f.At((x, 0.05, z), () => Gardening.Ring(f, 0.9, 2))
            .At((x, 0.05, z), () => YardBeds.YoungTree(f));
        // Yaw 90 turns the row's x towards -z, so its 21 m run from z = 10.4 to -10.6 and stay on
        // the paving.
        f.At((-12.1, 0.05, 10.4), () => Hops(f, 21), yaw: 90); // they hide the neighbour's hall
        foreach (double z in new[] { 9.4, 6.2, 2.6 }) f.At((-10.9, 0.05, z), () => Lights.Flood(f, 5, 1.4), yaw: 90);
        foreach (double z in new[] { -6.4, -1, 4.2 }) f.At((11.7, 0.05, z), () => Gardening.Ring(f, 0.5, 5))
            .At((11.7, 0, z), () => Gardening.Tree(f, (0, 0, 0), 7.4, Plants.Habit.StreetLime)); // and these the sand on the quay
        f.At((3.8, 0.05, 9.2), () => Figures.Labourer(f, 3), yaw: 90);
        foreach (var (x, z) in new[] { (-3.9, 3.2), (4.6, 3.6) }) f.At((x, 0.05, z), () => Lights.Lantern(f));
    }

    /// <summary>They climb along x on wires between high posts, as thick as a hedge.</summary>
    private static void Hops(Form f, double length)
    {
        const double High = 5.4, Apart = 3.5, Each = 0.8, Row = 0.85;
        // With 21 m and 3.5 m between posts there are seven of them, at 0, 3.5 and so on up to 21.
        // The bound is inclusive, so that the wires also end at a post when the length is a
        // multiple of Apart.
        for (double x = 0; x <= length; x += Apart) f.Use(WoodDark).SolidBlock((x - 0.07, -0.3, -0.07), (x + 0.07, High + 0.3, 0.07));
        foreach (double y in new[] { 1.4, 3.4, High }) f.Use(FrameDark).Beam((0, y, 0), (length, y, 0), 0.02);
        // A coarse form doubles the step both ways and so plants a quarter of the bushes: for 21 m
        // it is 13 by 3 in place of 26 by 6. They are wider and higher there to close the gaps.
        for (double x = 0.3; x < length; x += f.Coarse ? 2 * Each : Each)
            for (double y = 0; y < High - 0.4; y += f.Coarse ? 2 * Row : Row)
            {
                // The seed comes from the place, so the hedge looks the same each time it is
                // built. At x = 0.3, y = 0 it is 3: no shift along x, 0.15 in z, and the oak's
                // colour because 3 is divisible by 3.
                int seed = (int)(x * 11 + y * 37);
                f.At((x + seed % 3 * 0.12, y, seed % 4 * 0.05), () =>
                {
                    Plants.Undergrowth.Bush(f, seed, f.Coarse ? 2.2 : 1.4, f.Coarse ? 2 : 1.4, f.Coarse ? 5 : 34,
                        seed % 3 == 0 ? LeafOak.Lighter(14) : LeafLime.Lighter(10));
                    if (seed % 3 == 0 && !f.Coarse) Plants.Undergrowth.Bush(f, seed + 1, 1.3, 1.2, 8, LeafLime.Lighter(46)); // its cones
                });
            }
    }

    /// <summary>Painted round the shaft, and lit at night: ears of wheat, as high as a house, below a blue sky.</summary>
    public static void Ears(Form f, double radius, double top)
    {
        // The ears hang on these: grain i starts at Lowest + i * Grain, and the tip follows at 2.6
        // + 7 * 0.95 + 0.4 = 9.65 m.
        const double Foot = 2.2, Grain = 0.95, Lowest = 2.6;
        const int Grains = 7;
        // Three layers lie round the shaft and must keep this order outwards: sky, then stalk and
        // awns, then grains 0.01 further out. A coarse form holds the paint 0.3 m off the shaft
        // instead of 0.09, well clear of the sky.
        double sky = radius + 0.03, paint = radius + (f.Coarse ? 0.3 : 0.09), tip = Lowest + Grains * Grain + 0.4;
        f.Use(dusk).Cylinder((0, Foot, 0), (0, top - 2.4, 0), sky, 32, 0);
        // Turn carries an ear round the shaft. Up lifts its grains, awns and tip, while the stalk
        // keeps its height, so neighbours don't look like copies.
        foreach (var (turn, up) in new[] { (0.0, 0.0), (52, 0.8), (-52, 0.5), (110, 0.1), (168, 0.6), (-110, 0.4) })
            f.At((0, 0, 0), () =>
            {
                f.Use(stalk).FaceRound(paint, (-0.07, Foot), (0.07, Foot), (0.05, tip - 0.6), (-0.05, tip - 0.6));
                for (int i = 0; i < Grains; i++)
                {
                    // Grains shrink by 5.5 % from one pair to the next: the lowest has size 1, the
                    // seventh 1 - 6 * 0.055 = 0.67. That makes the ear taper towards its tip.
                    double y = Lowest + up + i * Grain, size = 1 - i * 0.055;
                    foreach (int side in new[] { -1, 1 })
                    {
                        // Light and dark pairs take turns by the parity of i, otherwise
                        // overlapping grains would run into one golden patch.
                        f.Use(i % 2 == 0 ? wheat : wheat.Lighter(22)).FaceRound(paint + 0.01, Leaf(0.05, y, 0.62 * size, 1.25 * size,
                            side));
                        f.Use(stalk).FaceRound(paint, Leaf(0.45 * size, y + 0.9, 0.22, 1.9 * size, side, 0.03));
                    }
                }
                f.Use(wheat.Lighter(30)).FaceRound(paint + 0.01, (-0.02, tip + up), (0.02, tip + up), (0.2, tip + 0.5 + up),
                    (0, tip + 1.4 + up), (-0.2, tip + 0.5 + up));
            }, yaw: turn);
        // Twelve bulbs at 30 degrees close the circle. Their boxes reach 0.06 m to both sides of
        // the radius, so they sit astride it.
        for (int i = 0; i < 12; i++)
            f.At((0, top + 1, 0), () => f.Use(Bulb).Box((-0.08, 0, radius - 0.06), (0.08, 0.16, radius + 0.06), 0), yaw: i * 30);
    }

    /// <summary>It begins at the stalk and leans outwards: to the right, or mirrored to the left.</summary>
    private static Flat[] Leaf(double from, double y, double reach, double height, int side, double half = 0.16)
    {
        // The lowest grain on the right, with from 0.05, y 2.6, reach 0.62 and height 1.25, gets
        // the corners (0.05, 2.6), (0.582, 3.0375), (0.67, 3.85) and (0.205, 3.375). Half widens
        // just the second corner, the belly.
        Flat[] right = [(from, y), (from + reach * 0.6 + half, y + height * 0.35), (from + reach, y + height),
            (from + reach * 0.25, y + height * 0.62)];
        // Mirroring x turns the direction in which the corners run, hence they are reversed as
        // well. Both sides then wind the same way round.
        return side > 0 ? right : [.. right.Reverse().Select(static p => new Flat(-p.X, p.Y))];
    }

    /// <summary>
    /// The ears and the heaps on the conveyor share wheat, so a new colour here shows on both.
    /// </summary>
    private static readonly Finish dusk = new(0x3A5F70, SurfaceKind.Sign, 0.06), wheat = new(0xC8952E, SurfaceKind.Sign, 0.34),
        stalk = new(0x9C8A3A, SurfaceKind.Sign, 0.24);

    /// <summary>The first harvest goes up, heap behind heap, on top of the conveyor.</summary>
    public static void Harvest(Form f, Point from, Point to)
    {
        // Heaps lie Apart metres from each other and travel that far in Seconds, which makes about
        // 1.2 m a second.
        const double Apart = 1.1, Seconds = 0.9, Belt = 1.08; // over the line on which the conveyor lies
        Vector3 way = Form.V(to) - Form.V(from);
        // One heap fewer than would fit, since the row moves on by a whole step: on 12 m there are
        // nine, and the last one gets 9.9 m far. Below 2.2 m there are none.
        int heaps = (int)(way.Length() / Apart) - 1;
        // A vector along the conveyor, Apart metres long. It divides by the length, so from and to
        // must not be the same place.
        Point step = Form.Between((0, 0, 0), (way.X, way.Y, way.Z), Apart / way.Length());
        // The row slides forward by one step and jumps back. At the jump a heap is where the next
        // one stood, so the eye sees an endless stream. After 1.35 seconds the phase is 1.5 % 1,
        // half a step.
        f.Moving(seconds => (Form.V(step) * (float)(seconds / Seconds % 1), Quaternion.Identity), grain =>
        {
            for (int i = 0; i < heaps; i++)
                grain.At((from.X + step.X * i, from.Y + step.Y * i + Belt, from.Z + step.Z * i), () =>
                    grain.Use(wheat).Cone((0, -0.12, 0), (0, 0.34, 0), 0.56, 0.06, grain.Coarse ? 5 : 12, 0));
        });
    }

    /// <summary>Seconds of the film between which the silo rises.</summary>
    private const double Rises = 5.2, Risen = 7.7;

    /// <summary>Seconds after which somebody has eaten up what has risen.</summary>
    public const double Eaten = 70;

    /// <summary>
    /// Flour, a damp night, and somebody's yeast: what is in the silo comes up over its edge like a loaf in its tin, golden brown, and
    /// lifts the lid as a hat.
    /// </summary>
    /// <param name="lid">Drawn from the silo's top on.</param>
    public static void Dough(Form f, double top, double radius, Action<Form> lid)
    {
        // The swelling is a flick-book: 22 finished loaves, shown one after another for about 0.11
        // seconds each. More steps make it smoother and cost as many more shapes.
        const int Steps = 22;
        const double High = 6.2, Wide = 2.5;
        for (int i = 0; i < Steps; i++)
        {
            // Share counts from i + 1, so the first loaf already has some height and the last one
            // is full size. A loaf's end is the same fraction as the start of its successor, which
            // leaves neither a gap nor two at once.
            double share = (i + 1.0) / Steps, from = double.Lerp(Rises, Risen, (double)i / Steps);
            // The last loaf has no successor and stays until it is Eaten.
            double until = i + 1 < Steps ? double.Lerp(Rises, Risen, share) : Eaten;
            // Height grows evenly but the bulge with the square: halfway it is 3.1 m high and
            // 0.625 m over the edge. So it climbs first and spills over later. Its radius is 0.1
            // less than the silo's, to fit inside.
            f.Moving(Motions.Between(from, until), loaf => loaf.At((0, top, 0), () => Loaf(loaf, High * share, radius - 0.1,
                Wide * share * share)));
        }
        f.At((0, top, 0), () => f.Moving(seconds =>
        {
            // Before the swelling, and again once the loaf is gone, the lid rests on the silo.
            // Without the second condition it would hang in the air.
            if (seconds < Rises || seconds >= Eaten) return (Vector3.Zero, Quaternion.Identity);
            double share = Math.Min(1, (seconds - Rises) / (Risen - Rises));
            // The square lets the tilt begin from nothing. Once all has risen it sways between 8
            // and 18; at 6.45 seconds share is 0.5 and the tilt about 3.
            double nods = share * share * (13 + 5 * Math.Sin(2.6 * (seconds - Rises)));
            // The lid moves with the loaf's top and ends 0.2 above it, at 6.4 m.
            return (new(0, (float)(High * share + 0.2 * share), 0), Turn.About(Vector3.UnitZ, (float)nods));
        }, lid));
    }

    /// <summary>Seconds after which a crumb of it lies on the table.</summary>
    private const double CrumbLands = Risen + 0.75;

    /// <summary>
    /// A crumb of it comes down on the only free table, and is a loaf for the whole yard. Those who wanted to sit there leap back.
    /// </summary>
    private static void Crumb(Form f, Point table)
    {
        const double Top = 0.77, Leap = 0.8;
        f.At(table, () => LittleThings.PicnicTable(f, isLaid: false));
        // The loaf's underside reaches 0.4 below its origin, 0.092 after scaling, and the lift of
        // 0.1 keeps that just above the table top. Throw is told when the flight starts, not when
        // it ends, so CrumbLands has to match its landing.
        Surprises.Throw(f, Risen, (table.X - 2.4, 24, table.Z - 7), table with { Y = table.Y + Top }, 0, static crumb =>
            crumb.At((0, 0.1, 0), () => Loaf(crumb, 6.2, 2.5, 2.5), scale: 0.23));
        // Two reactions are nested: the guests talk until 5.8 seconds, marvel at the silo until
        // 8.35, and then stand startled 0.8 m further from the table. The inner change must come
        // before the outer one to be seen.
        foreach (var (side, who) in new[] { (-1, 1), (1, 13) })
            f.At((table.X + side * 1.5, table.Y, table.Z + 0.1), () => Surprises.Reacts(f, CrumbLands - 0.1,
                sees => Surprises.Reacts(sees, Rises + 0.6, (talks => Figures.Talk(talks, who), -80 * side),
                    (marvels => Figures.Marvel(marvels, who), 190)),
                struck => struck.At((side * Leap, 0, 0.1), () => Figures.Startle(struck, who), yaw: -80 * side)));
    }

    /// <summary>Pale where it has just come out, then brown, with a cut round its top along which it has burst open.</summary>
    private static void Loaf(Form f, double high, double radius, double over)
    {
        Finish pale = new(0xB98B4C, SurfaceKind.Cloth), crust = new(0x8A4A1A, SurfaceKind.Cloth), cut = new(0xD2AC70, SurfaceKind.Cloth);
        // Foot is the height at which the loaf is widest, belly its radius there. Below it the
        // side swells out from the tin, above it the dome closes.
        double belly = radius + over, foot = 0.16 * high;
        // A quarter of an ellipse, given as height and radius: share 0 is the widest ring, 1 the
        // top on the axis. For the full loaf over a radius of 2.5, At(0.46) is about 4.44 m up and
        // 3.75 m wide from the axis.
        Flat At(double share)
        {
            (double sin, double cos) = Math.SinCos(share * Math.PI / 2);
            return (foot + (high - foot) * sin, belly * cos);
        }
        // The profile begins 0.4 below the edge, so no gap shows between loaf and silo. The bands
        // that follow start at the ring where the one before ended, here At(0.12); move such a
        // share in both places.
        f.Use(pale).Lathe((0, 0, 0), (0, 1, 0), 40, (-0.4, radius), (0, radius), (foot * 0.3, radius + over * 0.75), (foot * 0.7, belly),
            At(0), At(0.12));
        f.Use(crust).Lathe((0, 0, 0), (0, 1, 0), 40, At(0.12), At(0.24), At(0.36), At(0.46));
        f.Use(cut).Lathe((0, 0, 0), (0, 1, 0), 40, At(0.46), At(0.53), At(0.58));
        f.Use(crust.Lighter(-8)).Lathe((0, 0, 0), (0, 1, 0), 40, At(0.58), At(0.7), At(0.82), At(0.92), At(1));
    }

    /// <summary>They have found the silo before the miller has: they sit on its rail until it moves.</summary>
    public static void Pigeons(Form f, double top, double radius)
    {
        const int Flocks = 4, Birds = 7;
        // The first flock leaves at 4.8 seconds, just before the dough rises, and the others
        // follow 0.35 apart.
        const double Leave = Rises - 0.4, Gone = 13;
        for (int flock = 0; flock < Flocks; flock++)
        {
            double turn = double.DegreesToRadians(flock * 52 - 80), leave = Leave + flock * 0.35;
            (double sin, double cos) = Math.SinCos(turn);
            // Sine goes to x and cosine to z, so angle 0 looks along +z. The flocks sit at -80,
            // -28, 24 and 76 degrees.
            Point seat = (radius * sin, top + 1.05, radius * cos);
            Func<double, Point> way = Motions.Over(seat, (seat.X * 2.1, top + 3, seat.Z * 1.8), (seat.X * 3.6, top + 4.6, seat.Z * 2.4),
                (seat.X * 5.6, top + 6.6, seat.Z * 2.6), (seat.X * 8, top + 9, seat.Z * 2.4), (seat.X * 11, top + 12, seat.Z * 2));
            int first = flock * Birds;
            f.Moving(Motions.Passing(leave, Gone, way), birds =>
            {
                // Seeded anew inside the drawing, so a flock is scattered the same way whenever it
                // is drawn. An additional roll in the loop would shift the birds after it.
                var dice = new Dice(first + 3);
                for (int i = 0; i < Birds; i++)
                    birds.At((dice.Between(-1.3, 1.3), dice.Between(-0.9, 0.9), dice.Between(-1.3, 1.3)), () =>
                        Fowl.FlyingPigeon(birds, first + i), yaw: dice.Between(-50, 50), scale: 1.5);
            });
        }
    }

    /// <summary>Below the conveyor's foot, where carts are emptied: a little brick house with a wide door.</summary>
    public static void Intake(Form f)
    {
        // The chain ends with TileSlate because the roof in the next statement takes the finish
        // that was set last.
        f.Use(BrickRed).SolidBlock((-1.5, 0, -1.4), (1.5, 2.5, 1.4)).Use(Limestone).Box((-1.62, 2.3, -1.52), (1.62, 2.5, 1.52), 0.01)
            .Use(ShopGreen.On(SurfaceKind.Wood)).Box((-1.05, 0, 1.38), (1.05, 1.9, 1.46), 0).Use(Limestone)
            .Box((-1.2, 1.9, 1.36), (1.2, 2.1, 1.5), 0.01).Use(TileSlate);
        foreach (int side in new[] { -1, 1 }) f.Front(-1.8, 1.8, 0, (0, 3.5), (side * 1.75, 2.45), (side * 1.75, 2.56), (0, 3.64));
        // The gable's peak at 3.45 stays under the roof's lower face at 3.5, otherwise brick would
        // pierce the slates.
        f.Use(BrickRed).Front(-1.5, 1.5, 0, (-1.4, 2.5), (1.4, 2.5), (0, 3.45));
        f.At((0, 2.1, 1.5), () => Lights.OnWall(f));
    }

    private static void Shop(Form f) => f.At((-7.9, 0.05, 7.2), () =>
    {
        // The three Solid boxes leave out the corner behind the window, x from -2.4 to 0.4 and z
        // from 0.4 to 1.8, where Bakery places its figure. The larch boxes leave the opening
        // itself, from -1.9 to 0.4 and 0.9 to 2.25 m high.
        f.Solid((-2.4, 0, -2), (2.4, 0.9, 0.4)).Solid((0.4, 0, 0.4), (2.4, 0.9, 2)).Solid((-2.4, 0, 1.8), (0.4, 0.9, 2))
            .Use(BrickRed).Block((-2.4, 0, -2), (2.4, 0.9, 2)).Use(Larch).Box((-2.35, 0.9, -1.95), (2.35, 2.8, 0.4), 0)
            .Box((-2.35, 0.9, 0.4), (-1.9, 2.8, 1.95), 0).Box((0.4, 0.9, 0.4), (2.35, 2.8, 1.95), 0)
            .Box((-1.9, 2.25, 0.4), (0.4, 2.8, 1.95), 0).Use(ShopGreen.On(SurfaceKind.Wood)).Box((0.9, 0, 1.9), (1.9, 2.2, 2), 0);
        f.At((-0.75, 0.9, 0.4), () => Bakery(f));
        f.Use(TileRed);
        foreach (int side in new[] { -1, 1 }) f.Front(-2.8, 2.8, 0, (0, 4.1), (side * 2.5, 2.55), (side * 2.5, 2.68), (0, 4.25));
        f.Use(Larch).Front(-2.35, 2.35, 0, (-1.95, 2.8), (1.95, 2.8), (0, 4.05));
        f.At((-0.1, 2.95, 2.3), () => Boards.OnWall(f, ShopGreen, SignGold, "TOLLIVER FLOUR", 4.4, 0.7));
        // Seven stripes of 0.36 cover -2.1 to 0.42, a little more than the window, with green at
        // both ends.
        for (int i = 0; i < 7; i++) f.Use(i % 2 == 0 ? ShopGreen.On(SurfaceKind.Cloth) : Sailcloth)
            .Front(i * 0.36 - 2.1, i * 0.36 - 1.74, 0, (1.95, 2.5), (3.1, 2.1), (3.1, 2.14), (1.95, 2.54));
        Counter(f);
        f.At((0.6, 0, 3.3), () => Figures.Talk(f, 9), yaw: 200).At((-1.1, 0, 3.7), () => Figures.Child(f, 2), yaw: 150)
            .At((1.5, 0, 3.5), () => Figures.Stand(f, 14), yaw: 235).At((2.6, 0, 2.8), () => Boards.Chalked(f, "RYE", "WHEAT", "YES."));
    });

    /// <summary>Behind the open window: shelves full of bread in warm light, and the miller's daughter.</summary>
    private static void Bakery(Form f)
    {
        // These must match the opening that Shop leaves: 2 * 1.15 is its width of 2.3, and 0.9 +
        // 1.35 its upper edge at 2.25.
        const double Half = 1.15, High = 1.35;
        Finish wall = new(0xB98748, SurfaceKind.Sign, 0.26);
        f.Use(wall).Sheet(-Half, 0, Half, High, 0.01).Pane((-Half, 0, 1.5), (-Half, 0, 0), (-Half, High, 0), (-Half, High, 1.5))
            .Pane((Half, 0, 0), (Half, 0, 1.5), (Half, High, 1.5), (Half, High, 0));
        foreach (double y in new[] { 0.42, 0.84 })
        {
            f.Use(Lights.Through(Larch)).Box((-Half, y, 0), (Half, y + 0.04, 0.3), 0);
            // A coarse form has the shelves but no bread.
            for (int i = 0; i < (f.Coarse ? 0 : 9); i++)
                f.Use(Lights.Through(i % 3 == 0 ? Straw : i % 3 == 1 ? Straw.Lighter(-26) : Linen))
                    .Box((i * 0.25 - 1.1, y + 0.04, 0.05), (i * 0.25 - 0.89, y + 0.17 + i % 2 * 0.06, 0.27), 0.05);
        }
        f.At((-0.35, -0.72, 0.85), () => Figures.Stand(f, 16));
    }

    /// <summary>Before the window, with fresh bread on it.</summary>
    private static void Counter(Form f)
    {
        f.Use(Larch).Box((-2, 0.86, 2), (0.5, 0.92, 2.5), 0.01).Use(BrickRed).Block((-1.9, 0, 2), (0.4, 0.86, 2.3));
        for (int i = 0; i < 9 && !f.Coarse; i++)
            f.Use(i % 3 == 1 ? Straw.Lighter(-24) : Straw).Box((i * 0.26 - 1.84, 0.92, 2.08), (i * 0.26 - 1.66, 1.04, 2.42), 0.04);
    }

    /// <summary>One eats here what has just come out of the oven.</summary>
    private static void Guests(Form f)
    {
        f.At((1.7, 0.05, 9.5), () => Table(f, 17), yaw: 12).At((-2.5, 0.05, 9.9), () => Table(f, 11), yaw: -9)
            .At((-0.9, 0.05, 5.4), () => Table(f, 3), yaw: 6);
        f.At((-4.5, 0.05, 6.6), () => LittleThings.Bicycle(f, ShopRed), yaw: 84);
        Crumb(f, (1.3, 0.05, 12));
        f.At((0.1, 0.05, 9.2), () => Surprises.Reacts(f, CrumbLands, (static talks => Figures.Talk(talks, 22), -50),
            (static sees => Figures.Startle(sees, 22), 80))).At((-4.6, 0.05, 10.8), () => Figures.RunningChild(f, 6), yaw: 50);
        foreach (double x in new[] { -9.9, -5.7 }) f.At((x, 0.05, 10.95), () => Lights.Flood(f, 3, 2.4)); // behind the flowers
        Lights.Festoon(f, (-12.1, 4.6, 10.4), (-4.3, 5.4, 0.5), 0.5);
        foreach (double x in new[] { -0.2, 4.6 }) f.At((x, 0.05, 11.5), () => Lights.Low(f));

        // The child and the first adult share a number, and the second adult has it plus five.
        static void Table(Form f, int who)
        {
            LittleThings.PicnicTable(f);
            f.At((-0.5, 0, -0.72), () => Figures.Sit(f, who), yaw: 8).At((0.4, 0, -0.72), () => Figures.Sit(f, who + 5), yaw: -12)
                .At((0.5, 0, 0.72), () => Figures.SittingChild(f, who), yaw: 196);
        }
    }

    private static void Loading(Form f)
    {
        f.At((2.2, 0.05, 6.4), () =>
        {
            Stores.Pallet(f);
            // Three sacks in a row and three layers: i = 5 is column 2, layer 1, so x runs from
            // 0.2 to 0.58 and y from 0.37 to 0.58. Layers are 0.22 apart and sacks 0.21 high, so
            // they don't cut into each other.
            for (int i = 0; i < 9; i++) f.Use(Linen).Box((i % 3 * 0.4 - 0.6, 0.15 + i / 3 * 0.22, -0.38),
                (i % 3 * 0.4 - 0.22, 0.36 + i / 3 * 0.22, 0.38), 0.08);
        }, yaw: 12);
        // The number of the figure also delays it, by 0.03 seconds each: 5 looks up at 6.15, 12 at
        // 6.36 and 16 at 6.48. They would otherwise turn like one man.
        foreach (var (x, z, who) in new[] { (-4.4, 7.6, 12), (-0.2, 7.2, 16), (0.7, 6.9, 5) })
            f.At((x, 0.05, z), () => Surprises.Reacts(f, Rises + 0.8 + who * 0.03, calm => calm.At((0, 0, 0), () =>
                Figures.Talk(calm, who), yaw: who * 40), sees => sees.At((0, 0, 0), () => Sees(sees, who), yaw: 170)));

        static void Sees(Form f, int who)
        {
            if (who == 16) Figures.Point(f, who);
            else Figures.Startle(f, who);
        }
        f.At((3.8, 0.05, 7.2), () => Figures.Labourer(f, 2), yaw: -70).At((1.8, 0.05, 7.3), () => Figures.Stand(f, 10), yaw: 60)
            .At((-0.3, 0.05, 10.9), () => LittleThings.Dog(f, OstrinBlack), yaw: 40);
    }
}
