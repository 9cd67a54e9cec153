namespace Kr.Mission;

/// <summary>The ways in which a condition can end. The values are stored in saved games.</summary>
public enum KrMissionConditionFinishedState { FinishedByPlayer = 0, PartiallyFinishedByPlayer = 1, Aborted = 2, Undefined = 99 }
