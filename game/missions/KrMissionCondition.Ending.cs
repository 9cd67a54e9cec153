/*
 * Brings a condition to its end, whether it is finished, aborted, skipped, reset or destroyed. The
 * condition, submission and mission ends share one order: init actions, the condition's own hook,
 * then fulfil actions. HandleConditionEnd settles the state, while the submission and mission ends
 * go on through the children afterwards. Each of these paths calls Release, so Release has to bear
 * repeated calls.
 */
using System.Collections;
using Kr.VisualFx;

namespace Kr.Mission;

public abstract partial class KrMissionCondition
{
    /// <summary>Ends the condition, and with an abort all below it.</summary>
    public void HandleConditionEnd(KrMissionOperation operation)
    {
        KrEventLogger.AddEntry($"HandleConditionEnd {UID} with operation {operation}");
        EndHighlighting();
        switch (operation)
        {
            // HandleAbort must come first, because it chooses by the state that EndWithChildren
            // then overwrites with Aborted.
            case KrMissionOperation.AbortSubmission or KrMissionOperation.AbortCondition:
                HandleAbort(operation);
                EndWithChildren(operation);
                break;
            case KrMissionOperation.AbortMission or KrMissionOperation.RestartSubmission:
                EndWithChildren(operation);
                break;
            // Children are left alone here, since UpdateChildConditions finishes a condition only
            // when no important child is still running.
            case KrMissionOperation.FinishCondition:
                State = KrMissionConditionState.Finished;
                break;
            default:
                throw new NotImplementedException($"A condition does not end with {operation}.");
        }
        foreach (KrMissionAction action in initActions) action.OnConditionEnd(operation);
        OnConditionEnd(operation);
        foreach (KrMissionAction action in fullfillActions) action.OnConditionEnd(operation);
        Release();
        if (Parent) Submission.RemoveActiveCondition(this);
    }

    private void HandleAbort(KrMissionOperation operation)
    {
        // The finished state is set here because HandleFulfillCondition sets it only for an Active
        // condition. That call also runs the actions at once, which an Active condition does not
        // get on this path.
        if (state == KrMissionConditionState.Inactive)
        {
            finishedState = KrMissionConditionFinishedState.Aborted;
            HandleFulfillCondition(operation);
        }
        else if (state == KrMissionConditionState.Active)
        {
            finishedState = AbortedState;
            OnConditionFulfill(operation);
        }
    }

    private void EndWithChildren(KrMissionOperation operation)
    {
        // Children end before their parent, and those already over are passed by so that their end
        // hooks don't run again.
        foreach (KrMissionCondition child in conditions) if (!child.IsOver) child.HandleConditionEnd(operation);
        State = KrMissionConditionState.Aborted;
    }

    private static void EndHighlighting()
    {
        // The second test uses the object's own bool conversion, as a reference that isn't null
        // may still count as false.
        if (KrVisualFxSystem.Instance is not { } effects || !effects) return;
        effects.DeactivateMeshHighlighting();
        effects.DeactivateComponentHighlighting();
        effects.DeactivateTerrainHighlighting();
    }

    /// <summary>The end of the step. A step that was finished leaves the conditions as they are.</summary>
    public IEnumerator HandleSubmissionEnd(KrMissionOperation operation)
    {
        // Hands over only the missing share: with progress at 0.25 it passes 0.75.
        if (operation == KrMissionOperation.AbortSubmission) UpdateSubmissionProgress(1 - progress);
        bool isCutShort = operation is KrMissionOperation.AbortSubmission or KrMissionOperation.AbortMission
            or KrMissionOperation.RestartSubmission;
        // This ends the children that are not over too, so the loop below mostly just runs their
        // submission hooks.
        if (isCutShort && !IsOver) HandleConditionEnd(operation);
        foreach (KrMissionAction action in initActions) yield return StartRoutine(action.OnSubmissionEnd(operation));
        yield return StartRoutine(OnSubmissionEnd(operation));
        foreach (KrMissionAction action in fullfillActions) yield return StartRoutine(action.OnSubmissionEnd(operation));
        foreach (KrMissionCondition child in conditions) yield return StartRoutine(child.HandleSubmissionEnd(operation));
        Release();
    }

    /// <summary>
    /// Runs in one go without waiting for anything, and leaves the state as it is.
    /// </summary>
    public void HandleMissionEnd(KrMissionOperation operation)
    {
        foreach (KrMissionAction action in initActions) action.OnMissionEnd(operation);
        OnMissionEnd(operation);
        foreach (KrMissionAction action in fullfillActions) action.OnMissionEnd(operation);
        foreach (KrMissionCondition child in conditions) child.HandleMissionEnd(operation);
        Release();
    }

    /// <summary>Settles the condition without the player's work. Its children still have their turn.</summary>
    public void SkipCondition(Action? callback)
    {
        KrEventLogger.AddEntry("SkipCondition " + UID);
        UpdateSubmissionProgress(1 - progress);
        // AbortCondition makes the actions run at once, yet the state becomes Fulfilled, not
        // Aborted, so UpdateCondition can go on to the children.
        HandleFulfillCondition(KrMissionOperation.AbortCondition);
        callback?.Invoke();
    }

    /// <summary>Brings the condition and all below it back to their beginning.</summary>
    public void ResetCondition()
    {
        KrEventLogger.AddEntry("ResetCondition " + UID);
        OnReset();
        Release();
        // Writes the fields directly, past the State and Progress properties.
        state = KrMissionConditionState.Inactive;
        skippedByWaitForCondition = false;
        progress = 0;
        childConditionsStarted = false;
        finishedInitActions = false;
        finishedPostActions = false;
        finishedState = KrMissionConditionFinishedState.Undefined;
        foreach (KrMissionAction action in initActions) action.ResetAction();
        OnResetCondition();
        foreach (KrMissionAction action in fullfillActions) action.ResetAction();
        foreach (KrMissionCondition child in conditions) child.ResetCondition();
        ResetTimeTracking();
    }

    protected override void OnDestroy()
    {
        Release();
        base.OnDestroy();
    }
}
