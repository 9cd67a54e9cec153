/*
 * Builds missions and questions the hints of their coaches without playing them. Each test sets up
 * the company first, then seats the player if it needs to, and only then builds a plan and takes
 * its tasks from MissionTasks.Of. Two tests sweep all plans and gather messages in a list that is
 * asserted at the end, so one run names every hint at fault. The other two look at a single task,
 * to see how hints that wait for others behave. DueOf decides what counts as due both in the sweep
 * over screens and at the drill.
 */
using System.Numerics;
using Kr;
using Kr.Content.Cargo;
using Kr.Content.Missions;
using Kr.Core;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.MachineSystem.KrMachine.MachineID;
using static Kr.UI.KrUIScreen;

namespace Content.Tests;

/// <summary>Hints of all missions, whichever machine the player has.</summary>
public sealed class HintOrderTests : FleetFixture
{
    /// <summary>
    /// Both must be Ids of existing plans, as the result of Array.Find is used without a check for
    /// null.
    /// </summary>
    private const string Ferry = "EVOII_Special_50x25_01", Lesson = "Tutorial_75x50_RotaryDrill_01";

    /// <summary>Some looked at a blade or bucket that only those before them had made sure of: moved up, they failed.</summary>
    [Theory, InlineData(Undefined), InlineData(KR_SUV), InlineData(Ostrin_W50_WheelLoader), InlineData(BR_Z36_Dozer),
        InlineData(Kobbin_E05_CompactExcavator)]
    public void Each_hint_can_be_asked_without_those_before_it(KrMachine.MachineID seat)
    {
        SetUpCompany();
        // Undefined leaves out the call to Drive, which tests the hints for a player who was put
        // in no machine.
        if (seat != Undefined) Drive(seat);
        var failed = new List<string>();
        int asked = 0;
        foreach (MissionPlan plan in AllMissions.Plans)
        {
            KrMission mission = plan.Build().Get<KrMission>()!;
            foreach (KrMissionCondition task in MissionTasks.Of(mission))
                foreach (KrActionCoach coach in task.initActions.OfType<KrActionCoach>())
                {
                    // Look is called directly, whatever the hints before it would say. Stand is
                    // invoked too, since code kept in it would otherwise not run and could not
                    // show its failure; a null at either step is a valid answer.
                    foreach (KrMissionHint hint in coach.Hints)
                        Ask($"{plan.Id} {hint.Text}", () => hint.Look(task)?.Stand?.Invoke());
                    if (coach.guide is { } guide) Ask($"{plan.Id} {guide.GetType().Name}", () => guide.Look(task));
                }
            // Each mission's object is destroyed before the next plan is built, so that they don't
            // pile up in the scene during the sweep.
            mission.Object.Destroy();
        }
        Assert.Empty(failed);
        // An empty list of failures proves something only if hints were reached at all.
        Assert.True(asked > 100, $"only {asked} hints were found");

        // Any exception becomes a message, so one failing hint doesn't end the sweep. The count
        // goes up before the call and therefore includes those that fail.
        void Ask(string name, Action ask)
        {
            asked++;
            try { ask(); }
            catch (Exception failure) { failed.Add($"{name}: {failure}"); }
        }
    }

    /// <summary>Most were due all the time, and only those before them in their list kept them silent.</summary>
    /// <param name="page">What the player looks at.</param>
    /// <param name="hasBackhoe">He has bought what a mission sends him for. It still stands at the dealer's.</param>
    [Theory, InlineData(ScreenType.None, false), InlineData(ScreenType.None, true), InlineData(ScreenType.VehicleTrader, false),
        InlineData(ScreenType.VehicleTrader, true), InlineData(ScreenType.ProfileSkills, false)]
    public void Of_a_task_s_hints_one_is_due_at_a_time(ScreenType page, bool hasBackhoe)
    {
        SetUpCompany();
        Drive(KR_SUV);
        if (page != ScreenType.None) Open(page);
        if (hasBackhoe)
        {
            // Only the record of the machine changes: it is purchased and placed at the dealer's,
            // while the player stays in the KR_SUV.
            KrMachine.MachineData backhoe = KrMachineManager.Instance.GetMachineData(Ostrin_B43_Backhoe);
            backhoe.machineExistence = KrMachineExistence.Purchased;
            backhoe.AddToLocation("VehicleTraderEVO1");
        }
        var crowded = new List<string>();
        int told = 0;
        foreach (MissionPlan plan in AllMissions.Plans)
        {
            KrMission mission = plan.Build().Get<KrMission>()!;
            foreach (KrMissionCondition task in MissionTasks.Of(mission))
                foreach (KrActionCoach coach in task.initActions.OfType<KrActionCoach>())
                {
                    KrText[] due = DueOf(coach, task);
                    told += due.Length;
                    // No hint due is fine here; two or more for one coach are reported together
                    // with their texts.
                    if (due.Length > 1) crowded.Add($"{plan.Id} {string.Join(", ", due)}");
                }
            mission.Object.Destroy();
        }
        Assert.Empty(crowded);
        // Silence everywhere would also leave the list empty, so some hints must have been due.
        Assert.True(told > 10, $"only {told} hints were due");
    }

