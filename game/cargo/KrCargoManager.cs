using System.Collections;

namespace Kr;

/// <summary>Keeps the book of all cargo: every piece in the world, and how many of each kind are in the warehouse.</summary>
public partial class KrCargoManager : KrManager<KrCargoManager>
{
    public const string CARGOID_DRILLHEAD = "ZE28_RotaryDrillingPipe_3m_DrillHead";
    public const string CARGOID_DRILLPIPE = "ZE28_RotaryDrillingPipe_3m";
    public const string CARGOID_COMBINED_DRILLPIPE = "ZE28_RotaryCombinedDrillingPipe_6m";

    /// <summary>One cell of the grid in which cargo is loaded, in metres.</summary>
    public static readonly Vector3 cargoGridDimension = new(1.2f, 1.2f, 1.3f);

    /// <summary>Pieces nearer than this are rigid bodies; those beyond the outer range leave the scene. Heights do not count.</summary>
    public float innerRange = 100;
    public float outerRange = 250;

    /// <summary>Tonnes that each cell of a piece adds while it hangs on a hook.</summary>
    public float massMultiplier = 0.03f;

    private Dictionary<string, CargoRef> cargoObjects = [];
    private SceneObject? cargoParent;

    /// <summary>All pieces in the world by their uids.</summary>
    public Dictionary<string, CargoRef> CargoObjects => cargoObjects;

    /// <summary>All pieces in the scene that nobody carries hang here.</summary>
    public Transform CargoParent
    {
        get
        {
            if (!cargoParent) cargoParent = new SceneObject("_CargoParent");
            return cargoParent.Transform;
        }
    }

    public override IEnumerator Init()
    {
        yield return null;
    }

    public CargoRef? GetCargoByUID(string uid) => cargoObjects.GetValueOrDefault(uid);

    public string GenerateCargoUID()
    {
        string uid;
        do uid = Guid.NewGuid().ToString();
        while (cargoObjects.ContainsKey(uid));
        return uid;
    }

    /// <summary>Brings a new piece into the world and returns its uid. A piece that is known already only gets new data.</summary>
    public string InstantiateCargoObject(string id, Vector3 pos, Quaternion rot, string cargoUID = "", string missionActionUID = "",
        string missionID = "", float fillState = 0) => "";

    /// <summary>Takes a piece out of the world and out of the book.</summary>
    public void DestroyCargoObject(string uid) { }

    public void DestroyAllMissionCargo(string missionID) { }
}
