using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>Hints of all missions, whichever machine the player has.</summary>
public sealed class HintOrderTests : FleetFixture
{
    /// <summary>Some looked at a blade or bucket that only those before them had made sure of: moved up, they failed.</summary>
    [Theory, InlineData(Undefined), InlineData(KR_SUV), InlineData(Ostrin_W50_WheelLoader), InlineData(BR_Z36_Dozer),
        InlineData(Kobbin_E05_CompactExcavator)]
    public void Each_hint_can_be_asked_without_those_before_it(KrMachine.MachineID seat)
    {
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        new SceneObject("places").Add<KrLocationManager>();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
        if (seat != Undefined) Drive(seat);
        var failed = new List<string>();
        int asked = 0;
        foreach (MissionPlan plan in AllMissions.Plans)
        {
            KrMission mission = plan.Build().Get<KrMission>()!;
            foreach (KrMissionCondition task in TasksOf(mission))
                foreach (KrActionCoach coach in task.initActions.OfType<KrActionCoach>())
                {
                    foreach (KrMissionHint hint in coach.hints.Where(static hint => !hint.IsForMenu))
                        Ask($"{plan.Id} {hint.Text}", () => AskAll(hint, task));
                    if (coach.guide is { } guide) Ask($"{plan.Id} {guide.GetType().Name}", () => guide.Look(task));
                }
            mission.Object.Destroy();
        }
        Assert.Empty(failed);
        Assert.True(asked > 100, $"only {asked} hints were found");

        void Ask(string name, Action ask)
        {
            asked++;
            try { ask(); }
            catch (Exception failure) { failed.Add($"{name}: {failure}"); }
        }
    }

    /// <summary>As the game does: where and how is asked only of a hint that is due.</summary>
    private static void AskAll(KrMissionHint hint, KrMissionCondition task)
    {
        if (!hint.IsDue(task)) return;
        hint.Detail?.Invoke(task);
        hint.Goal?.Invoke(task);
        hint.Stand?.Invoke(task);
    }

    private static List<KrMissionCondition> TasksOf(KrMission mission)
    {
        var tasks = new List<KrMissionCondition>();
        foreach (KrSubmission step in mission.submissions) step.GetAllChildConditions(tasks);
        return tasks;
    }
}
