using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The piece of cargo that hangs on a part, if any.</summary>
public abstract class KrAttachedCargoPersistence : KrMachineComponentPersistence
{
    public bool isConnected;
    public string cargoID = "", cargoUID = "";
    public Vector3 worldPosition;
    public Quaternion worldRotation = Quaternion.Identity;
    public bool isMissionObject;
    public string missionID = "", missionStructureUID = "";

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, isConnected);
        if (!isConnected) return;
        WriteString(writer, cargoID);
        WriteString(writer, cargoUID);
        WriteVector3(writer, worldPosition);
        WriteQuaternion(writer, worldRotation);
        WriteContent(writer);
        WriteBoolean(writer, isMissionObject);
        if (!isMissionObject) return;
        WriteString(writer, missionID);
        WriteString(writer, missionStructureUID);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        isConnected = ReadBoolean(reader);
        if (!isConnected) return this;
        cargoID = ReadString(reader);
        cargoUID = ReadString(reader);
        worldPosition = ReadVector3(reader);
        worldRotation = ReadQuaternion(reader);
        ReadContent(reader, file);
        if (VersionOf(file) > 1.3f) isMissionObject = ReadBoolean(reader);
        if (!isMissionObject) return this;
        missionID = ReadString(reader);
        missionStructureUID = ReadString(reader);
        return this;
    }

    protected virtual void WriteContent(BinaryWriter writer) { }

    protected virtual void ReadContent(BinaryReader reader, KrFile? file) { }
}
