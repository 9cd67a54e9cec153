/*
 * Sets the catalogue row and the measures from which Planer builds a machine that mills 2.1 m.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinK62>]

namespace Kr.Content.Machines;

/// <summary>Saves a pass on most streets.</summary>
internal sealed class OstrinK62 : Planer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_K62_ColdPlaner, KrMachine.ManufacturerID.Ostrin, "K62")
    {
        Stage = KrEVOStage.EVO3,
        Level = 13,
        Price = 450_000,
        Tonnes = 31,
        Jobs = [Job(KrMachineCategory.Milling, KrMachineCategoryRank.Rank2)],
    };

    /// <summary>
    /// Half of the drum is 2.1 / 1.22 / 2 = 0.86 before scaling; another Size alone leaves the
    /// milled width at 2.1.
    /// </summary>
    protected override Make Design { get; } = new("OSTRIN", "K62", Paints.OstrinYellow, Paints.OstrinBlack, Size: 1.22, Mills: 2.1);
}
