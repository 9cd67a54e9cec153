namespace Kr.MachineSystem;

/// <summary>How a machine leaves the fleet or the world. Restitute gives a rented one back.</summary>
public enum MachineUnloadMode { Destroy = 1, Sell = 2, Store = 3, Restitute = 4 }
