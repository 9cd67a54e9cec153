/*
 * Describes one big excavator by its catalogue row and its Design and leaves the shape to
 * TrackedExcavator.BuildModel, which scales everything by 0.98 and calls AddSweep for the band on
 * the doors and AddExtras for the bars round the cab.
 */
using Kr.Content.Machines;

[assembly: Machine<DunmarE34>]

namespace Kr.Content.Machines;

/// <summary>The cheapest big excavator.</summary>
internal sealed class DunmarE34 : TrackedExcavator
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Dunmar_E34_Excavator, KrMachine.ManufacturerID.Dunmar, "E34")
    {
        Level = 5,
        Price = 210_000,
        Tonnes = 34,
        Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank3)],
    };

    protected override Make Design { get; } = new("DUNMAR", "E34", Paints.DunmarMoss, Paints.DunmarCharcoal, Size: 0.98, Bucket: 1.8f);

    /// <summary>A plain band instead.</summary>
    protected override void AddSweep(Form f) =>
        f.Use(Design.Dark).Face(1.4415, false, (-2.46, 0.26), (-1.64, 0.26), (-1.64, 0.48), (-2.46, 0.48))
            .Face(1.4415, false, (-1.59, 0.26), (-0.77, 0.26), (-0.77, 0.48), (-1.59, 0.48));

    /// <summary>Bars before the windscreen and over the roof keep stones out of the cab.</summary>
    protected override void AddExtras(Model model)
    {
        Form house = model["House"].Form.Use(Design.Dark);
        for (int i = 0; i < 5; i++)
        {
            // Five bars from z = -1.37 to -1.37 + 4 * 0.2025 = -0.56, within the cab's -1.49 to
            // -0.44.
            double z = -1.37 + i * 0.2025;
            house.Tube(0.016, 0.08, (1.46, 0.58, z), (1.74, 0.62, z), (1.74, 1.02, z), (1.60, 1.62, z), (1.36, 2.20, z), (-0.20, 2.20, z),
                (-0.20, 2.03, z));
        }
        // Two crossbars tie the five together above the roof and reach 2 cm past the outermost on
        // each side.
        foreach (double x in new[] { 1.0, 0.2 }) house.Tube(0.016, 0, (x, 2.20, -1.39), (x, 2.20, -0.54));
    }
}
