/*
 * Drives a condition from its start to its end. SetReferences must come first, because starting
 * and fulfilling use the submission. StartCondition makes it Active, then UpdateCondition takes it
 * through the init actions, the goal check, the fulfil actions, the accomplishment window and the
 * children. The state and the finished flags remember which stage is reached, and
 * HandleFulfillCondition is the common way from open to Fulfilled.
 */
using Kr.UI;

namespace Kr.Mission;

public abstract partial class KrMissionCondition
{
    /// <summary>Sets its links and those of all below it.</summary>
    public void SetReferences(KrMission mission, KrSubmission submission, KrMissionCondition? parentCondition)
    {
        Mission = mission;
        // A condition at the top has the submission as its parent.
        Parent = parentCondition ? parentCondition : submission;
        this.submission = submission;
        SetReferences(initActions);
        SetReferences(fullfillActions);
        foreach (KrMissionCondition child in conditions) child.SetReferences(mission, submission, this);
    }

    private void SetReferences(List<KrMissionAction> actions)
    {
        foreach (KrMissionAction action in actions)
        {
            action.Mission = Mission;
            action.Parent = this;
        }
    }

    /// <param name="parent">Nothing when a saved game is loaded: then it goes on as it was.</param>
    public void StartCondition(KrMissionStructureObject? parent, KrMissionConditionRestoreData? restoreData)
    {
        bool restore = !parent;
        KrEventLogger.AddEntry($"Start Condition {UID} (restore {restore})");
        if (parent) Parent = parent;
        Submission.AddActiveCondition(this);
        // Set before InitCondition, so that a goal met at once is fulfilled from Active and counts
        // as FinishedByPlayer.
        State = KrMissionConditionState.Active;
        if (!restore) KrRoomForWork.Make(this);
        if (InitCondition(restoreData))
        {
            Progress = 1; // also when it was saved in the very frame in which it was done: it is paid by its progress
            // These actions still run frame by frame through UpdateCondition, while the fulfil
            // actions are run at once by the next call. On a restore, RestoreCondition starts what
            // is left.
            if (!restore) StartActions(initActions, KrMissionOperation.FinishConditionOnInit);
            HandleFulfillCondition(KrMissionOperation.FinishConditionOnInit);
        }
        else if (!restore)
        {
            ResetTimeTracking();
            StartActions(initActions, KrMissionOperation.FinishCondition);
        }
    }

    /// <summary>One step, each frame from its start to its end.</summary>
    public void UpdateCondition()
    {
        // Until the init actions are done, no time is counted and the goal isn't checked. The
        // first check comes one frame after they end.
        if (!finishedInitActions)
        {
            finishedInitActions = UpdateActions(KrMissionActionExecution.ExecuteOnInit);
            return;
        }
        UpdateTimeTracking(Clock.Delta);
        if (state == KrMissionConditionState.Active)
        {
            Progress = CheckCondition();
            // Only exactly 1 fulfils it; 0.99 leaves it Active. Once fulfilled, it goes on below
            // in the same frame.
            if (progress == 1) HandleFulfillCondition(KrMissionOperation.FinishCondition);
        }
        if (state != KrMissionConditionState.Fulfilled) return;
        // One stage per frame. Without children, StartChildConditions returns true at once, and
        // the next update ends the condition.
        if (!finishedPostActions) finishedPostActions = UpdateActions(KrMissionActionExecution.ExecuteOnFulfill);
        else if (!finishedAccomplishmentWindow) return;
        else if (childConditionsStarted) UpdateChildConditions();
        else childConditionsStarted = StartChildConditions();
    }

    [Unused]
    public void FulfillCondition()
    {
        Progress = 1;
        HandleFulfillCondition(KrMissionOperation.FinishCondition);
    }

    /// <summary>
    /// Lets UpdateCondition go on to the children.
    /// </summary>
    public void OnAccomplishmentWindowFinished() => finishedAccomplishmentWindow = true;

    /// <summary>True when all are done. They run one after the other.</summary>
    private bool UpdateActions(KrMissionActionExecution executionType)
    {
        bool isInit = executionType == KrMissionActionExecution.ExecuteOnInit;
        foreach (KrMissionAction action in isInit ? initActions : fullfillActions)
        {
            // Each frame begins again with the first action, so those already done are updated
            // again. While paused, an active action that isn't updated still holds back those
            // after it.
            if (!KrAdministration.GamePaused || action.UpdateOnGamePaused) action.UpdateAction();
            if (action.IsActive) return false;
        }
        if (!isInit) foreach (KrMissionAction action in fullfillActions) action.OnFulfillActionsFinished();
        return true;
    }

    /// <summary>True when all have begun.</summary>
    private bool StartChildConditions()
    {
        bool allStarted = true;
        foreach (KrMissionCondition child in conditions)
        {
            // Called again until all have begun, so a child already Active must not start twice.
            // If only one of two children may start during a pause, the result is false and the
            // other is tried again next frame.
            if (child.state == KrMissionConditionState.Active) continue;
            if (!child.IsDue) allStarted = false;
            else if (!child.skippedByWaitForCondition) child.StartCondition(this, null);
        }
        return allStarted;
    }

