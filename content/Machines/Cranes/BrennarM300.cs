/*
 * Feeds MobileCrane a catalogue row and a Design record, from which the base builds carrier, boom
 * and outriggers. When those parts exist, BuildModel calls AddExtras, which looks two of them up
 * by name and draws more shapes into their forms. These shapes have fixed coordinates that fit
 * this Design.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<BrennarM300>]

namespace Kr.Content.Machines;

/// <summary>Six axles and sixty metres of boom: it lifts everything.</summary>
internal sealed class BrennarM300 : MobileCrane
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_M300_MobileCrane, KrMachine.ManufacturerID.Brennar, "M300")
    {
        Stage = KrEVOStage.EVO3,
        Level = 14,
        Price = 1_350_000,
        Tonnes = 72,
        Jobs =
        [
            Job(KrMachineCategory.Hook, KrMachineCategoryRank.Rank4, height: 62),
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank1, height: 62),
        ],
    };

    /// <summary>
    /// Between the wheels of the axles at 6.40 and 2.55 there is room from 5.70 down to 3.25. It
    /// holds the locker (4.90 to 5.50), the front outrigger box (4.35 to 4.75) and the tank (3.50
    /// to 4.20).
    /// </summary>
    protected override Make Design { get; } = new("BRENNAR", "M300", BrennarWhite, BrennarYellow, Carrier: BrennarYellow, Size: 1.12)
    {
        Boom = 12.4,
        Sections = 5,
        Under = new()
        {
            Axles = [8.05, 6.40, 2.55, 0.90, -0.75, -2.40],
            Steered = [0, 1, 4, 5],
            Legs = (4.55, -4.05),
            Rear = -4.45,
            Ahead = 4.6,
            Tank = (3.50, 4.20),
            Locker = (4.90, 5.50),
        },
    };

    protected override KrMachineCategoryRank Ranks => base.Ranks | KrMachineCategoryRank.Rank4;

    protected override void AddExtras(Model model)
    {
        Ballast(model["Superstructure"].Form);
        GuyFrame(model["Boom"].Form);
    }

    /// <summary>Slabs on both wings of the counterweight.</summary>
    private static void Ballast(Form f)
    {
        f.Use(CounterGrey);
        // The slabs start at 0.63, on a counterweight that ends at 0.62; each is 0.235 thick and
        // lies 0.24 higher than the last.
        for (int i = 0; i < 3; i++)
            f.BothSides(() => f.Box((-2.72 + i * 0.02, 0.63 + i * 0.24, 0.50), (-2.02 - i * 0.02, 0.865 + i * 0.24, 1.26 - i * 0.03),
            0.03));
        f.Use(BrennarYellow).BothSides(() => f.Cylinder((-2.36, 1.30, 0.88), (-2.36, 1.46, 0.88), 0.05, 12));
    }

    /// <summary>Two arms with winches that hold the long boom by ropes; on the road they lie on it.</summary>
    private static void GuyFrame(Form f)
    {
        f.Use(BrennarYellow).Box((4.3, 0.44, -0.40), (4.9, 0.66, 0.40), 0.03);
        f.BothSides(() =>
        {
            f.Use(BrennarYellow).Beam((4.6, 0.62, 0.34), (8.6, 0.74, 0.46), 0.10).Beam((4.6, 0.86, 0.34), (8.6, 0.80, 0.46), 0.06);
            for (double x = 4.9; x < 8.4 && !f.Coarse; x += 0.7) f.Beam((x, 0.64, 0.35), (x + 0.35, 0.84, 0.37), 0.04);
            f.Use(TrackSteel).Lathe((8.6, 0.78, 0.32), (8.6, 0.78, 0.62), 20, (0, 0), (0, 0.20), (0.03, 0.20), (0.04, 0.13), (0.26, 0.13),
                (0.27, 0.20), (0.30, 0.20), (0.30, 0));
            // Ends at 11.3, just before the collar that BoomBase puts at Boom - 1.0 = 11.4;
            // another Boom needs another end.
            f.Use(BareSteel).Tube(0.012, 0, (8.6, 0.90, 0.46), (11.3, 0.56, 0.30));
        });
    }
}
