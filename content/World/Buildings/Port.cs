/*
 * Builds containers, the cranes that lift them and a barge that carries them. Container is the
 * common piece: Stack piles it up, ContainerCrane hangs one from its trolley, and Barge loads a
 * Stack or heaps of sand. Seeds decide the colours, names and heights, so the same seed gives the
 * same port. Paint set with Use stays in force for the shapes after it, so the order of the calls
 * in a chain matters.
 */
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>The waterfront. Quays run along x with the water towards +z.</summary>
public static class Port
{
    /// <summary>
    /// Some names are empty, and such a container gets its colour with no lettering to read.
    /// </summary>
    private static readonly (Finish Paint, string Name)[] lines =
        [(CladRed, "KELDRO"), (CladBlue, "NORVANE"), (CladRust, ""), (CladOrange, "TALVEK"), (CladTeal, "OMBRIX"), (CladWhite, ""),
            (CladGreen, ""), (CladYellow, ""), (CladBlue, ""), (CladRed, "")];

    /// <summary>A container, 12.2 m along x.</summary>
    public static void Container(Form f, int seed)
    {
        // L and W are half the length and width, but H is the full height.
        const double L = 6.1, W = 1.22, H = 2.6;
        var dice = new Dice(seed);
        var (paint, name) = dice.Pick(lines);
        // The shifted shade is stored back in paint, so that the frame below is darkened from this
        // container's own shade. The body is drawn 0.04 inside the outline, which lets the frame
        // stand out.
        f.Use(paint = paint.Lighter(dice.Next(20) - 14)).Block((0.04 - L, 0.02, 0.04 - W), (L - 0.04, H - 0.02, W - 0.04));
        if (f.Coarse) return;
        f.Around(Form.Oblong(2 * L, 2 * W), (length, side) =>
        {
            f.Use(paint.On(SurfaceKind.Plastic).Lighter(-10)).Sheet(0, 0, 0.16, H).Sheet(length - 0.16, 0, length, H)
                .Sheet(0, 0, length, 0.16).Sheet(0, H - 0.12, length, H);
            // Even sides carry the name. Odd ones are the short ends, whose four bars run from
            // 0.48 to 1.96 across a width of 2.44.
            if (side % 2 == 0) f.Use(FrameWhite).Words(name, (length / 2, H / 2, 0), 1);
            else for (int i = 1; i < 5; i++) f.Use(FrameSilver).Sheet(i * 0.48, 0.1, i * 0.48 + 0.04, H - 0.1, 0.01);
        });
    }

    /// <summary>Containers in rows along x, up to `high` on each other.</summary>
    public static void Stack(Form f, int seed, int along, int across, int high)
    {
        // Heights and container seeds come from this one row of dice, so another draw anywhere in
        // the loop changes the stacks after it.
        var dice = new Dice(seed);
        for (int i = 0; i < along * across; i++)
        {
            // The index runs along x first, then back towards -z: with along = 3, i = 4 stands at
            // x = 12.7, z = -2.65. The steps leave gaps of 0.5 m end to end and 0.21 m side by
            // side.
            double x = i % along * 12.7, z = i / along * -2.65;
            // The higher of two draws favours tall stacks and never gives none. With high = 2, two
            // thirds of them have two levels.
            int count = Math.Max(1 + dice.Next(high), dice.Next(high + 1));
            for (int level = 0; level < count; level++) f.At((x, level * 2.6, z), () => Container(f, dice.Next()));
            f.Solid((x - 6.1, 0, z - 1.22), (x + 6.1, count * 2.6, z + 1.22));
        }
    }

