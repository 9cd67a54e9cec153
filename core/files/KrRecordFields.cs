using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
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

    /// <summary>For what had another form in old files.</summary>
    public bool IsOlderThan(float first) => reader is not null && version < first;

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

    public void Of(ref DateTime value)
    {
        if (writer is not null) WriteInt64(writer, value.Ticks);
        if (reader is not null) value = new(ReadInt64(reader));
    }

    public void Of(ref Vector3 value)
    {
        if (writer is not null) WriteVector3(writer, value);
        if (reader is not null) value = ReadVector3(reader);
    }

    public void Of(ref Int3 value)
    {
        if (writer is not null) WriteInt3(writer, value);
        if (reader is not null) value = ReadInt3(reader);
    }

    public void Of(ref Quaternion value)
    {
        if (writer is not null) WriteQuaternion(writer, value);
        if (reader is not null) value = ReadQuaternion(reader);
    }

    public void Of(ref Color32 value)
    {
        if (writer is not null) WriteColor32(writer, value);
        if (reader is not null) value = ReadColor32(reader);
    }

    public void Of(ref string value)
    {
        if (writer is not null) WriteString(writer, value);
        if (reader is not null) value = ReadString(reader);
    }

    /// <summary>For a property, which can't be handed over by reference: <c>Level = fields.Of(Level)</c>.</summary>
    public int Of(int value)
    {
        Of(ref value);
        return value;
    }

    public uint Of(uint value)
    {
        Of(ref value);
        return value;
    }

    public float Of(float value)
    {
        Of(ref value);
        return value;
    }

    public bool Of(bool value)
    {
        Of(ref value);
        return value;
    }

    public ulong Of(ulong value)
    {
        if (writer is not null) WriteUInt64(writer, value);
        return reader is null ? value : ReadUInt64(reader);
    }

    /// <summary>A choice takes four bytes in the file, however many it takes in memory.</summary>
    public void Of<T>(ref T value) where T : struct, Enum
    {
        int number = EnumInt32ToInt.Convert(value);
        Of(ref number);
        value = Unsafe.SizeOf<T>() == 1 ? Unsafe.BitCast<byte, T>((byte)number) : Unsafe.BitCast<int, T>(number);
    }

    /// <summary>One of a kind that takes a single byte in memory, and in the file, too.</summary>
    public void OfByte<T>(ref T value) where T : struct, Enum
    {
        if (writer is not null) WriteByte(writer, Unsafe.BitCast<T, byte>(value));
        if (reader is not null) value = Unsafe.BitCast<byte, T>(ReadByte(reader));
    }

    public void Of(List<string> texts) => Of(texts, static (fields, ref text) => fields.Of(ref text));

    public void Of<T>(List<T> choices) where T : struct, Enum => Of(choices, static (fields, ref choice) => fields.Of(ref choice));

    /// <summary>The length of an array, whose items the record names one after the other.</summary>
    public int Count(int count)
    {
        Of(ref count);
        return reader is null ? count : CheckCount(reader, count);
    }

    /// <summary>Names what a record keeps of an item in one of its lists.</summary>
    public delegate void Item<T>(KrRecordFields fields, ref T item);

    public delegate void Entry<TKey, TValue>(KrRecordFields fields, ref TKey key, ref TValue value);

    /// <summary>
    /// A list of anything: its length, then its items. What is read takes the place of what was in it; each item is its type's default
    /// before, so a record still has to be made.
    /// </summary>
    public void Of<T>(List<T> items, Item<T> itemFields)
    {
        int count = Count(items.Count);
        if (writer is not null)
            foreach (ref T item in CollectionsMarshal.AsSpan(items)) itemFields(this, ref item);
        if (reader is null) return;
        items.Clear();
        RuntimeHelpers.EnsureSufficientExecutionStack(); // a damaged file must not nest lists in lists until the stack is full
        for (int left = count; left > 0; left--)
        {
            T item = default!;
            itemFields(this, ref item);
            items.Add(item);
        }
    }

    public void Of<TKey, TValue>(Dictionary<TKey, TValue> entries, Entry<TKey, TValue> entryFields) where TKey : notnull
    {
        List<(TKey Key, TValue Value)> list = [.. entries.Select(static entry => (entry.Key, entry.Value))];
        Of(list, (fields, ref entry) => entryFields(fields, ref entry.Key, ref entry.Value));
        if (reader is null) return;
        entries.Clear();
        foreach ((TKey key, TValue value) in list) entries[key] = value;
    }
}
