namespace Kr.FileSystem;

/// <summary>Marks a property of a file class as one of its lists; files know the list by its index alone.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class DataChunkListAttr(byte index, DataInfo dataInfo = DataInfo.None, Type? sublistType = null) : Attribute
{
    public byte index { get; } = index;

    public DataInfo dataInfo { get; } = dataInfo;

    /// <summary>What the lists within this one hold, for whoever reads the class.</summary>
    [Unused] public Type? sublistType { get; } = sublistType;
}
