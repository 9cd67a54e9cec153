/*
 * Reports the start and end of missions and their steps, and some work done in them. Most
 * happenings go out twice with the last two parts of the id swapped: once with the mission or step
 * before the result, once with the result before it. That allows grouping by either. Steps take
 * their pair of events from TellSubmission, and a reward for a step adds two more.
 */
namespace Kr;

// How missions go. Times are seconds.
public static partial class KrAnalytics
{
    public const string EVENT_CATEGORY_MISSION = "Mission", EVENT_CATEGORY_SUBMISSION = "Submission",
        EVENT_CATEGORY_MARKETING = "Marketing";

    public static void LogMissionStart(string missionId)
    {
        // A start has no duration yet, so the value is 0.
        Tell(0, EVENT_CATEGORY_MISSION, "ALL", missionId, "start");
        Tell(0, EVENT_CATEGORY_MISSION, "Progress", "start", missionId);
    }

    public static void LogMissionEnd(string missionId, CompletionStatus status, float missionTime)
    {
        // Fail and Skip both become "Cancel", while Complete and SkipComplete keep their names.
        // Steps differ: there a Skip stays "Skip".
        string result = status is CompletionStatus.Complete or CompletionStatus.SkipComplete ? status.ToString() : "Cancel";
        Tell(missionTime, EVENT_CATEGORY_MISSION, "ALL", missionId, result);
        Tell(missionTime, EVENT_CATEGORY_MISSION, "Progress", result, missionId);
    }

    /// <param name="submissionInternalID">Its place in the mission, with two digits.</param>
    public static void LogSubmissionStart(string missionId, string submissionInternalID, string submissionUID) =>
        TellSubmission(missionId, submissionInternalID + "_" + submissionUID, "Start", 0);

    public static void LogSubmissionRestart(string missionId, string submissionInternalID, string submissionUID, float time) =>
        TellSubmission(missionId, submissionInternalID + "_" + submissionUID, "Restart", time);

    public static void LogSubmissionEnd(
        string missionId, string submissionInternalID, string submissionUID, CompletionStatus completion, float reward,
        float submissionTime)
    {
        // Place and id are joined as in the start and restart events, so "03" and "dig" give
        // "03_dig" and the events of one step match.
        string id = submissionInternalID + "_" + submissionUID;
        // Only Fail is renamed to "Cancel"; the other results go out under their enum names.
        TellSubmission(missionId, id, completion == CompletionStatus.Fail ? "Cancel" : completion.ToString(), submissionTime);
        // Without a reward the step's end has been told already, and the two reward events are
        // left out.
        if (reward <= 0) return;
        Tell(reward, EVENT_ITEMTYPE_REWARD, EVENT_CATEGORY_SUBMISSION, missionId, id);
        TellGain(EVENT_CURRENCY_MONEY, reward, EVENT_ITEMTYPE_REWARD, id);
    }

    public static void LogRoadRefurbished(float distanceInKM) =>
        Tell(distanceInKM, EVENT_CATEGORY_MARKETING, "Mission", "RoadsRefurbished");

    public static void LogUsedMaterials(float count) => Tell(count, EVENT_CATEGORY_MARKETING, "Mission", "MaterialUsed");

    [Unused]
    public static void LogBulkCargoUsed(string cargoType, float amount) =>
        Tell(amount, EVENT_CATEGORY_MARKETING, "Mission", "BulkUsed", cargoType);

    /// <summary>
    /// Sends five parts, as many as an id may have, so another detail must be joined to an existing
    /// part, as the step's place and id are.
    /// </summary>
    private static void TellSubmission(string missionId, string submission, string happening, float time)
    {
        Tell(time, EVENT_CATEGORY_SUBMISSION, missionId, "All", submission, happening);
        Tell(time, EVENT_CATEGORY_SUBMISSION, missionId, "Progress", happening, submission);
    }
}
