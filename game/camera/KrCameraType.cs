namespace Kr;

/// <summary>What a view is for.</summary>
public enum KrCameraType { Vehicle = 0, Pan = 1, VehicleHall = 2, Unknown = 99 }
