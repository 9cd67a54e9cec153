/*
 * Turns one column of the language file into the texts in use. LoadLanguageFromFile opens the file
 * and catches what Load throws. Load matches names to ids, fills the list of available languages,
 * picks the column and resolves its marks before Use swaps the tables. Placeholders come last,
 * because they look up texts through those new tables.
 */
using System.Globalization;
using Kr.FileSystem;

namespace Kr.Localization;

public static partial class KrTextManager
{
    /// <summary>Reads the texts of a language. When anything goes wrong, those of before stay.</summary>
    public static void LoadLanguageFromFile(CultureInfo language, bool displayMessage)
    {
        try
        {
            using KrLocalizationData file = OpenTexts();
            Load(file, language);
        }
        catch (Exception e)
        {
            if (displayMessage)
                Log.Error(
                    $"[Localization]: Error while loading language: {e.Message} | InnerException: {e.InnerException} | {e.StackTrace}");
        }
    }

    private static void Load(KrLocalizationData file, CultureInfo language)
    {
        KnowNames();
        if (file.languageIndices[0]?.GetData<List<string>>() is not { } codes)
            throw new SerializerException("The file names no languages.");
        // An unknown name keeps its row as UnknownId, since ids and texts belong together by
        // index; dropping it would shift the rows after it. A file without names is read with the
        // ids already in use.
        List<int> ids = file.ids[0]?.GetData<List<string>>() is { } names
            ? names.ConvertAll(static name => enumDict.TryGetValue(name, out KrText id) ? (int)id : UnknownId) : currentIDValues;

        foreach (string code in codes) if (!HasLanguage(code) && KrFontManager.CanWrite(code)) AddLanguage(code);
        if (!availableLanguages.Contains(language))
        {
            Log.Info($"[Localization]: Could not find language {language.Name}. Trying to use english.");
            language = new KrLanguage("en");
        }
        // The position of a code in the list is also the index of its texts in the file.
        int column = availableLanguages.Contains(language) ? codes.IndexOf(language.Name) : -1;
        if (column < 0)
        {
            Log.Error($"[Localization]: Could not load language {language.Name}.");
            return;
        }
        List<string> texts = file.languages[column]?.GetData<List<string>>() ?? throw new SerializerException("The language has no texts.");
        Use(ids, ResolveMarkup(texts));
        ResolvePlaceholders(language);
        Console.WriteLine($"Localization: Successfully loaded Language: '{language.Name}' from file.");
    }

    /// <summary>Ids and texts change together: an id must never meet the text of another.</summary>
    private static void Use(List<int> ids, List<string> texts)
    {
        // With ids 5, UnknownId, 9, 5 this gives 5 at 0 and 9 at 2: the first of a duplicate wins,
        // and unknown rows can't be looked up.
        var places = new Dictionary<int, int>(ids.Count);
        for (int i = 0; i < ids.Count; i++) places.TryAdd(ids[i], i);
        places.Remove(UnknownId);
        currentIDValues = ids;
        currentTranslations = texts;
        positions = places;
    }
}
