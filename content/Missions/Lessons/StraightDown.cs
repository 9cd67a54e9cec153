/*
 * Teaches drilling with one given rig, which arrives folded and is unfolded through its menu. The
 * drilling itself is a single Drill step, accompanied by four guiding steps: set the drill head,
 * drill, set a pipe, drill on. Each guide watches one flag of the drilling condition and brings
 * its own coach. All of them refer to hole number 1 at the same spot.
 */
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.Lessons;

/// <summary>The drilling rig, from its folded mast to the bottom of the hole. No concrete follows.</summary>
internal sealed class StraightDown : Lesson
{
    /// <summary>
    /// The rig's place is derived from this too, so moving the hole moves the rig with it.
    /// </summary>
    private static readonly Vector2 hole = new(0, 4);

    /// <summary>From the middle of the rig to its drill.</summary>
    private const float Reach = 3.95f;

    public override string Id => "Tutorial_75x50_RotaryDrill_01";

    protected override KrMachine.MachineID OnlyMachine => BR_ZE28_RotaryDrill;

    /// <summary>
    /// The order of the guides follows the work: the head goes in before the pipe, and each is
    /// drilled down before the next step.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens([.. Tidy(), BringFolded(), Hedda(KrText.StraightDown_begin, KrText.StraightDown_rock)]),
            Menu(BR_ZE28_RotaryDrill, Function.Machine_EnableTransportState, KrText.Drill_unfold).Opens(DrillingCoach.Unfolding()),
            Guide(
                Told(static lesson => lesson.firstPipeSet = true, DrillingCoach.Setting(KrCargoManager.CARGOID_DRILLHEAD, hole)),
                Told(static lesson => lesson.firstHoleDrilled = true, DrillingCoach.Drilling(hole)),
                Told(static lesson => lesson.secondPipeSet = true, DrillingCoach.Setting(KrCargoManager.CARGOID_DRILLPIPE, hole)),
                Told(static lesson => lesson.secondHoleDrilled = true, DrillingCoach.Drilling(hole)))
            & Drill(1, hole),
            Happens(Hedda(KrText.StraightDown_done)),
        ],
    ];

    private static Act BringFolded() => Act.Of<KrActionSetMachine>("Bring the rig", static bring =>
    {
        bring.machineID = BR_ZE28_RotaryDrill;
        // The rig stands Reach short of the hole along Z, at 4 - 3.95 = 0.05, which brings its
        // drill over the hole without driving.
        bring.position = new(hole.X, 0.05f, hole.Y - Reach);
        bring.rentMachine = true;
        bring.switchToMachine = true;
        bring.isFolded = true;
    });

    /// <summary>Helps until a step of the drilling is done.</summary>
    private static Step Told(Action<KrConditionDrillingTutorial> choose, Act coach) =>
        Step.Of<KrConditionDrillingTutorial>("Lesson", 0, lesson =>
        {
            // Has to be the number given to Drill, or the guides would follow another hole.
            lesson.drillingConditionID = HoleUid(1);
            choose(lesson);
        }).Opens(coach);
}
