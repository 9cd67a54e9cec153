/*
 * Describes a heavy tracked excavator by its catalogue row and measures, and takes cab,
 * counterweight and sweep from BrennarTrim. What it draws itself is in AddExtras, which adds to
 * the Forms of parts that the model must already have under the names House, Boom and Bucket.
 */
using Kr.Content.Machines;

[assembly: Machine<BrennarE56>]

namespace Kr.Content.Machines;

/// <summary>The excavator with the biggest bite.</summary>
internal sealed class BrennarE56 : TrackedExcavator
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_E56_Excavator, KrMachine.ManufacturerID.Brennar, "E56")
    {
        Stage = KrEVOStage.EVO3,
        Level = 16,
        Price = 610_000,
        Tonnes = 58,
        Jobs = [Job(KrMachineCategory.Excavator, KrMachineCategoryRank.Rank4)],
    };

    protected override Make Design { get; } = new("BRENNAR", "E56", Paints.BrennarWhite, Paints.CabGrey, Size: 1.15, Bucket: 3.4f)
    {
        ArmPaint = Paints.BrennarYellow,
    };

    protected override Flat[] CabOutline => BrennarTrim.ExcavatorCab;

    protected override void AddCounterweight(Form f) => BrennarTrim.AddCounterweight(f, Tail, Design);

    protected override void AddSweep(Form f) => BrennarTrim.AddSweep(f, Design.ArmPaint);

    /// <summary>A walkway along the engine, a second exhaust, lamps on the roof, and ribs that stiffen boom and bucket.</summary>
    protected override void AddExtras(Model model)
    {
        Form house = model["House"].Form;
        house.Use(Design.Dark).Box((-2.40, 0.06, 1.46), (0.0, 0.12, 1.86), 0.012).Box((-2.40, 0.06, -1.86), (-0.52, 0.12, -1.46), 0.012);
        // The posts end at 0.96 - 0.86 = 0.10, inside the walkway's plate (0.06 to 0.12). On the
        // left both plate and rail stop about half a metre earlier than on the right.
        house.Rail(0.86, (-0.02, 0.96, 1.83), (-1.2, 0.96, 1.83), (-2.38, 0.96, 1.83))
            .Rail(0.86, (-0.54, 0.96, -1.83), (-1.4, 0.96, -1.83), (-2.38, 0.96, -1.83));
        house.ExhaustPipe(0.065, 0.12, (-1.55, 1.40, 1.02), (-1.55, 1.90, 1.02), (-1.74, 2.02, 1.02));
        foreach (double z in new[] { -1.16, -0.96, -0.78 }) house.WorkLamp((1.10, 2.17, z), 0.12);
        Form boom = model["Boom"].Form.Use(Design.ArmPaint);
        // A thin plate on each flank of the boom, 17 mm from its inner to its outer face.
        boom.BothSides(() => boom.Side(0.335, 0.352, 0.004, Contour.Round(0.12, 3, (2.0, 0.64), (3.0, 0.78), (3.4, 0.90), (3.2, 1.22),
            (2.4, 1.22))));
        Form bucket = model["Bucket"].Form.Soiled(0.5).Use(Paints.WornSteel);
        // Three ribs, each 10 cm wide; the middle one runs from -0.05 to 0.05. They follow one
        // curve, so a change of its points shifts them together.
        foreach (double z in new[] { -0.36, 0, 0.36 })
            bucket.Side(z - 0.05, z + 0.05, 0.01, Contour.Sheet(0.05, (0.42, 0.70), (0.70, 0.87), (1.06, 0.89), (1.40, 0.68)));
    }
}
