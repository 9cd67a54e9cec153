using System.Globalization;

namespace Kr.Localization;

/// <summary>Numbers, shares and times as the player's language writes them.</summary>
public static class Written
{
    /// <param name="format">Such as 0.0 for one decimal, or N0 for whole numbers in groups of three.</param>
    public static string Number(double value, string format) =>
        value.ToString(format, KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture);

    /// <summary>A word from the middle of a sentence, as it begins a line.</summary>
    public static string AsLine(string word) =>
        word.Length == 0 ? "" : char.ToUpper(word[0], KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture) + word[1..];

    /// <summary>A name and what belongs to it, with the colon of the player's language.</summary>
    public static string Labelled(string name, string value) => In(KrText.labelled, "{0}: {1}", name, value);

    /// <summary>One sentence behind the other.</summary>
    public static string Sentences(string first, string next) => HasGaps ? $"{first} {next}" : first + next;

    /// <summary>Names in a row, with the commas of the player's language.</summary>
    public static string List(IEnumerable<string> names) => string.Join(HasGaps ? ", " : "、", names);

    /// <summary>Chinese and Japanese leave no gap behind a comma or full stop.</summary>
    private static bool HasGaps => KrTextManager.currentLanguage?.TwoLetterISOLanguageName is not ("ja" or "zh");

    /// <param name="share">0 to 1.</param>
    public static string Percent(float share) => Percent((int)MathF.Round(share * 100, MidpointRounding.AwayFromZero));

    public static string Percent(int hundredths) => In(KrText.percent, "{0}%", hundredths);

    /// <summary>How long something still takes: 08:28 min.</summary>
    public static string TimeLeft(int seconds) => In(KrText.time_left, "{0:00}:{1:00} min", seconds / 60, seconds % 60);

    /// <summary>How long something took: 7m:05s or 1h:02m:03s.</summary>
    public static string TimePlayed(int seconds)
    {
        int hours = seconds / 3600, minutes = seconds / 60 % 60, rest = seconds % 60;
        return hours == 0
            ? In(KrText.time_played, "{0}m:{1:00}s", minutes, rest)
            : In(KrText.time_playedHours, "{0}h:{1:00}m:{2:00}s", hours, minutes, rest);
    }

    /// <summary>In the usual way before the texts of a language have been read.</summary>
    /// <param name="usual">The English text.</param>
    public static string In(KrText frame, string usual, params object[] values) => KrTextManager.Find(frame) is { Length: > 0 }
        ? frame.Translate(values) : string.Format(CultureInfo.InvariantCulture, usual, values);
}
