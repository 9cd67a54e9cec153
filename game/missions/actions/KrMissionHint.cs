using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>What to do next in a certain situation.</summary>
/// <param name="IsDue">Whether the player is in that situation. It is asked several times a second.</param>
/// <param name="Control">The control on the screen with which it is done, if there is one.</param>
public sealed record KrMissionHint(
    KrText Text, Func<KrMissionCondition, bool> IsDue, KrUIVirtualInput.InputElement Control = KrUIVirtualInput.InputElement.None);
