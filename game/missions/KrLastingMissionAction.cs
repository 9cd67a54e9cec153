using System.Collections;

namespace Kr.Mission;

/// <summary>An action whose effect stays until a moment that the mission names, such as a hint on the screen.</summary>
public abstract class KrLastingMissionAction : KrMissionAction
{
    public KrMissionObjectLifespan lifespan = KrMissionObjectLifespan.ConditionFulfill;

    /// <summary>Whatever was meant to go before the mission, goes with its step.</summary>
    protected virtual bool EndsWithSubmission => lifespan != KrMissionObjectLifespan.MissionEnd;

    /// <summary>
    /// After loading: the task is done, and what ends the effect hasn't come yet. After a task that was skipped there may never have been
    /// one. Neither after one that was met when it began, but saved games don't tell that from the player's work: there it begins now.
    /// </summary>
    protected bool OutlastsTask =>
        ParentCondition && ParentCondition.FinishedState == KrMissionConditionFinishedState.FinishedByPlayer && IsStillToEnd;

    /// <summary>What ends the effect of a task that is done hasn't come yet.</summary>
    protected bool IsStillToEnd => lifespan switch
    {
        KrMissionObjectLifespan.ConditionFulfill => false,
        KrMissionObjectLifespan.ConditionEnd => !ParentCondition!.IsOver,
        _ => !EndsWithSubmission || !Submission.IsOver,
    };

    /// <summary>Takes the effect back, if it is still there.</summary>
    protected abstract void Undo();

    public override void OnConditionFulfill(KrMissionOperation operation)
    {
        if (lifespan == KrMissionObjectLifespan.ConditionFulfill) Undo();
    }

    /// <summary>A condition that is cut short was never fulfilled, and must leave nothing behind all the same.</summary>
    public override void OnConditionEnd(KrMissionOperation operation)
    {
        bool isCutShort = operation != KrMissionOperation.FinishCondition;
        if (lifespan == KrMissionObjectLifespan.ConditionEnd || isCutShort && lifespan == KrMissionObjectLifespan.ConditionFulfill) Undo();
    }

    public override IEnumerator OnSubmissionEnd(KrMissionOperation operation)
    {
        if (EndsWithSubmission) Undo();
        yield break;
    }

    public override void OnMissionEnd(KrMissionOperation operation) => Undo();

    public override void OnResetAction() => Undo();

    protected override void OnDestroy()
    {
        Undo();
        base.OnDestroy();
    }
}
