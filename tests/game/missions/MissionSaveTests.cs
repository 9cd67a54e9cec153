/*
 * Saves missions in the middle, restores the record into newly created ones, and checks where they
 * go on and what they still pay. Half builds the usual mission and plays it to the middle of its
 * second step. Restore makes a mission current, runs RestoreMission as a routine and lets frames
 * pass. Some tests go through the profile or the serializer, others hand over the
 * KrMissionPersistence object directly. Saved states find their steps and tasks by keys such as S1
 * and C0, so the new mission needs matching ones. Done belongs to the test and is not restored.
 */
using System.Collections;
using Kr;
using Kr.Engine;
using Kr.FileSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Game.Tests;

public class MissionSaveTests : MissionsFixture
{
    [Fact]
    public void A_mission_goes_on_where_it_was_saved_and_pays_nothing_twice()
    {
        KrMission left = Half();
        int money = Profile.PlayerMoney;
        KrManagerBase.managerList = [KrMissionManager.Instance];
        Assert.True(KrSerializableObjectManager.SerializeProfile());
        KrMissionPersistence saved = KrSerializableObjectManager.LoadMissionPersistence();
        // From here on, the loaded record is all that is left of the first mission.
        left.Object.DestroyNow();

        KrMission mission = Half(isStarted: false);
        Restore(mission, saved);

        // One step is complete and the other half done: (1 + 0.5) / 2 = 0.75.
        Assert.Equal((KrMissionState.Active, 1, 0.75f), (mission.State, mission.CurrentSubmissionIndex, mission.Progress));
        Assert.Equal([false, true], TasksOf(mission, 1).ConvertAll(static task => task.IsListening));
        TasksOf(mission, 1)[1].Done = 1;
        Frames(mission, 15);
        // The second step pays both its tasks at its end, including the one done before saving.
        // The 100 of the first step don't come again.
        Assert.Equal((false, 200), ((bool)mission, Profile.PlayerMoney - money));
    }

    /// <summary>Saved in the frame in which the machine reached its goal, and found there when the game is loaded.</summary>
    [Fact]
    public void A_task_that_is_found_done_pays_all()
    {
        KrMissionPersistence saved = Half().GeneratePersistence();
        int money = Profile.PlayerMoney;
        KrMission mission = Half(isStarted: false);
        // Set after the record was made and before restoring, so InitCondition gets restore data
        // for a goal already reached and reports the task as fulfilled at once.
        TasksOf(mission, 1)[1].Done = 1;

        Restore(mission, saved);
        Frames(mission, 15);

        Assert.Equal(200, Profile.PlayerMoney - money);
    }

    [Fact]
    public void A_step_that_was_saved_before_it_had_begun_begins()
    {
        KrMission mission = Half(isStarted: false);
        KrMissionPersistence saved = Half().GeneratePersistence();
        // The record now points to step 1 but calls it inactive, as if saved between two steps.
        // Its first task listens again below, although it was done: the step really begins anew.
        saved.submissionRestoreData["S1"].state = KrSubmissionState.Inactive;

        Restore(mission, saved);

        Assert.Equal(KrSubmissionState.Active, mission.submissions[1].State);
        Assert.True(TasksOf(mission, 1)[0].IsListening);
    }

    /// <summary>
    /// Whoever took a mission again, and closed the game behind the loading screen, had to do a paid part again for nothing.
    /// </summary>
    [Fact]
    public void What_was_done_when_the_mission_was_given_up_is_skipped_also_after_loading()
    {
        Profile.LeaveBehind(Id, ["S0"]);
        KrMission left = Half(isStarted: false);
        KrMissionManager.Instance.currentMission = left;
        // Start is avoided here because it lets frames pass. Without them, the finished step isn't
        // skipped yet, and the record still shows step 0 as inactive.
        left.StartRoutine(left.StartMission(null));
        KrMissionPersistence saved = left.GeneratePersistence();
        Assert.Equal((0, KrSubmissionState.Inactive), (saved.activeSubmissionIndex, saved.submissionRestoreData["S0"].state));
        left.Object.DestroyNow();

        KrMission mission = Half(isStarted: false);
        Restore(mission, saved);

        Assert.Equal(1, mission.CurrentSubmissionIndex);
        Assert.True(TasksOf(mission, 1)[0].IsListening);
    }

