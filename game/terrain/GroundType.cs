namespace Kr.Scene.Terrain;

/// <summary>What ground is made of. Loose material that is carried has types of its own.</summary>
public enum GroundType : byte
{
    /// <summary>No material: the floor of a truck bed, or any type where a type can be chosen.</summary>
    NONE = 0,
    SOIL = 1,
    SOIL_CARGO = 2,
    GRAVEL = 3,
    GRAVEL_CARGO = 4,
    SAND = 5,
    SAND_CARGO = 6,
    ASPHALT_HOT_CARGO = 123,
    ASPHALT_OLD_CARGO = 124,
    CONCRETE = 255,
}
