/*
 * Shapes a wheel loader in code, in metres at size 1, with x forwards, y up, z to the right and
 * the steering joint at x = 0. BuildModel sets up the tree of parts, has a method shape each of
 * them, ties them together with rams and a linkage, and last marks places for the rig. Derived
 * loaders vary it through Design, CabHeight, HasFrontCoupler and overrides of AddBonnet, AddTail
 * and AddExtras. Pivots and pins stand as plain numbers in several methods, so one that moves must
 * move in all of them.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Articulated wheel loaders. Size 1 weighs 25 t: 8.9 long with the bucket on the ground, 3.0 wide, 3.6 high, wheels of 1.75.
/// Parts: Rear > Front (steers about y at the joint) > Boom > Bucket, or > Coupler > Bucket; TiltLever on the boom turns the first of them;
/// Driver; wheels WheelFrontLeft, WheelRearLeft and their right ones; LiftRamLeft, LiftRamRight, TiltRam and the steering rams follow.
/// </summary>
internal abstract partial class WheelLoader : MachineDefinition
{
    /// <summary>
    /// Both axles are equally far from the joint, which makes a wheelbase of 3.56. Wheel centres
    /// lie at the height of the radius, so the tyres touch the ground at y = 0.
    /// </summary>
    private const double Axle = 1.78, WheelRadius = 0.875;

    /// <param name="Bucket">Cubic metres that it holds.</param>
    /// <param name="TopSpeed">km/h.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark, double Size, float Bucket, float TopSpeed)
    {
        /// <summary>Of the boom and the bucket.</summary>
        public Finish BoomPaint { get; init; } = Main;
    }

    /// <summary>
    /// Size goes to the model and to the rig, Bucket and TopSpeed to the rig alone, the names and
    /// paints to the model alone.
    /// </summary>
    protected abstract Make Design { get; }

    /// <summary>
    /// Sealed, so that the names and the order of the parts, on which the rig and the methods below
    /// rely, are the same for the whole family.
    /// </summary>
    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        // Front hangs on Rear, so steering it carries the boom, the bucket and the front wheels
        // along.
        Part rear = model.Add("Rear"), front = model.Add("Front", rear);
        RearFrame(rear.Form);
        AddBonnet(rear.Form);
        AddTail(rear.Form);
        AddCab(rear.Form, make);
        FrontFrame(front.Form, make);
        // The driver and the steering wheel are not drawn within AddCab's stretch, so InCab moves
        // them by the same rule. With a CabHeight of 1.22 the seat's 1.68 becomes 0.44 + 1.24 *
        // 1.22 = 1.95.
        model.AddDriver(rear, (-0.28, InCab(1.68), 0));
        model.AddSteeringWheel(rear, (0.20, InCab(2.38), 0), 25, 0.175);

        // The boom's pivot in the front frame; FrontFrame draws its pin at the same x and y.
        Part boom = model.Add("Boom", front, (1.05, 2.05, 0));
        // The pose with the bucket on the ground: 2.98 * sin 33.1 is 1.63, so the boom's end comes
        // down from 2.05 to 0.42, and the teeth, 0.40 below it, just clear the ground.
        boom.Lift = -33.1;
        Part tilting = model.Add(TiltingPart, boom, (2.98, 0, 0));
        // Takes back the boom's angle, so that the bucket lies level. Change the two together.
        tilting.Lift = 33.1;
        Part bucket = tilting;
        // With a coupler the bucket becomes its child without an offset, so both share one pivot
        // and the bucket's coordinates hold in either case.
        if (HasFrontCoupler)
        {
            bucket = model.Add("Bucket", tilting);
            Coupler(tilting.Form, make);
        }
        Boom(boom.Form, make);
        Bucket(bucket.Form, make);
        // Comes after the parts above, because it finds them in the model by name.
        Hydraulics(model, make);

        // One form serves all four wheels, so a change to it shows on each of them.
        Form wheel = model.NewForm().LuggedWheel(WheelRadius, 0.67, make.Main, new Tread(20, 0.10, 0.045));
        foreach (var (side, z) in new[] { ("Left", -1.12), ("Right", 1.12) })
        {
            // The rig gathers the axles by the patterns WheelFront* and WheelRear*, so these
            // prefixes must stay.
            model.Add("WheelFront" + side, front, (Axle, WheelRadius, z), wheel, spins: true);
            model.Add("WheelRear" + side, rear, (-Axle, WheelRadius, z), wheel, spins: true);
        }
        // Needs the part called Bucket, which exists with and without a coupler. AddExtras
        // follows, so that a derived loader finds all the parts in place.
        MarkPlaces(model);
        AddExtras(model);
        return model;
    }

    private void MarkPlaces(Model model)
    {
        // Two rough boxes stand for the rear: one for bonnet and chassis, one for the cab. They
        // have fixed sizes and do not follow CabHeight or an overridden bonnet.
        model["Rear"].Form.Solid((-3.5, 0.7, -0.85), (-0.2, 2.4, 0.85)).Solid((-1, 1.6, -0.8), (0.5, 3.4, 0.8))
            .Spot("Weight", (-1.8, 1.1, 0)).Spot("View", (0.5, 1.2, 0));
        model["Front"].Form.Solid((0.2, 0.7, -0.75), (2.2, 1.4, 0.75)).Solid((0.5, 1.4, -0.5), (1.3, 2.3, 0.5)).Spot("Weight", (1.5, 1, 0))
            .Spot("Hinge", (0, 1, 0))
            .Spot("ToolView", (-0.4, 3.6, -2.5), towards: (4.6, 0.3, 0.3));
        // The pivot at the boom's end is at 2.98: 3 covers it, while 2.5 stops 0.48 short and
        // leaves room for the tool.
        float boomEnd = HasFrontCoupler ? 2.5f : 3; // a lowered boom must not push away the tool that it comes for
        model["Boom"].Form.Solid((0, -0.2, -0.6), (boomEnd, 0.4, 0.6));
        MarkBucket(model["Bucket"].Form);
    }

    private void Hydraulics(Model model, Make make)
    {
        // The linkage must turn whatever hangs directly on the boom, so this takes TiltingPart,
        // which is the coupler where there is one.
        Part rear = model["Rear"], front = model["Front"], boom = model["Boom"], bucket = model[TiltingPart];
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            // The ends of the ram are the pins drawn at (0.95, 0.95) in FrontFrame and at (1.45,
            // -0.10) in Boom. At z 0.52 it lies within the length of both.
            model.Ram("LiftRam" + side, front, (0.95, 0.95, z * 0.52), boom, (1.45, -0.10, z * 0.52), 0.17, 1.24, make.BoomPaint);
            model.Ram("SteerRam" + side, rear, (-0.72, 1.02, z * 0.40), front, (0.62, 1.02, z * 0.56), 0.10, 1.0, make.Dark,
                pin: (0, 1, 0));
        }
        // The lever's lower arm pulls the bucket's back through a bar; the ram pushes its upper arm.
        var (lever, bar) = model.Linkage("TiltLever", boom, (1.55, 0.42, 0), 1.04, bucket, (-0.10, 0.44, 0), 1.468, below: true);
        // The lever is 0.18 thick and turns between the fork plates of Boom, which begin at 0.10
        // on either side. Its pins at 1.04 and -0.502 are where the bar and the tilt ram take
        // hold.
        Form f = lever.Form.Use(make.BoomPaint);
        f.Side(-0.09, 0.09, 0.02, Contour.Round(0.08, 3, (-0.60, -0.12), (-0.44, -0.12), (0, -0.20), (1.14, -0.10), (1.14, 0.10), (0, 0.20),
            (-0.44, 0.12), (-0.60, 0.12)));
        f.Use(BareSteel).Cylinder((0, 0, -0.14), (0, 0, 0.14), 0.09, 18).Cylinder((1.04, 0, -0.17), (1.04, 0, 0.17), 0.055, 14)
            .Cylinder((-0.502, 0, -0.15), (-0.502, 0, 0.15), 0.055, 14);
        // The bar's two plates, from 0.10 to 0.145, pass outside the lever and inside the bucket's
        // lever ears, which begin at 0.155.
        bar.Form.Use(make.BoomPaint)
            .BothSides(() =>
                bar.Form.Side(0.10, 0.145, 0.01, Contour.Round(0.07, 3, (-0.10, -0.08), (1.57, -0.08), (1.57, 0.08), (-0.10, 0.08))));
        model.Ram("TiltRam", front, (0.74, 2.42, 0), lever, (-0.502, 0, 0), 0.18, 1.28, make.BoomPaint);
    }

    /// <summary>It opens forwards and, lying flat, a little upwards.</summary>
    internal static void MarkBucket(Form bucket)
    {
        // Coordinates are relative to the bucket's pivot. The floor and the back are separate
        // boxes, so the space between them stays open for a load.
        bucket.Solid((0.1, -0.38, -1.56), (1.5, -0.3, 1.56)).Solid((0.02, -0.3, -1.56), (0.35, 1, 1.56));
        // The direction rises 0.8 over 2, about 22 degrees above level. The edge is an area
        // without height or depth, in effect a line across the bucket.
        bucket.Area("Mouth", (0.77, 0.946, -1.5), (1.53, -0.346, 1.5), towards: (2, 0.8, 0))
            .Area("Edge", (1.5, -0.37, -1.5), (1.5, -0.37, 1.5));
        bucket.Spot("Tooth", (1.55, -0.37, 0)).BothSides(() => bucket.Spot("Tooth", (1.55, -0.37, 1.5)));
        // Two boxes follow the slant of the bucket's sides: high at the back, up to 0.9, and low
        // at the front, up to 0.2.
        bucket.Area("Inside", (0.3, -0.33, -1.5), (0.9, 0.9, 1.5)).Area("Inside", (0.9, -0.33, -1.5), (1.55, 0.2, 1.5))
            .Area("Outside", (0.35, -0.45, -1.55), (1.3, -0.3, 1.55));
    }

    private static void RearFrame(Form f)
    {
        f.Use(ChassisGrey).BothSides(() =>
        {
            f.Side(0.36, 0.42, 0.012, (-3.2, 0.95), (-0.5, 0.82), (-0.12, 0.70), (-0.12, 1.34), (-0.7, 1.45), (-3.2, 1.45));
            f.Side(0.46, 0.50, 0.01, (-0.98, 0.88), (-0.62, 0.88), (-0.62, 1.14), (-0.98, 1.14));   // steering ram bracket
        });
        // The first number of each pair runs along the axle: 0 to 0.68 is just the distance from z
        // -0.34 to 0.34. The bulge in the middle is the housing of the differential.
        f.Box((-Axle - 0.2, 0.66, -0.86), (-Axle + 0.2, 1.06, 0.86), 0.06)
            .Lathe((-Axle, WheelRadius, -0.34), (-Axle, WheelRadius, 0.34), 20, (0, 0.12), (0.08, 0.30), (0.34, 0.36), (0.60, 0.30),
                (0.68, 0.12));
        // The joint: two forks with their pins
        foreach (double y in new[] { 0.78, 1.26 }) f.Box((-0.55, y - 0.05, -0.36), (0.06, y + 0.05, 0.36), 0.02);
        // Each pin is 0.18 long and goes through a fork 0.10 thick, so it shows 0.04 above and
        // below.
        f.Use(BareSteel).Cylinder((0, 0.70, 0), (0, 0.88, 0), 0.10, 18).Cylinder((0, 1.17, 0), (0, 1.35, 0), 0.10, 18);
        f.Use(Rubber).Hose((-0.5, 1.2, 0.25), (0.3, 1.25, 0.3), 0.022, 0.12).Hose((-0.5, 1.2, -0.25), (0.3, 1.25, -0.3), 0.022, 0.12)
            .Hose((-0.5, 1.1, 0.18), (0.3, 1.12, 0.2), 0.022, 0.14);
    }

    /// <summary>The long bonnet behind the cab with its louvred doors.</summary>
    protected virtual void AddBonnet(Form f)
    {
        // An override replaces all of this, including the name on the sides and the call of
        // AddStacks.
        Make make = Design;
        Finish paint = make.Main;
        Finish dark = make.Dark;
        f.Use(dark).Box((-3.20, 1.38, -0.74), (-1.02, 2.20, 0.74), 0.03);
        f.Use(paint).Side(-0.80, 0.80, 0.07, (-3.36, 2.06), (-1.04, 2.16), (-1.04, 2.46), (-1.9, 2.46), (-3.20, 2.30), (-3.36, 2.20))
            .Side(-0.46, 0.46, 0.04, (-3.0, 2.26), (-1.4, 2.40), (-1.4, 2.54), (-2.1, 2.55), (-2.9, 2.44));
        f.BothSides(() =>
        {
            // Two doors, each 1.02 long with a gap of 0.04. Their outer face is at z 0.785; grille
            // and stripes lie a millimetre or two further out, or they would flicker against it.
            foreach (var (x0, x1) in new[] { (-3.16, -2.14), (-2.10, -1.08) })
            {
                f.Use(paint).Box((x0, 1.44, 0.72), (x1, 2.07, 0.785), 0.016);
                f.Use(Plastic).Box((x1 - 0.12, 1.66, 0.78), (x1 - 0.06, 1.80, 0.806), 0.008);
                f.Use(dark).Bolts((x0 + 0.05, 1.50, 0.785), (x0 + 0.05, 2.0, 0.785), 3, (0, 0, 1), 0.009);
            }
            f.At((-2.66, 1.80, 0.786), () => f.Grille(0.74, 0.34, 9, dark, dark));
            f.Use(dark).Face(0.7865, false, (-2.08, 1.46), (-1.10, 1.46), (-1.10, 1.54), (-2.08, 1.70));
            f.Use(BrennarWhite).Face(0.787, false, (-2.08, 1.72), (-1.10, 1.56), (-1.10, 1.59), (-2.08, 1.75));
        });
        string name = $"{make.Maker} {make.Type}";
        // The edge climbs from 2.06 to 2.16 over a length of 2.32, about 2.5 degrees. The
        // lettering on the other side is turned by 180, so its pitch changes sign to climb the
        // same way.
        const double Rises = 2.5; // with the bonnet's lower edge
        f.Use(dark).At((-2.05, 2.2, 0.803), () => f.Letters(name, 0.16, centred: true), pitch: Rises)
            .At((-2.05, 2.2, -0.803), () => f.Letters(name, 0.16, centred: true), yaw: 180, pitch: -Rises);
        f.At((-2.35, 2.535, 0), () => f.Grille(0.60, 0.62, 8, dark, dark), roll: -90);
        AddStacks(f);
    }

    /// <summary>Exhaust and air filter.</summary>
    private protected void AddStacks(Form f)
    {
        Finish dark = Design.Dark;
        // The feet of the stacks, at 2.40 and 2.42, are hidden inside the bonnet, whose top is at
        // 2.46 here. An overridden bonnet has to be at least that high around x = -1.55.
        f.ExhaustPipe(0.06, 0.12, (-1.55, 2.40, 0.56), (-1.55, 3.02, 0.56), (-1.70, 3.14, 0.56));
        f.Use(dark).Cylinder((-1.55, 2.42, 0.56), (-1.55, 2.84, 0.56), 0.085, 16);
        f.Use(Plastic).Cylinder((-1.55, 2.42, -0.50), (-1.55, 2.66, -0.50), 0.09, 16, 0.02)
            .Cylinder((-1.55, 2.64, -0.50), (-1.55, 2.82, -0.50), 0.13, 16, 0.04);
    }

    /// <summary>Radiator grille, cast counterweight and lamps.</summary>
    protected virtual void AddTail(Form f)
    {
        Make make = Design;
        Finish paint = make.Main;
        Finish dark = make.Dark;
        // Grille and lettering below are set a few millimetres behind the faces that carry them,
        // at -3.402 and -3.528 against -3.40 and -3.52. If the block is moved, they must move
        // along.
        f.Use(CounterGrey).Top(0.86, 1.40, 0.07, (-2.75, -1.30), (-3.34, -1.22), (-3.52, -0.80), (-3.52, 0.80), (-3.34, 1.22),
            (-2.75, 1.30), (-2.75, 0.5), (-2.75, -0.5));
        f.Use(paint).Front(-3.40, -3.18, 0.04, (-0.74, 1.36), (0.74, 1.36), (0.74, 2.10), (-0.74, 2.10));
        f.At((-3.402, 1.74, 0), () => f.Grille(1.24, 0.58, 13, dark, dark), yaw: -90);
        f.Use(paint).At((-3.528, 1.13, 0), () => f.Letters(make.Maker, 0.20, centred: true), yaw: -90);
        AddRear(f);
    }

    /// <summary>Lamps, mudguards and the towing pin.</summary>
    /// <param name="lamps">How high the working lamps stand on the bonnet.</param>
    private protected void AddRear(Form f, double lamps = 2.44)
    {
        // Called by each AddTail, as an override does not run the one it replaces. The default
        // lamp height is about 0.12 above the usual bonnet, which is 2.32 high at x = -3.05.
        Finish dark = Design.Dark;
        f.BothSides(side =>
        {
            // The 24 degrees turn the lenses outwards with the corner of the usual counterweight,
            // which recedes 0.18 over a width of 0.42, about 23 degrees.
            f.Lens(LampKind.Tail, (-3.47, 1.26, 0.98), 0.12, 0.09, yaw: 180 + 24)
                .Lens(LampKind.Brake, (-3.42, 1.26, 1.09), 0.10, 0.09, yaw: 180 + 24)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-3.36, 1.26, 1.20), 0.10, 0.09, yaw: 180 + 24);
            // The arc is centred on the axle, and its radius of 1.03 leaves about 0.15 around the
            // tyre.
            f.Use(dark).Side(0.80, 1.46, 0.015, Contour.Sheet(0.04, Contour.Arc(-Axle, WheelRadius, 1.03, 25, 150, 12)));   // rear mudguard
            f.WorkLamp((-3.05, lamps, 0.62), 0.13, yaw: 180);
        });
        f.Use(BareSteel).Cylinder((-3.60, 0.74, 0), (-3.60, 1.02, 0), 0.03, 10);   // towing pin
        f.Use(CounterGrey).Box((-3.68, 0.78, -0.12), (-3.30, 0.83, 0.12), 0.01).Box((-3.68, 0.93, -0.12), (-3.48, 0.98, 0.12), 0.01)
            .Box((-3.40, 0.78, -0.12), (-3.30, 0.92, 0.12), 0.01);
    }

    /// <summary>The cab over the joint, steps and rails on both sides.</summary>
    private static void CabAndSteps(Form f, Make make)
    {
        // Drawn at the usual height throughout; AddCab stretches the whole of it upwards from
        // 0.44.
        Finish paint = make.Main;
        Finish dark = make.Dark;
        f.Use(dark).Box((-1.06, 1.44, -0.79), (0.49, 1.66, 0.79), 0.03);
        Cab.Build(f, -0.80, 0.80, 2.12, -0.36, CabGrey, paint, (-1.0, 1.64), (0.34, 1.64), (0.56, 1.90), (0.62, 2.35), (0.40, 3.36),
            (-0.90, 3.36), (-1.02, 3.20));
        // BuildModel puts the driver at the same point, and the steering wheel at the upper end of
        // the column below. Move them together.
        People.Seat(f, (-0.28, 1.68, 0));
        f.Use(Plastic).Tube(0.024, 0.05, (0.30, 1.70, 0), (0.24, 2.34, 0));
        f.BothSides(() =>
        {
            f.Use(dark).Box((-0.92, 1.38, 0.78), (0.30, 1.43, 1.42), 0.012)
                .Side(0.84, 1.40, 0.012, (-0.92, 1.0), (-0.45, 1.0), (-0.45, 1.38), (-0.92, 1.38));
            foreach (double y in new[] { 0.46, 0.78, 1.10 }) f.Box((-0.36, y, 1.10), (0.16, y + 0.035, 1.40), 0.006);
            // The ladder's foot is at LowestStep, the one height that the stretch leaves alone, so
            // no cab height brings it nearer to the ground.
            foreach (double x in new[] { -0.36, 0.14 }) f.Side(1.22, 1.26, 0.005, (x, 0.44), (x + 0.03, 0.44), (x + 0.03, 1.38), (x, 1.38));
            f.Use(paint).Tube(0.018, 0.08, (0.26, 1.42, 1.40), (0.26, 2.36, 1.40), (0.54, 2.50, 0.79))
                .Tube(0.018, 0.08, (-0.46, 1.42, 1.40), (-0.46, 2.36, 1.40), (-0.88, 2.36, 1.40), (-0.88, 1.42, 1.40));
            f.Mirror((0.48, 3.05, 0.80), (0.66, 2.80, 1.10), 0.22, 0.42).WorkLamp((0.46, 3.46, 0.58), 0.14)
                .WorkLamp((-0.98, 3.46, 0.58), 0.13, yaw: 180);
            f.Use(paint).Face(0.8025, false, (-0.94, 1.90), (0.50, 1.90), (0.54, 1.98), (-0.94, 1.98));
        });
        f.Beacon((-0.72, 3.44, 0.50));
        f.Wiper((0.625, 2.35, 0.62), (0.615, 2.46, 0.70), (0.495, 3.00, 0.70)).Tube(0.008, 0, (-0.85, 3.4, -0.6), (-1.0, 4.05, -0.6));
    }

    /// <summary>From the joint over the axle to the tower that carries the boom.</summary>
    private static void FrontFrame(Form f, Make make)
    {
        // Inner plates end at z 0.42 and outer ones begin at 0.70. The boom's plates, from 0.52 to
        // 0.60, swing in the gap between them.
        Finish paint = make.Main;
        Finish dark = make.Dark;
        f.Use(paint).BothSides(() =>
        {
            f.Side(0.34, 0.42, 0.015, (0.10, 0.76), (0.55, 0.64), (2.12, 0.64), (2.24, 0.82), (2.18, 1.10), (1.52, 1.34), (1.30, 2.18),
                (1.12, 2.28), (0.90, 2.24), (0.58, 1.44), (0.10, 1.30));
            f.Side(0.70, 0.76, 0.012, (0.70, 0.86), (1.55, 0.86), (1.30, 2.16), (1.10, 2.26), (0.92, 2.20), (0.78, 1.50));
            // tilt ram bracket
            f.Side(0.06, 0.12, 0.012, Contour.Round(0.08, 3, (0.56, 1.40), (1.10, 2.10), (0.90, 2.54), (0.62, 2.54), (0.42, 1.60)));
            // Three pins, for the boom, the lift rams and the tilt ram. Their x and y repeat the
            // pivots in BuildModel and Hydraulics.
            f.Use(BareSteel).Cylinder((1.05, 2.05, 0.30), (1.05, 2.05, 0.80), 0.085, 18)
                .Cylinder((0.95, 0.95, 0.40), (0.95, 0.95, 0.73), 0.06, 14)
                .Cylinder((0.74, 2.42, 0.0), (0.74, 2.42, 0.15), 0.06, 14);
            f.Use(dark).Side(0.80, 1.44, 0.015, Contour.Sheet(0.04, Contour.Arc(Axle, WheelRadius, 1.00, 62, 158, 9)))
                .Side(0.74, 0.84, 0.01, (1.0, 1.62), (1.9, 1.80), (1.9, 1.86), (1.0, 1.70));
        });
        f.Box((0.16, 0.74, -0.40), (0.60, 0.84, 0.40), 0.015).Box((0.16, 1.20, -0.40), (0.66, 1.30, 0.40), 0.015)
            .Box((0.60, 1.30, -0.40), (0.70, 1.62, 0.40), 0.015)
            .Box((1.36, 1.10, -0.40), (1.50, 1.36, 0.40), 0.02);
        f.Use(ChassisGrey).Box((Axle - 0.2, 0.66, -0.86), (Axle + 0.2, 1.06, 0.86), 0.06)
            .Lathe((Axle, WheelRadius, -0.34), (Axle, WheelRadius, 0.34), 20, (0, 0.12), (0.08, 0.30), (0.34, 0.36), (0.60, 0.30),
                (0.68, 0.12));
        f.BothSides(side =>
        {   // head lamps on their arms above the mudguards
            f.Use(dark).Tube(0.025, 0.06, (1.30, 1.86, 1.06), (1.30, 2.18, 1.06), (1.34, 2.22, 1.14))
                .Box((1.24, 2.10, 0.98), (1.40, 2.34, 1.36), 0.03);
            f.Lens(LampKind.Head, (1.40, 2.22, 1.09), 0.17, 0.14)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (1.40, 2.22, 1.27), 0.10, 0.14);
        });
    }

    /// <summary>Two plates joined by a cross tube that carries the lever.</summary>
    private static void Boom(Form f, Make make)
    {
        // The boom's own frame starts at its pivot and runs along the arm; the bosses at 2.98
        // match the offset of the tilting part.
        Flat[] plate = Contour.Round(0.16, 3, (-0.20, -0.14), (0.10, -0.22), (1.20, -0.24), (1.70, -0.16), (2.40, -0.20), (2.86, -0.17),
            (3.14, -0.12), (3.14, 0.14), (2.70, 0.20), (2.10, 0.42), (1.60, 0.60), (1.10, 0.48), (0.10, 0.20), (-0.20, 0.14));
        f.Use(make.BoomPaint).BothSides(() =>
        {
            f.Side(0.52, 0.60, 0.014, plate).Cylinder((0, 0, 0.48), (0, 0, 0.66), 0.17, 20)
                .Cylinder((2.98, 0, 0.48), (2.98, 0, 0.66), 0.14, 20)
                .Cylinder((1.45, -0.10, 0.46), (1.45, -0.10, 0.64), 0.12, 18);
            f.Side(0.10, 0.17, 0.012, Contour.Round(0.08, 3, (1.30, 0.16), (1.86, 0.16), (1.70, 0.58), (1.42, 0.58)));   // lever fork
            f.Use(BareSteel).Cylinder((2.98, 0, 0.40), (2.98, 0, 0.69), 0.06, 14).Cylinder((1.55, 0.42, 0.0), (1.55, 0.42, 0.20), 0.07, 14);
            f.Use(Rubber).Hose((0.2, 0.24, 0.50), (1.3, 0.30, 0.30), 0.018, 0.10, (0, 1, 0));
        });
        // The tube ends at 0.56, inside plates that reach from 0.52 to 0.60, so neither a gap nor
        // an end shows.
        f.Use(make.BoomPaint).Cylinder((1.58, 0.18, -0.56), (1.58, 0.18, 0.56), 0.15, 22);
    }

    /// <summary>Hinged at its back; 3.1 wide, about 4 cubic metres heaped at size 1.</summary>
    internal static void Bucket(Form f, Make make)
    {
        // An open line from the lip along the floor and up the back to the rim. The order matters:
        // the end plates take it over and close it with two more points along the front.
        Flat[] shell = [(1.30, -0.34), (0.36, -0.34), (0.21, -0.24), (0.165, 0.02), (0.19, 0.42), (0.38, 0.84), (0.66, 1.04)];
        f.Soiled(0.35).Use(make.BoomPaint).Side(-1.55, 1.55, 0.008, Contour.Sheet(0.035, shell));
        f.BothSides(() =>
        {
            f.Side(1.52, 1.56, 0.008, [.. shell, (0.98, 0.52), (1.34, -0.20)]);
            f.Use(BareSteel).Side(1.545, 1.585, 0.008, (1.42, -0.36), (0.80, -0.36), (0.82, -0.24), (1.30, -0.18), (0.98, 0.52),
                (1.08, 0.52), (1.46, -0.26));
            // The ears end within the sheet, or they would show inside.
            Flat[] hinge = [(-0.13, -0.10), (-0.08, -0.15), (0.205, -0.23), (0.165, 0.02), (0.175, 0.20), (-0.06, 0.16), (-0.12, 0.08)];
            // These ears hold the pin of the bar at (-0.10, 0.44), the point to which Hydraulics
            // ties the linkage.
            Flat[] lever = [(-0.20, 0.40), (-0.17, 0.34), (0.172, 0.14), (0.19, 0.42), (0.25, 0.56), (-0.10, 0.56), (-0.17, 0.50)];
            f.Use(make.BoomPaint).Side(0.50, 0.56, 0.012, hinge).Side(0.68, 0.74, 0.012, hinge).Side(0.155, 0.20, 0.012, lever);
            f.Use(BareSteel).Cylinder((-0.10, 0.44, 0.0), (-0.10, 0.44, 0.22), 0.05, 12);
        });
        f.Use(BareSteel).Side(-1.56, 1.56, 0.01, (1.50, -0.37), (1.18, -0.37), (1.18, -0.315), (1.34, -0.315));
        f.Use(make.BoomPaint).Side(-1.55, 1.55, 0.01, Contour.Sheet(0.09, (0.62, 1.04), (0.76, 1.10)));   // stiff upper rim
        // Eight teeth 0.42 apart run from -1.47 to -1.47 + 7 * 0.42 = 1.47, evenly about the
        // middle. Another count needs another start or spacing.
        for (int i = 0; i < 8; i++)
        {
            double z = -1.47 + i * 0.42;
            f.Use(WornSteel).Side(z - 0.05, z + 0.05, 0.012, (1.20, -0.40), (1.52, -0.39), (1.66, -0.37), (1.50, -0.29), (1.20, -0.29));
        }
    }
}
