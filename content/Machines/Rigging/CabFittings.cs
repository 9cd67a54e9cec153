using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What drivers have about them: switches, a radio, coffee. The models of cabs mark the places; the things are there only while the player
/// sits inside.
/// </summary>
internal static class CabFittings
{
    /// <summary>Marks on top of a dashboard: straight before the driver, and where a passenger would sit.</summary>
    public const string Dashboard = "CabDashboard", Shelf = "CabShelf";

    /// <summary>Metres below the driver's eyes at which things hang on a post.</summary>
    private const float BelowEyes = 0.34f;

    private static readonly Finish black = OstrinBlack.On(SurfaceKind.Plastic), display = new(0x1E4640, SurfaceKind.Lamp, 0.15),
        pilot = new(0x9A5F1C, SurfaceKind.Lamp, 0.3), lit = new(0x3FA894, SurfaceKind.Lamp, 0.3),
        paper = Helmet.On(SurfaceKind.Cloth), print = CabGrey.On(SurfaceKind.Cloth);

    /// <summary>The places that the model marks on a cab.</summary>
    public static Mark[] PlacesIn(Rigging rig, SceneObject cab) =>
        [.. new[] { Cab.LeftPost, Cab.RightPost, Dashboard, Shelf }.SelectMany(name => rig.MarksOn(cab, name))];

    public static void Add(SceneObject cockpit, Vector3 eyes, Mark[] places)
    {
        foreach (Mark place in places)
        {
            bool isPost = place.Towards != Vector3.Zero;
            Vector3 up = isPost ? place.Towards : Vector3.UnitY;
            Vector3 at = isPost ? place.Middle + up * ((eyes.Y - BelowEyes - place.Middle.Y) / up.Y) : place.Middle;
            Transform thing = Models.Create(place.Name, cockpit)!.Transform;
            thing.SetLocalPose(at, Turn.Look(Vector3.Normalize(Vector3.UnitZ - up * up.Z), up));
        }
    }

    /// <summary>Coffee in its holder, and a telephone in its cradle.</summary>
    public static void OnLeftPost(Form f)
    {
        const double Lean = 13; // of most posts; the coffee stands upright
        f.At((-0.055, -0.02, 0.045), () =>
        {
            f.Use(Plastic).Box((0, -0.005, -0.05), (0.04, 0.012, -0.03), 0.003)
                .Lathe((0, 0, 0), (0, 1, 0), 18, (-0.03, 0.026), (-0.03, 0.033), (0.012, 0.038), (0.012, 0.034));
            f.Use(paper).Cone((0, -0.028, 0), (0, 0.062, 0), 0.024, 0.032, 18, 0.002)
                .Use(ColvaneBrown.On(SurfaceKind.Cloth)).Cone((0, 0.016, 0), (0, 0.044, 0), 0.0294, 0.0319, 18, 0)
                .Use(black).Cylinder((0, 0.062, 0), (0, 0.069, 0), 0.034, 18, 0.003);
        }, pitch: -Lean);
        f.At((-0.03, 0.20, 0.045), () =>
        {
            f.Use(Plastic).Box((0, -0.045, -0.012), (0.02, 0.03, 0.012), 0.004).Use(black)
                .Box((-0.010, -0.075, -0.037), (0, 0.075, 0.037), 0.005);
            f.Use(display).Box((-0.011, -0.062, -0.032), (-0.010, 0.062, 0.032), 0);
            f.Use(lit).Box((-0.0118, -0.050, -0.004), (-0.011, 0.020, 0.004), 0).Box((-0.0118, 0.012, -0.004), (-0.011, 0.020, 0.024), 0);
        }, yaw: -16);
    }

    /// <summary>A column of switches, and below it the radio's microphone on its curled lead.</summary>
    public static void OnRightPost(Form f)
    {
        const int Rows = 5;
        f.Use(Plastic).Box((-0.035, 0.02, -0.082), (0.01, 0.295, -0.004), 0.008);
        for (int i = 0; i < Rows * 2; i++)
        {
            double y = 0.036 + i / 2 * 0.050, z = -0.074 + i % 2 * 0.034;
            f.Use(black).Box((-0.042, y, z), (-0.034, y + 0.038, z + 0.027), 0.003);
            f.Use(i is 1 or 6 or 7 ? lit : pilot).Box((-0.0425, y + 0.028, z + 0.009), (-0.0415, y + 0.032, z + 0.018), 0);
        }
        f.Use(black).Box((-0.075, -0.085, -0.065), (-0.035, 0.0, -0.015), 0.012).Use(CabGrey)
            .Box((-0.078, -0.050, -0.055), (-0.074, -0.012, -0.025), 0.002);
        f.Use(black).Tube(0.004, 0, [.. Curl(turns: 9, radius: 0.011, from: -0.085, to: -0.30)]);
    }

    /// <summary>A lead that hangs down in a spiral.</summary>
    private static IEnumerable<Point> Curl(int turns, double radius, double from, double to)
    {
        const int Steps = 7;
        for (int i = 0; i <= turns * Steps; i++)
        {
            var (sin, cos) = Math.SinCos(i * Math.Tau / Steps);
            yield return (-0.055 + radius * cos, from + (to - from) * i / (turns * Steps), -0.04 + radius * sin);
        }
    }

