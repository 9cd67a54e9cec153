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
        MakeIndicators();
        yield return null;
    }

    public override IEnumerator SetInitialValues()
    {
        cargoObjects = [];
        storedCargoObjects = [];
        isFirstUpdate = true;
        ResetIndicators();
        RegisterForUpdateEvent(OnUpdate);
        RegisterForLateUpdateEvent(OnLateUpdate);
        yield return null;
    }

    public override IEnumerator Stop()
    {
        foreach (CargoRef piece in cargoObjects.Values.ToArray()) TakeOut(piece);
        cargoObjects = [];
        TintHookIndicator();
        yield return null;
    }

    private void OnUpdate()
    {
        UpdateCargoRange();
        UpdateCargoHelper();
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
    /// <param name="missionActionUID">The step of a mission to which the piece belongs from now on, if any.</param>
    public string InstantiateCargoObject(string id, Vector3 pos, Quaternion rot, string cargoUID = "", string missionActionUID = "",
        string missionID = "", float fillState = 0)
    {
        CargoRef? known = cargoUID.Length > 0 ? GetCargoByUID(cargoUID) : null;
        KrCargoPersistence record = known?.data ?? new KrCargoPersistence
        {
            cargoID = id,
            cargoUID = cargoUID.Length > 0 ? cargoUID : GenerateCargoUID(),
            currentFillState = fillState,
        };
        record.currentPosition = pos;
        record.currentRotation = rot == default ? Quaternion.Identity : rot;
        if (missionActionUID.Length > 0)
        {
            record.isMissionObject = true;
            record.missionStructureUID = missionActionUID;
            record.missionID = missionID;
        }
        if (known is not null) return cargoUID;

        var piece = new CargoRef(record);
        cargoObjects.Add(record.cargoUID, piece);
        CheckLocations(piece);
        if (target is not null && DistanceTo(piece) < outerRange * outerRange) BringIntoScene(piece);
        return record.cargoUID;
    }

    /// <summary>Takes a piece out of the world and out of the book. What lies in it stays in the world.</summary>
    public void DestroyCargoObject(string uid)
    {
        CargoRef? piece = GetCargoByUID(uid);
        if (piece is null) return;
        piece.LeaveFrame();
        ReleaseFramed(piece);
        TakeOut(piece);
        cargoObjects.Remove(uid);
    }

    public void DestroyAllMissionCargo(string missionID)
    {
        foreach (CargoRef piece in cargoObjects.Values.Where(piece => piece.data.missionID == missionID).ToArray())
            DestroyCargoObject(piece.data.cargoUID);
    }

    private void TakeOut(CargoRef piece)
    {
        RemoveFromLocations(piece);
        if (!piece.obj) return;
        KrCargoObject cargo = piece.obj;
        if (cargo.owningLoadingComponent.IsAlive()) cargo.owningLoadingComponent.ForceDisconnect(cargo);
        cargo.Object.Destroy();
        piece.obj = null;
        piece.data.isInstantiated = false;
    }

    /// <summary>The piece leaves every location that it is on.</summary>
    public void RemoveFromLocations(CargoRef cRef)
    {
        for (int i = cRef.LocationUIDs.Count - 1; i >= 0; i--)
            if (KrLocationManager.Instance && KrLocationManager.Instance.GetLocation(cRef.LocationUIDs[i]) is { } location)
                location.ExitLocation(cRef);
    }

    private static void CheckLocations(CargoRef piece)
    {
        if (KrLocationManager.Instance) KrLocationManager.Instance.CheckLocations(piece);
    }
}
