/*
 * Draws the paving, planting, walls and ponds of a garden into a `Form`. The methods keep nothing
 * between calls: what looks random comes from a seed, a `Dice` made from one or a loop index, so
 * the same arguments lead to the same layout. `Use` sets the finish for the shapes after it, and
 * `At` moves and turns what its action draws, so the order of calls matters. When `f.Coarse` is
 * set, many methods thin out their plants and stones or leave them away, while the ground below
 * stays.
 */
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Finishing;

/// <summary>Paths, beds and borders, with which the crew and the neighbours finish the ground.</summary>
internal static class Gardening
{
    /// <summary>Metres over the ground: grass grows up to it, wheels don't feel it.</summary>
    private const double Thin = 0.05;

    /// <summary>Wet gravel along a shore.</summary>
    private static readonly Finish shingle = new(0x74694F, SurfaceKind.Earth);

    /// <summary>
    /// Border picks from these by dice, Ring and Shrub by seed modulo the length, so adding or
    /// reordering entries recolours gardens that already exist.
    /// </summary>
    private static readonly Finish[] blossoms = [BlossomRose, BlossomGold, BlossomPale, FlowerWhite, BlossomRose.Lighter(20)];

    /// <summary>A way of so many metres across, which winds past the corners and has round ends.</summary>
    public static void Path(Form f, Finish surface, double width, params Flat[] corners)
    {
        const int Rounds = 2;
        Flat[] course = corners;
        for (int i = 0; i < Rounds; i++) course = CutCorners(course);
        f.Use(surface).Top(-0.1, Thin, 0, Contour.Sheet(width, course));
        // The discs end at 0.048, 2 mm below the sheet's 0.05, so that the half which overlaps the
        // sheet doesn't share a plane with it. They need no `Use`, as the path's surface is still
        // set.
        foreach (Flat end in new[] { course[0], course[^1] })
            f.Cylinder((end.X, -0.1, end.Y), (end.X, Thin - 0.002, end.Y), width / 2, 14, 0);
    }

    /// <summary>
    /// Replaces each side by its points at a quarter and three quarters and keeps both ends, so
    /// (0,0), (4,0), (4,4) becomes (0,0), (1,0), (3,0), (4,1), (4,3), (4,4). Each round doubles the
    /// number of points, and the inner corners disappear. An empty course throws at `course[0]`.
    /// </summary>
    private static Flat[] CutCorners(Flat[] course)
    {
        const double Cut = 0.25;
        return [course[0], .. course.Zip(course.Skip(1)).SelectMany(static side => new[] { Between(side, Cut), Between(side, 1 - Cut) }),
            course[^1]];

        static Flat Between((Flat From, Flat To) side, double share) =>
            new(double.Lerp(side.From.X, side.To.X, share), double.Lerp(side.From.Y, side.To.Y, share));
    }

    /// <summary>Wild flowers between two corners.</summary>
    /// <param name="blankets">Where somebody lies in the grass.</param>
    public static void FlowerMeadow(Form f, Flat from, Flat to, int seed, params Flat[] blankets)
    {
        const double Each = 2.2, Free = 1.9; // square metres, and metres
        var dice = new Dice(seed);
        // A field of 10 by 10 m gives 100 / 2.2 = 45.45, so 46 tries. If `to` lies below `from` on
        // just one axis, the product is negative and nothing grows.
        for (int i = 0; i < (to.X - from.X) * (to.Y - from.Y) / Each; i++)
        {
            double x = dice.Between(from.X, to.X), z = dice.Between(from.Y, to.Y);
            int bush = dice.Next(99);
            Finish blossom = dice.Pick(FlowerWhite, FlowerGold, BlossomPale, BlossomRose, GrassBlade);
            // Tested only after all the dice for this bush are thrown, so laying a blanket removes
            // the bushes under it without moving the others.
            if (Array.Exists(blankets, at => Math.Pow(at.X - x, 2) + Math.Pow(at.Y - z, 2) < Free * Free)) continue;
            f.At((x, -0.03, z), () => Undergrowth.Bush(f, bush, 0.9, 0.55, f.Coarse ? 2 : 9, blossom));
        }
    }

