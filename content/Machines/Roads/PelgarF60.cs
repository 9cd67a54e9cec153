/*
 * Sets the catalogue row and the measures from which Paver builds a machine for 3 m.
 */
using Kr.Content.Machines;

[assembly: Machine<PelgarF60>]

namespace Kr.Content.Machines;

/// <summary>Lays one lane, anywhere.</summary>
internal sealed class PelgarF60 : Paver
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Pelgar_F60_AsphaltPaver, KrMachine.ManufacturerID.Pelgar, "F60")
    {
        Stage = KrEVOStage.EVO2,
        Level = 8,
        Price = 190_000,
        Tonnes = 12,
        Jobs = [Job(KrMachineCategory.Paving, KrMachineCategoryRank.Rank1)],
    };

    /// <summary>
    /// At Size 1 the model's units are metres: half of the lane is 1.5, so each wing slides 0.37
    /// and no end piece is drawn.
    /// </summary>
    protected override Make Design { get; } = new("PELGAR", "F60", Paints.PelgarTurquoise, Paints.PelgarGrey, Size: 1, Paves: 3,
        HasPane: false);
}
