/*
 * Shows a window of another stream as a stream that starts at 0. It keeps no position of its own
 * but derives it from the inner stream, so moving either one moves the other. The constructor
 * doesn't move the inner stream; set Position to 0 to start at the beginning of the window.
 */
namespace Kr.FileSystem;

/// <summary>A part of a stream, to be read only. Closing it closes the whole stream.</summary>
public sealed class SubStream(Stream inner, long offset, long length) : Stream
{
    private const int LongestArray = 16384;
    private const string NotWritable = "Asynchronous read is not supported by this stream.";

    public override bool CanRead => true;

    public override bool CanSeek => true;

    public override bool CanWrite => false;

    public override long Length => length;

    public override long Position { get => inner.Position - offset; set => inner.Position = offset + value; }

    public override int Read(byte[] buffer, int offset, int count) => Read(buffer.AsSpan(offset, count));

    public override int Read(Span<byte> buffer)
    {
        // Cuts the request at the window's end: with length 50, position 30 and a buffer of 64, at
        // most 20 bytes are read. At or past the end it returns 0.
        long left = Math.Clamp(length - Position, 0, buffer.Length);
        return left == 0 ? 0 : inner.Read(buffer[..(int)left]);
    }

    public override long Seek(long offset, SeekOrigin origin) => Position = origin switch
    {
        SeekOrigin.Begin => offset, SeekOrigin.Current => Position + offset, _ => length - offset,
    };

    /// <summary>What comes next, up to 16 KB. The position stays.</summary>
    [Unused]
    public byte[] ToArray()
    {
        long before = Position;
        var bytes = new byte[Math.Clamp(length - before, 0, LongestArray)];
        this.ReadExactly(bytes);
        Position = before;
        return bytes;
    }

    public override void Flush() => inner.Flush();

    public override void SetLength(long value) => throw new NotSupportedException(NotWritable);

    public override void Write(byte[] buffer, int offset, int count) => throw new NotSupportedException(NotWritable);

    protected override void Dispose(bool disposing)
    {
        if (disposing) inner.Dispose();
        base.Dispose(disposing);
    }
}
