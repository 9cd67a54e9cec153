using Kr.FileSystem;

namespace Kr.Mission;

/// <summary>A delivery as the saved game keeps it.</summary>
public sealed class KrMissionConditionRestoreDataDeliverObjects : KrMissionConditionRestoreData
{
    /// <summary>For each slot, whether it is done.</summary>
    public List<bool> fulfilledCargos = [];

    protected internal override void Fields(KrRecordFields fields)
    {
        base.Fields(fields);
        fields.Of(fulfilledCargos, static (fields, ref isDone) => fields.Of(ref isDone));
    }
}
