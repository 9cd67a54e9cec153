/*
 * Says whether a condition's objective is shown; Auto defers to ShowObjectiveOverride.
 */
namespace Kr.Mission;

public enum KrMissionConditionShowObjective { Auto = 0, Show = 1, Hide = 2 }
