using System.Runtime.CompilerServices;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.FileSystem;

/// <summary>
/// Writes the fields of a record, or reads them. The record names each of them once for both, in the order of the file:
/// <c>fields.Of(ref isEnabled)</c>. One that came later says after which version: <c>fields.After(1.9f).Of(ref isEnabled)</c>.
/// </summary>
public readonly struct KrRecordFields
{
    private readonly BinaryWriter? writer;
    private readonly BinaryReader? reader;
    private readonly float version;

    public KrRecordFields(BinaryWriter writer) => this.writer = writer;

    public KrRecordFields(BinaryReader reader, float version) => (this.reader, this.version) = (reader, version);

    /// <summary>Files of that version and of older ones don't have the field: it keeps the value with which the record begins.</summary>
    public KrRecordFields After(float last) => reader is null || version > last ? this : default;

    public void Of(ref bool value)
    {
        if (writer is not null) WriteBoolean(writer, value);
        if (reader is not null) value = ReadBoolean(reader);
    }

    public void Of(ref int value)
    {
        if (writer is not null) WriteInt32(writer, value);
        if (reader is not null) value = ReadInt32(reader);
    }

    public void Of(ref uint value)
    {
        if (writer is not null) WriteUInt32(writer, value);
        if (reader is not null) value = ReadUInt32(reader);
    }

    public void Of(ref float value)
    {
        if (writer is not null) WriteSingle(writer, value);
        if (reader is not null) value = ReadSingle(reader);
    }

    public void Of(ref Vector3 value)
    {
        if (writer is not null) WriteVector3(writer, value);
        if (reader is not null) value = ReadVector3(reader);
    }

    public void Of(ref Quaternion value)
    {
        if (writer is not null) WriteQuaternion(writer, value);
        if (reader is not null) value = ReadQuaternion(reader);
    }

    /// <summary>A choice takes four bytes in the file, however many it takes in memory.</summary>
    public void Of<T>(ref T value) where T : struct, Enum
    {
        int number = EnumInt32ToInt.Convert(value);
        Of(ref number);
        value = Unsafe.SizeOf<T>() == 1 ? Unsafe.BitCast<byte, T>((byte)number) : Unsafe.BitCast<int, T>(number);
    }
}
