using Kr.Content.World.Buildings;
using Kr.Content.World.Plants;
using static Kr.Content.Modelling.Paints;

namespace Kr.Content.World.Sites;

/// <summary>A hillside that has come down on a road. The road lies along x, the hill towards -z.</summary>
internal static class Landslide
{
    /// <summary>Before anybody has touched it.</summary>
    public static void Fresh(Form f, double width)
    {
        foreach (var (x, z, radius) in new[]
        {
            (-3.0, -17.0, 12.0), (6, -15, 10), (-10, -12, 8), (0, -7, 9.5), (7, -4, 7), (-6, -3, 7), (1, 0, 6.5), (-2, 4, 4.5),
        })
            f.Within(Matrix4x4.CreateScale(1, 0.5f, 1), () => Industry.Heap(f, (x, 0, z), radius, GardenSoil));
        foreach (var (x, y, z, size) in new[]
        {
            (-4.0, 1.2, 1.0, 2.6), (5, 1.4, -1.5, 2.2), (-9, 0.8, -4, 3), (9.5, 0.6, -7, 2.8), (2, 2.6, -6, 1.8), (-1, 0.5, 6.5, 1.6),
        })
            f.At((x, y, z), () => Undergrowth.Lump(f, (int)(x * 7), Limestone, sharp: true), yaw: x * 40, scale: size);
        f.At((3, 1.9, -3), () => Trees.Fir(f, 5, 8, f.Coarse ? 60 : 300, LeafFir), yaw: -60, pitch: 70);
        f.At((-6, 1.6, -1), () => Trees.Fir(f, 6, 7, f.Coarse ? 60 : 300, LeafFir), yaw: 200, pitch: 76);
        Debris(f);
        Grounds.RoadClosed(f, width, isWorkedOn: false);
    }

    /// <summary>While the road is being cleared, the earth itself is ground that can be dug.</summary>
    public static void Cleared(Form f, double width)
    {
        Debris(f);
        Grounds.RoadClosed(f, width, isWorkedOn: true);
        f.At((-20, 0, 9), () => Furniture.SingleMast(f, 7), yaw: 45).At((20, 0, 9), () => Furniture.SingleMast(f, 7), yaw: 135);
    }

    /// <summary>Trees and rocks that came down with the earth, clear of the road.</summary>
    private static void Debris(Form f)
    {
        foreach (var (x, z, yaw, height) in new[] { (-17.0, -14.0, 20.0, 7.0), (17, -11, 200, 8), (-12, 11, 100, 6) })
            f.At((x, 0.5, z), () => Trees.Fir(f, (int)height, height, f.Coarse ? 60 : 300, LeafFir), yaw: yaw, pitch: 84);
        var dice = new Dice(17);
        for (int i = 0; i < 14; i++)
        {
            double x = (i % 2 == 0 ? -1 : 1) * dice.Between(15.5, 21), z = dice.Between(-20, -6), size = dice.Between(0.5, 1.5);
            int seed = i;
            f.At((x, size * 0.25, z), () => Undergrowth.Lump(f, seed, Rock, sharp: true), yaw: i * 50, scale: size);
            f.Solid((x - size * 0.6, 0, z - size * 0.6), (x + size * 0.6, size * 0.8, z + size * 0.6));
        }
    }
}
