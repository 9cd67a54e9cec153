using Kr.MachineSystem;

namespace Kr;

/// <summary>
/// A named area of the map: its outline, the places where machines and cargo are put down in it, and what is on it now. Those of the map
/// are discovered once for each company; others are made while the game runs, such as the site of a mission.
/// </summary>
public partial class KrLocation
{
    /// <summary>Of which objects the location knows whether they are on it.</summary>
    [Flags]
    public enum CheckForTypes { None = 0, Machines = 1, CargoObjects = 2, Everything = 3 }

    private const float DepthBelowCenter = 0.4f;
    private const int FewestCorners = 3;

    public KrLocationType type = KrLocationType.Undefined;
    public CheckForTypes checkType = CheckForTypes.Everything;
    public bool checkForHeight;

    /// <summary>Metres above the centre.</summary>
    public float checkHeight = 10;

    /// <summary>A machine must be inside with all its corners to count.</summary>
    public bool checkForCompleteOverlap;

    /// <summary>The part of the country that it belongs to, and another one whose map shows it too.</summary>
    public KrEVOStage evoStage = KrEVOStage.None, additionalEvoStage = KrEVOStage.None;
    public string uid = "";
    public Vector3 center;

    /// <summary>Metres. Nothing farther from the centre is looked at more closely.</summary>
    public float checkRadius = 15;

    /// <summary>The outline; heights do not count.</summary>
    public Vector3[] bounds = [];

    /// <summary>A machine's outline in the world, while it is compared with this one.</summary>
    private Vector3[] cachedPolygon = new Vector3[4];

    public List<KrMachine.MachineData> Machines { get; private set; } = [];

    public bool Discovered { get; private set; }

    /// <summary>Shows the location when it is found. It may have none.</summary>
    public KrCameraBehaviour? CameraBehaviour { get; set; }

    /// <summary>The menu that the player opens on it. It may have none.</summary>
    public KrLocationContextMenu? ContextMenu { get; private set; }

    /// <summary>The player is told of it. Areas that the game makes while it runs stay unmentioned.</summary>
    public bool DisplayNotification => !IsCustom(type) && type != KrLocationType.Undefined;

    /// <summary>Such locations are made while the game runs, and are not saved.</summary>
    internal static bool IsCustom(KrLocationType type) => type is KrLocationType.MissionLocation or KrLocationType.Custom
        or KrLocationType.SpeedTrap or KrLocationType.CraneArea or KrLocationType.CheckPoint;

    public void Initialize()
    {
        if (bounds.Length < FewestCorners) Log.Error($"Location: {uid} has an insufficient bound count");
        if (uid.Length == 0) Log.Error("No UID set for a Location");
        if (CameraBehaviour) CameraBehaviour.discoveryLocaKey = IntroText;
    }

    public void SetContextMenu(KrLocationContextMenu cMenu) => ContextMenu = cMenu;

    /// <summary>Shows the whole place in a strong colour, if it has a menu.</summary>
    public void HighlightLocation(VisualFx.KrHighlightControl.HighlightColor color)
    {
        if (ContextMenu) ContextMenu.HighlightLocation(color);
    }

    /// <summary>A stage of none fits any.</summary>
    public bool Equals(KrLocationType type, KrEVOStage evo) => this.type == type && (evo == KrEVOStage.None || evoStage == evo);

    public bool Contains(KrMachine.MachineData machineData) => Machines.Contains(machineData);

    public bool ContainsPosition(Vector3 pos) => KrMath.PointInPolygon(bounds, pos)
        && (!checkForHeight || pos.Y >= center.Y - DepthBelowCenter && pos.Y <= center.Y + checkHeight);

    /// <summary>The outline of a machine touches the location. Its corners are in the frame of the parent, if there is one.</summary>
    public bool ContainsPolygon(Vector3[] poly, Transform? parent)
    {
        if (cachedPolygon.Length != poly.Length) cachedPolygon = new Vector3[poly.Length];
        for (int i = 0; i < poly.Length; i++) cachedPolygon[i] = ToWorld(poly[i], parent);
        return KrMath.PolygonIntersection(cachedPolygon, bounds) || bounds.Length > 0 && KrMath.PointInPolygon(cachedPolygon, bounds[0]);
    }

    /// <summary>True also when the location asks for no complete overlap.</summary>
    public bool PolygonOverlap(Vector3[] poly, Transform? parent)
    {
        if (!checkForCompleteOverlap) return true;
        foreach (Vector3 corner in poly)
            if (!ContainsPosition(ToWorld(corner, parent))) return false;
        return true;
    }

    /// <summary>The way from one place to another leads into the location or across it.</summary>
    [Unused] public bool LineIntersection(Vector3 basePos, Vector3 targetPos) => KrMath.LinePolyIntersection(basePos, targetPos, bounds);

    private static Vector3 ToWorld(Vector3 corner, Transform? parent) => parent is null ? corner : parent.ToWorldPoint(corner);
}
