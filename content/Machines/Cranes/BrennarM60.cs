using Kr.Content.Machines;
using Kr.Content.Modelling;
using Kr.MachineSystem;

[assembly: Machine<BrennarM60>]

namespace Kr.Content.Machines;

/// <summary>A mobile crane that lifts two minutes after arriving.</summary>
internal sealed class BrennarM60 : MobileCrane
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_M60_MobileCrane, KrMachine.ManufacturerID.Brennar, "M60")
    {
        Level = 6,
        Price = 690_000,
        Upkeep = 3_400,
        Delivery = 380,
        Tonnes = 36,
        Jobs = [Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank3, height: 45)],
        OnTestTrack = 9,
    };

    protected override Make Design { get; } = new("BRENNAR", "M60", Paints.BrennarYellow, Paints.CabGrey,
        Carrier: Paints.BrennarWhite, Size: 1);
}
