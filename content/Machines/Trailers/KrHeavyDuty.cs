/*
 * Fills in what HeavyLoader leaves open for one trailer: its catalogue row and its Design.
 */
using Kr.Content.Machines;

[assembly: Machine<KrHeavyDuty>]

namespace Kr.Content.Machines;

/// <summary>Takes any machine, even the drilling rig, and its tail steers.</summary>
internal sealed class KrHeavyDuty : HeavyLoader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_SemiTrailer_HeavyDuty, KrMachine.ManufacturerID.Marnock,
        "Heavy-duty")
    {
        Stage = KrEVOStage.EVO2,
        Level = 9,
        Price = 140_000,
        Tonnes = 22,
        Jobs =
        [
            Job(KrMachineCategory.TransportVehicle, KrMachineCategoryRank.Rank4),
            Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank4),
        ],
    };

    /// <summary>
    /// HeavyLoader gives the second paint to the ramps alone, so they are white, while neck, bed
    /// and edges take the first.
    /// </summary>
    protected override Make Design { get; } = new("MARNOCK", Paints.MarnockBlue, Paints.BrennarWhite);
}
