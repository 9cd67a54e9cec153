/*
 * Rewrites the file's texts in two passes. ResolveMarkup turns marks into tags before the texts
 * come into use and needs nothing but the text itself. ResolvePlaceholders runs afterwards on the
 * list in use, because Resolve fetches names from other texts. ReplaceCustomReplacements can also
 * be called alone and then keeps the bold tags that ResolveMarkup strips.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Kr.MachineSystem;
using Kr.UI;
using static Kr.UI.KrUIHelper;

namespace Kr.Localization;

// The marks of the language file become the tags that texts on the screen understand.
public static partial class KrTextManager
{
    /// <summary>
    /// Matched exactly, case included, and replaced in this order. The first mark is a backslash
    /// followed by the letter n, not a line break.
    /// </summary>
    private static readonly (string Mark, string Tag)[] marks =
    [
        (@"\n", "\n"), ("{NL}", "\n"), ("{B}", "<b>"), ("{/B}", "</b>"),
        ("[C_Y]", TEXT_COLOR_YELLOW), ("[C_B]", TEXT_COLOR_BLUE), ("[C_G]", TEXT_COLOR_GREEN), ("[/C]", TEXT_COLOR_DEFAULT),
        ("{C_Y}", TEXT_COLOR_YELLOW), ("{C_B}", TEXT_COLOR_BLUE), ("{C_G}", TEXT_COLOR_GREEN), ("{/C}", TEXT_COLOR_DEFAULT),
    ];

    /// <summary>
    /// The first group is the kind, the second everything up to the closing brace. Places such as
    /// {0} don't match and stay for string.Format.
    /// </summary>
    [GeneratedRegex("{(Machine|Cargo|Location|EVO)\\.([^}]*)}")]
    private static partial Regex Placeholder { get; }

    public static string ReplaceCustomReplacements(string input)
    {
        foreach ((string mark, string tag) in marks) input = input.Replace(mark, tag, StringComparison.Ordinal);
        return input;
    }

    /// <summary>Weight belongs to the place where a text is shown, so texts of the file carry none.</summary>
    private static List<string> ResolveMarkup(List<string> texts) =>
        texts.ConvertAll(static text => KrUIText.ReplaceIconTag(ReplaceCustomReplacements(text).Replace("<b>", "").Replace("</b>", "")));

    /// <summary>Placeholders name other texts of the same language, which must be in use by now.</summary>
    private static void ResolvePlaceholders(CultureInfo language)
    {
        for (int i = 0; i < currentTranslations!.Count; i++)
        {
            if (!currentTranslations[i].Contains('{')) continue;
            // Serves the log messages only; a text beyond the end of the ids is reported as
            // UnknownId.
            int id = i < currentIDValues.Count ? currentIDValues[i] : UnknownId;
            currentTranslations[i] = Placeholder.Replace(currentTranslations[i], match => Resolve(match, language, id));
        }
    }

    private static string Resolve(Match match, CultureInfo language, int id)
    {
        string kind = match.Groups[1].Value;
        string name = match.Groups[2].Value;
        string where = $"Language: {language.Name}. Replacement: {match.Value} | ID: {id}";
        switch (kind)
        {
            case "Machine":
                // Checked by name first because Enum.Parse throws for an unknown name, which would
                // abort the load, and accepts plain numbers as well.
                if (Enum.GetNames<KrMachine.MachineID>().Contains(name))
                    return KrUIHelper.GetColoredMachineName(Enum.Parse<KrMachine.MachineID>(name));
                Log.Error($"[Localization]: '{name}' is not a valid MachineID. {where}");
                return name;
            case "Location":
                // "mission" needs no text of its own. For other names a missing text is logged,
                // and the name is still passed on.
                if (name != "mission" && !HasTranslation(name))
                    Log.Error($"[Localization]: No translation for location '{name}' found. {where}");
                return KrUIHelper.GetColoredLocationName(name);
            case "Cargo":
                if (!HasTranslation(name)) Log.Error($"[Localization]: No translation for cargo '{name}' found. {where}");
                return KrUIHelper.GetColoredCargoName(name);
            default:
                bool isNumber = int.TryParse(name, CultureInfo.InvariantCulture, out int stage);
                // Stages count from 0 and their texts from 1: {EVO.0} shows EVO1, {EVO.3} shows
                // EVO4, and {EVO.4} stays as written. A failed parse leaves stage at 0, so
                // isNumber has to be tested as well.
                if (isNumber && stage is >= 0 and <= 3) return GetTranslation($"EVO{stage + 1}");
                Log.Error($"[Localization]: Cannot parse Evo Index: {stage}");
                return match.Value;
        }
    }
}
