namespace Kr.Sound;

/// <summary>What is played while the player works on a mission.</summary>
public enum ConstructionMusicType { NONE = 0, DEFAULT = 1, SUSPENSE = 2, EPIC = 3 }
