using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

// What the HUD's buttons open.
public partial class KrUIHUDController
{
    /// <summary>The message is not queued again while it is waiting.</summary>
    private const int NoMissionMessageID = -78;

    /// <summary>What has been queued between these two tells the tasks for which the player has asked.</summary>
    private int ticketBeforeTasks, ticketAfterTasks;

    public void ShowMachineQuickSelection(List<KrMachine.MachineID>? ignoreIds = null) => HudLists.ShowMachines(ignoreIds);

    /// <inheritdoc cref="HudLists.ShowCranes"/>
    public void ShowCraneQuickSelection(KrMachine.MachineID[] machineIds) => HudLists.ShowCranes(machineIds);

    public void ShowCameraQuickSelection() => HudLists.ShowViews();

    public void ShowLocationQuickSelection() => HudLists.ShowPlaces();

    private static void OpenMap() => KrUIManager.ShowMap(show: true, counterEnableHUD: true, playSound: true, fadeToBlack: true);

    /// <summary>Tells what is to be done now, or what would begin next.</summary>
    public void ShowMissionDescription()
    {
        if (KrMissionManager.IsMissionActive) TellTasks();
        else if (KrMissionManager.NextMission is { } next) KrUIManager.ShowMissionDetailsScreen(next);
        else if (KrAdministration.IsConsole)
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Default, KrUIScreen.ScreenType.MissionSelection);
        else TellWayToMissions();
    }

    private void TellTasks()
    {
        ticketBeforeTasks = KrUIWindowController.Instance.DrawTicket();
        KrMissionManager.ShowCurrentObjective();
        ticketAfterTasks = KrUIWindowController.Instance.DrawTicket();
    }

    /// <summary>Tells a player without a mission how to choose one.</summary>
    public static void TellWayToMissions()
    {
        string text = (EventSystem.Device == UsedDevice.Gamepad ? KrText.noActiveMission : KrText.noMissionHold).Translate();
        float time = KrUIMessageWindow.KrUIMessageWindowData.TimeToRead(text);
        KrUIWindowController.ShowMessageWindow(text, time, NoMissionMessageID);
    }

    public void ShowMissionScreen() => KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything,
        KrMissionManager.IsMissionActive ? KrUIScreen.ScreenType.MissionProgress : KrUIScreen.ScreenType.MissionSelection);

    /// <summary>Takes a picture of the world, without the HUD, and asks whether to keep it.</summary>
    public IEnumerator ShareScreenshot()
    {
        FadeHUD(visible: false, instant: true);
        KrUIWindowController.ShowWatermark(show: true);
        yield return Wait.EndOfFrame;
        Texture? picture = Display.Capture();
        KrUIWindowController.ShowWatermark(show: false);
        FadeHUD(visible: true, instant: true);
        if (picture is null) yield break;
        KrUIWindowController.ShowShareWindow(picture);
        KrAnalytics.LogScreenshotTaken();
    }

    public void OnLongPressProfileButton()
    {
        if (!KrMissionManager.isStartTutorialActive)
            KrUIManager.OpenCompanyMenu(KrUIMenu.MenuParams.Everything, KrUIScreen.ScreenType.ProfileSelection);
    }
}
