/*
 * Converts numbers, texts and plain structs to bytes and back. Records call the typed methods
 * directly, while callers that hold only a Type go through a table that wraps the same methods in
 * untyped delegates. Most of them end in Put and Get, which copy a value's memory into or out of
 * the shared buffer, so written bytes reach the stream only when that buffer fills or is flushed.
 * Because the bytes don't say what they are, fields must be read in the order and with the types
 * in which they were written. Counts are checked against the remaining data before anything is
 * allocated or looped over.
 */
using System.Runtime.InteropServices;
using System.Runtime.CompilerServices;
using System.Text;

namespace Kr.FileSystem;

/// <summary>The operations with which records write and read their fields: little-endian, without tags or padding.</summary>
public static partial class KrBuiltinTypeSerializer
{
    /// <summary>
    /// Both delegates handle values as objects, so value types are boxed here; the typed methods
    /// avoid that.
    /// </summary>
    private readonly record struct typeData(Writer writer, Reader reader);

    /// <summary>
    /// Keys are exact types, except that an enumeration is looked up by its underlying number type.
    /// WriteInternal and ReadInternal consult this table before they try collections, so an entry
    /// here decides how a type is stored.
    /// </summary>
    private static readonly Dictionary<Type, typeData> builtInTypes = new()
    {
        [typeof(byte)] = Atom(WriteByte, ReadByte),
        [typeof(float)] = Atom(WriteSingle, ReadSingle),
        [typeof(decimal)] = Atom(WriteDecimal, ReadDecimal),
        [typeof(double)] = Atom(WriteDouble, ReadDouble),
        [typeof(bool)] = Atom(WriteBoolean, ReadBoolean),
        [typeof(char)] = Atom(WriteChar, ReadChar),
        [typeof(short)] = Atom(WriteInt16, ReadInt16),
        [typeof(int)] = Atom(WriteInt32, ReadInt32),
        [typeof(long)] = Atom(WriteInt64, ReadInt64),
        [typeof(ushort)] = Atom(WriteUInt16, ReadUInt16),
        [typeof(uint)] = Atom(WriteUInt32, ReadUInt32),
        [typeof(ulong)] = Atom(WriteUInt64, ReadUInt64),
        [typeof(string)] = Atom<string>(WriteString, ReadString),
        [typeof(Int3)] = Atom(WriteInt3, ReadInt3),
        [typeof(Vector2)] = Atom(WriteVector2, ReadVector2),
        [typeof(Vector3)] = Atom(WriteVector3, ReadVector3),
        [typeof(Vector4)] = Atom(WriteVector4, ReadVector4),
        [typeof(Quaternion)] = Atom(WriteQuaternion, ReadQuaternion),
        [typeof(Color)] = Atom(WriteColor, ReadColor),
        [typeof(Color32)] = Atom(WriteColor32, ReadColor32),
        [typeof(Plane)] = Atom(WritePlane, ReadPlane),
        [typeof(Rect)] = Atom(WriteRect, ReadRect),
        [typeof(Bounds)] = Atom(WriteBounds, ReadBounds),
        [typeof(Matrix4x4)] = Atom(WriteMatrix4x4, ReadMatrix4x4),
        [typeof(Resolution)] = Atom(WriteResolution, ReadResolution),
    };

    public static void WriteByte(BinaryWriter writer, byte value) => Put(writer, value);

    public static byte ReadByte(BinaryReader reader) => Get<byte>(reader);

    public static void WriteBoolean(BinaryWriter writer, bool value) => Put(writer, value ? (byte)1 : (byte)0);

    /// <summary>
    /// Goes through a byte so that any stored number other than 0 gives a proper true, instead of
    /// copying an odd bit pattern into a bool.
    /// </summary>
    public static bool ReadBoolean(BinaryReader reader) => Get<byte>(reader) != 0;

    /// <summary>
    /// One UTF-16 unit in two bytes, whatever the encoding of the writer: 'A' becomes 41 00. A
    /// character beyond that range needs two chars.
    /// </summary>
    public static void WriteChar(BinaryWriter writer, char value) => Put(writer, value);

    public static char ReadChar(BinaryReader reader) => Get<char>(reader);

    public static void WriteInt16(BinaryWriter writer, short value) => Put(writer, value);

