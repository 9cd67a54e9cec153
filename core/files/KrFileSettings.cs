namespace Kr.FileSystem;

/// <summary>Settings as a data file.</summary>
[Unused]
[DataFileAttr("set", 0, 1)]
public sealed class KrFileSettings : KrFile
{
    [DataChunkListAttr(0)] public KrFileDataList SettingsData { get; } = new();
}
