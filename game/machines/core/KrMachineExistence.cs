namespace Kr.MachineSystem;

/// <summary>How the player has a machine. The values are stored in saved games.</summary>
public enum KrMachineExistence { None = 0, Rented = 1, Purchased = 2, Stored = 3, Temporary = 4, PermanentRent = 5 }
