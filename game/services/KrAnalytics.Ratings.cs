namespace Kr;

// How players like the game, and what they share of it.
public static partial class KrAnalytics
{
    /// <param name="rating">From 0 to 5.</param>
    public static void LogMissionRating(string missionId, float rating, CompletionStatus status)
    {
        string how = status switch
        {
            CompletionStatus.Complete => "Complete",
            CompletionStatus.SkipComplete => "SkipComplete",
            _ => "Cancel",
        };
        Tell(rating, "Rating", "Mission", how, missionId);
    }

    /// <param name="rating">From 0 to 5.</param>
    public static void LogGameRating(float rating) => Tell(rating, "Rating", "Game");

    public static void LogScreenshotTaken() => Tell(null, "Social", "ScreenshotTaken");

    public static void LogScreenshotShared() => Tell(null, "Social", "ScreenshotShared");
}
