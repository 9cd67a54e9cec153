/*
 * Gives HighCrane the row and the measurements of a crane whose jib hangs from a peak and whose
 * counterweight is fixed.
 */
using Kr.Content.Machines;

[assembly: Machine<BrennarS81>]

namespace Kr.Content.Machines;

/// <summary>A tower crane with a peak and a long jib: it covers a double site.</summary>
internal sealed class BrennarS81 : HighCrane
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_S81_TowerCrane, KrMachine.ManufacturerID.Brennar, "S81")
    {
        Stage = KrEVOStage.EVO2,
        Level = 9,
        Price = 290_000,
        Tonnes = 38,
        Jobs =
        [
            Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank3, height: 32),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1, height: 32),
        ],
    };

    /// <summary>
    /// A Peak above 0 makes the beam 1.1 high and brings in the stays and four fixed slabs of
    /// ballast; the top is at 33 + 1.1 + 3.9 = 38.
    /// </summary>
    protected override Make Design { get; } = new("BRENNAR", "S81", Paints.BrennarYellow, Paints.CabGrey, Jib: 33, Reach: 45, Counter: 12.5,
        Base: 3, Mast: 0.75, KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3) { Peak = 3.9 };
}