    /// <summary>Daisies, buttercups and clover between the blades of a lawn, in patches, as they spread.</summary>
    public static void Daisies(Form f, Flat from, Flat to, int seed)
    {
        const double Patch = 0.75, Highest = 0.25; // patches in four square metres, and metres
        const int Flowers = 26;
        if (f.Coarse) return;
        // White stands here twice, which gives it two of the four places to be picked from. The
        // kind is chosen once per patch, not per flower.
        Finish[] kinds = [FlowerWhite, FlowerWhite, FlowerGold, BlossomPale];
        var dice = new Dice(seed);
        // A lawn of 8 by 8 m gets 0.75 * 64 / 4 = 12 patches, with 26 flowers in each.
        for (int i = 0; i < Patch * (to.X - from.X) * (to.Y - from.Y) / 4; i++)
        {
            double x = dice.Between(from.X, to.X), z = dice.Between(from.Y, to.Y), wide = dice.Between(0.4, 1.1);
            Finish kind = dice.Pick(kinds);
            for (int flower = 0; flower < Flowers; flower++)
            {
                // The distance grows straight with the throw, without a square root, so with even
                // throws the flowers crowd towards the middle of their patch.
                double turn = dice.Between(0, Math.Tau), away = wide * dice.Between(0, 1), size = dice.Between(0.022, 0.04);
                f.At((x + away * Math.Cos(turn), dice.Between(0.14, Highest), z + away * Math.Sin(turn)), () =>
                {
                    f.Use(kind).Floor(-size, -size, size, size, 0);
                    // The golden heart is 35% as wide as the flower and lies 4 mm above it, since
                    // in the same plane the two would fight for the same pixels.
                    if (kind == FlowerWhite) f.Use(FlowerGold).Floor(-size * 0.35, -size * 0.35, size * 0.35, size * 0.35, 0.004);
                }, yaw: turn * 50, pitch: 14);
            }
        }
    }

    /// <summary>Apples that have fallen into the grass round a tree, so many metres from it.</summary>
    public static void Windfall(Form f, double away, int seed = 1)
    {
        const int Fallen = 9;
        const double Lying = 0.1;
        var dice = new Dice(seed);
        for (int i = 0; i < (f.Coarse ? 0 : Fallen); i++)
        {
            (double sin, double cos) = Math.SinCos(i * 2.4);
            // Successive apples are 2.4 radians apart, about 137.5 degrees, so they don't line up
            // in spokes. The throw keeps them between half of `away` and all of it.
            double far = away * dice.Between(0.5, 1);
            f.Use(i % 3 == 0 ? Mustard : ShopRed).At((cos * far, Lying, sin * far), () => Growth.Apple(f));
        }
    }

    /// <summary>A place with a kerb of stones, such as for a table. Its corners stand on a circle unless told otherwise.</summary>
    public static void Terrace(Form f, Finish surface, Point middle, double radius, double stretch = 1)
    {
        const int Corners = 22;
        // `stretch` widens x only: radius 2 with stretch 1.5 gives a place 6 m along x and 4 m
        // along z. The height of `middle` isn't used.
        Flat[] rim = [.. Enumerable.Range(0, Corners).Select(i =>
        {
            (double sin, double cos) = Math.SinCos(i * Math.Tau / Corners);
            return new Flat(middle.X + radius * stretch * cos, middle.Z + radius * sin);
        })];
        // At 0.06 this lies 1 cm above the surface of a path, so a path that runs into the terrace
        // disappears under it.
        f.Use(surface).Top(-0.1, Thin + 0.01, 0, rim);
        for (int i = 0; i < Corners; i++)
        {
            // The remainder closes the kerb: the last stone, 21, runs from corner 21 back to
            // corner 0.
            Flat a = rim[i], b = rim[(i + 1) % Corners];
            f.Use(i % 3 == 0 ? Limestone : OldStone).Beam((a.X, Thin, a.Y), (b.X, Thin, b.Y), 0.16, 0.1);
        }
    }

