using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.Sound;

// Music for the work on a site, in two layers that run together: the whole band while the player works, and a calm one in a pause.
public sealed partial class KrMusic
{
    /// <summary>Seconds after which an idle player is resting, and shares of a second by which the band comes and goes.</summary>
    private const float WAIT_BEFORE_PLAYING_NO_ACTION_CLIP = 8, Comes = 0.5f, Goes = 0.15f;

    private double lastPlayerConstructionAction = double.NegativeInfinity;

    /// <summary>1 while the band is in front, 0 while the calm layer is.</summary>
    private float actionFactor;
    private bool constructionActionReported, missionTrackPlaying;

    /// <summary>What suits the mission's present step.</summary>
    public ConstructionMusicType ConstructionMusicType { get; set; } = ConstructionMusicType.DEFAULT;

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

    public void ReportPlayerConstructionAction()
    {
        if (constructionActionReported) return;
        lastPlayerConstructionAction = Clock.Now;
        constructionActionReported = true;
    }

    private void FollowThePlayer(float dTime)
    {
        bool isWorking = Clock.Now < lastPlayerConstructionAction + WAIT_BEFORE_PLAYING_NO_ACTION_CLIP;
        actionFactor = Math.Clamp(actionFactor + dTime * (isWorking ? Comes : -Goes), 0, 1);
    }

    private void MixLayers()
    {
        float volume = contextualMusicVolume * duckingFactor, rest = 1 - actionFactor;
        contextual.Volume = missionTrackPlaying ? volume * (1 - rest * rest) : volume;
        noAction.Volume = missionTrackPlaying ? volume * (1 - actionFactor * actionFactor) : 0;
        // The band plays the end of a piece, whatever the player does.
        if (missionTrackPlaying && contextual.IsPlaying && contextual.SecondsLeft < WAIT_BEFORE_PLAYING_NO_ACTION_CLIP)
            ReportPlayerConstructionAction();
    }
}
