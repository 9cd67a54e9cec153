/*
 * Draws a lorry cab and returns it as a part of the chassis. CabParts.Begin makes the part, and
 * all that follows adds shapes to its one Form: Shell the sides, windows and roof, Face the nose,
 * bumper and lamps, and CabParts what is not special to this cab. Colours, maker and number plate
 * come from the Make. Use sets the finish for the shapes after it, so moving a shape can change
 * its colour.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>An old cab with round shoulders: small parted panes, a white nose band and lamps like eyes.</summary>
internal static class MarnockCab
{
    /// <summary>
    /// Back is the x of the rear wall, the others are heights. The roof cap starts 0.08 below Eaves
    /// and so covers the upper edge of the windows.
    /// </summary>
    private const double Back = -1.70, Eaves = 1.98, Roof = 2.19;

    /// <summary>Adds part Cab with its driver to the chassis.</summary>
    public static Part Add(Model model, Part chassis, RoadTruck.Make make)
    {
        Part cab = CabParts.Begin(model, chassis);
        Form f = cab.Form;
        CabParts.Inside(f, Back);
        Shell(f, make);
        CabParts.BackWall(f, make.Main, Back);
        Face(f, make);
        CabParts.Steps(f, make.Main);
        CabParts.Wipers(f, 0.06);
        f.BothSides(() => f.Mirror((-0.10, 1.30, 1.22), (0.10, 1.62, 1.44), 0.18, 0.30));
        f.Beacon((-0.95, Roof - 0.01, 0));
        return cab;
    }

    private static void Shell(Form f, RoadTruck.Make make)
    {
        f.BothSides(() =>
        {
            f.Use(make.Main).Side(1.12, 1.24, 0.05, (Back, 0.24), (-0.76, 0.24), (-0.62, 0.04), (-0.04, 0.04), (0.02, 0.40), (0.02, 1.14),
                (Back, 1.14));
            // Closes the corner behind the side window. It reaches to -1.30, while the window
            // frame starts at -1.36, so the two overlap without a gap.
            f.Use(make.Main).Side(1.12, 1.235, 0.05, (Back, 1.12), (-1.30, 1.12), (-1.30, Eaves), (Back, Eaves));
            // Lies 2.5 mm outside the wall at 1.24. It has the same heights, 0.80 to 0.92, as the
            // band in Face, so that one stripe runs round the cab; change both together.
            f.Use(make.Second).Face(1.2425, false, (Back + 0.03, 0.80), (-0.01, 0.80), (-0.01, 0.92), (Back + 0.03, 0.92));
            CabParts.Door(f, -1.27, 0.28);
        });
        Cab.Greenhouse(f, -1.24, 1.24, 1.18, -1.24, make.Main, (-1.36, 1.10), (0.00, 1.10), (-0.22, Eaves), (-1.36, Eaves));
        f.Use(make.Main).Tube(0.022, 0, (0.012, 1.12, 0), (-0.195, Eaves - 0.02, 0));
        f.Use(make.Second).Side(-1.216, 1.216, 0.06, (Back - 0.02, Eaves - 0.08), (-0.08, Eaves - 0.08), (-0.16, 2.08), (-0.50, Roof),
            (Back - 0.02, Roof));
    }

    private static void Face(Form f, RoadTruck.Make make)
    {
        f.Use(make.Main).Top(0.0, 1.13, 0.09, (-0.22, -1.22), (-0.04, -1.20), (0.09, -0.96), (0.15, -0.45), (0.15, 0.45), (0.09, 0.96),
            (-0.04, 1.20), (-0.22, 1.22));
        // The outline of the nose above, about 6 mm larger, so the band lies over the paint. The
        // maker's name stands another 2.5 mm in front of it, at 0.1595.
        f.Use(make.Second).Top(0.80, 0.92, 0.012, (-0.20, -1.226), (-0.036, -1.206), (0.096, -0.964), (0.157, -0.452), (0.157, 0.452),
            (0.096, 0.964), (-0.036, 1.206), (-0.20, 1.226));
        f.Use(make.Main).At((0.1595, 0.824, 0), () => f.Letters(make.Maker, 0.08, centred: true), yaw: 90);
        f.Use(Chrome).Front(0.12, 0.164, 0.02, Contour.Round(0.14, 4, (-0.44, 0.14), (0.44, 0.14), (0.44, 0.64), (-0.44, 0.64)));
        f.At((0.1655, 0.39, 0), () => f.Grille(0.70, 0.38, 5, Chrome, CabGrey), yaw: 90);
        // A bumper of bent steel stands clear of the nose
        f.Use(make.Second).Top(-0.46, -0.22, 0.012, (-0.40, -1.25), (0.02, -1.25), (0.20, -1.06), (0.24, 0), (0.20, 1.06), (0.02, 1.25),
            (-0.40, 1.25), (-0.40, 1.20), (0.0, 1.19), (0.15, 1.02), (0.19, 0), (0.15, -1.02), (0.0, -1.19), (-0.40, -1.20));
        // Arms that end inside the bumper's steel and carry it.
        f.Use(ChassisGrey).Box((-0.5, -0.44, -0.52), (0.20, -0.24, -0.40), 0.012).Box((-0.5, -0.44, 0.40), (0.20, -0.24, 0.52), 0.012)
            .Box((-0.44, -0.50, -1.16), (-0.36, 0.06, 1.16), 0.02);
        f.Use(BrennarWhite).Box((0.22, -0.40, -0.27), (0.250, -0.29, 0.27), 0.003);
        f.Use(OstrinBlack).At((0.2515, -0.382, 0), () => f.Letters(make.NumberPlate, 0.075, slant: 0, centred: true), yaw: 90);
        f.BothSides(side => f.At((0.108, 0.33, 0.80), () =>
        {
            f.Use(Chrome).Cylinder((-0.05, 0, 0), (0.03, 0, 0), 0.155, 26, 0.012);
            // The shapes are mirrored, but the two indicators are different lamps, so the side
            // picks the kind.
            f.RoundLens(LampKind.Head, (0.028, 0, 0), 0.128, depth: 0.03)
                .RoundLens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (-0.045, 0.01, 0.25), 0.05, yaw: -30, depth: 0.05);
        }, yaw: -10));
    }
}
