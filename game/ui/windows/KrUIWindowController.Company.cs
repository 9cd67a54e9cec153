/*
 * Queues the windows for levels, accomplishments, mission ratings and screenshots. The methods are
 * static and hold no controller, so each passes Queue a selector that names the window, together
 * with the data for it. The rating window also gets its callbacks here: accepting logs the rating,
 * and cancelling leads to OfferReport.
 */
using Kr.Localization;
using Kr.Mission;

namespace Kr.UI;

// What the company has reached.
public partial class KrUIWindowController
{
    public KrUILevelUpWindow levelUpWindow = null!;
    public KrUIParagonLevelUpWindow paragonLevelUpWindow = null!;
    public KrUIAccomplishmentWindow accomplishmentWindow = null!;
    public KrUIMissionEndingWindow missionEndingWindow = null!;
    public KrUIRatingWindow ratingWindow = null!;
    public KrUIShareWindow shareWindow = null!;

    /// <summary>Paragon levels come after the last level.</summary>
    public static void ShowLevelUpWindow(int playerLevel, bool paragonLevelUp)
    {
        // The two windows take different data types, and each new is typed by the window that its
        // selector returns.
        if (paragonLevelUp) Queue(static windows => windows.paragonLevelUpWindow, new(playerLevel));
        else Queue(static windows => windows.levelUpWindow, new(playerLevel));
    }

    public static void ShowAccomplishmentWindow(KrLocation location) =>
        Queue(static windows => windows.accomplishmentWindow, new(location));

    /// <param name="unlockedLevel">The first is 1.</param>
    public static void ShowAccomplishmentWindow(KrAchievement achievement, int unlockedLevel) =>
        Queue(static windows => windows.accomplishmentWindow, new(achievement, unlockedLevel));

    /// <summary>Lets testers say how they liked a mission.</summary>
    public static void ShowMissionRatingWindow(KrMission missionToHandle, KrAnalytics.CompletionStatus state)
    {
        // Read once, so that the callback, which runs only when the player answers, holds on to
        // the ID and not to the whole mission.
        string mission = missionToHandle.metaData.missionID;
        Queue(static windows => windows.ratingWindow, new()
        {
            header = mission,
            bodyHeader = KrText.Beta_MissionRatingWindow_BodyHeader.Translate(),
            bodyFooter = KrText.Beta_MissionRatingWindow_BodyFooter.Translate(),
            textAccept = KrText.Beta_MissionRatingWindow_Accept.Translate(),
            textCancel = KrText.Beta_MissionRatingWindow_Cancel.Translate(),
            actionAccept = rating => KrAnalytics.LogMissionRating(mission, rating, state),
            actionCancel = OfferReport,
        });
    }

    /// <summary>Whoever gives no stars may have something to report.</summary>
    private static void OfferReport()
    {
        KrUIHUDController hud = KrUIManager.Instance.hudController;
        // The call toggles, so it is made only while the report isn't showing; otherwise it would
        // close a report that the player has already begun. A window that doesn't exist yet counts
        // as not showing.
        if (!hud.betaReportWindow || !hud.betaReportWindow.IsActive) hud.ToggleBetaReport();
    }

    /// <summary>Lets the player describe a picture and keep it.</summary>
    public static void ShowShareWindow(Texture screenshot) => Queue(static windows => windows.shareWindow, new(screenshot));
}
