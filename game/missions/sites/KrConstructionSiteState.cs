namespace Kr.Mission;

/// <summary>What stands on a construction site. The values are stored in saved games.</summary>
public enum KrConstructionSiteState { Pre = 0, Construction = 1, Final = 2, Locked = 3 }
