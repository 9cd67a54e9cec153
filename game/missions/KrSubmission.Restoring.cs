/*
 * Writes a step's state, played time, cargo and conditions into a record for saved games, and
 * brings them back from it. Conditions are matched by UID in both directions, so one whose UID has
 * changed doesn't find its saved record.
 */
using System.Collections;

namespace Kr.Mission;

public partial class KrSubmission
{
    public KrSubmissionRestoreData GetRestoreData(KrSubmissionRestoreData? data)
    {
        data ??= new();
        data.uid = UID;
        data.state = state;
        data.playedTime = playedTime;
        data.conditionRestoreData = GetAllConditionStates();
        // The list itself goes into the record, not a copy of it.
        data.restoreCargos = restoreCargos;
        return data;
    }

    /// <summary>
    /// Two conditions with the same UID would make ToDictionary throw.
    /// </summary>
    public Dictionary<string, KrMissionConditionRestoreData> GetAllConditionStates() =>
        allConditions.ToDictionary(static condition => condition.UID, static condition => condition.GetRestoreData(null));

    internal List<string> GetUnfinishedActions() =>
        [.. allConditions.SelectMany(static condition => condition.GetUnfinishedActions()).Select(static action => action.UID)];

    /// <summary>Goes on as the saved game has it.</summary>
    public IEnumerator RestoreSubMission(KrMissionPersistence missionPersistence, KrSubmissionRestoreData submissionRestoreData)
    {
        KrEventLogger.AddEntry($"Restore Submission {submissionRestoreData.uid} with state {submissionRestoreData.state}");
        GetAllChildConditions();
        state = submissionRestoreData.state;
        RestoreTimeTracking(submissionRestoreData.playedTime);
        restoreCargos = submissionRestoreData.restoreCargos;
        Dictionary<string, KrMissionConditionRestoreData> records = submissionRestoreData.conditionRestoreData;
        // If one saved condition has left Inactive, the step was under way, and a condition
        // without a record gets PassOverIfLate; if all were Inactive, such a condition is left as
        // it is.
        bool hasBegun = records.Values.Any(static record => record.state != KrMissionConditionState.Inactive);
        foreach (KrMissionCondition condition in allConditions) // each after the one that starts it
            if (records.TryGetValue(condition.UID, out KrMissionConditionRestoreData? saved))
                yield return StartRoutine(condition.RestoreCondition(saved));
            else if (hasBegun) condition.PassOverIfLate();
        if (IsOver) LoadOptimizedMesh();
    }
}
