using System.Collections;
using Kr.FileSystem;

namespace Kr.Localization;

// All texts in all languages as a table, for whoever writes them. The game itself only reads the language file that is made of it.
public static partial class KrTextManager
{
    /// <summary>The text in each language by the name of its id. The order is that of the file.</summary>
    private static Dictionary<string, Dictionary<string, string>>? entries;

    internal static IReadOnlyDictionary<string, Dictionary<string, string>> Entries => entries ?? [];

    public static void AddID(string id)
    {
        entries ??= [];
        if (!entries.TryAdd(id, [])) Log.Error($"[Localization]: ID duplicate: '{id}'.");
    }

    /// <summary>Section, description and number are for the makers' table alone.</summary>
    public static void AddID(string id, string section, string description, int identifier) => AddID(id);

    /// <summary>A text for an id that the table lacks is left out.</summary>
    public static void AddTranslation(string id, string language, string translation)
    {
        if (entries is null || !entries.TryGetValue(id, out Dictionary<string, string>? row)) return;
        row[language] = translation;
        if (!HasLanguage(language)) AddLanguage(language);
    }

    /// <summary>
    /// Fetches the makers' table, writes it as the player's language file and shows it. After a failure the old texts stay.
    /// </summary>
    /// <param name="completeLoca">All languages, not only the first two.</param>
    public static void UpdateFileFromSpreadsheet(Action? onUpdateFinished, bool completeLoca)
    {
        if (KrGoogleSpreadsheetConnector.isUpdating) return; // it fills the table already
        entries = [];
        KrGoogleSpreadsheetConnector.UpdateData(completeLoca);
        KrAdministration.Instance.StartRoutine(WaitForUpdate(() =>
        {
            if (KrGoogleSpreadsheetConnector.HasFailed || Entries.Count == 0) entries = [];
            else
            {
                KeepOtherLanguages();
                if (WriteLocaFile(usePersistentPath: true)) LoadLanguageFromFile(currentLanguage ?? GetLanguage(), displayMessage: true);
            }
            onUpdateFinished?.Invoke();
        }));
    }

    /// <summary>A language for which the fetched table has no column keeps the texts of the present file.</summary>
    internal static void KeepOtherLanguages()
    {
        Dictionary<string, Dictionary<string, string>> fetched = entries!;
        string[] missing = [.. availableLanguagesStrings.Where(code => !fetched.Values.Any(row => row.ContainsKey(code)))];
        if (missing.Length == 0) return;
        LoadAllLanguages();
        Dictionary<string, Dictionary<string, string>> before = entries!;
        entries = fetched;
        foreach (var (id, row) in fetched)
            if (before.TryGetValue(id, out Dictionary<string, string>? texts))
                foreach (string code in missing) row[code] = texts.GetValueOrDefault(code, "");
    }

    public static IEnumerator WaitForUpdate(Action action)
    {
        while (KrGoogleSpreadsheetConnector.isUpdating) yield return null;
        action();
    }

    /// <summary>Writes the table as a language file. The old one is replaced only when the new one is whole.</summary>
    /// <param name="usePersistentPath">In the player's folder, not among the delivered files.</param>
    public static bool WriteLocaFile(bool usePersistentPath)
    {
        string path = PathOf(usePersistentPath);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            using var file = new KrLocalizationData();
            file.Create(path);
            file.date.Add(DateTime.UtcNow.ToString("O"));
            file.languageIndices.Add(AvailableLanguagesStrings);
            file.ids.Add(Entries.Keys.ToList());
            foreach (string language in availableLanguagesStrings)
                file.languages.Add(Entries.Values.Select(row => row.GetValueOrDefault(language, "")).ToList());
            file.Write();
            Log.Info($"[Localization]: Loca Data saved successfully: {path}");
            return true;
        }
        catch (Exception e)
        {
            Log.Error($"[Localization]: Could not save Loca Data: {e.Message} | {e.InnerException} | {e.StackTrace}");
            return false;
        }
    }

    /// <summary>Makes the table of a language file.</summary>
    public static void LoadAllLanguages()
    {
        try
        {
            using KrLocalizationData file = OpenFile(KrAdministration.GameStarted);
            List<string> codes = RegisterLanguages(file);
            List<string> ids = file.ids[0]?.GetData<List<string>>() ?? [];
            currentTranslations ??= [];
            entries = [];
            foreach (string id in ids) entries.TryAdd(id, []);
            for (int column = 0; column < codes.Count; column++)
            {
                List<string> texts = file.languages[column]?.GetData<List<string>>() ?? [];
                for (int row = 0; row < Math.Min(ids.Count, texts.Count); row++) entries[ids[row]][codes[column]] = texts[row];
            }
        }
        catch (Exception e) { Log.Error($"{e.Message} | InnerException: {e.InnerException}"); }
    }

    private static string PathOf(bool isWorkingCopy) =>
        isWorkingCopy ? WorkingCopy : Path.Combine(KrFileManager.StreamingAssetsPath, locaPath);

    private static KrLocalizationData OpenFile(bool isWorkingCopy)
    {
        var file = new KrLocalizationData();
        file.Open(PathOf(isWorkingCopy));
        return file;
    }

    private static List<string> RegisterLanguages(KrLocalizationData file)
    {
        List<string> codes = file.languageIndices[0]?.GetData<List<string>>() ?? [];
        foreach (string code in codes) if (!HasLanguage(code)) AddLanguage(code);
        return codes;
    }
}
