/*
 * Furnishes a court with neighbours, a café, a band, balconies, gardens and lamps, and with a
 * roundabout of kitchen chairs hung in its tree. Build is the way in and passes one Form to
 * helpers that each draw a share of the scene, in metres from the site's middle. What stands still
 * is placed with At, while the basket and the chairs get their pose from functions of the film's
 * seconds. Several helpers depend on each other's numbers: the bench, the chairs and the lost hat
 * must agree in place and time, and balconies, stone bands and basket share one storey height. A
 * coarse Form gets fewer plants and simpler shapes.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The court of a house that was built round a tree. The tree stands in the middle, the street lies towards +z.</summary>
internal static class LimeCourt
{
    /// <summary>Metres from the site's middle towards the street.</summary>
    private const double Trunk = 3;

    public static void Build(Form f)
    {
        // The clinker overlaps the flagstones from z 10.6 to 12.4, and its top is 5 mm higher, so
        // the two surfaces don't coincide there. Whatever stands on the flagstones is therefore
        // placed at 0.04, and the walkers on the clinker at 0.05.
        f.Use(Flagstones).Block((-6.4, -0.2, -4), (6.4, 0.04, 12.4)).Use(Clinker).Block((-24, -0.2, 10.6), (24, 0.045, 12.4));
        Seat(f);
        Neighbours(f);
        Basket(f);
        Chairoplane(f);
        foreach (int side in new[] { -1, 1 }) Garden(f, side);
        Evening(f);
        foreach (int side in new[] { -1, 1 }) Door(f, side * 4.5);
        Roofs(f);
        Walls(f);
        // Three balconies on each wing, at the front wall: the wings are 10 m deep round z = -2,
        // so that wall is at z = 3. The seeds run from 1 to 3 on the left and from 4 to 6 on the
        // right, so no two balconies share one.
        foreach (double x in new[] { -12, 12 })
            for (int floor = 1; floor < 4; floor++) f.At((x, floor * Storey + 0.1, 3), () => Balcony(f, floor + (x > 0 ? 3 : 0)));
        f.At((-4.6, 0.04, 10.2), () => Boards.OnPosts(f, ShopGreen, 2.4, "THE OLD LIME", "SINCE 1702"), yaw: 8);
    }

    /// <summary>
    /// Height of one floor, used by the balconies, the stone bands and the upper end of the
    /// basket's line. Four of them make the 11.6 m that Walls and Roofs each write down as Top, so
    /// a change here has to be repeated there.
    /// </summary>
    private const double Storey = 2.9;

    /// <summary>
    /// What people have made of a balcony 5.9 m wide and 1.5 m deep, in two halves: flowers on its rail, a blind in stripes over one half,
    /// washing or a table below, and themselves.
    /// </summary>
    private static void Balcony(Form f, int seed)
    {
        const double Half = 2.85, Deep = 1.45, Rail = 0.95;
        f.Use(Clinker).Block((-Half, Rail - 0.26, Deep), (Half, Rail - 0.02, Deep + 0.24));
        // Starts 0.3 m inside the left end: 13 pairs of plants at 0.42 m, or 5 at 1.1 m when
        // coarse.
        for (double x = 0.3 - Half; x < Half; x += f.Coarse ? 1.1 : 0.42)
        {
            // Mixes place and balcony so that plants along one rail differ. The cast cuts towards
            // zero: at x = -2.55 with seed 1, -22.95 becomes -22, and the number is 9.
            int number = (int)(x * 9) + seed * 31;
            f.At((x, Rail - 0.12, Deep + 0.14), () => Plants.Undergrowth.Bush(f, number, 0.62, 0.5, f.Coarse ? 4 : 20, LeafOak));
            f.At((x + 0.1, Rail - 0.32, Deep + 0.26), () => Plants.Undergrowth.Bush(f, number + 1, 0.6, 0.62, f.Coarse ? 3 : 18,
                (seed % 3) switch { 0 => BlossomRose, 1 => BlossomGold, _ => number % 2 == 0 ? BlossomPale : BlossomRose }));
        }
        // Even seeds have the blind over the left half, odd ones over the right. It is 2.75 m
        // wide, so it runs from -2.85 to -0.1 or from 0.1 to 2.85 and leaves the middle free. The
        // washing or the child goes into the other half.
        int shaded = seed % 2 == 0 ? -1 : 1;
        Blind(f, shaded > 0 ? 0.1 : -Half, seed % 3 == 0 ? ShopRed : seed % 3 == 1 ? ShopOchre : ShopGreen);
        f.At((shaded * 1.6, 0, 0.85), () =>
        {
            if (seed % 3 == 0) Figures.Talk(f, seed * 3);
            else Figures.Stand(f, seed * 3 + 1);
        }, yaw: shaded * -20);
        // The second half of a conversation: the same seeds, 3 and 6, got a talking figure above,
        // and this one is turned the other way.
        if (seed % 3 == 0) f.At((shaded * 0.8, 0, 0.8), () => Figures.Stand(f, seed + 8), yaw: shaded * 50);
        if (seed % 2 == 0) Washing(f, shaded < 0 ? 0.3 : -Half + 0.1, seed);
        else f.At((shaded * -1.7, 0, 0.7), () => Figures.Child(f, seed), yaw: 10);
    }

    private static void Blind(Form f, double left, Finish cloth)
    {
        const int Stripes = 9;
        const double Wide = 2.75 / Stripes, Wall = 2.45, Low = 2.02, Out = 1.35;
        for (int i = 0; i < Stripes; i++)
        {
            // Nine stripes, with the coloured cloth on the even ones, so both outer edges are
            // coloured. The second pane lists its corners in reverse order to face the other way,
            // and lies 1 cm lower so that the two don't coincide. The sheet is the strip that
            // hangs from the front edge.
            double l = left + i * Wide, r = l + Wide;
            f.Use(i % 2 == 0 ? cloth.On(SurfaceKind.Cloth).Lighter(18) : Linen)
                .Pane((l, Low, Out), (r, Low, Out), (r, Wall, 0.02), (l, Wall, 0.02))
                .Pane((r, Low - 0.01, Out), (l, Low - 0.01, Out), (l, Wall - 0.01, 0.02), (r, Wall - 0.01, 0.02))
                .Sheet(l, Low - 0.14, r, Low, Out);
        }
    }

    private static void Washing(Form f, double left, int seed)
    {
        const double High = 2.05, Z = 1.15;
        Finish[] cloths = [Linen, TrevaBlue.On(SurfaceKind.Cloth), Mustard, Linen, ShopRed.On(SurfaceKind.Cloth)];
        f.Use(FrameWhite).Beam((left, High, Z), (left + 2.5, High, Z), 0.012);
        for (int i = 0; i < 5; i++)
        {
            // Pieces 0.4 m wide every 0.48 m end at 2.4 m, just within the line of 2.5 m. The
            // longest falls 0.87 m, to 1.18 m, and stays above the rail at 0.95. The seed shifts
            // lengths and colours along the line, so balconies differ.
            double x = left + 0.08 + i * 0.48, fall = 0.55 + (i + seed) % 3 * 0.16;
            f.Use(cloths[(i + seed) % cloths.Length]).Block((x, High - fall, Z - 0.01), (x + 0.4, High, Z + 0.01));
        }
    }

    /// <summary>In the wall of the middle wing: a step, a frame of stone, and a roof of copper over it.</summary>
    private static void Door(Form f, double x) => f.At((x, 0.04, -2.3), () =>
    {
        // Measured from the foot of the wall, with z pointing out of it. The two panes lie at
        // 0.13, a centimetre in front of the door leaf at 0.12; at the same depth they would
        // coincide with it.
        f.Use(Limestone).SolidBlock((-1.3, 0, 0), (1.3, 0.16, 1.1)).Box((-1, 0.16, 0), (-0.72, 2.7, 0.3), 0.01)
            .Box((0.72, 0.16, 0), (1, 2.7, 0.3), 0.01).Box((-1, 2.5, 0), (1, 2.8, 0.3), 0.01).Use(Oxblood.On(SurfaceKind.Wood))
            .Box((-0.72, 0.16, 0), (0.72, 2.5, 0.12), 0).Use(PaneClear)
            .Room(-0.5, 1.3, -0.08, 2.2, 0.13, RoomKind.Hall, 3, 29).Room(0.08, 1.3, 0.5, 2.2, 0.13, RoomKind.Hall, 4, 29)
            .Use(Copper).Front(-1.5, 1.5, 0, (0, 3.3), (1.3, 2.85), (1.3, 2.95), (0, 3.42));
        f.Use(Bulb).Cylinder((0, 2.78, 0.8), (0, 2.84, 0.8), 0.16, 12, 0).Light((0, 2.7, 0.8));
        // The cast turns 4.5 into 4 and -4.5 into -4, so the planters get 9 at the right door and
        // 1 at the left.
        foreach (double side in new[] { -1.5, 1.5 }) f.At((side, 0, 0.6), () => Furniture.Planter(f, (int)x + 5));
    });

    /// <summary>Bands of stone between the floors of both wings, and corner stones that are long and short in turn.</summary>
    private static void Walls(Form f)
    {
        const double Top = 11.6, Stone = 0.36, Proud = 0.05;
        f.Use(Limestone);
        foreach (double x in new[] { -12, 12 })
            f.At((x, 0, -2), () => f.Around(Form.Oblong(11, 10), (length, _) =>
            {
                for (int floor = 1; floor < 4; floor++)
                    f.Ledge(0, floor * Storey - 0.12, length, floor * Storey + 0.06, Proud);
                // 32 courses, the last ending at 11.5 m, just under the top of the wall. They are
                // left out when coarse.
                for (int i = 0; i * Stone < Top - Stone && !f.Coarse; i++)
                {
                    // The far end of a side gets 1 - wide, so where this end is 0.62 long the
                    // other is 0.38. Each corner thus shows a long face on one wall and a short
                    // one on the next, and the following course swaps them, as with real corner
                    // stones. Both reach out by Proud past the edge so that they meet round it.
                    double wide = i % 2 == 0 ? 0.62 : 0.38;
                    f.Ledge(-Proud, i * Stone + 0.02, wide, (i + 1) * Stone - 0.02, Proud)
                        .Ledge(length - 1 + wide, i * Stone + 0.02, length + Proud, (i + 1) * Stone - 0.02, Proud);
                }
            }));
    }

    /// <summary>Four slopes of slate behind the parapet of a wing.</summary>
    private static void Slates(Form f)
    {
        // Half and Deep are half the wing's 11 by 10 m, less 0.2 m for the parapet. Sides turned
        // by 90 degrees swap the two, so neighbouring slopes share their corners. The last two
        // points of each pane are the same, which makes it a triangle that ends at the common
        // peak.
        const double Half = 5.3, Deep = 4.8, Foot = 0.2, Top = 2.4;
        for (int side = 0; side < 4; side++)
        {
            double w = side % 2 == 0 ? Half : Deep;
            double d = side % 2 == 0 ? Deep : Half;
            f.At((0, 0, 0), () => f.Use(TileSlate).Pane((-w, Foot, d), (w, Foot, d), (0, Top, 0), (0, Top, 0)), yaw: side * 90);
        }
    }

    /// <summary>A cornice on each wing, and a garden that hangs over it.</summary>
    private static void Roofs(Form f)
    {
        const double Top = 11.6, Parapet = 0.62;
        foreach (double x in new[] { -12, 12 })
            f.At((x, Top, -2), () => Slates(f)).At((x, Top, -2), () => f.Around(Form.Oblong(11, 10), (length, side) =>
            {
                f.Use(Limestone).Box((-0.35, Parapet - 0.12, -0.35), (length + 0.35, Parapet + 0.1, 0.35), 0.02)
                    .Box((-0.2, -0.25, 0), (length + 0.2, -0.05, 0.2), 0.02);
                // Side 2, opposite side 0, gets no plants, because the condition fails at once.
                for (double at = 0.5; at < length && side != 2; at += 0.85)
                    f.At((at, Parapet - 0.25, 0.05), () =>
                    {
                        int seed = (int)(at * 9) + side;
                        Plants.Undergrowth.Bush(f, seed, 1.05, 0.8 + seed % 3 * 0.15, f.Coarse ? 5 : 28, LeafOak);
                        // Seeds that divide by three stay plain green; the others get blossom over
                        // the leaves.
                        if (seed % 3 > 0) Plants.Undergrowth.Bush(f, seed + 1, 1.1, 0.85, f.Coarse ? 3 : 14,
                            seed % 2 == 0 ? BlossomRose : BlossomPale);
                    });
            }));
    }

    /// <summary>A bench all round the trunk.</summary>
    private static void Seat(Form f) => f.At((0, 0, Trunk), () =>
    {
        f.At((0, 0.04, 0), () => Gardening.Ring(f, 1.5, 4));
        // Ten planks, 36 degrees apart. At 1.36 m long they meet about 2.1 m from the trunk,
        // overlap a little inside that and gape a little outside.
        for (int i = 0; i < 10; i++)
            f.At((0, 0.04, 0), () => f.Use(Larch).Box((-0.68, 0.42, 1.9), (0.68, 0.48, 2.35), 0).Use(FrameDark)
                .Box((-0.55, 0, 1.95), (-0.49, 0.42, 2.3), 0), yaw: i * 36);
        // The outer At turns and the inner one steps out by 2.1 m, so the angle moves a sitter
        // round the trunk. The one at 310 degrees catches the hat in LosesHerHat: move her and its
        // landing point must follow.
        foreach (var (turn, who) in new[] { (20.0, 4), (52, 7), (310, 2) }) f.At((0, 0.04, 0), () =>
            f.At((0, 0, 2.1), () => Figures.Sit(f, who)), yaw: turn);
        f.At((0, 0.04, 0), () => f.At((0, 0, 2.1), () => Figures.SittingChild(f, 1)), yaw: 75);
    });

    private static void Neighbours(Form f)
    {
        f.At((-5.4, 0.04, 7.8), () => Gatherings.Cafe(f, 3, 1, ShopGreen));
        f.At((5, 0.04, 7), () => StreetLife.Band(f), yaw: -24);
        f.At((4.6, 0.04, 3.8), () => Figures.CheeringChild(f, 0), yaw: 200).At((5.2, 0.04, 2.2), () => Figures.Child(f, 3), yaw: 10)
            .At((4.9, 0.04, 3), () => LittleThings.Ball(f, ShopRed));
        foreach (var (x, paint) in new[] { (-0.7, ShopRed), (0, CraneBlue), (0.7, OstrinYellow) }) // against the wall between the doors
            f.At((x, 0.04, -1.3), () => LittleThings.Bicycle(f, paint), yaw: 86);
        f.At((8.6, 0.05, 11.4), () => Figures.Walk(f, 9), yaw: -90).At((7.7, 0.05, 11.7), () => LittleThings.Dog(f, WoodPale), yaw: -90);
        LosesHerHat(f);
    }

    /// <summary>She stands where the chairs pass lowest, until a foot kicks her hat off: it lands on somebody's head.</summary>
    private static void LosesHerHat(Form f)
    {
        // The chairs reach full swing at 8.0 seconds, so the kick comes just after. They then hang
        // about 3.8 m from the trunk, and she stands 4.1 m from it. These times and places are
        // written out here and don't follow changes to Chairoplane.
        const double Kicked = 8.3, X = 0.9, Z = 7;
        const int Who = 18;
        f.At((X, 0.04, Z), () => Surprises.Reacts(f, Kicked, static calm =>
        {
            Figures.Watch(calm, Who);
            calm.At((0, 1.74, 0), () => Hat(calm));
        }, static robbed => Figures.Startle(robbed, Who)), yaw: 200);
        // Starts at the moment Reacts swaps the figure with a hat for the one without, so there is
        // only one hat to be seen. It ends 2.4 m from the trunk at 310 degrees, over the sitter
        // there.
        Surprises.Throw(f, Kicked, (X, 1.8, Z), (-1.84, 1.32, 4.54), 1.5, Hat);
    }

    /// <summary>
    /// The origin is the underside of the brim, so the same shape serves on a head and in flight.
    /// The ribbon's radius of 0.127 is just more than the crown's 0.125; any less and it would sink
    /// into the straw.
    /// </summary>
    private static void Hat(Form f) => f.Use(Straw).Lathe((0, 0, 0), (0, 1, 0), f.Coarse ? 8 : 22, (0, 0.24), (0.015, 0.24), (0.02, 0.125),
        (0.12, 0.11), (0.14, 0.07), (0.145, 0)).Use(ShopRed.On(SurfaceKind.Cloth)).Cylinder((0, 0.02, 0), (0, 0.055, 0), 0.127, 20, 0);

    /// <summary>Something for the band slides down a line from a balcony on the second floor.</summary>
    private static void Basket(Form f)
    {
        const double From = 2, Until = 7.4;
        Point rail = (9.3, 2 * Storey + 1.1, 4.9), hand = (6.6, 1.3, 8);
        // The line runs 0.3 m above the basket's path because the handle rises that far over the
        // basket's origin.
        f.Use(FrameDark).Beam((rail.X, rail.Y + 0.3, rail.Z), (hand.X, hand.Y + 0.3, hand.Z), 0.018);
        // Clamping keeps the basket at the rail before 2 seconds and at the hand after 7.4.
        // Between them it moves evenly: at 4.7 seconds it is halfway, 4.1 m up.
        f.Moving(seconds => (Form.V(Form.Between(rail, hand, Math.Clamp((seconds - From) / (Until - From), 0, 1))), Quaternion.Identity),
            basket =>
            {
                basket.Use(Straw).Cone((0, -0.22, 0), (0, 0, 0), 0.15, 0.2, 14, 0).Use(FrameDark)
                    .Tube(0.012, 0.1, (-0.18, 0, 0), (-0.1, 0.3, 0), (0.1, 0.3, 0), (0.18, 0, 0)).Use(ShopOchre);
                for (int i = 0; i < 3; i++) basket.Beam((i * 0.09 - 0.09, -0.1, 0), (i * 0.14 - 0.14, 0.2, 0.05), 0.06); // loaves
            });
        f.At((6.1, 0.04, 8.6), () => Figures.CheeringChild(f, 7), yaw: 120);
    }

    /// <summary>
    /// Everybody has brought a chair from his kitchen and hung it into the old tree. They go round its trunk, faster and faster, and fly
    /// out over the heads of those who wait.
    /// </summary>
    private static void Chairoplane(Form f)
    {
        const int Chairs = 9;
        const double High = 5.5, Ring = 2.2, Rope = 3.3, Starts = 2.5, Speeding = 5.5, Round = 5.6, Out = 29;
        f.At((0, High, Trunk), () => f.Moving(static seconds =>
        {
            // Time as if at full speed throughout. While speeding up it grows with the square,
            // then evenly: at 5.5 seconds both formulas give 2.75 and the same speed, so there is
            // no jerk. Divided by Round that is 0.49 of a turn, or 177 degrees.
            double gone = Math.Max(0, seconds - Starts), turned = gone < Speeding ? gone * gone / (2 * Speeding) : gone - Speeding / 2;
            return (Vector3.Zero, Turn.About(Vector3.UnitY, (float)(360 * (turned / Round % 1))));
        }, ring =>
        {
            ring.Use(FrameDark).Around(Contour.Arc(0, 0, Ring, 0, -330, 11), (length, _) => ring.Beam((0, 0, 0), (length, 0, 0), 0.09));
            for (int i = 0; i < Chairs; i++)
            {
                // A copy for each chair: the loop variable is shared by all lambdas, and a pose
                // function called after the loop would see 9.
                int who = i;
                // From outside in: turn to the chair's place, step out to the ring, tilt about
                // that point, then go down the rope. The order matters, as the tilt has to swing
                // the chair away from the trunk. The last yaw of 90 makes it face the way it
                // flies.
                ring.At((0, 0, 0), () => ring.At((0, 0, Ring), () => ring.Moving(seconds =>
                {
                    // Grows from 0 to 1 between 2.5 and 8 seconds, and scales the sway as well, so
                    // the chairs hang still before the start. Adding who puts each out of step
                    // with the next.
                    double share = Math.Clamp((seconds - Starts) / Speeding, 0, 1);
                    return (Vector3.Zero, Turn.About(Vector3.UnitX, (float)(-Out * Motions.Eased(share)
                        - 3 * share * Math.Sin(2.2 * seconds + who))));
                }, chair => chair.At((0, -Rope, 0), () => KitchenChair(chair, who, Rope), yaw: 90))), yaw: i * 360.0 / Chairs);
            }
        }));
    }

    /// <summary>On four ropes that meet over it, with somebody from the house. Its seat is the origin.</summary>
    private static void KitchenChair(Form f, int who, double rope)
    {
        const double Half = 0.23;
        // Five paints for nine chairs: the last gets the fourth paint and hangs beside the first,
        // so no neighbours match.
        Finish[] paints = [ShopRed, CraneBlue, OstrinYellow, QuistGreen, FrameWhite];
        f.Use(paints[who % paints.Length].On(SurfaceKind.Wood)).Box((-Half, -0.04, -Half), (Half, 0, Half), 0.01)
            .Box((-Half, 0.3, -Half), (Half, 0.5, 0.04 - Half), 0.01);
        foreach (int side in new[] { -1, 1 })
            f.Beam((side * 0.21, -0.42, -0.21), (side * 0.21, 0.5, -0.21), 0.04)
                .Beam((side * 0.21, -0.42, 0.21), (side * 0.21, 0, 0.21), 0.04);
        f.Use(Sailcloth);
        // The two ropes of a side join 0.75 m above the seat, spread wide of the sitter, and go on
        // as one to the ring. The top must be at the length by which the chair was lowered, or the
        // ropes miss their hanging point.
        foreach (int side in new[] { -1, 1 })
            f.Beam((side * 0.24, 0, 0.2), (side * 0.3, 0.75, 0.02), 0.022).Beam((side * 0.24, 0, -0.2), (side * 0.3, 0.75, 0.02), 0.022)
                .Beam((side * 0.3, 0.75, 0.02), (0, rope, 0), 0.022);
        if (who % 3 == 1) Figures.SwingingChild(f, who, 0);
        else Figures.Swing(f, who * 5 + 3, 0);
    }

    /// <summary>
    /// A side of -1 mirrors x, so both gardens share one set of coordinates: the washing at 17.6
    /// ends up at -17.6. Only the seeds and the last item differ.
    /// </summary>
    private static void Garden(Form f, int side) => f.Within(Matrix4x4.CreateScale(side, 1, 1), () =>
    {
        f.At((7, 0, 9.4), () => Gardening.Border(f, 16.6, 1.3, 5 + side)).At((8, 0, 4.4), () => Gardening.Border(f, 8, 0.9, 9 + side));
        Gardening.Tree(f, (21.4, 0, 6.6), 6, Plants.Habit.Birch);
        Gardening.Tree(f, (20.6, 0, -7.8), 7, Plants.Habit.Lime);
        if (side > 0) f.At((18.6, 0, 7), () => Gatherings.Picnic(f, 3));
        else f.At((17.6, 0, -9.4), () => LittleThings.Washing(f));
    });

    private static void Evening(Form f)
    {
        foreach (double x in new[] { -6.2, 6.2 })
            foreach (double z in new[] { 4.6, 11.6 }) f.At((x, 0.04, z), () => Lights.Lantern(f));
        const double Wall = 6.4; // of both wings: lines between them pass behind the tree
        // At z = 0.4 and behind, while the trunk stands at z = 3.
        foreach (var (high, z) in new[] { (5.6, -1.2), (6.2, 0.4) }) LittleThings.Bunting(f, (-Wall, high, z), (Wall, high, z), 0.5);
        foreach (double z in new[] { -1.6, 0 }) Lights.Festoon(f, (-Wall, 4.4, z), (Wall, 4.4, z), 0.5);
    }
}
