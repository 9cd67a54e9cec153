using Kr.Content.World.Buildings;
using Kr.Content.World.Finishing;
using Kr.Content.World.TestTrack;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>Round the miller's silo: his shop, where one buys flour and bread, and a cart that is being loaded.</summary>
internal static class GrainYard
{
    public static void Build(Form f)
    {
        f.Use(Cobbles).Block((-12.2, -0.1, -12), (12.2, 0.05, 12.4));
        Shop(f);
        Loading(f);
        f.At((-11.4, 0.05, 11), () => Gardening.Border(f, 5.4, 1.1, 2)).At((5.4, 0.05, 11), () => Gardening.Border(f, 6, 1.1, 4));
        foreach (var (x, z) in new[] { (-11.0, 5.0), (11.2, 9) }) f.At((x, 0.05, z), () => Gardening.Ring(f, 0.9, 2))
            .At((x, 0.05, z), () => YardBeds.YoungTree(f));
        foreach (double x in new[] { -6, 3.4 }) f.At((x, 0.05, 9.6), () => Lights.Lantern(f));
    }

    private static void Shop(Form f) => f.At((-8.6, 0.05, 2.2), () =>
    {
        f.Use(BrickRed).SolidBlock((-2.4, 0, -2), (2.4, 0.9, 2)).Use(Larch).Box((-2.35, 0.9, -1.95), (2.35, 2.8, 1.95), 0).Use(WindowInUse)
            .Sheet(-1.9, 1.15, 0.4, 2.25, 1.96)
            .Use(ShopGreen.On(SurfaceKind.Wood)).Box((0.9, 0, 1.9), (1.9, 2.2, 2), 0).Use(TileRed);
        foreach (int side in new[] { -1, 1 }) f.Front(-2.8, 2.8, 0, (0, 4.1), (side * 2.5, 2.55), (side * 2.5, 2.68), (0, 4.25));
        f.Use(Larch).Front(-2.35, 2.35, 0, (-1.95, 2.8), (1.95, 2.8), (0, 4.05));
        f.At((-0.4, 2.95, 2.3), () => Boards.OnWall(f, ShopGreen, SignGold, "TOLLIVER FLOUR", 3.6, 0.55));
        for (int i = 0; i < 7; i++) f.Use(i % 2 == 0 ? ShopGreen.On(SurfaceKind.Cloth) : Sailcloth)
            .Front(i * 0.36 - 2.1, i * 0.36 - 1.74, 0, (1.95, 2.5), (3.1, 2.1), (3.1, 2.14), (1.95, 2.54));
        f.At((-1.2, 0, 2.6), () => LittleThings.Crate(f, Straw)).At((-0.5, 0, 2.6), () => LittleThings.Crate(f, Mustard))
            .At((0.2, 0, 3.6), () => Figures.Talk(f, 9), yaw: 180)
            .At((2.3, 0, 3), () => Boards.Chalked(f, "RYE", "WHEAT", "YES."));
    }, yaw: 0);

    private static void Loading(Form f)
    {
        f.At((2.2, 0.05, 6.4), () =>
        {
            Stores.Pallet(f);
            for (int i = 0; i < 9; i++) f.Use(Linen).Box((i % 3 * 0.4 - 0.6, 0.15 + i / 3 * 0.22, -0.38),
                (i % 3 * 0.4 - 0.22, 0.36 + i / 3 * 0.22, 0.38), 0.08);
        }, yaw: 12);
        f.At((3.8, 0.05, 7.2), () => Figures.Labourer(f, 2), yaw: -70).At((0.2, 0.05, 8.2), () => Figures.Stand(f, 10), yaw: 60)
            .At((-0.8, 0.05, 8), () => LittleThings.Dog(f, OstrinBlack), yaw: 40);
        f.At((-5.6, 0.05, 7.4), () => LittleThings.PicnicTable(f), yaw: 10).At((-6, 0.05, 6.7), () => Figures.Sit(f, 3), yaw: 10);
    }
}
