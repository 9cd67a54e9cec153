/*
 * Declares a road tractor with a loader crane between cab and trailer. AddBody and RigBody each
 * add the crane to what the base class does, and one static crane serves drawing, rigging and
 * reach.
 */
using Kr.Content.Machines;

[assembly: Machine<DrovikVxCrane>]

namespace Kr.Content.Machines;

/// <summary>A tractor with a long crane behind its cab: it unloads its own trailer.</summary>
internal sealed class DrovikVxCrane : RoadTractor
{
    /// <summary>
    /// Sets both where the crane is built and where the free stretch begins: -1.36 - 0.5 = -1.86.
    /// Moving the crane therefore moves both.
    /// </summary>
    private const double CraneAt = -1.36;

    private static readonly LoaderCrane crane = new(Paints.DrovikRed, Paints.CabGrey, "LIFTA 17", Arm: 2.45, Extensions: 5, Way: 2.25,
        Strength: 1.45);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VX_TractorCrane_D8, KrMachine.ManufacturerID.DROVIK,
        "VX D8 Crane")
    {
        Level = 5,
        Price = 165_000,
        Tonnes = 19,
        Jobs =
        [
            Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank2),
            Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank2, height: 16),
        ],
    };

    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VX", Paints.DrovikRed, Paints.CabGrey, Axles: [-2.25, -5.05, -6.40],
        FrameEnd: -7.45) { Steered = 1 };

    protected override int Kilowatts => 370;

    protected override float TopSpeed => 80;

    protected override float ChassisTonnes => 10.5f;

    protected override double FreeFrom => CraneAt - 0.5;

    protected override void AddCab(Model model, Part chassis) =>
        SleeperCab.Add(model, chassis, Design, SleeperCab.Roof.High, SleeperCab.DrovikFace);

    protected override void AddBody(Model model, Part chassis)
    {
        crane.Build(model, chassis, CraneAt);
        // The base call must stay: it adds the tractor's own body, which the crane does not
        // replace. The same holds for RigBody.
        base.AddBody(model, chassis);
    }

    protected override void RigBody(Rigging rig)
    {
        base.RigBody(rig);
        // The crane gets Rank1 and Rank2 as joined flags, while the row's Hook job names Rank2
        // alone.
        crane.Rig(rig, 10, KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2, Row);
    }

    protected override void SetMachine(KrVehicle machine) => machine.hasStabilizer = true;

    protected override KrTransformChain[] ReachOf(Rigging rig) => crane.ReachOf(rig);
}
