using System.Collections;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.Sound;

// Music for the work on a site, in two layers that run together: the whole band while the player works, and a calm one in a pause.
public sealed partial class KrMusic
{
    /// <summary>Seconds after which an idle player is resting, and shares of a second by which the band comes and goes.</summary>
    private const float WAIT_BEFORE_PLAYING_NO_ACTION_CLIP = 8, COMES = 0.5f, GOES = 0.15f;

    private SoundSource contextualNoActionSource = null!;
    private double lastPlayerConstructionAction = double.NegativeInfinity;
    private float actionFactor = 1;
    private bool missionTrackPlaying;

    /// <summary>What suits the mission's present step.</summary>
    public ConstructionMusicType ConstructionMusicType { get; set; } = ConstructionMusicType.DEFAULT;

    public void ReportPlayerConstructionAction() => lastPlayerConstructionAction = Clock.Now;

    /// <summary>A mission without a site is played everywhere.</summary>
    private static bool IsOnSite
    {
        get
        {
            if (!KrMissionManager.IsMissionActive) return false;
            KrConstructionSite? site = KrMissionManager.CurrentMission!.site;
            if (!site) return true;
            KrMachine? machine = KrMachineManager.CurrentMachine;
            return machine && KrMath.PointInPolygon(site.ExtendedBounds, machine.GetPositionBuffered());
        }
    }

    /// <summary>The pieces for a kind of work; the calm layer of each has the same name in a folder of its own.</summary>
    private List<string> ConstructionClips => ConstructionMusicType == ConstructionMusicType.NONE
        ? [] : Resources.List<SoundClip>($"{FOLDER}site/{ConstructionMusicType.ToString().ToLowerInvariant()}");

    private void PlayConstructionTrack()
    {
        if (isLoading || ConstructionClips is not { Count: > 0 } clips) return;
        string piece = clips[nextClipIndex++ % clips.Count];
        isLoading = true;
        manager.StartRoutine(Load());

        IEnumerator Load()
        {
            AssetLoad<SoundClip> band = Resources.LoadAsync<SoundClip>(piece);
            AssetLoad<SoundClip> calm = Resources.LoadAsync<SoundClip>(piece.Replace("/site/", "/calm/", StringComparison.Ordinal));
            yield return band;
            yield return calm;
            isLoading = false;
            missionTrackPlaying = true;
            actionFactor = 1;
            ReportPlayerConstructionAction();
            contextualMusicSource.Clip = band.Result;
            contextualNoActionSource.Clip = calm.Result;
            contextualMusicSource.Play();
            contextualNoActionSource.Play();
            nextMusic = rnd.Between(waitForRandomtrackMinIntervall, waitForRandomtrackMaxIntervall);
        }
    }

    private void MixLayers(float time)
    {
        float volume = contextualMusicVolume * duckingFactor;
        if (!contextualMusicSource.IsPlaying)
        {
            contextualNoActionSource.Stop();
            missionTrackPlaying = false;
        }
        bool isWorking = Clock.Now < lastPlayerConstructionAction + WAIT_BEFORE_PLAYING_NO_ACTION_CLIP;
        actionFactor = Math.Clamp(actionFactor + time * (isWorking ? COMES : -GOES), 0, 1);
        float rest = 1 - actionFactor;
        contextualMusicSource.Volume = missionTrackPlaying ? volume * (1 - rest * rest) : volume;
        contextualNoActionSource.Volume = missionTrackPlaying ? volume * (1 - actionFactor * actionFactor) : 0;
    }
}
