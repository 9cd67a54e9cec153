/*
 * Two directions, numbered from 1, so the default 0 names neither.
 */
namespace Kr.Mission;

public enum FillDirection { FillUp = 1, Empty = 2 }