    /// <summary>A bridge for containers whose front legs stand on the origin; its boom reaches over the water, or is raised.</summary>
    public static void ContainerCrane(Form f, Finish paint, string name, bool isRaised = false)
    {
        const double Deck = 24, Back = -14, Half = 7.5;
        f.Use(paint);
        foreach (double x in new[] { -Half, Half })
        {
            // The legs' paint is put back after the grey feet, because the next leg and the beams
            // below rely on it.
            foreach (double z in new[] { 0, Back })
                f.SolidBlock((x - 0.55, 1.2, z - 0.55), (x + 0.55, Deck, z + 0.55)).Use(CabGrey)
                    .Block((x - 2.2, 0.1, z - 0.4), (x + 2.2, 1.2, z + 0.4)).Use(paint);
            // Dividing x by 5 leans the upper frame inwards, from 7.5 at the deck to 1.5 at the
            // top, where one short beam joins both sides.
            f.Beam((x, 10, 0), (x, 10, Back), 0.9, 1.3).Beam((x, 10.5, Back), (x, Deck - 1, 0), 0.55)
                .Beam((x, Deck - 0.5, 0), (x, Deck - 0.5, Back), 0.8)
                .Beam((x, Deck, 0), (x / 5, Deck + 14, -1), 0.65).Beam((x / 5, Deck + 14, -1), (x, Deck, Back), 0.4);
        }
        foreach (double z in new[] { 0, Back })
            f.Beam((-Half, 2.2, z), (Half, 2.2, z), 0.9, 1.3).Beam((-Half, Deck - 0.4, z), (Half, Deck - 0.4, z), 1, 1.8);
        f.Beam((-1.8, Deck + 14, -1), (1.8, Deck + 14, -1), 0.9).Use(FrameWhite).Words(name, (0, Deck - 0.4, 0.53), 1.2, 12);
        double lift = double.DegreesToRadians(isRaised ? 72 : 0);
        // A point so far along the boom from its hinge at height 22, z = 1. For a reach of 26 that
        // is z = 27 when level; raised by 72 degrees it is about z = 9 and height 46.7. The stays
        // use it too, so they follow the boom.
        Point Boom(double x, double reach) => (x, Deck - 2 + reach * Math.Sin(lift), 1 + reach * Math.Cos(lift));
        foreach (double x in new[] { -1.6, 1.6 })
            f.Use(BrennarWhite).Beam((x, Deck - 2, Back - 10), Boom(x, 0), 0.7, 1.6).Beam(Boom(x, 0), Boom(x, 21), 0.7, 1.6).Use(DrovikRed)
                .Beam(Boom(x, 21), Boom(x, 26), 0.7, 1.6)
                .Use(CabGrey).Beam((x, Deck + 14, -1), Boom(x, 22), 0.16).Beam((x, Deck + 14, -1), Boom(x, 11), 0.16)
                .Beam((x, Deck + 14, -1), (x, Deck - 1, Back - 9), 0.16);
        f.Use(CladWhite).Block((-3.4, Deck - 1.2, Back - 8), (3.4, Deck + 3.2, Back - 0.6)).Use(Galvanised);
        Industry.Lattice(f, (Half + 1.3, 1, Back), (Half + 1.3, Deck, Back), 1.4);
        // The trolley hangs over the water at z = 9, but goes back between the legs when the boom
        // is raised and no longer level.
        f.Light((0, 9, Back / 2)).At((0, Deck - 2.8, isRaised ? Back / 2 : 9), () =>
        {
            f.Use(CabGrey).Block((-2.2, -0.5, -1.5), (2.2, 0, 1.5)).Use(BrennarWhite).Block((0.2, -2.9, -4), (2.2, -0.4, -1.6))
                .Use(CarGlass)
                .Block((0.15, -2.5, -3), (2.25, -1, -1.55));
            foreach (double x in new[] { -2, 2 }) f.Use(CabGrey).BothSides(() => f.Beam((x, 0, 1), (x * 1.5, -9, 0.8), 0.07));
            f.Use(BrennarYellow).Block((-6.1, -9.5, -1), (6.1, -9, 1));
            // A container is 2.6 high, so from -12.1 its top just meets the underside of the
            // yellow spreader at -9.5.
            if (!isRaised) f.At((0, -12.1, 0), () => Container(f, 3));
        });
    }

