using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

// What holds a wheeled excavator while it digs: legs in front, and behind either legs or a blade.
internal abstract partial class WheelExcavator
{
    /// <summary>Metres between a support on the road and the ground. On the way up a low loader's ramps, none may touch anything.</summary>
    private const double Clearance = 0.44;

    private const double FrontLegs = 2.16, RearLegs = -2.10, Blade = -2.12;

    private void AddSupports(Model model, Part chassis)
    {
        AddLegs(model, chassis, "SupportFront", FrontLegs);
        if (HasBlade) AddBlade(model, chassis);
        else AddLegs(model, chassis, "SupportRear", RearLegs);
    }

    /// <summary>Two legs in their tubes at the ends of a beam.</summary>
    private void AddLegs(Model model, Part chassis, string name, double x)
    {
        Make make = Design;
        Form f = chassis.Form;
        f.Use(make.Dark).Box((x - 0.07, 0.52, -1.0), (x + 0.07, 0.66, 1.0), 0.02);
        f.BothSides(() =>
        {
            f.Use(make.Main).Box((x - 0.09, 0.46, 0.96), (x + 0.09, 1.10, 1.14), 0.02);
            f.Use(make.Dark).Box((x - 0.07, 1.09, 0.98), (x + 0.07, 1.13, 1.12), 0.01);
        });
        Form leg = model.NewForm().Solid((-0.16, -0.08, -0.14), (0.16, 0.05, 0.14));
        leg.Use(BareSteel).Box((-0.06, 0, -0.06), (0.06, 0.60, 0.06), 0.01);
        leg.Use(make.Dark).Box((-0.17, -0.08, -0.15), (0.17, -0.04, 0.15), 0.012)
            .BothSides(() => leg.Side(0.066, 0.084, 0.006, (-0.08, -0.05), (0.08, -0.05), (0.04, 0.05), (-0.04, 0.05)));
        foreach (var (side, z) in new[] { ("Left", -1.05), ("Right", 1.05) })
            model.Add(name + side, chassis, (x, Clearance + 0.08, z), leg);
    }

    /// <summary>A blade that slides down two rails behind the rear axle.</summary>
    private void AddBlade(Model model, Part chassis)
    {
        Make make = Design;
        Form f = chassis.Form;
        f.Use(make.Dark).Box((-2.06, 0.60, -0.42), (-1.96, 0.92, 0.42), 0.02)
            .BothSides(() => f.Box((-2.10, 0.48, 0.20), (-1.98, 1.10, 0.34), 0.015));
        Part blade = model.Add("SupportBlade", chassis, (Blade, Clearance + 0.08, 0));
        Form b = blade.Form.Solid((-0.34, -0.08, -1.2), (-0.12, 0.46, 1.2));
        b.Soiled(0.35).Use(make.Main).Side(-1.20, 1.20, 0.008, Contour.Sheet(0.035, (-0.34, -0.04), (-0.23, 0.08), (-0.20, 0.26),
            (-0.26, 0.46)));
        b.Use(BareSteel).Side(-1.22, 1.22, 0.006, Contour.Sheet(0.03, (-0.365, -0.075), (-0.27, 0.03))).Soiled(0);
        b.BothSides(() =>
        {
            b.Use(make.Main).Side(1.17, 1.20, 0.006, (-0.33, -0.02), (-0.16, -0.02), (-0.14, 0.42), (-0.27, 0.47));
            b.Use(make.Dark).Side(0.21, 0.33, 0.01, (-0.20, 0.02), (0.0, 0.06), (0.0, 0.52), (-0.19, 0.38));
        });
        b.Use(make.Main).Box((-0.20, 0.10, -1.0), (-0.13, 0.24, 1.0), 0.012);
    }
}
