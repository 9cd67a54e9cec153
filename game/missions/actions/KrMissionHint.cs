using Kr.Localization;

namespace Kr.Mission;

/// <summary>What to do next in one situation.</summary>
/// <param name="Word">What is told. A text alone is enough where nothing else has to be said of it.</param>
/// <param name="IsDue">Whether the player is in that situation. It is asked several times a second.</param>
public sealed record KrMissionHint(Word Word, Func<KrMissionCondition, bool> IsDue) : IKrHintGuide
{
    public KrText Text => Word.Text;

    /// <summary>Where the player has to go: a sign stands there, and the way is shown.</summary>
    public Func<KrMissionCondition, Vector3>? Goal { get; init; }

    /// <summary>What the text names, if it has a place for it.</summary>
    public Func<KrMissionCondition, string>? Name { get; init; }

    /// <summary>Others that are due as well wait for it, wherever it stands among them.</summary>
    public bool ComesFirst { get; init; }

    public Word? Look(KrMissionCondition task) => !IsDue(task) ? null : Word with
    {
        Name = Name?.Invoke(task) ?? Word.Name,
        Goal = Goal?.Invoke(task) ?? Word.Goal,
    };
}
