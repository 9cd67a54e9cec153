/*
 * Draws the small things of a street into a Form, from lamps and seats to signs, fences and
 * parking lines. Each method works around its own origin, so the caller sets the place with f.At
 * beforehand. A finish chosen with Use holds for the shapes after it until the next Use, so the
 * order of calls matters. When f.Coarse is set, several methods leave out small parts. Mast and
 * SingleMast share MastItself and Burn, and Table calls Sunshade.
 */
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>What stands on pavements and forecourts. Everything stands on its origin and looks along +z.</summary>
public static class Furniture
{
    public static void Lantern(Form f)
    {
        // Each pair of the profile is the way along the axis and the radius there; the second
        // point gives only the direction. The cap begins at 4.25 and leaves a gap above the post's
        // end at 3.75, which the glowing cone fills.
        f.Use(FrameDark).Lathe((0, 0, 0), (0, 1, 0), 8, (0, 0.12), (0.9, 0.1), (1, 0.055), (3.7, 0.04), (3.75, 0.13))
            .Cone((0, 4.25, 0), (0, 4.55, 0), 0.34, 0.03, 6, 0);
        f.Use(Bulb).Cone((0, 3.75, 0), (0, 4.25, 0), 0.12, 0.25, 6, 0).Light((0, 4, 0)).Solid((-0.1, 0, -0.1), (0.1, 4, 0.1));
    }

    /// <summary>A high lamp whose arm reaches along +z.</summary>
    public static void Mast(Form f, double height = 9)
    {
        MastItself(f, height);
        Burn(f, height);
    }

    /// <summary>The same among other things that are one model: when it stands before the player's eye, it gives way alone.</summary>
    public static void SingleMast(Form f, double height)
    {
        // The post is drawn into the form given to the lambda, not into f, which makes it a part
        // of its own. Light and solid box stay with f.
        f.Moving(Motions.Still, mast => MastItself(mast, height));
        Burn(f, height);
    }

    private static void MastItself(Form f, double height)
    {
        f.Use(Galvanised).Cone((0, 0, 0), (0, height, 0), 0.11, 0.06, 8, 0).Beam((0, height - 0.05, 0), (0, height + 0.25, 1.9), 0.07);
        f.Use(FrameDark).Block((-0.17, height + 0.2, 1.7), (0.17, height + 0.32, 2.6)).Use(Bulb)
            .Block((-0.13, height + 0.16, 1.8), (0.13, height + 0.2, 2.5));
    }

    /// <summary>
    /// 2.15 is the middle of the lamp head, which MastItself lays from z = 1.7 to 2.6, so both must
    /// change together.
    /// </summary>
    private static void Burn(Form f, double height) => f.Light((0, height, 2.15)).Solid((-0.1, 0, -0.1), (0.1, height, 0.1));

    /// <summary>A lamp of 4 m for car parks: a slim post with a flat head.</summary>
    public static void PathLamp(Form f)
    {
        const double Height = 4;
        f.Use(FrameDark).Lathe((0, 0, 0), (0, 1, 0), 8, (0, 0.07), (Height, 0.045)).Use(Bulb)
            .Cylinder((0, Height, 0), (0, Height + 0.07, 0), 0.26, 16, 0).Use(FrameDark)
            .Cone((0, Height + 0.07, 0), (0, Height + 0.2, 0), 0.34, 0.1, 16, 0);
        f.Light((0, Height - 0.1, 0)).Solid((-0.1, 0, -0.1), (0.1, Height, 0.1));
    }

    public static void Bench(Form f)
    {
        f.Stands("Bench", (-0.9, 0.1, -0.28), (0.9, 0.5, 0.2));
        f.Use(Larch).Block((-0.9, 0.42, -0.2), (0.9, 0.47, 0.25)).Block((-0.9, 0.58, -0.27), (0.9, 0.86, -0.23)).Use(FrameDark);
        foreach (double x in new[] { -0.75, 0.7 })
            f.Block((x, 0, -0.31), (x + 0.05, 0.84, -0.27)).Block((x, 0, -0.27), (x + 0.05, 0.42, 0.2));
    }

