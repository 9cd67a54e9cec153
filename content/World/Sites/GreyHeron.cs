/*
 * Models a ferry from curves: Breadth, Rail and InBow give its shape at a place along x, and
 * OnSkin combines them into a point on the hull's side. Build calls the parts one after another,
 * from the hull up to the flags, and then adds the name, a step at the gate and the passengers.
 * Hull cuts the ship into stations and hands them on to Plating, so seams and strake follow the
 * same sections. Landing is separate and timed: it lays the plank and sends people ashore once the
 * ship is moored. The lengths along x and the deck heights are constants shared by these methods.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The ferry: white, with a red funnel, and dressed in flags. Its bow lies along -x, and y = 0 is the top of the quay.</summary>
internal static class GreyHeron
{
    /// <summary>
    /// Between Shoulder and Quarter the hull has its full breadth, 2 * Half; beyond them it narrows
    /// to nothing at Bow and Stern. What is fixed to the side at z = Half, such as portholes,
    /// relies on that straight part.
    /// </summary>
    private const double Bow = -8.8, Shoulder = -3.2, Quarter = 4.6, Stern = 8.4, Half = 2.5, Deck = 0.38, Keel = -4.6;

    /// <summary>Of the saloon, on which passengers stand, and of the bridge.</summary>
    private const double SunDeck = 2.82, Bridge = 4.62;

    private static readonly Finish white = new(0xB9B4A8, SurfaceKind.Lacquer), hull = MarnockBlue.On(SurfaceKind.Lacquer),
        varnish = new(0x7A4A26, SurfaceKind.Lacquer), brass = new(0xB98F3A, SurfaceKind.Chrome);

    public static void Build(Form f)
    {
        Hull(f);
        Fittings(f);
        Saloon(f);
        Wheelhouse(f);
        Funnel(f);
        Flags(f);
        // Turned by 180 degrees about the middle, the name stands on the other side and still
        // reads from left to right.
        foreach (int turn in new[] { 0, 180 })
            f.At((0, 0, 0), () => f.Use(MarnockBlue).Words("GREY HERON", (0, -0.3, Half + 0.03), 0.62, 5.8), yaw: turn);
        // A step between the deck at 0.38 and the plank's end at 1.35, which lies just above the
        // rail: that is about 1.30 high at the gate.
        f.Use(varnish).Box((Gate - 0.6, Deck, 1.35), (Gate + 0.6, 0.85, 1.9), 0.01);
        f.At((3.4, SunDeck, 0.9), () => Figures.Point(f, 2), yaw: 20).At((4.3, SunDeck, -0.3), () => Figures.Stand(f, 5), yaw: 60)
            .At((3.6, SunDeck, -1.1), () => Figures.Talk(f, 14), yaw: 190).At((-6.4, Deck, 0.3), () => Figures.Stand(f, 10), yaw: 30)
            .At((6.4, Deck, 0), () => Gatherings.OnBench(f, 4), yaw: 90);
    }

    /// <summary>Where one goes ashore, on the side towards +z.</summary>
    private const double Gate = -5.4, Sill = 1.35;

    /// <summary>The plank, and those who were the first to arrive with dry feet.</summary>
    /// <param name="landing">Metres from the top of the quay up to where they go.</param>
    /// <param name="moored">Seconds of the film after which it lies there.</param>
    public static void Landing(Form f, double landing, double moored)
    {
        // Apart is used twice, as seconds between two departures and as metres between the places
        // where people end up.
        const double Edge = 3.8, Walk = 9, Apart = 1.15, Pace = 1.1;
        // The plank isn't there before the ship is moored, and then remains for good.
        f.Moving(Motions.Between(moored, double.MaxValue), plank =>
            plank.Use(Galvanised).Beam((Gate, Sill, 1.95), (Gate, landing, Edge), 1.3, 0.08));
        foreach (var (i, who) in new[] { 6, 15, 2, 11 }.Index())
        {
            // Who leaves first walks furthest: the first goes to z = 9, the fourth starts 3.45
            // seconds later and stops at 5.55. So nobody has to pass through somebody who already
            // stands.
            double begins = moored + 0.1 + i * Apart, far = Walk - i * Apart;
            Point aboard = (Gate + i % 2 * 0.3 - 0.15, Sill + 0.05, 1.9), ashore = (aboard.X, landing + 0.03, far);
            // The time follows from the way along z and Pace, so they walk equally fast: the first
            // needs 7.1 / 1.1, about 6.5 seconds. Even and odd ones keep 0.15 m to either side of
            // the plank's middle.
            f.Moving(Motions.Going(begins, begins + (far - aboard.Z) / Pace, Motions.Straight(aboard, ashore)), passenger =>
                passenger.At((0, 0, 0), () => Figures.WalkOn(passenger, who), yaw: 90), Figures.WalkingStride);
        }
    }

    /// <summary>Metres from its middle to its side.</summary>
    private static double Breadth(double x)
    {
        // Aside is 0 in the straight part and grows to 1 at either end.
        double aside = x < Shoulder ? (Shoulder - x) / (Shoulder - Bow) : x > Quarter ? (x - Quarter) / (Stern - Quarter) : 0;
        // The higher exponent keeps the stern fuller: halfway along its curve it is 2.28 m from
        // the middle, the bow 2.14. Max stops the root from getting a negative number for places
        // beyond the ends, where the breadth is 0.
        return Half * Math.Sqrt(Math.Max(0, 1 - Math.Pow(aside, x < 0 ? 1.9 : 2.6)));
    }

    /// <summary>How far a place lies in the bow: 0 behind its shoulders, 1 at the stem.</summary>
    private static double InBow(double x) => Math.Clamp((Shoulder - x) / (Shoulder - Bow), 0, 1);

    /// <summary>The top of its bulwark rises towards the bow.</summary>
    private static double Rail(double x) => 1.15 + 0.95 * Math.Pow(InBow(x), 2) + (x > Quarter ? 0.02 * Math.Pow(x - Quarter, 2) : 0);

    private static void Hull(Form f)
    {
        // Line is where white gives way to the red stripe, and Stripe is how wide that is. Plating
        // repeats the -0.95 to pick the colour of its seams.
        const double Thick = 0.08, Line = -0.95, Stripe = 0.16;
        double[] stations = [.. Enumerable.Range(0, f.Coarse ? 9 : 25).Select(i =>
        {
            // The divisor is one less than the number of stations, so the last one falls exactly
            // on the stern. In a coarse form the second lies just 0.66 m behind the bow, while
            // those in the middle are over 3 m apart.
            double share = (1 - Math.Cos(Math.PI * i / (f.Coarse ? 8.0 : 24))) / 2; // close to each other at both ends
            return double.Lerp(Bow, Stern, share);
        })];
        // Twelve points make eleven strips, and Min folds them so that both sides get the same
        // colour: 0 and 1 are white down to Line, 2 is the stripe, and the rest down to and across
        // the keel is blue.
        f.Loft([.. stations.Select(Outside)], static (_, j) => Math.Min(j, 10 - j) switch { < 2 => white, 2 => ShopRed, _ => hull });
        // Strip 2 is the deck because Inside gives its corner points twice; strips 1 and 3 have no
        // width. Without the doubles the planks would end up on another strip.
        f.Loft([.. stations.Select(Inside)], static (_, j) => j == 2 ? Larch : white);
        for (int i = 0; i + 1 < stations.Length; i++)
            foreach (int side in new[] { -1, 1 }) f.Use(varnish).Beam(On(stations[i], side), On(stations[i + 1], side), 0.16, 0.08);
        Plating(f, stations);

        static Point On(double x, int side) => (x, Rail(x), side * (Breadth(x) - Thick / 2));

        // From the rail on one side below the keel to the other one. The bow flares out, and its stem leans forward.
        static Point[] Outside(double x)
        {
            // From the top down, and in step with the strip numbers by which Hull colours them: an
            // additional height moves the colours.
            double[] heights = [Rail(x), Deck, Line, Line - Stripe, -2.6, Keel];
            Point[] side = [.. heights.Select(y => OnSkin(x, y))];
            // Down the side at -z and up again at +z, hence the second half is reversed. Otherwise
            // the outline would cross itself.
            return [.. side.Select(static p => new Point(p.X, p.Y, -p.Z)), .. side.Reverse()];
        }

        static Point[] Inside(double x)
        {
            // At bow and stern the breadth is 0, and taking off the thickness would let the two
            // inner walls change sides.
            double z = Math.Max(0, Breadth(x) - Thick);
            return [(x, Rail(x), z), (x, Deck, z), (x, Deck, z), (x, Deck, -z), (x, Deck, -z), (x, Rail(x), -z)];
        }
    }

    /// <summary>A place on the right side of the hull.</summary>
    /// <param name="over">Metres out of its skin.</param>
    private static Point OnSkin(double x, double y, double over = 0)
    {
        // Below is 0 at the rail and 1 at the keel.
        double below = (Rail(x) - y) / (Rail(x) - Keel), bow = InBow(x);
        // Where bow is 0 the side is upright. At x = -6 and the keel, with bow 0.5, the point
        // moves back to -5.675 and in from 2.14 to 1.60; at the stem it moves back by the whole
        // 1.3 m. Over is added to z alone, not at right angles to the skin.
        return (x + 1.3 * below * bow * bow, y, Breadth(x) * (1 - 0.5 * below * bow) + over);
    }

    /// <summary>Plates with seams and rivets, a strake of wood that takes the knocks, and what has run down from the scuppers.</summary>
    private static void Plating(Form f, double[] stations)
    {
        const double Strake = 0.3, Out = 0.03;
        double[] seams = [0.72, -0.22, -0.62, -1.5, -2.1];
        // OnSkin knows just the +z side, so the other one comes from mirroring.
        f.BothSides(() =>
        {
            // The sections next to bow and stern are left out.
            for (int i = 1; i + 2 < stations.Length; i++)
            {
                double x = stations[i], next = stations[i + 1];
                // Drawn in a coarse form too, unlike seams and rivets, as it shows from afar.
                f.Use(varnish).Beam(OnSkin(x, Strake, Out), OnSkin(next, Strake, Out), 0.09, 0.13);
                if (f.Coarse) continue;
                foreach (double y in seams)
                    f.Use(y > -0.95 ? white.Lighter(-42) : hull.Lighter(-22)).Beam(OnSkin(x, y), OnSkin(next, y), 0.016);
            }
            for (double x = -7; x < 7.6 && !f.Coarse; x += 1.45)
            {
                f.Use(white.Lighter(-42)).Beam(OnSkin(x, 1.05), OnSkin(x, -0.9), 0.014).Use(hull.Lighter(-22))
                    .Beam(OnSkin(x + 0.6, -1.15), OnSkin(x + 0.6, -2.6), 0.014);
                // Fifteen rivets beside each upright seam, from -0.85 up to 0.97.
                for (double y = -0.85; y < 1; y += 0.13)
                    f.Use(white.Lighter(-20)).Beam(OnSkin(x + 0.05, y), OnSkin(x + 0.075, y), 0.024);
                // The streak's length varies with x so that no two neighbours match: at x = -7 it
                // ends at -0.25, at -5.55 at about -0.55. The small negative offsets sink the
                // beam's middle into the skin, leaving a thin stain.
                f.Use(FrameDark).Beam(OnSkin(x + 0.6, 0.42), OnSkin(x + 0.85, 0.42), 0.03, 0.07).Use(rust.Towards(white, 0.55))
                    .Beam(OnSkin(x + 0.7, 0.2, -0.002), OnSkin(x + 0.7, -0.25 - x * x % 0.5, -0.006), 0.035);
            }
        });
    }

    /// <summary>Portholes that have left their marks, fenders, and bollards for the ropes.</summary>
    private static void Fittings(Form f)
    {
        foreach (int turn in new[] { 0, 180 })
            f.At((0, 0, 0), () =>
            {
                // The five lie evenly round x = 0, from -2.6 to 2.6, so they fall in the straight
                // part of the hull for both turns.
                for (int i = 0; i < 5; i++)
                {
                    double x = i * 1.3 - 2.6;
                    f.Use(brass).Cylinder((x, -1.75, Half - 0.05), (x, -1.75, Half + 0.05), 0.23, 14, 0.01).Use(WindowInUse)
                        .Cylinder((x, -1.75, Half), (x, -1.75, Half + 0.06), 0.16, 14, 0);
                    // Streaks hang below the first, third and fifth porthole, 0.2 m longer from
                    // one to the next.
                    if (i % 2 == 0) f.Use(rust).Sheet(x - 0.03, -2.6 - i * 0.1, x + 0.03, -1.97, Half + 0.012);
                }
                foreach (double x in new[] { -3, 3.6 })
                    f.Use(Rubber).Lathe((x, -0.75, Half + 0.02), (x, -0.75, 9), 16, (0, 0.2), (0, 0.36), (0.14, 0.38), (0.2, 0.3),
                        (0.14, 0.2))
                        .Use(Linen).Beam((x, -0.4, Half + 0.1), (x, 1.1, Half + 0.02), 0.03);
            }, yaw: turn);
        foreach (double x in new[] { -7, 7.5 }) f.Use(OstrinBlack).Cylinder((x, Deck, 0), (x, Deck + 0.42, 0), 0.11, 10, 0.02);
    }

    private static readonly Finish rust = new(0x8A6A58, SurfaceKind.Lacquer);

    private static void Saloon(Form f)
    {
        const double Side = 1.65, Front = -4.3, Back = 5;
        f.Use(white).Top(Deck, 2.7, 0.03, Contour.Round(0.95, 5, (Front, -Side), (Back, -Side), (Back, Side), (Front, Side)));
        // The layers overlap a little in height, 2.68 under the wall's 2.7 and the planks from
        // 2.79 under 2.80, so no slit opens. The planks' top is SunDeck, on which the figures and
        // the wheelhouse stand.
        f.Use(varnish).Top(2.68, SunDeck - 0.02, 0.04, Contour.Round(1.2, 5, (Front - 0.4, -2), (Back + 0.4, -2), (Back + 0.4, 2),
            (Front - 0.4, 2))).Use(Larch).Top(SunDeck - 0.03, SunDeck, 0, Contour.Round(1.1, 5, (Front - 0.3, -1.9), (Back + 0.3, -1.9),
            (Back + 0.3, 1.9), (Front - 0.3, 1.9)));
        // The pivot 0.35 is the middle between Front and Back, so the windows sit alike on both
        // sides.
        foreach (int turn in new[] { 0, 180 })
            f.At((0.35, 0, 0), () =>
            {
                for (int i = 0; i < 6; i++) f.At((i * 1.22 - 3.05, 1.75, Side), () => Pane(f, 0.43, 0.42));
            }, yaw: turn);
        foreach (double z in new[] { -0.42, 0.42 }) f.At((Front, 1.75, z), () => Pane(f, 0.3, 0.42), yaw: -90);
        f.At((Back, Deck, 0), () => f.Use(varnish).Box((-0.45, 0, 0), (0.45, 2, 0.05), 0.01), yaw: 90);
        // Six metres round x = 2 reach from -1 to 5 and so begin behind the wheelhouse, which ends
        // at -1.5.
        f.At((2, 0, 0), () => f.Use(white).Around(Form.Oblong(6, 3.6), (length, _) => Industry.Railing(f, length), SunDeck));
        foreach (double x in new[] { -0.2, 4.2 })
            foreach (int side in new[] { -1, 1 })
                f.Use(ShopRed.Lighter(20)).Lathe((x, SunDeck + 0.55, side * 1.86), (x, SunDeck + 0.55, side * 9), 16, (0, 0.19), (0, 0.31),
                    (0.07, 0.31), (0.07, 0.19));
    }

    /// <summary>Glass with round corners in a varnished frame, on a wall that looks along +z.</summary>
    private static void Pane(Form f, double w, double h)
    {
        // The glass is 0.07 smaller than the frame at each edge, and 0.01 further out, so it isn't
        // hidden behind the wood.
        f.Use(varnish).Side(-0.02, 0.035, 0.01, Contour.Round(0.14, 3, (-w, -h), (w, -h), (w, h), (-w, h)))
            .Use(WindowInUse).Side(0, 0.045, 0, Contour.Round(0.11, 3, (0.07 - w, 0.07 - h), (w - 0.07, 0.07 - h), (w - 0.07, h - 0.07),
                (0.07 - w, h - 0.07)));
    }

    private static void Wheelhouse(Form f)
    {
        const double Side = 1.25, Front = -3.9, Back = -1.5, Sill = SunDeck + 0.85;
        // One outline serves the whole house: shrunk by 0.05 for the glass, and with negative
        // values widened for the sill and the overhanging roof.
        Flat[] wall = Contour.Round(0.7, 4, (Front, -Side), (Back, -Side), (Back, Side), (Front, Side));
        f.Use(white).Top(SunDeck, Sill, 0.01, wall).Use(WindowInUse).Top(Sill, Bridge - 0.2, 0, Contour.Shrink(0.05, wall)).Use(varnish)
            .Top(Sill - 0.04, Sill + 0.03, 0.01, Contour.Shrink(-0.04, wall)).Use(white)
            .Top(Bridge - 0.2, Bridge, 0.05, Contour.Shrink(-0.22, wall));
        // Without a finish of their own, the posts take the white set last for the roof. Their
        // places are written out by hand along the rounded wall and must follow if that changes.
        foreach (var (x, z) in new[] { (-3.7, 0.95), (-2.75, 1.22), (-1.9, 1.22), (-1.56, 0.98) })
            f.BothSides(() => f.Beam((x, Sill, z), (x, Bridge - 0.18, z), 0.08));
        foreach (double z in new[] { -0.3, 0.3 }) f.Beam((Front + 0.03, Sill, z), (Front + 0.03, Bridge - 0.18, z), 0.07);
        f.Use(brass).Cylinder((Front - 0.1, Bridge + 0.12, 0), (Front + 0.35, Bridge + 0.12, 0), 0.13, 12, 0.02).Use(Bulb)
            .Cylinder((Front - 0.13, Bridge + 0.12, 0), (Front - 0.1, Bridge + 0.12, 0), 0.11, 12, 0);
    }

    private static void Funnel(Form f)
    {
        const double Top = 5.3;
        // Leans the funnel back by 0.3 m over its height. The rings and the cap ask for their
        // places here as well, and so lean with it.
        Point At(double share) => (double.Lerp(1.3, 1.6, share), double.Lerp(SunDeck, Top, share), 0);
        // The bands are a little wider than the funnel where they sit, for instance 0.585 against
        // 0.57 at half height, or they would vanish in the red. The black one goes on to 1.01 to
        // cover the upper rim.
        f.Use(ShopRed).Cone(At(0), At(1), 0.62, 0.52, 20, 0.02).Use(white).Cone(At(0.5), At(0.68), 0.585, 0.565, 20, 0).Use(OstrinBlack)
            .Cone(At(0.82), At(1.01), 0.555, 0.535, 20, 0).Use(brass).Cylinder((0.72, SunDeck, 0), (0.86, 4.9, 0), 0.05, 8, 0)
            .Cylinder((0.86, 4.9, 0), (0.87, 5.1, 0), 0.09, 10, 0.01);
    }

    /// <summary>From the bow over the mast to the stern, with bulbs for the evening.</summary>
    private static void Flags(Form f)
    {
        Point top = (-0.6, 7.6, 0);
        f.Use(varnish).Cone((-0.6, SunDeck, 0), top, 0.09, 0.05, 10, 0).Beam((-0.6, 6.2, -0.9), (-0.6, 6.2, 0.9), 0.06);
        foreach (double x in new[] { Bow + 0.4, Stern - 0.3 })
        {
            // The end follows the rail's curve, 0.2 above it: about 2.17 m at the bow.
            Point end = (x, Rail(x) + 0.2, 0);
            LittleThings.Bunting(f, top, end, 0.35);
            // The bulbs leave the mast 1.5 m below the flags, so that the two lines spread apart
            // although they share their lower end.
            Lights.Festoon(f, (top.X, 6.1, 0), end, 0.3);
        }
    }
}
