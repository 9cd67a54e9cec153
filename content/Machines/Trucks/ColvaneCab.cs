/*
 * Draws one maker's upright cab into the form of a new part, for a day cab or one with a bunk. Add
 * begins the part, then draws the inside, shell, rear, face, steps and outfit into that one form
 * and returns the part. The hasBunk flag decides the depth, what closes the back and how high the
 * beacons stand. In all coordinates x falls towards the rear, y rises and z runs across.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Colvane's upright cab: dark roof and posts over a light body, a grille of standing bars between lamps that sit one above the other.
/// </summary>
internal static class ColvaneCab
{
    private const double Day = -1.70, Night = -2.05, Eaves = 2.12;

    /// <summary>Adds part Cab with its driver to the chassis.</summary>
    /// <param name="hasBunk">Deeper, with a high roof over the bunk.</param>
    public static Part Add(Model model, Part chassis, RoadTruck.Make make, bool hasBunk = false)
    {
        Part cab = CabParts.Begin(model, chassis);
        Form f = cab.Form;
        // A bunk moves the back from -1.70 to -2.05, so the cab is 0.35 deeper. Inside and Shell
        // must get the same value, or lining and skin end at different places.
        double back = hasBunk ? Night : Day;
        CabParts.Inside(f, back);
        Shell(f, make, back);
        // HighRoof draws its own rear wall around Night, so BackWall serves the day cab alone.
        if (hasBunk) HighRoof(f, make);
        else CabParts.BackWall(f, make.Main, back);
        Face(f, make);
        CabParts.Steps(f, make.Second);
        Outfit(f, make);
        // These heights follow the roofs drawn below: the flat slab ends at 2.27, the high roof at
        // 2.84, where 2.83 sinks the beacon's foot by 0.01. Change them together.
        double roof = hasBunk ? 2.83 : 2.27;
        f.Beacon((-1.45, roof, 0.82));
        f.Beacon((-1.45, roof, -0.82));
        return cab;
    }

    private static void Shell(Form f, RoadTruck.Make make, double back)
    {
        f.BothSides(() =>
        {
            f.Use(make.Main).Side(1.13, 1.24, 0.035, (back, 0.30), (-1.84, 0.30), (-1.78, 0.22), (-0.76, 0.22), (-0.62, 0.04),
                (-0.02, 0.04),
                (0.03, 0.40), (0.03, 1.12), (back, 1.12));
            f.Use(make.Main).Side(1.13, 1.235, 0.03, (back, 1.10), (-1.30, 1.10), (-1.30, Eaves), (back, Eaves));
            f.Use(make.Second).Box((back + 0.04, 0.34, 1.232), (-0.72, 0.46, 1.256), 0.006);
            CabParts.Door(f, -1.27, 0.28);
        });
        Cab.Greenhouse(f, -1.231, 1.231, 1.10, -1.22, make.Second, (-1.36, 1.06), (0.02, 1.06), (-0.10, Eaves), (-1.36, Eaves));
        // The slab starts 0.04 under Eaves and so laps over the side panels. It is drawn for both
        // cabs; the high roof starts at 2.20, inside it.
        f.Use(make.Second).Side(-1.21, 1.21, 0.05, (back - 0.02, Eaves - 0.04), (-0.04, Eaves - 0.04), (-0.08, 2.20), (-0.20, 2.27),
            (back - 0.02, 2.27));
    }

    /// <summary>Broad in front and light, with the type on its sides.</summary>
    private static void HighRoof(Form f, RoadTruck.Make make)
    {
        f.Use(make.Main).Box((Night - 0.03, 0.34, -1.20), (Night + 0.05, Eaves, 1.20), 0.03);
        f.Use(make.Main).Side(-1.15, 1.15, 0.10, (Night, 2.20), (-0.26, 2.20), (-0.34, 2.46), (-0.72, 2.78), (-1.10, 2.84), (Night, 2.84));
        f.Use(make.Second).At((-1.28, 2.42, 1.153), () => f.Letters(make.Type, 0.20, centred: true))
            .At((-1.28, 2.42, -1.153), () => f.Letters(make.Type, 0.20, centred: true), yaw: 180);
        f.Use(Exhaust).Cylinder((-2.24, 0.36, 0.86), (-2.24, 2.3, 0.86), 0.085, 16, 0.01)
            .ExhaustPipe(0.065, 0.08, (-2.24, 2.26, 0.86), (-2.24, 2.62, 0.86), (-2.36, 2.70, 0.86));
        // Both brackets reach forward to -2.06, past the wall's rear face at -2.08, so the pipe at
        // -2.24 hangs on the cab.
        f.Use(CabGrey).Box((-2.30, 0.30, 0.70), (-2.06, 0.42, 0.96), 0.02).Box((-2.30, 1.9, 0.78), (-2.06, 1.95, 0.94), 0.01);
    }

    private static void Face(Form f, RoadTruck.Make make)
    {
        f.Use(make.Main).Top(0.02, 1.09, 0.045, (-0.16, -1.23), (-0.01, -1.225), (0.08, -1.04), (0.125, -0.55), (0.125, 0.55), (0.08, 1.04),
            (-0.01, 1.225), (-0.16, 1.23));
        f.Use(make.Second).Front(0.10, 0.140, 0.012, (-0.60, 0.08), (0.60, 0.08), (0.60, 1.0), (-0.60, 1.0));
        // The pitch stands the grille on end: 0.70 runs upwards, from 0.11 to 0.81, and 1.12 runs
        // across. Both fit the mask and leave room for the name at 0.865.
        f.At((0.141, 0.46, 0), () => f.Grille(0.70, 1.12, 11, make.Second, CabGrey), pitch: 90, yaw: 90);
        f.Use(make.Main).At((0.1425, 0.865, 0), () => f.Letters(make.Maker, 0.105, centred: true), yaw: 90);
        DayCab.Bumper(f, make, make.Second);
        // Positions inside are relative to the lamp unit, so the lenses stand at 0.59, 0.38 and
        // 0.21. Left and right indicators are different kinds, so the sign of side picks one.
        f.BothSides(side => f.At((0.088, 0.42, 0.84), () =>
        {
            f.Use(OstrinBlack).Front(-0.03, 0.030, 0.012, (-0.13, -0.30), (0.13, -0.30), (0.13, 0.30), (-0.13, 0.30));
            f.Lens(LampKind.Head, (0.030, 0.17, 0), 0.20, 0.18).Lens(LampKind.Head, (0.030, -0.04, 0), 0.20, 0.18)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (0.030, -0.21, 0), 0.20, 0.09);
        }, yaw: -6));
    }

    /// <summary>The visor is a box in the body's colour with lamps at its corners.</summary>
    private static void Outfit(Form f, RoadTruck.Make make)
    {
        f.Use(make.Main).Side(-1.10, 1.10, 0.02, (-0.06, 2.10), (0.16, 2.03), (0.18, 2.09), (-0.02, 2.20));
        f.Use(IndicatorLamp).BothSides(() => f.Box((0.165, 2.045, 0.94), (0.184, 2.075, 1.04), 0.003));
        CabParts.Wipers(f, 0.06);
        CabParts.Mirrors(f, make.Second, 0.02);
    }
}
