/*
 * Builds two steam trains, a full-sized tank engine and a small ridden copy, and the crowd before
 * their gates, out of shapes added to a Form. BigEngine and LittleTrain both call TankEngine,
 * which the little train shrinks, so a change to the engine shows in both. Use sets the finish for
 * the shapes after it, so the order of calls in a chain decides the colours. BigSteam and
 * LittleSteam repeat the chimney's 2.6 along z and must change with it. A coarse Form gets no
 * sleepers and none of the fittings in Pipes.
 */
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// The last steam engine, which the railway forgot in its shed, and the one that the crew has built after it in their breaks.
/// </summary>
internal static class SteamRides
{
    /// <summary>How far the big engine stands before the middle of the hall.</summary>
    private const double BigAt = 3;

    /// <summary>How far the little one has come from the gate, its size, and degrees by which its track bends towards the other.</summary>
    private const double LittleAt = 3.5, Little = 0.36, Bend = -32;

    /// <summary>
    /// Where steam leaves the big chimney, from its track beside the middle of the hall, and the little one, from its gate.
    /// </summary>
    public static readonly Vector3 BigSteam = new(0, 3.5f, (float)BigAt + 2.6f),
        LittleSteam = Vector3.Transform(new(0, 3.5f * (float)Little, (float)(LittleAt + 2.6 * Little)),
            Matrix4x4.CreateRotationY(float.DegreesToRadians((float)Bend)));

    private static readonly Finish copper = new(0xB4683C, SurfaceKind.Chrome);

    /// <summary>On its own rails, with its front out of the gate and two who look after it.</summary>
    public static void BigEngine(Form f)
    {
        // The engine reaches from 3 - 4.6 = -1.6 to its buffers at 3 + 3.58 = 6.58, so the track
        // runs on beyond both ends.
        Rails(f, 0.72, 0.07, -3.8, 9.4);
        f.At((0, 0.08, BigAt), () => TankEngine(f, ShopGreen, "No 7"));
        // The top of this block, 0.03 + 0.45 = 0.48, is the height at which the labourer below
        // stands: change both together.
        f.At((1.55, 0.03, 5.2), () => f.Use(Larch).SolidBlock((-0.3, 0, -0.35), (0.3, 0.45, 0.35)));
        f.At((1.55, 0.03, 6), () => OilCan(f));
        Staff.Put(f, static people => people.At((1.6, 0.48, 5.2), () => Figures.Labourer(people, 1), yaw: -88));
    }

    /// <summary>Out of the gate, which is at the origin, with a driver and whoever has queued.</summary>
    public static void LittleTrain(Form f) => f.At((0, 0.03, 0), () =>
    {
        // Both must stay const, since the static lambdas below cannot capture locals. Deck is the
        // height of a wagon's floor; Seat, measured from there, lies 1 cm over the bench boards.
        const double Seat = 0.36, Deck = 0.2;
        // 0.72 * 0.36 = 0.259 puts the rails under the wagons' wheels, which Wagon sets 0.26 to
        // either side.
        Rails(f, 0.72 * Little, 0.03, -2.8, 5.9);
        // The shrunken engine ends at 3.5 - 4.6 * 0.36 = 1.84, and the drawbar of the first wagon
        // reaches 1.1 + 0.82 = 1.92, so the two meet.
        f.At((0, 0.04, LittleAt), () => TankEngine(f, CraneBlue, "No 7½"), scale: Little);
        // Wagons stand 1.4 apart and a floor begins 0.62 behind its middle, so a drawbar of 0.82
        // runs 4 cm into the wagon before it.
        foreach (var (i, z) in new[] { 1.1, -0.3, -1.7 }.Index()) f.At((0, Deck, z), () => Wagon(f, i));
        // Places along z follow the benches, 0.35 behind and 0.12 before a wagon's middle: the
        // driver at 1.25 has the front bench of the first wagon, at 1.22. Move the people with the
        // wagons.
        Staff.Put(f, static people => people.At((0, Deck, 1.25), () => Figures.Sit(people, Figures.OldMan, Seat))
            .At((-0.18, Deck, -0.15), () => Figures.SittingChild(people, 2, Seat))
            .At((0.2, Deck, -0.62), () => Figures.SittingChild(people, 5, Seat))
            .At((0.14, Deck, -1.5), () => Figures.SittingChild(people, 0, Seat)));
    }, yaw: Bend);

