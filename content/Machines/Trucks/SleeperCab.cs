using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// The deep cab of tractors that stay out overnight: 2.05 from its front to its back, with a bunk. Makers differ in face and roof.
/// </summary>
internal static class SleeperCab
{
    private const double Back = -2.05;

    /// <param name="Shape">As seen from its right, from its lower rear corner on.</param>
    /// <param name="Lamps">Height of the work lamps above the windscreen, and how far behind the front they are; none at height 0.</param>
    /// <param name="Letters">Where the maker's name stands on its sides.</param>
    /// <param name="Edge">How round it is.</param>
    public sealed record Roof(Flat[] Shape, Flat Lamps, Flat Letters, double Edge = 0.12)
    {
        public static readonly Roof
            High = new([(-2.06, 1.98), (-0.20, 2.02), (-0.24, 2.22), (-0.62, 2.62), (-1.20, 2.74), (-2.06, 2.74)], (-0.52, 2.54),
                (-1.34, 2.26)),
            Low = new([(-2.06, 1.98), (-0.14, 2.02), (-0.20, 2.16), (-0.52, 2.32), (-2.06, 2.36)], default, (-1.70, 1.40), Edge: 0.05),
            Giant = new([(-2.06, 1.98), (-0.10, 2.02), (-0.12, 2.34), (-0.34, 2.74), (-0.80, 2.90), (-2.06, 2.90)], (-0.20, 2.56),
                (-1.30, 2.36));

        public double Top => Shape.Max(static p => p.Y);
    }

    /// <summary>Adds part Cab with its driver to the chassis.</summary>
    /// <param name="face">Draws what lies below the windscreen.</param>
    public static Part Add(Model model, Part chassis, RoadTruck.Make make, Roof roof, Action<Form, RoadTruck.Make> face)
    {
        Part cab = CabParts.Begin(model, chassis);
        Shell(cab.Form, make, roof);
        face(cab.Form, make);
        CabParts.Steps(cab.Form, Plastic);
        Outfit(cab.Form, roof);
        return cab;
    }

    private static void Shell(Form f, RoadTruck.Make make, Roof roof)
    {
        Finish paint = make.Main;
        CabParts.Inside(f, Back);
        f.Use(paint).BothSides(() =>
        {
            // Door, wheel arch, and the wall of the bunk
            f.Side(1.13, 1.24, 0.035, (Back, 0.34), (-1.92, 0.34), (-1.78, 0.22), (-0.74, 0.22), (-0.62, 0.04), (-0.02, 0.04),
                (0.04, 0.40), (0.03, 1.16), (Back, 1.16));
            f.Side(1.13, 1.235, 0.03, (Back, 1.14), (-1.26, 1.14), (-1.26, 2.02), (Back, 2.02));
            f.Use(Plastic).Tube(0.006, 0, (-1.24, 0.26, 1.243), (-1.24, 1.98, 1.243))
                .Tube(0.006, 0, (-0.10, 0.10, 1.243), (-0.10, 1.10, 1.243))
                .Box((-1.16, 0.98, 1.23), (-0.98, 1.03, 1.262), 0.008);
        });
        f.Use(paint).Box((Back - 0.03, 0.34, -1.20), (Back + 0.05, 2.05, 1.20), 0.03);
        Cab.Greenhouse(f, -1.24, 1.24, 1.14, -1.30, paint, (-1.34, 1.10), (0.00, 1.10), (-0.26, 2.10), (-1.34, 2.10));
        f.Use(paint).Side(-1.20, 1.20, roof.Edge, roof.Shape);
        bool isOnRoof = roof.Letters.Y > 2;
        double high = isOnRoof ? 0.17 : 0.12, z = isOnRoof ? 1.203 : 1.238;
        f.Use(make.Second).At((roof.Letters.X, roof.Letters.Y, z), () => f.Letters(make.Maker, high, centred: true))
            .At((roof.Letters.X, roof.Letters.Y, -z), () => f.Letters(make.Maker, high, centred: true), yaw: 180);
    }

    /// <summary>Visor, mirrors, wipers, lamps, exhaust and air intake.</summary>
    private static void Outfit(Form f, Roof roof)
    {
        CabParts.Visor(f, 0.30);
        CabParts.Wipers(f, 0.06);
        CabParts.Mirrors(f, Plastic, 0.02);
        if (roof.Lamps.Y > 0)
            f.BothSides(() =>
                f.RoundLens(LampKind.Work, (roof.Lamps.X, roof.Lamps.Y, 0.46), 0.075, pitch: 30)
                    .RoundLens(LampKind.Work, (roof.Lamps.X, roof.Lamps.Y, 0.78), 0.075, pitch: 30));
        f.Beacon((-1.55, roof.Top - 0.01, 0.70));
        f.Beacon((-1.55, roof.Top - 0.01, -0.70));
        f.Use(Exhaust).Cylinder((-2.24, 0.36, 0.86), (-2.24, 2.5, 0.86), 0.075, 16, 0.01)
            .ExhaustPipe(0.06, 0.08, (-2.24, 2.46, 0.86), (-2.24, 2.72, 0.86), (-2.36, 2.80, 0.86));
        f.Use(CabGrey).Box((-2.30, 0.30, 0.70), (-2.06, 0.42, 0.96), 0.02).Box((-2.30, 1.9, 0.78), (-2.06, 1.95, 0.94), 0.01);
        f.Use(Plastic).Box((-2.30, 0.60, -1.0), (-2.08, 2.40, -0.68), 0.05);
    }

    /// <summary>DROVIK's long-distance face: a black trapeze of three slots over a bumper in two colours.</summary>
    public static void DrovikFace(Form f, RoadTruck.Make make)
    {
        f.Use(make.Main).Side(-1.22, 1.22, 0.06, (-0.08, 0.02), (0.06, 0.02), (0.10, 0.40), (0.06, 1.14), (-0.10, 1.16));
        f.Use(Plastic)
            .At((0.098, 0.52, 0), () => f.Front(-0.02, 0.012, 0.012, (-0.86, -0.40), (0.86, -0.40), (0.98, 0.38), (-0.98, 0.38)), pitch: 3);
        foreach (double y in new[] { 0.24, 0.42, 0.60 })
            f.At((0.114, y, 0), () => f.Grille(1.62 + (y - 0.24) * 0.3, 0.145, 4, Plastic, CabGrey), yaw: 90, roll: 0);
        f.Use(Chrome).At((0.118, 0.76, 0), () => f.Letters(make.Maker, 0.115, centred: true), yaw: 90);
        DayCab.Bumper(f, make, Plastic);
        f.BothSides(side =>
        {
            f.Use(OstrinBlack).At((0.10, -0.24, 0.86),
                () => f.Front(-0.02, 0.022, 0.012, (-0.26, -0.09), (0.24, -0.09), (0.28, 0.09), (-0.26, 0.09)), yaw: -12);
            f.Lens(LampKind.Head, (0.133, -0.24, 0.76), 0.20, 0.13, yaw: -12)
                .Lens(side > 0 ? LampKind.IndicatorRight : LampKind.IndicatorLeft, (0.09, -0.24, 0.99), 0.13, 0.13, yaw: -16);
        });
    }
}
