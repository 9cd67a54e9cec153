using Kr.Content.Machines;

[assembly: Machine<BrennarE36>]

namespace Kr.Content.Machines;

/// <summary>The excavator with the longest arm and the quickest swing.</summary>
internal sealed class BrennarE36 : TrackedExcavator
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_E36_Excavator, KrMachine.ManufacturerID.Brennar, "E36")
    {
        Stage = KrEVOStage.EVO2,
        Level = 7,
        Price = 265_000,
        Tonnes = 37,
        Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank3)],
    };

    protected override Make Design { get; } = new("BRENNAR", "E36", Paints.BrennarWhite, Paints.CabGrey, Size: 1, Bucket: 2)
    {
        ArmPaint = Paints.BrennarYellow,
        LongerStick = 0.7,
    };

    private protected override float SwingSpeed => 1.05f;

    /// <summary>The long stick is carried folded further, so that its bucket hangs no lower than those of others.</summary>
    private protected override void AddMore(Rigging rig) => Carry(rig["Stick"].Get<KrMovementComponent>()!, 0.09f);

    protected override Flat[] CabOutline => BrennarTrim.ExcavatorCab;

    protected override void AddCounterweight(Form f) => BrennarTrim.AddCounterweight(f, Tail, Design);

    protected override void AddSweep(Form f) => BrennarTrim.AddSweep(f, Design.ArmPaint);
}
