using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Backhoe loaders: a shovel in front, an excavator's arm behind. 9 t, 2.4 wide, 3.6 high. The rear axle is the origin. Parts: Chassis >
/// LoaderArms (lift about z) > Shovel; Chassis > Kingpost (turns about y, nose to the rear) > Boom > Stick > Bucket; LegLeft and LegRight
/// slide down; Driver on the road, CraneDriver at the arm's levers.
/// </summary>
internal abstract partial class Backhoe : MachineDefinition
{
    private const double RearRadius = 0.74, FrontRadius = 0.54, FrontAxle = 2.15, ArmLength = 2.44, ShovelSize = 0.72, ShovelWidth = 2.35;

    /// <param name="Shovel">Cubic metres that it holds, as does the bucket.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark, float Shovel, float Bucket);

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse);
        Part chassis = model.Add("Chassis");
        Frame(chassis.Form, make);
        Bonnet(chassis.Form, make);
        CabShape(chassis.Form, make);
        model.AddDriver(chassis, (0.16, 1.16, 0));
        model.AddSteeringWheel(chassis, (0.62, 1.86, 0), 28, 0.18);
        Part seat = model.Add("RearSeat", chassis, (0.10, 1.16, 0));
        seat.Swing = 180;
        model.AddDriver(seat, (0.3, 0, 0), "CraneDriver", hidden: true);
        AddWheels(model, chassis, make);
        AddShovel(model, chassis, make);
        AddLegs(model, chassis, make);

        Part post = model.Add("Kingpost", chassis, (-1.36, 0.60, 0));
        post.Swing = 180;
        Kingpost(post.Form, make);
        var arm = new TrackedExcavator.Make(make.Maker, make.Type, make.Main, make.Dark, 1, make.Bucket);
        new SmallArm(arm, 0.46, 0.70, 0.62).Add(model, post, (0.16, 0.14, 0), (0.30, -0.62, 1.9), 99, -164, -60);
        MarkPlaces(chassis.Form);
        AddExtras(model);
        return model;
    }

    private static void MarkPlaces(Form f)
    {
        f.Solid((-1.28, 0.45, -1.12), (-0.95, 1.15, 1.12)).Solid((-0.95, 0.5, -0.6), (2.95, 1.1, 0.6))
            .Solid((1.0, 1.1, -0.44), (2.95, 1.72, 0.44))
            .Solid((-0.62, 1.1, -0.80), (1.0, 2.9, 0.80));
        f.Spot("Weight", (0.55, 0.75, 0)).Spot("View", (0.9, 1.3, 0)).Spot("ToolView", (0.4, 3.3, -2.2), towards: (4.2, 0.5, 0.2));
        f.Spot("WorkView", (-3.0, 0.7, 0)).Spot("ArmView", (-1.8, 1.2, 0));
    }

    private static void Frame(Form f, Make make)
    {
        f.Use(make.Dark).BothSides(() => f.Side(0.30, 0.40, 0.015, (-1.05, 0.62), (2.85, 0.62), (2.85, 0.92), (-1.05, 0.98)));
        f.Box((-0.16, RearRadius - 0.18, -0.70), (0.16, RearRadius + 0.16, 0.70), 0.05)
            .Box((FrontAxle - 0.10, FrontRadius - 0.10, -0.74), (FrontAxle + 0.10, FrontRadius + 0.08, 0.74), 0.04);
        f.Use(make.Main).BothSides(() =>
        {
            // Mudguards over the big wheels, steps and tanks between the axles
            f.Side(0.62, 1.14, 0.02, Contour.Sheet(0.05, Contour.Arc(0, RearRadius, 0.87, 25, 155, 10)));
            f.Use(make.Dark).Side(0.44, 1.02, 0.04, (0.90, 0.46), (1.48, 0.46), (1.48, 0.98), (0.90, 0.98));
            foreach (double y in new[] { 0.50, 0.78 }) f.Use(CabGrey).Box((1.02, y, 1.0), (1.38, y + 0.03, 1.12), 0.008);
        });
        // The frame on which the legs and the arm stand
        f.Use(make.Dark).Box((-1.28, 0.46, -1.14), (-1.06, 0.66, 1.14), 0.02).Box((-1.28, 0.96, -1.14), (-1.06, 1.14, 1.14), 0.02);
        f.BothSides(() => f.Use(make.Main).Box((-1.30, 0.44, 1.00), (-1.04, 1.52, 1.20), 0.02).Use(make.Dark)
            .Box((-1.27, 0.62, 0.16), (-1.07, 1.0, 0.26), 0.012));
        f.BothSides(side => f.Lens(LampKind.Tail, (-1.305, 1.36, 1.10), 0.12, 0.08, yaw: 180)
            .Lens(LampKind.Brake, (-1.305, 1.26, 1.10), 0.12, 0.08, yaw: 180)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-1.305, 1.16, 1.10), 0.12, 0.08, yaw: 180));
        f.At((-1.302, 0.52, 0), () => f.HazardStripes(1.2, 0.09), yaw: -90);
    }

    private static void Bonnet(Form f, Make make)
    {
        f.Use(make.Dark).Box((1.0, 0.80, -0.41), (2.90, 1.40, 0.41), 0.03);
        f.Use(make.Main).Side(-0.45, 0.45, 0.07, (0.98, 1.26), (2.92, 1.20), (3.00, 1.32), (2.94, 1.56), (2.70, 1.66), (0.98, 1.82));
        f.Use(make.Dark).Front(2.84, 3.0, 0.03, (-0.42, 0.72), (0.42, 0.72), (0.43, 1.30), (-0.43, 1.30));
        f.At((3.005, 1.02, 0), () => f.Grille(0.70, 0.46, 9, make.Dark, CabGrey), yaw: 90);
        f.Use(make.Dark).At((2.992, 1.43, 0), () => f.Letters(make.Maker, 0.12, centred: true), yaw: 90, roll: 0);
        f.BothSides(side =>
        {
            f.At((1.95, 1.08, 0.412), () => f.Grille(1.1, 0.30, 8, make.Dark, make.Dark));
            f.Use(BrennarWhite).Face(0.4515, false, (1.02, 1.32), (2.86, 1.27), (2.86, 1.295), (1.02, 1.345));
            f.RoundLens(LampKind.Head, (2.95, 1.40, 0.36), 0.055)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (1.02, 1.94, 0.74), 0.08, 0.10);
        });
        f.Use(make.Dark).At((1.95, 1.42, 0.452), () => f.Letters(make.Type, 0.20, centred: true))
            .At((1.95, 1.42, -0.452), () => f.Letters(make.Type, 0.20, centred: true), yaw: 180);
        f.ExhaustPipe(0.04, 0.08, (1.38, 1.70, 0.30), (1.38, 2.42, 0.30), (1.26, 2.50, 0.30));
        f.Use(make.Dark).Cylinder((1.38, 1.72, 0.30), (1.38, 2.10, 0.30), 0.065, 16).Use(Plastic)
            .Cylinder((1.70, 1.68, -0.26), (1.70, 1.90, -0.26), 0.075, 16, 0.02);
    }

    private static void CabShape(Form f, Make make)
    {
        f.Use(make.Dark).Box((-0.66, 1.00, -0.78), (1.02, 1.14, 0.78), 0.03);
        Cab.Build(f, -0.80, 0.80, 1.62, 0.42, CabGrey, make.Main, (-0.66, 1.12), (0.94, 1.12), (1.04, 1.44), (1.02, 1.94), (0.82, 2.88),
            (-0.44, 2.88), (-0.70, 2.50));
        People.Seat(f, (0.13, 1.16, 0));
        f.Use(Plastic).Tube(0.026, 0.05, (0.80, 1.2, 0), (0.64, 1.84, 0));
        f.BothSides(() => f.WorkLamp((0.80, 3.0, 0.62), 0.13).WorkLamp((-0.42, 3.0, 0.62), 0.13, yaw: 180)
            .Mirror((0.92, 2.20, 0.82), (1.06, 2.40, 1.06), 0.17, 0.32));
        f.BothSides(() => f.Use(make.Main).Tube(0.015, 0.06, (0.52, 1.5, 0.81), (0.52, 1.5, 0.88), (0.52, 2.3, 0.88), (0.52, 2.3, 0.81)));
        f.Beacon((0.1, 2.95, 0.5));
        f.Use(Plastic).Tube(0.008, 0, (1.04, 1.85, 0.70), (0.92, 2.42, 0.70)).Tube(0.007, 0, (-0.3, 2.95, -0.6), (-0.42, 3.55, -0.6));
    }

    private static void AddWheels(Model model, Part chassis, Make make)
    {
        Form front = model.NewForm().LuggedWheel(FrontRadius, 0.36, make.Main, new Tread(18, 0.22, 0.03));
        Form rear = model.NewForm().LuggedWheel(RearRadius, 0.46, make.Main, new Tread(20, 0.24, 0.04));
        foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
        {
            model.Add("WheelFront" + side, chassis, (FrontAxle, FrontRadius, sign * 0.94), front, spins: true);
            model.Add("WheelRear" + side, chassis, (0, RearRadius, sign * 0.90), rear, spins: true);
        }
    }

    /// <summary>Two arms beside the bonnet. At rest the shovel lies level on the ground.</summary>
    private static void AddShovel(Model model, Part chassis, Make make)
    {
        Part arms = model.Add("LoaderArms", chassis, (1.16, 1.40, 0)), shovel = model.Add("Shovel", arms, (ArmLength, 0, 0));
        arms.Lift = -27.5;
        shovel.Lift = 27.5;
        Form f = arms.Form;
        f.Use(make.Main)
            .BothSides(() =>
                f.Side(0.53, 0.61, 0.012,
                    Contour.Round(0.09, 3, (-0.11, -0.10), (0.7, -0.14), (1.5, -0.12), (2.0, -0.02), (ArmLength + 0.09, -0.08),
                        (ArmLength + 0.09, 0.09), (1.95, 0.20), (1.3, 0.14), (-0.11, 0.10)))
                    .Cylinder((0, 0, 0.44), (0, 0, 0.65), 0.085, 18).Use(BareSteel)
                    .Cylinder((ArmLength, 0, 0.45), (ArmLength, 0, 0.67), 0.04, 14));
        f.Use(make.Main).Cylinder((2.02, 0.06, -0.55), (2.02, 0.06, 0.55), 0.075, 18);
        f.Solid((0.1, -0.12, -0.62), (2.4, 0.14, -0.52)).Solid((0.1, -0.12, 0.52), (2.4, 0.14, 0.62));
        chassis.Form.Use(make.Main)
            .BothSides(() => chassis.Form.Side(0.46, 0.52, 0.012,
                Contour.Round(0.06, 3, (0.98, 0.70), (1.40, 0.70), (1.30, 1.46), (1.16, 1.52), (1.02, 1.46))));
        shovel.Form.Within(Matrix4x4.CreateScale((float)ShovelSize, (float)ShovelSize, (float)(ShovelWidth / 3.1)), () =>
        {
            WheelLoader.Bucket(shovel.Form, new(make.Maker, make.Type, make.Main, make.Dark, 1, make.Shovel, 40));
            WheelLoader.MarkBucket(shovel.Form);
        });
        foreach (var (side, z) in new[] { ("Left", -0.57), ("Right", 0.57) })
        {
            model.Ram("LiftRam" + side, chassis, (1.34, 0.66, z * 0.88), arms, (1.28, -0.08, z * 0.88), 0.10, 0.98, make.Dark);
            var (lever, bar) = model.Linkage("ShovelLink" + side, arms, (1.72, 0.12, z), 0.55, shovel, (-0.07, 0.32, z), 0.55);
            lever.Form.Use(make.Dark)
                .Side(-0.02, 0.02, 0.008, Contour.Round(0.05, 3, (-0.06, -0.05), (0.61, -0.045), (0.61, 0.045), (-0.06, 0.05)));
            bar.Form.Use(make.Dark)
                .BothSides(() =>
                    bar.Form.Side(0.022, 0.038, 0.005, Contour.Round(0.04, 3, (-0.05, -0.04), (0.60, -0.04), (0.60, 0.04), (-0.05, 0.04))));
            model.Ram("ShovelRam" + side, arms, (0.42, 0.14, z), lever, (0.55, 0, 0), 0.08, 0.88, make.Dark);
        }
    }

    private static void AddLegs(Model model, Part chassis, Make make)
    {
        Form leg = model.NewForm().Solid((-0.16, -0.09, -0.14), (0.16, 0.05, 0.14));
        leg.Use(make.Dark).Box((-0.075, 0, -0.06), (0.075, 0.95, 0.06), 0.01).Use(BareSteel)
            .Box((-0.17, -0.09, -0.15), (0.17, -0.05, 0.15), 0.012)
            .Cylinder((0, -0.02, -0.08), (0, -0.02, 0.08), 0.035, 12).Box((-0.10, -0.06, -0.05), (0.10, 0.0, 0.05), 0.012);
        foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
            model.Add("Leg" + side, chassis, (-1.17, 0.44, sign * 1.10), leg);
    }

    /// <summary>Turns on two pins behind the frame.</summary>
    private static void Kingpost(Form f, Make make)
    {
        f.Use(make.Main).Box((-0.12, -0.12, -0.17), (0.12, 0.52, 0.17), 0.03);
        f.BothSides(() => f.Side(0.17, 0.23, 0.012,
            Contour.Round(0.06, 3, (-0.10, -0.14), (0.42, -0.24), (0.46, -0.06), (0.28, 0.26), (0.04, 0.28), (-0.10, 0.16))));
        f.Use(BareSteel).Cylinder((-0.02, -0.20, 0), (-0.02, 0.60, 0), 0.06, 16)
            .Cylinder((0.16, 0.14, -0.25), (0.16, 0.14, 0.25), 0.045, 14);
        f.Use(Rubber).Hose((-0.06, 0.5, 0.08), (0.14, 0.34, 0.10), 0.016, 0.12, (0, 1, 0))
            .Hose((-0.06, 0.5, -0.08), (0.14, 0.34, -0.10), 0.016, 0.12, (0, 1, 0));
        f.Solid((-0.12, -0.12, -0.2), (0.3, 0.4, 0.2));
    }
}
