/*
 * Plays missions frame by frame and checks what they pay, how they end, which windows they request
 * and when new offers are announced. A test builds a mission from nested tasks with Create, begins
 * it with Start, sets Done on its tasks and lets Frames pass so that the mission takes notice.
 * Money is compared with a balance read earlier in the same test. Tests about windows subscribe a
 * local handler to the static KrUIWindowController.Requested and take it off again, or it would
 * hear the windows of later tests. The profile, the mission manager and
 * KrAdministration.CurrentState are shared, so they are set before the call under test.
 */
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Localization;
using Kr.Mission;
using Kr.UI;

namespace Game.Tests;

public class MissionFlowTests : MissionsFixture
{
    [Fact]
    public void Steps_follow_each_other_are_paid_and_end_the_mission()
    {
        // Progress counts steps, not money: after the first of two it is 0.5, although 1000 of the
        // 1500 are paid by then.
        KrMission mission = Create([Task(1000)], [Task(500)]);
        int money = Profile.PlayerMoney;
        Start(mission);

        TasksOf(mission, 0)[0].Done = 1;
        Frames(mission, 12);
        Assert.Equal((1, 1000, 0.5f), (mission.CurrentSubmissionIndex, Profile.PlayerMoney - money, mission.Progress));

        TasksOf(mission, 1)[0].Done = 1;
        Frames(mission, 15);
        // A mission converts to bool and is false once it has ended. Frames relies on the same
        // conversion to stop updating it.
        Assert.False(mission);
        Assert.Equal(1500, Profile.PlayerMoney - money);
        Assert.True(Profile.HasFinishedMission(Id));
        Assert.False(KrMissionManager.CurrentMission);
    }

    /// <summary>
    /// Both cases run the same abort routine and differ only in its isReturnToHomescreen flag.
    /// Giving up tells one cancelled step, leaving the game tells none.
    /// </summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void Who_leaves_the_game_has_not_failed(bool isLeaving, int expected)
    {
        var statistics = new Statistics();
        KrAnalytics.Service = statistics; // the diary puts back what was there
        KrMission mission = Create([Task()]);
        Start(mission);
        GiveUp(mission, isLeaving);
        // Filters by both ends of the id, so other events sent on the way don't disturb the count.
        Assert.Equal(expected, statistics.told.Count(static told => told.StartsWith("Submission", StringComparison.Ordinal)
            && told.EndsWith(":Cancel", StringComparison.Ordinal)));
    }

    private sealed class Statistics : IKrAnalyticsService
    {
        public readonly List<string> told = [];

        void IKrAnalyticsService.AddDesignEvent(string id, float? value) => told.Add(id);
    }

    [Fact]
    public void The_contract_in_play_is_not_offered_anew()
    {
        KrMission mission = Create([Task()]);
        // The generator gets the metadata of the very mission that is started below. Both
        // generations have the same input, so only the start in between can explain why the offer
        // is gone the second time.
        mission.metaData.missionID = "Wall";
        mission.metaData.missionType = KrMissionType.Contract;
        mission.metaData.stayInGeneratedList = true;
        KrMissionManager.Instance.allMissionMetaDatas = [mission.metaData];
        Profile.Data.Level = 1;
        KrMissionGenerator.GenerateMissions();
        Assert.Single(KrMissionManager.Instance.missionMetaData);
        Start(mission);
        KrMissionGenerator.GenerateMissions();
        Assert.Empty(KrMissionManager.Instance.missionMetaData);
    }

    /// <summary>He accepted it, and only then heard that another one was on its way.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_wants_a_mission_while_another_begins_is_refused_at_once(bool isAnotherBeginning)
    {
        var asked = new List<bool>();
        // A window is requested in both cases, and a refusal shows as one without an accept
        // action. The cast throws on any other kind of window, so an unexpected one can't pass
        // unnoticed.
        void Note(KrUIWindowData data) => asked.Add(((KrUIConfirmWindow.KrUIConfirmWindowData)data).actionAccept is not null);
        // No frame runs after this call, so the other mission is still beginning when the wanted
        // one is asked for.
        if (isAnotherBeginning) Assert.True(KrMissionManager.StartMission("Other"));
        KrUIWindowController.Requested += Note;
        try
        {
            MissionFacts.AskToStart(new() { missionID = "Wanted" });
            Assert.Equal([!isAnotherBeginning], asked);
        }
        finally { KrUIWindowController.Requested -= Note; }
    }

