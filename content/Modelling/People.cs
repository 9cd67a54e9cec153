/*
 * Builds people and what they hold or sit on out of simple shapes: drivers, a worker, seats,
 * levers and a steering wheel. The Add methods create a part at a point of a vehicle and draw into
 * that part's form, while Seat, CarSeat and Worker draw into a form that the caller brings. In
 * these shapes x points ahead, y up and z to the side, and BothSides mirrors what is drawn for one
 * side. Use sets the finish for the shapes after it, so the order of the calls matters. Coarse
 * forms leave out small details.
 */
namespace Kr.Content.Modelling;

/// <summary>People of 1.8 m.</summary>
public static class People
{
    /// <summary>
    /// AddCarDriver and CarSeat share this height, so driver and cushion move together. Driver
    /// writes its own 0.46, so a change here leaves drivers of lorries and machines where they are.
    /// </summary>
    private const double Hips = 0.46;

    /// <summary>Adds the driver of a lorry to its cab, hands on the wheel. `floor` lies below the hips.</summary>
    public static Part AddLorryDriver(this Model model, Part cab, Point floor)
    {
        Part driver = model.Add("Driver", cab, floor);
        Form f = driver.Form;
        f.LifeSize((0, 0, 0), () => Driver(f, (0.38, 0.70, 0.23), (0.45, 0.72, 0.20)));
        return driver;
    }

    /// <summary>Adds a driver to a cab: on a suspended seat, hands on the levers. `floor` lies below the hips.</summary>
    public static Part AddDriver(this Model model, Part cab, Point floor, string name = "Driver", bool hidden = false)
    {
        Part driver = model.Add(name, cab, floor, hidden: hidden);
        Form f = driver.Form;
        f.LifeSize((0, 0, 0), () => Driver(f, (0.28, 0.74, 0.32), (0.34, 0.78, 0.32)));
        // One form serves both levers, so it is drawn once, and a change to it shows on either
        // side.
        Form lever = model.NewForm();
        lever.LifeSize((0, 0, 0), () => Joystick(lever));
        foreach (var (side, z) in new[] { ("Left", -0.33), ("Right", 0.33) })
        {
            // This joint is not drawn inside LifeSize, so the metres are divided by model.Size
            // here. The grip starts 0.135 above the joint, at 0.715 over the floor, and so reaches
            // the fingers that Driver gets at 0.78. Move both together.
            Point hand = (floor.X + 0.3 / model.Size, floor.Y + 0.58 / model.Size, floor.Z + z / model.Size);
            // Levers hang on the cab and do not get the hidden flag, so they stay in view without
            // their driver. Their names start with his, which keeps two drivers' levers apart.
            model.Add($"{name}Lever{side}", cab, hand, lever, spins: true);
        }
        return driver;
    }

    /// <summary>Rubber bellows, a shank, and a grip that bulges for the fingers, with three buttons for the thumb.</summary>
    private static void Joystick(Form f)
    {
        if (f.Coarse)
        {
            f.Use(Paints.Plastic).Cylinder((0, 0, 0), (0.036, 0.27, 0), 0.024, 8, 0);
            return;
        }
        // Each pair is a height along the axis and a radius; the radii that grow and shrink in
        // turn make the folds.
        f.Use(Paints.Rubber).Lathe((0, 0, 0), (0, 1, 0), 16, (0, 0.046), (0.012, 0.050), (0.022, 0.036), (0.034, 0.041), (0.044, 0.027),
            (0.056, 0.031), (0.066, 0.014));
        f.Use(Paints.BareSteel).Tube(0.009, 0, (0, 0.05, 0), (0.026, 0.15, 0));
        f.At((0.024, 0.135, 0), () =>
        {
            f.Use(Paints.Plastic).Lathe((0, 0, 0), (0, 1, 0), 16, (0, 0.001), (0, 0.030), (0.010, 0.031), (0.018, 0.020), (0.045, 0.025),
                (0.075, 0.021), (0.105, 0.026), (0.130, 0.027), (0.140, 0.021), (0.142, 0.001));
            foreach (var (colour, x, z) in new[] { (Paints.DrovikRed, 0.010, 0.0), (Paints.OstrinYellow, -0.007, -0.010),
                (Paints.BrennarWhite, -0.007, 0.010) })
                f.Use(colour.On(SurfaceKind.Plastic)).Cylinder((x, 0.140, z), (x, 0.146, z), 0.006, 10, 0.001);
        }, pitch: -8);
    }

