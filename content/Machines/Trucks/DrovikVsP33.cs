/*
 * Declares a tipper for rough ground on top of Tipper, which takes the volume from a property
 * here, so that this class only builds its body and does not rig it. AddExtras then adds bars and
 * a hook at the front.
 */
using Kr.Content.Machines;

[assembly: Machine<DrovikVsP33>]

namespace Kr.Content.Machines;

/// <summary>A tipper for pits: all its wheels pull, and a roof over the cab keeps stones off.</summary>
internal sealed class DrovikVsP33 : Tipper
{
    private static readonly TubBody body = new(Paints.CabGrey, Paints.DrovikRed, "DROVIK", Front: -0.94, Length: 5.2, Wall: 1.14, Ribs: 5,
        Guard: 0.84);

    public override CatalogueRow Row { get; } = new(KrMachine.MachineID.DROVIK_VS_P33_Dumper, KrMachine.ManufacturerID.DROVIK, "VS P33")
    {
        Stage = KrEVOStage.EVO2,
        Level = 6,
        Price = 112_000,
        Tonnes = 13,
        Jobs = [Job(KrMachineCategory.TransportSoil, KrMachineCategoryRank.Rank2)],
    };

    protected override RoadTruck.Make Design { get; } = new("DROVIK", "VS P33", Paints.DrovikRed, Paints.CabGrey, Axles: [-3.85, -5.20],
        FrameEnd: -6.45) { PullsWithAll = true };

    protected override float Volume => 13;

    protected override void AddCab(Model model, Part chassis) => DayCab.Add(model, chassis, Design, DayCab.DrovikFace);

    protected override void AddBody(Model model, Part chassis)
    {
        Stack(chassis.Form, 3.0);
        body.Build(model, chassis);
    }

    protected override void AddExtras(Model model)
    {
        // Bars before the face, and a hook by which others are pulled out
        Form f = model["Chassis"].Form;
        f.Use(Paints.CabGrey).BothSides(() => f.Tube(0.035, 0.10, (1.38, 0.56, 0.50), (1.56, 0.60, 0.50), (1.56, 1.36, 0.50),
            (1.42, 1.40, 0.50)));
        // The cross bars lie at 1.56, where the posts stand upright between 0.60 and 1.36, so each
        // height must stay in that range. They reach 0.36 beyond the posts on either side.
        foreach (double y in new[] { 0.74, 1.00, 1.24 }) f.Tube(0.028, 0, (1.56, y, -0.86), (1.56, y, 0.86));
        // Drawn outside BothSides, so there is a single hook, on one side only.
        f.Use(Paints.DrovikRed).Box((1.36, 0.455, 0.30), (1.52, 0.545, 0.44), 0.02);
    }
}
