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

    public KrCargoObject.CargoData[] CargoData => cargoData;

    public void SetCargoData(KrCargoObject.CargoData[] data) => cargoData = data;

    /// <summary>The catalogue's entry, or null and a log line.</summary>
    public KrCargoObject.CargoData? GetCargoData(string cargoID)
    {
        foreach (KrCargoObject.CargoData entry in cargoData) if (entry.id == cargoID) return entry;
        Log.Info("NO Cargo Found with: " + cargoID);
        return null;
    }

    public CargoColliderData GetCargoColliderData(string id) => default;

    public Vector3 GetCargoColliderSize(string id) => Vector3.One;

    public List<CargoRef> GetCargosById(string cargoID, bool excludeMissionObjects) => [];

    /// <summary>Those that nobody holds.</summary>
    public List<CargoRef> GetFreeCargos(string cargoID) => [];

    /// <summary>The uids of the pieces that one step of a mission has brought.</summary>
    public List<string> GetMissionCargos(string missionActionUID, string missionID) => [];

    public List<CargoRef> GetAllMissionCargos(string missionID) => [];

    /// <summary>The nearest one that stands in the scene and can be taken, or null.</summary>
    public CargoRef? NearestCargoToPosition(Vector3 checkTarget) => null;

    public CargoRef[] GetCargosInRange(Vector3 center, float range) => [];

    /// <summary>A piece has room in this place.</summary>
    public bool IsPointFree(string cargoID, Vector3 pos, Quaternion rot) => true;

    /// <summary>No other cargo stands in a box.</summary>
    public bool IsAreaCargoFree(Vector3 center, Vector3 size) => true;

    /// <summary>A piece that is only scenery.</summary>
    public SceneObject? GetStaticObject(string cargoID) => null;

    public SceneObject? GetStaticObject(KrCargoObject target, bool destroyOriginal) => null;

    /// <summary>Turns a piece into mere scenery.</summary>
    public void SetStaticObject(KrCargoObject? cargo, KrCargoObject.CargoData? data) { }
}
