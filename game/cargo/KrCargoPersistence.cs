using Kr.FileSystem;
using Kr.Persistence;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr;

/// <summary>One piece of cargo as the saved game keeps it.</summary>
public sealed class KrCargoPersistence : ISerializableData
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

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteString(writer, cargoID);
        WriteString(writer, cargoUID);
        WriteVector3(writer, currentPosition);
        WriteQuaternion(writer, currentRotation);
        WriteSingle(writer, currentFillState);
        WriteInt32(writer, (int)additionalType);
        WriteBoolean(writer, isForceStatic);
        WriteBoolean(writer, framedCargosFixated);
        WriteBoolean(writer, isMissionObject);
        if (isMissionObject)
        {
            WriteString(writer, missionID);
            WriteString(writer, missionStructureUID);
        }
        if (additionalType == KrCargoObject.AdditionalType.Frame) WriteArray(writer, typeof(List<KrCargoPersistence>), framedCargos ?? []);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        float version = KrProfile.VersionOf(file);
        cargoID = ReadString(reader);
        cargoUID = ReadString(reader);
        currentPosition = ReadVector3(reader);
        currentRotation = ReadQuaternion(reader);
        if (version > 1.0f) currentFillState = ReadSingle(reader);
        additionalType = (KrCargoObject.AdditionalType)ReadInt32(reader);
        if (version >= 2.4f) isForceStatic = ReadBoolean(reader);
        framedCargosFixated = ReadBoolean(reader);
        isMissionObject = ReadBoolean(reader);
        if (isMissionObject)
        {
            missionID = ReadString(reader);
            missionStructureUID = ReadString(reader);
        }
        if (additionalType == KrCargoObject.AdditionalType.Frame)
            framedCargos = (List<KrCargoPersistence>)ReadArray(reader, typeof(List<KrCargoPersistence>), null, file);
        return this;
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
