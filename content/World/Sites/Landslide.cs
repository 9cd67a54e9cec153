using System.Numerics;
using Kr.Content.Modelling;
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
        foreach (var (x, z, radius) in new[] { (-3.0, -9.0, 11.0), (4, -5, 9), (-7, -2, 6.5), (7, -13, 9), (1, 1, 6) })
            f.Within(Matrix4x4.CreateScale(1, 0.5f, 1), () => Industry.Heap(f, (x, 0, z), radius, Clod));
        Debris(f);
        Grounds.RoadClosed(f, width, isWorkedOn: false);
    }

    /// <summary>While the road is being cleared, the earth itself is ground that can be dug.</summary>
    public static void Cleared(Form f, double width)
    {
        Debris(f);
        Grounds.RoadClosed(f, width, isWorkedOn: true);
        f.At((-20, 0, 9), () => Furniture.Mast(f, 7), yaw: 45).At((20, 0, 9), () => Furniture.Mast(f, 7), yaw: 135);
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
