using System.IO.Compression;

namespace Kr.FileSystem;

/// <summary>Compresses the payloads of chunks whose flags ask for it. GZip is the one method there is.</summary>
public static class KrFileCompression
{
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
        using var result = new MemoryStream();
        gzip.CopyTo(result);
        return result.ToArray();
    }

    private static bool IsGZip(DataInfo info)
    {
        if (!info.HasFlag(DataInfo.Compressed)) return false;
        if (info.HasFlag(DataInfo.Deflate)) throw new NotSupportedException("Payloads are compressed with GZip, not with Deflate.");
        return info.HasFlag(DataInfo.GZip);
    }
}
