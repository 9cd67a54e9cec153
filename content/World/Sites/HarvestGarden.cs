/*
 * Builds two garden plots into a Form, Supper for one and Field for the other, each measured from
 * the middle of its plot. Both lay straw and then share the same planters: Rows goes through
 * Vegetable to Cabbage and Leaf, and Sunflowers places single Sunflower plants. Whatever runs
 * inside an At lambda is measured from the place and turn given to that At, so small parts are
 * modelled round their own origin. Chance comes from Dice with fixed seeds, which makes the seed
 * arguments part of the layout. Where f.Coarse is set, the same methods make fewer and simpler
 * shapes.
 */
using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// Two plots of clean soil on which anything grows. Until somebody builds there the neighbours do, and hold their harvest supper round a
/// pumpkin that has become a house. The street lies towards +z.
/// </summary>
internal static class HarvestGarden
{
    /// <summary>
    /// Metres from the middle of a plot to its edge, in x and in z.
    /// </summary>
    private const double Half = 11.6;

    /// <summary>
    /// The middle of the pumpkin house. The second number of a Flat is used as z.
    /// </summary>
    private static readonly Flat house = (3.2, 1.4);

    private static readonly Finish trodden = new(0x7C6446, SurfaceKind.Earth), seeds = new(0x3C2A1C, SurfaceKind.Cloth),
        petal = new(0xE0A020, SurfaceKind.Cloth), cabbage = new(0x7E9A58, SurfaceKind.Cloth), redCabbage = new(0x6A4260, SurfaceKind.Cloth);

    /// <summary>The first plot: supper, music and the pumpkin.</summary>
    public static void Supper(Form f)
    {
        Straw(f, (0.4, 1.8), 6.9, 8.6);
        f.At((house.X, 0, house.Y), () => PumpkinHouse.Build(f), yaw: -16);
        f.At((-4.7, 0.06, 2.7), () => Band(f), yaw: 6);
        Table(f);
        Guests(f);
        Lamps(f);
        Sunflowers(f, plot: 1);
        // Between these two beds x stays free from -2.3 to 0.9, which is the way in from the
        // street.
        Rows(f, (-Half, 5.4), (-2.3, 10.2), 3, isByTheWay: true);
        Rows(f, (0.9, 6.4), (8.6, 10.2), 2, isByTheWay: true);
        // The seeds become 90, 91, 96 and 101, so seed % 4 differs for all four and each head
        // leans at another angle.
        foreach (var (x, z, high) in new[] { (10, 6.2, 1.45), (10.2, 6.5, 2.2), (10.7, 6.4, 1.8), (11.3, 6.2, 2.4) }) // beside the way in
            f.At((x, 0, z), () => Sunflower(f, high, (int)(x * 9), isClose: true), yaw: -38);
    }

    /// <summary>The second plot: more rows, and somebody who guards them.</summary>
    public static void Field(Form f)
    {
        Sunflowers(f, plot: 2);
        Rows(f, (-Half, -Half), (Half, -9.2), 4);
        // These four beds leave a cross of paths, x from -1 to 1 and z from 1 to 3, in which the
        // straw, the figures and the scarecrow have their places. Seeds 5 to 8 also let each bed
        // begin with another vegetable.
        Rows(f, (-Half, -5), (-1, 1), 5);
        Rows(f, (1, -5), (Half, 1), 6);
        Rows(f, (-Half, 3), (-1, Half), 7);
        Rows(f, (1, 3), (Half, Half), 8);
        // The outline swells to 1.08 at most, so 0.9 becomes 0.97 and stays within the path of 1
        // to either side.
        Straw(f, (0, 3), 0.9, 8.6);
        f.At((-4.6, 0, 2), () => Scarecrow(f), yaw: 10);
        f.At((5.2, 0, 2), () => LittleThings.Wheelbarrow(f, ShopRed), yaw: 80).At((6.4, 0, 2.1), () => Figures.Kneel(f, 18), yaw: 20)
            .At((-7.8, 0, 2.1), () => Figures.Work(f, 11), yaw: 170).At((0.1, 0.06, 6), () => Figures.RunningChild(f, 2), yaw: 200);
        f.At((2.9, 0, Half - 0.3), () => Boards.OnPosts(f, ShopGreen, 3, "PLOT 2", "RADISHES UNTIL FURTHER NOTICE"), yaw: 8);
    }

