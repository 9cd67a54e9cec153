/*
 * Fills in BankHouse for a parcel of 25 m by 20 m, which AllPlaces finds through the assembly
 * attribute; unlike ShippersBank it sets its own Depth.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<FarmersSavings>]

namespace Kr.Content.World.Places;

/// <summary>Farmers' Savings on the market square.</summary>
internal sealed class FarmersSavings : BankHouse
{
    public override string Id => "BankEVO1";

    public override Oblong Area => new(-272.5f, -347.5f, -247.5f, -327.5f);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/whistle"];

    protected override string Firm => "FARMERS SAVINGS";

    protected override float Depth => 11;
}
