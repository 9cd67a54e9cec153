/*
 * Builds a short cab whose front is supplied by the caller. Add begins the part, draws the shell,
 * lets the face delegate draw into the same form, then adds steps and outfit. DrovikFace and
 * OstrinFace fit that delegate, and both end their panel work with Bumper. A form keeps the paint
 * last given to Use, so moving a drawing call can change its colour.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The short cab of trucks that go home at night: 1.75 deep with a flat roof. Its origin is the hinge low in front, as that of a
/// <see cref="RoadTruck"/>'s cab; its floor lies 0.42 above. Each maker has a face of his own.
/// </summary>
internal static class DayCab
{
    /// <summary>
    /// Roof is the top of the roof slab. The beacons and the thin rod stand on it and follow a
    /// change; the work lamps at 2.26 do not.
    /// </summary>
    private const double Back = -1.70, Roof = 2.18;

    /// <summary>Adds part Cab with its driver to the chassis.</summary>
    /// <param name="face">Draws what lies below the windscreen.</param>
    public static Part Add(Model model, Part chassis, RoadTruck.Make make, Action<Form, RoadTruck.Make> face)
    {
        Part cab = CabParts.Begin(model, chassis);
        Shell(cab.Form, make);
        // The face must not be null. It draws in the cab's own coordinates, over the shell's
        // front.
        face(cab.Form, make);
        CabParts.Steps(cab.Form, make.Second);
        Outfit(cab.Form);
        return cab;
    }

    private static void Shell(Form f, RoadTruck.Make make)
    {
        Finish paint = make.Main;
        CabParts.Inside(f, Back);
        f.Use(paint).BothSides(() =>
        {
            f.Side(1.13, 1.24, 0.035, (Back, 0.24), (-0.76, 0.24), (-0.62, 0.04), (-0.02, 0.04), (0.04, 0.40), (0.03, 1.16), (Back, 1.16));
            // Starts at 1.14, 0.02 below the top of the lower side, so that no gap shows between
            // the two.
            f.Side(1.13, 1.235, 0.03, (Back, 1.14), (-1.30, 1.14), (-1.30, 2.06), (Back, 2.06));
            // Thin tubes centred 0.003 outside the skin at 1.24 show the door's edges without
            // cutting the panel.
            f.Use(Plastic).Tube(0.006, 0, (-1.27, 0.28, 1.243), (-1.27, 2.0, 1.243))
                .Tube(0.006, 0, (-0.10, 0.10, 1.243), (-0.10, 1.10, 1.243));
            f.Box((-1.19, 0.98, 1.23), (-1.01, 1.03, 1.262), 0.008);
            // The stripe lies 0.0025 outside the skin; in the same plane the two would flicker.
            f.Use(make.Second).Face(1.2425, false, (Back + 0.02, 0.62), (0.02, 0.62), (0.02, 0.70), (Back + 0.02, 0.70));
        });
        CabParts.BackWall(f, paint, Back);
        Cab.Greenhouse(f, -1.24, 1.24, 1.14, -1.24, paint, (-1.36, 1.10), (0.00, 1.10), (-0.20, 2.08), (-1.36, 2.08));
        f.Use(paint).Side(-1.20, 1.20, 0.05, (Back - 0.02, 2.02), (-0.14, 2.02), (-0.20, 2.12), (-0.46, Roof), (Back - 0.02, Roof));
    }

    /// <summary>Visor, wipers, mirrors, work lamps and beacons.</summary>
    private static void Outfit(Form f)
    {
        CabParts.Visor(f, 0.24);
        CabParts.Wipers(f, 0.06);
        CabParts.Mirrors(f, Plastic, 0);
        // Turned by 180 degrees, these lamps shine to the rear from just behind the back wall.
        f.BothSides(() => f.WorkLamp((Back - 0.04, 2.26, 0.55), 0.13, yaw: 180));
        f.Beacon((-0.62, Roof, 0.86));
        f.Beacon((-0.62, Roof, -0.86));
        f.Use(Plastic).Tube(0.008, 0, (-1.2, Roof, -0.6), (-1.36, 2.86, -0.6));
    }

    /// <summary>Two slots above a broad black mask, lamps in the bumper.</summary>
    public static void DrovikFace(Form f, RoadTruck.Make make)
    {
        Finish paint = make.Main;
        f.Use(paint).Side(-1.22, 1.22, 0.06, (-0.08, 0.02), (0.06, 0.02), (0.10, 0.40), (0.06, 1.14), (-0.10, 1.16));
        f.Use(Plastic)
            .At((0.098, 0.44, 0), () => f.Front(-0.02, 0.012, 0.012, (-1.04, -0.26), (1.04, -0.26), (1.10, 0.20), (-1.10, 0.20)), pitch: 2);
        // Each slot is 0.15 high around its centre: 0.205 to 0.355 and 0.385 to 0.535. Both stay
        // inside the mask, which spans about 0.18 to 0.64, and lie just before its surface.
        foreach (double y in new[] { 0.28, 0.46 }) f.At((0.114, y, 0), () => f.Grille(1.84, 0.15, 3, Plastic, CabGrey), yaw: 90);
        f.Use(Chrome).At((0.108, 0.80, 0), () => f.Letters(make.Maker, 0.14, centred: true), yaw: 90);
        f.Use(make.Second).Front(0.085, 0.10, 0.004, (-1.16, 0.70), (1.16, 0.70), (1.16, 0.735), (-1.16, 0.735));
        Bumper(f, make, Plastic);
        // The lamps sit at -0.24, within the bumper's height of -0.56 to -0.02, and are turned to
        // follow its swept corners.
        f.BothSides(side =>
        {
            f.Use(OstrinBlack).At((0.10, -0.24, 0.84),
                () => f.Front(-0.02, 0.022, 0.012, (-0.28, -0.10), (0.26, -0.10), (0.26, 0.10), (-0.28, 0.10)), yaw: -12);
            f.Lens(LampKind.Head, (0.135, -0.24, 0.74), 0.22, 0.14, yaw: -12);
            f.Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (0.092, -0.24, 0.98), 0.13, 0.14, yaw: -16);
        });
    }

    /// <summary>A tall black shield between upright lamps.</summary>
    public static void OstrinFace(Form f, RoadTruck.Make make)
    {
        Finish paint = make.Main, dark = make.Second;
        f.Use(paint).Side(-1.22, 1.22, 0.05, (-0.08, 0.02), (0.04, 0.02), (0.10, 0.44), (0.07, 1.14), (-0.10, 1.16));
        // The outline is relative to 0.52, so the shield runs from about 0.06 to 0.98 less 0.04,
        // that is 0.94, and widens from 1.04 at its foot to 1.48 at its top.
        f.Use(dark)
            .At((0.10, 0.52, 0), () => f.Front(-0.02, 0.016, 0.014, (-0.52, -0.46), (0.52, -0.46), (0.74, 0.42), (-0.74, 0.42)), pitch: 2);
        f.At((0.118, 0.32, 0), () => f.Grille(0.98, 0.44, 7, dark, CabGrey), yaw: 90);
        f.Use(BrennarWhite).At((0.122, 0.74, 0), () => f.Letters(make.Maker, 0.13, centred: true), yaw: 90);
        Bumper(f, make, dark);
        f.BothSides(side =>
        {
            f.Use(OstrinBlack).At((0.105, 0.24, 0.94),
                () => f.Front(-0.02, 0.022, 0.015, (-0.13, -0.17), (0.16, -0.17), (0.18, 0.19), (-0.17, 0.19)), yaw: -8);
            f.Lens(LampKind.Head, (0.13, 0.18, 0.94), 0.22, 0.17, yaw: -8);
            f.Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (0.13, 0.35, 0.94), 0.24, 0.08, yaw: -8);
            f.RoundLens(LampKind.Head, (0.10, -0.26, 0.80), 0.07, yaw: -8);
        });
    }

    /// <summary>
    /// ColvaneCab's face uses this too, so a new shape alters all three faces. The parameter dark
    /// paints the broad lower part; the band above it keeps the main paint and stands 0.01 further
    /// out, at 0.15 against 0.14.
    /// </summary>
    public static void Bumper(Form f, RoadTruck.Make make, Finish dark)
    {
        f.Use(dark).Top(-0.56, -0.02, 0.05, (-0.52, -1.25), (-0.10, -1.25), (0.10, -1.06), (0.14, -0.6), (0.14, 0.6), (0.10, 1.06),
            (-0.10, 1.25), (-0.52, 1.25))
            .Side(-1.0, 1.0, 0.02, (-0.5, -0.60), (0.02, -0.60), (0.10, -0.52), (-0.5, -0.52));
        f.Use(make.Main).Top(-0.10, 0.04, 0.03, (-0.10, -1.24), (0.11, -1.05), (0.15, -0.6), (0.15, 0.6), (0.11, 1.05), (-0.10, 1.24));
        f.Use(BrennarWhite).Box((0.13, -0.48, -0.27), (0.146, -0.37, 0.27), 0.003);
        // Letters stand on their base line: 0.08 high from -0.462, they end at -0.382 and so sit
        // in the middle of the plate, 0.002 before its surface.
        f.Use(OstrinBlack).At((0.148, -0.462, 0), () => f.Letters(make.NumberPlate, 0.08, slant: 0, centred: true), yaw: 90);
    }
}
