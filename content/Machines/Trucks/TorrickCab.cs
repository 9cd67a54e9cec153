/*
 * Draws a cab from plain shapes in one Form, where x points forward, y up and positive z to the
 * right. Add begins the part, then puts shell, face and roof outfit on it. Shapes overlap or stand
 * a few millimetres proud of each other, so a panel that moves must take its neighbours along. The
 * public helpers take their position from the caller, so that other cabs can use them.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Torrick's cabs carry their chrome to the building site: a tall mirror of a grille, twin round lamps, a parted windscreen, trumpets and
/// a row of lamps on the roof.
/// </summary>
internal static class TorrickCab
{
    /// <summary>
    /// Back moves the rear wall and the rear ends of sides and roof; door and windows keep their
    /// own numbers.
    /// </summary>
    private const double Back = -1.70, Roof = 2.32;

    /// <summary>Adds part Cab with its driver to the chassis.</summary>
    public static Part Add(Model model, Part chassis, RoadTruck.Make make)
    {
        Part cab = CabParts.Begin(model, chassis);
        Form f = cab.Form;
        CabParts.Inside(f, Back);
        Shell(f, make);
        CabParts.BackWall(f, make.Main, Back);
        Face(f, make);
        CabParts.Steps(f, Chrome);
        CabParts.Wipers(f, 0.06);
        CabParts.Mirrors(f, Chrome, 0.02);
        // The outfit stands 0.01 deep in the roof, so no gap shows. With x at -0.36 the lamps'
        // fronts lie at -0.448, just behind the edge at -0.44 where the roof stops rising.
        RoofOutfit(f, Roof - 0.01, -0.36);
        return cab;
    }

    private static void Shell(Form f, RoadTruck.Make make)
    {
        f.BothSides(() =>
        {
            f.Use(make.Main).Side(1.13, 1.24, 0.035, (Back, 0.24), (-0.76, 0.24), (-0.62, 0.04), (-0.02, 0.04), (0.04, 0.40), (0.03, 1.16),
                (Back, 1.16));
            // Wall behind the door. It starts 0.02 below the top of the lower panel, which closes
            // the seam.
            f.Use(make.Main).Side(1.13, 1.235, 0.03, (Back, 1.14), (-1.30, 1.14), (-1.30, 2.06), (Back, 2.06));
            f.Use(Chrome).Box((Back + 0.02, 0.70, 1.232), (-0.02, 0.735, 1.254), 0.006)
                .Box((Back + 0.02, 0.28, 1.232), (-0.78, 0.40, 1.252), 0.006);
            CabParts.Door(f, -1.27, 0.28);
        });
        Cab.Greenhouse(f, -1.24, 1.24, 1.14, -1.24, make.Main, (-1.36, 1.10), (0.02, 1.10), (-0.14, 2.08), (-1.36, 2.08));
        // Both ends lie about 0.02 ahead of the slanting windscreen: at height 1.14 the glass is
        // near 0.013 and the bar at 0.035. A new slope needs new ends.
        Parting(f, (0.035, 1.14, 0), (-0.115, 2.06, 0));
        f.Use(make.Main).Side(-1.20, 1.20, 0.10, (Back - 0.02, 2.02), (-0.08, 2.02), (-0.14, 2.16), (-0.44, Roof), (Back - 0.02, Roof));
    }

    /// <summary>The bar between the two halves of the windscreen.</summary>
    public static void Parting(Form f, Point foot, Point head) => f.Use(Chrome).Tube(0.016, 0, foot, head);

    /// <summary>A visor, five lamps and two trumpets.</summary>
    /// <param name="x">Of the lamps.</param>
    public static void RoofOutfit(Form f, double top, double x)
    {
        // The visor has a fixed place above the windscreen and follows neither top nor x, unlike
        // all that comes after it.
        f.Use(Chrome).At((-0.12, 2.08, 0), () => f.Box((0, -0.012, -1.12), (0.27, 0.012, 1.12), 0.004), pitch: -24);
        for (int i = -2; i <= 2; i++)
        {
            double z = i * 0.22;
            f.Use(Chrome).Box((x - 0.22, top - 0.02, z - 0.05), (x - 0.10, top + 0.035, z + 0.05), 0.012).Use(IndicatorLamp)
                .Box((x - 0.11, top - 0.005, z - 0.038), (x - 0.088, top + 0.026, z + 0.038), 0.004);
        }
        // Both trumpets sit on the left, opposite the beacon. Their outline runs out to 0.53 and
        // then back to 0.40 at radius 0, which hollows the bell.
        foreach (double z in new[] { -0.78, -0.92 })
            f.Use(Chrome).Lathe((x - 0.75, top + 0.08, z), (x, top + 0.08, z), 16, (0, 0), (0.01, 0.035), (0.08, 0.035), (0.12, 0.016),
                (0.42, 0.022), (0.52, 0.055), (0.53, 0.06), (0.50, 0.04), (0.40, 0)).Box((x - 0.71, top - 0.01, z - 0.012),
                (x - 0.68, top + 0.07, z + 0.012), 0.003).Box((x - 0.40, top - 0.01, z - 0.012), (x - 0.37, top + 0.07, z + 0.012), 0.003);
        f.Beacon((x - 0.9, top, 0.80));
    }

    private static void Face(Form f, RoadTruck.Make make)
    {
        f.Use(make.Main).Side(-1.22, 1.22, 0.06, (-0.08, 0.02), (0.06, 0.02), (0.09, 0.40), (0.05, 1.14), (-0.10, 1.16));
        f.Use(Chrome).Front(0.06, 0.130, 0.02, (-0.56, 0.06), (0.56, 0.06), (0.62, 0.94), (0.50, 1.04), (-0.50, 1.04), (-0.62, 0.94));
        // Grille and name lie 0.002 and 0.0025 ahead of the chrome's face at 0.130; in the same
        // plane they would flicker.
        f.At((0.132, 0.44, 0), () => f.Grille(1.0, 0.64, 7, Chrome, Chrome), yaw: 90);
        f.Use(make.Main).At((0.1325, 0.84, 0), () => f.Letters(make.Maker, 0.12, centred: true), yaw: 90);
        Bumper(f, make, 0.16);
        f.BothSides(side =>
        {
            f.Use(Chrome).Front(0.04, 0.105, 0.015, (0.68, 0.10), (1.16, 0.10), (1.16, 0.42), (0.68, 0.42));
            // The middle of the chrome frame: 0.26 lies halfway between 0.10 and 0.42, and 0.92
            // between 0.68 and 1.16.
            Lamps(f, side, (0.105, 0.26, 0.92));
        });
    }

    /// <summary>Two round lamps side by side, and the indicator above them.</summary>
    public static void Lamps(Form f, int side, Point middle)
    {
        foreach (double z in new[] { -0.112, 0.112 })
            f.RoundLens(LampKind.Head, (middle.X, middle.Y - 0.02, middle.Z + z), 0.088);
        // Mirroring places the lamp but does not choose its kind, so the sign of side does:
        // positive is right.
        f.Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (middle.X, middle.Y + 0.115, middle.Z), 0.34, 0.05);
    }

    /// <summary>A chrome beam from side to side, whose face lies at x.</summary>
    public static void Bumper(Form f, RoadTruck.Make make, double x)
    {
        f.Use(Chrome).Top(-0.54, -0.04, 0.05, (x - 0.62, -1.25), (x - 0.18, -1.25), (x, -1.08), (x, 1.08), (x - 0.18, 1.25),
            (x - 0.62, 1.25));
        f.Use(BrennarWhite).Box((x - 0.01, -0.40, -0.27), (x + 0.010, -0.29, 0.27), 0.003);
        // The letters start at -0.382 and are 0.075 high, so their middle is at the plate's,
        // -0.345. They stand 0.0015 ahead of it.
        f.Use(OstrinBlack).At((x + 0.0115, -0.382, 0), () => f.Letters(make.NumberPlate, 0.075, slant: 0, centred: true), yaw: 90);
        f.BothSides(() => f.Use(Plastic).Cylinder((x - 0.02, -0.345, 0.78), (x + 0.012, -0.345, 0.78), 0.10, 20, 0.006)
            .RoundLens(LampKind.Head, (x + 0.010, -0.345, 0.78), 0.075));
    }
}
