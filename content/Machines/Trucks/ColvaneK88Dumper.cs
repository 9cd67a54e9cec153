/*
 * Declares a tipping truck by overriding what WorkTruck asks for. One static body serves twice,
 * drawn by AddBody and set in motion by RigBody, so both work from the same measures.
 */
using Kr.Content.Machines;

[assembly: Machine<ColvaneK88Dumper>]

namespace Kr.Content.Machines;

/// <summary>Takes gravel out and brings pallets back: its sides fold down.</summary>
internal sealed class ColvaneK88Dumper : WorkTruck
{
    private static readonly TippingBody body = new(Paints.ColvaneSand, Paints.ColvaneBrown, "COLVANE", Front: -0.92, Length: 5.95,
        Wall: 0.94) { Lettering = Paints.ColvaneBrown };

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.CV_K88_Dumper, KrMachine.ManufacturerID.Colvane, "K88")
    {
        Stage = KrEVOStage.EVO2,
        Level = 11,
        Price = 150_000,
        Tonnes = 15,
        Jobs =
        [
            Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank2),
            Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank2),
        ],
    };

    /// <summary>
    /// Axles leaves out the front one: three entries make a truck with four.
    /// </summary>
    protected override RoadTruck.Make Design { get; } = new("COLVANE", "K88", Paints.ColvaneSand, Paints.ColvaneBrown,
        Axles: [-1.95, -5.05, -6.40], FrameEnd: -7.75) { Steered = 1 };

    protected override void AddCab(Model model, Part chassis) => ColvaneCab.Add(model, chassis, Design);

    protected override void AddBody(Model model, Part chassis)
    {
        // Drawn into the chassis's form, the exhaust is no piece of the cab part.
        Stack(chassis.Form, 3.2);
        body.Build(model, chassis);
    }

    public override Int3 GoodsBed => new(2, 2, 4);

    /// <summary>
    /// The ranks are flags: the row names Rank2 alone, the rig gets Rank1 as well. Raise both
    /// places together.
    /// </summary>
    protected override void RigBody(Rigging rig) => body.Rig(rig, 40, volume: 16, GoodsBed,
        KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2);
}
