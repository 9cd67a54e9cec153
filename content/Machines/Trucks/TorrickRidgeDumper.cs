/*
 * Describes one truck by its measures and catalogue figures. A single TippingBody serves both
 * stages: AddBed builds its parts into the model, and RigBody later makes them work, so both go by
 * the same sizes.
 */
using Kr.Content.Machines;

[assembly: Machine<TorrickRidgeDumper>]

namespace Kr.Content.Machines;

/// <summary>Carries as much as a trailer, and needs no art to back up. Its body comes from Sundrel.</summary>
internal sealed class TorrickRidgeDumper : TorrickRidge
{
    private static readonly TippingBody body = new(Paints.SundrelBlue, Paints.SundrelSilver, "SUNDREL", Front: -1.02, Length: 6.75,
        Wall: 0.98);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Torrick_Ridge_Sundrel_Dumper, KrMachine.ManufacturerID.Torrick,
        "Ridge")
    {
        Stage = KrEVOStage.EVO3,
        Level = 12,
        Price = 195_000,
        Tonnes = 16,
        Jobs =
        [
            Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank3),
            Job(KrMachineCategory.TransportGoods, KrMachineCategoryRank.Rank3),
        ],
    };

    protected override void AddBed(Model model, Part chassis) => body.Build(model, chassis);

    public override Int3 GoodsBed => new(2, 2, 5);

    protected override void RigBody(Rigging rig)
    {
        // The 20 repeats Volume in TorrickRidge, so change both together. GoodsBed is handed on
        // rather than written again, which keeps rig and property alike.
        body.Rig(rig, 40, volume: 20, GoodsBed,
            KrMachineCategoryRank.Rank1 | KrMachineCategoryRank.Rank2 | KrMachineCategoryRank.Rank3);
        HangGuard(rig);
    }
}
