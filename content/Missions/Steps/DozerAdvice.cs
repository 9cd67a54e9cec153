using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Whoever sets out for a heap in a machine that is too small for it hears of the company's bulldozer first, and finds it first in the
/// lists of machines. At the heap he may dig with what he has brought.
/// </summary>
internal static class DozerAdvice
{
    private static readonly HashSet<KrMachine.MachineID> dozers =
        [.. AllMachines.Definitions.OfType<Dozer>().Select(static dozer => dozer.Id)];

    public static Word? For(KrMissionCondition task, Vector2 heap) => LargerMachine.For(task, heap, KrText.Hint_blade, Find);

    /// <summary>Null for whoever sits in a digger that is strong enough, or has no bulldozer.</summary>
    public static KrMachine.MachineData? Find(KrMissionCondition task)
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
        if (isStrongEnough) return null;
        return seat is not null && machines.Contains(seat) && dozers.Contains(seat.machineID) ? seat
            : machines.Find(static machine => dozers.Contains(machine.machineID));
    }
}
