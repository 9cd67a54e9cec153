/*
 * Lists the crane for the catalogue and gives MobileCrane the few values it needs to build the
 * model.
 */
using Kr.Content.Machines;

[assembly: Machine<BrennarM60>]

namespace Kr.Content.Machines;

/// <summary>A mobile crane that lifts two minutes after arriving.</summary>
internal sealed class BrennarM60 : MobileCrane
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_M60_MobileCrane, KrMachine.ManufacturerID.Brennar, "M60")
    {
        Stage = KrEVOStage.EVO2,
        Level = 7,
        Price = 480_000,
        Tonnes = 36,
        Jobs =
        [
            Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank3, height: 45),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1, height: 45),
        ],
        OnTestTrack = 9,
    };

    /// <summary>
    /// Boom, Sections and Under keep their defaults, so the tip lies at 9.6 - 0.72 + 4 * 0.13 +
    /// 0.28 = 9.68.
    /// </summary>
    protected override Make Design { get; } = new("BRENNAR", "M60", Paints.BrennarYellow, Paints.CabGrey,
        Carrier: Paints.BrennarWhite, Size: 1);
}
