/*
 * Builds the models and people of a cooperage in two scenes: Inside fills the hall and Before the
 * forecourt. Both place helpers by giving f.At a position and an action, and each helper draws
 * round its own origin. Staved is the shared core that makes the open barrels and the tub from a
 * profile. When f.Coarse is set, the hall stays empty and the helpers use fewer sides or leave out
 * small things. Scatter comes from Dice with fixed seeds.
 */
using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>Coopers at work. Ships no longer want barrels, but one bathes in them as well as ever.</summary>
internal static class BarrelWork
{
    private static readonly Finish fire = new(0xC03A0A, SurfaceKind.Sign, 0.1),
        fireHeart = new(0xE87A18, SurfaceKind.Sign, 0.2), oak = Larch.Lighter(-16), shavings = WoodPale.Lighter(34);

    /// <summary>Metres before the gate at which a barrel stands over its fire, and a bath steams.</summary>
    public static readonly Vector3 Hearth = new(1.55f, 1.3f, 2.6f), Bath = new(-2.9f, 1, 2.7f);

    /// <summary>The hall, round its middle: casks along the back wall, and two who drive a hoop onto the next barrel.</summary>
    public static void Inside(Form f)
    {
        if (f.Coarse) return;
        // Mirrored to both sides: two casks lie on the floor and a third in the hollow between
        // them. Their widest radius is 0.78, so the height of 0.8 just clears the floor and the
        // 1.65 between the lower two keeps them apart.
        foreach (int side in new[] { -1, 1 })
            foreach (var (x, y) in new[] { (4.3, 0.8), (2.65, 0.8), (3.5, 2.2) }) f.At((side * x, y, -3.7), () => Cask(f));
        f.At((0, 0, -3.2), () => YardThings.Workbench(f));
        f.At((-0.5, 0.03, 1.2), () => Raised(f));
        f.At((1.5, 0.03, 0.4), () => Staves(f), yaw: 70);
        Shavings(f, (-0.4, 0.04, 1.4), 1.7, 70);
        // The last two labourers stand on either side of the raised barrel at x = -0.5 and are
        // turned half a circle from each other.
        Staff.Put(f, static people => people.At((0.6, 0.03, -2.3), () => Figures.Labourer(people, 2), yaw: 178)
            .At((-1.25, 0.03, 1.3), () => Figures.Labourer(people, 4), yaw: 95)
            .At((0.3, 0.03, 1.1), () => Figures.Labourer(people, 1), yaw: -85));
    }

    /// <summary>The forecourt, with the gate behind the origin.</summary>
    public static void Before(Form f)
    {
        // Only X and Z of the two points are used here. The fire, the tub, the bathers and the
        // labourer at the fire follow them; everything else in the yard has fixed places and must
        // be moved by hand.
        f.At((Hearth.X, 0.03, Hearth.Z), () => Fired(f)).At((Bath.X, 0.03, Bath.Z), () => Tub(f));
        f.At((5.7, 0.03, 0.9), () => Casks(f), yaw: -90).At((-4.9, 0.03, 0.6), () => Stack(f), yaw: 40);
        f.At((-4.35, 0.03, 3.6), () => Boards.Chalked(f, "BATHS", "FRESHLY", "TESTED"), yaw: 22);
        f.At((0.75, 0.03, 3.35), () => Staves(f), yaw: 12);
        f.At((3.2, 0.03, 3), () => LittleThings.Barrel(f));
        f.At((3, 0.33, 1.7), () => f.At((0, 0, -0.45), () => LittleThings.Barrel(f), roll: 90), yaw: 60);
        Shavings(f, (1.2, 0.04, 2.8), 1.5, 50);
        // The bathers' origins lie below the ground because they sit in the tub. The first child
        // shares x and z with the single upright barrel placed above, so those two must move
        // together.
        Staff.Put(f, static people => people
            .At((Bath.X - 0.36, -0.3, Bath.Z - 0.1), () => Figures.Bathe(people, 3), yaw: 40)
            .At((Bath.X + 0.4, -0.34, Bath.Z - 0.12), () => Figures.Bathe(people, 10), yaw: -30)
            .At((Hearth.X + 0.85, 0.03, Hearth.Z - 0.15), () => Figures.Labourer(people, 5), yaw: -85)
            .At((3.2, 0.22, 3), () => Figures.CheeringChild(people, 3), yaw: -20)
            .At((4.15, 0.03, 3.9), () => Figures.Dance(people, 6, 13), yaw: 70)
            .At((-1.25, 0.03, 2.1), () => Figures.Point(people, 2), yaw: -62)
            .At((-1.1, 0.03, 3.4), () => Figures.CheeringChild(people, 1), yaw: -70)
            .At((-4.3, 0.03, 1.5), () => Figures.Talk(people, 8), yaw: 50)
            .At((2.75, 0.03, 0.9), () => Figures.Watch(people, 9), yaw: -35));
        f.At((4, 0.03, 2.3), () => Staff.PutWithThings(f, static player => StreetLife.Accordionist(player, 12)), yaw: -25);
        f.At((0.1, 0.03, 1.9), () => LittleThings.Dog(f, WoodPale), yaw: 60);
    }