    /// <summary>A steering wheel at its hub, which leans towards the driver by so many degrees.</summary>
    public static void AddSteeringWheel(this Model model, Part cab, Point hub, double lean, double radius = 0.2)
    {
        Part wheel = model.Add("SteeringWheel", cab, hub, spins: true);
        // The wheel is drawn flat around the y axis, and this turn about z tips that axis back
        // towards the driver.
        wheel.Lift = lean;
        Form f = wheel.Form;
        const double Grip = 0.016;
        Flat[] rim = [.. Contour.Arc(0, radius, Grip, 180, -180, 8)];
        f.Use(Paints.Rubber).Lathe((0, 0, 0), (0, 1, 0), 48, rim).Use(Paints.Plastic)
            .Cylinder((0, -0.05, 0), (0, 0.01, 0), 0.05, 16, 0.01);
        // Each spoke starts at 0.03, within the hub's radius of 0.05, and ends in the middle of
        // the rim, so no gap shows at either end.
        foreach (double turn in new[] { 0, 90, 270 }) // the instruments are seen through the upper half
            f.At((0, 0, 0), () => f.Box((0.03, -0.012, -0.014), (radius, 0, 0.014), 0.004), yaw: turn);
    }

    /// <summary>A seat with armrests; it stays when the driver leaves.</summary>
    public static void Seat(Form f, Point floor) => f.At(floor, () =>
    {
        f.Use(Paints.Plastic).Box((-0.2, 0, -0.2), (0.2, 0.3, 0.2), 0.03);
        f.Use(Paints.Seat).Box((-0.24, 0.3, -0.25), (0.28, 0.42, 0.25), 0.05).At((-0.22, 0.4, 0), () =>
            f.Box((-0.07, 0, -0.24), (0.06, 0.62, 0.24), 0.05).Box((-0.05, 0.60, -0.13), (0.05, 0.84, 0.13), 0.04), pitch: 8);
        f.BothSides(() =>
            f.Use(Paints.Seat).Box((-0.05, 0.53, 0.28), (0.18, 0.59, 0.39), 0.025).Use(Paints.Plastic)
                .Box((-0.04, 0.36, 0.22), (0.04, 0.55, 0.31), 0.01));
    });

    /// <param name="wrist">The right one; the other mirrors it.</param>
    private static void Driver(Form f, Point wrist, Point fingers)
    {
        f.BothSides(() =>
        {
            f.Use(Paints.Trousers).Tube(0.075, 0.1, (0, 0.50, 0.1), (0.42, 0.52, 0.13), (0.5, 0.08, 0.13));
            f.Use(Paints.Boots).Box((0.44, 0.02, 0.08), (0.70, 0.11, 0.18), 0.03);
            // The sleeve ends at the given wrist, so the two callers change only the arms and
            // hands; the rest of the pose is the same.
            f.Use(Paints.SafetyVest).Tube(0.052, 0.1, (-0.08, 0.94, 0.2), (0.02, 0.66, 0.29), wrist);
            f.Use(Paints.Skin).Cylinder(wrist, fingers, 0.04, 8, 0.01);
        });
        // The chest leans about the hips in a frame of its own. Sleeves and head lie outside it,
        // so a new pitch needs new numbers there too: the neck's 1.0 is about 0.46 + 0.54 * cos
        // 6°.
        f.Use(Paints.SafetyVest).At((-0.07, 0.46, 0), () =>
        {
            f.Front(-0.11, 0.11, 0.05, (-0.15, 0), (0.15, 0), (0.22, 0.42), (0.12, 0.54), (-0.12, 0.54), (-0.22, 0.42));
            // The stripe stands 5 mm proud of the vest, 0.115 against 0.11, or the two faces would
            // coincide and flicker.
            f.Use(Paints.VestStripe).Front(-0.115, 0.115, 0.045, (-0.165, 0.16), (0.165, 0.16), (0.18, 0.22), (-0.18, 0.22))
                .BothSides(() => f.Box((-0.112, 0.20, 0.085), (0.112, 0.46, 0.125), 0.004));
        }, pitch: 6);
        Head(f, (-0.08, 1.0, 0));
    }

