using Kr.Content.Machines;

[assembly: Machine<TrevaZ20>]

namespace Kr.Content.Machines;

/// <summary>A bulldozer that is light enough to shape humps.</summary>
internal sealed class TrevaZ20 : Dozer
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.TREVA_Z20_Dozer, KrMachine.ManufacturerID.TREVA, "Z20")
    {
        Level = 3,
        Price = 120_000,
        Tonnes = 14,
        Jobs = [Job(KrMachineCategory.Blade, KrMachineCategoryRank.Rank2), Job(KrMachineCategory.Ripping, KrMachineCategoryRank.Rank1)],
    };

    protected override Make Design { get; } = new("TREVA", "Z20", Paints.TrevaBlue, Paints.TrevaNavy, Size: 0.75);

    protected override double CabHeight => 1.22;

    protected override int Teeth => 3;

    /// <summary>Two round hoops from the tank over the roof down to the steps.</summary>
    protected override void AddGuard(Form f)
    {
        f.Use(Design.Dark).BothSides(() =>
            f.Tube(0.055, 0.22, (-1.52, 1.62, 0.90), (-1.42, 3.30, 0.90), (0.24, 3.30, 0.90), (0.48, 2.30, 1.06), (0.34, 1.42, 1.06)));
        foreach (double x in new[] { -1.20, 0.02 }) f.Tube(0.04, 0, (x, 3.30, -0.90), (x, 3.30, 0.90));
    }

    /// <summary>Cheeks at the ends of the blade keep the earth on it; a white stripe runs along the bonnet.</summary>
    protected override void AddExtras(Model model)
    {
        Form blade = model["Blade"].Form.Use(Design.Dark);
        blade.BothSides(() => blade.Side(1.945, 1.985, 0.01, (0.14, -0.36), (0.50, -0.34), (0.54, 0.10), (0.38, 1.16), (0.16, 1.20)));
        Form chassis = model["Chassis"].Form.Use(Paints.BrennarWhite);
        chassis.BothSides(() => chassis.Face(0.6225, false, (0.36, 1.92), (1.84, 1.84), (1.84, 1.88), (0.36, 1.96)));
    }
}
