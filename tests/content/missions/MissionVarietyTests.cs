using Kr.Content.Missions;
using Kr.Engine;
using Kr.Mission;

namespace Content.Tests;

/// <summary>No kind of work and nothing that a mission can do exists for nobody.</summary>
public sealed class MissionVarietyTests
{
    [Fact]
    public void Every_kind_of_task_and_act_is_used_by_a_delivered_mission()
    {
        var used = new HashSet<Type>();
        foreach (MissionPlan plan in AllMissions.Plans)
        {
            if (plan.Record.missionType == KrMissionType.Test && plan.Id != "Test_Flow_01") continue; // a trial of the makers
            SceneObject mission = plan.Build();
            foreach (KrMissionStructureObject item in mission.GetAllInChildren<KrMissionStructureObject>()) used.Add(item.GetType());
        }
        string[] unused = [.. typeof(KrMission).Assembly.GetTypes()
            .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(KrMissionStructureObject)) && type != typeof(KrSubmission))
            .Except(used).Select(static type => type.Name).Order()];
        Assert.Empty(unused);
    }
}
