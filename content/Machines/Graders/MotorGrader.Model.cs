/*
 * Builds the drawn shape of a motor grader. BuildModel draws the chassis, adds driver and wheels,
 * then hangs drawbar, circle and blade below the neck, and a ripper where Teeth is above 0. Each
 * of these is placed relative to the one before it, so moving one moves what hangs on it. Pins
 * drawn on the saddle and the drawbar have to agree with the ends of the lift rams. Design, Teeth,
 * AddBonnet and AddExtras are where a grader can differ. Lengths are those of size 1; Make.Size
 * goes to the model.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Motor graders. Size 1 weighs 15 t: 8.5 long, 2.45 wide, 3.1 high, blade 3.7. Parts: Chassis > Drawbar (hinged in front, its tail lifts
/// the blade) > Circle (turns about y) > Blade (tilts about x); Driver; wheels WheelFrontLeft, WheelMiddleLeft, WheelRearLeft and their
/// right ones; LiftRamLeft and LiftRamRight follow. Some have RipperArm > Ripper behind, as bulldozers do.
/// </summary>
internal abstract partial class MotorGrader : MachineDefinition
{
    /// <summary>
    /// The axles are distances along x from a zero point below the cab. WheelRadius is also the
    /// height of the axles, which sets the tyres on y = 0.
    /// </summary>
    private const double FrontAxle = 4.05, MiddleAxle = -1.10, RearAxle = -2.60, WheelRadius = 0.62, BladeHalf = 1.85;

    /// <summary>On the road the blade stands aslant, or it would be wider than the lane.</summary>
    private const double CarriedAngle = 46;

    /// <param name="TopSpeed">km/h.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark, double Size, float TopSpeed);

    protected abstract Make Design { get; }

    /// <summary>Of the ripper behind; 0 for none.</summary>
    protected virtual int Teeth => 0;

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        Part chassis = model.Add("Chassis");
        Frame(chassis.Form, make);
        AddBonnet(chassis.Form);
        CabAndSteps(chassis.Form, make);
        Neck(chassis.Form, make);
        // The same point as the seat in CabAndSteps, on top of the cab's floor at 1.24. Both have
        // to move together.
        model.AddDriver(chassis, (0.08, 1.24, 0));
        model.AddSteeringWheel(chassis, (0.56, 1.92, 0), 34, 0.17);
        AddWheels(model, chassis, make);
        AddBlade(model, chassis, make);
        if (Teeth > 0) AddRipper(model, chassis, make);
        // Four boxes: bonnet, cab, neck and front axle. The one for the neck starts at 1.35, which
        // keeps the room below it free for the blade and its carriers, as these have boxes of
        // their own.
        chassis.Form.Solid((-3.62, 0.72, -0.60), (-0.45, 1.95, 0.60)).Solid((-0.45, 1.0, -0.74), (1.05, 2.95, 0.74))
            .Solid((1.05, 1.35, -0.18), (4.3, 1.78, 0.18)).Solid((3.8, 0.5, -0.8), (4.25, 1.35, 0.8)).Spot("Weight", (-0.5, 0.85, 0))
            .Spot("View", (0.5, 1.1, 0)).Spot("ToolView", (-0.3, 3.2, -2.3), towards: (2.3, 0.1, 0.2));
        // Comes last, so that it finds the blade and any ripper in place.
        AddExtras(model);
        return model;
    }

    /// <summary>The rear frame, and the cases in which chains drive both wheels of a side.</summary>
    private static void Frame(Form f, Make make)
    {
        // Halfway between the driven axles, at -1.85. The cross tube here joins the cases of both
        // sides.
        const double Middle = (MiddleAxle + RearAxle) / 2;
        f.Use(ChassisGrey).Side(-0.34, 0.34, 0.04, (-3.60, 0.80), (-0.70, 0.70), (0.95, 0.86), (0.95, 1.16), (-3.60, 1.16))
            .Cylinder((Middle, 0.66, -0.74), (Middle, 0.66, 0.74), 0.17, 20, 0.03);
        f.BothSides(side =>
        {
            // The case reaches 0.28 beyond both axles. Its outer face at 0.81 stays 2 cm inside
            // the tyres, whose inner face is at 1.02 - 0.19 = 0.83.
            f.Use(make.Main).Side(0.66, 0.81, 0.04,
                Contour.Round(0.18, 4, (RearAxle - 0.28, 0.42), (MiddleAxle + 0.28, 0.42), (MiddleAxle + 0.28, 0.82), (Middle + 0.3, 0.90),
                    (Middle - 0.3, 0.90), (RearAxle - 0.28, 0.82)));
            // The mudguard's top at 1.36 leaves about 0.1 above the tyres, which reach 1.24.
            f.Use(make.Dark).Side(0.62, 1.20, 0.012, Contour.Sheet(0.035, (-3.36, 1.22), (-3.18, 1.36), (-0.62, 1.36), (-0.44, 1.22)));
            // The guard's support stands in the gap of 0.26 between the two tyres, from -1.98 to
            // -1.72.
            f.Use(make.Dark).Side(0.56, 0.64, 0.01, (-1.95, 1.10), (-1.80, 1.10), (-1.80, 1.36), (-1.95, 1.36));
            f.Box((-3.42, 1.08, 0.72), (-3.34, 1.24, 1.18), 0.012);
            f.Lens(LampKind.Tail, (-3.42, 1.16, 1.09), 0.12, 0.09, yaw: 180).Lens(LampKind.Brake, (-3.42, 1.16, 0.95), 0.12, 0.09, yaw: 180)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-3.42, 1.16, 0.81), 0.12, 0.09, yaw: 180);
        });
        f.Use(CounterGrey).Front(-3.80, -3.52, 0.05, (-0.68, 0.74), (0.68, 0.74), (0.68, 1.14), (-0.68, 1.14));
        // 2 mm behind the block, since surfaces in one plane would flicker.
        f.At((-3.802, 0.78, 0), () => f.HazardStripes(1.2, 0.10), yaw: -90);
    }

    /// <summary>Behind the cab, falling to the rear so that the driver sees the ground.</summary>
    protected virtual void AddBonnet(Form f)
    {
        // Takes its paints from Design, as an override is handed nothing but the form. An override
        // that leaves out AddStacks has no exhaust or air filter.
        Finish paint = Design.Main, dark = Design.Dark;
        f.Use(dark).Box((-3.44, 1.12, -0.54), (-0.50, 1.62, 0.54), 0.03);
        // The top falls from 2.00 at the cab to 1.72 at the rear.
        f.Use(paint).Side(-0.60, 0.60, 0.07, (-3.62, 1.18), (-3.40, 1.50), (-0.46, 1.56), (-0.46, 2.00), (-2.50, 1.90), (-3.48, 1.72),
            (-3.68, 1.46));
        f.At((-3.655, 1.34, 0), () => f.Grille(0.94, 0.28, 7, dark, dark), yaw: -90, pitch: 0);
        f.BothSides(() =>
        {
            // Doors 0.84 wide at steps of 0.92 leave gaps of 0.08.
            foreach (double x in new[] { -2.86, -1.94, -1.02 })
                f.Use(paint).Box((x - 0.42, 1.20, 0.53), (x + 0.42, 1.56, 0.585), 0.014)
                    .At((x, 1.38, 0.586), () => f.Grille(0.52, 0.24, 6, dark, dark));
            // The side lies at 0.60, this stripe 1.5 mm outside it and the letters 2 mm, so the
            // letters are in front wherever the two meet.
            f.Use(BrennarWhite).Face(0.6015, false, (-3.30, 1.62), (-0.52, 1.69), (-0.52, 1.725), (-3.30, 1.655));
        });
        f.Use(dark).At((-1.30, 1.75, 0.602), () => f.Letters(Design.Type, 0.16, centred: true))
            .At((-1.30, 1.75, -0.602), () => f.Letters(Design.Type, 0.16, centred: true), yaw: 180);
        AddStacks(f, -1.70);
    }

    /// <summary>Exhaust and air filter.</summary>
    private protected void AddStacks(Form f, double x)
    {
        // The feet at 1.88 have to end inside the bonnet. At x = -1.70 its top is at about 1.94;
        // with another x or a lower bonnet they could hang in the air.
        f.Use(Design.Dark).Cylinder((x, 1.88, 0.30), (x, 2.24, 0.30), 0.08, 16);
        f.ExhaustPipe(0.05, 0.08, (x, 2.2, 0.30), (x, 2.66, 0.30), (x - 0.12, 2.76, 0.30));
        f.Use(Plastic).Cylinder((x + 0.30, 1.88, -0.28), (x + 0.30, 2.16, -0.28), 0.07, 16, 0.02)
            .Cylinder((x + 0.30, 2.14, -0.28), (x + 0.30, 2.30, -0.28), 0.11, 16, 0.03);
    }

    /// <summary>A tall cab with glass down to the knees: the driver has to see his blade.</summary>
    private static void CabAndSteps(Form f, Make make)
    {
        f.Use(make.Dark).Box((-0.46, 0.98, -0.72), (1.02, 1.24, 0.72), 0.03);
        Cab.Build(f, -0.74, 0.74, 1.50, 0.20, CabGrey, make.Main, (-0.40, 1.22), (0.86, 1.22), (1.04, 1.46), (1.08, 1.94), (0.96, 2.90),
            (-0.32, 2.90), (-0.42, 2.70));
        People.Seat(f, (0.08, 1.24, 0));
        f.Use(Plastic).Tube(0.03, 0.05, (0.82, 1.26, 0), (0.58, 1.90, 0));
        f.BothSides(() =>
        {
            // Two steps just before the middle wheel, whose tyre ends at x = -0.48. Their hangers
            // reach up to 1.02, into the floor that begins at 0.98.
            foreach (double y in new[] { 0.46, 0.74 }) f.Use(CabGrey).Box((-0.34, y, 0.70), (0.10, y + 0.03, 0.94), 0.006);
            foreach (double x in new[] { -0.34, 0.08 }) f.Side(0.80, 0.84, 0.005, (x, 0.44), (x + 0.025, 0.44), (x + 0.025, 1.02),
                (x, 1.02));
            f.Use(make.Main).Tube(0.016, 0.06, (0.16, 1.12, 0.73), (0.16, 1.12, 0.90), (0.16, 2.06, 0.90), (0.16, 2.06, 0.73));
            f.Mirror((0.98, 2.66, 0.74), (1.16, 2.42, 1.04), 0.20, 0.38).WorkLamp((1.0, 3.02, 0.56), 0.13)
                .WorkLamp((-0.36, 3.02, 0.56), 0.13, yaw: 180);
            f.Use(make.Main).Face(0.7425, false, (-0.34, 1.34), (0.12, 1.34), (0.12, 1.41), (-0.34, 1.41));
        });
        f.Beacon((0.20, 2.98, 0.44));
        f.Use(Plastic).Tube(0.008, 0, (-0.24, 2.95, -0.56), (-0.36, 3.60, -0.56));
    }

    /// <summary>The long beam over the blade, the saddle on it, and the front axle.</summary>
    private static void Neck(Form f, Make make)
    {
        Finish paint = make.Main, dark = make.Dark;
        // The underside arches up to 1.47 to clear the circle and the blade, then drops in front
        // to the axle.
        f.Use(paint).Side(-0.17, 0.17, 0.03,
            Contour.Round(0.14, 3, (0.70, 0.98), (1.24, 1.30), (3.10, 1.47), (3.50, 1.32), (3.76, 0.90), (3.82, 0.60), (4.22, 0.60),
                (4.32, 1.10), (4.12, 1.54), (3.74, 1.82), (1.60, 1.74), (1.16, 1.56), (0.70, 1.46)));
        // The beam's upper edge climbs by about 2 degrees and its lower one by 5, so the name
        // climbs by 3. Turned by 180 on the other flank, it needs the opposite sign to climb the
        // same way.
        f.Use(dark).At((2.90, 1.585, 0.172), () => f.Letters(make.Maker, 0.17, centred: true), pitch: 3)
            .At((2.90, 1.585, -0.172), () => f.Letters(make.Maker, 0.17, centred: true), yaw: 180, pitch: -3);
        f.Use(ChassisGrey).Box((3.95, 0.50, -0.82), (4.15, 0.74, 0.82), 0.05).Cylinder((3.78, 0.64, 0), (4.30, 0.64, 0), 0.13, 18, 0.02);
        f.Use(dark).Box((3.50, 0.70, -0.12), (3.76, 1.12, 0.12), 0.02);   // carries the drawbar
        f.Use(dark).Box((1.74, 1.78, -0.66), (1.98, 1.94, 0.66), 0.025).BothSides(side =>
        {
            f.Side(0.172, 0.25, 0.012, (1.58, 1.42), (2.14, 1.47), (2.04, 1.96), (1.68, 1.96));
            // The pin for a lift ram, whose upper end AddBlade puts at (1.86, 1.86) and 0.58 to
            // the side.
            f.Use(BareSteel).Cylinder((1.86, 1.86, 0.50), (1.86, 1.86, 0.72), 0.05, 14);
            f.Use(ChassisGrey).Cylinder((FrontAxle, WheelRadius, 0.74), (FrontAxle, WheelRadius, 0.92), 0.12, 16);
            f.Use(dark).Tube(0.022, 0.05, (4.18, 1.30, 0.10), (4.22, 1.36, 0.46)).Box((4.14, 1.28, 0.36), (4.28, 1.50, 0.74), 0.025);
            f.Lens(LampKind.Head, (4.28, 1.39, 0.46), 0.16, 0.13)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (4.28, 1.39, 0.63), 0.10, 0.13);
            f.Use(Rubber).Hose((1.0, 1.60, 0.12), (1.8, 1.98, 0.14), 0.018, 0.08, (0, 1, 0));
        });
    }

    private static void AddWheels(Model model, Part chassis, Make make)
    {
        const double Middle = 1.02;
        // One form serves all six wheels, so a change to it shows on each. Over the tyres the
        // machine is 2 × 1.02 + 0.38 = 2.42 wide.
        Form wheel = model.NewForm().LuggedWheel(WheelRadius, 0.38, make.Dark, new Tread(18, 0.30, 0.036));
        foreach (var (side, z) in new[] { ("Left", -Middle), ("Right", Middle) })
            foreach (var (name, x) in new[] { ("WheelFront", FrontAxle), ("WheelMiddle", MiddleAxle), ("WheelRear", RearAxle) })
                model.Add(name + side, chassis, (x, WheelRadius, z), wheel, spins: true);
    }

    private static void AddBlade(Model model, Part chassis, Make make)
    {
        // The hinge lies in the bracket that Neck draws below the beam. Added up, the offsets put
        // the blade at (1.64, 0.37) on the chassis before it is lifted, and its edge, 0.355 lower,
        // 1.5 cm above the ground.
        Part drawbar = model.Add("Drawbar", chassis, (3.62, 0.80, 0)), circle = model.Add("Circle", drawbar, (-2.0, -0.13, 0)),
            blade = model.Add("Blade", circle, (0.02, -0.30, 0));
        // At 46 degrees the blade of 3.70 takes up about 3.70 × cos 46 = 2.57 across the road.
        circle.Swing = -CarriedAngle;
        // The tail lies behind the hinge, at negative x, so a negative angle raises it.
        drawbar.Lift = -CarriedLift;
        Drawbar(drawbar.Form, make);
        Circle(circle.Form, make);
        Mouldboard(blade.Form, make);
        // The lower ends are in the drawbar's coordinates and sit on the pins drawn there at
        // (-1.80, 0.05), almost straight below the saddle. The rams therefore pull the tail up.
        foreach (var (side, z) in new[] { ("Left", -0.58), ("Right", 0.58) })
            model.Ram("LiftRam" + side, chassis, (1.86, 1.86, z), drawbar, (-1.80, 0.05, z), 0.10, 1.08, make.Dark, behind: 0.52);
    }

    /// <summary>Two beams that spread from the ball in front to the circle.</summary>
    private static void Drawbar(Form f, Make make)
    {
        f.Solid((-2.5, -0.08, -0.56), (-0.3, 0.08, 0.56));
        // The beams run parallel from x = -1.25 backwards, over the circle, whose centre is at
        // -2.0.
        f.Use(make.Main).BothSides(() => f.Top(-0.065, 0.065, 0.012, (0.04, 0), (0.04, 0.12), (-1.25, 0.58), (-2.56, 0.58), (-2.56, 0.46),
            (-1.30, 0.46), (-0.12, 0)));
        f.Box((-2.56, -0.055, -0.50), (-2.44, 0.055, 0.50), 0.012).Box((-1.38, -0.055, -0.50), (-1.26, 0.055, 0.50), 0.012);
        f.Use(BareSteel).Cylinder((0, -0.02, 0), (0, 0.10, 0), 0.09, 16, 0.03)
            .BothSides(() => f.Cylinder((-1.80, 0.05, 0.50), (-1.80, 0.05, 0.66), 0.045, 12));
        f.Use(make.Dark).Cylinder((-1.30, 0.05, 0), (-1.30, 0.20, 0), 0.16, 18);   // the motor that turns the circle
    }

    private static void Circle(Form f, Make make)
    {
        f.Solid((-0.3, -0.1, -0.6), (0.3, 0.04, 0.6));
        // The profile gives height, then radius, and repeats its first point to close the ring.
        // Its top at 0.045 is -0.085 on the drawbar, 2 cm below the beams at -0.065, so it can
        // turn freely.
        f.Use(WornSteel).Lathe((0, 0, 0), (0, 1, 0), 40, (-0.035, 0.56), (-0.035, 0.72), (0.045, 0.72), (0.045, 0.56), (-0.035, 0.56));
        // The brackets reach down past the blade's zero point at (0.02, -0.30), about which it
        // tilts.
        f.Use(make.Main).BothSides(() => f.Side(0.50, 0.60, 0.015,
            Contour.Round(0.05, 3, (-0.26, 0.02), (0.20, 0.02), (0.10, -0.24), (0.02, -0.46), (-0.12, -0.46), (-0.18, -0.22))));
        f.Box((-0.20, -0.03, -0.55), (-0.08, 0.04, 0.55), 0.01);
        // Not mirrored: the rod leaves the barrel on the left only, from -0.47 to -0.95. Both
        // belong to the circle's form and turn with it.
        f.Use(Chrome).Cylinder((-0.12, -0.16, -0.95), (-0.12, -0.16, 0.45), 0.028, 12);   // shifts the blade to the side
        f.Use(make.Dark).Cylinder((-0.12, -0.16, -0.47), (-0.12, -0.16, 0.62), 0.05, 14);
    }

    /// <summary>A slender curved blade with a bolted edge, open to the front.</summary>
    private static void Mouldboard(Form f, Make make)
    {
        // From the lower edge back and up to the top. Both ends lie about 0.15 before the middle,
        // which makes the hollow that rolls the earth.
        Flat[] curve = [(0.15, -0.33), (0.04, -0.21), (0.0, -0.05), (0.03, 0.11), (0.14, 0.23)];
        f.Soiled(0.3).Use(make.Main).Side(-BladeHalf, BladeHalf, 0.006, Contour.Sheet(0.024, curve));
        f.BothSides(() =>
        {
            // The end plates follow the curve upwards and come back down behind it; in another
            // order the outline would cross itself.
            f.Side(BladeHalf - 0.02, BladeHalf + 0.012, 0.006, [.. curve, (-0.02, 0.20), (-0.05, -0.05), (0.02, -0.31)]);
            f.Bolts((0.175, -0.30, 0.15), (0.175, -0.30, BladeHalf - 0.1), 9, (1, -0.6, 0), 0.013);
        });
        // The edge stands out 2 cm beyond the blade at both ends and reaches below the curved
        // sheet, so it meets the ground first.
        f.Soiled(0.6).Use(BareSteel).Side(-BladeHalf - 0.02, BladeHalf + 0.02, 0.005, Contour.Sheet(0.03, (0.115, -0.25), (0.195, -0.35)))
            .Soiled(0);
        f.Use(BareSteel).Box((-0.045, -0.14, -BladeHalf + 0.1), (-0.005, -0.08, BladeHalf - 0.1), 0.008)
            .Box((-0.035, 0.08, -BladeHalf + 0.1), (0.005, 0.13, BladeHalf - 0.1), 0.008);
        // The area has no height or depth: it is a line along the tip of the edge.
        f.Solid((-0.04, -0.34, -BladeHalf), (0.17, 0.24, BladeHalf)).Area("Edge", (0.195, -0.355, -BladeHalf), (0.195, -0.355, BladeHalf));
    }

    private void AddRipper(Model model, Part chassis, Make make)
    {
        chassis.Form.Use(make.Dark).BothSides(() =>
        {
            // Two plates a side with 0.095 between them, centred near z = 0.42, where the ram is
            // fastened.
            foreach (double z in new[] { 0.335, 0.465 })
                chassis.Form.Side(z, z + 0.035, 0.01, (-3.90, 0.62), (-3.50, 0.62), (-3.50, 1.30), (-3.68, 1.62), (-3.86, 1.62));
        });
        // The arm's hinge lies between the plates drawn above, and the ripper hangs 1.02 behind
        // it.
        Part arm = model.Add("RipperArm", chassis, (-3.78, 0.74, 0)), ripper = model.Add("Ripper", arm, (-1.02, 0.10, 0));
        // The shapes are shared with bulldozers, so a change to them shows there too.
        Dozer.RipperArm(arm.Form, make.Main);
        Dozer.Ripper(ripper.Form, make.Main, Teeth);
        // Gets nothing but the model, so the arm and the ripper have to be in it by now.
        Dozer.MarkRipper(model);
        // The rams end on the ripper and not on the arm, 0.46 above the ripper's zero point.
        foreach (var (side, z) in new[] { ("Left", -0.42), ("Right", 0.42) })
            model.Ram("RipperRam" + side, chassis, (-3.78, 1.54, z), ripper, (-0.02, 0.46, z), 0.10, 0.98, make.Dark);
    }
}
