namespace Kr.Scene.GridSystem;

/// <summary>Sides of a tile. North is +z, east is +x.</summary>
[Flags]
public enum NeighbourFlags
{
    NONE = 0,
    NORTH = 1,
    EAST = 2,
    SOUTH = 4,
    WEST = 8,
    NORTH_EAST = NORTH | EAST,
    SOUTH_EAST = SOUTH | EAST,
    SOUTH_WEST = SOUTH | WEST,
    NORTH_WEST = NORTH | WEST,
    NORTH_ROW = NORTH_EAST | NORTH_WEST,
    SOUTH_ROW = SOUTH_EAST | SOUTH_WEST,
    EAST_ROW = NORTH_EAST | SOUTH_EAST,
    WEST_ROW = NORTH_WEST | SOUTH_WEST,
    ALL = 15,
}
