/*
 * Describes one asphalt tipper to its base class: the catalogue row, the truck's measures and
 * paints, and the cab and body that are added to the model.
 */
using Kr.Content.Machines;

[assembly: Machine<DrovikAm12>]

namespace Kr.Content.Machines;

/// <summary>A tipper that brings hot asphalt, and takes the old away.</summary>
internal sealed class DrovikAm12 : Tipper
{
    /// <summary>
    /// One description of the body serves all instances, for it only holds measures and paints; the
    /// drawing happens in AddBody.
    /// </summary>
    private static readonly TippingBody body = new(Paints.CabGrey, Paints.DrovikRed, "DROVIK", Front: -0.92, Length: 5.6, Wall: 0.98);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VS_AM12_AsphaltDumper, KrMachine.ManufacturerID.DROVIK,
        "VS AM12")
    {
        Stage = KrEVOStage.EVO2,
        Level = 8,
        Price = 98_000,
        Tonnes = 13,
        Jobs = [Job(KrMachineCategory.TransportAsphalt, KrMachineCategoryRank.Rank1)],
    };

    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VS AM12", Paints.DrovikRed, Paints.CabGrey, Axles: [-3.75, -5.10],
        FrameEnd: -6.3);

    protected override float Volume => 14;

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.DrovikFace);

    protected override void AddBody(Model model, Part chassis)
    {
        // Stack and box are drawn into the chassis's own form and so stay with the frame, while
        // the body is handed the whole model.
        Stack(chassis.Form, 3.2);
        chassis.Form.Use(Paints.ChassisGrey).Box((-1.56, 0.86, -0.66), (-1.46, 0.94, -0.40), 0.01); // holds the batteries
        body.Build(model, chassis);
    }
}
