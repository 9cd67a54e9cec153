/*
 * Describes the 3-tonne skid loader by data alone: SkidLoader builds model and rig from Design,
 * and as HasTracks stays false here, the machine gets wheels that skid instead of tracks.
 */
using Kr.Content.Machines;

[assembly: Machine<KobbinS55>]

namespace Kr.Content.Machines;

/// <summary>A loader that turns on the spot.</summary>
internal sealed class KobbinS55 : SkidLoader
{
    public override CatalogueRow Row { get; } =
        new(KrMachine.MachineID.Kobbin_S55_SkidSteerLoader, KrMachine.ManufacturerID.Kobbin, "S55")
        {
            Level = 1,
            Price = 26_000,
            Tonnes = 3,
            Jobs = [Job(KrMachineCategory.FrontLoader, KrMachineCategoryRank.Rank1)],
        };

    protected override Make Design { get; } = new("KOBBIN", "S55", Paints.KobbinRaspberry, Paints.KobbinCream, Bucket: 0.5f, Width: 1.74,
        TopSpeed: 13);
}