    /// <summary>
    /// Puts a page on show without the real interface: the page is made first, because the menu
    /// takes it as its CurrentScreen. ActiveMenu is static and outlives the test, so Dispose has to
    /// clear it.
    /// </summary>
    private static void Open(ScreenType page)
    {
        Page shown = new SceneObject("page").Add<Page>(screen => screen.screenType = page);
        KrUIManager.ActiveMenu = new SceneObject("menu").Add<Menu>(menu => menu.CurrentScreen = shown);
    }

    /// <summary>
    /// The overrides here and in Page do nothing, as the test needs only CurrentScreen and
    /// screenType.
    /// </summary>
    private sealed class Menu : KrUIMenu
    {
        public override void InitMenu() { }
    }

    private sealed class Page : KrUIScreen
    {
        public override void InitScreen() { }

        public override void FillScreen() { }
    }

    public override void Dispose()
    {
        // Without this, a later test would find the menu of this one still active.
        KrUIManager.ActiveMenu = null;
        base.Dispose();
    }

    /// <summary>Nobody was sent to a dealer any more.</summary>
    [Fact]
    public void A_hint_that_fails_doesn_t_silence_those_that_wait_for_it()
    {
        SetUpCompany();
        Drive(KR_SUV);
        KrMission mission = Array.Find(AllMissions.Plans, static one => one.Id == Ferry)!.Build().Get<KrMission>()!;
        KrMissionCondition task = MissionTasks.Of(mission).First(static one => one is KrConditionConcrete);
        // This hint throws as soon as it is looked at, which stands for a broken one that others
        // wait for.
        var failing = new KrMissionHint(KrText.okay, static _ => throw new InvalidOperationException("no drill"));
        Act act = Coaches.CoachAfter([failing], static () => new DiggingCoach(Vector2.Zero));
        var coach = (KrActionCoach)act.Build(new SceneObject("coach"), null!);
        // Single also demands that the coach has exactly one dealer's hint. It must be due
        // although the hint put in front of it throws.
        Assert.True(coach.Hints.Single(static hint => hint.Text == KrText.Hint_dealer).IsDue(task));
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
        // Blocks the first component of the first pipe connector, so a row with isStuck needs a
        // seat that has one, such as the rotary drill.
        if (isStuck) machine.drillingPipeConnectorComponents[0].blockComponents[0].canMoveComponent = false;
        KrMission mission = Array.Find(AllMissions.Plans, one => one.Id == plan)!.Build().Get<KrMission>()!;
        // The first task of either kind is taken: the rows use two missions, and one pattern
        // serves both.
        KrMissionCondition task = MissionTasks.Of(mission).First(static one => one is KrConditionConcrete or KrConditionContextMenu);
        KrActionCoach coach = task.initActions.OfType<KrActionCoach>().Single();
        // Comparing with a list of one fails for a wrong hint, for none and for a second one
        // beside the right one.
        Assert.Equal([expected], DueOf(coach, task));
    }

    /// <summary>Those of which any could be told, if their order decided.</summary>
    private static KrText[] DueOf(KrActionCoach coach, KrMissionCondition task)
    {
        List<KrMissionHint> due = [.. coach.Hints.Where(hint => hint.IsDue(task))];
        // If any due hint has ComesFirst, only such hints remain; otherwise all due ones do. With
        // A marked and B and C not, the result is A alone; without A it is B and C, which the
        // callers treat as a failure. Two marked hints both remain, and with nothing due the
        // result is empty.
        bool waits = due.Exists(static hint => hint.ComesFirst);
        return [.. from hint in due where hint.ComesFirst == waits select hint.Text];
    }

    /// <summary>
    /// Called at the start of each test, before Drive and before any plan is built, so that
    /// profile, balancing, locations and cargo exist when machines and hints are used.
    /// </summary>
    private static void SetUpCompany()
    {
        // The profiles are initialised before one of their slots is made active.
        KrProfileManager.Init();
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        new SceneObject("balance").Add<KrBalancingManager>();
        new SceneObject("places").Add<KrLocationManager>();
        new SceneObject("cargo").Add<KrCargoManager>(CargoCatalogue.Set);
    }
}
