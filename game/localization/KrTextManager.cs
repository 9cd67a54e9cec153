using System.Globalization;
using System.Text.RegularExpressions;

namespace Kr.Localization;

/// <summary>Holds the texts of the language in use. A text that is missing shows itself as an error on the screen.</summary>
public static partial class KrTextManager
{
    /// <summary>Stands for names in the file that this version of the game does not know.</summary>
    private const int UnknownId = int.MaxValue;

    private static readonly Dictionary<string, KrText> enumDict = new(StringComparer.OrdinalIgnoreCase);

    /// <summary>The position of each id in the file; where one stands there twice, its first.</summary>
    private static Dictionary<int, int> positions = [];
    private static List<int> currentIDValues = [];
    private static List<string>? currentTranslations;

    public static CultureInfo? currentLanguage;

    /// <summary>Languages met in language files so far, in that order.</summary>
    public static readonly List<CultureInfo> availableLanguages = [];
    private static readonly List<string> availableLanguagesStrings = [];

    public static bool isInitialized { get; private set; }

    [Unused] public static bool LanguageLoaded => currentTranslations is { Count: > 0 };

    public static List<string> AvailableLanguagesStrings => [.. availableLanguagesStrings];

    public static string GetTranslation(KrText id)
    {
        if (currentTranslations is null)
        {
            Log.Error("[Localization]: TextManager not initialized!");
            return "[LOCAERROR]: Loca not loaded.";
        }
        if (Find(id) is { Length: > 0 } text) return text;
        return KrAdministration.ClosedBeta && Find(KrText.placeholder) is { Length: > 0 } stopgap ? stopgap
            : ErrorOf(KrAdministration.ClosedBeta ? KrText.placeholder : id);
    }

    /// <summary>Null for a text that the language in use doesn't have, and before any has been read.</summary>
    internal static string? Find(KrText id) =>
        currentTranslations is { } texts && positions.TryGetValue((int)id, out int position) && position < texts.Count
            ? texts[position] : null;

    private static string ErrorOf(KrText id) => Find(id) is null
        ? $"[LOCAERROR]: Could not find id '{id}'."
        : $"[LOCAERROR]: Empty Translation: {id} | {currentLanguage?.Name}";

    /// <summary>The text with every match of a pattern replaced.</summary>
    [Unused]
    public static string GetTranslation(KrText id, string pattern, string replacement) =>
        Regex.Replace(GetTranslation(id), pattern, replacement);

    [Unused] public static string GetTranslationReplaced(KrText id) => GetTranslation(id);

    /// <summary>The text named like the value's member.</summary>
    public static string GetTranslation(Enum value) => GetTranslation(Enum.GetName(value.GetType(), value) ?? "");

    /// <summary>The text of this name; capitals make no difference.</summary>
    public static string GetTranslation(string locaKey) =>
        enumDict.TryGetValue(locaKey, out KrText id) ? GetTranslation(id) : $"[LOCA]: '{locaKey}'";

    /// <summary>The id named like the value's member; Undefined when there is none.</summary>
    public static KrText GetTranslationId(Enum value) => GetLocaKey(Enum.GetName(value.GetType(), value) ?? "");

    /// <summary>Also answers before any language has been read, as while missions are being built.</summary>
    public static KrText GetLocaKey(string locaKey)
    {
        KnowNames();
        return enumDict.GetValueOrDefault(locaKey);
    }

    private static void KnowNames()
    {
        if (enumDict.Count == 0) foreach (KrText id in Enum.GetValues<KrText>()) enumDict[id.ToString()] = id;
    }

    /// <summary>Whether there is a text of this name. It may still be empty.</summary>
    public static bool HasTranslation(string locaKey) => enumDict.ContainsKey(locaKey);

    public static bool HasLanguage(string languageString) => availableLanguagesStrings.Contains(languageString);

    public static void AddLanguage(string languageString)
    {
        try
        {
            availableLanguages.Add(new KrLanguage(languageString));
            availableLanguagesStrings.Add(languageString);
        }
        catch (CultureNotFoundException e)
        {
            Log.Error($"[Localization]: Could not add Language: {languageString}. Exception: {e.Message}");
        }
    }
}
