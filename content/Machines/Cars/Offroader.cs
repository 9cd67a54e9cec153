/*
 * Shapes and tunes a square-built car, of which a subclass gives only the catalogue row and the
 * Make with writing and two finishes. BuildModel reads Design once and hands one form to Shell,
 * House, Face, Back, Feet, Inside and RoofRack, then adds driver, steering wheel and wheels. All
 * of them measure from the same constants, with x forward, y up and z to the right. Tune and
 * AddExtras work on the rig instead, setting the drive and fitting springs that hold all four
 * wheels.
 */
using Kr.Content.Sounds;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>A square-built car for people who visit building sites: 4.7 long, 1.9 wide, 1.8 high, with springs that lift it.</summary>
internal abstract class Offroader : RoadCar
{
    /// <summary>
    /// Axle and Side are measured from the middle, so the wheelbase is 2.80 and the body 1.72 wide;
    /// flares and bumpers make up the rest.
    /// </summary>
    private const double Wheel = 0.38, Axle = 1.40, Tail = -2.10, Nose = 2.16, Side = 0.86, Waist = 1.10, RoofHeight = 1.66, Recline = 10;

    /// <summary>
    /// Also places the steering wheel, the dashboard spot and, with z turned, the second seat.
    /// </summary>
    private static readonly Point driver = (-0.22, 0.25, -0.40);

    private static readonly EngineKind engine = new("offroader", 4, 750, 1.7, 650, 0.7, 0.6, 15, 0.25, 53);

    public sealed record Make(string Writing, Finish Main, Finish Second);

    /// <summary>
    /// Read while the model is built, so a subclass must have it ready by then.
    /// </summary>
    protected abstract Make Design { get; }

