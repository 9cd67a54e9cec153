/*
 * Runs each concrete task and action class of the game through a small mission and checks that it
 * cleans up after itself. Reflection supplies the classes, so a new one is tested without a change
 * here, unless it needs an entry in Complete to have something to wait for. WhatThereIs writes
 * down the registered handlers and places as text, once before a mission and again after it, and
 * the two texts must match. Exceptions that reach only the log are gathered in faults from the
 * constructor until Dispose. The last test stands apart and follows the mission key through the
 * window it opens.
 */
using System.Numerics;
using Kr;
using Kr.Core;
using Kr.Engine;
using Kr.Events;
using Kr.Mission;
using Kr.Sound;
using Kr.UI;
using static Kr.Mission.KrConditionDeliverObjects;

namespace Game.Tests;

/// <summary>What holds for all kinds of tasks and actions, also for those that are still to come.</summary>
public class EveryKindOfTaskTests : SiteFixture
{
    /// <summary>
    /// A square of 6 by 6 around the origin, its corners listed in order along the edge.
    /// </summary>
    private static readonly List<Vector3> corners = [new(-3, 0, -3), new(-3, 0, 3), new(3, 0, 3), new(3, 0, -3)];

    /// <summary>
    /// xUnit builds a new instance for each kind it tests, so the list starts empty and what one
    /// kind logs is not blamed on the next.
    /// </summary>
    private readonly List<string> faults = [];

    public EveryKindOfTaskTests() => Log.Received += OnLogged;

    public static TheoryData<Type> Tasks => KindsOf<KrMissionCondition>();

    public static TheoryData<Type> Actions => KindsOf<KrMissionAction>();

