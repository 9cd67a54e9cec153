/*
 * Describes a tractor for rough ground: RoadTractor gives it the fifth wheel and the way it
 * drives, and this class the row, the measures, a low sleeper cab and its extras. AddExtras needs
 * the parts Cab and Chassis to exist.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinT66Tractor>]

namespace Kr.Content.Machines;

/// <summary>Takes trailers to where no road goes.</summary>
internal sealed class OstrinT66Tractor : RoadTractor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_T66_Tractor, KrMachine.ManufacturerID.Ostrin, "T66 Tractor")
    {
        Stage = KrEVOStage.EVO3,
        Level = 14,
        Price = 180_000,
        Tonnes = 11,
        Jobs = [Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank3)],
    };

    protected override RoadTruck.Make Design { get; } = new("OSTRIN", "T66", Paints.OstrinYellow, Paints.OstrinBlack, Axles: [-3.50, -4.85],
        FrameEnd: -5.75) { PullsWithAll = true };

    /// <summary>
    /// Tune turns this into torque: 2500 · 430 / 370 is about 2905, before the truck's weight is
    /// reckoned in.
    /// </summary>
    protected override int Kilowatts => 430;

    protected override float TopSpeed => 80;

    /// <summary>
    /// Further back than usual, because the spare wheel stands at -1.34 behind the cab; catwalk and
    /// hoses begin behind it.
    /// </summary>
    protected override double FreeFrom => -1.50;

    protected override void AddCab(Model model, Part chassis) =>
        SleeperCab.Add(model, chassis, Design, SleeperCab.Roof.Low, DayCab.OstrinFace);

    protected override void AddExtras(Model model)
    {
        // A row of lamps over the windscreen for unlit tracks, and a spare wheel behind the cab
        Form f = model["Cab"].Form;
        f.Use(Paints.OstrinBlack).Tube(0.022, 0.06, (-0.62, 2.28, -0.98), (-0.56, 2.46, -0.98), (-0.56, 2.46, 0.98), (-0.62, 2.28, 0.98));
        foreach (double z in new[] { -0.75, -0.25, 0.25, 0.75 }) f.WorkLamp((-0.50, 2.54, z), 0.16);
        model["Chassis"].Form.At((-1.34, 1.60, -0.18), () => model["Chassis"].Form.RoadWheel(0.50, 0.28, Paints.Aluminium), yaw: -90);
        model["Chassis"].Form.Use(Paints.OstrinBlack).Box((-1.40, 1.0, -0.24), (-1.28, 1.62, -0.12), 0.015);
    }
}
