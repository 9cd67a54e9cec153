using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<DrillingPipes>]

namespace Kr.Content.Cargo;

/// <summary>Casings of the drilling rig. They travel lying, and hang upright from a hook: x is the end that is up then.</summary>
public sealed class DrillingPipes : CargoFamily
{
    private const double Across = 1.12, Wall = 0.05, Collar = 0.35, Head = 3.2, Pipe = 3.1;

    /// <summary>What stands out of the drilled hole is open, so that concrete can be poured into it.</summary>
    private const double Open = 0.3;

    public override Good[] Kinds { get; } =
    [
        new(KrCargoManager.CARGOID_DRILLHEAD, Across, Across, Head, static (f, g) => Toothed(f, -g.Length / 2, g.Length / 2))
        {
            Rank = Rank2, Tonnes = 1.6f, Sound = SoundMaterial.Metal, Extras = static build => build.HangsByItsEnd(),
        },
        new(KrCargoManager.CARGOID_DRILLPIPE, Across, Across, Pipe, static (f, g) => Casing(f, -g.Length / 2, g.Length / 2))
        {
            Rank = Rank2, Tonnes = 1.4f, Sound = SoundMaterial.Metal, Extras = static build => build.HangsByItsEnd(),
        },
        new(KrCargoManager.CARGOID_COMBINED_DRILLPIPE, Across, Across, Head + Pipe, Joined)
        {
            Rank = Rank3, Tonnes = 3, Sound = SoundMaterial.Metal, Extras = static build => build.HangsByItsEnd(),
            Solids = [((-(Head + Pipe) / 2, 0, -Across / 2), ((Head + Pipe) / 2 - Open, Across, Across / 2))],
        },
    ];

    private static void Joined(Form f, Good g)
    {
        double end = g.Length / 2;
        Toothed(f, -end, Head - end);
        Casing(f, Head - end, end);
    }

    private static void Toothed(Form f, double from, double to)
    {
        const int Teeth = 10;
        const double Tooth = 0.12, Outer = Across / 2;
        Casing(f, from + Tooth, to);
        for (int i = 0; i < Teeth; i++)
            f.At((from, Outer, 0), () => f.Use(BareSteel).Side(-0.05, 0.05, 0.01, (Tooth + 0.1, Outer - Wall - 0.02), (0, Outer - 0.04),
                (0.02, Outer), (Tooth + 0.1, Outer)), roll: i * 360.0 / Teeth);
    }

    /// <summary>A tube with a thicker collar at both ends and the bolts that hold it to the next.</summary>
    private static void Casing(Form f, double from, double to)
    {
        const int Bolts = 8;
        const double Outer = Across / 2;
        double length = to - from;
        f.Use(Primer).Lathe((from, Outer, 0), (to, Outer, 0), 28,
            (0, Outer - Wall - 0.02), (0, Outer - 0.01), (Collar, Outer - 0.01), (Collar + 0.02, Outer - 0.03),
            (length - Collar - 0.02, Outer - 0.03), (length - Collar, Outer - 0.01), (length, Outer - 0.01), (length, Outer - Wall - 0.02),
            (0, Outer - Wall - 0.02));
        if (f.Coarse) return;
        for (int i = 0; i < Bolts; i++)
            f.At((to - Collar / 2, Outer, 0), () => f.Use(BareSteel).Cylinder((0, Outer - 0.02, 0), (0, Outer, 0), 0.035, 8, 0.004),
                roll: i * 360.0 / Bolts);
    }
}
