/*
 * Registers the H44 through the assembly attribute and supplies only its catalogue data and
 * measures; all behaviour comes from HalfpipeTrailer.
 */
using Kr.Content.Machines;

[assembly: Machine<SundrelH44>]

namespace Kr.Content.Machines;

/// <summary>A tipping trailer that brings any fill in one trip.</summary>
internal sealed class SundrelH44 : HalfpipeTrailer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Sundrel_H44_Semitrailer_Halfpipe,
        KrMachine.ManufacturerID.Sundrel, "H44")
    {
        Stage = KrEVOStage.EVO2,
        Level = 6,
        Price = 46_000,
        Tonnes = 7,
        Jobs =
        [
            Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank2),
            Job(KrMachineCategory.TransportAsphalt, KrMachineCategoryRank.Rank1),
        ],
        OnTestTrack = 3,
    };

    /// <summary>
    /// The axles follow each other at 1.31, counted backwards. Bed equals the Volume of 26 in
    /// SundrelH44Semitrailer, so change both together.
    /// </summary>
    protected override Make Design { get; } = new("SUNDREL", "H44", Paints.SundrelBlue, Paints.BrennarWhite, Bed: 26,
        Axles: [-4.35, -5.66, -6.97]);
}