    /// <summary>For lamps and wipers, behind the steering wheel, whose axle is y.</summary>
    public static void Stalks(Form f) => f.Use(black).Cylinder((0, -0.08, 0), (0, -0.04, 0), 0.034, 14).BothSides(() => f
        .Tube(0.006, 0.02, (0, -0.06, 0.02), (0.02, -0.045, 0.10), (0.025, -0.04, 0.13))
        .Tube(0.010, 0, (0.0235, -0.041, 0.12), (0.027, -0.037, 0.165)));

    /// <summary>The middle of a dashboard, which is turned to the driver.</summary>
    public static void OnDashboard(Form f)
    {
        f.At((0, 0, 0.49), () =>
        {
            f.Use(Plastic).Side(-0.25, 0.25, 0.02, (-0.20, -0.05), (-0.14, 0.13), (0.02, 0.12), (0.14, -0.02), (0.10, -0.05));
            f.At((-0.171, 0.04, 0), () => Controls(f), pitch: 71.6);
        }, yaw: 14);
    }

    /// <summary>Vents, a radio and switches in a plane: x up, z to the right.</summary>
    private static void Controls(Form f)
    {
        f.BothSides(() =>
        {
            f.Use(black).Cylinder((0.042, 0, 0.185), (0.042, 0.008, 0.185), 0.040, 20, 0.003).Use(CabGrey);
            for (int i = -2; i <= 2; i++) f.Box((0.040 + i * 0.014, 0.008, 0.152), (0.044 + i * 0.014, 0.012, 0.218), 0);
        });
        f.Use(black).Box((0.012, 0, -0.125), (0.078, 0.006, 0.125), 0.003).Use(display)
            .Box((0.040, 0.006, -0.070), (0.068, 0.007, 0.070), 0);
        f.Use(lit).At((0, 0.005, 0), () => Cockpits.Write(f, "98.4", 0.013, 0.049, -0.03));
        f.Use(CabGrey).BothSides(() => f.Cylinder((0.045, 0.006, 0.100), (0.045, 0.018, 0.100), 0.013, 14, 0.002));
        for (int i = 0; i < 5; i++) f.Box((0.020, 0.006, -0.066 + i * 0.028), (0.032, 0.009, -0.046 + i * 0.028), 0.001);
        for (int i = 0; i < 8; i++)
        {
            double z = -0.215 + i * 0.055;
            f.Use(i == 3 ? DrovikRed.On(SurfaceKind.Plastic) : black).Box((-0.052, 0, z), (-0.012, 0.009, z + 0.042), 0.004);
            f.Use(i is 1 or 5 ? lit : pilot).Box((-0.020, 0.009, z + 0.014), (-0.016, 0.0095, z + 0.028), 0);
        }
    }

    /// <summary>The helmet for the site, and the delivery notes.</summary>
    public static void OnShelf(Form f)
    {
        f.At((0, 0.006, -0.20), () =>
        {
            f.Use(WoodPale).Box((-0.15, 0, -0.11), (0.15, 0.006, 0.11), 0.002).Use(paper)
                .Box((-0.14, 0.006, -0.10), (0.12, 0.009, 0.10), 0);
            f.Use(print);
            for (int i = 0; i < 9; i++) f.Box((0.085 - i * 0.022, 0.009, -0.08), (0.090 - i * 0.022, 0.0105, i % 3 == 2 ? 0.01 : 0.07), 0);
            f.Use(BareSteel).Box((0.115, 0.006, -0.05), (0.145, 0.018, 0.05), 0.004)
                .Use(MarnockBlue.On(SurfaceKind.Plastic)).Tube(0.004, 0, (-0.10, 0.014, 0.02), (0.02, 0.014, 0.075));
        }, yaw: 17);
        f.Use(OstrinYellow.On(SurfaceKind.Plastic)).At((0.0, 0.004, 0.17), () => f
            .Lathe((0, 0, 0), (0, 1, 0), 28, (0, 0.150), (0.012, 0.152), (0.018, 0.122), (0.065, 0.112), (0.105, 0.086), (0.130, 0.048),
                (0.138, 0))
            .Box((-0.10, 0.10, -0.014), (0.10, 0.136, 0.014), 0.02));
    }

    /// <summary>Stands on the floor before the seat of a tracked machine: one for each track, with a pedal at its foot.</summary>
    public static void TravelLever(Form f)
    {
        f.Use(Rubber).Lathe((0, 0, 0), (0, 1, 0), 16, (0, 0.060), (0.02, 0.062), (0.04, 0.045), (0.06, 0.052), (0.08, 0.034), (0.10, 0.038),
            (0.12, 0.016));
        f.Use(black).Tube(0.011, 0.08, (0, 0.05, 0), (0.02, 0.42, 0), (-0.08, 0.76, 0)).Use(Plastic)
            .Tube(0.019, 0.01, (-0.048, 0.65, 0), (-0.083, 0.77, 0));
        f.Use(WornSteel).At((0.06, 0.05, 0), () => f.Box((-0.10, 0, -0.055), (0.12, 0.012, 0.055), 0.004), pitch: 24);
    }
}
