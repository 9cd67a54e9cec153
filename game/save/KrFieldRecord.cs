using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>A record that names its fields once, for writing and for reading.</summary>
public abstract class KrFieldRecord : ISerializableData
{
    public void Write(BinaryWriter writer, Type declaredType, object instance) => Fields(new(writer));

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        Fields(new(reader, VersionOf(file)));
        return this;
    }

    /// <summary>Names them in the order of the file.</summary>
    protected internal abstract void Fields(KrRecordFields fields);

    /// <summary>The version that decides which fields the record has.</summary>
    protected virtual float VersionOf(KrFile? file) => KrProfile.VersionOf(file);
}
