using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.MachineSystem;

[assembly: Machine<KrLowLoader>]

namespace Kr.Content.Machines;

/// <summary>A low loader for machines of up to 40 tonnes.</summary>
internal sealed class KrLowLoader : LowLoader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_SemiTrailer_LowLoader, KrMachine.ManufacturerID.Marnock, "KR")
    {
        Level = 3,
        Price = 74_000,
        Upkeep = 350,
        Delivery = 110,
        Tonnes = 12,
        Jobs =
        [
            Job(KrMachineCategory.TransportVehicle, KrMachineCategoryRank.Rank3),
            Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank3),
        ],
        OnTestTrack = 6,
    };

    protected override Make Design { get; } = new("KR", Paints.DrovikRed, Paints.OstrinBlack);
}