    /// <summary>A bed of flowers along x behind low stones; the lower ones stand in front, towards +z.</summary>
    public static void Border(Form f, double length, double depth = 1.1, int seed = 1)
    {
        f.Stands("Bed", (0, 0.08, -depth / 2), (length, 0.45, depth / 2));
        var dice = new Dice(seed);
        f.Use(GardenSoil).Block((0, -0.1, -depth / 2), (length, 0.07, depth / 2));
        for (double x = 0; x < length && !f.Coarse; x += 0.42)
            f.Use(dice.Pick(Limestone, OldStone, Rock)).Block((x, -0.05, depth / 2), (x + 0.38, dice.Between(0.1, 0.16), depth / 2 + 0.16));
        for (double x = 0.35; x < length; x += f.Coarse ? 1.4 : 0.62)
        {
            Bush(dice.Pick(LeafOak, LeafLime, LeafHeather), -depth * 0.2, dice.Between(0.75, 1.1), 34);
            if (f.Coarse) continue;
            Bush(dice.Pick(blossoms), -depth * 0.12, dice.Between(0.7, 1), 18);
            Bush(dice.Pick(blossoms), depth * 0.28, dice.Between(0.4, 0.6), 20);

            // The dice are thrown inside the action, so the shapes depend on the order in which
            // `At` runs these actions.
            void Bush(Finish leaf, double z, double size, int cards) => f.At((x, 0.04, z),
                () => Undergrowth.Bush(f, dice.Next(900), size, size * 0.75, f.Coarse ? 5 : cards, leaf));
        }
    }

    /// <summary>Round the foot of a tree or a post.</summary>
    public static void Ring(Form f, double radius, int seed = 1)
    {
        f.Stands("Ring", (-radius * 0.8, 0.08, -radius * 0.8), (radius * 0.8, 0.4, radius * 0.8));
        // Sixteen stones per metre of radius leave about 0.39 m of the rim for each, and a stone
        // is 0.34 m wide, so a narrow gap remains at any size.
        int stones = f.Coarse ? 8 : (int)(radius * 16);
        f.Use(GardenSoil).Cylinder((0, -0.1, 0), (0, 0.07, 0), radius, 18, 0);
        // Each stone is drawn at `radius` along z and then swung round the centre by the yaw. The
        // action reads `i` itself, which a `for` loop shares between its rounds, so `At` has to
        // run it before the loop goes on.
        for (int i = 0; i < stones; i++)
            f.At((0, 0, 0), () => f.Use(i % 3 == 0 ? Limestone : OldStone)
                .Block((-0.17, -0.05, radius - 0.04), (0.17, 0.13 + i * 7 % 3 * 0.02, radius + 0.13)), yaw: i * 360.0 / stones);
        // The inner `At` moves a bush outwards and the outer one turns it round the centre. Eleven
        // steps of 33 degrees make 363, just about a full circle. `Math.Abs` is needed because a
        // remainder in C# keeps the sign, and a negative seed would give a negative index.
        for (int i = 0; i < (f.Coarse ? 4 : 11); i++)
            f.At((0, 0, 0), () => f.At((0, 0.05, radius * 0.68),
                () => Undergrowth.Bush(f, seed + i, 0.55, 0.4, f.Coarse ? 4 : 20,
                    i % 3 == 0 ? LeafLime : blossoms[Math.Abs(i + seed) % blossoms.Length])),
                yaw: i * 33 + seed * 11);
    }

