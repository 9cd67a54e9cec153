/*
 * Says whether a condition appears in the mission overview; Auto defers to
 * ShowInMissionOverviewOverride.
 */
namespace Kr.Mission;

public enum KrMissionConditionShowInOverview { Auto = 0, Show = 1, Hide = 2 }
