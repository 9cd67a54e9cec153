/*
 * Declares the long road tractor through the overrides that RoadTractor reads: row, design, power
 * and cab.
 */
using Kr.Content.Machines;

[assembly: Machine<ColvaneK88Long>]

namespace Kr.Content.Machines;

/// <summary>Stays calm under heavy loads. Its driver sleeps on board.</summary>
internal sealed class ColvaneK88Long : RoadTractor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.CV_K88_Tractor_Long, KrMachine.ManufacturerID.Colvane, "K88 Long")
    {
        Stage = KrEVOStage.EVO2,
        Level = 9,
        Price = 150_000,
        Tonnes = 10,
        Jobs = [Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank3)],
    };

    protected override RoadTruck.Make Design { get; } = new("COLVANE", "K88", Paints.ColvaneSand, Paints.ColvaneBrown, Axles: [-3.65, -5.0],
        FrameEnd: -5.95);

    protected override int Kilowatts => 430;

    /// <summary>
    /// The bunk version of the cab draws its own exhaust behind its back wall, so Stack is not
    /// called here as it is for the short tractor.
    /// </summary>
    protected override void AddCab(Model model, Part chassis) => ColvaneCab.Add(model, chassis, Design, hasBunk: true);
}
