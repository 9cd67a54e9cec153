using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Low loader semitrailers for machines: 13.2 long, 2.75 wide, deck 0.88 above the road, three axles with twin tyres, 13 t empty, 40 t
/// load. Parts: Chassis > RampLeft, RampRight (fold down about z); Coupling; LandingLegLeft and Right; RampRamLeft and Right follow.
/// </summary>
internal abstract partial class LowLoader : MachineDefinition
{
    private const double Neck = -2.9, Rear = -12.0, Deck = 0.88, HalfWidth = 1.375;

    /// <summary>So long that nothing which hangs low behind a machine touches the ground, and no higher than 4 m when folded.</summary>
    private const float RampStretch = 1.22f;

    /// <summary>Metres by which a deck is solid beyond its end: up to the ramps, so that no wheel falls into a gap before them.</summary>
    internal const double ToRamps = 0.14;

    private static readonly double[] axles = [-8.65, -9.85, -11.05];

    public sealed record Make(string Maker, Finish Main, Finish Second);

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        var (maker, main, second) = Design;
        var model = new Model($"{maker} low loader", coarse);
        Part chassis = model.Add("Chassis");
        Gooseneck(chassis.Form, main, maker);
        Bed(chassis.Form, main, second);
        Semitrailer.Axles(chassis.Form, axles, 0.39, 0.62, 1.1);
        Semitrailer.Kingpin(model, chassis, RoadTractor.PlateHeight);
        Semitrailer.LandingLegs(model, chassis, -2.35, 1.10);
        Semitrailer.AddWheels(model, chassis, axles, 0.39, 0.235, 1.02, twin: true);

