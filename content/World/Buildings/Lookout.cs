/*
 * Builds a raised deck with steps and railing, and round it a sand pit, a queue of children,
 * puddles and people. Build is the entry and sets the parts out from the deck's middle at ground
 * level; the other methods draw around an origin of their own or, like Queue and Puddles, straight
 * in Build's. Things go into the Form, people through Staff.Put, so a seat and its sitter are
 * placed by separate calls whose numbers must agree. The finish set by Use carries over to later
 * calls until it is changed.
 */
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.Sites;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>
/// A deck beside a pit's gate, from which families watch big machines at work: along +z, over the railing. Below it children have a pit of
/// their own, and whoever has a bucket to spare fills it up.
/// </summary>
internal static class Lookout
{
    /// <summary>
    /// Half and Deep are half sizes, so the deck is 8 by 3.2. Rail counts from the floor: its top
    /// is 0.9 + 1 = 1.9 above the ground.
    /// </summary>
    private const double Half = 4, Deep = 1.6, High = 0.9, Rail = 1;

    private static readonly Finish freshSand = new(0xB9A47C, SurfaceKind.Earth);

    public static void Build(Form f)
    {
        f.Use(Larch).SolidBlock((-Half, High - 0.12, -Deep), (Half, High, Deep)).Use(WoodDark).Solid((-Half, 0, -Deep), (Half, High, Deep));
        // Gives posts at x = -3.9, -1.95, 0, 1.95 and 3.9, set 0.1 in from the edges and sunk 0.2
        // into the ground.
        for (double x = -Half + 0.1; x < Half; x += 1.95)
            foreach (double z in new[] { 0.1 - Deep, Deep - 0.1 }) f.Block((x - 0.08, -0.2, z - 0.08), (x + 0.08, High - 0.12, z + 0.08));
        // The tops lie at 0.675, 0.45 and 0.225, going away from the deck. Dividing by 4 for three
        // steps makes the last rise, onto the floor at 0.9, the same 0.225.
        for (int step = 0; step < 3; step++)
            f.Use(Larch).SolidBlock((-0.8, 0, -Deep - 0.35 * (step + 1)), (0.8, High * (3 - step) / 4, -Deep - 0.35 * step));
        f.At((0, High, 0), () => Railing(f));
        f.At((5.9, 0, 6), () => Boards.OnPosts(f, ShopGreen, 3.2, "THE DUCHESS", "POURS AT FOUR"), yaw: -110, scale: 1.35);
        f.At((-Half - 1.3, 0, -0.4), () => LittleThings.Bicycle(f, ShopRed), yaw: 70);
        f.At((0, 0, Deep + 4), () => SandPit(f));
        Puddles(f);
        f.At((-0.9, High, -0.35), () => LittleThings.TeaTable(f));
        // The sitters at z = -1.2 and z = 0.5 face each other across the tea table, which stands
        // midway at -0.35; whoever moves the table has to move them too.
        Staff.Put(f, static people => people.At((-3.3, High, 0.9), () => Figures.Cheer(people, 8), yaw: 6)
            .At((-2.5, High, 1), () => Figures.CheeringChild(people, 0), yaw: -4)
            .At((2.3, High, 0.8), () => Figures.Point(people, 13), yaw: -20)
            .At((3.2, High, 0.9), () => Figures.WatchingChild(people, 6), yaw: -30)
            .At((-1.6, High, -1.2), () => Figures.Sit(people, 5)).At((-0.6, High, -1.2), () => Figures.Sit(people, Figures.Hedda))
            .At((-1.1, High, 0.5), () => Figures.SittingChild(people, 4), yaw: 180)
            .At((-0.2, High, 0.5), () => Figures.Sit(people, Figures.OldMan), yaw: 180)
            .At((-6.6, 0, 8.6), () => Figures.Stand(people, 10), yaw: 109)
            .At((-6.2, 0, 7.7), () => Figures.CheeringChild(people, 6), yaw: 100));
        LittleThings.Balloons(f, (-6.8, 1.15, 8.8), 12);
        Queue(f);
    }

