using Kr.MachineSystem;
using Kr.Sound;

namespace Kr;

// Who is on which location.
public partial class KrLocationManager
{
    /// <summary>Metres. The player's machine is put back when it is higher or lower.</summary>
    public float fallDetectionYUp = 100, fallDetectionYDown = -50;

    /// <summary>Rivers, ponds and the sea. Machines that drive into them are fished out.</summary>
    public List<KrWaterBounds> waterResetBounds = [];

    private int locationCheckID;

    /// <summary>Where the player's machine is.</summary>
    private Vector3 activeMachinePosition;

    /// <summary>Looks each frame at the player's machine, what it tows, and one other machine in turn.</summary>
    private void OnUpdate()
    {
        CheckNextMachine();
        KrMachine? current = KrMachineManager.CurrentMachine;
        if (!current) return;
        activeMachinePosition = current.GetPosition();
        if (activeMachinePosition.Y > fallDetectionYUp || activeMachinePosition.Y < fallDetectionYDown)
        {
            Log.Warning("Fall detected, reseting machine...");
            current.ResetObject();
            KrSoundManager.PlayUISound(KrUISoundId.WILHELM);
            return;
        }
        CheckLocations(current.data);
        if (current.HasConnectedPassiveCoupling) CheckLocations(current.ConnectedPassiveMachine!.data);
        CheckStages();
        CheckWater(current);
        if (!KrAdministration.IsOnTestTrack) medals.Update();
    }

    private void CheckNextMachine()
    {
        KrMachine.MachineData[] all = KrMachineManager.Instance.AllMachineData;
        if (all.Length == 0) return;
        locationCheckID %= all.Length;
        KrMachine.MachineData next = all[locationCheckID++];
        CheckTutorialArea(next);
        if (next.CheckLocation && next.IsInstantiated) CheckLocations(next);
    }

    private void CheckWater(KrMachine machine)
    {
        var place = new Vector2(activeMachinePosition.X, activeMachinePosition.Z);
        foreach (KrWaterBounds water in waterResetBounds)
        {
            if (activeMachinePosition.Y > water.surface || !KrPositionManager.PolygonContainsPoint(water.bounds, place)) continue;
            machine.ResetObject();
            KrAchievementManager.IncreaseAchievement(KrAchievements.OnlyTavrelWalksOnWater, 1);
            return;
        }
    }

    /// <summary>Finds out on which locations a machine stands now.</summary>
    public void CheckLocations(KrMachine.MachineData machineData)
    {
        foreach (KrLocation location in staticLocations.Values) CheckLocation(location, machineData);
        foreach (KrLocation location in customLocations.Values) CheckLocation(location, machineData);
    }

    public void CheckLocations(KrCargoManager.CargoRef cargoRef)
    {
        foreach (KrLocation location in staticLocations.Values) CheckLocation(location, cargoRef);
        foreach (KrLocation location in customLocations.Values) CheckLocation(location, cargoRef);
    }

    /// <summary>Finds out which machines stand on a location now.</summary>
    public void CheckLocation(KrLocation location)
    {
        foreach (KrMachine.MachineData machine in KrMachineManager.Instance.ActiveMachineData) CheckLocation(location, machine);
    }

    /// <summary>
    /// The machine enters or leaves the location if it has moved so. Where a complete overlap is asked for, a machine that is
    /// partly inside stays what it was.
    /// </summary>
    public void CheckLocation(KrLocation location, KrMachine.MachineData machineData)
    {
        if (location.checkType.Has(KrLocation.CheckForTypes.Machines)) CheckOnLocation(location, machineData);
    }

    public void CheckLocation(KrLocation location, KrCargoManager.CargoRef cargoRef)
    {
        if (location.checkType.Has(KrLocation.CheckForTypes.CargoObjects)) CheckOnLocation(location, cargoRef);
    }

    /// <summary>The same also for a location that does not ask for machines.</summary>
    public void CheckOnLocation(KrLocation location, KrMachine.MachineData machineData)
    {
        KrMachine? machine = machineData.machineInstance;
        if (!machine) return;
        if (!KrUtil.InRadius(location.center, machine.GetPosition(), location.checkRadius)) Exit(location, machineData);
        else if (location.ContainsPolygon(machine.MachineBounds, FrameOfBounds(machine)))
        {
            if (location.PolygonOverlap(machine.MachineBounds, FrameOfBounds(machine))) Enter(location, machineData);
        }
        else if (machine.TransformChainIntersection(location.bounds)) Enter(location, machineData);
        else Exit(location, machineData);
    }

    private static Transform? FrameOfBounds(KrMachine machine) =>
        machine.machineTrigger ? machine.machineTrigger.Transform : machine.MainTransform;

    /// <summary>A piece is on the location when its middle is.</summary>
    public void CheckOnLocation(KrLocation location, KrCargoManager.CargoRef cargo)
    {
        Vector3 place = cargo.Position;
        if (KrUtil.InRadius(location.center, place, location.checkRadius) && location.ContainsPosition(place))
            location.EnterLocation(cargo);
        else location.ExitLocation(cargo);
    }

    private void Enter(KrLocation location, KrMachine.MachineData machineData)
    {
        // A machine that is only brought to a yard does not move the company there.
        if (location.type == KrLocationType.Homebase && machineData.machineID == KrMachineManager.CurrentMachineID)
            lastHomebase = location.uid;
        CurrentLocation = location;
        location.EnterLocation(machineData);
    }

    private void Exit(KrLocation location, KrMachine.MachineData machineData)
    {
        if (CurrentLocation == location) CurrentLocation = null;
        location.ExitLocation(machineData);
    }

    /// <summary>The place is on the site of a mission.</summary>
    public bool OnConstructionSite(Vector3 checkPos) =>
        customLocations.Values.Any(location => location.type == KrLocationType.MissionLocation && location.ContainsPosition(checkPos));

    [Unused] public static bool PolygonCheck(Vector3 pos, Vector3[] bounds) => KrMath.PointInPolygon(bounds, pos);
}
