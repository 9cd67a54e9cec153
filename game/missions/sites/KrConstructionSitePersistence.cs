using Kr.FileSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr;

/// <summary>A construction site as the saved game keeps it.</summary>
public sealed class KrConstructionSitePersistence : ISerializableData
{
    public KrConstructionSiteState state;
    public string siteID = "", finishedMissionId = "";

    public static ISerializableData CreateInstance() => new KrConstructionSitePersistence();

    public void Write(BinaryWriter writer, Type declaredType, object instance) => Fields(new(writer));

    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        Fields(new(reader, KrProfile.VersionOf(file)));
        return this;
    }

    private void Fields(KrRecordFields fields)
    {
        fields.Of(ref siteID);
        fields.Of(ref state);
        if (state == KrConstructionSiteState.Final) fields.Of(ref finishedMissionId);
    }
}
