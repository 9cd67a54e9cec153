using System.Collections;
using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>
/// While the player works on the ground, the crew lends a hand with shovels: one stroke after the other, until the task is done.
/// </summary>
public abstract class KrCrewAction : KrLastingMissionAction
{
    protected const float SECONDS_BETWEEN_STROKES = 0.1f;

    private Routine? work;
    private bool isTold;

    public sealed override bool ExecuteOnSkipOverride => false;

    /// <summary>Tells the player, at the first stroke, who is at work there.</summary>
    protected abstract KrText Message { get; }

    protected abstract void Work(KrConditionTerrainBase task);

    public sealed override IEnumerator DoAction()
    {
        Undo();
        isTold = false;
        work = StartRoutine(WorkAlong());
        yield break;
    }

    private IEnumerator WorkAlong()
    {
        while (ParentCondition is KrConditionTerrainBase task && task)
        {
            Work(task);
            yield return Wait.Seconds(SECONDS_BETWEEN_STROKES);
        }
    }

    protected void Tell()
    {
        const float Seconds = 4;
        if (!isTold) KrUIWindowController.ShowMessageWindow(Message, Seconds);
        isTold = true;
    }

    protected sealed override void Undo()
    {
        work?.Stop();
        work = null;
    }

    protected sealed override bool RunsAgainAfterLoading => IsParentActive;
}
