using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>
/// The road through the gorge, open again: planted slopes above its wall, and a place from which to look down to the port.
/// </summary>
internal static class GorgeRoad
{
    public static void Build(Form f)
    {
        Surface(f);
        Slope(f);
        Viewpoint(f);
        Hikers(f);
    }

    private static void Surface(Form f)
    {
        const double Half = 3.6, Top = 0.115, Dash = 3;
        f.Use(Blacktop.Lighter(-12)).Block((-25, -0.1, -Half), (25, Top, Half)).Use(RoadMarking);
        for (double x = -24; x + Dash < 25; x += 2 * Dash) f.Floor(x, -0.06, x + Dash, 0.06, Top + 0.006);
        foreach (double z in new[] { -Half + 0.2, Half - 0.32 }) f.Floor(-25, z, 25, z + 0.12, Top + 0.006);
        for (int i = 0; i < 11; i++) f.At((i * 4 - 22, 0, 4.6), () => RoadThings.GuardRail(f), yaw: 180);
        foreach (double x in new[] { -18, 0, 18 }) f.At((x, 0, 5.3), () => Furniture.Mast(f, 7), yaw: 180);
    }

    /// <summary>Behind the wall, held by roots and rocks.</summary>
    private static void Slope(Form f)
    {
        f.Use(Moss.On(SurfaceKind.Earth)).Front(-17.6, 17.6, 0, (-20, 0), (-8.6, 0), (-8.6, 2.8), (-14, 3.4), (-20, 0.2));
        var dice = new Dice(12);
        for (int i = 0; i < 34; i++)
        {
            double x = i * 1.03 - 17, z = -9.2 - dice.Between(0, 5), high = 2.82 + (-8.6 - z) * 0.11;
            if (i % 5 == 4) f.At((x, high - 0.1, z), () =>
                Undergrowth.Lump(f, i, Limestone, sharp: true, f.Coarse ? 2 : 5), yaw: i * 50, scale: dice.Between(0.7, 1.5));
            else Gardening.Shrub(f, (x, high - 0.1, z), dice.Between(0.7, 1.5), i);
        }
        foreach (var (x, z, high) in new[] { (-14.6, -12.4, 6.0), (-6, -13.4, 7.2), (4.4, -12.6, 5.4), (13.4, -13, 6.8) })
            f.At((x, 3.2, z), () => Trees.Broad(f, (int)(x * 3), high, f.Coarse ? 80 : 520, Habit.Birch));
        for (int i = 0; i < 26; i++) // ivy hangs over the top of the wall
            f.At((i * 1.36 - 17, 2.05 + i % 3 * 0.22, -7.75), () =>
                Undergrowth.Bush(f, i, 0.9, 0.95, f.Coarse ? 5 : 30, i % 4 == 0 ? LeafLime : LeafOak));
        f.At((-20.4, 0, -7), () => Boards.OnPosts(f, ShopGreen, 3.4, "THE GORGE", "OPEN AGAIN"), yaw: 16);
    }

    private static void Viewpoint(Form f)
    {
        Gardening.Terrace(f, Flagstones, (-9, 0, 9.6), 3.6, 1.9);
        f.At((-14.6, 0, 13.2), () => Gardening.StoneWall(f, 11.4, 0.9));
        f.At((-12, 0.06, 9.4), () => Furniture.Bench(f)).At((-6.2, 0.06, 9.4), () => LittleThings.PicnicTable(f), yaw: 8);
        f.At((-9, 0.06, 12), () => Telescope(f));
        foreach (double x in new[] { -14.8, -3.6 }) f.At((x, 0, 11), () => Lights.Lantern(f));
        f.At((1.8, 0, 10.4), () => Gardening.Border(f, 8.6, 1.2, 7)).At((-14.6, 0, 6.4), () => Gardening.Border(f, 5, 0.9, 3));
        Gardening.Tree(f, (14.4, 0, 9.8), 7, Habit.Birch);
        Gardening.Tree(f, (-19.6, 0, 9.6), 8, Habit.Birch);
    }

    /// <summary>For a coin one sees the cranes of the port.</summary>
    private static void Telescope(Form f) => f.Use(FrameDark).Cylinder((0, 0, 0), (0, 1.2, 0), 0.06, 10, 0).Use(MarnockBlue)
        .At((0, 1.35, 0), () => f.Cylinder((0, 0, -0.3), (0, 0, 0.35), 0.11, 14, 0.02)
            .Cylinder((0, 0.02, -0.42), (0, 0.02, -0.3), 0.06, 10, 0), roll: 8);

    private static void Hikers(Form f)
    {
        f.At((-12.4, 0.06, 9.4), () => Figures.Sit(f, 3)).At((-11.5, 0.06, 9.4), () => Figures.Sit(f, 6));
        f.At((-9, 0.06, 11.2), () => Figures.Work(f, 8)).At((-7.7, 0.06, 11.6), () => Figures.Point(f, 11), yaw: 20);
        f.At((-5.8, 0.06, 8.7), () => Figures.Sit(f, 2), yaw: 8).At((-15.4, 0, 8.2), () => LittleThings.Bicycle(f, ShopRed), yaw: 70)
            .At((-16.3, 0, 8), () => LittleThings.Bicycle(f, CraneBlue), yaw: 74);
    }
}
