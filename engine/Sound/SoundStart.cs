namespace Kr.Engine;

/// <summary>A clip that has begun to play.</summary>
/// <param name="At">Seconds into the recording.</param>
public readonly record struct SoundStart(float At, string Clip, bool Loops);
