using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>Whether a roller is at work.</summary>
public sealed class KrRollingPersistence : KrMachineComponentPersistence
{
    public bool isEnabled;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, isEnabled);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        if (VersionOf(file) > 1.9f) isEnabled = ReadBoolean(reader);
        return this;
    }
}
