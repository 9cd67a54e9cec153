using System.Collections;
using Kr.VisualFx;

namespace Kr.Sound;

/// <summary>
/// Music of the start menu, and now and then a piece while the player is out: one for the day, another for the night, and others for the
/// work on a site.
/// </summary>
public sealed partial class KrMusic(KrSoundManager manager)
{
    private const string FOLDER = "Sound/music/";
    private const float SILENT = 0.002f, ALMOST_SILENT = 0.01f, DUCKED = 0.25f;

    /// <summary>Seconds between two pieces.</summary>
    public float waitForRandomtrackMinIntervall = 30, waitForRandomtrackMaxIntervall = 60;

    public float fadeInSpeed = 0.3f, fadeOutSpeed = 1;

    private readonly FastRandom rnd = new();
    private readonly List<string> explorerClips = Resources.List<SoundClip>(FOLDER + "day"),
        explorerNightClips = Resources.List<SoundClip>(FOLDER + "night");
    private SoundSource loopingMusicSource = null!, contextualMusicSource = null!;
    private float nextMusic, duckingFactor = 1, contextualMusicVolume;
    private double duckingTimer;
    private int nextClipIndex;
    private bool isLoading, isMakingRoom;

    public void Init()
    {
        loopingMusicSource = AddSource("Menu music");
        contextualMusicSource = AddSource("Music");
        contextualNoActionSource = AddSource("Music of a pause");
        loopingMusicSource.Loops = true;
        nextClipIndex = rnd.Next(8);
    }

    private SoundSource AddSource(string name) => new SceneObject(name, manager.Object).Add<SoundSource>(static source =>
    {
        source.InWorld = 0;
        source.Volume = 0;
        source.Group = KrSoundManager.GetMixerGroup(KrSoundType.Music);
        source.Priority = 0;
    });

    public void SetInitialValues() => nextMusic = waitForRandomtrackMinIntervall;

    /// <summary>Lowers the music for some seconds, so that another sound is noticed.</summary>
    public void DuckMusic(float secondsToDuck) => duckingTimer = Math.Max(duckingTimer, Clock.UnscaledNow + secondsToDuck);

    /// <summary>Called in each frame with unscaled seconds.</summary>
    public void Update(float time)
    {
        if (!SoundMixer.HasDevice) return;
        bool isInGame = KrAdministration.GameStarted;
        if (isInGame && !contextualMusicSource.IsPlaying && (nextMusic -= time) < 0 && !KrAdministration.MapActive) PlayContextualTrack();
        if (!isInGame && KrAdministration.StartMenuActive && !loopingMusicSource.IsPlaying) Begin(FOLDER + "menu", loopingMusicSource);

        duckingFactor = KrGlide.Lerp(duckingFactor, Clock.UnscaledNow > duckingTimer ? 1 : DUCKED, time);
        loopingMusicSource.Volume = Fade(loopingMusicSource.Volume, isInGame ? 0 : 1, time);
        contextualMusicVolume = Fade(contextualMusicVolume, isInGame && !isMakingRoom ? 1 : 0, time);
        MixLayers(time);
        if (isInGame && loopingMusicSource.Volume < SILENT) loopingMusicSource.Stop();
        if (!isInGame && contextualMusicVolume < SILENT) contextualMusicSource.Stop();
    }

    /// <summary>Ends the piece that accompanies the game, for something that deserves silence.</summary>
    public void StopContextualTrack() => contextualMusicSource.Stop();

    /// <summary>Plays a piece once, as soon as what plays now has faded out. Nothing when there is no such piece.</summary>
    public void InvokeMusic(string name)
    {
        if (Resources.Exists<SoundClip>(FOLDER + name)) manager.StartRoutine(ChangeTo(FOLDER + name));
    }

    private IEnumerator ChangeTo(string path)
    {
        isMakingRoom = true;
        while (contextualMusicSource.IsPlaying && contextualMusicVolume > ALMOST_SILENT) yield return null;
        contextualMusicSource.Stop();
        isMakingRoom = false;
        Begin(path, contextualMusicSource);
        nextMusic = waitForRandomtrackMaxIntervall;
    }

    private void PlayContextualTrack()
    {
        if (IsOnSite)
        {
            PlayConstructionTrack();
            return;
        }
        List<string> clips = KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.DayNightFader <= 0.5f
            ? explorerNightClips
            : explorerClips;
        if (clips.Count == 0) return;
        Begin(clips[nextClipIndex++ % clips.Count], contextualMusicSource);
        nextMusic = rnd.Between(waitForRandomtrackMinIntervall, waitForRandomtrackMaxIntervall);
    }

    /// <summary>A piece is made in the background when it is first wanted.</summary>
    private void Begin(string path, SoundSource source)
    {
        if (isLoading || !Resources.Exists<SoundClip>(path)) return;
        isLoading = true;
        manager.StartRoutine(Load());

        IEnumerator Load()
        {
            AssetLoad<SoundClip> load = Resources.LoadAsync<SoundClip>(path);
            yield return load;
            isLoading = false;
            if (source == contextualMusicSource) missionTrackPlaying = false;
            source.Clip = load.Result;
            source.Play();
        }
    }

    private float Fade(float now, float target, float time) =>
        KrGlide.Lerp(now, target, time * (target > now ? fadeInSpeed : fadeOutSpeed));
}
