using System.IO.Compression;
using Kr.FileSystem;
using Kr.Persistence;

namespace Kr.Scene.Terrain;

// What the delivered game never uses.
public partial class KrTerrain
{
    /// <summary>The file of a cell as the player has changed it; null when no company is chosen.</summary>
    [Unused]
    public static string? GetDeltaFilePath(int x, int y) =>
        KrProfileManager.GetCurrentProfilePath() is { } folder ? folder + GetFileName(x, y) : null;

    /// <summary>Writes the lowest layer as a delivered file.</summary>
    [Unused]
    public void SaveHeightDataEditor()
    {
        string path = Path.Combine(KrFileManager.StreamingAssetsPath, GetFilePath(terrainIndex.x, terrainIndex.y));
        DurableFile.Write(path, stream => KrTerrainFile.Write(stream, this, CompressionLevel.SmallestSize, withLayers: false));
    }

    /// <summary>The ground heights of all texels.</summary>
    [Unused]
    public float[] GetHeightData()
    {
        var heights = new float[encodedColorArray.Length];
        CopyHeights(heights);
        return heights;
    }

    /// <summary>The states of all texels of this layer.</summary>
    [Unused] public int[] GetStateData() => Array.ConvertAll(encodedColorArray, static texel => (int)(texel.state & ~Shaped));

    [Unused] public bool hasUnderlyingTerrain => underlyingTerrain;

    [Unused] public bool hasOverlyingTerrain => overlyingTerrain;

    [Unused] public MeshRenderer? GetRenderer => stackData.renderer;

    [Unused] public Collider? TerrainCollider => stackData.terrainCollider ? stackData.terrainCollider.Coll : null;
}