    /// <summary>The fourth mission ends on the fleet's page, and nobody said what came next.</summary>
    [Fact]
    public void Who_comes_out_of_a_menu_is_told_of_the_offers_that_came_meanwhile()
    {
        var told = new List<string>();
        // A window that is no message leaves an empty entry, which breaks the comparisons below
        // instead of being overlooked.
        void Note(KrUIWindowData data) => told.Add((data as KrUIMessageWindow.KrUIMessageWindowData)?.messageText ?? "");
        Profile.Data.Level = 1;
        KrMissionManager.Instance.allMissionMetaDatas =
            [new() { missionID = "Wall", missionType = KrMissionType.Contract, stayInGeneratedList = true }];
        KrUIWindowController.Requested += Note;
        try
        {
            // The Menu flag holds the announcement back, even though offers are generated and the
            // generator is updated.
            KrAdministration.CurrentState = KrAdministration.State.Game | KrAdministration.State.Menu;
            KrMissionGenerator.GenerateMissions();
            KrMissionGenerator.UpdateGenerator();
            Assert.Empty(told);
            KrAdministration.CurrentState = KrAdministration.State.Game;
            // Two updates after the menu has closed must give one message: the announcement is
            // made up for, but not repeated.
            KrMissionGenerator.UpdateGenerator();
            KrMissionGenerator.UpdateGenerator();
            Assert.Equal([KrText.reminderNewContractsAvailable.Translate()], told);

            // The second round differs in one point: the offer is marked as seen before the menu
            // closes. Nothing new is left to tell, and the list keeps its single entry.
            KrAdministration.CurrentState |= KrAdministration.State.Menu;
            KrMissionGenerator.GenerateMissions();
            Profile.Data.PlayerStats.AddSeenMission("Wall"); // in the list of missions
            KrAdministration.CurrentState = KrAdministration.State.Game;
            KrMissionGenerator.UpdateGenerator();
            Assert.Single(told);
        }
        finally { KrUIWindowController.Requested -= Note; }
    }

    /// <summary>The sheet with the results was open, and all that came with the end of a mission went unsaid.</summary>
    [Fact]
    public void Who_closes_the_results_is_told_of_new_offers_and_not_of_those_that_stayed()
    {
        int told = 0;
        void Note(KrUIWindowData data) => told++;
        KrMissionMetaData wall = new() { missionID = "Wall", missionType = KrMissionType.Contract, stayInGeneratedList = true };
        Profile.Data.Level = 1;
        KrMissionManager.Instance.allMissionMetaDatas = [wall];
        KrUIWindowController.Requested += Note;
        try
        {
            // The first round brings an offer nobody has seen: one window, one new mission. Once
            // it is seen, the same offer in the next round neither opens a window nor counts as
            // new.
            End();
            Assert.Equal((1, 1), (told, MissionFacts.CountNew()));
            Profile.Data.PlayerStats.AddSeenMission("Wall");
            End();
            Assert.Equal((1, 0), (told, MissionFacts.CountNew()));
            // Hidden for one round, the offer drops out of the list. When it returns it counts as
            // new again, although it was seen before, so the windows rise from 1 to 2 and the new
            // missions from 0 to 1.
            wall.isHidden = true;
            End();
            wall.isHidden = false;
            End();
            Assert.Equal((2, 1), (told, MissionFacts.CountNew()));
        }
        finally { KrUIWindowController.Requested -= Note; }

        // Generates offers while a window is open and updates after it has closed. The order
        // matters: the offers have to arrive while the announcement is held back.
        static void End()
        {
            KrAdministration.CurrentState = KrAdministration.State.Game | KrAdministration.State.Window;
            KrMissionGenerator.GenerateMissions();
            KrAdministration.CurrentState = KrAdministration.State.Game;
            KrMissionGenerator.UpdateGenerator();
        }
    }

