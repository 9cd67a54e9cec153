namespace Kr.FileSystem;

/// <summary>Names the signature and the version that a file class writes; the file keeps the signature's first three characters.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class DataFileAttr(string signature, int versionMain, int versionSub, DataInfo dataInfo = DataInfo.None) : Attribute
{
    public string Signature { get; } = signature;

    public int VersionMain { get; } = versionMain;

    public int VersionSub { get; } = versionSub;

    [Unused] public DataInfo dataInfo { get; } = dataInfo;
}
