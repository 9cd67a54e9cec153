/*
 * Fills in MixingWorks for a parcel of 142.5 m by 75 m; bins, tip and dressing stay those of the
 * base class, where AlderPit sets its own.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<BallastWharf>]

namespace Kr.Content.World.Places;

/// <summary>Ballast Wharf, where barges bring sand and gravel.</summary>
internal sealed class BallastWharf : MixingWorks
{
    public override string Id => "GravelPlantEVO2";

    public override Oblong Area => new(602.5f, -250, 745, -175);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/gull", "Sound/places/ship_horn"];

    protected override string Firm => "BALLAST WHARF";
}
