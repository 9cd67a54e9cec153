using Kr.Localization;

namespace Kr.UI;

// Some levels and every new stage bring new machines.
public partial class KrUINotificationManager
{
    private const float NewMachinesDuration = 4;

    /// <summary>Real seconds: the window that celebrates the level comes first.</summary>
    private const float NewMachinesDelay = 15;

    private void OnLevelUp(KrPlayerLevelUpArgs args)
    {
        if (!KrAdministration.GameStarted) return;
        if (args.newPlayerLevel == 1) initialChecksDone = true; // the first tutorial is over
        if (args.newPlayerLevel is 5 or 10 or 15) AnnounceMachines();
    }

    private void OnEvoStageUnlocked(KrEvoStageUnlockedArgs args)
    {
        if (!KrAdministration.GameStarted || args.unlockedEvoStage <= KrEVOStage.EVO1) return;
        AnnounceMachines();
        if (args.unlockedEvoStage == KrEVOStage.EVO2 && !KrAdministration.ClosedBeta) KrAdministration.Instance.RegisterRateNotification();
    }

    private static void AnnounceMachines() =>
        KrUIWindowController.ShowMessageWindow(KrText.newMachinesAreAvailable, NewMachinesDuration, delay: NewMachinesDelay);
}
