/*
 * Fills in BankHouse for a parcel of 30 m by 22.5 m and keeps the Depth of the base class, which
 * FarmersSavings overrides.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<ShippersBank>]

namespace Kr.Content.World.Places;

/// <summary>Shippers' Bank, behind the quays.</summary>
internal sealed class ShippersBank : BankHouse
{
    public override string Id => "BankEVO2";

    public override Oblong Area => new(887.5f, 282.5f, 917.5f, 305);

    public override Side Front => Side.North;

    public override string[] Nearby => ["Sound/places/gull"];

    protected override string Firm => "SHIPPERS BANK";
}