    /// <summary>A table with chairs, mostly under a sunshade.</summary>
    public static void Table(Form f, Finish cloth, bool hasShade = true)
    {
        f.Stands("Table", (-0.36, 0.1, -0.36), (0.36, 0.74, 0.36));
        // Comes before the coarse return, so the shade remains when table top and chairs are left
        // out.
        if (hasShade) Sunshade(f, cloth.On(SurfaceKind.Cloth));
        if (f.Coarse) return;
        f.Use(Larch).Cylinder((0, 0.7, 0), (0, 0.74, 0), 0.42, 12, 0).Use(FrameDark).Tube(0.025, 0, (0, 0, 0), (0, 0.7, 0));
        for (int i = 0; i < 3; i++)
            f.At((0, 0, 0), () =>
            {
                f.Use(Larch).Block((-0.2, 0.43, 0.55), (0.2, 0.46, 0.95)).Block((-0.2, 0.62, 0.93), (0.2, 0.85, 0.96)).Use(FrameDark);
                foreach (double x in new[] { -0.2, 0.2 })
                    f.Beam((x, 0, 0.55), (x, 0.85, 0.97), 0.025).Beam((x, 0, 0.97), (x, 0.44, 0.56), 0.025);
            }, yaw: i * 120 + 20);
    }

    /// <summary>In stripes, with an edge that hangs down.</summary>
    private static void Sunshade(Form f, Finish cloth)
    {
        const int Gores = 12;
        const double Radius = 1.35, Rim = 2.15, Top = 2.72, Edge = 0.16;
        f.Stands("Sunshade", (-1.1, 2.1, -1.1), (1.1, 2.5, 1.1)).Use(FrameDark).Tube(0.025, 0, (0, 0, 0), (0, Top + 0.08, 0));
        // Radius reaches to the middle of a gore's edge, so half is 1.35 * tan 15° = 0.36, and
        // twelve gores, each turned by 30°, meet without gaps.
        double half = Radius * Math.Tan(Math.PI / Gores);
        // The lambda reads the loop's shared i, so this relies on At running it at once. The
        // second pane is wound the other way, 1 cm lower, as the underside. An even number of
        // gores keeps the stripes alternating where the ring closes.
        for (int i = 0; i < Gores; i++)
            f.At((0, 0, 0), () => f.Use(i % 2 == 0 ? cloth : Sailcloth)
                .Pane((-half, Rim, Radius), (half, Rim, Radius), (0, Top, 0), (0, Top, 0))
                .Pane((half, Rim - 0.01, Radius), (-half, Rim - 0.01, Radius), (0, Top - 0.01, 0), (0, Top - 0.01, 0))
                .Sheet(-half, Rim - Edge, half, Rim, Radius), yaw: i * 360.0 / Gores);
    }

    public static void Planter(Form f, int seed)
    {
        f.Use(Sandstone).SolidBlock((-0.55, 0, -0.55), (0.55, 0.5, 0.55));
        f.At((0, 0.45, 0), () =>
        {
            Undergrowth.Bush(f, seed, 1.1, 0.8, f.Coarse ? 6 : 40, LeafOak);
            if (!f.Coarse) Undergrowth.Bush(f, seed + 1, 1.15, 0.85, 22, new Dice(seed).Pick(BlossomRose, BlossomGold, BlossomPale));
        });
    }

