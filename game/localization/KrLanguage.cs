using System.Globalization;

namespace Kr.Localization;

/// <summary>A language of the game, by its code. The list is our own: the runtime's differs from computer to computer.</summary>
public sealed class KrLanguage : CultureInfo
{
    private static readonly Dictionary<string, string> nativeNames = new()
    {
        ["en"] = "English", ["de"] = "Deutsch", ["fr"] = "Français", ["it"] = "Italiano", ["es"] = "Español", ["pt"] = "Português",
        ["nl"] = "Nederlands", ["ru"] = "Русский", ["tr"] = "Türkçe", ["pl"] = "Polski", ["cs"] = "Čeština", ["da"] = "Dansk",
        ["sv"] = "Svenska", ["nb"] = "Norsk", ["fi"] = "Suomi", ["hu"] = "Magyar", ["ro"] = "Română", ["uk"] = "Українська",
        ["el"] = "Ελληνικά", ["ja"] = "日本語", ["ko"] = "한국어",
        ["zh-Hans"] = "简体中文", ["zh-CHS"] = "简体中文", ["zh-Hant"] = "繁體中文", ["zh-CHT"] = "繁體中文",
    };

    /// <summary>Languages that write 1.5.</summary>
    private static readonly HashSet<string> withPoint = ["en", "ja", "ko", "zh"];

    /// <summary>Languages that write 10 000. The line never breaks there.</summary>
    private static readonly HashSet<string> withGap = ["fr", "ru", "uk", "pl", "cs", "fi", "sv", "nb"];

    /// <summary>Fails for a code that names no language of the list.</summary>
    public KrLanguage(string code) : base(code)
    {
        Name = code;
        NativeName = nativeNames.GetValueOrDefault(code)
            ?? throw new CultureNotFoundException(nameof(code), code, "No language has this code.");
        TwoLetterISOLanguageName = code[..2];
        if (!withPoint.Contains(TwoLetterISOLanguageName))
            NumberFormat = new NumberFormatInfo
            {
                NumberDecimalSeparator = ",",
                PercentDecimalSeparator = ",",
                NumberGroupSeparator = withGap.Contains(TwoLetterISOLanguageName) ? "\u00A0" : ".",
            };
        string date = TwoLetterISOLanguageName switch { "en" => "d MMM yyyy", "ja" or "ko" or "zh" => "yyyy/MM/dd", _ => "dd.MM.yyyy" };
        DateTimeFormat = new DateTimeFormatInfo { ShortDatePattern = date, ShortTimePattern = "HH:mm" };
    }

    public override string Name { get; }

    /// <summary>As those who speak it write it.</summary>
    public override string NativeName { get; }

    public override string TwoLetterISOLanguageName { get; }
}
