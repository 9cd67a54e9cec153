/*
 * Describes a wheeled excavator by its catalogue row, its Design and a few overridden properties.
 * AddTail draws counterweight, bonnet, louvres and exhaust for this machine, and AddExtras puts
 * rails and a lamp on the House part. The rear of the tail is worked out from Tail in the Design,
 * while the bonnet's front edge is fixed.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<OstrinM18>]

namespace Kr.Content.Machines;

/// <summary>Nearly a big excavator, on twin tyres.</summary>
internal sealed class OstrinM18 : WheelExcavator
{
    public override CatalogueRow Row { get; } =
        new(KrMachine.MachineID.Ostrin_M18_WheelExcavator, KrMachine.ManufacturerID.Ostrin, "M18")
        {
            Stage = KrEVOStage.EVO2,
            Level = 11,
            Price = 185_000,
            Tonnes = 20,
            Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank2)],
        };

    internal override bool HasArmCoupler => true;

    protected override Make Design { get; } = new("OSTRIN", "M18", OstrinYellow, OstrinBlack, Arm: 0.82, Stick: 0.86, Tail: 2.32,
        Bucket: 1.3f,
        TopSpeed: 40);

    protected override bool HasBlade => true;

    protected override bool HasTwinTyres => true;

    protected override double BucketWidth => 1.25;

    /// <summary>A high cast tail as that of the maker's big machines, and doors with louvres before it.</summary>
    protected override void AddTail(Form f)
    {
        Make make = Design;
        // With a Tail of 2.32, front is -1.77; the bonnet starts 2 cm ahead of that, at -1.75.
        double tail = make.Tail, front = -tail + 0.55;
        f.Use(CounterGrey).Top(0.08, 0.34, 0.08, Rounded(tail - 0.08, front)).Top(0.30, 0.96, 0.05, Rounded(tail, front));
        f.Use(make.Main).Top(0.95, 1.20, 0.08, Rounded(tail, front)).Side(-Width, Width, 0.05, (front + 0.02, 0.14), (-0.58, 0.14),
            (-0.58, 1.20), (-0.70, 1.30), (front + 0.12, 1.30), (front + 0.02, 1.22));
        f.At((0, 0.46, 0), () => f.LettersRound(make.Maker, 0.26, tail + 0.006), yaw: -90);
        f.BothSides(() =>
        {
            f.At(((front - 0.56) / 2, 0.84, Width + 0.001), () => f.Grille(0.84, 0.48, 9, make.Dark, make.Dark));
            f.Use(make.Dark).Face(Width + 0.0025, false, (front + 0.08, 0.26), (-0.64, 0.26), (-0.64, 0.38), (front + 0.08, 0.48));
            // 0.885 and 0.471 point 62 degrees round from the right towards the rear, at a length
            // of 1.0025, so the stripes keep just outside the curve whatever the Tail, and the yaw
            // turns them outwards.
            f.At((-tail * 0.885, 0.32, tail * 0.471), () => f.HazardStripes(0.08, 0.42), yaw: -62);
        });
        f.At((-1.10, 1.302, -0.10), () => f.Grille(0.56, 0.90, 9, make.Dark, make.Dark), roll: -90);
        AddExhaust(f);
    }

    /// <summary>
    /// Half the width: the bonnet runs from -1.21 to 1.21 and is 2.42 across.
    /// </summary>
    private const double Width = 1.21;

    /// <summary>Rails round the roof of the house, and a lamp on the counterweight.</summary>
    protected override void AddExtras(Model model)
    {
        Form house = model["House"].Form.Use(Design.Dark);
        house.Rail(0.34, (-0.66, 1.62, -1.14), (-1.62, 1.62, -1.14)).WorkLamp((-2.0, 1.32, 0.5), 0.12, yaw: 180);
    }
}
