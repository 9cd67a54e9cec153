/*
 * Turns the cells that each query brings into the counts, ids and translations of the import. Take
 * calls one handler for each answer, and HandOver passes the finished lists to KrTextManager. The
 * handlers share static fields, so their order counts: the number of ids must be known before the
 * languages are counted, and both before the translations are asked for.
 */
using System.Globalization;

namespace Kr;

// What becomes of the cells of each query.
public static partial class KrGoogleSpreadsheetConnector
{
    private static void GetNumberOfIDs(List<SpreadsheetCell> cells)
    {
        currentAction = "Getting Number of IDs...";
        foreach (SpreadsheetCell cell in cells) numberOfIds = ReadNumber(cell);
    }

    private static void GetNumberOfLanguages(List<SpreadsheetCell> cells)
    {
        currentAction = "Getting Number of Languages...";
        foreach (SpreadsheetCell cell in cells) numberOfLanguages = isComplete ? ReadNumber(cell) : FirstLanguages;
        // One cell for the id and one for each language: 100 ids in 5 languages make 600.
        sumAllCells = numberOfIds * (numberOfLanguages + 1);
    }

    private static void GetIDFromCell(List<SpreadsheetCell> cells)
    {
        currentAction = "Getting IDs...";
        foreach (IGrouping<int, SpreadsheetCell> row in cells.GroupBy(static cell => cell.Row))
        {
            string id = CellOf(row, 1);
            if (id.Length == 0) continue;
            if (id.Contains(' '))
            {
                Log.Error($"ID contains spaces: '{id}'. Please fix this!");
                id = id.Replace(" ", "");
            }
            ids.Add(new(id, ReadIdentifier(CellOf(row, 2), id), CellOf(row, 3), CellOf(row, 4)));
            CountCell();
        }
    }

    private static void GetTranslationFromAllLanguages(List<SpreadsheetCell> cells)
    {
        currentAction = "Getting Translations...";
        string id = "";
        foreach (SpreadsheetCell cell in cells)
        {
            // Row 1 has to come first, since a text in a column that has no language yet is
            // dropped.
            if (cell.Row == 1) NameColumn(cell);
            else if (cell.Column == 1) id = cell.Value;
            else if (id.Length == 0) Log.Info("[Localization]: Found translation without id...");
            else if (columnLanguages.TryGetValue(cell.Column, out string? language))
            {
                translations.Add(new(id, language, cell.Value));
                CountCell();
            }
        }
    }

    private static void NameColumn(SpreadsheetCell cell)
    {
        if (cell.Column == 1) return;
        columnLanguages[cell.Column] = cell.Value;
        Log.Info($"[Localization]: Found Language: {cell.Value}");
    }

    /// <summary>
    /// A column that is absent gives the default cell, whose Value is null, and so an empty text.
    /// </summary>
    private static string CellOf(IEnumerable<SpreadsheetCell> row, int column) =>
        row.FirstOrDefault(cell => cell.Column == column).Value ?? "";

    private static int ReadIdentifier(string text, string id)
    {
        // -1 means that the sheet gives no identifier, 0 that it can't be read.
        if (text.Length == 0) return -1;
        if (int.TryParse(text, CultureInfo.InvariantCulture, out int identifier)) return identifier;
        Log.Error($"[Localization]: Could not parse identifier for id: {id}");
        return 0;
    }
}
