/*
 * Draws drums that stand on their rims, with the axle along z. Drum makes both flanges from the
 * good's height and width, then either a bare core or turns of cable; the rows tell the two apart
 * by the share they hand over, so full and empty drums of a size match in their flanges.
 */
using Kr.Content.Cargo;
using static Kr.Content.Modelling.Paints;
using static Kr.KrEVOStage;
using static Kr.MachineSystem.KrMachineCategoryRank;

[assembly: Cargo<Drums>]

namespace Kr.Content.Cargo;

/// <summary>Cable drums, full and empty.</summary>
public sealed class Drums : CargoFamily
{
    public override Good[] Kinds { get; } =
    [
        new("DrumSmallCable_01", 0.8, 1.1, 1.1, static (f, g) => Drum(f, g, cable: 0.78)) { Price = 1400, Tonnes = 0.6f },
        new("DrumSmall_01", 0.8, 1.1, 1.1, static (f, g) => Drum(f, g, cable: 0)) { Price = 200, Tonnes = 0.08f },
        new("DrumLargeCable_01", 1.2, 2.3, 2.3, static (f, g) => Drum(f, g, cable: 0.84))
        {
            Price = 5500, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank2, Tonnes = 3.5f,
        },
        new("DrumLarge_01", 1.2, 2.3, 2.3, static (f, g) => Drum(f, g, cable: 0))
        {
            Price = 500, Seller = KrLocationType.SteelFactory, Stage = EVO2, Rank = Rank2, Tonnes = 0.4f,
        },
    ];

    /// <param name="cable">The share of the radius that the cable fills; 0 is an empty drum.</param>
    private static void Drum(Form f, Good g, double cable)
    {
        const int Sides = 24;
        double r = g.Height / 2;
        double w = g.Width / 2;
        f.BothSides(() =>
        {
            f.Use(WoodPale).Cylinder((0, r, w - 0.08), (0, r, w - 0.01), r, Sides, 0);
            f.Use(WornSteel).Cylinder((0, r, w - 0.02), (0, r, w), r * 0.16, 10, 0);
        });
        // Only an empty drum gets a core, since cable would cover the place where it is.
        if (cable == 0)
        {
            f.Use(Timber.Lighter(-14)).Cylinder((0, r, 0.08 - w), (0, r, w - 0.08), r * 0.45, 16, 0);
            return;
        }
        // The turns of the cable lie side by side.
        int turns = f.Coarse ? 1 : (int)((g.Width - 0.16) / 0.055);
        // The whole number of turns is stretched to fill the gap between the flanges: at 0.8 m
        // wide, 0.64 / 0.055 gives 11 turns of 0.058.
        double step = (g.Width - 0.16) / turns;
        for (int i = 0; i < turns; i++)
        {
            double z = 0.08 - w + i * step;
            f.Use(Rubber).Lathe((0, r, z), (0, r, w), 18, (0, r * cable - 0.02), (step / 2, r * cable), (step, r * cable - 0.02));
        }
    }
}