    /// <summary>Rows of cabbages, beans on their poles and pumpkins: 4 m along x, 3 m deep.</summary>
    public static void Vegetables(Form f, int seed = 1)
    {
        const double Long = 4, Deep = 3;
        f.Stands("Vegetables", (0, 0.08, -Deep / 2), (Long, 0.6, Deep / 2)).Use(WoodPale);
        foreach (double z in new[] { -Deep / 2, Deep / 2 }) f.Beam((0, 0.1, z), (Long, 0.1, z), 0.06, 0.26);
        foreach (double x in new[] { 0, Long }) f.Beam((x, 0.1, -Deep / 2), (x, 0.1, Deep / 2), 0.06, 0.26);
        f.Use(GardenSoil).Block((0.03, -0.1, 0.03 - Deep / 2), (Long - 0.03, 0.17, Deep / 2 - 0.03));
        for (double x = 0.4; x < Long && !f.Coarse; x += 0.55)
        {
            // The two rows multiply x by 9 and by 7, so neighbours get different seeds: 3 and 2 at
            // x = 0.4, 8 and 6 at 0.95.
            f.At((x, 0.15, 0.95), () => Undergrowth.Bush(f, seed + (int)(x * 9), 0.45, 0.3, 16, LeafLime.Lighter(24)));
            f.At((x, 0.15, 0.2), () => Undergrowth.Bush(f, seed + (int)(x * 7), 0.5, 0.3, 16, LeafOak));
            f.Use(PipeOrange.On(Engine.SurfaceKind.Cloth)).Lathe((x + 0.2, 0.16, 0.5), (x + 0.2, 1, 0.5), 10, (0, 0.05), (0.04, 0.14),
                (0.13, 0.16), (0.2, 0.1), (0.18, 0));
        }
        for (double x = 0.5; x < Long; x += 0.75)
        {
            // Two poles with their feet apart in x and z meet at a height of 2 m, and the beans
            // grow round the line below that point. Unlike the cabbages, they are drawn on a
            // coarse form too.
            f.Use(WoodPale).Beam((x - 0.2, 0.1, -0.8), (x, 2, -0.95), 0.03).Beam((x + 0.2, 0.1, -1.1), (x, 2, -0.95), 0.03);
            f.At((x, 0.2, -0.95), () => Undergrowth.Bush(f, seed + (int)(x * 5), 0.6, 1.7, f.Coarse ? 6 : 40, LeafOak));
        }
    }

    /// <summary>An arch over a gate along x, grown over with roses.</summary>
    public static void RoseArch(Form f, double half = 0.9)
    {
        const double High = 2.3, Deep = 0.3;
        f.Use(WoodWhite);
        foreach (double x in new[] { -half, half })
        {
            foreach (double z in new[] { -Deep, Deep }) f.Block((x - 0.04, -0.2, z - 0.04), (x + 0.04, High, z + 0.04));
            for (double y = 0.3; y < High; y += 0.35) f.Beam((x, y, -Deep), (x, y, Deep), 0.03);
            // Only the two sides are solid, so with a `half` of 0.9 a passage of 1.6 m stays open.
            f.Solid((x - 0.1, 0, -Deep), (x + 0.1, High, Deep));
        }
        foreach (double z in new[] { -Deep, Deep }) f.Beam((-half - 0.2, High, z), (half + 0.2, High, z), 0.08);
        for (int i = 0; i < 11; i++)
        {
            // Eleven bushes take ten steps over half a circle: from x = -0.95, y = 0.7 at one
            // foot, over x = 0, y = 2.45 at the top, to the other foot.
            double turn = Math.PI * i / 10, x = -Math.Cos(turn) * (half + 0.05), y = 0.7 + 1.75 * Math.Sin(turn);
            f.At((x, y - 0.35, 0), () =>
            {
                Undergrowth.Bush(f, i, 0.85, 0.7, f.Coarse ? 6 : 40, LeafOak);
                if (!f.Coarse) Undergrowth.Bush(f, i + 20, 0.95, 0.78, 16, i % 3 == 0 ? BlossomPale : BlossomRose);
            });
        }
    }

