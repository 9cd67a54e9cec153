/*
 * Reminds the player with a message window when a home-base extension can be built.
 * RegisterNotification hands over one shared notification, which ties the check in
 * HomebaseExtensionEval to the message in NotificationCallback.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr.Persistence;

public static partial class KrProfileManager
{
    private const int REMINDER_INTERVAL = 900, REMINDER_LEVEL = 2, REMINDER_MONEY = 150000;

    private static readonly KrUIReminderNotification notificationReminder =
        new(HomebaseExtensionEval, NotificationCallback, REMINDER_INTERVAL, initialCheck: false, important: false);

    /// <summary>Lets the player be reminded of home-base extensions that can be built.</summary>
    public static void RegisterNotification()
    {
        // Calling this again adds no second reminder, as the same static instance is looked up.
        if (!KrUINotificationManager.Instance.IsReminderRegistered(notificationReminder))
            KrUINotificationManager.Instance.AddReminder(notificationReminder);
    }

    internal static bool HomebaseExtensionEval()
    {
        KrProfile profile = ActiveProfile;
        // Quiet only while both are low: level 2 with 149999 ends here, but level 3 without money
        // or level 1 with 150000 goes on.
        if (profile.PlayerLevel <= REMINDER_LEVEL && profile.PlayerMoney < REMINDER_MONEY) return false;
        foreach (KrHomebaseExtension extension in profile.Data.AllHomeBaseExtensions)
        {
            if (extension.Location > profile.PlayerUnlockedEVOStage) continue;
            extension.InitUIElements();
            if (!extension.IsBuilt() && !extension.IsLocked()) return true;
        }
        return false;
    }

    private static void NotificationCallback() =>
        KrUIWindowController.ShowMessageWindow(KrText.AvailableExtension_Description.Translate(), 3);
}
