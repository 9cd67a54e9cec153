/*
 * Describes the C11 through its catalogue row and Design alone; shape, cab and smooth drum are the
 * Compactor defaults.
 */
using Kr.Content.Machines;

[assembly: Machine<QuistC11>]

namespace Kr.Content.Machines;

/// <summary>A soil compactor: all that a village needs.</summary>
internal sealed class QuistC11 : Compactor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Quist_C11_Compactor, KrMachine.ManufacturerID.Rimstad, "C11")
    {
        Level = 3,
        Price = 58_000,
        Tonnes = 11.5f,
        Jobs = [Job(KrMachineCategory.CompactingSoil, KrMachineCategoryRank.Rank2)],
        OnTestTrack = 4,
    };

    /// <summary>
    /// Size 1 leaves the base class's measures unscaled, so this machine shows them as written.
    /// </summary>
    protected override Make Design { get; } = new("QUIST", "C11", Paints.QuistGreen, Paints.QuistCream, Size: 1, TopSpeed: 12);
}
