/*
 * Fills in BuildersMerchant for a parcel of 70 m by 72.5 m; whatever is not set here, such as the
 * layout, stays as the base class has it.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<ValeTimberAndBrick>]

namespace Kr.Content.World.Places;

/// <summary>Vale Timber &amp; Brick, between the school and the town.</summary>
internal sealed class ValeTimberAndBrick : BuildersMerchant
{
    public override string Id => "BuildingMerchantEVO1";

    public override Oblong Area => new(-430, -750, -360, -677.5f);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/cow"];

    protected override string Firm => "VALE TIMBER AND BRICK";
}
