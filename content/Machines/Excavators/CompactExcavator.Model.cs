/*
 * Shapes a small tracked excavator from fixed measures in metres, with x forward, y up and z to
 * the right. BuildModel adds the tracks, hangs the blade and the house on them, and passes each
 * part's Form to a helper that draws into it; SmallArm then adds boom, stick, bucket and their
 * rams. Solids to collide with and named spots follow, and AddExtras comes last. A derived class
 * supplies the Design, from which the helpers take names and paints. The rigging half of the class
 * finds parts by name, so BladeArms and Belly must be spelt alike in both.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Small tracked excavators with a cab for a grown driver and a blade in front: 5 t, 2.0 wide, roof at 2.55, reach 6.
/// Parts as those of other excavators: Tracks > House > Boom > Stick > Bucket; and Tracks > BladeArms, which lift the blade about z.
/// </summary>
internal abstract partial class CompactExcavator : TrackedExcavator
{
    private const double Half = 0.95, TailRadius = 1.14;

    public override Bounds Footprint => OnGround(0.98, -1.2, 2.6, 2.95);

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} {make.Type}", coarse);
        Part tracks = model.Add("Tracks");
        Undercarriage(tracks.Form, make);
        // The scale takes 2.70 between the tracks and shoes of 0.68 down to 0.58 * 3.38 = 1.96
        // over both shoes, which fits the 0.98 to each side in Footprint.
        model.AddTracks(tracks, 2.70, new TrackSize(4.36, 1.07, 0.68, 42), make.Dark, scale: 0.58);
        Part blade = model.Add("BladeArms", tracks, (0.62, 0.34, 0));
        Blade(blade.Form, make);
        // Carried at 20 degrees, the edge at (1.12, -0.345) from the hinge comes to 0.34 + 0.38 -
        // 0.32 = 0.40 above the ground; at 0 degrees it is at -0.005, level with the ground.
        blade.Lift = CarriedBlade;

        Part house = model.Add("House", tracks, (0, 0.66, 0));
        Deck(house.Form, make);
        EngineHouse(house.Form, make);
        RightSide(house.Form, make);
        CabSide(house.Form, make);
        model.AddDriver(house, (0.08, 0.20, -0.46));
        // The arm uses the big machines' shapes at 0.43, and their stick at 0.45. Deck repeats the
        // foot, the 0.43 and the ram's 0.94 and -0.50 to place its pins, so change them in both
        // places.
        new SmallArm(make, 0.43, 0.45, 0.66).Add(model, house, (0.98, 0.36, 0.24), (0.94, -0.50, 1.5), 38, -112, -40);

        // What a bucket leaves is crumbs that give way to the steel between the tracks; everything else meets that, too.
        model.Add("Belly", tracks).Form.Solid((-1.05, 0.24, -0.98), (1.05, 0.5, 0.98));
        tracks.Form.BothSides(() => tracks.Form.Solid((-0.6, 0.28, 0.5), (0.6, 0.6, 0.98)));
        tracks.Form.Solid((-1.05, 0.5, -0.98), (1.05, 0.6, 0.98)).Spot("Weight", (0, 0.3, 0)).Spot("View", (0.25, 0.9, 0));
        // The house stands 0.66 up, so its lower solid starts at 0.70, clear of the tracks' solid
        // that ends at 0.6, and can turn above it without touching.
        house.Form.Spot("Weight", (-1, 0.35, 0)).Solid((-1.12, 0.04, -Half), (0.85, 0.95, Half))
            .Solid((-0.45, 0.1, -Half), (0.88, 1.9, 0.03));
        house.Form.Spot("WorkView", (1.75, 0.25, 0)).Spot("ArmView", (1.0, 0.7, 0))
            .Spot("SideView", (-0.6, 2.35, -1.7), towards: (3.5, -0.5, 0));
        // Last, because an override may look up parts such as House by name, and they must be
        // there by then.
        AddExtras(model);
        return model;
    }

    private static void Undercarriage(Form f, Make make)
    {
        f.Use(make.Dark).Box((-0.42, 0.24, -0.62), (0.50, 0.46, 0.62), 0.03).Top(0.44, 0.58, 0.03, Contour.Arc(0, 0, 0.46, 0, 345, 15));
        f.Use(BareSteel).Cylinder((0, 0.57, 0), (0, 0.67, 0), 0.40, 32);
        f.Use(make.Dark)
            .BothSides(() => f.Side(0.24, 0.30, 0.01, Contour.Round(0.05, 2, (0.46, 0.26), (0.70, 0.26), (0.70, 0.42), (0.46, 0.44))));
    }

    /// <summary>Hinged behind the idlers; its edge touches the ground at rest.</summary>
    private static void Blade(Form f, Make make)
    {
        f.Use(make.Main)
            .BothSides(() => f.Side(0.17, 0.23, 0.01,
                Contour.Round(0.05, 3, (-0.06, -0.05), (0.10, -0.07), (0.98, -0.20), (0.98, 0.02), (0.12, 0.07), (-0.06, 0.05))));
        f.Use(BareSteel).BothSides(() => f.Cylinder((0, 0, 0.14), (0, 0, 0.31), 0.03, 12));
        Flat[] curve = [(1.10, -0.33), (1.01, -0.22), (0.99, -0.08), (1.03, 0.06), (1.10, 0.12)];
        f.Soiled(0.4).Use(make.Main).Side(-0.97, 0.97, 0.006, Contour.Sheet(0.03, curve));
        // The dirt set above holds for whatever is drawn after it, so it goes back to 0 here and
        // the beam behind the blade stays clean.
        f.Use(BareSteel).Side(-0.99, 0.99, 0.005, Contour.Sheet(0.025, (1.125, -0.345), (1.03, -0.235))).Soiled(0);
        f.Use(make.Main).Box((0.92, -0.12, -0.70), (1.0, 0.0, 0.70), 0.012);
        f.BothSides(() => f.Side(0.955, 0.98, 0.006, (0.97, -0.24), (1.12, -0.33), (1.11, 0.13), (0.97, 0.03)));
        f.Solid((0.95, -0.32, -0.98), (1.12, 0.12, 0.98)).Area("Edge", (1.12, -0.345, -0.97), (1.12, -0.345, 0.97));
    }

    private static Flat[] Round(double radius)
    {
        // The angle at which the circle reaches the flat sides: for 1.14 it is asin(0.95 / 1.14) =
        // 56.4 degrees, so the arc runs from 123.6 to 236.4 and meets z = 0.95 at x = -0.63. A
        // radius below Half gives NaN, and one below 1.04 would start the arc in front of the
        // corner at -0.42.
        double angle = Math.Asin(Half / radius) * 180 / Math.PI;
        return [(-0.42, Half), .. Contour.Arc(0, 0, radius, 180 - angle, 180 + angle, 14), (-0.42, -Half)];
    }

    private static void Deck(Form f, Make make)
    {
        f.Use(make.Dark).Top(0.0, 0.12, 0.02, (0.72, -Half), (0.90, -0.80), (0.90, 0.80), (0.72, Half), (-0.5, Half), (-0.9, 0.6),
            (-0.9, -0.6), (-0.5, -Half));
        // The bracket that carries the boom
        f.Use(make.Dark)
            .Side(0.08, 0.13, 0.01, Contour.Round(0.05, 2, (0.5, 0.1), (1.42, 0.02), (1.46, 0.16), (1.08, 0.48), (0.90, 0.48), (0.5, 0.32)))
            .Side(0.35, 0.40, 0.01,
                Contour.Round(0.05, 2, (0.5, 0.1), (1.42, 0.02), (1.46, 0.16), (1.08, 0.48), (0.90, 0.48), (0.5, 0.32)));
        f.Use(BareSteel).Cylinder((0.98, 0.36, 0.06), (0.98, 0.36, 0.42), 0.04, 14)
            .Cylinder((0.98 + 0.94 * 0.43, 0.36 - 0.50 * 0.43, 0.07), (0.98 + 0.94 * 0.43, 0.36 - 0.50 * 0.43, 0.41), 0.035, 12);
        f.Use(CounterGrey).Top(0.06, 0.52, 0.06, Round(TailRadius));
        f.Use(make.Main).At((0, 0.20, 0), () => f.LettersRound(make.Maker, 0.17, TailRadius + 0.005), yaw: -90);
        f.BothSides(() => f.At((-0.868, 0.14, 0.759), () => f.HazardStripes(0.07, 0.30), yaw: -49)
            .Lens(LampKind.Tail, (-0.99, 0.60, 0.56), 0.12, 0.06, yaw: 180 - 28));
    }

    /// <summary>The round bonnet over the counterweight, with its louvres.</summary>
    private static void EngineHouse(Form f, Make make)
    {
        f.Use(make.Main).Top(0.50, 0.94, 0.07, Round(TailRadius - 0.02))
            .Top(0.92, 1.02, 0.05, Contour.Shrink(0.12, Round(TailRadius - 0.02)));
        f.Use(make.Dark).At((-TailRadius + 0.005, 0.73, 0), () => f.Grille(0.72, 0.26, 7, make.Dark, make.Dark), yaw: -90);
        f.ExhaustPipe(0.035, 0.06, (-0.70, 0.96, 0.55), (-0.70, 1.26, 0.55), (-0.80, 1.32, 0.55));
        f.Use(make.Dark).Cylinder((-0.70, 1.0, 0.55), (-0.70, 1.14, 0.55), 0.055, 14);
    }

    /// <summary>Right of the boom: tanks below a flat cover, a rail and the way up.</summary>
    private static void RightSide(Form f, Make make)
    {
        f.Use(make.Main).Side(0.46, Half, 0.05, (-0.46, 0.12), (0.70, 0.12), (0.78, 0.30), (0.62, 0.72), (-0.46, 0.94));
        f.Use(make.Dark).Box((-0.40, 0.16, Half - 0.012), (0.62, 0.19, Half + 0.004), 0)
            .Cylinder((0.10, 0.80, 0.72), (0.10, 0.90, 0.72), 0.05, 14);
        f.Use(Plastic).Box((0.38, 0.40, Half - 0.005), (0.48, 0.46, Half + 0.02), 0.006);
        f.Use(BrennarWhite).Face(Half + 0.002, false, (-0.42, 0.50), (0.60, 0.36), (0.60, 0.39), (-0.42, 0.53));
        f.Use(make.Dark).At((0.02, 0.56, Half + 0.003), () => f.Letters(make.Type, 0.16, centred: true), pitch: -7);
        f.Rail(0.36, (0.66, 0.98, 0.90), (0.10, 1.20, 0.90), (-0.42, 1.24, 0.90)).WorkLamp((0.74, 0.60, 0.80), 0.10);
        f.Mirror((0.62, 0.98, 0.92), (0.72, 1.22, 1.04), 0.15, 0.22);
    }

    private static void CabSide(Form f, Make make)
    {
        f.Use(make.Dark).Box((-0.47, 0.10, 0.015 - Half), (0.87, 0.175, 0.03), 0.02);
        Cab.Build(f, -Half, 0.02, 0.74, 0.10, KobbinCream, make.Main, (-0.46, 0.18), (0.74, 0.18), (0.86, 0.42), (0.86, 0.90), (0.66, 1.86),
            (-0.30, 1.86), (-0.46, 1.66));
        // The same point as for AddDriver in BuildModel; move both, or the driver no longer sits
        // in the seat.
        People.Seat(f, (0.08, 0.20, -0.46));
        f.Use(Plastic).Tube(0.008, 0, (0.88, 0.86, -0.06), (0.76, 1.42, -0.06)).Tube(0.007, 0, (-0.34, 1.9, -0.80), (-0.42, 2.4, -0.80));
        f.WorkLamp((0.70, 1.99, -0.80), 0.11).WorkLamp((0.70, 1.99, -0.14), 0.11).Beacon((-0.22, 1.93, -0.16));
        f.Mirror((0.78, 1.05, -0.97), (0.86, 1.30, -1.08), 0.15, 0.24);
        f.Use(make.Dark).Tube(0.012, 0.05, (0.20, 0.85, -Half - 0.01), (0.20, 0.85, -Half - 0.06), (0.20, 1.40, -Half - 0.06),
            (0.20, 1.40, -Half - 0.01));
        // The flag is true for faces on the left, which look towards -z, and false for those on
        // the right; 3 mm keep the stripe clear of the panel behind it.
        f.Use(make.Main).Face(-Half - 0.003, true, (-0.40, 0.62), (0.04, 0.57), (0.04, 0.60), (-0.40, 0.65));
    }
}
