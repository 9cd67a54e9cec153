/*
 * Offers an open roller of 7 tonnes for compacting asphalt at the first rank, and hands its size,
 * rolling width, lack of a cab and top speed to TandemRoller through Design.
 */
using Kr.Content.Machines;

[assembly: Machine<PelgarR14>]

namespace Kr.Content.Machines;

/// <summary>A small roller for asphalt, neat in corners.</summary>
internal sealed class PelgarR14 : TandemRoller
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Pelgar_R14_AsphaltCompactor, KrMachine.ManufacturerID.Pelgar, "R14")
    {
        Stage = KrEVOStage.EVO2,
        Level = 8,
        Price = 72_000,
        Tonnes = 7,
        Jobs = [Job(KrMachineCategory.CompactingAsphalt, KrMachineCategoryRank.Rank1)],
    };

    protected override Make Design { get; } = new("PELGAR", "R14", Paints.PelgarTurquoise, Paints.PelgarGrey, Size: 1, Rolls: 1.6,
        HasCab: false,
        TopSpeed: 11);
}
