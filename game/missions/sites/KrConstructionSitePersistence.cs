/*
 * Lists a site's saved fields in one place, so that writing and reading follow the same order.
 */
using Kr.FileSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr;

/// <summary>A construction site as the saved game keeps it.</summary>
public sealed class KrConstructionSitePersistence : KrFieldRecord
{
    public KrConstructionSiteState state;
    public string siteID = "", finishedMissionId = "";

    public static ISerializableData CreateInstance() => new KrConstructionSitePersistence();

    protected internal override void Fields(KrRecordFields fields)
    {
        fields.Of(ref siteID);
        fields.Of(ref state);
        // On reading, state has just been filled, so it must come first: Final has three fields,
        // Pre only two.
        if (state == KrConstructionSiteState.Final) fields.Of(ref finishedMissionId);
    }
}
