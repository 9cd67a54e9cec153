using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the chosen excavator or backhoe digs a hole and tips beside it.</summary>
/// <param name="isDug">Only what is still in the bucket has to be tipped. For the largest diggers that is all of it.</param>
internal sealed class ArmCoach(Vector2 hole, bool isDug) : HintGuide
{
    /// <summary>Radians beside the hole at which the earth falls onto a heap of its own.</summary>
    private const float ASIDE = 0.6f;

    /// <summary>Metres below the bucket with which it swings freely, and comes over a heap as well.</summary>
    private const float FREE = 1, OVER_HEAP = 1.4f;

    /// <summary>The share of a bucket that still counts as a load.</summary>
    private const float EMPTY = 0.1f;

    private Digger? digger;
    private Bites bites = null!;
    private Situation isLow = null!;

    public static Act Digging(Vector2 hole) => Coaches.CoachLevers(() => new ArmCoach(hole, isDug: false));

    public static Act Emptying(Vector2 hole) => Coaches.CoachLevers(() => new ArmCoach(hole, isDug: true));

    protected internal override Word? Decide(KrMissionCondition task)
    {
        MachineID chosen = task.Mission.selectedMachine;
        if (KrMachineManager.CurrentMachineData?.machineID != chosen) return KrText.Hint_digger;
        if (digger?.Machine != chosen) Take(DiggerOf(Array.Find(AllMachines.Definitions, machine => machine.Id == chosen)!));
        if (!isDug) return bites.Approach(task) ?? (bites.HasLoad(task) ? TipAside(task, digger!) : bites.Fill(task));
        if (When.Drives(chosen)(task)) return KrText.Hint_wakeArm;
        return When.Filled(chosen, EMPTY, digger!.Load)(task) ? TipAside(task, digger) : null;
    }

    /// <summary>The player may have chosen any of the family.</summary>
    private void Take(Digger chosen)
    {
        digger = chosen;
        bites = new(chosen, hole);
        isLow = When.From(When.Lower(chosen, FREE), When.Not(When.Lower(chosen, OVER_HEAP)));
    }

    private Word TipAside(KrMissionCondition task, Digger arm)
    {
        if (!When.PointsTo(arm, hole, ASIDE)(task)) return bites.Empty(task);
        if (bites.Curl(task) is { } curl) return curl;
        bool canLift = When.Before(arm.Machine, arm.Boom, DiggingCoach.IS_UP)(task);
        return isLow(task) && canLift ? KrText.Hint_lift : KrText.Lesson_swingAside;
    }

    /// <summary>The numbers of a machine's arm.</summary>
    public static Digger DiggerOf(MachineDefinition machine) =>
        machine is Backhoe ? Digger.Backhoe(machine.Id) : Digger.Excavator(machine.Id);
}
