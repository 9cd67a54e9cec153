namespace Kr.MachineSystem;

/// <summary>What kind of machine it is. Tested by bits: a type that shares a bit with 3 can be driven, one with 4 can be towed.</summary>
public enum KrMachineType { Undefined = 0, Vehicle = 1, Stationary = 2, Interactable = 3, Trailer = 4, Dynamic = 5 }
