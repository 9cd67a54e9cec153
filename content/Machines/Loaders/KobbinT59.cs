using Kr.Content.Machines;

[assembly: Machine<KobbinT59>]

namespace Kr.Content.Machines;

/// <summary>A pocket dozer: a skid loader on tracks, whose shovel levels.</summary>
internal sealed class KobbinT59 : SkidLoader
{
    public override CatalogueRow Row { get; } =
        new(KrMachine.MachineID.Kobbin_T59_CompactTrackLoader, KrMachine.ManufacturerID.Kobbin, "T59")
        {
            Level = 2,
            Price = 44_000,
            Tonnes = 4,
            Jobs = [Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank1),
                Job(KrMachineCategory.Blade, KrMachineCategoryRank.Rank1)],
        };

    protected override Make Design { get; } = new("KOBBIN", "T59", Paints.KobbinRaspberry, Paints.KobbinCream, Bucket: 0.7f, Width: 1.84,
        TopSpeed: 11);

    protected override bool HasTracks => true;

    /// <summary>A rack of lamps, bars at the sides of the cage, and a guard behind the tail lamps.</summary>
    protected override void AddExtras(Model model)
    {
        Form f = model["Chassis"].Form;
        f.Use(Design.Main).Tube(0.018, 0.06, (0.58, 2.02, -0.42), (0.62, 2.20, -0.42), (0.62, 2.20, 0.42), (0.58, 2.02, 0.42));
        f.Use(Paints.CabGrey).Tube(0.024, 0.08, (-1.38, 0.62, -0.50), (-1.54, 0.62, -0.50), (-1.54, 0.62, 0.50), (-1.38, 0.62, 0.50));
        f.BothSides(() =>
        {
            foreach (double y in new[] { 1.16, 1.34, 1.52 }) f.Use(Paints.CabGrey)
                .Tube(0.010, 0, (-0.58, y, 0.475), (0.68 - (y - 1.02) * 0.14, y, 0.475));
        });
    }
}
