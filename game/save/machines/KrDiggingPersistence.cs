using Kr.FileSystem;
using Kr.Scene.Terrain;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a bucket: what it holds.</summary>
public sealed class KrDiggingPersistence : KrMachineComponentPersistence
{
    public float fillState;
    public GroundType containedMaterial;

    public override void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        base.Write(writer, declaredType, instance);
        WriteSingle(writer, fillState);
        WriteInt32(writer, (int)containedMaterial);
    }

    public override object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        base.Read(reader, declaredType, file);
        fillState = ReadSingle(reader);
        containedMaterial = (GroundType)ReadInt32(reader);
        return this;
    }
}
