namespace Kr.Mission;

/// <summary>With what a mission, one of its steps or a condition ends.</summary>
public enum KrMissionOperation
{
    Undefined = 0,
    AbortMission = 1,
    FinishMission = 2,

    /// <summary>The player skips the step.</summary>
    AbortSubmission = 3,
    FinishSubmission = 4,
    AbortCondition = 5,
    FinishCondition = 6,

    /// <summary>The condition was met already when it began.</summary>
    FinishConditionOnInit = 7,
    RestartSubmission = 8,
}
