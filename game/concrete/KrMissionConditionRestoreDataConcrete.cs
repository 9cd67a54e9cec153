using Kr.FileSystem;

namespace Kr.Mission;

/// <summary>Half-filled forms as the saved game keeps them.</summary>
public sealed class KrMissionConditionRestoreDataConcrete : KrMissionConditionRestoreData
{
    /// <summary>Of each vertex of each form, one form after the other.</summary>
    public List<float> heights = [];

    protected internal override void Fields(KrRecordFields fields)
    {
        base.Fields(fields);
        fields.Of(heights, static (fields, ref height) => fields.Of(ref height));
    }
}
