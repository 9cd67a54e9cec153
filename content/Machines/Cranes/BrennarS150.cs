/*
 * Gives HighCrane a catalogue row and the measurements from which it builds the model and sets the
 * movements.
 */
using Kr.Content.Machines;

[assembly: Machine<BrennarS150>]

namespace Kr.Content.Machines;

/// <summary>White, flat-topped and taller than every house: nobody has a better view.</summary>
internal sealed class BrennarS150 : HighCrane
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_S150_TowerCrane, KrMachine.ManufacturerID.Brennar, "S150")
    {
        Stage = KrEVOStage.EVO3,
        Level = 15,
        Price = 690_000,
        Tonnes = 85,
        Jobs =
        [
            Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank4, height: 55),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1, height: 55),
        ],
    };

    /// <summary>
    /// Peak stays 0, which makes the beam 1.7 high, leaves out the stays and brings in travelling
    /// ballast; Base 4 is over 3.5, so five slabs lie on each side of the foot.
    /// </summary>
    protected override Make Design { get; } = new("BRENNAR", "S150", Paints.BrennarWhite, Paints.BrennarYellow, Jib: 58.6, Reach: 58,
        Counter: 17, Base: 4, Mast: 1.05,
        KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3 | KrMachineCategoryRank.Rank4);
}
