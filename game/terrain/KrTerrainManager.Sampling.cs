using System.IO.Compression;
using Kr.FileSystem;
using Kr.MachineSystem;

namespace Kr.Scene.Terrain;

// Makes the files with which cells and beds are delivered out of what stands in the scene. For whoever makes content.
public sealed partial class KrTerrainManager
{
    private static readonly int solid = ~KrLayerManager.Mask(KrLayer.DigableGround);

    /// <summary>Takes the shape of all that stands where the cell will be.</summary>
    [Unused]
    public static void SampleSiteHeightmap(int indexX, int indexY, GroundType groundType)
    {
        Vector3 corner = new Vector3(indexX, 0, indexY) * SITE_TERRAIN_SIZE;
        Sample(KrTerrain.GetFilePath(indexX, indexY), groundType, new(SITE_TERRAIN_TEXTURE_SIZE, SITE_TERRAIN_TEXTURE_SIZE),
            new(SITE_TERRAIN_SIZE), at =>
                Physics.Raycast(corner + at with { Y = KrTerrain.TERRAIN_HEIGHT }, -Vector3.UnitY, out RayHit hit, KrTerrain.TERRAIN_HEIGHT,
                    solid, TriggerQuery.Ignore)
                    ? (hit.Point.Y, hit.Normal) : (0, Vector3.UnitY));
    }

    /// <summary>Takes the floor of a bed from the colliders of its machine.</summary>
    [Unused]
    public static void SampleVehicleHeightmap(Int2 textureSize, KrBulkCargoComponent bed)
    {
        const float Above = 5;
        Transform frame = bed.Transform;
        Vector3 size = bed.maxBounds - bed.minBounds, down = frame.ToWorldDirection(-Vector3.UnitY);
        Sample(bed.GetVehicleComponentTerrainPath(), GroundType.NONE, textureSize, new(size.X, size.Z), at =>
            Physics.Raycast(frame.ToWorldPoint(bed.minBounds with { Y = Above } + at), down, out RayHit hit, Above, solid,
                TriggerQuery.Ignore)
                ? (Above - hit.Distance, Vector3.Transform(hit.Normal, Quaternion.Inverse(frame.Rotation))) : (0, Vector3.UnitY));
    }

    /// <param name="measure">Gives height and normal at a place relative to the corner.</param>
    private static void Sample(string name, GroundType type, Int2 count, Vector2 size,
        Func<Vector3, (float Height, Vector3 Normal)> measure)
    {
        var texels = new KrEncodedTerrainDataValue[count.x * count.y];
        for (int i = 0; i < texels.Length; i++)
        {
            (float height, Vector3 normal) = measure(
                new((i % count.x + 0.5f) * size.X / count.x, 0, (i / count.x + 0.5f) * size.Y / count.y));
            texels[i].height = height;
            texels[i].SetNormal(KrTerrain.EncodeSlope(-normal.X, normal.Y), KrTerrain.EncodeSlope(-normal.Z, normal.Y));
        }
        DurableFile.Write(Path.Join(KrFileManager.StreamingAssetsPath, name),
            stream => KrTerrainFile.Write(stream, type, texels, CompressionLevel.SmallestSize));
    }
}
