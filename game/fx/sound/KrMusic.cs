using Kr.UI;

namespace Kr.Sound;

/// <summary>
/// Music of the start menu, of the menus, and now and then a piece while the player is out: for the part of the country by day, for the
/// night, and for the work on a site.
/// </summary>
public sealed partial class KrMusic(KrSoundManager manager)
{
    private const float MUSIC_MAX_VOLUME = 1, Ducked = 0.25f, Silent = 0.00001f, Middle = 0.5f;

    /// <summary>Seconds until the first piece, and until that of a menu.</summary>
    private const float FirstPause = 30, MenuPause = 0.5f;

    /// <summary>Seconds between two pieces.</summary>
    public float waitForRandomtrackMinIntervall = 30, waitForRandomtrackMaxIntervall = 60;

    public float fadeInSpeed = 0.3f, fadeOutSpeed = 1;

    /// <summary>Seconds for which a piece goes on in a menu before that of the menu takes over.</summary>
    public float inGameMenuTrackStartDelay = 10;

    private Deck looping = null!, contextual = null!, noAction = null!;
    private float nextMusic = FirstPause, menuMusicTimer, duckingFactor = 1;
    private float contextualMusicVolume, contextualMusicTargetVolume, loopingMusicTargetVolume = MUSIC_MAX_VOLUME;
    private double duckingTimer;
    private bool lastMenuActive;

    public bool ContextualMusicPlaying => contextual.HasClip;

    public void Init()
    {
        looping = new Deck(AddSource("Menu music"));
        contextual = new Deck(AddSource("Music"));
        noAction = new Deck(AddSource("Music of a pause"));
        FindPieces();
    }

    private SoundSource AddSource(string name) => new SceneObject(name, manager.Object).Add<SoundSource>(static source =>
    {
        source.InWorld = 0;
        source.Volume = 0;
        source.Group = KrSoundManager.GetMixerGroup(KrSoundType.Music);
        source.Priority = 0;
    });

    public void SetInitialValues()
    {
        contextualMusicVolume = 0;
        contextualMusicTargetVolume = 0;
        manager.StartRoutine(PlayIntroMusic());
    }

    /// <summary>Ends whatever waits or plays, before a restart.</summary>
    public void Stop()
    {
        menuWish++;
        introTrackPlaying = false;
        looping.Clear();
        StopContextualTrack();
    }

    /// <summary>Lowers the music for some seconds, so that another sound is noticed. Menus keep theirs.</summary>
    public void DuckMusic(float secondsToDuck) => duckingTimer = Math.Max(duckingTimer, Clock.UnscaledNow + secondsToDuck);

    /// <summary>Called in each frame with unscaled seconds.</summary>
    public void Update(float dTime)
    {
        if (!SoundMixer.HasDevice) return;
        bool isInMenu = KrAdministration.MenuActive || KrAdministration.VehicleHallActive;
        if (KrAdministration.GameStarted)
        {
            EndIntro();
            if (isInMenu) UpdateInMenu(dTime);
            else UpdateInWorld(dTime);
            nextMusic -= dTime;
        }
        Fade(dTime);
        MixLayers();
        StopWhatIsSilent(isInMenu);
        constructionActionReported = false;
        lastMenuActive = isInMenu;
    }

    private void UpdateInWorld(float dTime)
    {
        if (lastMenuActive)
        {
            loopingMusicTargetVolume = 0;
            contextualMusicTargetVolume = MUSIC_MAX_VOLUME;
        }
        if (nextMusic < 0 && !KrAdministration.MapActive) PlayContextualTrack();
        FollowThePlayer(dTime);
    }

    private void UpdateInMenu(float dTime)
    {
        var trader = KrUIManager.ActiveMenu as KrUILocationMenu;
        if (!lastMenuActive && KrAdministration.MenuActive)
            menuMusicTimer = trader ? 0 : ContextualMusicPlaying ? inGameMenuTrackStartDelay : MenuPause;
        menuMusicTimer -= dTime;
        if (menuMusicTimer >= 0) return;
        menuMusicTimer = float.PositiveInfinity;
        if (!trader) PlayMenuTrack(MenuTrackType.INGAME);
        else PlayMenuTrack(trader.currentLocation?.type == KrLocationType.SteelFactory
            ? MenuTrackType.TRADER_STEELFACTORY
            : MenuTrackType.TRADER_VEHICLES);
    }

    /// <summary>Music of the world and of menus never rise together: each waits until the other is below half its volume.</summary>
    private void Fade(float dTime)
    {
        duckingFactor = KrGlide.Lerp(duckingFactor, Clock.UnscaledNow > duckingTimer ? 1 : Ducked, dTime);
        float worldFactor = contextualMusicVolume >= contextualMusicTargetVolume ? fadeOutSpeed : looping.Volume < Middle ? fadeInSpeed : 0;
        contextualMusicVolume = KrGlide.Lerp(contextualMusicVolume, contextualMusicTargetVolume, worldFactor * dTime);
        float menuFactor = looping.Volume >= loopingMusicTargetVolume ? fadeOutSpeed : contextualMusicVolume < Middle ? fadeInSpeed : 0;
        looping.Volume = KrGlide.Lerp(looping.Volume, loopingMusicTargetVolume, menuFactor * dTime);
    }

    private void StopWhatIsSilent(bool isInMenu)
    {
        if (looping.IsPlaying && loopingMusicTargetVolume < Silent && looping.Volume < Silent) looping.Clear();
        bool isOver = contextual.IsPlaying && contextualMusicTargetVolume < Silent && contextualMusicVolume < Silent;
        if (isOver && !isInMenu) DonePlayingContextualTrack();
    }
}
