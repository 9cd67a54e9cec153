/*
 * Saves a mission and brings it back from a saved game. RestoreMission first takes over the plain
 * values, then finds the active step, restores the steps one after the other and only then sets
 * the mission Active and resumes that step. Steps are matched by UID rather than by place, so a
 * mission whose steps were added, moved or removed can still go on. What cannot be matched is
 * reported as a restore error and loading continues.
 */
using System.Collections;
using Kr.UI;

namespace Kr.Mission;

public partial class KrMission
{
    /// <summary>What the saved game had not done yet, while it is loaded.</summary>
    private HashSet<string> leftToDo = [];

    /// <summary>The mission as the saved game keeps it.</summary>
    public KrMissionPersistence GeneratePersistence() => new(true)
    {
        missionID = metaData.missionID,
        siteID = site ? site.siteID : "",
        activeSubmissionIndex = currentSubmissionIndex,
        activeSubmissionUID = activeSubmission ? activeSubmission.UID : "",
        machineActiveOnStart = machineActiveOnStart,
        lastTriggeredMachine = lastTriggeredMachine,
        selectedMachine = selectedMachine,
        gifts = Gifts,
        selectedSubmissionIds = selectedSubmissions.ConvertAll(index => submissions[index].UID),
        submissionRestoreData = submissions.ToDictionary(static submission => submission.UID,
            static submission => submission.GetRestoreData(null)),
        unfinishedActions = activeSubmission ? activeSubmission.GetUnfinishedActions() : [],
    };

    /// <summary>Goes on as the saved game has it, also when the mission has changed since.</summary>
    public IEnumerator RestoreMission(KrMissionPersistence data)
    {
        KrEventLogger.AddEntry($"RestoreMission {metaData.missionID} at SubmissionIndex {data.activeSubmissionIndex}");
        machineActiveOnStart = data.machineActiveOnStart;
        lastTriggeredMachine = data.lastTriggeredMachine;
        selectedMachine = data.selectedMachine;
        Gifts = data.gifts;
        Note($"Restoring Mission {metaData.missionID} on Site {data.siteID}");
        SetReferences();
        // Walks the steps of today's mission, so the places come out in playing order and a saved
        // UID that no longer exists drops out. Saved C, A in a mission A, B, C gives 0, 2.
        selectedSubmissions = [.. Enumerable.Range(0, submissions.Count)
            .SelectMany(index => data.selectedSubmissionIds.FindAll(id => id == submissions[index].UID).ConvertAll(_ => index))];
        // A mission that now has fewer steps than the saved place, such as 4 steps and a saved
        // index of 4, counts as finished. Nothing below runs then.
        if (data.activeSubmissionIndex >= submissions.Count)
        {
            KrMissionManager.Instance.hasEndedWhileRestored = true;
            yield return HandleMissionEnd(KrMissionOperation.FinishMission, isReturnToHomescreen: false);
            Note("Saved SubmissionIndex is to great: Finish Mission");
            yield break;
        }
        // Must come before the steps are restored: the setter fills activeSubmission, and
        // RestoreSubmission compares each index with this one.
        CurrentSubmissionIndex = FindActiveIndex(data);
        if (hasCraneArea)
        {
            // Reads selectedMachine, which therefore has to be restored above.
            PrepareCraneArea();
            craneArea.HandleSubmissionChange(currentSubmissionIndex, start: true);
        }
        // Filled before the first step is restored and emptied after the last, so IsLeftToDo
        // answers only during loading; afterwards it is false for every action.
        leftToDo = [.. data.unfinishedActions];
        for (int i = 0; i < submissions.Count; i++) yield return RestoreSubmission(i, data);
        leftToDo.Clear();
        progressFactorSum = selectedSubmissions.Sum(index => submissions[index].progressFactor);
        // UpdateMission passes over a mission that is not Active, so no step is updated by it
        // while others are still being restored.
        State = KrMissionState.Active;
        if (IsToBeSkipped(activeSubmission!)) yield return activeSubmission!.Skip(null, isDebug: false);
        else Resume(activeSubmission!);
        KrUIManager.UpdateMissionProgress(Progress, activeSubmission!.Progress);
    }

    internal bool IsLeftToDo(KrMissionAction action) => leftToDo.Contains(action.UID);

    /// <summary>
    /// Trusts the saved place only if the UID there agrees or none was saved. With a step inserted
    /// in front, a saved index 2 finds its UID at 3 and returns 3. If the UID is gone, the step now
    /// standing at the saved place becomes the active one.
    /// </summary>
    private int FindActiveIndex(KrMissionPersistence data)
    {
        if (submissions.Count != data.submissionRestoreData.Count) Note("Number of submissions changed. Try to restore anyway..");
        int index = Math.Max(0, data.activeSubmissionIndex); // saved before the first step had begun
        if (data.activeSubmissionUID.Length == 0 || submissions[index].UID == data.activeSubmissionUID) return index;
        int moved = submissions.FindIndex(submission => submission.UID == data.activeSubmissionUID);
        if (moved >= 0) return moved;
        Note("No matching SubmissionUID found (skip it)");
        KrAdministration.Instance.AddRestoreError("No matching Submission found (skipped it)");
        return index;
    }

    private IEnumerator RestoreSubmission(int index, KrMissionPersistence data)
    {
        // A step without saved data is skipped only if it lies before the active one, since play
        // has already passed it. The active step and later ones keep their state, so Resume can
        // still begin an active step that is Inactive.
        KrSubmission submission = submissions[index];
        if (data.submissionRestoreData.TryGetValue(submission.UID, out KrSubmissionRestoreData? saved))
            yield return submission.RestoreSubMission(data, saved);
        else if (index < currentSubmissionIndex)
        {
            KrAdministration.Instance.AddRestoreError($"Could not restore submission {index}. Skipping it!");
            yield return submission.Skip(null, isDebug: false);
        }
        else KrAdministration.Instance.AddRestoreError($"Could not restore submission {index}.");
    }

    /// <summary>
    /// He left while the parts were being skipped that had been done when he gave the mission up. Begun now, it would be done again for no
    /// pay.
    /// </summary>
    private bool IsToBeSkipped(KrSubmission part) =>
        part.State == KrSubmissionState.Inactive && selectedSubmissions.Count > 0 && !part.IsChosen;

    /// <summary>
    /// A step in any other state is left alone here; UpdateMission deals with it in the next frame.
    /// </summary>
    private static void Resume(KrSubmission submission)
    {
        if (submission.State == KrSubmissionState.Inactive || submission.HasStuckAtStart) submission.BeginAfterLoading();
        else if (submission.State == KrSubmissionState.Active)
        {
            submission.AddJumpPoints();
            submission.SetMusic();
        }
    }

    private static void Note(string line) => KrMissionManager.Instance.AddRestoreLogMessage(line);
}
