/*
 * Each call of PlayOneShot picks a group of clips by the current audio factor, takes one clip from
 * it, and reads volume and pitch from curves over the same factor. The source is then started and
 * handed to the sound manager to wait for its end.
 */
namespace Kr.Sound;

/// <summary>Plays one of several clips, chosen by how hard the impact was.</summary>
public sealed class KrRandomOneShotComponentSound : KrComponentSound
{
    public record ClipIntensity(SoundClip?[] clips, float intensity);

    private static readonly FastRandom rnd = new();

    /// <summary>Clips by rising intensity.</summary>
    public ClipIntensity[] clips = [];

    public Curve volumeCurve = Curve.Linear(0, 0.3f, 1, 1), pitchCurve = Curve.Linear(0, 1, 1, 1);
    public float randomPitch = 0.1f;

    private Vector3? overridePosition;

    public float CurrentVolume { get; private set; }

    public float CurrentPitch { get; private set; }

    public override void PlayOneShot(float audioFactor)
    {
        base.PlayOneShot(audioFactor);
        if (clips.Length == 0 || !KrSoundManager.Instance) return;
        SoundClip? clip = ClipChoice.Next(GroupFor(currentAudioFactor));
        if (!clip)
        {
            Log.Warning("Missing clip for KrRandomOneShotSound");
            return;
        }
        // A source is fetched here only for a fixed place; otherwise null goes into
        // SetupAudiosource, which has to fill it in.
        SoundSource? source = overridePosition is { } place ? KrSoundManager.Instance.GetAudioSource(null, place) : null;
        SetupAudiosource(ref source, clip);
        // The default spread of 0.1 shifts the pitch by at most 0.05 either way.
        CurrentPitch = Math.Clamp(pitchCurve.Evaluate(currentAudioFactor) + ((float)rnd.NextDouble() - 0.5f) * randomPitch, 0.1f, 10);
        CurrentVolume = volumeCurve.Evaluate(currentAudioFactor);
        source!.Doppler = 0;
        source.Pitch = CurrentPitch;
        source.Volume = CurrentVolume;
        source.Play();
        KrSoundManager.Instance.WaitForOneShotSound(source);
    }

    /// <summary>
    /// Needs at least one group, in rising order, since the search stops at the first that isn't
    /// below the factor. With intensities 0, 0.4 and 0.8, a factor of 0.5 gives the second group,
    /// and exactly 0.4 still the first.
    /// </summary>
    internal SoundClip?[] GroupFor(float factor)
    {
        int chosen = 0;
        while (chosen + 1 < clips.Length && clips[chosen + 1].intensity < factor) chosen++;
        return clips[chosen].clips;
    }

    /// <summary>From now on the sound comes from this place and no more from its own object.</summary>
    public override void SetPosition(Vector3 soundPosition) => overridePosition = soundPosition;

    protected override void UpdateAudioSource() { }
}
