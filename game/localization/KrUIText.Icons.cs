using System.Text.RegularExpressions;

namespace Kr.UI;

// Gamepad buttons inside texts.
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

    [GeneratedRegex("{ICON\\.([^\\}]*)}")]
    private static partial Regex IconTag { get; }

    /// <summary>"{ICON.AButton}" becomes the tag of a picture.</summary>
    public static string ReplaceIconTag(string unformattedText) =>
        IconTag.Replace(unformattedText, static match => $"<sprite={GetSpriteAtlas()} name={GetSpriteName(match.Groups[1].Value)}/>");

    /// <summary>All pictures are found by their names alone.</summary>
    public static string GetSpriteAtlas() => "";

    public static string GetSpriteName(string locaIconName)
    {
        if (controllerIcons.TryGetValue(locaIconName.ToLowerInvariant(), out string? glyph)) return $"\"xbox_{glyph}\"";
        Log.Warning($"locaIconName = {locaIconName} not found.");
        return "\"xbox\"";
    }
}