    /// <summary>Whoever has brought a bucket waits behind the pit for the next load.</summary>
    private static void Queue(Form f)
    {
        Finish[] paints = [ShopRed, CraneBlue, OstrinYellow, QuistGreen];
        for (int i = 0; i < 5; i++)
        {
            // x and z belong to one round, but i is shared by all of them, so At and Staff.Put
            // must run their lambdas at once. The fifth child gets the first one's paint again, as
            // there are four.
            double x = 4.6 - i * 1.15, z = 9.6 + i % 2 * 0.3;
            f.At((x + 0.4, 0, z - 0.2), () => Bucket(f, paints[i % paints.Length]));
            Staff.Put(f, people => people.At((x, 0, z), () => Wait(people, i), yaw: 200 + i * 4));
        }

        static void Wait(Form people, int number)
        {
            if (number % 2 == 0) Figures.CheeringChild(people, number + 8);
            else Figures.WatchingChild(people, number + 8);
        }
    }

    /// <summary>Between logs: a heap that is poured anew each day, a castle, and diggers for small drivers.</summary>
    private static void SandPit(Form f)
    {
        const double Wide = 5, Long = 3.2, Log = 0.16;
        f.Use(freshSand).Block((-Wide, -0.1, -Long), (Wide, 0.08, Long)).Use(Larch.Lighter(-14));
        // The logs' radius is also the height of their middle, so they rest on the ground. They
        // run 0.2 past the corners, where the two pairs cross.
        foreach (double z in new[] { -Long, Long }) f.Cylinder((-Wide - 0.2, Log, z), (Wide + 0.2, Log, z), Log, 10, 0.02);
        foreach (double x in new[] { -Wide, Wide }) f.Cylinder((x, Log, -Long - 0.2), (x, Log, Long + 0.2), Log, 10, 0.02);
        // The origin lies 0.02 under the sand's surface at 0.08, so that heaps and toys sink in a
        // little and show no gap.
        f.At((0, 0.06, 0), () =>
        {
            Industry.Mound(f, (-1.4, 0, 1.2), 1.9, freshSand.Lighter(8));
            Industry.Mound(f, (3.2, 0, 1.9), 0.8, freshSand);
            StreetBeach.Castle(f, (1.6, 0, -0.5), 0.95, 190);
            f.At((3.9, 0, -0.9), () => SandDigger(f, OstrinYellow), yaw: 150)
                .At((-4.1, 0, 2.3), () => SandDigger(f, ShopRed.Lighter(30)), yaw: 100);
            f.At((-2.7, 0, -2.2), () => Bucket(f, CraneBlue)).At((0.1, 0, -2.1), () => Bucket(f, ShopRed))
                .At((2.9, 0, -2.3), () => Bucket(f, QuistGreen));
            // The first two children repeat the places and yaws of the diggers above, and 0.42 is
            // the top of the seat in SandDigger. Change them together.
            Staff.Put(f, static people => people.At((3.9, 0, -0.9), () => Figures.SittingChild(people, 4, 0.42), yaw: 150)
                .At((-4.1, 0, 2.3), () => Figures.SittingChild(people, 2, 0.42), yaw: 100)
                .At((0.5, 0, -1.5), () => Figures.KneelingChild(people, 5), yaw: 50)
                .At((2.3, 0, -1.9), () => Figures.KneelingChild(people, 7), yaw: -20)
                .At((1, 0, -2.3), () => Figures.CheeringChild(people, 3), yaw: -30)
                .At((-0.3, 0, -2.2), () => Figures.CheeringChild(people, 1), yaw: -15)
                .At((-3.4, 0.1, 2.9), () => Figures.CheeringChild(people, 6), yaw: 130));
        });
    }

    /// <summary>A seat that turns on its foot, with two levers, an arm and a scoop.</summary>
    private static void SandDigger(Form f, Finish paint)
    {
        f.Use(FrameDark).Cylinder((0, 0, 0), (0, 0.3, 0), 0.16, 12, 0.02).Use(paint).Box((-0.2, 0.3, -0.2), (0.2, 0.42, 0.2), 0.03)
            .Beam((0, 0.34, 0.15), (0, 0.34, 0.45), 0.08).Beam((0, 0.34, 0.42), (0, 0.95, 0.85), 0.08, 0.1)
            .Beam((0, 0.95, 0.82), (0, 0.4, 1.35), 0.07, 0.09)
            .Front(-0.14, 0.14, 0, (1.25, 0.42), (1.5, 0.36), (1.5, 0.14), (1.3, 0.1), (1.18, 0.2)).Use(Chrome);
        // The levers take the chrome that the chain above sets as its last step.
        foreach (double x in new[] { -0.14, 0.14 }) f.Beam((x, 0.34, 0.4), (x, 0.74, 0.36), 0.025);
    }

