/*
 * Checks that coaches who look on at a task when a mission is saved do so again once it is loaded,
 * and that no others begin. Each test builds a mission with Coached, plays it to some point, notes
 * who looks on, saves and destroys it, and compares that with a second mission that Load restores
 * from the saved data.
 */
using Kr;
using Kr.Mission;
using static Kr.Mission.KrMissionObjectLifespan;

namespace Game.Tests;

/// <summary>Whoever has looked into the dealer's list, left the game and come back was told nothing any more.</summary>
public sealed class CoachRestoreTests : MissionsFixture
{
    /// <summary>Two tasks follow each other in a step, each with a coach, and another step comes after them.</summary>
    /// <param name="tasksDone">Before the player leaves the game.</param>
    [Theory]
    [InlineData(ConditionFulfill, 0, true, false)]
    [InlineData(ConditionFulfill, 1, false, true)]
    [InlineData(ConditionEnd, 1, true, true)]
    [InlineData(SubmissionEnd, 0, true, false)]
    [InlineData(SubmissionEnd, 1, true, true)]
    [InlineData(SubmissionEnd, 2, false, false)]
    [InlineData(MissionEnd, 2, true, true)]
    public void Who_looked_on_when_the_game_was_left_looks_on_when_it_is_loaded(
        KrMissionObjectLifespan until, int tasksDone, bool isFirst, bool isSecond)
    {
        KrMission left = Coached(until);
        Start(left);
        // Finishing the first task lets the second begin and with it the second coach. Whether the
        // first stays depends on the lifespan: ConditionFulfill ends him here, ConditionEnd
        // doesn't yet.
        for (int task = 0; task < tasksDone; task++)
        {
            TasksOf(left, 0)[task].Done = 1;
            Frames(left, 12);
        }
        Assert.Equal([isFirst, isSecond], LookedOnAt(left));
        KrMissionPersistence saved = left.GeneratePersistence();
        left.Object.DestroyNow();

        Assert.Equal([isFirst, isSecond], LookedOnAt(Load(until, saved)));
    }

    /// <summary>Nobody has told him anything there.</summary>
    [Fact]
    public void A_coach_whose_task_was_skipped_does_not_begin_when_the_game_is_loaded()
    {
        KrMission left = Coached(SubmissionEnd);
        Start(left);
        // The second task is skipped while the first still runs, so its coach never started.
        // Loading must not mistake the skipped task for one that had begun.
        TasksOf(left, 0)[1].SkipCondition(null);
        KrMissionPersistence saved = left.GeneratePersistence();
        Assert.Equal([true, false], LookedOnAt(left));
        left.Object.DestroyNow();

        Assert.Equal([true, false], LookedOnAt(Load(SubmissionEnd, saved)));
    }

    private static KrMission Load(KrMissionObjectLifespan until, KrMissionPersistence saved)
    {
        KrMission mission = Coached(until);
        // Set before the restoring begins, so that the manager already knows the mission while its
        // routine runs.
        KrMissionManager.Instance.currentMission = mission;
        mission.StartRoutine(mission.RestoreMission(saved));
        Frames(mission, 10);
        return mission;
    }

    private static KrMission Coached(KrMissionObjectLifespan until)
    {
        KrMission mission = Create([Task(0, Task())], [Task()]);
        // Both coaches get the same lifespan, so the cases differ just in how far the tasks have
        // come.
        foreach (TestTask task in TasksOf(mission, 0))
            task.initActions.Add(task.Object.Add<KrActionCoach>(coach => coach.lifespan = until));
        mission.UpdateMetaData();
        return mission;
    }

    private static List<bool> LookedOnAt(KrMission mission) => TasksOf(mission, 0).ConvertAll(KrActionCoach.LooksOnAt);
}
