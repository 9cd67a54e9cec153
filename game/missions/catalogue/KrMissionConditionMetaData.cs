/*
 * Holds what the catalogue knows of one condition and of those nested in it, stores it, and works
 * out money, experience, cargo and machines. Write and Read both run through the same Fields, so
 * one sequence of calls sets the layout for both directions. The static Fields puts a class name
 * before each nested record, from which the right kind is created on reading. The totals then walk
 * down this tree of conditions.
 */
using Kr.Core;
using Kr.FileSystem;
using Kr.Localization;
using Kr.MachineSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Mission;

/// <summary>
/// The catalogue record of a condition. Kinds with fields of their own derive from it, write and read those first and then call the base.
/// <see cref="KrMissionRecords"/> finds them by itself.
/// </summary>
public class KrMissionConditionMetaData : ISerializableData
{
    public KrMissionMetaData? missionMetaData;
    public string uid = "";

    /// <summary>Money for the work, times <see cref="factor"/>.</summary>
    public int profit;
    public float factor = 1;

    /// <summary>What the player has to spend; no experience comes from it.</summary>
    public int customCosts;

    /// <summary>The experience is given and doesn't follow from the money.</summary>
    public bool customExperience;
    public int experience;
    public bool showInMissionOverview = true;
    public KrMissionConditionPriority priority;
    public bool useCustomDescription, useCustomHeader;
    public KrText customDescriptionID, customHeaderID;

    /// <summary>How many pieces of which cargo.</summary>
    public Dictionary<string, int> requiredCargoObjects = [];

    /// <summary>The functions were set by hand.</summary>
    public bool useCustomFunctionCategories;
    public List<KrMachine.MachineData.FunctionCategory> requiredFunctionCategories = [];
    public List<KrMachine.MachineID> requiredMachines = [];
    public List<KrMissionConditionMetaData> conditions = [];

    /// <summary>
    /// Null until the sum is first asked for. A change to the cargo of this record or of one below
    /// it doesn't show in a sum that has been built.
    /// </summary>
    private Dictionary<string, int>? requiredCargoObjectsWithChilds;

    public static KrMissionConditionMetaData CreateInstance() => new();

    /// <summary>
    /// Derived kinds supply their own wording through GetSpecificDescription; it isn't asked when a
    /// custom description is set.
    /// </summary>
    public string GetDescription() => useCustomDescription ? customDescriptionID.Translate() : GetSpecificDescription();

    public virtual string GetSpecificDescription() => "";

    /// <summary>
    /// Writes this object; the instance passed in isn't looked at.
    /// </summary>
    public void Write(BinaryWriter writer, Type declaredType, object instance) => Fields(new(writer));

