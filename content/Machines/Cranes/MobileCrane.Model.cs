/*
 * Builds the model of a mobile crane from Design, whose defaults describe a small one with three
 * axles. BuildModel draws the carrier and its cab, adds outriggers and wheels to the chassis, and
 * then the superstructure, boom, ram, boom sections and hook. The static shape methods draw into
 * the form they are given; those that make new parts take the model and the parent as well.
 * Several points, such as the boom's pivot, the ram's pins and the seats, are written down in two
 * methods and have to be changed together.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Mobile cranes. Size 1 on three axles lifts 60 t and weighs 36 t: 11.6 long on the road, 2.6 wide, 3.75 high, boom of 9.6 to 38 m.
/// x = 0 is the middle of the slewing ring. Parts: Chassis > Superstructure (turns about y) > Boom (lifts about z) > BoomSection1 and so on
/// (slide out along x, each in the one before) > Hook (ropes are drawn by the game); Chassis > OutriggerFrontLeft and so on (slide
/// outwards) > JackFrontLeft and so on (slide down); Driver on the road, CraneDriver at work; wheels WheelLeft1, WheelRight1 and so on;
/// LuffRam follows.
/// </summary>
internal abstract partial class MobileCrane : MachineDefinition
{
    /// <summary>
    /// Wheel centres lie one radius above the ground, so the tyres touch it at y = 0. Deck is the
    /// top of the carrier, and the mudguards just reach it: 0.70 + 0.80 = 1.50.
    /// </summary>
    private const double WheelRadius = 0.70, Deck = 1.50;

    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, Finish Carrier, double Size)
    {
        /// <summary>
        /// A crane that sets Under makes a new record, so whatever it leaves out falls back to the
        /// places of the small crane, which may not fit its own axles.
        /// </summary>
        public Undercarriage Under { get; init; } = new();

        /// <summary>Metres of the boom on the road, and how many sections slide out of it.</summary>
        public double Boom { get; init; } = 9.6;

        /// <summary>
        /// Each section is 0.036 narrower on either side than the one around it, starting from
        /// 0.33. Nine is therefore the limit: the tenth would have a negative width.
        /// </summary>
        public int Sections { get; init; } = 4;
    }

    /// <summary>What the crane stands on. Places are metres before the slewing ring.</summary>
    public sealed record Undercarriage
    {
        /// <summary>From the first to the last.</summary>
        public double[] Axles { get; init; } = [3.45, 0.75, -0.90];

        /// <summary>The axles that steer, by number.</summary>
        public int[] Steered { get; init; } = [0];

        /// <summary>The boxes out of which the outriggers slide.</summary>
        public (double Front, double Rear) Legs { get; init; } = (2.28, -3.00);

        /// <summary>The end of the deck, and metres by which the cab is further ahead than that of a small crane.</summary>
        public double Rear { get; init; } = -3.30;

        /// <summary>
        /// Moves the cab, the engine behind it, the lorry driver and the front of the deck. It is 0
        /// for the small crane; with the 4.6 of the M300 the driver sits at 8.90 instead of 4.30.
        /// </summary>
        public double Ahead { get; init; }

        /// <summary>Where there is room for a tank and a locker between the wheels.</summary>
        public (double From, double To) Tank { get; init; } = (1.62, 1.98);

        /// <summary>
        /// By default the locker lies between the last wheel, which ends at -0.90 - 0.70 = -1.60,
        /// and the rear outrigger box, which begins at -3.00 + 0.20 = -2.80.
        /// </summary>
        public (double From, double To) Locker { get; init; } = (-2.66, -1.78);
    }

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        // Size goes to the model here and is used nowhere else in the shapes: the coordinates
        // below are all written for size 1.
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        double[] axles = make.Under.Axles;
        double ahead = make.Under.Ahead;
        Part chassis = model.Add("Chassis");
        Carrier(chassis.Form, make);
        chassis.Form.At((ahead, 0, 0), () => CarrierCab(chassis.Form, make));
        // The same place as the left seat in CarrierCab. That cab is shifted as a whole by the
        // line above, but these parts hang on the chassis, so ahead has to be added to each.
        model.AddLorryDriver(chassis, (4.30 + ahead, 1.02, -0.62));
        model.AddSteeringWheel(chassis, (4.88 + ahead, 1.66, -0.62), 32);
        OutriggerParts(model, chassis, make);
        foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
        {
            // One form for each side serves all its axles, so a change to it shows on every wheel
            // there. Names count from 1 and the array from 0: axles[0] carries WheelLeft1 and
            // WheelRight1.
            Form wheel = model.NewForm().RoadWheel(WheelRadius, 0.40, make.Carrier, left: sign < 0);
            for (int i = 0; i < axles.Length; i++)
                model.Add($"Wheel{side}{i + 1}", chassis, (axles[i], WheelRadius, sign * 1.08), wheel, spins: true);
        }

        // Carrier draws the slewing ring up to 1.67, so the platform sits on it without a gap.
        // Heights in the superstructure are counted from here.
        Part top = model.Add("Superstructure", chassis, (0, 1.66, 0));
        Platform(top.Form, make);
        CraneCab(top.Form, make);
        // The same place as the seat in CraneCab.
        model.AddDriver(top, (0.46, 0.06, -0.87), "CraneDriver", hidden: true);
        // The boom lifts about this point, so it has to stay on the bearing that Platform draws at
        // (-1.45, 1.34). The ends of the ram lie on drawn pins in the same way: (-0.55, 0.34) in
        // Platform and (3.60, -0.44) in BoomBase.
        Part boom = model.Add("Boom", top, (-1.45, 1.34, 0));
        BoomBase(boom.Form, make);
        model.Ram("LuffRam", top, (-0.55, 0.34, 0), boom, (3.60, -0.44, 0), 0.30, 2.70, make.Main);
        // The innermost section comes back, or the boom itself if Sections is 0, and the hook is
        // hung on whatever it is.
        Part head = BoomSections(model, boom, make);
        HookBlock(model, head, make);
        // The ends of the deck's solid box; that of the cab follows 0.1 ahead, from 3.4 to 5.5 on
        // the M60 and from 8.0 to 10.1 on the M300. The weight goes to the mean of the axles less
        // 0.2, which is 1.1 - 0.2 = 0.9 on the M60. Average throws if there are no axles.
        double[] ends = [make.Under.Rear, 3.3 + ahead];
        chassis.Form.Solid((ends[0] - 0.05, 0.7, -1.28), (ends[1], 1.5, 1.28))
            .Solid((ends[1] + 0.1, 0.5, -1.27), (ends[1] + 2.2, 2.6, 1.27))
            .Spot("Weight", (axles.Average() - 0.2, 1, 0)).Spot("View", (2 + ahead * 0.4, 1.2, 0));
        top.Form.Solid((-2.8, 0, -1.25), (-0.3, 1.1, 1.25)).Solid((-0.2, 0, -1.3), (1.5, 1.8, -0.45)).Spot("WorkView", (5, 4, 0))
            .Spot("BoomView", (2, 4, 0));
        boom.Form.Solid((-0.2, -0.36, -0.36), (make.Boom - 0.8, 0.5, 0.36));
        // Comes after the hook, so that an override such as that of the M300 finds the parts it
        // looks up.
        AddExtras(model);
        return model;
    }

    private static void Carrier(Form f, Make make)
    {
        Finish paint = make.Carrier;
        Finish second = make.Second;
        Undercarriage under = make.Under;
        // The deck ends at front, 2.62 on the M60 and 7.22 on the M300, but the frame below it
        // runs 1.58 further and carries the cab.
        double rear = under.Rear, ahead = under.Ahead, front = 2.62 + ahead;
        f.Use(second)
            .Side(-0.52, 0.52, 0.03, (rear, 0.92), (rear + 0.9, 0.72), (front + 0.28, 0.72), (front + 1.58, 0.86), (front + 1.58, 1.20),
                (front - 0.02, Deck), (rear, Deck));
        f.Use(paint).BothSides(side =>
        {
            // Decks, mudguards over each wheel, boxes between them
            f.Top(Deck - 0.06, Deck, 0.012, (rear, 0.5), (front, 0.5), (front, 1.29), (rear, 1.29))
                .Side(1.20, 1.29, 0.02, (rear, 1.30), (front, 1.30), (front, Deck - 0.03), (rear, Deck - 0.03));
            // An arc about the hub from 32 to 148 degrees, 0.10 outside the tyre. It is about 1.36
            // long, so guards don't touch even where axles are only 1.65 apart, the closest in use
            // here.
            foreach (double x in under.Axles)
                f.Use(OstrinBlack).Side(0.82, 1.275, 0.012, Contour.Sheet(0.03, Contour.Arc(x, WheelRadius, 0.80, 32, 148, 10)));
            var (from, to) = under.Locker;
            f.Use(paint).Box((from, 0.62, 0.60), (to, 1.40, 1.27), 0.04);
            f.Use(second).Box((from + 0.06, 0.70, 1.262), (to - 0.06, 1.32, 1.285), 0.012).Use(Plastic)
                .Box((to - 0.20, 0.98, 1.28), (to - 0.12, 1.10, 1.30), 0.006);
            f.Use(Aluminium).Front(under.Tank.From, under.Tank.To, 0.06, (0.62, 0.56), (1.24, 0.56), (1.24, 1.30), (0.62, 1.30));
            // Ladder behind the front wheel, rail on deck
            f.Use(second).At((front - 0.20, 0.50, 1.30), () => f.Ladder(0.34, 0.98, 4, 0.014))
                .Tube(0.016, 0.06, (front - 0.04, Deck, 1.24), (front - 0.04, 2.14, 1.24), (front - 0.32, 2.20, 1.24));
            RoadTruck.RearLamps(f, rear - 0.08, 1.12, 0.98, side);
            f.Use(IndicatorLamp);
            foreach (double x in new[] { rear + 0.4, -0.1, front - 0.72 }) f.Box((x - 0.05, 1.36, 1.28), (x + 0.05, 1.41, 1.302), 0.004);
        });
        foreach (double x in under.Axles)
            f.Use(ChassisGrey).Cylinder((x, WheelRadius, -0.9), (x, WheelRadius, 0.9), 0.10, 16)
                .Lathe((x, WheelRadius, -0.28), (x, WheelRadius, 0.28), 18, (0, 0.1), (0.08, 0.24), (0.28, 0.29),
                    (0.48, 0.24), (0.56, 0.1));
        f.Use(second).Box((rear - 0.08, 0.94, -1.29), (rear + 0.02, 1.34, 1.29), 0.02)
            .Box((rear - 0.04, 0.70, -0.95), (rear + 0.04, 0.96, 0.95), 0.02);
        f.Use(paint).At((rear - 0.09, 1.20, 0), () => f.Letters(make.Maker, 0.14, centred: true), yaw: -90);
        f.Use(BareSteel).Cylinder((0, Deck - 0.02, 0), (0, 1.67, 0), 0.68, 40, 0.01).Use(second)
            .Cylinder((0, Deck - 0.02, 0), (0, Deck + 0.06, 0), 0.78, 40, 0.01);
        // The same shift as that of the cab, so the engine and its exhaust stay right behind it.
        f.At((ahead, 0, 0), () =>
        {
            f.Use(ChassisGrey).Box((2.66, 1.16, -1.1), (3.30, 1.62, 0.95), 0.04);   // engine behind the cab
            f.At((2.98, 1.625, 0), () => f.Grille(0.5, 1.4, 9, ChassisGrey, OstrinBlack), roll: -90);
            f.ExhaustPipe(0.06, 0.08, (2.86, 1.5, 1.10), (2.86, 2.36, 1.10), (2.74, 2.46, 1.10));
        });
    }

    /// <summary>Low and as wide as the carrier, because the boom lies above it on the road.</summary>
    private static void CarrierCab(Form f, Make make)
    {
        Finish paint = make.Carrier;
        Finish second = make.Second;
        f.Use(paint).BothSides(side =>
        {
            f.Side(1.18, 1.28, 0.03, (3.42, 1.48), (3.98, 1.36), (4.16, 0.98), (4.22, 0.62), (5.18, 0.62), (5.46, 0.84), (5.46, 1.66),
                (3.42, 1.66));
            f.Use(Plastic).Tube(0.006, 0, (3.62, 1.50, 1.283), (3.62, 1.64, 1.283)).Box((3.72, 1.56, 1.275), (3.90, 1.60, 1.305), 0.006);
            f.Box((4.26, 0.34, 1.02), (4.90, 0.38, 1.27), 0.008)
                .Side(1.10, 1.14, 0.006, (4.30, 0.36), (4.34, 0.36), (4.34, 0.64), (4.30, 0.64))
                .Side(1.10, 1.14, 0.006, (4.82, 0.36), (4.86, 0.36), (4.86, 0.64), (4.82, 0.64));
            f.Mirror((5.30, 2.42, 1.24), (5.52, 2.10, 1.48), 0.22, 0.46);
            f.Use(Plastic)
                .At((5.57, 0.72, 0.76), () => f.Front(-0.03, 0.025, 0.012, (-0.24, -0.10), (0.24, -0.10), (0.24, 0.10), (-0.24, 0.10)));
            f.Lens(LampKind.Head, (5.595, 0.72, 0.68), 0.22, 0.14)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (5.595, 0.72, 0.89), 0.13, 0.14);
            // Plastic and lamps have changed the finish by now. It has to go back to paint,
            // because the second side starts with a painted panel that sets no finish, and so do
            // the shapes after this block.
            f.Use(paint);
        });
        f.Side(-1.24, 1.24, 0.05, (5.30, 0.92), (5.48, 0.92), (5.50, 1.30), (5.44, 1.68), (5.30, 1.68))
            .Side(-1.20, 1.20, 0.03, (3.40, 1.10), (3.50, 1.10), (3.50, 2.62), (3.40, 2.62));
        Cab.Greenhouse(f, -1.27, 1.27, 1.66, 4.10, paint, (3.42, 1.62), (5.42, 1.62), (5.20, 2.58), (3.42, 2.58));
        f.Use(paint).Side(-1.27, 1.27, 0.04, (3.38, 2.54), (5.24, 2.54), (5.20, 2.61), (3.42, 2.63));
        f.Use(CabGrey).Box((3.46, 0.94, -1.18), (5.36, 1.02, 1.18), 0.02).Use(Plastic)
            .Side(-1.18, 1.18, 0.05, (5.04, 1.02), (5.38, 1.02), (5.36, 1.58), (5.12, 1.58), (5.02, 1.44))
            .Spot(CabFittings.Dashboard, (5.24, 1.65, -0.62)).Spot(CabFittings.Shelf, (5.23, 1.65, 0.62));
        // The doors' lining, and the corners beside the dashboard
        f.BothSides(() => f.Side(1.14, 1.185, 0.012, (3.50, 1.02), (5.40, 1.02), (5.40, 1.64), (3.50, 1.64))
            .Box((5.08, 1.56, 1.02), (5.385, 1.692, 1.20), 0.02).Box((4.10, 1.36, 1.07), (4.70, 1.42, 1.15), 0.02));
        foreach (double z in new[] { -0.62, 0.62 }) People.Seat(f, (4.30, 1.02, z));
        // bumper
        f.Use(second).Top(0.46, 0.94, 0.04, (5.0, -1.29), (5.44, -1.29), (5.58, -1.0), (5.60, 0), (5.58, 1.0), (5.44, 1.29), (5.0, 1.29));
        f.Use(second).At((5.505, 1.24, 0), () => f.Letters(make.Maker, 0.20, centred: true), yaw: 90);
        foreach (double z in new[] { -0.6, 0.3 }) f.Wiper((5.44, 1.62, z), (5.425, 1.69, z + 0.04), (5.415, 1.73, z + 0.66));
        f.Beacon((3.56, 2.62, 1.05));
        f.Beacon((3.56, 2.62, -1.05));
    }

    /// <summary>Two boxes across the frame; in each slide two beams with a jack and its plate at the end.</summary>
    private static void OutriggerParts(Model model, Part chassis, Make make)
    {
        Form box = chassis.Form;
        // One beam and one jack serve all four corners, so a change shows on each. The beam is
        // drawn for the right side: its head is at z = 0 to 0.17, and 2.2 metres of it reach back
        // through the box.
        Form beam = model.NewForm().Solid((-0.1, -0.13, -2.2), (0.1, 0.13, 0.17));
        Form jack = model.NewForm().Solid((-0.2, -0.08, -0.2), (0.2, 0.1, 0.2));
        var (front, rear) = make.Under.Legs;
        foreach (double x in new[] { front, rear })
            box.Use(make.Second).Box((x - 0.20, 0.86, -1.22), (x + 0.20, 1.30, 1.22), 0.02).Use(make.Main)
                .Box((x - 0.23, 0.83, 1.12), (x + 0.23, 1.33, 1.20), 0.015)
                .Box((x - 0.23, 0.83, -1.20), (x + 0.23, 1.33, -1.12), 0.015);
        beam.Use(make.Main).Box((-0.08, -0.13, -2.2), (0.08, 0.13, 0.02), 0.012).Use(make.Second)
            .Box((-0.11, -0.30, 0), (0.11, 0.34, 0.17), 0.02)
            .Cylinder((0, -0.34, 0.085), (0, 0.52, 0.085), 0.082, 16, 0.01);
        beam.At((0, -0.05, 0.172), () => beam.HazardStripes(0.20, 0.28));
        jack.Use(Chrome).Cylinder((0, 0, 0), (0, 0.90, 0), 0.055, 16, 0.004).Use(BareSteel).Cylinder((0, -0.04, 0), (0, 0.05, 0), 0.08, 14)
            .Use(make.Second).Lathe((0, -0.08, 0), (0, 1, 0), 20, (0, 0), (0, 0.20), (0.03, 0.21), (0.045, 0.10), (0.05, 0));
        foreach (var (end, x) in new[] { ("Front", front), ("Rear", rear) })
            foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
            {
                // The two beams of a box lie side by side.
                Part arm = model.Add($"Outrigger{end}{side}", chassis, (x + sign * 0.09, 1.08, sign * 1.13), beam);
                // Turned round, the left beam has its head at -1.30, as the right one has at 1.30.
                // The two are moved 0.09 apart from the middle of the box and are 0.08 wide to
                // either side, which leaves 0.02 between them.
                arm.Swing = sign < 0 ? 180 : 0;
                // Hung on the arm, the jack slides out and turns with it. The 0.085 is the axis of
                // the upright tube at the beam's head, in which the rod stands.
                model.Add($"Jack{end}{side}", arm, (0, -0.40, 0.085), jack);
            }
    }

    /// <summary>Slewing platform with winch, counterweight and the bearings of boom and ram.</summary>
    private static void Platform(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish second = make.Second;
        f.Use(paint).Top(0.02, 0.26, 0.04, (-1.9, -1.1), (0.9, -1.1), (1.1, -0.4), (1.1, 0.4), (0.9, 1.1), (-1.9, 1.1));
        f.BothSides(() =>
        {
            f.Use(paint).Side(0.40, 0.50, 0.02,
                Contour.Round(0.12, 3, (-1.95, 0.2), (0.10, 0.2), (-0.25, 0.56), (-1.10, 1.48), (-1.60, 1.54), (-1.85, 1.30)));
            // The pins of boom and ram. BuildModel hangs both on these very points, so moving a
            // pin means moving the part there, too.
            f.Use(BareSteel).Cylinder((-1.45, 1.34, 0.30), (-1.45, 1.34, 0.56), 0.10, 18)
                .Cylinder((-0.55, 0.34, 0.0), (-0.55, 0.34, 0.52), 0.07, 14);
            f.Use(second).Box((-1.80, 0.26, 0.56), (-0.30, 1.02, 1.22), 0.05);   // engine and oil tank
            f.Use(paint).Box((-1.74, 0.34, 1.205), (-1.08, 0.96, 1.235), 0.012).Box((-1.04, 0.34, 1.205), (-0.36, 0.96, 1.235), 0.012);
        });
        // The top at 0.62 is where the extra slabs of the M300 begin, and the rear at -2.80 is
        // also the end of the superstructure's solid box in BuildModel.
        f.Use(CounterGrey).Top(-0.02, 0.62, 0.07, (-1.9, -1.28), (-2.62, -1.28), (-2.80, -1.0), (-2.80, 1.0), (-2.62, 1.28), (-1.9, 1.28));
        f.Use(paint).At((-2.806, 0.20, 0), () => f.Letters(make.Maker, 0.26, centred: true), yaw: -90);
        f.BothSides(() => f.At((-2.70, 0.04, 1.155), () => f.HazardStripes(0.20, 0.50), yaw: -56));
        // Winch behind the boom's foot
        f.Use(TrackSteel).Lathe((-2.20, 1.02, -0.36), (-2.20, 1.02, 0.36), 28, (0, 0), (0, 0.32), (0.04, 0.32), (0.05, 0.22), (0.67, 0.22),
            (0.68, 0.32), (0.72, 0.32), (0.72, 0));
        f.Use(paint).BothSides(() => f.Side(0.38, 0.44, 0.012, (-2.46, 0.60), (-1.86, 0.60), (-2.04, 1.16), (-2.32, 1.16)));
        f.At((-0.70, 0.66, 1.238), () => f.Grille(0.48, 0.34, 8, second, second)).Use(Exhaust)
            .Tube(0.05, 0.08, (-1.5, 1.0, 0.9), (-1.5, 1.5, 0.9), (-1.6, 1.58, 0.9));
        f.Use(second).Rail(0.5, (-1.78, 1.52, 1.18), (-1.0, 1.52, 1.18), (-0.34, 1.52, 1.18));
    }

    /// <summary>
    /// Stands beside the boom, which lies next to it on the road: the cab ends at z = -0.46 and the
    /// boom's side is at -0.33, so a wider cab or boom has only 0.13 to grow into.
    /// </summary>
    private static void CraneCab(Form f, Make make)
    {
        f.Use(make.Second).Box((-0.20, -0.02, -1.29), (1.46, 0.10, -0.44), 0.02);
        Cab.Build(f, -1.30, -0.46, 0.66, 0.34, make.Main, make.Main, (-0.18, 0.04), (1.22, 0.04), (1.50, 0.44), (1.46, 1.02), (1.22, 1.62),
            (0.0, 1.72), (-0.18, 1.50));
        People.Seat(f, (0.46, 0.06, -0.87));
        f.WorkLamp((1.24, 1.80, -1.12), 0.13, pitch: 10).WorkLamp((1.24, 1.80, -0.62), 0.13, pitch: 10)
            .Mirror((1.40, 1.10, -1.30), (1.56, 1.20, -1.48), 0.18, 0.30);
        f.Wiper((1.465, 1.02, -0.72), (1.455, 1.07, -0.56), (1.28, 1.52, -0.56));
        f.Use(make.Second).Tube(0.014, 0.05, (0.22, 0.6, -1.31), (0.22, 0.6, -1.37), (0.22, 1.3, -1.37), (0.22, 1.3, -1.31));
    }

    /// <summary>The upper half of a boom's section is a box, the lower one rounded.</summary>
    private static Flat[] Profile(double half, double top, double bottom) =>
        [(-half, top), (half, top), (half, bottom * 0.25), (half * 0.80, bottom * 0.72), (half * 0.42, bottom), (-half * 0.42, bottom),
            (-half * 0.80, bottom * 0.72), (-half, bottom * 0.25)];

    private static void BoomBase(Form f, Make make)
    {
        // Profile takes half the width, the top and the bottom, which has to be negative. Here the
        // sides go straight down to -0.085 and then bend in through (0.264, -0.245) to the flat
        // underside at (0.139, -0.34).
        f.Use(make.Main).Front(-0.15, make.Boom - 0.75, 0.02, Profile(0.33, 0.46, -0.34));
        // Collars 0.04 and 0.03 wider than the box strengthen its two ends. The front one ends at
        // Boom - 0.72, the length from which BoomSections and HookBlock count on.
        f.Front(make.Boom - 1.0, make.Boom - 0.72, 0.02, Profile(0.37, 0.50, -0.38)).Front(-0.30, 0.35, 0.03, Profile(0.36, 0.50, -0.36));
        f.BothSides(() =>
        {
            f.Use(make.Main).Side(0.20, 0.34, 0.015, Contour.Round(0.10, 3, (3.10, -0.20), (4.10, -0.20), (3.74, -0.56), (3.46, -0.56)));
            // The upper pin of the ram, at the point BuildModel gives as the ram's end on the
            // boom.
            f.Use(BareSteel).Cylinder((3.60, -0.44, 0.10), (3.60, -0.44, 0.38), 0.08, 16);
        });
        f.Use(make.Second).At((5.2, -0.02, 0.332), () => f.Letters(make.Maker, 0.34, centred: true))
            .At((5.2, -0.02, -0.332), () => f.Letters(make.Maker, 0.34, centred: true), yaw: 180)
            .At((2.4, 0.03, 0.332), () => f.Letters(make.Type, 0.24, centred: true))
            .At((2.4, 0.03, -0.332), () => f.Letters(make.Type, 0.24, centred: true), yaw: 180);
        f.Use(BareSteel).Tube(0.011, 0, (-0.62, 0.0, 0.05), (0.3, 0.56, 0.05), (make.Boom - 0.2, 0.56, 0.05));   // hoist rope
        foreach (double x in new[] { 0.31, 4.4, make.Boom - 0.86 })
            f.Use(ChassisGrey).Box((x - 0.05, 0.44, -0.06), (x + 0.05, 0.585, 0.14), 0.01);
    }

    private static Part BoomSections(Model model, Part inner, Make make)
    {
        for (int i = 1; i <= make.Sections; i++)
        {
            // Walls step in by 0.036 while each end comes out 0.13 beyond the one before, so every
            // section shows on the road. On the M60 the first is 0.294 to either side and ends at
            // 9.01, the fourth 0.186 and 9.40.
            double half = 0.33 - i * 0.036, top = 0.46 - i * 0.036, bottom = -0.34 + i * 0.034, end = make.Boom - 0.72 + i * 0.13;
            // Each section becomes the parent of the next, so one that slides out takes along
            // those inside it.
            inner = model.Add($"BoomSection{i}", inner);
            Form f = inner.Form;
            f.Use(i % 2 == 1 ? BrennarWhite : make.Main).Front(0.3, end - 0.005, 0.008, Profile(half, top, bottom));
            f.Use(make.Main).Front(end - 0.07, end, 0.01, Profile(half + 0.018, top + 0.018, bottom - 0.018));
            double solid = half - 0.03 + 0.036;
            f.Solid((0.3, -solid, -solid), (end - 0.21, solid + 0.1, solid));
            // Sheaves go on the innermost section alone, since that one carries the hook.
            if (i == make.Sections) Head(f, end, make);
        }
        return inner;
    }

    /// <summary>Sheaves above and below the tip.</summary>
    private static void Head(Form f, double x, Make make)
    {
        f.Use(make.Main)
            .BothSides(() =>
                f.Side(0.17, 0.21, 0.01,
                    Contour.Round(0.06, 3, (x - 0.35, 0.30), (x + 0.10, 0.52), (x + 0.30, 0.46), (x + 0.34, -0.34), (x + 0.10, -0.42),
                        (x - 0.35, -0.20))));
        foreach (double y in new[] { 0.34, -0.22 })
        {
            f.Use(BareSteel).Cylinder((x + 0.14, y, -0.23), (x + 0.14, y, 0.23), 0.035, 12);
            foreach (double z in new[] { -0.10, 0.05 })
                f.Use(TrackSteel).Lathe((x + 0.14, y, z), (x + 0.14, y, z + 0.05), 24, (0, 0), (0, 0.17), (0.015, 0.15), (0.035, 0.15),
                    (0.05, 0.17), (0.05, 0));
        }
    }

    private static void HookBlock(Model model, Part head, Make make)
    {
        // Repeats the end of the last section from BoomSections and adds 0.28; change both
        // together. This gives 9.40 + 0.28 = 9.68 on the M60 and 12.33 + 0.28 = 12.61 on the M300.
        // The sheaves turn at 0.14 with a groove of 0.15, so the rope comes down near their front
        // edge.
        double tip = make.Boom - 0.72 + make.Sections * 0.13 + 0.28;
        head.Form.Spot("RopeStart", (tip, -0.2, 0)).Spot("BoomTip", (tip, 0.5, 0));
        Part hook = model.Add("Hook", head, (tip, -1.35, 0));
        hook.Form.Spot("HookView", (0, 0, 0));
        Form f = hook.Form;
        f.Use(OstrinYellow)
            .BothSides(() => f.Side(0.085, 0.115, 0.01,
                Contour.Round(0.10, 3, (-0.20, -0.10), (0.20, -0.10), (0.24, 0.26), (0.12, 0.40), (-0.12, 0.40), (-0.24, 0.26))));
        f.Use(TrackSteel).Lathe((0, 0.20, -0.04), (0, 0.20, 0.04), 24, (0, 0), (0, 0.19), (0.02, 0.17), (0.06, 0.17), (0.08, 0.19),
            (0.08, 0)).Use(BareSteel).Cylinder((0, 0.20, -0.14), (0, 0.20, 0.14), 0.035, 12)
            .Box((-0.14, -0.14, -0.11), (0.14, -0.04, 0.11), 0.02).Cylinder((0, -0.24, 0), (0, -0.10, 0), 0.045, 14);
        // The path goes from the shank at (0, -0.20) into an arc of radius 0.14 about (0, -0.39).
        // It starts at the top and runs through 280 degrees, by way of positive x and the bottom,
        // so the mouth stays open at the upper side of negative x.
        f.Side(-0.035, 0.035, 0.014, Contour.Sheet(0.075, [(0, -0.20), .. Contour.Arc(0, -0.39, 0.14, 90, -190, 14)]));
        f.Use(OstrinBlack).At((0, 0.06, 0.117), () => f.Letters("12.5 T", 0.07, centred: true));
    }
}
