using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>Whether a body is switched to its cargo state. The class name is stored in saved games.</summary>
public sealed class KrSwitcherPerstistence : KrMachineComponentPersistence
{
    public bool isInCargoState;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, isInCargoState);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        isInCargoState = ReadBoolean(reader);
        return this;
    }
}
