using Kr.FileSystem;
using Kr.Persistence;

namespace Kr;

/// <summary>One piece of cargo as the saved game keeps it.</summary>
public sealed class KrCargoPersistence : KrFieldRecord
{
    public string cargoID = "", cargoUID = "";
    public Vector3 currentPosition;
    public Quaternion currentRotation = Quaternion.Identity;

    /// <summary>How much concrete a bucket holds.</summary>
    public float currentFillState;
    public KrCargoObject.AdditionalType additionalType;

    /// <summary>The piece never moves.</summary>
    public bool isForceStatic;

    /// <summary>The pieces in a frame.</summary>
    public List<KrCargoPersistence>? framedCargos;
    public bool framedCargosFixated;
    public bool isMissionObject;
    public string missionID = "", missionStructureUID = "";

    /// <summary>The piece stands in the scene now. Not saved.</summary>
    public bool isInstantiated;

    public static KrCargoPersistence CreateInstance() => new();

    protected internal override void Fields(KrRecordFields fields)
    {
        fields.Of(ref cargoID);
        fields.Of(ref cargoUID);
        fields.Of(ref currentPosition);
        fields.Of(ref currentRotation);
        fields.After(1.0f).Of(ref currentFillState);
        fields.Of(ref additionalType);
        fields.After(2.3f).Of(ref isForceStatic);
        fields.Of(ref framedCargosFixated);
        fields.Of(ref isMissionObject);
        if (isMissionObject)
        {
            fields.Of(ref missionID);
            fields.Of(ref missionStructureUID);
        }
        if (additionalType == KrCargoObject.AdditionalType.Frame)
            fields.Of(framedCargos ??= [], static (fields, ref cargo) => (cargo ??= new()).Fields(fields));
    }

    /// <summary>
    /// The whole record of a piece that a machine holds, at the end of the record of the part that holds it. Old saves have only what
    /// stands before it.
    /// </summary>
    internal static void Fields(KrRecordFields fields, ref KrCargoPersistence? carried)
    {
        bool isKnown = carried is not null;
        fields.After(2.8f).Of(ref isKnown);
        if (isKnown) (carried ??= new()).Fields(fields);
    }

    /// <summary>
    /// Makes the piece of its template at the place where it was. Null and a log line for cargo that the game does not know.
    /// </summary>
    /// <param name="initRigidbody">Physics moves it from the start.</param>
    public KrCargoObject? InstantiateCargoObject(bool initRigidbody, KrCargoManager.CargoRef cargoRef)
    {
        KrCargoManager manager = KrCargoManager.Instance;
        KrCargoObject.CargoData? entry = manager.GetCargoData(cargoID);
        SceneObject? made = entry is null ? null : Resources.Create(entry.loadingPath, currentPosition, currentRotation);
        if (!made || made.Get<KrCargoObject>() is not { } cargo)
        {
            Log.Error($"The cargo '{cargoID}' you're trying to Instatiate does not exists!");
            cargoRef.IsUnknownKind = true;
            return null;
        }
        made.Transform.SetParent(manager.CargoParent, keepWorld: true);
        cargo.CargoUID = cargoUID;
        cargo.cargoRef = cargoRef;
        cargoRef.obj = cargo;
        isInstantiated = true;
        if (initRigidbody) cargo.ActivateRigidbody();
        else cargo.DeactivateRigidbody(KrCargoObject.CargoState.IsStatic);
        cargo.SetFillstate(currentFillState);
        return cargo;
    }
}
