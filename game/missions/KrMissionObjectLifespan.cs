namespace Kr.Mission;

/// <summary>When something goes that an action has put into the world.</summary>
public enum KrMissionObjectLifespan { ConditionFulfill = 1, ConditionEnd = 2, SubmissionEnd = 3, MissionEnd = 4, KeepAlive = 99 }
