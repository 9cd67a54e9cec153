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

    private Dictionary<string, int>? requiredCargoObjectsWithChilds;

    public static KrMissionConditionMetaData CreateInstance() => new();

    public string GetDescription() => useCustomDescription ? customDescriptionID.Translate() : GetSpecificDescription();

    public virtual string GetSpecificDescription() => "";

    public virtual void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        WriteString(writer, uid);
        WriteInt32(writer, profit);
        WriteSingle(writer, factor);
        WriteInt32(writer, customCosts);
        WriteBoolean(writer, customExperience);
        WriteInt32(writer, experience);
        WriteBoolean(writer, showInMissionOverview);
        WriteInt32(writer, (int)priority);
        WriteBoolean(writer, useCustomDescription);
        WriteInt32(writer, (int)customDescriptionID);
        WriteBoolean(writer, useCustomHeader);
        WriteInt32(writer, (int)customHeaderID);
        WriteInt32(writer, requiredCargoObjects.Count);
        foreach ((string cargo, int count) in requiredCargoObjects)
        {
            WriteString(writer, cargo);
            WriteInt32(writer, count);
        }
        WriteBoolean(writer, useCustomFunctionCategories);
        WriteInt32(writer, requiredFunctionCategories.Count);
        foreach (KrMachine.MachineData.FunctionCategory function in requiredFunctionCategories)
        {
            WriteInt32(writer, (int)function.category);
            WriteInt32(writer, (int)function.rank);
            WriteSingle(writer, function.workingHeight);
        }
        WriteInt32(writer, requiredMachines.Count);
        foreach (KrMachine.MachineID machine in requiredMachines) WriteInt32(writer, (int)machine);
        WriteAll(writer, conditions, declaredType);
    }

    public virtual object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        float version = file?.Version ?? 0;
        uid = ReadString(reader);
        profit = ReadInt32(reader);
        if (version > 1.8f) factor = ReadSingle(reader);
        if (version > 1.7f)
        {
            customCosts = ReadInt32(reader);
            customExperience = ReadBoolean(reader);
            experience = ReadInt32(reader);
        }
        showInMissionOverview = ReadBoolean(reader);
        priority = (KrMissionConditionPriority)ReadInt32(reader);
        useCustomDescription = ReadBoolean(reader);
        customDescriptionID = (KrText)ReadInt32(reader);
        if (version > 1.6f)
        {
            useCustomHeader = ReadBoolean(reader);
            customHeaderID = (KrText)ReadInt32(reader);
        }
        requiredCargoObjects = [];
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--)
        {
            string cargo = ReadString(reader);
            requiredCargoObjects[cargo] = ReadInt32(reader);
        }
        if (version > 1.3f) useCustomFunctionCategories = ReadBoolean(reader);
        requiredFunctionCategories = [];
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--)
        {
            var category = (KrMachineCategory)ReadInt32(reader);
            var rank = (KrMachineCategoryRank)ReadInt32(reader);
            requiredFunctionCategories.Add(new(category, rank, ReadSingle(reader)));
        }
        if (version > 1.4f)
        {
            requiredMachines.Clear();
            for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--)
                requiredMachines.Add((KrMachine.MachineID)ReadInt32(reader));
        }
        conditions = ReadAll(reader, missionMetaData, declaredType, file);
        return this;
    }

    /// <summary>Each record follows the name of its class.</summary>
    internal static void WriteAll(BinaryWriter writer, List<KrMissionConditionMetaData> records, Type declaredType)
    {
        WriteInt32(writer, records.Count);
        foreach (KrMissionConditionMetaData record in records)
        {
            WriteString(writer, KrMissionRecords.NameOf(record));
            record.Write(writer, declaredType, record);
        }
    }

    internal static List<KrMissionConditionMetaData> ReadAll(BinaryReader reader, KrMissionMetaData? mission,
        Type declaredType, KrFile? file)
    {
        var records = new List<KrMissionConditionMetaData>();
        for (int left = CheckCount(reader, ReadInt32(reader)); left > 0; left--)
        {
            KrMissionConditionMetaData record = KrMissionRecords.CreateMetaData(ReadString(reader));
            record.missionMetaData = mission;
            record.Read(reader, declaredType, file);
            records.Add(record);
        }
        return records;
    }

    internal void CopyAuthoredFrom(KrMissionConditionMetaData old)
    {
        uid = old.uid;
        profit = old.profit;
        factor = old.factor;
        customExperience = old.customExperience;
        customCosts = old.customCosts;
        experience = old.experience;
        useCustomFunctionCategories = old.useCustomFunctionCategories;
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

    public Dictionary<string, int> RequiredCargoObjectsWithChilds =>
        requiredCargoObjectsWithChilds ??= KrMissionCargo.Sum(
            conditions.Select(static child => child.RequiredCargoObjectsWithChilds).Prepend(requiredCargoObjects));

    public List<KrMissionConditionMetaData> AllVisibleImportantConditions => VisibleImportantOf(conditions);

    internal static List<KrMissionConditionMetaData> VisibleImportantOf(List<KrMissionConditionMetaData> records) =>
        [.. records.SelectMany(static record => record.showInMissionOverview && record.IsImportant
            ? record.AllVisibleImportantConditions.Prepend(record) : record.AllVisibleImportantConditions)];

    public int GetTotalProfit() => (IsImportant ? Profit : 0) + conditions.Sum(static child => child.GetTotalProfit());

    public int GetCustomCosts() => (IsImportant ? customCosts : 0) + conditions.Sum(static child => child.GetCustomCosts());

    public int GetTotalExpirience() => OwnExperience + conditions.Sum(static child => child.GetTotalExpirience());

    private int OwnExperience => !IsImportant ? 0
        : customExperience ? experience
        : (int)MathF.Round((Profit - RequiredMoneyForCargos - customCosts) * KrBalancingManager.MONEY_TO_XP_FACTOR);

    public void GetAllRequiredMachineFunctions(List<KrMachine.MachineData.FunctionCategory> list)
    {
        if (IsImportant) list.AddRange(requiredFunctionCategories);
        foreach (KrMissionConditionMetaData child in conditions) child.GetAllRequiredMachineFunctions(list);
    }

    public void GetAllRequiredMachineIDs(List<KrMachine.MachineID> list)
    {
        if (IsImportant) foreach (KrMachine.MachineID machine in requiredMachines) list.AddIfNotContained(machine);
        foreach (KrMissionConditionMetaData child in conditions) child.GetAllRequiredMachineIDs(list);
    }

    public void SetRequiredMachineFunctions(List<KrMachine.MachineData.FunctionCategory> list)
    {
        if (!useCustomFunctionCategories) requiredFunctionCategories = list;
    }

    public void SetRequiredMachines(List<KrMachine.MachineID> list) => requiredMachines = list;

    public void ClearRequiredCargoObject()
    {
        requiredCargoObjects = [];
        requiredCargoObjectsWithChilds = null;
    }
}
