/*
 * Sets the catalogue row and the measures from which Planer builds a machine that mills 1.6 m.
 */
using Kr.Content.Machines;

[assembly: Machine<PelgarK20>]

namespace Kr.Content.Machines;

/// <summary>Mills a strip of road, and turns in a street.</summary>
internal sealed class PelgarK20 : Planer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Pelgar_K20_ColdPlaner, KrMachine.ManufacturerID.Pelgar, "K20")
    {
        Stage = KrEVOStage.EVO2,
        Level = 9,
        Price = 240_000,
        Tonnes = 21,
        Jobs = [Job(KrMachineCategory.Milling, KrMachineCategoryRank.Rank1)],
    };

    /// <summary>
    /// At Size 1 nothing is scaled, so the drum is drawn 1.6 wide, 0.8 to each side of the middle.
    /// </summary>
    protected override Make Design { get; } = new("PELGAR", "K20", Paints.PelgarTurquoise, Paints.PelgarGrey, Size: 1, Mills: 1.6);
}
