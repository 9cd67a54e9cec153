using System.Globalization;
using Kr.FileSystem;

namespace Kr.Localization;

// The choice of a language, and the player's own copy of the language file.
public static partial class KrTextManager
{
    private const string LANGUAGE_KEY = "Language", ANALYTICS_LANGUAGE = "Eingestellte_Sprache";

    /// <summary>Both the delivered file and the player's copy, each in its folder.</summary>
    public static readonly string locaPath = Path.Combine("Localization", "loca.data");

    private static string WorkingCopy => Path.Combine(KrFileManager.PersistentDataPath, locaPath);

    /// <summary>Loads the texts. Once they are there it does nothing unless forced.</summary>
    /// <param name="isSceneLoaderInit">The first screen of the program asks; it can do with a file of any age.</param>
    public static void Init(bool force = false, bool isSceneLoaderInit = false)
    {
        if (isInitialized && !force) return;
        KrFileManager.Init();
        Directory.CreateDirectory(Path.GetDirectoryName(WorkingCopy)!);
        if (!RefreshWorkingCopy(isSceneLoaderInit)) return;
        currentLanguage ??= GetLanguage();
        LoadWorkingCopy();
        isInitialized = true;
    }

    private static void LoadWorkingCopy()
    {
        if (File.Exists(WorkingCopy)) LoadLanguageFromFile(currentLanguage!, displayMessage: true);
        else Log.Error("[Localization]: Could not find loca file...");
    }

    /// <summary>Takes the delivered file where the player's copy is missing, damaged or older. False when there is none to take.</summary>
    private static bool RefreshWorkingCopy(bool isSceneLoaderInit)
    {
        if (File.Exists(WorkingCopy) && !IsWorkingCopyOutdated(isSceneLoaderInit)) return true;
        Log.Info("[Localization]: Persistent localization file is not up to date. Copying default localization file to persistent data path now.");
        if (!KrFileManager.StreamingFileExists(locaPath))
        {
            Log.Error("[Localization]: No default loca file found. This should not happen!");
            return false;
        }
        KrFileManager.CopyFromStreamingToPersistence(locaPath, locaPath);
        return true;
    }

    private static bool IsWorkingCopyOutdated(bool isSceneLoaderInit)
    {
        using KrLocalizationData? delivered = KrFileManager.StreamingFileExists(locaPath)
            ? KrFileManager.GetStreamingFile<KrLocalizationData>(locaPath) : null;
        KrFileManager.CloseStreamFromStreamingAssets(locaPath);
        if (delivered is null)
        {
            Log.Info("[Localization]: Could not open default loca file. Should be fixed!");
            return false;
        }
        DateTime? deliveredDate = DateOf(delivered, out bool hasDate);
        if (deliveredDate is null && (hasDate || !isSceneLoaderInit))
            Log.Error("[Localization]: Default localization file has no date. It should be updated!");
        try
        {
            using var working = new KrLocalizationData();
            working.Open(WorkingCopy);
            DateTime? workingDate = DateOf(working, out hasDate);
            if (!hasDate) Log.Info("[Localization]: Persistent Localization file has no date. It should be updated!");
            return workingDate is null && hasDate || deliveredDate > (workingDate ?? DateTime.MinValue);
        }
        catch (Exception e)
        {
            Log.Warning($"[Localization]: The player's language file is damaged and is replaced. {e.Message}");
            return true;
        }
    }

    private static DateTime? DateOf(KrLocalizationData file, out bool hasDate)
    {
        hasDate = file.date.Count > 0;
        string? text = file.date[0]?.GetData<string>();
        return DateTime.TryParseExact(text, "O", CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out DateTime date)
            ? date.ToUniversalTime() : null;
    }

    /// <summary>The player's choice, else the language of the computer.</summary>
    public static CultureInfo GetLanguage() => currentLanguage = ChosenLanguage() ?? ParseLanguage(Device.Language);

    private static KrLanguage? ChosenLanguage()
    {
        if (!KrPlayerPrefs.HasKey(LANGUAGE_KEY)) return null;
        string code = KrPlayerPrefs.GetString(LANGUAGE_KEY);
        try { return new KrLanguage(code); }
        catch (CultureNotFoundException e)
        {
            Log.Info($"Could not load language '{code}'. Using english. Error: {e.Message}");
            return new KrLanguage("en");
        }
    }

    public static CultureInfo ParseLanguage(SystemLanguage language)
    {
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
        KrFirebase.SetUserProperty(ANALYTICS_LANGUAGE, code);
        return new KrLanguage(code);
    }

    public static CultureInfo ParseLanguage(string language) => new KrLanguage(language.StartsWith("de", StringComparison.Ordinal) ? "de" : "en");

    /// <summary>Takes a language that the system told as a text, unless the player has chosen one.</summary>
    public static void CheckSystemLanguage(string language)
    {
        currentLanguage = ChosenLanguage() ?? ParseLanguage(language);
        LoadWorkingCopy();
    }

    /// <summary>Switches to one of the <see cref="availableLanguages"/>, for good.</summary>
    public static void ChangeLanguage(CultureInfo newLanguage)
    {
        if (availableLanguages.Count == 0) Log.Error("[Localization]: TextManager not initialized. Can't change language!");
        if (!availableLanguages.Contains(newLanguage))
        {
            Log.Error($"[Localization]: Could not find language: {newLanguage.Name}.");
            return;
        }
        if (ReferenceEquals(newLanguage, currentLanguage)) return;
        CultureInfo oldLanguage = currentLanguage ?? newLanguage;
        currentLanguage = newLanguage;
        string code = newLanguage.Name switch
        {
            "zh-CHS" or "zh-Hans" => "zh-Hans",
            "zh-CHT" or "zh-Hant" => "zh-Hant",
            _ => newLanguage.TwoLetterISOLanguageName,
        };
        KrFirebase.SetUserProperty(ANALYTICS_LANGUAGE, code);
        KrPlayerPrefs.SetString(LANGUAGE_KEY, code);
        Log.Info($"[Localization]: Language settings changed to: {code}");
        LoadLanguageFromFile(newLanguage, displayMessage: true);
        KrEvents.LanguageChanged.Fire(KrAdministration.Instance, new KrLanguageChangedArgs(oldLanguage, newLanguage));
    }

    /// <summary>Throws the player's copy away, so that the next start takes the delivered file again.</summary>
    public static void ResetPersistentLoca()
    {
        if (File.Exists(WorkingCopy)) File.Delete(WorkingCopy);
        else Log.Info("[Localization]: There is no persistent localization file to delete.");
    }
}
