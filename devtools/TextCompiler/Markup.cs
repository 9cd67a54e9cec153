using System.Text;
using System.Text.RegularExpressions;

namespace DevTools.Texts;

/// <summary>Checks what stands in braces: places to be filled in, names, gamepad buttons, colours.</summary>
internal static partial class Markup
{
    private const int SoftHyphen = 0xAD;

    [GeneratedRegex(@"\{(?:(?<place>\d+)(?:[,:][^{}]*)?|(?<layout>NL|/?B)|(?<color>C_[YBG])|(?<end>/C)|"
        + @"(?<name>(?:ICON|KEY|Machine|Cargo|Location|EVO)\.[^{}]+))\}")]
    private static partial Regex Mark { get; }

    /// <summary>Whether every brace belongs to a mark that the game knows, and every colour ends.</summary>
    public static void CheckForm(TextRow row, Faults faults)
    {
        string rest = Mark.Replace(row.Text, "");
        if (rest.AsSpan().ContainsAny('{', '}')) faults.Report(row, $"{row.Name} has braces that mean nothing to the game: {rest}");

        int open = 0;
        foreach (Match mark in Mark.Matches(row.Text))
        {
            if (mark.Groups["color"].Success) open++;
            if (mark.Groups["end"].Success) open--;
            if (open < 0) break;
        }
        if (open != 0) faults.Report(row, $"{row.Name} needs one {{/C}} behind each coloured part");
    }

    /// <summary>What a font has to draw, without spaces.</summary>
    public static IEnumerable<Rune> LettersOf(string text) =>
        Mark.Replace(text, "").EnumerateRunes().Where(static letter => !Rune.IsWhiteSpace(letter) && letter.Value is not SoftHyphen);

    /// <summary>Whether a translation has the marks of the English text. Their order and the line breaks are its own.</summary>
    public static void Compare(TextRow translation, TextRow english, Faults faults)
    {
        HashSet<string> wanted = ContentOf(english.Text), found = ContentOf(translation.Text);
        foreach (string mark in wanted.Except(found))
            faults.Report(translation, $"{translation.Name} lacks {mark}, which the English text has");
        foreach (string mark in found.Except(wanted))
            faults.Report(translation, $"{translation.Name} has {mark}, which the English text lacks");
    }

    private static HashSet<string> ContentOf(string text) =>
    [
        .. from mark in Mark.Matches(text)
           where !mark.Groups["layout"].Success
           select mark.Groups["place"] is { Success: true } place ? $"{{{place.Value}}}" : mark.Value,
    ];
}
