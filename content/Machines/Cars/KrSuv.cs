/*
 * Gives an Offroader the company's colours and a free, hidden catalogue row bound to its location;
 * everything else is inherited.
 */
using Kr.Content.Machines;

[assembly: Machine<KrSuv>]

namespace Kr.Content.Machines;

/// <summary>The company's own car. Every homebase lends it for nothing.</summary>
internal sealed class KrSuv : Offroader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_SUV, KrMachine.ManufacturerID.Marnock, "SUV")
    {
        Level = 0,
        Price = 0,
        Tonnes = 2,
        Jobs = [Job(KrMachineCategory.None, KrMachineCategoryRank.Rank1)],
        IsHidden = true,
        IsLocationBound = true,
    };

    /// <summary>
    /// Writing for the flanks, then body paint, then the finish of roof and stripes.
    /// </summary>
    protected override Make Design { get; } = new("GROUNDWORK", Paints.MarnockBlue, Paints.BrennarWhite);
}
