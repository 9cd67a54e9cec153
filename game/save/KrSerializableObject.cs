using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>A record that holds others of its kind. It writes them behind its own part, and reads them back in its own way.</summary>
[Unused]
public abstract class KrSerializableObject : ISerializableData
{
    public readonly List<KrSerializableObject> items = [];

    protected abstract void OnWrite(BinaryWriter writer, Type declaredType, object instance);

    protected abstract object OnRead(BinaryReader reader, Type declaredType);

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        OnWrite(writer, declaredType, instance);
        KrBuiltinTypeSerializer.WriteUInt32(writer, (uint)items.Count);
        foreach (KrSerializableObject item in items) item.Write(writer, declaredType, item);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file) => OnRead(reader, declaredType);
}
