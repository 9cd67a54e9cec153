/*
 * Supplies the figures for a mixer truck that pours from its own chute; MixerTruck takes them
 * through overrides, and DayCab builds the cab with DrovikFace.
 */
using Kr.Content.Machines;

[assembly: Machine<DrovikC90>]

namespace Kr.Content.Machines;

/// <summary>A short mixer with a long chute.</summary>
internal sealed class DrovikC90 : MixerTruck
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VS_C90_ConcreteMixer, KrMachine.ManufacturerID.DROVIK,
        "VS C90")
    {
        Stage = KrEVOStage.EVO2,
        Level = 7,
        Price = 125_000,
        Tonnes = 12,
        Jobs =
        [
            Job(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank2),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1),
        ],
    };

    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VS C90", Paints.DrovikRed, Paints.CabGrey, Axles: [-3.75, -5.10],
        FrameEnd: -6.25);

    /// <summary>
    /// Reach 4.5 gives a slope of about 17.6 degrees and three loose troughs of 1.07 m. The chute's
    /// end stays at 0.62, so a shorter Reach is steeper, and below 1.36 the arcsine has no result.
    /// </summary>
    protected override MixerBody Body { get; } = new(Paints.BrennarWhite, Paints.DrovikRed, "DROVIK", Front: -0.95, Length: 4.55,
        Radius: 1.2, Reach: 4.5);

    protected override float Volume => 10;

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.DrovikFace);
}
