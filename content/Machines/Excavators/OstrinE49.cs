/*
 * Gives a 49 t excavator its catalogue row and its Design, from which TrackedExcavator.BuildModel
 * shapes the model at 1.08 times the usual size, so that the tail's radius of 3.45 becomes 3.73.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinE49>]

namespace Kr.Content.Machines;

/// <summary>A big excavator that loads a truck in five passes.</summary>
internal sealed class OstrinE49 : TrackedExcavator
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_E49_Excavator, KrMachine.ManufacturerID.Ostrin, "E49")
    {
        Stage = KrEVOStage.EVO2,
        Level = 10,
        Price = 395_000,
        Tonnes = 49,
        Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank3)],
        OnTestTrack = 1,
    };

    protected override Make Design { get; } = new("OSTRIN", "E49", Paints.OstrinYellow, Paints.OstrinBlack, Size: 1.08, Bucket: 2.4f);
}
