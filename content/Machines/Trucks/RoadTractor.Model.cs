using Kr.Content.Modelling;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>Tractors for semitrailers: a <see cref="RoadTruck"/> with part Coupling, the middle of the fifth wheel.</summary>
internal abstract partial class RoadTractor : MachineDefinition
{
    public const double PlateHeight = 1.22;

    protected abstract RoadTruck.Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        RoadTruck.Make make = Design;
        Model model = RoadTruck.Build(make, coarse);
        double middle = make.Axles.Average() + 0.12;
        Form f = model["Chassis"].Form;
        f.Use(ChassisGrey).Box((middle - 0.62, RoadTruck.FrameTop - 0.01, -0.44), (middle + 0.62, RoadTruck.FrameTop + 0.03, 0.44), 0.006);
        f.BothSides(() =>
            f.Side(0.28, 0.40, 0.02, (middle - 0.26, 1.04), (middle + 0.26, 1.04), (middle + 0.12, 1.19), (middle - 0.12, 1.19)));
        FifthWheel(f, middle);
        f.Use(CabGrey).Box((-1.32, 1.03, -0.55), (-0.86, 1.06, 0.55), 0.006);   // catwalk
        f.Use(Rubber);
        foreach (double z in new[] { -0.24, 0, 0.24 }) f.Hose((-0.86, 1.9, z), (middle + 0.5, 1.12, z * 0.6), 0.016, 0.34);
        model.Add("Coupling", model["Chassis"], (middle, PlateHeight, 0));
        f.Spot("Weight", (-1.4, 0.95, 0)).Spot("View", (-1, 1.4, 0)).Spot("ToolView", (1.5, 3.2, -2.7), towards: (-6, 0.8, -0.8));
        AddExtras(model);
        return model;
    }

    /// <summary>A round plate with the slot that takes the kingpin from behind.</summary>
    private static void FifthWheel(Form f, double x)
    {
        Flat[] plate = [(x - 0.50, -0.36), (x - 0.42, -0.10), (x - 0.05, -0.055), (x + 0.02, 0), (x - 0.05, 0.055), (x - 0.42, 0.10),
            (x - 0.50, 0.36), .. Contour.Arc(x, 0, 0.47, 125, -125, 16)];
        f.Soiled(0.3).Use(TrackSteel).Top(PlateHeight - 0.05, PlateHeight, 0.008, plate).Soiled(0);
    }
}
