using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What semitrailers share. x = 0 is the kingpin, which part Coupling marks; wheels are WheelLeft1, WheelRight1 and so on.
/// </summary>
internal static class Semitrailer
{
    public static void AddWheels(Model model, Part chassis, double[] axles, double radius, double width, double z, bool twin)
    {
        foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
        {
            Form wheel = model.NewForm().RoadWheel(radius, width, BrennarWhite, twin, left: sign < 0);
            for (int i = 0; i < axles.Length; i++)
                model.Add($"Wheel{side}{i + 1}", chassis, (axles[i], radius, sign * z), wheel, spins: true);
        }
    }

    /// <summary>Axle beams with air bags and their arms, below a frame whose underside is at `frame`.</summary>
    public static void Axles(Form f, double[] axles, double radius, double frame, double gauge)
    {
        foreach (double x in axles)
        {
            f.Use(ChassisGrey).Cylinder((x, radius, -gauge), (x, radius, gauge), 0.07, 16);
            f.BothSides(() =>
            {
                f.Use(ChassisGrey).Side(0.42, 0.52, 0.012, (x + 0.52, frame), (x + 0.62, frame - 0.02), (x + 0.60, radius + 0.08),
                    (x + 0.50, radius + 0.04))
                    .Side(0.43, 0.51, 0.012, Contour.Sheet(0.07, (x + 0.55, radius + 0.08), (x, radius - 0.06), (x - 0.36, radius - 0.03)));
                double height = frame - radius;
                f.Use(Rubber).Lathe((x - 0.30, radius - 0.01, 0.47), (x - 0.30, frame, 0.47), 16, (0, 0.08), (height * 0.1, 0.14),
                    (height * 0.45, 0.15), (height * 0.6, 0.12), (height * 0.75, 0.15), (height, 0.09));
            });
        }
    }

    /// <summary>The plate with the kingpin that slides onto a tractor's fifth wheel.</summary>
    public static void Kingpin(Model model, Part chassis, double height)
    {
        Form f = chassis.Form;
        f.Use(TrackSteel).Top(height, height + 0.02, 0.004, (0.62, -0.57), (0.62, 0.57), (-0.75, 0.57), (-0.75, -0.57));
        f.Use(BareSteel).Cylinder((0, height - 0.085, 0), (0, height + 0.01, 0), 0.0445, 14, 0.004);
        model.Add("Coupling", chassis, (0, height, 0));
    }

    /// <summary>Adds LandingLegLeft and LandingLegRight, which slide down to hold the trailer without a tractor.</summary>
    public static void LandingLegs(Model model, Part chassis, double x, double top)
    {
        chassis.Form.Use(ChassisGrey).BothSides(() => chassis.Form.Box((x - 0.07, 0.52, 0.62), (x + 0.07, top, 0.76), 0.01)
            .Tube(0.02, 0, (x + 0.05, 0.62, 0.69), (x + 0.75, top, 0.50)));
        foreach (var (side, z) in new[] { ("Left", -0.69), ("Right", 0.69) })
        {
            Part leg = model.Add("LandingLeg" + side, chassis, (x, 0.48, z));
            leg.Form.Use(Galvanised).Box((-0.05, 0, -0.05), (0.05, 0.60, 0.05), 0.008)
                .Box((-0.12, -0.03, -0.12), (0.12, 0.01, 0.12), 0.008);
        }
    }
}