    /// <summary>A dry stone wall along x.</summary>
    public static void StoneWall(Form f, double length, double height = 0.75)
    {
        // The length serves as the seed, so walls of equal length get equal stones, and a changed
        // length can change them all.
        var dice = new Dice((int)(length * 10));
        f.Use(OldStone).SolidBlock((0, -0.3, -0.2), (length, height - 0.06, 0.2));
        // The cap stones reach 2 cm down into the solid core and 5 cm out on both sides, so no gap
        // shows. `Math.Min` trims the last one: in a wall of 1 m it runs from 0.92 to 1.
        for (double x = 0; x < length && !f.Coarse; x += 0.46)
            f.Use(dice.Pick(Limestone, OldStone, Rock))
                .Block((x, height - 0.08, -0.25), (Math.Min(length, x + 0.43), height + dice.Between(0, 0.07), 0.25));
    }

    /// <summary>A tree with a trunk that stops nobody for long: only its middle is solid.</summary>
    public static void Tree(Form f, Point at, double height, Habit habit) => f.At(at, () =>
        Trees.Broad(f.Solid((-0.13, 0, -0.13), (0.13, 2.4, 0.13)), (int)Math.Abs(at.X * 3 + at.Z), height, f.Coarse ? 90 : 620, habit));

    /// <summary>Water in a shore of stones and reeds; the reeds stand where they hide least from the street.</summary>
    /// <param name="mouth">Metres across of what flows in on the side towards z = 0.</param>
    public static void Pond(Form f, Point middle, double along, double across, double mouth, Shore shore = Shore.Pebbles)
    {
        // The water lies 2.4 cm above the bed of the shore and 4 mm above `Thin`, the height up to
        // which grass grows.
        const double Level = 0.054, Bed = 0.03, Beach = 0.22, Shallow = 0.9;
        const int Corners = 40;
        bool isGrass = shore == Shore.Grass;
        f.Use(isGrass ? GardenSoil : shingle).Top(-0.1, Bed, 0, Rim(Beach));
        f.Use(PondWater).Pool(Level, Shallow, Rim(0), at => isGrass || IsMouth(at));
        Flat[] rim = Rim(Beach * 0.8);
        for (int i = 0; i < Corners; i++)
        {
            Flat at = rim[i];
            if (IsMouth(at)) continue;
            int seed = i;
            bool isInFront = at.Y > middle.Z + across * 0.3;
            // Corners 1, 5, 9 and so on get reeds, 3, 7, 11 a tuft, and the even ones a stone. In
            // front, towards +z, a corner due for reeds falls through to a stone, and tufts stay
            // smaller, so the view over the water remains open.
            if (i % 4 == 1 && !isInFront) Reeds(f, (at.X, 0, at.Y), 0.45, 6);
            else if (i % 4 == 3) f.At((at.X, -0.06, at.Y), () => Undergrowth.Tuft(f, seed, 0.3, 9, GrassBlade),
                scale: isInFront ? 1 : 1.6);
            else f.At((at.X, 0, at.Y), () => Undergrowth.Lump(f, seed, seed % 3 == 0 ? Limestone : Rock, sharp: true, f.Coarse ? 2 : 4),
                yaw: i * 47, scale: 0.35 + i * 7 % 5 * 0.09);
            if (f.Coarse) continue;
            if (isGrass) Grass(at, rim[(i + 1) % Corners], seed);
            else Pebbles(at, rim[(i + 1) % Corners], seed);
        }

        void Grass(Flat from, Flat to, int seed)
        {
            const int Count = 7;
            for (int i = 0; i < Count; i++)
            {
                // `along` is here the share of the side already covered, and hides the pond's own
                // `along` in metres. `away` scales the distance from the middle by 0.985 to 1.057,
                // so the tufts don't stand in a single line.
                double along = (double)i / Count, away = 0.985 + (i * 5 + seed * 3) % 7 * 0.012;
                f.At((middle.X + (double.Lerp(from.X, to.X, along) - middle.X) * away, -0.05,
                    middle.Z + (double.Lerp(from.Y, to.Y, along) - middle.Z) * away), () =>
                        Undergrowth.Tuft(f, seed + i, 0.3, 9, i % 4 == 0 ? GrassDry : GrassBlade), yaw: i * 67 + seed * 31,
                    scale: 1.1 + (i * 3 + seed) % 5 * 0.18);
            }
        }

        void Pebbles(Flat from, Flat to, int seed)
        {
            const int Count = 5;
            // Starts at 1 because the corner itself already has its stone or plant; four pebbles
            // fill the side at fifths of its length.
            for (int i = 1; i < Count; i++)
                f.At((double.Lerp(from.X, to.X, (double)i / Count), 0.01, double.Lerp(from.Y, to.Y, (double)i / Count)), () =>
                    Undergrowth.Lump(f, seed + i, (seed + i) % 3 == 0 ? Limestone : Rock, sharp: true, 2), yaw: i * 67 + seed * 31,
                    scale: 0.16 + (i * 3 + seed) % 5 * 0.03);
        }

        // True for corners within the inflow's width plus 0.4 m on both sides, and nearer to z = 0
        // than the middle is. The absolute values make this work for a pond on either side of z =
        // 0; with the middle at 0 there is no mouth.
        bool IsMouth(Flat at) => Math.Abs(at.X - middle.X) < mouth / 2 + 0.4 && Math.Abs(at.Y) < Math.Abs(middle.Z);

        Flat[] Rim(double wider) => [.. Enumerable.Range(0, Corners).Select(i =>
        {
            // Whole numbers of waves, 3 and 5, make the outline meet itself after a full turn. The
            // factor stays between 0.88 and 1.12, and `middle.Z` shifts the first wave, so ponds
            // at different places differ in shape. `wider` is added outside the factor, which
            // keeps the beach from swelling with the waves.
            double turn = i * Math.Tau / Corners, wave = 1 + 0.08 * Math.Sin(3 * turn + middle.Z) + 0.04 * Math.Sin(5 * turn);
            return new Flat(middle.X + (along * wave + wider) * Math.Cos(turn), middle.Z + (across * wave + wider) * Math.Sin(turn));
        })];
    }

