namespace Kr.Mission;

public enum KrMissionConditionPriority
{
    /// <summary>Its parent waits for it.</summary>
    Important = 0,

    /// <summary>Guidance: it ends as soon as the important conditions beside it are done.</summary>
    NotImportant = 1,
}
