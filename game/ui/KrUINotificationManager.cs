/*
 * Shows reminders from a list while a game runs, and announces new machines when a level or stage
 * brings them. SetInitialValues subscribes to the game events, and Stop and OnDestroy unsubscribe.
 * OnGameStarted starts two routines: InitialChecks goes through the list once, and UpdateTimer
 * calls OnTick about once a second. OnTick does nothing until initialChecksDone is set, either by
 * InitialChecks or by reaching level 1. After that a tick shows at most one reminder, which starts
 * a rest counted by delayTimer.
 */
using System.Collections;
using Kr.Localization;
using Kr.Mission;
using static Kr.KrGameSettings;

namespace Kr.UI;

/// <summary>Reminds the player now and then of something worth doing, one thing at a time and never while a mission is played.</summary>
public class KrUINotificationManager : KrManager<KrUINotificationManager>
{
    private const float SecondsPerTick = 1;

    /// <summary>Ticks of rest after each reminder.</summary>
    public int messageDelay = 30;

    /// <summary>The first come first.</summary>
    private readonly List<KrUIReminderNotification> reminders = [];

    private Routine? updateRoutine;
    private Routine? initialChecks;
    /// <summary>
    /// Counts ticks since the last ResetTimers. It stands still before initialChecksDone, in
    /// cinematics and in missions, so intervals are measured in ticks and not by the clock.
    /// </summary>
    private int timer;
    /// <summary>
    /// Ticks of rest that are left. It only falls while updateDelayTimer is set, and reminders are
    /// looked at when it is 0.
    /// </summary>
    private int delayTimer;
    private bool updateDelayTimer;
    private bool initialChecksDone;

    private const float NewMachinesDuration = 4;

    /// <summary>Real seconds: the window that celebrates the level comes first.</summary>
    private const float NewMachinesDelay = 15;

    public override IEnumerator Init()
    {
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        ResetTimers();
        KrEvents.GameStarted += OnGameStarted;
        KrEvents.LevelUp += OnLevelUp;
        KrEvents.EvoStageUnlocked += OnEvoStageUnlocked;
        yield return null;
    }

    public override IEnumerator Stop()
    {
        StopTicking();
        StopListening();
        ResetTimers();
        reminders.Clear();
        yield return null;
    }

    /// <summary>
    /// Stop may have unsubscribed already; removing a handler that is no longer there does nothing.
    /// </summary>
    protected override void OnDestroy() => StopListening();

    /// <summary>With the option Never no reminder is taken. Important ones that were taken before stay.</summary>
    public void AddReminder(KrUIReminderNotification reminder)
    {
        if (ReminderNotificationShowings != KrRepetitionSettings.Never) reminders.Add(reminder);
    }

    public void RemoveReminder(KrUIReminderNotification reminder)
    {
        reminders.Remove(reminder);
        Log.Info("Reminder was removed!");
    }

    internal int ReminderCount => reminders.Count;

    public bool IsReminderRegistered(KrUIReminderNotification reminder) => reminders.Contains(reminder);

    public void MoveToEnd(int index)
    {
        KrUIReminderNotification reminder = reminders[index];
        reminders.RemoveAt(index);
        reminders.Add(reminder);
    }

    /// <summary>Keeps the important ones.</summary>
    public void ClearReminders() => reminders.RemoveAll(static reminder => !reminder.Important);

    public void ResetTimers()
    {
        updateDelayTimer = false;
        initialChecksDone = false;
        timer = 0;
        delayTimer = 0;
    }

    private void OnGameStarted(KrGameStartedArgs args)
    {
        // Comes before the check, so that the end of a game stops the ticks, and a second start
        // doesn't leave two timers running.
        StopTicking();
        if (!args.gameStarted) return;
        // Must come before the routines start, because it clears the flag that InitialChecks sets.
        ResetTimers();
        if (ReminderNotificationShowings == KrRepetitionSettings.Never) ClearReminders();
        // During the start tutorial the flag stays unset, and reminders wait until OnLevelUp sees
        // level 1.
        if (!KrMissionManager.isStartTutorialActive) initialChecks = StartRoutine(InitialChecks());
        updateRoutine = StartRoutine(UpdateTimer());
    }

