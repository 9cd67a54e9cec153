using Kr.Persistence;

namespace Kr;

public static partial class KrAnalytics
{
    private static IKrAnalytics Counter => KrProfileLinks.Analytics;

    public static void LogMissionStart(string missionId) => Counter.LogMissionStart(missionId);

    public static void LogMissionEnd(string missionId, CompletionStatus status, float missionTime) => Counter.LogMissionEnd(missionId, status, missionTime);

    /// <param name="submissionInternalID">Its place in the mission, with two digits.</param>
    public static void LogSubmissionStart(string missionId, string submissionInternalID, string submissionUID) =>
        Counter.LogSubmissionStart(missionId, submissionInternalID, submissionUID);

    public static void LogSubmissionEnd(
        string missionId, string submissionInternalID, string submissionUID, CompletionStatus completion, float reward, float submissionTime) =>
        Counter.LogSubmissionEnd(missionId, submissionInternalID, submissionUID, completion, reward, submissionTime);

    public static void LogSubmissionRestart(string missionId, string submissionInternalID, string submissionUID, float time) =>
        Counter.LogSubmissionRestart(missionId, submissionInternalID, submissionUID, time);

    public static void LogRoadRefurbished(float distanceInKM) => Counter.LogRoadRefurbished(distanceInKM);

    public static void LogUsedMaterials(float count) => Counter.LogUsedMaterials(count);
}
