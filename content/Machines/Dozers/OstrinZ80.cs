/*
 * Enters the dozer of 39 tonnes in the catalogue and gives its paints; at size 1 it takes the base
 * class's measures unscaled, with the usual cab, guard and single ripper tooth.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinZ80>]

namespace Kr.Content.Machines;

/// <summary>A bulldozer that never slows down.</summary>
internal sealed class OstrinZ80 : Dozer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_Z80_Dozer, KrMachine.ManufacturerID.Ostrin, "Z80")
    {
        Stage = KrEVOStage.EVO2,
        Level = 11,
        Price = 460_000,
        Tonnes = 39,
        Jobs = [Job(KrMachineCategory.Blade, KrMachineCategoryRank.Rank3), Job(KrMachineCategory.Ripping, KrMachineCategoryRank.Rank2)],
        OnTestTrack = 8,
    };

    protected override Make Design { get; } = new("OSTRIN", "Z80", Paints.OstrinYellow, Paints.OstrinBlack, Size: 1);
}
