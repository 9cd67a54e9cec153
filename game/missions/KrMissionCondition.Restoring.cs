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
        finishedInitActions = true;
        if (state != KrMissionConditionState.Active)
        {
            OnRestoreCondition(data);
            yield return StartRoutine(Restore(fullfillActions));
            finishedPostActions = true;
        }
        else StartCondition(null, data);
    }

    private IEnumerator Restore(List<KrMissionAction> actions)
    {
        foreach (KrMissionAction action in actions)
        {
            yield return StartRoutine(action.OnRestore());
            action.State = KrMissionActionState.Ended;
        }
    }
}
