/*
 * Describes the C56 as a larger Compactor: Design sets its size, colours and speed, and the base
 * class builds model and rig from them. AddBonnet puts a square hood in place of the usual one,
 * and AddExtras hangs weights on the finished front frame.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<OstrinC56>]

namespace Kr.Content.Machines;

/// <summary>The soil compactor that needs the fewest passes.</summary>
internal sealed class OstrinC56 : Compactor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Ostrin_C56_Compactor, KrMachine.ManufacturerID.Ostrin, "C56")
    {
        Stage = KrEVOStage.EVO3,
        Level = 17,
        Price = 170_000,
        Tonnes = 20,
        Jobs = [Job(KrMachineCategory.CompactingSoil, KrMachineCategoryRank.Rank4)],
    };

    protected override Make Design { get; } = new("OSTRIN", "C56", OstrinYellow, OstrinBlack, Size: 1.16, TopSpeed: 16);

    /// <summary>
    /// About 1 / 1.16, which cancels Size and leaves the cab as high as on a machine of size 1.
    /// </summary>
    protected override double CabHeight => 0.86;

    /// <summary>A square hood with the cooler behind a grille as wide as itself.</summary>
    protected override void AddBonnet(Form f)
    {
        Finish dark = Design.Second;
        f.Use(dark).Box((-2.66, 1.0, -0.66), (-0.98, 1.50, 0.66), 0.03);
        f.Use(Design.Main).Side(-0.76, 0.76, 0.06, (-2.84, 1.16), (-0.98, 1.16), (-0.98, 1.92), (-2.70, 1.86), (-2.84, 1.74))
            .Side(-0.40, 0.40, 0.04, (-2.5, 1.86), (-1.5, 1.89), (-1.56, 1.98), (-2.42, 1.96));
        // 0.002 behind the hood's rear face at -2.84, so that the two surfaces do not coincide.
        f.At((-2.842, 1.45, 0), () => f.Grille(1.30, 0.46, 9, dark, dark), yaw: -90);
        f.Use(dark).At((-2.908, 0.82, 0), () => f.Letters(Design.Maker, 0.20, centred: true), yaw: -90);
        f.BothSides(side =>
        {
            foreach (double x in new[] { -2.32, -1.50 }) f.At((x, 1.40, 0.762), () => f.Grille(0.66, 0.28, 7, dark, dark));
            f.Use(dark).Face(0.7615, false, (-2.78, 1.62), (-1.02, 1.64), (-1.02, 1.70), (-2.78, 1.68));
            f.Lens(LampKind.Tail, (-2.86, 1.02, 0.70), 0.12, 0.08, yaw: 180 + 14)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-2.80, 1.02, 0.85), 0.10, 0.08, yaw: 180 + 14);
            // -1.45 repeats the base class's private Axle, which cannot be read here; if the axle
            // moves, this must follow by hand.
            f.Use(dark).Side(0.56, 1.14, 0.015, Contour.Sheet(0.035, Contour.Arc(-1.45, 0.78, 0.92, 30, 140, 10)));
            f.Rail(0.22, (-1.20, 2.10, 0.68), (-2.60, 2.04, 0.68));
        });
        f.Use(dark).At((-1.28, 1.74, 0.762), () => f.Letters(Design.Type, 0.13, centred: true))
            .At((-1.28, 1.74, -0.762), () => f.Letters(Design.Type, 0.13, centred: true), yaw: 180);
        AddStacks(f);
    }

    /// <summary>Weights bolted to the front of the yoke.</summary>
    protected override void AddExtras(Model model)
    {
        Form f = model["Front"].Form.Use(CounterGrey);
        // The weight stops at 0.78, the lower edge of the yoke's front beam, and so leaves the
        // maker's name above it in view.
        f.Front(2.56, 2.70, 0.02, (-0.56, 0.62), (0.56, 0.62), (0.56, 0.78), (-0.56, 0.78));
        f.BothSides(() => f.Bolts((2.70, 0.70, 0.1), (2.70, 0.70, 0.46), 3, (1, 0, 0), 0.02));
    }
}
