using Kr.MachineSystem;
using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a moving part: how far it stands out.</summary>
public sealed class KrMovementComponentPersistence : KrMachineComponentPersistence
{
    public float state;
    public bool isStabilized;
    public KrMovementComponent.AutoInputMovement lastAutoMovement = KrMovementComponent.AutoInputMovement.None;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteSingle(writer, state);
        WriteBoolean(writer, isStabilized);
        WriteInt32(writer, (int)lastAutoMovement);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        state = ReadSingle(reader);
        isStabilized = ReadBoolean(reader);
        lastAutoMovement = (KrMovementComponent.AutoInputMovement)ReadInt32(reader);
        return this;
    }
}