    /// <summary>Strewn where one walks, an oval without a straight edge.</summary>
    private static void Straw(Form f, Flat middle, double wide, double deep)
    {
        const int Corners = 36;
        f.Use(trodden).Top(-0.1, 0.05, 0, [.. Enumerable.Range(0, Corners).Select(i =>
        {
            // Whole numbers of waves, 5 and 11, let the outline close without a jump after a full
            // turn.
            double turn = i * Math.Tau / Corners, away = 1 + 0.05 * Math.Sin(turn * 5) + 0.03 * Math.Sin(turn * 11);
            return new Flat(middle.X + wide * away * Math.Cos(turn), middle.Y + deep * away * Math.Sin(turn));
        })]);
        // The corners at 0.75 lie 0.75 * 1.41 = 1.06 radii out, about on the edge of the oval. The
        // number of stalks follows the area: 6.9 * 8.6 * 75 gives 4450 for the supper.
        Undergrowth.Stalks(f, (middle.X - wide * 0.75, middle.Y - deep * 0.75), (middle.X + wide * 0.75, middle.Y + deep * 0.75), 0.05,
            (int)(wide * deep * (f.Coarse ? 4 : 75)), 5);
    }

    /// <summary>Ridges of turned earth along x with a vegetable on each step, between two corners.</summary>
    /// <param name="isByTheWay">One sees each leaf.</param>
    private static void Rows(Form f, Flat from, Flat to, int seed, bool isByTheWay = false)
    {
        const double Apart = 0.95, Ridge = 0.17;
        var dice = new Dice(seed);
        // The seed also chooses the first vegetable, as row % 4 is the kind: seed 3 gives red
        // cabbage, cabbage, bush, pumpkin and so on.
        int row = seed;
        foreach (double x in new[] { from.X, to.X }) f.Use(WoodPale).Block((x - 0.03, -0.1, from.Y), (x + 0.03, Ridge + 0.04, to.Y));
        // Only the middle of a ridge has to lie before to.Y. From -11.6 to -9.2 the middles are
        // -11.125, -10.175 and -9.225, so the last ridge reaches 0.435 beyond the bed.
        for (double z = from.Y + Apart / 2; z < to.Y; z += Apart, row++)
        {
            f.Use(GardenSoil.Lighter(row % 3 * 4)).Front(from.X, to.X, 0, (z - 0.46, -0.1), (z - 0.46, 0.03), (z - 0.18, Ridge),
                (z + 0.18, Ridge), (z + 0.46, 0.03), (z + 0.46, -0.1));
            // Pumpkins, kind 2, need 1.3 metres each. Coarse rows stretch every step by 2.5.
            for (double x = from.X + 0.3; x < to.X; x += (row % 4 == 2 ? 1.3 : isByTheWay ? 0.74 : 0.86) * (f.Coarse ? 2.5 : 1))
            {
                // The lambda reads the loop's own row, so it relies on At calling it before the
                // loop goes on. Each draw from dice shifts those after it: one more here
                // rearranges the rest of the bed.
                f.At((x, Ridge - 0.03, z + dice.Between(-0.05, 0.05)), () => Vegetable(f, row % 4, dice.Next(99), isByTheWay),
                    yaw: dice.Between(0, 360));
                // Clods lie only on the +z slope of the ridge, the one that faces the street.
                for (int i = 0; i < (f.Coarse ? 0 : isByTheWay ? 2 : 1); i++)
                    f.At((x + dice.Between(-0.3, 0.3), 0.05, z + dice.Between(0.2, 0.42)), () =>
                        Undergrowth.Lump(f, i + row, GardenSoil, sharp: false, 2), scale: dice.Between(0.09, 0.2));
            }
        }
    }

    private static void Vegetable(Form f, int kind, int seed, bool isClose)
    {
        // Five sizes from 0.85 to 1.17; seed 42 gives 0.85 + 2 * 0.08 = 1.01.
        double size = 0.85 + seed % 5 * 0.08;
        if (kind == 0) f.At((0, 0, 0), () => Cabbage(f, cabbage, isClose), scale: size);
        else if (kind == 1) Undergrowth.Bush(f, seed, 0.5, 0.42, f.Coarse ? 3 : 18, LeafLime.Lighter(18));
        else if (kind == 3) f.At((0, 0, 0), () => Cabbage(f, redCabbage, isClose), scale: size);
        else
        {
            if (isClose) PumpkinHouse.Prize(f, 0.3 * size);
            else LittleThings.Pumpkin(f, 1.25 * size);
            f.At((0.42, 0, 0.1), () => Undergrowth.Bush(f, seed, 0.6, 0.3, f.Coarse ? 2 : 12, LeafOak));
        }
    }

