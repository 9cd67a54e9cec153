namespace Kr.Mission;

/// <summary>The two lists of actions that a condition has.</summary>
public enum KrMissionActionExecution { ExecuteOnFulfill = 1, ExecuteOnInit = 2 }
