using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Asphalt pavers on tracks. Size 1 weighs 12 t: 5.3 long, 2.2 wide, 3.4 high, and lays a lane of 3 m.
/// Parts: Chassis (TrackLeft, TrackRight) > HopperLeft, HopperRight (fold about x), Auger (turns about z), Screed (goes down) > ScreedLeft,
/// ScreedRight (slide out); Driver; ScreedRamLeft and ScreedRamRight follow. x = 0 is the middle of the tracks.
/// </summary>
internal abstract partial class Paver : MachineDefinition
{
    /// <summary>The hopper's floor, its two ends, and where its sides turn.</summary>
    private const double Floor = 0.60, HopperRear = 1.10, HopperFront = 2.48, HingeOfSide = 0.66;

    /// <summary>Where the screed stands, and half of its width before it is widened.</summary>
    private const double ScreedAt = -2.32, HalfScreed = 1.08;

    /// <summary>Where a wing that is not out ends, and how far it can slide.</summary>
    private const double WingEnd = 1.13, LongestWay = 0.80;

    /// <param name="Paves">Metres of the lane that it lays.</param>
    /// <param name="HasPane">Keeps wind and steam from the driver.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, double Size, double Paves, bool HasPane)
    {
        /// <summary>The way that each wing of the screed slides out, and the piece that lengthens it, before scaling.</summary>
        public double WingWay => Math.Min(LongestWay, Missing);

        public double EndPiece => Missing - WingWay;

        private double Missing => Paves / Size / 2 - WingEnd;
    }

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        Part chassis = model.Add("Chassis");
        model.AddTracks(chassis, 2.62, new TrackSize(4.50, 1.06, 0.46, 44, Grousers: 1), ChassisGrey, scale: 0.64);
        Hull(chassis.Form, make);
        HopperShape(chassis.Form, make);
        Platform(chassis.Form, make);
        model.AddDriver(chassis, (-1.42, 1.62, -0.42));
        model.AddSteeringWheel(chassis, (-1.06, 2.37, -0.42), 30, 0.15);
        Form side = model.NewForm();
        HopperSide(side, make);
        foreach (var (name, sign) in new[] { ("HopperLeft", -1), ("HopperRight", 1) })
        {
            Part part = model.Add(name, chassis, ((HopperRear + HopperFront) / 2, Floor, sign * HingeOfSide), side);
            part.Swing = sign < 0 ? 180 : 0;
        }
        AugerShape(model.Add("Auger", chassis, (-1.86, 0.27, 0), spins: true).Form);
        Part screed = model.Add("Screed", chassis, (ScreedAt, 0.30, 0));
        ScreedShape(screed.Form, make);
        foreach (var (name, sign) in new[] { ("ScreedLeft", -1), ("ScreedRight", 1) })
        {
            Part wing = model.Add(name, screed, (-0.30, 0, sign * 0.1));
            wing.Form.Within(System.Numerics.Matrix4x4.CreateScale(1, 1, sign), () => ScreedWing(wing.Form, make));
            Part end = model.Add(name + "End", wing, (0, 0, sign * (WingEnd - 0.1)), hidden: true);
            if (make.EndPiece > 0.01)
                end.Form.Within(System.Numerics.Matrix4x4.CreateScale(1, 1, sign), () => ScreedEnd(end.Form, make));
            model.Ram("ScreedRam" + name[6..], chassis, (-1.52, 1.30, sign * 0.98), screed, (0.16, 0.30, sign * 0.98), 0.07, 0.50,
                ChassisGrey);
        }
        MarkPlaces(model, make.Paves / make.Size / 2);
        AddExtras(model);
        return model;
    }

    private static void MarkPlaces(Model model, double half)
    {
        Form chassis = model["Chassis"].Form;
        chassis.BothSides(() => chassis.Solid((-1.25, 0.28, 0.70), (1.25, 0.66, 0.99)));
        chassis.Solid((-1.95, 0.66, -0.95), (1.05, 1.60, 0.95)).Solid((1.05, 0.42, -0.66), (2.60, Floor - 0.04, 0.66))
            .Solid((-1.95, 1.60, -0.95), (-0.85, 3.35, 0.95))
            .Spot("Weight", (0.42, 0.7, 0)).Spot("View", (0, 1.1, 0)).Spot("ToolView", (-0.4, 3.5, -2.2), towards: (-2.6, 0, 0.4))
            .Area("Load", (HopperRear + 0.03, Floor, -0.90), (HopperFront - 0.03, 1.42, 0.90))
            .Spot("Floor", (1.8, Floor + 0.01, 0)).Spot("LoadRear", (HopperRear, 1.30, 0)).Spot("LoadFront", (HopperFront, 0.95, 0))
            .Spot("LoadSide", (1.8, 1.08, 0.9));
        model["Screed"].Form.Solid((-0.44, 0.12, -1.06), (0.2, 0.4, 1.06)).Area("RoadTool", (-0.42, 0.02, -half), (0.10, 0.02, half));
    }

    private static void Hull(Form f, Make make)
    {
        f.Use(ChassisGrey).Box((-1.60, 0.30, -0.52), (1.06, 0.74, 0.52), 0.03);
        f.Use(make.Main).Side(-0.96, 0.96, 0.05, (-1.92, 0.74), (1.06, 0.74), (1.06, 1.52), (0.90, 1.62), (-0.88, 1.62), (-0.88, 1.58),
            (-1.92, 1.58));
        f.Use(make.Second).Box((-0.70, 1.60, -0.78), (0.82, 1.72, 0.78), 0.04);
        foreach (double x in new[] { -0.42, 0.42 }) f.At((x, 1.722, 0), () => f.Grille(1.2, 0.58, 8, CabGrey, CabGrey), yaw: 90, roll: -90);
        f.BothSides(side =>
        {
            f.At((0.42, 1.20, 0.962), () => f.Grille(0.80, 0.42, 9, CabGrey, CabGrey));
            f.Use(make.Second).Face(0.9625, false, (-1.86, 0.86), (-0.1, 0.86), (0.0, 1.0), (-1.86, 1.0));
            f.Use(ChassisGrey).Box((-1.52, 0.66, 0.92), (1.30, 0.74, 1.00), 0.012);
            f.Lens(LampKind.Tail, (-1.925, 1.40, 0.80), 0.12, 0.07, yaw: 180)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-1.925, 1.30, 0.80), 0.12, 0.05, yaw: 180);
        });
        f.Use(BrennarWhite).OnBothSides((-1.10, 1.14, 0.963), make.Type, 0.24);
        f.ExhaustPipe(0.045, 0.08, (0.62, 1.66, -0.60), (0.62, 2.46, -0.60), (0.52, 2.56, -0.60));
        f.Use(CabGrey).Cylinder((0.62, 1.70, -0.60), (0.62, 2.16, -0.60), 0.07, 14);
    }

    /// <summary>Floor with two conveyors, the wall behind it, and the rollers that push the truck.</summary>
    private static void HopperShape(Form f, Make make)
    {
        f.Soiled(0.3).Use(WornSteel).Box((1.02, Floor - 0.05, -HingeOfSide), (HopperFront, Floor, HingeOfSide), 0.006);
        f.Use(BareSteel);
        for (double x = 1.12; x < HopperFront - 0.05; x += 0.14)
            foreach (double z in new[] { -0.30, 0.30 }) f.Box((x, Floor - 0.005, z - 0.24), (x + 0.035, Floor + 0.012, z + 0.24), 0);
        f.Soiled(0);
        f.Use(make.Main).Box((1.00, Floor, -0.98), (HopperRear, 1.50, 0.98), 0.02);
        f.Use(ChassisGrey).Box((HopperFront - 0.02, 0.36, -0.80), (HopperFront + 0.08, Floor - 0.02, 0.80), 0.02)
            .BothSides(() => f.Side(0.36, 0.44, 0.01, (1.05, 0.40), (HopperFront + 0.02, 0.40), (HopperFront + 0.02, 0.56), (1.05, 0.56)));
        f.Use(BareSteel)
            .BothSides(() => f.Cylinder((HopperFront + 0.13, 0.47, 0.14), (HopperFront + 0.13, 0.47, 0.78), 0.075, 16, 0.01));
        f.Use(Rubber).Front(HopperFront - 0.01, HopperFront + 0.02, 0.004, (-0.64, Floor - 0.02), (0.64, Floor - 0.02), (0.64, 0.84),
            (-0.64, 0.84));
    }

    /// <summary>Hinged at its origin, as seen from its right: a steep wall that lies down when the hopper is full.</summary>
    private static void HopperSide(Form f, Make make)
    {
        double half = (HopperFront - HopperRear) / 2 - 0.02;
        f.Soiled(0.2).Use(make.Main).Front(-half, half, 0.006, (-0.01, 0.0), (0.03, 0.0), (0.27, 0.56), (0.30, 0.56), (0.30, 0.60), (0.23,
            0.60));
        foreach (double x in new[] { -half, half - 0.03 })
            f.Front(x, x + 0.03, 0.004, (-0.12, 0.02), (0.02, 0.0), (0.25, 0.57), (0.10, 0.57));
        f.Soiled(0).Use(ChassisGrey);
        for (double x = -half + 0.2; x < half; x += 0.45)
            f.Front(x, x + 0.04, 0.004, (0.03, 0.02), (0.10, 0.08), (0.29, 0.54), (0.26, 0.55));
        f.Use(BareSteel).Cylinder((0.02 - half, 0, 0.01), (half - 0.02, 0, 0.01), 0.022, 10);
    }

    /// <summary>The driver stands above everything and sees both sides of the lane.</summary>
    private static void Platform(Form f, Make make)
    {
        f.Use(CabGrey).Box((-2.02, 1.57, -1.04), (-0.89, 1.625, 1.04), 0.012);
        People.Seat(f, (-1.42, 1.62, -0.42));
        People.Seat(f, (-1.42, 1.62, 0.46));
        f.Use(Plastic).Side(-0.92, 0.92, 0.03, (-1.02, 1.62), (-0.88, 1.62), (-0.88, 2.30), (-0.98, 2.38), (-1.06, 2.26))
            .Tube(0.02, 0.03, (-0.98, 2.28, -0.42), (-1.06, 2.36, -0.42));
        f.Use(make.Second);
        foreach (double z in new[] { -1.0, 1.0 })
            f.Tube(0.018, 0.06, (-2.0, 1.62, z), (-2.0, 2.55, z), (-0.90, 2.55, z), (-0.90, 1.62, z)).Tube(0.014, 0, (-2.0, 2.1, z), (-0.9,
                2.1, z));
        f.Use(CabGrey);
        foreach (double z in new[] { -0.94, 0.94 }) f.Tube(0.032, 0, (-1.96, 1.60, z), (-1.90, 3.26, z)).Tube(0.026, 0, (-0.88, 1.60, z),
            (-0.74, 3.26, z));
        f.Use(make.Main).Side(-1.06, 1.06, 0.05, (-2.12, 3.24), (-0.42, 3.24), (-0.38, 3.29), (-0.52, 3.36), (-2.02, 3.38), (-2.14, 3.30));
        if (make.HasPane)
            f.Use(Glass).Pane((-0.82, 2.40, 0.94), (-0.82, 2.40, -0.94), (-0.75, 3.22, -0.94), (-0.75, 3.22, 0.94));
        f.BothSides(() => f.WorkLamp((-0.42, 3.18, 0.8), 0.13).WorkLamp((-2.08, 3.18, 0.8), 0.13, yaw: 180)
            .Lens(LampKind.Head, (1.07, 1.40, 0.86), 0.14, 0.10));
        f.Beacon((-1.2, 3.36, 0.6));
        f.Use(BrennarWhite).At((-0.395, 3.262, 0), () => f.Letters(make.Maker, 0.07, centred: true), yaw: 90);
    }

    /// <summary>Blades wind round a shaft and spread the asphalt to both sides.</summary>
    private static void AugerShape(Form f)
    {
        f.Use(WornSteel).Cylinder((0, 0, -1.04), (0, 0, 1.04), 0.045, 12);
        for (int i = -9; i <= 9; i++)
        {
            double z = i * 0.11;
            double turn = i * 50 * Math.Sign(i + 0.5);
            f.At((0, 0, z), () => f.Box((-0.155, -0.05, -0.008), (0.155, 0.05, 0.008), 0.003), pitch: turn);
        }
    }

    /// <summary>Its origin lies over the lane's surface, which its plate smooths.</summary>
    private static void ScreedShape(Form f, Make make)
    {
        f.Use(make.Second).Side(-HalfScreed, HalfScreed, 0.02, (-0.16, 0.0), (0.20, 0.0), (0.24, 0.10), (0.24, 0.34), (0.12, 0.42), (-0.16,
            0.42));
        f.Soiled(0.3).Use(BareSteel).Box((-0.16, -0.03, -HalfScreed), (0.20, 0.005, HalfScreed), 0.004).Soiled(0);
        f.Use(make.Main).BothSides(() =>
        {   // the arms by which the tractor tows it, outside of the tracks
            f.Side(1.005, 1.075, 0.012, Contour.Round(0.05, 3, (-0.12, 0.06), (0.30, 0.06), (0.62, 0.34), (2.36, 0.40), (2.36, 0.54),
                (0.54, 0.54), (0.16, 0.40), (-0.12, 0.40)));
            f.Use(BareSteel).Cylinder((2.28, 0.47, 0.96), (2.28, 0.47, 1.09), 0.045, 12);
            f.Use(make.Main);
        });
        f.Use(ChassisGrey).Box((-0.46, 0.40, -1.04), (-0.14, 0.44, 1.04), 0.008);
        f.Use(make.Second).At((-0.163, 0.16, 0), () => f.Letters(make.Maker, 0.14, centred: true), yaw: -90);
    }

    /// <summary>Bolted on for the widest lanes.</summary>
    private static void ScreedEnd(Form f, Make make)
    {
        double length = make.EndPiece;
        f.Use(make.Second).Side(0, length, 0.012, (-0.12, 0.015), (0.10, 0.015), (0.10, 0.32), (-0.12, 0.32));
        f.Soiled(0.3).Use(BareSteel).Box((-0.12, -0.026, 0), (0.10, 0.014, length), 0.004).Soiled(0);
        f.Use(make.Main).Side(length - 0.02, length + 0.01, 0.008, (-0.18, -0.03), (0.60, -0.03), (0.60, 0.16), (0.34, 0.28), (-0.18,
            0.28));
    }

    /// <summary>Slides out behind the screed, and has the plate that keeps the lane's edge.</summary>
    private static void ScreedWing(Form f, Make make)
    {
        f.Use(make.Main).Side(0.02, 1.01, 0.015, (-0.14, 0.01), (0.12, 0.01), (0.12, 0.36), (-0.14, 0.36));
        f.Soiled(0.3).Use(BareSteel).Box((-0.14, -0.028, 0.02), (0.12, 0.012, 1.005), 0.004).Soiled(0);
        f.Use(make.Second).Side(1.0, 1.03, 0.008, (-0.20, -0.03), (0.78, -0.03), (0.78, 0.16), (0.40, 0.30), (-0.20, 0.30));
        f.At((-0.142, 0.16, 0.5), () => f.HazardStripes(0.7, 0.08), yaw: -90);
        f.Use(Plastic).Tube(0.014, 0.04, (-0.04, 0.35, 0.86), (-0.04, 0.72, 0.86)).Box((-0.08, 0.70, 0.76), (0.0, 0.86, 0.94), 0.01);
    }
}
