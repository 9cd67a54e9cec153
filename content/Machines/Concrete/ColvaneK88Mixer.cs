/*
 * Supplies the figures for a truck that carries concrete and pours it from its own chute;
 * MixerTruck takes them through overrides, and the cab's shape comes from ColvaneCab, which gets
 * Design.
 */
using Kr.Content.Machines;

[assembly: Machine<ColvaneK88Mixer>]

namespace Kr.Content.Machines;

/// <summary>The largest mixer: nobody drives a second time.</summary>
internal sealed class ColvaneK88Mixer : MixerTruck
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.CV_K88_Mixer, KrMachine.ManufacturerID.Colvane, "K88 Mixer")
    {
        Stage = KrEVOStage.EVO3,
        Level = 14,
        Price = 170_000,
        Tonnes = 15,
        Jobs =
        [
            Job(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank3),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1),
        ],
    };

    protected override RoadTruck.Make Design { get; } = new("COLVANE", "K88", Paints.ColvaneSand, Paints.ColvaneBrown,
        Axles: [-1.95, -5.20, -6.55], FrameEnd: -7.60) { Steered = 1 };

    /// <summary>
    /// With Reach 4 the unfolded chute slopes by asin((1.98 - 0.62) / 4), about 20 degrees, and
    /// MixerBody fills the 2.72 m beyond the fixed trough with three loose ones of 0.91 m.
    /// </summary>
    protected override MixerBody Body { get; } = new(Paints.ColvaneBrown, Paints.ColvaneSand, "COLVANE", Front: -1.05, Length: 5.75,
        Radius: 1.2, Reach: 4);

    protected override float Volume => 13;

    protected override void AddCab(Model model, Part chassis) => ColvaneCab.Add(model, chassis, Design);
}
