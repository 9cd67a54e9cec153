/*
 * Offers one concrete wall element with an L-shaped section, drawn as a single profile along its
 * length, with joints and lifting eyes added unless the form is coarse.
 */
using Kr.Content.Cargo;
using Kr.Sound;
using static Kr.Content.Modelling.Paints;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<RetainingWalls>]

namespace Kr.Content.Cargo;

/// <summary>They hold a hillside back: the earth on their foot keeps them upright.</summary>
public sealed class RetainingWalls : CargoFamily
{
    public const string Element = "Cargo_RetainingWall";

    public override Good[] Kinds { get; } =
        [new(Element, 1.4, 2.7, 5, Wall) { Rank = Rank2, Tonnes = 3, Sound = SoundMaterial.Rock, IsUpright = true }];

    /// <summary>Its face looks along +z, its foot lies behind it.</summary>
    private static void Wall(Form f, Good g)
    {
        const double Foot = 0.22, Eyes = 0.1;
        // Keeps room for the eyes within the good's height: at 2.7 m the concrete ends at 2.6 and
        // the eyes bend at 2.68.
        double top = g.Height - Eyes;
        double length = g.Length / 2 - 0.01;
        double face = g.Width / 2;
        f.Use(RawConcrete).Front(-length, length, 0.015, (-face, 0), (face, 0), (face, top), (face - 0.16, top),
            (face - 0.26, Foot + 0.1), (-face, Foot));
        if (f.Coarse) return;
        f.Use(RawConcrete.Lighter(-12));
        // Strips 1 m apart, none within 0.5 m of the far end: a 5 m element gets four, from -1.49
        // to 1.51.
        for (double x = 1 - length; x < length - 0.5; x += 1) f.Ledge(x - 0.015, 0.1, x + 0.015, top - 0.1, face + 0.003, face);
        f.Use(Rust);
        // The eyes start 2 cm down in the concrete, midway in the 0.16 m thick top.
        foreach (double x in new[] { -length * 0.6, length * 0.6 })
            f.Tube(0.014, 0.03, (x - 0.1, top - 0.02, face - 0.08), (x - 0.08, top + 0.08, face - 0.08),
                (x + 0.08, top + 0.08, face - 0.08), (x + 0.1, top - 0.02, face - 0.08));
    }
}
