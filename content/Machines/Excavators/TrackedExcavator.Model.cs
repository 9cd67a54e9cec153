/*
 * Shapes a whole tracked excavator from numbers at size 1, with x forward, y up and z to the
 * right. BuildModel adds the parts from the ground up, each placed in the part that carries it,
 * and hands their Forms to helpers that draw into them. Rams and linkage follow once the parts
 * they join exist, and then the solids and named areas. Makes differ through Design and through
 * overrides such as CabOutline, AddCounterweight, AddSweep and AddExtras. Boom, Stick, Bucket and
 * MarkBucket are shared with SmallArm, which draws them at scales of its own.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Tracked excavators. Size 1 weighs 36 t: tracks 5.05 long and 3.2 wide over the shoes, tail radius 3.45, boom 6.5, stick 3.2.
/// Parts: Tracks (TrackLeft, TrackRight) > House (turns about y) > Boom > Stick > Bucket; Driver;
/// BoomRamLeft, BoomRamRight, StickRam, BucketRam and BucketLink follow by themselves.
/// </summary>
internal abstract partial class TrackedExcavator : MachineDefinition
{
    /// <summary>What tells one make from another.</summary>
    /// <param name="Bucket">Cubic metres that it holds.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark, double Size, float Bucket)
    {
        /// <summary>
        /// Takes Main unless it is set. A copy made using with keeps the paint already stored here,
        /// even where it changes Main.
        /// </summary>
        public Finish ArmPaint { get; init; } = Main;

        /// <summary>Metres by which the stick is longer than the usual one, at size 1.</summary>
        public double LongerStick { get; init; }
    }

    /// <summary>
    /// BuildModel reads it once and hands it on as make, but AddCounterweight and AddSweep get only
    /// the form and read it again, so it must give the same make each time.
    /// </summary>
    protected abstract Make Design { get; }

    /// <summary>The cab from its right, from behind at the floor round by the front.</summary>
    protected virtual Flat[] CabOutline => [(-0.38, 0.28), (1.36, 0.28), (1.58, 0.56), (1.62, 0.98), (1.50, 1.52), (1.28, 2.00),
        (-0.16, 2.00), (-0.34, 1.86), (-0.38, 1.60)];

    public override Model BuildModel(bool coarse)
    {
        Make make = Design;
        // make.Size scales the whole model, so the numbers in this class stay those of size 1; at
        // 1.08 the stick's 3.2 becomes 3.46.
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        Part tracks = model.Add("Tracks");
        Undercarriage(tracks.Form);
        model.AddTracks(tracks, 2.6, new TrackSize(5.05, 1.07, 0.60, 49), OstrinBlack);

        Part house = model.Add("House", tracks, (0, 1.14, 0));
        Deck(house.Form, make);
        EngineHouse(house.Form, make);
        RightSide(house.Form, make);
        CabSide(house.Form, make);
        model.AddDriver(house, (0.47, 0.32, -0.965));

        // The foot lies midway between the two cheeks that Deck draws. Their inner faces are at z
        // = -0.30 and 0.46, which leaves 0.38 on each side, just what the boom's bosses take up.
        // Hydraulics uses the same 0.08 for the house ends of the boom's rams.
        Part boom = model.Add("Boom", house, (0.28, 0.80, 0.08));
        Boom(boom.Form, make);
        Part stick = model.Add("Stick", boom, (6.46, 0, 0));
        Stick(stick.Form, make.ArmPaint, make.LongerStick);
        // This joint must lie on the pin that Stick draws at its tip, which moves out by the same
        // LongerStick, just as the stick's joint lies on the boom's pin at 6.46.
        Part bucket = model.Add("Bucket", stick, (3.2 + make.LongerStick, 0.02, 0));
        Bucket(bucket.Form);
        // Each lift counts from the part that carries it. The stick thus points to 30 - 118 = -88
        // degrees, nearly straight down, and the bucket's pin hangs 1.94 + 3.23 - 3.20 = 1.97
        // above the ground.
        boom.Lift = 30;
        stick.Lift = -118;
        bucket.Lift = -36;
        Hydraulics(model, make.ArmPaint, make.LongerStick);
        MarkColliders(model, make.LongerStick);
        MarkBucket(bucket.Form);
        tracks.Form.Spot("View", (0.46, 1.48, 0));
        house.Form.Spot("WorkView", (3.24, 0.37, 0)).Spot("ArmView", (1.85, 1.11, 0))
            .Spot("SideView", (-0.93, 4.17, -2.96), towards: (6.48, -0.93, 0));
        // Extras come last, so that an override finds parts such as House by name, with their own
        // shapes already drawn.
        AddExtras(model);
        return model;
    }

    private static void MarkColliders(Model model, double longer)
    {
        Form tracks = model["Tracks"].Form.Solid((-1.11, 0.56, -1.02), (1.11, 1.02, 1.02));
        tracks.BothSides(() => tracks.Solid((-2.31, 0.28, 1.0), (2.31, 1.02, 1.60)));
        model["House"].Form.Solid((-3.43, 0.05, -1.45), (1.39, 1.39, 1.45)).Solid((-0.37, 0.28, -1.49), (1.62, 2.04, -0.44));
        // Three boxes follow the bend of the boom: low up to 2.04, raised up to 4.07, then falling
        // away to 11 cm past the stick's pin.
        model["Boom"].Form.Solid((-0.19, -0.19, -0.33), (2.04, 1.06, 0.33)).Solid((2.04, 0.37, -0.33), (4.07, 1.43, 0.33))
            .Solid((4.07, -0.19, -0.31), (6.57, 1.02, 0.31));
        model["Stick"].Form.Solid((-0.90, -0.31, -0.22), (3.29 + longer, 0.46, 0.22));
        // Three walls, at the back, the bottom and the lip, leave the hollow open towards -y; a
        // single box would close the mouth.
        model["Bucket"].Form.Solid((0.19, -0.42, -0.74), (0.46, 0.65, 0.74)).Solid((0.46, 0.51, -0.74), (1.39, 0.85, 0.74))
            .Solid((1.30, -0.14, -0.74), (1.67, 0.56, 0.74));
    }

    /// <summary>Its mouth looks down when it is to be emptied.</summary>
    internal static void MarkBucket(Form f)
    {
        // The mouth looks towards a point straight below its middle in the bucket's own axes: x =
        // (0.37 + 1.574) / 2 = 0.972.
        f.Area("Mouth", (0.37, -0.324, -0.694), (1.574, -0.324, 0.694), towards: (0.972, -1, 0)).Spot("Teeth", (1.48, 0, 0));
        f.Spot("Tooth", (1.741, -0.463, 0)).Spot("Tooth", (1.62, -0.093, 0));
        f.BothSides(() => f.Spot("Tooth", (1.741, -0.463, 0.648)).Spot("Tooth", (1.574, 0.37, 0.648)));
        f.Area("Inside", (0.278, -0.463, -0.685), (1.343, 0.694, 0.685)).Area("Inside", (1.296, -0.463, -0.685), (1.713, 0.556, 0.685));
        f.Area("Outside", (0.417, 0.556, -0.741), (1.343, 0.880, 0.741)).Area("Outside", (1.343, -0.093, -0.741), (1.62, 0.602, 0.741));
    }

    private static void Hydraulics(Model model, Finish paint, double longer)
    {
        Part house = model["House"], boom = model["Boom"], stick = model["Stick"], bucket = model["Bucket"];
        // The house end has 0.08 added because the boom's own z = 0 lies there; both ends thus
        // share one z and the ram stays in one plane. At the boom's 30 degrees it is 2.82 long,
        // against 1.75 when shut.
        foreach (var (name, side) in new[] { ("BoomRamLeft", -0.47), ("BoomRamRight", 0.47) })
            model.Ram(name, house, (1.22, 0.22, 0.08 + side), boom, (2.62, 0.92, side), 0.20, 1.75, paint);
        // At the stick's -118 degrees the two pins are 4.01 apart, well over the 2.45 of the shut
        // ram. Whoever moves a pin must keep that distance above the shut length.
        model.Ram("StickRam", boom, (3.05, 1.70, 0), stick, (-0.80, 0.10, 0), 0.21, 2.45, paint);

        // Lever and bar reach 0.66 + 0.60 = 1.26 together, while the bucket's pin gets no further
        // than about 0.46 + 0.46 = 0.92 from the foot of the lever, so they are never pulled
        // straight. The foot moves out by longer, as the bucket's joint does, which keeps this
        // true of longer sticks.
        var (lever, bar) = model.Linkage("BucketLink", stick, (2.74 + longer, 0.06, 0), 0.66, bucket, (0.03, 0.46, 0), 0.60);
        Form f = lever.Form;
        f.Use(paint)
            .BothSides(() => f.Side(0.20, 0.245, 0.01, Contour.Round(0.06, 3, (-0.09, -0.08), (0.75, -0.07), (0.75, 0.07), (-0.09, 0.08))));
        f.Use(BareSteel).Cylinder((0.66, 0, -0.27), (0.66, 0, 0.27), 0.055, 14);
        bar.Form.Use(paint).Side(-0.15, 0.15, 0.02, Contour.Round(0.06, 3, (-0.09, -0.08), (0.70, -0.09), (0.70, 0.09), (-0.09, 0.08)));
        model.Ram("BucketRam", stick, (0.42 + longer, 0.70, 0), lever, (0.66, 0, 0), 0.17, 1.72, paint);
    }

    private static void Undercarriage(Form f)
    {
        f.Use(OstrinBlack).BothSides(() =>
        {
            // x is a sign, not a place: 1 draws the front leg and -1 the rear one, and BothSides
            // gives the other track its pair.
            foreach (double x in new[] { -1, 1 })
                f.Leaning(0, x * 0.55, -0.12, () => f.Box((x * 0.25 - 0.3, 0.56, 0), (x * 0.25 + 0.3, 0.96, 1.12), 0.03));
        });
        f.Top(0.5, 0.98, 0.04, Contour.Arc(0, 0, 0.82, 0, 345, 15)).Cylinder((0, 0.96, 0), (0, 1.08, 0), 0.74, 36);
        f.Use(BareSteel).Cylinder((0, 1.06, 0), (0, 1.16, 0), 0.66, 36);
    }

    /// <summary>Deck, boom foot and the cast counterweight with its round tail.</summary>
    private void Deck(Form f, Make make)
    {
        f.Use(make.Dark).Box((-2.5, 0.02, -1.46), (1.25, 0.20, 1.46), 0.02);
        foreach (double z in new[] { -0.36, 0.46 })
            f.Side(z, z + 0.06, 0.015, (-0.7, 0.2), (1.45, 0.12), (1.38, 0.36), (0.5, 1.02), (0.1, 1.02), (-0.7, 0.5));
        AddCounterweight(f);
    }

    /// <summary>The cast tail, with the maker's name round it.</summary>
    protected virtual void AddCounterweight(Form f)
    {
        Make make = Design;
        f.Use(CounterGrey).Top(0.08, 0.34, 0.10, Tail(3.34)).Top(0.30, 0.98, 0.05, Tail(3.45));
        f.Use(make.Main).Top(0.97, 1.32, 0.09, Tail(3.45));
        f.Use(make.Dark).Top(1.305, 1.335, 0.01, Contour.Shrink(0.24, Tail(3.45)));
        foreach (double z in new[] { -0.75, 0.75 })   // lifting eyes
            f.Tube(0.022, 0.04, (-2.85, 1.32, z), (-2.85, 1.43, z), (-2.70, 1.43, z), (-2.70, 1.32, z));
        f.Use(make.Main).At((0, 0.48, 0), () => f.LettersRound(make.Maker, 0.28, 3.456), yaw: -90);
        f.BothSides(() =>
        {
            f.At((-3.155, 0.40, 1.405), () => f.HazardStripes(0.09, 0.48), yaw: -66);
            f.Lens(LampKind.Tail, (-2.63, 1.09, 1.462), 0.14, 0.08, yaw: -90);
        });
    }

    /// <summary>
    /// The outline of the tail from above: right corner, arc round the rear, left corner.
    /// BrennarTrim cuts off the first and last points with [1..^1] to get the curve alone, so the
    /// corners must stay at the ends.
    /// </summary>
    private protected static Flat[] Tail(double radius)
    {
        // The arc begins where the circle crosses the flat sides at z = 1.47: for 3.45 that is
        // asin(1.47 / 3.45) = 25.2 degrees, so it runs from 154.8 to 205.2 and starts at x =
        // -3.12. Below 1.47 Asin gives NaN, and below 2.92 the arc would start in front of the
        // corner at -2.52.
        double angle = Math.Asin(1.47 / radius) * 180 / Math.PI;
        return [(-2.52, 1.47), .. Contour.Arc(0, 0, radius, 180 - angle, 180 + angle, 16), (-2.52, -1.47)];
    }

    /// <summary>Bonnet, two doors a side, louvres, and the sweep of the maker's colours.</summary>
    private void EngineHouse(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish dark = make.Dark;
        f.Use(dark).Box((-2.49, 0.18, -1.40), (-0.72, 1.30, 1.40), 0.03);
        f.Use(paint).Side(-1.43, 1.43, 0.045, (-2.50, 1.22), (-0.73, 1.22), (-0.73, 1.40), (-0.92, 1.47), (-2.30, 1.44), (-2.50, 1.36))
            .Side(-0.80, 0.64, 0.03, (-2.12, 1.42), (-0.95, 1.42), (-1.02, 1.57), (-2.02, 1.56));
        // Drawn for the right and mirrored to the left, so AddSweep and its overrides draw at
        // positive z alone. The doors' faces are at 1.44, and the colours must lie a little in
        // front of that to be seen.
        f.BothSides(() =>
        {
            foreach (var (x0, x1) in new[] { (-2.47, -1.63), (-1.60, -0.76) }) Door(f, x0, x1, make);
            AddSweep(f);
        });
        foreach (double x in new[] { -2.05, -1.20 }) f.At((x, 0.90, -1.44), () => f.Grille(0.56, 0.42, 11, dark, dark), yaw: 180);
        f.At((-2.08, 0.96, 1.44), () => f.Grille(0.50, 0.30, 7, dark, dark));
        f.Use(dark).At((-1.18, 0.80, 1.443), () => f.Letters(make.Type, 0.18, centred: true));
        f.At((-1.52, 1.568, -0.08), () => f.Grille(0.78, 1.0, 12, dark, dark), roll: -90);
        f.ExhaustPipe(0.065, 0.12, (-1.25, 1.40, 1.02), (-1.25, 1.90, 1.02), (-1.44, 2.02, 1.02));
        f.Use(dark).Cylinder((-1.25, 1.42, 1.02), (-1.25, 1.72, 1.02), 0.10, 16);
        f.Use(Plastic).Cylinder((-1.95, 1.42, 1.02), (-1.95, 1.66, 1.02), 0.10, 16, 0.02)
            .Cylinder((-1.95, 1.64, 1.02), (-1.95, 1.80, 1.02), 0.14, 16, 0.04);
    }

    /// <summary>The maker's colours on the doors of one side: the lower half falls towards the front, with a white line above it.</summary>
    protected virtual void AddSweep(Form f)
    {
        // Each half falls 0.14 in 0.82, and over the gap between the doors the edge drops another
        // 0.01, from 0.44 to 0.43, so it runs on as one line. The white line keeps 2 cm above it.
        f.Use(Design.Dark).Face(1.4415, false, (-2.46, 0.26), (-1.64, 0.26), (-1.64, 0.44), (-2.46, 0.58))
            .Face(1.4415, false, (-1.59, 0.26), (-0.77, 0.26), (-0.77, 0.29), (-1.59, 0.43));
        f.Use(BrennarWhite).Face(1.442, false, (-2.46, 0.60), (-1.64, 0.46), (-1.64, 0.49), (-2.46, 0.63))
            .Face(1.442, false, (-1.59, 0.45), (-0.77, 0.31), (-0.77, 0.34), (-1.59, 0.48));
    }

    /// <summary>
    /// Draws one door from x0 to x1 on the right side. Its hinges sit just behind x0, those of the
    /// front door in the 3 cm gap that EngineHouse leaves, and the handle is near x1, so the door
    /// opens at its front edge.
    /// </summary>
    private static void Door(Form f, double x0, double x1, Make make)
    {
        f.Use(make.Main).Box((x0, 0.24, 1.38), (x1, 1.205, 1.44), 0.014);
        f.Use(make.Dark).Bolts((x0 + 0.04, 0.30, 1.44), (x0 + 0.04, 1.15, 1.44), 3, (0, 0, 1), 0.009);
        f.Use(Plastic).Box((x1 - 0.11, 0.70, 1.43), (x1 - 0.05, 0.83, 1.462), 0.008);
        foreach (double y in new[] { 0.36, 1.05 })
            f.Use(make.Dark).Cylinder((x0 - 0.012, y, 1.44), (x0 - 0.012, y + 0.09, 1.44), 0.013, 8, 0);
    }

    /// <summary>Right of the boom: oil tank, fuel tank, tool box, and the steps up to them.</summary>
    private static void RightSide(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish dark = make.Dark;
        f.Use(paint).Box((-0.70, 0.20, 0.54), (0.02, 1.40, 1.44), 0.035).Box((0.04, 0.20, 0.54), (0.82, 1.14, 1.44), 0.035)
            .Side(0.60, 1.44, 0.03, (0.84, 0.20), (1.50, 0.20), (1.50, 0.56), (1.42, 0.66), (0.84, 0.68));
        f.Use(dark).Box((-0.64, 0.28, 1.42), (-0.04, 0.31, 1.446), 0).Box((0.10, 0.28, 1.42), (0.76, 0.31, 1.446), 0)
            .Box((0.88, 0.672, 0.64), (1.40, 0.69, 1.40), 0.004).Box((0.10, 1.135, 0.62), (0.78, 1.152, 1.38), 0.004)
            .Cylinder((0.32, 1.14, 0.80), (0.32, 1.21, 0.80), 0.07, 16).Cylinder((-0.42, 1.39, 0.80), (-0.42, 1.47, 0.80), 0.08, 16);
        f.Use(Plastic).Box((1.10, 0.40, 1.43), (1.22, 0.47, 1.46), 0.008).Cylinder((0.70, 0.42, 1.43), (0.70, 0.42, 1.452), 0.05, 16, 0);
        f.Use(BrennarWhite).Face(1.4415, false, (-0.60, 1.06), (-0.36, 1.06), (-0.36, 1.24), (-0.60, 1.24));
        f.Use(WarningLabel).Face(1.443, false, (-0.59, 1.16), (-0.37, 1.16), (-0.37, 1.23), (-0.59, 1.23));
        f.Use(dark).Box((1.46, 0.02, 0.66), (1.72, 0.06, 1.38), 0.008).Box((1.50, -0.30, 0.72), (1.76, -0.26, 1.34), 0.008);
        foreach (double z in new[] { 0.74, 1.30 }) f.Side(z, z + 0.02, 0.004, (1.48, 0.3), (1.54, 0.3), (1.74, -0.28), (1.62, -0.28));
        f.Rail(0.55, (1.38, 1.22, 1.41), (0.84, 1.66, 1.41), (0.05, 1.92, 1.41), (-0.68, 1.96, 1.41))
            .Rail(0.5, (-0.76, 1.96, 1.39), (-2.40, 1.94, 1.39)).Rail(0.5, (-2.40, 1.94, -1.36), (-0.76, 1.96, -1.36));
        f.WorkLamp((1.42, 0.84, 1.20), 0.15).Mirror((1.35, 1.25, 1.42), (1.52, 1.29, 1.62), height: 0.30);
    }

    /// <summary>Left of the boom: the cab with mirror, wiper, lamps, beacon, and a step below its door.</summary>
    private void CabSide(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish dark = make.Dark;
        f.Use(dark).Box((-0.40, 0.16, -1.46), (1.44, 0.26, -0.42), 0.02);
        // The outline can be overridden, but lamps, wiper, beacon and mirror below have fixed
        // places, so another outline must keep its roof near 2.00 and its front near 1.62, as the
        // one in BrennarTrim does.
        Cab.Build(f, -1.49, -0.44, 0.94, 0.52, CabGrey, paint, CabOutline);
        People.Seat(f, (0.47, 0.32, -0.965));
        f.Use(paint).Face(-1.4925, true, (-0.30, 0.72), (0.46, 0.72), (0.46, 0.80), (-0.30, 0.80))
            .Face(-1.4925, true, (0.58, 0.72), (1.44, 0.72), (1.46, 0.80), (0.58, 0.80));
        f.Wiper((1.625, 0.98, -0.58), (1.615, 1.04, -0.51), (1.52, 1.46, -0.51))
            .Side(-1.46, -0.48, 0.01, (1.24, 2.02), (1.50, 1.96), (1.50, 1.98), (1.24, 2.06))
            .Tube(0.008, 0, (-0.2, 2.0, -1.2), (-0.34, 2.75, -1.2));
        foreach (double z in new[] { -1.36, -0.58 }) f.WorkLamp((1.34, 2.15, z), 0.14);
        f.Beacon((-0.10, 2.08, -0.62));
        f.Use(dark).Tube(0.014, 0.06, (1.44, 0.55, -1.50), (1.62, 0.60, -1.60), (1.50, 1.62, -1.60), (1.40, 1.62, -1.50))
            .Tube(0.014, 0.05, (0.44, 1.1, -1.49), (0.44, 1.1, -1.56), (0.44, 1.75, -1.56), (0.44, 1.75, -1.49));
        f.Mirror((1.56, 1.10, -1.58), (1.58, 1.28, -1.70), height: 0.36);
        f.Use(dark).Box((-0.2, -0.14, -1.62), (0.5, -0.10, -1.40), 0.006).Tube(0.014, 0.03, (-0.16, 0.1, -1.48), (-0.16, -0.12, -1.60))
            .Tube(0.014, 0.03, (0.46, 0.1, -1.48), (0.46, -0.12, -1.60));
    }

    /// <summary>
    /// Drawn about its foot at (0, 0), with the stick's pin at 6.46. SmallArm calls it too, at its
    /// own scale, so a change here also changes the arms of smaller machines.
    /// </summary>
    internal static void Boom(Form f, Make make)
    {
        Finish paint = make.ArmPaint;
        f.Use(paint).Side(-0.31, 0.31, 0.012,
            Contour.Round(0.25, 3, (-0.24, 0.10), (-0.02, 0.27), (1.6, 1.17), (2.25, 1.42), (2.95, 1.42), (3.6, 1.26),
                (6.25, 0.26), (6.62, 0.17), (6.66, -0.13), (6.40, -0.21), (3.95, 0.44), (3.1, 0.60), (2.45, 0.52), (1.9, 0.32),
                (0.25, -0.24), (-0.16, -0.20)));
        f.BothSides(() =>
        {
            // Welded flanges stand proud of the box, bosses carry the pins.
            f.Side(0.30, 0.335, 0.008,
                Contour.Sheet(0.035, (0.1, 0.33), (1.6, 1.165), (2.25, 1.415), (2.95, 1.415), (3.6, 1.255), (6.2, 0.275)))
                .Side(0.30, 0.335, 0.008,
                    Contour.Sheet(0.035, (0.35, -0.205), (1.9, 0.325), (2.45, 0.525), (3.1, 0.605), (3.95, 0.445), (6.3, -0.18)));
            f.Cylinder((0, 0, 0.28), (0, 0, 0.38), 0.20, 22).Cylinder((6.46, 0, 0.28), (6.46, 0, 0.36), 0.17, 22)
                .Cylinder((2.62, 0.92, 0.28), (2.62, 0.92, 0.38), 0.17, 22);
            f.Side(0.06, 0.12, 0.01, Contour.Round(0.08, 3, (2.62, 1.36), (3.35, 1.30), (3.18, 1.80), (2.92, 1.80)));   // stick ram bracket
            f.Use(BareSteel).Cylinder((0, 0, 0.37), (0, 0, 0.40), 0.08, 16).Cylinder((6.46, 0, 0.35), (6.46, 0, 0.39), 0.075, 16)
                .Cylinder((2.62, 0.92, 0.36), (2.62, 0.92, 0.60), 0.075, 16);
            f.Tube(0.016, 0.25, (0.5, 0.60, 0.2), (1.7, 1.26, 0.2), (2.4, 1.50, 0.2), (2.85, 1.50, 0.2))
                .Tube(0.016, 0.25, (3.4, 1.37, 0.14), (6.0, 0.42, 0.14), (6.15, 0.42, 0.14));
            f.Use(Rubber).Hose((2.85, 1.50, 0.2), (3.25, 1.62, 0.08), 0.02, 0.10, (0, 1, 0))
                .Hose((6.1, 0.42, 0.14), (6.75, 0.50, 0.16), 0.02, 0.28, (0, 1, 0))
                .Hose((-0.45, 0.25, 0.16), (0.5, 0.60, 0.2), 0.022, 0.16, (0, 1, 0));
        });
        // The back of the boom falls 1.00 in 2.65 here, about 20.7 degrees, and the letters follow
        // it. On the left they are turned round by 180, so the pitch changes its sign.
        f.Use(make.Dark).At((4.70, 0.33, 0.316), () => f.Letters(make.Maker, 0.30, centred: true), pitch: -20.5)
            .At((4.70, 0.33, -0.316), () => f.Letters(make.Maker, 0.30, centred: true), yaw: 180, pitch: 20.5);
        f.WorkLamp((2.05, 1.20, 0.40), 0.14).WorkLamp((2.05, 1.20, -0.40), 0.14);
    }

    /// <param name="longer">Metres.</param>
    internal static void Stick(Form f, Finish paint, double longer = 0)
    {
        // A longer stick gets its extra length between its joint and the bracket of the bucket's
        // ram: with 0.5 more, tip is 3.7, link 3.24 and ram 0.92. The distances between these
        // three stay the same, so the bucket's ram and linkage work unchanged.
        double tip = 3.2 + longer, link = 2.74 + longer, ram = 0.42 + longer;
        f.Use(paint).Side(-0.20, 0.20, 0.012,
            Contour.Round(0.12, 3, (-0.92, 0.18), (-0.84, -0.04), (-0.14, -0.30), (0.22, -0.31), (tip - 0.14, -0.15), (tip + 0.14, -0.11),
                (tip + 0.16, 0.13), (tip - 0.1, 0.19), (0.72 + longer, 0.44), (0.15, 0.47), (-0.66, 0.26)));
        f.BothSides(() =>
        {
            f.Use(paint).Cylinder((0, 0, 0.18), (0, 0, 0.27), 0.17, 20).Cylinder((tip, 0.02, 0.15), (tip, 0.02, 0.26), 0.13, 20)
                .Cylinder((link, 0.06, 0.18), (link, 0.06, 0.21), 0.10, 16)
                .Side(0.20, 0.222, 0.006, Contour.Sheet(0.03, (0.7 + longer, 0.425), (tip - 0.1, 0.175)))
                .Side(0.20, 0.222, 0.006, Contour.Sheet(0.03, (0.25, -0.295), (tip - 0.14, -0.135)))
                .Side(0.10, 0.16, 0.01,
                    Contour.Round(0.07, 3, (ram - 0.32, 0.40), (ram + 0.44, 0.38), (ram + 0.13, 0.80), (ram - 0.12, 0.80)));
            f.Use(BareSteel).Cylinder((link, 0.06, 0.15), (link, 0.06, 0.27), 0.06, 14)
                .Cylinder((tip, 0.02, 0.25), (tip, 0.02, 0.33), 0.06, 14)
                .Cylinder((-0.80, 0.10, 0.15), (-0.80, 0.10, 0.23), 0.07, 14).Cylinder((ram, 0.70, 0.15), (ram, 0.70, 0.18), 0.06, 14);
            f.Use(Rubber).Hose((0.30, 0.50, 0.17), (ram + 0.48, 0.82, 0.08), 0.018, 0.08, (0, 1, 0));
            f.Use(BareSteel).Tube(0.011, 0.05, (0.5, 0.30, 0.205), (tip - 0.7, 0.12, 0.205), (tip - 0.58, 0.10, 0.205));
        });
    }

    /// <summary>Opens towards the machine (-y). 1.5 m wide, about 2 cubic metres heaped at size 1.</summary>
    internal static void Bucket(Form f)
    {
        Flat[] shell = [(0.30, -0.48), (0.22, -0.10), (0.22, 0.30), (0.38, 0.62), (0.68, 0.82), (1.04, 0.84), (1.36, 0.64), (1.54, 0.30),
            (1.64, -0.12)];
        f.Soiled(0.62).Use(WornSteel).Side(-0.74, 0.74, 0.008, Contour.Sheet(0.035, shell));
        f.BothSides(() =>
        {
            // The shell's own points, closed by two more along the edge of the mouth, give the
            // side plate, which thus follows any change of the shell.
            f.Use(WornSteel).Side(0.715, 0.75, 0.008, [.. shell, (1.10, -0.24), (0.66, -0.44)]);
            f.Use(BareSteel).Side(0.745, 0.775, 0.008, (1.66, -0.14), (1.54, 0.22), (1.06, -0.08), (1.04, -0.26))   // side cutter, heel
                .Side(0.60, 0.735, 0.01, Contour.Sheet(0.05, (0.66, 0.85), (1.06, 0.87), (1.39, 0.66)));
            f.Use(WornSteel).Side(0.27, 0.33, 0.012,
                Contour.Round(0.09, 3, (-0.13, -0.12), (0.12, -0.22), (0.30, -0.20), (0.36, 0.60), (0.10, 0.62), (-0.10, 0.52)));
            f.Use(BareSteel).Cylinder((0.03, 0.46, 0.12), (0.03, 0.46, 0.36), 0.055, 14).Cylinder((0, 0, 0.26), (0, 0, 0.37), 0.055, 14);
        });
        f.Use(BareSteel).Side(-0.745, 0.745, 0.012, Contour.Sheet(0.062, (1.53, 0.32), (1.665, -0.16)));
        for (int i = 0; i < 5; i++) Tooth(f, -0.64 + i * 0.32);
    }

    /// <summary>
    /// A holder with a narrower point, which starts 8 cm inside it and runs out to a 2 cm edge at
    /// -0.48.
    /// </summary>
    private static void Tooth(Form f, double z)
    {
        f.Use(WornSteel).Side(z - 0.07, z + 0.07, 0.015, (1.49, 0.12), (1.66, 0.10), (1.74, -0.24), (1.62, -0.24));
        f.Use(BareSteel).Side(z - 0.055, z + 0.055, 0.015, (1.60, -0.16), (1.76, -0.16), (1.775, -0.48), (1.755, -0.48));
    }
}
