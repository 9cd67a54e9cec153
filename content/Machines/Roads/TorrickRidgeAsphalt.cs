/*
 * Describes an asphalt dumper on the TorrickRidge chassis: AddBed hands the chassis from the base
 * class to one fixed TubBody, while Row and Volume state its price, jobs and load.
 */
using Kr.Content.Machines;

[assembly: Machine<TorrickRidgeAsphalt>]

namespace Kr.Content.Machines;

/// <summary>Brings the asphalt for a whole boulevard in one load, warm under its cover.</summary>
internal sealed class TorrickRidgeAsphalt : TorrickRidge
{
    /// <summary>
    /// Static, as its measures depend on nothing in the instance; the tub has no ribs.
    /// </summary>
    private static readonly TubBody body = new(Paints.SundrelSilver, Paints.SundrelBlue, "SUNDREL", Front: -1.02, Length: 6.7, Wall: 1.42,
        Ribs: 0);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.Torrick_Ridge_Sundrel_AsphaltDumper,
        KrMachine.ManufacturerID.Torrick, "Ridge Asphalt")
    {
        Stage = KrEVOStage.EVO3,
        Level = 13,
        Price = 175_000,
        Tonnes = 16,
        Jobs = [Job(KrMachineCategory.TransportAsphalt, KrMachineCategoryRank.Rank2)],
    };

    protected override float Volume => 22;

    protected override void AddBed(Model model, Part chassis) => body.Build(model, chassis);
}
