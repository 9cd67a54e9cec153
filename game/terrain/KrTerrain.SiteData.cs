namespace Kr.Scene.Terrain;

public sealed partial class KrTerrain
{
    /// <summary>Changes below this many metres leave no trace on the surface.</summary>
    private const float Noticeable = 0.005f;

    private const TerrainDataState CutByMission = TerrainDataState.QUAD_STEEPNESS | TerrainDataState.EXCAVATED | Shaped;

    /// <summary>The states of a site's fixed border.</summary>
    public const TerrainDataState Border = TerrainDataState.UNDIGABLE | TerrainDataState.LOCKERINO;

    /// <summary>Grows whenever a cell is given another shape as a whole. What lay on a blade or before it is gone then.</summary>
    internal static int Shapings { get; private set; }

    /// <summary>
    /// Shapes the listed texels. Heights are relative to the site and lie, like the texels, as on a site that is not turned.
    /// </summary>
    /// <param name="heights">One for each texel of the cell, otherwise nothing happens.</param>
    /// <param name="groundType">NONE keeps that of the top layer.</param>
    public void SetTerrainHeights(int[] indices, float[] heights, TerrainDataState terrainDataState, GroundType groundType)
    {
        if (heights.Length != encodedColorArray.Length) return;
        float[]? turnedHeights = FlipArray(heights, Width, Height, stackData.orientation, 1);
        int[]? turned = FlipArrayIndices(indices, Width, Height, stackData.orientation);
        if (turnedHeights is null || turned is null) return;
        Shapings++;
        if (groundType == GroundType.NONE) groundType = TopTerrain.groundType;
        foreach (int i in turned)
        {
            (int y, int x) = Math.DivRem(i, Width);
            float moved = TopTerrain.SetHeightAtTextureIndex(x, y, turnedHeights[i] + BaseHeight, groundType, true);
            if (MathF.Abs(moved) > Noticeable)
                TopTerrain.AddStateAtTextureIndex(x, y, terrainDataState | CutByMission, false);
        }
    }

    /// <summary>Adds a state to texels given as on a site that is not turned.</summary>
    public void SetTerrainStates(int[] indices, TerrainDataState state)
    {
        foreach (int i in FlipArrayIndices(indices, Width, Height, stackData.orientation) ?? [])
            TopTerrain.AddStateAtTextureIndex(i % Width, i / Width, state, false);
    }

    /// <summary>Levels the cell and takes away everything that was laid on it.</summary>
    /// <param name="keepTextures">Keeps the states of the texels, and with them their look.</param>
    public void SetToBaseHeight(bool keepTextures)
    {
        Shapings++;
        if (overlyingTerrain) overlyingTerrain.Unload(true);
        for (int i = 0; i < encodedColorArray.Length; i++)
        {
            SetHeightAtTextureIndex(i % Width, i / Width, BaseHeight, groundType, true);
            if (!keepTextures) ClearState(i);
        }
    }

    public void ResetTexturesOnly()
    {
        for (int i = 0; i < encodedColorArray.Length; i++) ClearState(i);
    }

    /// <summary>The border of a site stays fixed: who dug through it would see under the land.</summary>
    private void ClearState(int i)
    {
        (int y, int x) = Math.DivRem(i, Width);
        SetStateAtTextureIndex(x, y, GetTopStateAtTextureIndex(x, y) & Border);
    }

    /// <summary>Turns a field of values; null and an error in the log for anything but quarter turns.</summary>
    /// <param name="offs">Values for each place of the field.</param>
    public static float[]? FlipArray(float[] sourceHeights, int xSize, int ySize, int direction, int offs)
    {
        if (direction % 360 == 0) return sourceHeights;
        if (!IsQuarterTurn(direction)) return null;
        var turned = new float[sourceHeights.Length];
        for (int i = 0; i < xSize * ySize; i++)
            sourceHeights.AsSpan(i * offs, offs).CopyTo(turned.AsSpan(Turned(i, xSize, ySize, direction) * offs));
        return turned;
    }

    public static int[]? FlipArrayIndices(int[] sourceIndices, int xSize, int ySize, int direction)
    {
        if (direction == 0) return sourceIndices;
        return IsQuarterTurn(direction) ? Array.ConvertAll(sourceIndices, i => Turned(i, xSize, ySize, direction)) : null;
    }

    private static bool IsQuarterTurn(int direction)
    {
        if (direction is 90 or 180 or 270) return true;
        Log.Error("trying to flip terrain at invalid angle");
        return false;
    }

    private static int Turned(int index, int xSize, int ySize, int direction)
    {
        (int y, int x) = Math.DivRem(index, xSize);
        return direction switch
        {
            90 => y + xSize * (xSize - 1 - x), 180 => xSize * (ySize - 1 - y) + xSize - 1 - x, _ => xSize * x + ySize - 1 - y,
        };
    }
}
