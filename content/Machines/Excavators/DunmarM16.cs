/*
 * Describes a wheeled excavator by its catalogue row, its Design and a blade, and adds bars round
 * the cab once the model has its House part.
 */
using Kr.Content.Machines;

[assembly: Machine<DunmarM16>]

namespace Kr.Content.Machines;

/// <summary>An excavator that drives itself to work.</summary>
internal sealed class DunmarM16 : WheelExcavator
{
    public override CatalogueRow Row { get; } =
        new(KrMachine.MachineID.Dunmar_M16_WheelExcavator, KrMachine.ManufacturerID.Dunmar, "M16")
        {
            Level = 3,
            Price = 105_000,
            Tonnes = 16,
            Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank2)],
        };

    protected override Make Design { get; } = new("DUNMAR", "M16", Paints.DunmarMoss, Paints.DunmarCharcoal, Arm: 0.71, Stick: 0.74,
        Tail: 2.10, Bucket: 0.8f, TopSpeed: 30);

    protected override bool HasBlade => true;

    /// <summary>Bars over the roof and before the windscreen, as all of this maker's excavators have.</summary>
    protected override void AddExtras(Model model)
    {
        Form house = model["House"].Form.Use(Design.Dark);
        for (int i = 0; i < 4; i++)
        {
            // Four bars from z = -1.14 to -1.14 + 3 * 0.24 = -0.42.
            double z = -1.14 + i * 0.24;
            house.Tube(0.013, 0.06, (1.16, 0.50, z), (1.32, 0.54, z), (1.32, 0.94, z), (1.16, 1.94, z), (-0.10, 1.96, z), (-0.10, 1.80, z));
        }
        // The crossbars lie at 1.95, between the bars' 1.94 in front and 1.96 behind, and so meet
        // all four along the roof.
        foreach (double x in new[] { 0.86, 0.24 }) house.Tube(0.013, 0, (x, 1.95, -1.16), (x, 1.95, -0.40));
    }
}
