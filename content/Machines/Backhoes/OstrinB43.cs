/*
 * Describes one backhoe for the catalogue and fills in what Backhoe leaves open; the rig reads
 * Shovel and Bucket from Design.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinB43>]

namespace Kr.Content.Machines;

/// <summary>Two machines for the price of half.</summary>
internal sealed class OstrinB43 : Backhoe
{
    /// <summary>
    /// Tonnes equals the UsualTonnes for which the rig's masses are set.
    /// </summary>
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_B43_Backhoe, KrMachine.ManufacturerID.Ostrin, "B43")
    {
        Level = 1,
        Price = 45_000,
        Tonnes = 9,
        Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank2),
            Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank1)],
    };

    protected override Make Design { get; } = new("OSTRIN", "B43", Paints.OstrinYellow, Paints.OstrinBlack, Shovel: 1.1f, Bucket: 0.5f);
}