    /// <summary>Before the gates, with the wall behind the origin.</summary>
    public static void Guests(Form f)
    {
        f.At((0, 0.03, 0.7), () => Furniture.Planter(f, 4)).At((5, 0.03, 0.7), () => Furniture.Planter(f, 2))
            .At((-5, 0.03, 0.7), () => Furniture.Planter(f, 7));
        f.At((4.7, 0.03, 3.3), () => Boards.Chalked(f, "RIDES", "PAY WITH", "A WAVE"), yaw: -24);
        LittleThings.Balloons(f, (5.5, 1.2, 1.9), 14);
        LittleThings.Balloons(f, (5.7, 1.05, 3.7), 12);
        // Yaws are negative on the right and positive on the left, which turns both groups towards
        // the middle.
        Staff.Put(f, static people => people.At((5.6, 0.03, 2.2), () => Figures.Talk(people, 14), yaw: -50)
            .At((5.6, 0.03, 3.9), () => Figures.CheeringChild(people, 4), yaw: -75)
            .At((3.7, 0.03, 2.7), () => Figures.Cheer(people, 8), yaw: -70)
            .At((3.2, 0.03, 3.3), () => Figures.CheeringChild(people, 3), yaw: -75)
            .At((4.4, 0.03, 1.9), () => Figures.Talk(people, 10), yaw: -70)
            .At((3.4, 0.03, 1.5), () => Figures.CheeringChild(people, 7), yaw: -80)
            .At((-4.1, 0.03, 2.5), () => Figures.Point(people, 9), yaw: 80)
            .At((-4.4, 0.03, 3.4), () => Figures.CheeringChild(people, 1), yaw: 95)
            .At((-4.9, 0.03, 2.2), () => Figures.Watch(people, 5), yaw: 80));
    }

    /// <summary>Along z on sleepers, so many metres from the middle.</summary>
    private static void Rails(Form f, double gauge, double head, double from, double to)
    {
        // The gauge is half the distance between the rails, and the sleepers grow with it: at 0.72
        // they lie 0.65 apart and are 2.16 long.
        for (double z = from + 0.3; z < to && !f.Coarse; z += gauge * 0.9)
            f.Use(WoodDark).Block((-gauge * 1.5, 0, z - gauge * 0.14), (gauge * 1.5, 0.045, z + gauge * 0.14));
        f.Use(BareSteel);
        // With half the head added, the underside of a rail stays at 0.05, just over the sleepers'
        // top at 0.045, whatever the head.
        foreach (double x in new[] { -gauge, gauge }) f.Beam((x, 0.05 + head / 2, from), (x, 0.05 + head / 2, to), head, head);
    }

    /// <summary>Two benches across the track, without doors.</summary>
    private static void Wagon(Form f, int number)
    {
        // The remainder starts the colours again after the third wagon: 0 is red, 1 yellow, 2
        // green, 3 red.
        Finish paint = new[] { ShopRed, OstrinYellow, QuistGreen }[number % 3].On(SurfaceKind.Lacquer);
        f.Use(paint).Box((-0.42, -0.06, -0.62), (0.42, 0, 0.62), 0.015);
        foreach (double z in new[] { -0.35, 0.12 })
            f.Use(Larch).Block((-0.4, 0.3, z - 0.14), (0.4, 0.35, z + 0.14)).Use(paint)
                .Box((-0.42, 0, z - 0.2), (0.42, 0.62, z - 0.15), 0.015);
        f.Use(FrameDark);
        // Wheels reach down to -0.06 - 0.1 = -0.16, which on a Deck of 0.2 is 0.04, the height at
        // which LittleTrain sets its engine.
        foreach (double z in new[] { -0.4, 0.4 })
            foreach (double x in new[] { -0.26, 0.26 }) f.Cylinder((x - 0.025, -0.06, z), (x + 0.025, -0.06, z), 0.1, 12, 0);
        f.Beam((0, -0.03, 0.6), (0, -0.03, 0.82), 0.04);
    }

    private static void OilCan(Form f) => f.Use(copper).Cone((0, 0, 0), (0, 0.2, 0), 0.13, 0.05, 14, 0)
        .Tube(0.01, 0.05, (0, 0.2, 0), (0, 0.3, 0), (0.24, 0.36, 0));

