/*
 * Builds the model of a road planer from the few measures in Design. BuildModel adds the parts
 * from the chassis outwards, and static helpers draw each part's shape in that part's own
 * coordinates. The milling box carries the drum, and the foot carries the conveyor, so a parent's
 * movement takes its child along. MarkPlaces then looks the finished parts up by name and adds
 * solids, spots and the tool's area. Shapes are in units before scaling, so the milled width is
 * divided by Size first.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Machines that mill the surface off a road. Size 1 weighs 21 t: 11.4 long with its conveyor, 2.3 wide, 3.7 high, with a drum of 1.6 m.
/// Parts: Chassis on four tracks (TrackFrontLeft … TrackRearRight) > MillBox (goes down) > MillDrum (turns about z);
/// Chassis > ConveyorFoot (swings about y) > Conveyor (tips about z); Driver; ConveyorRam follows. x = 0 is the drum.
/// </summary>
internal abstract partial class Planer : MachineDefinition
{
    /// <summary>
    /// Column is the distance of the track pairs from the drum along x. The tracks and the columns
    /// above them both use it, so they stay in line.
    /// </summary>
    private const double DrumRadius = 0.44, Column = 2.05, BeltLength = 5.75;

    /// <param name="Mills">Metres that it mills at a time.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, double Size, double Mills)
    {
        /// <summary>Half of the drum's width before the model is scaled.</summary>
        public double HalfDrum => Mills / Size / 2;
    }

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        Part chassis = model.Add("Chassis");
        // Each round adds a left and a right track, which makes four; the pair's name is the start
        // of the part names.
        foreach (var (pair, x) in new[] { ("TrackFront", Column), ("TrackRear", -Column) })
            model.AddTracks(chassis, 2.76, new TrackSize(2.36, 1.02, 0.44, 24, Grousers: 1), ChassisGrey, x, scale: 0.62, pair: pair);
        Hull(chassis.Form, make);
        Columns(chassis.Form);
        Platform(chassis.Form, make);
        // The same point as the seat in Platform, on top of the floor at 1.66; move the two
        // together, and the wheel with them.
        model.AddDriver(chassis, (0.02, 1.66, 0.56));
        model.AddSteeringWheel(chassis, (0.46, 2.38, 0.56), 30, 0.15);

        // The drum's centre comes to 0.60 - 0.02 = 0.58 and its picks reach about 0.44 from there,
        // so at rest they hang some 0.14 above the model's zero.
        Part box = model.Add("MillBox", chassis, (0, 0.60, 0));
        MillBox(box.Form, make);
        MillDrum(model.Add("MillDrum", box, (0, -0.02, 0), spins: true).Form, make.HalfDrum);

        Part foot = model.Add("ConveyorFoot", chassis, (2.72, 1.16, 0));
        ConveyorFoot(foot.Form);
        // This offset is where ConveyorFoot draws its pin, so the belt tips about the visible pin.
        // Change both or neither.
        Part conveyor = model.Add("Conveyor", foot, (0.12, 0.10, 0));
        // ConveyorShape draws the belt level along x; the resting tilt is set on the part and not
        // in the shape.
        conveyor.Lift = RestOfConveyor;
        ConveyorShape(conveyor.Form, make);
        // Both ends of a ram swing with the foot, so only tipping the conveyor changes its length.
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
            model.Ram("ConveyorRam" + side, foot, (0.06, -0.26, z * 0.26), conveyor, (1.10, -0.10, z * 0.26), 0.08, 0.74, ChassisGrey);
        // Has to follow the parts, for it finds them by name.
        MarkPlaces(model, make.HalfDrum);
        AddExtras(model);
        return model;
    }

    private static void MarkPlaces(Model model, double half)
    {
        Form chassis = model["Chassis"].Form;
        // Each block reaches from 1.5 to 2.6, with its middle at 2.05, where the tracks stand.
        chassis.BothSides(() => chassis.Solid((-2.6, 0.28, 0.72), (-1.5, 0.70, 1.0)).Solid((1.5, 0.28, 0.72), (2.6, 0.70, 1.0)));
        // Three plain boxes stand for the hull, the raised rear and the driver's place up to the
        // roof, in place of the detailed outline.
        chassis.Solid((-3.05, 0.85, -0.98), (2.70, 1.60, 0.98)).Solid((-3.0, 1.6, -0.92), (-0.95, 2.40, 0.92))
            .Solid((-0.90, 1.6, -1.1), (0.95, 3.60, 1.1))
            .Spot("Weight", (-0.35, 0.95, 0)).Spot("View", (0.9, 1.3, 0)).Spot("ToolView", (-1.2, 3.4, 2.4), towards: (0.9, 0, 0.7));
        // The solid takes in the side plates, 0.1 beyond the drum, but the tool's area ends with
        // the drum. For a drum of 2.1 m at Size 1.22, half is 0.86, and scaling brings the area
        // back to 2.1.
        model["MillBox"].Form.Solid((-0.55, 0.02, -half - 0.1), (0.55, 0.2, half + 0.1))
            .Area("RoadTool", (-0.36, -0.30, -half), (0.36, -0.30, half));
        model["ConveyorFoot"].Form.Solid((-0.15, -0.35, -0.4), (0.25, 0.15, 0.4));
        // Both spots belong to the conveyor and follow its swing and tilt. The first lies 5 mm
        // above the belt's top at 0.07, the second beyond the end roller, whose edge is at
        // BeltLength + 0.066.
        model["Conveyor"].Form.Solid((0.3, -0.12, -0.33), (BeltLength, 0.26, 0.33)).Spot("Belt", (0.20, 0.075, 0))
            .Spot("BeltEnd", (BeltLength + 0.12, 0.12, 0));
    }

    private static void Hull(Form f, Make make)
    {
        f.Use(ChassisGrey).Box((-2.85, 0.80, -0.62), (2.66, 1.0, 0.62), 0.03);
        // The outline is drawn in x and y and stretched across the width. Its dip to 1.60 between
        // -0.92 and 1.02 makes room for the driver's floor.
        f.Use(make.Main)
            .Side(-0.98, 0.98, 0.06, (-3.02, 0.92), (2.58, 0.92), (2.72, 1.06), (2.60, 1.74), (2.30, 1.92), (1.02, 1.92), (1.02, 1.60),
                (-0.92, 1.60),
                (-0.92, 2.36), (-2.66, 2.36), (-3.02, 2.14));
        f.Use(make.Second).BothSides(() =>
        {
            // Flat details lie 2 to 3 mm outside the hull's side at 0.98; in the same plane the
            // surfaces would flicker.
            f.Face(0.9825, false, (-2.94, 1.04), (2.46, 1.04), (2.50, 1.22), (-2.94, 1.22));
            f.At((-1.98, 1.86, 0.982), () => f.Grille(1.30, 0.54, 11, CabGrey, CabGrey));
        });
        f.Use(BrennarWhite).OnBothSides((1.78, 1.50, 0.983), make.Maker, 0.22).OnBothSides((-1.98, 1.29, 0.983), make.Type, 0.24);
        f.At((-3.022, 1.62, 0), () => f.Grille(1.36, 0.66, 12, CabGrey, CabGrey), yaw: -90);
        f.Use(make.Second).At((-3.022, 1.10, -0.36), () => f.HazardStripes(0.60, 0.12), yaw: -90)
            .At((-3.022, 1.10, 0.36), () => f.HazardStripes(0.60, 0.12), yaw: -90);
        f.BothSides(side => f.Lens(LampKind.Tail, (-3.02, 1.42, 0.84), 0.12, 0.09, yaw: 180)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-3.02, 1.30, 0.84), 0.12, 0.06, yaw: 180)
            .Lens(LampKind.Head, (2.665, 1.40, 0.80), 0.14, 0.12));
        // The pipe begins at 2.32, below the hood's top at 2.36, so no gap shows at its foot.
        f.ExhaustPipe(0.06, 0.1, (-1.30, 2.32, -0.62), (-1.30, 2.92, -0.62), (-1.42, 3.02, -0.62));
        f.Use(Plastic).Cylinder((-1.30, 2.34, 0.58), (-1.30, 2.60, 0.58), 0.09, 16, 0.02).Cylinder((-1.30, 2.58, 0.58), (-1.30, 2.74, 0.58),
            0.13, 16, 0.03);
        f.Use(Plastic).Cylinder((1.50, 1.90, 0.5), (1.50, 1.98, 0.5), 0.10, 16, 0.01);   // filler of the water tank
    }

    /// <summary>Each track stands on a column that raises and lowers its corner.</summary>
    private static void Columns(Form f) => f.BothSides(() =>
    {
        // The chrome rod runs 2 cm into the sleeve above and 4 cm into the foot below, which hides
        // its ends. They belong to the chassis's form and do not move by themselves.
        foreach (double x in new[] { -Column, Column })
        {
            f.Use(ChassisGrey).Cylinder((x, 0.70, 0.80), (x, 1.02, 0.80), 0.135, 18, 0.012);
            f.Use(Chrome).Cylinder((x, 0.44, 0.80), (x, 0.72, 0.80), 0.10, 18, 0);
            f.Use(ChassisGrey).Box((x - 0.22, 0.34, 0.70), (x + 0.22, 0.48, 0.94), 0.02);
        }
    });

    private static void Platform(Form f, Make make)
    {
        // The underside sinks 1 cm into the hull's deck at 1.60, and the top at 1.66 carries the
        // seat and the driver.
        f.Use(CabGrey).Box((-0.94, 1.59, -1.10), (1.0, 1.66, 1.10), 0.012);
        People.Seat(f, (0.02, 1.66, 0.56));
        f.Use(Plastic).Side(-0.90, 0.90, 0.03, (0.52, 1.66), (0.66, 1.66), (0.66, 2.32), (0.56, 2.42), (0.46, 2.28))
            .Tube(0.02, 0.03, (0.52, 2.30, 0.56), (0.46, 2.37, 0.56));
        f.Use(make.Second);
        foreach (double z in new[] { -1.06, 1.06 })
            f.Tube(0.018, 0.06, (-0.88, 1.64, z), (-0.88, 2.62, z), (0.92, 2.62, z), (0.92, 1.64, z)).Tube(0.014, 0, (-0.88, 2.14, z),
                (0.92, 2.14, z));
        // The posts end at 3.50, inside the roof that begins at 3.48, and lean forward a little on
        // their way up.
        f.BothSides(() => f.Use(CabGrey).Tube(0.034, 0, (-0.84, 1.62, 0.98), (-0.80, 3.50, 0.98))
            .Tube(0.028, 0, (0.86, 1.62, 0.98), (0.94, 3.50, 0.98)));
        f.Use(make.Main).Side(-1.10, 1.10, 0.05, (-1.02, 3.48), (1.20, 3.48), (1.26, 3.53), (1.12, 3.60), (-0.92, 3.62), (-1.04, 3.54));
        f.BothSides(() =>
        {
            f.WorkLamp((1.24, 3.42, 0.82), 0.13).WorkLamp((-1.0, 3.42, 0.82), 0.13, yaw: 180);
            f.Use(ChassisGrey).At((-0.62, 0.62, 1.04), () => f.Ladder(0.40, 1.0, 4));
            f.Box((-0.80, 1.50, 0.96), (-0.44, 1.60, 1.06), 0.01);
        });
        f.Beacon((0.1, 3.60, 0.7));
    }

    /// <summary>Side plates slide along the kerb and keep the milled crumbs together.</summary>
    private static void MillBox(Form f, Make make)
    {
        double half = make.HalfDrum;
        // The outline arches over the drum and is open below. It ends 0.06 outside the drum on
        // each side, where the side plates begin.
        f.Use(make.Main).Side(-half - 0.06, half + 0.06, 0.03, (-0.74, -0.28), (-0.66, -0.28), (-0.56, 0.10), (-0.20, 0.42), (0.20, 0.42),
            (0.56, 0.10),
            (0.66, -0.28),
            (0.74, -0.28), (0.70, 0.30), (0.40, 0.52), (-0.40, 0.52), (-0.70, 0.30));
        // Soiling stays in force for the shapes that follow, until it is set back to 0 below.
        f.Soiled(0.35).Use(ChassisGrey).BothSides(() =>
        {
            f.Side(half + 0.06, half + 0.1, 0.01, (-0.98, -0.46), (0.98, -0.46), (1.08, -0.38), (0.96, 0.24), (-0.96, 0.24), (-1.08,
                -0.38));
            f.Use(BareSteel).Cylinder((0, -0.02, half + 0.04), (0, -0.02, half + 0.14), 0.17, 20, 0.01);
            f.Use(ChassisGrey);
        });
        f.Soiled(0);
    }

    /// <summary>Picks wind round the drum and bring what they break off to its middle.</summary>
    private static void MillDrum(Form f, double half)
    {
        // The bare core has a radius of 0.35; the picks fill the rest up to DrumRadius.
        f.Soiled(0.4).Use(WornSteel).Cylinder((0, 0, -half), (0, 0, half), DrumRadius - 0.09, 32, 0.01);
        // The coarse model makes do with the core and saves the 44 picks.
        if (f.Coarse) return;
        const int Picks = 44;
        for (int i = 0; i < Picks; i++)
        {
            // Half a step keeps the picks off the ends and the exact middle. With half = 0.8 they
            // stand 0.036 apart, from -0.78 to 0.78, and the two nearest the middle are at -0.018
            // and 0.018, so the sign below is never 0.
            double z = (i + 0.5) / Picks * half * 2 - half;
            // Each pick is turned 67 degrees on from its neighbour, backwards in the left half and
            // forwards in the right, so the two spirals mirror each other. Number 1 stands at -67,
            // number 22 at 1474, which is 34 after four full turns.
            f.At((0, 0, z), () => f.Use(BareSteel).Side(-0.016, 0.016, 0, (DrumRadius - 0.10, -0.05), (DrumRadius - 0.03, -0.02),
                (DrumRadius, 0.045),
                (DrumRadius - 0.10, 0.04)), pitch: i * 67 * Math.Sign(z));
        }
    }

    private static void ConveyorFoot(Form f)
    {
        // The upright cylinder is centred on the part's origin, so it turns on the spot when the
        // foot swings.
        f.Use(ChassisGrey).Box((-0.14, -0.34, -0.24), (0.10, -0.20, 0.24), 0.02).Cylinder((0, -0.32, 0), (0, 0.02, 0), 0.13, 20, 0.01);
        // These cheeks start at 0.345, just outside the conveyor's frame, which reaches 0.34 at
        // its widest, so the belt can tip between them.
        f.BothSides(() => f.Side(0.345, 0.385, 0.008, (-0.08, -0.10), (0.20, -0.10), (0.20, 0.18), (0.04, 0.18)));
        f.Box((-0.08, -0.10, -0.36), (0.10, -0.02, 0.36), 0.01);
        f.Use(BareSteel).Cylinder((0.12, 0.10, -0.40), (0.12, 0.10, 0.40), 0.035, 12);
    }

    /// <summary>Its origin is the pin at its foot; the belt runs along x.</summary>
    private static void ConveyorShape(Form f, Make make)
    {
        f.Use(make.Main).BothSides(() =>
        {
            f.Side(0.29, 0.325, 0.008, (-0.06, -0.08), (BeltLength, -0.08), (BeltLength + 0.08, 0.0), (BeltLength, 0.22), (0.4, 0.22),
                (-0.06, 0.10));
            f.Use(make.Second).Side(0.27, 0.34, 0.008, (0.5, -0.15), (BeltLength - 0.5, -0.15), (BeltLength - 0.5, -0.08), (0.5, -0.08));
        });
        // Two flat strips stand for the belt's upper and lower runs; the end rollers, of radius
        // 0.066, close the gap between them.
        f.Use(Rubber).Box((0.0, 0.03, -0.285), (BeltLength + 0.02, 0.07, 0.285), 0.004).Box((0.0, -0.06, -0.285), (BeltLength + 0.02, -0.03,
            0.285), 0.004);
        f.Use(BareSteel).Cylinder((0.02, 0.0, -0.285), (0.02, 0.0, 0.285), 0.066, 16, 0.004)
            .Cylinder((BeltLength, 0.0, -0.285), (BeltLength, 0.0, 0.285), 0.066, 16, 0.004);
        f.Use(ChassisGrey);
        // Crossbars under the belt at 0.8, 1.7 and so on to 5.3, six with this BeltLength; a
        // longer belt gets more by itself.
        for (double x = 0.8; x < BeltLength; x += 0.9) f.Box((x, -0.14, -0.29), (x + 0.05, -0.09, 0.29), 0.006);
        // A tarpaulin over the upper half keeps dust and stones in
        f.Use(Tarpaulin).Front(2.4, BeltLength - 0.30, 0.004, [.. Contour.Sheet(0.012, (-0.325, 0.215), (-0.27, 0.38), (0, 0.44), (0.27,
            0.38), (0.325, 0.215))]);
        f.Use(BrennarWhite).OnBothSides((1.5, 0.02, 0.327), make.Maker, 0.15);
        f.WorkLamp((BeltLength - 0.1, -0.18, 0.0), 0.10, pitch: -50);
    }
}
