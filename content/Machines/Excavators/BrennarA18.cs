/*
 * Describes a wheeled excavator by its catalogue row, its measures and the shape of its tail; the
 * rest comes from WheelExcavator. AddTail takes its sizes from Design, so another Tail there moves
 * bonnet, letters, stripes and lamps along.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<BrennarA18>]

namespace Kr.Content.Machines;

/// <summary>A wheeled excavator with a short tail, for streets.</summary>
internal sealed class BrennarA18 : WheelExcavator
{
    public override CatalogueRow Row { get; } =
        new(KrMachine.MachineID.BR_A18_WheelExcavator, KrMachine.ManufacturerID.Brennar, "A18")
        {
            Stage = KrEVOStage.EVO2,
            Level = 6,
            Price = 140_000,
            Tonnes = 18,
            Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank2)],
        };

    internal override bool HasArmCoupler => true;

    protected override Make Design { get; } = new("BRENNAR", "A18", BrennarWhite, CabGrey, Arm: 0.75, Stick: 0.79, Tail: 1.74, Bucket: 1,
        TopSpeed: 35) { ArmPaint = BrennarYellow };

    protected override double BucketWidth => 1.15;

    protected override Flat[] CabOutline => [(-0.54, 0.14), (0.96, 0.14), (1.20, 0.50), (1.20, 1.02), (0.88, 1.76), (-0.38, 1.76),
        (-0.54, 1.58)];

    /// <summary>The bonnet is as round as the counterweight below it.</summary>
    protected override void AddTail(Form f)
    {
        Make make = Design;
        double tail = make.Tail;
        f.Use(CounterGrey).Top(0.08, 0.58, 0.07, Rounded(tail, -0.58));
        // Starts 2 cm below the counterweight's top and is set in by 2 cm, so no gap shows between
        // them.
        f.Use(make.Main).Top(0.56, 1.14, 0.10, Rounded(tail - 0.02, -0.58))
            .Top(1.12, 1.24, 0.06, Contour.Shrink(0.16, Rounded(tail - 0.02, -0.58)));
        // At 1.732 m the band stands out from the bonnet (1.72) but not from the counterweight
        // (1.74). The range drops the outline's first and last points.
        f.Use(make.ArmPaint).Top(0.66, 0.73, 0, Rounded(tail - 0.008, -0.60)[1..^1]);
        f.At((0, 0.24, 0), () => f.LettersRound(make.Maker, 0.22, tail + 0.006), yaw: -90);
        f.At((-tail + 0.02, 0.92, 0), () => f.Grille(0.86, 0.28, 7, make.Dark, make.Dark), yaw: -90);
        // 0.80 and 0.606 of the tail give a distance of 1.0036 times the tail, 6 mm outside its
        // curve. That point is 37 degrees from straight back, hence a yaw of -90 + 37 = -53.
        f.BothSides(() => f.At((-tail * 0.80, 0.13, tail * 0.606), () => f.HazardStripes(0.08, 0.38), yaw: -53)
            .Lens(LampKind.Tail, (-tail * 0.81 + 0.02, 0.86, tail * 0.57), 0.12, 0.07, yaw: 180 + 35));
        AddExhaust(f);
    }
}
