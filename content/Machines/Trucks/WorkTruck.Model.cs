using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Road trucks that carry a body on their own frame. x = 0 is the front axle. Parts: Chassis, Cab > Driver and the wheels of every
/// <see cref="RoadTruck"/>; what stands behind the cab, such as a <see cref="LoaderCrane"/> and a <see cref="TippingBody"/>, adds its own.
/// </summary>
internal abstract partial class WorkTruck : MachineDefinition
{
    protected abstract RoadTruck.Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        RoadTruck.Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse);
        Part chassis = model.Add("Chassis");
        RoadTruck.Frame(chassis.Form, make);
        AddSides(chassis.Form);
        RoadTruck.AddWheels(model, chassis, make);
        AddCab(model, chassis);
        double end = make.FrameEnd, behind = CabSpace.Back;
        chassis.Form.Solid((behind, 0.55, -1.24), (1.4, CabSpace.Top, 1.24)).Solid((end + 0.05, 0.5, -1.2), (behind, FrameSpace, 1.2));
        chassis.Form.Spot("Weight", (WeightAt, 0.95, 0)).Spot("View", (end * MiddleOfView, 1.4, 0))
            .Spot("ToolView", ToolView.Eye, ToolView.At);
        AddBody(model, chassis);
        AddTail(model, chassis);
        AddExtras(model);
        return model;
    }

    /// <summary>What nothing can drive through: how far back and how high the cab reaches.</summary>
    protected virtual (double Back, double Top) CabSpace => (-0.42, 3.05);

    /// <summary>The height of what lies on and beside the frame behind the cab.</summary>
    protected virtual double FrameSpace => 0.98;

    /// <summary>Where its middle of gravity lies.</summary>
    protected virtual double WeightAt => Design.FrameEnd * 0.42;

    /// <summary>What the usual views turn round, as a share of the way to the frame's end.</summary>
    protected virtual double MiddleOfView => 0.35;

    /// <summary>From where one sees the truck's tail at work.</summary>
    protected virtual (Point Eye, Point At) ToolView => ((1.3, 3.1, -2.7), (-6, 0.8, -0.8));

    /// <summary>Tanks and all else that hangs beside the frame.</summary>
    protected virtual void AddSides(Form f) => Sides(f, Design);

    protected abstract void AddCab(Model model, Part chassis);

    /// <summary>Adds what the truck carries.</summary>
    protected abstract void AddBody(Model model, Part chassis);

    /// <summary>Adds what hangs at the frame's end.</summary>
    protected virtual void AddTail(Model model, Part chassis) { }

    /// <summary>Tank, battery, air vessels, side guards and mudguards, all below the frame's upper edge.</summary>
    private static void Sides(Form f, RoadTruck.Make make)
    {
        double front = make.LastSteered - 0.80, rear = make.FirstRear + 0.72;
        f.Use(make.Second).BothSides(() =>
        {
            f.Side(0.84, 1.22, 0.006, Contour.Sheet(0.025, Contour.Arc(0, RoadTruck.WheelRadius, 0.66, 10, 100, 8)));
            foreach (double x in make.Axles)
                f.Side(0.66, 1.24, 0.006, Contour.Sheet(0.025, Contour.Arc(x, RoadTruck.WheelRadius, 0.61, 40, 140, 9)));
        });
        f.Use(Aluminium).Front(front - 0.42, front - 1.32, 0.09, (0.60, 0.42), (1.16, 0.42), (1.16, 0.96), (0.60, 0.96));
        foreach (double x in new[] { front - 0.62, front - 1.12 })
            f.Use(ChassisGrey).Front(x - 0.03, x + 0.03, 0.02, (0.58, 0.40), (1.175, 0.40), (1.175, 0.98), (0.58, 0.98));
        f.Use(ChassisGrey).BothSides(() => f.Box((front - 0.76, 0.80, 0.40), (front - 0.70, 0.87, 0.64), 0.006));
        f.Use(Plastic).Cylinder((front - 0.52, 0.95, 0.88), (front - 0.52, 1.0, 0.88), 0.06, 14);
        f.Use(ChassisGrey).Front(front - 0.42, front - 1.0, 0.04, (-0.60, 0.46), (-1.14, 0.46), (-1.14, 0.94), (-0.60, 0.94));
        f.Use(Aluminium).Lathe((front - 1.08, 0.72, -0.84), (front - 1.72, 0.72, -0.84), 18, (0, 0), (0.02, 0.13), (0.06, 0.16),
            (0.58, 0.16), (0.62, 0.13), (0.64, 0));
        f.Use(ChassisGrey).Box((front - 1.44, 0.84, -0.92), (front - 1.36, 0.92, -0.40), 0.01);
        if (rear < front - 1.8)
            f.BothSides(() =>
            {
                // Rails that keep cyclists from the rear wheels
                foreach (double y in new[] { 0.50, 0.76 })
                    f.Use(Aluminium).Side(1.19, 1.225, 0.008, (rear, y), (front - 1.40, y), (front - 1.40, y + 0.11), (rear, y + 0.11));
                foreach (double x in new[] { front - 1.55, rear + 0.15 })
                    f.Use(ChassisGrey).Box((x - 0.03, 0.48, 1.13), (x + 0.03, 0.98, 1.19), 0.008);
            });
        f.Use(ChassisGrey).Box((make.Axles[^1] - 0.64, 0.74, -1.22), (make.Axles[^1] - 0.58, 0.79, 1.22), 0.01);
        f.Use(Rubber)
            .BothSides(() => f.Side(0.72, 1.24, 0.004, Contour.Sheet(0.015, (make.Axles[^1] - 0.64, 0.20), (make.Axles[^1] - 0.60, 0.74))));
    }

    /// <summary>Behind the cab on the left.</summary>
    protected static void Stack(Form f, double top)
    {
        f.Use(CabGrey).Cylinder((-0.58, 0.98, -1.08), (-0.58, top - 0.5, -1.08), 0.085, 16, 0.01)
            .Box((-0.66, 0.92, -1.18), (-0.50, 1.0, -0.98), 0.02);
        f.ExhaustPipe(0.055, 0.08, (-0.58, top - 0.55, -1.08), (-0.58, top - 0.1, -1.08), (-0.68, top, -1.08));
    }
}
