using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Coaches;
using static Kr.MachineSystem.KrMachine;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the chosen excavator or backhoe digs a hole and tips beside it.</summary>
internal static class ArmCoach
{
    /// <summary>Radians beside the hole at which the earth falls onto a heap of its own.</summary>
    private const float ASIDE = 0.6f;

    /// <summary>Metres below the bucket with which it swings freely, and comes over a heap as well.</summary>
    private const float FREE = 1, OVER_HEAP = 1.4f;

    /// <summary>The share of a bucket that still counts as a load.</summary>
    private const float EMPTY = 0.1f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    public static Act Digging(Vector2 hole)
    {
        var bites = new Bites(With, hole);
        return Coaches.CoachLevers(
        [
            new(KrText.Hint_digger, static task => KrMachineManager.CurrentMachineID != task.Mission.selectedMachine),
            .. bites.Approach,
            .. TippingAside(hole, bites, bites.HasLoad),
            .. bites.Hints,
        ]);
    }

    /// <summary>What is in the bucket when the hole is done. For the largest diggers that is all of it.</summary>
    public static Act Emptying(Vector2 hole)
    {
        var bites = new Bites(With, hole);
        return Coaches.CoachLevers(
        [
            new(KrText.Hint_digger, static task => KrMachineManager.CurrentMachineID != task.Mission.selectedMachine),
            new(KrText.Hint_wakeArm, With(static digger => When.Drives(digger.Machine))),
            .. TippingAside(hole, bites, With(static digger => When.Filled(digger.Machine, EMPTY, digger.Load))),
        ]);
    }

    private static KrMissionHint[] TippingAside(Vector2 hole, Bites bites, Situation hasLoad)
    {
        Situation isLow = When.From(With(static digger => When.Lower(digger, FREE)),
            When.Not(With(static digger => When.Lower(digger, OVER_HEAP))));
        Situation canLift = With(static digger => When.Before(digger.Machine, digger.Boom, IS_UP));
        Situation isOverHole = With(digger => When.PointsTo(digger, hole, ASIDE));
        return
        [
            .. bites.Curl(When.All(hasLoad, isOverHole)),
            new(KrText.Hint_lift, When.All(hasLoad, isOverHole, isLow, canLift)) { Control = Right },
            new(KrText.Lesson_swingAside, When.All(hasLoad, isOverHole)) { Control = Left },
            .. bites.Empty(hasLoad),
        ];
    }

    /// <summary>The numbers of a machine's arm.</summary>
    public static Digger DiggerOf(MachineDefinition machine) =>
        machine is Backhoe ? Digger.Backhoe(machine.Id) : Digger.Excavator(machine.Id);

    /// <summary>The player may have chosen any of the family.</summary>
    private static Situation With(Func<Digger, Situation> make)
    {
        MachineID chosen = MachineID.Undefined;
        Situation isSo = static _ => false;
        return task =>
        {
            if (chosen != task.Mission.selectedMachine)
            {
                chosen = task.Mission.selectedMachine;
                MachineDefinition? machine = Array.Find(AllMachines.Definitions, machine => machine.Id == chosen);
                if (machine is not null) isSo = make(DiggerOf(machine));
            }
            return isSo(task);
        };
    }
}