        chassis.Form.Solid((-2.3, 1.26, -1.2), (0.9, 1.48, 1.2)).Solid((-3.4, 0.55, -0.6), (-2.5, 1.2, 0.6))
            .Solid((Rear - ToRamps, 0.5, -1.37), (-3.4, Deck, 1.37))
            .Spot("Weight", (-7, 0.8, 0))
            .Area("Deck", (Rear, Deck, -1.3), (-3.5, Deck + 2.6, 1.3)).Spot("CargoArea", (-3.6, Deck + 0.01, 0));
        Form ramp = model.NewForm();
        ramp.Within(Matrix4x4.CreateScale(RampStretch, 1, 1), () => Ramp(ramp, main));
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            Part part = model.Add("Ramp" + side, chassis, (Rear - 0.06, Deck - 0.08, z * 0.93), ramp);
            part.Lift = -82;   // folded up; 15 degrees below the deck's line when down
            model.Ram("RampRam" + side, chassis, (Rear + 0.55, 0.60, z * 0.49), part, (-0.50 * RampStretch, -0.10, z * -0.44), 0.08, 0.78,
                ChassisGrey);
        }
        AddExtras(model);
        return model;
    }

    private static void Gooseneck(Form f, Finish main, string maker)
    {
        f.Use(main).BothSides(() =>
        {
            f.Side(0.40, 0.56, 0.02,
                Contour.Round(0.14, 3, (0.90, 1.24), (0.90, 1.44), (-2.2, 1.48), (-3.0, 1.20), (-3.4, Deck), (-3.4, 0.52), (-2.9, 0.60),
                    (-2.3, 1.14)));
            f.Side(1.18, 1.25, 0.012, (0.86, 1.28), (-2.30, 1.28), (-2.30, 1.48), (0.86, 1.48));
        });
        f.Box((0.82, 1.26, -1.25), (0.92, 1.50, 1.25), 0.02);
        f.Use(WoodPale);
        for (int i = 0; i < 12; i++) f.Box((0.80 - i * 0.255, 1.44, -1.17), (0.55 - i * 0.255, 1.495, 1.17), 0.006);
        f.Use(main).Box((-2.32, 1.40, -1.25), (-2.24, 1.50, 1.25), 0.01);
        f.Use(ChassisGrey).Box((-0.9, 1.10, -0.42), (-2.2, 1.26, 0.42), 0.02);
        f.Use(BrennarWhite).At((-0.75, 1.32, 1.252), () => f.Letters(maker, 0.12, centred: true))
            .At((-0.75, 1.32, -1.252), () => f.Letters(maker, 0.12, centred: true), yaw: 180);
        // straps and chocks
        f.Use(Strap).Box((-1.9, 1.496, -0.9), (-1.5, 1.62, -0.5), 0.05).Use(WoodPale).Box((0.1, 1.495, 0.3), (0.62, 1.68, 0.9), 0.01);
    }

    private static void Bed(Form f, Finish main, Finish second)
    {
        f.Use(main).BothSides(side =>
        {
            f.Side(0.40, 0.56, 0.015, (Neck - 0.3, 0.50), (-8.0, 0.50), (-8.3, 0.62), (Rear, 0.62), (Rear, Deck - 0.03),
                (Neck - 0.3, Deck - 0.03));
            f.Side(HalfWidth - 0.06, HalfWidth, 0.012, (Neck - 0.42, 0.68), (Rear, 0.68), (Rear, Deck), (Neck - 0.42, Deck));
            f.Use(ChassisGrey);
            for (int i = 0; i < 8; i++)
            {   // lashing rings
                double x = -3.9 - i * 1.0;
                f.Use(BareSteel)
                    .Lathe((x, 0.78, HalfWidth), (x, 0.78, HalfWidth + 0.02), 12, (0, 0.045), (0.02, 0.045), (0.02, 0.022), (0, 0.022));
            }
            f.Use(IndicatorLamp);
            foreach (double x in new[] { -4.4, -6.4, -8.4, -10.4 }) f.Box((x, 0.72, HalfWidth), (x + 0.09, 0.765, HalfWidth + 0.012), 0);
            RoadTruck.RearLamps(f, Rear - 0.08, 0.58, 0.98, side);
            f.Use(second).At((Rear - 0.085, 0.66, 1.20), () => f.HazardStripes(0.24, 0.20), yaw: -90);
            f.Use(Rubber).Side(0.72, 1.34, 0.004, Contour.Sheet(0.015, (Rear - 0.02, 0.18), (Rear + 0.02, 0.50)));
        });
        f.Use(ChassisGrey).Box((Rear - 0.08, 0.48, -1.36), (Rear, 0.66, 1.36), 0.015)
            .Box((Rear - 0.02, 0.66, -1.36), (Rear + 0.04, Deck - 0.005, 1.36), 0.012);
        for (double x = Neck - 0.7; x > Rear; x -= 0.8) f.Use(main).Box((x - 0.04, 0.68, -1.32), (x + 0.04, Deck - 0.05, 1.32), 0.01);
        // Planks between the axles' steel covers
        f.Use(WoodPale);
        for (int i = 0; i < 19; i++) f.Box((-3.42 - i * 0.256, Deck - 0.055, -1.31), (-3.67 - i * 0.256, Deck, 1.31), 0.006);
        f.Use(TrackSteel).Box((-8.30, Deck - 0.03, -1.31), (Rear + 0.04, Deck, 1.31), 0.006);
        for (int i = 0; i < 12 && !f.Coarse; i++) f.Box((-8.45 - i * 0.29, Deck, -1.25), (-8.47 - i * 0.29, Deck + 0.012, 1.25), 0);
    }

    /// <summary>Two beams with treads; hinged at its origin and built lying behind the deck.</summary>
    internal static void Ramp(Form f, Finish main)
    {
        // Its end is thin, so that small wheels roll onto it.
        f.Solid((-2.2, -0.073, -0.42), (-0.05, 0.073, 0.42)).Solid((-2.55, -0.073, -0.42), (-2.2, 0, 0.42));
        f.Use(main)
            .BothSides(() => f.Side(0.34, 0.42, 0.012, (0.02, -0.10), (0.02, 0.06), (-0.15, 0.08), (-2.45, 0.06), (-2.62, -0.02),
                (-2.5, -0.06), (-0.5, -0.14)));
        f.Use(BareSteel).Cylinder((0, 0, -0.46), (0, 0, 0.46), 0.035, 12);
        for (int i = 0; i < 13; i++)
        {
            double x = -0.18 - i * 0.185;
            f.Use(TrackSteel).Side(-0.36, 0.36, 0.004, (x - 0.045, 0.03), (x + 0.045, 0.03), (x + 0.03, 0.085), (x - 0.03, 0.085));
        }
        f.Use(main).Cylinder((-0.50, -0.10, -0.46), (-0.50, -0.10, 0.46), 0.03, 10);
    }
}
