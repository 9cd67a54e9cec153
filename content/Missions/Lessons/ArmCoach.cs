using System.Numerics;
using Kr.Content.Machines;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using static Kr.Content.Missions.Coaches;
using static Kr.MachineSystem.KrMachine;
using static Kr.UI.KrUIVirtualInput;
using Situation = System.Func<Kr.Mission.KrMissionCondition, bool>;

namespace Kr.Content.Missions.Lessons;

/// <summary>Looks on while the chosen excavator or backhoe digs a hole and tips beside it.</summary>
internal static class ArmCoach
{
    /// <summary>Metres within which the bucket is over the hole, and from the ground to its pin when it swings freely.</summary>
    private const float OVER_HOLE = 2.6f, FREE = 1.9f;

    /// <summary>
    /// Shares of a bucket: worth emptying, worth it when the arm is in, and what is left in one that has been emptied.
    /// </summary>
    private const float LOADED = 0.5f, SOME = 0.2f, EMPTY = 0.08f;

    /// <summary>The share of its way that the arm is pushed out before a bite.</summary>
    private const float READY = 0.6f;

    private const InputElement Left = InputElement.Thumbstick_Left, Right = InputElement.Thumbstick_Right;

    public static Act Digging(Vector2 hole)
    {
        Situation isCurled = With(static digger => When.Before(digger.Machine, digger.Bucket, IS_CURLED));
        Situation isIn = With(static digger => When.Before(digger.Machine, digger.Stick, IS_IN));
        Situation isLow = With(static digger => When.Lower(digger.Machine, digger.Bucket, FREE));
        Situation canLift = With(static digger => When.Before(digger.Machine, digger.Boom, IS_UP));
        Situation hasSome = With(static digger => When.Filled(digger.Machine, SOME, digger.Load));
        Situation isFull = With(static digger => When.Filled(digger.Machine, LOADED, digger.Load));
        Situation hasLoad = task => isFull(task) || hasSome(task) && (isIn(task) || isCurled(task)); // no bite makes it more
        Situation isAside = With(digger => When.Aside(digger.Machine, digger.Bucket, hole, OVER_HOLE));
        Situation isInTheAir = With(static digger => When.InTheAir(digger));
        return Coaches.Coach(
            new(KrText.Hint_digger, static task => KrMachineManager.CurrentMachineID != task.Mission.selectedMachine),
            new(KrText.Hint_wakeArm, With(static digger => When.Drives(digger.Machine))),
            new(KrText.Hint_curl, When.All(hasLoad, When.Not(isAside), When.Not(isCurled))) { Control = Right },
            new(KrText.Hint_lift, When.All(hasLoad, When.Not(isAside), isLow, canLift)) { Control = Right },
            new(KrText.Lesson_swingAside, When.All(hasLoad, When.Not(isAside))) { Control = Left },
            new(KrText.Hint_open, When.All(isAside, With(static digger => When.Filled(digger.Machine, EMPTY, digger.Load))))
            {
                Control = Right,
            },
            new(KrText.Hint_swingBack, ArmReach.PointsPast) { Control = Left },
            new(KrText.Hint_pointDown, When.All(isInTheAir, With(static digger => When.Before(digger.Machine, digger.Bucket, IS_IN))))
            {
                Control = Right,
            },
            new(KrText.Hint_pointBack, When.All(isInTheAir, ArmReach.HasTeethAway)) { Control = Right },
            LastEarth.Hint,
            new(KrText.Hint_lower, When.All(isInTheAir, LastEarth.IsHere, When.Not(isIn))) { Control = Right },
            new(KrText.Hint_reachOut, When.All(isInTheAir, With(static digger => When.Before(digger.Machine, digger.Stick, READY))))
            {
                Control = Left,
            },
            new(KrText.Hint_lower, isInTheAir) { Control = Right },
            new(KrText.Hint_bite, When.Not(isIn)) { Control = Left },
            new(KrText.Hint_liftEmpty, static _ => true) { Control = Right });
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
