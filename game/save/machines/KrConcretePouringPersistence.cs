using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The state of a concrete pump.</summary>
public sealed class KrConcretePouringPersistence : KrMachineComponentPersistence
{
    public bool isPouring;
    public bool reachedExtendedBoomState;
    public int extensionState;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, isPouring);
        WriteBoolean(writer, reachedExtendedBoomState);
        WriteInt32(writer, extensionState);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        isPouring = ReadBoolean(reader);
        reachedExtendedBoomState = ReadBoolean(reader);
        if (VersionOf(file) > 2.0f) extensionState = ReadInt32(reader);
        return this;
    }
}
