namespace Kr.FileSystem;

/// <summary>
/// The one buffer between the typed operations and the stream of a payload, used for writing and for reading in turn.
/// </summary>
public static partial class KrBuiltinTypeSerializer
{
    private const int BYTE_BUFFER_SIZE = 524288;

    private static readonly byte[] byteBuffer = new byte[BYTE_BUFFER_SIZE];

    /// <summary>Writing: how many bytes wait in the buffer. Reading: where the next value begins.</summary>
    private static int byteBufferIndex;
    private static int byteBufferReadCount;
    private static BinaryWriter? cachedWriter;
    private static BinaryReader? cachedReader;

    /// <summary>Writes the waiting bytes to <paramref name="writer"/>.</summary>
    public static void FlushByteBuffer(BinaryWriter writer)
    {
        writer.Write(byteBuffer, 0, byteBufferIndex);
        byteBufferIndex = 0;
    }

    public static void WriteBytesToBuffer(ReadOnlySpan<byte> bytes, BinaryWriter writer)
    {
        if (cachedWriter != writer) Bind(writer, null);
        while (bytes.Length >= BYTE_BUFFER_SIZE - byteBufferIndex)
        {
            int fitting = BYTE_BUFFER_SIZE - byteBufferIndex;
            bytes[..fitting].CopyTo(byteBuffer.AsSpan(byteBufferIndex));
            byteBufferIndex = BYTE_BUFFER_SIZE;
            FlushByteBuffer(writer);
            bytes = bytes[fitting..];
        }
        bytes.CopyTo(byteBuffer.AsSpan(byteBufferIndex));
        byteBufferIndex += bytes.Length;
    }

    /// <summary>The next <paramref name="size"/> bytes, which are at most the width of one value.</summary>
    private static ReadOnlySpan<byte> Take(int size, BinaryReader reader)
    {
        if (cachedReader != reader) Bind(null, reader);
        if (byteBufferReadCount - byteBufferIndex < size) Refill(size, reader);
        byteBufferIndex += size;
        return byteBuffer.AsSpan(byteBufferIndex - size, size);
    }

    private static void Refill(int size, BinaryReader reader)
    {
        int unread = byteBufferReadCount - byteBufferIndex;
        byteBuffer.AsSpan(byteBufferIndex, unread).CopyTo(byteBuffer);
        int added = reader.BaseStream.ReadAtLeast(byteBuffer.AsSpan(unread), size - unread, throwOnEndOfStream: false);
        byteBufferIndex = 0;
        byteBufferReadCount = unread + added;
        if (byteBufferReadCount < size) throw new EndOfStreamException("The data ends in the middle of a value.");
    }

    public static byte[] ReadBytesFromBuffer(int count, BinaryReader reader)
    {
        var result = new byte[count];
        int buffered = Math.Min(count, byteBufferReadCount - byteBufferIndex);
        byteBuffer.AsSpan(byteBufferIndex, buffered).CopyTo(result);
        byteBufferIndex += buffered;
        reader.BaseStream.ReadExactly(result.AsSpan(buffered));
        return result;
    }

    /// <summary>What a stored count can be at most: no element is smaller than a byte.</summary>
    internal static long BytesLeft(BinaryReader reader)
    {
        if (cachedReader != reader) Bind(null, reader);
        return byteBufferReadCount - byteBufferIndex + reader.BaseStream.Length - reader.BaseStream.Position;
    }

    /// <summary>Bytes that still belong to another writer or reader are dropped.</summary>
    private static void Bind(BinaryWriter? writer, BinaryReader? reader)
    {
        cachedWriter = writer;
        cachedReader = reader;
        byteBufferIndex = 0;
        byteBufferReadCount = 0;
    }
}
