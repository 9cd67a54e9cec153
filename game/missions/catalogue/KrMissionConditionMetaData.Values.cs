/*
 * Adds up what a condition record and the records nested below it earn, cost and need. The totals
 * take the record's own share and then ask the children, so an unimportant record adds no money,
 * experience or machines while important ones below it still do. Cargo is summed whatever the
 * priority, and that sum is kept until ClearRequiredCargoObject drops it.
 */
using Kr.Core;
using Kr.MachineSystem;

namespace Kr.Mission;

// What the record tells about money, cargo and machines. Guidance counts nothing, but important conditions below it do.
public partial class KrMissionConditionMetaData
{
    private Dictionary<string, int>? requiredCargoObjectsWithChilds;

    private bool IsImportant => priority == KrMissionConditionPriority.Important;

    /// <summary>
    /// Halves go to the even number: a profit of 5 at a factor of 0.5 is 2.5 and gives 2.
    /// </summary>
    public int Profit => (int)MathF.Round(profit * factor);

    public int RequiredMoneyForCargos => KrMissionCargo.PriceOf(requiredCargoObjects);

    public Dictionary<string, int> RequiredCargoObjectsWithChilds =>
        requiredCargoObjectsWithChilds ??= KrMissionCargo.Sum(
            conditions.Select(static child => child.RequiredCargoObjectsWithChilds).Prepend(requiredCargoObjects));

    public List<KrMissionConditionMetaData> AllVisibleImportantConditions => VisibleImportantOf(conditions);

    /// <summary>
    /// A record stands before its children. One that is hidden or unimportant drops out alone, and
    /// its children are still listed.
    /// </summary>
    internal static List<KrMissionConditionMetaData> VisibleImportantOf(List<KrMissionConditionMetaData> records) =>
        [.. records.SelectMany(static record => record.showInMissionOverview && record.IsImportant
            ? record.AllVisibleImportantConditions.Prepend(record) : record.AllVisibleImportantConditions)];

    public int GetTotalProfit() => (IsImportant ? Profit : 0) + conditions.Sum(static child => child.GetTotalProfit());

    public int GetCustomCosts() => (IsImportant ? customCosts : 0) + conditions.Sum(static child => child.GetCustomCosts());

    public int GetTotalExpirience() => OwnExperience + conditions.Sum(static child => child.GetTotalExpirience());

    private int OwnExperience => !IsImportant ? 0
        : customExperience ? experience
        : (int)MathF.Round((Profit - RequiredMoneyForCargos - customCosts) * KrBalancingManager.MONEY_TO_XP_FACTOR);

    /// <summary>
    /// A function that several conditions need is listed several times, whereas
    /// GetAllRequiredMachineIDs lists a machine once.
    /// </summary>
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

    /// <summary>
    /// Keeps the given list itself and not a copy, so later changes to it show here too.
    /// </summary>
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
