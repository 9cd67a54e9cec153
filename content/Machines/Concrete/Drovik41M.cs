/*
 * Supplies the figures for a long pump truck with a drum and a boom of four sections; PumpTruck
 * takes them through overrides, and DayCab builds the cab with a face of its own, DrovikFace.
 */
using Kr.Content.Machines;

[assembly: Machine<Drovik41M>]

namespace Kr.Content.Machines;

/// <summary>Pours on roofs: the tallest boom of all, on five axles.</summary>
internal sealed class Drovik41M : PumpTruck
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VS_41M_ConcretePump, KrMachine.ManufacturerID.DROVIK,
        "VS 41M")
    {
        Stage = KrEVOStage.EVO3,
        Level = 15,
        Price = 520_000,
        Tonnes = 36,
        Jobs =
        [
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank4, height: 31),
            Job(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank2),
        ],
    };

    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VS 41M", Paints.DrovikRed, Paints.CabGrey,
        Axles: [-1.95, -6.35, -7.70, -9.05], FrameEnd: -10.40) { Steered = 1 };

    /// <summary>
    /// Without Reach there is a pump trough and no chute. Its back comes to -9.97, ahead of
    /// FrameEnd at -10.40.
    /// </summary>
    protected override MixerBody Body { get; } = new(Paints.BrennarWhite, Paints.DrovikRed, "DROVIK", Front: -3.55, Length: 5.3,
        Radius: 1.10);

    /// <summary>
    /// The sections add up to 36.7; the height of 31 in Jobs is written separately and does not
    /// follow a change here.
    /// </summary>
    protected override PumpBoom Boom { get; } = new(Paints.DrovikRed, Paints.CabGrey, "41M", [9.5, 9.3, 9.1, 8.8]);

    protected override float Volume => 12;

    protected override float RoundView => 14;

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.DrovikFace);
}
