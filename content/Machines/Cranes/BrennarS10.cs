/*
 * Hands a catalogue row and a set of measurements to TowerCrane as two overridden properties,
 * without behaviour of its own.
 */
using Kr.Content.Machines;

[assembly: Machine<BrennarS10>]

namespace Kr.Content.Machines;

/// <summary>A tower crane that puts itself up: the easiest of all cranes to aim.</summary>
internal sealed class BrennarS10 : TowerCrane
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_S10_TowerCrane, KrMachine.ManufacturerID.Brennar, "S10")
    {
        Level = 4,
        Price = 78_000,
        Tonnes = 14,
        Jobs = [Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, height: 20),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1, height: 20)],
    };

    /// <summary>
    /// Size may be named before the unnamed ranks only because it stands in its own place in the
    /// parameter list.
    /// </summary>
    protected override Make Design { get; } = new("BRENNAR", "S10", Paints.BrennarYellow, Paints.CabGrey, Size: 1,
        KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2);
}
