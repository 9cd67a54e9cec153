using Kr.Scene.Terrain;

namespace Kr.Mission;

/// <summary>What a mission wants to be done with one cell of its site.</summary>
public sealed class KrTerrainConditionFraction(KrTerrain? terrain)
{
    /// <summary>Set when the condition begins, by the place in the mission's list of cells.</summary>
    public KrTerrain? terrain = terrain;

    /// <summary>The weight of the cell among those of the condition.</summary>
    public float fract;

    /// <summary>Metres above the cell's base height, where <see cref="targetHeights"/> gives none.</summary>
    public float planarMinHeight = -2;

    /// <summary>The same for each texel, x + y × width. Only a whole set counts.</summary>
    public float[] targetHeights = [];

    /// <summary>The texels that count.</summary>
    public int[] conditionIndices = [];

    /// <summary>Cubic metres of all that lies in the cell, layer upon layer.</summary>
    [Unused]
    public double GetVolumeRecursive()
    {
        double volume = 0;
        for (KrTerrain? layer = terrain ? terrain.TopTerrain : null; layer; layer = layer.underlyingTerrain)
            volume += layer.Volume * layer.HeightToVolumeMultiplier;
        return volume;
    }
}
