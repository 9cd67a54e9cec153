namespace Kr.FileSystem;

/// <summary>The file of a mission: its steps and tasks.</summary>
[DataFileAttr("krm", 2, 9)]
public sealed class KrMissionData : KrFile
{
    [DataChunkListAttr(1)] public KrFileDataList metaData { get; } = new();
    [DataChunkListAttr(2)] public KrFileDataList mission { get; } = new();
}