    /// <summary>Grass that was never mown, in tufts round a place.</summary>
    public static void Reeds(Form f, Point at, double radius, int count) => f.At(at, () =>
    {
        for (int i = 0; i < (f.Coarse ? count / 4 : count); i++)
        {
            // The square root spreads the tufts evenly over the disc, and the half keeps them
            // inside it: with radius 0.45 and count 6 they stand from 0.13 to 0.43 m out. A coarse
            // form still divides by the full count, so its few tufts keep the innermost places.
            double away = radius * Math.Sqrt((i + 0.5) / count);
            f.At((Math.Cos(i * 2.4) * away, 0, Math.Sin(i * 2.4) * away),
                () => Undergrowth.Tuft(f, i, 0.4, 9, i % 3 == 0 ? GrassDry : GrassBlade), scale: 2.4 + i % 4 * 0.4);
        }
    });

    /// <summary>Low shrubs in the colours of a garden.</summary>
    public static void Shrub(Form f, Point at, double size, int seed)
    {
        Sites.Grounds.Bush(f, at, size, LeafOak);
        // The blossoms form a second bush, 5% larger than `size`, around the green one, which a
        // coarse form shows alone. A seed of -7 picks blossom 7 % 5 = 2.
        if (!f.Coarse) f.At(at, () => Undergrowth.Bush(f, seed, size * 1.05, size * 0.85, 24, blossoms[Math.Abs(seed) % blossoms.Length]));
    }
}
