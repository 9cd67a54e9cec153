/*
 * Builds the shape of a flat semitrailer from the maker and colours in Design; the measures are
 * constants, shared by all designs. BuildModel draws frame, floor and front wall into the chassis,
 * then adds coupling, wheels and legs as parts, marks solids and spots, and calls AddExtras once
 * everything is in place. x runs forward from the kingpin, so nearly the whole trailer has
 * negative x.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// Flat semitrailers for long goods: 13.6 long, 2.5 wide, deck at 1.4, 6 t empty. Parts: Chassis > LegLeft and LegRight, which slide down
/// before the trailer can be left; Coupling.
/// </summary>
internal abstract partial class DeckTrailer : MachineDefinition
{
    private const double Front = 1.3;
    private const double Rear = -12.2;
    private const double Deck = 1.42;
    private const double Half = 1.25;
    private const double Legs = -2.3;

    /// <summary>
    /// The rig walks this array by index and asks for Wheel*1, Wheel*2 and Wheel*3, so the entries
    /// and the wheels' numbers must stay in step.
    /// </summary>
    private static readonly double[] axles = [-7.6, -8.91, -10.22];

    public sealed record Make(string Maker, Finish Main, Finish Second);

    protected abstract Make Design { get; }

    public sealed override Model BuildModel(bool coarse)
    {
        Make make = Design;
        var model = new Model($"{make.Maker} flatbed", coarse);
        Part chassis = model.Add("Chassis");
        Frame(chassis.Form, make);
        Floor(chassis.Form, make);
        Wall(chassis.Form, make);
        Semitrailer.Axles(chassis.Form, axles, 0.50, 0.90, 1.0);
        // The height comes from the tractor's own plate, so trailer and tractor meet at the same
        // level.
        Semitrailer.Kingpin(model, chassis, RoadTractor.PlateHeight);
        Semitrailer.AddWheels(model, chassis, axles, 0.50, 0.385, 1.02, twin: false);
        AddLegs(model, chassis, make);
        // The lower box ends at x -3, behind the legs at -2.3, so that legs and tractor have room
        // under the deck.
        chassis.Form.Solid((Rear, 1.2, -Half), (Front, Deck, Half)).Solid((Rear + 0.3, 0.55, -1.2), (-3, 1.15, 1.2))
            .Solid((Front, Deck, -Half), (Front + 0.08, 2.7, Half));
        chassis.Form.Spot("Weight", (-5.2, 1, 0)).Spot("CargoArea", (Front - 0.12, Deck + 0.005, 0));
        AddExtras(model);
        return model;
    }

    private static void Frame(Form f, Make make)
    {
        f.Use(make.Main).BothSides(side =>
        {
            // The beam is 0.42 deep at the rear but only about 0.1 at the front, where the tractor
            // needs the space beneath it.
            f.Side(0.38, 0.50, 0.012, (Rear, 0.92), (-3.2, 0.92), (-2.0, 1.20), (Front, 1.235), (Front, Deck - 0.08), (Rear, Deck - 0.08));
            RoadTruck.RearLamps(f, Rear - 0.05, 0.86, 0.86, side);
            f.Use(Rubber).Side(0.84, 1.22, 0.004, Contour.Sheet(0.015, (Rear + 0.02, 0.28), (Rear + 0.03, 0.82)));
            f.Use(make.Second);
            foreach (double x in axles) f.Side(0.82, 1.24, 0.006, Contour.Sheet(0.022, Contour.Arc(x, 0.50, 0.60, 42, 138, 8)));
            f.Use(Aluminium).Side(1.18, 1.22, 0.01, (-6.8, 0.50), (-3.2, 0.50), (-3.2, 0.62), (-6.8, 0.62))
                .Side(1.18, 1.22, 0.01, (-6.8, 0.76), (-3.2, 0.76), (-3.2, 0.88), (-6.8, 0.88));
            foreach (double x in new[] { -6.6, -5.0, -3.4 }) f.Use(ChassisGrey).Box((x - 0.03, 0.48, 1.12), (x + 0.03, 1.30, 1.18), 0.008);
        });
        f.Use(ChassisGrey).Box((Rear - 0.05, 0.78, -1.24), (Rear + 0.05, 0.96, 1.24), 0.015)
            .Box((Rear, 0.92, -0.37), (Rear + 0.1, 1.3, 0.37), 0.02);
        // Fifteen cross members, from -11.7 to 0.9. Their tops stop at Deck - 0.05, the underside
        // of the planks.
        for (double x = Rear + 0.5; x < Front; x += 0.9) f.Box((x - 0.03, 1.26, -1.2), (x + 0.03, Deck - 0.05, 1.2), 0.008);
    }

    private static void Floor(Form f, Make make)
    {
        // A coarse model gets one board 2.4 wide; otherwise 14 of about 0.171, each drawn 0.004
        // short on both sides, which leaves gaps of 0.008.
        int planks = f.Coarse ? 1 : 14;
        double wide = 2 * (Half - 0.05) / planks;
        f.Use(WoodPale);
        for (int i = 0; i < planks; i++)
            f.Box((Rear + 0.06, Deck - 0.05, -Half + 0.05 + i * wide + 0.004), (Front, Deck, -Half + 0.05 + (i + 1) * wide - 0.004), 0.004);
        f.Use(make.Main).BothSides(side =>
        {
            f.Side(Half - 0.05, Half, 0.012, (Rear, Deck - 0.15), (Front + 0.06, Deck - 0.15), (Front + 0.06, Deck + 0.004),
                (Rear, Deck + 0.004));
            f.Use(BareSteel);
            // Counts backwards from x 0.8 and stops before -11.9, which gives 14 rings on each
            // side and keeps them off the rear beam.
            for (double x = Front - 0.5; x > Rear + 0.3; x -= 0.95)
                f.Lathe((x, Deck - 0.07, Half), (x, Deck - 0.07, Half + 0.016), 12, (0, 0.04), (0.016, 0.04), (0.016, 0.02), (0, 0.02));
            f.Use(IndicatorLamp);
            foreach (double x in new[] { -0.8, -3.6, -6.4, -9.2 }) f.Box((x, Deck - 0.13, Half), (x + 0.1, Deck - 0.09, Half + 0.012), 0);
        });
        f.Use(make.Main).Box((Rear - 0.04, Deck - 0.15, -Half), (Rear + 0.07, Deck + 0.004, Half), 0.012);
        f.Use(BrennarWhite).At((Rear - 0.044, Deck - 0.12, 0), () => f.Letters(make.Maker, 0.10, centred: true), yaw: -90);
    }

    private static void Wall(Form f, Make make)
    {
        f.Use(make.Main).Front(Front, Front + 0.06, 0.012, (-Half, Deck - 0.04), (Half, Deck - 0.04), (Half, 2.72), (-Half, 2.72));
        foreach (double z in new[] { -0.84, -0.28, 0.28, 0.84 })
            f.Box((Front + 0.05, Deck, z - 0.04), (Front + 0.10, 2.68, z + 0.04), 0.01);
        // Turned to the rear, so the name is read across the empty deck, and set 0.003 off the
        // wall to stay clear of its surface.
        f.Use(BrennarWhite).At((Front - 0.003, 2.1, 0), () => f.Letters(make.Maker, 0.34, centred: true), yaw: -90);
    }

    private static void AddLegs(Model model, Part chassis, Make make)
    {
        chassis.Form.Use(make.Second)
            .BothSides(() => chassis.Form.Box((Legs - 0.08, 0.56, 0.60), (Legs + 0.08, 1.30, 0.78), 0.01)
                .Tube(0.022, 0, (Legs + 0.05, 0.66, 0.69), (Legs + 0.8, 1.28, 0.46)));
        // Both legs share this form. Hung at 0.50, the foot's underside is 0.42 above the road,
        // and the rig's LegWay of 0.47 covers that with 0.05 to spare. Even fully lowered, the
        // leg's top is at 0.65, still inside the housing that starts at 0.56.
        Form leg = model.NewForm().Solid((-0.16, -0.08, -0.14), (0.16, 0.05, 0.14));
        leg.Use(Galvanised).Box((-0.055, 0, -0.06), (0.055, 0.62, 0.06), 0.008).Use(BareSteel)
            .Box((-0.17, -0.08, -0.15), (0.17, -0.04, 0.15), 0.012).Box((-0.08, -0.05, -0.05), (0.08, 0.02, 0.05), 0.01);
        foreach (var (side, z) in new[] { ("Left", -0.69), ("Right", 0.69) }) model.Add("Leg" + side, chassis, (Legs, 0.50, z), leg);
    }
}
