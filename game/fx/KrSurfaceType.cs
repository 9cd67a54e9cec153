namespace Kr.VisualFx;

/// <summary>What the standing ground of the world is covered with.</summary>
public enum KrSurfaceType { NONE = 0, ROAD = 1, SAND = 2, GRASS = 3 }
