using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while earth is pushed to where it belongs. An arrow on the ground shows each push.</summary>
internal sealed class BladeCoach : GroundCoach
{
    /// <summary>Metres from the work to which a machine may back up.</summary>
    private const float BACKS_UP = 26;

    private readonly PlayersDozer dozer = new();
    private readonly PushArrow arrow = new();
    private readonly Latch isAtWork = new();
    private readonly NextPush next;
    private readonly KrText push;

    public BladeCoach(Vector2 place, KrText push = KrText.Hint_push) : base(place)
    {
        this.push = push;
        next = new(dozer);
    }

    /// <summary>A dozer would drag earth back. A grader smooths the ground once more.</summary>
    private Word BackUp => Word.Named(dozer.TurnsWhereItStands && dozer.IsBladeLow ? KrText.Hint_raiseAndBack : KrText.Hint_nextPush);

    public override void Forget() => arrow.Show(null);

    protected internal override Word? Decide(KrMissionCondition task)
    {
        PushLine? line = null;
        Word? word = !dozer.Find() ? When.ChangeTo(KrText.Hint_blade)
            : !isAtWork.Holds(!IsFar(task), !IsFar(task, BACKS_UP)) ? dozer.IsHeldAhead ? BackUp : Arrive(task)
            : Lead(task, out line);
        arrow.Show(line);
        return word;
    }

    private Word? Lead(KrMissionCondition task, out PushLine? line)
    {
        NextPush.Way way = next.Find(task);
        line = next.Push;
        return way switch
        {
            NextPush.Way.Back => BackUp,
            NextPush.Way.Ahead when dozer.IsRipping => KrText.Push_teethUp,
            NextPush.Way.Ahead => dozer.SetHeight() ?? TellInTheWay(task) ?? Push(line),
            _ => Word.Named(KrText.Hint_turnToPush, Word.TurnKey(way == NextPush.Way.Right ? 1 : -1)),
        };
    }

    /// <summary>Who can't turn where he stands steers to the arrow's end.</summary>
    private Word Push(PushLine? line) => line is not { } way ? KrText.Hint_rest
        : dozer.TurnsWhereItStands ? push : Word.To(way.End.At(dozer.Machine.GetPosition().Y), push);
}
