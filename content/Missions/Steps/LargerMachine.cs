using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Whoever sits in a machine that is too small for the work hears of the company's right one first. Only where that is in the hall, he may
/// dig at the work with what he has brought, if that digs.
/// </summary>
internal static class LargerMachine
{
    /// <summary>Metres from the work.</summary>
    private const float ON_THE_WAY = 100;

    private static readonly HashSet<KrMachine.MachineID> dozers =
        [.. AllMachines.Definitions.OfType<Dozer>().Select(static dozer => dozer.Id)];

    public static Word? ForHole(KrMissionCondition task, Vector2 hole) =>
        For(task, hole, FindDigger(task, KrMachineManager.CurrentMachineData, static () => KrMachineNeed.OwnForNow()));

    public static Word? ForHeap(KrMissionCondition task, Vector2 heap) => For(task, heap, FindDozer(task));

    /// <param name="right">Null for whoever sits in it, or has none.</param>
    private static Word? For(KrMissionCondition task, Vector2 work, KrMachine.MachineData? right)
    {
        if (right is null) return null;
        bool isInTheHall = right.machineExistence == KrMachineExistence.Stored;
        return isInTheHall && When.HasBucket && !When.PlayerFar(work, ON_THE_WAY)(task) ? null : When.ChangeTo(right);
    }

    /// <param name="seat">The machine in which the player sits.</param>
    /// <param name="marked">Finds those that are marked for the mission, which takes a while.</param>
    internal static KrMachine.MachineData? FindDigger(
        KrMissionCondition task, KrMachine.MachineData? seat, Func<List<KrMachine.MachineData>> marked) =>
        seat is null || task is not KrConditionEarthwork || IsStrongEnough(seat, task) ? null
            : marked().Find(machine => IsStrongEnough(machine, task));

    /// <summary>Lists of machines begin with it, too.</summary>
    public static KrMachine.MachineData? FindDozer(KrMissionCondition task)
    {
        KrMachineManager fleet = KrMachineManager.Instance;
        return FindDozer(task, KrMachineManager.CurrentMachineData, [.. fleet.ActiveMachineData, .. fleet.StoredMachineData]);
    }

    internal static KrMachine.MachineData? FindDozer(
        KrMissionCondition task, KrMachine.MachineData? seat, List<KrMachine.MachineData> machines)
    {
        if (seat is not null && IsStrongEnough(seat, task)) return null;
        return seat is not null && IsDozer(seat) ? seat : machines.Find(IsDozer);
    }

    private static bool IsDozer(KrMachine.MachineData machine) => dozers.Contains(machine.machineID);

    private static bool IsStrongEnough(KrMachine.MachineData digger, KrMissionCondition task) =>
        task is KrConditionEarthwork hole && digger.HasMachineCategory(KrMachineCategory.Excavator, hole.rank);
}
