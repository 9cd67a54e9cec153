using Kr.Localization;
using Kr.Mission;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions;

/// <summary>
/// Whoever sets out for the work in a machine that is too small for it hears of the company's right one first. At the work he may dig with
/// what he has brought, if that digs.
/// </summary>
internal static class LargerMachine
{
    /// <summary>Metres from the work.</summary>
    private const float ON_THE_WAY = 100;

    public static KrMissionHint[] ForDigging(Vector2 hole) => For(hole, KrText.Hint_largerMachine,
        static task => FindDigger(task, KrMachineManager.CurrentMachineData, KrMachineNeed.OwnForRunningMission));

    /// <param name="change">Says to whom it is at hand which machine he should take.</param>
    /// <param name="find">Null for whoever sits in the right one, or has no other.</param>
    public static KrMissionHint[] For(Vector2 work, KrText change, Func<KrMissionCondition, KrMachine.MachineData?> find)
    {
        Situation isFar = When.PlayerFar(work, ON_THE_WAY), isOnTheWay = task => !When.HasBucket || isFar(task);
        Func<KrMissionCondition, KrMachine.MachineData?> right = OnceALook(find);
        return
        [
            new(change, When.All(isOnTheWay, task => right(task) is { machineExistence: not KrMachineExistence.Stored }))
            {
                Detail = task => KrTextManager.GetTranslation(right(task)!.machineID),
            },
            new(KrText.Hint_inTheHall, When.All(isOnTheWay, task => right(task) is not null))
            {
                Detail = task => When.NameWithKind(right(task)!),
            },
        ];
    }

    /// <summary>Several hints ask in the same moment, and the search takes a while.</summary>
    private static Func<KrMissionCondition, KrMachine.MachineData?> OnceALook(Func<KrMissionCondition, KrMachine.MachineData?> find)
    {
        (KrMissionCondition? Task, double At, KrMachine.MachineData? Machine) last = default;
        return task =>
        {
            if (last.Task != task || last.At != Clock.UnscaledNow) last = (task, Clock.UnscaledNow, find(task));
            return last.Machine;
        };
    }

    /// <param name="seat">The machine in which the player sits.</param>
    /// <param name="marked">Finds those that are marked for the mission, which takes a while.</param>
    internal static KrMachine.MachineData? FindDigger(
        KrMissionCondition task, KrMachine.MachineData? seat, Func<List<KrMachine.MachineData>> marked)
    {
        if (seat is null || task is not KrConditionEarthwork hole || IsStrongEnough(seat)) return null;
        return marked().Find(IsStrongEnough);

        bool IsStrongEnough(KrMachine.MachineData machine) => machine.HasMachineCategory(KrMachineCategory.Excavator, hole.rank);
    }
}
