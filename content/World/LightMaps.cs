using System.Buffers;
using System.IO.Compression;
using Kr.FileSystem;
using Kr.VisualFx;

namespace Kr.Content.World;

/// <summary>
/// Light maps: one for each tile in three sizes, and one for the whole world. Each is painted when the game first reads it, which takes
/// some tenths of a second on the thread that reads, and kept in a file.
/// </summary>
internal static class LightMaps
{
    /// <summary>Metres from a tile within which things throw shadows into it; a whole number of the squares in which plants grow.</summary>
    private const float Reach = 30;

    /// <summary>Metres of the world's map, with its middle in that of the world.</summary>
    private const float World = 32 * Tile.Size;

    public static void Register()
    {
        foreach (Int2 tile in WorldTiles.All)
        {
            Provide($"ShadowMaps/Shadow_{tile.x}_{tile.y}.lm", KrVisualFxSystem.LIGHTMAP_RESOLUTION_HIGH, tile);
            Provide($"ShadowMaps/LowQuality/Shadow_Med_{tile.x}_{tile.y}.lm", KrVisualFxSystem.LIGHTMAP_RESOLUTION_MEDIUM, tile);
            Provide($"ShadowMaps/LowQuality/Shadow_Low_{tile.x}_{tile.y}.lm", KrVisualFxSystem.LIGHTMAP_RESOLUTION_LOW, tile);
        }
        Provide(KrVisualFxSystem.GLOBAL_LIGHTMAP, KrVisualFxSystem.LIGHTMAP_RESOLUTION_HIGH, new(-World / 2), World, PaintWorld);
    }

    private static void Provide(string name, int resolution, Int2 tile) => Provide(name, resolution,
        new Vector2(tile.x, tile.y) * Tile.Size, Tile.Size, picture => Paint(picture, Tile.AreaOf(tile)));

    private static void Provide(string name, int resolution, Vector2 corner, float size, Action<KrGroundLight> paint) =>
        KrFileManager.Provide(name, () => new MemoryStream(KeptFile.Get(name, () =>
        {
            using var picture = new KrGroundLight(resolution, corner, size);
            paint(picture);
            return Pack(picture, resolution);
        })));

    private static byte[] Pack(KrGroundLight picture, int resolution)
    {
        byte[] texels = ArrayPool<byte>.Shared.Rent(resolution * resolution * 4);
        Span<byte> used = texels.AsSpan(0, resolution * resolution * 4);
        picture.Write(used);
        var packed = new MemoryStream();
        using (var zip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true)) zip.Write(used);
        ArrayPool<byte>.Shared.Return(texels);
        return packed.ToArray();
    }

    private static void Paint(KrGroundLight picture, Oblong tile)
    {
        Oblong area = tile.Grown(Reach);
        foreach (Thing thing in ThingsRound(tile))
        {
            if (thing.Item.Role is Role.Loose or Role.Car or Role.Extension) continue;
            Oblong print = thing.Item.Footprint;
            float size = new Vector2(print.Size.X, print.Size.Y).Length() * thing.Size.X;
            if (area.DistanceTo(thing.At.OnMap()) > size) continue;
            bool isBuilding = thing.Item.Role == Role.Building;
            picture.Stand(isBuilding ? thing.Item.Distant : thing.Item.Look.Far, thing.Matrix, DensityOf(thing.Item));
            if (!isBuilding)
                foreach (Vector3 lamp in thing.Item.Look.Lamps)
                    picture.Shine(Vector3.Transform(lamp, thing.Matrix), TileData.StrengthOf(thing.Item), TileData.ReachOf(lamp));
        }
        foreach (Thing plant in Greenery.On(Layout.Shared, area))
            if (plant.Item.Role == Role.Tree) picture.Stand(plant.Item.Look.Far, plant.Matrix, KrGroundLight.LEAVES);
    }

    /// <summary>What stands in the tile and in those next to it; a thing on a border is in both.</summary>
    private static HashSet<Thing> ThingsRound(Oblong tile)
    {
        var things = new HashSet<Thing>();
        for (int i = 0; i < 9; i++)
            foreach (Thing thing in Layout.Shared.Lots.Things.At(tile.Middle + new Vector2(i % 3 - 1, i / 3 - 1) * Tile.Size))
                things.Add(thing);
        return things;
    }

    private static float DensityOf(Item item) => item.Role == Role.Tree ? KrGroundLight.LEAVES : KrGroundLight.SOLID;

    /// <summary>A texel is larger than most things: each adds what it shades, hides or lights of it.</summary>
    private static void PaintWorld(KrGroundLight picture)
    {
        const float TreeHeight = 14, Crown = 40, LitByLamp = 130;
        foreach (var (index, tile) in Distance.Baked.Result)
        {
            foreach (MeshCopy tree in tile.Trees.SelectMany(static kind => kind))
            {
                float size = tree.At.M22;
                picture.Dab(tree.At.Translation, TreeHeight * size, Crown * size * size * KrGroundLight.LEAVES, 0);
            }
            Mesh houses = tile.Buildings;
            for (int i = 0; i < houses.Indices.Length; i += 3)
            {
                Vector3 a = houses.Vertices[houses.Indices[i]];
                Vector3 b = houses.Vertices[houses.Indices[i + 1]];
                Vector3 c = houses.Vertices[houses.Indices[i + 2]];
                float roof = Vector3.Cross(b - a, c - a).Y / 2;
                if (roof > 0) picture.Dab(a, a.Y - Layout.Shared.Ground.HeightAt(a.OnMap()), roof, 0);
            }
            Oblong area = Tile.AreaOf(index);
            foreach (Thing thing in Layout.Shared.Lots.Things.At(area.Middle).ToArray())
                if (thing.Item.Role is Role.Furniture or Role.Post && area.Contains(thing.At.OnMap()))
                    foreach (Vector3 lamp in thing.Item.Look.Lamps) picture.Dab(Vector3.Transform(lamp, thing.Matrix), 0, 0, LitByLamp);
        }
    }
}
