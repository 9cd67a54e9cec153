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
        if (state == KrMissionConditionState.Active && IsOpenOnlyForActions)
        {
            ResetCondition();
            StartCondition(Parent, null);
        }
        else if (state != KrMissionConditionState.Active)
        {
            OnRestoreCondition(data);
            yield return StartRoutine(Restore(fullfillActions));
            finishedPostActions = true;
        }
        else StartCondition(null, data);
    }

    /// <summary>
    /// Saved while it was open, it had not done all its actions, such as bringing a machine after a dialogue. It begins them anew.
    /// </summary>
    protected virtual bool IsOpenOnlyForActions => false;

    private IEnumerator Restore(List<KrMissionAction> actions)
    {
        foreach (KrMissionAction action in actions)
        {
            yield return StartRoutine(action.OnRestore());
            action.State = KrMissionActionState.Ended;
        }
    }
}
