namespace Kr.FileSystem;

/// <summary>Marks a property of a file class as one of its lists; files know the list by its index alone.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class DataChunkListAttr(byte index, DataInfo dataInfo = DataInfo.None) : Attribute
{
    public byte index { get; } = index;

    public DataInfo dataInfo { get; } = dataInfo;
}
