namespace Kr.MachineSystem;

/// <summary>How capable a machine is at a job; a higher value is a bigger machine.</summary>
[Flags]
public enum KrMachineCategoryRank { Rank1 = 1, Rank2 = 2, Rank3 = 4, Rank4 = 8 }
