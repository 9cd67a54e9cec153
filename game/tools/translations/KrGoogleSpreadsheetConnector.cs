/*
 * Runs an import as a chain of queries, one at a time. UpdateData leads to LoadData, which fills
 * the queue; StartNextQuery reads the front entry on a pool thread, and Take, back on the main
 * thread, lets the entry's handler fill the static lists and counts and starts the next. HandOver
 * gives ids and texts to KrTextManager as their queries finish. The order of the queue matters, as
 * the limits of the query for texts come from counts read before it. The end, a failure and a
 * cancellation all go through CancelUpdate.
 */
using System.Globalization;
using Kr.Localization;

namespace Kr;

/// <summary>
/// Reads the makers' table of texts into the text manager. The sheet "master" has the number of texts and of languages in its second row
/// and then the ids; "all" has the languages in its first row and a text in each cell below.
/// </summary>
public static class KrGoogleSpreadsheetConnector
{
    private const int IdCountColumn = 6, LanguageCountColumn = 7, FirstIdRow = 3;

    /// <summary>Languages of an import in part.</summary>
    private const int FirstLanguages = 2;

    private delegate void Handler(List<SpreadsheetCell> cells);

    /// <summary>
    /// The front entry is the query under way; it leaves only after its handler has run and its
    /// result is handed over.
    /// </summary>
    private static readonly List<(CellQuery Query, Handler Handler)> queue = [];
    private static readonly List<TranslationID> ids = [];
    private static readonly List<Translation> translations = [];
    private static readonly Dictionary<int, string> columnLanguages = [];
    private static readonly HashSet<string> seenIds = [];

    private static Spreadsheet? spreadsheet;
    private static bool isComplete = true, isEditorUpdate;

    /// <summary>Tells answers of an import that was ended from those of the present one.</summary>
    private static int import;

    private sealed record TranslationID(string Id, int Identifier, string Section, string Description);

    private sealed record Translation(string Id, string Language, string Text);

    public static bool isUpdating { get; private set; }

    /// <summary>0 to 1.</summary>
    public static float progress { get; private set; }

    public static string currentAction { get; private set; } = "";

    /// <summary>A text id stands in the table more than once.</summary>
    public static bool dublicateID { get; private set; }

    public static int numberOfIds { get; private set; }

    public static int numberOfLanguages { get; private set; }

    public static int numberProcessedCells { get; private set; }

    public static int sumAllCells { get; private set; }

    /// <summary>The last import ended before all was read. Nothing of it may be used.</summary>
    public static bool HasFailed { get; private set; }

    /// <summary>Where the table is written, and read from unless the services' settings name another place.</summary>
    internal static string OwnFolder => Path.Combine(Folders.Persistent, "Texts");

    private static string Place => ServiceSettings.Get("translations", "place") is { Length: > 0 } place ? place : OwnFolder;

    /// <param name="completeUpdate">All languages, not only the first two.</param>
    public static void UpdateData(bool completeUpdate)
    {
        if (isUpdating) return;
        isComplete = completeUpdate;
        isEditorUpdate = !KrAdministration.Instance;
        LoadData();
    }

    /// <summary>Ends an import, also one that has come to its end.</summary>
    public static void CancelUpdate()
    {
        import++;
        // What KrTextManager has already been given stays there: only the lists of this class are
        // emptied.
        queue.Clear();
        ids.Clear();
        translations.Clear();
        columnLanguages.Clear();
        seenIds.Clear();
        currentAction = "";
        isUpdating = false;
        isEditorUpdate = false;
        progress = 0;
    }

    public static IReadOnlyList<string> GetWorksheets() => new Spreadsheet(Place).GetWorksheets();

    /// <summary>Null when there is none of this title.</summary>
    [Unused] public static string? GetWorksheet(string worksheetName) => GetWorksheets().FirstOrDefault(title => title == worksheetName);

    private static void LoadData()
    {
        // Clears what is left and gives the import a new number. This must come before isUpdating
        // is set, because CancelUpdate sets it to false.
        CancelUpdate();
        isUpdating = true;
        HasFailed = false;
        dublicateID = false;
        numberOfIds = 0;
        numberOfLanguages = 0;
        numberProcessedCells = 0;
        sumAllCells = 0;
        spreadsheet = new Spreadsheet(Place);
        foreach (string title in spreadsheet.GetWorksheets())
        {
            currentAction = $"Checking worksheet: {title}";
            if (title == "master")
            {
                queue.Add((new(title, 2, IdCountColumn, 2, IdCountColumn), GetNumberOfIDs));
                queue.Add((new(title, 2, LanguageCountColumn, 2, LanguageCountColumn), GetNumberOfLanguages));
                queue.Add((new(title, FirstIdRow, 1, LastColumn: isEditorUpdate ? 4 : 1), GetIDFromCell));
            }
            else if (title == "all") queue.Add((new(title, 1, 1), GetTranslationFromAllLanguages));
        }
        // Possible only for a folder, where sheets without a file are left out; for a web address
        // both names are always given.
        if (queue.Count == 0)
        {
            Fail("There is no table of texts at the place that the settings name.");
            return;
        }
        currentAction = "Starting Queries.";
        StartNextQuery(null);
    }

