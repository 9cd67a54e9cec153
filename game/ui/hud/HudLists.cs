using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using ItemData = Kr.UI.KrUIQuickSelection.ItemData;
using SelectionType = Kr.UI.KrUIQuickSelection.QuickSelectionType;

namespace Kr.UI;

/// <summary>What stands in the lists that the HUD's buttons open: machines, views and places.</summary>
internal static class HudLists
{
    /// <summary>The message is not queued again while it is waiting.</summary>
    private const int NoJumpMessageID = -20;

    /// <param name="ignoreIds">Machines that are left out.</param>
    public static void ShowMachines(List<KrMachine.MachineID>? ignoreIds)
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
    public static void ShowCranes(KrMachine.MachineID[] machineIds)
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

    public static void ShowViews()
    {
        if (!KrCameraManager.Instance) return;
        var items = new List<ItemData>();
        foreach (KrCameraTarget view in KrCameraManager.GetCameraTargets(KrMachineState.Undefined))
            if (view.type != KrCameraType.VehicleHall)
                items.Add(new ItemData(() => KrCameraManager.SetCameraTarget(view, clearCurrentSelected: true), view));
        KrUIWindowController.OpenQuickSelection(items, SelectionType.Camera);
    }

    public static void ShowPlaces()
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
}
