/*
 * Fills in BuildersMerchant for a parcel of 72.5 m by 70 m with its front to the east; the rest
 * comes from the base class.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<QuaysideSupplies>]

namespace Kr.Content.World.Places;

/// <summary>Quayside Supplies.</summary>
internal sealed class QuaysideSupplies : BuildersMerchant
{
    public override string Id => "BuildingMerchantEVO2";

    public override Oblong Area => new(852.5f, 110, 925, 180);

    public override Side Front => Side.East;

    public override string[] Nearby => ["Sound/places/gull", "Sound/places/ship_horn"];

    protected override string Firm => "QUAYSIDE SUPPLIES";
}
