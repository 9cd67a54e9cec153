using System.Collections;
using Kr.VisualFx;

namespace Kr.Sound;

// Beginning and ending pieces. A piece is made in the background, so another may be wanted by the time it is there.
public sealed partial class KrMusic
{
    /// <summary>A piece that is so low may give way to another.</summary>
    private const float AlmostSilent = 0.01f;

    /// <summary>Seconds until it is tried again where nothing suits.</summary>
    private const float NextTry = 1;

    /// <summary>Count what was asked of the menus' music and of the game's: only the last wish counts.</summary>
    private int menuWish, trackWish;

    /// <summary>The last part of the country where the player was: between two of them its music goes on.</summary>
    private KrEVOStage lastStage = KrEVOStage.EVO1;
    private bool introTrackPlaying;

    /// <summary>First the intro, then its loop for as long as the player is in the start menu.</summary>
    private IEnumerator PlayIntroMusic()
    {
        int wish = ++menuWish;
        while (!SoundMixer.HasDevice || !KrAdministration.StartMenuActive && !KrAdministration.GameStarted)
        {
            yield return null;
            if (wish != menuWish) yield break;
        }
        if (KrAdministration.GameStarted || !Resources.Exists<SoundClip>(StartMenu)) yield break;
        introTrackPlaying = true;
        loopingMusicTargetVolume = MUSIC_MAX_VOLUME;
        if (Resources.Exists<SoundClip>(Intro)) yield return Load(Intro, looping, () => wish == menuWish, loops: false, MUSIC_MAX_VOLUME);
        yield return Load(StartMenu, looping, () => wish == menuWish, loops: true, MUSIC_MAX_VOLUME, waitsForItsTurn: true);
    }

    /// <summary>The game has begun.</summary>
    private void EndIntro()
    {
        if (!introTrackPlaying) return;
        introTrackPlaying = false;
        menuWish++;
        loopingMusicTargetVolume = 0;
    }

    /// <summary>It begins anywhere and fades in.</summary>
    public void PlayMenuTrack(MenuTrackType type)
    {
        if (Resources.Exists<SoundClip>(PathOf(type))) manager.StartRoutine(Begin(++menuWish));

        IEnumerator Begin(int wish)
        {
            bool IsWanted() => wish == menuWish && (KrAdministration.MenuActive || KrAdministration.VehicleHallActive);
            yield return Load(PathOf(type), looping, IsWanted, loops: true, volume: 0, startsAnywhere: true);
            if (!IsWanted()) yield break;
            contextualMusicTargetVolume = 0;
            loopingMusicTargetVolume = MUSIC_MAX_VOLUME;
        }
    }

    /// <summary>Loads a piece and plays it, if it is still wanted then.</summary>
    /// <param name="waitsForItsTurn">What the deck plays now is heard to its end, while the next piece is made.</param>
    private static IEnumerator Load(string path, Deck deck, Func<bool> isWanted, bool loops, float volume, bool startsAnywhere = false,
        bool waitsForItsTurn = false)
    {
        AssetLoad<SoundClip> load = Resources.LoadAsync<SoundClip>(path);
        yield return load;
        while (waitsForItsTurn && deck.IsPlaying && isWanted()) yield return null;
        if (isWanted()) deck.Play(path, load.Result, loops, volume, startsAnywhere);
        else Resources.Release<SoundClip>(path);
    }

    /// <summary>Picks what suits the place and the hour.</summary>
    public void PlayContextualTrack()
    {
        bool isOnSite = IsOnSite;
        LayeredTrack? track = isOnSite ? missionClips[ConstructionMusicType].Next() : NextExplorerTrack();
        nextMusic = track is null ? NextTry : float.PositiveInfinity;
        if (track is not null) manager.StartRoutine(PlayTrack(track, isOnSite, ++trackWish));
    }

    private IEnumerator PlayTrack(LayeredTrack track, bool isConstruction, int wish)
    {
        if (Resources.Exists<SoundClip>(track.noActionClip))
            yield return Load(track.noActionClip, noAction, () => wish == trackWish, loops: true, volume: 0);
        if (wish == trackWish) yield return PlayToTheEnd(track.mainClip, wish, isConstruction);
    }

