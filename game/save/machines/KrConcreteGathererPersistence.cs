using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a drum or bucket: how much concrete it holds.</summary>
public sealed class KrConcreteGathererPersistence : KrMachineComponentPersistence
{
    public float fillState;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteSingle(writer, fillState);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        fillState = ReadSingle(reader);
        return this;
    }
}