    public static short ReadInt16(BinaryReader reader) => Get<short>(reader);

    public static void WriteUInt16(BinaryWriter writer, ushort value) => Put(writer, value);

    public static ushort ReadUInt16(BinaryReader reader) => Get<ushort>(reader);

    public static void WriteInt32(BinaryWriter writer, int value) => Put(writer, value);

    public static int ReadInt32(BinaryReader reader) => Get<int>(reader);

    public static void WriteUInt32(BinaryWriter writer, uint value) => Put(writer, value);

    public static uint ReadUInt32(BinaryReader reader) => Get<uint>(reader);

    public static void WriteInt64(BinaryWriter writer, long value) => Put(writer, value);

    public static long ReadInt64(BinaryReader reader) => Get<long>(reader);

    public static void WriteUInt64(BinaryWriter writer, ulong value) => Put(writer, value);

    public static ulong ReadUInt64(BinaryReader reader) => Get<ulong>(reader);

    public static void WriteSingle(BinaryWriter writer, float value) => Put(writer, value);

    public static float ReadSingle(BinaryReader reader) => Get<float>(reader);

    public static void WriteDouble(BinaryWriter writer, double value) => Put(writer, value);

    public static double ReadDouble(BinaryReader reader) => Get<double>(reader);

    /// <summary>Low, middle and high word of the digits, then scale and sign.</summary>
    public static void WriteDecimal(BinaryWriter writer, decimal value)
    {
        // Four words, 16 bytes. 1.5 gives 15, 0, 0 and 0x10000, where the last holds scale 1; 1.50
        // gives 150 with scale 2, so trailing zeros survive.
        foreach (int word in decimal.GetBits(value)) Put(writer, word);
    }

    /// <summary>
    /// The elements are evaluated from left to right, which matches the order of writing. The
    /// constructor throws when the fourth word is no valid scale and sign.
    /// </summary>
    public static decimal ReadDecimal(BinaryReader reader) =>
        new([Get<int>(reader), Get<int>(reader), Get<int>(reader), Get<int>(reader)]);