    /// <summary>A head in a rosette of leaves.</summary>
    private static void Cabbage(Form f, Finish leaf, bool isClose)
    {
        if (f.Coarse)
        {
            // Each pair is a height and the radius there.
            f.Use(leaf).Lathe((0, 0, 0), (0, 1, 0), 6, (0, 0.32), (0.2, 0.26), (0.29, 0));
            return;
        }
        f.Use(leaf.Lighter(34))
            .Lathe((0, 0, 0), (0, 1, 0), isClose ? 12 : 8, (0, 0.08), (0.08, 0.16), (0.18, 0.16), (0.26, 0.1), (0.29, 0));
        // Steps of 137 degrees keep leaves from lying on each other: the fourth comes to 51,
        // between the first and the second. Every third leaf is of the same tier, and later tiers
        // are shorter, lower and darker.
        for (int i = 0; i < (isClose ? 8 : 3); i++)
            f.At((0, 0, 0), () => Leaf(f, leaf.Lighter(i % 3 * -8), 0.3 - i % 3 * 0.04, 0.28 - i % 3 * 0.07, isClose), yaw: i * 137);
    }

    /// <summary>It grows from the origin towards +z, cupped round the head, with a crinkled edge that falls outwards.</summary>
    private static void Leaf(Form f, Finish leaf, double length, double high, bool isClose)
    {
        const int Rows = 2;
        // Has to be even: the rib needs a strip on either side of the middle, and the underside
        // takes every second point yet must keep both edges.
        int strips = isClose ? 6 : 4;
        Point[][] blade = [.. Enumerable.Range(0, Rows + 1).Select(i =>
        {
            // Half the width: about 0.1 at the stalk, 0.2 halfway and 0.13 at the tip.
            double along = (double)i / Rows, wide = 0.05 + 0.15 * Math.Sin(Math.PI * (0.1 + 0.72 * along));
            return Enumerable.Range(0, strips + 1).Select(j =>
            {
                // From -1 to 1 across the leaf. Only the tip and both edges are crinkled, by
                // lifting every other point.
                double aside = 2.0 * j / strips - 1, crinkle = i == Rows || j % strips == 0 ? (i + j) % 2 * 0.025 : 0;
                // The sine peaks at 0.81 of the length, so the tip hangs a little below the
                // highest part.
                return new Point(wide * aside, high * Math.Sin(Math.PI * 0.62 * along) + crinkle + 0.03 * aside * aside,
                    0.07 + length * along - 0.07 * aside * aside * along);
            }).ToArray();
        })];
        // True for the two strips beside the middle, 2 and 3 of 6, which make a pale rib.
        f.Loft(blade, (_, j) => Math.Abs(2 * j + 1 - strips) == 1 ? leaf.Lighter(12) : leaf);
        if (!isClose) return;
        // Reversing the rows turns the faces over, so the leaf is seen from below too.
        Point[][] below = [.. blade.Reverse().Select(static row => row.Where(static (_, i) => i % 2 == 0).ToArray())];
        f.Loft(below, (_, _) => leaf.Lighter(-8));
    }

    /// <summary>Three rows across a plot that look at the street.</summary>
    private static void Sunflowers(Form f, int plot)
    {
        // The plot's number is the seed, so the two plots don't repeat each other.
        var dice = new Dice(plot);
        foreach (double z in new[] { -6.4, -7.3, -8.2 })
            for (double x = 0.3 - Half; x < Half; x += f.Coarse ? 1.5 : 0.84)
                f.At((x + dice.Between(-0.15, 0.15), 0, z + dice.Between(-0.2, 0.2)), () =>
                    Sunflower(f, dice.Between(1.7, 2.7), dice.Next(99)), yaw: dice.Between(-28, 28));
    }

