/*
 * Fills in what LowLoader leaves open for one trailer: its catalogue row and its Design.
 */
using Kr.Content.Machines;

[assembly: Machine<KrLowLoader>]

namespace Kr.Content.Machines;

/// <summary>A low loader for machines of up to 50 tonnes.</summary>
internal sealed class KrLowLoader : LowLoader
{
    /// <summary>
    /// Rank 3 of the goods job is the highest that LowLoader's BuildTemplate passes to
    /// AddCargoArea; a higher one would need a change there too.
    /// </summary>
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_SemiTrailer_LowLoader, KrMachine.ManufacturerID.Marnock, "KR")
    {
        Stage = KrEVOStage.EVO2,
        Level = 6,
        Price = 64_000,
        Tonnes = 11,
        Jobs =
        [
            Job(KrMachineCategory.TransportVehicle, KrMachineCategoryRank.Rank3),
            Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank3),
        ],
        OnTestTrack = 6,
    };

    protected override Make Design { get; } = new("MARNOCK", Paints.MarnockBlue, Paints.OstrinBlack);
}