    /// <summary>
    /// "A new lesson is waiting", and before he could ask for it, the next mission began. The very first one raises the level as it ends,
    /// which brings offers of its own.
    /// </summary>
    [Theory]
    [InlineData(Id, "", 1)]
    [InlineData(Id, "Next", 0)]
    [InlineData(KrMissionManager.START_TUTORIAL_ID, "Next", 0)]
    public void Offers_are_not_told_when_the_next_mission_begins_by_itself(string id, string next, int expected)
    {
        IdleManager.Add<KrBalancingManager>();
        int told = 0;
        string offers = KrText.reminderNewContractsAvailable.Translate();
        // The end of a mission can request other windows as well, so only a message with exactly
        // this text counts.
        void Note(KrUIWindowData data)
        {
            if (data is KrUIMessageWindow.KrUIMessageWindowData message && message.messageText == offers) told++;
        }
        KrMission mission = Create([Task()]);
        mission.metaData.missionID = id;
        mission.metaData.nextMissionToStart = next;
        KrMissionManager.Instance.allMissionMetaDatas =
            [new() { missionID = "Wall", missionType = KrMissionType.Contract, stayInGeneratedList = true }];
        // The start tutorial begins at level 0, so that the level can rise at its end and bring
        // offers then. The other mission has level 1 from the start.
        Profile.Data.Level = id == Id ? 1 : 0;
        Start(mission);
        // Set to Game alone after the start, because a Menu or Window flag would hold the
        // announcement back and a count of 0 would prove nothing.
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrUIWindowController.Requested += Note;
        try
        {
            TasksOf(mission, 0)[0].Done = 1;
            Frames(mission, 15);
            Assert.Equal((false, expected), ((bool)mission, told));
        }
        finally { KrUIWindowController.Requested -= Note; }
    }

    /// <summary>He stopped on the result sheet, as most do: what should follow was forgotten.</summary>
    [Theory]
    [InlineData(true, "First")]
    [InlineData(false, "First", "Second")]
    [InlineData(false)]
    [InlineData(false, "First", "Second given up")]
    public void Who_comes_back_finds_what_follows_his_last_mission(bool expected, params string[] done)
    {
        KrMissionManager.Instance.allMissionMetaDatas =
            [new() { missionID = "First", nextMissionToStart = "Second" }, new() { missionID = "Second" }];
        Profile.Data.Level = 1;
        // An entry such as "Second given up" is cut at its first space, and "Second" is recorded
        // as aborted. The other entries are recorded as finished, in the order given.
        foreach (string id in done)
            if (id.EndsWith(" given up", StringComparison.Ordinal)) Profile.IncreaseAbortedMission(id.Split(' ')[0]);
            else Profile.IncreaseFinishedMission(id, 10, isTutorial: false);
        KrMissionManager.Instance.OnGameStarted(new(true));
        // The second mission waits only if the first is finished and the second is neither
        // finished nor given up. With nothing done, nothing waits.
        Assert.Equal(expected, KrMissionManager.Instance.IsNextWaiting);
    }

    /// <summary>He had said "Later", and found it begun when he came back. Only the way into the game is offered once more.</summary>
    [Theory]
    [InlineData("Second", false)]
    [InlineData(KrMissionManager.START_TUTORIAL_03_ID, true)]
    public void What_was_left_for_later_stays_among_the_offers(string next, bool isAskedAgain)
    {
        Action? later = null;
        // Keeps the first cancel action it meets. That action stands for the answer "Later" and is
        // called only after the handler is off.
        void Note(KrUIWindowData window) => later ??= (window as KrUIConfirmWindow.KrUIConfirmWindowData)?.actionCancel;
        KrMissionManager.Instance.allMissionMetaDatas =
            [new() { missionID = "First", nextMissionToStart = next }, new() { missionID = next }];
        Profile.IncreaseFinishedMission("First", 10, isTutorial: false);
        KrUIWindowController.Requested += Note;
        MissionFacts.AskToFollow(next, static () => { });
        KrUIWindowController.Requested -= Note;
        later!();
        // The answer has to survive a save: it is given first, then written, and the chain is
        // restored from the reloaded profile. Without the reload the test would only show what is
        // still in memory.
        Assert.True(Kr.Persistence.KrSerializableObjectManager.SerializeProfile());
        Reload();
        KrMissionManager.TryRestoreGameStartMissionChain();
        Assert.Equal(isAskedAgain, KrMissionManager.Instance.IsNextWaiting);
    }

    [Fact]
    public void A_lesson_for_several_machines_is_one_new_mission()
    {
        // Makes a new object with each call, so the two lessons can be recognised as one only by
        // their id, not by reference. With "Wall" already seen, the lesson and "Pit" remain, which
        // makes 2.
        KrMissionMetaData Lesson() => new() { missionID = "Lesson", missionType = KrMissionType.Tutorial };
        KrMissionManager.Instance.missionMetaData = [Lesson(), Lesson(), new() { missionID = "Wall" }, new() { missionID = "Pit" }];
        Profile.Data.PlayerStats.AddSeenMission("Wall");
        Assert.Equal(2, MissionFacts.CountNew());
    }

