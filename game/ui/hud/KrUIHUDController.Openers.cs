using System.Collections;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;
using ItemData = Kr.UI.KrUIQuickSelection.ItemData;
using SelectionType = Kr.UI.KrUIQuickSelection.QuickSelectionType;

namespace Kr.UI;

// What the HUD's buttons open.
public partial class KrUIHUDController
{
    /// <summary>Message ids: a message is not queued again while one with its id is waiting.</summary>
    private const int NoJumpMessageID = -20, NoMissionMessageID = -78;

    /// <summary>What has been queued between these two tells the tasks for which the player has asked.</summary>
    private int ticketBeforeTasks, ticketAfterTasks;

    public void ShowMachineQuickSelection(List<KrMachine.MachineID>? ignoreIds = null)
    {
        if (!KrMachineManager.Instance) return;
        var items = new List<ItemData>();
        List<KrMachine.MachineData> needed = KrMachineNeed.OwnForNow();
        foreach (KrMachine.MachineData entry in KrMachineNeed.Sort(KrMachineManager.Instance.ActiveMachineData, needed))
        {
            if (!entry.ShowInQuickSelection || entry.machineInstance is not { } machine || !machine || machine.disabled) continue;
            if (ignoreIds is not null && ignoreIds.Contains(entry.machineID)) continue;
            items.Add(
                new ItemData(() => KrMachineManager.Instance.SwitchMachine(machine, skipExitCheck: false, skipLoadingscreen: false, null),
                    entry, needed.Contains(entry)));
        }
        KrUIWindowController.OpenQuickSelection(items, SelectionType.Machine);
    }

    /// <summary>The cranes that may be set up beside the mission's site; without any, the way to a dealer.</summary>
    public void ShowCraneQuickSelection(KrMachine.MachineID[] machineIds)
    {
        if (machineIds.Length == 0)
        {
            OfferTrader();
            return;
        }
        var items = new List<ItemData>();
        List<KrMachine.MachineData> needed = KrMachineNeed.OwnForPad();
        foreach (KrMachine.MachineData crane in KrMachineNeed.Sort(machineIds.Select(KrMachineManager.Instance.GetMachineData), needed))
            items.Add(new ItemData(() => SpawnCrane(crane.machineID), crane, needed.Contains(crane), StrengthOf(crane)));
        KrUIWindowController.OpenQuickSelection(items, SelectionType.Machine);
    }

    /// <summary>How heavy the pieces may be, and how high they come: the words in which missions ask for it.</summary>
    private static string StrengthOf(KrMachine.MachineData crane) => KrTextManager.GetTranslation(
        crane.GetRankForCategory(KrMachineCategory.Hook)) + ", " + KrText.map_Metres.Translate(crane.workingHeight);

    private static void SpawnCrane(KrMachine.MachineID id)
    {
        KrMission? mission = KrMissionManager.CurrentMission;
        if (mission) mission.craneArea?.SpawnCrane(id);
    }

    private static void OfferTrader()
    {
        if (KrLocationManager.Instance.staticLocations.Values.FirstOrDefault(static l =>
            l.type == KrLocationType.VehicleTrader) is not { } trader)
            return;
        KrUIWindowController.ShowConfirmWindow(KrText.NoCrane_Header, KrText.NoCrane_Text, () => KrUIManager.ShowLocationMenu(trader), null,
            KrText.VehicleDealer_Open.Translate(), KrText.cancel.Translate());
    }

    public void ShowCameraQuickSelection()
    {
        if (!KrCameraManager.Instance) return;
        var items = new List<ItemData>();
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(KrMachineState.Undefined))
            if (view.type != KrCameraType.VehicleHall)
                items.Add(new ItemData(() => KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true), view));
        KrUIWindowController.OpenQuickSelection(items, SelectionType.Camera);
    }

    private static void OpenMap() => KrUIManager.ShowMap(show: true, counterEnableHUD: true, playSound: true, fadeToBlack: true);

    public void ShowLocationQuickSelection()
    {
        if (KrMachineManager.CurrentMachine is not { } machine || !KrLocationManager.Instance) return;
        if (machine.MachineType == KrMachineType.Stationary)
        {
            const float Short = 3, Long = 8; // seconds to read it
            float seconds = TowerCraneWay.Find(machine.data) is null ? Short : Long;
            KrUIWindowController.ShowMessageWindow(TowerCraneWay.Explain(machine.data), seconds, NoJumpMessageID);
            return;
        }
        if (machine.data.machineExistence == KrMachineExistence.PermanentRent)
        {
            bool isCar = machine.data.machineClass == KrMachine.MachineClass.Civil;
            KrText reason = isCar ? KrText.hud_CarStays : KrText.notAvailableForForklift;
            KrUIWindowController.ShowMessageWindow(reason, 3, NoJumpMessageID);
            return;
        }
        var items = new List<ItemData>();
        foreach (KrLocation location in KrLocationManager.Instance.customLocations.Values)
            if (location.type == KrLocationType.MissionLocation && !location.IsHidden) items.Add(new ItemData(location));
        foreach (KrLocation location in KrLocationManager.Instance.staticLocations.Values)
            if (location.Discovered) items.Add(new ItemData(location));
        KrUIWindowController.OpenQuickSelection(items, SelectionType.Location);
    }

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
