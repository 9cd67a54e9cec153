using Kr.Sound;

namespace Kr.MachineSystem;

// How sounds are played, and what shapes them.
public partial class KrVehicleAudio
{
    private const float Inaudible = 0.01f;

    /// <summary>A higher pitch is a mistake of whoever asks.</summary>
    private const float HighestPitch = 10;

    [Unused]
    public SoundSource? PlayOneTime(SoundClip? clip, Vector3 position, float volume, KrSoundType type) =>
        PlayOneTime(clip, position, volume, 1, type);

    /// <summary>Plays a clip once at a place of the world; null when there is nothing to hear.</summary>
    public SoundSource? PlayOneTime(SoundClip? clip, Vector3 position, float volume, float pitch, KrSoundType type)
    {
        if (volume < Inaudible || pitch < 0.01f || !clip || !KrSoundManager.Instance) return null;
        if (pitch > HighestPitch) Log.Error($"this is a high pitch: {pitch} for the sound {clip.Name}");
        return KrSoundManager.Instance.PlayOnce(clip, position, type == KrSoundType.None ? defaultSoundType : type, volume, pitch);
    }

    public static void PlayContinuousAudio(KrDummyLoopAudioSource? sound, float ratio, float minPitch, float maxPitch, float minVolume,
        float maxVolume)
    {
        if (!sound) return;
        ratio = Math.Clamp(ratio, 0, 1);
        sound.pitch = float.Lerp(MathF.Max(0.01f, minPitch), maxPitch, ratio);
        sound.volume = float.Lerp(minVolume, maxVolume, ratio);
        sound.loop = true;
        sound.Play();
    }

    public static void PlayContinuousAudio(KrDummyLoopAudioSource? sound, float baseValue, float value)
    {
        if (!sound) return;
        sound.pitch = MathF.Max(0.001f, value / baseValue);
        sound.loop = true;
        sound.Play();
    }

    /// <summary>Silent below the cut-out speed, from there rising to the values of the least speed, then to those of the highest.</summary>
    public static void PlaySpeedBasedAudio(KrDummyLoopAudioSource? sound, float speed, float cutoutSpeed, float minSpeed, float maxSpeed,
        float cutoutPitch, float minPitch, float maxPitch, float minVolume, float maxVolume)
    {
        if (!sound) return;
        if (speed < cutoutSpeed)
        {
            sound.Stop();
            return;
        }
        bool isSlow = speed < minSpeed;
        float t = isSlow ? KrMath.InverseLerp(cutoutSpeed, minSpeed, speed) : KrMath.InverseLerp(minSpeed, maxSpeed, speed);
        sound.pitch = isSlow ? float.Lerp(MathF.Max(0.1f, cutoutPitch), minPitch, t) : float.Lerp(MathF.Max(0.1f, minPitch), maxPitch, t);
        sound.volume = isSlow ? float.Lerp(0, minVolume, t) : float.Lerp(minVolume, maxVolume, t);
        sound.loop = true;
        sound.Play();
    }

    /// <summary>Lets the volume follow a ratio, rising and falling at rates of their own.</summary>
    [Unused]
    public static void AdjustVolumeWithRatio(KrDummyLoopAudioSource? sound, float minVolume, float maxVolume, float ratio, float rateUp,
        float rateDown)
    {
        if (!sound) return;
        float target = float.Lerp(minVolume, maxVolume, Math.Clamp(ratio, 0, 1));
        float rate = target > sound.volume ? rateUp : rateDown;
        sound.volume = float.Lerp(sound.volume, target, Math.Clamp(rate * Clock.Delta, 0, 1));
    }

    [Unused] public static void StopAudio(KrDummyLoopAudioSource? sound) { if (sound) sound.Stop(); }

    private static void AdjustPitchWithRatio(KrDummyLoopAudioSource sound, float minPitch, float maxPitch, float ratio) =>
        sound.pitch = float.Lerp(minPitch, maxPitch, ratio);
}