    /// <summary>Without its heads, over a fire that bends the staves.</summary>
    private static void Fired(Form f)
    {
        f.Stands("Barrel", (-0.4, 0.1, -0.4), (0.4, 1, 0.4)).Use(FrameDark);
        // Three feet, 0.12 high and a third of a turn apart, carry the barrel, which therefore
        // starts at 0.12 and has its rim at 1.07.
        for (int i = 0; i < 3; i++)
            f.At((0, 0, 0), () => f.Block((0.3, 0, -0.06), (0.42, 0.12, 0.06)), yaw: i * 120);
        f.At((0, 0.12, 0), () => Staved(f, 16, (0, 0.36), (0.4, 0.44), (0.95, 0.5)));
        if (f.Coarse) return;
        f.Use(fire).Cylinder((0, 0.02, 0), (0, 0.07, 0), 0.28, 14, 0);
        // Each tongue of flame turns 2.4 radians, about 137.5 degrees, on from the last, and its
        // distance grows with the root of i. That spreads thirteen of them evenly without visible
        // rows, out to 0.35, inside the staves.
        for (int i = 0; i < 13; i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            // Outer flames are lower and thinner: the middle one is 1 high and 0.12 wide, the last
            // 0.55 and 0.085. The remainder of i by 3 adds up to 0.24 so that the tips are ragged.
            double away = 0.1 * Math.Sqrt(i), high = 1 - away * 1.3 + i % 3 * 0.12, wide = 0.12 - away * 0.1;
            double x = away * cos, z = away * sin, lean = i % 2 == 0 ? 0.06 : -0.05;
            f.Use(i < 4 ? fireHeart : fire).Limb(8, ((x, 0.85, z), wide * 0.7), ((x + lean, 0.85 + high * 0.3, z), wide),
                ((x * 0.8 - lean, 0.85 + high * 0.65, z * 0.8), wide * 0.45), ((x * 0.7 + lean, 0.85 + high, z * 0.7), 0.004));
        }
    }

    /// <summary>Staves that stand in their first hoop and still spread at the foot.</summary>
    private static void Raised(Form f)
    {
        f.Stands("Barrel", (-0.4, 0.1, -0.4), (0.4, 1, 0.4));
        // The radius shrinks upwards from 0.52 to 0.34, the reverse of the barrel over the fire.
        Staved(f, 18, (0, 0.52), (0.5, 0.45), (0.95, 0.34));
    }

