using System.IO.Compression;

namespace Kr.FileSystem;

/// <summary>Compresses the payloads of chunks whose flags ask for it. GZip is the one method there is.</summary>
public static class KrFileCompression
{
    /// <summary>Bytes of the largest payload.</summary>
    private const int MostUnpacked = 64 << 20;

    private const int BufferSize = 1 << 16;

    public static byte[] Compress(byte[] plain, DataInfo compressionInfo)
    {
        if (!IsGZip(compressionInfo)) return plain;
        using var result = new MemoryStream();
        using (var gzip = new GZipStream(result, CompressionLevel.Optimal)) gzip.Write(plain);
        return result.ToArray();
    }

    public static byte[] DeCompress(byte[] stored, DataInfo compressionInfo)
    {
        if (!IsGZip(compressionInfo)) return stored;
        using var gzip = new GZipStream(new MemoryStream(stored), CompressionMode.Decompress);
        return ReadAtMost(gzip, MostUnpacked);
    }

    /// <summary>Unpacks a stream. A few packed kilobytes can hold gigabytes, so one that brings more than that is damaged.</summary>
    public static byte[] ReadAtMost(Stream unpacking, int most)
    {
        using var result = new MemoryStream();
        byte[] buffer = new byte[BufferSize];
        for (int read; (read = unpacking.Read(buffer)) > 0;)
        {
            if (result.Length + read > most) throw new InvalidDataException($"It holds more than {most} bytes.");
            result.Write(buffer, 0, read);
        }
        return result.ToArray();
    }

    private static bool IsGZip(DataInfo info)
    {
        if (!info.HasFlag(DataInfo.Compressed)) return false;
        if (info.HasFlag(DataInfo.Deflate)) throw new NotSupportedException("Payloads are compressed with GZip, not with Deflate.");
        return info.HasFlag(DataInfo.GZip);
    }
}
