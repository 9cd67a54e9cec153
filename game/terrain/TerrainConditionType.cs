namespace Kr.Scene.Terrain;

/// <summary>What a mission asks of the ground.</summary>
public enum TerrainConditionType
{
    NONE = 0,
    HEIGHTS_UP = 1,
    HEIGHTS_DOWN = 2,
    FLATTEN = 3,

    /// <summary>A state for each texel, such as compacted.</summary>
    STATE = 4,
}