    [Fact]
    public void Who_comes_back_to_a_mission_finds_the_other_offers()
    {
        KrMission mission = Create([Task()]);
        var other = new KrMissionMetaData { missionID = "Wall", missionType = KrMissionType.Contract, stayInGeneratedList = true };
        KrMissionManager.Instance.allMissionMetaDatas = [mission.metaData, other];
        Profile.Data.Level = 1;
        Start(mission);
        // Empties the offers while the mission is current, so what is found below must have been
        // put there by OnGameStarted.
        KrMissionManager.Instance.missionMetaData.Clear();
        KrMissionManager.Instance.OnGameStarted(new(true));
        Assert.Contains(other, KrMissionManager.Instance.missionMetaData);
    }

    [Fact]
    public void Guidance_ends_with_the_work_beside_it()
    {
        // TasksOf lists a task before its followers, branch by branch: 0 is the first task, 1 a
        // hint, 2 the hint after it, and 3 the work beside both.
        KrMission mission = Create([Task(0, Hint(Hint()), Task())]);
        Start(mission);
        List<TestTask> tasks = TasksOf(mission, 0);
        tasks[0].Done = 1;
        Frames(mission, 5);
        // Hint 1 has begun and is never fulfilled in this test. Only the end of the work beside it
        // can stop it.
        Assert.True(tasks[1].IsListening);

        tasks[3].Done = 1;
        Frames(mission, 3);

        // The open hint is aborted rather than finished, and the hint behind it must not begin in
        // its place.
        Assert.Equal(KrMissionConditionState.Aborted, tasks[1].State);
        Assert.DoesNotContain(tasks, static task => task.IsListening);
    }

    [Fact]
    public void Who_skips_a_step_is_paid_for_what_is_done()
    {
        KrMission mission = Create([Task(1000), Task(400)], [Task()]);
        int money = Profile.PlayerMoney;
        Start(mission);
        // Half of 1000 makes 500, and the second task stays at 0 and adds nothing. Skipping pays
        // this share, whereas giving a mission up pays nothing for an unfinished step.
        TasksOf(mission, 0)[0].Done = 0.5f;
        Frames(mission, 2);

        mission.SkipCurrentSubmission();
        Frames(mission, 12);

        Assert.Equal(500, Profile.PlayerMoney - money);
        Assert.Equal(KrSubmissionState.PartiallyFinished, mission.submissions[0].State);
        // Skipping has to release the open tasks, too, or they would go on listening after their
        // step is over.
        Assert.DoesNotContain(TasksOf(mission, 0), static task => task.IsListening);
        Assert.Equal(1, mission.CurrentSubmissionIndex);
    }

    [Fact]
    public void A_step_begins_anew_as_if_nothing_had_been_done()
    {
        KrMission mission = Create([Task(1000, Task())]);
        int money = Profile.PlayerMoney;
        Start(mission);
        List<TestTask> tasks = TasksOf(mission, 0);
        tasks[0].Done = 1;
        Frames(mission, 5);
        // Restarting resets the mission's own record, not this value, which belongs to the test.
        // Left at 1, the task would count as fulfilled again at the next check.
        tasks[0].Done = 0;

        mission.RestartCurrentSubmission();
        Frames(mission, 12);

        // The first task was done, but its 1000 are not paid: a step pays when it ends, and this
        // one still had a follower open.
        Assert.Equal((0f, 0), (mission.Progress, Profile.PlayerMoney - money));
        Assert.Equal([true, false], tasks.ConvertAll(static task => task.IsListening));
        Assert.Equal([KrMissionConditionState.Active, KrMissionConditionState.Inactive], tasks.ConvertAll(static task => task.State));
    }