    private void StopTicking()
    {
        updateRoutine?.Stop();
        initialChecks?.Stop();
        updateRoutine = null;
        initialChecks = null;
    }

    private void StopListening()
    {
        KrEvents.GameStarted -= OnGameStarted;
        KrEvents.LevelUp -= OnLevelUp;
        KrEvents.EvoStageUnlocked -= OnEvoStageUnlocked;
    }

    private IEnumerator InitialChecks()
    {
        // Goes through a copy, as the list may change during the waits. The wait follows a
        // reminder whether it was shown or not: four reminders with a delay of 30 take 120
        // seconds.
        foreach (KrUIReminderNotification reminder in reminders.ToArray())
        {
            if (reminder.HasInitalCheck && reminder.Evaluate()) reminder.Execute();
            yield return Wait.Seconds(messageDelay);
        }
        initialChecksDone = true;
    }

    private IEnumerator UpdateTimer()
    {
        // The condition is tested after the wait, so the routine gets through its first second
        // even if GameStarted is not true yet.
        do
        {
            yield return Wait.Seconds(SecondsPerTick);
            if (!KrAdministration.CinematicActive && !KrMissionManager.IsMissionActive) OnTick();
        }
        while (KrAdministration.GameStarted);
    }

    internal void OnTick()
    {
        if (!initialChecksDone) return;
        timer++;
        // With a delay of 30, a reminder shown at tick 50 leaves 1 at tick 79 and 0 at tick 80,
        // where the next one can come. One with an interval of 60 misses tick 60 and waits for
        // 120.
        if (updateDelayTimer) delayTimer--;
        if (delayTimer == 0) ShowNextReminder();
        if (delayTimer >= 1) return;
        // Reached when nothing was shown. Without clearing the flag the next tick would count to
        // -1, and the test for 0 would fail from then on.
        delayTimer = 0;
        updateDelayTimer = false;
    }

    private void ShowNextReminder()
    {
        // A reminder can take itself off the list while it is checked.
        foreach (KrUIReminderNotification reminder in reminders.ToArray())
        {
            // IsDue comes first, so conditions are only evaluated for reminders whose tick has
            // come.
            if (!IsDue(reminder) || !reminder.Evaluate()) continue;
            reminder.Execute();
            bool isShownOnce = ReminderNotificationShowings == KrRepetitionSettings.JustOnce && !reminder.Important;
            // Looked up after Execute, since the reminder may have left the list by then; -1 means
            // there is nothing to move. Going to the end lets the others have their turn first.
            int place = reminders.IndexOf(reminder);
            if (isShownOnce) reminders.Remove(reminder);
            else if (place >= 0) MoveToEnd(place);
            delayTimer = messageDelay;
            updateDelayTimer = true;
            return;
        }
    }

    /// <summary>An interval of 0 is never due, and -1 always.</summary>
    private bool IsDue(KrUIReminderNotification reminder) =>
        reminder.Interval != 0 && timer % reminder.Interval == 0 && !IsUnwanted(reminder);

    /// <summary>The player has chosen in the middle of the game to get no more.</summary>
    private static bool IsUnwanted(KrUIReminderNotification reminder) =>
        ReminderNotificationShowings == KrRepetitionSettings.Never && !reminder.Important;

    // Some levels and every new stage bring new machines.

    private void OnLevelUp(KrPlayerLevelUpArgs args)
    {
        if (!KrAdministration.GameStarted) return;
        if (args.newPlayerLevel == 1) initialChecksDone = true; // the first tutorial is over
        if (args.newPlayerLevel is 5 or 10 or 15) AnnounceMachines();
    }

    private void OnEvoStageUnlocked(KrEvoStageUnlockedArgs args)
    {
        // The first stage is where a game begins and brings no news.
        if (!KrAdministration.GameStarted || args.unlockedEvoStage <= KrEVOStage.EVO1) return;
        AnnounceMachines();
        if (args.unlockedEvoStage == KrEVOStage.EVO2 && !KrAdministration.ClosedBeta) KrAdministration.Instance.RegisterRateNotification();
    }

    private static void AnnounceMachines() =>
        KrUIWindowController.ShowMessageWindow(KrText.newMachinesAreAvailable, NewMachinesDuration, delay: NewMachinesDelay);
}
