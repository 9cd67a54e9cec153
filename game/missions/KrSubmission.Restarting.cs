using System.Collections;
using Kr.Scene.Terrain;

namespace Kr.Mission;

public partial class KrSubmission
{
    /// <summary>Ends the step now. What has been done is paid.</summary>
    public void SkipSubmission(Action? callback, bool isDebug) => StartRoutine(Skip(callback, isDebug));

    internal IEnumerator Skip(Action? callback, bool isDebug)
    {
        if (!handleSubmissionEndRunning)
        {
            handleSubmissionEndRunning = true;
            yield return StartRoutine(HandleSubmissionEnd(KrMissionOperation.AbortSubmission, isDebug));
        }
        callback?.Invoke();
    }

    /// <summary>The last step that is over once this one has ended: the one before, if it begins anew.</summary>
    internal int LastStepDone => restartSubmissionRunning ? submissionIndex - 1 : submissionIndex;

    /// <summary>Brings site, ground and cargo back to the beginning of the step.</summary>
    public void RestartSubmission(Action? callback)
    {
        if (handleSubmissionEndRunning || restartSubmissionRunning) return;
        KrAnalytics.LogSubmissionRestart(MissionID, StatisticsIndex, UID, playedTime);
        StartRoutine(Restart(callback));
    }

    private IEnumerator Restart(Action? callback)
    {
        KrEventLogger.AddEntry("RestartSubmission " + UID);
        KrMission.SaveBeforeUndoing();
        restartSubmissionRunning = true;
        try { yield return BeginAnew(); }
        finally { restartSubmissionRunning = false; } // also when it fails: the game must be saved again
        KrAdministration.SaveCompany();
        callback?.Invoke();
    }

    private IEnumerator BeginAnew()
    {
        if (Mission.location is { } place)
            yield return StartRoutine(Mission.ClearSite(place.center, removeMissionCargos: false, isMissionEnd: false));
        handleSubmissionEndRunning = true;
        yield return StartRoutine(HandleSubmissionEnd(KrMissionOperation.RestartSubmission, isDebug: false));
        ResetSubmission();
        ReloadGround();
        BringBackCargo();
        StartSubmission(Mission, restart: true);
    }

    /// <summary>An error had ended its start before the first task: the player would find nothing to do.</summary>
    internal bool HasStuckAtStart => state == KrSubmissionState.Active && conditions.Count > 0
        && conditions.TrueForAll(static condition => condition.State == KrMissionConditionState.Inactive);

    /// <summary>The game was saved while the step was being restarted, or before it had begun: begins it now.</summary>
    internal void BeginAfterLoading()
    {
        bool wasRestarted = Mission.site && Mission.site.HasBackup;
        triggeredMachineOnStart = Mission.lastTriggeredMachine; // the saved game knows it; resetting would forget it
        ResetSubmission();
        if (wasRestarted)
        {
            ReloadGround();
            BringBackCargo();
        }
        StartSubmission(Mission, restart: wasRestarted);
    }

    private void ReloadGround()
    {
        if (!Mission.site) return;
        Log.Info("Restoring Terrain Backup of Submission " + submissionIndex);
        Mission.site.ReloadFromBackup();
    }

    private void BringBackCargo()
    {
        KrCargoManager cargo = KrCargoManager.Instance;
        foreach (KrCargoPersistence piece in restoreCargos)
        {
            if (cargo.GetCargoByUID(piece.cargoUID) is { } there)
                there.SetPosition(piece.currentPosition, piece.currentRotation, SetObjectParams.Clear);
            else
                cargo.InstantiateCargoObject(piece.cargoID, piece.currentPosition, piece.currentRotation, piece.cargoUID,
                    piece.missionStructureUID, piece.missionID, piece.currentFillState);
            if (piece.isForceStatic) cargo.GetCargoByUID(piece.cargoUID)!.KeepStill();
        }
    }

    public void ResetSubmission()
    {
        KrEventLogger.AddEntry("Reset Submission " + UID);
        ResetTimeTracking();
        state = KrSubmissionState.Inactive;
        Mission.lastTriggeredMachine = triggeredMachineOnStart;
        ProgressSum = 0;
        activeConditions.Clear();
        if (KrMissionManager.Instance) KrMissionManager.Instance.CleaConditionDebugInfo();
        foreach (KrMissionCondition condition in conditions) condition.ResetCondition();
    }
}
