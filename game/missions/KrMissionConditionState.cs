/*
 * Tracks a condition's life; DisplayProgress is 0 for Inactive, the real value for Active and 1
 * for the rest.
 */
namespace Kr.Mission;

public enum KrMissionConditionState { Inactive = 0, Active = 1, Fulfilled = 2, Finished = 3, Aborted = 4 }
