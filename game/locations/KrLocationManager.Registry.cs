using Kr.MachineSystem;

namespace Kr;

// All locations by their id.
public partial class KrLocationManager
{
    private const float TilesPerMetre = 1 / 25f;

    /// <summary>
    /// What stands on the new location enters it. Where the id is taken already, the location that has it stays, and is returned.
    /// </summary>
    public static KrLocation? RegisterLocation(KrLocation location)
    {
        if (location.type == KrLocationType.Undefined)
        {
            Log.Error($"{location.uid} has an undefined LocationType");
            return null;
        }
        Dictionary<string, KrLocation> known = Instance.LocationsLike(location.type);
        if (known.TryAdd(location.uid, location)) location.Initialize();
        if (KrMachineManager.Instance)
            foreach (KrMachine.MachineData machine in KrMachineManager.Instance.ActiveMachineData) Instance.CheckLocations(machine);
        // What lies there already never comes in.
        if (KrCargoManager.Instance)
            foreach (KrCargoManager.CargoRef cargo in KrCargoManager.Instance.CargoObjects.Values)
                Instance.CheckLocation(known[location.uid], cargo);
        return known[location.uid];
    }

    /// <summary>Registers a location whose centre is the middle of its outline.</summary>
    public static KrLocation? RegisterLocation(string uid, KrLocationType type, Vector3[] bounds, List<KrPoint>? jumpPoints,
        KrLocation.CheckForTypes checkType, bool checkForHeight, float checkHeight, bool enterOnCompleteOverlap) =>
        RegisterLocation(uid, type, MiddleOf(bounds), bounds, jumpPoints, checkType, checkForHeight, checkHeight, enterOnCompleteOverlap);

    public static KrLocation? RegisterLocation(string uid, KrLocationType type, Vector3 center, Vector3[] bounds, List<KrPoint>? jumpPoints,
        KrLocation.CheckForTypes checkType, bool checkForHeight, float checkHeight, bool enterOnCompleteOverlap) =>
        RegisterLocation(new KrLocation
        {
            uid = uid,
            type = type,
            checkType = checkType,
            center = center,
            bounds = bounds,
            evoStage = Instance.GetStageOfPoint(center),
            checkForCompleteOverlap = enterOnCompleteOverlap,
            jumpPoints = jumpPoints ?? [],
            checkRadius = GetRadius(bounds, center, 4),
            checkForHeight = checkForHeight,
            checkHeight = checkHeight,
        });

    /// <summary>Registers an oblong along the world's axes. Its sides are given in tiles of 25 m.</summary>
    public static KrLocation? RegisterLocation(string uid, KrLocationType type, Vector3 center, int xWidth, int zWidth,
        List<KrPoint>? jumpPoints, KrLocation.CheckForTypes checkType, bool checkForHeight, float checkHeight, bool enterOnCompleteOverlap)
    {
        float a = xWidth / TilesPerMetre / 2;
        float b = zWidth / TilesPerMetre / 2;
        Vector3[] bounds = [center + new Vector3(a, 0, b), center + new Vector3(a, 0, -b), center + new Vector3(-a, 0, -b),
            center + new Vector3(-a, 0, b)];
        return RegisterLocation(uid, type, center, bounds, jumpPoints, checkType, checkForHeight, checkHeight, enterOnCompleteOverlap);
    }

    /// <summary>Whatever is on the location leaves it. Those of the map stay.</summary>
    public static void UnregisterLocation(string uid)
    {
        if (uid.Length == 0) return;
        if (Instance.customLocations.Remove(uid, out KrLocation? location))
        {
            foreach (KrMachine.MachineData machine in KrMachineManager.Instance.AllMachineData) location.ExitLocation(machine);
            foreach (KrCargoManager.CargoRef cargo in location.Cargos.ToArray()) location.ExitLocation(cargo);
            if (Instance.CurrentLocation == location) Instance.CurrentLocation = null;
            if (UI.KrUIManager.Instance)
                UI.KrUIManager.CloseNavigationIndicator(location, showMessage: false); // nobody can arrive there any more
        }
        else if (Instance.staticLocations.ContainsKey(uid)) Log.Warning("Static locations can't be removed: " + uid);
    }

    private Dictionary<string, KrLocation> LocationsLike(KrLocationType type) =>
        KrLocation.IsCustom(type) ? customLocations : staticLocations;

    public KrLocation? GetLocation(string locationUID) =>
        staticLocations.GetValueOrDefault(locationUID) ?? customLocations.GetValueOrDefault(locationUID);

    public bool GetLocation(string locationUID, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out KrLocation? location)
    {
        location = GetLocation(locationUID);
        return location is not null;
    }

    /// <summary>The first of a type, in a stage or in any.</summary>
    public KrLocation? GetLocation(KrLocationType type, KrEVOStage evoStage) =>
        staticLocations.Values.Concat(customLocations.Values).FirstOrDefault(location => location.Equals(type, evoStage));

    /// <summary>The nearest of a type that the player has been to. Null when there is none.</summary>
    public KrLocation? FindKnown(KrLocationType type) => staticLocations.Values
        .Where(location => location.type == type && location.Discovered)
        .MinBy(location => KrUtil.Distance2d(location.center, activeMachinePosition));

    /// <summary>The first homebase belongs to whatever is no stage of its own.</summary>
    public static string GetHomebaseID(KrEVOStage stage) => IdIn(stage, FirstHomebase, "HomebaseEVO2", "HomebaseEVO3");

    public static string GetMerchantID(KrEVOStage stage) =>
        IdIn(stage, "BuildingMerchantEVO1", "BuildingMerchantEVO2", "BuildingMerchantEVO3");

    private static string IdIn(KrEVOStage stage, string first, string second, string third) => stage switch
    {
        KrEVOStage.EVO2 => second,
        KrEVOStage.EVO3 => third,
        _ => first,
    };

    /// <summary>The larger side of the box around the centre and all corners, times a factor.</summary>
    public static float GetRadius(Vector3[] bounds, Vector3 center, float multiplicator)
    {
        KrMath.PolygonExtents([center, .. bounds], out Vector3 min, out Vector3 max);
        return MathF.Max(max.X - min.X, max.Z - min.Z) * multiplicator;
    }

    private static Vector3 MiddleOf(Vector3[] bounds)
    {
        if (bounds.Length == 0) return default;
        // A metre round the first corner counts too, so that a location made of one point has a size.
        Vector3 min = bounds[0] - new Vector3(0.5f);
        Vector3 max = bounds[0] + new Vector3(0.5f);
        foreach (Vector3 corner in bounds)
        {
            min = Vector3.Min(min, corner);
            max = Vector3.Max(max, corner);
        }
        return (min + max) / 2;
    }
}
