/*
 * Reads the tables of one language into rows that remember their file and line, so that a fault
 * can point there. All tables of a folder share one set of names, in which capitals make no
 * difference.
 */
namespace DevTools.Texts;

/// <summary>One text with the place where it is written.</summary>
internal sealed record TextRow(string Name, string Text, string File, int Line)
{
    public bool IsNumbered => Name.Contains(' ');
}

/// <summary>The texts of one language, from all tables in its folder.</summary>
internal sealed class Language
{
    public const string English = "en";

    private readonly Dictionary<string, TextRow> byName = new(StringComparer.OrdinalIgnoreCase);
    private readonly Faults faults;

    public Language(string folder, Faults faults)
    {
        this.faults = faults;
        Code = Path.GetFileName(folder);
        foreach (string file in Directory.GetFiles(folder, "*.txt", SearchOption.AllDirectories).Order(StringComparer.Ordinal))
            Read(file);
    }

    public string Code { get; }

    /// <summary>In the order of the tables.</summary>
    public List<TextRow> Rows { get; } = [];

    public TextRow? Find(string name) => byName.GetValueOrDefault(name);

    private void Read(string file)
    {
        string[] lines = File.ReadAllLines(file);
        for (int i = 0; i < lines.Length; i++)
        {
            if (lines[i].Trim().Length == 0) continue;
            // Cuts at the first upright line only: "a | b | c" gives the name "a" and the text "b
            // | c".
            string[] cells = lines[i].Split('|', 2, StringSplitOptions.TrimEntries);
            var row = new TextRow(cells[0], cells.Length > 1 ? cells[1] : "", file, i + 1);
            if (cells.Length < 2) faults.Report(row, "a row is a name, an upright line and the text: startNavigation | Navigate");
            // English "startNavigation 6001" is kept as "startNavigation"; in other languages the
            // number stays in the name, where IsNumbered finds it.
            if (Code == English) row = row with { Name = row.Name.Split(' ')[0] };
            // The first row of a name wins; a later one is reported and left out of Rows.
            if (byName.TryAdd(row.Name, row)) Rows.Add(row);
            else faults.Report(row, $"{row.Name} stands twice among the texts of this language");
        }
    }
}
