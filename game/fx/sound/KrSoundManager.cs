using System.Collections;
using Kr.Events;

namespace Kr.Sound;

/// <summary>Owns all that is heard: the mixer, the sources that others borrow, the sounds of the interface.</summary>
public partial class KrSoundManager : KrManager<KrSoundManager>
{
    /// <summary>The sounds of the interface by their names. They come from the resources when first played.</summary>
    private const string UiSoundFolder = "Sound/ui/";

    /// <summary>Metres at which most sounds are no longer heard.</summary>
    private const float Farthest = 200;

    private readonly Dictionary<KrUISoundId, SoundClip?> uiSounds = [];
    private readonly List<(SoundSource Source, Action? Done)> oneShots = [];

    private readonly Surroundings surroundings = new();

    public KrAudioSourcePool audioSourcePool = null!;

    public KrMusic Music { get; private set; } = null!;

    /// <summary>Height of the ground below the player's machine.</summary>
    public float groundHeight;

    /// <summary>How loud the own engine is over the share of its greatest distance.</summary>
    public Curve playerVehicleRolloffCurve = new(new(0, 1, -3, -3), new(0.05f, 0.8f, -3.5f, -3.5f),
        new(0.2f, 0.4f, -1.4f, -1.4f), new(1, 0));

    public static Curve AttenuatedLogarithmicRolloffCurve { get; } =
        new(Key(0, 1, -6.6f), Key(0.017f, 0.8f, -6.1f), Key(0.07f, 0.45f, -2.9f), Key(0.2f, 0.2f, -0.85f), Key(1, 0, -0.01f));

    public Curve PlayerVehicleRolloffCurve => playerVehicleRolloffCurve;

    private static CurveKey Key(float at, float value, float slope) => new(at, value, slope, slope);

    public override IEnumerator Init()
    {
        audioSourcePool = new KrAudioSourcePool(new SceneObject("Audio pool", Object));
        ReadUserVolumes();
        ambience.Init();
        Music = new KrMusic(this);
        Music.Init();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        useInteriorSnapshot = false;
        bypassInterior = false;
        ActivateIteriorSnapshot(false); // the last company may have been left from a closed cab
        Music.SetInitialValues();
        RegisterForUpdateEvent(UpdateAction);
        if (VisualFx.KrVisualFxSystem.Instance) VisualFx.KrVisualFxSystem.Instance.RegisterForDaytimeChange(OnDaytimeChange);
        KrEvents.MachineInteriorCameraActivated += OnInteriorCamera;
        yield break;
    }

    public override IEnumerator Stop()
    {
        UnregisterFromUpdateEvent(UpdateAction);
        KrEvents.MachineInteriorCameraActivated -= OnInteriorCamera;
        if (VisualFx.KrVisualFxSystem.Instance) VisualFx.KrVisualFxSystem.Instance.UnRegisterFromDaytimeChange(OnDaytimeChange);
        Music.Stop();
        ambience.Stop();
        tileSounds.Clear();
        yield break;
    }

    private void UpdateAction()
    {
        TakeBackOneShots();
        surroundings.Feel(groundHeight);
        ambience.UpdateAreas();
        tileSounds.CheckNext();
        ambience.Fade();
        bool isElsewhere = KrAdministration.MapActive || KrAdministration.VehicleHallActive || KrAdministration.CinematicActive;
        bool pause = KrAdministration.GamePaused || KrAdministration.GameLoading || KrAdministration.StartMenuActive
            || KrAdministration.MenuActive;
        GamePauseFading(pause && !isElsewhere);
        ComeBack();
        BypassInteriorSnapshot(isElsewhere);
        Music.Update(Clock.UnscaledDelta);
    }

    /// <summary>
    /// Lends a source that belongs to the caller until it is returned. With a position of zero it sits at its parent's origin.
    /// </summary>
    public SoundSource GetAudioSource(SceneObject? parent, Vector3 position) => audioSourcePool.GetAudioSource(parent, position);

    /// <summary>Plays a clip once at a place of the world. Whoever gets the source may still shape it; it goes back by itself.</summary>
    public SoundSource PlayOnce(SoundClip clip, Vector3 place, KrSoundType type, float volume = 1, float pitch = 1, float reach = Farthest,
        Action? donePlayingCallback = null)
    {
        SoundSource source = GetAudioSource(null, place);
        SetUp(source, clip, type, reach);
        source.Volume = volume;
        source.Pitch = pitch;
        source.Doppler = 0;
        source.Play();
        WaitForOneShotSound(source, donePlayingCallback);
        return source;
    }

    /// <summary>Gives a borrowed source its clip, and lets it grow quieter with distance as most things do.</summary>
    public static void SetUp(SoundSource source, SoundClip? clip, KrSoundType type, float reach = Farthest)
    {
        source.Group = GetMixerGroup(type);
        source.RollOff = RollOff.Custom;
        source.RollOffCurve = AttenuatedLogarithmicRolloffCurve;
        source.MaxDistance = reach;
        source.Clip = clip;
    }

    public void RecycleAudioSource(SoundSource? source) => audioSourcePool.RecycleAudioSource(source);

    /// <summary>Takes the source back when its sound has ended.</summary>
    public void WaitForOneShotSound(SoundSource source, Action? donePlayingCallback = null)
    {
        source.Loops = false;
        oneShots.Add((source, donePlayingCallback));
    }

    private void TakeBackOneShots()
    {
        for (int i = oneShots.Count - 1; i >= 0; i--)
        {
            var (source, done) = oneShots[i];
            if (source && source.IsPlaying) continue;
            oneShots.RemoveAt(i);
            RecycleAudioSource(source);
            done?.Invoke();
        }
    }

    /// <summary>Plays a sound of the interface, heard from nowhere in the world.</summary>
    public static void PlayUISound(KrUISoundId id)
    {
        if (!Instance || Instance.audioSourcePool is null || id == KrUISoundId.NONE || !SoundMixer.HasDevice) return;
        Instance.Play(id);
    }

    private void Play(KrUISoundId id)
    {
        if (!uiSounds.TryGetValue(id, out SoundClip? clip)) uiSounds[id] = clip = Resources.Load<SoundClip>(UiSoundFolder + id);
        if (!clip) return;
        SoundSource source = GetAudioSource(null, Vector3.Zero);
        source.InWorld = 0;
        source.Pan = 0;
        source.Volume = 0.5f;
        source.Group = GetMixerGroup(KrSoundType.UI);
        source.Clip = clip;
        source.Play();
        WaitForOneShotSound(source);
        if (id is KrUISoundId.MISSION_START or KrUISoundId.FOUND_LOCATION or KrUISoundId.ABORT_MISSION or KrUISoundId.CONDITION_COMPLETE)
            Music.DuckMusic(clip.Length);
    }

    /// <summary>The player works with the machine: the music may follow.</summary>
    public void ReportPlayerAction() => Music.ReportPlayerConstructionAction();
}
