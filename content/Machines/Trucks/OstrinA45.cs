/*
 * Describes one articulated dump truck: its row in the catalogue, its measures and colours, and
 * the shapes that set it apart. The attribute names the class as a machine, and ArticulatedTruck
 * supplies the rest. AddBonnet draws into the Form it is handed, while AddExtras looks up the
 * parts Body and Front by name, so these must have been built before.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<OstrinA45>]

namespace Kr.Content.Machines;

/// <summary>The dump truck with the largest load.</summary>
internal sealed class OstrinA45 : ArticulatedTruck
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_A45_ArticulatedTruck, KrMachine.ManufacturerID.Ostrin, "A45")
    {
        Stage = KrEVOStage.EVO3,
        Level = 16,
        Price = 540_000,
        Tonnes = 35,
        Jobs = [Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank4)],
    };

    protected override Make Design { get; } = new("OSTRIN", "A45", OstrinYellow, OstrinBlack, Body: OstrinYellow, Size: 1.12, Bed: 30,
        TopSpeed: 55);

    /// <summary>Short and steep, with a black mask between upright lamps.</summary>
    protected override void AddBonnet(Form f)
    {
        Finish dark = Design.Dark;
        // Its sides at 0.88 and its nose at about 4.26 are what the details below are placed by:
        // grilles, stripes and letters lie a few millimetres outside them to stay visible.
        f.Use(Design.Main).Side(-0.88, 0.88, 0.06, (2.42, 1.26), (4.10, 1.24), (4.26, 1.34), (4.20, 1.86), (3.62, 2.22), (2.42, 2.34));
        f.Use(dark).At((4.20, 1.58, 0), () => f.Front(-0.04, 0.055, 0.02, (-0.74, -0.28), (0.74, -0.28), (0.62, 0.24), (-0.62, 0.24)),
            pitch: 6);
        f.At((4.262, 1.50, 0), () => f.Grille(1.16, 0.30, 6, dark, CabGrey), yaw: 90);
        f.Use(Design.Main).At((4.258, 1.70, 0), () => f.Letters(Design.Maker, 0.10, centred: true), yaw: 90);
        f.BothSides(side =>
        {
            // Posts at the corners; their front at 4.28 is where the lenses sit.
            f.Use(dark).Front(4.12, 4.28, 0.03, (0.70, 1.28), (0.90, 1.28), (0.90, 1.80), (0.74, 1.80));
            f.Lens(LampKind.Head, (4.28, 1.44, 0.81), 0.13, 0.20).Lens(LampKind.Head, (4.28, 1.62, 0.82), 0.12, 0.10)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (4.28, 1.73, 0.83), 0.11, 0.07);
            f.At((3.20, 1.76, 0.882), () => f.Grille(1.0, 0.34, 7, dark, dark));
            f.Use(dark).Face(0.8815, false, (2.46, 1.36), (4.16, 1.34), (4.18, 1.44), (2.46, 1.48));
        });
        // The type falls towards the front with the bonnet. Seen from the other side the front
        // lies the other way, hence the opposite pitch.
        f.Use(dark).At((3.18, 2.03, 0.882), () => f.Letters(Design.Type, 0.15, centred: true), pitch: -4)
            .At((3.18, 2.03, -0.882), () => f.Letters(Design.Type, 0.15, centred: true), yaw: 180, pitch: 4);
    }

    /// <summary>Boards on the sides of the bed, and a gate that keeps the load on it uphill.</summary>
    protected override void AddExtras(Model model)
    {
        Form body = model["Body"].Form;
        body.Use(Design.Dark).BothSides(() => body.Leaning(0.10, 0, 0, () =>
            body.Side(1.225, 1.26, 0.01, (-0.60, 1.40), (3.9, 1.54), (4.5, 1.62),
            (4.5, 1.80), (3.9, 1.74), (-0.50, 1.58))));
        Form front = model["Front"].Form;
        // A thin plate on top of the front part; the two lamps stand just behind its forward edge
        // at 2.40.
        front.Use(Design.Main).Side(-0.90, 0.90, 0.02, (0.72, 3.42), (2.34, 3.42), (2.40, 3.46), (0.72, 3.50));
        foreach (double z in new[] { -0.72, 0.72 }) front.WorkLamp((2.32, 3.60, z), 0.13);
    }
}
