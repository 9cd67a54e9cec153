/*
 * Selects between two explicit behaviours and Auto, the default value 0.
 */
namespace Kr.Mission;

public enum KrMissionActionSkipBehaviour { Auto = 0, Execute = 1, Skip = 2 }
