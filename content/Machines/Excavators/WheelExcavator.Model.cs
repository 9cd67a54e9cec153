/*
 * Builds the model of a wheeled excavator from plain shapes, sized by the Make that a subclass
 * gives as its Design. BuildModel is the way in: it makes the chassis with its wheels and
 * supports, then the house that stands on it, then the arm hinged at boomFoot, because a part can
 * only be added once its parent exists. The helpers draw into the Form of the chassis or of the
 * house. In both, x runs forward, y up and z to the right, so the cab lies at negative z. Many
 * measures are tied to others across methods, such as boom foot, bracket and arm, and have to be
 * changed together.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Wheeled excavators, in real metres: 2.5 wide, roof at 3.1, wheels of 1.06. Their arm is that of a <see cref="TrackedExcavator"/> and
/// smaller. Parts: Chassis > House (turns about y) > Boom > Stick > Bucket, or > Coupler > Bucket; Driver; wheels WheelFrontLeft and so on;
/// all parts whose names begin with Support slide down and hold the machine while it digs.
/// </summary>
internal abstract partial class WheelExcavator : MachineDefinition
{
    /// <summary>
    /// Axles are given by their x. House shapes are measured from HouseHeight, not from the ground:
    /// the boom foot at 0.66 is 1.22 + 0.66 = 1.88 above it.
    /// </summary>
    private const double Half = 1.24, FrontAxle = 1.45, RearAxle = -1.25, WheelRadius = 0.53, HouseHeight = 1.22;

    /// <summary>Where the boom is hinged on the house.</summary>
    private static readonly Point boomFoot = (0.30, 0.66, 0.08);

    /// <param name="Arm">Of boom and bucket, and of the stick, as shares of a big excavator's.</param>
    /// <param name="Tail">Metres from the middle of the house to its round end.</param>
    /// <param name="Bucket">Cubic metres that it holds.</param>
    /// <param name="TopSpeed">km/h.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark, double Arm, double Stick, double Tail, float Bucket,
        float TopSpeed)
    {
        /// <summary>
        /// Follows Main unless an initializer sets it. A copy made by "with" keeps the old ArmPaint
        /// even where it changes Main.
        /// </summary>
        public Finish ArmPaint { get; init; } = Main;
    }

    /// <summary>
    /// Read anew by BuildModel, AddWheels, AddTail and AddExhaust, so it must give equal values
    /// each time or the pieces won't match.
    /// </summary>
    protected abstract Make Design { get; }

    /// <summary>Instead of the legs behind, which are the usual thing.</summary>
    protected virtual bool HasBlade => false;

    /// <summary>Two narrow tyres on each side of an axle.</summary>
    protected virtual bool HasTwinTyres => false;

    /// <summary>Metres.</summary>
    protected virtual double BucketWidth => 1.05;

    /// <summary>The cab from its right, from behind at the floor round by the front.</summary>
    protected virtual Flat[] CabOutline => [(-0.54, 0.14), (1.02, 0.14), (1.17, 0.42), (1.19, 0.88), (1.04, 1.76), (-0.38, 1.76),
        (-0.54, 1.56)];

    /// <summary>
    /// Sealed: subclasses vary the result through Design and the other members that they can
    /// override, not by changing the order of the steps.
    /// </summary>
    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse);
        Part chassis = model.Add("Chassis");
        Undercarriage(chassis.Form, make);
        AddWheels(model, chassis);
        AddSupports(model, chassis);

        Part house = model.Add("House", chassis, (0, HouseHeight, 0));
        Platform(house.Form, make);
        AddTail(house.Form);
        RightSide(house.Form, make);
        CabSide(house.Form, make);
        model.AddDriver(house, (0.14, 0.17, -0.78));
        model.AddSteeringWheel(house, (0.70, 0.98, -0.78), 32, 0.165);
        // The arm is described at size 1 here, since its real scale goes to SmallArm separately
        // for boom and stick.
        var arm = new TrackedExcavator.Make(make.Maker, make.Type, make.Main, make.Dark, 1, make.Bucket) { ArmPaint = make.ArmPaint };
        // Platform repeats the offset 0.94, -0.50, times make.Arm, to place the lower pin of the
        // bracket. Change both together.
        new SmallArm(arm, make.Arm, make.Stick, BucketWidth) { HasCoupler = HasArmCoupler }
            .Add(model, house, boomFoot, (0.94, -0.50, 1.5), 24, -118, -36);
        MarkPlaces(chassis.Form, house.Form, make);
        // Comes last, when chassis, house and arm are all in the model.
        AddExtras(model);
        return model;
    }

    /// <summary>
    /// The names of the spots are looked up as text by the code that sets up cameras, as "View",
    /// "ArmView" and "SideView" are for tracked excavators, so they must be spelt alike.
    /// </summary>
    private static void MarkPlaces(Form chassis, Form house, Make make)
    {
        // The long box ends at 0.72, the inner face of a single tyre: 0.97 - 0.50 / 2. The wide
        // one fits between the wheels, whose edges are at 1.45 - 0.53 = 0.92 and -1.25 + 0.53 =
        // -0.72.
        chassis.Solid((-1.95, 0.5, -0.72), (2.1, 1.08, 0.72)).Solid((-0.62, 0.5, -1.2), (0.82, 1.0, 1.2)).Spot("Weight", (0.1, 0.55, 0))
            .Spot("View", (0.4, 1.2, 0));
        // These belong to the house and turn with it. The first box grows with the tail, the
        // second encloses the cab.
        house.Solid((-make.Tail, 0.06, -Half), (1.1, 1.1, Half)).Solid((-0.54, 0.1, -Half), (1.19, 1.8, -0.32))
            .Spot("Weight", (-1.05, 0.4, 0)).Spot("WorkView", (2.3, 0.3, 0)).Spot("ArmView", (1.4, 0.8, 0))
            .Spot("SideView", (-0.7, 2.9, -2.2), towards: (4.4, -0.9, 0));
    }

    /// <summary>Frame, axles, and the boxes with the steps between the wheels.</summary>
    private void Undercarriage(Form f, Make make)
    {
        f.Use(make.Dark).Side(-0.44, 0.44, 0.04, (-2.0, 0.64), (-1.7, 0.56), (1.7, 0.56), (2.05, 0.64), (2.05, 0.92), (1.0, 1.02),
            (-1.0, 1.02), (-2.0, 0.92));
        // The arc stops short of 360 degrees so that its last point doesn't fall on its first.
        f.Top(0.94, 1.06, 0.03, Contour.Arc(0, 0, 0.78, 0, 345, 15)).Cylinder((0, 1.04, 0), (0, 1.14, 0), 0.66, 32);
        // Reaches up to 1.24, just where the floor of the house begins: 1.22 + 0.02. Raising the
        // house alone would open a gap.
        f.Use(BareSteel).Cylinder((0, 1.12, 0), (0, 1.24, 0), 0.58, 32);
        foreach (double x in new[] { FrontAxle, RearAxle })
            f.Use(ChassisGrey).Box((x - 0.11, WheelRadius - 0.11, -0.74), (x + 0.11, WheelRadius + 0.13, 0.74), 0.05)
                .Lathe((x, WheelRadius, -0.26), (x, WheelRadius, 0.26), 18, (0, 0.1), (0.05, 0.22), (0.26, 0.26), (0.47, 0.22),
                    (0.52, 0.1));
        // Shapes are given for positive z and mirrored for the other side. The sign of side is
        // needed only where left and right differ, as with the indicators.
        f.BothSides(side =>
        {
            f.Use(make.Main).Side(0.50, 1.16, 0.045, (-0.58, 0.58), (-0.48, 0.46), (0.68, 0.46), (0.78, 0.58), (0.78, 0.98), (-0.58, 0.98));
            f.Use(make.Dark).Box((-0.50, 0.985, 0.56), (0.70, 1.0, 1.10), 0.004);
            foreach (double y in new[] { 0.50, 0.74 }) f.Use(CabGrey).Box((-0.30, y, 1.14), (0.44, y + 0.03, 1.24), 0.008);
            f.Use(Plastic).Box((0.52, 0.68, 1.15), (0.60, 0.80, 1.185), 0.006);
            // Mudguard: the upper 96 degrees of a circle about the axle, 0.065 wider in radius
            // than the wheel.
            foreach (double x in new[] { FrontAxle, RearAxle })
                f.Use(make.Dark).Side(0.72, 1.24, 0.01, Contour.Sheet(0.03, Contour.Arc(x, WheelRadius, 0.595, 42, 138, 8)));
            f.Use(make.Dark).Box((2.02, 0.66, 0.40), (2.10, 0.92, 1.0), 0.02);
            f.Lens(LampKind.Head, (2.10, 0.80, 0.62), 0.18, 0.11)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (2.10, 0.80, 0.80), 0.09, 0.11);
            f.Use(make.Dark).Box((-2.06, 0.84, 0.40), (-1.98, 1.06, 0.96), 0.02);
            // The half turn makes the lamps face backwards.
            f.Lens(LampKind.Tail, (-2.06, 0.95, 0.56), 0.12, 0.08, yaw: 180).Lens(LampKind.Brake, (-2.06, 0.95, 0.70), 0.12, 0.08, yaw: 180)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-2.06, 0.95, 0.84), 0.10, 0.08, yaw: 180);
        });
        f.Use(BrennarWhite).Box((2.045, 0.70, -0.26), (2.06, 0.81, 0.26), 0.003);
        // Set 2 mm before the plate, so that letters and plate don't share a surface.
        f.Use(OstrinBlack).At((2.062, 0.717, 0), () => f.Letters(make.Type + " 52", 0.08, slant: 0, centred: true), yaw: 90);
    }

    private void AddWheels(Model model, Part chassis)
    {
        const double Middle = 0.97;
        Finish rim = Design.Main;
        // One form serves all four wheels, so a change to it shows on each.
        Form wheel = model.NewForm();
        if (!HasTwinTyres) wheel.LuggedWheel(WheelRadius, 0.50, rim, new Tread(20, 0.16, 0.028));
        else
            foreach (double z in new[] { -0.145, 0.145 })
                wheel.At((0, 0, z), () => wheel.LuggedWheel(WheelRadius, 0.26, rim, new Tread(16, 0.10, 0.024)));
        foreach (var (side, z) in new[] { ("Left", -Middle), ("Right", Middle) })
        {
            model.Add("WheelFront" + side, chassis, (FrontAxle, WheelRadius, z), wheel, spins: true);
            model.Add("WheelRear" + side, chassis, (RearAxle, WheelRadius, z), wheel, spins: true);
        }
    }

    /// <summary>The floor of the house and the bracket that carries the boom.</summary>
    private static void Platform(Form f, Make make)
    {
        // Half the gap between the bracket's two plates, which widens with the arm. For an Arm of
        // 0.8 it is 0.318, and the lower pin is at x 1.052, y 0.26. The boom's z of 0.08 keeps the
        // bracket off the cab: the hinge pin then ends at 0.08 - 0.318 - 0.07 = -0.308, and the
        // cab begins at -0.32.
        double plate = 0.385 * make.Arm + 0.01, z = boomFoot.Z, ramX = boomFoot.X + 0.94 * make.Arm, ramY = boomFoot.Y - 0.50 * make.Arm;
        const double Edge = Half - 0.01;
        f.Use(make.Dark).Top(0.02, 0.13, 0.02, (0.98, -Edge), (1.16, -1.05), (1.16, 1.05), (0.98, Edge), (-0.7, Edge), (-1.1, 0.95),
            (-1.1, -0.95), (-0.7, -Edge));
        // This outline doesn't scale, so a longer arm moves the lower pin towards its front edge.
        Flat[] side = Contour.Round(0.06, 2, (-0.5, 0.11), (1.26, 0.06), (1.32, 0.24), (0.56, 0.86), (0.08, 0.86), (-0.5, 0.42));
        f.Side(z - plate - 0.055, z - plate, 0.01, side).Side(z + plate, z + plate + 0.055, 0.01, side);
        f.Use(BareSteel).Cylinder((boomFoot.X, boomFoot.Y, z - plate - 0.07), (boomFoot.X, boomFoot.Y, z + plate + 0.07), 0.06, 16)
            .Cylinder((ramX, ramY, z - plate - 0.065), (ramX, ramY, z + plate + 0.065), 0.05, 14);
    }

    /// <summary>Half a circle from one side of the machine to the other, and straight on to the front.</summary>
    private protected static Flat[] Rounded(double radius, double front, double half = Half)
    {
        // Half the angle of the arc, chosen so that its ends meet the straight sides. A radius of
        // 1.75 and half of 1.24 give about 45 degrees, so the arc runs from 135 to 225. It is a
        // full half circle only if radius equals half; a smaller radius makes Asin return NaN, so
        // Tail must be at least Half.
        double angle = Math.Asin(half / radius) * 180 / Math.PI;
        return [(front, half), .. Contour.Arc(0, 0, radius, 180 - angle, 180 + angle, 16), (front, -half)];
    }

    /// <summary>Counterweight and bonnet.</summary>
    protected virtual void AddTail(Form f)
    {
        // An override replaces the exhaust too and has to call AddExhaust itself to keep it.
        Make make = Design;
        double tail = make.Tail;
        f.Use(CounterGrey).Top(0.08, 0.74, 0.07, Rounded(tail, -0.58));
        // Starts 2 cm below the top of the counterweight, so no gap shows between them.
        f.Use(make.Main).Top(0.72, 1.16, 0.06, (-0.58, Half - 0.02), (-tail + 0.52, Half - 0.02), (-tail + 0.16, Half - 0.36),
            (-tail + 0.16, 0.36 - Half), (-tail + 0.52, 0.02 - Half), (-0.58, 0.02 - Half))
            .Top(1.14, 1.24, 0.04, (-0.72, 0.84), (-tail + 0.42, 0.78), (-tail + 0.42, -0.30), (-0.72, -0.30));
        f.Use(make.Main).At((0, 0.30, 0), () => f.LettersRound(make.Maker, 0.24, tail + 0.006), yaw: -90);
        f.At((-tail + 0.155, 0.94, 0), () => f.Grille(1.30, 0.30, 7, make.Dark, make.Dark), yaw: -90);
        // Middle of the bonnet's straight side, which shortens with the tail. At a tail of 1.75 it
        // is -0.915, and the grille of 0.56 fits the side from -1.23 to -0.58.
        double doors = (-0.62 - tail + 0.54) / 2;
        f.BothSides(() =>
        {
            f.At((doors, 0.94, Half - 0.018), () => f.Grille(0.56, 0.28, 7, make.Dark, make.Dark));
            // The factors 0.885 and 0.471 are the cosine and sine of about 28 degrees, a hair
            // outside the round tail. The yaw of -62 is 28 - 90, which lays the stripes flat
            // against the curve there.
            f.At((-tail * 0.885, 0.14, tail * 0.471), () => f.HazardStripes(0.08, 0.50), yaw: -62);
        });
        AddExhaust(f);
    }

    private protected void AddExhaust(Form f)
    {
        // Moves with the tail to stay on the bonnet, whose top is at 1.16; the sleeve starts just
        // below that.
        double x = -Design.Tail + 0.66;
        f.ExhaustPipe(0.045, 0.08, (x, 1.16, 0.96), (x, 1.56, 0.96), (x - 0.12, 1.66, 0.96));
        f.Use(Design.Dark).Cylinder((x, 1.15, 0.96), (x, 1.40, 0.96), 0.07, 14);
        f.Use(Plastic).Cylinder((-0.84, 1.20, -0.66), (-0.84, 1.36, -0.66), 0.06, 14, 0.02)
            .Cylinder((-0.84, 1.34, -0.66), (-0.84, 1.46, -0.66), 0.09, 14, 0.03);
    }

    /// <summary>Right of the boom: the tanks below a sloping cover, their rail and the way up.</summary>
    private static void RightSide(Form f, Make make)
    {
        f.Use(make.Main).Side(0.52, Half, 0.05, (-0.56, 0.12), (0.92, 0.12), (1.04, 0.34), (0.86, 0.80), (0.30, 0.98), (-0.56, 1.10));
        f.Use(make.Dark).Box((-0.50, 0.17, Half - 0.012), (0.86, 0.20, Half + 0.004), 0)
            .Cylinder((0.10, 0.98, 0.90), (0.10, 1.10, 0.90), 0.06, 14);
        f.Use(Plastic).Box((0.58, 0.46, Half - 0.005), (0.70, 0.53, Half + 0.02), 0.006);
        f.Use(BrennarWhite).Face(Half + 0.002, false, (-0.50, 0.58), (0.84, 0.42), (0.84, 0.455), (-0.50, 0.615));
        // The pitch matches the white stripe, which falls 0.16 over 1.34, or about 7 degrees.
        f.Use(make.Dark).At((0.10, 0.64, Half + 0.003), () => f.Letters(make.Type, 0.20, centred: true), pitch: -7);
        f.Rail(0.42, (0.90, 1.12, 1.16), (0.30, 1.42, 1.16), (-0.50, 1.50, 1.16)).WorkLamp((0.98, 0.74, 1.04), 0.12);
        f.Mirror((0.84, 1.20, 1.18), (1.0, 1.40, 1.32), 0.18, 0.30);
        foreach (double y in new[] { 0.36, 0.58 }) f.Use(CabGrey).Box((0.95, y, 0.62), (1.12, y + 0.025, 0.94), 0.006);
    }

    private void CabSide(Form f, Make make)
    {
        f.Use(make.Dark).Box((-0.56, 0.11, 0.01 - Half), (1.10, 0.165, -0.32), 0.02);
        Cab.Build(f, -Half, -0.32, 0.74, 0.24, CabGrey, make.Main, CabOutline);
        // The same point as the driver's in BuildModel; the column below likewise ends by the
        // steering wheel added there. Move them together.
        People.Seat(f, (0.14, 0.17, -0.78));
        f.Use(Plastic).Tube(0.024, 0.05, (0.92, 0.18, -0.78), (0.74, 0.94, -0.78))
            .Tube(0.009, 0, (1.21, 0.86, -0.42), (1.10, 1.44, -0.42)).Tube(0.007, 0, (-0.34, 1.8, -1.06), (-0.46, 2.45, -1.06));
        // Drawn 2.5 mm outside the cab wall so that the stripes don't coincide with it. The break
        // between them is at the front edge of the rear door panel.
        f.Use(make.Main).Face(-Half - 0.0025, true, (-0.46, 0.52), (0.18, 0.52), (0.18, 0.59), (-0.46, 0.59))
            .Face(-Half - 0.0025, true, (0.32, 0.52), (1.08, 0.52), (1.09, 0.59), (0.32, 0.59));
        foreach (double z in new[] { -1.10, -0.46 }) f.WorkLamp((1.08, 1.90, z), 0.12);
        f.Beacon((-0.24, 1.83, -0.46));
        f.Mirror((1.08, 1.10, -Half - 0.02), (1.18, 1.32, -1.40), 0.17, 0.32);
        f.Use(make.Dark).Tube(0.014, 0.05, (0.34, 0.80, -Half - 0.01), (0.34, 0.80, -Half - 0.07), (0.34, 1.42, -Half - 0.07),
            (0.34, 1.42, -Half - 0.01));
    }
}
