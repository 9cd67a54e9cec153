namespace Kr.Mission;

/// <summary>Whether a condition or action goes on while the game is paused.</summary>
public enum KrMissionGamePausedBehaviour { Auto = 0, Update = 1, Pause = 2 }
