/*
 * Places a steel mill of 135 by 105 m, the size its base class is laid out for, with its front to
 * the south.
 */
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<HighmoorSteelAndGlass>]

namespace Kr.Content.World.Places;

/// <summary>Highmoor Steel and Glass.</summary>
internal sealed class HighmoorSteelAndGlass : SteelMill
{
    public override string Id => "SteelFactoryEVO3";

    public override Oblong Area => new(-330, 1055, -195, 1160);

    public override Side Front => Side.South;

    public override string[] Nearby => ["Sound/places/train"];

    protected override string Firm => "HIGHMOOR STEEL";
}
