using Kr.Mission;

namespace Content.Tests;

internal static class MissionTasks
{
    /// <summary>The tasks of all steps, each before those that follow it.</summary>
    public static List<KrMissionCondition> Of(KrMission mission)
    {
        var tasks = new List<KrMissionCondition>();
        foreach (KrSubmission step in mission.submissions) step.GetAllChildConditions(tasks);
        return tasks;
    }
}
