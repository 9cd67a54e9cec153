using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>
/// Looks on while a heap is taken away: with a digger, or with a blade that pushes it aside. Whoever sits in either needs no other machine.
/// </summary>
internal sealed class HeapCoach(Vector2 heap) : HintGuide
{
    private readonly BladeCoach blade = new(heap);
    private readonly DiggingCoach digger = new(heap);

    /// <summary>The player has the right machine for it, or is told of one: he isn't sent to a dealer.</summary>
    public bool HasMachine(KrMissionCondition task) => PlayersDozer.IsPlayersSeat || LargerMachine.ForHeap(task, heap) is not null;

    public override void Forget() => blade.Forget();

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (PlayersDozer.IsPlayersSeat) return blade.Decide(task);
        blade.Forget();
        return LargerMachine.ForHeap(task, heap) ?? digger.Decide(task);
    }
}
