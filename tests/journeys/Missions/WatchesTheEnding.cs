using System.Numerics;
using Kr;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.UI;

namespace Journeys;

/// <summary>
/// The last flight of a mission in moving pictures, as a player sees it: with all that the mission has put on its site, and taken away, by
/// then: one sheet of twelve. Of its part each task is skipped by itself; the earlier parts are skipped whole.
/// </summary>
public sealed class WatchesTheEnding : MissionJourney
{
    /// <summary>They end with words, as all lessons do.</summary>
    private static readonly string[] withoutFlight = ["EVOI_GameStart_25x25_03", "Expansion_EVOII", "Expansion_EVOIII"];

    public override IEnumerable<string> Cases =>
        AllMissions.Ids.Except(withoutFlight).Where(static id => !id.StartsWith("Tutorial", StringComparison.Ordinal));

    public override bool IsLong => true;

    public override (int Width, int Height) WindowSize => (960, 540);

    protected override void Play()
    {
        PictureSettings.Apply(QualityOr(PictureLevel.High));
        BeginAfterOpeners(20, Case);
        Company.PlayerUnlockedEVOStage = KrEVOStage.EVO3; // else machines are sent back over the border
        if (Case == KrMissionManager.EVOIV_EXPANSION_MISSION) LeaveTheOrchard();
        int last = Mission!.submissions.FindLastIndex(static part => FlightsOf(part).Any());
        KrActionCameraMovement flight = FlightsOf(Mission.submissions[last]).Last();
        for (int part = 0; part < last; part++)
        {
            int now = part;
            AwaitWork(Case, now);
            if (IsAt(Case, now)) SkipPart(() => IsAt(Case, now), $"part {now + 1}");
        }
        Until(() => IsAt(Case, last), "the last part begins", 60);
        KrMachineManager.CurrentMachine!.SetToNextGlobalJumpPoint(Mission.Transform.Position, SetObjectParams.ResetStore);
        Pass(4);
        WorkUntil(() => Begins(flight));
        Watch(flight);
    }

    /// <summary>The story ends at what the first mission has left.</summary>
    private static void LeaveTheOrchard()
    {
        KrConstructionSite orchard = KrConstructionSiteManager.GetSite("EVO1_Start_001", includeLockedSites: true)!;
        orchard.finishedMissionId = KrMissionManager.START_TUTORIAL_ID;
        orchard.SetState(KrConstructionSiteState.Final, overrideUnlockedCheck: false, isRestore: false);
    }

    private static IEnumerable<KrActionCameraMovement> FlightsOf(KrSubmission part) =>
        part.Object.GetAllInChildren<KrActionCameraMovement>();

    private void WorkUntil(Func<bool> isReached)
    {
        const float Longest = 400, Reading = 0.6f;
        double end = Clock.UnscaledNow + Longest, next = 0;
        for (; !isReached(); Step())
        {
            Check(Clock.UnscaledNow < end && Mission, "the last flight begins");
            if (Clock.UnscaledNow < next) continue;
            next = Clock.UnscaledNow + Reading;
            if (KrUIManager.ActiveWindow) PressOkay();
            else if (NextTask() is var task && task) task!.SkipCondition(null);
        }
    }

    private static KrMissionCondition? NextTask() => KrUIWindowController.IsBlack || !Mission!.ActiveSubmission ? null
        : Mission.ActiveSubmission!.ActiveConditions.Find(static task => task is not KrConditionGroup);

    private static bool Begins(KrActionCameraMovement flight)
    {
        const float Near = 0.5f;
        return Vector3.Distance(Camera.Main!.Transform.Position, flight.GetCameraPosition(0)) < Near;
    }

    private void Watch(KrActionCameraMovement flight)
    {
        using var sheet = new FilmSheet($"{Mission!.metaData.Header}   {Case}");
        Until(() => KrFilmClock.Seconds < flight.TotalAnimationTime, "the place of the film is loaded", 60);
        foreach (float moment in FilmSheet.Moments(flight.TotalAnimationTime))
        {
            Until(() => KrFilmClock.Seconds >= moment, "the camera flies", 60);
            Picture("");
            sheet.Add(PathOf(""), moment);
        }
        SaveFile(Case + ".jpg", sheet.Pack());
    }
}
