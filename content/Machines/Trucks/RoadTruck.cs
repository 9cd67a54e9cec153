using Kr.Content.Modelling;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Cab-over road trucks of 2.5 m: the cab, the frame with its axles, and what every body needs. x = 0 is the front axle.
/// Parts of every truck: Chassis; Cab > Driver; wheels WheelFrontLeft, WheelFrontRight, WheelRearLeft1 and so on from front to back.
/// </summary>
public static class RoadTruck
{
    public const double WheelRadius = 0.52, TyreWidth = 0.315, FrameTop = 1.02;

    /// <param name="Axles">Places of the other axles behind the first, as negative numbers.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, double[] Axles, double FrameEnd)
    {
        /// <summary>How many of the other axles steer with the first. They stand close behind it.</summary>
        public int Steered { get; init; }

        /// <summary>The last axle that steers.</summary>
        public double LastSteered => Steered == 0 ? 0 : Axles[Steered - 1];

        /// <summary>The first that doesn't.</summary>
        public double FirstRear => Axles[Steered];
    }

    /// <summary>Frame, cab, tanks and wheels; bodies add what they carry.</summary>
    public static Model Build(Make make, bool coarse)
    {
        var model = new Model($"{make.Maker} {make.Type}", coarse);
        Part chassis = model.Add("Chassis");
        Frame(chassis.Form, make);
        Tanks(chassis.Form, make);
        Part cab = model.Add("Cab", chassis, (1.28, 0.92, 0));
        CabShell(cab.Form, make);
        CabFront(cab.Form, make);
        CabOutfit(cab.Form, make);
        model.AddDriver(cab, (-0.98, 0.42, -0.56));
        model.AddSteeringWheel(cab, (-0.52, 1.10, -0.56), 32);

        AddWheels(model, chassis, make);
        // The frame behind the cab is low and narrow, so that a trailer's neck can tilt over it.
        chassis.Form.Solid((-0.78, 0.55, -1.24), (1.4, 3.6, 1.24)).Solid((make.FrameEnd + 0.05, 0.5, -1.2), (-0.78, 0.95, 1.2));
        return model;
    }

