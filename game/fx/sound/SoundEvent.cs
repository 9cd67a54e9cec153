namespace Kr.Sound;

/// <summary>Moments of a machine's part that are heard once.</summary>
[Flags]
public enum SoundEvent { On = 1, Off = 2, Hit = 4 }
