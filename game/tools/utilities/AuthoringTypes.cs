namespace Kr;

/// <summary>Marks an object that the makers' level tools align to a grid.</summary>
[Unused]
public sealed class KrGizmoGrid : Component;

/// <summary>A record of the makers' heat maps.</summary>
[Unused]
public sealed class KrHeatMapData;

/// <summary>A file of the makers' heat maps.</summary>
[Unused]
public sealed class KrHeatMapDataObject;