    /// <summary>A little engine with its water in tanks along the boiler, polished by people who have never seen it run.</summary>
    private static void TankEngine(Form f, Finish paint, string number)
    {
        // Wide is half the width and Boiler the height of its axis; the others lie along z. The
        // tyres reach down to y = 0.
        const double Boiler = 1.95, Front = 3.1, Cab = -2.2, Back = -4.6, Wide = 1.2;
        // The name green holds whatever paint the caller gives, such as CraneBlue for the little
        // engine.
        Finish green = paint.On(SurfaceKind.Lacquer), red = ShopRed.On(SurfaceKind.Lacquer);
        // One solid box stands for the whole engine. It ends at Front + 0.5 to take in the
        // buffers, which end at Front + 0.48.
        f.Solid((-Wide, 0, Back), (Wide, 3.4, Front + 0.5)).Use(FrameDark).Box((-0.95, 0.75, Back), (0.95, 1.15, Front), 0.02)
            .Use(red).Box((-Wide, 0.72, Front), (Wide, 1.2, Front + 0.12), 0.02);
        foreach (int side in new[] { -1, 1 })
        {
            // The second point of a Lathe gives only the direction; the pairs are distance along
            // it and radius. So this tyre is 0.15 wide, not 8 m long.
            foreach (double z in new[] { 2, 0.5, -1 })
                f.Use(red).Cylinder((side * 0.66, 0.58, z), (side * 0.8, 0.58, z), 0.5, f.Coarse ? 8 : 24, 0.02).Use(BareSteel)
                    .Lathe((side * 0.64, 0.58, z), (side * 9, 0.58, z), f.Coarse ? 8 : 24, (0, 0.48), (0, 0.58), (0.15, 0.56),
                        (0.15, 0.48));
            // The gold set last in this chain, with its glow put out, is for the lines in the loop
            // below.
            f.Use(BareSteel).Beam((side * 0.86, 0.45, -1), (side * 0.86, 0.45, 2), 0.05, 0.1).Use(green)
                .Box((side * 0.72, 1.2, Cab), (side * Wide, 2.2, 1.3), 0.05).Use(SignGold with { Glow = 0 });
            // Lies 5 mm outside the tank, so that lines and rivets do not share a plane with its
            // side and flicker.
            double skin = side * (Wide + 0.005);
            foreach (double y in new[] { 1.3, 2.07 }) f.Beam((skin, y, Cab + 0.1), (skin, y, 1.2), 0.01, 0.03);
            f.Use(FrameDark).Cylinder((side * 0.78, 0.96, Front + 0.1), (side * 0.78, 0.96, Front + 0.42), 0.09, 12, 0)
                .Use(BareSteel).Cylinder((side * 0.78, 0.96, Front + 0.42), (side * 0.78, 0.96, Front + 0.48), 0.21, 20, 0.02);
            f.At((side * 0.78, 1.2, Front + 0.06), () => Headlamp(f));
            f.Use(BareSteel).Bolts((skin, 1.38, Cab + 0.15), (skin, 1.38, 1.2), 22, (side, 0, 0), 0.016)
                .Bolts((skin, 2, Cab + 0.15), (skin, 2, 1.2), 22, (side, 0, 0), 0.016);
        }
        // Chimney and dome start at 2.6 and 2.58, a little inside the round bodies under them,
        // whose tops are at 2.68 and 2.63, so no gap shows at their feet.
        f.Use(green).Cylinder((0, Boiler, Cab), (0, Boiler, 2.1), 0.68, 28, 0).Use(Brass)
            .Lathe((0, Boiler, 2.02), (0, Boiler, 9), 28, (0, 0.68), (0, 0.71), (0.08, 0.71), (0.08, 0.68)).Use(FrameDark)
            .Cylinder((0, Boiler, 2.1), (0, Boiler, Front), 0.73, 28, 0.02)
            .Lathe((0, Boiler, Front), (0, Boiler, 9), 28, (0, 0.6), (0.07, 0.56), (0.12, 0.3), (0.13, 0))
            .Use(BareSteel).Beam((-0.2, Boiler - 0.1, Front + 0.15), (0.2, Boiler + 0.1, Front + 0.15), 0.04)
            .Use(FrameDark)
            .Lathe((0, 2.6, 2.6), (0, 9, 2.6), 20, (0, 0.3), (0.12, 0.2), (0.75, 0.23), (0.78, 0.3), (0.86, 0.29), (0.86, 0.2))
            .Use(Brass).Lathe((0, 2.58, 0.6), (0, 9, 0.6), 20, (0, 0.33), (0.1, 0.26), (0.3, 0.26), (0.44, 0.16), (0.48, 0));
        // Bunker and front wall leave the cab open at the sides from -3.1 to -2.28.
        f.Use(green).Box((-Wide, 1.15, Back), (Wide, 2.2, Cab - 0.9), 0.03).Box((-Wide, 1.15, Cab - 0.08), (Wide, 3.1, Cab), 0.02)
            .Use(FrameDark).Front(-Wide - 0.1, Wide + 0.1, 0, (Back, 3.1), (Cab + 0.15, 3.1), (Cab + 0.15, 3.2), (Back, 3.2));
        f.Use(red).Box((-0.34, 0.8, Front + 0.12), (0.34, 1.12, Front + 0.14), 0).Use(SignGold)
            .Words(number, (0, 0.96, Front + 0.15), 0.24);
        Pipes(f, Boiler, Front);
    }

