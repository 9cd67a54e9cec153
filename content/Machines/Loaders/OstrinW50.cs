/*
 * Describes a 25-tonne wheel loader by its catalogue row and Design alone, and overrides none of
 * the drawing methods.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinW50>]

namespace Kr.Content.Machines;

/// <summary>A wheel loader that reaches over any side wall.</summary>
internal sealed class OstrinW50 : WheelLoader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_W50_WheelLoader, KrMachine.ManufacturerID.Ostrin, "W50")
    {
        Stage = KrEVOStage.EVO2,
        Level = 7,
        Price = 285_000,
        Tonnes = 25,
        Jobs = [Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank3)],
        OnTestTrack = 5,
    };

    /// <summary>
    /// OstrinW50WheelLoader writes the bucket's 4 and the top speed's 38 out again.
    /// </summary>
    protected override Make Design { get; } = new("OSTRIN", "W50", Paints.OstrinYellow, Paints.OstrinBlack, Size: 1, Bucket: 4,
        TopSpeed: 38);
}
