/*
 * Builds the shape of a soil compactor from the Design that a subclass supplies. BuildModel adds
 * each part after its parent, lets the helpers draw into the forms, and runs MarkPlaces and
 * AddExtras last because both look parts up by name. Subclasses vary the result through Design,
 * CabHeight, HasFeet, AddBonnet and AddExtras. Numbers are metres at size 1, with x forward, y up,
 * z to the right and x 0 at the steering joint.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Soil compactors with one drum. Size 1 weighs 11.5 t: 5.85 long, 2.3 wide, 3.05 high, drum 2.13 wide and 1.5 high.
/// Parts: Rear > Front (steers about y at the joint) > Drum (turns about x); Driver; WheelRearLeft, WheelRearRight; steering rams follow.
/// </summary>
internal abstract partial class Compactor : MachineDefinition
{
    /// <summary>
    /// Axle is a distance behind the joint, hence its use as -Axle, and Drum one ahead of it.
    /// DrumRadius is also the height of the drum's middle, which puts its lowest point on y 0.
    /// </summary>
    private const double Axle = 1.45, Drum = 1.60, DrumRadius = 0.75;

    /// <param name="TopSpeed">km/h.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, double Size, float TopSpeed);

    protected abstract Make Design { get; }

    /// <summary>Height of the cab as a share of the usual one: drivers do not grow with their machines.</summary>
    protected virtual double CabHeight => 1;

    /// <summary>The drum has feet that knead the ground.</summary>
    protected virtual bool HasFeet => false;

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        // Front is added without a place of its own, so both frames share their origin at the
        // joint and their numbers can be compared directly.
        Part rear = model.Add("Rear"), front = model.Add("Front", rear);
        RearFrame(rear.Form, make);
        AddBonnet(rear.Form);
        AddCab(rear.Form, make);
        model.AddDriver(rear, (-0.32, 1.34, 0));
        model.AddSteeringWheel(rear, (0.12, 2.02, 0), 25, 0.165);
        Yoke(front.Form, make);
        DrumRoll(model.Add("Drum", front, (Drum, DrumRadius, 0), spins: true).Form, HasFeet);

        Form wheel = model.NewForm().LuggedWheel(0.78, 0.58, make.Second, new Tread(21, 0.34, 0.045));
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            model.Add("WheelRear" + side, rear, (-Axle, 0.78, z * 0.84), wheel, spins: true);
            // Straight ahead each ram spans 1.04 between its pins. At the rig's limit of 35
            // degrees one shortens to about 0.76 and the other stretches to about 1.24, so moving
            // an end changes both extremes. The pins stand upright because the joint turns about
            // y.
            model.Ram("SteerRam" + side, rear, (-0.62, 0.84, z * 0.34), front, (0.42, 0.84, z * 0.44), 0.08, 0.84, ChassisGrey,
                pin: (0, 1, 0));
        }
        MarkPlaces(model);
        AddExtras(model);
        return model;
    }

    /// <summary>
    /// The rig depends on these names: AddDrum asks for "Rolls" and takes the drum's width from it,
    /// 2.1 at size 1. The boxes follow the drawn outlines by hand, so a changed frame or yoke needs
    /// new numbers here.
    /// </summary>
    private static void MarkPlaces(Model model)
    {
        model["Rear"].Form.Solid((-2.9, 0.62, -1.1), (0.3, 1.95, 1.1)).Solid((-0.95, 1.95, -0.8), (0.45, 2.95, 0.8))
            .Spot("Weight", (-1.2, 0.9, 0)).Spot("View", (0.5, 1.1, 0));
        model["Front"].Form.Solid((0.46, 0.5, -1.17), (2.6, 1.1, 1.17)).Spot("Weight", (1.6, 0.75, 0)).Spot("Hinge", (0, 0.85, 0))
            .Spot("ToolView", (-1, 3, -2.1), towards: (2, 0, 0.2));
        model["Drum"].Form.Area("Rolls", (-DrumRadius, -DrumRadius, -1.05), (DrumRadius, DrumRadius, 1.05));
    }

    private static void RearFrame(Form f, Make make)
    {
        f.Use(ChassisGrey).Side(-0.46, 0.46, 0.04, (-2.6, 0.62), (-0.45, 0.62), (-0.12, 0.70), (-0.12, 1.02), (-0.5, 1.12), (-2.6, 1.12))
            .Cylinder((-Axle, 0.78, -0.62), (-Axle, 0.78, 0.62), 0.18, 18, 0.03)
            .Box((-Axle - 0.24, 0.52, -0.24), (-Axle + 0.24, 1.0, 0.24), 0.06);
        f.BothSides(() => f.Side(0.40, 0.46, 0.01, (-0.86, 0.74), (-0.5, 0.74), (-0.5, 0.95), (-0.86, 0.95)));
        // Two lugs grip the yoke's tongue. They leave 0.73 to 0.95 free, and the tongue in Yoke
        // fills 0.74 to 0.94, so 0.01 stays open above and below while it swings.
        foreach (double y in new[] { 0.70, 0.98 }) f.Box((-0.4, y - 0.03, -0.24), (0.06, y + 0.03, 0.24), 0.015);
        f.Use(BareSteel).Cylinder((0, 0.62, 0), (0, 1.06, 0), 0.07, 16);
        f.Use(Rubber).Hose((-0.4, 0.95, 0.2), (0.3, 1.0, 0.24), 0.02, 0.10).Hose((-0.4, 0.95, -0.2), (0.3, 1.0, -0.24), 0.02, 0.10)
            .Hose((-0.4, 0.88, 0.12), (0.3, 0.90, 0.14), 0.02, 0.12);
        // rear bumper
        f.Use(make.Main)
            .Top(0.66, 1.16, 0.06, (-2.5, -1.02), (-2.78, -0.92), (-2.90, -0.5), (-2.90, 0.5), (-2.78, 0.92), (-2.5, 1.02), (-2.5, 0));
    }

    /// <summary>A sloping bonnet that opens in one piece.</summary>
    protected virtual void AddBonnet(Form f)
    {
        // An override replaces all of this, so it must also draw the tail lamps, mudguards and
        // lettering and call AddStacks itself.
        Make make = Design;
        Finish paint = make.Main;
        Finish second = make.Second;
        f.Use(CabGrey).Box((-2.62, 1.0, -0.66), (-0.98, 1.50, 0.66), 0.03);
        f.Use(paint).Side(-0.72, 0.72, 0.10, (-2.86, 1.12), (-0.98, 1.16), (-0.98, 1.98), (-1.5, 1.95), (-2.50, 1.72), (-2.82, 1.54));
        f.At((-2.855, 1.32, 0), () => f.Grille(1.06, 0.30, 8, CabGrey, OstrinBlack), yaw: -90);
        f.Use(second).At((-2.908, 0.82, 0), () => f.Letters(make.Maker, 0.20, centred: true), yaw: -90);
        f.BothSides(side =>
        {
            f.At((-2.05, 1.42, 0.722), () => f.Grille(0.78, 0.34, 9, CabGrey, OstrinBlack));
            f.Use(second).Face(0.7225, false, (-1.58, 1.26), (-1.02, 1.26), (-1.02, 1.40), (-1.58, 1.34));
            f.Use(Plastic).Box((-1.10, 1.52, 0.715), (-1.04, 1.66, 0.745), 0.008);
            // A lens faces forward unless turned, while letters and grilles face right; 180 points
            // it back and the further 14 turns it outwards.
            f.Lens(LampKind.Tail, (-2.86, 1.02, 0.70), 0.12, 0.08, yaw: 180 + 14)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-2.80, 1.02, 0.85), 0.10, 0.08, yaw: 180 + 14);
            f.Use(CabGrey).Side(0.56, 1.14, 0.015, Contour.Sheet(0.035, Contour.Arc(-Axle, 0.78, 0.92, 30, 140, 10)));   // mudguard
        });
        // Lettering stays out of BothSides, which would mirror it; the left one is turned round
        // instead and reads correctly.
        f.Use(second).At((-1.34, 1.75, 0.722), () => f.Letters(make.Type, 0.14, centred: true))
            .At((-1.34, 1.75, -0.722), () => f.Letters(make.Type, 0.14, centred: true), yaw: 180);
        AddStacks(f);
    }

    /// <summary>Exhaust and air filter.</summary>
    private protected static void AddStacks(Form f)
    {
        // The pipe starts at 1.90, just under either hood's top at this x: about 1.96 here and
        // 1.91 on the C56. A lower hood would leave it hanging.
        f.ExhaustPipe(0.045, 0.08, (-1.30, 1.90, 0.50), (-1.30, 2.50, 0.50), (-1.40, 2.60, 0.50));
        f.Use(CabGrey).Cylinder((-1.30, 1.94, 0.50), (-1.30, 2.26, 0.50), 0.065, 14);
        f.Use(Plastic).Cylinder((-1.30, 1.92, -0.46), (-1.30, 2.14, -0.46), 0.06, 14, 0.02)
            .Cylinder((-1.30, 2.12, -0.46), (-1.30, 2.26, -0.46), 0.09, 14, 0.03);
    }

    /// <summary>Its floor stays where it is.</summary>
    private void AddCab(Form f, Make make)
    {
        const float Floor = 1.30f;
        // Heights are scaled about the floor, so y 1.30 stays put. With 0.86 the roof goes from
        // 2.90 to 1.30 + 1.60 * 0.86 = 2.68, and a machine of size 1.16 ends up with the usual 1.6
        // of room again.
        f.Within(Matrix4x4.CreateScale(1, (float)CabHeight, 1, new Vector3(0, Floor, 0)), () => CabAndSteps(f, make));
    }

    private static void CabAndSteps(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish second = make.Second;
        f.Use(CabGrey).Box((-0.98, 1.08, -0.84), (0.34, 1.34, 0.84), 0.03);
        Cab.Build(f, -0.80, 0.80, 1.76, -0.44, CabGrey, second, (-0.92, 1.30), (0.30, 1.30), (0.46, 1.52), (0.48, 1.94), (0.30, 2.90),
            (-0.84, 2.90), (-0.94, 2.74));
        People.Seat(f, (-0.32, 1.34, 0));
        f.Use(Plastic).Tube(0.022, 0.05, (0.22, 1.36, 0), (0.16, 1.98, 0));
        f.BothSides(side =>
        {
            f.Use(CabGrey).Side(0.78, 1.10, 0.012, (-0.62, 1.06), (0.34, 1.06), (0.34, 1.12), (-0.62, 1.12));
            foreach (double y in new[] { 0.48, 0.78 }) f.Box((-0.42, y, 0.86), (0.06, y + 0.03, 1.10), 0.006);
            foreach (double x in new[] { -0.42, 0.04 })
                f.Side(0.96, 1.0, 0.005, (x, 0.46), (x + 0.025, 0.46), (x + 0.025, 1.08), (x, 1.08));
            f.Use(second).Tube(0.016, 0.07, (0.26, 1.10, 1.06), (0.26, 1.92, 1.06), (0.46, 2.0, 0.84))
                .Tube(0.016, 0.07, (-0.56, 1.10, 1.06), (-0.56, 1.86, 1.06), (-0.80, 1.90, 0.84));
            f.Mirror((0.40, 2.60, 0.80), (0.54, 2.36, 1.04), 0.18, 0.36).WorkLamp((0.36, 3.0, 0.58), 0.13)
                .WorkLamp((-0.90, 3.0, 0.58), 0.13, yaw: 180);
            f.Use(paint).Face(0.8025, false, (-0.86, 1.56), (0.40, 1.56), (0.42, 1.64), (-0.86, 1.64));
        });
        f.Beacon((-0.70, 2.98, 0));
    }

    /// <summary>The frame that holds the drum between its sides, with a scraper on each face.</summary>
    private static void Yoke(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish second = make.Second;
        f.Use(paint).BothSides(side =>
        {
            f.Side(1.10, 1.17, 0.015,
                Contour.Round(0.08, 3, (0.52, 0.64), (1.30, 0.42), (1.90, 0.42), (2.58, 0.70), (2.58, 1.02), (1.90, 1.12), (1.30, 1.12),
                    (0.52, 1.10)));
            f.Use(ChassisGrey).Cylinder((Drum, DrumRadius, 1.04), (Drum, DrumRadius, 1.20), 0.30, 24, 0.02);
            f.At((Drum, DrumRadius, 0), () => f.BoltRing(0.25, 10, 1.19, 1.215, 0.016));
            f.Use(paint).Box((2.44, 1.02, 0.62), (2.60, 1.26, 1.10), 0.03);
            f.Lens(LampKind.Head, (2.60, 1.14, 0.82), 0.18, 0.13)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (2.60, 1.14, 1.00), 0.10, 0.13);
            f.Use(ChassisGrey).Side(0.34, 0.50, 0.01, (0.34, 0.74), (0.54, 0.74), (0.54, 0.95), (0.34, 0.95));
        });
        // The cross beams must clear the drum, which reaches from x 0.85 to 2.35. The rear one
        // ends at 0.78 and the front one starts at 2.42, which leaves 0.07 on each side.
        f.Use(paint).Side(-1.17, 1.17, 0.03, (0.46, 0.64), (0.78, 0.60), (0.72, 1.10), (0.46, 1.12))
            .Side(-1.17, 1.17, 0.03, (2.42, 0.78), (2.62, 0.78), (2.62, 1.04), (2.42, 1.04))
            .Box((0.0, 0.74, -0.20), (0.50, 0.94, 0.20), 0.03);
        f.Use(second).At((2.625, 0.82, 0), () => f.Letters(make.Maker, 0.18, centred: true), yaw: 90);
        // At this height the surface of a smooth drum lies at x 2.33 and 0.87, so strips that
        // reach 2.30 and 0.90 touch it without a gap.
        f.Use(Rubber).Side(-1.05, 1.05, 0.004, (2.30, 0.90), (2.46, 0.88), (2.46, 0.91), (2.30, 0.93))
            .Side(-1.05, 1.05, 0.004, (0.74, 0.90), (0.90, 0.90), (0.90, 0.93), (0.74, 0.93));
    }

    private static void DrumRoll(Form f, bool hasFeet)
    {
        const double Half = 1.065, Foot = 0.075;
        // With feet the shell shrinks to 0.675 so that their tips end at 0.75, and the drum's
        // height and rolling radius hold for both kinds.
        double R = hasFeet ? DrumRadius - Foot : DrumRadius;
        if (hasFeet) AddFeet(f, R, DrumRadius);
        f.Soiled(0.35).Use(BareSteel)
            .Lathe((0, 0, -Half), (0, 0, Half), 64, (0.05, R - 0.05), (0, R - 0.045), (0, R - 0.012), (0.012, R), (2 * Half - 0.012, R),
                (2 * Half, R - 0.012), (2 * Half, R - 0.045), (2 * Half - 0.05, R - 0.05));
        f.Use(ChassisGrey).BothSides(() =>
        {
            // The second point only gives the direction outwards. Negative distances therefore
            // lead back into the drum and make a dished end, 0.22 deep, in which the six ribs
            // stand.
            f.Lathe((0, 0, Half), (0, 0, Half + 1), 40, (-0.05, R - 0.05), (-0.22, R - 0.06), (-0.22, 0.34), (-0.02, 0.28), (-0.02, 0));
            for (int i = 0; i < 6; i++)
                f.At((0, 0, 0), () => f.Box((0.32, -0.02, Half - 0.23), (R - 0.07, 0.02, Half - 0.08), 0.006), pitch: i * 60);
        });
    }

    /// <summary>Rows of blunt wedges, each row between those of its neighbours.</summary>
    private static void AddFeet(Form f, double from, double to)
    {
        const int Rows = 8, Around = 13;
        f.Soiled(0.45).Use(BareSteel);
        // Row middles lie at odd halves of 0.262, from -0.917 to 0.917, and odd rows are turned by
        // half a step, about 13.8 degrees. The C21's combs sit at whole multiples of 0.262, so a
        // new spacing here must be repeated there or the feet will run through them.
        for (int row = 0; row < Rows; row++)
            for (int i = 0; i < Around; i++)
                f.At((0, 0, (row - (Rows - 1) / 2.0) * 0.262), () => f.Side(-0.075, 0.075, 0.012, (from - 0.03, -0.085), (to, -0.05),
                    (to, 0.05), (from - 0.03, 0.085)), pitch: (i + row % 2 * 0.5) * 360 / Around);
    }
}
