/*
 * Describes one tractor through the members it overrides from RoadTractor: figures for catalogue,
 * drive and sound, and a cab that BonnetCab draws from the same Design that places the axles and
 * the end of the frame.
 */
using Kr.Content.Machines;
using Kr.Content.Sounds;

[assembly: Machine<TorrickBoulder>]

namespace Kr.Content.Machines;

/// <summary>The fastest and loudest tractor, with a bonnet and more chrome than paint.</summary>
internal sealed class TorrickBoulder : RoadTractor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Torrick_Boulder_Tractor, KrMachine.ManufacturerID.Torrick,
        "Boulder")
    {
        Stage = KrEVOStage.EVO3,
        Level = 18,
        Price = 250_000,
        Tonnes = 11,
        Jobs = [Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank3)],
    };

    /// <summary>
    /// Negative is towards the rear: the two rear axles stand 1.35 apart, and the frame ends 0.85
    /// behind the last one.
    /// </summary>
    protected override RoadTruck.Make Design { get; } = new("TORRICK", "BOULDER", Paints.TorrickPlum, Paints.Chrome, Axles: [-4.55, -5.90],
        FrameEnd: -6.75);

    /// <summary>Eight cylinders and hardly any silencer.</summary>
    private static readonly EngineKind engine = new("boulder", 8, 550, 3.9, 900, 0.7, 0.8, 23, 0.75, 61);

    protected override int Kilowatts => 480;

    protected override float TopSpeed => 105;

    internal override EngineKind? Engine => engine;

    protected override (double Back, double Top) CabSpace => (BonnetCab.Back, 3.4);

    /// <summary>
    /// Follows the cab's back, 0.26 further to the rear, so a deeper cab moves it along.
    /// </summary>
    protected override double FreeFrom => BonnetCab.Back - 0.26;

    protected override double MiddleOfView => 0.32;

    protected override void AddSides(Form f) { } // its tanks come with the cab

    protected override void AddCab(Model model, Part chassis) => BonnetCab.Add(model, chassis, Design);
}
