/*
 * Joins a flatbed truck with a loading crane. AddBody builds the crane between cab and bed;
 * RigBody then makes it move and adds the cargo area, and ReachOf hands on the crane's own chain
 * of parts. Crane and bed are static, as they hold only measures.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinT66Flatbed>]

namespace Kr.Content.Machines;

/// <summary>A flatbed with a long crane that fetches walls and sets them alone.</summary>
internal sealed class OstrinT66Flatbed : WorkTruck
{
    private static readonly LoaderCrane crane = new(Paints.OstrinYellow, Paints.OstrinBlack, "LIFTA 12", Arm: 2.15,
        Extensions: 4, Way: 1.95);

    private static readonly FlatbedBody body = new(Paints.OstrinYellow, Paints.OstrinBlack, "OSTRIN", Front: -1.42, Length: 6.52);

    /// <summary>
    /// The Hook job has to stay in the list: LoaderCrane.Rig takes the winch's height from it with
    /// First, which throws when there is none.
    /// </summary>
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_T66_FlatbedTruck, KrMachine.ManufacturerID.Ostrin, "T66")
    {
        Level = 4,
        Price = 92_000,
        Tonnes = 14,
        Jobs =
        [
            Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank2),
            Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, height: 8),
        ],
    };

    protected override RoadTruck.Make Design { get; } = new("OSTRIN", "T66", Paints.OstrinYellow, Paints.OstrinBlack, Axles: [-4.75, -6.10],
        FrameEnd: -7.85);

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.OstrinFace);

    protected override void AddBody(Model model, Part chassis)
    {
        Stack(chassis.Form, 3.2);
        crane.Build(model, chassis, -0.95);
        body.Build(chassis);
    }

    public override KrMachine.MachineClass Class => KrMachine.MachineClass.Flatbed;

    public override Int3 GoodsBed => new(2, 3, 5);

    protected override void RigBody(Rigging rig)
    {
        const KrMachineCategoryRank Ranks = KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2;
        // The crane takes twenty numbers from 10 on, so the next free one is 30; the cargo area
        // starts at 40.
        crane.Rig(rig, 10, Ranks, Row);
        rig.AddCargoArea(40, GoodsBed, Ranks);
    }

    protected override void SetMachine(KrVehicle machine) => machine.hasStabilizer = true;

    protected override KrTransformChain[] ReachOf(Rigging rig) => crane.ReachOf(rig);
}
