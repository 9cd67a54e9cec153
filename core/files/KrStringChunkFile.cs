namespace Kr.FileSystem;

/// <summary>A list of mesh names.</summary>
[Unused]
[DataFileAttr("mids", 1, 1)]
public sealed class KrStringChunkFile : KrFile
{
    [DataChunkListAttr(1)] public KrFileDataList meshIds { get; } = new();
}
