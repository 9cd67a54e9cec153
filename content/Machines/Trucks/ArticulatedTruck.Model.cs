/*
 * Draws the articulated dump truck as a tree of parts, with x forward, y up and z to the right.
 * BuildModel reads Design once, adds Rear with Front and Body as its children, and has one method
 * after another draw into their forms. Then it adds driver, wheels and rams, marks solids, spots
 * and areas, and hands the model to AddExtras. Each form is drawn in its part's own coordinates,
 * so a point on Front lies 0.95 further forward on Rear. The part names are also what
 * BuildTemplate looks up.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Articulated dump trucks. Size 1 carries 30 t: 10.3 long, 2.95 wide, 3.45 high, wheels of 1.62.
/// Parts: Rear > Front (steers about y at the joint) and Body (tips about z); Driver; wheels WheelFrontLeft, WheelMiddleLeft,
/// WheelRearLeft and their right ones; TipRamLeft and TipRamRight follow.
/// </summary>
internal abstract partial class ArticulatedTruck : MachineDefinition
{
    /// <param name="Bed">Cubic metres that it holds.</param>
    /// <param name="TopSpeed">km/h.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark, Finish Body, double Size, float Bed, float TopSpeed);

    protected abstract Make Design { get; }

    /// <summary>
    /// Sealed, so that a truck differs only through Design, AddBonnet and AddExtras. A parent has
    /// to exist before its children, as Add takes it as an argument.
    /// </summary>
    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        // The offsets are the pivots themselves: Front turns about its origin at the joint, and
        // Body about its origin at the tail, where Rear draws the pin.
        Part rear = model.Add("Rear"), front = model.Add("Front", rear, (0.95, 0, 0)), body = model.Add("Body", rear, (-3.55, 1.52, 0));
        Rear(rear.Form);
        FrontFrame(front.Form);
        AddBonnet(front.Form);
        Wings(front.Form, make);
        CabAndSteps(front.Form, make);
        Body(body.Form, make);
        model.AddLorryDriver(front, (1.37, 1.98, 0));
        model.AddSteeringWheel(front, (1.84, 2.68, 0), 30);

        // One form serves all six wheels. Its radius of 0.81 is also the height of the hubs, which
        // puts the tyres on the ground at y = 0; change both together.
        Form wheel = model.NewForm().LuggedWheel(0.81, 0.60, BrennarWhite, new Tread(24, 0.16));
        foreach (var (side, z) in new[] { ("Left", -1.17), ("Right", 1.17) })
        {
            model.Add("WheelFront" + side, front, (1.80, 0.81, z), wheel, spins: true);
            model.Add("WheelMiddle" + side, rear, (-1.45, 0.81, z), wheel, spins: true);
            model.Add("WheelRear" + side, rear, (-3.15, 0.81, z), wheel, spins: true);
            // The foot is given on Rear and the head on Body. With the bed down the head lies at
            // (-1.89, 1.59) on Rear, 1.10 from the foot; at the rig's limit of 70 degrees it is at
            // (-3.05, 3.10), 2.96 away. Moving either end changes this stroke.
            model.Ram("TipRam" + side, rear, (-0.95, 1.02, Math.Sign(z) * 0.62), body, (1.66, 0.07, Math.Sign(z) * 0.62), 0.17,
                1.05, ChassisGrey);
        }
        rear.Form.Solid((-4.04, 0.60, -1.42), (-0.64, 1.28, 1.42)).Spot("Weight", (-2.02, 0.92, 0))
            .Spot("ToolView", (-0.73, 4.22, -3.67), towards: (-5.5, 0.55, 0));
        // The second box stands on the first at 2.11 and is narrower, as the cab is. Hinge keeps x
        // and z at 0 because the joint is the origin of this part.
        front.Form.Solid((0.83, 0.69, -1.33), (4.45, 2.11, 1.33)).Solid((0.83, 2.11, -0.96), (2.57, 3.44, 0.96))
            .Spot("Weight", (2.11, 1.15, 0))
            .Spot("Hinge", (0, 1.055, 0)).Spot("View", (0, 1.28, 0));
        MarkBed(body.Form);
        AddExtras(model);
        return model;
    }

    /// <summary>
    /// States in plain boxes, points and areas the bed that Body draws. Nothing ties the two
    /// together, so a new outline there needs new numbers here.
    /// </summary>
    private static void MarkBed(Form f)
    {
        f.Solid((-0.18, 0.05, -1.19), (4.31, 0.18, 1.19)).Solid((4.36, 0.28, -1.28), (4.54, 1.61, 1.28));
        f.BothSides(() => f.Solid((-1.10, 0.28, 1.25), (4.40, 1.47, 1.36)));
        f.Area("Load", (-1.468, 0, -1.266), (4.495, 2.064, 1.266)).Spot("LoadRear", (-1.47, 0.963, 0)).Spot("LoadFront", (4.5, 1.422, 0))
            .Spot("LoadSide", (1.5, 1.284, 1.27));
        // The floor along the middle, from the tail to the front wall. Between 0.596 and 0.60 it
        // drops by 0.065, where the sloping tail meets the long floor plate.
        foreach (Flat point in new Flat[] { (-1.468, 0.872), (0.596, 0.248), (0.60, 0.183), (4.174, 0.183), (4.495, 0.601) })
            f.Spot("Floor", (point.X, point.Y, 0));
        // Both corners share x and y, so this is a line across the bed, a little behind and below
        // the last floor point at (-1.468, 0.872).
        f.Area("Outlet", (-1.606, 0.826, -1.055), (-1.606, 0.826, 1.055));
    }

    private static void FrontFrame(Form f)
    {
        f.Use(ChassisGrey).BothSides(() => f.Side(0.34, 0.46, 0.015, (0.1, 0.95), (4.1, 0.95), (4.1, 1.22), (0.6, 1.30), (0.1, 1.30)));
        // The axle housing runs from 1.62 to 1.98 and so has its middle at 1.80, where BuildModel
        // puts the front wheels. The upright pin at x = 0 stands on the steering joint.
        f.Box((1.62, 0.66, -0.9), (1.98, 0.94, 0.9), 0.05).Cylinder((0.0, 0.82, 0), (0.0, 1.40, 0), 0.16, 18)
            .Box((-0.05, 0.95, -0.44), (0.5, 1.30, 0.44), 0.04);
        f.Box((2.72, 1.0, -1.18), (3.24, 1.86, -0.86), 0.03).Box((2.82, 0.92, 0.44), (3.6, 1.30, 1.24), 0.04);
        f.Top(0.80, 1.22, 0.04, (3.95, -1.20), (4.32, -1.05), (4.40, -0.6), (4.40, 0.6), (4.32, 1.05), (3.95, 1.20))   // bumper
            .Side(-1.0, 1.0, 0.02, (3.7, 0.66), (4.2, 0.76), (4.2, 0.84), (3.7, 0.84));
        f.Use(OstrinBlack)
            .BothSides(() => f.Tube(0.03, 0.05, (4.38, 0.98, 0.30), (4.50, 0.98, 0.30), (4.50, 0.98, 0.18), (4.38, 0.98, 0.18)));
    }

    /// <summary>It falls towards the nose and carries the maker's name and the lamps.</summary>
    protected virtual void AddBonnet(Form f)
    {
        Make make = Design;
        Finish paint = make.Main;
        f.Use(paint).Side(-0.84, 0.84, 0.05, (2.42, 1.28), (4.22, 1.22), (4.30, 1.40), (4.26, 1.94), (4.05, 2.06), (2.42, 2.26))
            .Side(-0.60, 0.60, 0.05, (2.42, 2.20), (4.02, 2.02), (3.86, 2.12), (2.42, 2.34));
        // Flat drawings face +z until they are turned; a yaw of 90 makes them face forward. The
        // nose leans back from 4.30 at height 1.40 to 4.26 at 1.94, which gives 4.285 at 1.60, so
        // the grille lies right on it.
        f.Use(CabGrey).At((4.285, 1.60, 0), () => f.Grille(1.30, 0.52, 11, CabGrey, OstrinBlack), yaw: 90);
        f.Use(paint).At((4.31, 1.54, 0), () => f.Letters(make.Maker, 0.13, centred: true), yaw: 90);
        f.BothSides(side =>
        {
            f.Use(make.Dark).Side(0.835, 0.85, 0.003, (2.46, 1.62), (4.27, 1.56), (4.27, 1.66), (2.46, 1.74));
            f.Use(Plastic)
                .At((4.30, 1.38, 0.70), () => f.Front(-0.06, 0.03, 0.02, (-0.15, -0.08), (0.15, -0.08), (0.15, 0.08), (-0.15, 0.08)));
            // BothSides runs this once per side, and the sign of side picks the indicator,
            // positive being right.
            f.Lens(LampKind.Head, (4.325, 1.38, 0.66), 0.17, 0.10)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (4.325, 1.38, 0.80), 0.07, 0.10);
            f.At((3.72, 1.80, 0.846), () => f.Grille(0.6, 0.26, 6, CabGrey, CabGrey));
        });
        // Set once per side instead of in BothSides, since mirrored letters would read backwards.
        // The text falls 4 degrees towards the nose on the right; on the left it runs to the rear
        // and has to climb by the same 4.
        f.Use(make.Dark).At((2.98, 1.84, 0.846), () => f.Letters(make.Type, 0.17, centred: true), pitch: -4)
            .At((2.98, 1.84, -0.846), () => f.Letters(make.Type, 0.17, centred: true), yaw: 180, pitch: 4);
    }

    /// <summary>Mudguards, rails and mirrors beside the bonnet.</summary>
    private static void Wings(Form f, Make make) => f.BothSides(() =>
    {
        // The arch is centred on the front wheel: its flat top from 1.35 to 2.25 has its middle at
        // 1.80, and at 1.86 it clears the tyre's top of 1.62 by 0.24. Being on Front, it steers
        // along with the wheel.
        f.Use(OstrinBlack).Side(0.86, 1.46, 0.02,
            Contour.Sheet(0.045, (0.72, 1.42), (0.94, 1.70), (1.35, 1.86), (2.25, 1.86), (2.66, 1.70), (2.86, 1.36)));
        f.Use(make.Main).Side(0.84, 1.44, 0.02, (0.98, 1.74), (1.36, 1.88), (2.24, 1.88), (2.42, 1.82), (2.42, 1.95), (0.98, 1.95));
        f.Use(CabGrey).Tube(0.018, 0.08, (2.72, 1.40, 1.40), (2.72, 2.74, 1.40), (2.30, 2.86, 1.40))
            .Tube(0.018, 0.08, (1.1, 1.95, 1.42), (1.1, 2.86, 1.42), (2.30, 2.86, 1.40), (2.30, 1.95, 1.42));
        f.Mirror((2.40, 2.95, 0.86), (2.80, 2.68, 1.30), 0.24, 0.52);
    });

    /// <summary>The cab with the air cleaner and exhaust behind it, and the ladder on the left.</summary>
    private static void CabAndSteps(Form f, Make make)
    {
        // Drawn outside BothSides, at negative z, so the ladder and its landing exist on the left
        // only.
        f.Use(CabGrey).At((2.98, 0.52, -1.24), () => f.Ladder(0.44, 1.40, 5, 0.018), yaw: 180)
            .Box((2.60, 1.86, -1.42), (3.32, 1.91, -0.84), 0.01)
            .Box((0.72, 1.62, -0.84), (2.44, 1.93, 0.84), 0.04).Box((0.36, 1.34, -0.70), (0.70, 2.30, 0.62), 0.04);
        Cab.Build(f, -0.86, 0.86, 2.42, 1.42, make.Main, make.Main, (0.78, 1.94), (2.36, 1.94), (2.46, 2.36), (2.16, 3.34), (0.90, 3.34),
            (0.78, 3.20));
        // The same point as the driver's in BuildModel; move both or he no longer sits on the
        // seat.
        People.Seat(f, (1.37, 1.98, 0));
        f.Use(Plastic).Side(-0.79, 0.79, 0.04, (2.12, 2.0), (2.36, 2.0), (2.38, 2.44), (2.20, 2.45), (2.14, 2.38))
            .Spot(CabFittings.Dashboard, (2.26, 2.51, 0));
        // The column ends just below the steering wheel, which BuildModel places at (1.84, 2.68).
        f.Use(Plastic).Tube(0.024, 0.05, (2.1, 2.0, 0), (1.87, 2.66, 0));
        f.BothSides(() => f.WorkLamp((2.22, 3.46, 0.58), 0.13).Use(make.Dark)
            .Side(0.865, 0.872, 0.002, (0.82, 2.28), (2.40, 2.28), (2.42, 2.36), (0.82, 2.36)));
        f.Beacon((1.0, 3.42, 0.5));
        f.Use(BareSteel).Cylinder((0.52, 1.5, 0.78), (0.52, 2.7, 0.78), 0.10, 16, 0.02);
        f.ExhaustPipe(0.06, 0.1, (0.52, 2.7, 0.78), (0.52, 3.15, 0.78), (0.40, 3.25, 0.78));
        f.Use(Plastic).Cylinder((0.50, 1.55, -0.80), (0.50, 2.45, -0.80), 0.15, 18, 0.03)
            .Cylinder((0.50, 2.45, -0.80), (0.50, 2.62, -0.80), 0.10, 16, 0.03);
    }

    private static void Rear(Form f)
    {
        f.Use(ChassisGrey).BothSides(side =>
        {
            f.Side(0.34, 0.46, 0.015, (-4.35, 1.02), (0.4, 0.95), (0.95, 0.95), (0.95, 1.28), (0.3, 1.34), (-4.35, 1.34));
            // The beam reaches from -3.35 to -1.25, evenly about -2.30, the middle between the two
            // rear axles.
            f.Side(0.58, 0.74, 0.03,
                Contour.Round(0.08, 2, (-3.35, 0.68), (-2.6, 0.86), (-2.0, 0.86), (-1.25, 0.68), (-1.25, 0.92), (-2.0, 1.16),
                    (-2.6, 1.16), (-3.35, 0.92)));   // bogie beam
            f.Use(Rubber).Cylinder((-1.45, 0.94, 0.5), (-1.45, 1.08, 0.5), 0.12, 14)
                .Cylinder((-3.15, 0.94, 0.5), (-3.15, 1.08, 0.5), 0.12, 14)
                .Side(0.9, 1.44, 0.004, Contour.Sheet(0.015, (-4.34, 0.50), (-4.31, 1.32)));   // mud flap
            f.Lens(LampKind.Tail, (-4.40, 1.17, 1.24), 0.14, 0.12, yaw: 180).Lens(LampKind.Brake, (-4.40, 1.17, 1.08), 0.14, 0.12, yaw: 180)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-4.40, 1.17, 0.92), 0.14, 0.12, yaw: 180)
                .Lens(LampKind.Backup, (-4.40, 1.17, 0.76), 0.14, 0.12, yaw: 180);
        });
        f.Use(ChassisGrey).Box((-4.40, 1.04, -1.42), (-4.32, 1.30, 1.42), 0.015);
        // The axles of the middle and rear wheels; these values must follow the ones in
        // BuildModel. Each Lathe pair is a distance along the axis and a radius there, so the
        // housing swells to 0.32 halfway.
        foreach (double x in new[] { -1.45, -3.15 })
            f.Box((x - 0.17, 0.66, -0.9), (x + 0.17, 0.94, 0.9), 0.05)
                .Lathe((x, 0.8, -0.3), (x, 0.8, 0.3), 18, (0, 0.1), (0.06, 0.27), (0.3, 0.32), (0.54, 0.27), (0.6, 0.1));
        // The second cylinder is the tipping pin and has to stay on Body's origin at (-3.55,
        // 1.52).
        f.Cylinder((0.45, 1.12, 0), (0.98, 1.12, 0), 0.24, 20, 0.03).Cylinder((-3.55, 1.52, -0.62), (-3.55, 1.52, 0.62), 0.09, 14)
            .Tube(0.06, 0, (-3.1, 0.85, 0), (0.6, 1.0, 0));
    }

    /// <summary>Hinged at its origin: a floor of plate steel and ribbed sides that lean out.</summary>
    private static void Body(Form f, Make make)
    {
        Flat[] side = [(-1.45, 0.84), (0.6, 0.22), (4.18, 0.12), (4.55, 0.60), (4.55, 1.62), (3.9, 1.52), (-0.7, 1.38)];
        const double Lean = 0.10;
        f.BothSides(() => f.Leaning(Lean, 0, 0, () =>
        {
            f.Use(make.Body).Side(1.22, 1.27, 0.01, side)
                .Side(1.21, 1.33, 0.02, Contour.Sheet(0.10, (-0.72, 1.36), (3.9, 1.50), (4.55, 1.60)))
                .Side(1.20, 1.32, 0.02, Contour.Sheet(0.08, (-1.42, 0.84), (0.6, 0.25), (4.18, 0.15)));
            // The foot of each rib follows the floor. At x = -0.45 it is 0.44 + 0.18 = 0.62, above
            // the rising tail; from 0.75 on the sum falls below 0.16 and the limit holds.
            foreach (double x in new[] { -0.45, 0.75, 1.95, 3.15, 4.2 })
                f.Side(1.25, 1.34, 0.02, (x - 0.07, Math.Max(0.16, 0.44 - x * 0.4)), (x + 0.07, Math.Max(0.16, 0.40 - x * 0.4)),
                    (x + 0.07, 1.42), (x - 0.07, 1.40));
        }));
        f.Use(make.Dark).Leaning(Lean, 0, 0, () => f.At((2.55, 0.72, 1.275), () => f.Letters(make.Maker, 0.2, centred: true)));
        // Outside BothSides nothing mirrors the lean, so the left side needs it negated to lie on
        // its wall.
        f.Leaning(-Lean, 0, 0, () => f.At((2.55, 0.72, -1.275), () => f.Letters(make.Maker, 0.2, centred: true), yaw: 180));
        // Soiling stays on the form until it is changed, hence the return to 0 before the next
        // shapes.
        f.Soiled(0.15).Use(BedWear.Plates)
            .Side(-1.30, 1.30, 0.01, Contour.Sheet(0.05, (-1.50, 0.86), (0.6, 0.24), (4.18, 0.14), (4.56, 0.62), (4.56, 1.62))).Soiled(0);
        // The plate falls from 0.24 to 0.14 over 3.58, which is 1.6 degrees. Floor draws level, so
        // it is pitched by that much and set slightly higher to lie on top of the plate.
        f.At((0.6, 0.267, 0), () => BedWear.Floor(f, 0, 3.58, 0, 1.26), pitch: -1.6);
        // spill guard over the cab
        f.Use(make.Body).Side(-1.36, 1.36, 0.02, Contour.Sheet(0.06, (4.56, 0.9), (4.56, 1.64), (4.98, 1.86)));
        foreach (double z in new[] { -0.9, -0.3, 0.3, 0.9 })
            f.Side(z - 0.05, z + 0.05, 0.01, (4.58, 0.66), (4.68, 0.70), (4.70, 1.66), (4.58, 1.62));
        f.Use(ChassisGrey).BothSides(() =>
            f.Side(0.40, 0.55, 0.02, (-0.15, -0.08), (0.15, -0.08), (4.0, 0.02), (4.0, 0.13), (0.6, 0.20), (-0.15, 0.34)));
    }
}
