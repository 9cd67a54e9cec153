using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;

namespace Kr;

// The player is asked at most three times how they like the game. That they were asked is kept on the device.
public partial class KrAdministration
{
    private const int MostRequests = 3;
    private const string CountKey = "rateMyAppReminderCount";
    private const string TimeKey = "lastRateReminderTime";
    private const string AnswerKey = "didRateApp";

    /// <summary>Seconds between two checks, and played seconds between two requests.</summary>
    public int rateReminderCheckInterval = 600;
    public int rateReminderDelayInterval = 7200;

    private KrUIReminderNotification? rateMyAppReminder;
    private int rateMyAppReminderCount;
    private float lastRateReminderTime;
    private bool didRateApp;

    /// <summary>Where ratings are given. Nobody is asked for one while there is no such page.</summary>
    private static string StorePage => ServiceSettings.Get("store", "page");

    public void RegisterRateNotification()
    {
        if (didRateApp || rateMyAppReminderCount >= MostRequests || StorePage.Length == 0) return;
        rateMyAppReminder ??= new(EvaluateRateReminder, ShowRateAppDialog, rateReminderCheckInterval, initialCheck: false, important: true);
        KrUINotificationManager reminders = KrUINotificationManager.Instance;
        if (!reminders.IsReminderRegistered(rateMyAppReminder)) reminders.AddReminder(rateMyAppReminder);
    }

    /// <summary>What the player has been asked before, in whichever company.</summary>
    private void ReadRateAnswers()
    {
        rateMyAppReminderCount = Preferences.GetInt(CountKey);
        lastRateReminderTime = Preferences.GetFloat(TimeKey);
        didRateApp = Preferences.GetInt(AnswerKey) == 1;
    }

    internal bool EvaluateRateReminder()
    {
        if (didRateApp || rateMyAppReminderCount >= MostRequests)
        {
            KrUINotificationManager.Instance.RemoveReminder(rateMyAppReminder!);
            return false;
        }
        if (!GameRunning || KrMissionManager.IsMissionActive) return false;
        KrProfile profile = KrProfileManager.ActiveProfile;
        return rateMyAppReminderCount == 0
            ? profile.PlayerUnlockedEVOStage > KrEVOStage.EVO1
            : profile.TotalPlayedTime > lastRateReminderTime + rateReminderDelayInterval;
    }

    internal void ShowRateAppDialog()
    {
        rateMyAppReminderCount++;
        Preferences.Set(CountKey, rateMyAppReminderCount);
        lastRateReminderTime = KrProfileManager.ActiveProfile.TotalPlayedTime;
        Preferences.Set(TimeKey, lastRateReminderTime);
        KrText question = rateMyAppReminderCount == MostRequests ? KrText.message_LastRateMyAppIOSText : KrText.message_RateMyAppIOSText;
        KrUIWindowController.ShowConfirmWindow(
            KrText.message_RateMyAppHeader, question, Rate, null, KrText.message_rateButton.Translate(),
            KrText.message_rateLaterButton.Translate());
    }

    private void Rate()
    {
        didRateApp = true;
        Preferences.Set(AnswerKey, 1);
        Desktop.Open(StorePage);
    }
}
