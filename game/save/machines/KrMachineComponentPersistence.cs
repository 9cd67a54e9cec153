using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

/// <summary>The saved record of a machine's part. Parts with nothing more to keep use this class itself.</summary>
public class KrMachineComponentPersistence : ISerializableData
{
    /// <summary>The part's number on its machine.</summary>
    public uint uid;

    public static KrMachineComponentPersistence CreateInstance() => new();

    public virtual void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteUInt32(writer, uid);
        Fields(new(writer));
    }

    public virtual object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        uid = ReadUInt32(reader);
        Fields(new(reader, VersionOf(file)));
        return this;
    }

    /// <summary>Names what the record keeps besides, in the order of the file. One with lists reads and writes them itself.</summary>
    protected virtual void Fields(KrRecordFields fields) { }

    /// <summary>The version that decides which fields a record has.</summary>
    protected static float VersionOf(KrFile? file) => KrProfile.VersionOf(file);
}
