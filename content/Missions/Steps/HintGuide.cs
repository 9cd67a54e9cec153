using Kr.Localization;
using Kr.Mission;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>
/// Looks at machine and work once, and decides what the player is told. Its hints only read that, and may stand in any order.
/// </summary>
internal abstract class HintGuide : IKrHintGuide
{
    private static readonly InputElement[] controls =
        [InputElement.Thumbstick_Left, InputElement.Thumbstick_Right, InputElement.Slider_Vertical, InputElement.Slider_Horizontal];

    private Word? next;

    /// <summary>All that it may tell.</summary>
    public abstract KrMissionHint[] Hints { get; }

    public virtual void Look(KrMissionCondition task)
    {
        next = null; // also when the machine is so unusual that the decision fails
        next = Decide(task);
    }

    public virtual void Forget() => next = null;

    /// <returns>Null while the player knows best.</returns>
    protected abstract Word? Decide(KrMissionCondition task);

    /// <summary>Hints that need nothing but their words.</summary>
    protected KrMissionHint[] Say(params KrText[] texts) => Array.ConvertAll(texts, Hint);

    /// <summary>Hints for a key that also takes back what it does: who still read them a moment later would press it twice.</summary>
    protected KrMissionHint[] Take(params KrText[] texts) => Array.ConvertAll(texts, text => Hint(text) with { IsAim = true });

    /// <summary>Hints that lead somewhere.</summary>
    protected KrMissionHint[] Lead(Func<KrMissionCondition, Vector3> goal, params KrText[] texts) =>
        Array.ConvertAll(texts, text => Hint(text) with { Goal = goal });

    /// <summary>Hints for an entry of the machine's menu.</summary>
    protected KrMissionHint[] Choose(KrText entry, params KrText[] texts) =>
        Array.ConvertAll(texts, text => Hint(text) with { MenuEntry = () => entry });

    /// <summary>Hints for a lever.</summary>
    protected KrMissionHint[] Push(InputElement lever, params KrText[] texts) => Array.ConvertAll(texts, text => Hint(text) with
    {
        Control = lever,
        IsDue = _ => next?.Text == text && (next.Value.Control == lever || next.Value.Control == InputElement.None),
    });

    /// <summary>Hints that name the keys which bring something to its place: the control to which these belong is shown.</summary>
    protected KrMissionHint[] Steer(params KrText[] texts) =>
        [.. controls.SelectMany(control => Push(control, texts)).Select(static hint => hint with { IsAim = true })];

    private KrMissionHint Hint(KrText text) => new(text, _ => next?.Text == text) { Detail = _ => next?.Detail ?? "" };
}
