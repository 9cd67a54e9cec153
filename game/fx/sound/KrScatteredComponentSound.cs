namespace Kr.Sound;

/// <summary>Single blows while a part works, such as stones that a bucket meets: the harder it works, the more and the louder.</summary>
public sealed class KrScatteredComponentSound : KrComponentSound
{
    private static readonly FastRandom rnd = new();

    public SoundClip?[] clips = [];

    /// <summary>Blows in a second, on average.</summary>
    public float minRate = 0.5f, maxRate = 4;

    public float minVolume = 0.3f, maxVolume = 1, randomPitch = 0.15f;

    private Vector3? place;
    private float untilNext;

    /// <summary>From now on the blows come from this place and no more from the sound's own object.</summary>
    public override void SetPosition(Vector3 soundPosition) => place = soundPosition;

    protected override void UpdateAudioSource()
    {
        if (!playWasTriggered || !KrSoundManager.Instance) return;
        float force = Math.Clamp(currentAudioFactor, 0, 1);
        untilNext -= Clock.Step * float.Lerp(minRate, maxRate, force);
        if (untilNext > 0) return;
        untilNext = Pause();
        if (ClipChoice.Next(clips) is not { } clip || !clip) return;
        float volume = float.Lerp(minVolume, maxVolume, force) * rnd.Between(0.6f, 1);
        KrSoundManager.Instance.PlayOnce(clip, place ?? Transform.Position, soundType, volume, 1 + rnd.Between(-randomPitch, randomPitch));
    }

    /// <summary>Nobody can tell when the next stone comes: after a short while or a long one, 1 on average.</summary>
    private static float Pause() => Math.Clamp(-MathF.Log(rnd.Between(0.001f, 1)), 0.15f, 4);
}
