/*
 * Offers two concrete slabs as cargo and builds their shapes. Each entry in Kinds names its
 * builder, which draws x along the length, y up and z across, centred in x and z and standing on y
 * = 0. Both builders draw the concrete first and stop there when the form is coarse, leaving out
 * the steel.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Slabs>]

namespace Kr.Content.Cargo;

/// <summary>Floors and roofs of concrete.</summary>
public sealed class Slabs : CargoFamily
{
    public override Good[] Kinds { get; } =
    [
        new(Goods.Slab, 2.4, 0.2, 5, FloorSlab)
        {
            Price = 4200, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank3, Tonnes = 3, Sound = SoundMaterial.Rock,
        },
        new("Cargo_PrecastRoof", 2.4, 1.1, 5, RibbedSlab)
        {
            Price = 5200, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank3, Tonnes = 5, Sound = SoundMaterial.Rock,
        },
    ];

    /// <summary>A thin slab whose bars stick out, to be poured over.</summary>
    private static void FloorSlab(Form f, Good g)
    {
        const double Thick = 0.1;
        const double Top = 0.19;
        f.Use(RawConcrete).Block((0.01 - g.Length / 2, 0, 0.01 - g.Width / 2), (g.Length / 2 - 0.01, Thick, g.Width / 2 - 0.01));
        if (f.Coarse) return;
        f.Use(Rust);
        for (double z = -0.9; z < 1; z += 0.6)
        {
            f.Beam((-2.4, Top, z), (2.4, Top, z), 0.025);
            // A zigzag of eight steps of 0.6 m under each top bar: the last starts at 1.8 and ends
            // at 2.4, where the bar ends. The limit of 2.3 keeps rounding in x from adding a
            // ninth.
            for (double x = -2.4; x < 2.3; x += 0.6)
                f.Beam((x, Thick, z), (x + 0.3, Top, z), 0.018).Beam((x + 0.3, Top, z), (x + 0.6, Thick, z), 0.018);
        }
    }

    /// <summary>A roof that stands on its two ribs.</summary>
    private static void RibbedSlab(Form f, Good g)
    {
        const double Thick = 0.14;
        const double Eyes = 0.1; // by which it is lifted
        // The height of the Good counts the lifting eyes, so at 1.1 m the concrete ends at 1.0.
        // The eyes' centre line rises 0.08 above that, within the 0.1 kept for them.
        double top = g.Height - Eyes;
        double length = g.Length / 2;
        double width = g.Width / 2;
        f.Use(RawConcrete).Block((-length, top - Thick, -width), (length, top, width));
        f.BothSides(() => f.Front(-length, length, 0.012,
            (width * 0.5 - 0.08, 0), (width * 0.5 + 0.08, 0), (width * 0.5 + 0.16, top - Thick),
            (width * 0.5 - 0.16, top - Thick)));
        if (f.Coarse) return;
        foreach (int x in new[] { -1, 1 })
            f.Use(Rust).BothSides(() => f.Tube(0.014, 0.03,
                (x * length * 0.6 - 0.1, top - 0.02, width * 0.5), (x * length * 0.6 - 0.08, top + 0.08, width * 0.5),
                (x * length * 0.6 + 0.08, top + 0.08, width * 0.5), (x * length * 0.6 + 0.1, top - 0.02, width * 0.5)));
    }
}
