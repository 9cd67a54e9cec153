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

    /// <summary>What stands in the text's place.</summary>
    public string Detail => string.Join(' ', Keys.Select(ControlIcons.TagOf).Prepend(Name)).Trim();

    /// <summary>The control on the screen with which it is done, if there is one.</summary>
    public InputElement Control => IsOnTheWay || TakesOrLetsGo ? InputElement.None : ControlIcons.LeverOf([.. Text.Controls, .. Keys]);

    /// <summary>It teaches a control, and isn't needed any more by who knows it. A way has to be shown each time.</summary>
    public bool IsLesson => !IsAim && (Goal is null || (IsSpot || IsThere) && Control != InputElement.None);

    /// <summary>It names the key that opens the list of machines, or the menu that opens that of cranes.</summary>
    public bool LeadsToList => Text == KrText.Hint_cranePad || Text.Controls.Contains("Machines");

    /// <summary>It is about a machine in which the player doesn't sit, and shows no way there.</summary>
    public bool IsForOtherMachine => Goal is null && (LeadsToList || Text == KrText.Hint_inTheHall);

    /// <summary>It is done with this entry of a menu.</summary>
    public bool IsDoneBy(Function entry) => EntriesFor(Text).Contains(entry);

    /// <summary>The same is said of the same thing, perhaps of another place.</summary>
    public bool SaysAs(Word other) => Manner.Equals(other.Manner);

    private (KrText, string, bool, bool, bool, bool, bool) Manner =>
        (Text, Detail, IsAim, IsSpot, IsThere, Goal is null, Stand is null);

    private bool IsOnTheWay => Goal is not null && !IsSpot && !IsThere;

    /// <summary>That key also takes back what it does: who still read it a moment later would press it twice.</summary>
    private bool TakesOrLetsGo => Text.Controls.Contains("Hook");

    public static implicit operator Word(KrText text) => new(text);

    public static Word To(Vector3 goal, KrText text) => new(text) { Goal = goal };

    /// <summary>Names the keys that bring something nearer to where it has to be.</summary>
    public static Word Named(KrText text, params string[] keys) => new(text) { Keys = keys, IsAim = true };

    /// <summary>The key that turns a crane or a drilling rig to the side where a place lies.</summary>
    /// <param name="side">Above 0 to the right.</param>
    public static string TurnKey(float side) => side > 0 ? "LeftRight" : "LeftLeft";

    /// <summary>It leads hook or load there: a small sign stands over the place.</summary>
    public Word Over(Vector3 spot) => this with { Goal = spot, IsSpot = true, IsAim = true };

    /// <summary>Names the piece to which the hook goes, where others stand beside it.</summary>
    public Word About(string cargo)
    {
        if (Text is not (KrText.Crane_turn or KrText.Crane_both)) return this;
        KrText text = Text == KrText.Crane_turn ? KrText.Crane_turnTo : KrText.Crane_bothTo;
        return this with { Text = text, Name = KrTextManager.GetTranslation(cargo) };
    }

    /// <summary>Says the same whichever way a crane has to move.</summary>
    public Word Always(KrText text) =>
        Text is KrText.Crane_turn or KrText.Crane_both or KrText.Crane_out or KrText.Crane_in ? this with { Text = text } : this;

    /// <summary>The entries of menus of which a text speaks. A machine and what it carries may have one each.</summary>
    private static Function[] EntriesFor(KrText text) => text switch
    {
        KrText.Hint_buyHere => [Function.Location_OpenLocation],
        KrText.Hint_cranePad => [Function.CraneArea_OpenCraneSelection],
        KrText.Hint_strap or KrText.Hint_strapTrailer => [Function.Machine_FixateCargo, Function.Cargo_FixateCargo],
        KrText.Hint_unstrap or KrText.Hint_unstrapTrailer => [Function.Machine_ReleaseCargo, Function.Cargo_ReleaseCargo],
        KrText.Hint_packUp or KrText.Hint_packUpForNext or KrText.Hint_foldPump =>
            [Function.Machine_EnableAutoInput, Function.Machine_DisableAutoInput],
        KrText.Hint_couple => [Function.Machine_ConnectCoupling],
        KrText.Hint_otherTrailer => [Function.Machine_DisconnectCoupling],
        KrText.Hint_chuteOut => [Function.Machine_ExtendConcreteExtension],
        KrText.Bucket_chuteIn => [Function.Machine_RetractConcreteExtension],
        KrText.Crane_pour => [Function.Machine_EnableConcretePouring, Function.Cargo_EnableConcretePouring],
        KrText.Drill_unfold => [Function.Machine_EnableTransportState, Function.Machine_DisableTransportState],
        KrText.Drill_fullEmpty => [Function.Machine_UnloadDrillingComponent],
        KrText.Tool_mill => [Function.Machine_ActivateMilling],
        KrText.Tool_pave => [Function.Machine_ExtendPrerequisiteComponents, Function.Machine_ActivatePaving],
        KrText.Tool_smooth => [Function.Machine_ActivateAshpaltCompacting],
        _ => [],
    };
}
