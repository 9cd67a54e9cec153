using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>What the player is told next.</summary>
/// <param name="Detail">What the text names, such as keys.</param>
internal readonly record struct Word(KrText Text, string Detail = "")
{
    /// <summary>Where the player has to go.</summary>
    public Vector3? Goal { get; init; }

    /// <summary>The corners of the place on which his machine has to stand there, in the task's own space.</summary>
    public Func<List<Vector3>>? Stand { get; init; }

    /// <summary>It may stand anywhere within these corners.</summary>
    public bool IsRoomy { get; init; }

    /// <summary>The goal is a very spot near the machine.</summary>
    public bool IsSpot { get; init; }

    /// <summary>The machine has reached its goal: the lever is shown with which it works there.</summary>
    public bool IsThere { get; init; }

    /// <summary>It says how far off something is, which nobody knows from before.</summary>
    public bool IsAim { get; init; }

    public static implicit operator Word(KrText text) => new(text);

    public static Word To(Vector3 goal, KrText text) => new(text) { Goal = goal };

    /// <param name="keys">As texts write them, without "KEY": all at once.</param>
    public static Word Named(KrText text, params string[] keys) =>
        new(text, string.Join(' ', keys.Select(Coaches.Key))) { IsAim = true };

    /// <summary>The key that turns a crane or a drilling rig to the side where a place lies.</summary>
    /// <param name="side">Above 0 to the right.</param>
    public static string TurnKey(float side) => side > 0 ? "LeftRight" : "LeftLeft";

    /// <summary>A ring of paint shows from how far something is within reach.</summary>
    public Word Within(KrMissionCondition task, Vector3 middle, Func<float> reach) =>
        this with { Stand = () => StandOutline.Round(task, middle, reach()), IsRoomy = true };

    /// <summary>It leads hook or load there: a small sign stands over the place.</summary>
    public Word Over(Vector3 spot) => this with { Goal = spot, IsSpot = true, IsAim = true };

    /// <summary>Names the piece to which the hook goes, where others stand beside it.</summary>
    public Word About(string cargo)
    {
        if (Text is not (KrText.Crane_turn or KrText.Crane_both)) return this;
        KrText text = Text == KrText.Crane_turn ? KrText.Crane_turnTo : KrText.Crane_bothTo;
        return this with { Text = text, Detail = $"{KrTextManager.GetTranslation(cargo)} {Detail}" };
    }

    /// <summary>Says the same whichever way a crane has to move.</summary>
    public Word Always(KrText text) =>
        Text is KrText.Crane_turn or KrText.Crane_both or KrText.Crane_out or KrText.Crane_in ? this with { Text = text } : this;
}
