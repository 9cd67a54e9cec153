namespace Kr.FileSystem;

/// <summary>Says how a single chunk of a file class is stored.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class DataChunkAttr(DataInfo dataInfo = DataInfo.None) : Attribute
{
    [Unused] public DataInfo dataInfo { get; } = dataInfo;
}
