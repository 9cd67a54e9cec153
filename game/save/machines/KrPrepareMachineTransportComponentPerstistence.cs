using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>Whether a machine is folded up. The class name is stored in saved games.</summary>
public sealed class KrPrepareMachineTransportComponentPerstistence : KrMachineComponentPersistence
{
    public bool isRetracted;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, isRetracted);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        isRetracted = ReadBoolean(reader);
        return this;
    }
}
