using System.Collections;

namespace Kr.Mission;

/// <summary>Puts a sign over a place in the world.</summary>
public sealed class KrActionShowWorldIndicator : KrLastingMissionAction
{
    /// <summary>The position is one in the world, not in this object's space.</summary>
    [Unused] public bool useWorldPosition;
    public Vector3 position;

    /// <summary>The sign goes after some seconds, whatever the mission does.</summary>
    public bool autoClose;
    public float autoCloseTimer = 3;

    private SceneObject? indicatorObject;
    private Routine? autoCloseRoutine;

    public KrActionShowWorldIndicator() => lifespan = KrMissionObjectLifespan.SubmissionEnd;

    protected override bool EndsWithSubmission => lifespan <= KrMissionObjectLifespan.SubmissionEnd;

    public override IEnumerator DoAction()
    {
        DestroyIndicator();
        indicatorObject = KrMissionHelper.CreateIndicator(Transform, useWorldPosition ? position : Transform.ToWorldPoint(position),
            Quaternion.Identity);
        if (!autoClose) yield break;
        StopRoutine(autoCloseRoutine);
        autoCloseRoutine = StartRoutine(AutoCloseIndicator());
    }

    private IEnumerator AutoCloseIndicator()
    {
        yield return Wait.Seconds(autoCloseTimer);
        DestroyIndicator();
    }

    protected override void Undo()
    {
        if (!autoClose) DestroyIndicator();
    }

    public override void OnConditionEnd(KrMissionOperation operation)
    {
        if (lifespan <= KrMissionObjectLifespan.ConditionEnd) Undo();
    }

    private void DestroyIndicator()
    {
        if (indicatorObject) indicatorObject.Destroy();
        indicatorObject = null;
    }
}
