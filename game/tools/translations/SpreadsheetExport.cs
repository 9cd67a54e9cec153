/*
 * Builds two CSV sheets in memory, one row per text id, and writes both at the end. Every row goes
 * through AddRow, which quotes each cell with Quote. The header and the data rows of "all" use the
 * same language list, which keeps their columns in step.
 */
using System.Text;
using Kr.Localization;

namespace Kr;

/// <summary>Writes all texts of the game as the makers' table, from which they can be fetched again after a change.</summary>
internal static class SpreadsheetExport
{
    /// <param name="folder">Gets the sheets "master" and "all".</param>
    public static void Write(string folder)
    {
        // Must come before the two reads below, which take what the manager holds by then.
        KrTextManager.LoadAllLanguages();
        List<string> languages = KrTextManager.AvailableLanguagesStrings;
        IReadOnlyDictionary<string, Dictionary<string, string>> texts = KrTextManager.Entries;
        var master = new StringBuilder();
        AddRow(master, ["id", "number", "section", "description", "", "ids", "languages"]);
        AddRow(master, ["", "", "", "", "", $"{texts.Count}", $"{languages.Count}"]);
        var all = new StringBuilder();
        AddRow(all, ["id", .. languages]);
        foreach ((string id, Dictionary<string, string> row) in texts)
        {
            AddRow(master, [id, "", "", "", "", "", ""]);
            // A text missing in a language gives an empty cell, so later cells don't slip into the
            // wrong column.
            AddRow(all, [id, .. languages.Select(language => row.GetValueOrDefault(language, ""))]);
        }
        Directory.CreateDirectory(folder);
        File.WriteAllText(Path.Combine(folder, "master.csv"), master.ToString());
        File.WriteAllText(Path.Combine(folder, "all.csv"), all.ToString());
    }

    private static void AddRow(StringBuilder sheet, string[] cells) => sheet.AppendJoin(',', cells.Select(Quote)).Append('\n');

    /// <summary>
    /// Quotes around the cell keep commas and line breaks inside it; inner quotes are doubled, so
    /// a"b becomes "a""b".
    /// </summary>
    private static string Quote(string text) => '"' + text.Replace("\"", "\"\"") + '"';
}
