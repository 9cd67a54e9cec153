/*
 * Describes one hidden forklift that costs nothing; the base class draws and rigs it from the
 * names and paints given here.
 */
using Kr.Content.Machines;

[assembly: Machine<FerrodF80>]

namespace Kr.Content.Machines;

/// <summary>The forklift that merchants and steelworks lend for nothing.</summary>
internal sealed class FerrodF80 : Forklift
{
    /// <summary>
    /// Tonnes equals the 11 for which Forklift sets its masses and forces.
    /// </summary>
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ferrod_F80, KrMachine.ManufacturerID.Ferrod, "F80")
    {
        Level = 0,
        Price = 0,
        Tonnes = 11,
        Jobs = [Job(KrMachineCategory.ForkLift, KrMachineCategoryRank.Rank4)],
        IsHidden = true,
        IsLocationBound = true,
    };

    protected override Make Design { get; } = new("FERROD", "F80", Paints.FerrodViolet, Paints.OstrinBlack);
}
