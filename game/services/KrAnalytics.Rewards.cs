/*
 * Reports mission rewards, ratings, the chosen avatar picture and screenshots. Money goes out as a
 * resource event and a design event, experience as a design event only. Rewards of 0 or less and
 * missing ratings are dropped here, before Tell is reached.
 */
namespace Kr;

// What missions pay, and how players like them.
public static partial class KrAnalytics
{
    public const string EVENT_CATEGORY_RATING = "Rating", EVENT_CATEGORY_PROFILE = "Profile", EVENT_CATEGORY_SOCIAL = "Social";

    public static void LogMissionReward(string missionId, float reward)
    {
        if (reward <= 0) return;
        TellGain(EVENT_CURRENCY_MONEY, reward, EVENT_ITEMTYPE_REWARD, missionId);
        Tell(reward, "Reward", "Money", "Mission", missionId);
    }

    public static void LogMissionRewardXP(string missionId, float reward)
    {
        if (reward > 0) Tell(reward, "Reward", "XP", "Mission", missionId);
    }

    /// <param name="rating">From 0 to 5; less when there is none.</param>
    public static void LogMissionRating(string missionId, float rating, CompletionStatus status)
    {
        // A rating of 0 is a real one and passes. The limit lies just below it, so a tiny rounding
        // error under 0 does not count as no rating, while -1 does.
        if (rating <= -0.01f) return;
        // Fail and Skip are told together as "Cancel".
        string how = status switch
        {
            CompletionStatus.Complete => "Complete",
            CompletionStatus.SkipComplete => "SkipComplete",
            _ => "Cancel",
        };
        Tell(rating, EVENT_CATEGORY_RATING, "Mission", how, missionId);
    }

    /// <param name="avatar">The character and the number of its colour, as in "Character03_04".</param>
    public static void LogAvatarPictureSelection(string avatar) => Tell(null, EVENT_CATEGORY_PROFILE, "AvatarPicture", avatar);

    public static void LogScreenshotTaken() => Tell(null, EVENT_CATEGORY_SOCIAL, "ScreenshotTaken");

    public static void LogScreenshotShared() => Tell(null, EVENT_CATEGORY_SOCIAL, "ScreenshotShared");
}
