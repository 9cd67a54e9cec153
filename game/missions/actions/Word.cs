using Kr.Localization;
using Kr.UI;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using InputElement = Kr.UI.KrUIVirtualInput.InputElement;

namespace Kr.Mission;

/// <summary>What the player is told next: a text, the controls with which it is done, and a place.</summary>
/// <param name="Name">What the text names, such as a machine.</param>
public readonly record struct Word(KrText Text, string Name = "")
{
    /// <summary>The controls that the text has a place for, all at once. As texts write them, without "KEY".</summary>
    public string[] Keys { get; init; } = [];

    /// <summary>Where the player has to go: a sign stands there, and the way is shown.</summary>
    public Vector3? Goal { get; init; }

    /// <summary>Finds the corners of the place on which a machine has to stand, in the task's own space: it is painted there.</summary>
    public Func<List<Vector3>>? Stand { get; init; }

    /// <summary>Draws on the ground what the text speaks of. Both change in the same moment.</summary>
    public Action? Draw { get; init; }

    /// <summary>A machine may stand anywhere within these corners.</summary>
    public bool IsRoomy { get; init; }

    /// <summary>The goal is a very spot near the machine: its sign is small, and stands right above it.</summary>
    public bool IsSpot { get; init; }

    /// <summary>The machine has reached its goal: the lever is shown with which it works there.</summary>
    public bool IsThere { get; init; }

    /// <summary>It says how far off something is, which nobody knows from before.</summary>
    public bool IsAim { get => field || TakesOrLetsGo; init; }

    /// <summary>It is told over the menu that is open, and not over the world.</summary>
    public bool IsForMenu { get; init; }

    /// <summary>The entries of menus with which it is done: they light up. A machine and what it carries may have one each.</summary>
    public Function[] Entries { get; init; } = [];

    /// <summary>It names the key that brings a crane's arm past what stands in its way.</summary>
    public bool LeadsArmPast { get; init; }

    /// <summary>It brings the hook nearer to its goal, and doesn't get anything out of the way first.</summary>
    public bool MovesHook { get; init; }

    /// <summary>The text that says the same and names the piece to which the hook goes.</summary>
    public KrText? TextWithPiece { get; init; }

    /// <summary>What stands in the text's place.</summary>
    public string Detail => string.Join(' ', Keys.Select(ControlIcons.TagOf).Prepend(Name)).Trim();

    /// <summary>All controls that it names.</summary>
    public string[] Controls => [.. Text.Controls, .. Keys];

    /// <summary>The lever on the screen with which it is done, if there is one.</summary>
    public InputElement Control => IsOnTheWay || TakesOrLetsGo ? InputElement.None : ControlIcons.LeverOf(Controls);

    /// <summary>It teaches a control, so players who know that aren't told again. A way has to be shown each time.</summary>
    public bool IsLesson => !IsAim && (Goal is null || (IsSpot || IsThere) && Control != InputElement.None);

    /// <summary>It names the key that opens the list of machines, or the menu that opens that of cranes.</summary>
    public bool LeadsToList => IsDoneBy(Function.CraneArea_OpenCraneSelection) || Text.Controls.Contains("Machines");

    /// <summary>It is about a machine in which the player doesn't sit, and shows no way there.</summary>
    public bool IsForOtherMachine { get => Goal is null && (field || LeadsToList); init; }

    /// <summary>It is done with this entry of a menu.</summary>
    public bool IsDoneBy(Function entry) => Entries.Contains(entry);

    /// <summary>The same is said of the same thing, perhaps of another place.</summary>
    public bool SaysAs(Word other) => Manner.Equals(other.Manner);

    private (KrText, string, bool, bool, bool, bool, bool) Manner =>
        (Text, Detail, IsAim, IsSpot, IsThere, Goal is null, Stand is null);

    private bool IsOnTheWay => Goal is not null && !IsSpot && !IsThere;

    /// <summary>That key also takes back what it does: who still read it a moment later would press it twice.</summary>
    private bool TakesOrLetsGo => Text.Controls.Contains("Hook");

    public static implicit operator Word(KrText text) => new(text);

    public static Word To(Vector3 goal, KrText text) => new(text) { Goal = goal };

    public static Word OverMenu(KrText text) => new(text) { IsForMenu = true };

    /// <summary>Lights up the entries of menus with which it is done.</summary>
    public static Word Choose(KrText text, params Function[] entries) => new(text) { Entries = entries };

    /// <summary>Names the keys that bring something nearer to where it has to be.</summary>
    public static Word Named(KrText text, params string[] keys) => new(text) { Keys = keys, IsAim = true };

    /// <summary>The key that turns a crane or a drilling rig to the side where a place lies.</summary>
    /// <param name="side">Above 0 to the right.</param>
    public static string TurnKey(float side) => side > 0 ? "LeftRight" : "LeftLeft";

    /// <summary>It leads hook or load there: a small sign stands over the place.</summary>
    public Word Over(Vector3 spot) => this with { Goal = spot, IsSpot = true, IsAim = true };

    /// <summary>Names the piece to which the hook goes, where others stand beside it.</summary>
    public Word About(string cargo) =>
        TextWithPiece is { } text ? this with { Text = text, Name = KrTextManager.GetTranslation(cargo) } : this;

    /// <summary>Says the same whichever way a crane has to move.</summary>
    public Word Always(KrText text) => MovesHook ? this with { Text = text } : this;
}
