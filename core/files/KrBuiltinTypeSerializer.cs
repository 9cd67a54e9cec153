namespace Kr.FileSystem;

/// <summary>
/// Turns values into bytes and back, guided only by their declared types: nothing in the bytes tells types, names or versions.
/// Belongs to the main thread; a record must not start another payload while it is being written or read.
/// </summary>
public static partial class KrBuiltinTypeSerializer
{
    private static bool busy;

    public static byte[] Write(object? instance)
    {
        using var stream = new MemoryStream();
        Write(instance, stream);
        return stream.ToArray();
    }

    public static bool Write(object? instance, Stream stream)
    {
        var writer = new BinaryWriter(stream);
        Begin(writer, null);
        try
        {
            WriteInternal(writer, typeof(object), instance);
            FlushByteBuffer(writer);
            return true;
        }
        finally { End(); }
    }

    /// <summary>Reads one value of type <typeparamref name="T"/>; <paramref name="file"/> tells its records their version.</summary>
    public static T? Read<T>(Stream stream, KrFile? file)
    {
        var reader = new BinaryReader(stream);
        Begin(null, reader);
        try { return (T?)ReadInternal(reader, typeof(T), null, file); }
        finally { End(); }
    }

    private static void Begin(BinaryWriter? writer, BinaryReader? reader)
    {
        if (busy) throw new InvalidOperationException("Another payload is being written or read.");
        busy = true;
        Bind(writer, reader);
    }

    private static void End()
    {
        busy = false;
        Bind(null, null);
    }
}
