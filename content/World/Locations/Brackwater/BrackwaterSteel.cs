/*
 * Fills in SteelMill for a parcel of 105 m by 135 m, whose middle decides the stage under which
 * AllPlaces sorts it.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<BrackwaterSteel>]

namespace Kr.Content.World.Places;

/// <summary>Brackwater Steel and Precast.</summary>
internal sealed class BrackwaterSteel : SteelMill
{
    public override string Id => "SteelFactory";

    public override Oblong Area => new(950, -130, 1055, 5);

    public override Side Front => Side.West;

    public override string[] Nearby => ["Sound/places/ship_horn"];

    protected override string Firm => "BRACKWATER STEEL";
}
