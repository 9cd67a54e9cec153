/*
 * Builds the shape of a two-drum roller from the Make that a derived class gives, in metres before
 * the model is scaled by Size. BuildModel adds Rear and then its child Front, draws engine and cab
 * on the one and the water tank on the other, hangs a drum at each end and joins the frames by
 * rams. Both ends share Fork, which the rear draws mirrored. MarkPlaces then leaves the named
 * marks that the rig looks up, so whoever renames a mark or a part must change BuildTemplate and
 * its helpers too.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Rollers for asphalt, with a smooth drum at each end. Size 1 weighs 7 t: 4.2 long, 1.75 wide, 2.9 high, drums 1.6 wide and 1.1 high.
/// Parts: Rear > DrumRear; Rear > Front (steers about y at the joint) > DrumFront; Driver; steering rams follow. x = 0 is the joint.
/// </summary>
internal abstract partial class TandemRoller : MachineDefinition
{
    /// <summary>
    /// Drum is how far each axle lies from the joint, so the axles are 3.0 apart. DrumRadius is
    /// also the axle's height, which sets the drums on y = 0 with their tops at 1.10.
    /// </summary>
    private const double Drum = 1.50, DrumRadius = 0.55;

    /// <param name="Rolls">Metres that it rolls at a time.</param>
    /// <param name="HasCab">With doors and panes; otherwise a roof on four posts.</param>
    /// <param name="TopSpeed">km/h.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, double Size, double Rolls, bool HasCab, float TopSpeed)
    {
        /// <summary>Half of the drum's width before the model is scaled.</summary>
        public double HalfDrum => Rolls / Size / 2;
    }

    /// <summary>
    /// BuildModel and BuildTemplate both read this. Size must not be zero, since HalfDrum divides
    /// by it.
    /// </summary>
    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        Part rear = model.Add("Rear");
        Part front = model.Add("Front", rear);
        RearFrame(rear.Form, make);
        Bonnet(rear.Form, make);
        if (make.HasCab) ClosedCab(rear.Form, make);
        else Canopy(rear.Form, make);
        model.AddDriver(rear, (-0.66, 1.02, 0));
        model.AddSteeringWheel(rear, (-0.22, 1.70, 0), 25, 0.165);
        FrontFrame(front.Form, make);
        // One form, drawn round its own axle at the origin, serves both drums; the two Add calls
        // only put it in different places.
        Form drum = model.NewForm();
        DrumRoll(drum, make.HalfDrum);
        model.Add("DrumRear", rear, (-Drum, DrumRadius, 0), drum, spins: true);
        model.Add("DrumFront", front, (Drum, DrumRadius, 0), drum, spins: true);
        // The rams lie on either side of the joint, so one grows longer while the other shortens
        // as Front turns. Their pins stand along y, as the joint does.
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
            model.Ram("SteerRam" + side, rear, (-0.42, 0.62, z * 0.22), front, (0.34, 0.62, z * 0.32), 0.06, 0.60, ChassisGrey,
                pin: (0, 1, 0));
        MarkPlaces(model, make.HalfDrum);
        AddExtras(model);
        return model;
    }

    private static void MarkPlaces(Model model, double half)
    {
        // The boxes are 5 cm wider than the drum on each side. None lies between x = -0.12 here
        // and 0.45 on Front, which leaves a gap at the joint for steering.
        model["Rear"].Form.Solid((-2.15, 0.7, -half - 0.05), (-0.12, 1.5, half + 0.05)).Solid((-1.12, 1.5, -0.7), (0, 2.85, 0.7))
            .Spot("Weight", (-1.05, 0.65, 0)).Spot("View", (0, 1, 0));
        // The RoadTool is 0.6 long, as wide as the drum and centred on its axle. It belongs to
        // Front, so the strip that is worked turns with the front drum.
        model["Front"].Form.Solid((0.45, 0.7, -half - 0.05), (2.15, 1.35, half + 0.05)).Spot("Weight", (1.3, 0.6, 0)).Spot("Hinge", (0,
            0.65, 0))
            .Spot("ToolView", (-1, 2.7, -1.7), towards: (1.7, 0, 0.1))
            .Area("RoadTool", (Drum - 0.3, 0.35, -half), (Drum + 0.3, 0.35, half));
        // Both drums were added with the same form, so one mark does for both. AddDrum fetches it
        // with Single(), which throws if there is none or a second one.
        model["DrumRear"].Form.Area("Rolls", (-DrumRadius, -DrumRadius, -half), (DrumRadius, DrumRadius, half));
    }

    /// <summary>The beams that hold a drum by its ends, mirrored for the other end of the machine.</summary>
    private static void Fork(Form f, Make make)
    {
        double half = make.HalfDrum;
        f.Use(make.Main).BothSides(() =>
        {
            // The plate starts 2.5 cm outside the drum's end, so that the drum turns freely. Its
            // outline dips to 0.40 between x = 1.34 and 1.66 to reach round the axle at 1.50.
            f.Side(half + 0.025, half + 0.075, 0.012,
                Contour.Round(0.05, 3, (0.42, 0.72), (1.20, 0.72), (1.34, 0.40), (1.66, 0.40), (1.80, 0.72), (2.06, 0.78), (2.10, 1.16),
                    (0.42, 1.16)));
            // The hub reaches 6 cm into the drum and stands 1.5 cm out of the plate; the bolts end
            // another centimetre further out.
            f.Use(ChassisGrey).Cylinder((Drum, DrumRadius, half - 0.06), (Drum, DrumRadius, half + 0.09), 0.15, 20, 0.015);
            f.At((Drum, DrumRadius, 0), () => f.BoltRing(0.11, 8, half + 0.08, half + 0.1, 0.012));
        });
        f.Use(make.Main).Box((2.02, 0.80, -half - 0.03), (2.10, 1.14, half + 0.03), 0.02);
        // Spray bar and scrapers
        f.Use(Plastic).Tube(0.016, 0, (0.86, 1.02, -half), (0.86, 1.02, half));
        // Nozzles sit 0.2 apart from 0.1 inside the left end, so a wider drum gets more: with a
        // half of 0.92 they run from -0.82 to 0.78, nine in all.
        for (double z = 0.1 - half; z < half; z += 0.2) f.Cylinder((0.86, 0.96, z), (0.86, 1.02, z), 0.012, 8, 0);
        // The lower edges lie about 0.545 from the axle, just within the radius of 0.55, so the
        // rubber touches the drum. Move them along with DrumRadius.
        f.Use(Rubber).Side(0.01 - half, half - 0.01, 0.003, (0.94, 0.62), (0.96, 0.62), (0.88, 0.76), (0.86, 0.76))
            .Side(0.01 - half, half - 0.01, 0.003, (2.04, 0.62), (2.06, 0.62), (2.10, 0.80), (2.08, 0.80));
    }

    private static void RearFrame(Form f, Make make)
    {
        // Mirrored in x, so Fork must hold nothing that reads one way only, such as letters.
        f.Within(System.Numerics.Matrix4x4.CreateScale(-1, 1, 1), () => Fork(f, make));
        f.Use(ChassisGrey).Side(-0.40, 0.40, 0.03, (-0.86, 0.52), (-0.20, 0.52), (-0.14, 0.58), (-0.14, 0.86), (-0.86, 0.86));
        // Two lugs with a gap from 0.56 to 0.74: the tongue of FrontFrame, from 0.58 to 0.72, fits
        // in with 2 cm to spare above and below, and the pin goes through all three.
        foreach (double y in new[] { 0.50, 0.74 }) f.Box((-0.3, y, -0.18), (0.06, y + 0.06, 0.18), 0.012);
        f.Use(BareSteel).Cylinder((0, 0.44, 0), (0, 0.86, 0), 0.055, 16);
        f.Use(make.Main).Box((-1.14, 0.80, -make.HalfDrum - 0.03), (-0.16, 0.98, make.HalfDrum + 0.03), 0.03);
        f.Use(ChassisGrey).BothSides(() => f.Box((-0.72, 0.50, 0.56), (-0.34, 0.54, 0.84), 0.008)
            .Side(0.60, 0.64, 0.004, (-0.70, 0.52), (-0.66, 0.52), (-0.66, 0.84), (-0.70, 0.84))
            .Side(0.60, 0.64, 0.004, (-0.40, 0.52), (-0.36, 0.52), (-0.36, 0.84), (-0.40, 0.84)));
    }

    /// <summary>The engine sits over the rear drum.</summary>
    private static void Bonnet(Form f, Make make)
    {
        // The underside at 1.10 is level with the top of the drum.
        f.Use(make.Main).Side(-make.HalfDrum - 0.01, make.HalfDrum + 0.01, 0.07, (-2.12, 1.10), (-1.12, 1.10), (-1.12, 1.56), (-1.70, 1.54),
            (-2.06, 1.40));
        f.At((-2.118, 1.24, 0), () => f.Grille(1.0, 0.20, 6, CabGrey, CabGrey), yaw: -90);
        f.BothSides(side =>
        {
            f.At((-1.58, 1.30, make.HalfDrum + 0.012), () => f.Grille(0.52, 0.22, 6, CabGrey, CabGrey));
            f.Lens(LampKind.Tail, (-2.10, 1.24, 0.64), 0.12, 0.07, yaw: 180)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-2.10, 1.14, 0.64), 0.12, 0.05, yaw: 180);
        });
        f.Use(make.Second).At((-2.104, 0.94, 0), () => f.Letters(make.Maker, 0.15, centred: true), yaw: -90);
        f.ExhaustPipe(0.035, 0.06, (-1.30, 1.50, 0.56), (-1.30, 1.92, 0.56), (-1.38, 2.0, 0.56));
    }

    private static void FrontFrame(Form f, Make make)
    {
        Fork(f, make);
        f.Use(ChassisGrey).Box((0.0, 0.58, -0.16), (0.50, 0.72, 0.16), 0.02).Box((0.40, 0.56, -make.HalfDrum), (0.56, 0.90, make.HalfDrum),
            0.02);
        // Water for the drums, in a tank below the hood
        f.Use(make.Main).Side(-make.HalfDrum - 0.02, make.HalfDrum + 0.02, 0.07, (0.44, 1.12), (2.10, 1.12), (2.08, 1.22), (1.86, 1.36),
            (0.52, 1.40));
        // The tank's top falls from 1.40 to 1.36 over the 1.34 of the hood's length, which is 1.71
        // degrees. Change the outline above and this pitch together, or the flat details sink into
        // the paint or float.
        f.At((0.52, 1.40, 0), () => RollerHood.Top(f, make.Main, make.HalfDrum - 0.05), pitch: -1.71);
        f.BothSides(side =>
        {
            f.Lens(LampKind.Head, (2.075, 1.17, 0.62), 0.16, 0.08)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (2.075, 1.17, 0.74), 0.06, 0.08);
        });
        // The type stands 2 mm off the fork's plate, whose outer face is at half + 0.075.
        // OnBothSides turns the word round for the far side, where a mirrored one would read
        // backwards.
        f.Use(make.Second).OnBothSides((1.24, 0.94, make.HalfDrum + 0.077), make.Type, 0.15)
            .At((2.104, 0.92, 0), () => f.Letters(make.Maker, 0.15, centred: true), yaw: 90);
    }

    /// <summary>
    /// Canopy and ClosedCab both stand on this. The seat's place is the one BuildModel gives to
    /// AddDriver, so move them together.
    /// </summary>
    private static void Platform(Form f)
    {
        f.Use(CabGrey).Box((-1.12, 0.96, -0.78), (-0.02, 1.02, 0.78), 0.012);
        People.Seat(f, (-0.66, 1.02, 0));
        f.Use(Plastic).Box((-0.18, 1.0, -0.20), (-0.06, 1.56, 0.20), 0.03).Tube(0.022, 0.05, (-0.14, 1.50, 0), (-0.20, 1.68, 0));
    }

    private static void Canopy(Form f, Make make)
    {
        Platform(f);
        f.Use(CabGrey);
        foreach (double z in new[] { -0.74, 0.74 })
        {
            // The posts start 2 cm inside the platform and end 2 cm inside the roof, which leaves
            // no gap at either end.
            f.Tube(0.030, 0, (-1.06, 1.0, z), (-1.02, 2.78, z)).Tube(0.024, 0, (-0.06, 1.0, z), (-0.10, 2.78, z))
                .Tube(0.016, 0.05, (-1.05, 1.44, z), (-0.07, 1.44, z));
        }
        f.Use(make.Main).Side(-0.82, 0.82, 0.04, (-1.24, 2.76), (0.12, 2.76), (0.14, 2.80), (0.04, 2.86), (-1.16, 2.86), (-1.26, 2.80));
        f.WorkLamp((0.13, 2.70, 0.55), 0.11).WorkLamp((0.13, 2.70, -0.55), 0.11).WorkLamp((-1.22, 2.70, 0.55), 0.11, yaw: 180)
            .Beacon((-0.9, 2.855, 0.4));
    }

    private static void ClosedCab(Form f, Make make)
    {
        Platform(f);
        Cab.Build(f, -0.76, 0.76, 1.40, -0.50, CabGrey, make.Main, (-1.10, 1.02), (-0.10, 1.02), (0.02, 1.30), (0.04, 1.80), (-0.10, 2.78),
            (-1.02, 2.78), (-1.12, 2.60));
        f.BothSides(() => f.Mirror((0.0, 2.40, 0.76), (0.12, 2.20, 0.90), 0.14, 0.3).WorkLamp((-0.02, 2.88, 0.5), 0.11)
            .WorkLamp((-1.0, 2.88, 0.5), 0.11, yaw: 180));
        f.Beacon((-0.8, 2.86, 0));
    }

    /// <summary>Polished by the asphalt, without a pad or an edge.</summary>
    private static void DrumRoll(Form f, double half)
    {
        const double R = DrumRadius;
        // Each pair is the way along the axle and the radius there. The 12 mm steps bevel the
        // rims, and the ends turn inwards to meet the discs below.
        f.Soiled(0.1).Use(BareSteel)
            .Lathe((0, 0, -half), (0, 0, half), 56, (0.04, R - 0.05), (0, R - 0.04), (0, R - 0.012), (0.012, R), (2 * half - 0.012, R),
                (2 * half, R - 0.012), (2 * half, R - 0.04), (2 * half - 0.04, R - 0.05));
        f.Use(ChassisGrey).BothSides(() =>
        {
            // Measured from the drum's end, so negative values go inwards: the disc is sunk by up
            // to 12 cm. Five ribs at 72 degrees fill the circle.
            f.Lathe((0, 0, half), (0, 0, half + 1), 36, (-0.04, R - 0.05), (-0.12, R - 0.07), (-0.12, 0.16), (-0.02, 0.13), (-0.02, 0));
            for (int i = 0; i < 5; i++)
                f.At((0, 0, 0), () => f.Box((0.15, -0.015, half - 0.125), (R - 0.075, 0.015, half - 0.05), 0.005), pitch: i * 72);
        });
    }
}
