namespace Kr.FileSystem;

/// <summary>The objects of one world tile.</summary>
[Unused]
[DataFileAttr("krt", 1, 1)]
public sealed class KrTilePersistenceFile : KrFile
{
    [DataChunkListAttr(1)] public KrFileDataList TilePersistentRoot { get; } = new();
}
