using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Looks on while earth is pushed to where it belongs. An arrow on the ground shows each push.</summary>
internal sealed class BladeCoach : GroundCoach
{
    /// <summary>Metres from the work from which a machine on wheels may still begin.</summary>
    private const float BACKS_UP = 26;

    private readonly PlayersDozer dozer = new();
    private readonly PushArrow arrow = new();
    private readonly NextPush next;
    private readonly NextLane lane;
    private readonly KrText push;

    public BladeCoach(Vector2 place, KrText push = KrText.Hint_push) : base(place)
    {
        this.push = push;
        next = new(dozer);
        lane = new(dozer);
    }

    private static Word BackUp => new(KrText.Hint_nextPush) { IsAim = true };

    public override void Forget() => arrow.Show(null);

    protected internal override Word? Decide(KrMissionCondition task)
    {
        PushLine? line = null;
        Word? word = !dozer.Find() ? When.ChangeTo(KrText.Hint_blade)
            : IsFar(task, dozer.TurnsWhereItStands ? ARRIVED : BACKS_UP) ? dozer.IsHeldAhead ? BackUp : Arrive(task)
            : dozer.TurnsWhereItStands ? LeadTracks(task, out line) : LeadWheels(task, out line);
        arrow.Show(line);
        return word;
    }

    private Word? LeadWheels(KrMissionCondition task, out PushLine? line)
    {
        line = lane.Find(task);
        return line is { } way ? dozer.SetHeight() ?? Word.To(way.End.At(dozer.Machine.GetPosition().Y), push) : BackUp;
    }

    private Word? LeadTracks(KrMissionCondition task, out PushLine? line)
    {
        NextPush.Way way = next.Find(task);
        line = next.Push;
        return way switch
        {
            NextPush.Way.There => Word.To(line!.Value.Stand.At(PlaceOf(task).Y), KrText.Hint_toHole),
            NextPush.Way.Back => BackUp,
            NextPush.Way.Ahead when dozer.IsRipping => KrText.Push_teethUp,
            NextPush.Way.Ahead => dozer.SetHeight() ?? TellInTheWay(task) ?? (line is null ? KrText.Hint_rest : push),
            _ => Word.Named(KrText.Hint_turnToPush, Word.TurnKey(way == NextPush.Way.Right ? 1 : -1)),
        };
    }
}
