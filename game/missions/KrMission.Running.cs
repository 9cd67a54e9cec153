/*
 * Plays the chosen steps of a mission in order. StartMission picks the steps, sets the mission
 * Active and starts the first; from then on UpdateMission updates the active step each frame and,
 * once it is over, runs StartNextSubmission to move on or end the mission. The flags
 * startNextSubmissionRunning and handleMissionEndRunning keep UpdateMission from beginning a
 * second change while one is under way. StartMission needs an Inactive mission, and ResetMission
 * brings it back to that state.
 */
using System.Collections;
using Kr.MachineSystem;
using Kr.Sound;
using Kr.VisualFx;

namespace Kr.Mission;

public partial class KrMission
{
    /// <param name="selectedSubmissions">The steps to be played; nothing for all.</param>
    public IEnumerator StartMission(List<int>? selectedSubmissions)
    {
        if (state != KrMissionState.Inactive)
        {
            Log.Error("StartMission: Could not start mission because it's state is not inactive.");
            yield break;
        }
        machineActiveOnStart = KrMachineManager.CurrentMachine is { } machine
            ? machine.data.machineID
            : KrMachine.MachineID.Undefined;
        SetReferences();
        if (metaData.missionType == KrMissionType.Tutorial) KrVisualFxSystem.Instance.SetDaytime(KrPartOfTheDay.Noon, instant: true);
        // Only null falls back to the parts left. An empty list stays empty, and
        // StartNextSubmission then skips every step.
        this.selectedSubmissions = selectedSubmissions ?? FindPartsLeft();
        progressFactorSum = this.selectedSubmissions.Sum(index => submissions[index].progressFactor);
        if (site) site.finishedMissionId = "";
        for (int i = 0; i < submissions.Count; i++) submissions[i].Object.Name = "Submission " + i;
        PrepareCraneArea();
        State = KrMissionState.Active;
        // Set before the routine starts, because skipping steps can take several frames in which
        // UpdateMission already sees an Active mission. StartNextSubmission clears it.
        startNextSubmissionRunning = true;
        yield return StartRoutine(StartNextSubmission());
        KrAnalytics.LogMissionStart(metaData.missionID);
        KrEventLogger.AddEntry($"Start Mission {metaData.missionID} on {metaData.constructionSiteID}");
    }

    /// <summary>Whoever takes a mission again that he gave up finds done what was done and paid. A lesson begins anew.</summary>
    private List<int> FindPartsLeft()
    {
        // With steps 0 and 1 of 4 done, this gives 2 and 3. With all 4 done it gives all of them,
        // so that the mission can be played again.
        List<int> all = [.. Enumerable.Range(0, submissions.Count)];
        List<int> left = all.FindAll(index => !metaData.IsDone(submissions[index].metaData));
        return left.Count > 0 ? left : all;
    }

    private void PrepareCraneArea()
    {
        // The filter is set before InitData so that it is in place when the area is prepared.
        if (metaData.missionType == KrMissionType.Tutorial && selectedMachine != KrMachine.MachineID.Undefined)
            craneArea.possibleMachineFilter = selectedMachine;
        craneArea.InitData(this);
    }

    /// <summary>Each frame.</summary>
    public void UpdateMission()
    {
        if (handleMissionEndRunning || state != KrMissionState.Active || !activeSubmission) return;
        if (!activeSubmission.IsOver)
        {
            activeSubmission.UpdateSubmission();
            return;
        }
        // A step that is over may still be running its own end routine; the next one waits until
        // that is through.
        if (startNextSubmissionRunning || activeSubmission.handleSubmissionEndRunning) return;
        startNextSubmissionRunning = true;
        StartRoutine(StartNextSubmission());
        KrSoundManager.PlayUISound(KrUISoundId.SUBMISSION_COMPLETE);
    }

    /// <summary>
    /// Counts up from currentSubmissionIndex, which is -1 before the first step. With 3 steps the
    /// calls reach 0, 1 and 2, and the call made at 2 ends the mission. A mission without steps
    /// ends at once, as -1 is already the last place.
    /// </summary>
    private IEnumerator StartNextSubmission()
    {
        if (currentSubmissionIndex == submissions.Count - 1)
        {
            handleMissionEndRunning = true; // from here on nobody can give it up
            yield return HandleMissionEnd(KrMissionOperation.FinishMission, isReturnToHomescreen: false);
        }
        else if (currentSubmissionIndex < submissions.Count - 1)
        {
            // The setter also exchanges activeSubmission, so the next step can be read only after
            // this.
            CurrentSubmissionIndex = currentSubmissionIndex + 1;
            KrSubmission next = activeSubmission!;
            if (selectedSubmissions.Contains(currentSubmissionIndex))
            {
                Log.Info($"[Mission]: Starting Submission {currentSubmissionIndex} ({next.UID})");
                KrEventLogger.AddEntry($"Start Next Submission {metaData.missionID} -> {next.UID}");
                next.StartSubmission(this, restart: false);
            }
            else
            {
                Log.Info($"[Mission]: Skip Submission {currentSubmissionIndex} ({next.UID}) - (not in selected submission indices).");
                // StartSubmission, which is handed the mission, is not called for a skipped step,
                // so the mission and the conditions are set here before Skip runs.
                next.Mission = this;
                next.GetAllChildConditions();
                yield return next.StartRoutine(next.Skip(null, isDebug: false));
                // Calls itself until a chosen step is found or the mission ends. If only step 2 is
                // chosen, 0 and 1 are skipped in nested calls before 2 starts.
                yield return StartNextSubmission(); // still behind the loading screen
            }
        }
        startNextSubmissionRunning = false;
    }

    /// <summary>
    /// Leaves the index as it is; UpdateMission moves on when it finds the step over.
    /// </summary>
    public void SkipCurrentSubmission()
    {
        if (!activeSubmission) Log.Error("The submission you are trying to skip is not set!");
        else
        {
            KrEventLogger.AddEntry($"Skip Current Submission {metaData.missionID} -> {activeSubmission.UID}");
            activeSubmission.SkipSubmission(null, isDebug: false);
        }
    }

    public void RestartCurrentSubmission()
    {
        if (!activeSubmission) Log.Error("The submission you are trying to restart is not set!");
        else
        {
            KrEventLogger.AddEntry($"Restart Current Submission {metaData.missionID} -> {activeSubmission.UID}");
            activeSubmission.RestartSubmission(null);
        }
    }

    /// <summary>
    /// Numbers the steps by their place in the list. Both StartMission and RestoreMission call it
    /// before they work with the steps.
    /// </summary>
    public void SetReferences()
    {
        for (int i = 0; i < submissions.Count; i++)
        {
            submissions[i].submissionIndex = i;
            submissions[i].SetReferences(this);
            submissions[i].RecallPay();
        }
    }

    /// <summary>
    /// Writes the state field directly, so MissionStateChanged does not fire. The index has to
    /// return to -1, because the next StartMission does not set it and counts up from there.
    /// </summary>
    public void ResetMission()
    {
        KrEventLogger.AddEntry("Reset Mission " + metaData.missionID);
        state = KrMissionState.Inactive;
        ProgressSum = 0;
        currentSubmissionIndex = -1;
        DestroyMissionCargo();
        foreach (KrSubmission submission in submissions) submission.ResetSubmission();
    }

    /// <summary>
    /// Does nothing when there is no cargo manager. Cargo is chosen by mission ID, so it goes for
    /// all steps together.
    /// </summary>
    public void DestroyMissionCargo()
    {
        if (KrCargoManager.Instance) KrCargoManager.Instance.DestroyAllMissionCargo(metaData.missionID);
    }
}
