using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the chosen excavator or backhoe digs a hole and tips beside it.</summary>
/// <param name="isDug">Only what is still in the bucket has to be tipped. For the largest diggers that is all of it.</param>
internal sealed class ArmCoach(Vector2 hole, bool isDug) : DiggingCoach(hole)
{
    private PlayersDigger? digger;

    public static Act Digging(Vector2 hole) => Coaches.CoachLevers(() => new ArmCoach(hole, isDug: false));

    public static Act Emptying(Vector2 hole) => Coaches.CoachLevers(() => new ArmCoach(hole, isDug: true));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (KrMachineManager.CurrentMachineData?.machineID != task.Mission.selectedMachine) return KrText.Hint_digger;
        if (!isDug) return base.Decide(task);
        digger = PlayersDigger.Find(digger);
        if (digger is { IsDriving: true }) return KrText.Hint_wakeArm;
        return digger is { IsEmpty: false } ? Carry(task, digger) : null;
    }
}
