using Kr.Content.Machines;

[assembly: Machine<DunmarW31>]

namespace Kr.Content.Machines;

/// <summary>The wheel loader with the most shovel for the money.</summary>
internal sealed class DunmarW31 : WheelLoader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Dunmar_W31_WheelLoader, KrMachine.ManufacturerID.Dunmar, "W31")
    {
        Level = 5,
        Price = 135_000,
        Tonnes = 14,
        Jobs = [Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank2)],
    };

    protected override Make Design { get; } = new("DUNMAR", "W31", Paints.DunmarMoss, Paints.DunmarCharcoal, Size: 0.855, Bucket: 2.6f,
        TopSpeed: 38);

    /// <summary>A guard on the bucket's rim keeps a heaped load from falling on the boom.</summary>
    protected override void AddExtras(Model model)
    {
        Form bucket = model["Bucket"].Form.Use(Design.Dark)
            .Tube(0.022, 0.06, (0.66, 1.06, -1.40), (0.80, 1.36, -1.40), (0.80, 1.36, 1.40), (0.66, 1.06, 1.40));
        for (int i = 0; i < 13; i++) bucket.Tube(0.012, 0, (0.66, 1.06, -1.2 + i * 0.2), (0.80, 1.36, -1.2 + i * 0.2));
    }
}