    [Fact]
    public void The_results_of_a_mission_given_up_are_what_it_has_paid()
    {
        KrMission mission = Create([Task(1000)], [Task(500)], [Task(300)]);
        int money = Profile.PlayerMoney;
        KrUIMissionEndingWindow.KrUIMissionEndingWindowData? results = null;
        void OnWindow(KrUIWindowData window) => results ??= window as KrUIMissionEndingWindow.KrUIMissionEndingWindowData;
        KrUIWindowController.Requested += OnWindow;
        Start(mission);
        TasksOf(mission, 0)[0].Done = 1;
        Frames(mission, 20);
        // The second step is half done, worth 250, and the third has not begun. Neither may appear
        // in the results, which have to agree with the 1000 really paid.
        TasksOf(mission, 1)[0].Done = 0.5f;
        Frames(mission, 2);

        GiveUp(mission);

        KrUIWindowController.Requested -= OnWindow;
        Assert.Equal((1000, 1000), (Profile.PlayerMoney - money, results!.TotalProfit));
        Assert.Equal([true, false, false], results.Steps.Select(static step => step.IsDone));
    }

    /// <summary>It is paid when the results are closed. Whoever leaves the game while they are open gets it, too.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_bonus_for_a_good_name_is_paid_once(bool leavesFirst)
    {
        KrMission mission = Create([Task(1000)]);
        KrUIMissionEndingWindow.KrUIMissionEndingWindowData? results = null;
        void OnWindow(KrUIWindowData window) => results ??= window as KrUIMissionEndingWindow.KrUIMissionEndingWindowData;
        KrUIWindowController.Requested += OnWindow;
        // With 0.5 the bonus on a pay of 1000 is 500. It is set back to 0 at the end so that it
        // doesn't carry over into other tests.
        KrSkillSystem.SkillProperties.SetMoneyXpBonus(0.5f);
        Start(mission);
        TasksOf(mission, 0)[0].PaidToOthers = 700; // that isn't his work
        TasksOf(mission, 0)[0].Done = 1;
        Frames(mission, 20);
        // Read after the mission has paid its 1000, so the difference below is the bonus alone.
        int money = Profile.PlayerMoney;

        // Paying early stands for leaving with the results open. Closing them afterwards must not
        // pay a second time, so both cases end at 500.
        if (leavesFirst) results!.PayBonus();
        results!.HandleMissionProfit();

        KrUIWindowController.Requested -= OnWindow;
        KrSkillSystem.SkillProperties.SetMoneyXpBonus(0);
        Assert.Equal(500, Profile.PlayerMoney - money);
    }

    [Fact]
    public void A_mission_given_up_leaves_nothing_behind()
    {
        KrMission mission = Create([Task(1000)], [Task()]);
        int money = Profile.PlayerMoney;
        Start(mission);
        // Collected beforehand, because the mission is gone after it is given up and can't be
        // asked for its tasks any more.
        List<TestTask> tasks = [.. TasksOf(mission, 0), .. TasksOf(mission, 1)];
        // Just short of the goal: 900 of 1000 would be due if the share counted, but an unfinished
        // step of a mission given up pays 0.
        tasks[0].Done = 0.9f;
        Frames(mission, 2);

        GiveUp(mission);

        Assert.False(mission);
        Assert.DoesNotContain(tasks, static task => task.IsListening);
        Assert.Equal(0, Profile.PlayerMoney - money);
        Assert.False(Profile.HasFinishedMission(Id));
    }

    /// <summary>
    /// Pay is profit times factor times progress: 1000 * 1.5 * 0.5 = 750. Costs don't lower it, but
    /// they lower the experience, for which these rows fit one point for each 50 of gain: (2000 -
    /// 750) / 50 = 25. A tiny gain still gives 1, and costs above the pay give 0, not less.
    /// </summary>
    [Theory]
    [InlineData(1000, 1.5f, 0, 0.5f, 750, 15)]
    [InlineData(5, 0.5f, 0, 1, 2, 1)] // half of 5 rounds to the even 2
    [InlineData(2000, 1, 750, 1, 2000, 25)]
    [InlineData(100, 1, 5000, 1, 100, 0)]
    public void Pay_and_experience_follow_the_progress(int profit, float factor, int costs, float done, int money, int experience)
    {
        KrMission mission = Create([Task(profit)]);
        KrMissionConditionMetaData record = mission.submissions[0].conditions[0].metaData;
        record.factor = factor;
        record.customCosts = costs;
        Start(mission);
        TasksOf(mission, 0)[0].Done = done;
        // A single update takes in the progress, and the values are read before further frames can
        // move the mission on.
        mission.UpdateMission();

        KrSubmission step = mission.submissions[0];
        Assert.Equal((money, experience), (step.GetCurrentProfit(), step.GetCurrentExperience()));
    }
}
