/*
 * Sets the catalogue row and the measures from which Paver builds a machine for 4.5 m.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinP55>]

namespace Kr.Content.Machines;

/// <summary>Lays a lane and a half at a time.</summary>
internal sealed class OstrinP55 : Paver
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_P55_AsphaltPaver, KrMachine.ManufacturerID.Ostrin, "P55")
    {
        Stage = KrEVOStage.EVO3,
        Level = 13,
        Price = 360_000,
        Tonnes = 18,
        Jobs = [Job(KrMachineCategory.Paving, KrMachineCategoryRank.Rank2)],
    };

    /// <summary>
    /// Half of the lane is 4.5 / 1.19 / 2 = 1.89, so a wing slides 0.76, just under its limit of
    /// 0.80, and needs no end piece.
    /// </summary>
    protected override Make Design { get; } = new("OSTRIN", "P55", Paints.OstrinYellow, Paints.OstrinBlack, Size: 1.19, Paves: 4.5,
        HasPane: true);
}
