namespace Kr.Sound;

/// <summary>Group of the mixer that a sound belongs to.</summary>
public enum KrSoundType : byte { None = 0, Master = 1, Vehicle = 2, Fx = 3, Environment = 4, UI = 5, Music = 6 }
