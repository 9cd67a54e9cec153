/*
 * Turns the tables of all languages into one language file and gathers their mistakes on the way.
 * The constructor reads and checks the rows, and CheckLetters adds to the same list, so Faults is
 * complete only after both. Write does not look at that list; its caller has to. English is the
 * measure throughout: translations are compared with it, and its rows set the order of what is
 * written.
 */
using Kr.FileSystem;

namespace DevTools.Texts;

/// <summary>
/// The texts of all languages, from a folder that holds one folder for each. English says which texts there are; what another language
/// lacks stays English.
/// </summary>
internal sealed class GameTexts
{
    private readonly Faults faults = new();
    private readonly Language english;
    private readonly List<Language> others;

    public GameTexts(string folder)
    {
        english = new Language(Path.Combine(folder, Language.English), faults);
        IEnumerable<string> folders = Directory.GetDirectories(folder).Where(path => Path.GetFileName(path) != Language.English);
        others = [.. folders.Order(StringComparer.Ordinal).Select(path => new Language(path, faults))];

        // Needs the English rows to be read already, for CheckTranslation looks up each name among
        // them.
        foreach (TextRow row in english.Rows) CheckEnglish(row);
        foreach (TextRow row in others.SelectMany(language => language.Rows)) CheckTranslation(row);
    }

    /// <summary>Reports each text with a character that the language's fonts can't draw.</summary>
    public void CheckLetters(GameFonts fonts)
    {
        foreach (Language language in others.Prepend(english))
        {
            // Without its fonts a language goes unchecked and no fault is reported, so their
            // absence does not stop the build.
            if (fonts.LettersOf(language.Code) is not { } letters) continue;
            foreach (TextRow row in language.Rows)
                if (Markup.LettersOf(row.Text).Where(letter => !letters.Contains(letter)).Distinct().ToArray() is { Length: > 0 } missing)
                    faults.Report(row, $"{row.Name} has letters that no font of the game draws: {string.Join(' ', missing)}");
        }
    }

    public IReadOnlyList<string> Faults => faults.Messages;

    public void Write(string path)
    {
        using var file = new KrLocalizationData();
        file.Create(path);
        file.date.Add(DateTime.UtcNow.ToString("O"));
        // The order has to be that of the lists added to languages below: English first, then the
        // others.
        file.languageIndices.Add(others.Select(language => language.Code).Prepend(Language.English).ToList());
        file.ids.Add(english.Rows.ConvertAll(row => row.Name));
        file.languages.Add(english.Rows.ConvertAll(row => row.Text));
        // Goes by the English rows, so that entry n of each list belongs to id n, whatever a
        // translation lacks or however it is sorted.
        foreach (Language language in others) file.languages.Add(english.Rows.ConvertAll(row => TextIn(language, row)));
        file.Write();
    }

    private static string TextIn(Language language, TextRow english) =>
        language.Find(english.Name) is { Text.Length: > 0 } translation ? translation.Text : english.Text;

    private void CheckEnglish(TextRow row)
    {
        if (row.Text.Length == 0) faults.Report(row, $"{row.Name} needs an English text");
        Markup.CheckForm(row, faults);
    }

    private void CheckTranslation(TextRow row)
    {
        if (english.Find(row.Name) is not { } original)
        {
            faults.Report(row, row.IsNumbered ? "numbers stand in the English tables only" : $"there is no English text named {row.Name}");
            return;
        }
        // An empty translation counts as none: TextIn puts English in its place, so there are no
        // marks to compare.
        if (row.Text.Length == 0) return;
        Markup.CheckForm(row, faults);
        Markup.Compare(row, original, faults);
    }
}
