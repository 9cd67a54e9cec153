using Kr.Content.Missions;
using Kr.Content.World;
using Kr.Mission;

namespace Content.Tests;

/// <summary>The player sees where a mission is, and what it has changed.</summary>
public sealed class MissionFrameTests
{
    private static readonly MissionPlan[] career = Array.FindAll(AllMissions.Plans,
        static plan => plan.Record.missionType is KrMissionType.Contract or KrMissionType.Special or KrMissionType.Event);

    [Fact]
    public void What_is_built_on_a_site_stays_there()
    {
        string[] sitesThatGo = [.. from site in Plan.Sites where site.GoesWhenDone select site.Id];
        Assert.Empty(from plan in career
                     where plan is { Site: not null, Result: null } && !sitesThatGo.Contains(plan.Site)
                     select plan.Id);
    }

    /// <summary>The first missions begin where the player already is, and the last one at the wheel.</summary>
    [Fact]
    public void The_camera_flies_to_a_mission_before_anybody_talks()
    {
        Assert.Empty(from plan in career
                     where !plan.Id.StartsWith("EVOI_GameStart", StringComparison.Ordinal) && plan.Id != "Expansion_EVOIV"
                         && !BeginsWithFlight(plan)
                     select plan.Id);
    }

    /// <summary>
    /// The player sees what has become of the work, as it stays, and not only whoever comes back later. Nothing of the site is left in the
    /// picture: neither a fence nor, on streets, the barriers.
    /// </summary>
    [Fact]
    public void The_last_flight_shows_the_finished_site()
    {
        Assert.Empty(from plan in career
                     where plan.Result is not null && plan.ResultSite == plan.Site
                     let before = BeforeLastFlight(plan)
                     where !before.OfType<KrActionLoadObject>().Any(act => act.templatePaths.Contains($"MissionProps/{plan.Id}/Finished"))
                         || !before.OfType<KrActionTidyUp>().Any()
                     select plan.Id);
    }

    private static KrMissionAction[] BeforeLastFlight(MissionPlan plan)
    {
        KrMissionAction[] acts = [.. MissionTasks.Of(plan.Build().Get<KrMission>()!)
            .SelectMany(static task => task.initActions.Concat(task.fullfillActions))];
        return acts[..Math.Max(0, Array.FindLastIndex(acts, static act => act is KrActionCameraMovement))];
    }

    private static bool BeginsWithFlight(MissionPlan plan)
    {
        var tasks = new List<KrMissionCondition>();
        plan.Build().Get<KrMission>()!.submissions[0].GetAllChildConditions(tasks);
        return tasks.SelectMany(static task => task.initActions)
            .First(static act => act is KrActionCameraMovement or KrActionShowMessage or KrActionShowDialogue) is KrActionCameraMovement;
    }
}
