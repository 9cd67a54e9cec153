using Kr.FileSystem;

namespace Kr.Threading;

/// <summary>Decodes a delivered mesh file; the callback makes a mesh of the result.</summary>
[Unused]
public sealed class KrMeshLoadingJob(string fileName, Action<KrJob>? callback) : KrLoadingJob(fileName, callback)
{
    /// <summary>Null when there is no such file or no mesh in it.</summary>
    public KrMeshSerializer.KrMesh? result;

    public override void Execute()
    {
        using Stream? stream = KrFileManager.GetStreamFromStreamingAssetsWithoutKeepingStream((string)parameters);
        if (stream is null) return;
        using var file = new KrMeshFile();
        file.Open(stream);
        result = file.MeshData[0]?.GetAsyncMeshData();
    }
}
