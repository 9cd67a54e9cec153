/*
 * Describes one wheel loader by filling in what the family leaves open: catalogue row, make, cab
 * height, bonnet and tail. The inherited BuildModel calls the two shape overrides on the form of
 * the rear part, and the inherited rig reads size, bucket and top speed from Design. Coordinates
 * here are those of size 1, like the family's.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<TrevaW102>]

namespace Kr.Content.Machines;

/// <summary>The largest wheel loader: it fills a dump truck with four buckets.</summary>
internal sealed class TrevaW102 : WheelLoader
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.TREVA_W102_WheelLoader, KrMachine.ManufacturerID.TREVA, "W102")
    {
        Stage = KrEVOStage.EVO3,
        Level = 17,
        Price = 480_000,
        Tonnes = 33,
        Jobs = [Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank4)],
    };

    /// <summary>
    /// TopSpeed 40 lies above the usual 38, so BuildTemplate gives it five gears and a top gear of
    /// 18 * 38 / 40 = 17.1.
    /// </summary>
    protected override Make Design { get; } = new("TREVA", "W102", TrevaBlue, TrevaNavy, Size: 1.11, Bucket: 6, TopSpeed: 40);

    /// <summary>
    /// Times Size 1.11 this makes about 1.03, so the cab stays near its usual true height on a
    /// larger machine.
    /// </summary>
    protected override double CabHeight => 0.93;

    /// <summary>High and square, with doors of louvres from end to end and a rail on top.</summary>
    protected override void AddBonnet(Form f)
    {
        Finish paint = Design.Main;
        Finish dark = Design.Dark;
        f.Use(dark).Box((-3.22, 1.38, -0.76), (-1.02, 2.36, 0.76), 0.03);
        f.Use(paint).Side(-0.84, 0.84, 0.05, (-3.38, 2.34), (-1.04, 2.34), (-1.04, 2.60), (-3.30, 2.60), (-3.38, 2.52))
            .Side(-0.84, 0.84, 0.04, (-3.38, 1.42), (-1.04, 1.42), (-1.04, 1.56), (-3.38, 1.56));
        f.BothSides(() =>
        {
            // The box ends at z 0.76; 0.762 keeps the louvres just outside it. At 0.70 apart,
            // grilles 0.62 wide leave 0.08 between them.
            foreach (double x in new[] { -2.90, -2.20, -1.50 }) f.At((x, 1.95, 0.762), () => f.Grille(0.62, 0.72, 11, paint, dark));
            f.Use(dark).Face(0.8415, false, (-3.34, 2.40), (-2.56, 2.40), (-2.56, 2.54), (-3.34, 2.54));
            f.Rail(0.34, (-1.86, 2.92, 0.76), (-2.6, 2.92, 0.76), (-3.26, 2.92, 0.76));
        });
        string name = $"{Design.Maker} {Design.Type}";
        f.Use(BrennarWhite).At((-1.80, 2.40, 0.842), () => f.Letters(name, 0.14, centred: true))
            .At((-1.80, 2.40, -0.842), () => f.Letters(name, 0.14, centred: true), yaw: 180);
        // This override replaces the family's bonnet altogether, so it has to add the stacks
        // itself.
        AddStacks(f);
    }

    /// <summary>A block as wide as the machine, with steps cast into it.</summary>
    protected override void AddTail(Form f)
    {
        Finish dark = Design.Dark;
        f.Use(dark).Top(0.80, 1.46, 0.05, (-2.75, -1.34), (-3.52, -1.34), (-3.66, -1.16), (-3.66, 1.16), (-3.52, 1.34), (-2.75, 1.34),
            (-2.75, 0));
        f.Use(Design.Main).Front(-3.42, -3.20, 0.04, (-0.80, 1.44), (0.80, 1.44), (0.80, 2.36), (-0.80, 2.36));
        f.At((-3.422, 1.92, 0), () => f.Grille(1.34, 0.72, 13, dark, dark), yaw: -90);
        f.Use(Design.Main).At((-3.664, 1.10, 0), () => f.Letters(Design.Maker, 0.24, centred: true), yaw: -90);
        f.BothSides(() => f.At((-3.663, 0.84, 0.80), () => f.HazardStripes(0.5, 0.10), yaw: -90));
        // The bonnet's top is at 2.60 here, so the default lamp height of 2.44 would sink the
        // lamps into it.
        AddRear(f, lamps: 2.71);
    }
}
