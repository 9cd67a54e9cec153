namespace Kr.Persistence;

/// <summary>Layers of the scene that the camera sees up to a distance of their own.</summary>
public enum KRCullingLayer { Default = 0, Detail = 1, DistanceLOD = 3, StaticTerrain = 6 }