    internal override EngineKind? Engine => engine;

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model(make.Writing, coarse);
        Part body = model.Add("Body");
        Form f = body.Form;
        Shell(f, make);
        House(f, make);
        Face(f, make);
        Back(f, make);
        Feet(f);
        Inside(f);
        RoofRack(f);
        model.AddCarDriver(body, driver, Recline);
        model.AddSteeringWheel(body, (0.30, 1.08, driver.Z), 62, 0.17);
        AddWheels(model, body, Axle, Wheel, 0.77, left => model.NewForm().CarWheel(Wheel, 0.26, Aluminium, 6, 0.62, left));
        // The lower block ends at the waist, where the one for the cabin begins.
        f.Solid((Tail, 0.36, -Side), (Nose + 0.12, Waist, Side)).Solid((Tail + 0.1, Waist, -0.8), (0.8, 1.74, 0.8))
            .Spot("Weight", (0, 0.52, 0))
            .Spot("View", (0, 0.9, 0));
        // The overload that takes a model, not the one below that takes the rig.
        AddExtras(model);
        return model;
    }

    /// <summary>
    /// Runs from the rear of the wheel over its top to the front, the direction in which Shell
    /// draws the lower edge. The arc stops 8 degrees short of level at both ends.
    /// </summary>
    private static Flat[] Arch(double x, double radius) => Contour.Arc(x, Wheel, radius, 172, 8, 12);

    private static void Shell(Form f, Make make)
    {
        f.BothSides(() =>
        {
            // One closed outline: along the bottom from tail to nose with both wheel openings cut
            // in, up the front and back along the waist.
            f.Use(make.Main).Side(Side - 0.08, Side, 0.025,
                [(Tail, 0.52), (-1.90, 0.46), .. Arch(-Axle, 0.47), (-0.90, 0.40), (0.90, 0.40), .. Arch(Axle, 0.47), (1.90, 0.46),
                (Nose - 0.02, 0.52),
                    (Nose, 1.02), (1.0, Waist), (Tail, Waist)]);
            // The flares start a little outside the opening, 0.495 against 0.47, and stand 0.085
            // out from the side.
            foreach (double x in new[] { -Axle, Axle })
                f.Use(Plastic).Side(Side - 0.03, Side + 0.085, 0.015, Contour.Sheet(0.065, Contour.Arc(x, Wheel, 0.495, 168, 12, 10)));
            f.Use(Plastic).Box((-0.90, 0.33, Side - 0.06), (0.90, 0.41, Side + 0.09), 0.025);
            // Doors
            foreach (double x in new[] { 0.90, -0.30, -1.12 }) f.Tube(0.005, 0, (x, x < -1 ? 0.90 : 0.46, Side + 0.001),
                (x, Waist, Side + 0.001));
            // Handles begin 0.08 ahead of the seam at the back of their door.
            foreach (double x in new[] { -0.22, -1.04 }) f.Box((x, 0.94, Side - 0.01), (x + 0.17, 0.975, Side + 0.022), 0.006);
            // Lies 1.5 millimetres off the panel, as two surfaces in one plane would flicker.
            f.Use(make.Second).Face(Side + 0.0015, false, (-0.86, 0.66), (0.86, 0.66), (0.86, 0.72), (-0.86, 0.72));
        });
        // Written once for each side and turned round, because mirrored letters would read
        // backwards.
        f.Use(make.Second).At((0.30, 0.76, Side + 0.002), () => f.Letters(make.Writing, 0.11, centred: true))
            .At((0.30, 0.76, -Side - 0.002), () => f.Letters(make.Writing, 0.11, centred: true), yaw: 180);
        // Bonnet with a raised middle
        f.Use(make.Main).Side(-Side + 0.04, Side - 0.04, 0.05, (0.96, 0.90), (Nose - 0.02, 0.90), (Nose, 1.0), (Nose - 0.10, 1.06),
            (0.96, Waist + 0.03))
            .Side(-0.46, 0.46, 0.03, (1.04, 1.0), (Nose - 0.16, 1.0), (Nose - 0.20, 1.085), (1.04, Waist + 0.065));
        f.Use(Plastic).Box((0.99, 1.10, -0.66), (1.10, 1.145, 0.66), 0.01); // air for the cab
        f.Use(ChassisGrey).Box((0.98, 0.36, -0.52), (Nose - 0.06, 0.92, 0.52), 0.02);
    }

    private static void House(Form f, Make make)
    {
        const double Top = RoofHeight;
        Cab.Greenhouse(f, -Side + 0.026, Side - 0.026, Waist + 0.02, -0.34, make.Main, (Tail + 0.02, Waist - 0.03), (1.0, Waist - 0.03),
            (0.60, Top),
            (Tail + 0.08, Top));
        // The post behind the rear doors, set in by 0.022 to stand close to the greenhouse's side.
        f.Use(make.Main).BothSides(() => f.Box((-1.19, Waist, Side - 0.08), (-1.10, Top - 0.02, Side - 0.022), 0.01));
        f.Use(make.Second).Side(-Side + 0.035, Side - 0.035, 0.04, (Tail + 0.03, Top - 0.03), (0.62, Top - 0.03), (0.56, Top + 0.05),
            (0.40, Top + 0.075),
            (Tail + 0.05, Top + 0.075));
        f.BothSides(() => f.Mirror((0.78, 1.16, Side - 0.03), (0.80, 1.24, Side + 0.17), 0.20, 0.15));
        // Wipers both lean the same way, so they aren't mirrored.
        foreach (double z in new[] { -0.52, 0.12 }) f.Use(Plastic).Tube(0.009, 0, (1.01, Waist + 0.05, z), (0.99, Waist + 0.07, z + 0.50));
    }

    /// <summary>Round lamps in a black mask, a steel bumper with a winch in it.</summary>
    private static void Face(Form f, Make make)
    {
        // The layers step forward from here: mask to 0.028, name at 0.0295, grille at 0.030, lamps
        // from 0.033. Moving one back buries it in the layer behind.
        const double X = Nose;
        f.Use(make.Main).Box((X - 0.10, 0.50, -Side + 0.03), (X, 0.96, Side - 0.03), 0.03);
        f.Use(Plastic).Front(X - 0.02, X + 0.028, 0.014, Contour.Round(0.06, 3, (-0.79, 0.60), (0.79, 0.60), (0.79, 0.92), (-0.79, 0.92)));
        f.At((X + 0.030, 0.72, 0), () => f.Grille(0.86, 0.19, 4, Plastic, CabGrey), yaw: 90);
        f.Use(BrennarWhite).At((X + 0.0295, 0.835, 0), () => f.Letters("MARNOCK", 0.062, centred: true), yaw: 90);
        f.BothSides(side =>
        {
            f.Use(Chrome).Cylinder((X, 0.755, 0.61), (X + 0.037, 0.755, 0.61), 0.118, 26, 0.008);
            f.RoundLens(LampKind.Head, (X + 0.033, 0.755, 0.61), 0.098)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (X + 0.022, 0.645, 0.61), 0.15, 0.035);
        });
        // The bumper is the foremost big part, and the winch, hooks and number plate are set
        // against its front at 0.13 to 0.15.
        f.Use(OstrinBlack).Top(0.34, 0.54, 0.03, (X - 0.24, -0.93), (X, -0.93), (X + 0.13, -0.74), (X + 0.15, 0), (X + 0.13, 0.74),
            (X, 0.93),
            (X - 0.24, 0.93));
        f.Use(BareSteel).Box((X + 0.13, 0.40, -0.14), (X + 0.168, 0.48, 0.14), 0.008).Use(DrovikRed)
            .BothSides(() => f.Lathe((X + 0.13, 0.42, 0.44), (X + 0.20, 0.42, 0.44), 12, (0, 0.018), (0.03, 0.018), (0.03, 0.03),
            (0.06, 0.03), (0.07, 0)));
        f.Use(BrennarWhite).Box((X + 0.14, 0.52, -0.26), (X + 0.152, 0.62, 0.26), 0.003).Use(OstrinBlack)
            .Box((X + 0.10, 0.50, -0.2), (X + 0.142, 0.56, 0.2), 0.004);
        // In front of the plate's face by 1.5 millimetres. The same number stands on the tail, so
        // change both.
        f.At((X + 0.1535, 0.537, 0), () => f.Letters("KR 1042", 0.07, slant: 0, centred: true), yaw: 90);
    }

    private static void Back(Form f, Make make)
    {
        f.Use(make.Main).Box((Tail - 0.03, 0.50, -Side + 0.02), (Tail + 0.06, Waist, Side - 0.02), 0.025);
        // The spare has the road wheels' pattern but a radius of 0.35 instead of 0.38, and is
        // turned to lie flat against the back.
        f.At((Tail - 0.17, 0.98, 0.10), () => f.CarWheel(0.35, 0.22, Aluminium, 6, 0.62), yaw: -90);
        f.Use(Plastic).Box((Tail - 0.16, 0.86, -0.02), (Tail - 0.02, 1.10, 0.22), 0.02)
            .Box((Tail - 0.055, 0.94, -0.62), (Tail - 0.03, 0.98, -0.44), 0.006);
        // Four lamps stacked downwards with a centimetre between them: the tail lamp ends at 0.92
        // and the indicator begins at 0.91. A change in one height shifts those below.
        f.BothSides(side => f.Lens(LampKind.Tail, (Tail - 0.03, 0.98, 0.74), 0.10, 0.12, yaw: 180)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (Tail - 0.03, 0.86, 0.74), 0.10, 0.10, yaw: 180)
            .Lens(LampKind.Brake, (Tail - 0.03, 0.755, 0.74), 0.10, 0.09, yaw: 180)
            .Lens(LampKind.Backup, (Tail - 0.03, 0.665, 0.74), 0.10, 0.07, yaw: 180));
        f.Use(OstrinBlack).Top(0.34, 0.52, 0.03, (Tail + 0.26, -0.93), (Tail, -0.93), (Tail - 0.10, -0.80), (Tail - 0.10, 0.80),
            (Tail, 0.93),
            (Tail + 0.26, 0.93));
        f.Use(BareSteel).Box((Tail - 0.20, 0.36, -0.03), (Tail - 0.08, 0.41, 0.03), 0.008)
            .Cylinder((Tail - 0.18, 0.40, 0), (Tail - 0.18, 0.48, 0), 0.025, 12);
        f.Use(BrennarWhite).Box((Tail - 0.042, 0.555, -0.26), (Tail - 0.028, 0.655, 0.26), 0.003).Use(OstrinBlack)
            .At((Tail - 0.0435, 0.572, 0), () => f.Letters("KR 1042", 0.07, slant: 0, centred: true), yaw: -90);
        // Only on the right, ending 0.06 behind the tail.
        f.ExhaustPipe(0.028, 0.05, (-1.2, 0.28, 0.50), (-1.9, 0.28, 0.56), (Tail - 0.06, 0.28, 0.56));
    }

    private static void Feet(Form f)
    {
        f.Use(ChassisGrey).Box((-1.95, 0.30, -0.50), (1.95, 0.38, 0.50), 0.02);
        // A beam through both wheel centres, with a round housing in its middle.
        foreach (double x in new[] { -Axle, Axle })
            f.Cylinder((x, Wheel, -0.66), (x, Wheel, 0.66), 0.045, 12)
            .Lathe((x, Wheel, -0.13), (x, Wheel, 0.13), 14, (0, 0.05), (0.05, 0.12), (0.21, 0.12),
                (0.26, 0.05));
    }

    private static void Inside(Form f)
    {
        f.Use(CabGrey).Box((Tail + 0.04, 0.38, -Side + 0.07), (0.98, 0.44, Side - 0.07), 0.01);
        // The dashboard spot lies on top of this block and in line with the driver, the ceiling
        // spot just under the roof.
        f.Use(Plastic).Side(-Side + 0.07, Side - 0.07, 0.04, (0.58, 0.80), (0.98, 0.44), (0.99, Waist + 0.01), (0.62, Waist + 0.01),
            (0.50, 0.98)).Spot(CabFittings.Dashboard, (0.78, Waist + 0.01, driver.Z)).Spot(Cab.Ceiling, (0, RoofHeight - 0.03, 0));
        f.BothSides(() => f.Box((-1.0, 0.44, Side - 0.10), (0.60, Waist - 0.05, Side - 0.075), 0.008));
        // Only the rear wheels reach into the cabin. The radius is a centimetre more than that of
        // the opening in the side.
        WheelHouses(f, (-Axle, Wheel), 0.48, Side - 0.245, Side - 0.07);
        People.CarSeat(f, driver, Recline);
        People.CarSeat(f, (driver.X, driver.Y, -driver.Z), Recline);
        f.Use(Plastic).Box((-0.42, 0.44, -0.10), (0.50, 0.74, 0.10), 0.03);
        f.Use(Seat).Box((-1.18, 0.60, -0.66), (-0.74, 0.78, 0.66), 0.05)
            .At((-1.16, 0.74, 0), () => f.Box((-0.08, 0, -0.66), (0.04, 0.56, 0.66), 0.04), pitch: 10);
        // Boots, a crate and a cone always travel with it.
        f.Use(ConeOrange).Cone((-1.72, 0.44, 0.42), (-1.72, 0.92, 0.42), 0.15, 0.03, 16).Use(BrennarWhite)
            .Cone((-1.72, 0.62, 0.42), (-1.72, 0.72, 0.42), 0.112, 0.088, 16, 0);
        // Stands on the floor, whose top is at 0.44, and stops short of the cone's side.
        f.Use(WoodPale).Box((-1.95, 0.44, -0.60), (-1.45, 0.70, 0.10), 0.01);
    }

    private static void RoofRack(Form f)
    {
        // The height of the rails; their feet reach up to it from just above the roof.
        const double Y = RoofHeight + 0.125;
        f.Use(OstrinBlack).BothSides(() =>
        {
            f.Tube(0.016, 0.04, (Tail + 0.18, Y, 0.70), (0.32, Y, 0.70));
            foreach (double x in new[] { Tail + 0.24, -0.9, 0.26 }) f.Box((x - 0.02, RoofHeight + 0.06, 0.685), (x + 0.02, Y, 0.715),
                0.004);
        });
        // Crossbars every 0.36 from the first foot at -1.86, with a limit that keeps them short of
        // the rails' end at 0.32.
        for (double x = Tail + 0.24; x < 0.3; x += 0.36) f.Tube(0.012, 0, (x, Y, -0.70), (x, Y, 0.70));
        f.Beacon((0.10, RoofHeight + 0.07, 0.40));
    }

    /// <summary>
    /// Six gears from 13 down to 3, with reverse as short as first, for pull more than speed.
    /// </summary>
    protected override void Tune(KrVehicleController drive)
    {
        drive.peakRpmTorque = 640;
        drive.launchPull = 0.42f;
        drive.firstGear = 13;
        drive.topGear = 3;
        drive.reverseGear = 13;
        drive.gears = 6;
        drive.maxSpeed = 110;
        drive.maxSteerAngle = 38;
        drive.brakeDeceleration = 8.2f;
    }

    /// <summary>
    /// Each spring field must get the wheel of its own corner. Front and rear come from the axles
    /// passed in, left and right from the axle itself; swapped ones would lift the wrong corner.
    /// </summary>
    protected override void AddExtras(Rigging rig, KrAxle front, KrAxle rear) => rig["Body"].Add<KrMachineLowriderComponent>(springs =>
    {
        springs.machineState = KrMachineState.Active;
        springs.vWheelColFL = front.left;
        springs.vWheelColFR = front.right;
        springs.vWheelColRL = rear.left;
        springs.vWheelColRR = rear.right;
        springs.suspensionDistanceMid = 0.32f;
        springs.springRateFactorMid = 0.6f;
        springs.damperRateFactorMid = 0.8f;
    });
}
