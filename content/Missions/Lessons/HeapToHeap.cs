using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Kr.Content.Missions.Lessons;

/// <summary>A bucketful from one heap to where another is wanted, and some more onto a truck.</summary>
internal sealed class HeapToHeap : Lesson
{
    /// <summary>Two bucketfuls of a small wheel loader, or three of the smallest machine. Nobody comes back for a last handful.</summary>
    private const float CubicMetres = 1.1f;

    private const float MinutesOfLoading = 2.5f;

    /// <summary>Degrees: the truck shows its side to whoever backs out of the heap.</summary>
    private const float TruckTurned = 36;

    /// <summary>What is tipped out first lies neither between heap and truck nor behind whoever backs up there.</summary>
    private static readonly Vector2 heap = new(9, 8), newHeap = new(-10, -7), truck = new(-7, 9);

    public override string Id => "Tutorial_75x50_Loader_01";

    protected override IEnumerable<MachineDefinition> Machines => Family(static machine => machine is WheelLoader or SkidLoader);

    public override Step[][] Parts =>
    [
        [
            Happens([.. Tidy(Patch.Box(0, heap, 10, 10).Heaped(1.7f)), Lend(new(9, -9), 0), Hedda(KrText.HeapToHeap_begin)]),
            Load(0.5f).Opens(Coaches.CoachLeversOn(Shifts)),
            Go(newHeap).Opens(Coaches.CoachLeversOn(Shifts)),
            Tip().Opens(Coaches.CoachLeversOn(Shifts)).Closes(Hedda(KrText.HeapToHeap_truck)), // before he drives on
        ],
        [
            Happens(Bring(Ostrin_T66_Dumper6x4, truck, TruckTurned, isLent: true)),
            FillTheTruck().Opens(Coaches.CoachLevers(static () => new LoaderCoach(heap, truck: Ostrin_T66_Dumper6x4))),
            Happens(Hedda(KrText.HeapToHeap_done)),
        ],
    ];

    private static LoaderCoach Shifts() => new(heap, newHeap);

    private static Step FillTheTruck() => Step.Of<KrConditionMachineFill>("Load the truck", MinutesOfLoading, static condition =>
    {
        condition.holders.machineID = Ostrin_T66_Dumper6x4;
        condition.useFillState = false;
        condition.fillAmount = CubicMetres;
        condition.metaData.useCustomDescription = true;
        condition.metaData.customDescriptionID = KrText.HeapToHeap_load;
    });
}
