/*
 * Shapes the small things about a driver and sets them where a cab's model is marked. PlacesIn
 * gathers the marks from the rig; Add takes them with the driver's eyes and the cockpit's style,
 * picks a model for each by name and hangs it under the cockpit. The methods that take a Form draw
 * in metres about an origin that comes to lie on the mark or post, with y running along the post.
 * Apart from the fixed finishes nothing is kept between calls.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// What drivers have about them: switches, a telephone, coffee. The models of cabs mark the places; the things are there only while the
/// player sits inside.
/// </summary>
internal static class CabFittings
{
    /// <summary>Marks on top of a dashboard: straight before the driver, and where a passenger would sit.</summary>
    public const string Dashboard = "CabDashboard", Shelf = "CabShelf";

    /// <summary>Metres below the driver's eyes at which things hang on a post.</summary>
    private const float BelowEyes = 0.34f;

    internal static readonly Finish Display = new(0x1E4640, SurfaceKind.Lamp, 0.15), Pilot = new(0x9A5F1C, SurfaceKind.Lamp, 0.3),
        Lit = new(0x3FA894, SurfaceKind.Lamp, 0.3), Ink = Helmet with { Glow = 0.25 };

    private static readonly Finish paper = Helmet.On(SurfaceKind.Cloth), print = CabGrey.On(SurfaceKind.Cloth),
        map = new(0x26302C, SurfaceKind.Lamp, 0.22), street = new(0x6A7470, SurfaceKind.Lamp, 0.25);

    /// <summary>The places that the model marks on a cab.</summary>
    public static Mark[] PlacesIn(Rigging rig, SceneObject cab) =>
        [.. new[] { Cab.LeftPost, Cab.RightPost, Dashboard, Shelf }.SelectMany(name => rig.MarksOn(cab, name))];

    /// <summary>
    /// Eyes and marks must be given in the cockpit's own space, because the result is set as a
    /// local pose. Each name that comes out of the style or a mark must be one that Models can
    /// build.
    /// </summary>
    public static void Add(SceneObject cockpit, Vector3 eyes, Mark[] places, CockpitStyle style)
    {
        foreach (Mark place in places)
        {
            // The shelf has no case of its own: its mark bears the name of its model. A style that
            // leaves a place null keeps it empty.
            string? model = place.Name switch
            {
                Cab.LeftPost => style.OnLeftPost,
                Cab.RightPost => style.OnRightPost,
                Dashboard => style.Dashboard,
                _ => place.Name,
            };
            if (model is null) continue;
            bool isPost = place.Towards != Vector3.Zero;
            Vector3 up = isPost ? place.Towards : Vector3.UnitY;
            // On a post the height follows the eyes, not the mark: with eyes at 1.60 the thing
            // hangs at 1.26. If the mark's middle is at 1.50 and Towards.Y is 0.96, that is -0.25
            // of Towards from the middle. A level post would divide by zero.
            Vector3 at = isPost ? OnPost(place, eyes, BelowEyes) : place.Middle;
            Transform thing = Models.Create(model, cockpit)!.Transform;
            // Takes from the z axis its share along the post, so that the look direction is square
            // to it: up (0, 0.8, 0.6) gives (0, -0.6, 0.8). This needs an up of length one that
            // does not run along z itself.
            thing.SetLocalPose(at, Turn.Look(Vector3.Normalize(Vector3.UnitZ - up * up.Z), up));
        }
    }

    /// <summary>Where a post is so many metres below the driver's eyes.</summary>
    public static Vector3 OnPost(Mark post, Vector3 eyes, float below) =>
        post.Middle + post.Towards * ((eyes.Y - below - post.Middle.Y) / post.Towards.Y);

    /// <summary>Coffee in its holder on the left post.</summary>
    public static void Cup(Form f)
    {
        const double Lean = 13; // of most posts; the coffee stands upright
        f.At((-0.055, -0.02, 0.045), () =>
        {
            f.Use(CabSwitch).Box((0, -0.005, -0.05), (0.04, 0.012, -0.03), 0.003)
                .Lathe((0, 0, 0), (0, 1, 0), 24, (-0.03, 0.026), (-0.03, 0.033), (0.010, 0.037), (0.012, 0.038), (0.012, 0.034));
            // The brown sleeve follows the taper of the cup 1.5 mm outside it: at height 0.016 the
            // cup's radius is 0.0279 and the sleeve's 0.0294. Change both together, or the paper
            // comes through.
            f.Use(paper).Cone((0, -0.028, 0), (0, 0.062, 0), 0.024, 0.032, 24, 0.002)
                .Use(ColvaneBrown.On(SurfaceKind.Cloth)).Cone((0, 0.016, 0), (0, 0.044, 0), 0.0294, 0.0319, 24, 0)
                .Use(paper).Lathe((0, 0.060, 0), (0, 1, 0), 24, (0, 0.034), (0.005, 0.034), (0.007, 0.031), (0.010, 0.030), (0.011, 0.027),
                    (0.008, 0.025), (0.008, 0));
        }, pitch: -Lean);
    }

    /// <summary>A telephone in its cradle on the left post, which shows the way.</summary>
    public static void Phone(Form f) => f.At((-0.045, 0.10, 0.045), () =>
    {
        f.Use(CabSwitch).Moulded(-0.040, -0.010, 0.008, Cockpits.Sheet(0.024, -0.03, 0.03, 0.010))
            .Moulded(-0.010, 0, 0.004, Cockpits.Sheet(0.038, -0.076, 0.076, 0.012));
        f.Use(map).Moulded(0, 0.0010, 0.0003, Cockpits.Sheet(0.034, -0.070, 0.070, 0.008)).Use(street);
        foreach (var (x, turn) in new[] { (-0.030, 12), (0.022, -20), (0.050, 8) })
            f.At((x, 0.0008, 0), () => f.Box((-0.0012, 0, -0.026), (0.0012, 0.0014, 0.026), 0), yaw: turn);
        // Each layer of the picture ends higher than the one below, so that none flickers or
        // hides: map 0.0010, streets 0.0022, route 0.003, arrow 0.004.
        f.Use(Lit).Box((-0.045, 0.001, -0.003), (0.020, 0.003, 0.003), 0)
            .At((0.022, 0.001, 0), () => f.Box((-0.003, 0, -0.002), (0.003, 0.003, 0.030), 0), yaw: -20);
        f.Use(Ink).Top(0.003, 0.004, 0, (-0.052, -0.008), (-0.030, 0), (-0.052, 0.008), (-0.047, 0));
    }, yaw: 20, pitch: 90);

    /// <summary>Two rows of rocker switches on the right post.</summary>
    public static void PostSwitches(Form f)
    {
        const int Rows = 4;
        f.At((-0.030, 0.08, -0.030), () =>
        {
            f.Use(CabTop).Moulded(-0.035, 0, 0.010, Cockpits.Sheet(0.036, -0.100, 0.100, 0.018));
            for (int i = 0; i < Rows * 2; i++)
            {
                // Whole division gives the place along the panel and the remainder the side.
                // Switch 0 lies at (-0.069, -0.015) and switch 7 at (0.069, 0.015); with half a
                // length of 0.019 the last ends at 0.088, within the panel's 0.100.
                double x = (i / 2 - (Rows - 1) / 2.0) * 0.046, z = (i % 2 - 0.5) * 0.030;
                f.Use(CabSwitch).Moulded(-0.002, 0.006, 0.003, Cockpits.Sheet(0.0125, x - 0.019, x + 0.019, 0.005, z));
                f.Use(i is 1 or 6 ? Lit : Pilot).Box((x + 0.009, 0.006, z - 0.004), (x + 0.012, 0.0065, z + 0.004), 0);
                // The lambda reads the loop's own variable, so it must run before i moves on.
                // Eight switches show each of the four symbols twice.
                f.At((x - 0.006, 0.006, z), () => Symbol(f, i));
            }
        }, yaw: -20, pitch: 90);
    }

    /// <summary>What a switch is for: lamps, a beacon, a wiper, a fan.</summary>
    internal static void Symbol(Form f, int kind)
    {
        // Symbols begin a little below the switch's face, at y = 0, and end above it, so no gap
        // shows and no faces coincide.
        const double Thin = 0.0006, Foot = -0.0008, Proud = 0.0010;
        f.Use(Ink);
        switch (kind % 4)
        {
            case 0:
                for (int i = -1; i <= 1; i++) f.Box((i * 0.0024 - Thin, Foot, -0.0055), (i * 0.0024 + Thin, Proud, 0), 0);
                f.Top(Foot, Proud, 0, (-0.0042, 0.0012), (0.0042, 0.0012), (0.0030, 0.0046), (-0.0030, 0.0046));
                break;
            case 1:
                f.Top(Foot, Proud, 0, (-0.0035, -0.0045), (-0.0035, 0.0045), (0.0040, 0));
                break;
            case 2:
                f.At((-0.0035, 0, 0), () => f.Box((0, Foot, -Thin), (0.0085, Proud, Thin), 0), yaw: 28);
                f.Box((-0.0045, Foot, -0.0050), (-0.0033, Proud, 0.0050), 0);
                break;
            default:
                // One blade, turned by 0, 120 and 240 degrees.
                for (int i = 0; i < 3; i++)
                    f.At((0, 0, 0), () => f.Top(Foot, Proud, 0, (0.0008, -0.0002), (0.0046, -0.0018), (0.0046, 0.0018)), yaw: i * 120);
                break;
        }
    }

    /// <summary>Glass all round gets hot: a small fan blows at the driver from the left post.</summary>
    public static void Fan(Form f) => f.At((-0.055, 0.14, 0.05), () =>
    {
        const double Cage = 0.075;
        f.Use(CabSwitch).Lathe((0, -0.07, 0), (0, 1, 0), 18, (0, 0.018), (0.002, 0.030), (0.030, 0.034), (0.045, 0.026), (0.046, 0))
            .Tube(0.007, 0, (0, -0.05, 0), (-0.02, -0.10, 0));
        f.Use(BareSteel).Lathe((0, 0, 0), (0, 1, 0), 28, Contour.Arc(0, Cage, 0.0022, 180, -180, 5))
            .Lathe((0, 0.014, 0), (0, 1, 0), 24, Contour.Arc(0, Cage * 0.55, 0.0015, 180, -180, 4));
        // Twelve wires, 30 degrees apart, run from the hub over the small ring to the large one
        // and then back towards the motor. Their inner ends at radius 0.012 vanish in the hub that
        // follows.
        for (int i = 0; i < 12; i++)
            f.At((0, 0, 0), () => f.Tube(0.0014, 0.02, (0.012, 0.020, 0), (Cage * 0.6, 0.014, 0), (Cage, 0, 0), (Cage - 0.01, -0.03, 0)),
                yaw: i * 30);
        f.Use(CabPanel).Lathe((0, 0, 0), (0, 1, 0), 18, (0.016, 0.014), (0.022, 0.012), (0.024, 0));
        f.Use(CabTop);
        // The inner frame tilts a blade about its own middle, and the outer one then carries it
        // round the axle. The outer edge lies at 0.036 + 0.028 = 0.064, which must stay below
        // Cage.
        for (int i = 0; i < 4; i++)
            f.At((0, -0.008, 0), () => f.At((0.036, 0, 0), () => f.Top(-0.001, 0.001, 0,
                Contour.Round(0.015, 3, (-0.026, -0.010), (0.028, -0.022),
                (0.028, 0.022), (-0.026, 0.010))), roll: 28), yaw: i * 90);
    }, yaw: 24, pitch: 84);

    /// <summary>The helmet for the site, and the delivery notes, on the tray before the passenger.</summary>
    public static void OnShelf(Form f) => f.At((0, 0.055, 0), () =>
    {
        f.At((0, 0.006, -0.06), () =>
        {
            f.Use(WoodPale).Moulded(-0.004, 0.004, 0.001, Cockpits.Sheet(0.11, -0.13, 0.13, 0.012)).Use(paper)
                .Box((-0.125, 0.004, -0.10), (0.10, 0.007, 0.10), 0);
            f.Use(print);
            // Lines of print, from x = 0.065 down to -0.095. Every third stops at z = 0.01 instead
            // of 0.07, as the last line of a paragraph does.
            for (int i = 0; i < 9; i++) f.Box((0.065 - i * 0.020, 0.007, -0.08), (0.068 - i * 0.020, 0.0084, i % 3 == 2 ? 0.01 : 0.07), 0);
            f.Use(BareSteel).Moulded(0.004, 0.016, 0.003, Cockpits.Sheet(0.05, 0.095, 0.125, 0.01))
                .Use(MarnockBlue.On(SurfaceKind.Plastic)).Tube(0.004, 0, (-0.10, 0.012, 0.02), (0.02, 0.012, 0.075));
        }, yaw: 17);
        // The rings shrink from 0.152 to 0.124 within 6 mm, which leaves the brim standing out,
        // and the last has no size, which closes the crown.
        f.Use(OstrinYellow.On(SurfaceKind.Plastic)).At((-0.01, 0.004, 0.28), () => f
            .Loft(32, (0, 0, 0.150, 0.125), (0, 0, 0.150, 0.125), (0.012, 0, 0.152, 0.127), (0.018, 0, 0.124, 0.106),
                (0.045, -0.002, 0.121, 0.103),
                (0.080, -0.004, 0.108, 0.092), (0.108, -0.005, 0.084, 0.070), (0.126, -0.005, 0.050, 0.042), (0.134, -0.005, 0, 0))
            .Tube(0.010, 0.04, (0.105, 0.06, 0), (0.07, 0.125, 0), (-0.005, 0.138, 0), (-0.08, 0.125, 0), (-0.115, 0.06, 0)));
    });
}
