using Kr.Content.Machines;

[assembly: Machine<KrHalfpipe>]

namespace Kr.Content.Machines;

/// <summary>The cheapest cubic metre on wheels: two axles, and a body of flat sheets.</summary>
internal sealed class KrHalfpipe : HalfpipeTrailer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_SemiTrailer_Halfpipe, KrMachine.ManufacturerID.Marnock,
        "Halfpipe")
    {
        Level = 4,
        Price = 28_000,
        Tonnes = 6,
        Jobs = [Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank2)],
    };

    protected override Make Design { get; } = new("MARNOCK", "KR20", Paints.MarnockBlue, Paints.BrennarWhite, Bed: 20,
        Axles: [-4.95, -6.26],
        Rear: -7.05, Rim: 2.62) { HasEdges = true };
}
