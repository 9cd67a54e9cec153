using Kr.Content.World;
using Kr.Localization;
using Kr.Mission;
using Kr.Scene.Terrain;
using Kr.UI;

namespace Kr.Content.Missions;

/// <summary>Looks on while earth is pushed to where it belongs. An arrow on the ground shows each push.</summary>
/// <param name="push">What to do once the blade is down.</param>
internal sealed class BladeCoach(Vector2 place, KrText push = KrText.Hint_push) : GroundCoach(place)
{
    /// <summary>Metres from the work to which a machine may back up.</summary>
    private const float BACKS_UP = 26;

    private readonly PushArrow arrow = new();
    private readonly Latch isAtWork = new();
    private readonly NextPush next = new();
    private bool hasExplained;

    private PlayersDozer Dozer => next.Dozer;

    /// <summary>A dozer would drag earth back. A grader smooths the ground once more.</summary>
    private Word BackUp => Word.Named(Dozer.TurnsWhereItStands && Dozer.IsBladeLow ? KrText.Hint_raiseAndBack : KrText.Hint_nextPush);

    public override void Forget() => arrow.Show(null);

    protected internal override Word? Decide(KrMissionCondition task)
    {
        PushLine? line = null;
        Word? word = !Dozer.Find() ? When.ChangeTo(KrText.Hint_blade)
            : !isAtWork.Holds(!IsFar(task), !IsFar(task, BACKS_UP)) ? Dozer.IsHeldAhead ? BackUp : Arrive(task)
            : Lead(task, out line);
        if (word is { } told && line is not null) return told with { Draw = () => arrow.Show(line) };
        arrow.Show(line);
        return word;
    }

    private Word? Lead(KrMissionCondition task, out PushLine? line)
    {
        ExplainColours(task);
        NextPush.Way way = next.Find(task);
        line = next.Push;
        return way switch
        {
            NextPush.Way.Back => BackUp,
            NextPush.Way.Ahead when Dozer.IsRipping => KrText.Push_teethUp,
            NextPush.Way.Ahead => Dozer.SetHeight() ?? TellInTheWay(task) ?? Push(line),
            _ => Word.Named(KrText.Hint_turnToPush, Word.TurnKey(way == NextPush.Way.Right ? 1 : -1)),
        };
    }

    /// <summary>Where ground is only taken away, there is one colour, and nothing to mix up.</summary>
    private void ExplainColours(KrMissionCondition task)
    {
        if (hasExplained || task is not KrConditionTerrainBase { ConditionType: TerrainConditionType.FLATTEN }) return;
        hasExplained = true;
        string text = KrText.Hint_colours.Translate();
        KrUIWindowController.ShowMessageWindow(text, KrUIMessageWindow.KrUIMessageWindowData.TimeToRead(text));
    }

    /// <summary>He steers to the arrow's end. Null while it lies behind him, and earth still goes.</summary>
    private Word? Push(PushLine? line) => line is not { } way ? KrText.Hint_rest
        : way.DistanceOf(Dozer.Place) > way.Length ? null : Word.To(way.End.At(Dozer.Machine.GetPosition().Y), push);
}
