using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>The road over the water meadows, on which people walk again: along x, with grass and reeds on both sides.</summary>
internal static class CausewayWalk
{
    /// <summary>Trees, benches and anglers between the slopes of the causeway.</summary>
    public static void Embankment(Form f)
    {
        foreach (int side in new[] { -1, 1 })
        {
            foreach (double x in new[] { -22, -16, 16, 22 }) Gardening.Tree(f, (x, 0, side * 8.6), 8 + x % 3 * 0.4,
                Habit.Poplar with { Breadth = 0.26f });
            foreach (double x in new[] { -12, 0, 12 }) f.At((x, 0, side * 4.9), () => Lights.Lantern(f));
            for (int i = 0; i < 9; i++) Gardening.Reeds(f, (i * 5 - 20 + side, 0, side * (10.6 + i % 3 * 0.5)), 0.9, 12);
            for (int i = 0; i < 6; i++) Gardening.Shrub(f, (i * 8 - 19, 0, side * (9.8 + i % 2)), 1.1, i + side);
        }
        f.At((-6.4, 0, 6.8), () => Furniture.Bench(f)).At((-6.8, 0, 6.8), () => Figures.Sit(f, 4))
            .At((-6, 0, 6.8), () => Figures.Sit(f, 7));
        f.At((5.2, 0, 6.9), () => Figures.Point(f, 11), yaw: 20).At((6, 0, 6.9), () => Figures.Child(f, 1), yaw: 10);
        f.At((8, 0, -6.8), () => Figures.Stand(f, 2), yaw: 180)
            .At((8.4, 1.1, -7), () => f.Use(WoodPale).Beam((0, 0, 0), (0.5, 0.9, -2.4), 0.025));
        f.At((10.4, 0, 6.6), () => LittleThings.Bicycle(f, ShopRed), yaw: 8)
            .At((-14, 0, 7.6), () => Boards.OnPosts(f, ShopBlue, 3.2, "CAUSEWAY", "MIND THE FROGS"), yaw: 10);
    }

    /// <summary>Two gates of lattice that are seen from the city and from the port, and lamps between them.</summary>
    public static void Bridge(Form f)
    {
        const double Half = 5.6, High = 6.4;
        foreach (double x in new[] { -7.6, 7.6 })
        {
            f.Use(CraneBlue);
            foreach (double z in new[] { -Half, Half }) f.Solid((x - 0.3, 0, z - 0.3), (x + 0.3, High, z + 0.3));
            foreach (double z in new[] { -Half, Half }) Industry.Lattice(f, (x, 0, z), (x, High, z), 0.55);
            Industry.Lattice(f, (x, High, -Half), (x, High, Half), 0.55);
            f.At((x, High + 0.3, 0), () =>
            {
                foreach (int turn in new[] { 90, -90 })
                    f.At((0, 0, 0), () => f.Use(ShopBlue).Box((-3.6, 0, 0), (3.6, 0.95, 0.1), 0.02).Use(SignWhite)
                        .Words("TWELVE METRES", (0, 0.47, 0.12), 0.6, 6.6), yaw: turn);
            });
            foreach (double z in new[] { -Half, Half }) f.At((x, High + 0.2, z), () => f.Use(Bulb)
                .Cylinder((0, 0.1, 0), (0, 0.5, 0), 0.2, 10, 0).Light((0, 0, 0)));
        }
        foreach (double z in new[] { -Half, Half }) Lights.Festoon(f, (-7.6, High - 0.2, z), (7.6, High - 0.2, z), 1.6);
        f.At((-3, 0.25, 4.6), () => Figures.Point(f, 6), yaw: 12).At((-2, 0.25, 4.6), () => Figures.Stand(f, 1))
            .At((2.4, 0.25, -4.6), () => Figures.Stand(f, 8), yaw: 180)
            .At((3.3, 0.25, -4.6), () => Figures.Child(f, 2), yaw: 180);
        foreach (double x in new[] { -19, -14, 14, 19 })
            foreach (int side in new[] { -1, 1 }) Gardening.Tree(f, (x, 0, side * 8.8), 7.4, Habit.Birch);
        f.At((-13.4, 0, 7), () => Furniture.Bench(f)).At((-13.4, 0, 7), () => Figures.Sit(f, 9))
            .At((12, 0, 6.4), () => Gardening.Border(f, 7, 1.1, 3)).At((-22, 0, 6.4), () => Gardening.Border(f, 6, 1.1, 5));
    }

    /// <summary>Round the pump house: a keeper's garden, with the bicycle that the lake gave back.</summary>
    public static void PumpGarden(Form f)
    {
        Gardening.Path(f, Clinker, 1.5, (2.5, 12.4), (2.5, 4), (2.5, 0.4));
        Gardening.Path(f, Clinker, 1.4, (2.5, 4), (-4, 3.4), (-6, 0.4));
        Gardening.Terrace(f, Clinker, (-7.6, 0, 6.4), 2.1);
        f.At((-7.6, 0.06, 6.4), () =>
        {
            LittleThings.PicnicTable(f);
            f.At((-0.4, 0, -0.72), () => Figures.Sit(f, 7)).At((0.4, 0, 0.72), () => Figures.Sit(f, 2), yaw: 180);
        }, yaw: 24);
        f.At((-4, 0, 0.6), () => Figures.Point(f, 11), yaw: 215).At((4.9, 0, 3.4), () => Figures.Kneel(f, 10), yaw: 200);
        f.At((-0.2, 0, 1), () => Gardening.Border(f, 1.8, 0.9, 3)).At((3.5, 0, 1), () => Gardening.Border(f, 2.6, 0.9, 7))
            .At((3.6, 0, 11), () => Gardening.Border(f, 7.6, 1.1, 4))
            .At((-10.6, 0, 11), () => Gardening.Border(f, 11.6, 1.1, 6));
        f.At((-1.4, 0, 8.4), () =>
        {
            f.Use(OldStone).SolidBlock((-0.9, 0, -0.35), (0.9, 0.7, 0.35)).At((0, 0.7, 0), () => LittleThings.Bicycle(f, Rust))
                .Use(SignGold).Words("FOUND", (0, 0.38, 0.36), 0.24, 1.6);
            f.At((0, 0, 0), () => Gardening.Ring(f, 1.3, 3));
        }, yaw: 10);
        foreach (var (x, z) in new[] { (1.2, 8.4), (3.8, 4.8), (-4.2, 4.8), (-9.8, 4.2) }) f.At((x, 0, z), () => Lights.Lantern(f));
        f.At((10.2, 0, -2), () => Gardening.Vegetables(f, 3), yaw: 90).At((2.5, 2.75, 0.1), () => Lights.OnWall(f));
        for (int i = 0; i < 5; i++) Gardening.Reeds(f, (-10 + i * 1.6, 0, -6.4 - i % 2), 0.8, 12);
        Gardening.Tree(f, (9.6, 0, 7), 7, Habit.Willow);
        Gardening.Tree(f, (-10, 0, -9.6), 8, Habit.Birch);
    }
}
