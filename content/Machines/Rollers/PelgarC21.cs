using Kr.Content.Machines;

[assembly: Machine<PelgarC21>]

namespace Kr.Content.Machines;

/// <summary>A soil compactor whose feet climb fresh fill.</summary>
internal sealed class PelgarC21 : Compactor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Pelgar_C21_Compactor, KrMachine.ManufacturerID.Pelgar, "C21")
    {
        Stage = KrEVOStage.EVO2,
        Level = 7,
        Price = 110_000,
        Tonnes = 15,
        Jobs = [Job(KrMachineCategory.CompactingSoil, KrMachineCategoryRank.Rank3)],
    };

    protected override Make Design { get; } = new("PELGAR", "C21", Paints.PelgarTurquoise, Paints.PelgarGrey, Size: 1.07, TopSpeed: 13);

    protected override double CabHeight => 0.95;

    protected override bool HasFeet => true;

    /// <summary>A hoop behind the cab keeps it whole if the roller falls over; combs clean the drum between its feet.</summary>
    protected override void AddExtras(Model model)
    {
        Form rear = model["Rear"].Form.Use(Design.Main);
        rear.Tube(0.05, 0.16, (-1.02, 1.10, -0.90), (-1.02, 3.02, -0.90), (-1.02, 3.02, 0.90), (-1.02, 1.10, 0.90));
        Form front = model["Front"].Form.Use(Paints.WornSteel);
        for (int i = 0; i < 9; i++)
        {
            double z = (i - 4) * 0.262;
            front.Side(z - 0.05, z + 0.05, 0.01, (2.26, 0.84), (2.46, 0.80), (2.46, 0.90), (2.30, 0.92));
        }
    }
}
