using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Whoever sets out for a heap in a machine that is too small for it hears of the company's bulldozer first. At the heap he may dig with
/// what he has brought.
/// </summary>
internal static class DozerAdvice
{
    private static readonly HashSet<KrMachine.MachineID> dozers =
        [.. AllMachines.Definitions.OfType<Dozer>().Select(static dozer => dozer.Id)];

    public static KrMissionHint[] For(Vector2 heap) => LargerMachine.For(heap, KrText.Hint_blade, Find);

    private static KrMachine.MachineData? Find(KrMissionCondition task)
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        return Find(task, KrMachineManager.CurrentMachineData, fleet.ActiveMachineData)
            ?? Find(task, KrMachineManager.CurrentMachineData, fleet.StoredMachineData);
    }

    /// <param name="seat">The machine in which the player sits.</param>
    internal static KrMachine.MachineData? Find(
        KrMissionCondition task, KrMachine.MachineData? seat, List<KrMachine.MachineData> machines)
    {
        bool isStrongEnough = seat is not null && task is KrConditionEarthwork heap
            && seat.HasMachineCategory(KrMachineCategory.Excavator, heap.rank);
        return isStrongEnough ? null : machines.Find(static machine => dozers.Contains(machine.machineID));
    }
}
