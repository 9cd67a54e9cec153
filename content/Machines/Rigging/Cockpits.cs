using Kr.Content.Modelling;
using Kr.Engine;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>What only the driver sees.</summary>
public static class Cockpits
{
    /// <summary>From the middle of the plate to that of each dial, sideways.</summary>
    public const double Aside = 0.052;

    /// <summary>Half of the way from one end of a dial to the other, in degrees.</summary>
    public const double HalfWay = 120;

    /// <summary>Two dials on a stalk. They lie flat, their upper side forward.</summary>
    public static void Dials(Form f)
    {
        f.Use(Plastic).Box((-0.058, -0.02, -0.112), (0.058, 0, 0.112), 0.008)
            .Tube(0.012, 0.05, (-0.02, -0.02, 0), (-0.08, -0.05, 0), (-0.34, -0.05, 0));
        foreach (double z in new[] { -Aside, Aside })
        {
            f.Use(OstrinBlack.On(SurfaceKind.Plastic)).Cylinder((0, 0, z), (0, 0.002, z), 0.048, 24, 0);
            f.Use(Helmet with { Glow = 0.3 });
            for (int i = 0; i <= 8; i++)
                f.At((0, 0.002, z),
                    () => f.Box((0.033, 0, i % 2 == 0 ? -0.0018 : -0.0009), (0.043, 0.0006, i % 2 == 0 ? 0.0018 : 0.0009), 0),
                    yaw: HalfWay - i * HalfWay / 4);
        }
    }
}
