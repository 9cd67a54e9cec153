namespace Kr;

/// <summary>Parts of the map that open one after the other.</summary>
public enum KrEVOStage { None = 0, EVO1 = 1, EVO2 = 2, EVO3 = 3 }
