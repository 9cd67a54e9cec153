/*
 * Lays out a bumpy green and has it worked by two machines in turn. The grader lowers its blade
 * and sculpts the patch until the share asked for is done; then it is put aside and a compactor
 * takes its place to roll the same patch. Both parts use green, so moving it also means moving the
 * starting places and the coaches' targets.
 */
using Kr.Content.Machines;
using Kr.Localization;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.Lessons;

/// <summary>A grader shaves a bowling green, and a roller makes it firm.</summary>
internal sealed class Shave : Lesson
{
    private const float WAVES = 0.14f;

    /// <summary>Of the drawbar that carries the blade.</summary>
    private const int Blade = 10;

    /// <summary>Eighty square metres.</summary>
    private static readonly Patch green = Patch.Box(0, new(0, 4), 5, 16);

    /// <summary>
    /// The Id speaks of a dozer, but Machines admits motor graders only.
    /// </summary>
    public override string Id => "Tutorial_75x50_Dozer_02";

    protected override IEnumerable<MachineDefinition> Machines => Family(static machine => machine is MotorGrader);

    /// <summary>
    /// The green reaches from -4 to 12 along Z. The grader starts at -14 and the compactor at -12,
    /// both short of its edge.
    /// </summary>
    public override Step[][] Parts =>
    [
        [
            Happens([.. Tidy(green.Bumpy(WAVES)), Lend(new(0, -14), 0), Hedda(KrText.Shave_begin)]),
            Move(static _ => Blade, 0, 0.4f, KrText.Shave_blade),
            Sculpt(green, minutes: 3.5f, done: 0.7f).Opens(GroundCoach.Pushing(new(0, 4), KrText.Shave_shave)),
        ],
        [
            Happens(PutAside(new(12, 0), 0), Bring(Quist_C11_Compactor, new(0, -12), 0, isLent: true, isEntered: true),
                Hedda(KrText.Shave_firm)),
            Guide(Menu(Quist_C11_Compactor, Function.Machine_EnableCompacting, KrText.Hint_drum))
            & Roll(green, minutes: 2).Opens(GroundCoach.Rolling(new(0, 4))),
            Happens(Hedda(KrText.Shave_done)),
        ],
    ];
}
