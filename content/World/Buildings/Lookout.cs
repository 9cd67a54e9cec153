using Kr.Content.World.Finishing;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Buildings;

/// <summary>A deck beside a pit's gate, from which families watch big machines at work: along +z, over the railing.</summary>
internal static class Lookout
{
    private const double Half = 4, Deep = 1.6, High = 0.9, Rail = 1;

    public static void Build(Form f)
    {
        f.Use(Larch).SolidBlock((-Half, High - 0.12, -Deep), (Half, High, Deep)).Use(WoodDark).Solid((-Half, 0, -Deep), (Half, High, Deep));
        for (double x = -Half + 0.1; x < Half; x += 1.95)
            foreach (double z in new[] { 0.1 - Deep, Deep - 0.1 }) f.Block((x - 0.08, -0.2, z - 0.08), (x + 0.08, High - 0.12, z + 0.08));
        for (int step = 0; step < 3; step++)
            f.Use(Larch).SolidBlock((-0.8, 0, -Deep - 0.35 * (step + 1)), (0.8, High * (3 - step) / 4, -Deep - 0.35 * step));
        f.At((0, High, 0), () => Railing(f));
        f.At((Half + 2.4, 0, 0.4), () => Boards.OnPosts(f, ShopGreen, 2.6, "BIG MACHINES", "WAVE. THEY WAVE BACK."), yaw: 180);
        f.At((-Half - 1.3, 0, -0.4), () => LittleThings.Bicycle(f, ShopRed), yaw: 70);
        Staff.Put(f, static people => people.At((-2.9, High, 0.9), () => Figures.Cheer(people, 8), yaw: 6)
            .At((-2, High, 1), () => Figures.CheeringChild(people, 0), yaw: -4)
            .At((-0.7, High, 0.9), () => Figures.Point(people, 13), yaw: 8)
            .At((0.2, High, 1), () => Figures.CheeringChild(people, 3), yaw: 4)
            .At((1.7, High, 0.8), () => Figures.Watch(people, 5), yaw: -6)
            .At((2.6, High, 1), () => Figures.WatchingChild(people, 6), yaw: -8));
    }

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
