/*
 * Declares the short road tractor, which shares names and paints with the long one but lists a
 * single rear axle and takes the day cab.
 */
using Kr.Content.Machines;

[assembly: Machine<ColvaneK88Short>]

namespace Kr.Content.Machines;

/// <summary>A tractor on two axles that turns in the tightest circle.</summary>
internal sealed class ColvaneK88Short : RoadTractor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.CV_K88_Tractor_Short, KrMachine.ManufacturerID.Colvane, "K88")
    {
        Stage = KrEVOStage.EVO2,
        Level = 7,
        Price = 115_000,
        Tonnes = 8,
        Jobs = [Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank2)],
    };

    protected override RoadTruck.Make Design { get; } = new("COLVANE", "K88", Paints.ColvaneSand, Paints.ColvaneBrown, Axles: [-3.35],
        FrameEnd: -4.30);

    protected override int Kilowatts => 350;

    protected override float SteerAngle => 48;

    protected override (double Back, double Top) CabSpace => (-0.66, 3.15);

    /// <summary>
    /// Lies 0.10 behind the Back of CabSpace; move the two together so that they do not overlap.
    /// </summary>
    protected override double FreeFrom => -0.76;

    protected override void AddCab(Model model, Part chassis)
    {
        ColvaneCab.Add(model, chassis, Design);
        // The day version of the cab draws no exhaust, so it is added here, to the chassis.
        Stack(chassis.Form, 3.2);
    }
}
