/*
 * Supplies the measures, paints and catalogue row from which PumpTruck builds and rigs one pump
 * with a boom of four arms; only the cab is added here. PumpTruck derives more from them, such as
 * a sag of 0.002 * 30 = 0.06 from the weight.
 */
using Kr.Content.Machines;

[assembly: Machine<TorrickDelta>]

namespace Kr.Content.Machines;

/// <summary>Serves a whole site from the kerb. The boom is Brennar's.</summary>
internal sealed class TorrickDelta : PumpTruck
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Torrick_Delta_BR_ConcretePump, KrMachine.ManufacturerID.Torrick,
        "Delta")
    {
        Stage = KrEVOStage.EVO3,
        Level = 11,
        Price = 380_000,
        Tonnes = 30,
        Jobs =
        [
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank3, height: 24),
            Job(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank2),
        ],
    };

    /// <summary>
    /// The last axle also places the rear legs: PumpTruck sets them at -7.75 - 0.92 = -8.67, still
    /// ahead of the frame's end at -9.15.
    /// </summary>
    protected override RoadTruck.Make Design { get; } = new("TORRICK", "DELTA", Paints.TorrickPlum, Paints.Chrome,
        Axles: [-1.95, -6.40, -7.75],
        FrameEnd: -9.15) { Steered = 1 };

    protected override MixerBody Body { get; } = new(Paints.BrennarWhite, Paints.TorrickPlum, "BRENNAR", Front: -2.75, Length: 5.0,
        Radius: 1.08);

    protected override PumpBoom Boom { get; } = new(Paints.BrennarYellow, Paints.TorrickPlum, "DELTA 32", [7.5, 7.1, 6.8, 6.5]);

    protected override float Volume => 11;

    protected override float RoundView => 13;

    protected override void AddCab(Model model, Part chassis) => TorrickCab.Add(model, chassis, Design);
}
