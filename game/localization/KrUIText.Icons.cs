using System.Text.RegularExpressions;

namespace Kr.UI;

// Keys and gamepad buttons inside texts.
public partial class KrUIText
{
    private static readonly Dictionary<string, string> controllerIcons = new()
    {
        ["xbutton"] = "btn_X", ["ybutton"] = "btn_Y", ["abutton"] = "btn_A", ["bbutton"] = "btn_B",
        ["bumperleft"] = "bumper_left", ["bumperright"] = "bumper_right", ["buttonmenu"] = "btn_menu", ["buttonselect"] = "btn_select",
        ["buttonstickleft"] = "btn_stick_left", ["buttonstickright"] = "btn_stick_right", ["stickleft"] = "stick_left",
        ["stickright"] = "stick_right", ["triggerleft"] = "trigger_left", ["triggerright"] = "trigger_right",
        ["dpadup"] = "dpad_up", ["dpaddown"] = "dpad_down", ["dpadleft"] = "dpad_left", ["dpadright"] = "dpad_right",
    };

    [GeneratedRegex("{(ICON|KEY)\\.([^\\}]*)}")]
    private static partial Regex IconTag { get; }

    /// <summary>
    /// "{ICON.AButton}" becomes the tag of a picture. "{KEY.State}" becomes one that shows the control of the device in hand.
    /// </summary>
    public static string ReplaceIconTag(string unformattedText) => IconTag.Replace(unformattedText, static match =>
    {
        string name = match.Groups[2].Value;
        return $"<sprite={GetSpriteAtlas()} name={(match.Groups[1].Value == "KEY" ? ControlIcons.NameOf(name) : GetSpriteName(name))}/>";
    });

    /// <summary>All pictures are found by their names alone.</summary>
    public static string GetSpriteAtlas() => "";

    public static string GetSpriteName(string locaIconName)
    {
        if (controllerIcons.TryGetValue(locaIconName.ToLowerInvariant(), out string? glyph)) return $"\"xbox_{glyph}\"";
        Log.Warning($"locaIconName = {locaIconName} not found.");
        return "\"xbox\"";
    }
}