    /// <summary>A worker, one arm raised to guide a driver.</summary>
    public static void Worker(Form f, bool waves)
    {
        f.BothSides(() =>
        {
            f.Use(Paints.Trousers).Tube(0.085, 0.1, (-0.01, 0.92, 0.09), (0.03, 0.5, 0.11), (0, 0.1, 0.12));
            f.Use(Paints.Boots).Box((-0.09, 0, 0.06), (0.20, 0.11, 0.17), 0.035);
        });
        f.Use(Paints.SafetyVest)
            .Front(-0.12, 0.12, 0.06, (-0.17, 0.86), (0.17, 0.86), (0.22, 1.36), (0.10, 1.50), (-0.10, 1.50), (-0.22, 1.36));
        f.Use(Paints.VestStripe).Front(-0.125, 0.125, 0.05, (-0.185, 1.04), (0.185, 1.04), (0.19, 1.10), (-0.19, 1.10));
        f.BothSides(() => f.Box((-0.122, 1.08, 0.085), (0.122, 1.42, 0.125), 0.004));
        // The arms are not mirrored because they may differ: only side -1, the left as with the
        // levers, can wave.
        Arm(f, 1, waves: false);
        Arm(f, -1, waves);
        Head(f, (0, 1.47, 0));
    }

    private static void Arm(Form f, int side, bool waves)
    {
        Point elbow = waves ? (0.10, 1.46, side * 0.50) : (0.02, 1.10, side * 0.30);
        Point wrist = waves ? (0.16, 1.80, side * 0.48) : (0.16, 0.90, side * 0.28);
        f.Use(Paints.SafetyVest).Tube(0.055, 0.08, (0, 1.39, side * 0.21), elbow, wrist);
        f.Use(Paints.Skin).Cylinder(wrist, (wrist.X + 0.03, wrist.Y + (waves ? 0.12 : -0.10), wrist.Z), 0.045, 8, 0.015);
    }

    private static void Head(Form f, Point neck) => f.At(neck, () =>
    {
        f.Use(Paints.Skin)
            .Lathe((0, 0, 0), (0, 1, 0), 14, (0, 0.052), (0.055, 0.052), (0.085, 0.085), (0.165, 0.10), (0.255, 0.088), (0.30, 0));
        // The helmet's top lies 0.18 + 0.163 = 0.343 above the neck, which puts a worker with his
        // neck at 1.47 at about 1.81 m.
        f.Use(Paints.Helmet).Lathe((0, 0.18, 0), (0, 1, 0), 16, (0, 0.142), (0.015, 0.122), (0.085, 0.117), (0.14, 0.078), (0.163, 0));
        if (f.Coarse) return;
        // Peak and ridge wear the helmet's finish from the last Use, so they must come before
        // Face, which sets others.
        f.Box((0.06, 0.178, -0.085), (0.185, 0.192, 0.085), 0.006).Box((-0.10, 0.30, -0.014), (0.10, 0.352, 0.014), 0.01);
        Face(f);
    });

    /// <summary>Nose, ears, dark glasses, and a beard.</summary>
    private static void Face(Form f)
    {
        f.Use(Paints.Skin).Side(-0.014, 0.014, 0.005, (0.085, 0.108), (0.118, 0.112), (0.098, 0.158), (0.085, 0.158))
            .BothSides(() => f.Box((-0.02, 0.10, 0.088), (0.012, 0.155, 0.108), 0.008));
        f.Use(Paints.Glass.On(SurfaceKind.Plastic)).Box((0.072, 0.142, -0.072), (0.108, 0.170, 0.072), 0.01)
            .BothSides(() => f.Box((-0.01, 0.156, 0.092), (0.09, 0.164, 0.102), 0.002));
        f.Use(Paints.Hair).Lathe((-0.012, 0.075, 0), (-0.012, 1, 0), 14, (0, 0.07), (0.03, 0.098), (0.11, 0.104))
            .Box((0.082, 0.076, -0.03), (0.104, 0.088, 0.03), 0.004);
    }

