/*
 * Ages the company's machines at a steady beat while a game runs, and reminds the player of idle
 * ones. OnGameStarted starts and stops the loop in UpdateStatsTimer. The end of an eco cycle is
 * passed on to the catalogue's entries, and RegisterNotification hands the idle check to the
 * notification manager.
 */
using System.Collections;
using Kr.Localization;
using Kr.Persistence;
using Kr.UI;

namespace Kr.MachineSystem;

// Machines age while the game runs, and the player is reminded of those that stand about.
public partial class KrMachineManager
{
    private const float LongIdleTime = 1200;

    /// <summary>Seconds between two updates of the wear.</summary>
    public float machineUpdateInterval = 10;

    private Routine? statistics;
    private KrUIReminderNotification? idleTimeReminder;

    private void OnGameStarted(KrGameStartedArgs args)
    {
        // An old loop is stopped first, since two at once would age the machines twice as fast.
        StopStatistics();
        if (args.gameStarted) statistics = StartRoutine(UpdateStatsTimer());
    }

    private void StopStatistics()
    {
        statistics?.Stop();
        statistics = null;
    }

    private IEnumerator UpdateStatsTimer()
    {
        while (true)
        {
            // The wait comes first, so machines age by time that has passed: 10 seconds waited, 10
            // handed on.
            yield return Wait.Seconds(machineUpdateInterval);
            foreach (KrMachine.MachineData machine in AllMachineData)
                if (machine.IsInCompany) machine.UpdateStats(machineUpdateInterval);
        }
    }

    private void OnEcoCycleEnded(KrEventArgs args)
    {
        // Unlike the wear, this reaches machines outside the company too.
        foreach (KrMachine.MachineData machine in AllMachineData) machine.OnEcoCycleEnd();
    }

    /// <summary>Lets the player be reminded of machines that nobody uses.</summary>
    public void RegisterNotification()
    {
        // One object is kept, so a repeated call finds it registered and adds no second reminder.
        idleTimeReminder ??= new KrUIReminderNotification(
            EvaluateIdleTimeReminder, ShowIdleTimeReminder, interval: 300, initialCheck: false, important: false);
        if (!KrUINotificationManager.Instance.IsReminderRegistered(idleTimeReminder))
            KrUINotificationManager.Instance.AddReminder(idleTimeReminder);
    }

    /// <summary>
    /// An idle time of exactly 1200 is not enough, and a machine with unlock level 0 does not
    /// count.
    /// </summary>
    private bool EvaluateIdleTimeReminder() =>
        ActiveMachineData.Exists(static machine => machine.IdleTime > LongIdleTime && machine.unlockLevel > 0);

    private static void ShowIdleTimeReminder() => KrUIWindowController.ShowConfirmWindow(
        KrText.IdleTimeReminder_Header, KrText.IdleTimeReminder_Description,
        static () => KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Default, KrUIScreen.ScreenType.Motorpool), null,
        KrText.IdleTimeReminder_Button.Translate(), KrText.LaterButton.Translate());
}
