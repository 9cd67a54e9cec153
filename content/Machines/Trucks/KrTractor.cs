using Kr.Content.Machines;

[assembly: Machine<KrTractor>]

namespace Kr.Content.Machines;

/// <summary>Old, cheap and willing: the first tractor that a company can have.</summary>
internal sealed class KrTractor : RoadTractor
{
    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.KR_Tractor, KrMachine.ManufacturerID.Marnock, "KR")
    {
        Level = 4,
        Price = 48_000,
        Tonnes = 7,
        Jobs = [Job(KrMachineCategory.Coupling, KrMachineCategoryRank.Rank1)],
    };

    protected override RoadTruck.Make Design { get; } = new("MARNOCK", "KR", Paints.MarnockBlue, Paints.BrennarWhite, Axles: [-3.45],
        FrameEnd: -4.35);

    protected override int Kilowatts => 240;

    protected override float TopSpeed => 80;

    // Its cab is short: the exhaust stands free behind it.
    protected override (double Back, double Top) CabSpace => (-0.66, 3.05);

    protected override double FreeFrom => -0.76;

    protected override void AddCab(Model model, Part chassis)
    {
        MarnockCab.Add(model, chassis, Design);
        Stack(chassis.Form, 3.0);
    }
}
