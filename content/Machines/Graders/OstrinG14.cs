/*
 * Gives the large motor grader its catalogue data, its colours and its own bodywork, while
 * MotorGrader builds the rig. BuildTemplate there reads Design.Size, Design.TopSpeed and Teeth, so
 * these values change how the machine drives and works. The two Add methods only draw shapes.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinG14>]

namespace Kr.Content.Machines;

/// <summary>The motor grader with the widest blade and a ripper.</summary>
internal sealed class OstrinG14 : MotorGrader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_G14_MotorGrader, KrMachine.ManufacturerID.Ostrin, "G14")
    {
        Stage = KrEVOStage.EVO3,
        Level = 12,
        Price = 340_000,
        Tonnes = 24,
        Jobs = [Job(KrMachineCategory.Blade, KrMachineCategoryRank.Rank4), Job(KrMachineCategory.Ripping, KrMachineCategoryRank.Rank3)],
    };

    /// <summary>
    /// Size also stretches the blade's working limits in the rig: 0.75 * 1.17 gives a maxHeight of
    /// about 0.88, and 1.8 * 1.17 a range of about 2.11.
    /// </summary>
    protected override Make Design { get; } = new("OSTRIN", "G14", Paints.OstrinYellow, Paints.OstrinBlack, Size: 1.17, TopSpeed: 45);

    /// <summary>
    /// Anything above zero makes BuildTemplate add a ripper with so many teeth, which the Ripping
    /// job above needs.
    /// </summary>
    protected override int Teeth => 5;

    /// <summary>Higher and square, with one long air inlet on each side and two exhaust pipes.</summary>
    protected override void AddBonnet(Form f)
    {
        Finish paint = Design.Main;
        Finish dark = Design.Dark;
        f.Use(dark).Box((-3.40, 1.12, -0.52), (-0.50, 1.60, 0.52), 0.03);
        f.Use(paint).Side(-0.62, 0.62, 0.05, (-3.56, 1.52), (-0.46, 1.52), (-0.46, 2.02), (-2.90, 2.02), (-3.52, 1.92))
            .Side(-0.40, 0.40, 0.04, (-2.9, 2.0), (-0.60, 2.0), (-0.66, 2.12), (-2.8, 2.12));
        f.BothSides(() =>
        {
            f.At((-1.96, 1.34, 0.522), () => f.Grille(2.5, 0.30, 7, dark, dark));
            f.Use(dark).Face(0.6215, false, (-3.40, 1.60), (-0.54, 1.60), (-0.54, 1.70), (-3.40, 1.70));
        });
        // The hood's end leans and stands at x = -3.54 at this height, so the grille lies 5 mm
        // behind it.
        f.At((-3.545, 1.72, 0), () => f.Grille(0.9, 0.26, 6, dark, dark), yaw: -90);
        f.Use(dark).At((-1.30, 1.77, 0.622), () => f.Letters(Design.Type, 0.17, centred: true))
            .At((-1.30, 1.77, -0.622), () => f.Letters(Design.Type, 0.17, centred: true), yaw: 180);
        AddStacks(f, -1.90);
        // The pipe starts at 1.98, below the hood's top at 2.12, so that no gap shows at its foot.
        f.ExhaustPipe(0.05, 0.08, (-2.30, 1.98, 0.30), (-2.30, 2.66, 0.30), (-2.42, 2.76, 0.30));
    }

    /// <summary>Lamps on a bar before the windscreen, and a hood over the doors.</summary>
    protected override void AddExtras(Model model)
    {
        Form f = model["Chassis"].Form;
        f.Use(Design.Dark).Tube(0.022, 0.06, (1.00, 2.90, -0.50), (1.20, 3.02, -0.50), (1.20, 3.02, 0.50), (1.00, 2.90, 0.50));
        foreach (double z in new[] { -0.30, 0.30 }) f.WorkLamp((1.24, 3.12, z), 0.13);
        f.Use(Design.Main).Side(-0.86, 0.86, 0.012, (-0.50, 2.94), (1.04, 2.94), (1.10, 2.98), (-0.50, 2.98));
    }
}
