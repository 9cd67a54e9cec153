/*
 * Places a mixing works whose 125 m side lies along the street to the west, the least size its
 * base class allows.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<RingRoadMixingWorks>]

namespace Kr.Content.World.Places;

/// <summary>Ring Road Mixing Works.</summary>
internal sealed class RingRoadMixingWorks : MixingWorks
{
    public override string Id => "GravelPlantEVO3";

    public override Oblong Area => new(-70, 820, 5, 945);

    public override Side Front => Side.West;

    public override string[] Nearby => ["Sound/places/tram_bell"];

    protected override string Firm => "MIXING WORKS";
}
