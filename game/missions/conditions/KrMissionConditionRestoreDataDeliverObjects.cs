using Kr.FileSystem;

namespace Kr.Mission;

/// <summary>A delivery as the saved game keeps it.</summary>
public sealed class KrMissionConditionRestoreDataDeliverObjects : KrMissionConditionRestoreData
{
    /// <summary>For each slot, whether it is done.</summary>
    public List<bool> fulfilledCargos = [];

    /// <summary>Pieces that the merchant's crew has set, and what they have cost.</summary>
    public int piecesOfCrew, costsOfCrew;

    protected internal override void Fields(KrRecordFields fields)
    {
        base.Fields(fields);
        fields.Of(fulfilledCargos, static (fields, ref isDone) => fields.Of(ref isDone));
        fields.After(2.9f).Of(ref piecesOfCrew);
        fields.After(2.9f).Of(ref costsOfCrew);
    }
}
