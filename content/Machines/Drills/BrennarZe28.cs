using Kr.Content.Machines;

[assembly: Machine<BrennarZe28>]

namespace Kr.Content.Machines;

/// <summary>The only drilling rig. It sets its casings by itself, presses them into the ground, and bores them empty.</summary>
internal sealed partial class BrennarZe28 : MachineDefinition
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_ZE28_RotaryDrill, KrMachine.ManufacturerID.Brennar, "ZE28")
    {
        Stage = KrEVOStage.EVO2,
        Level = 10,
        Price = 620_000,
        Tonnes = 74,
        Jobs = [Job(KrMachineCategory.RotaryDrill, KrMachineCategoryRank.Rank1)],
    };

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.RotaryDrill;

    public override float SpeedAfterThreeSeconds => 3;

    /// <summary>Without the mast, which stands high above everything.</summary>
    public override Bounds Footprint => OnGround(2.15, -4.4, 3.6, 4.6);
}
