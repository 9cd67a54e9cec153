/*
 * Decides the language and carries a change through to texts, fonts and listeners. A stored choice
 * goes before what the device or the operating system reports, and codes that nothing here
 * supports end in English. ChangeLanguage is the path that stores a choice; it then reloads the
 * texts, switches the letters and fires the event. The current language is shared with the other
 * parts of KrTextManager, which format and load by it.
 */
using System.Globalization;

namespace Kr.Localization;

// Which language is used: the player's choice, otherwise that of the computer.
public static partial class KrTextManager
{
    private const string LanguageKey = "Language";
    private const string AnalyticsLanguage = "Eingestellte_Sprache";

    /// <summary>The player's choice, otherwise the language of the computer.</summary>
    public static CultureInfo GetLanguage() => currentLanguage = ChosenLanguage() ?? ParseLanguage(Device.Language);

    private static KrLanguage? ChosenLanguage()
    {
        // Null means that no choice was stored and lets the caller ask the system. A stored code
        // that KrLanguage refuses counts as a choice and gives English, not the system's language.
        if (!KrPlayerPrefs.HasKey(LanguageKey)) return null;
        string code = KrPlayerPrefs.GetString(LanguageKey);
        try { return new KrLanguage(code); }
        catch (CultureNotFoundException e)
        {
            Log.Info($"Could not load language '{code}'. Using english. Error: {e.Message}");
            return new KrLanguage("en");
        }
    }

    public static CultureInfo ParseLanguage(SystemLanguage language)
    {
        // The three Chinese values share the simplified script, and a language not listed here
        // becomes English.
        string code = language switch
        {
            SystemLanguage.Chinese or SystemLanguage.ChineseSimplified or SystemLanguage.ChineseTraditional => "zh-Hans",
            SystemLanguage.Dutch => "nl",
            SystemLanguage.French => "fr",
            SystemLanguage.German => "de",
            SystemLanguage.Italian => "it",
            SystemLanguage.Japanese => "ja",
            SystemLanguage.Korean => "ko",
            SystemLanguage.Portuguese => "pt",
            SystemLanguage.Russian => "ru",
            SystemLanguage.Spanish => "es",
            SystemLanguage.Turkish => "tr",
            _ => "en",
        };
        KrFirebase.SetUserProperty(AnalyticsLanguage, code);
        return new KrLanguage(code);
    }

    /// <summary>
    /// Only the beginning counts, and case matters: "de-AT" gives German, "fr" and "DE" give
    /// English.
    /// </summary>
    public static CultureInfo ParseLanguage(string language) =>
        new KrLanguage(language.StartsWith("de", StringComparison.Ordinal) ? "de" : "en");

    /// <summary>Takes a language that the operating system named late, unless the player has chosen one.</summary>
    public static void CheckSystemLanguage(string language)
    {
        currentLanguage = ChosenLanguage() ?? ParseLanguage(language);
        LoadWorkingCopy();
        UseLetters(currentLanguage);
    }

    /// <summary>Switches to one of the <see cref="availableLanguages"/>, for good.</summary>
    public static void ChangeLanguage(CultureInfo newLanguage)
    {
        // An empty list fails the next check too, so the method still returns without a change.
        if (availableLanguages.Count == 0) Log.Error("[Localization]: TextManager not initialized. Can't change language!");
        if (!availableLanguages.Contains(newLanguage))
        {
            Log.Error($"[Localization]: Could not find language: {newLanguage.Name}.");
            return;
        }
        // Only the very same object is skipped. An equal language in another object passes, so
        // picking the language that was detected still stores it as a choice.
        if (ReferenceEquals(newLanguage, currentLanguage)) return;
        // Listeners get the new language as the old one too if none was set before.
        CultureInfo oldLanguage = currentLanguage ?? newLanguage;
        currentLanguage = newLanguage;
        string code = CodeOf(newLanguage);
        KrFirebase.SetUserProperty(AnalyticsLanguage, code);
        KrPlayerPrefs.SetString(LanguageKey, code);
        Log.Info($"[Localization]: Language settings changed to: {code}");
        LoadLanguageFromFile(newLanguage, displayMessage: true);
        UseLetters(newLanguage);
        // Fired last, so that listeners who redraw find the new texts and fonts in place.
        KrEvents.LanguageChanged.Fire(KrAdministration.Instance, new KrLanguageChangedArgs(oldLanguage, newLanguage));
    }

    /// <summary>Has everything written in the letters of a language.</summary>
    private static void UseLetters(CultureInfo language)
    {
        // Set on every switch, so that leaving Turkish, where the capital of i keeps its dot,
        // turns it off again.
        Capitals.KeepDots = language.TwoLetterISOLanguageName == "tr";
        KrFontManager.LanguageChanged(CodeOf(language));
    }

    /// <summary>The two letters of a language; the two ways to write Chinese are kept apart.</summary>
    private static string CodeOf(CultureInfo language) => language.Name switch
    {
        "zh-CHS" or "zh-Hans" => "zh-Hans",
        "zh-CHT" or "zh-Hant" => "zh-Hant",
        _ => language.TwoLetterISOLanguageName,
    };
}
