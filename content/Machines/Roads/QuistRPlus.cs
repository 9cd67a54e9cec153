/*
 * Describes one asphalt roller by data alone: a catalogue row, and a Make from which TandemRoller
 * builds both model and rig.
 */
using Kr.Content.Machines;

[assembly: Machine<QuistRPlus>]

namespace Kr.Content.Machines;

/// <summary>The widest roller for asphalt.</summary>
internal sealed class QuistRPlus : TandemRoller
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Quist_RPlus_AsphaltCompactor, KrMachine.ManufacturerID.Rimstad,
        "R Plus")
    {
        Stage = KrEVOStage.EVO3,
        Level = 19,
        Price = 165_000,
        Tonnes = 13,
        Jobs = [Job(KrMachineCategory.CompactingAsphalt, KrMachineCategoryRank.Rank3)],
    };

    /// <summary>
    /// Half a drum is 2.2 / 1.19 / 2 = 0.92 before scaling.
    /// </summary>
    protected override Make Design { get; } = new("QUIST", "R PLUS", Paints.QuistGreen, Paints.QuistCream, Size: 1.19,
        Rolls: 2.2, HasCab: true, TopSpeed: 13);
}