    private static void StartNextQuery(Handler? finished)
    {
        if (finished is not null)
        {
            // Must come before CancelUpdate below, which empties the lists that are handed over.
            HandOver(finished);
            queue.RemoveAt(0);
        }
        if (queue.Count == 0)
        {
            CancelUpdate();
            return;
        }
        (CellQuery query, Handler handler) = queue[0];
        currentAction = $"Starting next Query: {handler.Method.Name}";
        // With 100 ids and 5 languages this reads to row 102 and column 6, as column 1 holds the
        // ids.
        if (handler == GetTranslationFromAllLanguages) query = query with { LastRow = numberOfIds + 2, LastColumn = numberOfLanguages + 1 };
        int asked = import;
        // The task keeps its own reference, because a later import replaces the field.
        Spreadsheet source = spreadsheet!;
        // The continuation runs after a failure too, so that Take gets the exception and can end
        // the import.
        Task.Run(() => source.Query(query))
            .ContinueWith(answer => MainThread.Post(() => Take(asked, answer, handler)), TaskScheduler.Default);
    }

    private static void Take(int asked, Task<List<SpreadsheetCell>> answer, Handler handler)
    {
        // An answer to an ended import is dropped unread, even a failed one, so it can neither mix
        // with the new import's lists nor end it.
        if (asked != import) return;
        // GetResult throws the query's own exception, not an AggregateException, so Fail logs its
        // message. An unreadable number in a handler or an error in the hand-over ends here as
        // well.
        try
        {
            handler(answer.GetAwaiter().GetResult());
            StartNextQuery(handler);
        }
        catch (Exception e) { Fail(e.Message); }
    }

    private static void Fail(string problem)
    {
        Log.Error($"[Localization]: The table of texts can't be read: {problem}");
        HasFailed = true;
        CancelUpdate();
    }

    /// <summary>Gives what a query has brought to the text manager.</summary>
    private static void HandOver(Handler finished)
    {
        if (finished == GetIDFromCell)
            foreach (TranslationID id in ids)
            {
                // Ids are compared after their spaces are taken out, so "a b" and "ab" count as
                // the same. The second is still passed on.
                if (!seenIds.Add(id.Id)) dublicateID = true;
                if (isEditorUpdate) KrTextManager.AddID(id.Id, id.Section, id.Description, id.Identifier);
                else KrTextManager.AddID(id.Id);
            }
        else if (finished == GetTranslationFromAllLanguages)
            foreach (Translation text in translations) KrTextManager.AddTranslation(text.Id, text.Language, text.Text);
    }

    private static void CountCell()
    {
        numberProcessedCells++;
        // Without the cast, whole-number division would give 0 until the end: 150 of 600 is 0.25.
        progress = sumAllCells > 0 ? (float)numberProcessedCells / sumAllCells : 0;
    }

    /// <summary>
    /// Throws on text that is no whole number, which Take turns into a failed import.
    /// </summary>
    private static int ReadNumber(SpreadsheetCell cell) => int.Parse(cell.Value, CultureInfo.InvariantCulture);

    // What becomes of the cells of each query.

    private static void GetNumberOfIDs(List<SpreadsheetCell> cells)
    {
        currentAction = "Getting Number of IDs...";
        foreach (SpreadsheetCell cell in cells) numberOfIds = ReadNumber(cell);
    }

    private static void GetNumberOfLanguages(List<SpreadsheetCell> cells)
    {
        currentAction = "Getting Number of Languages...";
        foreach (SpreadsheetCell cell in cells) numberOfLanguages = isComplete ? ReadNumber(cell) : FirstLanguages;
        // Each id counts once, and once more for each language: 100 ids in 5 languages make 600.
        // Empty cells are never counted, so progress can end below 1.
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

    /// <summary>
    /// Relies on the order that Spreadsheet.Query gives, row by row and from the left: row 1 names
    /// the columns, then column 1 sets the id for the texts to its right. A row with greet, Hello
    /// and Hallo gives two translations if columns 2 and 3 have a language.
    /// </summary>
    private static void GetTranslationFromAllLanguages(List<SpreadsheetCell> cells)
    {
        currentAction = "Getting Translations...";
        string id = "";
        int row = 0;
        foreach (SpreadsheetCell cell in cells)
        {
            if (cell.Row != row) id = ""; // a row without an id must not change the texts of the one above
            row = cell.Row;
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

    private static string CellOf(IEnumerable<SpreadsheetCell> row, int column) =>
        row.FirstOrDefault(cell => cell.Column == column).Value ?? "";

    private static int ReadIdentifier(string text, string id)
    {
        // An empty cell gives -1, "12" gives 12, and "x" is logged and gives 0; the import goes on
        // in each case.
        if (text.Length == 0) return -1;
        if (int.TryParse(text, CultureInfo.InvariantCulture, out int identifier)) return identifier;
        Log.Error($"[Localization]: Could not parse identifier for id: {id}");
        return 0;
    }
}