    /// <summary>An older crane that turns on a portal; its jib is swung by so many degrees.</summary>
    public static void PortalCrane(Form f, Finish paint, double swing)
    {
        // Drawn once for each side of the square, so each call adds one corner leg and one tie. At
        // 5 of its 8 m a leg has leaned in by 0.94, which is why the tie starts at 0.9.
        f.Use(paint).Around(Form.Oblong(7, 7),
            (length, _) => f.Beam((0, 0, 0), (1.5, 8, -1.5), 0.55).Beam((0.9, 5, -0.9), (length - 0.9, 5, -0.9), 0.4)
                .Solid((-0.4, 0, -0.4), (0.4, 5, 0.4)));
        // What is inside this call turns with the jib; the portal and its platform stay put.
        f.Block((-2.6, 7.8, -2.6), (2.6, 8.6, 2.6)).At((0, 8.6, 0), () =>
        {
            f.Use(CladSand).Block((-4.6, 0.4, -1.9), (1.8, 3.8, 1.9)).Use(CarGlass).Block((0.6, 2, -1.95), (1.85, 3.3, 1.95)).Use(CabGrey)
                .Cylinder((0, 0, 0), (0, 0.4, 0), 1.8, 16, 0).Use(paint);
            Industry.Lattice(f, (1.8, 1, 0), (12, 19, 0), 1.3);
            Industry.Lattice(f, (8.5, 20.5, 0), (19, 16.5, 0), 0.9);
            Industry.Lattice(f, (-1.5, 3.8, 0), (-1.5, 11, 0), 1.3);
            f.Beam((-1.5, 11, 0), (8.5, 20.5, 0), 0.25).Use(CabGrey).Beam((19, 16.5, 0), (19, 3, 0), 0.08)
                .Cone((19, 1.2, 0), (19, 3, 0), 1.1, 0.2, 6, 0);
        }, yaw: swing);
    }

    /// <summary>A river ship of 70 m with its bow along +x; the origin lies on the water.</summary>
    public static void Barge(Form f, int seed, Finish hull, bool hasContainers)
    {
        Flat[] half = [(-35, 2.6), (-33, 4.2), (-29, 4.6), (25, 4.6), (30, 3.7), (33.5, 1.9), (35, 0.2)];
        // The second half is the first one mirrored and taken backwards, which makes a closed
        // outline without crossing itself.
        Flat[] deck = [.. half, .. half.Reverse().Select(p => (Flat)(p.X, -p.Y))];
        f.Use(hull.On(SurfaceKind.Plaster)).Top(-1, 1.5, 0, deck).Use(FrameWhite)
            .Around(deck, (length, _) => f.Block((0, 0, -0.08), (length, 0.3, 0.03)), 1.45);
        f.Use(CladGreen).Block((-23, 1.5, -3.9), (26, 2.3, 3.9)).Use(FrameWhite).Beam((31, 1.5, 0), (31, 7, 0), 0.15);
        Building house = new(9, 6.5, 1)
        {
            Seed = seed, Storey = 2.6, Bay = 1.9, Frontage = Frontage.Same, Roof = Roof.None, Wall = PlasterChalk, Frames = FrameDark,
        };
        // Roof.None leaves both houses open on top, and the two plates below cover them. The lower
        // walls end at 1.2 + 2.6 = 3.8 and the upper ones at 3.9 + 2.4 = 6.3, where the plates
        // begin.
        house.Build(f, (-28.5, 1.2, 0));
        (house with { Width = 4, Depth = 4.4, Glazing = Glazing.Band, Storey = 2.4, Rooms = RoomKind.Office }).Build(f, (-26.6, 3.9, 0));
        f.Use(hull).Block((-33.3, 3.8, -3.5), (-23.7, 3.95, 3.5)).Block((-29.1, 6.3, -2.6), (-24, 6.5, 2.6));
        // Rows at z = 2.65, 0 and -2.65 lie evenly about the middle of the ship. The stack starts
        // inside the green hatch, whose top is at 2.3, so the lowest containers look sunk into the
        // hold.
        if (hasContainers) f.At((-15, 1.6, 2.65), () => Stack(f, seed, 3, 3, 2));
        else for (int i = 0; i < 9; i++) Industry.Heap(f, (-19 + i * 5.1, 2.3, 0), 3.6, Sand);
    }
}
