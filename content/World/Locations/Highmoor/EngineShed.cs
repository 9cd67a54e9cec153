using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<EngineShed>]

namespace Kr.Content.World.Places;

/// <summary>The Engine Shed, the company's yard by the railway.</summary>
internal sealed class EngineShed : CompanyYard
{
    public override string Id => "HomebaseEVO3";

    public override Oblong Area => new(-297.5f, 705, -227.5f, 805);

    public override Side Front => Side.West;

    public override string[] Nearby => ["Sound/places/train"];
}
