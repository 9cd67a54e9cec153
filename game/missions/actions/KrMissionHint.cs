using Kr.Localization;

namespace Kr.Mission;

/// <summary>What to do next in one situation.</summary>
/// <param name="IsDue">Whether the player is in that situation. It is asked several times a second.</param>
public sealed record KrMissionHint(KrText Text, Func<KrMissionCondition, bool> IsDue) : IKrHintGuide
{
    /// <summary>Where the player has to go: a sign stands there, and the way is shown.</summary>
    public Func<KrMissionCondition, Vector3>? Goal { get; init; }

    /// <summary>What the text names, if it has a place for it.</summary>
    public Func<KrMissionCondition, string>? Name { get; init; }

    /// <summary>It says how far off something is, which nobody knows from before.</summary>
    public bool IsAim { get; init; }

    /// <summary>It is told over the menu that is open, and not over the world.</summary>
    public bool IsForMenu { get; init; }

    /// <summary>Others that are due as well wait for it, wherever it stands among them.</summary>
    public bool ComesFirst { get; init; }

    public Word? Look(KrMissionCondition task) => !IsDue(task) ? null : new Word(Text, Name?.Invoke(task) ?? "")
    {
        Goal = Goal?.Invoke(task),
        IsAim = IsAim,
        IsForMenu = IsForMenu,
    };
}
