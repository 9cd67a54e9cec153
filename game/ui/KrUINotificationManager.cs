using System.Collections;

namespace Kr.UI;

/// <summary>Holds what the player can be reminded of. Nothing is shown yet.</summary>
public partial class KrUINotificationManager : KrManager<KrUINotificationManager>
{
    private readonly List<KrUIReminderNotification> reminders = [];

    public override IEnumerator Init()
    {
        yield return null;
    }

    public override IEnumerator Stop()
    {
        reminders.Clear();
        yield return null;
    }

    public void AddReminder(KrUIReminderNotification reminder)
    {
        if (KrGameSettings.ReminderNotificationShowings != KrGameSettings.KrRepetitionSettings.Never) reminders.Add(reminder);
    }

    public void RemoveReminder(KrUIReminderNotification reminder)
    {
        reminders.Remove(reminder);
        Log.Info("Reminder was removed!");
    }

    public bool IsReminderRegistered(KrUIReminderNotification reminder) => reminders.Contains(reminder);
}
