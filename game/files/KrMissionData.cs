namespace Kr.FileSystem;

/// <summary>What a mission consists of; one file for each.</summary>
[DataFileAttr("krm", 2, 8)]
public sealed class KrMissionData : KrFile
{
    [DataChunkListAttr(1)] public KrFileDataList metaData { get; } = new();
    [DataChunkListAttr(2)] public KrFileDataList mission { get; } = new();
}