    private static void Sunflower(Form f, double high, int seed, bool isClose = false)
    {
        if (!f.Coarse) f.Use(cabbage.Lighter(-30)).Beam((0, -0.1, 0), (0, high, 0), 0.035);
        Undergrowth.Bush(f, seed, 0.75, high * 0.85, f.Coarse ? 4 : 14, LeafLime);
        f.At((0, high, 0.04), () =>
        {
            f.Use(seeds).Cone((0, 0, -0.03), (0, 0, 0.05), 0.15, 0.11, isClose ? 14 : 10, 0);
            int petals = f.Coarse ? 6 : isClose ? 26 : 16;
            // Half a petal's width, 0.2 from the middle. Fewer petals are wider, so that they
            // overlap equally whether there are 6, 16 or 26.
            double wide = 0.9 / petals;
            for (int i = 0; i < petals; i++)
            {
                // Every second petal is shorter and lies further forward. The counts are even, so
                // this alternates all the way round.
                double tip = 0.33 - i % 2 * 0.03, z = i % 2 * 0.015;
                // The second pane has the same corners in the opposite order, for the back.
                f.At((0, 0, 0), () => f.Use(petal.Lighter(i % 2 * 14))
                    .Pane((0, 0.1, z), (wide, 0.2, z + 0.02), (0, tip, z), (-wide, 0.2, z + 0.02))
                    .Pane((0, 0.1, z), (-wide, 0.2, z + 0.02), (0, tip, z), (wide, 0.2, z + 0.02)), pitch: i * 360.0 / petals);
            }
        }, roll: 8 + seed % 4 * 5);
    }

    /// <summary>The barrels that lay here were three. Scrubbed and tuned, they have come back as a band.</summary>
    private static void Band(Form f)
    {
        const string Name = "TAR";
        Finish[] paints = [ShopRed.Lighter(24), TrevaBlue, OstrinYellow];
        // Name and paints are read with the same i and need equal lengths. The lambda must run at
        // once, since after the loop i is 3 and past the end of both.
        for (int i = 0; i < Name.Length; i++)
            f.At((i * 1.5 - 1.5, 0, i % 2 * -0.3), () =>
            {
                Figures.Work(f, 15 + i * 4);
                f.At((0, 0, 0.6), () => Drum(f, paints[i], Name[i]));
            }, yaw: 12 - i * 12);
    }

    /// <summary>A barrel with a pan of polished steel on its lid.</summary>
    private static void Drum(Form f, Finish paint, char letter)
    {
        const double Rim = 0.305, High = 0.95;
        f.Stands("Drum", (-Rim, 0, -Rim), (Rim, High, Rim));
        Stores.Drum(f, paint.On(SurfaceKind.Lacquer));
        f.Use(Chrome).Lathe((0, 0, 0), (0, 1, 0), 24, (High - 0.08, Rim), (High, Rim), (High, Rim - 0.03), (High - 0.04, 0.16),
            (High - 0.05, 0));
        if (!f.Coarse) f.Use(FrameWhite).Words(letter.ToString(), (0, 0.445, Rim), 0.23);
    }

    /// <summary>Three tables in a row, and soup for whoever has dug.</summary>
    private static void Table(Form f)
    {
        for (int i = 0; i < 3; i++)
            f.At((i * 2.5 - 6.4, 0.05, -2.6), () =>
            {
                LittleThings.TeaTable(f);
                f.At((0.9, 0.74, 0), () => Lights.Candle(f));
                for (int seat = 0; seat < 6; seat++)
                {
                    // Guests 40 to 57. Of these 46 and 53 leave their seats empty, and 42, 47, 52
                    // and 57 are children.
                    int who = i * 6 + seat + 40;
                    double x = seat % 3 * 0.78 - 0.78;
                    if (who % 7 == 4) continue;
                    f.At((x, 0, seat < 3 ? -0.85 : 0.85), () =>
                    {
                        if (who % 5 == 2) Figures.SittingChild(f, who);
                        else Figures.Sit(f, who);
                    }, yaw: seat < 3 ? 0 : 180);
                }
            });
    }

