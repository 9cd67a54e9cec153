/*
 * Reads the machine manager afresh on each call and turns its data into machine IDs, merged
 * capabilities and a count of purchases. Nothing is cached here, so the answers follow the fleet
 * as it stands. Counts is the common test for the first two, which leave out rented machines
 * unless asked to include them; stored machines enter only where a method adds them.
 */
using Kr.MachineSystem;
using FunctionCategory = Kr.MachineSystem.KrMachine.MachineData.FunctionCategory;

namespace Kr.Mission;

// What the player's machines are and can do.
public static partial class KrMissionGenerator
{
    public static List<KrMachine.MachineID> GetMachines(bool includeRented) =>
        [.. KrMachineManager.Instance.ActiveMachineData.Where(machine => Counts(machine, includeRented))
            .Select(static machine => machine.machineID).Distinct()];

    /// <summary>The strongest of each kind.</summary>
    public static List<FunctionCategory> GetMachineFunctions(bool includeRented, bool incluedStored)
    {
        IEnumerable<KrMachine.MachineData> machines = KrMachineManager.Instance.ActiveMachineData;
        if (incluedStored) machines = machines.Concat(KrMachineManager.Instance.StoredMachineData);
        var merged = new List<FunctionCategory>();
        foreach (FunctionCategory function in machines.Where(machine => Counts(machine, includeRented))
            .SelectMany(static machine => machine.functionCategories))
        {
            // A function is dropped if a kept one can do its work; otherwise it first pushes out
            // those that it can replace. With strengths 1, 3 and 2 of one kind, 3 replaces 1, then
            // 2 is dropped, and 3 remains.
            if (merged.Exists(function.CanBeDoneWith)) continue;
            merged.RemoveAll(weaker => weaker.CanBeDoneWith(function));
            merged.Add(function);
        }
        return merged;
    }

    /// <summary>
    /// One available function may cover several required ones, and a mission that requires none
    /// passes.
    /// </summary>
    [Unused]
    public static bool CheckMachineFunctions(KrMissionMetaData metaData, List<FunctionCategory> availableFunctions) =>
        metaData.RequiredMachineFunctions.TrueForAll(function => availableFunctions.Exists(function.CanBeDoneWith));

    /// <summary>Machines that the player had from the beginning don't count.</summary>
    public static int GetCurrentPurchasedMachineCount() =>
        KrMachineManager.Instance.ActiveMachineData.Concat(KrMachineManager.Instance.StoredMachineData)
            .Count(static machine =>
                machine is { UnlockLevel: not 0, machineExistence: KrMachineExistence.Purchased or KrMachineExistence.Stored });

    private static bool Counts(KrMachine.MachineData machine, bool includeRented) =>
        includeRented || machine.machineExistence != KrMachineExistence.Rented;
}
