using System.Collections;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// A scripted step of a mission, such as a flight of the camera or a dialogue. It belongs to a condition, which runs its actions one after
/// the other: some when it begins, others when its goal is met.
/// </summary>
public abstract class KrMissionAction : KrMissionStructureObject
{
    [Unused] public KrMissionActionSkipBehaviour skipBehaviour, instantFulfilledBehaviour;
    [Unused] public KrMissionGamePausedBehaviour gamePausedBehaviour;

    /// <summary>Seconds of real time after the work, before the next action has its turn.</summary>
    public float postDelay;
    public string uid = "";

    private KrMissionActionState state;
    private bool actionStarted, actionRunning, postDelayStarted;
    private double postDelayStartTime;

    public override string UID => uid;

    public override KrMissionStructureObjectType Type => KrMissionStructureObjectType.Action;

    public KrMissionActionState State { get => state; set => state = value; }

    internal bool HasBegun => actionStarted;

    public bool IsActive => state is not (KrMissionActionState.Ended or KrMissionActionState.Skipped);

    /// <summary>It runs also when its condition is skipped or aborted.</summary>
    public bool ExecuteOnSkip => Decide(skipBehaviour, ExecuteOnSkipOverride);

    /// <summary>It runs also when its condition is met from the beginning.</summary>
    public bool ExecuteOnFulfilledOnInitBehaviour => Decide(instantFulfilledBehaviour, ExecuteOnFulfilledOnInitBehaviourOverride);

    public bool UpdateOnGamePaused => gamePausedBehaviour == KrMissionGamePausedBehaviour.Auto
        ? UpdateOnGamePausedOverride : gamePausedBehaviour == KrMissionGamePausedBehaviour.Update;

    [Unused] public bool IsInitAction => ParentCondition && ParentCondition.initActions.Contains(this);

    public bool IsFulFilllAction => ParentCondition && ParentCondition.fullfillActions.Contains(this);

    /// <summary>Its condition waits for the player now.</summary>
    protected bool IsParentActive => ParentCondition && ParentCondition.State == KrMissionConditionState.Active;

    public virtual bool ExecuteOnSkipOverride => true;

    public virtual bool ExecuteOnFulfilledOnInitBehaviourOverride => ExecuteOnSkipOverride;

    public virtual bool UpdateOnGamePausedOverride => false;

    public virtual List<KrMachine.MachineID> GetRequieredMachineIDs() => [];

    /// <summary>The work itself, over as many frames as it takes.</summary>
    public abstract IEnumerator DoAction();

    public virtual void InitAction() { }

    /// <summary>Runs when the action ends in its turn or is skipped; not when its condition was cut short.</summary>
    public virtual void EndAction() { }

    public virtual void OnConditionFulfill(KrMissionOperation operation) { }

    public virtual void OnFulfillActionsFinished() { }

    public virtual void OnConditionEnd(KrMissionOperation operation) { }

    /// <summary>The condition waits for it.</summary>
    public virtual IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        yield break;
    }

    public virtual void OnMissionEnd(KrMissionOperation operation) { }

    public virtual void OnResetAction() { }

    /// <summary>What it had done is gone after loading, and still needed.</summary>
    protected virtual bool RunsAgainAfterLoading => false;

    /// <summary>Brings back what the action had done when the game was saved. The condition waits for it.</summary>
    public virtual IEnumerator OnRestore()
    {
        if (RunsAgainAfterLoading) yield return DoAction();
    }

    private static bool Decide(KrMissionActionSkipBehaviour behaviour, bool automatic) =>
        behaviour == KrMissionActionSkipBehaviour.Auto ? automatic : behaviour == KrMissionActionSkipBehaviour.Execute;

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
