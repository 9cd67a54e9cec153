using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>Tractors for semitrailers: what they carry is a fifth wheel. Part Coupling is its middle.</summary>
internal abstract partial class RoadTractor : WorkTruck
{
    public const double PlateHeight = 1.22;

    protected override (double Back, double Top) CabSpace => (-0.78, 3.6);

    // So low and narrow that a trailer's neck can tilt over it.
    protected override double FrameSpace => 0.95;

    protected override double MiddleOfView => Design.Steered > 0 ? 0.34 : 0.18;

    /// <summary>Between the middle of the axles that steer and that of the others, where both lie in their usual share.</summary>
    protected override double WeightAt
    {
        get
        {
            const double OnFront = 0.65;
            double front = Design.Axles.Take(Design.Steered).Sum() / (Design.Steered + 1);
            return RearMiddle + OnFront * (front - RearMiddle);
        }
    }

    /// <summary>The back of the cab, or of what stands behind it.</summary>
    protected virtual double FreeFrom => -0.86;

    private double RearMiddle => Design.Axles.Skip(Design.Steered).Average();

    protected override void AddSides(Form f)
    {
        if (Design.Steered > 0) base.AddSides(f);
        else RoadTruck.Tanks(f, Design);
    }

    protected override void AddBody(Model model, Part chassis)
    {
        double middle = RearMiddle + 0.12;
        Form f = chassis.Form;
        f.Use(ChassisGrey).Box((middle - 0.62, RoadTruck.FrameTop - 0.01, -0.44), (middle + 0.62, RoadTruck.FrameTop + 0.03, 0.44), 0.006);
        f.BothSides(() =>
            f.Side(0.28, 0.40, 0.02, (middle - 0.26, 1.04), (middle + 0.26, 1.04), (middle + 0.12, 1.19), (middle - 0.12, 1.19)));
        FifthWheel(f, middle);
        f.Use(CabGrey).Box((FreeFrom - 0.46, 1.03, -0.55), (FreeFrom, 1.06, 0.55), 0.006);   // catwalk
        AddHoses(f, FreeFrom - 0.06, middle + 0.5);
        model.Add("Coupling", chassis, (middle, PlateHeight, 0));
    }

    /// <summary>Air and current for the trailer, from a post on the catwalk.</summary>
    private static void AddHoses(Form f, double post, double end)
    {
        const double Top = 1.9;
        f.Cylinder((post, 1.05, 0), (post, Top, 0), 0.022, 10)
            .Box((post - 0.025, Top - 0.03, -0.28), (post + 0.025, Top + 0.03, 0.28), 0.006);
        f.Use(Rubber);
        foreach (double z in new[] { -0.24, 0, 0.24 }) f.Hose((post, Top, z), (end, 1.12, z * 0.6), 0.016, 0.34);
    }

    /// <summary>A round plate with the slot that takes the kingpin from behind.</summary>
    private static void FifthWheel(Form f, double x)
    {
        Flat[] plate = [(x - 0.50, -0.36), (x - 0.42, -0.10), (x - 0.05, -0.055), (x + 0.02, 0), (x - 0.05, 0.055), (x - 0.42, 0.10),
            (x - 0.50, 0.36), .. Contour.Arc(x, 0, 0.47, 125, -125, 16)];
        f.Soiled(0.3).Use(TrackSteel).Top(PlateHeight - 0.05, PlateHeight, 0.008, plate).Soiled(0);
    }
}
