namespace Kr;

// Questions about the catalogue and about the pieces in the world.
public partial class KrCargoManager
{
    /// <summary>The box that a kind of cargo needs.</summary>
    public struct CargoColliderData(Vector3 center, Vector3 size)
    {
        public Vector3 center = center;
        public Vector3 size = size;
    }

    /// <summary>The catalogue.</summary>
    public KrCargoObject.CargoData[] cargoData = [];

    private readonly Dictionary<string, KrCargoObject.CargoData> entriesById = [];
    private KrCargoObject.CargoData[]? indexedData;

    public KrCargoObject.CargoData[] CargoData => cargoData;

    [Unused] public void SetCargoData(KrCargoObject.CargoData[] data) => cargoData = data;

    /// <summary>The catalogue's entry, or null and a log line.</summary>
    public KrCargoObject.CargoData? GetCargoData(string cargoID)
    {
        KrCargoObject.CargoData? entry = FindEntry(cargoID);
        if (entry is null) Log.Info("NO Cargo Found with: " + cargoID);
        return entry;
    }

    private KrCargoObject.CargoData? FindEntry(string cargoID)
    {
        if (!ReferenceEquals(indexedData, cargoData)) IndexCatalogue();
        return entriesById.GetValueOrDefault(cargoID);
    }

    /// <summary>The first entry of an id counts.</summary>
    private void IndexCatalogue()
    {
        entriesById.Clear();
        foreach (KrCargoObject.CargoData entry in cargoData) entriesById.TryAdd(entry.id, entry);
        indexedData = cargoData;
    }

    private KrCargoObject.CargoData? FindOrWarn(string cargoID)
    {
        KrCargoObject.CargoData? entry = FindEntry(cargoID);
        if (entry is null) Log.Warning($"No Cargo with ID {cargoID} is registered...");
        return entry;
    }

    public CargoColliderData GetCargoColliderData(string id) =>
        FindOrWarn(id) is { } entry ? new CargoColliderData(entry.colliderCenter, entry.colliderSize) : default;

    [Unused] public Vector3 GetCargoColliderSize(string id) => FindOrWarn(id)?.colliderSize ?? Vector3.One;

    public List<CargoRef> GetCargosById(string cargoID, bool excludeMissionObjects) =>
        [.. cargoObjects.Values.Where(piece => piece.data.cargoID == cargoID && !(excludeMissionObjects && piece.data.isMissionObject))];

    /// <summary>Those that nobody holds.</summary>
    public List<CargoRef> GetFreeCargos(string cargoID) =>
        [.. cargoObjects.Values.Where(piece => piece.data.cargoID == cargoID && piece.IsFree)];

    /// <summary>The uids of the pieces that one step of a mission has brought.</summary>
    public List<string> GetMissionCargos(string missionActionUID, string missionID) =>
        [.. GetAllMissionCargos(missionID).Where(piece => piece.data.missionStructureUID == missionActionUID)
            .Select(static piece => piece.data.cargoUID)];

    public List<CargoRef> GetAllMissionCargos(string missionID) =>
        [.. cargoObjects.Values.Where(piece => piece.data.isMissionObject && piece.data.missionID == missionID)];

    /// <summary>The nearest one that stands in the scene and can be taken, or null.</summary>
    /// <param name="isMeant">Leaves out others; nothing for all.</param>
    public CargoRef? NearestCargoToPosition(Vector3 checkTarget, Func<CargoRef, bool>? isMeant = null)
    {
        CargoRef? nearest = null;
        float least = float.MaxValue;
        foreach (CargoRef piece in cargoObjects.Values)
        {
            if (!IsWithinReach(piece) || isMeant?.Invoke(piece) == false) continue;
            float distance = Vector3.DistanceSquared(piece.Position, checkTarget);
            if (distance >= least) continue;
            least = distance;
            nearest = piece;
        }
        return nearest;
    }

    public CargoRef[] GetCargosInRange(Vector3 center, float range) =>
        [.. cargoObjects.Values.Where(piece => IsWithinReach(piece) && Vector3.Distance(piece.Position, center) <= range)];

    /// <summary>The piece stands in the scene, and not as a mere backdrop.</summary>
    private static bool IsWithinReach(CargoRef piece) =>
        piece.obj && piece.obj.initState is KrCargoObject.CargoState.IsDynamic or KrCargoObject.CargoState.IsForceStatic;
}
