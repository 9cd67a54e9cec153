using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while earth is pushed to where it belongs.</summary>
internal sealed class BladeCoach : GroundCoach
{
    private readonly PlayersDozer dozer = new();
    private readonly NextPush next;
    private readonly KrText push;

    public BladeCoach(Vector2 place, KrText push = KrText.Hint_push) : base(place)
    {
        this.push = push;
        next = new(dozer);
    }

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (!dozer.Find()) return KrText.Hint_blade;
        if (IsFar(task)) return dozer.IsHeldAhead ? KrText.Hint_nextPush : Arrive(task);
        NextPush.Way way = next.Find(task);
        return way switch
        {
            NextPush.Way.There => Word.To(next.Stand.At(PlaceOf(task).Y), KrText.Hint_toHole),
            NextPush.Way.Back => new Word(KrText.Hint_nextPush) { IsAim = true },
            NextPush.Way.Ahead => dozer.IsRipping ? KrText.Push_teethUp : dozer.SetHeight() ?? ShowRest(task) ?? push,
            _ => Word.Named(KrText.Hint_turnToPush, dozer.KeysToTurn(way == NextPush.Way.Right ? 1 : -1)),
        };
    }
}
