using System.Collections;

namespace Kr.Mission;

public abstract partial class KrMissionCondition
{
    /// <summary>Goes on as the saved game has it. Tells nobody of the state.</summary>
    public IEnumerator RestoreCondition(KrMissionConditionRestoreData data)
    {
        state = data.state;
        finishedState = data.finishedState;
        progress = float.IsNaN(data.progress) ? 0 : Math.Clamp(data.progress, 0, 1);
        UpdateSubmissionProgress(DisplayProgress);
        childConditionsStarted = data.childConditionsStarted;
        RestoreTimeTracking(data.playedTime);
        if (state == KrMissionConditionState.Inactive) yield break;

        yield return StartRoutine(Restore(initActions));
        finishedInitActions = !initActions.Exists(IsLeft);
        if (state != KrMissionConditionState.Active)
        {
            OnRestoreCondition(data);
            yield return StartRoutine(Restore(fullfillActions));
            finishedPostActions = !fullfillActions.Exists(IsLeft);
        }
        else StartCondition(null, data);
        StartActions(initActions.FindAll(IsLeft), KrMissionOperation.FinishCondition);
        if (!finishedPostActions) StartActions(fullfillActions.FindAll(IsLeft), KrMissionOperation.FinishCondition);
    }

    /// <summary>
    /// The task came into the mission after the game was saved. If those beside it have begun already, nobody would start it any more, and
    /// what follows would wait for it for ever: it counts as done, and is paid. Else it begins when its turn comes.
    /// </summary>
    internal void PassOverIfLate()
    {
        if (ParentCondition && !ParentCondition.childConditionsStarted) return;
        bool isAllOver = ParentCondition ? ParentCondition.IsOver : Submission.IsOver;
        state = isAllOver ? KrMissionConditionState.Finished : KrMissionConditionState.Fulfilled;
        Progress = 1;
        finishedInitActions = true;
        finishedPostActions = true;
        childConditionsStarted = true;
    }

    /// <summary>They run one after the other: the one at work, and those that wait for it.</summary>
    internal IEnumerable<KrMissionAction> GetUnfinishedActions() =>
        IsOver ? [] : initActions.Concat(fullfillActions).Where(static action => action.State == KrMissionActionState.Started);

    private bool IsLeft(KrMissionAction action) => Mission.IsLeftToDo(action);

    private IEnumerator Restore(List<KrMissionAction> actions)
    {
        foreach (KrMissionAction action in actions)
        {
            if (IsLeft(action)) continue;
            yield return StartRoutine(action.OnRestore());
            action.State = KrMissionActionState.Ended;
        }
    }
}