    /// <summary>
    /// The sand starts 0.02 below the rim with radius 0.12, while the bucket is about 0.126 wide
    /// inside there, so the heap does not poke through the wall.
    /// </summary>
    private static void Bucket(Form f, Finish paint) => f.Use(paint).Cone((0, 0, 0), (0, 0.22, 0), 0.09, 0.13, 12, 0).Use(freshSand)
        .Cone((0, 0.2, 0), (0, 0.27, 0), 0.12, 0.02, 10, 0);

    /// <summary>What last night's rain has left where wheels turn, and stones beside it.</summary>
    private static void Puddles(Form f)
    {
        var dice = new Dice(12);
        foreach (var (x, z, radius) in new[] { (-7.6, 5.4, 1.5), (-8.4, 1.7, 0.8), (2.2, 10.2, 1.7), (-4.8, 11.4, 1.1) })
        {
            Flat[] rim = [.. Enumerable.Range(0, 18).Select(i =>
            {
                // Two waves bend the rim between 0.54 and 1.06 of the radius. The puddle's own x
                // and z shift the waves, so that no two puddles here have the same outline.
                double turn = i * Math.Tau / 18, away = radius * (0.8 + 0.16 * Math.Sin(2 * turn + x) + 0.1 * Math.Sin(5 * turn + z));
                return new Flat(x + 1.5 * away * Math.Cos(turn), z + 0.7 * away * Math.Sin(turn));
            })];
            f.Use(GardenSoil.Lighter(-26));
            // Triangles run from the middle to the widened rim, and the modulo joins the last
            // point to the first. The earth lies at 0.02 and the water at 0.03, so the earth shows
            // as a band round the water.
            for (int i = 0; i < rim.Length; i++) // wet earth
            {
                Flat a = Wider(rim[i]), b = Wider(rim[(i + 1) % rim.Length]);
                // The next point comes before this one; swapped, the triangle would face the other
                // way.
                f.Patch((x, 0.02, z), (b.X, 0.02, b.Y), (a.X, 0.02, a.Y));
            }
            f.Use(PondWater).Pool(0.03, 0.3, rim);
            for (int i = 0; i < (f.Coarse ? 0 : 14); i++)
            {
                double turn = dice.Between(0, Math.Tau), away = radius * dice.Between(1, 1.5), size = dice.Between(0.04, 0.15);
                // i * 5 % 4 runs through 0, 1, 2, 3, so the shades repeat as -20, -11, -2 and 7.
                Undergrowth.Pebble(f.Use(Rock.Lighter(i * 5 % 4 * 9 - 20)),
                    (x + 1.5 * away * Math.Cos(turn), -0.02, z + 0.8 * away * Math.Sin(turn)), size, i * 50);
            }

            Flat Wider(Flat place) => new(x + (place.X - x) * 1.2, z + (place.Y - z) * 1.3);
        }
    }

    /// <summary>
    /// Railings stand at the front and the two sides; the back stays open for the steps. The origin
    /// is the floor, as Build calls this at High.
    /// </summary>
    private static void Railing(Form f)
    {
        f.Use(FrameWhite).Solid((-Half, 0, Deep - 0.1), (Half, Rail, Deep))
            .Beam((-Half, Rail, Deep - 0.05), (Half, Rail, Deep - 0.05), 0.08);
        for (double x = -Half; x <= Half; x += f.Coarse ? 2 : 0.2) f.Beam((x, 0, Deep - 0.05), (x, Rail, Deep - 0.05), 0.03);
        foreach (double x in new[] { 0.04 - Half, Half - 0.04 })
            f.Solid((x - 0.04, 0, -Deep), (x + 0.04, Rail, Deep)).Beam((x, Rail, -Deep), (x, Rail, Deep), 0.08)
                .Beam((x, Rail / 2, -Deep), (x, Rail / 2, Deep), 0.04).Beam((x, 0, 0.04 - Deep), (x, Rail, 0.04 - Deep), 0.08);
    }
}