    /// <summary>
    /// Searches only the assembly that declares T. IsSubclassOf leaves out T itself, and abstract
    /// classes are dropped because they can't be added to an object.
    /// </summary>
    private static TheoryData<Type> KindsOf<T>() =>
        [.. typeof(T).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(T)) && !type.IsAbstract)];

    protected override void AddMore()
    {
        new SceneObject("interface").Add<KrUIManager>();
        new SceneObject("sound").Add<KrSoundManager>();
        base.AddMore();
    }

    public override void Dispose()
    {
        // Log.Received is static and would keep this instance alive and listening during later
        // tests. Unsubscribing comes first, so messages from the teardown below are not gathered.
        Log.Received -= OnLogged;
        base.Dispose();
    }

    private void OnLogged(LogMessage message)
    {
        // The match is case-sensitive and looks at the text alone, so an error logged without that
        // word doesn't count. The stack is added to show where it came from in the failure
        // message.
        if (message.Text.Contains("Exception", StringComparison.Ordinal)) faults.Add(message.Text + message.Stack);
    }

    [Theory, MemberData(nameof(Tasks))]
    public void A_task_leaves_nothing_behind_when_it_is_begun_anew_skipped_or_given_up(Type kind)
    {
        string before = WhatThereIs();
        KrMission mission = Create(place => Complete((KrMissionCondition)place.Add(kind)));
        Start(mission);
        mission.RestartCurrentSubmission();
        Frames(mission, 20);
        // A kind that finished by itself within the 20 frames has already moved the mission on.
        // Skipping then would hit the second submission and spoil the index checked below.
        if (mission.CurrentSubmissionIndex == 0) mission.SkipCurrentSubmission();
        Frames(mission, 20);
        // Assert.True is used instead of Assert.Equal because it can carry the gathered
        // exceptions, which tell more than a wrong index.
        Assert.True(mission.CurrentSubmissionIndex == 1, string.Join("\n", faults));
        mission.Object.DestroyNow();
        Assert.Equal(before, WhatThereIs());

        mission = Create(place => Complete((KrMissionCondition)place.Add(kind)));
        Start(mission);
        // The second mission ends its task directly with AbortMission. The texts are compared
        // while the mission object still exists, so the cleanup has to come from this routine and
        // can't be owed to DestroyNow.
        mission.StartRoutine(TaskOf(mission).HandleSubmissionEnd(KrMissionOperation.AbortMission));
        Frames(mission, 3);
        Assert.Equal(before, WhatThereIs());
        mission.Object.DestroyNow();
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    [Theory, MemberData(nameof(Actions))]
    public void An_action_leaves_nothing_behind_whether_it_ran_or_was_skipped(Type kind)
    {
        string before = WhatThereIs();
        // The text from before is taken once for both passes, so whatever the first pass left
        // would also show in the second.
        foreach (bool isSkipped in new[] { false, true })
        {
            KrMission mission = Create<KrConditionDebug>(static _ => { }, place => (KrMissionAction)place.Add(kind));
            if (isSkipped) TaskOf(mission).skipBehaviour = KrMissionConditionSkipBehaviour.Skip;
            Start(mission);
            // The skipped pass adds no frames after Start, so the skip comes as early as it can.
            // The other pass gives the action 10 frames to run.
            Frames(mission, isSkipped ? 0 : 10);
            mission.SkipCurrentSubmission();
            Frames(mission, 20);
            Assert.Equal(1, mission.CurrentSubmissionIndex);
            mission.StartRoutine(mission.submissions[0].HandleMissionEnd(KrMissionOperation.FinishMission));
            Frames(mission, 3);
            mission.Object.DestroyNow();
            Assert.Equal(before, WhatThereIs());
        }
        Assert.True(faults.Count == 0, string.Join("\n", faults));
    }

    /// <summary>It stayed until the player clicked. A question that comes up meanwhile has to be read first.</summary>
    [Fact]
    public void The_key_that_tells_a_task_closes_it_again_but_no_question()
    {
        new SceneObject("levels").Add<KrBalancingManager>(); // the HUD shows how far the next one is
        KrMission mission = Create<KrConditionDebug>(static _ => { });
        Start(mission);
        KrUIHUDController.Instance!.EnableController(true);
        Frames(mission, 20);
        Assert.True(IsOpenAfter(KrUIHUDController.KeyMission));
        Assert.False(IsOpenAfter(KrUIHUDController.KeyMission));
        // The question uses the same confirmWindow that IsOpenAfter looks at. If the key closed it
        // as it closed the task text, the last check would find it shut.
        KrUIWindowController.ShowConfirmWindow("Digger", "Sell it?", null, null, "Yes", "No");
        Assert.True(IsOpenAfter(KrUIHUDController.KeyMission));

        // Holds the key for one frame, then leaves the window 60 frames to open or close. The
        // state carries over, so the three calls only make sense in their order: open, closed,
        // question still open.
        bool IsOpenAfter(KeyCode key)
        {
            Buttons.Press(key);
            Frames(mission, 1);
            Buttons.Release(key);
            Frames(mission, 60);
            return KrUIWindowController.Instance.confirmWindow.IsOpen;
        }
    }

    /// <summary>As little as each kind needs to have something to wait for.</summary>
    private static KrMissionCondition Complete(KrMissionCondition task)
    {
        // Kinds without a case come back as they were added. The case for KrConditionTerrainBase
        // also catches the classes derived from it.
        switch (task)
        {
            case KrConditionMachineTrigger trigger:
                trigger.areaType = KrMissionAreaType.Area;
                trigger.markerPoints = corners;
                trigger.showIndicator = true;
                break;
            case KrConditionClearArea clear:
                clear.clearArea = KrConditionClearArea.ClearArea.Area;
                clear.markerPoints = corners;
                break;
            case KrConditionDeliverObjects deliver:
                deliver.deliverMethod = DeliverMethod.Area;
                deliver.markerPoints = corners;
                deliver.cargoIDs = [Bricks];
                deliver.cargoAmounts = [1];
                break;
            case KrConditionTerrainBase earthwork:
                earthwork.markerPoints = corners;
                earthwork.terrainFractions = [new(null) { conditionIndices = [5000, 5001, 5002] }];
                break;
        }
        return task;
    }

    /// <summary>Places and handlers of events that somebody has registered. Texts on the screen may wait for another language.</summary>
    private static string WhatThereIs()
    {
        // One line for each event with its number of handlers, so a failed comparison shows which
        // event kept one.
        IEnumerable<string> handlers = KrEventManager.events.Where(static known => known != KrEvents.LanguageChanged)
            .Select(static known => $"{known.eventName} {known.HandlerCount}");
        return string.Join('\n', handlers.Append($"places {KrLocationManager.Instance.customLocations.Count}"));
    }
}
