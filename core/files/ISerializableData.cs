namespace Kr.FileSystem;

/// <summary>
/// A record that writes and reads its own fields, one after the other and only through <see cref="KrBuiltinTypeSerializer"/>.
/// Its class has a static method CreateInstance that gives a new one.
/// </summary>
public interface ISerializableData
{
    void Write(BinaryWriter writer, Type declaredType, object instance);

    /// <summary>Fills this new record. A record whose layout has changed asks the file for its version.</summary>
    object Read(BinaryReader reader, Type declaredType, KrFile? file);
}
