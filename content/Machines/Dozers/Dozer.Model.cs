/*
 * Builds the visible model of a bulldozer from code, in metres at size 1, with x forwards, y up
 * and z across. BuildModel adds the parts from parent to child, lets a static method draw each one
 * about its own origin, joins them with rams, and marks the boxes and named spots. A derived dozer
 * supplies Design and may change the cab height, the teeth, the guard or the extras. Pins, lugs
 * and rams are written as separate numbers in several methods and must agree, so moving a joint
 * means changing it in each of them.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Bulldozers. Size 1 weighs 39 t: 8.1 long with blade and ripper, tracks 4.4 long and 2.7 over the shoes, blade 4.0 wide, 3.5 high.
/// Parts: Chassis (TrackLeft, TrackRight) > PushArms (lift about z) > Blade (tilts about x, pitches about z); Chassis > RipperArm > Ripper;
/// Driver; LiftRamLeft, LiftRamRight, PitchRamLeft, PitchRamRight, RipperRamLeft and RipperRamRight follow.
/// </summary>
internal abstract partial class Dozer : MachineDefinition
{
    /// <summary>
    /// BladePaint starts as Main, so a maker names it just where the blade differs. Size scales the
    /// finished model; the numbers in the drawing methods stay those of size 1.
    /// </summary>
    public sealed record Make(string Maker, string Type, Finish Main, Finish Dark, double Size)
    {
        /// <summary>Of the blade and what carries it.</summary>
        public Finish BladePaint { get; init; } = Main;
    }

    protected abstract Make Design { get; }

    /// <summary>Height of the cab as a share of the usual one: drivers do not shrink with their machines.</summary>
    protected virtual double CabHeight => 1;

    /// <summary>Of the ripper.</summary>
    protected virtual int Teeth => 1;

    /// <summary>
    /// Sealed, so that a derived dozer changes the model through the hooks alone and the parts keep
    /// their names and order.
    /// </summary>
    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse, make.Size);
        Part chassis = model.Add("Chassis");
        model.AddTracks(chassis, 2.08, new TrackSize(4.40, 1.22, 0.61, 41, Grousers: 1), make.Main);
        Hull(chassis.Form);
        Bonnet(chassis.Form, make);
        Guards(chassis.Form, make);
        AddCab(chassis.Form, make);
        model.AddDriver(chassis, (-0.62, 1.62, 0));

        // Places count from the parent's origin. The blade's pin is therefore at (-0.30 + 2.92,
        // 0.56 - 0.12), which is (2.62, 0.44) on the chassis. With the arms level its edge, 0.40
        // below the pin, is 4 cm above the ground.
        Part arms = model.Add("PushArms", chassis, (-0.30, 0.56, 0)), blade = model.Add("Blade", arms, (2.92, -0.12, 0));
        PushArms(arms.Form, make);
        Blade(blade.Form, make);
        // The same holds behind: the ripper hangs at (-2.10 - 1.02, 0.72 + 0.10), or (-3.12, 0.82)
        // on the chassis.
        Part ripperArm = model.Add("RipperArm", chassis, (-2.10, 0.72, 0)), ripper = model.Add("Ripper", ripperArm, (-1.02, 0.10, 0));
        RipperArm(ripperArm.Form, make.Main);
        Ripper(ripper.Form, make.Main, Teeth);

        // Each ram runs from a point on one part to a point on another, both in that part's own
        // measures. Those ends lie in the middle of pins drawn elsewhere: the lift ram's z of 0.74
        // is halfway along the blade's pin from 0.62 to 0.86. Move one without the other and the
        // ram misses its pin.
        foreach (var (side, z) in new[] { ("Left", -1), ("Right", 1) })
        {
            model.Ram("LiftRam" + side, chassis, (1.86, 1.90, z * 0.74), blade, (-0.14, 0.52, z * 0.74), 0.13, 1.30, make.Main,
                behind: 0.82);
            model.Ram("PitchRam" + side, arms, (1.55, 0.16, z * 1.50), blade, (-0.12, 0.98, z * 1.36), 0.14, 1.12, make.BladePaint);
            model.Ram("RipperRam" + side, chassis, (-2.12, 1.52, z * 0.42), ripper, (-0.02, 0.46, z * 0.42), 0.14, 0.98, make.Main);
        }
        MarkPlaces(model);
        // The extras come last, as they look up finished parts by name and add to what is already
        // drawn there.
        AddExtras(model);
        return model;
    }

    private static void MarkPlaces(Model model)
    {
        Form chassis = model["Chassis"].Form, arms = model["PushArms"].Form;
        chassis.BothSides(() => chassis.Solid((-1.9, 0.3, 0.74), (1.9, 1.2, 1.34)));
        chassis.Solid((-2.1, 0.6, -0.7), (2.1, 2, 0.7)).Solid((-1.3, 2, -0.9), (0.2, 3.4, 0.9))
            .Spot("Weight", (-0.3, 0.55, 0)) // as low as its tracks: it has to stay upright with one of them on the ridge beside its lane
            .Spot("View", (0.3, 1.1, 0)).Spot("ToolView", (0.2, 5.2, -5.2), towards: (4.4, 0, 0));
        arms.BothSides(() => arms.Solid((0, -0.25, 1.4), (2.9, 0.12, 1.6)));
        // The edge lies at the lower end of the steel strip that Blade draws, (0.40, -0.40), and
        // is 3.92 wide, a little less than the mouldboard's 3.96.
        model["Blade"].Form.Solid((0.05, -0.4, -1.98), (0.35, 1.25, 1.98)).Area("Edge", (0.4, -0.4, -1.96), (0.4, -0.4, 1.96));
        MarkRipper(model);
    }

    internal static void MarkRipper(Model model)
    {
        // The tip is marked on the arm, not on the tooth, so it counts from the arm's pin. The
        // tooth's point is about (-0.07, -0.72) from the ripper's origin, which is (-1.02, 0.10)
        // on the arm; together they give (-1.09, -0.62). Changing the tooth or the pin changes
        // this spot too.
        model["RipperArm"].Form.Solid((-1.1, -0.1, -0.58), (0, 0.2, 0.58)).Spot("RipperTip", (-1.09, -0.62, 0));
        model["Ripper"].Form.Solid((-0.1, -0.12, -1.05), (0.34, 0.3, 1.05)).Solid((-0.5, -0.6, -0.06), (-0.2, 0.6, 0.06));
    }

    private static void Hull(Form f)
    {
        f.Use(ChassisGrey).Side(-0.58, 0.58, 0.05, (-2.15, 0.62), (1.6, 0.48), (2.05, 0.70), (2.05, 1.22), (-2.15, 1.22))
            .Box((0.55, 0.52, -1.0), (0.85, 0.80, 1.0), 0.04).Cylinder((-1.05, 0.62, -1.0), (-1.05, 0.62, 1.0), 0.14, 18);
        f.BothSides(() =>
        {   // final drives and the bearings of the push arms outside the tracks
            f.Use(ChassisGrey).Cylinder((-1.59, 0.61, 0.5), (-1.59, 0.61, 0.80), 0.30, 24, 0.03);
            // This bearing shares its middle, (-0.30, 0.56), with the origin of PushArms, so the
            // arms turn about it.
            f.Cylinder((-0.30, 0.56, 0.95), (-0.30, 0.56, 1.52), 0.10, 18);
        });
    }

    /// <summary>A narrow bonnet that falls towards the blade, with the radiator guard in front.</summary>
    private static void Bonnet(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish dark = make.Dark;
        f.Use(dark).Box((0.30, 1.15, -0.56), (2.0, 1.86, 0.56), 0.03);
        f.Use(paint).Side(-0.62, 0.62, 0.06, (0.26, 1.80), (2.06, 1.72), (2.12, 1.80), (2.10, 1.94), (1.90, 2.02), (0.26, 2.14))
            .Box((1.94, 0.92, -0.70), (2.12, 1.90, 0.70), 0.05);
        // The grille is drawn facing z and turned by 90 degrees to face forwards. It stands 2 mm
        // before the guard's front at 2.12, so that it is not buried.
        f.At((2.122, 1.40, 0), () => f.Grille(1.14, 0.80, 15, dark, dark), yaw: 90);
        f.Use(paint).At((2.15, 1.35, 0), () => f.Letters(make.Maker, 0.17, centred: true), yaw: 90);
        f.BothSides(side =>
        {
            // What lies on the bonnet's sides is stacked by the millimetre: doors to 0.605, grille
            // at 0.606, stripe and type letters at 0.607. A new layer needs its own depth, or two
            // surfaces will flicker through each other.
            f.Use(paint).Box((0.34, 1.22, 0.55), (1.10, 1.76, 0.605), 0.015).Box((1.14, 1.22, 0.55), (1.90, 1.74, 0.605), 0.015);
            f.At((1.52, 1.46, 0.606), () => f.Grille(0.58, 0.34, 9, dark, dark));
            f.Use(Plastic).Box((1.00, 1.44, 0.60), (1.06, 1.58, 0.626), 0.008);
            f.Use(paint).Side(0.62, 0.84, 0.03, (1.70, 1.62), (2.02, 1.62), (2.02, 2.02), (1.80, 2.02));   // lift ram bearing
            f.Use(BareSteel).Cylinder((1.86, 1.90, 0.60), (1.86, 1.90, 0.88), 0.05, 12);
            f.Use(BrennarWhite).Face(0.607, false, (0.40, 1.28), (1.04, 1.28), (1.04, 1.31), (0.40, 1.40));
            f.Lens(LampKind.Head, (2.10, 1.98, 0.52), 0.17, 0.12);
            f.Use(dark).Front(2.0, 2.10, 0.02, (0.41, 1.90), (0.63, 1.90), (0.63, 2.06), (0.41, 2.06));
        });
        // The letters are set once for each side and turned by 180 degrees on the far one, since a
        // mirrored copy would read backwards.
        f.Use(dark).At((0.72, 1.48, 0.607), () => f.Letters(make.Type, 0.19, centred: true))
            .At((0.72, 1.48, -0.607), () => f.Letters(make.Type, 0.19, centred: true), yaw: 180);
        // The pipe begins at 2.40, inside the silencer that ends at 2.44, so no gap shows between
        // them.
        f.Use(dark).Cylinder((1.30, 2.04, -0.24), (1.30, 2.44, -0.24), 0.10, 16);
        f.ExhaustPipe(0.062, 0.1, (1.30, 2.40, -0.24), (1.30, 2.92, -0.24), (1.18, 3.04, -0.24));
        f.Use(Plastic).Cylinder((0.82, 2.06, 0.26), (0.82, 2.40, 0.26), 0.09, 16, 0.02)
            .Cylinder((0.82, 2.38, 0.26), (0.82, 2.58, 0.26), 0.14, 16, 0.04);
    }

    /// <summary>The cab in its roll-over guard. Its floor stays where it is.</summary>
    private void AddCab(Form f, Make make)
    {
        const float Floor = 1.60f;
        // Stretches heights about the floor: y becomes 1.60 + (y - 1.60) * CabHeight. With 1.22 a
        // roof at 3.16 rises to about 3.50, while the floor stays on the box below. The guard is
        // drawn inside the same stretch, so overrides give unstretched heights. The driver is
        // added in BuildModel, outside it, and keeps his shape.
        f.Within(Matrix4x4.CreateScale(1, (float)CabHeight, 1, new Vector3(0, Floor, 0)), () =>
        {
            CabShape(f, make);
            AddGuard(f);
        });
    }

    private static void CabShape(Form f, Make make)
    {
        Finish paint = make.Main;
        Cab.Build(f, -0.76, 0.76, 2.02, -0.62, CabGrey, paint, (-1.24, 1.58), (0.12, 1.58), (0.26, 1.74), (0.26, 2.22), (0.10, 3.16),
            (-1.16, 3.16), (-1.26, 3.02));
        People.Seat(f, (-0.62, 1.62, 0));
        f.BothSides(() =>
        {
            f.Use(make.Dark).Tube(0.016, 0.06, (0.28, 1.36, 1.28), (0.28, 2.20, 1.28), (0.05, 2.32, 0.86));
            f.WorkLamp((0.10, 3.42, 0.62), 0.15).WorkLamp((-1.24, 3.47, 0.62), 0.15, yaw: 180)
                .Mirror((0.16, 2.90, 0.78), (0.30, 2.74, 1.06), 0.2, 0.36);
        });
        // The usual guard's roof plate is about 3.32 high here, so the beacon's place is just
        // below its surface and it does not hover.
        f.Beacon((-0.60, 3.31, 0));
    }

    /// <summary>Two posts a side and the beams over the roof keep the cab whole if the machine rolls over.</summary>
    protected virtual void AddGuard(Form f)
    {
        // An override may replace this guard or call it and add to it. It leaves the main paint on
        // the form, so additions in another finish must choose their own.
        Finish paint = Design.Main;
        f.Use(paint).BothSides(() => f.Side(0.80, 0.92, 0.02, (-1.34, 1.56), (-1.16, 1.56), (-1.10, 3.34), (-1.28, 3.34)));
        f.Box((-1.30, 3.28, -0.92), (-1.08, 3.38, 0.92), 0.02)
            .Side(-0.90, -0.82, 0.02, (-1.28, 3.28), (0.10, 3.24), (0.10, 3.30), (-1.28, 3.38))
            .Side(0.82, 0.90, 0.02, (-1.28, 3.28), (0.10, 3.24), (0.10, 3.30), (-1.28, 3.38))
            .Box((0.04, 3.22, -0.90), (0.14, 3.31, 0.90), 0.02);
        f.Side(-0.84, 0.84, 0.01, (-1.2, 3.30), (0.10, 3.25), (0.10, 3.29), (-1.2, 3.35));
    }

    /// <summary>The box below the cab, the fuel tank behind it, and mudguards with steps over the tracks.</summary>
    private static void Guards(Form f, Make make)
    {
        Finish paint = make.Main;
        Finish dark = make.Dark;
        // The box ends at 1.59 and the cab's outline begins at 1.58; the overlap closes the seam.
        f.Use(paint).Box((-1.34, 1.16, -0.72), (0.30, 1.59, 0.72), 0.03);
        f.Use(paint).Side(-0.98, 0.98, 0.05, (-2.20, 1.18), (-1.36, 1.18), (-1.36, 2.10), (-2.04, 2.10), (-2.20, 1.96));   // tank
        // The maker's name stands 6 mm behind the tank's rear wall at -2.20 and is turned to be
        // read from behind.
        f.Use(dark).Cylinder((-1.70, 2.09, 0.50), (-1.70, 2.16, 0.50), 0.08, 16)
            .At((-2.206, 1.72, 0), () => f.Letters(make.Maker, 0.19, centred: true), yaw: -90);
        f.BothSides(side =>
        {
            f.Use(dark).Top(1.30, 1.36, 0.015, (-1.40, 0.72), (0.36, 0.72), (0.36, 1.32), (-1.40, 1.32))
                .Box((-1.40, 1.22, 1.28), (0.36, 1.36, 1.33), 0.01)
                .Box((0.36, 0.98, 0.80), (0.62, 1.02, 1.24), 0.008)
                .Side(1.16, 1.20, 0.006, (0.34, 1.3), (0.44, 1.3), (0.60, 0.98), (0.50, 0.98));
            f.Use(paint).Box((-1.10, 1.36, 0.84), (-0.20, 1.66, 1.26), 0.03);   // battery and tool boxes
            f.Use(Plastic).Box((-0.72, 1.46, 1.255), (-0.60, 1.54, 1.28), 0.006);
            f.Lens(LampKind.Tail, (-2.20, 1.84, 0.86), 0.12, 0.08, yaw: 180);
        });
    }

    /// <summary>The push arms, which turn outside the tracks and carry the blade.</summary>
    private static void PushArms(Form f, Make make) => f.Use(make.BladePaint).BothSides(() =>
    {
        // The tracks reach out to (2.08 + 0.61) / 2 = 1.345. The arm begins at 1.40 and its boss
        // at 1.36, so they pass the shoes by 5.5 and 1.5 cm; wider shoes would cut into them.
        f.Side(1.40, 1.60, 0.025,
            Contour.Round(0.10, 3, (-0.16, -0.15), (1.4, -0.19), (2.86, -0.28), (3.0, -0.24), (3.0, 0.02), (1.5, 0.14), (-0.16, 0.15)));
        f.Cylinder((0, 0, 1.36), (0, 0, 1.64), 0.20, 20)
            .Side(1.46, 1.54, 0.015, Contour.Round(0.06, 3, (1.36, 0.08), (1.78, 0.06), (1.62, 0.28), (1.48, 0.28)));
        f.Use(BareSteel).Cylinder((0, 0, 1.34), (0, 0, 1.67), 0.08, 14).Cylinder((1.55, 0.16, 1.38), (1.55, 0.16, 1.62), 0.05, 12);
        f.Cylinder((2.92, -0.12, 1.36), (2.92, -0.12, 1.64), 0.07, 14);
    });

    /// <summary>Its origin is the pin at its foot: a curved mouldboard on a box frame, with a bolted edge.</summary>
    private static void Blade(Form f, Make make)
    {
        // The curve runs from the bottom up and serves both the mouldboard and the plates that
        // close its ends, so they meet along it. The end plate adds three points that go back down
        // behind it; in the other order its outline would cross itself.
        Flat[] curve = [(0.34, -0.38), (0.20, -0.12), (0.12, 0.22), (0.12, 0.58), (0.20, 0.92), (0.36, 1.24)];
        f.Soiled(0.25).Use(make.BladePaint).Side(-1.98, 1.98, 0.008, Contour.Sheet(0.03, curve));
        f.Side(-1.92, 1.92, 0.02, (0.02, 1.00), (0.22, 0.98), (0.34, 1.22), (0.16, 1.28))
            .Side(-1.92, 1.92, 0.02, (-0.06, -0.30), (0.26, -0.34), (0.14, 0.02), (-0.06, 0.02));
        f.BothSides(() =>
        {
            f.Side(1.95, 1.99, 0.01, [.. curve, (0.02, 1.24), (-0.04, 0.6), (-0.04, -0.32)]);
            // These two lugs hold the push arm between them: it fills 1.40 to 1.60, just the gap
            // they leave.
            f.Side(1.34, 1.40, 0.012, (-0.14, -0.20), (0.16, -0.20), (0.12, 0.2), (-0.02, 0.16))
                .Side(1.60, 1.66, 0.012, (-0.14, -0.20), (0.16, -0.20), (0.12, 0.2), (-0.02, 0.16));
            foreach (double z in new[] { 0.30, 1.02 })
                f.Side(z, z + 0.04, 0.01, (0.0, -0.1), (0.12, -0.1), (0.09, 0.6), (0.16, 1.0), (0.0, 1.06));
            // The next two pairs of lugs leave room for the rams. Plates at 0.64 and 0.80, each
            // 0.04 thick, leave 0.68 to 0.80, with the lift ram in the middle at 0.74; the pair at
            // 1.26 and 1.42 does the same for the pitch ram at 1.36.
            foreach (double z in new[] { 0.64, 0.80 })
                f.Side(z, z + 0.04, 0.01, Contour.Round(0.06, 3, (-0.24, 0.42), (0.11, 0.30), (0.11, 0.72), (-0.24, 0.62)));
            foreach (double z in new[] { 1.26, 1.42 })
                f.Side(z, z + 0.04, 0.01, Contour.Round(0.06, 3, (-0.22, 0.88), (0.16, 0.80), (0.16, 1.12), (-0.22, 1.08)));
            f.Use(BareSteel).Cylinder((-0.14, 0.52, 0.62), (-0.14, 0.52, 0.86), 0.05, 12)
                .Cylinder((-0.12, 0.98, 1.24), (-0.12, 0.98, 1.48), 0.05, 12);
            f.Bolts((0.36, -0.27, 0.2), (0.36, -0.27, 1.85), 9, (1, -0.5, 0), 0.016);
        });
        f.Soiled(0.6).Use(BareSteel).Side(-1.99, 1.99, 0.008, Contour.Sheet(0.045, (0.30, -0.20), (0.40, -0.40)));
    }

    internal static void RipperArm(Form f, Finish paint) => f.Use(paint).BothSides(() =>
    {
        f.Side(0.46, 0.575, 0.02,
            Contour.Round(0.10, 3, (0.16, -0.14), (0.16, 0.14), (-1.02, 0.24), (-1.18, 0.20), (-1.18, -0.02), (-1.02, -0.06)));
        // The second pin, at (-1.02, 0.10), is where BuildModel puts the ripper's origin.
        f.Use(BareSteel).Cylinder((0, 0, 0.42), (0, 0, 0.62), 0.06, 14).Cylinder((-1.02, 0.10, 0.42), (-1.02, 0.10, 0.62), 0.06, 14);
    });

    /// <summary>A beam with one long tooth in the middle, or with several.</summary>
    internal static void Ripper(Form f, Finish paint, int teeth)
    {
        f.Use(paint).Box((-0.34, -0.12, -1.05), (0.10, 0.30, 1.05), 0.04);
        f.BothSides(() =>
        {
            // The ripper ram at 0.42 runs in the middle of the gap from 0.36 to 0.48.
            foreach (double z in new[] { 0.32, 0.48 })
                f.Side(z, z + 0.04, 0.01, Contour.Round(0.06, 3, (-0.16, 0.26), (0.10, 0.26), (0.08, 0.56), (-0.12, 0.56)));
            f.Use(BareSteel).Cylinder((-0.02, 0.46, 0.30), (-0.02, 0.46, 0.54), 0.05, 12);
        });
        // Spreads the teeth evenly about the middle. Three are 1.84 / 2 = 0.92 apart and stand at
        // -0.92, 0 and 0.92; a single one has spacing 0 and stands at 0. Dividing by 2.0 keeps the
        // half that an even number needs: two stand at -0.92 and 0.92.
        for (int i = 0; i < teeth; i++)
            f.At((0, 0, (i - (teeth - 1) / 2.0) * ToothSpacing(teeth)), () => Tooth(f, paint));
    }

    /// <summary>Metres from one tooth to the next at size 1.</summary>
    internal static double ToothSpacing(int teeth) => teeth > 1 ? 1.84 / (teeth - 1) : 0;

    private static void Tooth(Form f, Finish paint)
    {
        // Two cheeks and the straps above and below them make a pocket, through which the shank
        // passes.
        f.Use(paint).BothSides(() => f.Side(0.10, 0.16, 0.01, (-0.50, -0.16), (-0.30, -0.16), (-0.30, 0.38), (-0.50, 0.38)));
        f.Box((-0.54, 0.32, -0.16), (-0.30, 0.38, 0.16), 0.01).Box((-0.54, -0.16, -0.16), (-0.30, -0.10, 0.16), 0.01);
        f.Soiled(0.6).Use(WornSteel)
            .Side(-0.05, 0.05, 0.012, (-0.50, 0.62), (-0.36, 0.62), (-0.34, -0.28), (-0.18, -0.56), (-0.26, -0.60), (-0.44, -0.34));
        // The soil is set back to 0 because the teeth share one form: the next tooth's painted
        // pocket would otherwise begin as dirty as this shank.
        f.Use(BareSteel).Side(-0.06, 0.06, 0.012, (-0.30, -0.46), (-0.18, -0.42), (-0.04, -0.70), (-0.10, -0.72)).Soiled(0);
    }
}
