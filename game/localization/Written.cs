namespace Kr.Localization;

/// <summary>Shares and times as the player's language writes them.</summary>
public static class Written
{
    /// <param name="share">0 to 1.</param>
    public static string Percent(float share) => Percent((int)MathF.Round(share * 100, MidpointRounding.AwayFromZero));

    public static string Percent(int hundredths) => KrText.percent.Translate(hundredths);

    /// <summary>How long something still takes: 08:28 min.</summary>
    public static string TimeLeft(int seconds) => KrText.time_left.Translate($"{seconds / 60:00}", $"{seconds % 60:00}");

    /// <summary>How long something took: 7m:05s or 1h:02m:03s.</summary>
    public static string TimePlayed(int seconds)
    {
        int hours = seconds / 3600, minutes = seconds / 60 % 60;
        string rest = $"{seconds % 60:00}";
        return hours == 0
            ? KrText.time_played.Translate(minutes, rest)
            : KrText.time_playedHours.Translate(hours, $"{minutes:00}", rest);
    }
}