    /// <summary>Side by side round an axis, with two hoops; the profile tells their distance from it at each height.</summary>
    private static void Staved(Form f, int staves, params Flat[] profile)
    {
        // The profile needs at least two points, given from the foot up, since the hoops go to the
        // second and the last.
        int shown = f.Coarse ? 8 : staves;
        // Half the width of a stave for each metre of radius; 0.96 leaves a narrow gap. With 16
        // staves and a radius of 0.44 a stave is about 0.166 wide.
        double half = Math.PI / shown * 0.96;
        for (int i = 0; i < shown; i++)
            f.At((0, 0, 0), () =>
            {
                // Runs through -18, 0, 18, -9, 9, so staves with consecutive numbers differ in
                // shade.
                f.Use(oak.Lighter(i * 7 % 5 * 9 - 18));
                for (int row = 0; row + 1 < profile.Length; row++)
                {
                    // X of a profile point is the height and Y the radius. Each section gets an
                    // outer pane and, 3 centimetres nearer the axis, an inner one with its corners
                    // in reverse order so that it faces inwards.
                    var (y, r) = profile[row];
                    var (top, end) = profile[row + 1];
                    f.Pane((-r * half, y, r), (r * half, y, r), (end * half, top, end), (-end * half, top, end))
                        .Pane((r * half, y, r - 0.03), (-r * half, y, r - 0.03), (-end * half, top, end - 0.03),
                            (end * half, top, end - 0.03));
                }
                // Here the rim is a radius, not a height. The strip closes the 3 centimetres
                // between the outer and inner panes at the top.
                double rim = profile[^1].Y;
                f.Floor(-rim * half, rim - 0.03, rim * half, rim, profile[^1].X);
            }, yaw: i * 360.0 / shown);
        f.Use(BareSteel);
        // A hoop begins 0.1 below its profile point, is 0.06 high and stands out 0.015 from that
        // point's radius.
        foreach (Flat hoop in new[] { profile[1], profile[^1] })
            f.Lathe((0, hoop.X - 0.1, 0), (0, 9, 0), f.Coarse ? 8 : 24, (0, hoop.Y), (0, hoop.Y + 0.015), (0.06, hoop.Y + 0.015),
                (0.06, hoop.Y));
    }

    /// <summary>For two, filled to the brim.</summary>
    private static void Tub(Form f)
    {
        const double Wide = 1.05, High = 0.92, Level = 0.8;
        f.Solid((-Wide, 0, -Wide), (Wide, High, Wide));
        Staved(f, 30, (0, Wide - 0.12), (0.4, Wide - 0.04), (High, Wide));
        // At the water's height the inner face of the staves is about 1.011 from the axis, so a
        // radius of 1.01 reaches the wall without piercing it. A change to the profile or to Level
        // must keep this.
        f.Use(new Finish(0x5E8E96, SurfaceKind.Water)).Cylinder((0, Level - 0.02, 0), (0, Level, 0), Wide - 0.04, 28, 0);
        if (f.Coarse) return;
        var dice = new Dice(4);
        for (int i = 0; i < 34; i++) // foam
        {
            // The root spreads the foam evenly by area, and the lower bound of 0.2 keeps its
            // centres at least 0.4 from the middle, where the bathers sit.
            double turn = dice.Between(0, Math.Tau), away = Math.Sqrt(dice.Between(0.2, 1)) * (Wide - 0.16),
                size = dice.Between(0.05, 0.13);
            double x = away * Math.Cos(turn), z = away * Math.Sin(turn);
            // The four points lie on a quarter circle at 0, 30, 60 and 90 degrees, which makes
            // each flake a dome.
            f.Use(FrameWhite.On(SurfaceKind.Cloth).Lighter(14)).Lathe((x, Level - 0.02, z), (x, 9, z), 8, (0, size),
                (size * 0.5, size * 0.86),
                (size * 0.86, size * 0.5), (size, 0));
        }
        f.At((0.1, Level, 0.66), () => Duck(f), yaw: 30);
        f.At((0, 0, Wide + 0.3), () => f.Use(Larch).Block((-0.4, 0, -0.2), (0.4, 0.26, 0.16)));
        f.Use(ShopRed.On(SurfaceKind.Cloth)).Box((Wide - 0.1, High - 0.4, -0.2), (Wide + 0.04, High + 0.03, 0.25), 0.01);
    }

    /// <summary>No bath without it.</summary>
    private static void Duck(Form f)
    {
        f.Use(OstrinYellow.On(SurfaceKind.Plastic)).Limb(10, ((0, 0.06, -0.17), 0.01), ((0, 0.05, -0.06), 0.09), ((0, 0.05, 0.05), 0.09),
            ((0, 0.07, 0.12), 0.03))
            .Lathe((0, 0.1, 0.07), (0, 9, 0.07), 10, (0, 0.03), (0.03, 0.065), (0.08, 0.065), (0.12, 0.03), (0.13, 0)).Use(PipeOrange)
            .Cone((0, 0.16, 0.12), (0, 0.155, 0.19), 0.03, 0.01, 8, 0);
    }

