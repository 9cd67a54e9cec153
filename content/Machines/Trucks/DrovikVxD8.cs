/*
 * Declares the heaviest of the VX tractors through RoadTractor's overrides, with SleeperCab's
 * giant roof. AddExtras draws a cooling tower behind the cab, and CabSpace and FreeFrom are set to
 * suit it.
 */
using Kr.Content.Machines;

[assembly: Machine<DrovikVxD8>]

namespace Kr.Content.Machines;

/// <summary>Four axles and 540 kW: it feels no load at all.</summary>
internal sealed class DrovikVxD8 : RoadTractor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VX_Tractor_D8, KrMachine.ManufacturerID.DROVIK, "VX D8")
    {
        Stage = KrEVOStage.EVO3,
        Level = 17,
        Price = 310_000,
        Tonnes = 15,
        Jobs = [Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank4)],
    };

    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VX D8", Paints.DrovikRed, Paints.BrennarWhite,
        Axles: [-1.85, -4.60, -5.95], FrameEnd: -6.90) { Steered = 1 };

    protected override int Kilowatts => 540;

    protected override float TopSpeed => 80;

    protected override (double Back, double Top) CabSpace => (-0.78, 3.8);

    /// <summary>
    /// The tower's rear is at -1.62 and its lettering at -1.627, so the free stretch begins just
    /// behind both. A deeper tower needs a lower value.
    /// </summary>
    protected override double FreeFrom => -1.66;

    protected override void AddCab(Model model, Part chassis) =>
        SleeperCab.Add(model, chassis, Design, SleeperCab.Roof.Giant, SleeperCab.DrovikFace);

    protected override void AddExtras(Model model)
    {
        // The tower behind the cab that cools so much engine
        Form f = model["Chassis"].Form;
        f.Use(Paints.DrovikRed).Box((-1.62, 1.02, -1.16), (-1.06, 3.05, 1.16), 0.06);
        f.BothSides(() => f.At((-1.34, 2.05, 1.162), () => f.Grille(0.44, 1.70, 14, Paints.CabGrey, Paints.CabGrey)));
        f.At((-1.622, 2.10, 0), () => f.Grille(1.90, 1.50, 12, Paints.CabGrey, Paints.CabGrey), yaw: -90);
        // The figure is typed here and not taken from Kilowatts; change both. It stands below the
        // grille, whose lower edge is 2.10 - 0.75 = 1.35.
        f.Use(Paints.BrennarWhite).At((-1.627, 1.14, 0.72), () => f.Letters("540", 0.16, centred: true), yaw: -90);
        // Reaches forward past the drawn tower's front at -1.06 to -0.78, the Back of CabSpace,
        // and so closes the gap between them.
        f.Solid((-1.6, 1.0, -1.15), (-0.78, 3.05, 1.15));
    }
}