    private bool IsDue => !KrAdministration.GamePaused || UpdateOnGamePaused;

    internal bool IsOver => state is KrMissionConditionState.Finished or KrMissionConditionState.Aborted;

    /// <summary>
    /// Fulfilled is neither open nor over: the goal is settled, but fulfil actions and children may
    /// remain.
    /// </summary>
    private bool IsOpen => state is KrMissionConditionState.Active or KrMissionConditionState.Inactive;

    private void UpdateChildConditions()
    {
        // Without important children this stays true, and the others are aborted on the first
        // update.
        bool importantAreDone = true;
        foreach (KrMissionCondition child in conditions)
            if (child.priority == KrMissionConditionPriority.Important && child.IsOpen) importantAreDone = false;

        bool hasOpen = false;
        foreach (KrMissionCondition child in conditions)
        {
            bool isImportant = child.priority == KrMissionConditionPriority.Important;
            if (importantAreDone && !isImportant && !child.IsOver) child.HandleConditionEnd(KrMissionOperation.AbortCondition);
            // A Fulfilled child is updated even during a pause; its actions and children check the
            // pause themselves.
            if (!child.IsOver && (child.IsDue || child.state == KrMissionConditionState.Fulfilled)) child.UpdateCondition();
            // Read after the update, so a parent can finish in the same frame as its last
            // important child.
            hasOpen |= isImportant && !child.IsOver;
        }
        if (!hasOpen) HandleConditionEnd(KrMissionOperation.FinishCondition);
    }

    private void HandleFulfillCondition(KrMissionOperation operation)
    {
        KrEventLogger.AddEntry($"HandleFulfillCondition {UID} with operation {operation}");
        bool isAbort = operation is KrMissionOperation.AbortMission or KrMissionOperation.AbortSubmission
            or KrMissionOperation.AbortCondition;
        // Must be read before State changes. It keeps the hook and the celebration from running
        // again for a condition already Fulfilled.
        bool wasOpen = IsOpen;
        if (state == KrMissionConditionState.Active)
            finishedState = isAbort ? AbortedState : KrMissionConditionFinishedState.FinishedByPlayer;
        State = KrMissionConditionState.Fulfilled;
        // An abort can't wait for later frames, so the init actions are run now.
        if (!finishedInitActions && operation is KrMissionOperation.AbortCondition or KrMissionOperation.AbortSubmission)
        {
            foreach (KrMissionAction action in initActions) RunAtOnce(action, KrMissionOperation.AbortCondition);
            finishedInitActions = true;
        }
        foreach (KrMissionAction action in initActions) action.OnConditionFulfill(operation);
        if (wasOpen)
        {
            OnConditionFulfill(operation);
            if (operation == KrMissionOperation.FinishCondition) Celebrate();
        }
        Release();
        Submission.RemoveActiveCondition(this);
        // Keeps a repeated call from running the fulfil actions again.
        if (finishedPostActions) return;
        // Only a normal finish spreads these actions over frames; aborts and FinishConditionOnInit
        // run them at once below.
        if (operation == KrMissionOperation.FinishCondition)
        {
            StartActions(fullfillActions, operation);
            return;
        }
        foreach (KrMissionAction action in fullfillActions)
        {
            RunAtOnce(action, operation);
            action.OnConditionFulfill(operation);
        }
        finishedPostActions = true;
    }

    /// <summary>
    /// Progress of 0.4 gives PartiallyFinishedByPlayer, and 0 gives Aborted.
    /// </summary>
    private KrMissionConditionFinishedState AbortedState =>
        progress > 0 ? KrMissionConditionFinishedState.PartiallyFinishedByPlayer : KrMissionConditionFinishedState.Aborted;

    private void Celebrate()
    {
        // Set before the window opens, so that its callback can't be overwritten.
        finishedAccomplishmentWindow = !PlayFulfillSound;
        if (PlayFulfillSound)
            KrUIWindowController.ShowAccomplishmentWindow(KrMissionOperation.FinishCondition, 0, OnAccomplishmentWindowFinished);
    }

    /// <summary>
    /// Starts them all together; UpdateActions makes them take turns.
    /// </summary>
    private void StartActions(List<KrMissionAction> actions, KrMissionOperation operation)
    {
        foreach (KrMissionAction action in actions) action.StartAction(this, operation);
    }

    /// <summary>Nobody waits for its work. An action that had its turn already doesn't work twice.</summary>
    private void RunAtOnce(KrMissionAction action, KrMissionOperation operation)
    {
        if (!action.IsActive) return;
        if (action.HasBegun)
        {
            action.State = KrMissionActionState.Ended;
            return;
        }
        action.StartAction(this, operation);
        // Starting may leave the action in another state, and then its work isn't run.
        if (action.State != KrMissionActionState.Started) return;
        // The routine isn't awaited, so Ended may be set while it still runs.
        StartRoutine(action.DoAction());
        action.State = KrMissionActionState.Ended;
    }
}
