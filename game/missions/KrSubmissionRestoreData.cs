using Kr.FileSystem;

namespace Kr.Mission;

/// <summary>One step of the running mission as the saved game keeps it.</summary>
public sealed class KrSubmissionRestoreData
{
    public Dictionary<string, KrMissionConditionRestoreData> conditionRestoreData = [];
    public string uid = "";
    public KrSubmissionState state;
    public float playedTime;

    /// <summary>The cargo as it was when the step began.</summary>
    public List<KrCargoPersistence> restoreCargos = [];

    internal void Fields(KrRecordFields fields)
    {
        fields.Of(ref uid);
        fields.Of(ref state);
        fields.Of(ref playedTime);
        fields.Of(conditionRestoreData, static (fields, ref condition, ref data) =>
        {
            string name = data is null ? "" : KrMissionRecords.NameOf(data);
            fields.Of(ref name);
            fields.Of(ref condition);
            data ??= KrMissionRecords.CreateRestoreData(name);
            data.Fields(fields);
        });
        fields.After(2.6f).Of(restoreCargos, static (fields, ref cargo) => (cargo ??= new()).Fields(fields));
    }
}
