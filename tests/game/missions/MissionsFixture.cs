using Kr;
using Kr.Engine;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Game.Tests;

/// <summary>A company that plays missions made of tasks which the test fulfils. It closes each window at once.</summary>
public abstract class MissionsFixture : SaveFixture
{
    protected const string Id = "Test";

    protected MissionsFixture()
    {
        KrProfileManager.SetActiveSlot(KrProfileSlot.Slot01);
        IdleManager.Add<KrMissionManager>();
        IdleManager.Add<KrMachineManager>();
        IdleManager.Add<KrLocationManager>();
        IdleManager.Add<KrCargoManager>();
        KrUIWindowController.Requested += Close;
    }

    public override void Dispose()
    {
        KrUIWindowController.Requested -= Close;
        base.Dispose();
    }

    private static void Close(KrUIWindowData window)
    {
        if (window is KrUIAccomplishmentWindow.KrUIAccomplishmentWindowData done) done.finishedCallback?.Invoke();
    }

    /// <summary>A mission with a step for each list of tasks.</summary>
    protected static KrMission Create(params Func<SceneObject, KrMissionCondition>[][] steps)
    {
        var root = new SceneObject(Id);
        return root.Add<KrMission>(mission =>
        {
            mission.metaData = new() { missionID = Id, evoStages = [KrEVOStage.EVO1] };
            foreach (Func<SceneObject, KrMissionCondition>[] tasks in steps)
            {
                var place = new SceneObject("Step", root);
                mission.submissions.Add(place.Add<KrSubmission>(step => step.conditions.AddRange(tasks.Select(task => task(place)))));
            }
            mission.UpdateMetaData();
        });
    }

    /// <summary>A task that waits for the test, with those that follow it.</summary>
    protected static Func<SceneObject, KrMissionCondition> Task(int pay = 0, params Func<SceneObject, KrMissionCondition>[] next) =>
        Task(pay, KrMissionConditionPriority.Important, next);

    protected static Func<SceneObject, KrMissionCondition> Hint(params Func<SceneObject, KrMissionCondition>[] next) =>
        Task(0, KrMissionConditionPriority.NotImportant, next);

    private static Func<SceneObject, KrMissionCondition> Task(int pay, KrMissionConditionPriority priority,
        Func<SceneObject, KrMissionCondition>[] next) => parent =>
    {
        var place = new SceneObject("Task", parent);
        return place.Add<TestTask>(task =>
        {
            task.metaData.profit = pay;
            task.priority = priority;
            task.conditions.AddRange(next.Select(child => child(place)));
        });
    };

    protected static void Start(KrMission mission)
    {
        KrMissionManager.Instance.currentMission = mission;
        mission.StartRoutine(mission.StartMission(null));
        Frames(mission, 3);
    }

    /// <summary>Gives the mission up, as a menu does, or leaves the game in the middle of it.</summary>
    protected static void GiveUp(KrMission mission, bool isLeaving = false)
    {
        BeginToGiveUp(mission, isLeaving);
        Frames(mission, 20);
    }

    /// <summary>It takes some frames, and ends early if the menu is destroyed.</summary>
    protected static SceneObject BeginToGiveUp(KrMission mission, bool isLeaving = false)
    {
        var menu = new SceneObject("Menu").Add<Menu>();
        menu.StartRoutine(mission.AbortMissionRoutine(isReturnToHomescreen: isLeaving, null));
        return menu.Object;
    }

    /// <summary>What the manager does each frame.</summary>
    protected static void Frames(KrMission mission, int count)
    {
        for (int i = 0; i < count; i++)
        {
            if (mission) mission.UpdateMission();
            GameLoop.Frame(Clock.Step);
            GameLoop.EndFrame();
        }
    }

    /// <summary>The tasks of a step, each before those that follow it.</summary>
    protected static List<TestTask> TasksOf(KrMission mission, int step)
    {
        var all = new List<KrMissionCondition>();
        mission.submissions[step].GetAllChildConditions(all);
        return all.ConvertAll(static task => (TestTask)task);
    }

    private sealed class Menu : KrBehaviour;

    /// <summary>Holds a handler while it waits, as real tasks do.</summary>
    protected sealed class TestTask : KrMissionCondition
    {
        public float Done { get; set; }

        public int PaidToOthers { get; set; }

        public bool IsListening { get; private set; }

        internal override int CostsOfOthers => PaidToOthers;

        public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
        {
            IsListening = true;
            return restoreData is not null && Done == 1;
        }

        public override float CheckCondition() => Done;

        protected override void Release() => IsListening = false;
    }
}
