/*
 * Builds the shape and the solids of a heavy loader with eight axles. BuildModel makes the Chassis
 * part first, and Gooseneck, Bed and Edges draw into its form; Semitrailer adds axles, kingpin,
 * landing legs and wheels, and AddRamps hangs both ramps at the rear. Lengths are measured from
 * the kingpin at x = 0, with the rear at negative x. BuildTemplate finds parts by names such as
 * Chassis, RampLeft and Wheel*1, so a part renamed here must be renamed there too.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Semitrailers for whatever is too heavy or too wide for others: 22 long, 3.6 wide, with eight axles that steer. Parts: Chassis >
/// RampLeft,
/// RampRight (fold down about z); Coupling; LandingLegLeft and Right; RampRamLeft and Right follow.
/// </summary>
internal abstract partial class HeavyLoader : MachineDefinition
{
    private const double Neck = -2.70, Rear = -21.05, Deck = 0.86, Half = 1.8, WheelRadius = 0.37;

    /// <summary>
    /// Eight axles put the last at -10.15 - 7 * 1.34 = -19.53, which leaves 1.52 of bed behind it.
    /// </summary>
    private const double FirstAxle = -10.15, Apart = 1.34;

    /// <summary>Longer and wider than those of smaller trailers.</summary>
    private const float RampLength = 1.25f, RampWidth = 1.7f;

    /// <summary>
    /// From the trailer's middle to a ramp's. The solid of LowLoader.Ramp is 0.42 to each side, or
    /// 0.714 after scaling by RampWidth, so its outer edge lies at 1.794, just within Half.
    /// </summary>
    private const double RampAside = 1.08;

    /// <summary>
    /// Front to rear. Wheels are numbered from 1 in this order, and the rig's AddWheels counts the
    /// same array, so model and rig agree on how many there are.
    /// </summary>
    private static readonly double[] axles = [.. Enumerable.Range(0, 8).Select(static i => FirstAxle - i * Apart)];

    public sealed record Make(string Maker, Finish Main, Finish Second);

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} heavy loader", coarse);
        Part chassis = model.Add("Chassis");
        Gooseneck(chassis.Form, make);
        Bed(chassis.Form, make);
        Edges(chassis.Form, make);
        Semitrailer.Axles(chassis.Form, axles, WheelRadius, 0.64, 1.2);
        Semitrailer.Kingpin(model, chassis, RoadTractor.PlateHeight);
        Semitrailer.LandingLegs(model, chassis, -2.05, 1.10);
        Semitrailer.AddWheels(model, chassis, axles, WheelRadius, 0.44, 1.26, twin: false);
        // The bed's solid runs on past Rear to -21.19, beyond the ramps' hinges at -21.11, so that
        // no wheel drops in between.
        chassis.Form.Solid((-2.2, 1.26, -1.2), (0.9, 1.50, 1.2))
            .Solid((Rear - LowLoader.ToRamps, 0.5, -Half), (Neck - 0.1, Deck, Half))
            .Spot("Weight", (-11, 0.7, 0)).Area("Deck", (Rear, Deck, -Half), (Neck - 0.15, Deck + 2.6, Half))
            .Spot("CargoArea", (Neck - 0.12, Deck + 0.01, 0));
        AddRamps(model, chassis, make);
        AddExtras(model);
        return model;
    }

    private static void AddRamps(Model model, Part chassis, Make make)
    {
        // Both ramps share this one form, so whatever is drawn into it must suit either side.
        Form ramp = model.NewForm();
        ramp.Within(Matrix4x4.CreateScale(RampLength, 1, RampWidth), () => LowLoader.Ramp(ramp, make.Second));
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            Part part = model.Add("Ramp" + side, chassis, (Rear - 0.06, Deck - 0.08, z * RampAside), ramp);
            // Folded up. LowLoader.AddRamp gives Tips the same -82 as one end of the ramp's
            // travel, so change both together.
            part.Lift = -82;
            // The ram's end on the ramp is given outside the scaled block and so multiplies by
            // RampLength itself: -0.50 * 1.25 = -0.625, where the ramp's scaled cross pin sits.
            model.Ram("RampRam" + side, chassis, (Rear + 0.55, 0.60, z * 0.40), part, (-0.50 * RampLength, -0.10, z * -0.72), 0.10, 0.78,
                ChassisGrey);
        }
    }

    /// <summary>Lifts the bed with two cylinders; spare wheels and chains lie on it.</summary>
    private static void Gooseneck(Form f, Make make)
    {
        f.Use(make.Main).BothSides(() =>
        {
            f.Side(0.42, 0.62, 0.025,
                Contour.Round(0.12, 3, (0.92, 1.24), (0.92, 1.50), (-2.0, 1.56), (-2.62, 1.24), (Neck - 0.2, Deck), (Neck - 0.2, 0.48),
                (-2.5, 0.56),
                    (-2.0, 1.12)));
            f.Side(1.16, 1.25, 0.015, (0.88, 1.28), (-2.10, 1.28), (-2.10, 1.52), (0.88, 1.52));
            f.Use(ChassisGrey).Cylinder((-1.0, 1.60, 0.52), (-2.35, 1.42, 0.52), 0.10, 18, 0.012).Use(Chrome)
                .Cylinder((-2.30, 1.427, 0.52), (-2.62, 1.385, 0.52), 0.055, 14, 0.004);
            f.Use(make.Main).Box((-1.08, 1.50, 0.40), (-0.90, 1.72, 0.64), 0.03).Box((-2.68, 1.18, 0.40), (-2.56, 1.46, 0.64), 0.03);
        });
        f.Use(make.Main).Box((0.82, 1.26, -1.25), (0.94, 1.53, 1.25), 0.02).Box((-2.14, 1.30, -1.25), (-2.04, 1.53, 1.25), 0.012);
        f.Use(TrackSteel).Box((-2.06, 1.44, -1.17), (0.84, 1.50, 1.17), 0.006);
        // Set once for each side, the second turned by 180 degrees, since a mirrored name would
        // read backwards.
        f.Use(BrennarWhite).At((-0.62, 1.33, 1.252), () => f.Letters(make.Maker, 0.14, centred: true))
            .At((-0.62, 1.33, -1.252), () => f.Letters(make.Maker, 0.14, centred: true), yaw: 180);
        // The spare wheels lie flat with their centres 0.78 apart, which leaves 0.04 between two
        // of radius 0.37.
        foreach (double x in new[] { 0.32, -0.46 })
            f.At((x, 1.62, -0.02), () => f.RoadWheel(WheelRadius, 0.235, BrennarWhite), roll: -90);
        f.Use(ChassisGrey).Box((-1.95, 1.496, -0.36), (-1.2, 1.86, 0.36), 0.04); // its own pump for the cylinders
        f.At((-1.57, 1.862, 0), () => f.Grille(0.56, 0.5, 6, ChassisGrey, CabGrey), roll: -90);
    }

    private static void Bed(Form f, Make make)
    {
        f.Use(make.Main).BothSides(() => f.Side(0.44, 0.62, 0.015, (Neck - 0.16, 0.46), (-9.0, 0.46), (-9.5, 0.62), (Rear, 0.62),
            (Rear, Deck - 0.03), (Neck - 0.16, Deck - 0.03)));
        for (double x = Neck - 0.55; x > Rear + 0.1; x -= 0.90)
            f.Use(make.Main).Box((x - 0.05, 0.66, -Half + 0.06), (x + 0.05, Deck - 0.05, Half - 0.06), 0.012);
        f.Use(WoodPale);
        // Here, at -9.43, wood gives way to steel. The first wheel reaches forward to -9.78, so
        // all wheels turn below the thinner steel.
        double end = FirstAxle + 0.72;
        // Planks of 0.25 with gaps of 0.008. The test looks at a plank's far edge, so none runs
        // into the steel: 25 fit, and the last ends at -9.342.
        for (double x = Neck - 0.20; x - 0.25 > end; x -= 0.258) f.Box((x - 0.25, Deck - 0.055, -Half + 0.07), (x, Deck, Half - 0.07),
            0.006);
        f.Use(TrackSteel).Box((Rear + 0.02, Deck - 0.03, -Half + 0.07), (end - 0.02, Deck, Half - 0.07), 0.006);
        for (double x = end - 0.25; x > Rear + 0.1 && !f.Coarse; x -= 0.34)
            f.BothSides(() => f.Box((x - 0.02, Deck, 0.46), (x, Deck + 0.012, Half - 0.12), 0));
        f.Use(ChassisGrey).Box((Rear - 0.08, 0.46, -Half), (Rear, 0.66, Half), 0.015)
            .Box((Rear - 0.02, 0.665, -Half + 0.01),
                (Rear + 0.04, Deck - 0.005, Half - 0.01), 0.012);
    }

    /// <summary>Along both sides: rings for chains, lamps, and boards that warn of its width.</summary>
    private static void Edges(Form f, Make make) => f.BothSides(side =>
    {
        f.Use(make.Main).Side(Half - 0.07, Half, 0.012, (Neck - 0.18, 0.66), (Rear, 0.66), (Rear, Deck + 0.004),
            (Neck - 0.18, Deck + 0.004));
        f.Use(BareSteel);
        for (double x = Neck - 0.8; x > Rear + 0.5; x -= 1.30)
            f.Lathe((x, 0.77, Half), (x, 0.77, Half + 0.022), 12, (0, 0.05), (0.022, 0.05), (0.022, 0.026), (0, 0.026));
        f.Use(IndicatorLamp);
        for (double x = Neck - 1.4; x > Rear + 0.5; x -= 2.60) f.Box((x, 0.71, Half), (x + 0.10, 0.755, Half + 0.012), 0);
        f.Use(make.Main);
        // Mudguards. Their arc peaks at 0.37 + 0.46 = 0.83, level with the underside of the steel
        // at Deck - 0.03; a larger radius would cut into it.
        foreach (double x in axles) f.Side(0.94, Half - 0.08, 0.006, Contour.Sheet(0.02, Contour.Arc(x, WheelRadius, 0.46, 50, 130, 6)));
        RoadTruck.RearLamps(f, Rear - 0.08, 0.56, 1.30, side);
        f.At((Rear - 0.085, 0.50, 1.62), () => f.HazardStripes(0.32, 0.15), yaw: -90);
        // The boards stand before the neck: at the ramps they would be in the way of wide tracks.
        const double Boards = Neck - 0.335;
        f.Use(ChassisGrey).Box((Boards + 0.06, Deck - 0.02, Half - 0.12), (Boards + 0.12, 1.62, Half - 0.06), 0.008);
        // The board reaches 0.10 beyond the bed's side, to 1.90, while its post stays within Half.
        f.Use(BrennarWhite).Box((Boards + 0.03, 1.20, Half - 0.30), (Boards + 0.06, 1.62, Half + 0.10), 0.006);
        f.At((Boards + 0.028, 1.21, Half - 0.10), () => f.HazardStripes(0.38, 0.40), yaw: -90);
        f.Beacon((Boards + 0.09, 1.61, Half - 0.09));
        f.Use(Rubber).Side(0.90, Half - 0.04, 0.004, Contour.Sheet(0.015, (Rear - 0.02, 0.16), (Rear + 0.02, 0.48)));
    });
}