    /// <summary>
    /// Fills this object and returns it. The file's version goes along, because some fields depend
    /// on it.
    /// </summary>
    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        Fields(new(reader, KrMissionRecords.VersionOf(file)));
        return this;
    }

    /// <summary>
    /// The order of the calls is the order in the stream, so a field that is moved, added or
    /// removed shifts all that follow. Those behind After are tied to a version of the file, which
    /// lets older files be read.
    /// </summary>
    protected virtual void Fields(KrRecordFields fields)
    {
        fields.Of(ref uid);
        fields.Of(ref profit);
        fields.After(1.8f).Of(ref factor);
        fields.After(1.7f).Of(ref customCosts);
        fields.After(1.7f).Of(ref customExperience);
        fields.After(1.7f).Of(ref experience);
        fields.Of(ref showInMissionOverview);
        fields.Of(ref priority);
        fields.Of(ref useCustomDescription);
        fields.Of(ref customDescriptionID);
        fields.After(1.6f).Of(ref useCustomHeader);
        fields.After(1.6f).Of(ref customHeaderID);
        fields.Of(requiredCargoObjects, static (fields, ref cargo, ref count) =>
        {
            fields.Of(ref cargo);
            fields.Of(ref count);
        });
        fields.After(1.3f).Of(ref useCustomFunctionCategories);
        fields.Of(requiredFunctionCategories, static (fields, ref function) =>
        {
            fields.Of(ref function.category);
            fields.Of(ref function.rank);
            fields.Of(ref function.workingHeight);
        });
        fields.After(1.4f).Of(requiredMachines);
        // Comes last and leads back here for each child, so a whole subtree lies inside its
        // parent's record.
        Fields(fields, conditions, missionMetaData);
    }

    /// <summary>Each record follows the name of its class.</summary>
    internal static void Fields(KrRecordFields fields, List<KrMissionConditionMetaData> records, KrMissionMetaData? mission) =>
        fields.Of(records, (fields, ref record) =>
        {
            // When reading, there is no record yet: the empty name is replaced by the one in the
            // stream, and the record is created from that. When writing, the record exists and
            // gives its name.
            string name = record is null ? "" : KrMissionRecords.NameOf(record);
            fields.Of(ref name);
            record ??= KrMissionRecords.CreateMetaData(name);
            // Has to be set before the record's own fields are gone through, since these hand the
            // mission on to its children.
            record.missionMetaData = mission;
            record.Fields(fields);
        });

    /// <summary>
    /// Takes over the values set by hand from an older record of the same condition. Cargo,
    /// machines, priority and nested conditions stay as they are here.
    /// </summary>
    internal void CopyAuthoredFrom(KrMissionConditionMetaData old)
    {
        uid = old.uid;
        profit = old.profit;
        factor = old.factor;
        customExperience = old.customExperience;
        customCosts = old.customCosts;
        experience = old.experience;
        useCustomFunctionCategories = old.useCustomFunctionCategories;
        // The flag has just been copied, so this asks whether the old functions were set by hand.
        // If they weren't, this record keeps its own. The list is then shared by both records.
        if (useCustomFunctionCategories) requiredFunctionCategories = old.requiredFunctionCategories;
        useCustomDescription = old.useCustomDescription;
        customDescriptionID = old.customDescriptionID;
        useCustomHeader = old.useCustomHeader;
        customHeaderID = old.customHeaderID;
    }

    // What the record tells about money, cargo and machines. Guidance counts nothing, but important conditions below it do.

    private bool IsImportant => priority == KrMissionConditionPriority.Important;

    public int Profit => (int)MathF.Round(profit * factor);

    public int RequiredMoneyForCargos => KrMissionCargo.PriceOf(requiredCargoObjects);

    /// <summary>
    /// Each child gives its own sum, which already holds all below it. With 2 pieces here, 3 in a
    /// child and 1 in a grandchild, the result is 6. Priority plays no part.
    /// </summary>
    public Dictionary<string, int> RequiredCargoObjectsWithChilds =>
        requiredCargoObjectsWithChilds ??= KrMissionCargo.Sum(
            conditions.Select(static child => child.RequiredCargoObjectsWithChilds).Prepend(requiredCargoObjects));

    public List<KrMissionConditionMetaData> AllVisibleImportantConditions => VisibleImportantOf(conditions);

    /// <summary>
    /// Goes through the tree from the top, so a parent comes right before those below it. Being
    /// left out doesn't cut off the branch.
    /// </summary>
    internal static List<KrMissionConditionMetaData> VisibleImportantOf(List<KrMissionConditionMetaData> records) =>
        [.. records.SelectMany(static record => record.showInMissionOverview && record.IsImportant
            ? record.AllVisibleImportantConditions.Prepend(record) : record.AllVisibleImportantConditions)];

    public int GetTotalProfit() => (IsImportant ? Profit : 0) + conditions.Sum(static child => child.GetTotalProfit());

    public int GetCustomCosts() => (IsImportant ? customCosts : 0) + conditions.Sum(static child => child.GetCustomCosts());

    public int GetTotalExpirience() => OwnExperience + conditions.Sum(static child => child.GetTotalExpirience());

    /// <summary>
    /// Experience set by hand is taken as it is. Otherwise it follows from what is left of the
    /// money: a profit of 1000 with cargo for 300 and custom costs of 200 leaves 500 to be
    /// multiplied. Only the cargo of this record counts, as each child subtracts its own.
    /// </summary>
    private int OwnExperience => !IsImportant ? 0
        : customExperience ? experience
        : (int)MathF.Round((Profit - RequiredMoneyForCargos - customCosts) * KrBalancingManager.MONEY_TO_XP_FACTOR);

    public void GetAllRequiredMachineFunctions(List<KrMachine.MachineData.FunctionCategory> list)
    {
        if (IsImportant) list.AddRange(requiredFunctionCategories);
        foreach (KrMissionConditionMetaData child in conditions) child.GetAllRequiredMachineFunctions(list);
    }

    /// <summary>
    /// Adds to the caller's list, which may already hold entries; a machine in it isn't added
    /// again.
    /// </summary>
    public void GetAllRequiredMachineIDs(List<KrMachine.MachineID> list)
    {
        if (IsImportant) foreach (KrMachine.MachineID machine in requiredMachines) list.AddIfNotContained(machine);
        foreach (KrMissionConditionMetaData child in conditions) child.GetAllRequiredMachineIDs(list);
    }

    public void SetRequiredMachineFunctions(List<KrMachine.MachineData.FunctionCategory> list)
    {
        // Functions set by hand are not overwritten.
        if (!useCustomFunctionCategories) requiredFunctionCategories = list;
    }

    public void SetRequiredMachines(List<KrMachine.MachineID> list) => requiredMachines = list;

    /// <summary>
    /// The kept sum has to go along with the cargo, or it would still tell the old pieces. Records
    /// above this one keep the sums they have built.
    /// </summary>
    public void ClearRequiredCargoObject()
    {
        requiredCargoObjects = [];
        requiredCargoObjectsWithChilds = null;
    }
}
