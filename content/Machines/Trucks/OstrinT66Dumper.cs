/*
 * Describes a three-axle tipper by its catalogue row, measures and load volume, and builds it from
 * the shared day cab and a tub, while Tipper supplies the rest.
 */
using Kr.Content.Machines;

[assembly: Machine<OstrinT66Dumper>]

namespace Kr.Content.Machines;

/// <summary>The first truck for earth alone: one trip instead of two.</summary>
internal sealed class OstrinT66Dumper : Tipper
{
    /// <summary>
    /// Front and Length put the tub's back at -6.02, which is 0.33 short of the FrameEnd in Design;
    /// change them together.
    /// </summary>
    private static readonly TubBody body = new(Paints.OstrinYellow, Paints.OstrinBlack, "OSTRIN", Front: -0.92, Length: 5.1, Wall: 0.92,
        Ribs: 6);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_T66_Dumper6x4, KrMachine.ManufacturerID.Ostrin, "T66")
    {
        Level = 2,
        Price = 66_000,
        Tonnes = 12,
        Jobs = [Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank2)],
    };

    protected override RoadTruck.Make Design { get; } = new("OSTRIN", "T66", Paints.OstrinYellow, Paints.OstrinBlack, Axles: [-3.75, -5.10],
        FrameEnd: -6.35);

    protected override float Volume => 10;

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.OstrinFace);

    protected override void AddBody(Model model, Part chassis)
    {
        Stack(chassis.Form, 3.2);
        body.Build(model, chassis);
    }
}
