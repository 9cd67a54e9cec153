/*
 * Draws a bonneted road truck on two parts. Add first puts bonnet, nose, fenders and tanks on the
 * chassis, then begins the part Cab at its hinge and draws interior, shell, roof outfit, wipers
 * and mirrors into that. Chassis methods therefore count x from the front axle and add Front where
 * they must meet the cab, whereas Shell counts from the hinge, with Front already taken off.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.Machines;

/// <summary>
/// A long bonnet over the engine with the cab behind it, as Torrick builds for the open road. The bonnet belongs to the chassis.
/// </summary>
internal static class BonnetCab
{
    /// <summary>The foot of the windscreen and the back of the bunk, on the chassis.</summary>
    public const double Front = -0.52, Back = Front - 2.30;

    /// <summary>
    /// In the cab's own coordinates. The hinge is at (-0.52, 0.96) on the chassis, so the bunk ends
    /// at -2.76 there, just before Back at -2.82, and the roof is 3.36 high.
    /// </summary>
    private const double Bunk = -2.24, Roof = 2.40;

    /// <summary>Adds part Cab with its driver to the chassis.</summary>
    public static Part Add(Model model, Part chassis, RoadTruck.Make make)
    {
        Bonnet(chassis.Form, make);
        Nose(chassis.Form, make);
        Fenders(chassis.Form, make);
        Tanks(chassis.Form);
        Part cab = CabParts.Begin(model, chassis, (Front, 0.96, 0));
        Form f = cab.Form;
        // Bunk lies behind the limit of -1.9 in Inside, so a bed is fitted as well as the seats.
        CabParts.Inside(f, Bunk);
        Shell(f, make);
        TorrickCab.RoofOutfit(f, Roof - 0.01, -0.52);
        CabParts.Wipers(f, 0.04);
        CabParts.Mirrors(f, Chrome, 0.0);
        return cab;
    }

    private static void Shell(Form f, RoadTruck.Make make)
    {
        f.BothSides(() =>
        {
            f.Use(make.Main).Side(1.13, 1.24, 0.035, (Bunk, 0.24), (-0.04, 0.24), (0.02, 0.40), (0.02, 1.16), (Bunk, 1.16));
            f.Use(make.Main).Side(1.13, 1.235, 0.03, (Bunk, 1.14), (-1.30, 1.14), (-1.30, 2.06), (Bunk, 2.06));
            // The strips begin at 1.232, inside the wall that ends at 1.24, so that no gap shows
            // behind them.
            f.Use(Chrome).Box((Bunk + 0.02, 0.70, 1.232), (-0.02, 0.735, 1.254), 0.006)
                .Box((Bunk + 0.02, 0.27, 1.232), (-0.04, 0.37, 1.252), 0.006);
            CabParts.Door(f, -1.27, 0.40);
        });
        f.Use(make.Main).Box((Bunk - 0.03, 0.34, -1.20), (Bunk + 0.05, 2.06, 1.20), 0.03).Box((-0.10, 0.30, -1.2), (0.0, 1.14, 1.2), 0.02);
        Cab.Greenhouse(f, -1.24, 1.24, 1.14, -1.24, make.Main, (-1.36, 1.10), (0.00, 1.10), (-0.20, 2.08), (-1.36, 2.08));
        TorrickCab.Parting(f, (0.012, 1.14, 0), (-0.18, 2.06, 0));
        // Starts at 2.02, below the greenhouse's top of 2.08, so the two overlap and close the
        // joint.
        f.Use(make.Main).Side(-1.20, 1.20, 0.06, (Bunk - 0.02, 2.02), (-0.12, 2.02), (-0.20, 2.14), (-0.60, Roof), (Bunk - 0.02, Roof));
        f.Use(Chrome).At((-1.78, 1.50, 1.238), () => f.Letters(make.Type, 0.11, centred: true))
            .At((-1.78, 1.50, -1.238), () => f.Letters(make.Type, 0.11, centred: true), yaw: 180);
    }

    /// <summary>Falls a little to the front; air filters stand beside it.</summary>
    private static void Bonnet(Form f, RoadTruck.Make make)
    {
        // Reaches 0.02 behind Front, into the cab's foot, to leave no slit between chassis and
        // cab.
        f.Use(make.Main).Side(-0.60, 0.60, 0.10, (Front - 0.02, 0.98), (1.14, 0.98), (1.16, 1.70), (1.02, 1.80), (Front - 0.02, 2.08));
        f.Use(Chrome).Box((Front, 2.06, -0.02), (Front + 0.02, 2.10, 0.02), 0.004)
            .BothSides(() => f.At((0.35, 1.46, 0.602), () => f.Grille(0.62, 0.30, 6, Chrome, CabGrey)));
        f.BothSides(() =>
        {
            // In Lathe the second point only gives the direction; the cap is as long as its last
            // pair says, 0.20, not 1.
            f.Use(Chrome).Cylinder((Front + 0.24, 1.34, 0.86), (Front + 0.24, 2.02, 0.86), 0.17, 24, 0.03)
                .Lathe((Front + 0.24, 2.0, 0.86), (Front + 0.24, 3, 0.86), 20, (0, 0.06), (0.08, 0.06), (0.10, 0.13), (0.16, 0.13),
                (0.20, 0));
            f.Use(make.Main).Box((Front + 0.06, 1.30, 0.56), (Front + 0.42, 1.38, 1.04), 0.02);
        });
        // Two tall stacks behind the bunk
        f.BothSides(() =>
        {
            // With a radius of 0.095 the stack comes within 0.025 of Back. A thicker one has to
            // move to the rear.
            f.Use(Chrome).Cylinder((Back - 0.12, 0.98, 1.02), (Back - 0.12, 2.9, 1.02), 0.095, 18, 0.012)
                .Box((Back - 0.20, 1.0, 0.40), (Back - 0.04, 1.08, 1.06), 0.012)
                .Box((Back - 0.14, 2.30, 0.90), (Back + 0.06, 2.35, 0.98), 0.008);
            f.ExhaustPipe(0.075, 0.12, (Back - 0.12, 2.86, 1.02), (Back - 0.12, 3.66, 1.02), (Back - 0.26, 3.82, 1.02));
        });
    }

    private static void Nose(Form f, RoadTruck.Make make)
    {
        f.Use(Chrome).Front(1.10, 1.235, 0.04, (-0.54, 0.84), (0.54, 0.84), (0.54, 1.66), (0.42, 1.80), (-0.42, 1.80), (-0.54, 1.66));
        // The pitch of 90 lays the grille on its side, so 0.68 becomes its height and 0.92 its
        // width. It then fills 0.88 to 1.56, inside the surround and below the maker's name at
        // 1.64.
        f.At((1.237, 1.22, 0), () => f.Grille(0.68, 0.92, 9, Chrome, Chrome), pitch: 90, yaw: 90);
        f.Use(make.Main).At((1.2375, 1.64, 0), () => f.Letters(make.Maker, 0.095, centred: true), yaw: 90);
        f.At((1.28, 0.92, 0), () => TorrickCab.Bumper(f, make, 0.14));
        f.Use(ChassisGrey).BothSides(() => f.Box((0.9, 0.60, 0.36), (1.30, 0.80, 0.46), 0.012));
    }

    private static void Fenders(Form f, RoadTruck.Make make)
    {
        const double Wheel = RoadTruck.WheelRadius;
        f.BothSides(side =>
        {
            // The arc has its centre on the front axle at x = 0 and runs over the top from 165 to
            // 42 degrees, from x = -0.70 to 0.54. The points around it add the rear skirt and the
            // run to the bumper.
            f.Use(make.Main).Side(0.58, 1.243, 0.014, Contour.Sheet(0.05,
                [(-0.80, 0.62), .. Contour.Arc(0, Wheel, 0.72, 165, 42, 12), (1.02, 0.96), (1.08, 0.80)]));
            f.Use(Chrome).Box((0.86, 0.98, 0.66), (1.06, 1.22, 1.18), 0.04);
            TorrickCab.Lamps(f, side, (1.058, 1.09, 0.92));
        });
    }

    /// <summary>Polished barrels under the doors, which serve as steps.</summary>
    private static void Tanks(Form f) => f.BothSides(() =>
    {
        // The barrel is 1.83 long, as its last pair says, and ends at Front - 2.25, short of the
        // stacks.
        f.Use(Chrome).Lathe((Front - 0.42, 0.66, 0.88), (Front - 3, 0.66, 0.88), 28, (0, 0), (0.02, 0.26), (0.07, 0.32), (1.76, 0.32),
            (1.81, 0.26), (1.83, 0));
        // The straps have a radius of 0.328 against the barrel's 0.32, so they stand just proud of
        // it.
        foreach (double x in new[] { Front - 0.80, Front - 1.85 })
            f.Use(ChassisGrey).Box((x - 0.03, 0.80, 0.40), (x + 0.03, 0.88, 0.66), 0.01)
                .Lathe((x - 0.025, 0.66, 0.88), (x + 0.025, 0.66, 0.88), 28, (0, 0.31), (0, 0.328), (0.05, 0.328), (0.05, 0.31));
        // The treads reach z = 1.27, 0.07 beyond the barrel's side at 0.88 + 0.32 = 1.20, which
        // gives the foot an edge.
        f.Use(Galvanised).Box((Front - 1.10, 0.78, 1.12), (Front - 0.58, 0.81, 1.27), 0.006)
            .Box((Front - 1.10, 0.46, 1.12), (Front - 0.58, 0.49, 1.27), 0.006);
    });
}
