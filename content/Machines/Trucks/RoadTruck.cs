using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What road trucks of 2.5 m have in common: the frame with its axles, tanks and wheels. x = 0 is the front axle.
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

        /// <summary>The front axle is driven, too, and all tyres have lugs.</summary>
        public bool PullsWithAll { get; init; }

        /// <summary>In front and behind. There is little room beside a long name.</summary>
        public string NumberPlate => Type + (Type.Length > 4 ? " 1" : " 52");

        /// <summary>The last axle that steers.</summary>
        public double LastSteered => Steered == 0 ? 0 : Axles[Steered - 1];

        /// <summary>The first that doesn't.</summary>
        public double FirstRear => Axles[Steered];
    }

    /// <summary>WheelFrontLeft, WheelFrontRight, WheelRearLeft1 and so on from front to back.</summary>
    internal static void AddWheels(Model model, Part chassis, Make make)
    {
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            bool left = z < 0;
            Form front = model.NewForm().RoadWheel(WheelRadius, TyreWidth, Aluminium, left: left);
            Form rear = model.NewForm().RoadWheel(WheelRadius, TyreWidth - 0.02, Aluminium, twin: true, left);
            if (make.PullsWithAll)
            {
                front.RoadLugs(WheelRadius, TyreWidth, twin: false);
                rear.RoadLugs(WheelRadius, TyreWidth - 0.02, twin: true);
            }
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
        foreach (double x in make.PullsWithAll ? [0, .. make.Axles] : make.Axles)
            f.Cylinder((x, WheelRadius, -0.75), (x, WheelRadius, 0.75), 0.09, 16)
                .Lathe((x, WheelRadius, -0.24), (x, WheelRadius, 0.24), 18, (0, 0.1), (0.06, 0.22), (0.24, 0.27),
                    (0.42, 0.22), (0.48, 0.1));
        // shaft; engine and gearbox
        f.Tube(0.05, 0, (-0.4, 0.82, 0), (make.FirstRear + 0.2, 0.62, 0)).Box((0.5, 0.46, -0.32), (-0.9, 0.98, 0.32), 0.06);
        for (double x = make.FrameEnd + 0.6; x < -0.8; x += 0.95) f.Box((x - 0.03, 0.80, -0.38), (x + 0.03, 0.98, 0.38), 0.01);
        RearPlate(f, make);
    }

    /// <summary>On the last cross member, between the lamps.</summary>
    private static void RearPlate(Form f, Make make)
    {
        const double Wide = 0.52, High = 0.115, Middle = 0.84;
        f.Use(BrennarWhite.On(SurfaceKind.Plastic))
            .Box((make.FrameEnd - 0.018, Middle - High / 2, -Wide / 2), (make.FrameEnd - 0.008, Middle + High / 2, Wide / 2), 0.003);
        f.Use(OstrinBlack.On(SurfaceKind.Plastic)).At((make.FrameEnd - 0.0195, Middle - 0.0375, 0),
            () => f.Letters(make.NumberPlate, 0.075, slant: 0, centred: true), yaw: -90);
    }

    /// <summary>Brake, tail, indicator and backup lamp in a row, `z` its middle.</summary>
    public static void RearLamps(Form f, double x, double y, double z, int side) =>
        f.Lens(LampKind.Tail, (x, y, z + 0.20), 0.12, 0.09, yaw: 180).Lens(LampKind.Brake, (x, y, z + 0.07), 0.12, 0.09, yaw: 180)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (x, y, z - 0.06), 0.12, 0.09, yaw: 180)
            .Lens(LampKind.Backup, (x, y, z - 0.19), 0.12, 0.09, yaw: 180);

    /// <summary>Of trucks whose tanks lie before their first rear axle.</summary>
    internal static void Tanks(Form f, Make make)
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
}
