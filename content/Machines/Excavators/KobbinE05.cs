/*
 * Gives the 5 t excavator its catalogue row and its Design, from which CompactExcavator.BuildModel
 * takes names and paints.
 */
using Kr.Content.Machines;

[assembly: Machine<KobbinE05>]

namespace Kr.Content.Machines;

/// <summary>The excavator with which everybody begins: fits anywhere and forgives everything.</summary>
internal sealed class KobbinE05 : CompactExcavator
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Kobbin_E05_CompactExcavator, KrMachine.ManufacturerID.Kobbin, "E05")
    {
        Level = 0,
        Price = 32_000,
        Tonnes = 5,
        Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank1)],
        InFirstFleet = 1,
    };

    /// <summary>
    /// Size does not scale the model here: CompactExcavator shapes it in metres of its own.
    /// </summary>
    protected override Make Design { get; } = new("KOBBIN", "E05", Paints.KobbinRaspberry, Paints.DunmarCharcoal, Size: 0.52, Bucket: 0.3f);
}