    private static void Guests(Form f)
    {
        f.At((-1.1, 0.06, 3.9), () => Figures.Dance(f, 12, 3), yaw: 50).At((-2.3, 0.06, 1.5), () => Figures.Dance(f, 9, 22), yaw: -30);
        f.At((-7.6, 0.1, 4.7), () => Figures.Kneel(f, 18), yaw: 10);
        // This start and the next count from PumpkinHouse.Leaves, so both follow if that changes,
        // the second 0.3 after the first.
        f.At((4.5, 0.06, 4.5), () => Surprises.Reacts(f, PumpkinHouse.Leaves + 0.4, static talks => Figures.Talk(talks, Figures.Hedda),
            static sees => Figures.Startle(sees, Figures.Hedda)), yaw: 95);
        f.At((6.2, 0.06, 4.7), () => Surprises.Reacts(f, PumpkinHouse.Leaves + 0.7, static talks => Figures.Talk(talks, 10),
            static ducks => Figures.Duck(ducks, 10)), yaw: -80);
        // The last pumpkin lies in the wheelbarrow, so move the two together.
        f.At((-2.5, 0.06, 4.9), () => LittleThings.Crate(f, ShopRed.Lighter(20)), yaw: 12)
            .At((-1.7, 0.05, 7.3), () => LittleThings.Dog(f, WoodPale), yaw: 70)
            .At((4.9, 0.05, 5.5), () => LittleThings.Wheelbarrow(f, ShopGreen), yaw: -70)
            .At((4.8, 0.66, 5.5), () => PumpkinHouse.Prize(f, 0.36));
        foreach (var (x, z, size) in new[] { (2.3, 5.9, 0.36), (1.9, 6.3, 0.24), (3, 6.1, 0.28) })
            f.At((x, 0.04, z), () => PumpkinHouse.Prize(f, size), yaw: x * 50);
    }

    /// <summary>From post to post, behind the table and beside it.</summary>
    private static void Lamps(Form f)
    {
        const double High = 3.6;
        Flat[] posts = [(-7.2, 5.2), (-7.8, -4.2), (0.2, -4.8), (7.6, -4.4)];
        for (int i = 0; i < posts.Length; i++)
        {
            f.At((posts[i].X, 0, posts[i].Y), () => Lights.Post(f, High));
            // Each string runs to the next post, so the last has none; the bunting joins the first
            // two.
            if (i is 1 or 2) Lights.Festoon(f, (posts[i].X, High, posts[i].Y), (posts[i + 1].X, High, posts[i + 1].Y), 0.5);
        }
        LittleThings.Bunting(f, (posts[0].X, High - 0.1, posts[0].Y), (posts[1].X, High - 0.1, posts[1].Y));
        // Midway between the second and third posts. Over 8 metres of x they differ by -0.6 in z,
        // which is the 4.3 degrees, and the cloth's top at 2.72 + 0.78 = 3.5 hangs just under the
        // lamps.
        f.At((-3.8, 2.72, -4.5), () => f.Use(Linen).Block((-3.9, 0, -0.02), (3.9, 0.78, 0)).Use(ShopGreen.On(SurfaceKind.Cloth))
            .Words("GASWORKS GARDENS", (0, 0.39, 0.01), 0.52, 7.2), yaw: 4.3);
    }

    /// <summary>It has kept the crew's helmet and vest. The crows take it for the foreman.</summary>
    private static void Scarecrow(Form f)
    {
        // Each ring begins with its height. The stripe is slightly wider than the vest at that
        // height, or it would vanish inside, and the helmet starts at 1.84, below the top of the
        // head at 1.9.
        f.Use(WoodPale).Beam((0, -0.2, 0), (0, 1.9, 0), 0.07).Beam((-0.8, 1.45, 0), (0.8, 1.45, 0), 0.06).Use(SafetyVest)
            .Loft(10, (0.8, 0, 0.15, 0.3), (1.1, 0, 0.17, 0.28), (1.48, 0, 0.14, 0.3), (1.56, 0, 0, 0)).Use(VestStripe)
            .Loft(10, (1, 0, 0.175, 0.3), (1.07, 0, 0.18, 0.295)).Use(Linen)
            .Loft(10, (1.58, 0, 0, 0), (1.64, 0, 0.1, 0.1), (1.78, 0, 0.13, 0.13), (1.9, 0, 0.1, 0.1)).Use(OstrinYellow)
            .Loft(12, (1.84, 0, 0.19, 0.17), (1.87, 0, 0.16, 0.15), (2, 0, 0.1, 0.1), (2.03, 0, 0, 0));
    }
}
