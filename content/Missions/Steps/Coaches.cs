using System.Numerics;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.MachineParts;
using static Kr.MachineSystem.KrMachine;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>Looks on at a kind of work and tells the next thing to do. Each kind is written once, here.</summary>
internal static class Coaches
{
    /// <summary>Metres within which the bucket is over its work, and over the ground from which it counts as raised.</summary>
    private const float OVER_WORK = 1.9f, OVER_BED = 1.5f, RAISED = 0.7f, CLEAR_OF_BED = 2.2f;

    private const float HAS_A_LOAD = 0.35f;

    public static Act Coach(params KrMissionHint[] hints) => Act.Of<KrActionCoach>("Coach", coach => coach.hints.AddRange(hints));

    /// <summary>Digs a hole with an excavator and loads a truck beside it.</summary>
    public static Act Digging(MachineID excavator, Vector2 hole, MachineID truck) => Coach(
        new(KrText.Hint_excavator, When.Outside(excavator)),
        new(KrText.Hint_wakeArm, When.Drives(excavator)),
        new(KrText.Hint_lift, When.All(HasLoad(excavator), When.Not(When.Raised(excavator, Bucket, CLEAR_OF_BED)),
            When.Aside(excavator, Bucket, truck, OVER_BED)), InputElement.Thumbstick_Right),
        new(KrText.Hint_swingOver, When.All(HasLoad(excavator), When.Aside(excavator, Bucket, truck, OVER_BED)), InputElement.Thumbstick_Left),
        new(KrText.Hint_open, HasLoad(excavator), InputElement.Thumbstick_Right),
        new(KrText.Hint_swingBack, When.Aside(excavator, Bucket, hole, OVER_WORK), InputElement.Thumbstick_Left),
        new(KrText.Hint_lower, When.Raised(excavator, Bucket, RAISED), InputElement.Thumbstick_Right),
        new(KrText.Hint_bite, static _ => true, InputElement.Thumbstick_Right));

    private static Func<KrMissionCondition, bool> HasLoad(MachineID excavator) => When.Filled(excavator, HAS_A_LOAD, BucketLoad);
}
