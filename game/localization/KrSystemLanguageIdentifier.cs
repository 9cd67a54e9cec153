namespace Kr.Localization;

/// <summary>Through it the system may tell its language as a text.</summary>
public sealed class KrSystemLanguageIdentifier : KrBehaviour
{
    public static string systemLanguage = "";
    public static bool systemLanguageChecked;

    [Unused]
    public static void GetSystemLanguage(string language)
    {
        systemLanguage = language;
        systemLanguageChecked = true;
        KrTextManager.CheckSystemLanguage(language);
    }
}
