using System.Globalization;
using Kr.Localization;

namespace Kr;

/// <summary>
/// Reads the makers' table of texts into the text manager. The sheet "master" has the number of texts and of languages in its second row
/// and then the ids; "all" has the languages in its first row and a text in each cell below.
/// </summary>
public static partial class KrGoogleSpreadsheetConnector
{
    private const int IdCountColumn = 6, LanguageCountColumn = 7, FirstIdRow = 3;

    /// <summary>Languages of an import in part.</summary>
    private const int FirstLanguages = 2;

    private delegate void Handler(List<SpreadsheetCell> cells);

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

    private static string Place => ServiceSettings.Get("translations", "place");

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
    public static string? GetWorksheet(string worksheetName) => GetWorksheets().FirstOrDefault(title => title == worksheetName);

    private static void LoadData()
    {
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
        if (handler == GetTranslationFromAllLanguages) query = query with { LastRow = numberOfIds + 2, LastColumn = numberOfLanguages + 1 };
        int asked = import;
        Spreadsheet source = spreadsheet!;
        Task.Run(() => source.Query(query))
            .ContinueWith(answer => MainThread.Post(() => Take(asked, answer, handler)), TaskScheduler.Default);
    }

    private static void Take(int asked, Task<List<SpreadsheetCell>> answer, Handler handler)
    {
        if (asked != import) return;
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
        progress = sumAllCells > 0 ? (float)numberProcessedCells / sumAllCells : 0;
    }

    private static int ReadNumber(SpreadsheetCell cell) => int.Parse(cell.Value, CultureInfo.InvariantCulture);
}
