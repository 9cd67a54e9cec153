using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while earth is pushed to where it belongs.</summary>
internal sealed class BladeCoach : GroundCoach
{
    /// <summary>Metres from the work from which a machine on wheels may still begin.</summary>
    private const float BACKS_UP = 26;

    private readonly PlayersDozer dozer = new();
    private readonly NextPush next;
    private readonly NextLane lane;
    private readonly KrText push;

    public BladeCoach(Vector2 place, KrText push = KrText.Hint_push) : base(place)
    {
        this.push = push;
        next = new(dozer);
        lane = new(dozer);
    }

    protected internal override Word? Decide(KrMissionCondition task)
    {
        if (!dozer.Find()) return When.ChangeTo(KrText.Hint_blade);
        if (IsFar(task, dozer.TurnsWhereItStands ? ARRIVED : BACKS_UP)) return dozer.IsHeldAhead ? KrText.Hint_nextPush : Arrive(task);
        if (!dozer.TurnsWhereItStands) return lane.Find(task) is { } end ? dozer.SetHeight() ?? Word.To(end, push) : BackUp;
        NextPush.Way way = next.Find(task);
        return way switch
        {
            NextPush.Way.There => Word.To(next.Stand.At(PlaceOf(task).Y), KrText.Hint_toHole),
            NextPush.Way.Back => BackUp,
            NextPush.Way.Ahead => dozer.IsRipping ? KrText.Push_teethUp : dozer.SetHeight() ?? ShowRest(task) ?? push,
            _ => Word.Named(KrText.Hint_turnToPush, Word.TurnKey(way == NextPush.Way.Right ? 1 : -1)),
        };
    }

    private static Word BackUp => new(KrText.Hint_nextPush) { IsAim = true };
}
