/*
 * Places a builders' merchant of 70 by 72.5 m with its front to the north; the layout comes from
 * the base classes, which read these values.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<CityBuildersMarket>]

namespace Kr.Content.World.Places;

/// <summary>City Builders' Market.</summary>
internal sealed class CityBuildersMarket : BuildersMerchant
{
    public override string Id => "BuildingMerchantEVO3";

    public override Oblong Area => new(-195, 777.5f, -125, 850);

    public override Side Front => Side.North;

    public override string[] Nearby => ["Sound/places/tram_bell"];

    protected override string Firm => "CITY BUILDERS MARKET";
}