    /// <summary>WheelFrontLeft, WheelFrontRight, WheelRearLeft1 and so on from front to back.</summary>
    internal static void AddWheels(Model model, Part chassis, Make make)
    {
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            bool left = z < 0;
            Form front = model.NewForm().RoadWheel(WheelRadius, TyreWidth, Aluminium, left: left);
            Form rear = model.NewForm().RoadWheel(WheelRadius, TyreWidth - 0.02, Aluminium, twin: true, left);
            model.Add("WheelFront" + side, chassis, (0, WheelRadius, z * 1.03), front, spins: true);
            for (int i = 0; i < make.Axles.Length; i++)
            {
                bool isSteered = i < make.Steered;
                model.Add($"WheelRear{side}{i + 1}", chassis, (make.Axles[i], WheelRadius, z * (isSteered ? 1.03 : 0.93)),
                    isSteered ? front : rear, spins: true);
            }
        }
    }

    internal static void Frame(Form f, Make make)
    {
        f.Use(ChassisGrey).BothSides(side =>
        {
            f.Side(0.37, 0.43, 0.01, (make.FrameEnd, 0.74), (1.0, 0.74), (1.0, FrameTop), (make.FrameEnd, FrameTop));
            f.Side(0.44, 0.52, 0.012, Contour.Sheet(0.05, (-0.75, 0.74), (-0.35, 0.62), (0.35, 0.62), (0.75, 0.74)));   // leaf springs
            foreach (double x in make.Axles)
            {   // air bags on their carriers
                f.Use(Rubber).Lathe((x - 0.36, 0.50, 0.52), (x - 0.36, 0.78, 0.52), 16, (0, 0.08), (0.02, 0.13), (0.12, 0.15), (0.16, 0.12),
                    (0.20, 0.15), (0.28, 0.09));
                f.Use(ChassisGrey).Side(0.44, 0.56, 0.012, Contour.Sheet(0.06, (x - 0.44, 0.49), (x, 0.46), (x + 0.55, 0.66)));
            }
            f.Use(make.Second).Box((make.FrameEnd - 0.03, 0.78, 0.55), (make.FrameEnd, 0.90, 1.12), 0.01);
            RearLamps(f, make.FrameEnd - 0.03, 0.84, 0.83, side);
        });
        f.Use(ChassisGrey).Box((-0.07, 0.40, -0.88), (0.07, 0.56, 0.88), 0.03)
            .Box((make.FrameEnd - 0.01, 0.76, -1.15), (make.FrameEnd + 0.05, 0.92, 1.15), 0.015);
        foreach (double x in make.Axles)
            f.Cylinder((x, WheelRadius, -0.75), (x, WheelRadius, 0.75), 0.09, 16)
                .Lathe((x, WheelRadius, -0.24), (x, WheelRadius, 0.24), 18, (0, 0.1), (0.06, 0.22), (0.24, 0.27),
                    (0.42, 0.22), (0.48, 0.1));
        // shaft; engine and gearbox
        f.Tube(0.05, 0, (-0.4, 0.82, 0), (make.FirstRear + 0.2, 0.62, 0)).Box((0.5, 0.46, -0.32), (-0.9, 0.98, 0.32), 0.06);
        for (double x = make.FrameEnd + 0.6; x < -0.8; x += 0.95) f.Box((x - 0.03, 0.80, -0.38), (x + 0.03, 0.98, 0.38), 0.01);
    }

    /// <summary>Brake, tail, indicator and backup lamp in a row, `z` its middle.</summary>
    public static void RearLamps(Form f, double x, double y, double z, int side) =>
        f.Lens(LampKind.Tail, (x, y, z + 0.20), 0.12, 0.09, yaw: 180).Lens(LampKind.Brake, (x, y, z + 0.07), 0.12, 0.09, yaw: 180)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (x, y, z - 0.06), 0.12, 0.09, yaw: 180)
            .Lens(LampKind.Backup, (x, y, z - 0.19), 0.12, 0.09, yaw: 180);

    private static void Tanks(Form f, Make make)
    {
        double end = make.Axles[0] + 0.62, start = -0.72;
        f.Use(Aluminium).Front(start, end, 0.09, (0.62, 0.42), (1.18, 0.42), (1.18, 0.98), (0.62, 0.98));
        foreach (double t in new[] { 0.25, 0.75 })
            f.Use(ChassisGrey).Front(start + (end - start) * t - 0.03, start + (end - start) * t + 0.03, 0.02, (0.60, 0.40), (1.195, 0.40),
                (1.195, 1.0), (0.60, 1.0));
        f.Use(Plastic).Cylinder((start - 0.2, 0.97, 0.9), (start - 0.2, 1.03, 0.9), 0.06, 14);
        f.Use(ChassisGrey).Front(start, start - 0.62, 0.04, (-0.60, 0.44), (-1.16, 0.44), (-1.16, 0.96), (-0.60, 0.96))
            .Front(start - 0.68, end, 0.03, (-0.60, 0.48), (-1.12, 0.48), (-1.12, 0.90), (-0.60, 0.90));
        f.Use(make.Second).BothSides(() =>
        {
            foreach (double x in new[] { start - 0.15, (start + end) / 2, end + 0.15 })
                f.Box((x - 0.03, 0.80, 0.40), (x + 0.03, 0.88, 0.66), 0.01);
            f.Side(0.84, 1.22, 0.006, Contour.Sheet(0.025, Contour.Arc(0, WheelRadius, 0.66, 10, 100, 8)));   // behind the front wheel
            foreach (double x in make.Axles) f.Side(0.66, 1.24, 0.006, Contour.Sheet(0.025, Contour.Arc(x, WheelRadius, 0.62, 38, 142, 9)));
        });
    }

    // The cab's origin is the hinge low in front; its floor lies 0.42 above, its back at x = -2.05.

    private static void CabShell(Form f, Make make)
    {
        Finish paint = make.Main;
        // Lower half: doors, wheel arch, back wall
        f.Use(CabGrey).Box((-2.02, 0.34, -1.12), (-0.06, 0.44, 1.12), 0.02);
        f.Use(paint).BothSides(() =>
        {
            f.Side(1.13, 1.24, 0.035, (-2.05, 0.34), (-1.92, 0.34), (-1.78, 0.22), (-0.74, 0.22), (-0.62, 0.04), (-0.02, 0.04),
                (0.04, 0.40), (0.03, 1.16), (-2.05, 1.16));
            f.Side(1.13, 1.235, 0.03, (-2.05, 1.14), (-1.26, 1.14), (-1.26, 2.02), (-2.05, 2.02));   // sleeper wall
            f.Use(Plastic).Tube(0.006, 0, (-1.24, 0.26, 1.243), (-1.24, 1.98, 1.243))
                .Tube(0.006, 0, (-0.10, 0.10, 1.243), (-0.10, 1.10, 1.243))
                .Box((-1.16, 0.98, 1.23), (-0.98, 1.03, 1.262), 0.008);
        });
        f.Use(paint).Box((-2.08, 0.34, -1.20), (-2.0, 2.05, 1.20), 0.03);
        Cab.Greenhouse(f, -1.24, 1.24, 1.14, -1.30, paint, (-1.34, 1.10), (0.00, 1.10), (-0.26, 2.10), (-1.34, 2.10));
        // High roof
        f.Use(paint).Side(-1.20, 1.20, 0.12, (-2.06, 1.98), (-0.20, 2.02), (-0.24, 2.22), (-0.62, 2.62), (-1.20, 2.74), (-2.06, 2.74));
        f.Use(make.Second).At((-1.34, 2.26, 1.203), () => f.Letters(make.Maker, 0.17, centred: true))
            .At((-1.34, 2.26, -1.203), () => f.Letters(make.Maker, 0.17, centred: true), yaw: 180);
        People.Seat(f, (-0.98, 0.42, -0.56));
        People.Seat(f, (-0.98, 0.42, 0.56));
        f.Use(Plastic).Side(-1.12, 1.12, 0.05, (-0.42, 0.44), (-0.06, 0.44), (-0.02, 1.13), (-0.34, 1.15), (-0.46, 0.96));   // dashboard
        f.Use(Seat).Box((-1.96, 0.8, -1.0), (-1.36, 0.98, 1.0), 0.05);   // bunk
    }

    /// <summary>Below the windscreen: the face of the maker, bumper with lamps, steps.</summary>
    private static void CabFront(Form f, Make make)
    {
        Finish paint = make.Main, dark = Plastic;
        f.Use(paint).Side(-1.22, 1.22, 0.06, (-0.08, 0.02), (0.06, 0.02), (0.10, 0.40), (0.06, 1.14), (-0.10, 1.16));
        f.Use(dark)
            .At((0.098, 0.52, 0), () => f.Front(-0.02, 0.012, 0.012, (-0.86, -0.40), (0.86, -0.40), (0.98, 0.38), (-0.98, 0.38)), pitch: 3);
        foreach (double y in new[] { 0.24, 0.42, 0.60 })
            f.At((0.114, y, 0), () => f.Grille(1.62 + (y - 0.24) * 0.3, 0.145, 4, dark, CabGrey), yaw: 90, roll: 0);
        f.Use(Chrome).At((0.118, 0.76, 0), () => f.Letters(make.Maker, 0.115, centred: true), yaw: 90);
        // Bumper
        f.Use(dark).Top(-0.56, -0.02, 0.05, (-0.52, -1.25), (-0.10, -1.25), (0.10, -1.06), (0.14, -0.6), (0.14, 0.6), (0.10, 1.06),
            (-0.10, 1.25), (-0.52, 1.25))
            .Side(-1.0, 1.0, 0.02, (-0.5, -0.60), (0.02, -0.60), (0.10, -0.52), (-0.5, -0.52));
        f.Use(paint).Top(-0.10, 0.04, 0.03, (-0.10, -1.24), (0.11, -1.05), (0.15, -0.6), (0.15, 0.6), (0.11, 1.05), (-0.10, 1.24));
        f.Use(BrennarWhite).Box((0.13, -0.48, -0.27), (0.146, -0.37, 0.27), 0.003);   // number plate
        f.Use(OstrinBlack).At((0.148, -0.462, 0), () => f.Letters(make.Type + " 407", 0.08, slant: 0, centred: true), yaw: 90);
        f.BothSides(side =>
        {
            f.Use(OstrinBlack).At((0.10, -0.24, 0.86),
                () => f.Front(-0.02, 0.022, 0.012, (-0.26, -0.09), (0.24, -0.09), (0.28, 0.09), (-0.26, 0.09)), yaw: -12);
            f.Lens(LampKind.Head, (0.133, -0.24, 0.76), 0.20, 0.13, yaw: -12)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (0.09, -0.24, 0.99), 0.13, 0.13, yaw: -16);
            f.Use(dark).Side(1.14, 1.24, 0.02, (-0.62, -0.56), (-0.50, -0.56), (-0.50, 0.06), (-0.62, 0.06));
            foreach (double y in new[] { -0.44, -0.14 }) f.Use(CabGrey).Box((-0.58, y, 1.02), (-0.12, y + 0.03, 1.255), 0.006);
        });
    }

    /// <summary>Visor, mirrors, wipers, lamps and horns on the roof.</summary>
    private static void CabOutfit(Form f, Make make)
    {
        f.Use(Plastic).At((-0.10, 2.06, 0), () => f.Box((0, -0.012, -1.10), (0.30, 0.012, 1.10), 0.004), pitch: -28);
        foreach (double z in new[] { -0.55, 0.35 })
            f.Use(Plastic).Tube(0.010, 0, (0.06, 1.17, z), (0.045, 1.21, z + 0.40))
                .Tube(0.012, 0, (0.035, 1.22, z + 0.02), (0.03, 1.24, z + 0.74));
        f.BothSides(() =>
        {
            f.Use(Plastic).Tube(0.018, 0.06, (-0.10, 2.00, 1.20), (0.08, 2.02, 1.44), (0.08, 1.25, 1.44), (-0.04, 1.22, 1.22));
            f.Box((0.02, 1.50, 1.33), (0.12, 1.96, 1.55), 0.035).Box((0.02, 1.24, 1.33), (0.12, 1.46, 1.55), 0.03);
            f.Use(MirrorGlass).Pane((0.019, 1.52, 1.35), (0.019, 1.52, 1.53), (0.019, 1.94, 1.53), (0.019, 1.94, 1.35));
            f.RoundLens(LampKind.Work, (-0.52, 2.54, 0.46), 0.075, pitch: 30)
                .RoundLens(LampKind.Work, (-0.52, 2.54, 0.78), 0.075, pitch: 30);
            // grab rail
            f.Use(CabGrey).Tube(0.02, 0.05, (-1.30, 0.50, 1.25), (-1.30, 0.50, 1.29), (-1.30, 1.60, 1.29), (-1.30, 1.60, 1.25));
        });
        f.Beacon((-1.55, 2.73, 0.70));
        f.Beacon((-1.55, 2.73, -0.70));
        f.Use(Exhaust).Cylinder((-2.24, 0.36, 0.86), (-2.24, 2.5, 0.86), 0.075, 16, 0.01)
            .ExhaustPipe(0.06, 0.08, (-2.24, 2.46, 0.86), (-2.24, 2.72, 0.86), (-2.36, 2.80, 0.86));
        f.Use(CabGrey).Box((-2.30, 0.30, 0.70), (-2.06, 0.42, 0.96), 0.02).Box((-2.30, 1.9, 0.78), (-2.06, 1.95, 0.94), 0.01);
        f.Use(Plastic).Box((-2.30, 0.60, -1.0), (-2.08, 2.40, -0.68), 0.05);   // air intake
    }
}