    private LayeredTrack? NextExplorerTrack()
    {
        if (KrVisualFxSystem.Instance && KrVisualFxSystem.Instance.DayNightFader <= Middle) return explorerNightClips.Next();
        KrEVOStage stage = KrLocationManager.Instance ? KrLocationManager.Instance.GetCurrentStage() : KrEVOStage.None;
        if (stage != KrEVOStage.None) lastStage = stage;
        return explorerClips[lastStage].Next();
    }

    private IEnumerator PlayToTheEnd(string path, int wish, bool isConstruction)
    {
        yield return Load(path, contextual, () => wish == trackWish, loops: false, MUSIC_MAX_VOLUME);
        if (wish != trackWish) yield break;
        contextualMusicVolume = MUSIC_MAX_VOLUME;
        contextualMusicTargetVolume = MUSIC_MAX_VOLUME;
        missionTrackPlaying = isConstruction;
        actionFactor = 1;
        ReportPlayerConstructionAction();
        if (isConstruction) noAction.Restart(); // both layers from the same beat
        while (wish == trackWish && contextual.IsPlaying) yield return null;
        if (wish == trackWish) DonePlayingContextualTrack();
    }

    /// <summary>The next piece comes after a pause.</summary>
    public void DonePlayingContextualTrack()
    {
        trackWish++;
        contextual.Clear();
        noAction.Clear();
        missionTrackPlaying = false;
        nextMusic = rnd.Between(waitForRandomtrackMinIntervall, waitForRandomtrackMaxIntervall);
    }

    /// <summary>Ends the piece that accompanies the game, for something that deserves silence.</summary>
    public void StopContextualTrack()
    {
        contextualMusicTargetVolume = 0;
        DonePlayingContextualTrack();
    }

    /// <summary>The same, within half a second.</summary>
    [Unused]
    public IEnumerator StopContextualTrackRoutine()
    {
        contextualMusicTargetVolume = 0;
        while (contextualMusicVolume > 0.05f)
        {
            contextualMusicVolume = MathF.Max(contextualMusicVolume - 2 * Clock.Delta, 0);
            yield return null;
        }
        DonePlayingContextualTrack();
    }

    /// <summary>Plays a piece once, as soon as what plays now has faded out. Nothing when there is no such piece.</summary>
    public void InvokeMusic(string name)
    {
        if (Resources.Exists<SoundClip>(Folder + name)) manager.StartRoutine(ChangeTo(Folder + name, ++trackWish));
    }

    private IEnumerator ChangeTo(string path, int wish)
    {
        nextMusic = float.PositiveInfinity;
        while (wish == trackWish && contextual.IsPlaying && contextualMusicVolume > AlmostSilent)
        {
            contextualMusicTargetVolume = 0; // again in each frame: a menu that closes meanwhile brings the music back
            yield return null;
        }
        if (wish != trackWish) yield break;
        contextual.Clear();
        noAction.Clear();
        yield return PlayToTheEnd(path, wish, isConstruction: false);
    }

    /// <summary>Ends the piece that accompanies the game, and celebrates what the player has achieved.</summary>
    public void Celebrate(bool isLong)
    {
        StopContextualTrack();
        PlaySucessTrack(isLong);
    }

    /// <summary>Celebrates at once: a success, or a new part of the country.</summary>
    public void PlaySucessTrack(bool isLong)
    {
        string piece = isLong ? NewStage : Success;
        if (!Resources.Exists<SoundClip>(piece)) return;
        nextMusic = float.PositiveInfinity;
        noAction.Clear();
        manager.StartRoutine(PlayToTheEnd(piece, ++trackWish, isConstruction: false));
    }

    /// <summary>A quiet piece for whoever reads a result that nobody celebrates, unless something plays anyway.</summary>
    public void Accompany()
    {
        bool isHeard = contextual.IsPlaying || KrAdministration.MenuActive;
        if (!isHeard && Resources.Exists<SoundClip>(Unsung)) manager.StartRoutine(ChangeTo(Unsung, ++trackWish));
    }
}
