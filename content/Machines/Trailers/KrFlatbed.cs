/*
 * Fills in what DeckTrailer leaves open for one flatbed: its catalogue row, with a single goods
 * job of rank 3, and the name and two paints of its Design.
 */
using Kr.Content.Machines;

[assembly: Machine<KrFlatbed>]

namespace Kr.Content.Machines;

/// <summary>Brings the parts of a house in one trip.</summary>
internal sealed class KrFlatbed : DeckTrailer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_SemiTrailer_Flatbed, KrMachine.ManufacturerID.Marnock, "Flatbed")
    {
        Level = 5,
        Price = 26_000,
        Tonnes = 6,
        Jobs = [Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank3)],
    };

    protected override Make Design { get; } = new("MARNOCK", Paints.MarnockBlue, Paints.OstrinBlack);
}
