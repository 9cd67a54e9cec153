using Kr.MachineSystem;
using Kr.Persistence;

namespace Kr;

/// <summary>A named area of the map: its outline, the places where machines are put down in it, and the machines on it now.</summary>
public partial class KrLocation
{
    /// <summary>Of which objects the location knows whether they are on it.</summary>
    [Flags]
    public enum CheckForTypes { None = 0, Machines = 1, CargoObjects = 2, Everything = 3 }

    public KrLocationType type = KrLocationType.Undefined;
    public CheckForTypes checkType = CheckForTypes.Everything;
    public bool checkForHeight;

    /// <summary>Metres above the centre.</summary>
    public float checkHeight = 10;

    /// <summary>A machine must be inside with all its corners to count.</summary>
    public bool checkForCompleteOverlap;
    public KrEVOStage evoStage = KrEVOStage.None, additionalEvoStage = KrEVOStage.None;
    public string uid = "";
    public Vector3 center;

    /// <summary>Metres. Nothing farther from the centre is looked at more closely.</summary>
    public float checkRadius = 15;

    /// <summary>The outline; heights do not count.</summary>
    public Vector3[] bounds = [];

    /// <summary>Where the rear end of a machine is put down.</summary>
    public List<KrPoint> jumpPoints = [];

    private const float DepthBelowCenter = 0.4f;

    private Vector3[] cachedPolygon = new Vector3[4];

    public List<KrMachine.MachineData> Machines { get; private set; } = [];

    public bool Discovered { get; private set; }

    public KrLocationContextMenu? ContextMenu { get; private set; }

    /// <summary>The player is told of it. Areas that the game makes while it runs stay unmentioned.</summary>
    public bool DisplayNotification => type is not (KrLocationType.MissionLocation or KrLocationType.Custom or KrLocationType.SpeedTrap
        or KrLocationType.CraneArea or KrLocationType.CheckPoint or KrLocationType.Undefined);

    public void Initialize()
    {
        if (bounds.Length < 3) Log.Error($"Location: {uid} has an insufficient bound count");
        if (uid.Length == 0) Log.Error("No UID set for a Location");
    }

    public void SetContextMenu(KrLocationContextMenu cMenu) => ContextMenu = cMenu;

    /// <summary>As a new company finds it: only the first trader is known.</summary>
    public void Reset()
    {
        Discovered = type == KrLocationType.VehicleTrader && evoStage == KrEVOStage.EVO1;
        Machines = [];
    }

    /// <summary>Nothing happens while the road to its stage is closed.</summary>
    public void Discover(bool showNotification)
    {
        if (Discovered || evoStage > KrProfileManager.ActiveProfile.PlayerUnlockedEvoStageBarriers) return;
        if (DisplayNotification && showNotification)
            KrEvents.LocationDiscovered.Fire(KrLocationManager.Instance, new KrLocationDiscoveredArgs(uid));
        Discovered = true;
    }

    public bool Equals(KrLocationType type, KrEVOStage evo) => this.type == type && (evo == KrEVOStage.None || evoStage == evo);

    public bool Contains(KrMachine.MachineData machineData) => Machines.Contains(machineData);

    public bool ContainsPosition(Vector3 pos) => KrMath.PointInPolygon(bounds, pos)
        && (!checkForHeight || pos.Y >= center.Y - DepthBelowCenter && pos.Y <= center.Y + checkHeight);

    /// <summary>The outline of a machine touches the location. Its corners are in the frame of the parent, if there is one.</summary>
    public bool ContainsPolygon(Vector3[] poly, Transform? parent)
    {
        if (cachedPolygon.Length != poly.Length) cachedPolygon = new Vector3[poly.Length];
        for (int i = 0; i < poly.Length; i++) cachedPolygon[i] = parent?.ToWorldPoint(poly[i]) ?? poly[i];
        return KrMath.PolygonIntersection(cachedPolygon, bounds) || bounds.Length > 0 && KrMath.PointInPolygon(cachedPolygon, bounds[0]);
    }

    /// <summary>True also when the location asks for no complete overlap.</summary>
    public bool PolygonOverlap(Vector3[] poly, Transform? parent)
    {
        if (!checkForCompleteOverlap) return true;
        foreach (Vector3 corner in poly)
            if (!ContainsPosition(parent?.ToWorldPoint(corner) ?? corner)) return false;
        return true;
    }

    public void EnterLocation(KrMachine.MachineData machineData)
    {
        if (!machineData.IsInstantiated || machineData.IsOnLocation(uid)) return;
        Discover(true);
        Machines.AddIfNotContained(machineData);
        machineData.AddToLocation(uid);
        KrEvents.MachineLocationToggle.Fire(KrLocationManager.Instance, new KrMachineLocationToggleArgs(machineData, this, true));
    }

    public void ExitLocation(KrMachine.MachineData machineData)
    {
        if (!machineData.IsOnLocation(uid) || !Machines.Remove(machineData)) return;
        machineData.RemoveFromLocation(uid);
        KrEvents.MachineLocationToggle.Fire(KrLocationManager.Instance, new KrMachineLocationToggleArgs(machineData, this, false));
    }
}
