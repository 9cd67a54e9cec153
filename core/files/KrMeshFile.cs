namespace Kr.FileSystem;

/// <summary>A mesh that is loaded when it comes into view.</summary>
[Unused]
[DataFileAttr("krMesh", 1, 1)]
public sealed class KrMeshFile : KrFile
{
    [DataChunkListAttr(1)] public KrFileDataList MeshData { get; } = new();
}
