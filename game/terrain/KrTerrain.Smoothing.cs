namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    private static readonly KrTerrainTextureIndex[] block = new KrTerrainTextureIndex[4];

    /// <summary>
    /// Draws a texel and the three to its south-west, also those of neighbours, towards their mean. What is taken from the high ones is
    /// laid on the low ones.
    /// </summary>
    public void SmoothHeightAtTextureIndex(int x, int y, float smoothFactor, bool ignoreMinHeights)
    {
        int count = FindBlock(x, y);
        float mean = 0, taken = 0, room = 0;
        for (int i = 0; i < count; i++) mean += HeightOf(block[i]) / count;
        for (int i = 0; i < count; i++)
        {
            float delta = (mean - HeightOf(block[i])) * smoothFactor;
            if (delta > 0) room += delta;
            else if (delta < -Joined)
                taken -= block[i].TopTerrain!.SetHeightDeltaAtTextureIndex(block[i].x, block[i].y, delta, GroundType.NONE,
                    ignoreMinHeights);
        }
        if (taken <= 0) return;
        for (int i = 0; i < count; i++)
        {
            KrTerrainTextureIndex at = block[i];
            float delta = (mean - HeightOf(at)) * smoothFactor;
            if (delta <= 0) continue;
            KrTerrain top = at.TopTerrain!;
            top.SetHeightDeltaAtTextureIndex(at.x, at.y, delta * taken / room, top.GetSurfaceType(at.x, at.y), ignoreMinHeights);
        }
    }

    /// <summary>
    /// Draws the layer's own heights at a texel and the three to its south-west towards their mean, whatever lies above or beside them.
    /// </summary>
    [Unused]
    public void SmoothHeightAtIndexNonRecoursive(int x, int y, float smoothFactor)
    {
        if (x < 1 || y < 1) return;
        float mean = 0;
        for (int i = 0; i < 4; i++) mean += encodedColorArray[x - (i & 1) + (y - (i >> 1)) * Width].height / 4;
        for (int i = 0; i < 4; i++)
        {
            int atX = x - (i & 1), atY = y - (i >> 1);
            ref float height = ref encodedColorArray[atX + atY * Width].height;
            height = float.Lerp(height, mean, smoothFactor);
            UpdateHeightMap(atX, atY);
        }
        SetDirtyHeights();
        currentTerrainState |= TerrainDataStates.CHECK_CONDITION | TerrainDataStates.MODIFIED;
    }

    public void SmoothHeightAtWorldPosition(Vector3 worldPosition, float smoothFactor, bool ignoreMinHeights)
    {
        if (isVehicleTerrain) Log.Error("trying to access vehicle terrain trough world pos. Use terrainmanager to get texture index!");
        KrTerrainTextureIndex at = GetTetxureIndices(worldPosition);
        SmoothHeightAtTextureIndex(at.x, at.y, smoothFactor, ignoreMinHeights);
    }

    /// <summary>The texels that exist: those of cells which are not loaded are left out.</summary>
    private int FindBlock(int x, int y)
    {
        int count = 0;
        for (int i = 0; i < 4; i++)
        {
            int atX = x - (i & 1), atY = y - (i >> 1);
            KrTerrain cell = Reach(ref atX, ref atY);
            bool standsIn = ReferenceEquals(cell, this) && (atX != x - (i & 1) || atY != y - (i >> 1));
            if (!standsIn) block[count++] = new(cell, atX, atY);
        }
        return count;
    }

    private static float HeightOf(in KrTerrainTextureIndex at) => at.terrain!.stackData.topTerrain.GetHeightAtIndex(at.x, at.y);
}
