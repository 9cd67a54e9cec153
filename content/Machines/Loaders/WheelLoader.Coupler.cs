using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

// Small loaders change their bucket for other tools.
internal abstract partial class WheelLoader
{
    /// <summary>What the linkage turns.</summary>
    private string TiltingPart => HasFrontCoupler ? "Coupler" : "Bucket";

    /// <summary>Two hooked plates, the pins that they hold, and the tubes between them.</summary>
    private static void Coupler(Form f, Make make)
    {
        f.Solid((-0.14, -0.1, -0.3), (-0.04, 0.1, 0.3));
        f.Use(make.Dark).BothSides(() =>
            f.Side(0.765, 0.825, 0.012, Contour.Round(0.06, 3, (-0.16, -0.20), (0.03, -0.28), (0.03, 0.56), (-0.05, 0.62), (-0.16, 0.50))));
        f.Use(make.Main).Cylinder((-0.05, 0.44, -0.80), (-0.05, 0.44, 0.80), 0.07, 16)
            .Cylinder((-0.04, -0.14, -0.80), (-0.04, -0.14, 0.80), 0.07, 16);
        f.Use(BareSteel).Cylinder((0, 0, -0.84), (0, 0, 0.84), 0.05, 14);
    }
}
