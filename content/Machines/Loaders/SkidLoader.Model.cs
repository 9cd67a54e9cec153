/*
 * Draws a skid loader from its Design and names the parts that the rig later looks up. BuildModel
 * makes the chassis first, since the wheels or tracks and the arms hang from it; the coupler hangs
 * from the arms and the bucket from the coupler. The arms have axes of their own, running straight
 * from their pivot to the bucket's hinge, and armLength, armFall and OnArms translate between
 * these and places measured at rest. Here x points forwards, y up and z to the right.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Skid loaders, in real metres: 1.7 wide, roof at 2.05, the bucket's hinge lifts to 3.0. Parts: Chassis > LoaderArms (lift about z, hinged
/// behind the cab) > Coupler > Bucket; Driver; either wheels WheelFrontLeft and so on, or TrackLeft and TrackRight; the rams follow.
/// </summary>
internal abstract partial class SkidLoader : MachineDefinition
{
    /// <summary>
    /// Axles are places along x. WheelRadius is also the height of the axles, which makes the
    /// wheels touch the ground at y = 0. ArmsAside is how far the middle of each arm's plate lies
    /// from the machine's middle.
    /// </summary>
    private const double FrontAxle = 0.50, RearAxle = -0.56, WheelRadius = 0.40, ArmsAside = 0.63;

    /// <summary>Where the arms are hinged, and the bucket while it lies on the ground.</summary>
    private const double PivotX = -0.95, PivotY = 1.42, HingeX = 1.30, HingeY = 0.26;

    /// <summary>
    /// Used as factors that shrink the wheel loader's bucket in x and y, not as lengths in metres.
    /// </summary>
    private const double BucketDepth = 0.54, BucketHeight = 0.62;

    /// <summary>
    /// From pivot to hinge it is 2.25 forwards and 1.16 down, so about 2.53 metres; the fall below
    /// is about 27.3 degrees. Moving either point changes both, and with them the rest pose of arms
    /// and coupler.
    /// </summary>
    private static readonly double armLength = Math.Sqrt((HingeX - PivotX) * (HingeX - PivotX) + (PivotY - HingeY) * (PivotY - HingeY));

    /// <summary>Degrees by which the line from hinge to hinge falls at rest.</summary>
    private static readonly double armFall = double.RadiansToDegrees(Math.Atan2(PivotY - HingeY, HingeX - PivotX));

    /// <param name="Bucket">Cubic metres that it holds.</param>
    /// <param name="Width">Of the bucket, in metres.</param>
    /// <param name="TopSpeed">km/h.</param>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Second, float Bucket, double Width, float TopSpeed);

    /// <summary>
    /// Read by the model and by the rig, which takes the bucket's volume and the top speed from it.
    /// </summary>
    protected abstract Make Design { get; }

    /// <summary>Instead of wheels.</summary>
    protected virtual bool HasTracks => false;

    internal override bool HasFrontCoupler => true;

    /// <summary>
    /// AddCage and AddExtras are open to change, but the sequence is not. AddExtras runs last, so
    /// that it finds parts such as the bucket by name.
    /// </summary>
    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse);
        Part chassis = model.Add("Chassis");
        Hull(chassis.Form, make);
        EngineHouse(chassis.Form, make);
        AddCage(chassis.Form);
        model.AddDriver(chassis, (-0.20, 0.56, 0));
        // The rig asks HasTracks too when it chooses its kind of drive, so parts and drive agree.
        if (HasTracks) model.AddTracks(chassis, 2.96, new TrackSize(3.72, 1.16, 0.66, 38), CabGrey, x: -0.05, scale: 0.5);
        else AddWheels(model, chassis, make);
        AddArms(model, chassis, make);
        chassis.Form.Solid((-1.42, 0.42, -0.52), (-0.62, 1.22, 0.52)).Solid((-0.62, 0.42, -0.50), (0.90, 0.62, 0.50))
            .Solid((-0.62, 0.62, -0.46), (0.70, 2.02, 0.46)).Spot("Weight", (-0.12, 0.38, 0)).Spot("View", (0.1, 0.8, 0))
            .Spot("ToolView", (-0.2, 2.15, -1.55), towards: (2.6, 0.2, 0.1));
        AddExtras(model);
        return model;
    }

    /// <summary>The tub between the wheels and the uprights behind, which carry the arms.</summary>
    private static void Hull(Form f, Make make)
    {
        f.Use(CabGrey).Side(-0.50, 0.50, 0.03, (-1.30, 0.34), (-1.05, 0.20), (0.78, 0.20), (0.94, 0.34), (0.94, 0.56), (-1.30, 0.58));
        f.Use(make.Main).BothSides(() =>
        {
            f.Side(0.46, 0.555, 0.015, (-1.36, 0.56), (-0.58, 0.56), (-0.62, 0.98), (-0.78, 1.50), (-0.90, 1.58), (-1.06, 1.56),
                (-1.18, 1.36), (-1.36, 1.02));
            // The pin reaches from inside the upright to 0.72, through the arm's plate, which
            // spans 0.585 to 0.675.
            f.Use(BareSteel).Cylinder((PivotX, PivotY, 0.50), (PivotX, PivotY, 0.72), 0.05, 16);
            f.Use(make.Main).Cylinder((PivotX, PivotY, 0.54), (PivotX, PivotY, 0.58), 0.11, 20)
                .Side(0.555, 0.585, 0.008, Contour.Round(0.05, 2, (-1.20, 0.66), (-0.98, 0.66), (-1.00, 0.84), (-1.18, 0.84)));
            f.Side(0.44, 0.52, 0.015, (-0.58, 0.56), (0.88, 0.56), (0.80, 0.70), (-0.58, 0.72));
        });
        // The step in the doorway
        f.Use(CabGrey).Box((0.90, 0.30, -0.34), (1.02, 0.36, 0.34), 0.01).Box((0.74, 0.55, -0.36), (0.90, 0.585, 0.36), 0.008);
    }

    /// <summary>A door over the whole width behind, the cooler's cover above it, and the exhaust.</summary>
    private static void EngineHouse(Form f, Make make)
    {
        f.Use(CabGrey).Box((-1.34, 0.50, -0.45), (-0.70, 1.14, 0.45), 0.03);
        f.Use(make.Main).Side(-0.455, 0.455, 0.05, (-1.42, 0.52), (-1.30, 0.48), (-1.30, 1.16), (-1.39, 1.12), (-1.45, 0.90))
            .Side(-0.455, 0.455, 0.04, (-1.38, 1.10), (-0.70, 1.16), (-0.70, 1.30), (-1.10, 1.28), (-1.34, 1.20));
        // The door leans to about x = -1.447 at this height, so the grille lies just behind it.
        f.At((-1.448, 0.86, 0), () => f.Grille(0.62, 0.30, 6, CabGrey, CabGrey), yaw: -90);
        f.Use(make.Second).At((-1.425, 0.59, 0), () => f.Letters(make.Maker, 0.10, centred: true), yaw: -90);
        f.At((-0.92, 1.297, 0), () => f.Grille(0.34, 0.58, 6, CabGrey, CabGrey), roll: -90);
        // The foot at 1.20 is about 5 cm below the sloping cover, which hides the pipe's end.
        f.ExhaustPipe(0.032, 0.05, (-1.18, 1.20, -0.30), (-1.18, 1.52, -0.30), (-1.27, 1.60, -0.30));
        // A positive side is the right, as with the wheels' z.
        f.BothSides(side => f.Lens(LampKind.Tail, (-1.44, 0.98, 0.38), 0.09, 0.06, yaw: 180)
            .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-1.42, 1.07, 0.38), 0.09, 0.05, yaw: 180));
    }

    /// <summary>The driver sits between his arms, in a cage that is open in front.</summary>
    protected virtual void AddCage(Form f)
    {
        Make make = Design;
        Cab.Build(f, -0.455, 0.455, 0.90, -0.10, CabGrey, make.Second, (-0.64, 0.58), (0.62, 0.58), (0.74, 0.80), (0.74, 1.02),
            (0.60, 1.98), (-0.50, 1.98), (-0.66, 1.80));
        // The same place as the driver's in BuildModel; move both or he won't sit on the seat.
        People.Seat(f, (-0.20, 0.56, 0));
        f.BothSides(() => f.WorkLamp((0.66, 2.10, 0.30), 0.10).WorkLamp((-0.58, 2.10, 0.30), 0.10, yaw: 180));
        f.Beacon((-0.30, 2.06, 0.28));
        f.Use(make.Second).At((0.34, 0.72, 0.458), () => f.Letters(make.Type, 0.14, centred: true))
            .At((0.34, 0.72, -0.458), () => f.Letters(make.Type, 0.14, centred: true), yaw: 180);
    }

    private static void AddWheels(Model model, Part chassis, Make make)
    {
        // With tyres 0.29 wide, the outside lies at 0.70 + 0.145 = 0.845, which gives the machine
        // its width of 1.7.
        const double Middle = 0.70;
        // One form serves all four wheels, so a change to it shows on each.
        Form wheel = model.NewForm().LuggedWheel(WheelRadius, 0.29, make.Second, new Tread(15, 0.26, 0.026));
        foreach (var (side, z) in new[] { ("Left", -Middle), ("Right", Middle) })
        {
            model.Add("WheelFront" + side, chassis, (FrontAxle, WheelRadius, z), wheel, spins: true);
            model.Add("WheelRear" + side, chassis, (RearAxle, WheelRadius, z), wheel, spins: true);
        }
        // The axles end at 0.62, inside the tyres, which begin at 0.555.
        foreach (double x in new[] { FrontAxle, RearAxle })
            chassis.Form.Use(CabGrey).Cylinder((x, WheelRadius, -0.62), (x, WheelRadius, 0.62), 0.09, 16);
    }

    /// <summary>A place on the arms, from where they are hinged, as seen while the bucket lies on the ground.</summary>
    private static Flat OnArms(double x, double y)
    {
        // Turns the place up by armFall, which undoes the fall of the arms at rest. The bucket's
        // hinge, (2.25, -1.16) from the pivot, becomes (2.53, 0), the end of the arms' own x axis.
        var (sin, cos) = Math.SinCos(double.DegreesToRadians(armFall));
        return (x * cos - y * sin, x * sin + y * cos);
    }

    /// <summary>They run forward over the wheels and bend down before them.</summary>
    private static void AddArms(Model model, Part chassis, Make make)
    {
        Part arms = model.Add("LoaderArms", chassis, (PivotX, PivotY, 0)), coupler = model.Add("Coupler", arms, (armLength, 0, 0));
        // The arms tip down by armFall and the coupler turns back by as much, so that the bucket
        // lies level at rest.
        arms.Lift = -armFall;
        coupler.Lift = armFall;
        Form f = arms.Form;
        // The pitch at the end of this call turns the whole drawing as OnArms does, so places
        // inside it are offsets from the pivot as seen at rest.
        f.At((0, 0, 0), () =>
        {
            Flat[] plate = Contour.Round(0.10, 3, (-0.10, 0.07), (0.20, 0.09), (1.40, -0.06), (1.80, -0.24), (2.06, -0.62), (2.36, -1.10),
                (2.30, -1.23), (2.16, -1.22), (1.88, -0.78), (1.62, -0.44), (1.30, -0.28), (0.10, -0.12), (-0.10, -0.08));
            f.BothSides(() =>
            {
                f.Use(make.Main).Side(ArmsAside - 0.045, ArmsAside + 0.045, 0.014, plate);
                f.Use(BareSteel).Cylinder((HingeX - PivotX, HingeY - PivotY, ArmsAside - 0.11),
                    (HingeX - PivotX, HingeY - PivotY, ArmsAside + 0.07),
                    0.035, 14);
                f.Use(Rubber).Hose((0.2, 0.02, ArmsAside - 0.06), (1.5, -0.16, ArmsAside - 0.06), 0.014, 0.03);
                f.Use(make.Second).Face(ArmsAside + 0.0465, false, (0.24, 0.015), (1.24, -0.115), (1.24, -0.15), (0.24, -0.025));
            });
            // A tube from arm to arm ties the two together.
            f.Use(make.Main).Cylinder((2.06, -0.92, -ArmsAside), (2.06, -0.92, ArmsAside), 0.055, 18);
            // The tilt follows the stripe, which falls 0.13 over a length of 1, or 7.4 degrees.
            // Its sign changes on the far side because the letters are turned round there.
            f.Use(make.Second).At((0.76, -0.165, ArmsAside + 0.0465), () => f.Letters(make.Maker, 0.075, centred: true), pitch: -7.4)
                .At((0.76, -0.165, -ArmsAside - 0.0465), () => f.Letters(make.Maker, 0.075, centred: true), yaw: 180, pitch: 7.4);
        }, pitch: armFall);
        // This stands outside the pitched block, so it is measured along the arms' own axes.
        f.BothSides(() => f.Solid((0.1, -0.05, ArmsAside - 0.05), (armLength - 0.75, 0.45, ArmsAside + 0.05)));
        AddBucket(model, coupler, make);
        AddRams(model, chassis, arms, coupler, make);
    }

    private static void AddBucket(Model model, Part coupler, Make make)
    {
        Form f = coupler.Form.Solid((-0.1, -0.1, -0.3), (-0.04, 0.1, 0.3));
        f.Use(CabGrey).Side(-0.50, 0.50, 0.01, (-0.06, -0.13), (-0.025, -0.15), (-0.025, 0.32), (-0.06, 0.34));
        f.BothSides(() => f.Use(make.Main).Side(0.40, 0.53, 0.012,
            Contour.Round(0.05, 3, (-0.12, -0.08), (0.02, -0.10), (0.02, 0.30), (-0.06, 0.37), (-0.12, 0.26))));
        f.Use(BareSteel).Cylinder((-0.07, 0.29, -0.56), (-0.07, 0.29, 0.56), 0.03, 12);
        Part bucket = model.Add("Bucket", coupler);
        // The width alone comes from Design: 1.74 / 3.12 is about 0.56 across. Depth and height
        // keep their factors, so a wider bucket has the same profile.
        var stretch = Matrix4x4.CreateScale((float)BucketDepth, (float)BucketHeight, (float)(make.Width / 3.12));
        bucket.Form.Within(stretch, () =>
        {
            // Size is 1 because the stretch around this call already does the scaling.
            WheelLoader.Bucket(bucket.Form, new(make.Maker, make.Type, make.Main, make.Second, 1, make.Bucket, make.TopSpeed));
            WheelLoader.MarkBucket(bucket.Form);
        });
    }

    private static void AddRams(Model model, Part chassis, Part arms, Part coupler, Make make)
    {
        // Rams are fixed in the arms' own axes, so the places read off at rest must be turned
        // first.
        Flat lifted = OnArms(0.75, -0.14), tilts = OnArms(1.62, -0.32);
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            // The 0.63 repeats ArmsAside; change them together to keep the rams in line with the
            // arms.
            model.Ram("LiftRam" + side, chassis, (-1.09, 0.76, z * 0.63), arms, (lifted.X, lifted.Y, z * 0.63), 0.075, 0.92, make.Second);
            // It ends on the steel bar drawn across the coupler at (-0.07, 0.29).
            model.Ram("TiltRam" + side, arms, (tilts.X, tilts.Y, z * 0.54), coupler, (-0.07, 0.29, z * 0.54), 0.065, 0.68, make.Second);
        }
    }
}
