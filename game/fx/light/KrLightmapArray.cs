using System.Runtime.InteropServices;
using Kr.MachineSystem;
using Kr.Scene.GridSystem;
using Kr.Shading;

namespace Kr.VisualFx;

/// <summary>The light maps of the nine tiles around the player, each in a layer of one texture, and the table that finds them.</summary>
public sealed class KrLightmapArray
{
    private const int Layers = 9, Free = 999, NotFound = -999;

    /// <summary>The table's own cells: the tile in the middle, and whether there is a table at all.</summary>
    private const int CenterX = 11, CenterY = 15, IsSet = 3;

    private static readonly ShaderValue layersId = "_LightMapLayers";

    /// <summary>The tile in each layer.</summary>
    public readonly Int2[] worldIndices = new Int2[Layers];

    /// <summary>Column by column: the layer of each tile, in rows from west to east and columns from south to north.</summary>
    public Matrix4x4 indicesTA;

    private readonly float[] indices = new float[16], present = new float[16];
    private int changedLayer = -1;

    public KrLightmapArray() => Init();

    public Texture? lightMapTextureArray { get; private set; }

    public void Init()
    {
        int size = KrVisualFxSystem.LightmapRuntimeResolution;
        lightMapTextureArray = new Texture(size, size, layers: Layers, mips: false) { Name = "LightMap_Array", Wrap = TextureWrap.Clamp };
        Array.Clear(indices);
        indicesTA = default;
        Clear();
    }

    public void ReInitArray()
    {
        if (lightMapTextureArray) lightMapTextureArray.Destroy();
        Init();
    }

    /// <summary>Gives the tile's layer. A tile that has one already keeps its picture.</summary>
    public int AddLightmap(Int2 tile, Color32[] colors)
    {
        int layer = GetTextureIndex(tile);
        if (layer >= 0) return layer;
        layer = Array.FindIndex(worldIndices, static index => index.x == Free);
        if (layer < 0) return NotFound;
        worldIndices[layer] = tile;
        MemoryMarshal.AsBytes<Color32>(colors).CopyTo(PixelsOf(layer));
        changedLayer = layer;
        OrganizeSetMatrix();
        return layer;
    }

    /// <summary>The layer's texels, row by row from south to north.</summary>
    public Span<byte> PixelsOf(int layer)
    {
        int size = lightMapTextureArray!.Pixels.Length / Layers;
        return lightMapTextureArray.Pixels.AsSpan(layer * size, size);
    }

    /// <summary>
    /// Tells the shaders where each tile is. Cells whose tile has no light map keep their number, but are marked as empty: otherwise the
    /// ground there would show the shadows of another tile.
    /// </summary>
    public void OrganizeSetMatrix()
    {
        Int2 center = KrGridManager.Instance && KrGridManager.Instance.grid is { } grid ? grid.currentCenter : worldIndices[0];
        Array.Fill(present, -1);
        for (int layer = 0; layer < Layers; layer++)
        {
            Int2 at = worldIndices[layer] - center + new Int2(1, 1);
            if (at.x is < 0 or > 2 || at.y is < 0 or > 2) continue;
            indices[at.x + 4 * at.y] = layer;
            present[at.x + 4 * at.y] = layer;
        }
        indices[CenterX] = present[CenterX] = center.x;
        indices[CenterY] = present[CenterY] = center.y;
        present[IsSet] = 1;
        indicesTA = MemoryMarshal.Read<Matrix4x4>(MemoryMarshal.AsBytes<float>(indices));
        ShaderGlobals.Values.Set(KrStandardShader.LightMapIndicesID, indicesTA);
        ShaderGlobals.Values.Set(layersId, MemoryMarshal.Read<Matrix4x4>(MemoryMarshal.AsBytes<float>(present)));
        if (KrMachineManager.Instance) KrMachineManager.Instance.UpdateLightMapOnAllMachines();
    }

    /// <summary>Frees the tile's layer; false when it has none. Its picture stays until another tile needs the layer.</summary>
    public bool RemoveLightmap(Int2 tile)
    {
        int layer = GetTextureIndex(tile);
        if (layer < 0) return false;
        worldIndices[layer] = new(Free, Free);
        return true;
    }

    /// <summary>Lets the renderer take over what has been written.</summary>
    public void Apply()
    {
        if (changedLayer >= 0) ApplyLayer(changedLayer);
        changedLayer = -1;
    }

    public void ApplyLayer(int layer) => lightMapTextureArray!.Changed(0, lightMapTextureArray.Height, layer, layer + 1);

    /// <summary>-999 when the tile has no layer.</summary>
    public int GetTextureIndex(Int2 tile)
    {
        int layer = Array.IndexOf(worldIndices, tile);
        return layer < 0 ? NotFound : layer;
    }

    public bool LightMapLoaded(Int2 tile) => GetTextureIndex(tile) >= 0;

    public void Clear() => Array.Fill(worldIndices, new Int2(Free, Free));
}
