using System.Globalization;

namespace Kr.Localization;

// For whoever looks at screens and texts while the game doesn't run.
public static partial class KrTextManager
{
    public enum DebugLanguage { System = 0, English = 1, German = 2, Korean = 3, SimpleChinese = 4 }

    private static DebugLanguage debugLanguage = DebugLanguage.English;

    /// <summary>The language of the texts until the game starts; it can't be set while a company is played.</summary>
    [Unused]
    public static DebugLanguage CurrentDebugLanguage
    {
        get => debugLanguage;
        set
        {
            if (KrAdministration.GameStarted) return;
            debugLanguage = value;
            string? code = value switch
            {
                DebugLanguage.English => "en", DebugLanguage.German => "de", DebugLanguage.Korean => "ko",
                DebugLanguage.SimpleChinese => "zh-Hans", _ => null,
            };
            if (code is not null) currentLanguage = new KrLanguage(code);
            CultureInfo language = currentLanguage ?? GetLanguage();
            LoadLanguageFromFile(language, displayMessage: false);
            UseLetters(language);
        }
    }

    [Unused]
    public static CultureInfo ParseLanguage(DebugLanguage language) =>
        new KrLanguage(language is DebugLanguage.German or DebugLanguage.System ? "de" : "en");
}
