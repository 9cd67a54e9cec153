using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>Which lights are on. The class name is stored in saved games.</summary>
public sealed class KrLightsPersitence : KrMachineComponentPersistence
{
    public int lightState;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteInt32(writer, lightState);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        lightState = ReadInt32(reader);
        return this;
    }
}
