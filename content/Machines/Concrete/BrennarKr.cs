/*
 * Describes a truck with a concrete drum and a boom, mostly as data that the base class PumpTruck
 * takes through overrides. The only geometry made here is the front of the cab: AddCab hands Face
 * to DayCab as a callback, together with Design. Body is given no Reach, so MixerBody builds a
 * trough with a flap for the pump instead of a swinging chute.
 */
using Kr.Content.Machines;
using static Kr.Content.Modelling.Paints;

[assembly: Machine<BrennarKr>]

namespace Kr.Content.Machines;

/// <summary>The first pump: it reaches over walls, and brings its own concrete.</summary>
internal sealed class BrennarKr : PumpTruck
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.BR_KR_ConcretePump, KrMachine.ManufacturerID.Brennar, "KR")
    {
        Stage = KrEVOStage.EVO2,
        Level = 8,
        Price = 230_000,
        Tonnes = 24,
        Jobs =
        [
            Job(KrMachineCategory.PourConcrete, KrMachineCategoryRank.Rank2, height: 15),
            Job(KrMachineCategory.TransportConcrete, KrMachineCategoryRank.Rank1),
        ],
    };

    protected override RoadTruck.Make Design { get; } = new("BRENNAR", "KR", BrennarWhite, BrennarYellow, Axles: [-1.90, -5.45, -6.80],
        FrameEnd: -8.15) { Steered = 1 };

    /// <summary>
    /// The drum ends at -1.80 - 5.1 * cos 12° = -6.79, which puts the back of the trough at -8.03,
    /// just ahead of FrameEnd at -8.15. Change Front or Length together with the frame.
    /// </summary>
    protected override MixerBody Body { get; } = new(BrennarWhite, BrennarYellow, "BRENNAR", Front: -1.80, Length: 5.1, Radius: 1.05);

    protected override PumpBoom Boom { get; } = new(BrennarYellow, CabGrey, "KR 24", [6.9, 6.6, 6.3]);

    protected override float Volume => 9;

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, Face);

    /// <summary>A broad dark mouth under a yellow brow, lamps at its corners.</summary>
    private static void Face(Form f, RoadTruck.Make make)
    {
        f.Use(make.Main).Side(-1.22, 1.22, 0.06, (-0.08, 0.02), (0.05, 0.02), (0.10, 0.42), (0.06, 1.14), (-0.10, 1.16));
        f.Use(make.Second).Front(0.09, 0.118, 0.008, (-1.10, 0.62), (1.10, 0.62), (1.02, 0.74), (-1.02, 0.74));
        // Reaches x = 0.112, past the paint's foremost 0.10, and the grille lies at 0.116, so that
        // each layer stays visible before the last.
        f.Use(CabGrey).Front(0.07, 0.112, 0.012, (-0.94, 0.14), (0.94, 0.14), (1.06, 0.58), (-1.06, 0.58));
        f.At((0.116, 0.36, 0), () => f.Grille(1.66, 0.32, 5, CabGrey, Plastic), yaw: 90);
        f.Use(CabGrey).At((0.092, 0.90, 0), () => f.Letters(make.Maker, 0.14, centred: true), yaw: 90);
        DayCab.Bumper(f, make, CabGrey);
        f.BothSides(side =>
        {
            f.Use(OstrinBlack).At((0.10, -0.22, 0.86),
                () => f.Front(-0.02, 0.024, 0.012, (-0.24, -0.12), (0.22, -0.12), (0.22, 0.12), (-0.24, 0.12)), yaw: -10);
            f.RoundLens(LampKind.Head, (0.135, -0.22, 0.78), 0.095, yaw: -10);
            // Both sides share the lamp's place and size but not its kind, so the sign picks it:
            // positive is right.
            f.Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (0.11, -0.22, 0.98), 0.12, 0.16, yaw: -14);
        });
    }
}
