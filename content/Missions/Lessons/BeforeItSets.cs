using Kr.Content.Machines;
using Kr.Localization;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;

namespace Kr.Content.Missions.Lessons;

/// <summary>Concrete from the chute to the last corner of a slab that is shaped like a boot.</summary>
internal sealed class BeforeItSets : Lesson
{
    private const string Plant = "TutorialArea";

    /// <summary>Enough for the boot.</summary>
    private const float LOAD = 0.5f;

    /// <summary>The boot's middle.</summary>
    private static readonly Vector2 middle = new(0, -12);

    /// <summary>Three cubic metres: the shaft, and the foot with its toe.</summary>
    private static readonly Slab boot = new(0.25f,
        new(middle.X - 1.5f, middle.Y - 2, 1.8f, 4), new(middle.X + 0.3f, middle.Y - 2, 2.4f, 2));

    /// <summary>On the road that leads below the chutes.</summary>
    private static readonly Vector2 start = new(34, -78);

    public override string Id => "Tutorial_75x50_Concrete_01";

    protected override IEnumerable<MachineDefinition> Machines => Family(static machine => machine is MixerTruck or PumpTruck);

    public override Step[][] Parts =>
    [
        [
            Happens([.. Tidy(), Lend(start, -90), Hedda(KrText.BeforeItSets_begin)]),
            Load(LOAD).Opens(PouringCoach.Pouring(middle, Plant)),
            Happens(Hedda(KrText.BeforeItSets_boot)),
            Pour(boot, minutes: 3, isPaid: false).Opens(PouringCoach.Pouring(middle, Plant)),
            Happens(Hedda(KrText.BeforeItSets_done)),
        ],
    ];
}
