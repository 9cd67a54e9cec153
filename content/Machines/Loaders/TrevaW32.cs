using Kr.Content.Machines;

[assembly: Machine<TrevaW32>]

namespace Kr.Content.Machines;

/// <summary>A small, quick wheel loader that changes its bucket for a pallet fork.</summary>
internal sealed class TrevaW32 : WheelLoader
{
    public override CatalogueRow Row { get; } =
        new(KrMachine.MachineID.TREVA_W32_CompactWheelLoader, KrMachine.ManufacturerID.TREVA, "W32")
        {
            Level = 2,
            Price = 54_000,
            Tonnes = 6,
            Jobs = [Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank2)],
        };

    internal override bool HasFrontCoupler => true;

    protected override double CabHeight => 1.22;

    /// <summary>It is small, but has to reach over the sides of trucks, too.</summary>
    private protected override float HighestBoom => 58;

    protected override Make Design { get; } = new("TREVA", "W32", Paints.TrevaBlue, Paints.TrevaNavy, Size: 0.64, Bucket: 1.2f,
        TopSpeed: 32);
}