    /// <summary>All that shines: rivets, a rail to hold on to, copper pipes, cylinders, and a whistle.</summary>
    private static void Pipes(Form f, double boiler, double front)
    {
        if (f.Coarse) return;
        f.At((0, boiler, 0), () => f.BoltRing(0.665, 26, front - 0.01, front + 0.03, 0.02)
            .BoltRing(0.5, 12, front + 0.06, front + 0.1, 0.016));
        // The two brass cylinders start just inside the boiler: at x = 0.3 its skin is at 1.95 +
        // sqrt(0.68² - 0.3²) = 2.56.
        f.Use(copper).Lathe((0, 3.36, 2.6), (0, 9, 2.6), 20, (0, 0.24), (0.03, 0.33), (0.1, 0.35), (0.13, 0.3), (0.13, 0.2))
            .Use(Brass).Cylinder((0.3, 2.55, -0.4), (0.3, 2.95, -0.4), 0.05, 10, 0.01)
            .Cylinder((-0.12, 2.55, -0.4), (-0.12, 2.85, -0.4), 0.06, 10, 0.01);
        foreach (int side in new[] { -1, 1 })
        {
            // Both halves of the handrail end at x = 0 and meet there. Along the boiler it runs
            // sqrt(0.66² + 0.42²) = 0.78 from the axis, 10 cm clear of the barrel.
            f.Use(Chrome).Tube(0.022, 0.08, (side * 0.66, boiler + 0.42, 1.2), (side * 0.66, boiler + 0.42, front - 0.1),
                (side * 0.3, boiler + 0.62, front + 0.1), (0, boiler + 0.66, front + 0.1));
            f.Use(copper).Tube(0.045, 0.14, (side * 0.3, 2.62, 0.6), (side * 0.78, 2.3, 0.9), (side * 0.82, 2.25, 1.75),
                (side * 0.82, 1.05, 2.1))
                .Tube(0.025, 0.1, (side * 0.5, 2.42, 2.25), (side * 0.86, 2, 2.3), (side * 0.86, 0.9, 2.45));
            f.Use(ShopRed.On(SurfaceKind.Lacquer)).Cylinder((side * 0.98, 0.62, 2.15), (side * 0.98, 0.62, 2.95), 0.24, 20, 0.02).Use(Brass)
                .Cylinder((side * 0.98, 0.62, 2.95), (side * 0.98, 0.62, 3), 0.2, 20, 0.02);
            f.Use(FrameDark).Box((side * 1.14, 0.35, -1.9), (side * 0.8, 0.39, -1.5), 0);
        }
        // Starts 1 cm inside the door, whose middle bulges to front + 0.13, so that the knob does
        // not float.
        f.Use(BareSteel).Lathe((0, boiler, front + 0.12), (0, boiler, 9), 14, (0, 0.1), (0.05, 0.08), (0.06, 0));
    }

    /// <summary>
    /// The glass is narrower than the barrel, which leaves a brass rim round it.
    /// </summary>
    private static void Headlamp(Form f) => f.Use(Brass).Cylinder((0, 0.16, -0.12), (0, 0.16, 0.12), 0.14, 16, 0.01).Use(Bulb)
        .Cylinder((0, 0.16, 0.12), (0, 0.16, 0.13), 0.11, 16, 0);
}
