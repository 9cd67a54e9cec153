/*
 * Declares a small work truck that carries both a loader crane and a tipping body. The two static
 * objects are shared by all steps: AddBody draws them, RigBody rigs them, and ReachOf asks the
 * same crane for its chains.
 */
using Kr.Content.Machines;

[assembly: Machine<DrovikVsD31>]

namespace Kr.Content.Machines;

/// <summary>A small truck with a crane, whose tipping body turns into a flatbed: a whole firm on four wheels.</summary>
internal sealed class DrovikVsD31 : WorkTruck
{
    private static readonly LoaderCrane crane = new(Paints.DrovikRed, Paints.CabGrey, "LIFTA 9", Arm: 2.0, Extensions: 3, Way: 1.62);

    /// <summary>
    /// Front leaves room for the crane, which AddBody sets at -0.95, 0.39 ahead of the body. Move
    /// one only with an eye on the other.
    /// </summary>
    private static readonly TippingBody body = new(Paints.DrovikRed, Paints.CabGrey, "DROVIK", Front: -1.34, Length: 3.95, Wall: 0.56);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VS_D31_DumperCrane,
        KrMachine.ManufacturerID.DROVIK, "VS D31")
    {
        Level = 0,
        Price = 58_000,
        Tonnes = 10,
        Jobs =
        [
            Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank1),
            Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank1),
            Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank1, height: 7),
        ],
        InFirstFleet = 2,
    };

    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VS D31", Paints.DrovikRed, Paints.CabGrey, Axles: [-3.85],
        FrameEnd: -5.2);

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.DrovikFace);

    protected override void AddBody(Model model, Part chassis)
    {
        Stack(chassis.Form, 3.2);
        crane.Build(model, chassis, -0.95);
        body.Build(model, chassis);
    }

    public override Int3 GoodsBed => new(2, 2, 3);

    protected override void RigBody(Rigging rig)
    {
        crane.Rig(rig, 10, KrMachineCategoryRank.Rank1, Row);
        // GoodsBed is passed on rather than repeated, so the size of the load is set in one place.
        body.Rig(rig, 40, volume: 6, GoodsBed, KrMachineCategoryRank.Rank1);
    }

    /// <summary>
    /// Nothing derives this from the crane, so keep it in step with the crane field.
    /// </summary>
    protected override void SetMachine(KrVehicle machine) => machine.hasStabilizer = true;

    protected override KrTransformChain[] ReachOf(Rigging rig) => crane.ReachOf(rig);
}
