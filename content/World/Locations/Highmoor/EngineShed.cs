/*
 * Places a company yard whose street side, to the west, is the 100 m one; the base class lays it
 * out from these values.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Places;

[assembly: Kr.Content.World.Place<EngineShed>]

namespace Kr.Content.World.Places;

/// <summary>The Engine Shed, the company's yard by the railway.</summary>
internal sealed class EngineShed : CompanyYard
{
    public override string Id => "HomebaseEVO3";

    public override Oblong Area => new(-297.5f, 705, -227.5f, 805);

    public override Side Front => Side.West;

    /// <summary>Tall houses stand across the street.</summary>
    public override Film Film => new(
        [new(-58, 32, -8), new(-12, 25, -12), new(38, 14, -3), new(34, 8, 4)],
        [new(0, 2, 30), new(-8, 3, 34), new(-30, 4, 26)]);

    public override string[] Nearby => ["Sound/places/train"];

    /// <summary>
    /// Stands beside the gate in place of the default cottage.
    /// </summary>
    protected override string Office => "EngineHouse";

    /// <summary>
    /// Being set, it makes the base class fence round this plot.
    /// </summary>
    protected override Plot? Forecourt => CompanyHalls.Forecourt;

    /// <summary>
    /// Must hold at least four machines, since the yard takes entries 0 to 3.
    /// </summary>
    protected override KrMachine.MachineID[] Visitors => ShowPieces.Highmoor;
}
