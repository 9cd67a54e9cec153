namespace Kr.Persistence;

/// <summary>The places for a company. The value is the number in the names of folders and files.</summary>
public enum KrProfileSlot { Undefined = 0, Slot01 = 1, Slot02 = 2, Slot03 = 3 }
