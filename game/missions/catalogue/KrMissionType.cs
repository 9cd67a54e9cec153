/*
 * Kinds of mission, with explicit numbers that don't shift when names are reordered.
 */
namespace Kr.Mission;

public enum KrMissionType { Tutorial = 0, Contract = 1, Special = 2, Event = 3, Test = 98, Undefined = 99 }
