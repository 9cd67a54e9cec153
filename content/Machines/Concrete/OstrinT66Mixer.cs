/*
 * Supplies the data from which MixerTruck builds and rigs one truck; the only building step of its
 * own is the cab, which takes its measures from Design.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinT66Mixer>]

namespace Kr.Content.Machines;

/// <summary>A mixer on four axles: a slab a load.</summary>
internal sealed class OstrinT66Mixer : MixerTruck
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_T66_Mixer_8x6, KrMachine.ManufacturerID.Ostrin, "T66")
    {
        Level = 3,
        Price = 84_000,
        Tonnes = 14,
        Jobs =
        [
            Job(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank1),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1),
        ],
    };

    /// <summary>
    /// FrameEnd also places the tool view in MixerTruck: the eye goes to -7.25 + 0.8 = -6.45 and
    /// looks at -7.25 - 1.7 = -8.95.
    /// </summary>
    protected override RoadTruck.Make Design { get; } = new("OSTRIN", "T66", Paints.OstrinYellow, Paints.OstrinBlack,
        Axles: [-1.90, -4.85, -6.20], FrameEnd: -7.25) { Steered = 1 };

    protected override MixerBody Body { get; } = new(Paints.OstrinYellow, Paints.OstrinBlack, "OSTRIN", Front: -1.05, Length: 5.4,
        Radius: 1.14, Reach: 3);

    protected override float Volume => 9;

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.OstrinFace);
}
