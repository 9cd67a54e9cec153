namespace Kr.FileSystem;

/// <summary>A file to try out how things are stored.</summary>
[Unused]
[DataFileAttr("fil", 1, 1)]
public sealed class KrTestMeshFile : KrFile
{
    [DataChunkListAttr(0)] public KrFileDataList OtherCompressedData { get; } = new();
}
