namespace Kr.Mission;

/// <summary>Whether a skipped condition brings about what the player would have done.</summary>
public enum KrMissionConditionSkipBehaviour { Auto = 0, Excecute = 1, Skip = 2 }
