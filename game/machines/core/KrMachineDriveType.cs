namespace Kr.MachineSystem;

/// <summary>What a machine moves on.</summary>
public enum KrMachineDriveType { Undefined = 0, Wheel = 1, Track = 2, Articulated = 4, Stationary = 8 }
