namespace Kr.Localization;

/// <summary>Through it the system may tell its language as a text.</summary>
[Unused]
public sealed class KrSystemLanguageIdentifier : KrBehaviour
{
    public static string systemLanguage = "";
    public static bool systemLanguageChecked;

    public static void GetSystemLanguage(string language)
    {
        systemLanguage = language;
        systemLanguageChecked = true;
        KrTextManager.CheckSystemLanguage(language);
    }
}