    /// <summary>Somebody closes the game during a dialogue. A machine has come before it, and cargo comes after it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_leaves_in_a_dialogue_hears_it_again_and_finds_what_comes_after_it(bool isAfterTheTask)
    {
        KrMission left = CreateScene(isAfterTheTask);
        Start(left);
        TasksOf(left, 0)[0].Done = 1;
        Frames(left, 5);
        byte[] saved = KrBuiltinTypeSerializer.Write(left.GeneratePersistence());
        // The first action is over, the dialogue has begun and waits, and the third hasn't had its
        // turn.
        Assert.Equal([1, 1, 0], TimesDone(left, isAfterTheTask));
        left.Object.DestroyNow();

        KrMission mission = CreateScene(isAfterTheTask);
        Restore(mission, SaveFiles.Read<KrMissionPersistence>(saved, "3.0"));
        Frames(mission, 10);
        // The counts start at 0 with the new objects. The finished action isn't repeated, the
        // dialogue begins again, and the third still waits for it.
        Assert.Equal([0, 1, 0], TimesDone(mission, isAfterTheTask));
        ActionsOf(mission, isAfterTheTask)[1].IsHeard = true;
        Frames(mission, 10);

        Assert.Equal([0, 1, 1], TimesDone(mission, isAfterTheTask));
        Assert.True(TasksOf(mission, 0)[1].IsListening);
    }

    /// <summary>Three actions belong to the task's end, or to the beginning of the next.</summary>
    private static KrMission CreateScene(bool isAfterTheTask)
    {
        KrMission mission = Create([Task(0, Task())]);
        // With two tasks in a row, the actions hang either on the end of the first or on the
        // beginning of the second.
        TestTask task = TasksOf(mission, 0)[isAfterTheTask ? 0 : 1];
        List<KrMissionAction> actions = isAfterTheTask ? task.fullfillActions : task.initActions;
        // Only the middle action waits to be heard; the others end as soon as they begin.
        foreach (bool isTalk in new[] { false, true, false }) actions.Add(task.Object.Add<TestAction>(action => action.IsHeard = !isTalk));
        // Create has updated the metadata already, but before these actions existed.
        mission.UpdateMetaData();
        return mission;
    }

    private static List<TestAction> ActionsOf(KrMission mission, bool isAfterTheTask) =>
        (isAfterTheTask ? TasksOf(mission, 0)[0].fullfillActions : TasksOf(mission, 0)[1].initActions)
            .ConvertAll(static action => (TestAction)action);

    private static List<int> TimesDone(KrMission mission, bool isAfterTheTask) =>
        ActionsOf(mission, isAfterTheTask).ConvertAll(static action => action.Times);

    private sealed class TestAction : KrMissionAction
    {
        public bool IsHeard { get; set; }

        public int Times { get; private set; }

        public override IEnumerator DoAction()
        {
            // Counted before the wait, so an action that is interrupted shows as begun.
            Times++;
            while (!IsHeard) yield return null;
        }
    }

    [Fact]
    public void What_each_step_has_left_stands_again()
    {
        KrMission left = Create([Task(0)], [Task(0)], [Task(0)]);
        string path = $"SubmissionFinalStates/{left.metaData.missionID}/Submission";
        // Only the first two steps get something to leave behind. The third stays open, so the
        // mission is still there to be saved.
        foreach (string step in new[] { "0", "1" }) Resources.Register(path + step, () => new SceneObject("Walls " + step));
        Start(left);
        for (int step = 0; step < 2; step++)
        {
            TasksOf(left, step)[0].Done = 1;
            Frames(left, 12);
        }
        KrMissionPersistence saved = left.GeneratePersistence();
        left.Object.DestroyNow();

        KrMission mission = Create([Task(0)], [Task(0)], [Task(0)]);
        Restore(mission, saved);

        // The first mission is destroyed, so the restored one must have brought these objects back
        // itself.
        Assert.Equal(["Walls 0", "Walls 1"], mission.submissions.Take(2).Select(static step => step.OptimizedMesh!.Name));
    }

