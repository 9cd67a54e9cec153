using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>Whether a hinge is locked, and where. The class name is stored in saved games.</summary>
public sealed class KrHingeLockpersistence : KrMachineComponentPersistence
{
    public bool isLocked;
    public Quaternion rotationOffset = Quaternion.Identity;
    public Vector3 positionOffset;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, isLocked);
        WriteQuaternion(writer, rotationOffset);
        WriteVector3(writer, positionOffset);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        isLocked = ReadBoolean(reader);
        rotationOffset = ReadQuaternion(reader);
        positionOffset = ReadVector3(reader);
        return this;
    }
}
