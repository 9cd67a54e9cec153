namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>The height of this layer alone.</summary>
    public float GetNonRecoursiveHeightAtIndex(int x, int y) => encodedColorArray[x + y * Width].height;

    /// <summary>The height of this layer and all below it: on the top layer that of the ground.</summary>
    public float GetHeightAtIndex(int x, int y)
    {
        int i = x + y * Width;
        float height = encodedColorArray[i].height;
        for (KrTerrain? layer = underlyingTerrain; layer; layer = layer.underlyingTerrain) height += layer.encodedColorArray[i].height;
        return height;
    }

    /// <summary>The height of the ground below everything that was heaped on it.</summary>
    public float GetFirmHeightAtIndex(int x, int y)
    {
        KrTerrain ground = BaseTerrain;
        if (ground.isLoose.Length == 0) ground.MakeLoose();
        int i = x + y * Width;
        return ground.encodedColorArray[i].height - ground.looseHeights[i];
    }

    public float GetHeightAtWorldPosition(Vector3 worldPosition)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        return GetHeightAtIndex(at.x, at.y);
    }

    /// <summary>The ground height at a position, interpolated between four texels, also across the edge to a neighbour.</summary>
    public float GetInterpolatedHeightAtWorldposition(Vector3 worldPosition)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        float near = float.Lerp(GetHeightAtIndex(at.x, at.y), GetHeightFromNeighbours(at.x, at.y + 1), at.fractionY);
        float far = float.Lerp(GetHeightFromNeighbours(at.x + 1, at.y), GetHeightFromNeighbours(at.x + 1, at.y + 1), at.fractionY);
        return float.Lerp(near, far, at.fractionX);
    }

    public float GetSmoothedHeightAtWorldPosition(Vector3 position)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(position);
        return GetSmoothedHeightAtTextureIndex(at.x, at.y);
    }

    /// <summary>The mean of a texel and the three to its south-west.</summary>
    public float GetSmoothedHeightAtTextureIndex(int x, int y) =>
        (GetHeightAtIndex(x, y) + GetHeightFromNeighbours(x - 1, y) + GetHeightFromNeighbours(x,
            y - 1) + GetHeightFromNeighbours(x - 1, y - 1)) / 4;

    /// <summary>As <see cref="GetHeightAtIndex"/>, also for the texels just beyond the edge.</summary>
    public float GetHeightFromNeighbours(int x, int y) => Reach(ref x, ref y).GetHeightAtIndex(x, y);

    public KrTerrainTextureIndex GetTetxureIndices(Vector3 worldPosition) => new(this, worldPosition);

    public TerrainDataState GetStateAtTextureIndex(int x, int y) => encodedColorArray[x + y * Width].state & ~Shaped;

    [Unused]
    public TerrainDataState GetStateAtPosition(Vector3 worldPosition)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        return GetStateAtTextureIndex(at.x, at.y);
    }

    /// <summary>State of the uppermost layer that has material at the texel.</summary>
    public TerrainDataState GetTopStateAtTextureIndex(int x, int y) => FindSurface(x, y).GetStateAtTextureIndex(x, y);

    /// <summary>Material of the uppermost layer that has any at the texel.</summary>
    public GroundType GetSurfaceType(int x, int y) => FindSurface(x, y).groundType;

    /// <summary>
    /// As what material should be laid: as itself, unless it would lie on yet another kind when there are several layers already. Whoever
    /// pushes mixed ground about would stack ever more of them.
    /// </summary>
    public GroundType GetLaidType(int x, int y, GroundType material)
    {
        const int MostLayers = 3;
        return TopTerrain.groundStackIndex + 1 < MostLayers || TopTerrain.FitsInto(x + y * Width, material)
            ? material
            : GetSurfaceType(x, y);
    }

    /// <summary>The material can be laid there without a new layer.</summary>
    private bool FitsInto(int i, GroundType material)
    {
        for (KrTerrain? layer = this; layer; layer = layer.underlyingTerrain)
        {
            if (layer.groundType == material) return true;
            if (layer.encodedColorArray[i].height > 0) return false;
        }
        return false;
    }

    [Unused]
    public Color32 GetColorlAtWorldPosition(Vector3 worldPosition)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        return encodedColorArray[at.x + at.y * Width].GetColor();
    }

    public KrTerrainProfile GetProfileAtTextureIndex(int x, int y) => new()
    {
        textureX = (byte)x, textureY = (byte)y,
        groundTypeHeights = [new(BaseTerrain.groundType, (ushort)BaseTerrain.GetNonRecoursiveHeightAtIndex(x, y))],
    };

    public KrTerrainProfile GetProfileAtWorldPosition(Vector3 position)
    {
        KrTerrainTextureIndex at = GetTetxureIndices(position);
        return GetProfileAtTextureIndex(at.x, at.y);
    }

    /// <summary>The ground heights of the whole stack, texel by texel.</summary>
    internal void CopyHeights(Span<float> heights)
    {
        KrEncodedTerrainDataValue[] texels = encodedColorArray;
        for (int i = 0; i < texels.Length; i++) heights[i] = texels[i].height;
        for (KrTerrain? layer = underlyingTerrain; layer; layer = layer.underlyingTerrain)
        {
            texels = layer.encodedColorArray;
            for (int i = 0; i < texels.Length; i++) heights[i] += texels[i].height;
        }
    }

    /// <summary>The highest layer, from this one down, that has material there.</summary>
    private KrTerrain FindSurface(int x, int y)
    {
        int i = x + y * Width;
        KrTerrain layer = this;
        while (layer.underlyingTerrain && layer.encodedColorArray[i].height <= 0) layer = layer.underlyingTerrain;
        return layer;
    }
}