    /// <summary>Nobody would begin a task any more whose turn has passed, and the mission would never end.</summary>
    [Fact]
    public void Tasks_that_came_into_a_mission_since_it_was_saved_are_passed_over_where_their_turn_was_and_begin_where_it_comes()
    {
        KrMission left = Create([Task(100, Task(100, Task(100)))]);
        Start(left);
        TasksOf(left, 0)[0].Done = 1;
        Frames(left, 5);
        KrMissionPersistence saved = left.GeneratePersistence();
        // Nothing is paid yet, although one task is done, because the step is still open. All 300
        // fall due after loading.
        int money = Profile.PlayerMoney;
        left.Object.DestroyNow();

        // A new task stands before, between and after the old ones, and the last is a second
        // follower of C0.
        KrMission mission = Create([Task(0, Task(100, Task(0, Task(100, Task(0, Task(100)))), Task()))]);
        List<TestTask> tasks = TasksOf(mission, 0);
        string[] uids = ["C10", "C0", "C11", "C1", "C12", "C2", "C13"]; // those from 10 on are new
        for (int i = 0; i < tasks.Count; i++) tasks[i].metaData.uid = uids[i];
        Restore(mission, saved);

        foreach (int due in new[] { 3, 4, 5 })
        {
            // C1 was open when saved, so it goes on alone. Then come the new C12 and the old C2.
            // C10, C11 and C13 had their turn before that and must never listen, or the step would
            // wait for them.
            Assert.Equal(due, Assert.Single(Enumerable.Range(0, tasks.Count), i => tasks[i].IsListening));
            tasks[due].Done = 1;
            Frames(mission, 5);
        }
        Frames(mission, 15);
        Assert.Equal((false, 300), ((bool)mission, Profile.PlayerMoney - money));
    }

    /// <summary>Another version of the game may have more kinds of tasks.</summary>
    [Fact]
    public void A_saved_mission_with_an_unknown_task_is_kept_as_it_is()
    {
        byte[] bytes = KrBuiltinTypeSerializer.Write(Half().GeneratePersistence());
        byte[] name = "KrMissionConditionRestoreData"u8.ToArray();
        // Changing one letter of the type name makes the reader meet a type it doesn't know, while
        // all lengths stay the same.
        bytes[bytes.AsSpan().IndexOf(name)] = (byte)'X';

        var saved = KrBuiltinTypeSerializer.Read<KrMissionPersistence>(new MemoryStream(bytes), null)!;
        Assert.Equal((true, false), (saved.IsUnreadable, saved.isActiveMission));
        // Writing gives back the same bytes, so the next save doesn't destroy what couldn't be
        // read.
        Assert.Equal(bytes, KrBuiltinTypeSerializer.Write(saved));
    }

    /// <summary>The first of two steps is done, and one of two tasks of the second.</summary>
    private static KrMission Half(bool isStarted = true)
    {
        KrMission mission = Create([Task(100)], [Task(100, Task(100))]);
        if (!isStarted) return mission;
        Start(mission);
        TasksOf(mission, 0)[0].Done = 1;
        // Changing to the next step gets more frames than passing to the next task within one,
        // which gets 5 below.
        Frames(mission, 12);
        TasksOf(mission, 1)[0].Done = 1;
        Frames(mission, 5);
        return mission;
    }

    private static void Restore(KrMission mission, KrMissionPersistence saved)
    {
        KrMissionManager.Instance.currentMission = mission;
        // Expects a mission that has not been started. Restoring is a routine, so the frames let
        // it go on before the caller looks at the result.
        mission.StartRoutine(mission.RestoreMission(saved));
        Frames(mission, 10);
    }
}
