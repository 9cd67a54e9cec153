/*
 * Models the sports car in metres, with x forward, y up and z to the right. Three curves along the
 * car give height and width, Rib turns them into the half section at any x, and Stations chooses
 * where to cut. Coachwork joins the ribs to a skin, and Lining, the door seams in Trim and the
 * engine cover use the same curves, so they follow when the curves change. Lamps, wing, seats and
 * solids have numbers of their own and must be moved by hand. BuildModel calls them all on one
 * form and then adds driver, steering wheel and wheels.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

// A low skin over ribs: 4.5 long, 1.9 wide, 1.2 high, with fins, stripes and a wing.
internal sealed partial class KrSportsCar
{
    /// <summary>
    /// Axle is the distance of each axle from the middle, so the wheelbase is 2.66. Arch is the
    /// radius of the opening, 0.05 more than the wheel's.
    /// </summary>
    private const double Wheel = 0.335, Axle = 1.33, Tail = -2.16, Nose = 2.28, Recline = 24, Arch = 0.385, Skin = 0.022;

    /// <summary>Numbers of a rib's points, from the sill to the middle: between which the side windows and the stripe lie.</summary>
    private const int GlassFoot = 6, GlassTop = 9, Stripe = 11;

    /// <summary>Where the glass ends behind: beside the seats, and over the engine.</summary>
    private const double SideGlassEnd = -1.02, RearScreenEnd = -1.45;

    /// <summary>The roof's height for a driver who sat upright.</summary>
    private const double CeilingForEyes = 1.2;

    /// <summary>
    /// Seat, driver and steering wheel share this point; the other seat takes the same z with its
    /// sign turned.
    /// </summary>
    private static readonly Point driver = (-0.28, -0.13, -0.37);

    private static readonly Finish paint = MarnockBlue, stripe = BrennarWhite;

    /// <summary>Along the car: the height of its middle, of the crest over the wheels, and half of its width.</summary>
    private static readonly Curve
        middle = Contour.Soft([(-2.16, 0.8), (-2, 0.9), (-1.6, 0.945), (-1.2, 1.01), (-0.75, 1.12), (-0.25, 1.17), (0.15, 1.135),
            (0.55, 0.98), (0.98, 0.8), (1.4, 0.74), (1.9, 0.66), (2.2, 0.56), (2.28, 0.47)]),
        crest = Contour.Soft([(-2.16, 0.78), (-1.9, 0.87), (-1.33, 0.9), (-0.7, 0.82), (0.2, 0.78), (0.8, 0.79), (1.33, 0.79),
            (1.8, 0.7), (2.15, 0.56), (2.28, 0.45)]),
        half = Contour.Soft([(-2.16, 0.84), (-1.9, 0.92), (-1.33, 0.95), (-0.6, 0.9), (0.3, 0.88), (0.9, 0.91), (1.33, 0.935),
            (1.8, 0.89), (2.15, 0.74), (2.28, 0.6)]);

    public override Model BuildModel(bool coarse)
    {
        var model = new Model("MARNOCK SWIFT", coarse);
        Part body = model.Add("Body");
        Form f = body.Form;
        Coachwork(f);
        Lining(f);
        Inside(f);
        f.BothSides(side => Lamps(f, side));
        Trim(f);
        Wing(f);
        model.AddCarDriver(body, driver, Recline);
        model.AddSteeringWheel(body, (0.23, 0.66, driver.Z), 66, 0.16);
        AddWheels(model, body, Axle, Wheel, 0.80, left => model.NewForm().CarWheel(Wheel, 0.25, SundrelSilver, 10, 0.74, left));
        // The lower block ends at 0.78, where the narrower one for the cabin begins.
        f.Solid((Tail, 0.16, -0.9), (Nose, 0.78, 0.9)).Solid((-1.3, 0.78, -0.62), (0.6, 1.14, 0.62)).Spot("Weight", (0, 0.42, 0))
            .Spot("View", (0, 0.6, 0)).Spot(Cab.Ceiling, (0, CeilingForEyes, 0)); // who lies back has his eyes lower than on other seats
        AddExtras(model);
        return model;
    }

    /// <summary>
    /// Places along the car at which ribs are cut, in rising order because the loft joins
    /// neighbours. The fine model has 76 even steps of about 0.058, the coarse one 24 of 0.185.
    /// </summary>
    private static double[] Stations(bool coarse)
    {
        int count = coarse ? 24 : 76;
        // Extra cuts crowd towards the edges of the wheel openings, where the lower edge climbs
        // steeply. At 0.96 of the radius it already stands 0.108 above the wheel's centre.
        double[] wheels = coarse ? [] : [.. new[] { -1, -0.96, -0.8, 0.8, 0.96, 1 }.SelectMany(t =>
            new[] { -Axle + t * Arch, Axle + t * Arch })];
        // Places equal to the centimetre would give sliver patches, so only the first stays. The
        // even ones come first and win: 1.638 from the arch gives way to 1.637.
        return [.. Enumerable.Range(0, count + 1).Select(i => double.Lerp(Tail, Nose, (double)i / count)).Concat(wheels)
            .DistinctBy(static x => Math.Round(x, 2)).Order()];
    }

    /// <summary>The right half of the section at x.</summary>
    private static Point[] Rib(double x)
    {
        double top = middle.Evaluate((float)x), side = crest.Evaluate((float)x), w = half.Evaluate((float)x);
        // The distance to the nearer axle, the same for front and rear since x loses its sign. The
        // second value grows from 0 to 1 over the last 0.4 beyond 1.85, so x = 2.05 gives 0.5; the
        // tail ends at 0.775.
        double off = Math.Abs(Math.Abs(x) - Axle), ends = Math.Clamp(Math.Max(x - 1.85, -x - 1.85) / 0.4, 0, 1);
        // Over a wheel the lower edge is a circle round its centre, 0.72 high at the axle itself.
        // Elsewhere it's the sill at 0.17, lifted to 0.29 at the nose. The small margin leaves the
        // very edge of the opening to the sill.
        double low = off < Arch - 1e-4 ? Wheel + Math.Sqrt(Arch * Arch - off * off) : 0.17 + 0.12 * ends;
        // The cabin leans inwards by 0.62 of its height: where the middle stands 0.37 above the
        // crest, house is 0.32 and the eave moves in by 0.2. Where there's no cabin house is 0 and
        // the eave stays above the foot.
        double room = side - low, house = Math.Max(0, top - side - 0.05), foot = w - 0.13, eave = foot - 0.62 * house;
        // Negative over the front wheels, where the bonnet lies lower than the wings; the upper
        // points then sink towards the middle.
        double rise = top - side;
        // Each rib has 14 points in the same order, because the loft joins equal numbers and
        // GlassFoot, GlassTop and Stripe count them. Adding or moving a point means changing those
        // constants and the slices in Lining and Trim.
        return [(x, low, w - 0.06), (x, low + room * 0.10, w - 0.012), (x, low + room * 0.42, w - 0.022), (x, low + room * 0.74, w),
            (x, side - room * 0.06, w - 0.018), (x, side, w - 0.06), (x, side + Math.Min(0.012, Math.Max(rise, 0) * 0.2), foot),
            (x, side + rise * 0.34, double.Lerp(foot, eave, 0.33)), (x, side + rise * 0.62, double.Lerp(foot, eave, 0.68)),
            (x, side + rise * 0.84, eave), (x, side + rise * 0.95, eave - 0.06), (x, side + rise * 0.985, 0.26),
            (x, top, 0.07), (x, top, 0)];
    }

    /// <summary>
    /// These three ranges overlap along the car without harm, since PaintOf asks the first only for
    /// patches on the side and the others only for those on top.
    /// </summary>
    private static bool IsSideGlass(double x) => x is > SideGlassEnd and < 0.66;

    private static bool IsScreen(double x) => x is > 0.24 and < 0.92;

    private static bool IsRearScreen(double x) => x is > RearScreenEnd and < -0.78;

    /// <summary>Of the patch between a point and the next; a post stands between windscreen and side window.</summary>
    private static Finish PaintOf(double x, int point)
    {
        // Patches 6 to 8 are side window, 10 to 12 windscreen or rear screen, and 9 stays painted
        // as the rail between. The gap near -0.37 leaves a post in the side window: in the fine
        // model one patch, with its middle at -0.378, falls into it, in the coarse one none.
        bool isGlass = point is >= GlassFoot and < GlassTop
            ? IsSideGlass(x) && x is not (> -0.40 and < -0.34)
            : point > GlassTop && (IsScreen(x) || IsRearScreen(x));
        if (isGlass) return Glass;
        // Glass has been dealt with, so the stripe breaks off at the screens. It runs from z 0.26
        // to 0.07 on each half, which leaves a band of body paint down the middle.
        return point == 0 ? Plastic : point == Stripe ? stripe : paint;
    }

    private static void Coachwork(Form f)
    {
        double[] xs = Stations(f.Coarse);
        Point[][] ribs = Array.ConvertAll(xs, Rib);
        f.BothSides(() =>
        {
            // A patch takes its finish from the x halfway between its two ribs, so a window's edge
            // falls on a rib and not exactly on its limit.
            f.Loft(ribs, (i, j) => PaintOf((xs[i] + xs[i + 1]) / 2, j));
            // The loft is open at both ends. Each is closed with the outline of its own rib, laid
            // flat and turned across the car, with a last point on the middle line at sill height.
            foreach (double x in new[] { Tail, Nose })
                f.At((x, 0, 0), () => f.Use(Plastic).Face(0, x < 0, [.. Rib(x).Select(static p => (Flat)(-p.Z, p.Y)), (0, Rib(x)[0].Y)]),
                yaw: 90);
        });
    }

    /// <summary>Doors, roof, tail and the posts of the windscreen as one sees them from within and through the windows.</summary>
    private static void Lining(Form f)
    {
        if (f.Coarse) return;
        // The coarse cuts are enough here, but the two glass ends are added exactly, so that the
        // lining stops where the windows do. They also make the <= tests below find a rib at those
        // ends.
        double[] stations = [.. Stations(coarse: true), SideGlassEnd, RearScreenEnd];
        // Draws the ribs inwards by the skin's thickness. Points on the middle line stay at 0
        // instead of crossing to the other half.
        Point[][] ribs = Array.ConvertAll([.. stations.Order()], static x => Array.ConvertAll(Rib(x), static p =>
            (Point)(p.X, p.Y - Skin * (p.Z < 0.6 ? 1 : 0), Math.Max(0, p.Z - Skin))));
        // Reversed against the outer skin, so that the patches face into the car. The end of the
        // slice is exclusive, hence the + 1 to take in GlassFoot.
        Point[][] doors = [.. ribs.Where(static r => r[0].X < 0.95).Reverse().Select(static r => r[1..(GlassFoot + 1)])];
        Point[][] quarters = [.. ribs.Where(static r => r[0].X <= SideGlassEnd).Reverse().Select(static r => r[GlassFoot..(GlassTop + 1)])];
        Point[][] lid = [.. ribs.Where(static r => r[0].X <= RearScreenEnd).Reverse().Select(static r => r[GlassTop..])];
        Point[][] roof = [.. ribs.Where(static r => r[0].X is > -0.80 and < 0.26).Reverse().Select(static r => r[GlassTop..])];
        // The post follows the rib points at the top of the side glass, a little below and inside
        // them.
        Point[] post = Array.ConvertAll([0.15, 0.30, 0.45, 0.60, 0.75, 0.88], static x =>
        {
            Point edge = Rib(x)[GlassTop];
            return (Point)(edge.X, edge.Y - 0.03, edge.Z - 0.02);
        });
        f.BothSides(() => f.Loft(doors, static (_, _) => CabGrey).Loft(roof, static (_, _) => CabGrey)
            .Loft(quarters, static (_, _) => CabGrey).Loft(lid, static (_, _) => CabGrey)
            .Use(CabGrey).Tube(0.018, 0.05, post));
    }

    private static void Inside(Form f)
    {
        f.Use(OstrinBlack).Box((-1.10, 0.16, -0.78), (1.02, 0.22, 0.78), 0.01);
        f.Use(Plastic).Side(-0.86, 0.86, 0.05, (0.44, 0.54), (0.92, 0.24), (0.98, 0.74), (0.62, 0.79), (0.42, 0.70))
            .Box((-0.55, 0.22, -0.10), (0.50, 0.44, 0.10), 0.03)
            .Box((-1.12, 0.20, -0.76), (-0.98, 0.84, 0.76), 0.03);
        CoverEngine(f);
        // A centimetre wider than the openings in the skin, so the houses don't show inside their
        // edge.
        foreach (double x in new[] { -Axle, Axle }) WheelHouses(f, (x, Wheel), Arch + 0.01, 0.48, 0.87);
        foreach (int side in new[] { -1, 1 }) People.CarSeat(f, (driver.X, driver.Y, side * driver.Z), Recline);
        f.Use(Rubber).Box((Tail + 0.2, 0.17, -0.58), (Nose - 0.3, 0.24, 0.58), 0.01);
    }

    /// <summary>Behind the seats, below the rear screen.</summary>
    private static void CoverEngine(Form f)
    {
        const double Height = 0.75, Gap = 0.03;
        // Follows the car's width less a gap, from the tail to just behind the seats. The mirrored
        // half is added backwards, so the outline runs round once without crossing itself.
        Flat[] edge = Array.ConvertAll([Tail + 0.02, -1.9, -1.6, -Axle, -1.05], static x => (Flat)(x, half.Evaluate((float)x) - Gap));
        f.Use(Plastic).Top(Height - 0.02, Height, 0, [.. edge, .. edge.Reverse().Select(static p => (Flat)(p.X, -p.Y))]);
    }

    /// <summary>
    /// Written for the right side and mirrored by the caller; side serves only to pick the proper
    /// indicator.
    /// </summary>
    private static void Lamps(Form f, int side)
    {
        f.At((1.90, 0.635, 0.70), () =>
        {
            f.Use(OstrinBlack).Top(-0.035, 0.030, 0.012, (-0.20, 0.02), (0.06, -0.20), (0.16, -0.16), (0.12, 0.10), (-0.14, 0.16));
            f.Lens(LampKind.Head, (0.115, 0.002, -0.05), 0.16, 0.036, yaw: -24)
                .RoundLens(LampKind.Head, (0.06, 0.028, -0.06), 0.035, pitch: 80);
        }, pitch: -14);
        f.Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (Nose - 0.12, 0.40, 0.66), 0.14, 0.035, yaw: -38, depth: 0.03);
        f.Lens(LampKind.Tail, (Tail, 0.70, 0.42), 0.56, 0.035, yaw: 180).Lens(LampKind.Brake, (Tail, 0.655, 0.52), 0.34, 0.03, yaw: 180)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (Tail, 0.655, 0.26), 0.16, 0.03, yaw: 180)
            .Lens(LampKind.Backup, (Tail, 0.62, 0.26), 0.16, 0.025, yaw: 180);
    }

    private static void Trim(Form f)
    {
        // Paired parts come first. The lip, the name and the slats cross the middle and are made
        // once, outside the mirroring.
        f.BothSides(() =>
        {
            f.Use(OstrinBlack).Side(0.86, 0.93, 0.012, (-0.90, 0.15), (0.90, 0.15), (0.90, 0.20), (-0.90, 0.20));
            // Door seams trace the ribs at 0.66 and -0.52 from above the sill to the foot of the
            // glass, a millimetre proud so that the skin doesn't swallow them.
            f.Use(Plastic).Tube(0.006, 0, [.. Rib(0.66)[1..(GlassFoot + 1)].Select(static p => (Point)(p.X, p.Y, p.Z + 0.001))])
                .Tube(0.006, 0, [.. Rib(-0.52)[1..(GlassFoot + 1)].Select(static p => (Point)(p.X, p.Y, p.Z + 0.001))]);
            f.Use(OstrinBlack).Box((-0.95, 0.50, 0.82), (-0.72, 0.66, 0.915), 0.02); // feeds the engine behind the seats
            f.Use(paint).Tube(0.014, 0.02, (0.56, 0.82, 0.78), (0.54, 0.88, 0.92)).Box((0.48, 0.86, 0.88), (0.58, 0.96, 1.04), 0.025)
                .MirrorGlass(0.478, 0.875, 0.945, 0.90, 1.02);
            f.Use(Chrome).Cylinder((Tail + 0.10, 0.42, 0.12), (Tail - 0.05, 0.42, 0.12), 0.045, 20, 0.006)
                .Spot(Form.ExhaustEnd, (Tail - 0.05, 0.42, 0.12));
            // Fins below the tail, and a lip below the nose
            foreach (double z in new[] { 0.30, 0.52 }) f.Use(OstrinBlack)
                .Side(z, z + 0.016, 0.004, (Tail + 0.32, 0.17), (Tail - 0.06, 0.20), (Tail - 0.02, 0.36), (Tail + 0.2, 0.30));
            f.Use(OstrinBlack).Box((Nose - 0.40, 0.30, 0.28), (Nose + 0.006, 0.41, 0.56), 0.03);
        });
        f.Use(OstrinBlack).Top(0.155, 0.185, 0.008, (Nose - 0.5, -0.84), (Nose - 0.10, -0.72), (Nose + 0.06, -0.3), (Nose + 0.06, 0.3),
            (Nose - 0.10, 0.72), (Nose - 0.5, 0.84));
        f.Use(BrennarWhite).At((Tail - 0.002, 0.50, 0), () => f.Letters("SWIFT", 0.075, centred: true), yaw: -90);
        // Five slats, 0.09 apart, from the end of the rear screen backwards. Each takes its height
        // from the middle curve, so they step down with the tail.
        for (int i = 0; i < 5; i++)
            f.Use(OstrinBlack).Box((-1.50 - i * 0.09, middle.Evaluate(-1.5f - i * 0.09f) - 0.01, -0.34),
            (-1.45 - i * 0.09, middle.Evaluate(-1.5f - i * 0.09f) + 0.012, 0.34), 0.005);
    }

    private static void Wing(Form f)
    {
        f.BothSides(() => f.Use(OstrinBlack).Side(0.56, 0.58, 0.005, (-1.98, 0.84), (-1.78, 0.86), (-1.92, 1.10), (-2.12, 1.10))
            .Side(0.80, 0.82, 0.005, Contour.Round(0.03, 2, (-1.84, 1.04), (-1.84, 1.16), (-2.22, 1.18), (-2.22, 1.04))));
        // The blade spans exactly the space between the end plates, which begin at 0.80.
        f.Use(paint).Side(-0.80, 0.80, 0.008, (-1.86, 1.085), (-2.0, 1.075), (-2.20, 1.125), (-2.21, 1.14), (-2.0, 1.115), (-1.88, 1.11));
        // The rig hangs the air component on this spot by name. It lies under the cabin, far ahead
        // of the blade.
        f.Spot("Wing", (-0.4, 0.6, 0));
    }
}