    /// <summary>A missing text comes back as an empty one.</summary>
    public static void WriteString(BinaryWriter writer, string? value)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(value ?? "");
        // Counts encoded bytes, not characters: "é" has length 2 and is stored as 02 00 00 00 C3
        // A9.
        WriteLength(writer, (uint)bytes.Length);
        WriteBytesToBuffer(bytes, writer);
    }

    public static string ReadString(BinaryReader reader)
    {
        // Must come before ReadBytesFromBuffer, which doesn't itself check that the buffer belongs
        // to this reader; reading the length binds it. The count is also checked before it sizes
        // an array.
        int count = ReadLength(reader);
        return count == 0 ? "" : Encoding.UTF8.GetString(ReadBytesFromBuffer(count, reader));
    }

    /// <summary>
    /// This struct and those below are stored as their fields lie in memory, so reordering, adding
    /// or resizing a field changes the file format.
    /// </summary>
    public static void WriteInt3(BinaryWriter writer, Int3 value) => Put(writer, value);

    public static Int3 ReadInt3(BinaryReader reader) => Get<Int3>(reader);

    public static void WriteVector2(BinaryWriter writer, Vector2 value) => Put(writer, value);

    public static Vector2 ReadVector2(BinaryReader reader) => Get<Vector2>(reader);

    public static void WriteVector3(BinaryWriter writer, Vector3 value) => Put(writer, value);

    public static Vector3 ReadVector3(BinaryReader reader) => Get<Vector3>(reader);

    public static void WriteVector4(BinaryWriter writer, Vector4 value) => Put(writer, value);

    public static Vector4 ReadVector4(BinaryReader reader) => Get<Vector4>(reader);

    public static void WriteQuaternion(BinaryWriter writer, Quaternion value) => Put(writer, value);

    public static Quaternion ReadQuaternion(BinaryReader reader) => Get<Quaternion>(reader);

    public static void WriteColor(BinaryWriter writer, Color value) => Put(writer, value);

    public static Color ReadColor(BinaryReader reader) => Get<Color>(reader);

    public static void WriteColor32(BinaryWriter writer, Color32 value) => Put(writer, value);

    public static Color32 ReadColor32(BinaryReader reader) => Get<Color32>(reader);

    /// <summary>The normal, then the distance.</summary>
    public static void WritePlane(BinaryWriter writer, Plane value) => Put(writer, value);

    public static Plane ReadPlane(BinaryReader reader) => Get<Plane>(reader);

    public static void WriteRect(BinaryWriter writer, Rect value) => Put(writer, value);

    public static Rect ReadRect(BinaryReader reader) => Get<Rect>(reader);

    /// <summary>The centre, then the full size.</summary>
    public static void WriteBounds(BinaryWriter writer, Bounds value) => Put(writer, value);

    public static Bounds ReadBounds(BinaryReader reader) => Get<Bounds>(reader);

    /// <summary>Files keep matrices for column vectors, row by row; in memory they are for row vectors.</summary>
    public static void WriteMatrix4x4(BinaryWriter writer, Matrix4x4 value) => Put(writer, Matrix4x4.Transpose(value));

    /// <summary>
    /// Transposing again undoes what WriteMatrix4x4 did; both sides have to change together.
    /// </summary>
    public static Matrix4x4 ReadMatrix4x4(BinaryReader reader) => Matrix4x4.Transpose(Get<Matrix4x4>(reader));

    /// <summary>The count in front of a text, a collection or a dictionary.</summary>
    public static void WriteLength(BinaryWriter writer, uint count) => Put(writer, count);

    /// <summary>Fails when fewer bytes are left than the count claims.</summary>
    public static int ReadLength(BinaryReader reader) => CheckCount(reader, ReadUInt32(reader));

    /// <summary>
    /// Returns a count that a record stored by itself, or fails when it is negative or larger than the bytes left:
    /// a damaged file must not make us allocate or loop without end.
    /// </summary>
    public static int CheckCount(BinaryReader reader, long count)
    {
        // Compared as a long, so a uint above int.MaxValue isn't mistaken for a negative number.
        // The limit is only an upper bound: with 12 bytes left, a count of 12 ints passes, and
        // reading the fourth one throws EndOfStreamException.
        if (count < 0 || count > BytesLeft(reader)) throw new SerializerException($"The data can't hold {count} elements.");
        return (int)count;
    }

    public static bool HasType(Type type) => builtInTypes.ContainsKey(AtomType(type));

    /// <summary>Writes nothing for a type that files don't know.</summary>
    public static void WriteAtom(BinaryWriter writer, object? value, Type type) => GetWriter(type)(writer, value);

    /// <summary>
    /// For a type without an entry this consumes nothing and returns a bare object.
    /// </summary>
    public static object ReadAtom(BinaryReader reader, Type type)
    {
        object value = GetReader(type)(reader);
        // The reader gives only the underlying number: a stored 4 for DataInfo arrives as a byte
        // and leaves as DataInfo.Deflate. HasType keeps the bare object of ReadNone away from
        // Enum.ToObject, which would throw on it.
        return type.IsEnum && HasType(type) ? Enum.ToObject(type, value) : value;
    }

    /// <summary>Enumerations are stored as the numbers behind their names.</summary>
    private static Type AtomType(Type type) => type.IsEnum ? type.GetEnumUnderlyingType() : type;

    /// <summary>
    /// The cast unboxes, so the object must hold exactly T or an enumeration based on it. Null
    /// passes only for string; for a value type the cast throws.
    /// </summary>
    private static typeData Atom<T>(Action<BinaryWriter, T> write, Func<BinaryReader, T> read) where T : notnull =>
        new((writer, value) => write(writer, (T)value!), reader => read(reader));

    /// <summary>Values lie in memory as they lie in the files: every platform of the game is little-endian.</summary>
    private static void Put<T>(BinaryWriter writer, T value) where T : unmanaged =>
        WriteBytesToBuffer(MemoryMarshal.AsBytes(new ReadOnlySpan<T>(in value)), writer);

    /// <summary>
    /// Copies the value out at once, because the span points into the shared buffer and a later
    /// refill overwrites it. Take also moves the position on by the same size that Put wrote.
    /// </summary>
    private static T Get<T>(BinaryReader reader) where T : unmanaged => MemoryMarshal.Read<T>(Take(Unsafe.SizeOf<T>(), reader));
}
