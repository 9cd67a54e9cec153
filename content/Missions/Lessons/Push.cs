using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;

namespace Kr.Content.Missions.Lessons;

/// <summary>A bulldozer tears up firm ground, and pushes the hill of a giant mole back into its hole.</summary>
internal sealed class Push : Lesson
{
    /// <summary>Of the push arms.</summary>
    private const int Blade = 10;

    /// <summary>Sixty square metres to be ripped.</summary>
    private static readonly Patch crust = Patch.Box(0, new(-10, 4), 6, 10);

    private static readonly Vector2 hill = new(8, 0), hole = new(8, 8.5f);

    /// <summary>Metres. In a deeper hole a small bulldozer gets stuck.</summary>
    private const float High = 0.3f;

    /// <summary>The hill and its hole.</summary>
    private static readonly Patch mound = Patch.Box(0, new(8, 4), 6, 15);

    public override string Id => "Tutorial_75x50_Dozer_01";

    protected override IEnumerable<MachineDefinition> Machines => Family(static machine => machine is Dozer);

    public override Step[][] Parts =>
    [
        [
            Happens([.. Tidy(mound, Patch.Box(0, hill, 6, 6).Heaped(High), Patch.Box(0, hole, 6, 6).Heaped(-High)),
                Lend(new(-10, -8), 0), Hedda(KrText.Push_begin)]),
            Guide(MenuOfChosen(Function.Machine_EnableRipping, KrText.Hint_teeth))
            & Rip(crust, minutes: 1.5f).Opens(GroundCoach.Ripping(new(-10, 4))),
            MenuOfChosen(Function.Machine_DisableRipping, KrText.Push_teethUp).Opens(Hint(KrText.Push_teethUp)),
        ],
        [
            Happens(Lend(new(8, -9), 0), Hedda(KrText.Push_mole)),
            Move(static _ => Blade, 0, 0.35f, KrText.Push_blade),
            Level(mound, minutes: 2).Opens(GroundCoach.Pushing(hill)),
            Happens(Hedda(KrText.Push_done)),
        ],
    ];
}
