/*
 * Builds the drawn shape of a forklift. BuildModel adds the parts from the chassis outward, hands
 * their forms to static methods that draw them, then marks places and calls AddExtras. Parts are
 * placed relative to their parent, so the mast, the inner mast and the carriage share one zero
 * point at the mast's foot, 0.42 above the ground. A form keeps its last paint and soiling until
 * told otherwise, so the order of drawing calls matters. BuildTemplate later finds the parts by
 * the names given here.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Forklifts for yards: 11 t, 5.0 long with their forks, 2.1 wide, 2.7 high, lift 4. The front axle is the origin. Parts: Chassis > Mast
/// (tips about z) > InnerMast (slides up) > Carriage with the forks (slides up in it); LiftRods, TiltRamLeft and Right follow; rear wheels
/// steer.
/// </summary>
internal abstract partial class Forklift : MachineDefinition
{
    /// <summary>
    /// MastFoot is a distance along x only. The mast's height of 0.42 is written out where the part
    /// is added and again wherever MastHeight is turned into the mast's own coordinates, so these
    /// have to change together.
    /// </summary>
    private const double FrontRadius = 0.50, RearRadius = 0.40, RearAxle = -2.05, MastFoot = 0.42, MastHeight = 2.55, ForkLength = 1.30;

    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark);

    /// <summary>
    /// Brings names and paints only. The dimensions are constants, so makes differ in lettering and
    /// colour unless AddExtras adds more.
    /// </summary>
    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse);
        Part chassis = model.Add("Chassis");
        Frame(chassis.Form, make);
        Counterweight(chassis.Form, make);
        Guard(chassis.Form, make);
        model.AddDriver(chassis, (-0.98, 0.98, 0));
        model.AddSteeringWheel(chassis, (-0.52, 1.66, 0), 28, 0.17);
        // Left is negative z. Each wheel's centre lies at the height of its radius, which sets the
        // tyres on y = 0.
        foreach (var (side, sign) in new[] { ("Left", -1), ("Right", 1) })
        {
            model.Add("WheelFront" + side, chassis, (0, FrontRadius, sign * 0.80),
                model.NewForm().LuggedWheel(FrontRadius, 0.34, make.Main, new Tread(18, 0, 0.02)), spins: true);
            model.Add("WheelRear" + side, chassis, (RearAxle, RearRadius, sign * 0.78),
                model.NewForm().LuggedWheel(RearRadius, 0.28, make.Main, new Tread(16, 0, 0.018)), spins: true);
        }
        // A parent has to exist before its children. The rods hang on the mast and not on the
        // inner mast, so the rig has to move them along.
        Part mast = model.Add("Mast", chassis, (MastFoot, 0.42, 0));
        Part inner = model.Add("InnerMast", mast);
        LiftRods(model.Add("LiftRods", mast).Form);
        Part carriage = model.Add("Carriage", inner);
        OuterMast(mast.Form, make);
        InnerMast(inner.Form, make);
        Carriage(carriage.Form, make);
        // The far end is given in the mast's coordinates: (-0.10, 0.62) there is (0.32, 1.04) on
        // the chassis. That makes the ram about 0.77 long while the mast stands upright.
        foreach (var (name, z) in new[] { ("TiltRamLeft", -0.53), ("TiltRamRight", 0.53) })
            model.Ram(name, chassis, (-0.44, 0.92, z), mast, (-0.10, 0.62, z), 0.10, 0.56, make.Dark);
        MarkPlaces(chassis.Form, carriage.Form, mast.Form);
        // Comes last, when the other parts are there to be added to.
        AddExtras(model);
        return model;
    }

    private static void MarkPlaces(Form chassis, Form carriage, Form mast)
    {
        // One box for the body and one for the guard. The lower starts at 0.35, which leaves that
        // much free above the ground.
        chassis.Solid((-2.72, 0.35, -0.95), (0.2, 1.2, 0.95)).Solid((-1.7, 1.2, -0.62), (-0.2, 2.68, 0.62)).Spot("Weight", (-1.35, 0.62, 0))
            .Spot("View", (-0.4, 1.1, 0)).Spot("WorkView", (0.9, 0.9, 0));
        chassis.Spot("ToolView", (-0.5, 2.5, -1.9), towards: (2.6, 0.5, 0.1));
        mast.Solid((-0.08, 0, -0.42), (0.10, 2.1, 0.42));
        // This box ends at x = 0.26, just behind the forks' blades; only the area below covers
        // them, out to 0.24 + 1.30 = 1.54.
        carriage.Solid((0.14, -0.26, -0.75), (0.26, 0.95, 0.75));
        carriage.Area("Forks", (0.23, -0.335, -0.38), (0.24 + ForkLength, -0.27, 0.38));
    }

    private static void Frame(Form f, Make make)
    {
        f.Use(make.Dark).Box((-2.2, 0.34, -0.58), (0.30, 0.92, 0.58), 0.04).Box((-0.12, 0.36, -0.62), (0.12, 0.64, 0.62), 0.05);
        f.Use(make.Main).BothSides(() =>
        {
            // Body between the wheels, with a step, and guards over the front ones
            f.Side(0.56, 0.97, 0.04, (-1.58, 0.46), (-0.58, 0.46), (-0.58, 0.98), (-1.58, 0.98));
            f.Use(make.Dark).Box((-1.40, 0.42, 0.90), (-0.78, 0.475, 1.04), 0.01).Box((-1.36, 0.72, 0.955), (-0.82, 0.75, 1.02), 0.008);
            // An arc of radius 0.60 about the front wheel's centre, so it clears the tyre of 0.50.
            f.Use(make.Main).Side(0.62, 1.02, 0.02, Contour.Sheet(0.05, Contour.Arc(0, FrontRadius, 0.60, 20, 168, 10)));
        });
        f.Use(CabGrey).Box((-1.62, 0.90, -0.60), (-0.05, 0.98, 0.60), 0.015);
        f.Use(make.Main).Side(-0.55, 0.55, 0.05, (-0.20, 0.92), (0.16, 0.92), (0.10, 1.44), (-0.26, 1.52), (-0.32, 1.30));
        // The column ends at the steering wheel, a part of its own that BuildModel puts at (-0.52,
        // 1.66).
        f.Use(Plastic).Tube(0.03, 0.05, (-0.24, 1.1, 0), (-0.48, 1.62, 0)).Box((-0.34, 1.40, -0.34), (-0.26, 1.56, 0.34), 0.02);
        foreach (double z in new[] { 0.24, 0.32, 0.40 })
            f.Use(Plastic).Tube(0.009, 0, (-0.28, 1.50, z), (-0.36, 1.70, z))
                .Cylinder((-0.355, 1.68, z), (-0.375, 1.74, z), 0.02, 10, 0.006);
    }

    /// <summary>The cast block that holds the load up, with the bonnet before it.</summary>
    private static void Counterweight(Form f, Make make)
    {
        // Seen from above, the outline is a U open to the front: the notch between z = -0.56 and
        // 0.56 takes the rear of the frame.
        f.Use(make.Dark).Top(0.42, 0.98, 0.045, (-1.62, -0.98), (-2.20, -1.0), (-2.58, -0.86), (-2.74, -0.45), (-2.74, 0.45), (-2.58, 0.86),
            (-2.20, 1.0), (-1.62, 0.98), (-1.62, 0.56), (-2.40, 0.56), (-2.40, -0.56), (-1.62, -0.56));
        f.Use(make.Dark)
            .Top(0.96, 1.30, 0.10, (-1.72, -0.96), (-2.30, -0.94), (-2.66, -0.62), (-2.72, 0), (-2.66, 0.62), (-2.30, 0.94), (-1.72, 0.96));
        f.Use(make.Main).Side(-0.56, 0.56, 0.08, (-2.42, 1.20), (-1.18, 0.96), (-1.18, 1.10), (-1.36, 1.30), (-2.36, 1.42));
        f.At((-2.735, 0.70, 0), () => f.Grille(0.70, 0.36, 8, make.Dark, CabGrey), yaw: -90);
        f.Use(BrennarWhite).At((-2.722, 1.08, 0), () => f.Letters(make.Maker, 0.15, centred: true), yaw: -90);
        // The flank widens from 0.98 to 1.0 over 0.58 of length, which is 2 degrees, hence the
        // yaw. At x = -2.02 it lies at 0.994, so the letters stand about 1 cm clear of it.
        f.Use(BrennarWhite).At((-2.02, 0.62, 1.006), () => f.Letters(make.Type, 0.20, centred: true), yaw: 2)
            .At((-2.02, 0.62, -1.006), () => f.Letters(make.Type, 0.20, centred: true), yaw: 178);
        // The side is positive on the right, which picks the indicator.
        f.BothSides(side => f.Lens(LampKind.Tail, (-2.60, 1.16, 0.72), 0.11, 0.07, yaw: 180 + 35)
            .Lens(LampKind.Brake, (-2.52, 1.16, 0.80), 0.09, 0.07, yaw: 180 + 42)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-2.45, 1.16, 0.865), 0.08, 0.07, yaw: 180 + 46));
        f.At((-2.71, 0.48, 0.62), () => f.HazardStripes(0.34, 0.09), yaw: -72)
            .At((-2.71, 0.48, -0.62), () => f.HazardStripes(0.34, 0.09), yaw: -108);
    }

    /// <summary>Four posts and a roof of bars keep what falls off the driver.</summary>
    private static void Guard(Form f, Make make)
    {
        f.Use(make.Dark)
            .BothSides(() => f.Tube(0.035, 0.10, (-0.06, 0.96, 0.55), (-0.12, 1.50, 0.55), (-0.36, 2.58, 0.52), (-1.50, 2.62, 0.52),
                (-1.72, 1.20, 0.55)));
        f.Use(make.Main).BothSides(() => f.Side(0.47, 0.57, 0.02, (-1.62, 2.58), (-0.30, 2.55), (-0.30, 2.62), (-1.62, 2.65)));
        // Bars 0.06 wide at steps of 0.24 leave gaps of 0.18; the last gap is 0.22.
        foreach (double x in new[] { -0.32, -0.56, -0.80, -1.04, -1.28, -1.56 })
            f.Use(make.Main).Box((x - 0.03, 2.56, -0.50), (x + 0.03, 2.64, 0.50), 0.012);
        // Lies 5 mm above the tops of the bars.
        f.Use(Glass).Pane((-0.72, 2.645, 0.48), (-0.32, 2.645, 0.48), (-0.32, 2.645, -0.48), (-0.72, 2.645, -0.48));
        People.Seat(f, (-0.98, 0.98, 0));
        f.BothSides(side =>
        {
            f.WorkLamp((-0.28, 2.48, 0.46), 0.12, kind: LampKind.Head).WorkLamp((-1.62, 2.48, 0.46), 0.11, yaw: 180);
            f.Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-0.08, 1.52, 0.60), 0.07, 0.10);
            f.Mirror((-0.34, 2.40, 0.55), (-0.26, 2.20, 0.76), 0.14, 0.22);
        });
        f.Beacon((-1.42, 2.65, 0.38));
        f.ExhaustPipe(0.035, 0.06, (-1.76, 1.30, -0.50), (-1.76, 2.20, -0.56), (-1.88, 2.28, -0.56));
    }

    private static void OuterMast(Form f, Make make)
    {
        // 2.55 above the ground is 2.13 above the mast's foot.
        double top = MastHeight - 0.42;
        f.Use(make.Dark).BothSides(() =>
        {
            // A channel open to the inside, in which the inner mast runs.
            f.Box((-0.08, -0.20, 0.40), (0.08, top, 0.43), 0.006).Box((-0.08, -0.20, 0.32), (-0.05, top, 0.42), 0.006)
                .Box((0.05, -0.20, 0.34), (0.08, top, 0.42), 0.006);
            // The lug for the tilt ram, around its end at (-0.10, 0.62).
            f.Side(0.43, 0.48, 0.012, Contour.Round(0.05, 2, (-0.16, 0.54), (-0.04, 0.50), (-0.04, 0.76), (-0.16, 0.70)));
            f.Use(BareSteel).Cylinder((0, 0, 0.40), (0, 0, 0.56), 0.05, 14);
            // The barrel of the lift ram. It shares its axis with the rod in LiftRods, which shows
            // 0.12 above it when the mast is down.
            f.Use(make.Dark).Cylinder((-0.13, -0.15, 0.26), (-0.13, top - 0.16, 0.26), 0.048, 14, 0.01);
        });
        // These ties stay behind x = -0.06, since the inner mast's profiles begin at -0.045 and
        // must slide past.
        foreach (double y in new[] { -0.12, 0.95, top - 0.05 })
            f.Use(make.Dark).Box((-0.12, y - 0.05, -0.43), (-0.06, y + 0.05, 0.43), 0.01);
    }

    /// <summary>They push the inner mast up.</summary>
    private static void LiftRods(Form f) =>
        f.Use(Chrome).BothSides(() => f.Cylinder((-0.13, -0.10, 0.26), (-0.13, MastHeight - 0.46, 0.26), 0.028, 12));

    private static void InnerMast(Form f, Make make)
    {
        double top = MastHeight - 0.42;
        // The plate on which the rods push: it spans 2.08 to 2.12, and the rods end at 2.09.
        f.Use(make.Main).BothSides(() => f.Box((-0.17, top - 0.05, 0.22), (-0.03, top - 0.01, 0.30), 0.006));
        // The profile keeps 5 mm from the outer one, behind it at x = -0.045 against -0.05 and
        // beside the front flange at z = 0.335 against 0.34. Thicker steel would cut into the
        // channel.
        f.Use(make.Main)
            .BothSides(() => f.Box((-0.045, -0.18, 0.305), (0.065, top - 0.02, 0.335), 0.005)
                .Box((-0.045, -0.18, 0.26), (-0.02, top - 0.02, 0.32), 0.005));
        // Still in the main paint. The ties end at x = -0.015, behind the carriage's rails, which
        // begin at 0.
        foreach (double y in new[] { 0.05, top - 0.06 }) f.Box((-0.05, y - 0.04, -0.32), (-0.015, y + 0.04, 0.32), 0.008);
        f.Use(TrackSteel)
            .BothSides(() =>
                f.Cylinder((0, top - 0.12, 0.12), (0, top - 0.12, 0.17), 0.06, 16).Box((0.05, 0.25, 0.13), (0.058, top - 0.12, 0.16), 0));
    }

    /// <summary>A plate with a rack behind the load, and two forks whose upper side lies at y = -0.27, 15 cm above the ground.</summary>
    private static void Carriage(Form f, Make make)
    {
        f.Use(make.Dark).Box((0.08, -0.22, -0.72), (0.15, -0.08, 0.72), 0.012).Box((0.08, 0.22, -0.72), (0.15, 0.34, 0.72), 0.012);
        f.BothSides(() => f.Box((0.0, -0.24, 0.22), (0.10, 0.36, 0.28), 0.01).Box((0.09, -0.2, 0.66), (0.14, 0.34, 0.72), 0.01));
        foreach (double z in new[] { -0.70, -0.42, -0.14, 0.14, 0.42, 0.70 })
            f.Box((0.10, 0.30, z - 0.015), (0.14, 0.98, z + 0.015), 0.005);
        f.Box((0.10, 0.94, -0.72), (0.14, 0.98, 0.72), 0.008);
        // The upper side falls from -0.27 at the heel to -0.30 near the tip and the fork thins
        // from 65 to about 25 mm there, so that it slips under a load.
        f.Soiled(0.3).Use(BareSteel)
            .BothSides(() => f.Side(0.24, 0.38, 0.008, (0.15, 0.36), (0.21, 0.36), (0.22, -0.27), (0.24 + ForkLength, -0.30),
                (0.26 + ForkLength, -0.315), (0.24 + ForkLength, -0.325), (0.20, -0.335), (0.15, -0.30)));
        // Soiling would otherwise stay on for whatever is drawn on this form next.
        f.Soiled(0);
    }
}
