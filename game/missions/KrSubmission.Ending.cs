/*
 * Brings a step to its end, whether it was finished, skipped, restarted or ended along with its
 * mission. HandleSubmissionEnd is the path for all of these: the operation decides the new state,
 * the conditions then settle one after another, and only after that is money worked out, paid and
 * shown. HandleMissionEnd takes it for steps that are not over yet. Clearing
 * handleSubmissionEndRunning is its last act, and until then Skip and RestartSubmission start no
 * second ending.
 */
using System.Collections;
using Kr.Scene.Terrain;
using Kr.UI;
using static Kr.KrAnalytics;

namespace Kr.Mission;

public partial class KrSubmission
{
    /// <summary>Less counts as nothing done.</summary>
    private const float LeastProgress = 0.01f;

    private SceneObject? optimizedMesh;

    /// <summary>What stands on the site when the step is done.</summary>
    public SceneObject? OptimizedMesh => optimizedMesh;

    [Unused] internal bool hasOptimizedMesh => optimizedMesh;

    /// <summary>It ended with a mission that was given up: what was done of it isn't paid.</summary>
    internal bool IsGivenUp { get; private set; }

    /// <summary>Settles the conditions, pays, shows what was achieved and saves.</summary>
    /// <param name="isDebug">Not counted in statistics.</param>
    public IEnumerator HandleSubmissionEnd(KrMissionOperation operation, bool isDebug)
    {
        KrEventLogger.AddEntry($"Handle Submission End {UID}(opertation {operation})");
        if (Mission.hasCraneArea) Mission.craneArea.HandleSubmissionChange(LastStepDone, start: false);
        yield return null;
        yield return null;
        Mission.location?.RemoveJumpPoints(jumpPoints);
        bool pays = operation is KrMissionOperation.AbortSubmission or KrMissionOperation.FinishSubmission;
        if (Mission.EndsForNothing(operation)) GiveBackMaterial();
        // PayDueReward acts only on this mark, so an aborted mission or a restart passes it
        // without paying.
        IsRewardDue = pays;
        IsGivenUp = operation == KrMissionOperation.AbortMission;
        // Worked out before the conditions settle, from the progress they have now. The pay below
        // depends on it, as only a Finished step can pay in full.
        State = StateAfter(operation);
        if (operation is not (KrMissionOperation.AbortMission or KrMissionOperation.RestartSubmission)) LoadOptimizedMesh();
        foreach (KrMissionCondition condition in conditions) yield return StartRoutine(condition.HandleSubmissionEnd(operation));
        // A restart still needs the backups: ReloadGround reads the ground back from them once
        // this routine has ended. A mission put aside keeps them too.
        if (operation != KrMissionOperation.RestartSubmission && !Mission.IsPutAside) DeleteTerrainBackups();
        KrUIWindowController.CloseOverlayWindow();
        int money = pays ? GetCurrentProfit() : 0;
        PayDueReward();
        if (pays) yield return StartRoutine(Celebrate(operation, money));
        if (!isDebug && StatusAfter(operation) is { } status)
            LogSubmissionEnd(MissionID, StatisticsIndex, UID, status, GetCurrentProfit(), playedTime);
        if (pays) KrAdministration.SaveCompany();
        handleSubmissionEndRunning = false;
    }

    private KrSubmissionState StateAfter(KrMissionOperation operation)
    {
        List<KrMissionCondition> visible = allVisibleImportantConditions;
        switch (operation)
        {
            // A step not worked at in this run counts as partly done, whatever its conditions say.
            case KrMissionOperation.AbortSubmission when !IsChosen:
                return KrSubmissionState.PartiallyFinished;
            case KrMissionOperation.AbortMission or KrMissionOperation.AbortSubmission:
                // Progress must be above 0.01: one condition at 0.02 makes the step
                // PartiallyFinished, while all at exactly 0.01 leave it Aborted, unless a
                // FinishedState shows work by the player.
                bool hasWork = visible.Exists(static condition => condition.Progress > LeastProgress || condition.FinishedState
                    is KrMissionConditionFinishedState.FinishedByPlayer or KrMissionConditionFinishedState.PartiallyFinishedByPlayer);
                return hasWork ? KrSubmissionState.PartiallyFinished : KrSubmissionState.Aborted;
            case KrMissionOperation.FinishSubmission:
                // Of three visible conditions, one aborted gives PartiallyFinished and three give
                // Aborted. With none visible the count is 0, so the step is Finished. An aborted
                // condition that a KrConditionWaitForConditions can do without isn't counted.
                int aborted = visible.Count(condition => WasAborted(condition) && !IsDoneAnotherWay(condition));
                return aborted == 0 ? KrSubmissionState.Finished
                    : aborted == visible.Count ? KrSubmissionState.Aborted : KrSubmissionState.PartiallyFinished;
            case KrMissionOperation.RestartSubmission:
                return KrSubmissionState.Inactive;
            default:
                return state;
        }
    }

