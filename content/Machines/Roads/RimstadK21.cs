/*
 * Describes one milling machine by data alone: the catalogue row holds price, level and jobs, and
 * Planer's BuildTemplate takes the Size of Design to scale its rig.
 */
using Kr.Content.Machines;

[assembly: Machine<RimstadK21>]

namespace Kr.Content.Machines;

/// <summary>Mills a lane at a time.</summary>
internal sealed class RimstadK21 : Planer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Rimstad_K21_ColdPlaner, KrMachine.ManufacturerID.Rimstad, "K21")
    {
        Stage = KrEVOStage.EVO3,
        Level = 19,
        Price = 690_000,
        Tonnes = 38,
        Jobs = [Job(KrMachineCategory.Milling, KrMachineCategoryRank.Rank3)],
    };

    protected override Make Design { get; } = new("RIMSTAD", "K21", Paints.QuistGreen, Paints.QuistCream, Size: 1.32, Mills: 3.1);
}
