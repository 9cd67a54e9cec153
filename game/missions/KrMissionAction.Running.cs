using System.Collections;

namespace Kr.Mission;

public abstract partial class KrMissionAction
{
    /// <summary>Prepares the action or passes it over. Its condition starts it for each reason that has come to it.</summary>
    public void StartAction(KrMissionCondition parent, KrMissionOperation operation)
    {
        Parent = parent;
        string phase = "";
        if (RunsOn(operation) is { } runs)
        {
            state = runs ? KrMissionActionState.Started : KrMissionActionState.Skipped;
            phase = runs ? " InitAction" : " EndAction";
            if (runs) InitAction();
            else EndAction();
        }
        KrEventLogger.AddEntry($"Start Action {uid} with operation {operation}{phase}");
    }

    /// <summary>Nothing when the operation does not concern actions.</summary>
    private bool? RunsOn(KrMissionOperation operation) => operation switch
    {
        KrMissionOperation.FinishCondition => true,
        KrMissionOperation.AbortSubmission or KrMissionOperation.AbortCondition => ExecuteOnSkip,
        KrMissionOperation.FinishConditionOnInit => ExecuteOnFulfilledOnInitBehaviour,
        _ => null,
    };

    /// <summary>One step, each frame while it is the action's turn.</summary>
    public void UpdateAction()
    {
        if (state != KrMissionActionState.Started || actionRunning) return;
        if (!actionStarted)
        {
            actionStarted = true;
            actionRunning = true;
            StartRoutine(RunAction());
        }
        else if (!postDelayStarted)
        {
            postDelayStartTime = Clock.UnscaledNow;
            postDelayStarted = true;
        }
        else if (Clock.UnscaledNow >= postDelayStartTime + postDelay)
        {
            state = KrMissionActionState.Ended;
            EndAction();
        }
    }

    public IEnumerator RunAction()
    {
        KrEventLogger.AddEntry("Run Action " + uid);
        yield return StartRoutine(DoAction());
        actionRunning = false;
    }

    /// <summary>Brings the action back to its beginning. Work under way is not stopped.</summary>
    public void ResetAction()
    {
        KrEventLogger.AddEntry("Reset Action " + uid);
        OnReset();
        state = KrMissionActionState.Wait;
        actionStarted = false;
        actionRunning = false;
        postDelayStarted = false;
        postDelayStartTime = 0;
        OnResetAction();
    }

    public void SetUID(bool forceOverride) => uid = NextUID(uid, "A", forceOverride, ref Mission.metaData.actionIncrement);
}
