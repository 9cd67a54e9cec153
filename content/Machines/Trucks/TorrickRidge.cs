using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>Torrick's four-axled tippers in plum and chrome, with a stack on each side.</summary>
internal abstract class TorrickRidge : Tipper
{
    protected override RoadTruck.Make Design { get; } = new("TORRICK", "RIDGE", TorrickPlum, Chrome, Axles: [-1.95, -5.25, -6.60],
        FrameEnd: -8.0) { Steered = 1 };

    protected override float Volume => 20;

    protected override void AddCab(Model model, Part chassis) => TorrickCab.Add(model, chassis, Design);

    protected sealed override void AddBody(Model model, Part chassis)
    {
        Stacks(chassis.Form, 3.45);
        AddBed(model, chassis);
    }

    protected abstract void AddBed(Model model, Part chassis);

    /// <summary>Polished exhaust pipes on both sides behind the cab.</summary>
    public static void Stacks(Form f, double top) => f.BothSides(() =>
    {
        f.Use(Chrome).Cylinder((-0.62, 0.98, 1.08), (-0.62, top - 0.45, 1.08), 0.09, 18, 0.012)
            .Box((-0.70, 0.92, 0.98), (-0.54, 1.0, 1.18), 0.02);
        f.ExhaustPipe(0.065, 0.09, (-0.62, top - 0.50, 1.08), (-0.62, top - 0.12, 1.08), (-0.74, top, 1.08));
    });
}