    /// <summary>As they come from the saw, crosswise to dry.</summary>
    private static void Staves(Form f)
    {
        // Layers are 0.05 apart and boards 0.045 thick, so they don't touch. Odd layers are turned
        // by 90 degrees.
        for (int row = 0; row < 5; row++)
            f.At((0, row * 0.05, 0), () =>
            {
                for (int i = 0; i < 5; i++)
                    f.Use(oak.Lighter((i * 3 + row) % 5 * 8 - 10)).Block((i * 0.16 - 0.4, 0, -0.45), (i * 0.16 - 0.29, 0.045, 0.45));
            }, yaw: row % 2 * 90);
    }

    /// <summary>What the plane leaves.</summary>
    private static void Shavings(Form f, Point middle, double radius, int count)
    {
        if (f.Coarse) return;
        // The count is also the seed, so a patch looks the same each time, and two patches of
        // equal count would have the same pattern.
        var dice = new Dice(count);
        for (int i = 0; i < count; i++)
        {
            // Without a root the distance crowds the shavings towards the middle.
            double turn = dice.Between(0, Math.Tau), away = radius * dice.Between(0, 1);
            // Two panes meet along an edge 3 centimetres up, which gives a bent curl.
            f.At((middle.X + away * Math.Cos(turn), middle.Y, middle.Z + away * Math.Sin(turn)), () =>
                f.Use(shavings.Lighter(i % 4 * 8 - 14))
                .Pane((-0.07, 0, -0.02), (-0.07, 0, 0.02), (0, 0.03, 0.025), (0, 0.03, -0.015))
                .Pane((0, 0.03, -0.015), (0, 0.03, 0.025), (0.06, 0.002, 0.02), (0.06, 0.002, -0.02)), yaw: dice.Between(0, 360));
        }
    }

    /// <summary>On their sides in three rows along x, as high as the gate. Their heads look along +z.</summary>
    private static void Casks(Form f)
    {
        // Cask is at most 1.56 thick, at this size 1.09, so Wide just holds it. Row is close to
        // Wide times the sine of 60 degrees, the rise at which round things rest in the hollows
        // below.
        const double Size = 0.7, Wide = 1.1, Row = 0.95;
        // Rows of 4, 3 and 2, each shifted by half a cask. The division by 2.0 matters: with whole
        // numbers the second row wouldn't shift.
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 4 - row; i++)
                f.At(((i + row / 2.0) * Wide, Wide / 2 + row * Row, 0), () => Cask(f), scale: Size);
        // Reaches from the left side of the first cask to the right side of the fourth; the top
        // row ends just below 3, and a cask is 1.19 long.
        f.Solid((-Wide / 2, 0, 0), (3.5 * Wide, 3, 1.2));
    }

    /// <summary>Three on the ground and one on top.</summary>
    private static void Stack(Form f)
    {
        foreach (var (x, z) in new[] { (-0.36, 0.1), (0.36, 0.05), (0, -0.52) }) f.At((x, 0, z), () => LittleThings.Barrel(f));
        f.At((0.02, 0.9, -0.1), () => LittleThings.Barrel(f));
    }

    /// <summary>As long as a man is high, on its side. Its head looks at the gate.</summary>
    private static void Cask(Form f)
    {
        const double Long = 1.7;
        // The axis runs through the origin, so whoever places a cask must lift it by its radius.
        // The profile steps back 0.06 at the front, which leaves a rim round a sunken head.
        f.Use(oak).Lathe((0, 0, 0), (0, 0, 9), f.Coarse ? 8 : 28, (0, 0), (0, 0.62), (Long / 2, 0.78), (Long, 0.62),
            (Long, 0.56), (Long - 0.06, 0.56), (Long - 0.06, 0)).Use(FrameDark);
        // Near edges of hoops 0.08 wide; their middles lie 0.31 and 0.65 to either side of the
        // cask's middle.
        foreach (double z in new[] { 0.16, 0.5, Long - 0.58, Long - 0.24 })
        {
            // A parabola through 0.8 at the belly and 0.58 at the ends keeps each hoop just proud
            // of the wood: the first gets 0.671 where the staves measure about 0.658.
            double radius = 0.8 - 0.22 * Math.Pow(Math.Abs(z + 0.04 - Long / 2) / (Long / 2), 2);
            f.Cylinder((0, 0, z), (0, 0, z + 0.08), radius, f.Coarse ? 8 : 28, 0);
        }
        // The tap starts at the sunken head, not at the rim, and sits below the middle.
        f.Use(Brass).Cylinder((0, -0.36, Long - 0.06), (0, -0.36, Long + 0.16), 0.035, 8, 0);
    }
}
