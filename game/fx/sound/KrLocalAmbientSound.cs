using System.Collections;
using Kr.VisualFx;
using static Kr.Sound.KrLocalAmbientSoundData;
using DayOrNight = Kr.VisualFx.KrVisualFxSystem.DayOrNight;

namespace Kr.Sound;

/// <summary>A sound at a place of the world: it goes on while the camera is near, or is heard now and then.</summary>
public sealed class KrLocalAmbientSound : KrBehaviour
{
    /// <summary>Share of the squared roll-off distance within which it plays.</summary>
    private const float ShareOfRange = 0.8f;

    private static readonly FastRandom rnd = new();

    public SoundClip? clip;

    /// <summary>Seconds until it may play; for ever while it plays.</summary>
    private float nextPlayCooldown;

    private KrLocalAmbientSoundData data = new();
    private SoundSource? audioSource;
    private double loopEnd;
    private bool inRange;

    /// <summary>Makes a silent one, which waits for its data.</summary>
    public static KrLocalAmbientSound CreateInstance() =>
        new SceneObject("Ambient Source", KrSoundManager.Instance.Object).Add<KrLocalAmbientSound>();

    private bool IsItsTime => (data.activeTime & KrVisualFxSystem.Instance.IsDayOrNight) != 0;

    public void Initialize(KrLocalAmbientSoundData from)
    {
        data = from;
        clip = null;
        inRange = false;
        Transform.Position = data.position;
        nextPlayCooldown = rnd.Between(0, data.minInterval);
        Object.SetActive(true);
        RegisterForUpdate(KrSoundManager.Instance);
        if (data.resourcePath.Length > 0) KrSoundManager.Instance.StartRoutine(Load(from));
        else Log.Error("KrLocalAmbientSoundData data is null or empty: This should be fixed!", Object);
    }

    public void Unload()
    {
        UnregisterFromUpdate();
        ReturnAudioSource();
        Object.SetActive(false);
    }

    public void CheckInRange() =>
        inRange = Vector3.DistanceSquared(Transform.Position, KrCameraManager.CameraPositionBuffered)
            < data.rolloffDistance * data.rolloffDistance * ShareOfRange;

    public override void OnUpdate()
    {
        nextPlayCooldown -= Clock.Delta;
        if (nextPlayCooldown <= 0 && inRange && clip && IsItsTime) SetupAndPlay();
        if (!audioSource) return;
        if (!inRange)
        {
            ReturnAudioSource();
            return;
        }
        float wanted = IsItsTime ? data.volume * KrSoundManager.Instance.additionalAmbeintSoundsVolume : 0;
        audioSource.Volume = KrGlide.Lerp(audioSource.Volume, wanted, 0.2f * Clock.Delta);
        if (Clock.Now < loopEnd) return;
        KrSoundManager.Instance.WaitForOneShotSound(audioSource, DonePlaying); // it ends with the present turn
        audioSource = null;
    }

    private IEnumerator Load(KrLocalAmbientSoundData wanted)
    {
        AssetLoad<SoundClip> load = Resources.LoadAsync<SoundClip>(wanted.resourcePath);
        yield return load;
        if (this && ReferenceEquals(data, wanted)) clip = load.Result;
    }

    private void SetupAndPlay()
    {
        KrSoundManager sound = KrSoundManager.Instance;
        SoundSource source = sound.GetAudioSource(null, Transform.Position);
        KrSoundManager.SetUp(source, clip, KrSoundType.Environment, data.rolloffDistance);
        source.RollOff = data.rolloffMode;
        source.Loops = data.playMode == PlayMode.Loop;
        source.Volume = data.volume * sound.additionalAmbeintSoundsVolume;
        source.Pitch = data.pitch;
        source.Doppler = 0;
        nextPlayCooldown = float.PositiveInfinity;
        if (source.Loops)
        {
            loopEnd = Clock.Now + data.loopDuration;
            source.Volume = 0; // it fades in
            audioSource = source;
        }
        source.Play();
        if (!source.Loops) sound.WaitForOneShotSound(source, DonePlaying);
    }

    private void DonePlaying() => nextPlayCooldown = rnd.Between(data.minInterval, data.maxInterval);

    private void ReturnAudioSource()
    {
        if (!audioSource) return;
        KrSoundManager.Instance.RecycleAudioSource(audioSource);
        audioSource = null;
        DonePlaying();
    }
}
