namespace Kr.FileSystem;

// The table of atoms by type, and the plain readers under the names that records call.
public static partial class KrBuiltinTypeSerializer
{
    /// <summary>Writes values of one type.</summary>
    public delegate void Writer(BinaryWriter writer, object? value);

    /// <summary>Reads values of one type.</summary>
    public delegate object Reader(BinaryReader reader);

    /// <summary>How a type is written; nothing is written of one that files don't know.</summary>
    public static Writer GetWriter(Type type) =>
        builtInTypes.TryGetValue(AtomType(type), out typeData codec) ? codec.writer : WriteNone;

    public static Reader GetReader(Type type) =>
        builtInTypes.TryGetValue(AtomType(type), out typeData codec) ? codec.reader : ReadNone;

    public static void WriteNone(BinaryWriter writer, object? value) { }

    public static object ReadNone(BinaryReader reader) => new();

    public static void WriteResolution(BinaryWriter writer, Resolution value) => Put(writer, value);

    public static Resolution ReadResolution(BinaryReader reader) => Get<Resolution>(reader);

    [Unused] public static Vector2 ReadVector2Slow(BinaryReader reader) => ReadVector2(reader);

    [Unused] public static Vector2 ReadVector2Fast(BinaryReader reader) => ReadVector2(reader);

    [Unused] public static Vector3 ReadVector3Slow(BinaryReader reader) => ReadVector3(reader);

    [Unused] public static Vector3 ReadVector3Fast(BinaryReader reader) => ReadVector3(reader);

    [Unused] public static Vector4 ReadVector4Slow(BinaryReader reader) => ReadVector4(reader);

    [Unused] public static Vector4 ReadVector4Fast(BinaryReader reader) => ReadVector4(reader);

    [Unused] public static Quaternion ReadQuaternionSlow(BinaryReader reader) => ReadQuaternion(reader);

    [Unused] public static Quaternion ReadQuaternionFast(BinaryReader reader) => ReadQuaternion(reader);

    [Unused] public static Color ReadColorSlow(BinaryReader reader) => ReadColor(reader);

    [Unused] public static Color ReadColorFast(BinaryReader reader) => ReadColor(reader);

    [Unused] public static Color32 ReadColor32Slow(BinaryReader reader) => ReadColor32(reader);

    [Unused] public static Color32 ReadColor32Fast(BinaryReader reader) => ReadColor32(reader);

    [Unused] public static Rect ReadRectSlow(BinaryReader reader) => ReadRect(reader);

    [Unused] public static Rect ReadRectFast(BinaryReader reader) => ReadRect(reader);

    [Unused] public static Bounds ReadBoundsFast(BinaryReader reader) => ReadBounds(reader);

    [Unused] public static Plane ReadPlaneFast(BinaryReader reader) => ReadPlane(reader);

    [Unused] public static Int3 ReadInt3Fast(BinaryReader reader) => ReadInt3(reader);

    /// <summary>Begins the buffer anew; what waits in it is forgotten.</summary>
    [Unused] public static void ResetByteBufferIndex() => byteBufferIndex = 0;

    /// <summary>Replaces what is in the buffer by the next bytes of a stream, and gives their number.</summary>
    [Unused]
    public static int FillByteBuffer(BinaryReader reader)
    {
        Bind(null, reader);
        byteBufferReadCount = reader.BaseStream.ReadAtLeast(byteBuffer, 1, throwOnEndOfStream: false);
        return byteBufferReadCount;
    }

    /// <summary>Brings the next bytes into the buffer, or fails when the stream has no more.</summary>
    [Unused]
    public static void CheckForBufferSize(int size, BinaryReader reader)
    {
        if (cachedReader != reader) Bind(null, reader);
        if (byteBufferReadCount - byteBufferIndex < size) Refill(size, reader);
    }
}