    private bool IsDoneAnotherWay(KrMissionCondition condition) =>
        allConditions.Exists(other => other is KrConditionWaitForConditions either && either.IsDoneWithout(condition));

    private static bool WasAborted(KrMissionCondition condition)
    {
        bool isDone = condition.State is KrMissionConditionState.Fulfilled or KrMissionConditionState.Finished;
        return condition.State == KrMissionConditionState.Aborted
            || isDone && condition.FinishedState == KrMissionConditionFinishedState.Aborted;
    }

    /// <summary>
    /// Reads the state that StateAfter has given, so it must run after it. Null, as for a restart
    /// or a mission put aside, means that nothing is logged.
    /// </summary>
    private CompletionStatus? StatusAfter(KrMissionOperation operation) => operation switch
    {
        KrMissionOperation.FinishSubmission =>
            state == KrSubmissionState.PartiallyFinished ? CompletionStatus.SkipComplete : CompletionStatus.Complete,
        KrMissionOperation.AbortSubmission => CompletionStatus.Skip,
        KrMissionOperation.AbortMission when !Mission.IsPutAside => CompletionStatus.Fail,
        _ => null,
    };

    private void DeleteTerrainBackups()
    {
        if (Mission.site) foreach (Int2 cell in Mission.site.terrainIndices) KrTerrainManager.Instance.DeleteBackup(cell.x, cell.y);
    }

    private IEnumerator Celebrate(KrMissionOperation operation, int money)
    {
        bool isLast = submissionIndex == Mission.submissions.Count - 1;
        if (isLast || !IsChosen) yield break;
        // Cleared before the window opens, so that a callback that comes at once isn't lost and
        // the loop below ends.
        finishedAccomplishmentWindow = false;
        KrUIWindowController.ShowAccomplishmentWindow(operation, money, OnAccomplishmentWindowFinished);
        while (!finishedAccomplishmentWindow) yield return null;
    }

    public void OnAccomplishmentWindowFinished()
    {
        KrEventLogger.AddEntry("OnAccomplishmentWindowFinished " + UID);
        finishedAccomplishmentWindow = true;
    }

    public void LoadOptimizedMesh()
    {
        string path = $"SubmissionFinalStates/{MissionID}/Submission{submissionIndex}";
        // A mesh already there is kept, so a second call makes no double; a step without a
        // template has none.
        if (optimizedMesh || !Resources.Exists<Template>(path)) return;
        optimizedMesh = Resources.Create(path, Transform.Position, Transform.Rotation);
        if (optimizedMesh) optimizedMesh.Transform.SetParent(Transform, keepWorld: true);
    }

    public void UnloadOptimizedMesh()
    {
        if (optimizedMesh) optimizedMesh.Destroy();
        optimizedMesh = null;
    }

    /// <summary>A step that is not over yet ends with the mission.</summary>
    public IEnumerator HandleMissionEnd(KrMissionOperation operation)
    {
        KrEventLogger.AddEntry($"Handle MissionEnd Operation -> {operation} | State -> {state}");
        // A step already over skips this, so its state isn't worked out anew; its conditions still
        // hear of the mission's end below.
        if (state is KrSubmissionState.Active or KrSubmissionState.Inactive)
            yield return StartRoutine(HandleSubmissionEnd(operation, isDebug: false));
        foreach (KrMissionCondition condition in conditions) condition.HandleMissionEnd(operation);
    }
}
