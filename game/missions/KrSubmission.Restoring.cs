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
        data.restoreCargos = restoreCargos;
        return data;
    }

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
        foreach (KrMissionCondition condition in allConditions)
            if (submissionRestoreData.conditionRestoreData.TryGetValue(condition.UID, out KrMissionConditionRestoreData? saved))
                yield return StartRoutine(condition.RestoreCondition(saved));
        if (IsOver) LoadOptimizedMesh();
    }
}
