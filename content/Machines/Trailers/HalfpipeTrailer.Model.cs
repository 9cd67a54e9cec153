/*
 * Builds the shape of a tipping semitrailer whose body is either half-round or made of flat
 * sheets, as Design.HasEdges decides. Trough gives the cross-section below the middle, and body,
 * hoops, tailgate and floor marks all derive from it, so a change there reaches each of them.
 * BuildModel adds chassis, body and gate in that order, since each hangs from the one before.
 * Frame and Body use chassis coordinates, with x 0 at the kingpin, while MarkBed and Gate use
 * those of their own parts.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Tipping semitrailers with a steel body, half-round or with edges: 2.55 wide. Parts: Chassis > Body (tips about z) > Tailgate (hangs
/// from its upper pins); Coupling; LandingLegLeft and Right; TipRam follows.
/// </summary>
internal abstract partial class HalfpipeTrailer : MachineDefinition
{
    /// <summary>
    /// Front is the inside end of the body and Floor its lowest line. The section's middle lies at
    /// Floor + Radius = 2.40, and the straight strips above it run up to Rim.
    /// </summary>
    private const double Front = 0.82, Floor = 1.26, Radius = 1.14;

    /// <param name="Bed">Cubic metres that it holds.</param>
    /// <param name="Rear">The end of its frame behind the kingpin, as a negative number.</param>
    /// <param name="Rim">The height of its body's edge.</param>
    public sealed record Make(
        string Maker, string Type, Finish Main, Finish Second, float Bed, double[] Axles, double Rear = -7.72, double Rim = 2.72)
    {
        /// <summary>A body of flat sheets in place of a half-round one.</summary>
        public bool HasEdges { get; init; }
    }

    protected abstract Make Design { get; }

    private double Rear => Design.Rear;

    private double Rim => Design.Rim;

    private double[] Axles => Design.Axles;

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        string maker = make.Maker, type = make.Type;
        Finish main = make.Main, second = make.Second;
        var model = new Model($"{maker} {type}", coarse);
        Part chassis = model.Add("Chassis");
        Frame(chassis.Form, main, maker);
        Semitrailer.Axles(chassis.Form, Axles, 0.53, 0.92, 1.0);
        Semitrailer.Kingpin(model, chassis, RoadTractor.PlateHeight);
        Semitrailer.LandingLegs(model, chassis, -1.95, 1.10);
        Semitrailer.AddWheels(model, chassis, Axles, 0.53, 0.385, 1.02, twin: false);

        // The body's origin is the tipping hinge, at x -7.47 and y 1.20 for the default Rear.
        // Frame draws the hinge's shaft at the same point, so the two must move together.
        Part body = model.Add("Body", chassis, (Rear + 0.25, Floor - 0.06, 0));
        // Shifting back by the origin lets Body be written in chassis coordinates and still turn
        // about the hinge.
        body.Form.At((-(Rear + 0.25), -(Floor - 0.06), 0), () => Body(body.Form, main, second, maker, type));
        // In the chassis this is Rim + 0.04, the height that Gate calls pins; change both or the
        // gate no longer fits the trough.
        Part gate = model.Add("Tailgate", body, (-0.20, Rim - Floor + 0.10, 0));
        Gate(gate.Form, main, second);
        // The upper end is given in the body's frame, hence the subtracted hinge. With the body
        // down it lies at y 2.46 straight above the lower end at 1.30, 1.16 apart.
        model.TelescopicRam("TipRam", chassis, (Front + 0.22, 1.30, 0), body, (Front + 0.22 - Rear - 0.25, 1.26, 0), 0.22, 1.16,
            6, ChassisGrey);
        chassis.Form.Solid((-2.5, 1.24, -0.6), (1.2, 1.28, 0.6)).Solid((Rear - 0.03, 0.55, -1.2), (-2.6, 1.15, 1.2))
            .Spot("Weight", (-4, 0.9, 0));
        MarkBed(body.Form);
        AddExtras(model);
        return model;
    }

    /// <summary>The body's section below its middle, from the left to the right, `by` metres further out.</summary>
    private Flat[] Trough(double by, int steps = 20) => Design.HasEdges
        ? [(-Radius - by, Floor + Radius), (-Radius - by, Floor + 0.46 - by * 0.4), (-0.60 - by * 0.4, Floor - by),
        (0.60 + by * 0.4, Floor - by),
            (Radius + by, Floor + 0.46 - by * 0.4), (Radius + by, Floor + Radius)]
        : Contour.Arc(0, Floor + Radius, Radius + by, 180, 360, steps);

    /// <summary>In the body's frame, whose origin is the hinge it tips about.</summary>
    private void MarkBed(Form f)
    {
        // Lower turns a chassis height into one above the hinge: the floor at 1.26 becomes 0.06.
        const double Side = Radius - 0.01, Lower = 0.06 - Floor;
        // The same shift for the front wall and the rim: with the default Rear and Rim they come
        // to 8.30 and 1.52.
        double front = Front - Rear - 0.24, rim = Rim - Floor + 0.06;
        f.Solid((0.1, -0.04, -0.7), (front - 0.1, 0.08, 0.7)).Solid((front - 0.1, 0.1, -1.1), (front, rim, 1.1))
            .BothSides(() => f.Solid((0, 0.6, 1.1), (front, rim, 1.2)));
        f.Area("Load", (-0.15, 0, -Side), (front - 0.02, rim + 0.23, Side)).Spot("LoadRear", (-0.15, rim - 0.22, 0))
            .Spot("LoadFront", (front - 0.02, rim - 0.02, 0)).Spot("LoadSide", (4, rim - 0.12, Side));
        // Marks the section 0.01 inside the sheet, one spot for each point, all under one name.
        // The section's X runs across the trailer and so becomes z. Flat bodies ignore the 32 and
        // give six points.
        foreach (Flat point in Trough(-0.01, 32)) f.Spot("Floor", (4, point.Y + Lower, point.X));
        f.Area("Outlet", (-0.35, 0.2, -0.7), (-0.35, 0.2, 0.7));
    }

    private void Frame(Form f, Finish main, string maker)
    {
        f.Use(ChassisGrey).BothSides(side =>
        {
            f.Side(0.42, 0.50, 0.012, (Rear, 0.92), (-2.3, 0.92), (-1.5, 1.06), (1.20, 1.12), (1.20, 1.22), (-1.5, 1.22), (Rear, 1.18));
            // tipping hinge
            f.Side(0.52, 0.60, 0.02, (Rear - 0.02, 1.04), (Rear + 0.45, 1.04), (Rear + 0.36, Floor), (Rear + 0.12, Floor));
            RoadTruck.RearLamps(f, Rear - 0.05, 0.74, 0.86, side);
            f.Use(Rubber).Side(0.84, 1.22, 0.004, Contour.Sheet(0.015, (Rear, 0.28), (Rear + 0.01, 0.70)));
            f.Use(OstrinBlack);
            foreach (double x in Axles) f.Side(0.82, 1.25, 0.006, Contour.Sheet(0.022, Contour.Arc(x, 0.53, 0.62, 42, 138, 8)));
            f.Use(Aluminium).Side(1.18, 1.22, 0.01, (-3.55, 0.46), (-2.20, 0.46), (-2.20, 0.58), (-3.55, 0.58))
                .Side(1.18, 1.22, 0.01, (-3.55, 0.70), (-2.20, 0.70), (-2.20, 0.82), (-3.55, 0.82));
            foreach (double x in new[] { -3.4, -2.9, -2.35 })
                f.Use(ChassisGrey).Box((x - 0.03, 0.44, 1.12), (x + 0.03, 1.0, 1.18), 0.008)
                    .Box((x - 0.03, 0.96, 0.46), (x + 0.03, 1.02, 1.18), 0.008);
            f.Use(IndicatorLamp).Box((-2.95, 0.94, 1.17), (-2.85, 0.99, 1.205), 0.004);
        });
        // The count follows Rear: eight cross members at the default, from -7.02 to 0.33.
        for (double x = Rear + 0.7; x < 0.6; x += 1.05) f.Use(ChassisGrey).Box((x - 0.03, 1.06, -0.44), (x + 0.03, 1.16, 0.44), 0.01);
        f.Use(ChassisGrey).Box((Rear - 0.05, 0.64, -1.24), (Rear + 0.02, 0.84, 1.24), 0.015)
            .Box((Rear + 0.02, 0.80, -0.5), (Rear + 0.12, 1.0, 0.5), 0.02)
            .Box((1.12, 1.06, -0.62), (1.24, 1.22, 0.62), 0.02).Box((0.94, 1.14, -0.42), (1.14, 1.24, 0.42), 0.015)
            .Cylinder((Rear + 0.25, Floor - 0.06, -0.62), (Rear + 0.25, Floor - 0.06, 0.62), 0.06, 14);
        // air vessel
        f.Use(Aluminium)
            .Lathe((-2.9, 0.78, -0.1), (-2.0, 0.78, -0.1), 18, (0, 0), (0.02, 0.14), (0.06, 0.17), (0.84, 0.17), (0.88, 0.14), (0.9, 0));
        f.Use(ChassisGrey).Box((-2.5, 0.92, -0.14), (-2.42, 1.1, -0.06), 0.008);
        f.Use(main).At((Rear - 0.054, 0.685, 0), () => f.Letters(maker, 0.11, centred: true), yaw: -90);
    }

    /// <summary>A trough with a flat strip above each side; written in the chassis' frame.</summary>
    private void Body(Form f, Finish main, Finish second, string maker, string type)
    {
        Flat[] inner = [(-Radius, Rim), .. Trough(0), (Radius, Rim)];
        f.Soiled(0.15).Use(main).Front(Rear + 0.06, Front, 0.004, Contour.Sheet(0.02, inner)).Soiled(0);
        // Front wall leans forward at its top
        f.Front(Front - 0.02, Front + 0.03, 0.01, [.. inner, (0.8, Rim + 0.22), (-0.8, Rim + 0.22)]);
        Flat[] hoop = HoopSection();
        f.BothSides(() =>
        {
            f.Side(Radius - 0.02, Radius + 0.10, 0.02, Contour.Sheet(0.12, (Rear + 0.02, Rim), (Front, Rim)));
            // Flat bodies get nine hoops, 1.05 apart at the default Rear. Round ones get four, and
            // the maker's name at -3.95 stands midway between those at -5.2 and -2.7.
            foreach (double x in Hoops) f.Front(x - 0.05, x + 0.05, 0.008, hoop);
            f.Use(ChassisGrey).Side(0.40, 0.50, 0.015, (Rear + 0.12, Floor - 0.08), (Front - 0.3, Floor - 0.04),
                (Front - 0.3, Floor + 0.12), (Rear + 0.12, Floor + 0.12));
            // The boards for the letters set no finish of their own, so the body's colour has to
            // be current again before they are drawn.
            f.Use(main);
        });
        // How far out the letters stand: just off the sheet on round bodies. Flat ones have hoops
        // out to Radius + 0.065, so there the letters go on boards that reach 0.072, and stand
        // 0.002 in front of them.
        double aside = Radius + 0.012;
        if (Design.HasEdges)
        {
            // Boards for the letters, which the hoops would cut
            f.BothSides(() => f.Side(Radius, Radius + 0.072, 0.008, (-5.1, Rim - 0.41), (-0.9, Rim - 0.41), (-0.9, Rim - 0.05),
                (-5.1, Rim - 0.05)));
            aside = Radius + 0.074;
        }
        f.Use(second).At((-3.95, Rim - 0.36, aside), () => f.Letters(maker, 0.24, centred: true))
            .At((-3.95, Rim - 0.36, -aside), () => f.Letters(maker, 0.24, centred: true), yaw: 180)
            .At((-1.5, Rim - 0.32, aside), () => f.Letters(type, 0.17, centred: true))
            .At((-1.5, Rim - 0.32, -aside), () => f.Letters(type, 0.17, centred: true), yaw: 180);
        // Ram bearing, ladder and rolled-up cover on the front wall
        f.Use(ChassisGrey).Box((Front, Floor + 1.12, -0.24), (Front + 0.30, Floor + 1.24, -0.15), 0.02)
            .Box((Front, Floor + 1.12, 0.15), (Front + 0.30, Floor + 1.24, 0.24), 0.02);
        f.At((Front + 0.10, 1.62, 0.72), () => f.Ladder(0.36, 1.2, 4, 0.014), yaw: 90)
            .Box((Front, 1.70, 0.55), (Front + 0.10, 1.73, 0.89), 0.004).Box((Front, 2.70, 0.55), (Front + 0.10, 2.73, 0.89), 0.004);
        f.Use(Tarpaulin).Cylinder((Rear + 0.2, Rim + 0.12, Radius + 0.06), (Front - 0.05, Rim + 0.12, Radius + 0.06), 0.065, 12, 0.02);
    }

    /// <summary>Round ones are rolled stiff; flat sheets need more.</summary>
    private IEnumerable<double> Hoops => Design.HasEdges
        ? Enumerable.Range(0, 9).Select(i => double.Lerp(Rear + 0.10, Front - 0.06, i / 8.0))
        : [Rear + 0.10, -5.2, -2.7, -0.4];

    /// <summary>The right half of what runs round the trough.</summary>
    private Flat[] HoopSection()
    {
        // Goes out along the outer face and back along the inner one. Index 3 is the first of
        // Trough's six points on the right, so adding or removing a point there means changing
        // both slices.
        if (Design.HasEdges)
            return [(0.30, Floor - 0.05), .. Trough(0.065)[3..], (Radius + 0.065, Rim), (Radius, Rim), .. Trough(0)[3..].Reverse(),
                (0.30, Floor + 0.01)];
        const double Middle = Floor + Radius;
        // 286 degrees puts the arcs' lower ends at about 0.33 outside and 0.31 inside, just past
        // the 0.30 where the outline starts, so it does not double back on itself.
        return [(0.30, Floor - 0.04), .. Contour.Arc(0, Middle, Radius + 0.065, 286, 360, 8), (Radius + 0.065, Rim), (Radius, Rim),
            .. Contour.Arc(0, Middle, Radius, 360, 286, 8), (0.30, Floor + 0.02)];
    }

    /// <summary>Its origin is the pins above; it swings open when the body tips.</summary>
    private void Gate(Form f, Finish main, Finish second)
    {
        double pins = Rim + 0.04;
        // Trough heights are made relative to the pins: the lowest edge, 1.24, becomes -1.52 at
        // the default Rim. The limit of -0.11 keeps the section under the gate's top edge at
        // -0.10, which matters once Rim is below 2.47.
        f.Use(main).Front(-0.08, -0.03, 0.01,
            [(-1.16, -0.10), .. Trough(0.02).Select(p => (Flat)(p.X, Math.Min(p.Y - pins, -0.11))), (1.16, -0.10)]);
        foreach (double y in new[] { -0.22, -0.62, -1.02 })
            f.Front(-0.13, -0.07, 0.012, (-1.05, y - 0.05), (1.05, y - 0.05), (1.05, y + 0.05), (-1.05, y + 0.05));
        f.BothSides(() =>
            f.Side(1.10, 1.16, 0.012, Contour.Round(0.05, 2, (-0.13, -0.30), (-0.02, -0.30), (0.07, 0.0), (0.0, 0.08), (-0.07, 0.06)))
                .Use(BareSteel)
                .Cylinder((0, 0, 1.06), (0, 0, 1.25), 0.035, 12));
        // Sits between the ribs at -0.22 and -0.62, which stand out further than the stripes and
        // would hide them.
        f.Use(second).At((-0.083, -0.47, 0), () => f.HazardStripes(1.5, 0.10), yaw: -90);
        // The box starts 0.2 above the floor and is narrower than the gate, which keeps it clear
        // of the side walls' boxes at 1.1.
        f.Solid((-0.09, Floor - pins + 0.2, -0.8), (-0.03, 0, 0.8));
    }
}