    // Cars are lower than machines: who drives one leans back, with his legs ahead of him, and needs no helmet.

    /// <summary>Adds the driver of a car with his hands on the wheel. His hips are 0.46 above `floor`, the car's own floor is
    /// higher.</summary>
    /// <param name="recline">Degrees by which he leans back.</param>
    public static Part AddCarDriver(this Model model, Part body, Point floor, double recline)
    {
        Part driver = model.Add("Driver", body, floor);
        Form f = driver.Form;
        double lean = double.DegreesToRadians(recline);
        // The sleeves lie outside the leaning frame of the chest, so the shoulder is turned by
        // hand about the same hip point. A recline of 30 gives x = -0.28 and y = 0.824, while the
        // hands stay at the wheel.
        Point shoulder = (-0.07 - 0.42 * Math.Sin(lean), Hips + 0.42 * Math.Cos(lean), 0);
        f.BothSides(() =>
        {
            f.Use(Paints.Trousers).Tube(0.075, 0.1, (0, Hips + 0.03, 0.10), (0.40, Hips + 0.13, 0.12), (0.78, Hips - 0.13, 0.12));
            f.Use(Paints.Boots).Box((0.76, Hips - 0.23, 0.07), (0.87, Hips - 0.02, 0.17), 0.03);
            f.Use(Paints.SafetyVest).Tube(0.050, 0.1, (shoulder.X, shoulder.Y, 0.20), (shoulder.X + 0.24, Hips + 0.20, 0.27),
                (0.36, Hips + 0.31, 0.17));
            f.Use(Paints.Skin).Cylinder((0.35, Hips + 0.305, 0.172), (0.43, Hips + 0.34, 0.155), 0.038, 8, 0.01);
        });
        f.Use(Paints.SafetyVest).At((-0.07, Hips, 0), () =>
        {
            f.Front(-0.11, 0.11, 0.05, (-0.15, 0), (0.15, 0), (0.22, 0.42), (0.12, 0.54), (-0.12, 0.54), (-0.22, 0.42));
            f.Use(Paints.VestStripe).Front(-0.115, 0.115, 0.045, (-0.165, 0.16), (0.165, 0.16), (0.18, 0.22), (-0.18, 0.22));
        }, pitch: recline);
        // The neck follows the lean, but the head is not pitched and stays upright.
        BareHead(f, (-0.07 - 0.54 * Math.Sin(lean), Hips + 0.53 * Math.Cos(lean), 0));
        return driver;
    }

    /// <summary>A low seat for <see cref="AddCarDriver"/>.</summary>
    public static void CarSeat(Form f, Point floor, double recline) => f.At(floor, () => f.Use(Paints.Seat)
        .Box((-0.24, Hips - 0.20, -0.25), (0.32, Hips - 0.05, 0.25), 0.05).At((-0.21, Hips - 0.06, 0), () =>
            f.Box((-0.09, 0, -0.25), (0.04, 0.58, 0.25), 0.05).Box((-0.07, 0.60, -0.13), (0.03, 0.78, 0.13), 0.04)
                .Box((-0.04, 0.54, -0.06), (0, 0.64, 0.06), 0.008), pitch: recline));

    /// <summary>
    /// Up to 0.255 the skull has the same profile as in Head, so Face fits both; the crown is lower
    /// and lies under the hair.
    /// </summary>
    private static void BareHead(Form f, Point neck) => f.At(neck, () =>
    {
        f.Use(Paints.Skin)
            .Lathe((0, 0, 0), (0, 1, 0), 14, (0, 0.052), (0.055, 0.052), (0.085, 0.085), (0.165, 0.10), (0.255, 0.088), (0.285, 0));
        f.Use(Paints.Hair).Lathe((-0.02, 0.17, 0), (-0.02, 1, 0), 16, (0, 0.09), (0.015, 0.112), (0.07, 0.106), (0.115, 0.06), (0.13, 0));
        if (!f.Coarse) Face(f);
    });
}
