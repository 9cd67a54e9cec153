using Sylvan.Data.Csv;

namespace Kr;

/// <summary>A filled cell. Rows and columns count from 1.</summary>
internal readonly record struct SpreadsheetCell(int Row, int Column, string Value);

/// <summary>Which cells of a sheet are wanted. 0 as the last row or column for all.</summary>
internal sealed record CellQuery(string Worksheet, int FirstRow, int FirstColumn, int LastRow = 0, int LastColumn = 0)
{
    public bool Includes(int row, int column) => row >= FirstRow && column >= FirstColumn
        && (LastRow == 0 || row <= LastRow) && (LastColumn == 0 || column <= LastColumn);
}

/// <summary>
/// The makers' table of texts, saved as one CSV file for each sheet: in a folder, or at a web address. The services' settings name the
/// place.
/// </summary>
internal sealed class Spreadsheet(string place)
{
    private const string Ending = ".csv";

    /// <summary>In the order in which they have to be read.</summary>
    private static readonly string[] sheets = ["master", "all", "template"];

    private bool IsOnline => place.StartsWith("http", StringComparison.OrdinalIgnoreCase);

    public IReadOnlyList<string> GetWorksheets() =>
        IsOnline ? sheets[..2] : [.. sheets.Where(sheet => File.Exists(Path.Combine(place, sheet + Ending)))];

    /// <summary>Reads cells row by row. Waits for the answer: ask on another thread than the game's.</summary>
    public List<SpreadsheetCell> Query(CellQuery query)
    {
        using TextReader text = Open(query.Worksheet);
        using CsvDataReader rows = CsvDataReader.Create(text, new CsvDataReaderOptions { HasHeaders = false });
        var cells = new List<SpreadsheetCell>();
        for (int row = 1; rows.Read(); row++)
            for (int column = 1; column <= rows.RowFieldCount; column++)
                if (query.Includes(row, column) && rows.GetString(column - 1) is { Length: > 0 } value) cells.Add(new(row, column, value));
        return cells;
    }

    private TextReader Open(string sheet)
    {
        if (!IsOnline) return File.OpenText(Path.Combine(place, sheet + Ending));
        string address = $"{place.TrimEnd('/')}/{sheet}{Ending}";
        if (!ServiceSettings.IsSafe(address)) throw new IOException("The table's address must begin with https.");
        WebAnswer answer = Web.Get(address, timeout: 30).Join();
        return answer.IsGood ? new StringReader(answer.Text) : throw new IOException(answer.Error);
    }
}
