/*
 * Says whether an important condition's progress adds to its submission's sum; Auto defers to
 * CountInProgressOverride.
 */
namespace Kr.Mission;

public enum KrMissionConditionCountInProgress { Auto = 0, Ignore = 1, Count = 2 }
