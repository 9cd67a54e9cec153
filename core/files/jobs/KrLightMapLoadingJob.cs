using System.IO.Compression;
using Kr.FileSystem;

namespace Kr.Threading;

/// <summary>Unpacks a delivered lightmap into the loading buffer. The callback must copy what it needs before it returns.</summary>
public sealed class KrLightMapLoadingJob(string fileName, Action<KrJob>? callback) : KrLoadingJob(fileName, callback)
{
    public readonly LmLoadingJobResult result = new();

    /// <summary>The world tile that the lightmap belongs to.</summary>
    public Int2 index;

    /// <summary>The resolution that was wanted when the job was queued.</summary>
    public int resolution;

    public sealed class LmLoadingJobResult
    {
        public byte[] byteBuffer = [];

        /// <summary>0 when there is no such file.</summary>
        public int bytesRead;
    }

    public override void Execute()
    {
        result.byteBuffer = KrThreading.loadingBuffer;
        using Stream? file = KrFileManager.GetStreamFromStreamingAssetsWithoutKeepingStream((string)parameters);
        if (file is null) return;
        using var pixels = new GZipStream(file, CompressionMode.Decompress);
        result.bytesRead = pixels.ReadAtLeast(result.byteBuffer, result.byteBuffer.Length, throwOnEndOfStream: false);
    }
}
