using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a hook: where it hangs. The class name is stored in saved games.</summary>
public sealed class KrHookMovementPersitence : KrMachineComponentPersistence
{
    public bool cargoConnected;
    public Vector3 position;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteBoolean(writer, cargoConnected);
        WriteVector3(writer, position);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        cargoConnected = ReadBoolean(reader);
        position = ReadVector3(reader);
        return this;
    }
}
