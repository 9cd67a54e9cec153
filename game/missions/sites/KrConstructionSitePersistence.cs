using Kr.FileSystem;
using Kr.Mission;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr;

/// <summary>A construction site as the saved game keeps it.</summary>
public sealed class KrConstructionSitePersistence : ISerializableData
{
    public KrConstructionSiteState state;
    public string siteID = "", finishedMissionId = "";

    public static ISerializableData CreateInstance() => new KrConstructionSitePersistence();

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteString(writer, siteID);
        WriteInt32(writer, (int)state);
        if (state == KrConstructionSiteState.Final) WriteString(writer, finishedMissionId);
    }

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        siteID = ReadString(reader);
        state = (KrConstructionSiteState)ReadInt32(reader);
        finishedMissionId = state == KrConstructionSiteState.Final ? ReadString(reader) : "";
        return this;
    }
}