    /// <summary>Water runs over the rim of its upper bowl.</summary>
    public static void Fountain(Form f)
    {
        const double Pool = 0.72;
        const int Threads = 9;
        f.Use(Sandstone).Lathe((0, 0, 0), (0, 1, 0), 12, (0, 2.7), (0.15, 2.7), (0.15, 2.4), (0.75, 2.4), (0.8, 2.5), (0.9, 2.5),
            (0.9, 2.1), (0.5, 2.1))
            .Lathe((0, 0, 0), (0, 1, 0), 12, (0.5, 0.5), (1.2, 0.3), (1.9, 0.25), (2.15, 1), (2.25, 1), (2.25, 0.18), (3.6, 0.13),
                (3.7, 0.28), (3.9, 0.28), (4.3, 0));
        f.Use(SpringWater).Cylinder((0, 0.5, 0), (0, Pool, 0), 2.15, 12, 0).Cylinder((0, 2.1, 0), (0, 2.21, 0), 0.99, 12, 0)
            .Solid((-2.2, 0, -2.2), (2.2, 0.9, 2.2));
        // The half step puts the jets at 20°, 60° and so on up to 340°.
        for (int i = 0; i < (f.Coarse ? 0 : Threads); i++)
            f.At((0, 0, 0), () => f.Use(SpringWater).Jet((0, 2.24, 0.94), (0, 0.15, 0.85), Pool, 0.045, 9), yaw: (i + 0.5) * 360 / Threads);
    }

    public static void Flag(Form f, Finish colour, double height = 8)
    {
        f.Use(FrameWhite).Cone((0, 0, 0), (0, height, 0), 0.07, 0.04, 6, 0).Use(colour.On(SurfaceKind.Cloth));
        f.Top(height - 3.6, height - 0.1, 0, Contour.Sheet(0.02, (0.05, 0), (0.4, 0.09), (0.8, -0.06), (1.15, 0.07)));
    }

    /// <summary>A sign on a pillar that is read from both sides and from far away.</summary>
    public static void Pylon(Form f, Finish colour, Finish letters, double height, params string[] lines)
    {
        // The board needs 1.25 m a line and 0.8 m besides: with two lines and a height of 8, it
        // begins at 4.7. The height must exceed that sum, or no pillar is left.
        double foot = height - 0.8 - 1.25 * lines.Length;
        foreach (double x in new[] { -1.5, 1.5 }) f.Use(FrameSilver).SolidBlock((x - 0.14, 0, -0.14), (x + 0.14, foot, 0.14));
        f.Use(colour.On(SurfaceKind.Sign) with { Glow = 0.22 }).Block((-2.7, foot, -0.35), (2.7, height, 0.35));
        foreach (int turn in new[] { 0, 180 })
            for (int i = 0; i < lines.Length; i++)
                f.At((0, 0, 0), () => f.Use(letters).Words(lines[i], (0, height - 1.02 - 1.25 * i, 0.39), 0.95, 4.8), yaw: turn);
    }

    /// <summary>A fence of bars along x.</summary>
    public static void Fence(Form f, double length, Finish paint, double height = 1.9)
    {
        f.Use(paint).Solid((0, 0, -0.05), (length, height, 0.05));
        // Rounded up so that no panel is longer than 2.5 m: 6 m gives three panels and four posts
        // 2 m apart. The length must be above zero, as the posts divide by panels.
        int panels = (int)Math.Ceiling(length / 2.5);
        for (int i = 0; i <= panels; i++)
            f.Block((length * i / panels - 0.035, -0.3, -0.035), (length * i / panels + 0.035, height + 0.05, 0.035));
        foreach (double y in new[] { 0.15, height / 2, height - 0.1 }) f.Block((0, y, -0.015), (length, y + 0.035, 0.015));
        for (double x = 0; x < length && !f.Coarse; x += 0.16) f.BothSides(() => f.Sheet(x, 0.1, x + 0.016, height));
    }

    /// <summary>Painted stands side by side along x, each 5 m deep.</summary>
    public static void Parking(Form f, int stands, double y, double width = 2.6)
    {
        // One line more than there are stands, so each has one on both sides: three stands give
        // lines at 0, 2.6, 5.2 and 7.8. They lie 1.5 cm over y to keep clear of the ground.
        for (int i = 0; i <= stands && !f.Coarse; i++) f.Use(RoadMarking).Floor(i * width - 0.06, -2.5, i * width + 0.06, 2.5, y + 0.015);
    }
}
