/*
 * Holds one step of a mission and derives from its conditions what the step needs, costs and pays.
 * Machines, functions, cargo and visible conditions are gathered on first read and then kept,
 * while profit, costs and experience are summed anew on each call. After the conditions change,
 * the kept values have to be renewed through the Update methods or ClearRequiredCargoObject.
 * Fields lists what belongs to the stored record and passes the conditions on with their mission.
 */
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Persistence;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>The catalogue record of a mission's step.</summary>
public sealed class KrSubmissionMetaData : KrFieldRecord
{
    public string uid = "", header = "", description = "", missionID = "";
    public bool useCustomHeaderID;
    public KrText customHeaderID;
    /// <summary>
    /// Not among the stored Fields, but handed on to the conditions there, so it should be set
    /// before Fields runs.
    /// </summary>
    public KrMissionMetaData? missionMetaData;
    public int estimatedDuration;

    /// <summary>Those at the top of the step, in the order of the template.</summary>
    public List<KrMissionConditionMetaData> conditions = [];

    /// <summary>
    /// An empty list means not gathered yet, so a step that needs nothing gathers again on each
    /// read. For requiredCargoObjects null has that meaning, and an empty sum is kept.
    /// </summary>
    private List<KrMachine.MachineData.FunctionCategory> requiredMachineFunctions = [];
    private List<KrMachine.MachineID> requiredMachineIDs = [];
    private List<KrMissionConditionMetaData> allVisibleImportantConditions = [];
    private Dictionary<string, int>? requiredCargoObjects;

    public static KrSubmissionMetaData CreateInstance() => new();

    /// <summary>
    /// The key is built from both ids: mission "M1" and uid "3" give "M1_3_h". The field header
    /// isn't consulted.
    /// </summary>
    public string Header => useCustomHeaderID ? customHeaderID.Translate() : KrTextManager.GetTranslation($"{missionID}_{uid}_h");

    public Dictionary<string, int> RequiredCargoObjects =>
        requiredCargoObjects ??= KrMissionCargo.Sum(conditions.Select(static condition => condition.RequiredCargoObjectsWithChilds));

    public List<KrMissionConditionMetaData> AllVisibleImportantConditions =>
        allVisibleImportantConditions is []
            ? allVisibleImportantConditions = KrMissionConditionMetaData.VisibleImportantOf(conditions)
            : allVisibleImportantConditions;

    public List<KrMachine.MachineData.FunctionCategory> RequiredMachineFunctions
    {
        get
        {
            if (requiredMachineFunctions is []) UpdateRequiredMachineFunctions();
            return requiredMachineFunctions;
        }
    }

    public List<KrMachine.MachineID> RequiredMachineIDs
    {
        get
        {
            if (requiredMachineIDs is []) UpdateRequiredMachines();
            return requiredMachineIDs;
        }
    }

    public void UpdateRequiredMachineFunctions()
    {
        var all = new List<KrMachine.MachineData.FunctionCategory>();
        foreach (KrMissionConditionMetaData condition in conditions) condition.GetAllRequiredMachineFunctions(all);
        // Drops the jobs that can be done with one of the others, so the list can be shorter than
        // what the conditions ask for.
        requiredMachineFunctions = KrMissionMetaData.WithoutCovered(all);
    }

    public void UpdateRequiredMachines()
    {
        // The conditions append to the list they are given. Starting with a new one avoids
        // doubling the entries on a second call and leaves lists handed out earlier as they were.
        requiredMachineIDs = [];
        foreach (KrMissionConditionMetaData condition in conditions) condition.GetAllRequiredMachineIDs(requiredMachineIDs);
    }

    public int GetTotalProfit() => conditions.Sum(static condition => condition.GetTotalProfit());

    public int GetCustomCosts() => conditions.Sum(static condition => condition.GetCustomCosts());

    public int GetTotalExpirience() => conditions.Sum(static condition => condition.GetTotalExpirience());

    [Unused] public string GetTotalDescription() => description;

    /// <summary>
    /// The next read sums the conditions again. The mission keeps a sum of its own, which has to be
    /// cleared separately.
    /// </summary>
    public void ClearRequiredCargoObject() => requiredCargoObjects = null;

    protected override float VersionOf(KrFile? file) => KrMissionRecords.VersionOf(file);

    /// <summary>
    /// The order of these calls is the order of the fields in the record, with the conditions last;
    /// records already written depend on it.
    /// </summary>
    protected internal override void Fields(KrRecordFields fields)
    {
        fields.Of(ref uid);
        fields.Of(ref header);
        fields.Of(ref useCustomHeaderID);
        fields.Of(ref customHeaderID);
        fields.Of(ref estimatedDuration);
        KrMissionConditionMetaData.Fields(fields, conditions, missionMetaData);
    }
}
