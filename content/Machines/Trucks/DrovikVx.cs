/*
 * Declares a road tractor through the overrides that RoadTractor reads; its cab is SleeperCab's,
 * chosen by a roof size and a face delegate.
 */
using Kr.Content.Machines;

[assembly: Machine<DrovikVx>]

namespace Kr.Content.Machines;

/// <summary>A road tractor with three axles that pulls every semitrailer.</summary>
internal sealed class DrovikVx : RoadTractor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VX_Tractor, KrMachine.ManufacturerID.DROVIK, "VX")
    {
        Stage = KrEVOStage.EVO2,
        Level = 6,
        Price = 105_000,
        Tonnes = 9,
        Jobs = [Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank2)],
        OnTestTrack = 2,
    };

    /// <summary>
    /// Two entries beside the unlisted front axle make three axles. The frame ends 0.90 behind the
    /// last.
    /// </summary>
    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VX", Paints.DrovikRed, Paints.OstrinBlack, Axles: [-3.30, -4.65],
        FrameEnd: -5.55);

    protected override int Kilowatts => 370;

    protected override void AddCab(Model model, Part chassis) =>
        SleeperCab.Add(model, chassis, Design, SleeperCab.Roof.High, SleeperCab.DrovikFace);
}
