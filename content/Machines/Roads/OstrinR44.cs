/*
 * Offers a roller of 10 tonnes for compacting asphalt at the second rank, and hands its size,
 * rolling width, cab and top speed to TandemRoller through Design.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinR44>]

namespace Kr.Content.Machines;

/// <summary>A roller that keeps up with a paver.</summary>
internal sealed class OstrinR44 : TandemRoller
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_R44_Roller, KrMachine.ManufacturerID.Ostrin, "R44")
    {
        Stage = KrEVOStage.EVO3,
        Level = 13,
        Price = 120_000,
        Tonnes = 10,
        Jobs = [Job(KrMachineCategory.CompactingAsphalt, KrMachineCategoryRank.Rank2)],
    };

    protected override Make Design { get; } = new("OSTRIN", "R44", Paints.OstrinYellow, Paints.OstrinBlack, Size: 1.1, Rolls: 1.9,
        HasCab: true,
        TopSpeed: 12);
}
