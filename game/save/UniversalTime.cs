using System.Globalization;

namespace Kr;

/// <summary>Moments that computers in different time zones compare.</summary>
internal static class UniversalTime
{
    public static string Write(DateTime time) => time.ToString("O", CultureInfo.InvariantCulture);

    /// <summary>Gives the smallest date for a text that is none of ours.</summary>
    public static DateTime Parse(string text) =>
        DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime time) ? time : default;
}
