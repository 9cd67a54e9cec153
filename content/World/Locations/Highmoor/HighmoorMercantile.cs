/*
 * Places a bank in a narrow gap, facing south, with a shorter camera flight than its base class
 * gives.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<HighmoorMercantile>]

namespace Kr.Content.World.Places;

/// <summary>Highmoor Mercantile, near the boulevard.</summary>
internal sealed class HighmoorMercantile : BankHouse
{
    public override string Id => "BankEVO3";

    /// <summary>
    /// 30 by 22.5 m, which just holds the house: that ends 13.5 + 8 = 21.5 m in.
    /// </summary>
    public override Oblong Area => new(-592.5f, 625, -562.5f, 647.5f);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/tram_bell"];

    /// <summary>Between towers there is little room to fly.</summary>
    public override Film Film => new([new(24, 13, -17), new(14, 7, -14), new(6, 4, -10)], [new(0, 6, Depth - 6), new(0, 8, Depth - 6)], 5);

    protected override string Firm => "HIGHMOOR MERCANTILE";
}
