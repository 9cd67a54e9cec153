using Kr.Content.Machines;

[assembly: Machine<TrevaG85>]

namespace Kr.Content.Machines;

/// <summary>A motor grader: nothing leaves a finer finish, and it needs no low loader.</summary>
internal sealed class TrevaG85 : MotorGrader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.TREVA_G85_MotorGrader, KrMachine.ManufacturerID.TREVA, "G85")
    {
        Level = 4,
        Price = 140_000,
        Tonnes = 15,
        Jobs = [Job(KrMachineCategory.Blade, KrMachineCategoryRank.Rank2)],
    };

    protected override Make Design { get; } = new("TREVA", "G85", Paints.TrevaBlue, Paints.TrevaNavy, Size: 1, TopSpeed: 40);
}
