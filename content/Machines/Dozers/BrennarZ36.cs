/*
 * Describes a dozer of 22 tonnes by filling in what the base class asks for: catalogue row,
 * paints, size, a cab 8 percent taller and three ripper teeth. The base builds the whole model and
 * calls AddGuard while it draws the cab, then AddExtras once the parts exist, so both draw in the
 * measures of size 1.
 */
using Kr.Content.Machines;

[assembly: Machine<BrennarZ36>]

namespace Kr.Content.Machines;

/// <summary>A nimble and strong bulldozer.</summary>
internal sealed class BrennarZ36 : Dozer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_Z36_Dozer, KrMachine.ManufacturerID.Brennar, "Z36")
    {
        Stage = KrEVOStage.EVO2,
        Level = 6,
        Price = 270_000,
        Tonnes = 22,
        Jobs = [Job(KrMachineCategory.Blade, KrMachineCategoryRank.Rank3), Job(KrMachineCategory.Ripping, KrMachineCategoryRank.Rank2)],
    };

    protected override Make Design { get; } = new("BRENNAR", "Z36", Paints.BrennarWhite, Paints.CabGrey, Size: 0.86)
    {
        BladePaint = Paints.BrennarYellow,
    };

    protected override double CabHeight => 1.08;

    protected override int Teeth => 3;

    /// <summary>With bars before the rear window, for the ripper throws stones.</summary>
    protected override void AddGuard(Form f)
    {
        // The base leaves its own paint on the form, so the dark finish has to be chosen after it.
        base.AddGuard(f);
        f.Use(Design.Dark);
        // Six bars 0.248 apart run from z = -0.62 to 0.62.
        for (int i = 0; i < 6; i++) f.Tube(0.014, 0, (-1.36, 2.12, -0.62 + i * 0.248), (-1.33, 3.20, -0.62 + i * 0.248));
        // The crossbars lean with the upright ones: at y = 3.20 x is -1.36 + 1.08 * 0.03, about
        // -1.33.
        foreach (double y in new[] { 2.12, 3.20 }) f.Tube(0.018, 0, (-1.36 + (y - 2.12) * 0.03, y, -0.80),
            (-1.36 + (y - 2.12) * 0.03, y, 0.80));
    }

    /// <summary>The ends of the blade bend forward, and the trash rack above it keeps stones out of the cooler.</summary>
    protected override void AddExtras(Model model)
    {
        Form f = model["Blade"].Form.Use(Design.BladePaint);
        f.BothSides(() => f.Top(-0.34, 1.22, 0.012, (0.13, 1.95), (0.17, 1.90), (0.62, 2.18), (0.59, 2.23)));
        f.Use(Design.Dark).Tube(0.022, 0.05, (0.30, 1.22, -1.0), (0.42, 1.50, -0.96), (0.42, 1.50, 0.96), (0.30, 1.22, 1.0));
        for (int i = 0; i < 7; i++) f.Tube(0.012, 0, (0.30, 1.22, -0.75 + i * 0.25), (0.42, 1.50, -0.75 + i * 0.25));
        Form chassis = model["Chassis"].Form.Use(Design.BladePaint);
        // The bonnet's side lies at 0.62; the stripe stands 2.5 mm outside it, or it would sink
        // into the paint.
        chassis.BothSides(() => chassis.Face(0.6225, false, (0.36, 1.88), (1.88, 1.80), (1.88, 1.90), (0.36, 1.98)));
    }
}
