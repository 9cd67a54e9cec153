using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;

namespace Kr.UI;

/// <summary>Where bought and stored cargo can go: onto a truck that stands here, or to the site of the running mission.</summary>
internal static class CargoPlaces
{
    /// <summary>The cargo area of the machine in which the player sits, or of another one that stands on the location.</summary>
    public static KrCargoAreaMobile? FindTruck(string locationUID)
    {
        KrMachine? free = TrucksAt(locationUID).FirstOrDefault(CanLoad);
        return free ? AreaOf(free) : null;
    }

    /// <summary>Why there is no truck to load: the one that stands there carries soil, or there is none at all.</summary>
    /// <param name="none">What is said when there is none.</param>
    public static string TruckObstacle(string locationUID, KrText none) =>
        (TrucksAt(locationUID).Any() ? KrText.machineHasBulkCargoLoaded : none).Translate();

    private static IEnumerable<KrMachine> TrucksAt(string locationUID) => KrMachineManager.Instance.ActiveMachineData
        .Where(machine => machine.machineInstance && machine.IsOnLocation(locationUID) && AreaOf(machine.machineInstance))
        .OrderByDescending(static machine => machine == KrMachineManager.CurrentMachineData)
        .Select(static machine => machine.machineInstance!);

    private static KrCargoAreaMobile? AreaOf(KrMachine machine) => machine.Object.GetInChildren<KrCargoAreaMobile>();

    /// <summary>A bed that carries soil now has no room for cargo.</summary>
    private static bool CanLoad(KrMachine machine)
    {
        KrSwitcherComponent? bed = machine.Object.GetInChildren<KrSwitcherComponent>();
        return !bed || bed.IsCargoState || bed.CanAutoLoad();
    }

    /// <summary>How many pieces a truck still takes. Elsewhere there is room for all.</summary>
    public static int RoomOn(KrCargoAreaMobile? truck, KrCargoObject.CargoData cargo) =>
        truck ? truck!.CountRoomFor(cargo.dimensions) : int.MaxValue;

    /// <summary>Straps are taken off while something is loaded.</summary>
    public static T Loading<T>(KrCargoAreaMobile area, Func<T> load)
    {
        bool wasFixated = area.CargosFixated;
        if (wasFixated) area.FixateCargosToggle();
        try { return load(); }
        finally { if (wasFixated) area.FixateCargosToggle(); }
    }

    public static KrLocation? MissionSite =>
        KrMissionManager.IsMissionActive && KrMissionManager.CurrentMission!.site ? KrMissionManager.CurrentMission.location : null;

    /// <summary>Why nothing can be delivered to a site now; null when it can.</summary>
    public static CargoObstacle? SiteObstacle() => MissionSite is null ? KrText.cargo_noSite.Translate() : SkillObstacle();

    /// <summary>Nobody brings cargo to a mission before the player has learned to have it brought.</summary>
    public static CargoObstacle? SkillObstacle() =>
        KrSkillSystem.SkillProperties.IsCargoSiteDeliveryEnabled ? null : CargoObstacle.ToLearn(KrText.Skill_Transport_03_Titel);

    /// <summary>Tells the player when only some of the pieces, or none, have found room.</summary>
    public static void TellRoom(int done, int wanted)
    {
        if (done == 0) KrUIWindowController.ShowMessageWindow(KrText.cargo_noRoom, 3);
        else if (done < wanted) KrUIWindowController.ShowMessageWindow(KrText.cargo_someRoom.Translate(done, wanted), 3);
    }
}
