using System.Collections;
using Kr.MachineSystem;

namespace Kr;

/// <summary>Knows all locations and who stands on them, and finds places for machines.</summary>
public partial class KrLocationManager : KrManager<KrLocationManager>
{
    /// <summary>Locations to which moving a machine costs nothing.</summary>
    public string[] freeJumpLocation = [];

    /// <summary>The locations of the map. Content places them.</summary>
    public KrLocation[] initLocations = [];

    /// <summary>Those of the map, and those that the game makes while it runs.</summary>
    public readonly Dictionary<string, KrLocation> staticLocations = [], customLocations = [];

    /// <summary>Metres. The player's machine is put back when it is higher or lower.</summary>
    public float fallDetectionYUp = 100, fallDetectionYDown = -50;

    private string lastHomebase = "HomebaseEVO1";
    private int locationCheckID;

    /// <summary>The one that a machine has entered last.</summary>
    public KrLocation? CurrentLocation { get; private set; }

    public string LastHomebase => lastHomebase;

    public override IEnumerator Init()
    {
        foreach (KrLocation location in initLocations) RegisterLocation(location);
        foreach (KrLocationContextMenu menu in Object.GetAllInChildren<KrLocationContextMenu>())
            GetLocation(menu.locationUID)?.SetContextMenu(menu);
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        if (!KrEvents.GameStarted.IsSubscribed(OnGameStarted)) KrEvents.GameStarted += OnGameStarted;
        yield return null;
    }

    public override IEnumerator Stop()
    {
        KrEvents.GameStarted -= OnGameStarted;
        UnregisterFromUpdateEvent(OnUpdate);
        foreach (KrLocation location in initLocations) location.Reset();
        customLocations.Clear();
        CurrentLocation = null;
        yield return null;
    }

    /// <summary>A location whose id is taken already is not added. Machines that stand on the new one enter it.</summary>
    public static KrLocation? RegisterLocation(KrLocation location)
    {
        if (location.type == KrLocationType.Undefined)
        {
            Log.Error($"{location.uid} has an undefined LocationType");
            return null;
        }
        if (Instance.LocationsLike(location.type).TryAdd(location.uid, location)) location.Initialize();
        if (KrMachineManager.Instance)
            foreach (KrMachine.MachineData machine in KrMachineManager.Instance.ActiveMachineData) Instance.CheckLocations(machine);
        return location;
    }

    /// <summary>Those of the map stay.</summary>
    public static void UnregisterLocation(string uid)
    {
        if (Instance.customLocations.Remove(uid, out KrLocation? location))
            foreach (KrMachine.MachineData machine in KrMachineManager.Instance.AllMachineData) location.ExitLocation(machine);
        else if (Instance.staticLocations.ContainsKey(uid)) Log.Warning("Static locations can't be removed: " + uid);
    }

    private Dictionary<string, KrLocation> LocationsLike(KrLocationType type) =>
        type is KrLocationType.MissionLocation or KrLocationType.Custom
            or KrLocationType.SpeedTrap or KrLocationType.CraneArea or KrLocationType.CheckPoint ? customLocations : staticLocations;

    public KrLocation? GetLocation(string locationUID) =>
        staticLocations.GetValueOrDefault(locationUID) ?? customLocations.GetValueOrDefault(locationUID);

    public KrLocation? GetLocation(KrLocationType type, KrEVOStage evoStage) =>
        staticLocations.Values.Concat(customLocations.Values).FirstOrDefault(location => location.Equals(type, evoStage));

    public bool LocationExists(string locationId) => GetLocation(locationId) is not null;

    public KrLocationContextMenu? GetLocationContextMenu(string locationID) => GetLocation(locationID)?.ContextMenu;

    /// <summary>The first homebase belongs to whatever is no stage of its own.</summary>
    public static string GetHomebaseID(KrEVOStage stage) => stage switch
    {
        KrEVOStage.EVO2 => "HomebaseEVO2",
        KrEVOStage.EVO3 => "HomebaseEVO3",
        _ => "HomebaseEVO1",
    };

    private void OnGameStarted(KrGameStartedArgs args)
    {
        if (args.gameStarted) RegisterForUpdateEvent(OnUpdate);
        else UnregisterFromUpdateEvent(OnUpdate);
    }

    /// <summary>Looks each frame at the player's machine, what it tows, and one other machine in turn.</summary>
    private void OnUpdate()
    {
        CheckNextMachine();
        if (KrMachineManager.CurrentMachine is not { } current || !current) return;
        float height = current.GetPosition().Y;
        if (height > fallDetectionYUp || height < fallDetectionYDown)
        {
            Log.Warning("Fall detected, reseting machine...");
            current.ResetObject();
            return;
        }
        CheckLocations(current.data);
        if (current.HasConnectedPassiveCoupling) CheckLocations(current.ConnectedPassiveMachine!.data);
    }

    private void CheckNextMachine()
    {
        KrMachine.MachineData[] all = KrMachineManager.Instance.AllMachineData;
        if (all.Length == 0) return;
        locationCheckID %= all.Length;
        KrMachine.MachineData next = all[locationCheckID++];
        if (next.CheckLocation && next.IsInstantiated) CheckLocations(next);
    }

    /// <summary>Finds out on which locations a machine stands now.</summary>
    public void CheckLocations(KrMachine.MachineData machineData)
    {
        foreach (KrLocation location in staticLocations.Values) CheckLocation(location, machineData);
        foreach (KrLocation location in customLocations.Values) CheckLocation(location, machineData);
    }

    /// <summary>
    /// The machine enters or leaves the location if it has moved so. Where a complete overlap is asked for, a machine that is
    /// partly inside stays what it was.
    /// </summary>
    public void CheckLocation(KrLocation location, KrMachine.MachineData machineData)
    {
        KrMachine? machine = machineData.machineInstance;
        if (!machine || !location.checkType.Has(KrLocation.CheckForTypes.Machines)) return;
        if (!KrUtil.InRadius(location.center, machine.GetPosition(), location.checkRadius)) Exit(location, machineData);
        else if (location.ContainsPolygon(machine.MachineBounds,
            machine.machineTrigger ? machine.machineTrigger.Transform : machine.MainTransform))
        {
            if (location.PolygonOverlap(machine.MachineBounds, machine.MainTransform)) Enter(location, machineData);
        }
        else if (machine.TransformChainIntersection(location.bounds)) Enter(location, machineData);
        else Exit(location, machineData);
    }

    private void Enter(KrLocation location, KrMachine.MachineData machineData)
    {
        if (location.type == KrLocationType.Homebase) lastHomebase = location.uid;
        CurrentLocation = location;
        location.EnterLocation(machineData);
    }

    private void Exit(KrLocation location, KrMachine.MachineData machineData)
    {
        if (CurrentLocation == location) CurrentLocation = null;
        location.ExitLocation(machineData);
    }
}
