using Kr.Localization;
using static Kr.UI.KrUIVirtualInput;

namespace Kr.Content.Missions;

/// <summary>What the player is told next.</summary>
/// <param name="Detail">What the text names, such as keys.</param>
/// <param name="Control">The one on the screen to which these belong.</param>
internal readonly record struct Word(KrText Text, string Detail = "", InputElement Control = InputElement.None)
{
    public static implicit operator Word(KrText text) => new(text);

    /// <param name="keys">As texts write them, without "KEY": all at once.</param>
    public static Word Named(KrText text, params string[] keys) =>
        new(text, string.Join(' ', keys.Select(Coaches.Key)), ControlOf(keys[0]));

    /// <summary>The key that turns a crane or a drilling rig to the side where a place lies.</summary>
    /// <param name="side">Above 0 to the right.</param>
    public static string TurnKey(float side) => side > 0 ? "LeftRight" : "LeftLeft";

    private static InputElement ControlOf(string key) => key switch
    {
        "LeftUp" or "LeftDown" or "LeftLeft" or "LeftRight" => InputElement.Thumbstick_Left,
        "RightUp" or "RightDown" or "RightLeft" or "RightRight" => InputElement.Thumbstick_Right,
        "LoadLeft" or "LoadRight" => InputElement.Slider_Horizontal,
        _ => InputElement.Slider_Vertical,
    };
}
