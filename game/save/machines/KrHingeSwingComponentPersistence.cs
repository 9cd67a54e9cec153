using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a swinging part: its pose.</summary>
public sealed class KrHingeSwingComponentPersistence : KrMachineComponentPersistence
{
    public int state;
    public Quaternion rotationOffset = Quaternion.Identity;
    public Vector3 positionOffset;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteInt32(writer, state);
        WriteQuaternion(writer, rotationOffset);
        WriteVector3(writer, positionOffset);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        state = ReadInt32(reader);
        if (VersionOf(file) > 1.8f) rotationOffset = ReadQuaternion(reader);
        if (VersionOf(file) > 1.8f) positionOffset = ReadVector3(reader);
        return this;
    }
}
