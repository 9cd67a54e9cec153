namespace Kr.Mission;

/// <summary>Where a condition takes place: on a location of the map, or in an area of its own.</summary>
public enum KrMissionAreaType { Undefined = 0, Location = 1, Area = 2 }
