using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a part that turns: how far it has.</summary>
public sealed class KrHingeRotatorPersistence : KrMachineComponentPersistence
{
    public Quaternion rotation = Quaternion.Identity;
    public float targetAngle;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteQuaternion(writer, rotation);
        WriteSingle(writer, targetAngle);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        rotation = ReadQuaternion(reader);
        targetAngle = ReadSingle(reader);
        return this;
    }
}
