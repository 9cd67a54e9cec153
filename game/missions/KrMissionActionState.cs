/*
 * Records how far an action has come, beginning with Wait.
 */
namespace Kr.Mission;

public enum KrMissionActionState { Wait = 0, Started = 1, Ended = 2, Skipped = 3 }
