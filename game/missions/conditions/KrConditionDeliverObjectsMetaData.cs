/*
 * Keeps the values that describe a delivery, so that its text can be written from the record
 * alone. GetSpecificDescription hands them to the shared CreateDescription of the condition, and
 * Fields passes each one to the record's field handler, with those of the base last.
 */
using Kr.FileSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>What the catalogue knows of a delivery.</summary>
public sealed class KrConditionDeliverObjectsMetaData : KrMissionConditionMetaData
{
    public KrConditionDeliverObjects.DeliverMethod deliverMethod;
    public string locationID = "";
    public List<string> cargoIDs = [];
    public List<int> cargoAmounts = [];
    public KrConditionDeliverObjectsBase.ObjectSource objectSource = KrConditionDeliverObjectsBase.ObjectSource.Bought;
    public bool useCustomSourceLocation;
    public string sourceLocationID = "";

    /// <summary>
    /// The source is named only when useCustomSourceLocation is set. Otherwise an empty string goes
    /// in, even if sourceLocationID still holds a place.
    /// </summary>
    public override string GetSpecificDescription() =>
        KrConditionDeliverObjects.CreateDescription(
            deliverMethod, cargoIDs, cargoAmounts, locationID, useCustomSourceLocation ? sourceLocationID : "");

    protected override void Fields(KrRecordFields fields)
    {
        fields.Of(ref deliverMethod);
        fields.Of(ref locationID);
        fields.Of(cargoIDs);
        fields.Of(cargoAmounts, static (fields, ref amount) => fields.Of(ref amount));
        fields.Of(ref objectSource);
        fields.After(2.5f).Of(ref useCustomSourceLocation);
        fields.Of(ref sourceLocationID);
        base.Fields(fields);
    }
}
