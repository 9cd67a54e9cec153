using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

/// <summary>Hints of all missions, whichever machine the player has.</summary>
public sealed class HintOrderTests : FleetFixture
{
    private const string Ferry = "EVOII_Special_50x25_01", Lesson = "Tutorial_75x50_RotaryDrill_01";

    /// <summary>Some looked at a blade or bucket that only those before them had made sure of: moved up, they failed.</summary>
    [Theory, InlineData(Undefined), InlineData(KR_SUV), InlineData(Ostrin_W50_WheelLoader), InlineData(BR_Z36_Dozer),
        InlineData(Kobbin_E05_CompactExcavator)]
    public void Each_hint_can_be_asked_without_those_before_it(KrMachine.MachineID seat)
    {
        SetUpCompany();
        if (seat != Undefined) Drive(seat);
        var failed = new List<string>();
        int asked = 0;
        foreach (MissionPlan plan in AllMissions.Plans)
        {
            KrMission mission = plan.Build().Get<KrMission>()!;
            foreach (KrMissionCondition task in MissionTasks.Of(mission))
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

    /// <summary>With the dealer's hint before those of the drill, nobody would be told to free that from its hole.</summary>
    /// <param name="works">The machine stands ready to work.</param>
    [Theory, InlineData(Ferry, BR_ZE28_RotaryDrill, false, true, KrText.Drill_clear),
        InlineData(Ferry, BR_ZE28_RotaryDrill, false, false, KrText.Hint_dealer),
        InlineData(Lesson, KR_SUV, false, false, KrText.Drill_seat),
        InlineData(Lesson, BR_ZE28_RotaryDrill, false, false, KrText.Drill_wake),
        InlineData(Lesson, BR_ZE28_RotaryDrill, true, false, KrText.Drill_unfold)]
    public void At_a_drill_one_hint_is_due_whichever_is_asked_first(
        string plan, KrMachine.MachineID seat, bool works, bool isStuck, KrText expected)
    {
        SetUpCompany();
        KrMachine machine = Drive(seat);
        if (works) machine.CycleThroughMachineStates();
        if (isStuck) machine.drillingPipeConnectorComponents[0].blockComponents[0].canMoveComponent = false;
        KrMission mission = Array.Find(AllMissions.Plans, one => one.Id == plan)!.Build().Get<KrMission>()!;
        KrMissionCondition task = MissionTasks.Of(mission).First(static one => one is KrConditionConcrete or KrConditionContextMenu);
        KrActionCoach coach = task.initActions.OfType<KrActionCoach>().Single();
        Assert.Equal([expected], coach.hints.Where(hint => hint.IsDue(task)).Select(static hint => hint.Text));
    }

    private static void SetUpCompany()
    {
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        new SceneObject("places").Add<KrLocationManager>();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
    }

    /// <summary>As the game does: where and how is asked only of a hint that is due.</summary>
    private static void AskAll(KrMissionHint hint, KrMissionCondition task)
    {
        if (!hint.IsDue(task)) return;
        hint.Detail?.Invoke(task);
        hint.Goal?.Invoke(task);
        hint.Stand?.Invoke(task);
    }
}
