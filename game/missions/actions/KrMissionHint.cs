using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>What to do next in a certain situation.</summary>
/// <param name="IsDue">Whether the player is in that situation. It is asked several times a second.</param>
public sealed record KrMissionHint(KrText Text, Func<KrMissionCondition, bool> IsDue)
{
    /// <summary>The control on the screen with which it is done, if there is one.</summary>
    public KrUIVirtualInput.InputElement Control { get; init; } = KrUIVirtualInput.InputElement.None;

    /// <summary>Where the player has to go: a sign stands there, and the way is shown.</summary>
    public Func<KrMissionCondition, Vector3>? Goal { get; init; }

    /// <summary>The corners of the place on which a machine has to stand, in the task's own space: it is painted on the ground.</summary>
    public Func<KrMissionCondition, List<Vector3>>? Stand { get; init; }

    /// <summary>A machine may stand anywhere within these corners.</summary>
    public bool IsRoomy { get; init; }

    /// <summary>The goal is a very spot near the machine: its sign is small, and stands right above it.</summary>
    public bool IsSpot { get; init; }

    /// <summary>It teaches a control, and isn't needed any more by who knows it. A way has to be shown each time.</summary>
    public bool IsLesson => !IsAim && (Goal is null || IsSpot && Control != KrUIVirtualInput.InputElement.None);

    /// <summary>It says how far off something is, which nobody knows from before.</summary>
    public bool IsAim { get; init; }

    /// <summary>What the text names, if it has a place for it.</summary>
    public Func<KrMissionCondition, string>? Detail { get; init; }

    /// <summary>The entry of the machine's menu with which it is done: it is highlighted there.</summary>
    public Func<KrText>? MenuEntry { get; init; }

    /// <summary>It is told over the menu that is open, and not over the world.</summary>
    public bool IsForMenu { get; init; }

    /// <summary>Others that are due as well wait for it, wherever it stands among them.</summary>
    public bool ComesFirst { get; init; }

    /// <summary>It names the key that opens the list of machines, or the menu that opens that of cranes.</summary>
    public bool LeadsToList => Text == KrText.Hint_cranePad || ControlIcons.IsIn(Text.Translate(), "Machines");

    private (KrText, object, KrUIVirtualInput.InputElement, bool, bool, bool, bool) Manner =>
        (Text, IsDue, Control, IsAim, IsSpot, Goal is null, Stand is null);

    /// <summary>The same is said, perhaps of another key or place: a guide makes it anew with each look.</summary>
    public bool Equals(KrMissionHint? other) => other is not null && Manner.Equals(other.Manner);

    public override int GetHashCode() => Manner.GetHashCode();
}
