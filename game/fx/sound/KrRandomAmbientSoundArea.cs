using Kr.VisualFx;
using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Kr.Sound;

/// <summary>While the player's machine is in here, something is heard now and then from nearby: a bird, an owl at night.</summary>
public sealed class KrRandomAmbientSoundArea : KrBehaviour
{
    public enum PlaySoundEvents { Dusk = 0, Dawn = 1 }

    private static readonly FastRandom rnd = new();

    /// <summary>Now and then, or once at a moment of the day.</summary>
    public KrLocalAmbientSoundData.PlayMode playMode = KrLocalAmbientSoundData.PlayMode.OneShotInterval;

    public PlaySoundEvents playSoundEvent = PlaySoundEvents.Dawn;

    /// <summary>Paths of the sounds to choose from, in the order in which they were last heard. Areas may share them.</summary>
    public string[] clips = [];

    public Vector3[] areaBounds = [];
    public DayOrNight activeTime = DayOrNight.DayAndNight;

    /// <summary>Seconds between two sounds.</summary>
    public float minInterval = 10, maxInterval = 30;

    /// <summary>Metres from the machine, and above it.</summary>
    public float minDistance = 10, maxDistance = 50, height = 5;

    public KrSoundType soundType = KrSoundType.Environment;
    public RollOff rolloffMode = RollOff.Linear;
    public float rolloffDistance = 200;

    private float nextPlayCooldown;

    public void Initialize()
    {
        nextPlayCooldown = minInterval;
        KrSoundManager.Instance.RegisterAmbientSoundArea(this);
    }

    public bool InBounds(Vector3 position) => KrMath.PointInPolygon(areaBounds, position);

    /// <summary>Called in each frame in which the machine is in here.</summary>
    public void UpdateAction(float deltaTime, Vector3 machine)
    {
        if (playMode != KrLocalAmbientSoundData.PlayMode.OneShotInterval) return;
        nextPlayCooldown -= deltaTime;
        if (nextPlayCooldown > 0 || (activeTime & KrVisualFxSystem.Instance.IsDayOrNight) == 0) return;
        nextPlayCooldown = rnd.Between(minInterval, maxInterval);
        PlaySound(NearTo(machine));
    }

    /// <summary>Day or night has begun while the machine is in here.</summary>
    public void OnDaytimeChange(DayOrNight newDaytime, Vector3 machine)
    {
        PlaySoundEvents now = newDaytime == DayOrNight.Day ? PlaySoundEvents.Dawn : PlaySoundEvents.Dusk;
        if (playMode == KrLocalAmbientSoundData.PlayMode.Event && playSoundEvent == now) PlaySound(NearTo(machine));
    }

    private Vector3 NearTo(Vector3 machine)
    {
        var (sin, cos) = MathF.SinCos(rnd.Between(0, MathF.Tau));
        return machine + new Vector3(sin, 0, cos) * rnd.Between(minDistance, maxDistance) + new Vector3(0, height, 0);
    }

    private void PlaySound(Vector3 place)
    {
        if (!SoundMixer.HasDevice || clips.Length == 0) return;
        SoundClip? clip = Resources.Load<SoundClip>(Choose());
        if (!clip)
        {
            Log.Warning("no clip. You might wanna check this", Object);
            return;
        }
        nextPlayCooldown += clip.Length;
        float pitch = rnd.Between(0.95f, 1.06f); // no two birds are alike
        KrSoundManager sounds = KrSoundManager.Instance;
        sounds.PlayOnce(clip, place, soundType, sounds.additionalAmbeintSoundsVolume, pitch, rolloffDistance).RollOff = rolloffMode;
    }

    /// <summary>One of those that weren't heard for the longest time: nobody wants the same bird again and again.</summary>
    private string Choose()
    {
        int at = rnd.Next((clips.Length + 1) / 2);
        string chosen = clips[at];
        Array.Copy(clips, at + 1, clips, at, clips.Length - at - 1);
        return clips[^1] = chosen;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (KrSoundManager.Instance) KrSoundManager.Instance.UnRegisterAmbientSoundArea(this);
    }
}
