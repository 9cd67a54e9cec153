/*
 * Gives an Offroader a hidden catalogue row and a grey design; shape, engine and tuning are
 * inherited.
 */
using Kr.Content.Machines;

[assembly: Machine<KrDebugCar>]

namespace Kr.Content.Machines;

/// <summary>For whoever builds the game: the same car in grey.</summary>
internal sealed class KrDebugCar : Offroader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_DebugCar, KrMachine.ManufacturerID.Marnock, "Test car")
    {
        Level = 0,
        Price = 0,
        Tonnes = 2,
        Jobs = [Job(KrMachineCategory.None, KrMachineCategoryRank.Rank1)],
        IsHidden = true,
    };

    /// <summary>
    /// The writing goes on both flanks, the first finish on the body, the second on roof and
    /// stripes.
    /// </summary>
    protected override Make Design { get; } = new("TEST CAR", Paints.Aluminium.On(SurfaceKind.Paint), Paints.CabGrey);
}
