using Kr.Content.Cargo;
using Kr.Content.Modelling;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<DrillingPipes>]

namespace Kr.Content.Cargo;

/// <summary>Casings of the drilling rig. They stand upright, as the rig takes them.</summary>
public sealed class DrillingPipes : CargoFamily
{
    private const double Wall = 0.05;
    private const double Collar = 0.35;

    public override Good[] Kinds { get; } =
    [
        new(KrCargoManager.CARGOID_DRILLHEAD, 1, 3.2, 1, Head) { Rank = Rank2, Tonnes = 1.6f, Sound = SoundMaterial.Metal },
        new(KrCargoManager.CARGOID_DRILLPIPE, 1, 3.1, 1,
            static (f, g) => Casing(f, 0, g.Height, g.Width / 2)) { Rank = Rank2, Tonnes = 1.4f, Sound = SoundMaterial.Metal },
        new(KrCargoManager.CARGOID_COMBINED_DRILLPIPE, 1, 6.3, 1, Joined) { Rank = Rank3, Tonnes = 3, Sound = SoundMaterial.Metal },
    ];

    private static void Joined(Form f, Good g)
    {
        Head(f, g with { Height = 3.2 });
        Casing(f, 3.2, g.Height, g.Width / 2);
    }

    private static void Head(Form f, Good g)
    {
        const int Teeth = 10;
        const double Tooth = 0.12;
        double r = g.Width / 2;
        Casing(f, Tooth, g.Height, r);
        for (int i = 0; i < Teeth; i++)
            f.At((0, 0, 0),
                () => f.Use(BareSteel).Side(-0.05, 0.05, 0.01, (r - Wall - 0.02, Tooth + 0.1), (r - 0.04, 0), (r, 0.02), (r, Tooth + 0.1)),
                yaw: i * 360.0 / Teeth);
    }

    /// <summary>A tube with a thicker collar at both ends and the bolts that hold it to the next.</summary>
    private static void Casing(Form f, double low, double high, double r)
    {
        const int Bolts = 8;
        f.Use(Primer).Lathe((0, low, 0), (0, high, 0), 24,
            (0, r - Wall - 0.02), (0, r - 0.01), (Collar, r - 0.01), (Collar + 0.02, r - 0.03), (high - low - Collar - 0.02, r - 0.03),
            (high - low - Collar, r - 0.01), (high - low, r - 0.01), (high - low, r - Wall - 0.02), (0, r - Wall - 0.02));
        if (f.Coarse) return;
        for (int i = 0; i < Bolts; i++)
            f.At((0, high - Collar / 2, 0), () => f.Use(BareSteel).Cylinder((r - 0.02, 0, 0), (r, 0, 0), 0.035, 8, 0.004),
                yaw: i * 360.0 / Bolts);
    }
}
